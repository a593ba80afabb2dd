import { createServices, type Services } from '../../services';
import { app, scenes } from '../../src/engine';
import { game as gameScene } from '../../src/scenes/game';
import { hotUpdate } from '../../src/scenes/hotUpdate';
import { loading } from '../../src/scenes/loading';
import { loadStartPictures } from '../../src/views/start/startBackdrop';
import { TestGame, type GameOptions } from '../../headless/harness';

export interface LaunchOptions extends GameOptions {
  services?: Services;
}

/**
 * Runs the whole game from its first scene, including the services. Restarts are only counted: the test has to launch
 * the game again.
 */
export class LaunchedGame extends TestGame {
  restarts = 0;
  readonly services: Services;

  constructor({ services, ...options }: LaunchOptions = {}) {
    const own = services ?? createServices({ now: () => this.now });
    super({ fetch: (url, init) => own.handle(url, init), ...options });
    this.services = own;
    app.restart = () => void this.restarts++;
    for (const scene of [hotUpdate, loading, gameScene]) scenes.register(scene.name, async () => scene);
  }

  async run(): Promise<this> {
    await loadStartPictures();
    scenes.load('hotUpdate');
    return this;
  }

  /** Starts the game and waits for the start panel. */
  async ready(): Promise<this> {
    await this.run();
    await this.until(() => this.find('n_start')?.active, 'start panel');
    return this;
  }

  /** Starts the game, accepts the agreement and enters the camp. */
  async enter(): Promise<this> {
    await this.ready();
    // Close the rewards of purchases from the previous game.
    while (this.find('layer_commonGet')) {
      await this.wait(3);
      this.tap('layer_commonGet/n_bg');
      await this.wait(0.5);
    }
    if (!this.node('img_gou').opacity) this.tap('btn_gou');
    this.tap('btn_start');
    await this.until(() => this.find('layer_game'), 'game scene');
    return this;
  }
}

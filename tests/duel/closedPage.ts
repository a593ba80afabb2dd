import { createServices } from '../../services';
import { env } from '../../src/engine';
import { holdBack } from '../harness';
import { LaunchedGame } from '../start/launch';

/** A phone whose page is closed before a ladder answers how a fight has ended. */
export class ClosedPage {
  private isClosed = false;
  private readonly kept = new Map<string, string>();
  private readonly services = createServices({ now: () => env.now() });

  /** `isHeard`: what was sent has arrived all the same. */
  constructor(
    private readonly isEnd: (route: string, body: Record<string, unknown>) => boolean,
    private readonly isHeard: boolean,
  ) {}

  private readonly fetch = async (url: string, init?: RequestInit): Promise<Response> => {
    const isLost = !this.isClosed && init?.body && this.isEnd(url, JSON.parse(String(init.body)));
    if (!isLost) return this.services.handle(url, init);
    if (this.isHeard) await this.services.handle(url, init);
    return holdBack<Response>();
  };

  open(now: number): Promise<LaunchedGame> {
    return new LaunchedGame({ storage: this.kept, fetch: this.fetch, now }).enter();
  }

  /** The page is closed, and opened once more `later`, in milliseconds. */
  reopen(game: LaunchedGame, later = 0): Promise<LaunchedGame> {
    game.hide();
    this.isClosed = true;
    return this.open(game.now + later);
  }
}

import { createServices } from '../../services';
import { env } from '../../src/engine';
import { neverAnswer } from '../../headless/harness';
import { LaunchedGame } from '../start/launch';

/** Simulates a player who closes the page before a service answers the report of a fight. */
export class PageClosedBeforeAnswer {
  private isClosed = false;
  private readonly storage = new Map<string, string>();
  private readonly services = createServices({ now: () => env.now() });

  /** `isReport` recognises the request with the report. `isDelivered` determines whether the service receives it. */
  constructor(
    private readonly isReport: (route: string, body: Record<string, unknown>) => boolean,
    private readonly isDelivered: boolean,
  ) {}

  private readonly fetch = async (url: string, init?: RequestInit): Promise<Response> => {
    const isLost = !this.isClosed && init?.body && this.isReport(url, JSON.parse(String(init.body)));
    if (!isLost) return this.services.handle(url, init);
    if (this.isDelivered) await this.services.handle(url, init);
    return neverAnswer();
  };

  open(now: number): Promise<LaunchedGame> {
    return new LaunchedGame({ storage: this.storage, fetch: this.fetch, now }).enter();
  }

  /** Closes the page and opens it again after `later` milliseconds. */
  reopen(game: LaunchedGame, later = 0): Promise<LaunchedGame> {
    game.hide();
    this.isClosed = true;
    return this.open(game.now + later);
  }
}

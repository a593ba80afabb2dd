import { createServices } from '../../services';
import { env } from '../../src/engine';
import { neverAnswer } from '../../headless/harness';
import { LaunchedGame } from '../start/launch';

/** A player whose page is closed before a service answers the report of a fight. */
export class PageClosedBeforeAnswer {
  private isClosed = false;
  private readonly storage = new Map<string, string>();
  private readonly services = createServices({ now: () => env.now() });

  /** `isDelivered`: the report has arrived all the same. */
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

  /** The page is closed, and opened once more `later`, in milliseconds. */
  reopen(game: LaunchedGame, later = 0): Promise<LaunchedGame> {
    game.hide();
    this.isClosed = true;
    return this.open(game.now + later);
  }
}

import type { Services } from '../../services';

/** Calls the local services over a network that loses some requests or answers. */
export class FlakyNetwork {
  /** Requests to these routes get lost; with a `?` behind a route only its answers do. */
  lostRoutes: readonly string[] = [];

  constructor(private readonly services: Services) {}

  readonly fetch = async (url: string, init?: RequestInit): Promise<Response> => {
    if (this.lostRoutes.some((route) => url.endsWith(route))) throw new Error('not reached');
    const answer = await this.services.handle(url, init);
    if (this.lostRoutes.some((route) => `${url}?`.endsWith(route))) throw new Error('the answer got lost');
    return answer;
  };
}

import type { Services } from '../../services';

/** Calls the local services over a simulated network that loses some requests or answers. */
export class FlakyNetwork {
  /** Routes whose requests never reach the service. */
  lostRequests: readonly string[] = [];
  /** Routes whose requests reach the service, but whose answers get lost. */
  lostAnswers: readonly string[] = [];

  constructor(private readonly services: Services) {}

  readonly fetch = async (url: string, init?: RequestInit): Promise<Response> => {
    if (this.lostRequests.some((route) => url.endsWith(route))) throw new Error('not reached');
    const answer = await this.services.handle(url, init);
    if (this.lostAnswers.some((route) => url.endsWith(route))) throw new Error('the answer got lost');
    return answer;
  };
}

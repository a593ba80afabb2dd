import type { Services } from '../../services';

/** The way to the services, with holes. */
export class CutLine {
  /** Calls of these routes don't arrive; with a `?` behind it only the answer gets lost. */
  cut: readonly string[] = [];

  constructor(private readonly services: Services) {}

  readonly fetch = async (url: string, init?: RequestInit): Promise<Response> => {
    if (this.cut.some((route) => url.endsWith(route))) throw new Error('not reached');
    const answer = await this.services.handle(url, init);
    if (this.cut.some((route) => `${url}?`.endsWith(route))) throw new Error('the answer got lost');
    return answer;
  };
}

import type { Store } from './store';

/**
 * The services' documents. Each is one object that everybody shares: change it, then `keep` it, and answer when that is
 * done.
 */
export class Shelf {
  private readonly documents = new Map<string, Promise<unknown>>();
  /** Writes under way, and those that wait for them. */
  private readonly writing = new Map<string, Promise<void>>();
  private readonly waiting = new Map<string, Promise<void>>();

  constructor(private readonly store: Store) {}

  async find<T>(name: string): Promise<T | null> {
    let loading = this.documents.get(name);
    if (!loading) {
      loading = this.store.read(name).then((text) => (text === null ? null : JSON.parse(text)));
      this.documents.set(name, loading);
    }
    const forget = (): void => {
      if (this.documents.get(name) === loading) this.documents.delete(name);
    };
    try {
      const found = (await loading) as T | null;
      if (found === null) forget();
      return found;
    } catch (error) {
      forget();
      throw error;
    }
  }

  /** The document, or `fresh` from now on when there is none. */
  async take<T>(name: string, fresh: T): Promise<T> {
    const found = await this.find<T>(name);
    if (found !== null) return found;
    // Somebody else may have been quicker.
    if (!this.documents.has(name)) this.put(name, fresh);
    return (await this.documents.get(name)) as T;
  }

  put(name: string, document: unknown): void {
    this.documents.set(name, Promise.resolve(document));
  }

  /** Stores the document as it is. A write that hasn't begun takes later changes along. */
  keep(name: string): Promise<void> {
    const next = this.waiting.get(name);
    if (next) return next;
    const write = (this.writing.get(name) ?? Promise.resolve())
      .catch(() => {})
      .then(async () => {
        this.waiting.delete(name);
        const document = await this.documents.get(name);
        if (document) await this.store.write(name, JSON.stringify(document));
      })
      .finally(() => {
        if (this.writing.get(name) === write) this.writing.delete(name);
      });
    this.waiting.set(name, write);
    this.writing.set(name, write);
    return write;
  }

  async drop(name: string): Promise<void> {
    this.documents.delete(name);
    await this.writing.get(name)?.catch(() => {});
    await this.store.remove(name);
  }
}

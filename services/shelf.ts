import type { Store } from './store';

/**
 * The services' documents. Each is one object that everybody shares: change it, then `keep` it, and answer when that is
 * done. What nobody uses any more leaves the memory.
 */
export class Shelf {
  private readonly documents = new Map<string, WeakRef<object>>();
  private readonly loading = new Map<string, Promise<object | null>>();
  /** Names of what the memory has let go. */
  private readonly unused = new FinalizationRegistry<string>((name) => {
    if (!this.documents.get(name)?.deref()) this.documents.delete(name);
  });
  /** Writes under way, and those that wait for them. */
  private readonly writing = new Map<string, Promise<void>>();
  private readonly waiting = new Map<string, Promise<void>>();
  private readonly dropping = new Set<string>();

  constructor(private readonly store: Store) {}

  async find<T extends object>(name: string): Promise<T | null> {
    const here = this.documents.get(name)?.deref();
    if (here) return here as T;
    if (this.dropping.has(name)) return null;
    let loading = this.loading.get(name);
    if (!loading) {
      loading = this.load(name).finally(() => this.loading.delete(name));
      this.loading.set(name, loading);
    }
    return (await loading) as T | null;
  }

  private async load(name: string): Promise<object | null> {
    const text = await this.store.read(name);
    if (text === null) return null;
    let document: unknown;
    try {
      // Some editors put a mark before the text.
      document = JSON.parse(text.replace(/^\uFEFF/, ''));
    } catch {
      // Handled as a missing one.
    }
    if (!(document instanceof Object)) {
      console.error(`"${name}" can't be read. Its text is kept as "damaged/${name}".`);
      await this.store.write(`damaged/${name}`, text);
      return null;
    }
    if (!this.dropping.has(name)) this.put(name, document);
    return document;
  }

  /** The document, or `fresh` from now on when there is none. */
  async take<T extends object>(name: string, fresh: () => T | Promise<T>): Promise<T> {
    const found = await this.find<T>(name);
    if (found) return found;
    const made = await fresh();
    // Somebody else may have been quicker.
    const here = this.documents.get(name)?.deref();
    if (here) return here as T;
    this.put(name, made);
    return made;
  }

  put(name: string, document: object): void {
    this.documents.set(name, new WeakRef(document));
    this.unused.register(document, name);
  }

  /** Also what can't be read is there. */
  async exists(name: string): Promise<boolean> {
    return this.documents.get(name)?.deref() !== undefined || (await this.store.read(name)) !== null;
  }

  names(folder: string): Promise<string[]> {
    return this.store.names(folder);
  }

  /** Whether that is still the document of this name: somebody may have dropped it meanwhile. */
  holds(name: string, document: object): boolean {
    return this.documents.get(name)?.deref() === document;
  }

  /** Stores the document as it is. A write that hasn't begun takes later changes along. */
  keep(name: string): Promise<void> {
    const next = this.waiting.get(name);
    if (next) return next;
    const document = this.documents.get(name)?.deref();
    if (!document) return Promise.resolve();
    const write = (this.writing.get(name) ?? Promise.resolve())
      .catch(() => {})
      .then(async () => {
        this.waiting.delete(name);
        if (this.holds(name, document)) await this.store.write(name, JSON.stringify(document));
      })
      .finally(() => {
        if (this.writing.get(name) === write) this.writing.delete(name);
      });
    this.waiting.set(name, write);
    this.writing.set(name, write);
    return write;
  }

  /** From now on there is none, whoever still works with it or is about to read it. */
  async drop(name: string): Promise<void> {
    this.dropping.add(name);
    this.documents.delete(name);
    try {
      await this.loading.get(name)?.catch(() => {});
      await this.writing.get(name)?.catch(() => {});
      await this.store.remove(name);
    } finally {
      this.dropping.delete(name);
    }
  }
}

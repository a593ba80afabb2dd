interface Listener {
  fn: (event: never) => void;
  target: object | null;
}

export class NodeEmitter {
  private listeners: Map<string, Listener[]> | null = null;

  /** Adds a handler. A handler that is added twice runs twice. */
  on<E>(type: string, fn: (event: E) => void, target: object | null = null): void {
    const map = (this.listeners ??= new Map());
    const list = map.get(type);
    const entry = { fn, target } as Listener;
    // Lists are replaced, never modified, so that handlers can be added and removed while events are delivered.
    map.set(type, list ? [...list, entry] : [entry]);
  }

  /** Removes a handler. Without `fn`, removes all handlers of that type. */
  off<E>(type: string, fn?: (event: E) => void, target?: object | null): void {
    const list = this.listeners?.get(type);
    if (!list) return;
    const remaining = fn ? list.filter((l) => l.fn !== fn || (target !== undefined && l.target !== target)) : [];
    if (remaining.length) this.listeners!.set(type, remaining);
    else this.listeners!.delete(type);
  }

  hasListener(type: string): boolean {
    return this.listeners?.has(type) ?? false;
  }

  emit(type: string, event: unknown): void {
    const list = this.listeners?.get(type);
    if (!list) return;
    for (const l of list) l.fn.call(l.target, event as never);
  }

  /** @internal */
  protected removeAllListeners(): void {
    this.listeners = null;
  }
}

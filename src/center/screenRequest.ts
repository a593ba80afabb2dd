/** A request to open a screen. When it is settled, either the `onOpen` or the `onFail` callbacks are called. */
export class ScreenRequest<View> {
  private view: View | null | undefined;
  private readonly openCallbacks: ((view: View) => void)[] = [];
  private readonly failCallbacks: (() => void)[] = [];

  /** The callback is called when the screen's content is ready, but before it is drawn. */
  onOpen(callback: (view: View) => void): this {
    if (this.view) callback(this.view);
    else this.openCallbacks.push(callback);
    return this;
  }

  /**
   * The callback is called if the screen can't be loaded or is already open with other content. If it can't be loaded,
   * the player has already been informed.
   */
  onFail(callback: () => void): this {
    if (this.view === null) callback();
    else this.failCallbacks.push(callback);
    return this;
  }

  /** Completes the request. `view` is null if the screen doesn't open. */
  settle(view: View | null): void {
    this.view = view;
    if (view) for (const call of this.openCallbacks) call(view);
    else for (const call of this.failCallbacks) call();
  }
}

/** What becomes of a screen that was asked for. Whoever waits for it hears either the one or the other, once. */
export class ScreenRequest<View> {
  private view: View | null | undefined;
  private readonly openCallbacks: ((view: View) => void)[] = [];
  private readonly failCallbacks: (() => void)[] = [];

  /** It is there, filled, and not drawn yet. */
  onOpen(callback: (view: View) => void): this {
    if (this.view) callback(this.view);
    else this.openCallbacks.push(callback);
    return this;
  }

  /** It can't be had now, which the player was told, or it is open already and shows something else. */
  onFail(callback: () => void): this {
    if (this.view === null) callback();
    else this.failCallbacks.push(callback);
    return this;
  }

  /** For the host of the screens: null when it doesn't come. */
  settle(view: View | null): void {
    this.view = view;
    if (view) for (const call of this.openCallbacks) call(view);
    else for (const call of this.failCallbacks) call();
  }
}

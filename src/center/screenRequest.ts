/** The result of opening a screen: either `onOpen` or `onFail` is called, once. */
export class ScreenRequest<View> {
  private view: View | null | undefined;
  private readonly openCallbacks: ((view: View) => void)[] = [];
  private readonly failCallbacks: (() => void)[] = [];

  /** Called when the screen is filled and not drawn yet. */
  onOpen(callback: (view: View) => void): this {
    if (this.view) callback(this.view);
    else this.openCallbacks.push(callback);
    return this;
  }

  /** Called when the screen can't be loaded, which the player was told, or is already open with other content. */
  onFail(callback: () => void): this {
    if (this.view === null) callback();
    else this.failCallbacks.push(callback);
    return this;
  }

  /** For the host of the screens: null when the screen doesn't open. */
  settle(view: View | null): void {
    this.view = view;
    if (view) for (const call of this.openCallbacks) call(view);
    else for (const call of this.failCallbacks) call();
  }
}

/** What becomes of a screen that was asked for. Whoever waits for it hears either the one or the other, once. */
export class ScreenRequest<View> {
  private view: View | null | undefined;
  private readonly opened: ((view: View) => void)[] = [];
  private readonly failed: (() => void)[] = [];

  /** It is there, filled, and not drawn yet. */
  onOpen(call: (view: View) => void): this {
    if (this.view) call(this.view);
    else this.opened.push(call);
    return this;
  }

  /** It can't be had now, which the player was told, or it is open already and shows something else. */
  onFail(call: () => void): this {
    if (this.view === null) call();
    else this.failed.push(call);
    return this;
  }

  /** For the host of the screens: null when it doesn't come. */
  end(view: View | null): void {
    this.view = view;
    if (view) for (const call of this.opened) call(view);
    else for (const call of this.failed) call();
  }
}

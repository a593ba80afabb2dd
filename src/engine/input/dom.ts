import { viewport } from '../viewport';
import { input } from './input';

const KEYS: Record<string, string> = { KeyW: 'w', KeyA: 'a', KeyS: 's', KeyD: 'd' };

/** Passes a browser's touch, mouse, wheel and key events to the game. */
export function listenToBrowser(canvas: HTMLCanvasElement): void {
  const positionOf = (event: MouseEvent): [number, number] => {
    const box = canvas.getBoundingClientRect();
    return [
      ((event.clientX - box.left) / box.width - 0.5) * viewport.width,
      (0.5 - (event.clientY - box.top) / box.height) * viewport.height,
    ];
  };
  // Pointer releases that haven't been handled yet. On some phones, a tap can open a keyboard or a page, or unlock
  // audio, only during `touchend`. This event follows immediately, so releases wait for it.
  let lifted: PointerEvent[] = [];
  const lift = (): void => {
    const now = lifted;
    lifted = [];
    for (const event of now) input.up(event.pointerId, ...positionOf(event));
  };
  canvas.style.touchAction = 'none';
  canvas.addEventListener('pointerdown', (event) => {
    if (event.pointerType === 'mouse' && event.button !== 0) return;
    lift();
    input.down(event.pointerId, ...positionOf(event));
    // The browser captures touches automatically.
    if (event.pointerType !== 'touch') canvas.setPointerCapture(event.pointerId);
  });
  canvas.addEventListener('pointermove', (event) => {
    const position = positionOf(event);
    input.move(event.pointerId, ...position);
    if (event.pointerType === 'mouse') canvas.style.cursor = input.isButtonAt(...position) ? 'pointer' : '';
  });
  canvas.addEventListener('pointerup', (event) => {
    lifted.push(event);
    if (event.pointerType === 'touch') setTimeout(lift);
    else lift();
  });
  canvas.addEventListener('touchend', lift);
  canvas.addEventListener('pointercancel', (event) => input.cancel(event.pointerId));
  canvas.addEventListener('contextmenu', (event) => event.preventDefault());
  canvas.addEventListener(
    'wheel',
    (event) => {
      event.preventDefault();
      const unit = event.deltaMode === 1 ? 32 : 1;
      input.wheel(...positionOf(event), event.deltaX * unit, event.deltaY * unit);
    },
    { passive: false },
  );
  const key = (event: KeyboardEvent, down: boolean): void => {
    const name = KEYS[event.code];
    // While Cmd is held, macOS doesn't report the release of other keys.
    if (event.metaKey) for (const each of Object.values(KEYS)) input.key(each, false);
    const isForBrowser = event.ctrlKey || event.metaKey || event.altKey || event.target instanceof HTMLInputElement;
    // If a key was pressed before the player started typing, its release must still be reported.
    if (name && !(down && isForBrowser)) input.key(name, down);
  };
  window.addEventListener('keydown', (event) => key(event, true));
  window.addEventListener('keyup', (event) => key(event, false));
  window.addEventListener('blur', () => input.cancelAll());
}

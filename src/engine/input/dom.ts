import { viewport } from '../viewport';
import { input } from './input';

const KEYS: Record<string, string> = { KeyW: 'w', KeyA: 'a', KeyS: 's', KeyD: 'd' };

/** Fingers, mouse, wheel and keys of a browser. */
export function listenToBrowser(canvas: HTMLCanvasElement): void {
  const at = (event: MouseEvent): [number, number] => {
    const box = canvas.getBoundingClientRect();
    return [
      ((event.clientX - box.left) / box.width - 0.5) * viewport.width,
      (0.5 - (event.clientY - box.top) / box.height) * viewport.height,
    ];
  };
  canvas.style.touchAction = 'none';
  canvas.addEventListener('pointerdown', (event) => {
    if (event.pointerType === 'mouse' && event.button !== 0) return;
    canvas.setPointerCapture(event.pointerId);
    input.down(event.pointerId, ...at(event));
  });
  canvas.addEventListener('pointermove', (event) => input.move(event.pointerId, ...at(event)));
  canvas.addEventListener('pointerup', (event) => input.up(event.pointerId, ...at(event)));
  canvas.addEventListener('pointercancel', (event) => input.cancel(event.pointerId));
  canvas.addEventListener('contextmenu', (event) => event.preventDefault());
  canvas.addEventListener(
    'wheel',
    (event) => {
      event.preventDefault();
      const unit = event.deltaMode === 1 ? 32 : 1;
      input.wheel(...at(event), event.deltaX * unit, event.deltaY * unit);
    },
    { passive: false },
  );
  const key = (event: KeyboardEvent, down: boolean): void => {
    const name = KEYS[event.code];
    if (name && !(event.target instanceof HTMLInputElement)) input.key(name, down);
  };
  window.addEventListener('keydown', (event) => key(event, true));
  window.addEventListener('keyup', (event) => key(event, false));
  window.addEventListener('blur', () => input.cancelAll());
}

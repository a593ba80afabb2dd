import { FONT_FAMILY } from '../visuals/font';
import { viewport } from '../viewport';
import { nativeTextInput, type EditBox } from '../widgets/edit-box';

/** Milliseconds that a phone's on-screen keyboard needs to close. */
const KEYBOARD_CLOSE_TIME = 500;

/**
 * Places a browser text field over an edit box while the player types. Returns a function that reports whether an
 * on-screen keyboard may be open. The keyboard can shrink the window, but the game must keep its size.
 */
export function installTextInput(stage: HTMLElement, canvas: HTMLCanvasElement): () => boolean {
  let keyboardClosedAt = 0;
  nativeTextInput.open = (box) => {
    const field = document.createElement('input');
    field.type = 'text';
    field.value = box.text;
    field.placeholder = box.placeholder;
    if (box.maxLength > 0) field.maxLength = box.maxLength;
    field.autocomplete = 'off';
    field.spellcheck = false;
    field.enterKeyHint = 'done';
    placeField(field, box, canvas);
    stage.append(field);
    box.label.node.opacity = 0;

    // Otherwise the field could stay hidden behind the keyboard.
    const show = (): void => field.scrollIntoView({ block: 'center' });
    let isOpen = true;
    const close = (): void => {
      if (!isOpen) return;
      isOpen = false;
      if (box.valid) {
        box.text = field.value;
        box.label.node.opacity = 255;
      }
      keyboardClosedAt = performance.now() + KEYBOARD_CLOSE_TIME;
      window.removeEventListener('resize', show);
      canvas.removeEventListener('touchend', close);
      field.remove();
      window.scrollTo(0, 0);
      stage.scrollTop = 0;
    };
    window.addEventListener('resize', show);
    // On some phones, a touch outside the field doesn't remove the focus.
    canvas.addEventListener('touchend', close);
    field.addEventListener('blur', close);
    field.addEventListener('input', () => (box.text = field.value));
    field.addEventListener('keydown', (event) => {
      if (['Enter', 'Escape'].includes(event.key) && !event.isComposing) close();
    });
    field.focus();
    return close;
  };
  return () => document.activeElement instanceof HTMLInputElement || performance.now() < keyboardClosedAt;
}

function placeField(field: HTMLInputElement, { node, label, color }: EditBox, canvas: HTMLCanvasElement): void {
  const scale = canvas.clientWidth / viewport.width;
  const from = node.toWorld(-node.anchorX * node.width, (1 - node.anchorY) * node.height);
  const to = node.toWorld((1 - node.anchorX) * node.width, -node.anchorY * node.height);
  const cssColor = `#${color.toString(16).padStart(6, '0')}`;
  Object.assign(field.style, {
    position: 'absolute',
    left: `${canvas.offsetLeft + (from.x + viewport.width / 2) * scale}px`,
    top: `${canvas.offsetTop + (viewport.height / 2 - from.y) * scale}px`,
    width: `${(to.x - from.x) * scale}px`,
    height: `${(from.y - to.y) * scale}px`,
    boxSizing: 'border-box',
    padding: `0 ${label.size * 0.6 * scale}px`,
    border: '0',
    outline: '0',
    background: 'none',
    color: cssColor,
    font: `${label.size * scale}px ${FONT_FAMILY[label.font]}`,
    textAlign: label.align,
    webkitUserSelect: 'text',
  });
}

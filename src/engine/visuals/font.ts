/** "display": the game's own letters, for everything short. "text": the device's, for reading. */
export type FontName = 'display' | 'text';

export const FONT_FAMILY: Record<FontName, string> = {
  display: '"ZCOOL KuaiLe", "PingFang SC", "Noto Sans SC", "Microsoft YaHei", sans-serif',
  text: '"PingFang SC", "Noto Sans SC", "Microsoft YaHei", system-ui, sans-serif',
};

/** The middle of a line's letters, Chinese ones and figures alike, lies this far above their foot. */
export const MIDDLE = 0.36;

/* Widths in thousandths of the size, from blank to "~". */
const DISPLAY =
  '269 256 484 564 564 906 720 253 383 383 429 564 256 418 256 328 564 564 564 564 564 564 564 564 564 564 256 256 564 ' +
  '564 564 449 897 717 660 647 739 577 544 702 739 293 367 669 550 831 712 758 635 758 664 612 605 703 697 1060 656 606 ' +
  '587 377 328 377 564 470 375 534 583 455 583 522 378 588 570 264 270 545 327 848 570 566 583 583 408 466 400 565 509 ' +
  '816 538 508 458 412 297 412 564';
const PLAIN =
  '278 278 355 556 556 889 667 191 333 333 389 584 278 333 278 278 556 556 556 556 556 556 556 556 556 556 278 278 584 ' +
  '584 584 556 1015 667 667 722 722 667 611 778 722 278 500 667 556 833 722 778 667 778 722 667 611 722 667 944 667 667 ' +
  '611 278 278 278 469 556 333 556 556 500 556 556 278 556 556 222 222 500 222 833 556 556 556 556 333 500 278 556 500 ' +
  '722 500 500 500 334 260 334 584';

const table = (text: string): Float64Array => Float64Array.from(text.split(' '), (n) => Number(n) / 1000);
const ascii: Record<FontName, Float64Array> = { display: table(DISPLAY), text: table(PLAIN) };
const others: Record<FontName, Map<string, number>> = {
  display: new Map([
    ['…', 0.853],
    ['—', 0.723],
    ['×', 0.564],
    ['÷', 0.564],
    ['±', 0.564],
  ]),
  text: new Map(),
};
const bold = new Map<string, number>();

let ruler: CanvasRenderingContext2D | null | undefined;
function measure(char: string, heavy: boolean): number | null {
  if (ruler === undefined) ruler = globalThis.document?.createElement('canvas').getContext('2d') ?? null;
  if (!ruler) return null;
  ruler.font = `${heavy ? 'bold ' : ''}100px ${FONT_FAMILY.text}`;
  return ruler.measureText(char).width / 100;
}

const CHINESE = 0x2e80;

/**
 * Width of one letter at size 1. The game's own font is measured by table, so that texts have their size before it has
 * come and are broken alike everywhere; the device's font is asked where there is a device.
 */
export function advance(font: FontName, heavy: boolean, char: string): number {
  const code = char.charCodeAt(0);
  if (font === 'display') {
    if (code >= 32 && code < 127) return ascii.display[code - 32];
    return others.display.get(char) ?? (code >= CHINESE ? 0.92 : 0.6);
  }
  // Wherever letters are of one width, these are squares; to measure them all would keep a long text waiting.
  if (code >= CHINESE && code < 0xd800) return 1;
  const known = heavy ? bold : others.text;
  let width = known.get(char);
  if (width === undefined) {
    width = measure(char, heavy) ?? (code >= 32 && code < 127 ? ascii.text[code - 32] : code >= 0x2000 ? 1 : 0.6);
    known.set(char, width);
  }
  return width;
}

export function textWidth(font: FontName, heavy: boolean, text: string): number {
  let width = 0;
  for (const char of text) width += advance(font, heavy, char);
  return width;
}

/** Marks that never begin a line, and brackets that never end one. */
const CLOSING = '，。、！？；：）》」』】”’…,.!?;:)%]';
const OPENING = '（《「『【“‘([';
const isWord = (char: string): boolean => /[\w.,%+'-]/.test(char);

/** Breaks a text at its line breaks and wherever a line of Chinese is full; Latin words and numbers stay whole. */
export function breakLines(text: string, font: FontName, heavy: boolean, max: number): string[] {
  const lines: string[] = [];
  for (const paragraph of text.split('\n')) {
    let line = '';
    let width = 0;
    for (const piece of pieces(paragraph)) {
      const w = textWidth(font, heavy, piece);
      if (line && width + w > max + 1e-6) {
        lines.push(line);
        line = '';
        width = 0;
        if (piece === ' ') continue;
      }
      if (w > max) {
        for (const char of piece) {
          const c = advance(font, heavy, char);
          if (line && width + c > max + 1e-6) {
            lines.push(line);
            line = '';
            width = 0;
          }
          line += char;
          width += c;
        }
        continue;
      }
      line += piece;
      width += w;
    }
    lines.push(line);
  }
  return lines;
}

/** What must not be torn apart: a word, or a letter with the marks that cling to it. */
function pieces(text: string): string[] {
  const out: string[] = [];
  let open = false;
  for (const char of text) {
    const last = out.length - 1;
    const clings = last >= 0 && (open || CLOSING.includes(char) || (isWord(char) && isWord(out[last].slice(-1))));
    if (clings && out[last] !== ' ') out[last] += char;
    else out.push(char);
    open = OPENING.includes(char);
  }
  return out;
}

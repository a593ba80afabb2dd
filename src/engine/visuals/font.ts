/** "display" is the game's own font, used for short texts. "text" is the device's font, used for long texts. */
export type FontName = 'display' | 'text';

/** The font that comes with the game. */
export const OWN_FONT = '"ZCOOL KuaiLe"';
export const FONT_FAMILY: Record<FontName, string> = {
  display: `${OWN_FONT}, "PingFang SC", "Noto Sans SC", "Microsoft YaHei", sans-serif`,
  text: '"PingFang SC", "Noto Sans SC", "Microsoft YaHei", system-ui, sans-serif',
};

/** Distance from the baseline to the middle of Chinese characters and digits, relative to the font size. */
export const BASELINE_TO_MIDDLE = 0.36;

/* Character widths from space to "~", in thousandths of the font size. */
const DISPLAY_WIDTHS =
  '269 256 484 564 564 906 720 253 383 383 429 564 256 418 256 328 564 564 564 564 564 564 564 564 564 564 256 256 564 ' +
  '564 564 449 897 717 660 647 739 577 544 702 739 293 367 669 550 831 712 758 635 758 664 612 605 703 697 1060 656 606 ' +
  '587 377 328 377 564 470 375 534 583 455 583 522 378 588 570 264 270 545 327 848 570 566 583 583 408 466 400 565 509 ' +
  '816 538 508 458 412 297 412 564';
const TEXT_WIDTHS =
  '278 278 355 556 556 889 667 191 333 333 389 584 278 333 278 278 556 556 556 556 556 556 556 556 556 556 278 278 584 ' +
  '584 584 556 1015 667 667 722 722 667 611 778 722 278 500 667 556 833 722 778 667 778 722 667 611 722 667 944 667 667 ' +
  '611 278 278 278 469 556 333 556 556 500 556 556 278 556 556 222 222 500 222 833 556 556 556 556 333 500 278 556 500 ' +
  '722 500 500 500 334 260 334 584';

const parseWidths = (text: string): Float64Array => Float64Array.from(text.split(' '), (n) => Number(n) / 1000);
const asciiWidths: Record<FontName, Float64Array> = {
  display: parseWidths(DISPLAY_WIDTHS),
  text: parseWidths(TEXT_WIDTHS),
};
const otherWidths: Record<FontName, Map<string, number>> = {
  display: new Map([
    ['…', 0.853],
    ['—', 0.723],
    ['×', 0.564],
    ['÷', 0.564],
    ['±', 0.564],
    ['·', 0.256],
  ]),
  text: new Map(),
};
const boldWidths = new Map<string, number>();

let measureContext: CanvasRenderingContext2D | null | undefined;
function measure(char: string, bold: boolean): number | null {
  if (measureContext === undefined)
    measureContext = globalThis.document?.createElement('canvas').getContext('2d') ?? null;
  if (!measureContext) return null;
  measureContext.font = `${bold ? 'bold ' : ''}100px ${FONT_FAMILY.text}`;
  return measureContext.measureText(char).width / 100;
}

const FIRST_CHINESE_CODE = 0x2e80;

/**
 * Width of a character, relative to the font size. The widths of the game's own font come from a table, so that the
 * size of a label is known before the font has loaded, and lines break in the same places on all devices. Characters of
 * the device's font are measured if possible.
 */
export function charWidth(font: FontName, bold: boolean, char: string): number {
  const code = char.charCodeAt(0);
  if (font === 'display') {
    if (code >= 32 && code < 127) return asciiWidths.display[code - 32];
    return otherWidths.display.get(char) ?? (code >= FIRST_CHINESE_CODE ? 0.92 : 0.6);
  }
  // In the device's fonts, Chinese characters are always square. Measuring each of them would be slow for long texts.
  if (code >= FIRST_CHINESE_CODE && code < 0xd800) return 1;
  const known = bold ? boldWidths : otherWidths.text;
  let width = known.get(char);
  if (width === undefined) {
    width = measure(char, bold) ?? (code >= 32 && code < 127 ? asciiWidths.text[code - 32] : code >= 0x2000 ? 1 : 0.6);
    known.set(char, width);
  }
  return width;
}

export function textWidth(font: FontName, bold: boolean, text: string): number {
  let width = 0;
  for (const char of text) width += charWidth(font, bold, char);
  return width;
}

/** Punctuation marks that can't begin a line. `OPENING` contains those that can't end one. */
const CLOSING = '，。、！？；：）》」』】”’…,.!?;:)%]';
const OPENING = '（《「『【“‘([';
const isWord = (char: string): boolean => /[\w.,%+'-]/.test(char);

/** Line lengths are only adjusted in paragraphs of up to this many lines. In longer ones, every line is filled. */
const MAX_BALANCED_LINES = 4;
/**
 * Minimum length of the last line, so that it doesn't consist of a single word. The first value is relative to the font
 * size, the second is a fraction of the available width.
 */
const MIN_LAST_LINE = 2.8;
const MIN_LAST_LINE_SHARE = 0.35;
const WIDTH_STEP = 0.25;

/** Characters that stay with the preceding word in short texts. */
const PARTICLES = '的了';
/** A number and its Chinese measure word, which stay together in short texts. */
const NUMBER_WITH_UNIT = /\d[次个件份张把枚点级星层关天秒分元倍人只发]/;
let unbreakable = new RegExp(NUMBER_WITH_UNIT, 'g');

/** Sets the Chinese words that shouldn't be broken across lines. They only affect short texts, and never add a line. */
export function setUnbreakableWords(words: readonly string[]): void {
  const longestFirst = [...words].sort((a, b) => b.length - a.length);
  unbreakable = new RegExp([...longestFirst, NUMBER_WITH_UNIT.source].join('|'), 'g');
}

/** Splits a short text into words. */
export const splitWords = (text: string): string[] => splitUnbreakable(text, unbreakable);

/**
 * Breaks text into lines. `max` is their maximum width, relative to the font size. Latin words and numbers stay whole.
 * Set `balanced` for lines of similar length, which suit centred text.
 */
export function breakLines(text: string, font: FontName, bold: boolean, max: number, balanced = false): string[] {
  return text.split('\n').flatMap((paragraph) => {
    let words = splitUnbreakable(paragraph);
    const fill = (width: number): string[] => fillLines(words, font, bold, width);
    let lines = fill(max);
    const count = lines.length;
    if (count > 1 && count <= MAX_BALANCED_LINES) {
      const smallerParts = words;
      words = splitWords(paragraph);
      const withWholeWords = fill(max);
      if (withWholeWords.length === count) lines = withWholeWords;
      else words = smallerParts;
    }
    if (count < 2 || count > MAX_BALANCED_LINES) return lines;
    const lengthOf = (line: string): number => textWidth(font, bold, line);
    if (balanced) {
      const atPause = count === 2 && breakAtPause(words, lengthOf, max);
      if (atPause) return atPause;
      const shortest = lines.reduce((sum, line) => sum + lengthOf(line), 0) / count;
      for (let width = shortest; width < max; width += WIDTH_STEP) {
        const evenly = fill(width);
        if (evenly.length === count) return evenly;
      }
    } else {
      const shortest = Math.max(MIN_LAST_LINE, MIN_LAST_LINE_SHARE * max);
      let last = lengthOf(lines[count - 1]);
      for (let width = max - WIDTH_STEP; last < shortest && width > max / 2; width -= WIDTH_STEP) {
        const shorter = fill(width);
        if (shorter.length > count) break;
        if (lengthOf(shorter[count - 1]) > last) last = lengthOf((lines = shorter)[count - 1]);
      }
    }
    return lines;
  });
}

/** Punctuation marks at which a reader pauses. */
const ENDS_WITH_PAUSE = /[，。！？；：、]$/;
/** Maximum fraction of the text in the longer of two lines. */
const MAX_LONGER_LINE = 0.62;

/** Breaks text into two lines after a punctuation mark. Returns null if there is none near the middle. */
function breakAtPause(words: readonly string[], lengthOf: (line: string) => number, max: number): string[] | null {
  let longest = Math.min(max, lengthOf(words.join('')) * MAX_LONGER_LINE);
  let found: string[] | null = null;
  for (let i = 1; i < words.length; i++) {
    if (!ENDS_WITH_PAUSE.test(words[i - 1])) continue;
    const lines = [words.slice(0, i).join(''), words.slice(i).join('').trimStart()];
    const longer = Math.max(...lines.map(lengthOf));
    if (longer > longest) continue;
    longest = longer;
    found = lines;
  }
  return found;
}

function fillLines(words: readonly string[], font: FontName, bold: boolean, max: number): string[] {
  const lines: string[] = [];
  let line = '';
  let width = 0;
  const endLine = (): void => {
    lines.push(line);
    line = '';
    width = 0;
  };
  for (const word of words) {
    const w = textWidth(font, bold, word);
    if (line && width + w > max + 1e-6) {
      endLine();
      if (word === ' ') continue;
    }
    // A word that is longer than a line can be broken after any character.
    for (const part of w > max ? word : [word]) {
      const p = textWidth(font, bold, part);
      if (line && width + p > max + 1e-6) endLine();
      line += part;
      width += p;
    }
  }
  lines.push(line);
  return lines;
}

/**
 * Splits text into parts that can't be broken. A part is a Latin word, or a character with its punctuation. `words`
 * matches Chinese words that also stay whole.
 */
function splitUnbreakable(text: string, words?: RegExp): string[] {
  const insideWord = new Set<number>();
  for (const { 0: word, index } of words ? text.matchAll(words) : []) {
    for (let i = 1; i < word.length; i++) insideWord.add(index + i);
  }
  const parts: string[] = [];
  let open = false;
  let at = 0;
  for (const char of text) {
    const last = parts.length - 1;
    const joinsPrevious =
      last >= 0 &&
      (open ||
        insideWord.has(at) ||
        (words && PARTICLES.includes(char)) ||
        CLOSING.includes(char) ||
        (isWord(char) && isWord(parts[last].slice(-1))));
    at += char.length;
    if (joinsPrevious && parts[last] !== ' ') parts[last] += char;
    else parts.push(char);
    open = OPENING.includes(char);
  }
  return parts;
}

/** Fills "%s", and with numbers "%d", in order. What finds no place is added at the end. */
export function formatStr(format: string, ...values: readonly unknown[]): string {
  if (!format.includes('%s')) return format;
  const parts = format.split(/(%[sd])/);
  let free = parts.map((_, i) => i).filter((i) => i % 2);
  for (const value of values) {
    const at = free.find((i) => parts[i] === '%s' || typeof value === 'number') ?? parts.length;
    parts[at] = at < parts.length ? String(value) : ` ${value}`;
    free = free.filter((i) => i !== at);
  }
  return parts.join('');
}

const DIGITS = '零一二三四五六七八九';
const PLACES = ['', '十', '百', '千'];
const GROUPS = ['', '万', '亿', '万'];

/** "12" is 十二, "10305.6" 一万零三百零五点六. */
export function noToChinese(n: number | string): string {
  const [, whole, part] = /^0*(\d{1,16})(?:\.(\d+))?$/.exec(String(n)) ?? [];
  if (!whole) return 'Number is wrong!';
  const read = [...whole].map((digit, i) => {
    const place = whole.length - 1 - i;
    const word = digit === '0' ? '零' : DIGITS[Number(digit)] + PLACES[place % 4];
    return place % 4 ? word : word + GROUPS[place / 4];
  });
  const text = read
    .join('')
    .replace(/零+/g, '零')
    .replace(/零(?=[万亿]|$)/g, '')
    .replace('亿万', '亿')
    .replace(/^一十/, '十');
  return (text || '零') + (part ? `点${[...part].map((digit) => DIGITS[Number(digit)]).join('')}` : '');
}

const widthOf = (letter: string): number => (letter.charCodeAt(0) > 255 ? 2 : 1);

/** How wide a text is when a Chinese letter takes two places. */
export const getStrLen = (text: string): number => [...text].reduce((width, letter) => width + widthOf(letter), 0);

/** The text cut to a width; `end` follows when something is missing. */
export function intercept(text: string, width: number, end = '...'): string {
  if (getStrLen(text) <= width) return text;
  let kept = '';
  for (const letter of text) {
    width -= widthOf(letter);
    if (width < 0) break;
    kept += letter;
  }
  return kept + end;
}

export const resetStrLen = (text: string, width: number): string => intercept(text, width);

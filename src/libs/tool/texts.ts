const widthOf = (letter: string): number => (letter.charCodeAt(0) > 255 ? 2 : 1);

/** Width of a text in Latin letters. A Chinese character counts as two. */
export const getStrLen = (text: string): number => [...text].reduce((width, letter) => width + widthOf(letter), 0);

/** Truncates a text to a maximum width, as measured by `getStrLen`. Appends `end` if anything was cut off. */
export function intercept(text: string, width: number, end = '...'): string {
  if (getStrLen(text) <= width) return text;
  let shortened = '';
  for (const letter of text) {
    width -= widthOf(letter);
    if (width < 0) break;
    shortened += letter;
  }
  return shortened + end;
}

const widthOf = (letter: string): number => (letter.charCodeAt(0) > 255 ? 2 : 1);

/** How wide a text is when a Chinese letter takes two places. */
export const getStrLen = (text: string): number => [...text].reduce((width, letter) => width + widthOf(letter), 0);

/** The text cut to a width; `end` follows when something is missing. */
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

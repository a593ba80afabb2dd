import { outlined } from '../gear/materials';
import { uniqueId } from '../kit';
import { toSvg, type Picture } from '../source';

/** Pictures that are shown together should have the same `atlas`. */
export const picture = (
  name: string,
  atlas: string,
  w: number,
  h: number,
  svg: () => string,
  more: Partial<Picture> = {},
): Picture => ({ path: `img/screens/${name}`, bundle: 'async', w, h, atlas, svg, ...more });

/** Adds a drop shadow that makes an object stand out from its background. */
export function withShadow(body: string, dy = 4, blur = 1.6, strength = 0.4): string {
  const id = uniqueId();
  return (
    `<defs><filter id="${id}" x="-.1" y="-.1" width="1.2" height="1.3" color-interpolation-filters="sRGB">` +
    `<feGaussianBlur in="SourceAlpha" stdDeviation="${blur}"/><feOffset dy="${dy}" result="below"/>` +
    `<feFlood flood-color="#241c2c" flood-opacity="${strength}"/><feComposite in2="below" operator="in" result="shadow"/>` +
    `<feMerge><feMergeNode in="shadow"/><feMergeNode in="SourceGraphic"/></feMerge></filter></defs><g filter="url(#${id})">${body}</g>`
  );
}

/** Returns the drawing of an existing picture, for use inside another one. */
export const reuse = (pictures: readonly Picture[], name: string): string =>
  toSvg(pictures.find(({ path }) => path.endsWith(name))!.svg);

export const OUTLINE_COLOR = '#33283a';
export const withOutlines = (shape: string, gapFillRadius = 0.8): string =>
  outlined(shape, { outlineColor: OUTLINE_COLOR, gapFillRadius, shadow: false });

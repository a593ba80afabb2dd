/** Pictures of panels, cards, headers and bars. Most of them are stretched, so they have no details in the middle. */
import { iconSetSilhouette, gradient, THEME, uniqueId } from '../kit';
import type { Picture } from '../source';
import { rect } from '../shapes';
import { picture, roundedRect } from './shared';

const RIM = THEME.rim;
const DEEP = '#2b3943';
const LIGHT = '#5d7688';

/** A pop-up with a thick dark lower edge. `header` is the height of its header, or 0 if it has none. */
function panel(w: number, h: number, header: number): string {
  const [defs, head] = gradient(['#56707f', '#3f5261']);
  const [shadeDefs, shade] = gradient(['rgba(96,66,36,.22)', 'rgba(96,66,36,0)']);
  const foot = 16;
  const top = header || 8;
  const r = header ? 3 : 36;
  return (
    defs +
    shadeDefs +
    rect(0, foot, w, h - foot, DEEP, 46) +
    rect(0, 0, w, h - foot, LIGHT, 46) +
    rect(0, 3, w, h - foot - 3, RIM, 45) +
    (header ? roundedRect(8, 9, w - 16, header - 9, 37, 2, head) : '') +
    roundedRect(8, top, w - 16, h - foot - 8 - top, r, 38, THEME.cream) +
    (header ? rect(8, top, w - 16, 9, shade) : roundedRect(8, top, w - 16, 44, 36, 0, shade, 'opacity=".35"'))
  );
}

/*
 * The game tints cards and wells, so their faces are drawn in neutral greys. Greys also show fewer compression
 * artefacts when a picture is stretched over the whole screen.
 */
const card = (w: number, h: number): string => {
  const [defs, face] = gradient(['#ffffff', '#f5f5f5']);
  return defs + rect(0, 5, w, h - 5, '#d8ccba', 24) + rect(0, 0, w, h - 5, face, 24);
};

const well = (w: number, h: number): string =>
  rect(0, 0, w, h, '#cbcbcb', 22) + rect(0, 3, w, h - 3, '#ffffff', 21) + rect(0, 3, w, h - 5.5, '#f6f6f6', 21);

/** A gradient that is transparent at the top and opaque at the bottom. */
function fade(w: number, h: number): string {
  const [defs, dark] = gradient(['rgba(255,255,255,0)', 'rgba(255,255,255,1)']);
  return defs + rect(0, 0, w, h, dark);
}

/** A pattern of camping gear for the backgrounds of screens. */
function motif(size: number): string {
  const things: [string, number, number, number, number][] = [
    ['camping-tent', 20, 24, 92, -8],
    ['canned-fish', 206, 12, 76, 14],
    ['crossed-axes', 112, 116, 84, 0],
    ['first-aid-kit', 270, 116, 72, -12],
    ['campfire', 24, 206, 80, 6],
    ['bullets', 196, 216, 76, 20],
    ['backpack', 104, 282, 70, -14],
    ['wrench', 286, 288, 66, 10],
  ];
  return things
    .map(
      ([name, x, y, w, angle]) =>
        `<g transform="rotate(${angle} ${x + w / 2} ${y + w / 2})">${iconSetSilhouette(name, x, y, w, '#fff')}</g>`,
    )
    .join('')
    .replace(/^/, `<g opacity=".9"><rect width="${size}" height="${size}" opacity="0"/>`)
    .concat('</g>');
}

function header(w: number, h: number): string {
  const [defs, fill] = gradient(['#435767', '#54707f']);
  const [shadeDefs, shade] = gradient(['rgba(60,40,20,.3)', 'rgba(60,40,20,0)']);
  return (
    defs +
    shadeDefs +
    rect(0, h - 12, w, 12, shade) +
    rect(0, 0, w, h - 12, DEEP) +
    rect(0, 0, w, h - 18, LIGHT) +
    rect(0, 0, w, h - 21, fill)
  );
}

function footer(w: number, h: number): string {
  const [defs, fill] = gradient(['#4b6273', '#2f3f4b']);
  return defs + rect(0, 0, w, h, '#6c889b') + rect(0, 4, w, h - 4, fill);
}

/** A dark horizontal bar that fades out at both ends. */
function caption(w: number, h: number): string {
  const [defs, fill] = gradient(fadingEnds('28,34,42', 0.62), [0, 0, 1, 0]);
  return defs + rect(0, 0, w, h, fill);
}
const fadingEnds = (color: string, max: number): [number, string][] =>
  [0, 0.18, 0.32, 0.68, 0.82, 1].map((o, i) => [o, `rgba(${color},${[0, 0.7, 1, 1, 0.7, 0][i] * max})`]);

/** A dark horizontal bar between golden lines, fading out at both ends. */
function band(w: number, h: number): string {
  const [defs, fill] = gradient(fadingEnds('26,26,26', 0.88), [0, 0, 1, 0]);
  const [goldDefs, gold] = gradient(fadingEnds('255,210,94', 0.9), [0, 0, 1, 0]);
  return defs + goldDefs + rect(0, 0, w, h, fill) + rect(0, 0, w, 2.5, gold) + rect(0, h - 2.5, w, 2.5, gold);
}

/** A white ribbon with folded ends. */
function ribbon(w: number, h: number): string {
  const [defs, face] = gradient(['#ffffff', '#dcdcdc']);
  const end = (transform: string): string =>
    `<g transform="${transform}"><path d="M2 18H46V${h - 2}H2L16 ${h / 2 + 8}Z" fill="#a9a9a9"/><path d="M28 ${h - 10}H46V${h - 2}Z" fill="#6b6b6b"/></g>`;
  return (
    defs +
    end('') +
    end(`translate(${w},0) scale(-1,1)`) +
    rect(28, 5, w - 56, h - 13, '#9c9c9c', 14) +
    rect(28, 0, w - 56, h - 13, '#fff', 14) +
    rect(28, 3, w - 56, h - 16, face, 13)
  );
}

/** Rays of light that rotate slowly behind a prize. They are white, so that screens can tint them. */
function rays(size: number): string {
  const c = size / 2;
  const id = uniqueId();
  const beam = Array.from({ length: 12 }, (_, i) => {
    const a = (i / 12) * 2 * Math.PI;
    const pointAt = (angle: number): string => `${c + c * Math.cos(a + angle)} ${c + c * Math.sin(a + angle)}`;
    return `M${c} ${c}L${pointAt(-0.13)}L${pointAt(0.13)}Z`;
  }).join('');
  return (
    `<defs><radialGradient id="${id}"><stop offset="0" stop-color="#fff" stop-opacity=".95"/>` +
    `<stop offset=".35" stop-color="#fff" stop-opacity=".55"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient></defs>` +
    `<path d="${beam}" fill="url(#${id})"/><circle cx="${c}" cy="${c}" r="${c * 0.62}" fill="url(#${id})"/>`
  );
}

const track = (w: number, h: number): string =>
  rect(0, 0, w, h, '#232a33', h / 2, 'opacity=".92"') + rect(2, 3, w - 4, h - 5, '#39424e', h / 2 - 2, 'opacity=".75"');

const fill = (w: number, h: number): string => {
  const [defs, face] = gradient(['#ffffff', '#d2d2d2']);
  return defs + rect(0, 0, w, h, face, h / 2) + rect(h * 0.22, h * 0.14, w - h * 0.44, h * 0.26, '#fff', h * 0.13);
};

export const panels: Picture[] = [
  picture('panel', 116, 176, () => panel(116, 176, 100), { slice: [50, 112, 50, 58] }),
  picture('panel_plain', 116, 124, () => panel(116, 124, 0), { slice: [50, 52, 50, 60] }),
  picture('card', 60, 66, () => card(60, 66), { slice: [26, 26, 26, 32] }),
  picture('well', 56, 56, () => well(56, 56), { slice: [24, 25, 24, 24] }),
  picture('dark', 56, 56, () => rect(0, 0, 56, 56, '#1c222a', 22, 'opacity=".78"') + rim(56, 56, 22), {
    slice: [24, 24, 24, 24],
  }),
  picture('fade', 8, 64, () => fade(8, 64)),
  picture('motif', 360, 360, () => motif(360), { density: 1 }),
  picture('header', 40, 60, () => header(40, 60), { slice: [19, 4, 19, 26] }),
  picture('footer', 40, 60, () => footer(40, 60), { slice: [19, 8, 19, 8] }),
  picture('caption', 320, 24, () => caption(320, 24), { density: 1, slice: [0, 4, 0, 4] }),
  picture('band', 320, 24, () => band(320, 24), { density: 1, slice: [0, 4, 0, 4] }),
  picture('ribbon', 130, 68, () => ribbon(130, 68), { slice: [60, 0, 60, 0] }),
  picture('tail', 30, 20, () => `<path d="M0 0H30Q20 4 16 17Q15 20 13 17Q9 5 0 0Z" fill="#fff"/>`),
  picture('rays', 320, 320, () => rays(320), { density: 1 }),
  picture('line', 80, 14, () => line(80, 14)),
  picture('track', 40, 28, () => track(40, 28), { slice: [15, 0, 15, 0] }),
  picture('fill', 34, 22, () => fill(34, 22), { slice: [12, 0, 12, 0] }),
  picture('thin_track', 20, 12, () => rect(0, 0, 20, 12, '#1f252d', 6, 'opacity=".9"'), { slice: [7, 0, 7, 0] }),
  picture('thin_fill', 16, 8, () => fill(16, 8), { slice: [5, 0, 5, 0] }),
  picture('glint', 44, 44, () => glint(44)),
];

function rim(w: number, h: number, r: number): string {
  return `<rect x="1" y="1" width="${w - 2}" height="${h - 2}" rx="${r - 1}" fill="none" stroke="#fff" stroke-opacity=".13" stroke-width="2"/>`;
}

/** A decorative line beside a heading, fading out at the far end. */
function line(w: number, h: number): string {
  const [defs, fade] = gradient(['rgba(255,255,255,0)', '#ffffff'], [0, 0, 1, 0]);
  const c = h / 2;
  return (
    defs +
    rect(0, c - 1.5, w - 18, 3, fade, 1.5) +
    `<path d="M${w - 14} ${c}L${w - 7} ${c - 7}L${w} ${c}L${w - 7} ${c + 7}Z" fill="#fff"/>`
  );
}

/** The light at the end of a progress bar. */
function glint(size: number): string {
  const id = uniqueId();
  const c = size / 2;
  return (
    `<defs><radialGradient id="${id}"><stop offset="0" stop-color="#fff"/><stop offset=".3" stop-color="#fff8d8" stop-opacity=".85"/>` +
    `<stop offset="1" stop-color="#ffe28a" stop-opacity="0"/></radialGradient></defs>` +
    `<circle cx="${c}" cy="${c}" r="${c}" fill="url(#${id})"/>`
  );
}

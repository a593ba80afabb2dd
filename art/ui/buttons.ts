/** Pictures of buttons, tabs, checkboxes, the selection frame and the joystick. */
import type { ButtonTone } from '../../src/ui/pictures';
import { gradient } from '../kit';
import type { Picture } from '../source';
import { mix, rect } from '../shapes';
import { buttonFace, picture, roundedRect, type ButtonColors, type NineSlice } from './shared';

/**
 * Stacks SVG shapes into buttons, tabs and joystick parts, with later shapes covering earlier
 * ones. A drawing that needs a gradient gets a definition and a fill from gradient() and must
 * output the definition together with the shapes that use the fill. The colour table feeds the
 * generated button sets as well as the close and plus buttons. The exported list passes each
 * drawing as a function, whose size has to agree with the one given to picture().
 */
const TONES: Record<ButtonTone, ButtonColors> = {
  amber: { edge: '#ffeeb4', face: ['#ffd04f', '#f3921a'], lip: '#b0610c' },
  green: { edge: '#d3f5a6', face: ['#94da55', '#45a425'], lip: '#2c7215' },
  red: { edge: '#ffc3b0', face: ['#ff8468', '#dc4127'], lip: '#9c2917' },
  blue: { edge: '#c3e8ff', face: ['#74c1fb', '#2f7fd6'], lip: '#1f5a9e' },
  cream: { edge: '#fffdf6', face: ['#fff8e6', '#fbe9c8'], lip: '#b89a6c' },
};
/**
 * buttonSet loops over these names, so one more entry in the table adds four pictures: enabled and
 * disabled, in both sizes.
 */
const TONE_NAMES = Object.keys(TONES) as ButtonTone[];
/** Visible height of the lower edge on cream and disabled buttons, which are flatter than the others. */
const FLAT_DEPTH = 4;

/**
 * Draws two rectangles of equal height, the darker one FLAT_DEPTH lower. With h 92 and lip 9 the
 * face covers 0 to 83 and the edge shows down to 87. A lip smaller than FLAT_DEPTH would push that
 * edge out of the picture.
 */
function disabledFace(
  w: number,
  h: number,
  r: number,
  lip: number,
  { face: [top, bottom], lip: below }: ButtonColors,
): string {
  const dull = (c: string, ratio: number): string => mix(c, '#b3a58f', ratio);
  return (
    rect(0, FLAT_DEPTH, w, h - lip, dull(below, 0.35), r) + rect(0, 0, w, h - lip, dull(mix(top, bottom, 0.6), 0.3), r)
  );
}

/** The background of buttons that only show a state, such as "owned". It is flat, so that they don't look tappable. */
const statePlate = (w: number, h: number, r: number, lip: number, edge: string, fill: string): string =>
  rect(0, 0, w, h - lip, edge, r) + rect(2.5, 2.5, w - 5, h - lip - 5, fill, r - 2.5);

/** Buttons in all colours, enabled and disabled, and the two state plates. */
const buttonSet = (
  name: 'button' | 'small',
  w: number,
  h: number,
  r: number,
  lip: number,
  slice: NineSlice,
): Picture[] => [
  ...TONE_NAMES.flatMap((tone) => [
    picture(`${name}_${tone}`, w, h, () => buttonFace(w, h, r, lip, TONES[tone], tone === 'cream' ? FLAT_DEPTH : lip), {
      slice,
    }),
    picture(`${name}_flat_${tone}`, w, h, () => disabledFace(w, h, r, lip, TONES[tone]), { slice }),
  ]),
  picture(`${name}_on`, w, h, () => statePlate(w, h, r, lip, '#86b95a', '#d9efbd'), { slice }),
  picture(`${name}_grey`, w, h, () => statePlate(w, h, r, lip, '#b9a98e', '#ded2bc'), { slice }),
];

/**
 * Stays outside TONES, since an entry there would make buttonSet draw slate versions in both
 * sizes.
 */
const SLATE: ButtonColors = { edge: '#8aa4b6', face: ['#5c7688', '#3f5363'], lip: '#26333d' };

/** A blank round button, to which screens add an icon. */
function roundButton(size: number, paint: ButtonColors): string {
  const [defs, face] = gradient([...paint.face]);
  const c = size / 2;
  const disc = (y: number, r: number, fill: string): string => `<circle cx="${c}" cy="${y}" r="${r}" fill="${fill}"/>`;
  // The order of the discs gives the depth. At size 76 they span 4 to 76, 0 to 70 and 3 to 70 from
  // top to bottom, which leaves a light rim of 3 at the top and a dark lip of 6 at the bottom.
  return defs + disc(c + 2, c - 2, paint.lip) + disc(c - 3, c - 3, paint.edge) + disc(c - 1.5, c - 4.5, face);
}

const cross = (c: number, y: number, arm: number, width: number, color: string): string =>
  `<path d="M${c - arm} ${y - arm}L${c + arm} ${y + arm}M${c + arm} ${y - arm}L${c - arm} ${y + arm}" stroke="${color}" stroke-width="${width}" stroke-linecap="round"/>`;

function closeButton(size: number): string {
  const [defs, face] = gradient([...TONES.red.face]);
  const c = size / 2;
  // At size 78 the white disc has radius 37 and the red ones 31 and 30, which leaves a white ring.
  // The white cross sits 2.5 higher than the dark one, so the dark one shows as its lower edge.
  return (
    defs +
    `<circle cx="${c}" cy="${c + 2}" r="${c - 2}" fill="#2b3943" opacity=".45"/>` +
    `<circle cx="${c}" cy="${c - 1}" r="${c - 2}" fill="#fff"/>` +
    `<circle cx="${c}" cy="${c + 1}" r="${c - 8}" fill="${TONES.red.lip}"/>` +
    `<circle cx="${c}" cy="${c - 3}" r="${c - 8}" fill="${TONES.red.edge}"/>` +
    `<circle cx="${c}" cy="${c - 2}" r="${c - 9}" fill="${face}"/>` +
    cross(c, c, 11, 8, TONES.red.lip) +
    cross(c, c - 2.5, 11, 8, '#fff')
  );
}

function plusButton(size: number): string {
  const c = size / 2;
  const arms = (y: number, color: string): string =>
    `<path d="M${c - 7.5} ${y}H${c + 7.5}M${c} ${y - 7.5}V${y + 7.5}" stroke="${color}" stroke-width="5" stroke-linecap="round"/>`;
  // The white plus is centred at c - 1.5, the same height as the face disc in roundButton. Move
  // both together. The darker copy lies 2 lower.
  return roundButton(size, TONES.green) + arms(c + 0.5, TONES.green.lip) + arms(c - 1.5, '#fff');
}

/** A tab of the navigation bar, highlighted if it is open. */
function navTab(w: number, h: number, isOpen: boolean): string {
  if (!isOpen) {
    const [defs, fill] = gradient(['#4b6273', '#2f3f4b']);
    return (
      defs +
      rect(0, 0, w, h, '#6c889b') +
      rect(0, 4, w, h - 4, fill) +
      rect(0, 16, 1.5, h - 30, '#22303a', 0, 'opacity=".6"')
    );
  }
  const [defs, fill] = gradient([...TONES.amber.face]);
  return defs + roundedRect(0, 0, w, h, 28, 0, TONES.amber.edge) + roundedRect(0, 6, w, h - 6, 27, 0, fill);
}

const tickBox = (size: number): string =>
  rect(0, 0, size, size, '#a8916f', 12) +
  rect(0, 2, size, size - 2, '#c9b491', 12) +
  rect(4, 5, size - 8, size - 9, '#fffaf0', 9);

function selectionFrame(size: number): string {
  const [defs, gold] = gradient(['#fff2b8', '#ffb61e']);
  // A stroke is centred on its path, so inset 5 with width 9 reaches out to 0.5 and still fits the
  // picture. Subtracting d from the corner radius keeps the corners of all rings concentric.
  const ring = (d: number, width: number, color: string, more = ''): string =>
    `<rect x="${d}" y="${d}" width="${size - 2 * d}" height="${size - 2 * d}" rx="${32 - d}" fill="none" stroke="${color}" stroke-width="${width}" ${more}/>`;
  return defs + ring(5, 9, '#ffcf47', 'opacity=".35"') + ring(6, 8, '#8d4f06') + ring(6, 5, gold);
}

function joystick(size: number, isKnob: boolean): string {
  const c = size / 2;
  if (isKnob) {
    const [defs, face] = gradient(['#ffffff', '#cfd6dc']);
    return (
      defs +
      `<circle cx="${c}" cy="${c}" r="${c - 1}" fill="#1c222a" opacity=".3"/><circle cx="${c}" cy="${c - 2}" r="${c - 4}" fill="${face}" opacity=".92"/>`
    );
  }
  // Draws one chevron near the top and turns it around the centre for the other sides. The 15 and
  // 27 are distances from the picture's edge and don't grow with size.
  const arrow = (angle: number): string =>
    `<path transform="rotate(${angle} ${c} ${c})" d="M${c - 13} 27L${c} 15L${c + 13} 27" fill="none" stroke="#fff" stroke-opacity=".6" stroke-width="6" stroke-linecap="round" stroke-linejoin="round"/>`;
  return (
    `<circle cx="${c}" cy="${c}" r="${c - 2}" fill="#1c222a" opacity=".34"/>` +
    `<circle cx="${c}" cy="${c}" r="${c - 4}" fill="none" stroke="#fff" stroke-opacity=".35" stroke-width="4"/>` +
    [0, 90, 180, 270].map(arrow).join('')
  );
}

export const buttons: Picture[] = [
  ...buttonSet('button', 78, 92, 30, 9, [33, 40, 33, 44]),
  ...buttonSet('small', 56, 64, 21, 7, [24, 27, 24, 31]),
  picture('close', 78, 78, () => closeButton(78)),
  picture('round', 76, 76, () => roundButton(76, SLATE)),
  picture('more', 40, 40, () => plusButton(40)),
  picture('nav_on', 144, 156, () => navTab(144, 156, true), { slice: [34, 40, 34, 4] }),
  picture('nav_off', 40, 60, () => navTab(40, 60, false), { slice: [19, 16, 19, 14] }),
  picture('tab_on', 52, 56, () => buttonFace(52, 56, 20, 5, TONES.amber), { slice: [22, 24, 22, 27] }),
  picture('tab_off', 52, 56, () => rect(0, 0, 52, 51, '#fff', 20, 'opacity=".14"'), { slice: [22, 22, 22, 27] }),
  picture('tick_box', 48, 48, () => tickBox(48)),
  picture('select', 132, 132, () => selectionFrame(132), { slice: [40, 40, 40, 40] }),
  picture('stick', 232, 232, () => joystick(232, false), { density: 1 }),
  picture('stick_knob', 104, 104, () => joystick(104, true), { density: 1 }),
];

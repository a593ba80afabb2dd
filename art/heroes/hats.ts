/**
 * Headwear. Some hats are layers of Fluent Emoji, but most are drawn here. The origin is at the neck, and the y axis
 * points down.
 */
import { gradient } from '../kit';
import { shadedEllipse, darken, softSpot, line, lighten, ellipse, path, rect } from '../shapes';
import { DELIVERY_GREEN } from './clothes';
import type { Worn } from './hair';
import { emojiLayers } from './emoji-layers';

/**
 * Returns layers of a head-and-shoulders emoji, scaled to the heroes' heads and shifted slightly to the left like the
 * faces.
 */
function fromBust(name: string, pieces: readonly number[], dx = 0, dy = 0, k = 6.9): string {
  const { layers, defs } = emojiLayers(name);
  // Layers are painted in the order of `pieces`, later ones on top. An index without a layer gives
  // undefined, which join turns into an empty string, so a wrong number drops a part of the hat
  // without an error.
  const body = pieces.map((i) => layers[i]).join('');
  // The transforms apply from right to left: the emoji's point (15.83, 12.85) moves to the origin,
  // is scaled there, and then lands at (-3 + dx, -42 + dy). A change of `k` therefore grows the
  // hat around that point instead of moving it. With `dy` = -6 the point lands at y = -48, which
  // is higher, since y points down. The emoji's definitions go along because its layers may refer
  // to them.
  return `<g transform="translate(${-3 + dx} ${-42 + dy}) scale(${k}) translate(-15.83 -12.85)">${defs}${body}</g>`;
}
/**
 * Both ends are included: range(50, 58) gives nine numbers. If `to` is below `from`, the result is
 * empty.
 */
const range = (from: number, to: number): number[] => Array.from({ length: to - from + 1 }, (_, i) => from + i);

/** A shape with a light upper side and a dark lower side, for cloth and helmets. */
const cloth = (d: string, c: string, more = ''): string => {
  // Three colours go with four numbers, so the numbers aren't one stop per colour.
  const [defs, fill] = gradient([lighten(c, 0.28), c, darken(c, 0.26)], [0.2, 0, 0.75, 1]);
  // The definitions must be in the output together with the path, or its fill would refer to
  // nothing. Every call adds a gradient of its own, even for a colour that was used before.
  return defs + path(d, fill, more);
};
const shine = (d: string, width = 5, opacity = 0.45): string => line(d, '#ffffff', width, `opacity="${opacity}"`);

/**
 * Both lenses inherit stroke and fill from the group, and `opacity` affects the fill but not the
 * frame. The bridge starts at the right edge of the first lens (-40 + 25 = -15) and is 9 long, so
 * it ends at -6, where the second lens begins. The last line is the temple, from the second lens
 * at x = 22 towards the ear. If a lens moves, these ends and the shines in `screenGlasses` and
 * `sunglasses` must move too.
 */
const glassesFrame = (c: string, fill: string, opacity: number): string =>
  `<g stroke="${c}" stroke-width="4" fill="${fill}" fill-opacity="${opacity}"><rect x="-40" y="-57" width="25" height="20" rx="8"/>` +
  `<rect x="-6" y="-58" width="28" height="22" rx="9"/></g>${line('M-15 -49h9M22 -50L33 -53', c, 4)}`;

/**
 * `y` is the middle of the lenses. The strap comes first so that the frame covers it, then come
 * the glass and its reflections. The frame reaches 12 above and below `y`: at -84 it covers -96 to
 * -72 and stays clear of the area of `glassesFrame`, which begins at -58, so the goggles sit on
 * the forehead.
 */
const goggles = (y: number, c: string, glass: string): string =>
  rect(-44, y - 6, 88, 9, darken(c, 0.35), 4) +
  cloth(`M-41 ${y}q0 -12 12 -12h39q14 0 14 12t-14 12q-9 0 -13 -5q-5 -4 -12 0q-5 5 -13 5q-13 0 -13 -12z`, c) +
  path(`M-36 ${y}q0 -8 9 -8h35q11 0 11 8t-10 8q-7 0 -11 -5q-6 -4 -15 0q-4 5 -9 5q-10 0 -10 -8z`, glass) +
  shine(`M-30 ${y - 1}l6 -5M8 ${y - 1}l6 -5`, 4, 0.7);

/**
 * Each entry is a function, so nothing is drawn and no emoji is read before a hat is needed. The
 * return type is on the entries rather than on the object, which checks every hat and still keeps
 * the exact keys for `Hat`. A hat that rises more than 118 above the neck also needs its height in
 * `HEADWEAR_HEIGHTS` in heads.ts, or its top may leave the head picture.
 */
export const HATS = {
  // Default position and scale; the other emoji hats correct at least one of them to fit the same
  // head.
  police: (): Worn => ({ front: fromBust('man-police-officer-light', range(50, 58)) }),
  // The layers in the gaps, such as 53 to 57, are left out. The scale of 7.2 makes the hat about
  // 4% larger than the default 6.9.
  firefighter: (): Worn => ({
    front: fromBust('woman-firefighter-light', [...range(48, 52), ...range(58, 61), 66, 72], 1, 0, 7.2),
  }),
  // Raised by 6 and enlarged. Its 128 in `HEADWEAR_HEIGHTS` depends on both numbers, so they
  // should change together.
  cook: (): Worn => ({ front: fromBust('man-cook-light', range(62, 67), 0, -6, 7.2) }),
  builder: (): Worn => ({ front: fromBust('man-construction-worker-light', range(52, 65), 1, -6) }),
  // The largest scale of the emoji hats, at 7.4.
  mechanic: (): Worn => ({ front: fromBust('woman-mechanic-light', range(58, 60), 0, -2, 7.4) }),
  welder: (): Worn => ({ front: fromBust('man-factory-worker-light', range(66, 74), 1, -4) }),
  // Layers 53 to 55 are skipped, while 56 is still needed and is painted last.
  doorman: (): Worn => ({ front: fromBust('man-pilot-light', [...range(46, 52), 56], 0, 0, 7) }),
  // The glow is painted after the strap but before the lamp. It is wider than the lamp's box, so
  // it shines out around it without tinting it. The two ellipses at the end are the lit glass and
  // its brighter spot, moved to the upper left.
  headlamp: (): Worn => ({
    front:
      path('M-43 -76Q-2 -92 42 -74L43 -64Q0 -82 -44 -66Z', '#2b3040') +
      softSpot(-22, -78, 34, 26, '#fff2a8', 0.7) +
      cloth('M-37 -88q0 -5 5 -5h20q5 0 5 5v16q0 5 -5 5h-20q-5 0 -5 -5z', '#5c6478') +
      ellipse(-22, -80, 10, 10, '#ffe27a') +
      ellipse(-24, -83, 5, 5, '#fffbe0'),
  }),
  /** A delivery rider's helmet with decorative ears. */
  rider: (): Worn => ({
    behind:
      cloth('M20 -104Q22 -150 36 -152Q48 -148 38 -98Z', DELIVERY_GREEN) +
      path('M27 -108Q29 -140 36 -143Q41 -138 33 -104Z', '#ff9ab0'),
    front:
      cloth('M-32 -104Q-40 -150 -26 -153Q-12 -150 -10 -108Z', DELIVERY_GREEN) +
      path('M-26 -108Q-31 -140 -25 -144Q-17 -140 -16 -110Z', '#ff9ab0') +
      cloth(
        'M-47 -66C-52 -104 -30 -118 -2 -118C32 -118 52 -100 48 -60Q46 -40 40 -36Q42 -62 20 -72Q-14 -84 -47 -66Z',
        DELIVERY_GREEN,
      ) +
      path('M-46 -74Q-14 -92 24 -80L22 -72Q-14 -84 -47 -66Z', '#2d3142') +
      path('M14 -117Q26 -114 32 -108L34 -78L22 -80Z', '#2d3142', 'opacity=".85"') +
      shine('M-36 -96Q-26 -108 -10 -110'),
  }),
  /** A red headscarf with white dots, knotted at the back. */
  kerchief: (): Worn => ({
    behind: cloth('M36 -72l22 -10q4 8 -6 14q10 8 2 16z', '#e0455a'),
    front:
      cloth('M-44 -66C-48 -100 -28 -113 -2 -113C28 -113 46 -98 44 -66Q20 -84 -2 -82Q-26 -80 -44 -66Z', '#e9536a') +
      [
        [-30, -88],
        [-14, -98],
        [4, -90],
        [20, -100],
        [30, -84],
        [-2, -106],
        [-38, -76],
      ]
        .map(([x, y]) => ellipse(x, y, 4, 4, '#fff3e4'))
        .join('') +
      shine('M-34 -98Q-20 -108 -4 -108', 4, 0.35),
  }),
  // The brim is painted after the crown and hides its flat lower edge at y = -78. The red band
  // follows, and the thin lines of the weave come last. The crown is 120 high and has no entry in
  // `HEADWEAR_HEIGHTS`: at the default height of 118 its top still stays about 1.6 inside a head
  // picture of 100.
  straw: (): Worn => ({
    front:
      cloth('M-34 -78C-34 -110 -22 -120 -2 -120C22 -120 34 -108 34 -78Z', '#e9c170') +
      cloth('M-70 -62Q-40 -94 -2 -92Q42 -94 70 -58Q36 -74 -2 -73Q-40 -74 -70 -62Z', '#e9c170') +
      path('M-35 -90Q0 -100 35 -89V-81Q0 -92 -35 -82Z', '#d24a3a') +
      line('M-58 -68Q-30 -84 -2 -83M58 -65Q30 -84 0 -83M-24 -104Q-2 -110 22 -104', '#b98438', 2, 'opacity=".6"'),
  }),
  // The brim covers the lower edge of the crown. The second seam runs 1 above the upper edge of
  // the brim, so the two curves must be changed together.
  bucket: (): Worn => ({
    front:
      cloth('M-36 -80Q-34 -114 -24 -116Q0 -122 26 -115Q34 -110 37 -78Z', '#7f9a5a') +
      cloth('M-36 -84Q0 -94 37 -82L56 -56Q10 -72 -56 -60Z', '#8fab66') +
      line('M-44 -66Q0 -78 46 -63M-36 -85Q0 -95 37 -83', '#4f6436', 2, 'opacity=".6"') +
      // Fishing flies
      line('M18 -100q6 2 4 8', '#e8e8ee', 2.4) +
      path('M14 -106l8 4l-6 4z', '#ff7a5c') +
      path('M-20 -104l9 3l-7 5z', '#4fc3ff'),
  }),
  // The lower edge of the cap curves upwards in the middle to leave the forehead free. The cross
  // is 22 wide and 22 high around (-5, -107), slightly left of the origin like the faces.
  nurse: (): Worn => ({
    front:
      cloth('M-36 -88Q-42 -112 -34 -120Q0 -130 32 -119Q40 -110 34 -86Q0 -100 -36 -88Z', '#f4f8fb') +
      path('M-9 -118h8v7h7v8h-7v7h-8v-7h-7v-8h7z', '#2fbd8c'),
  }),
  /** Ear protectors and a sun visor. */
  earProtectors: (): Worn => ({
    behind: line('M-40 -70Q-40 -118 -2 -118Q42 -118 42 -66', '#2c2733', 7),
    front:
      line('M-28 -107Q0 -122 30 -106', '#3c3547', 7) +
      cloth('M-44 -78Q-14 -92 18 -82Q10 -72 -10 -74L-62 -66Q-58 -76 -44 -78Z', '#8f5fe0') +
      cloth('M16 -64q0 -8 9 -8h8q11 0 11 12v16q0 12 -11 12h-8q-9 0 -9 -8z', '#8f5fe0') +
      path('M21 -62q0 -5 5 -5v32q-5 0 -5 -5z', '#2c2733') +
      shine('M34 -66q4 2 4 8', 3.4),
  }),
  /** A hood with headphones over it. */
  hood: (): Worn => ({
    behind: cloth('M-8 -118C50 -122 62 -70 56 -34C52 -4 44 6 30 8H-20Z', '#2f3550'),
    front:
      cloth(
        'M-46 -52C-58 -98 -34 -118 -4 -119C42 -120 62 -76 55 -34C52 -8 42 4 28 10Q36 -24 30 -52Q24 -80 -6 -84Q-32 -84 -46 -52Z',
        '#3b4266',
      ) +
      line('M-30 -112Q10 -132 44 -98', '#25d3e0', 7) +
      cloth('M26 -66q0 -8 9 -8h6q12 0 12 13v14q0 13 -12 13h-6q-9 0 -9 -8z', '#25d3e0') +
      shine('M42 -68q6 2 6 9', 3.4),
  }),
  // The outline runs over the head and back along the edge of the face, which leaves the face
  // open. The goggles are part of this hat and come last: their strap and frame lie over the
  // cloth's edge on the forehead, near y = -80.
  scarf: (): Worn => ({
    behind: cloth('M10 -110C50 -108 60 -60 52 -20L40 14L6 10Z', '#c9823f'),
    front:
      cloth(
        'M-45 -58C-54 -100 -30 -118 -2 -118C38 -118 56 -84 50 -44Q46 -10 34 8Q40 -24 30 -46Q26 -76 2 -80Q-26 -82 -45 -58Z',
        '#e09a4e',
      ) +
      line('M-36 -94Q0 -112 38 -84M30 -70Q46 -50 42 -20', '#a8642a', 3, 'opacity=".5"') +
      goggles(-84, '#7a5a3c', '#7fe3f0'),
  }),
  // The glass is pink and the frame is yellow. They sit at the same height as the goggles of
  // `scarf`.
  pinkGoggles: (): Worn => ({ front: goggles(-84, '#f2b632', '#ff8fd0') }),
  /** A white hair bun with a pin. */
  topknot: (): Worn => ({
    behind: shadedEllipse(8, -120, 17, 14, '#eef0f2') + line('M-14 -112L32 -126', '#7a4a2c', 5),
    front: '',
  }),
  /** A Taoist priest's hat with a paper charm. */
  taoist: (): Worn => ({
    front:
      cloth('M-42 -74L-34 -120Q0 -132 34 -119L42 -72Q0 -92 -42 -74Z', '#2b2a38') +
      path('M-42 -82Q0 -101 42 -80V-72Q0 -93 -42 -74Z', '#f2b632') +
      ellipse(-6, -108, 11, 11, '#f4f1e6') +
      path('M-6 -119a11 11 0 0 1 0 22a5.5 5.5 0 0 1 0 -11a5.5 5.5 0 0 0 0 -11', '#2b2a38') +
      // The paper charm, which covers one eye.
      `<g transform="rotate(-6 10 -70)">${path('M2 -84h20v44h-20z', '#ffd95a')}${line('M12 -78v32M7 -72q5 4 10 0M7 -62q5 5 10 0M8 -52h8', '#d8342e', 2.6)}</g>`,
  }),
  // The fur balls follow the curved lower edge of the mask. With i from 0 to 8, x goes from -50 to
  // 49.2, and the sine lifts the row from -68 at both ends to -77 at i = 4. The divisor 8 is the
  // number of balls minus one, so both must change together. A step of 12.4 is less than the
  // diameter of 16, so no gaps appear. Eyes, horn and nose are centred on x = -9.
  lion: (): Worn => ({
    behind: ellipse(38, -64, 18, 42, '#fff1d6') + ellipse(44, -30, 14, 18, '#fff1d6'),
    front:
      cloth('M-50 -66C-58 -110 -32 -126 -2 -126C38 -126 56 -100 50 -62Q0 -86 -50 -66Z', '#e6392e') +
      Array.from({ length: 9 }, (_, i) =>
        ellipse(-50 + i * 12.4, -68 - 9 * Math.sin((i / 8) * Math.PI), 8, 8, '#fff6e2'),
      ).join('') +
      [-30, 12]
        .map(
          (x) =>
            ellipse(x, -104, 14, 14, '#ffd24a') +
            ellipse(x, -104, 10, 10, '#fff') +
            ellipse(x - 2, -103, 6, 6, '#2b1a20') +
            ellipse(x - 4, -106, 2, 2, '#fff'),
        )
        .join('') +
      shadedEllipse(-9, -128, 9, 13, '#ffd24a') +
      path('M-18 -88q9 -10 18 0q-2 7 -9 7t-9 -7z', '#35c3a0') +
      line('M-44 -122q-8 -10 -2 -18M38 -120q10 -8 6 -18', '#ffd24a', 6),
  }),
  /** Hair that stands on end. */
  bolt: (): Worn => ({
    behind: cloth('M10 -100Q52 -104 52 -70Q52 -50 34 -44Z', '#74482a'),
    front:
      cloth(
        'M-42 -62Q-52 -92 -30 -104Q-34 -124 -10 -116Q2 -136 18 -116Q42 -122 42 -98Q56 -86 40 -62L30 -62Q24 -76 4 -80L-6 -70L-14 -80L-26 -68L-32 -76Z',
        '#8a5a34',
      ) + line('M-20 -98Q0 -108 22 -100', '#c08a58', 5, 'opacity=".8"'),
  }),
  // The ears are in different layers: the right one belongs to `behind`, and the left one is in
  // `front` but before the hood, which covers its base. The tips at -146 and -144 set the 146 in
  // `HEADWEAR_HEIGHTS`. The last path has no fill, so its red marks are strokes.
  fox: (): Worn => ({
    behind:
      cloth('M8 -112C54 -114 60 -60 54 -24L44 12L4 8Z', '#dfe5f2') +
      cloth('M14 -104L40 -146L50 -92Z', '#eef2fa') +
      path('M24 -106L38 -132L43 -100Z', '#ff9db4'),
    front:
      cloth('M-38 -98L-46 -144L-10 -110Z', '#eef2fa') +
      path('M-34 -104L-39 -130L-18 -110Z', '#ff9db4') +
      cloth(
        'M-46 -54C-54 -100 -30 -116 -2 -116C40 -116 56 -82 51 -42Q48 -8 36 10Q40 -26 30 -48Q26 -76 0 -80Q-28 -80 -46 -54Z',
        '#eef2fa',
      ) +
      path(
        'M-30 -96q8 4 4 12M-10 -102q4 6 0 12M10 -100q-2 8 -6 10',
        'none',
        'stroke="#e0455a" stroke-width="4" stroke-linecap="round"',
      ),
  }),
  // One lantern hangs behind the head and a slightly smaller one in front of it. The ribs are
  // drawn just for the front one and must stay within its ellipse, from -122 to -90.
  lanterns: (): Worn => ({
    behind:
      shadedEllipse(42, -104, 21, 19, '#ff4d3f') +
      rect(34, -126, 16, 6, '#ffd24a', 2) +
      line('M42 -84v14', '#ffd24a', 4),
    front:
      shadedEllipse(-40, -106, 18, 16, '#ff4d3f') +
      rect(-47, -125, 14, 6, '#ffd24a', 2) +
      line('M-40 -90v12', '#ffd24a', 4) +
      line('M-40 -121v30M-48 -118q-6 12 0 24M-32 -118q6 12 0 24', '#ffd24a', 1.8, 'opacity=".7"'),
  }),
  // A single outline goes around the head, under the chin and back along the eye slit, which stays
  // open on the left. In the middle the slit reaches from about -69 to -32. The lower edge of the
  // red band follows the upper edge of the slit, so a change of one needs the same change of the
  // other. The knot comes last, over the end of the band.
  ninja: (): Worn => ({
    behind: cloth('M-4 -114C44 -116 54 -80 50 -40C48 -10 36 6 20 8H-20Z', '#2d2748'),
    front:
      cloth(
        'M-46 -62C-52 -98 -30 -114 -2 -114C38 -114 54 -84 50 -42Q46 -2 20 8H-20Q-44 4 -46 -30L-44 -36Q-10 -28 30 -36Q34 -52 30 -64Q-8 -76 -46 -62Z',
        '#413866',
      ) +
      path('M-46 -74Q-4 -92 50 -72V-60Q-4 -78 -46 -62Z', '#e63b52') +
      line('M-42 -72Q-4 -86 46 -70', '#f0798a', 2.6, 'opacity=".8"') +
      cloth('M34 -74q14 -10 20 0q-4 12 -18 8z', '#e63b52'),
  }),
  /** A crown with ribbons, in the style of old murals. */
  apsara: (): Worn => ({
    behind: line('M-52 -30Q-76 -130 0 -146Q76 -130 60 -26', '#37c6c0', 6, 'opacity=".75"'),
    front:
      cloth(
        'M-42 -70L-46 -98L-30 -88L-22 -116L-10 -96L-2 -128L8 -96L22 -114L28 -88L44 -96L40 -68Q0 -88 -42 -70Z',
        '#ffc93a',
      ) +
      shadedEllipse(-6, -92, 7, 8, '#37c6c0') +
      shadedEllipse(-26, -86, 4.5, 5, '#ff6a4d') +
      shadedEllipse(15, -88, 4.5, 5, '#ff6a4d') +
      ellipse(-14, -67, 3, 4.4, '#e6392e') +
      line('M38 -32q2 12 -2 18', '#ffc93a', 4) +
      shadedEllipse(36, -12, 5, 6, '#37c6c0'),
  }),
  // The right ear is behind the head, and the left one comes before the hood so that its base is
  // hidden. The eye patches turn around their own centres, so the centre is written twice, in the
  // rotation and in the ellipse. The white spots are outside those groups and stay upright.
  panda: (): Worn => ({
    behind:
      shadedEllipse(36, -112, 17, 16, '#2b2a33') + cloth('M0 -118C54 -120 62 -60 54 -24Q48 4 34 10H0Z', '#e3e0da'),
    front:
      shadedEllipse(-34, -116, 16, 15, '#2b2a33') +
      cloth(
        'M-47 -50C-58 -100 -34 -120 -2 -120C42 -120 62 -80 54 -34Q48 0 32 10Q40 -22 31 -48Q26 -76 -2 -78Q-30 -78 -47 -50Z',
        '#fbf8f2',
      ) +
      `<g transform="rotate(-14 -24 -96)">${ellipse(-24, -96, 8, 10, '#2b2a33')}</g><g transform="rotate(14 8 -98)">${ellipse(8, -98, 9, 11, '#2b2a33')}</g>` +
      ellipse(-22, -97, 2.4, 2.8, '#fff') +
      ellipse(9, -99, 2.6, 3, '#fff') +
      ellipse(-9, -85, 5, 3.4, '#2b2a33'),
  }),
  // The shell and its dark lining are behind the head. The glass in front has an opacity of just
  // .16, so the face shows through. Its edge is hidden by the white ring, which covers radii from
  // 50.5 to 59.5, even though the glass is centred 1 further left.
  spaceHelmet: (): Worn => ({
    behind: shadedEllipse(0, -56, 64, 64, '#cfd6e6') + ellipse(-6, -54, 54, 55, '#2d3860'),
    front:
      `<circle cx="-6" cy="-54" r="53" fill="#8fd8ff" opacity=".16"/><circle cx="-5" cy="-54" r="55" fill="none" stroke="#f4f6fb" stroke-width="9"/>` +
      `<circle cx="-5" cy="-54" r="59" fill="none" stroke="#aab4cc" stroke-width="2"/>` +
      shine('M-44 -76Q-34 -98 -12 -102', 7, 0.75) +
      shine('M-48 -60v5', 6, 0.6) +
      shadedEllipse(58, -54, 8, 14, '#ff9a3c'),
  }),
  // The lower edge dips to a point at (-12, -62) between two arches that leave the forehead free.
  // The top at -111 is below the default height of 118, so no entry in `HEADWEAR_HEIGHTS` is
  // needed.
  vampire: (): Worn => ({
    behind: cloth('M-4 -110C36 -112 52 -90 47 -52C46 -34 40 -22 30 -18H8V-80Z', '#1d1a2b'),
    front:
      cloth(
        'M33 -50C31 -60 25 -60 22 -46L17 -50Q20 -70 6 -80Q-4 -76 -12 -62Q-20 -78 -30 -76Q-38 -70 -38 -50L-42 -54C-50 -92 -32 -111 -2 -111C30 -112 47 -90 41 -56Z',
        '#2c2740',
      ) + line('M-30 -100Q-10 -110 12 -104', '#8a84b8', 5, 'opacity=".5"'),
  }),
  glasses: (): Worn => ({ front: glassesFrame('#3a3038', '#dff4ff', 0.25) }),
  // The shines are added after the frame, so the tint of the lenses doesn't dim them.
  screenGlasses: (): Worn => ({
    front: glassesFrame('#1c2236', '#7ff0ff', 0.55) + shine('M-34 -44l8 -8M2 -43l9 -10', 3.4, 0.8),
  }),
  // An opacity of 0.94 nearly hides the eyes, compared with 0.25 for plain glasses.
  sunglasses: (): Worn => ({
    front: glassesFrame('#2a2230', '#3a2a4a', 0.94) + shine('M-34 -44l8 -8M2 -43l9 -10', 3.4, 0.55),
  }),
} as const;
/**
 * New keys of `HATS` become valid in `HeroLook.hats` without further changes, and a misspelled hat
 * fails to compile.
 */
export type Hat = keyof typeof HATS;

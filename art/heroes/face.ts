/**
 * Heroes' faces: Fluent Emoji heads, turned slightly to the left, with different brows and mouths. The neck is at (0,
 * 0), and the y axis points down.
 */
import { shape, type Shape, type Shades } from '../rig';
import { darken, line, mix, ellipse, path } from '../shapes';
import { emojiLayers } from './emoji-layers';

/**
 * Only kind is required. A missing tan gives light skin, missing eyes are drawn open, and missing
 * brows, browShape and mouth get their defaults inside face().
 */
export interface HeroFace {
  kind: 'man' | 'woman';
  tan?: boolean;
  /** Colour of the brows, nearly black by default. */
  brows?: string;
  /** Shape of the brows: neutral, drawn together, or raised in surprise. */
  browShape?: 'soft' | 'stern' | 'raised';
  mouth?: keyof typeof MOUTHS;
  eyes?: 'open' | 'calm' | 'shut';
  old?: boolean;
  blush?: boolean;
}

/**
 * Each pair runs from the lit tone to the shaded one. mix(...skin, 0.4) spreads the pair into its
 * first two arguments, so a third colour here would push the amount out of place.
 */
export const SKIN: Record<'light' | 'tan', Shades> = {
  light: ['#fddcc9', '#e9ad97'],
  tan: ['#f2bd92', '#c98a62'],
};
export const skinOf = (f: HeroFace): Shades => SKIN[f.tan ? 'tan' : 'light'];

/** Indices of the layers in Fluent Emoji's bald heads. */
const HEAD_LAYERS = {
  man: {
    earFar: [0, 1, 2],
    earNear: [3, 4],
    skull: [5, 6, 7, 8],
    nose: [9, 10, 11],
    mouth: [12],
    eyeFar: [20, 21, 22, 23, 24],
    eyeNear: [15, 16, 17, 18, 19],
  },
  woman: {
    earFar: [0, 3],
    earNear: [1, 2],
    skull: [4, 5, 6, 24],
    nose: [7, 8, 9, 10],
    mouth: [11],
    eyeFar: [13, 19, 20, 21, 22, 23],
    eyeNear: [12, 14, 15, 16, 17, 18],
  },
} as const;

const LIP_COLOR = '#9a3b4f';
const MOUTH_COLOR = '#7c1d3c';
/** Mouths, drawn around their centre. */
const MOUTHS = {
  smile: line('M-12 -3Q-1 8 11 -4', LIP_COLOR, 4) + line('M11 -4q2 -2 2 -4', LIP_COLOR, 2.4),
  /** Uses the emoji's own mouth, which has lipstick. */
  lips: '',
  grin:
    path('M-14 -4Q0 -1 14 -5Q12 10 -1 10Q-12 9 -14 -4Z', MOUTH_COLOR) +
    path('M-13 -3.6Q0 -0.6 13 -4.6Q12.6 -1 11.6 1Q0 4 -11.6 1.4Z', '#fff') +
    path('M-7 7.5Q0 3.5 7 7.2Q3 10 -1 10Q-5 9.8 -7 7.5Z', '#e2687c'),
  smirk: line('M-11 1Q-2 6 10 -3', LIP_COLOR, 3.6) + line('M10 -3q3 -1 3 -4', LIP_COLOR, 2.6),
  flat: line('M-10 1Q0 -0.5 10 0', LIP_COLOR, 3.8),
  down: line('M-10 4Q0 -3 10 2', LIP_COLOR, 3.8),
  o: ellipse(0, 1, 5, 6, MOUTH_COLOR) + ellipse(0, 4, 3, 2.4, '#e2687c'),
} as const;

/**
 * Emoji units become head units: the 32-unit emoji grows to 124, and its point (16, 28.9) lands on
 * (-2, 0) by the neck.
 */
const EMOJI_SCALE = 3.875;
/**
 * Centre and half width of each eye in head units, so the far eye spans x = -36 to -18. Lids and
 * lashes are placed from these numbers but the emoji's eyes are not, so shifting the eye layers in
 * face() means adjusting these too.
 */
const EYES = [
  { x: -27, w: 9 },
  { x: 7.5, w: 10 },
] as const;
const EYE_Y = -43;

export function face(f: HeroFace): string {
  const { layers, defs } = emojiLayers(`${f.kind}-bald-${f.tan ? 'medium-light' : 'light'}`);
  const drawLayers = (which: readonly number[], dx = 0, scaleX = 1): string => {
    const body = which.map((i) => layers[i]).join('');
    // Offsets are in emoji units, and scaling happens around x = 16, the middle of the emoji. For
    // the far eye (dx -2.2, scale 0.94), x = 16 moves to 13.8 and x = 10 to 8.16.
    const transform =
      scaleX === 1 ? `translate(${dx} 0)` : `translate(${16 + dx} 0) scale(${scaleX} 1) translate(-16 0)`;
    return `<g transform="${transform}">${body}</g>`;
  };
  const parts = HEAD_LAYERS[f.kind];
  const mouth = MOUTHS[f.mouth ?? (f.kind === 'man' ? 'smile' : 'lips')];
  const skin = skinOf(f);
  const brow = f.brows ?? '#2b2326';
  const brows = {
    soft: line('M-36 -59Q-29 -65 -19 -61', brow, 5) + line('M-1 -61Q9 -67 20 -59', brow, 5.4),
    stern: line('M-36 -63Q-28 -62 -18 -56', brow, 5.4) + line('M-1 -56Q9 -62 21 -64', brow, 5.8),
    raised: line('M-36 -65Q-29 -73 -19 -68', brow, 4.6) + line('M-1 -68Q9 -75 20 -67', brow, 5),
  }[f.browShape ?? 'soft'];
  // These lids cover the eye only above y = -46, so the lower part of the open emoji eye still
  // shows.
  const halfShutLids =
    f.eyes === 'calm'
      ? EYES.map(
          ({ x, w }) =>
            path(`M${x - w - 1} ${EYE_Y - 3}Q${x} ${EYE_Y - 20} ${x + w + 1} ${EYE_Y - 3}Z`, mix(...skin, 0.4)) +
            line(`M${x - w} ${EYE_Y - 3}Q${x} ${EYE_Y - 5} ${x + w} ${EYE_Y - 3}`, '#4a2f33', 2.6),
        ).join('')
      : '';
  // Shut eyes leave the emoji's eyes out altogether, so that the lashes lie on bare skin.
  const eyes = f.eyes === 'shut' ? '' : drawLayers(parts.eyeFar, -2.2, 0.94) + drawLayers(parts.eyeNear, -1.9);
  // Later pieces cover earlier ones: the far ear goes under the skull, the near ear over it. The
  // skull stays put while nose, mouth and eyes slide left, which makes the turn. Brows, lids and a
  // drawn mouth come after the scaled group because they are in head units. A drawn mouth replaces
  // the emoji's mouth layer, so there are never two.
  return (
    `<g transform="translate(-2 0) scale(${EMOJI_SCALE}) translate(-16 -28.9)">${defs}` +
    `${drawLayers(parts.earFar, 1.5)}${drawLayers(parts.skull)}${drawLayers(parts.earNear, -1.3)}${eyes}` +
    `${drawLayers(parts.nose, -2.6)}${mouth ? '' : drawLayers(parts.mouth, -2.1)}</g>` +
    (f.eyes === 'shut' ? lashes() : halfShutLids) +
    brows +
    (mouth && `<g transform="translate(-10 -20)">${mouth}</g>`) +
    (f.blush
      ? ellipse(-32, -31, 6, 4, '#ff6b6b', 'opacity=".28"') + ellipse(19, -31, 8, 4.5, '#ff6b6b', 'opacity=".28"')
      : '') +
    (f.old ? wrinkles(skin) : '')
  );
}

/**
 * Arcs upwards, from (-36, -43) to (-18, -43) with its control point at y = -52 for the far eye,
 * whereas the blink in closedLids sags downwards.
 */
const lashes = (): string =>
  EYES.map(({ x, w }) => line(`M${x - w} ${EYE_Y}Q${x} ${EYE_Y - 9} ${x + w} ${EYE_Y}`, '#3a2428', 3.4)).join('');

/**
 * Two folds under the eyes and two beside the mouth, in a tone darker than the skin's own shade so
 * that they show on both skins.
 */
function wrinkles(skin: Shades): string {
  const c = darken(skin[1], 0.12);
  return (
    line('M-33 -35q6 4 11 1', c, 2.2) +
    line('M2 -35q7 4 13 0', c, 2.2) +
    line('M-27 -17q-2 6 1 10', c, 2.2) +
    line('M9 -19q4 5 2 11', c, 2.2)
  );
}

/** Closed eyes, drawn over the open ones for a blink. */
export const closedLids = (f: HeroFace): Shape =>
  shape([-46, -62, 68, 24], () =>
    EYES.map(
      ({ x, w }) =>
        ellipse(x, EYE_Y - 4, w + 1.5, 8.5, mix(...skinOf(f), 0.45)) +
        line(`M${x - w} ${EYE_Y - 1}Q${x} ${EYE_Y + 5} ${x + w} ${EYE_Y - 1}`, '#3a2428', 3),
    ).join(''),
  );

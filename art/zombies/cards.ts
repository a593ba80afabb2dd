/** Pictures of zombie cards and their shards. */
import { CARDS } from '../../content/zombies/deck';
import { QUALITY_COLORS, gradient, uniqueId } from '../kit';
import { darken, softSpot, lighten, path, rect } from '../shapes';
import type { Picture } from '../source';
import { shaded } from './shading';
import { figureIn, headIn } from './skeletons';

const W = 150;
/**
 * The insets in `card` are derived from `W` and `H`. The inner window ends at 8 + (178 - 19) = 167
 * and the dark strip starts at 178 - 45 = 133, which gives the strip its visible 34 units.
 */
const H = 178;

/** Beams of light from the upper right. */
const beams = (x: number, y: number, w: number, h: number, color: string): string =>
  [
    [0.02, 0.12],
    [0.2, 0.05],
    [0.36, 0.2],
    [0.62, 0.07],
  ]
    .map(([from, width]) =>
      path(`M${x + w * from} ${y + h}l${w * 0.3} ${-h}h${w * width}l${-w * 0.3} ${h}z`, color, 'opacity=".17"'),
    )
    .join('');

/**
 * A zombie card. The game writes the zombie's name on the dark strip at the bottom, which is 34 units high, and the
 * card's level in the upper left corner.
 */
function card(zombie: number, quality: number): string {
  // The colour table is read two places further on than the card's quality, so quality 1 takes
  // entry 3. An index without an entry throws here.
  const [light, dark] = QUALITY_COLORS[quality + 2];
  // `gradient` returns the definition markup and the paint that refers to it. Both have to end up
  // in the same drawing, or the fill has nothing to point to.
  const [rimDefs, rim] = gradient([lighten(light, 0.35), light, dark], [0.1, 0, 0.7, 1]);
  const [skyDefs, sky] = gradient([darken(dark, 0.1), darken(dark, 0.55)]);
  // The clip path is found by its id, so a fresh one for each call keeps cards in one document
  // from using each other's window.
  const clip = uniqueId();
  // Later parts cover earlier ones. The dark base reaches y 178 and the rim only 173, which leaves
  // a 5 unit edge below. The strip follows the figure so that it covers its feet and the name
  // stays readable. The white highlight is outside the clipped group because it lies above the
  // window's top at y 8 and would be cut away.
  return (
    `${rimDefs}${skyDefs}<clipPath id="${clip}"><rect x="8" y="8" width="${W - 16}" height="${H - 19}" rx="14"/></clipPath>` +
    rect(1, 5, W - 2, H - 5, darken(dark, 0.5), 20) +
    rect(1, 1, W - 2, H - 6, rim, 20) +
    `<g clip-path="url(#${clip})">${rect(8, 8, W - 16, H - 19, sky)}${beams(8, 8, W - 16, H - 52, light)}${softSpot(W / 2, 84, 74, 74, light, 0.6)}` +
    `<g transform="translate(8,14)">${figureIn(zombie, W - 16, 130)}</g>` +
    `${path(`M0 ${H - 45}H${W}V${H}H0Z`, '#1c222a', 'opacity=".82"')}${rect(8, H - 46, W - 16, 2.5, light)}</g>` +
    path(`M24 5H${W - 50}`, 'none', 'stroke="#fff" stroke-width="3.5" stroke-linecap="round" opacity=".6"')
  );
}

/** A small card that shows only the zombie's head. */
function smallCard(zombie: number, quality: number): string {
  const [light, dark] = QUALITY_COLORS[quality + 2];
  const [rimDefs, rim] = gradient([lighten(light, 0.35), dark]);
  const [skyDefs, sky] = gradient([darken(dark, 0.05), darken(dark, 0.5)]);
  // Only the card behind is tilted; the head is in a separate group, so it stays upright and may
  // overlap the rim. Nothing is clipped here: the beams end at 0.99 of the given width.
  return (
    `${rimDefs}${skyDefs}<g transform="rotate(-6 48 48)">${rect(13, 6, 70, 88, darken(dark, 0.55), 11)}${rect(13, 3, 70, 88, rim, 11)}` +
    `${rect(19, 9, 58, 76, sky, 7)}${beams(19, 9, 58, 76, light)}</g><g transform="translate(11,13)">${headIn(zombie, 74, 72, 'whole')}</g>`
  );
}

/**
 * The shadow, the light face and the clip window share this outline, so they stay aligned when it
 * changes. It reaches y 90, and the shadow, 4 lower, still fits in the 96 unit picture.
 */
const SHARD_OUTLINE = 'M14 18L40 8L52 16L80 10L74 34L84 50L70 62L76 84L48 80L34 90L28 72L10 64L20 42Z';
function shard(zombie: number, quality: number): string {
  const [light, dark] = QUALITY_COLORS[quality + 2];
  const clip = uniqueId();
  // The window is the outline shrunk to 88% around 48, 48, which leaves a light rim: the corner at
  // 14, 18 moves to about 18.1, 21.6. Only the clip is scaled, not the head inside it.
  return (
    `<g transform="translate(0,4)">${path(SHARD_OUTLINE, darken(dark, 0.55))}</g>${shaded(SHARD_OUTLINE, light)}` +
    `<clipPath id="${clip}"><path d="${SHARD_OUTLINE}" transform="translate(48 48) scale(.88) translate(-48 -48)"/></clipPath>` +
    `<g clip-path="url(#${clip})">${rect(0, 0, 96, 96, darken(dark, 0.35))}${beams(0, 0, 96, 96, light)}<g transform="translate(6,8)">${headIn(zombie, 84, 80)}</g></g>`
  );
}

/**
 * Each card gives three pictures that share its id, so id 7 leads to `card_7`, `cardUi_7` and
 * `cardSuiPian_7`.
 */
export const cards: Picture[] = Object.entries(CARDS).flatMap(([id, { zombie, quality }]): Picture[] => [
  { path: `img/card/card_${id}`, bundle: 'resRemote', atlas: 'cards', w: W, h: H, svg: () => card(zombie, quality) },
  {
    path: `img/cardUi/cardUi_${id}`,
    bundle: 'resRemote',
    atlas: 'cards-small',
    w: 96,
    h: 96,
    density: 1.5,
    overflow: true,
    // Runs only when the picture is drawn, so a quality without colours fails here and not while
    // the list is built.
    svg: () => smallCard(zombie, quality),
  },
  {
    path: `img/cardSp/cardSuiPian_${id}`,
    bundle: 'resRemote',
    atlas: 'cards-small',
    w: 96,
    h: 96,
    density: 1.5,
    svg: () => shard(zombie, quality),
  },
]);

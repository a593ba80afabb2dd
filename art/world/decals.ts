/** Details on the ground, such as stains, leaves and messages. They make the repeating tiles less monotonous. */
import type { SurfaceName } from '../../content/world/surfaces';
import { seededRandom } from '../../content/world/random';
import { gradient, uniqueId } from '../kit';
import { placed, darken, softSpot, line, lighten, ellipse, path, rect, shadedRect, textAt } from '../shapes';

/**
 * Builds SVG fragments as plain strings, and the strings joined later are painted on top. The
 * table holds functions without parameters, so an entry's size sits in its own numbers and does
 * not follow a size set elsewhere. Entries that need many small shapes go through one helper,
 * which picks a position and then lets a callback draw around the origin. Position and shape take
 * numbers from the same generator, so one more random call in a callback shifts everything placed
 * after it.
 */
const scattered = (
  n: number,
  seed: number,
  w: number,
  h: number,
  draw: (random: ReturnType<typeof seededRandom>) => string,
): string => {
  // One generator serves the whole batch and is made anew on each call, so the seed belongs to the
  // entry and not to shared module state. Creating it inside the loop would restart the sequence
  // and stack identical items.
  const random = seededRandom(seed);
  return Array.from({ length: n }, () => {
    // The sum of two random numbers makes the middle denser than the edges.
    const x = w * (0.5 + (random() + random() - 1) * 0.46);
    // With random() between 0 and 1, y runs from 8% to 92% of h: for h = 80, from 6.4 to 73.6.
    // This bounds the origin of the item, whose shape may reach further out.
    const y = h * (0.5 + (random() + random() - 1) * 0.42);
    return placed(+x.toFixed(1), +y.toFixed(1), draw(random));
  }).join('');
};

/** A soft-edged patch of different ground, for paths and worn areas. */
function wornPatch(color: string, seed: number, details: string): string {
  // The fill below refers to the gradient by id, so two patches within one SVG document need
  // different ids, or one would take the other's colour.
  const id = uniqueId();
  return (
    `<defs><radialGradient id="${id}"><stop offset=".3" stop-color="${color}"/><stop offset=".68" stop-color="${color}" stop-opacity=".86"/>` +
    `<stop offset="1" stop-color="${color}" stop-opacity="0"/></radialGradient></defs>` +
    ellipse(210, 130, 206, 126, `url(#${id})`) +
    scattered(26, seed, 420, 260, (random) =>
      ellipse(
        0,
        0,
        random.between(20, 52),
        random.between(9, 22),
        random() < 0.5 ? lighten(color, 0.12) : darken(color, 0.1),
        'opacity=".25"',
      ),
    ) +
    details
  );
}

/**
 * Takes two numbers from the generator: first the size, then the lightness of the top. A size of 4
 * gives an ellipse with radii 4 and 2.2, and a darker copy shifted by (1, 2) serves as its shadow.
 */
const stone = (random: ReturnType<typeof seededRandom>, base: string): string => {
  const s = random.between(3, 7);
  return (
    ellipse(1, 2, s, s * 0.55, darken(base, 0.4), 'opacity=".5"') +
    ellipse(0, 0, s, s * 0.55, lighten(base, random.between(0.1, 0.3)))
  );
};

/**
 * Three blades start at the origin and grow upwards, so the placed point is the root. At s = 1 the
 * tips are at (-8, -12), (1, -17) and (9, -11); the stroke width scales along with them.
 */
const tuft = (random: ReturnType<typeof seededRandom>): string => {
  const s = random.between(0.8, 1.5);
  const green = random.pick(['#7f9360', '#6d8354', '#90a06a']);
  return (
    ellipse(0, 1, 9 * s, 3 * s, '#2c3a2b', 'opacity=".3"') +
    line(
      `M0 0q${-3 * s} ${-8 * s} ${-8 * s} ${-12 * s}M0 0q0 ${-9 * s} ${s} ${-17 * s}M0 0q${4 * s} ${-7 * s} ${9 * s} ${-11 * s}`,
      green,
      2.6 * s,
    )
  );
};

/**
 * The shape runs from -7 to 7 around the origin, so the rotation turns it in place instead of
 * swinging it away from its point.
 */
const leaf = (random: ReturnType<typeof seededRandom>): string =>
  `<g transform="rotate(${random.int(0, 360)})">${path('M-7 0q7 -6 14 0q-7 6 -14 0z', random.pick(['#b98845', '#a5703f', '#c9a357', '#8c8a4c']))}</g>`;

const paper = (random: ReturnType<typeof seededRandom>): string =>
  `<g transform="rotate(${random.int(-50, 50)})">${rect(-8, -5, 17, 12, '#2b2f35', 1, 'opacity=".25"')}${rect(-9, -7, 17, 12, random.pick(['#dcd8c8', '#cfcab6', '#c4ccd0']), 1)}${rect(-6, -4, 10, 1.5, '#9c9a90')}${rect(-6, 0, 8, 1.5, '#9c9a90')}</g>`;

/**
 * Shapes with growing insets are stacked, and each leaves a rim of the one below: insets 15 and 19
 * give a light band 4 wide. An inset must stay below half the shorter side. For the round 200 by
 * 120 size, inset 44 still leaves radii of 56 and 16.
 */
const rug = (w: number, h: number, c: string, round: boolean): string => {
  const shape = (inset: number, fill: string): string =>
    round
      ? ellipse(w / 2, h / 2, w / 2 - inset, h / 2 - inset, fill)
      : rect(inset, inset, w - inset * 2, h - inset * 2, fill, 5);
  return (
    shape(1, darken(c, 0.25)) +
    shape(5, c) +
    shape(15, lighten(c, 0.3)) +
    shape(19, c) +
    (round
      ? shape(44, lighten(c, 0.2))
      : placed(
          w / 2,
          h / 2,
          path('M-40 0L0 -26L40 0L0 26z', lighten(c, 0.28)) + path('M-22 0L0 -14L22 0L0 14z', darken(c, 0.16)),
        ))
  );
};

/** A puddle that reflects the sky, with wet ground around it. */
function puddle(): string {
  // The gradient comes in two parts: the definition has to be written into the output, or the fill
  // that refers to it has nothing to point at.
  const [def, fill] = gradient(['#a9bdc9', [0.45, '#7c93a3'], '#5c6f7e']);
  const shore = 'M20 40q-6 -17 24 -20q20 -13 46 -5q38 -3 43 17q4 18 -30 20q-28 9 -50 2q-28 1 -33 -14z';
  return (
    softSpot(75, 36, 74, 33, '#252b33', 0.5) +
    def +
    path(shore, fill, 'opacity=".86"') +
    line('M27 34q4 -11 22 -11q18 -10 38 -4q30 -2 37 10', '#e4eff4', 1.6, 'opacity=".55"') +
    path('M50 40q14 -5 34 -2q-12 5 -34 2zM84 29q12 -4 28 0q-14 4 -28 0z', '#dbe8ef', 'opacity=".5"')
  );
}

const chalk = '#dfe0d6';

export const decals: Partial<Record<SurfaceName, () => string>> = {
  crack: () =>
    line('M6 50l22 -8l14 10l20 -14l18 6l16 -12M42 52l6 20l16 8M62 38l-4 -18l10 -12', '#33373c', 2.6, 'opacity=".6"') +
    line('M6 52l22 -8l14 10l20 -14l18 6l16 -12', '#a6aaac', 1, 'opacity=".35"'),
  stain: () => softSpot(55, 30, 54, 28, '#1f2226', 0.55) + ellipse(44, 28, 16, 7, '#6d7a8c', 'opacity=".16"'),
  puddle,
  leaves: () => scattered(16, 5, 130, 80, leaf),
  litter: () =>
    scattered(5, 6, 120, 80, paper) +
    placed(30, 56, rect(-7, -4, 14, 8, '#a8564c', 4) + rect(-7, -4, 4, 8, '#c9ccc9', 2)) +
    placed(88, 26, ellipse(0, 0, 5, 3, '#5f8a62')),
  // The cover sits 2 higher than the dark rim and is slightly smaller. In the middle, the rim
  // shows by 3.5 at the bottom and not at all at the top, which gives the cover its thickness.
  manhole: () =>
    ellipse(31, 21, 30, 18, '#33373c') +
    ellipse(31, 19, 28, 16.5, '#74787b') +
    ellipse(31, 19, 23, 13, '#5d6164') +
    line('M12 19h38M18 12h26M18 26h26M31 7v24', '#7f8386', 2),
  // The pattern matches the empty start of the string, so the replace puts the opening tag in
  // front exactly once. The group moves down by 10 because the blades rise above their roots.
  tufts: () => scattered(7, 8, 110, 40, tuft).replace(/^/, '<g transform="translate(0,10)">') + '</g>',
  // The stones use another seed than the patch, so they do not repeat the positions of its spots.
  // They go in as details and therefore lie on top.
  dirtPatch: () =>
    wornPatch(
      '#9b8a6b',
      9,
      scattered(24, 10, 400, 240, (random) => stone(random, '#9b8a6b')),
    ),
  trail: () =>
    wornPatch(
      '#b49b72',
      19,
      scattered(20, 21, 400, 240, (random) => stone(random, '#b49b72')),
    ),
  lamplight: () => softSpot(160, 95, 158, 93, '#ffd08a', 0.42),
  grassPatch: () => wornPatch('#75895f', 12, scattered(15, 13, 380, 230, tuft)),
  skid: () => line('M4 12q90 6 212 -4M4 40q100 8 212 -2', '#26292d', 9, 'opacity=".34"'),
  arrow: () => path('M4 18h74v-14l38 18l-38 18v-14h-74z', '#d3cba6', 'opacity=".55"'),
  blossoms: () =>
    scattered(13, 15, 130, 70, (random) => {
      // Picked once per flower, before the petals, so that all five share a colour. A pick inside
      // the petal loop would mix colours and use up more random numbers.
      const p = random.pick(['#e6a9b8', '#e9e2c4', '#dcbf62', '#b6a3d6']);
      return (
        line('M0 0v7', '#62794c', 2) +
        [0, 72, 144, 216, 288].map((a) => `<g transform="rotate(${a})">${ellipse(0, -3.6, 2.6, 3.2, p)}</g>`).join('') +
        ellipse(0, 0, 2, 2, '#e0a63f')
      );
    }),
  rubble: () =>
    scattered(22, 16, 150, 70, (random) => stone(random, random.pick(['#8d8a82', '#9a6f5c', '#7b7974']))) +
    placed(72, 34, shadedRect(-16, -10, 32, 15, '#9a9386', 3)),
  scorch: () =>
    softSpot(100, 55, 98, 53, '#17181b', 0.85) +
    scattered(10, 17, 170, 90, (random) => ellipse(0, 0, random.between(2, 5), 2, '#8c8a84', 'opacity=".6"')),
  // Squares are 32 wide at steps of 34. Index 2 is left out of the list: its place at x = 74 holds
  // two stacked squares, for 3 and 4. The other digits sit at the middle of their squares, such as
  // 6 + 16 = 22.
  hopscotch: () =>
    `<g fill="none" stroke="${chalk}" stroke-width="3.4" opacity=".7">${[0, 1, 3, 4].map((i) => `<rect x="${6 + i * 34}" y="20" width="32" height="30"/>`).join('')}<rect x="74" y="4" width="32" height="30"/><rect x="74" y="36" width="32" height="30"/></g>` +
    ['1', '2', '5', '6'].map((t, i) => textAt([22, 56, 124, 158][i], 42, 20, t, chalk, 'opacity=".75"')).join('') +
    textAt(90, 26, 20, '3', chalk, 'opacity=".75"') +
    textAt(90, 59, 20, '4', chalk, 'opacity=".75"'),
  sos: () =>
    `<g opacity=".72">${line('M64 26q-34 -14 -38 8q2 14 20 16q20 4 16 20q-10 14 -42 2', chalk, 13)}${line('M128 20q-28 2 -28 32t28 30q28 -2 28 -32t-28 -30z', chalk, 13)}${line('M232 26q-34 -14 -38 8q2 14 20 16q20 4 16 20q-10 14 -42 2', chalk, 13)}</g>`,
  court: () =>
    rect(0, 0, 620, 360, '#7f6558', 6) +
    rect(12, 12, 596, 336, '#8f7464', 3) +
    `<g fill="none" stroke="${chalk}" stroke-width="6" opacity=".65"><rect x="14" y="14" width="592" height="332"/><path d="M310 14V346M14 110H130V250H14M606 110H490V250H606M130 130q60 50 0 100M490 130q-60 50 0 100"/><ellipse cx="310" cy="180" rx="62" ry="46"/></g>`,
  helipad: () =>
    `<g fill="none" stroke="${chalk}" stroke-width="9" opacity=".7"><ellipse cx="130" cy="85" rx="122" ry="77"/><path d="M96 48V122M164 48V122M96 85H164" stroke-width="15"/></g>`,
  drain: () =>
    rect(0, 0, 60, 26, '#2f3338', 4) + [8, 18, 28, 38, 48].map((x) => rect(x, 4, 5, 18, '#70767a', 2)).join(''),
  // Twenty tiles of 21 cover a width of 420. Odd tiles lie in the upper row and even ones in the
  // lower; the gaps stay empty, so the ground shows through as the second colour.
  finishLine: () =>
    Array.from({ length: 20 }, (_, i) => rect(i * 21, i % 2 ? 0 : 30, 21, 30, chalk, 0, 'opacity=".5"')).join(''),
  soil: () =>
    rect(2, 6, 186, 100, '#4f3f31', 12) +
    rect(2, 2, 186, 98, '#6e563f', 12) +
    [20, 44, 68].map((y) => rect(14, y, 162, 13, '#58432f', 6) + rect(14, y - 2, 162, 4, '#86694b', 2)).join(''),
  firelight: () => softSpot(230, 150, 228, 148, '#ffb45a', 0.5),
  rug: () => rug(230, 140, '#8c4f4a', false),
  roundRug: () => rug(200, 120, '#557082', true),
  sunlight: () =>
    `<g opacity=".22">${path('M40 0H130L180 190H70z', '#fff0c4')}${path('M82 0h8l38 190h-10z', '#6b5a44')}</g>`,
  doormat: () =>
    rect(2, 6, 92, 32, '#2b2f35', 6, 'opacity=".35"') +
    shadedRect(0, 0, 92, 34, '#6d6a4c', 6) +
    rect(7, 6, 78, 22, '#85815d', 4) +
    [22, 46, 70].map((x) => rect(x - 8, 15, 16, 4, '#5f5c42', 2)).join(''),
  papers: () => scattered(8, 18, 130, 64, paper),
};

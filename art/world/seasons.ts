/** Seasonal versions of the world: overgrown, autumn, winter and spring. */
import { seededRandom } from '../../content/world/random';
import { BUILDINGS, type Building, type BuildingName } from '../../content/world/buildings';
import { SURFACES, type SurfaceName } from '../../content/world/surfaces';
import { CAMP_BUILDINGS, type CampBuildingName } from '../../content/world/camp-buildings';
import { SEASONAL, CAMP_SEASONS, SEASONS, SNOW_ONLY, type Season } from '../../content/world/seasons';
import { THINGS, type ThingName } from '../../content/world/things';
import { uniqueId } from '../kit';
import { placed, shadedEllipse, line, lighten, ellipse, path, scatter } from '../shapes';
import { toSvg, type Picture } from '../source';
import { drawBuilding } from './buildings';
import { drawCampBuilding } from './camp';
import { floors as usualFloors } from './floors';
import { houseOptions, SNOW } from './house-parts';
import { nature } from './nature';
import { drawThing } from './things';

/**
 * Hue is in degrees, while saturation and light run from 0 to 1. The factors and limits in
 * LEAF_COLORS rely on these ranges.
 */
type Hsl = [hue: number, saturation: number, light: number];

/**
 * Expects # and six hex digits: with three digits the last slice would be empty and blue would
 * become NaN. For '#4d7a3c' the channels are 77, 122 and 60, so green is the maximum and the hue
 * is ((60 - 77) / 62 + 2) * 60, about 104. Saturation comes to about 0.34 and light to about 0.36.
 */
function toHsl(hex: string): Hsl {
  const [r, g, b] = [1, 3, 5].map((i) => parseInt(hex.slice(i, i + 2), 16) / 255);
  const [max, min] = [Math.max(r, g, b), Math.min(r, g, b)];
  const [l, d] = [(max + min) / 2, max - min];
  // Greys have no hue, and the divisions below would be by zero. Hue 0 also keeps them outside the
  // green range that the recolouring tests for.
  if (!d) return [0, 0, l];
  // The + 6 and % 6 bring reds that lean towards blue back into range: a value of -0.5 becomes
  // 5.5, which is 330 degrees instead of -30.
  const h = max === r ? ((g - b) / d + 6) % 6 : max === g ? (b - r) / d + 2 : (r - g) / d + 4;
  return [h * 60, d / (1 - Math.abs(2 * l - 1)), l];
}

/**
 * Inverse of toHsl. A hue of 360 or more wraps round through the % 12, but saturation and light
 * have to lie between 0 and 1, or a channel no longer fits into two hex digits.
 */
function toHex([h, s, l]: Hsl): string {
  const k = (n: number): number => (n + h / 30) % 12;
  const a = s * Math.min(l, 1 - l);
  const channel = (n: number): string =>
    Math.round(255 * (l - a * Math.max(-1, Math.min(k(n) - 3, 9 - k(n), 1))))
      .toString(16)
      .padStart(2, '0');
  // The offsets 0, 8 and 4 stand for red, green and blue, which lie 120 degrees apart on a hue
  // circle of twelve steps. Padding keeps a small channel such as 5 at two digits.
  return `#${channel(0)}${channel(8)}${channel(4)}`;
}

/** How each season changes the colour of leaves. */
const LEAF_COLORS: Record<Season, (leaf: Hsl) => Hsl> = {
  // Pulls hues towards 150, the value that this formula leaves unchanged, so a hue of 100 becomes
  // 104. Leaves also get stronger and darker.
  wild: ([h, s, l]) => [h * 0.92 + 12, Math.min(1, s * 1.5), l * 0.9],
  // Maps the green range 62 to 172 onto 18 to 48, so differences between greens survive as
  // differences between reds and yellows. A hue of 104 becomes about 29.
  autumn: ([h, s, l]) => [18 + ((h - 62) / 110) * 30, Math.min(0.72, s * 2.1), l * 1.04],
  // Drops the original hue for one icy blue and squeezes light into 0.6 to 0.96. Dark foliage
  // becomes pale, yet light and shaded parts keep their order.
  winter: ([, s, l]) => [206, s * 0.5, 0.6 + l * 0.36],
  spring: ([h, s, l]) => [h * 0.8 + 14, Math.min(0.7, s * 1.7), Math.min(0.8, l * 1.16)],
};
/** Recolours all green parts of a drawing for the season. */
const recolorLeaves = (svg: string, season: Season, hueShift = 0): string =>
  svg.replace(/#[0-9a-f]{6}\b/gi, (hex) => {
    // The pattern matches six-digit colours, so short ones such as '#fff' pass through unchanged.
    // The saturation limit keeps near-greys with a slight green tint, such as stone or metal, as
    // they are.
    const hsl = toHsl(hex);
    const isLeaf = hsl[0] > 62 && hsl[0] < 172 && hsl[1] > 0.07;
    if (!isLeaf) return hex;
    const [h, s, l] = LEAF_COLORS[season](hsl);
    // The shift is added after the seasonal change, so it moves the finished colour and has no
    // influence on what counts as a leaf.
    return toHex([h + hueShift, s, l]);
  });

/** Adds snow to all upper edges of a drawing. */
function withSnow(svg: string, thickness: number): string {
  // The id has to be unique because url(#id) is looked up in the whole SVG document. The filter
  // moves a copy of the outline down by the thickness and keeps the part of the original that the
  // copy leaves uncovered, which is a band along upper edges. That band is blurred, filled with
  // snow colour and cut to the outline again, so the blur doesn't spill into the air. The alpha
  // step turns anything below about 0.53 opacity into nothing and anything above about 0.87 into
  // solid.
  const id = uniqueId();
  return (
    `<defs><filter id="${id}" x="-.05" y="-.05" width="1.1" height="1.1" color-interpolation-filters="sRGB">` +
    // Removes the translucent ground shadow from the mask, so that no snow settles on it.
    `<feComponentTransfer in="SourceAlpha" result="body"><feFuncA type="linear" slope="3" intercept="-1.6"/></feComponentTransfer>` +
    `<feOffset in="body" dy="${thickness}" result="lower"/><feComposite in="body" in2="lower" operator="out" result="edge"/>` +
    `<feGaussianBlur in="edge" stdDeviation="1.6" result="soft"/><feFlood flood-color="${SNOW}"/>` +
    `<feComposite in2="soft" operator="in" result="snow"/><feComposite in="snow" in2="body" operator="in" result="cap"/>` +
    `<feMerge><feMergeNode in="SourceGraphic"/><feMergeNode in="cap"/></feMerge></filter></defs><g filter="url(#${id})">${svg}</g>`
  );
}

/** Draws `cover` onto a house, clipped to its outline. */
function clipToHouse(house: string, cover: string): string {
  // The house is used twice, once to be seen and once as the mask. An alpha mask goes by opacity
  // and not brightness, so dark walls show the cover just as well as light ones.
  const id = uniqueId();
  return `${house}<mask id="${id}" mask-type="alpha">${house}</mask><g mask="url(#${id})">${cover}</g>`;
}

/**
 * withIvy indexes these lists up to the third colour, so leafy seasons need at least three
 * entries. The wild and spring lists also colour the grass tufts in drift and TILE_COVER.
 */
const IVY: Record<Season, readonly string[]> = {
  wild: ['#4d7a3c', '#5c8c44', '#6f9c4e'],
  autumn: ['#a8452f', '#c2612f', '#b98a3a'],
  winter: ['#6a5f58', '#7a6e66', '#dde7ee'],
  spring: ['#7fa84e', '#94b85a', '#a9c46a'],
};

/** Grows ivy up both sides of a house, without covering the door. */
function withIvy(house: string, { w, h, door }: Building, season: Season, seed: number): string {
  // A fixed seed per building gives the same ivy on each run. drift starts from the same picture
  // id but another formula, so the two don't share a sequence. An extra call to random in here
  // changes all the ivy that follows it.
  const random = seededRandom(seed * 17 + 5);
  const colors = IVY[season];
  const isBare = season === 'winter';
  let ivy = '';
  for (const side of [-1, 1]) {
    const maxHeight = (h - 40) * random.between(0.4, 0.86);
    const maxWidth = w * random.between(0.14, 0.24);
    for (let i = 0; i < 44; i++) {
      const ratio = random();
      // The width shrinks with height, which gives a wedge that is broad at the foot. With w 200
      // and maxWidth 40, a leaf halfway up has an inset of at most 40 * 0.65 = 26, so it lies at x
      // 10 to 36 on the left or 164 to 190 on the right.
      const inset = maxWidth * (1.15 - ratio) * random();
      const x = side < 0 ? 10 + inset : w - 10 - inset;
      // door is an offset from the middle of the house, and 0 is a valid door, hence the test for
      // undefined. With w 200 and door -60 the door's centre is x 40, so leaves between x 0 and 80
      // are left out in the lowest 40% of the ivy, while higher ones may grow over it.
      if (door !== undefined && Math.abs(x - w / 2 - door) < 40 && ratio < 0.4) continue;
      const r = random.between(6, 13) * (1.1 - ratio * 0.5);
      const y = h - 14 - ratio * maxHeight;
      // Bare winter stems are thin curves that alternate between the first two colours. In other
      // seasons leaves cycle through three.
      ivy += isBare
        ? line(`M${x} ${y}q${random.between(-9, 9)} ${-r} ${random.between(-5, 5)} ${-r * 2.4}`, colors[i % 2], 2.6)
        : shadedEllipse(x, y, r, r * 0.86, colors[i % 3]);
      // One leaf in four gets a small light spot up and to the left. It is added right after its
      // leaf, so later leaves can still cover it.
      if (!isBare && i % 4 === 0)
        ivy += ellipse(x - 3, y - 4, r * 0.34, r * 0.2, lighten(colors[i % 3], 0.4), 'opacity=".7"');
    }
  }
  return clipToHouse(house, ivy);
}

/** Snow, leaves or grass along the foot of a house or a car, depending on the season. */
function drift(w: number, h: number, season: Season, seed: number): string {
  // Uses leaf, tuft and FALLEN, which are constants declared further down. That works as long as
  // nothing calls this while the module is still loading; the pictures below call it from their
  // svg functions.
  const random = seededRandom(seed * 31 + 2);
  const heap = (x: number, r: number): string =>
    season === 'winter'
      ? shadedEllipse(x, h - 9, r, r * 0.34, SNOW)
      : season === 'autumn'
        ? ellipse(x, h - 9, r, r * 0.26, '#8a5a34', 'opacity=".85"') +
          Array.from({ length: 7 }, () =>
            leaf(x + random.between(-r, r), h - 9 + random.between(-6, 5), random.int(0, 360), random.pick(FALLEN)),
          ).join('')
        : tuft(x, h - 6, random.between(0.9, 1.6), random.pick(IVY[season]));
  // The heaps stand at 10, 26, 76 and 90% of the width, which leaves a gap around the middle. For
  // w 200 the centres are 20, 52, 152 and 180, each moved by up to 8.
  return [0.1, 0.26, 0.76, 0.9].map((at) => heap(w * at + random.between(-8, 8), random.between(18, 34))).join('');
}

const FALLEN = ['#c98a35', '#b5602f', '#d9a845', '#a04a34'] as const;
/**
 * The shape runs from -7 to 7 around its own origin. Rotation therefore turns the leaf on the
 * spot, and translation then puts its centre at x, y.
 */
const leaf = (x: number, y: number, angle: number, color: string): string =>
  `<g transform="translate(${x.toFixed(1)},${y.toFixed(1)}) rotate(${angle})">${path('M-7 0q7 -6 14 0q-7 6 -14 0z', color)}</g>`;
/**
 * The blades start at the origin, so x, y is the foot of the tuft and scaling makes it grow
 * upwards from there.
 */
const tuft = (x: number, y: number, s: number, color: string): string =>
  `<g transform="translate(${x.toFixed(1)},${y.toFixed(1)}) scale(${s.toFixed(2)})">${line('M0 0q-4 -9 -10 -14M0 0q0 -11 1 -20M0 0q5 -8 11 -13M0 0q-2 -9 -5 -18', color, 2.8)}</g>`;

/** Ground types without grass. */
const STREET: readonly SurfaceName[] = ['asphalt', 'concrete', 'paving', 'cobble', 'gravel', 'dirt', 'roofs'];
const KERBS: readonly SurfaceName[] = ['kerbH', 'kerbV'];
/**
 * Surfaces in this list get the scattered cover from TILE_COVER. Kerbs get a strip instead, and
 * other surfaces are just recoloured or replaced.
 */
const GROUND: readonly SurfaceName[] = [...STREET, 'grass', 'meadow'];

/**
 * The callback returns a drawing and a number. In each scatter call in this module that number is
 * at least the drawing's reach from its origin, here 2r for a heap that reaches about 1.5r. Raise
 * it when a drawing gets bigger.
 */
const ploughedSnow = (w: number, h: number, n: number, seed: number): string =>
  scatter(w, h, n, seed, (random) => {
    const r = random.between(5, 13);
    return [
      ellipse(2, r * 0.3, r * 1.3, r * 0.6, '#3f4b58', 'opacity=".25"') +
        ellipse(0, 0, r * 1.2, r * 0.52, '#c3d0dc') +
        ellipse(r * 0.9, r * 0.2, r * 0.6, r * 0.3, '#c3d0dc') +
        ellipse(-r * 0.2, -r * 0.14, r * 0.8, r * 0.28, SNOW),
      r * 2,
    ];
  });
/**
 * The remainder keeps its sign in JavaScript, so the five prints have y offsets of 0, -9, 0, 9 and
 * 0 and step to both sides of the line.
 */
const footprints = (angle: number): string =>
  `<g transform="rotate(${angle})">${[-2, -1, 0, 1, 2].map((i) => ellipse(i * 21, (i % 2) * 9, 5.4, 3.2, '#93a6b9', 'opacity=".6"')).join('')}</g>`;

/**
 * Thirteen heaps at steps of w / 12 put the first on the left edge and the last on the right edge.
 * Both have height 12, since 12 % 4 is 0, so the halves match where two tiles meet. Neighbours
 * overlap, as each is w / 10 wide.
 */
const snowOnLedge = (w: number): string =>
  Array.from({ length: 13 }, (_, i) => ellipse((i * w) / 12, 2, w / 20, [12, 9, 14, 8][i % 4], SNOW)).join('');

/** Snow or fallen leaves along a kerb, as a seamless strip. */
function alongKerb(season: Season, w: number, h: number): string {
  if (season === 'winter') {
    // Working with the narrow and the long side lets one loop serve horizontal and vertical kerbs.
    // The radii are swapped below to match the direction.
    const [narrow, length] = [Math.min(w, h), Math.max(w, h)];
    const r = narrow * 0.66;
    return Array.from({ length: 21 }, (_, i) => {
      // Runs from 0 to the full length. Heaps 0 and 20 both use the width factor 1, so the snow
      // joins up at the seam.
      const along = (i * length) / 20;
      const [x, y] = w > h ? [along, narrow * 0.42] : [narrow * 0.42, along];
      const widthFactor = [1, 0.74, 0.92, 0.6][i % 4];
      const [rx, ry] = w > h ? [16, r * widthFactor] : [r * widthFactor, 16];
      return ellipse(x, y, rx, ry, '#c3d0dc') + ellipse(x - 1, y - 2, rx * 0.84, ry * 0.74, SNOW);
    }).join('');
  }
  // Winter has already returned above, so wild and spring kerbs get nothing on top of their
  // recoloured stone.
  return season === 'autumn'
    ? scatter(w, h, 26, 313, (random) => [leaf(0, 0, random.int(0, 360), random.pick(FALLEN)), 8])
    : '';
}

/** Seasonal details for a ground tile, which stays seamless. */
const TILE_COVER: Record<Season, (w: number, h: number, name: SurfaceName) => string> = {
  // The scatter layers in this table and in alongKerb have different seeds, so one layer doesn't
  // repeat the layout of another. Asphalt gets fewer plants than other ground.
  wild: (w, h, name) =>
    scatter(w, h, name === 'asphalt' ? 11 : 20, 301, (random) => [
      ellipse(0, 0, random.between(16, 44), random.between(7, 17), '#5f7a48', 'opacity=".34"') +
        [0, 1, 2]
          .map(() =>
            tuft(random.between(-20, 20), random.between(-6, 6), random.between(0.5, 0.95), random.pick(IVY.wild)),
          )
          .join(''),
      60,
    ]),
  // Dim patches come first and loose leaves after them, because later SVG elements are painted on
  // top.
  autumn: (w, h, name) =>
    scatter(w, h, 12, 311, (random) => [
      ellipse(0, 0, random.between(30, 64), random.between(12, 26), '#8a5f38', 'opacity=".24"'),
      66,
    ]) +
    scatter(w, h, name === 'asphalt' ? 54 : 76, 312, (random) => [
      leaf(0, 0, random.int(0, 360), random.pick(FALLEN)),
      10,
    ]),
  // The opacity decides how much of the recoloured ground still shows: most of it on asphalt, half
  // on roofs and about a sixth elsewhere. The first two cases return early and so get no ridges or
  // footprints.
  winter: (w, h, name) => {
    // Roads have been cleared of snow. The roofs around a map are darker than the ground that the hero can walk on.
    if (name === 'asphalt')
      return `<rect width="${w}" height="${h}" fill="#8d9fb2" opacity=".22"/>` + ploughedSnow(w, h, 15, 321);
    if (name === 'roofs') return `<rect width="${w}" height="${h}" fill="#a9b9ca" opacity=".5"/>`;
    return (
      `<rect width="${w}" height="${h}" fill="#ccd7e1" opacity=".84"/>` +
      scatter(w, h, 20, 322, (random) => {
        // SNOW is listed twice among the colours below, so bluish patches are the rarer ones. The
        // returned radius is the horizontal one, which is larger than the vertical.
        const rx = random.between(30, 90);
        return [
          ellipse(0, 0, rx, rx * random.between(0.3, 0.5), random.pick([SNOW, SNOW, '#bccad7']), 'opacity=".3"'),
          rx,
        ];
      }) +
      // Low ridges in the snow.
      scatter(w, h, 12, 323, (random) => {
        const r = random.between(14, 32);
        return [line(`M${-r} 0q${r} ${-r * 0.3} ${2 * r} 0`, '#a9bacb', 2.4, 'opacity=".5"'), r + 4];
      }) +
      scatter(w, h, 3, 324, (random) => [footprints(random.int(-40, 40)), 60])
    );
  },
  // Flowers are a second layer over the grass patches. Their number is the same on asphalt as
  // elsewhere, while the patches are fewer there.
  spring: (w, h, name) =>
    scatter(w, h, name === 'asphalt' ? 8 : 13, 331, (random) => [
      ellipse(0, 0, random.between(14, 34), random.between(6, 13), '#8aa85a', 'opacity=".36"') +
        tuft(random.between(-14, 14), 0, random.between(0.5, 0.8), random.pick(IVY.spring)),
      44,
    ]) +
    scatter(w, h, 20, 332, (random) => {
      const petal = random.pick(['#f2b8c8', '#f7e3a0', '#f4f1ea']);
      return [
        [0, 72, 144, 216, 288]
          .map((a) => `<g transform="rotate(${a})">${ellipse(0, -3.4, 2.4, 3, petal)}</g>`)
          .join('') + ellipse(0, 0, 1.8, 1.8, '#e0a63f'),
        8,
      ];
    }),
};

/** Decals that don't suit a season, and the ones that replace them. */
const REPLACED_DECALS: Partial<Record<Season, Partial<Record<SurfaceName, 'leaves' | 'blossoms'>>>> = {
  autumn: { blossoms: 'leaves' },
  spring: { leaves: 'blossoms' },
};
/**
 * The rows are fractions of the tile for centre and radii. With w 100 and h 50 the first mound is
 * centred at 50, 31 with radii 44 and 13. The grey copy lies 4 lower and peeks out beneath the
 * snow as shade.
 */
const snowMound = (w: number, h: number): string =>
  [
    [0.5, 0.62, 0.44, 0.26],
    [0.32, 0.5, 0.22, 0.22],
    [0.62, 0.46, 0.26, 0.26],
  ]
    .map(
      ([x, y, rx, ry]) =>
        ellipse(w * x, h * y + 4, w * rx, h * ry, '#b3c2d0') + ellipse(w * x, h * y, w * rx * 0.96, h * ry * 0.9, SNOW),
    )
    .join('');

/** In winter, these decals become small heaps of snow. */
const BURIED_BY_SNOW: readonly SurfaceName[] = ['leaves', 'blossoms', 'tufts'];
/** In autumn, grass turns yellow, while leaves turn orange. */
const GRASS: readonly SurfaceName[] = ['grass', 'meadow', 'grassPatch', 'tufts'];
/**
 * Autumn grass gets one fixed hue of 44, whereas leaves are spread over 18 to 48: a hue of 100
 * becomes 44 here but about 28 as a leaf. There is no saturation limit either, so dull greens turn
 * yellow too.
 */
const recolorGrass = (svg: string, season: Season): string =>
  season === 'autumn'
    ? svg.replace(/#[0-9a-f]{6}\b/gi, (hex) => {
        const [h, s, l] = toHsl(hex);
        return h > 62 && h < 172 ? toHex([44, s * 1.05, l * 1.03]) : hex;
      })
    : recolorLeaves(svg, season);

/**
 * Keyed by path, because floor builds the same img/floor_ path from a surface id. Its lookups
 * assume that each seasonal surface has a usual picture.
 */
const floorsByPath = new Map(usualFloors.map((picture) => [picture.path, picture]));

/**
 * Starts from the usual picture and then overrides path, atlas and svg, so other settings carry
 * over. The spread has to come first, or it would undo the overrides.
 */
const floor = (name: SurfaceName, season: Season): Picture => {
  const { id, w, h } = SURFACES[name];
  return {
    ...floorsByPath.get(`img/floor_${id}`)!,
    path: `img/floor_${id}_${season}`,
    atlas: season,
    svg: () => {
      // Winter replacements return before any recolouring, so the usual drawing isn't even made
      // for them.
      if (season === 'winter' && BURIED_BY_SNOW.includes(name)) return snowMound(w, h);
      // Snow would hide cracks, so footprints take their place.
      if (season === 'winter' && name === 'crack') return placed(w / 2, h / 2, footprints(-24));
      // The replacement changes just the drawing. Path, size and the list checks below still go by
      // the requested name, so in spring the leaves picture shows blossoms under its own path.
      const shown = REPLACED_DECALS[season]?.[name] ?? name;
      const drawing = toSvg(floorsByPath.get(`img/floor_${SURFACES[shown].id}`)!.svg);
      const ground = (GRASS.includes(name) ? recolorGrass : recolorLeaves)(drawing, season);
      if (name === 'facade' && season === 'winter') return ground + snowOnLedge(w);
      if (KERBS.includes(name)) return ground + alongKerb(season, w, h);
      return GROUND.includes(name) ? ground + TILE_COVER[season](w, h, name) : ground;
    },
  };
};

/**
 * Objects that don't suit a season, and the ones that replace them. Trees blossom only in spring, and small trees are
 * bare in winter.
 */
const REPLACED_THINGS: Record<Season, Partial<Record<ThingName, ThingName>>> = {
  wild: { blossomTree: 'tree' },
  autumn: { blossomTree: 'tree' },
  winter: { tree: 'deadTree', blossomTree: 'deadTree' },
  spring: { tree: 'blossomTree' },
};

/**
 * The picture keeps the size of the requested thing even when another one is drawn. The substitute
 * is centred and stands on the same bottom edge: in a 100 by 120 picture, one of 60 by 90 is moved
 * by 20 and 30.
 */
export function thingIn(season: Season, name: ThingName): string {
  const { type, w, h } = THINGS[name];
  const shown = REPLACED_THINGS[season][name] ?? name;
  const { w: ownWidth, h: ownHeight } = THINGS[shown];
  const drawing = drawThing(shown);
  const placedDrawing =
    shown === name ? drawing : `<g transform="translate(${(w - ownWidth) / 2},${h - ownHeight})">${drawing}</g>`;
  // Pines are evergreen. All other plants take on the colours of the season.
  const isPlant = name in nature && name !== 'pine';
  // This goes by the requested name as well. A blossomTree drawn as an ordinary tree is therefore
  // shifted by 20 degrees, which keeps it distinguishable from a tree in the same season.
  const recolored = isPlant ? recolorLeaves(placedDrawing, season, name === 'blossomTree' ? 20 : 0) : placedDrawing;
  if (season === 'winter') return withSnow(recolored, name === 'oldTree' || name === 'pine' ? 24 : 12);
  // Winter has returned above, so cars get a drift in the wild and autumn seasons. The drift is
  // added after recolouring and keeps its own colours.
  return CARS.includes(name) && season !== 'spring' ? recolored + drift(w, h + 2, season, type) : recolored;
}
const CARS: readonly ThingName[] = ['car', 'taxi', 'wreck'];

export function houseIn(season: Season, name: BuildingName): string {
  const building: Building = BUILDINGS[name];
  const { pictureId, w, h } = building;
  // houseOptions is shared by all house drawings. The flag is set for this one drawing and then
  // put back to its earlier value, so that houses drawn later aren't affected. drawBuilding has to
  // run between the two assignments.
  const hadSnow = houseOptions.hasSnow;
  houseOptions.hasSnow = season === 'winter';
  const overgrown = withIvy(drawBuilding(name), building, season, pictureId);
  houseOptions.hasSnow = hadSnow;
  // Ivy is already part of the drawing when snow is added, so it gets snow too. The drift comes
  // last, as it would otherwise receive a snow edge of its own.
  return (season === 'winter' ? withSnow(overgrown, 7) : overgrown) + drift(w, h, season, pictureId);
}

/** Approximate position and height of the roofs of all camp buildings. */
const ROOF = { top: 42, height: 28 };
/**
 * Leaves fall at y 42 to 70, the band given by ROOF, and at least 14 from either side. Those
 * beside a sloping roof are cut off by clipToHouse.
 */
function roofLeaves(w: number, seed: number): string {
  const random = seededRandom(seed * 13 + 3);
  return Array.from({ length: 22 }, () =>
    leaf(random.between(14, w - 14), ROOF.top + ROOF.height * random(), random.int(0, 360), random.pick(FALLEN)),
  ).join('');
}

/**
 * Camp houses have no ivy. Any season but winter puts fallen leaves on the roof, so CAMP_SEASONS
 * decides where that is seen.
 */
export function campHouseIn(season: Season, name: CampBuildingName): string {
  const { type, w, h } = CAMP_BUILDINGS[name];
  const house = drawCampBuilding(name);
  return (
    (season === 'winter' ? withSnow(house, 18) : clipToHouse(house, roofLeaves(w, type))) + drift(w, h, season, type)
  );
}

/**
 * The drawing is made when svg is called and not when the list is built. Wide things get a lower
 * density, which limits their size in pixels.
 */
const thing = (name: ThingName, season: Season): Picture => {
  const { type, w, h } = THINGS[name];
  return {
    path: `img/dec_${type}_${season}`,
    bundle: 'async',
    w,
    h,
    atlas: season,
    density: w > 250 ? 1.25 : 1.5,
    overflow: true,
    svg: () => thingIn(season, name),
  };
};

/**
 * Houses have an atlas per season that is separate from the one for things and floors.
 */
const house = (name: BuildingName, season: Season): Picture => {
  const { pictureId, w, h } = BUILDINGS[name];
  return {
    path: `img/build_${pictureId}_${season}`,
    bundle: 'async',
    w,
    h,
    atlas: `build-${season}`,
    density: 1.25,
    overflow: true,
    svg: () => houseIn(season, name),
  };
};

const campHouse = (name: CampBuildingName, season: Season): Picture => {
  const { type, w, h } = CAMP_BUILDINGS[name];
  return {
    path: `img/campBuild/camp_build_${type}_1_${season}`,
    bundle: 'async',
    w,
    h,
    atlas: `camp-${season}`,
    density: 1.5,
    overflow: true,
    svg: () => campHouseIn(season, name),
  };
};

/**
 * Paths consist of an id and a season, so a thing in SNOW_ONLY must not be in SEASONAL.things as
 * well, or two pictures would have the same winter path.
 */
export const seasons: Picture[] = [
  ...SEASONS.flatMap((season) => [
    ...SEASONAL.floors.map((name) => floor(name, season)),
    ...SEASONAL.things.map((name) => thing(name, season)),
    ...SEASONAL.buildings.map((name) => house(name, season)),
  ]),
  ...SNOW_ONLY.map((name) => thing(name, 'winter')),
  ...CAMP_SEASONS.seasons.flatMap((season) => CAMP_SEASONS.buildings.map((name) => campHouse(name, season))),
];

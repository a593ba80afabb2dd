/**
 * Pictures of each chapter and its three acts, with buildings and objects from the chapter's maps. Hard mode has darker
 * versions.
 */
import { BUILDINGS, type BuildingName } from '../../content/world/buildings';
import { seededRandom } from '../../content/world/random';
import { CHAPTERS, hardSky, type Chapter, type SkyName } from '../../content/world/chapters';
import { THINGS, type ThingName } from '../../content/world/things';
import { gradient, uniqueId } from '../kit';
import type { Picture } from '../source';
import { drawBuilding } from './buildings';
import type { Season } from '../../content/world/seasons';
import { houseOptions, SNOW } from './house-parts';
import { shadedEllipse, darken, softSpot, line, lighten, mix, ellipse, path, rect } from '../shapes';
import { houseIn, thingIn } from './seasons';
import { drawThing } from './things';

interface SkyColors {
  /**
   * The colours of the sky gradient in order. Clouds are mixed from the middle one and the skyline
   * from the last, so changing them recolours those layers too.
   */
  sky: [string, string, string];
  ground: string;
  /** Colour and opacity of the light over the whole picture. */
  tint: [string, number];
  /** Fraction of windows that are lit. */
  litRatio: number;
}

/**
 * litRatio also decides whether open doors glow: scene leaves the glow out below 0.3, so day and
 * dawn have none, while fog at exactly 0.3 does.
 */
const SKIES: Record<SkyName, SkyColors> = {
  day: { sky: ['#7fb2c9', '#b9d3cf', '#e9e3c4'], ground: '#8b9274', tint: ['#fff0c4', 0.06], litRatio: 0.08 },
  dawn: { sky: ['#8f9fc4', '#f0b79a', '#ffe2a8'], ground: '#93886e', tint: ['#ffb27a', 0.14], litRatio: 0.2 },
  dusk: { sky: ['#5a5590', '#d9776a', '#ffc27a'], ground: '#83705f', tint: ['#d9583f', 0.16], litRatio: 0.45 },
  night: { sky: ['#141c3c', '#2c3a66', '#55638c'], ground: '#4b5263', tint: ['#18224e', 0.36], litRatio: 0.6 },
  rain: { sky: ['#566a7a', '#7f9199', '#a9b3ac'], ground: '#687069', tint: ['#3a4f63', 0.24], litRatio: 0.35 },
  fog: { sky: ['#a3b0ac', '#c3cac0', '#dadacb'], ground: '#8f9484', tint: ['#c9d2c8', 0.24], litRatio: 0.3 },
  blood: { sky: ['#2a0f1c', '#7a2430', '#d9604a'], ground: '#5a3a3c', tint: ['#6b1226', 0.3], litRatio: 0.35 },
  storm: { sky: ['#262d42', '#4d5870', '#8a8f94'], ground: '#59605f', tint: ['#26304a', 0.3], litRatio: 0.4 },
};

/**
 * The result depends on the seed alone for a given size and sky. Stars are drawn from the same
 * random sequence before the clouds, so changing their number also moves the clouds at night.
 */
function drawSky(w: number, horizon: number, skyName: SkyName, seed: number): string {
  const { sky } = SKIES[skyName];
  const random = seededRandom(seed);
  const [def, fill] = gradient(sky);
  const cloud = (x: number, y: number, s: number, color: string): string =>
    `<g opacity=".5">${ellipse(x, y, 58 * s, 12 * s, color)}${ellipse(x - 18 * s, y - 9 * s, 24 * s, 14 * s, color)}${ellipse(x + 14 * s, y - 13 * s, 28 * s, 18 * s, color)}</g>`;
  // Rain and fog fall through to an empty string and have no light source.
  const light =
    skyName === 'night'
      ? Array.from({ length: 26 }, () =>
          ellipse(
            Math.round(random() * w),
            Math.round(random() * horizon * 0.7),
            1.3,
            1.3,
            '#fff',
            `opacity="${random.between(0.3, 0.9).toFixed(1)}"`,
          ),
        ).join('') +
        softSpot(w * 0.8, horizon * 0.3, 60, 60, '#e6e9ff', 0.5) +
        shadedEllipse(w * 0.8, horizon * 0.3, 20, 20, '#e9e6d2')
      : skyName === 'blood'
        ? softSpot(w * 0.74, horizon * 0.4, 120, 110, '#ff6a4a', 0.7) +
          shadedEllipse(w * 0.74, horizon * 0.4, 36, 36, '#d9503f')
        : skyName === 'dawn' || skyName === 'dusk'
          ? softSpot(w * 0.3, horizon * 0.92, 170, 110, '#fff0b8', 0.85) +
            ellipse(w * 0.3, horizon * 0.9, 24, 24, '#fff4cc')
          : skyName === 'day'
            ? softSpot(w * 0.2, horizon * 0.2, 90, 80, '#fff8dc', 0.8)
            : skyName === 'storm'
              ? path(
                  `M${w * 0.68} 0l-20 ${horizon * 0.36}h14l-22 ${horizon * 0.4}l50 -${horizon * 0.5}h-16l20 -${horizon * 0.26}z`,
                  '#fff6c4',
                ) + softSpot(w * 0.68, horizon * 0.3, 100, 90, '#dfe6ff', 0.5)
              : '';
  const cloudCount = skyName === 'storm' || skyName === 'rain' ? 6 : skyName === 'night' || skyName === 'fog' ? 2 : 3;
  return (
    def +
    rect(0, 0, w, horizon + 4, fill) +
    light +
    Array.from({ length: cloudCount }, () =>
      cloud(
        random() * w,
        random.between(0.06, 0.5) * horizon,
        random.between(0.7, 1.3),
        mix(sky[1], skyName === 'storm' ? '#1d2436' : '#ffffff', 0.45),
      ),
    ).join('')
  );
}

/** Silhouettes of houses on the horizon. */
function skyline(w: number, horizon: number, skyName: SkyName, seed: number): string {
  // Each layer adds its own number to the seed, so that layers don't repeat the same sequence and
  // a change in one doesn't shift another.
  const random = seededRandom(seed + 9);
  const { sky, litRatio } = SKIES[skyName];
  return [0.28, 0.5]
    .map((depth, row) => {
      // The first row is mixed less with the dark blue, so it looks farther away; its houses may
      // be up to 96 high, and the nearer row up to 62, which lets the far ones show above it.
      const color = mix(sky[2], '#2f3a4e', depth);
      let out = '';
      // The step is at the end of the body. It is at least 26 - 2 = 24, so the loop ends, and a
      // negative gap makes houses touch or overlap.
      for (let x = -10; x < w;) {
        const bw = random.between(26, 56);
        const bh = random.between(24, row ? 62 : 96);
        out += rect(Math.round(x), Math.round(horizon - bh), Math.round(bw) + 1, Math.round(bh) + 4, color, 2);
        // Three tries for each house, so at night about 3 * 0.6 = 1.8 windows are lit. A lit
        // window takes two more random numbers, so the same seed gives different houses under
        // skies with different ratios.
        for (let i = 0; i < 3; i++)
          if (random() < litRatio)
            out += rect(
              Math.round(x + random() * (bw - 8)),
              Math.round(horizon - random() * (bh - 8) - 6),
              4,
              5,
              '#ffd98a',
              1,
              'opacity=".8"',
            );
        x += bw + random.between(-2, 12);
      }
      return out;
    })
    .join('');
}

/**
 * Skies without weather give an empty string. The rain is one path with 70 short strokes, which
 * keeps the markup smaller than 70 elements.
 */
function weather(w: number, h: number, skyName: SkyName, seed: number): string {
  const random = seededRandom(seed + 4);
  if (skyName === 'rain' || skyName === 'storm')
    return `<g opacity=".42">${line(Array.from({ length: 70 }, () => `M${Math.round(random() * w)} ${Math.round(random() * h)}l-5 17`).join(''), '#dbe6ee', 1.7)}</g>`;
  if (skyName === 'fog')
    return [0.56, 0.7, 0.86].map((y, i) => softSpot(w * (0.3 + i * 0.2), h * y, w * 0.6, 34, '#eef0e6', 0.7)).join('');
  if (skyName === 'blood')
    return Array.from({ length: 22 }, () =>
      ellipse(Math.round(random() * w), Math.round(random() * h), 1.8, 1.8, '#ffb07a', 'opacity=".7"'),
    ).join('');
  return '';
}

function snowflakes(w: number, h: number, seed: number): string {
  const random = seededRandom(seed + 6);
  return Array.from({ length: 60 }, () => {
    const r = random.between(1, 3);
    return ellipse(Math.round(random() * w), Math.round(random() * h), r, r, '#fff', 'opacity=".85"');
  }).join('');
}

/**
 * x is the middle of the item and foot its lower edge, both in picture coordinates; door is
 * measured from the middle in unscaled units. body is a function because the drawing must happen
 * while scene has set the ratio of lit windows.
 */
type SceneItem = { body: () => string; w: number; h: number; x: number; foot: number; scale: number; door?: number };
export const house = (name: BuildingName, x: number, foot: number, scale: number, season?: Season): SceneItem => ({
  body: () => (season ? houseIn(season, name) : drawBuilding(name)),
  ...BUILDINGS[name],
  x,
  foot,
  scale,
});
export const thing = (name: ThingName, x: number, foot: number, scale: number, season?: Season): SceneItem => ({
  body: () => (season ? thingIn(season, name) : drawThing(name)),
  ...THINGS[name],
  x,
  foot,
  scale,
});

/** The ground colour of each season, and its share (0 to 1) in the mix with the usual ground colour. */
const SEASON_GROUNDS: Record<Season, readonly [color: string, ratio: number]> = {
  wild: ['#6f9148', 0.45],
  autumn: ['#a8793f', 0.5],
  winter: [SNOW, 0.72],
  spring: ['#8fb05a', 0.5],
};

export function scene(
  w: number,
  h: number,
  skyName: SkyName,
  seed: number,
  items: SceneItem[],
  season?: Season,
): string {
  const { ground: usualGround, tint, litRatio } = SKIES[skyName];
  // The tuple is spread into the colour and ratio arguments of mix, so winter takes a share of
  // 0.72 of the snow colour.
  const ground = season ? mix(usualGround, ...SEASON_GROUNDS[season]) : usualGround;
  const horizon = h * 0.56;
  const previousRatio = houseOptions.litRatio;
  // houseOptions is shared by the house drawings, so the ratio must be set before the bodies run
  // and put back afterwards, or the next drawing would use this sky's value. The join below
  // finishes the bodies before the reset.
  houseOptions.litRatio = litRatio;
  // Sorted by foot so that nearer items cover those behind; this reorders the given array itself.
  // An item of 200 by 240 at scale 0.5 with x = 300 and foot = 200 is moved to 300 - 50 = 250 and
  // 200 - 120 = 80.
  const standing = items
    .sort((a, b) => a.foot - b.foot)
    .map(
      (i) =>
        `<g transform="translate(${(i.x - (i.w * i.scale) / 2).toFixed(1)},${(i.foot - i.h * i.scale).toFixed(1)}) scale(${i.scale})">${i.body()}</g>`,
    )
    .join('');
  houseOptions.litRatio = previousRatio;
  // The light from open doors is drawn over the tint so that it stays bright.
  const doors =
    litRatio < 0.3
      ? ''
      : items
          .map(({ door, x, foot, scale }) =>
            door === undefined
              ? ''
              : softSpot(x + door * scale, foot - 34 * scale, 78 * scale, 62 * scale, '#ffc06a', 0.62),
          )
          .join('');
  const [def, fill] = gradient([lighten(ground, 0.1), ground, darken(ground, 0.3)]);
  const street = mix(ground, '#565b62', 0.75);
  // Ids are global in a document, so a fixed one could clip a picture with the shape of another
  // shown beside it.
  const clip = uniqueId();
  // The layers run from back to front. The ground hides the lower ends of the sky and the skyline,
  // and the tint colours what lies before it, but not the door light or the weather. The frame
  // stays outside the clipped group so that its stroke isn't cut. In winter snow replaces the
  // weather of the sky.
  return (
    `<defs><clipPath id="${clip}">${rect(0, 0, w, h, '#000', 18)}</clipPath></defs><g clip-path="url(#${clip})">` +
    drawSky(w, horizon, skyName, seed) +
    skyline(w, horizon, skyName, seed) +
    def +
    rect(0, horizon, w, h - horizon, fill) +
    rect(0, h * 0.81, w, h * 0.19, street) +
    rect(0, h * 0.795, w, h * 0.018, lighten(ground, 0.4), 0, 'opacity=".8"') +
    [0, 1, 2, 3, 4].map((i) => rect(i * w * 0.22 + 12, h * 0.915, w * 0.11, 4, '#e0d6ac', 2, 'opacity=".5"')).join('') +
    standing +
    rect(0, 0, w, h, tint[0], 0, `opacity="${tint[1]}"`) +
    doors +
    (season === 'winter' ? snowflakes(w, h, seed) : weather(w, h, skyName, seed)) +
    `</g><rect x="2" y="2" width="${w - 4}" height="${h - 4}" rx="17" fill="none" stroke="#fbf1dc" stroke-width="4" opacity=".9"/>`
  );
}

/**
 * Gives the scale at which a building has this height in the picture: 168 for one that is 336 high
 * gives 0.5.
 */
export const scaleToHeight = (name: BuildingName, height: number): number => height / BUILDINGS[name].h;

/**
 * Uses the first sky of the chapter; the acts take the next three. The main house has the lowest
 * foot of the three, so it is drawn in front. Objects are limited both in height and in scale: one
 * 240 high gets 96 / 240 = 0.4, one 120 high would get 0.8 and is held at 0.6.
 */
function chapterPicture({ sky, houses, things, season }: Chapter, seed: number): string {
  const [w, h] = [600, 300];
  const [a, b, c] = houses;
  return scene(
    w,
    h,
    sky[0],
    seed,
    [
      house(b, 112, h * 0.79, scaleToHeight(b, 168), season),
      house(c, w - 108, h * 0.79, scaleToHeight(c, 164), season),
      house(a, w / 2 + 4, h * 0.815, scaleToHeight(a, 206), season),
      thing(things[0], 206, h * 0.955, Math.min(0.6, 96 / THINGS[things[0]].h), season),
      thing(things[2], w - 168, h * 0.97, Math.min(0.6, 100 / THINGS[things[2]].h), season),
    ],
    season,
  );
}

function actPicture({ sky, houses, things, season }: Chapter, k: number, seed: number): string {
  const [w, h] = [400, 220];
  const main = houses[k];
  // The seed is n * 10 + k, so its parity is that of k: the main house is on the left in acts 0
  // and 2 and on the right in act 1.
  const isLeft = seed % 2 === 0;
  return scene(
    w,
    h,
    sky[k + 1],
    seed,
    [
      house(houses[(k + 1) % 3], isLeft ? 330 : 70, h * 0.78, scaleToHeight(houses[(k + 1) % 3], 104), season),
      house(main, isLeft ? 150 : 250, h * 0.82, scaleToHeight(main, 158), season),
      thing(things[k], isLeft ? 300 : 104, h * 0.965, Math.min(0.62, 92 / THINGS[things[k]].h), season),
    ],
    season,
  );
}

/** A chapter in hard mode: the same buildings under a darker sky. */
function hardPicture({ houses: [a, b, c], things }: Chapter, n: number): string {
  const [w, h] = [640, 200];
  // No season is passed, so houses and objects have their usual look and the ground keeps the
  // colour of the sky's entry.
  return scene(w, h, hardSky(n), n * 5 + 3, [
    house(b, 116, h * 0.8, scaleToHeight(b, 118)),
    house(c, w - 112, h * 0.8, scaleToHeight(c, 116)),
    house(a, w / 2, h * 0.84, scaleToHeight(a, 146)),
    thing(things[0], 214, h * 0.96, Math.min(0.6, 66 / THINGS[things[0]].h)),
    thing(things[2], w - 206, h * 0.97, Math.min(0.6, 68 / THINGS[things[2]].h)),
  ]);
}

const list: Picture[] = [];
// Runs once on import and fills the list in chapter order. The svg functions are stored, not
// called, so no picture is drawn here. Act numbers go on across chapters: the second one gets 4, 5
// and 6. Hard pictures of chapters 1 to 3 go to hard1, and chapter 4 starts hard2.
CHAPTERS.forEach((chapter, i) => {
  const n = i + 1;
  // Each chapter has its own atlas, so that players don't load pictures of later chapters.
  const add = (path: string, w: number, h: number, svg: () => string, atlas = `chapter${n}`, density = 1.25): void =>
    void list.push({ path: `img/${path}`, bundle: 'async', w, h, svg, atlas, density });
  add(`ui_mapIcon/img_zhangjie_${n}`, 600, 300, () => chapterPicture(chapter, n * 17));
  for (const k of [0, 1, 2])
    add(`ui_mapIcon/img_guanq_${i * 3 + k + 1}`, 400, 220, () => actPicture(chapter, k, n * 10 + k));
  // Three hard-mode chapters share an atlas because about three fit on the screen at once.
  add(`hardLevel/img_knzjt_${n}`, 640, 200, () => hardPicture(chapter, n), `hard${Math.ceil(n / 3)}`, 1);
});
export const scenes = list;

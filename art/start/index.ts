/**
 * Pictures and skeletons of the start screen. Their bundle is small and loaded first, because the start screen shows
 * the loading progress of the other bundles.
 */
import { pictures as uiPictures } from '../ui';
import type { Picture, SkeletonSource } from '../source';
import { softSpot } from '../shapes';
import { startFigures } from './figures';
import { campView, cityView, SCENE_HEIGHT, SCENE_WIDTH } from './scene';
import { ember, FLAME, flames, title, TITLE } from './title';

const picture = (name: string, w: number, h: number, svg: () => string, density = 2, atlas = 'campers'): Picture => ({
  path: `img/start/${name}`,
  bundle: 'start',
  atlas,
  w,
  h,
  svg,
  density,
});

/** UI pictures that the start screen needs before the "async" bundle is loaded. */
const startUiNames = ['ui_track', 'ui_fill', 'ui_glint', 'ui_button_amber', 'ui_card', 'ui_tick_box', 'img_dagou'];
const startUiPictures = startUiNames.map((name): Picture => {
  const piece = uiPictures.find(({ path }) => path === `img/ui/${name}`);
  if (!piece) throw new Error(`no UI picture "${name}"`);
  return { ...piece, path: `img/start/${name.replace(/^[a-z]+/, 'start')}`, bundle: 'start', atlas: 'campers' };
});

export const pictures: Picture[] = [
  picture('start_city', SCENE_WIDTH, SCENE_HEIGHT, cityView, 1.6, 'city'),
  picture('start_camp', SCENE_WIDTH, SCENE_HEIGHT, campView, 1.6, 'camp'),
  picture('start_title', TITLE.w, TITLE.h, title, 1.6),
  ...flames.map((flame, i) => picture(`start_flame${i}`, FLAME.w, FLAME.h, flame, 1.6)),
  picture('start_glow', 240, 240, () => softSpot(120, 120, 120, 120, '#ffb45a', 0.5), 0.5),
  picture('start_ember', 24, 24, ember),
  ...startUiPictures,
];

export const skeletons: SkeletonSource[] = startFigures;

/** The people of the camp and everything that shows them. */
import { CAST } from '../../content/heroes/cast';
import type { Picture, SkeletonSource } from '../source';
import { heroFigure } from './figure';
import { headPictures } from './heads';
import { HEROES, type Look } from './looks';
import { SKINS } from './skins';

const entries = (looks: Record<number, Look>): [number, Look][] =>
  Object.entries(looks).map(([id, look]) => [+id, look]);

export const pictures: Picture[] = [
  ...headPictures(
    entries(HEROES).map(([id, look]) => [id, look, CAST[id].quality]),
    entries(SKINS),
  ),
];

export const skeletons: SkeletonSource[] = [...entries(HEROES), ...entries(SKINS)].map(([id, look]) =>
  heroFigure(id, look),
);

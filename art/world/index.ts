/*
 * Gathers the world pictures of the neighbouring modules into one flat array, with no sorting or
 * check for duplicate paths, and exports an empty list of skeletons next to it.
 */
import type { Picture, SkeletonSource } from '../source';
import { weatherParticles } from './weather-particles';
import { buildings } from './buildings';
import { campBuildings } from './camp';
import { containers } from './containers';
import { floors } from './floors';
import { scenes } from './scenes';
import { seasons } from './seasons';
import { signs } from './signs';
import { things } from './things';

export const pictures: Picture[] = [
  ...weatherParticles,
  ...floors,
  ...things,
  ...containers,
  ...buildings,
  ...campBuildings,
  ...signs,
  ...scenes,
  ...seasons,
];
export const skeletons: SkeletonSource[] = [];

/** Effects: light, smoke, weather and moving things of the screens. */
import type { Picture, SkeletonSource } from '../source';
import { areas, auras, blackHole } from './areas';
import { banners } from './banners';
import { chests } from './chests';
import { campBus, drivePictures } from './drive';
import { heavyImpacts } from './heavy-impacts';
import { impacts } from './impacts';
import { research } from './lab';
import { strikes } from './lightning';
import { groundMarks } from './ground-marks';
import { airDrop, finger, horn } from './objects';
import { arrival, halos, refineFlashes, upgrade } from './shines';
import { shots } from './shots';
import { status, blindBoxBurst } from './status';
import { luckyBag, pot } from './draw-events';
import { weathers } from './weather';

export const pictures: Picture[] = [...groundMarks, ...drivePictures];

export const skeletons: SkeletonSource[] = [
  ...impacts,
  ...areas,
  ...auras,
  blackHole,
  ...strikes,
  ...shots,
  ...weathers,
  ...halos,
  ...banners,
  ...status,
  ...heavyImpacts,
  blindBoxBurst,
  ...refineFlashes,
  finger,
  campBus,
  ...chests,
  horn,
  upgrade,
  arrival,
  research,
  luckyBag,
  pot,
  airDrop,
];

/** All effects: light, smoke, weather and animated objects for UI screens. */
import type { Picture, SkeletonSource } from '../source';
import { areas, auras, blackHole } from './areas';
import { banners } from './banners';
import { chests } from './chests';
import { campBus, drivePictures } from './drive';
import { heavyImpacts } from './heavy-impacts';
import { impacts } from './impacts';
import { labResearch } from './lab';
import { lightning } from './lightning';
import { groundMarks } from './ground-marks';
import { airDrop, guideFinger, recruitHorn } from './objects';
import { arrival, halos, refineFlashes, upgradeShine } from './shines';
import { shots } from './shots';
import { status, blindBoxBurst } from './status';
import { luckyBag, luckyPot } from './draw-events';
import { weathers } from './weather';

/**
 * Still images, each drawn from a single SVG. Animated effects belong in the list below.
 */
export const pictures: Picture[] = [...groundMarks, ...drivePictures];

/**
 * An effect must be added here to be part of this export; importing its module isn't enough.
 * Modules that export a list are spread, and those that export a single effect are named directly.
 * Spreading a single effect would fail, because a plain object can't be iterated.
 */
export const skeletons: SkeletonSource[] = [
  ...impacts,
  ...areas,
  ...auras,
  blackHole,
  ...lightning,
  ...shots,
  ...weathers,
  ...halos,
  ...banners,
  ...status,
  ...heavyImpacts,
  blindBoxBurst,
  ...refineFlashes,
  guideFinger,
  campBus,
  ...chests,
  recruitHorn,
  upgradeShine,
  arrival,
  labResearch,
  luckyBag,
  luckyPot,
  airDrop,
];

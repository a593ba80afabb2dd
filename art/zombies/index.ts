/** Pictures and skeletons of zombies, and the icons for endless defence. */
import type { Picture, SkeletonSource } from '../source';
import { bullets } from './bullets';
import { cards } from './cards';
import { summonedZombie } from './summoned';
import { zombieSkeletons } from './skeletons';
import { portraits } from './portraits';
import { endlessSkillIcons } from './endless-skill-icons';

export const skeletons: SkeletonSource[] = [...Object.values(zombieSkeletons), summonedZombie()];
export const pictures: Picture[] = [...portraits, ...cards, ...bullets, ...endlessSkillIcons];

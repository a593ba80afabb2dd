/** Pictures and skeletons of the dead. */
import type { Picture, SkeletonSource } from '../source';
import { bullets } from './bullets';
import { cards } from './cards';
import { friend } from './friend';
import { people } from './people';
import { portraits } from './portraits';
import { skills } from './skills';

export const skeletons: SkeletonSource[] = [...Object.values(people), friend()];
export const pictures: Picture[] = [...portraits, ...cards, ...bullets, ...skills];

/** The look of all screens. One atlas page, so that a screen is drawn in one go. */
import type { Picture, SkeletonSource } from '../source';
import { buttons } from '../ui/buttons';
import { chests } from '../ui/chests';
import { icons } from '../ui/icons';
import { marks } from './marks';
import { panels } from './panels';

export const pictures: Picture[] = [...panels, ...buttons, ...icons, ...marks, ...chests];
export const skeletons: SkeletonSource[] = [];

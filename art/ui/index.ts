/**
 * Pictures of the UI. Most of them share one atlas page to reduce the number of draw calls. Only pictures with a low
 * pixel density are on other pages.
 */
import type { Picture, SkeletonSource } from '../source';
import { buttons } from './buttons';
import { chests } from './chests';
import { icons } from './icons';
import { overlays } from './overlays';
import { panels } from './panels';

export const pictures: Picture[] = [...panels, ...buttons, ...icons, ...overlays, ...chests];
export const skeletons: SkeletonSource[] = [];

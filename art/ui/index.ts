/** The UI's pictures. All but the large soft ones lie on one atlas page, so that a screen takes few draw calls. */
import type { Picture, SkeletonSource } from '../source';
import { buttons } from './buttons';
import { chests } from './chests';
import { icons } from './icons';
import { overlays } from './overlays';
import { panels } from './panels';

export const pictures: Picture[] = [...panels, ...buttons, ...icons, ...overlays, ...chests];
export const skeletons: SkeletonSource[] = [];

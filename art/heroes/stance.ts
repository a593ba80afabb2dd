import { melee } from '../rig/people';
export const heroClips = melee;

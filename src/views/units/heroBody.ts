import { component, Skeleton, type NodeSpec } from '../../engine';

/** Scale of heroes in the world. Their art is larger, because some screens show it at full size. */
export const HERO_SCALE = 0.56;

export const heroBody: NodeSpec = { name: 'sp_body', scale: HERO_SCALE, components: [component(Skeleton)] };

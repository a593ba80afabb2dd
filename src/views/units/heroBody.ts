import { component, Skeleton, type NodeSpec } from '../../engine';

/** Heroes are drawn large for the screens that show them, and stand smaller in the world. */
export const HERO_SCALE = 0.56;

export const heroBody: NodeSpec = { name: 'sp_body', scale: HERO_SCALE, components: [component(Skeleton)] };

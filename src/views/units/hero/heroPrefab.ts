/*
 * Builds the node tree of a hero, whose collider and bars `HeroUnit` looks up when it is
 * constructed, the bars by name.
 */
import { enums } from '../../../configs';
import { CircleCollider, component, type NodeSpec } from '../../../engine';
import { bar, BAR_COLOR } from '../../../ui';
import { heroBody } from '../heroBody';

/** Health and shield bars are drawn above the figure and its effects. */
const BAR = { w: 76, h: 10, active: false, zIndex: enums.gameZIndex.hpPro };

/**
 * `color` affects only the health bar. Both bars start inactive, and `more` adds children after
 * them.
 */
export const heroPrefab = (name: string, more: readonly NodeSpec[] = [], color: number = BAR_COLOR.hp): NodeSpec => ({
  name,
  components: [component(CircleCollider, { radius: 20, offsetY: 14 })],
  children: [
    heroBody,
    bar('pre_hp', { ...BAR, y: 120, color }),
    bar('pre_shield', { ...BAR, y: 130, h: 8, color: BAR_COLOR.shield }),
    ...more,
  ],
});

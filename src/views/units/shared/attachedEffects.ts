import { GD } from '../../../center/GD';
import { enums } from '../../../configs';
import type { Node } from '../../../engine';
import { playEffect, pre_effect } from '../../effects/pre_effect';

const { effectType, gameZIndex } = enums;

/** Position of an attached effect relative to the unit's feet, and its draw order. */
const PLACES: Partial<Record<string, readonly [x: number, y: number, zIndex: number]>> = {
  [effectType.huixue]: [0, 35, gameZIndex.addEffect],
  [effectType.huixueGlow]: [0, 35, -2],
  [effectType.shield]: [0, 30, gameZIndex.shieldEffect],
  [effectType.hudun]: [0, -15, gameZIndex.invincibleEffect],
  [effectType.kbtx]: [10, 60, gameZIndex.kbtxEffect],
  [effectType.kbtxGlow]: [10, 60, -2],
  [effectType.giddy]: [0, 0, gameZIndex.kbtxEffect],
  [effectType.addSpeed]: [0, 0, gameZIndex.poison],
  [effectType.firstAid]: [0, 0, gameZIndex.poison],
  [effectType.harvest]: [0, 0, gameZIndex.poison],
  [effectType.miaozhun]: [0, 20, gameZIndex.poison],
};
/** Effects with a separate glow. The glow is drawn behind the body, so that the unit stays recognisable. */
const GLOWS: Partial<Record<string, string>> = {
  [effectType.huixue]: effectType.huixueGlow,
  [effectType.kbtx]: effectType.kbtxGlow,
};
/** Position and draw order of all other effects. They are drawn behind the body. */
const DEFAULT_PLACE = [0, 0, -1] as const;

/** Returns the effect of this kind on a unit, or null if there is none. */
export function effectOn(unit: Node, kind: string): pre_effect | null {
  const { children } = unit;
  for (let i = 0; i < children.length; i++) {
    const effect = children[i].getComponent(pre_effect);
    if (effect?.curEffect === kind) return effect;
  }
  return null;
}

/**
 * Attaches an effect to a unit. It replaces any effect of the same kind. `height` overrides the y position in `PLACES`.
 */
export function attachEffect(unit: Node, kind: string, height?: number, reach?: number): void {
  const [x, y, zIndex] = PLACES[kind] ?? DEFAULT_PLACE;
  detachEffect(unit, kind);
  playEffect(unit, { x, y: height ?? y }, kind, { mapType: GD.instance.mgr_game.curMapType, zIndex, reach });
  const glow = GLOWS[kind];
  if (glow) attachEffect(unit, glow);
}

export function detachEffect(unit: Node, kind: string): void {
  effectOn(unit, kind)?.delMyself();
  const glow = GLOWS[kind];
  if (glow) detachEffect(unit, glow);
}

/** Removes all effects from a unit that leaves the field, and returns them to the pool. */
export function detachEffects(unit: Node): void {
  const { children } = unit;
  for (let i = children.length - 1; i >= 0; i--) children[i]?.getComponent(pre_effect)?.delMyself();
}

import { GD } from '../../../center/GD';
import { enums } from '../../../configs';
import type { Node } from '../../../engine';
import { playEffect, pre_effect } from '../../effects/pre_effect';

const { effectType, gameZIndex } = enums;

/** Where an effect is attached, from the unit's feet, and its draw order there. */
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
/** Effects whose glow is drawn behind the body, so that the unit can still be recognised. */
const GLOWS: Partial<Record<string, string>> = {
  [effectType.huixue]: effectType.huixueGlow,
  [effectType.kbtx]: effectType.kbtxGlow,
};
/** Others lie behind the body. */
const DEFAULT_PLACE = [0, 0, -1] as const;

/** The effect of that kind on a unit, or null. */
export function effectOn(unit: Node, kind: string): pre_effect | null {
  const { children } = unit;
  for (let i = 0; i < children.length; i++) {
    const effect = children[i].getComponent(pre_effect);
    if (effect?.curEffect === kind) return effect;
  }
  return null;
}

/** Attaches an effect to a unit, in place of one of the same kind; `height` replaces the one in `PLACES`. */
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

/** For units that leave the field: their effects go back to the pool. */
export function detachEffects(unit: Node): void {
  const { children } = unit;
  for (let i = children.length - 1; i >= 0; i--) children[i]?.getComponent(pre_effect)?.delMyself();
}

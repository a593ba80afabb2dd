import type { GameTool } from '../../center/gameTool/GameTool';
import { enums, type EffectType } from '../../configs';

const { effectType } = enums;

/** Where the skeleton is loaded from. */
type Source = 'preloaded' | 'bulletEffect' | 'specialBullet' | 'weather';

/**
 * When an effect ends:
 * - `afterAnimation`: after its animation has played once.
 * - `afterTime`: after a given time. Until then, it ticks at regular intervals.
 * - `asBlackHole`: like `afterTime`, but it also releases its victims.
 * - `byOwner`: when its owner removes it.
 */
type EffectEnd = 'afterAnimation' | 'afterTime' | 'asBlackHole' | 'byOwner';

export interface EffectKind {
  source: Source;
  end: EffectEnd;
  scale?: number;
  /** Name of the skeleton, if it differs from the name of the effect. */
  name?: string;
  /** Fraction of the animation after which the effect hits. By default, the effect hits at the end. */
  hitAt?: number;
}

export const LOADERS = {
  bulletEffect: 'getSpineByBulletEffect_cb',
  specialBullet: 'getSpecialBullet_cb',
  weather: 'getSpineWeather_cb',
} as const satisfies Record<Exclude<Source, 'preloaded'>, keyof GameTool>;

const oneCycle: EffectKind = { source: 'preloaded', end: 'afterAnimation' };
const attached: EffectKind = { source: 'preloaded', end: 'byOwner', scale: 0.8 };
const weather: EffectKind = { source: 'weather', end: 'byOwner' };
const ground: EffectKind = { source: 'bulletEffect', end: 'afterTime' };
const aura: EffectKind = { source: 'bulletEffect', end: 'byOwner' };
const burst: EffectKind = { source: 'bulletEffect', end: 'afterAnimation' };

const skillEffects = (kind: EffectKind, ...numbers: number[]): Record<string, EffectKind> =>
  Object.fromEntries(numbers.map((n) => [`skillEffect_${n}`, kind]));

/** Used for all muzzle flashes and all beams. Their names depend on the weapon, so they aren't listed in `EFFECTS`. */
export const MUZZLE: EffectKind = { source: 'bulletEffect', end: 'afterAnimation', scale: 3 };
export const BEAM: EffectKind = { source: 'specialBullet', end: 'afterAnimation' };

export const EFFECTS: Readonly<Record<string, EffectKind | undefined>> = {
  // On the screen
  [effectType.monWaveWarn]: oneCycle,
  [effectType.bossWarn]: oneCycle,
  [effectType.exitShow]: oneCycle,
  [effectType.bossAtkUpEffect]: oneCycle,
  [effectType.trialBossAtkUp]: oneCycle,
  [effectType.blindBoxOpen]: { ...oneCycle, scale: 0.3 },
  [effectType.weather1]: weather,
  [effectType.weather2]: weather,
  [effectType.weather3]: weather,
  [effectType.weather4]: weather,

  // Attached to a unit
  [effectType.harvest]: oneCycle,
  [effectType.addSpeed]: oneCycle,
  [effectType.firstAid]: oneCycle,
  [effectType.hudun]: attached,
  [effectType.kbtx]: attached,
  [effectType.kbtxGlow]: attached,
  [effectType.shield]: attached,
  [effectType.giddy]: { ...attached, scale: 1 },
  [effectType.huixue]: { ...oneCycle, scale: 0.9 },
  [effectType.huixueGlow]: { ...oneCycle, scale: 0.9 },
  [effectType.miaozhun]: burst,
  ...skillEffects(aura, 6, 7, 11),

  // At the point where a unit is hit
  [effectType.slash]: oneCycle,
  [effectType.glowingSlash]: oneCycle,

  // At a position on the map
  [effectType.huichen1]: { ...oneCycle, name: 'huichen' },
  [effectType.huichen2]: { ...oneCycle, name: 'huichen', scale: 2 },
  [effectType.huichen3]: oneCycle,
  [effectType.leiqiang1]: burst,
  [effectType.leiqiang2]: { ...burst, hitAt: 0.3 },
  [effectType.thunderbolt]: { ...oneCycle, hitAt: 0.3 },
  [effectType.thunderBoom]: { ...oneCycle, hitAt: 0.3 },
  [effectType.liangziboom]: burst,
  ...skillEffects(ground, 1, 2, 4, 5, 8, 13, 15),
  ...skillEffects(burst, 3, 9, 10, 12, 14, 16, 17, 18, 20, 21, 22, 23, 24),
  [effectType.skillEffect_19]: { source: 'bulletEffect', end: 'asBlackHole' },
} satisfies Partial<Record<EffectType, EffectKind>>;

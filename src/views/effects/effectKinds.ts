import type { GameTool } from '../../center/gameTool/GameTool';
import { enums, type EffectType } from '../../configs';

const { effectType } = enums;

/** Where its skeleton comes from: at hand from the start, or loaded with the weapons, the shots, the weather. */
type Source = 'held' | 'weapon' | 'shot' | 'weather';

/**
 * round: after one round of its loop. clip: after its clip. time: ticks for as long as it was given. hole: the same, and
 * bursts. owner: whoever has put it there takes it away.
 */
type End = 'round' | 'clip' | 'time' | 'hole' | 'owner';

export interface EffectKind {
  from: Source;
  ends: End;
  scale?: number;
  /** The skeleton's name, where it isn't the kind's. */
  name?: string;
  /** It strikes at this share of its clip, not at its end. */
  strikes?: number;
}

export const LOADERS = {
  weapon: 'getSpineByBulletEffect_cb',
  shot: 'getSpecialBullet_cb',
  weather: 'getSpineWeather_cb',
} as const satisfies Record<Exclude<Source, 'held'>, keyof GameTool>;

const warning: EffectKind = { from: 'held', ends: 'round' };
const worn: EffectKind = { from: 'held', ends: 'owner', scale: 0.8 };
const weather: EffectKind = { from: 'weather', ends: 'owner' };
const ground: EffectKind = { from: 'weapon', ends: 'time' };
const aura: EffectKind = { from: 'weapon', ends: 'owner' };
const burst: EffectKind = { from: 'weapon', ends: 'clip' };

const skillEffects = (kind: EffectKind, ...numbers: number[]): Record<string, EffectKind> =>
  Object.fromEntries(numbers.map((n) => [`skillEffect_${n}`, kind]));

/** Weapons name their muzzle flashes and beams themselves: these stand for all of them. */
export const MUZZLE: EffectKind = { from: 'weapon', ends: 'round', scale: 3 };
export const BEAM: EffectKind = { from: 'shot', ends: 'round' };

export const EFFECTS: Readonly<Record<string, EffectKind | undefined>> = {
  // On the screen
  [effectType.monWaveWarn]: warning,
  [effectType.bossWarn]: warning,
  [effectType.exitShow]: warning,
  [effectType.bossAtkUpEffect]: warning,
  [effectType.blindBoxOpen]: { from: 'held', ends: 'clip', scale: 0.3 },
  [effectType.weather1]: weather,
  [effectType.weather2]: weather,
  [effectType.weather3]: weather,
  [effectType.weather4]: weather,

  // On somebody
  [effectType.harvest]: warning,
  [effectType.addSpeed]: warning,
  [effectType.firstAid]: warning,
  [effectType.hudun]: worn,
  [effectType.kbtx]: worn,
  [effectType.kbtxLight]: worn,
  [effectType.shield]: worn,
  [effectType.giddy]: { ...worn, scale: 1 },
  [effectType.huixue]: { from: 'held', ends: 'clip', scale: 0.9 },
  [effectType.huixueLight]: { from: 'held', ends: 'clip', scale: 0.9 },
  [effectType.miaozhun]: burst,

  // Where somebody is hit
  [effectType.slash]: { from: 'held', ends: 'clip' },
  [effectType.slashLight]: { from: 'held', ends: 'clip' },

  // On the ground
  [effectType.huichen1]: { ...warning, name: 'huichen' },
  [effectType.huichen2]: { ...warning, name: 'huichen', scale: 2 },
  [effectType.huichen3]: warning,
  [effectType.leiqiang1]: burst,
  [effectType.leiqiang2]: { ...burst, strikes: 0.3 },
  [effectType.thunderbolt]: { ...warning, strikes: 0.3 },
  [effectType.thunderBoom]: { ...warning, strikes: 0.3 },
  [effectType.liangziboom]: burst,
  ...skillEffects(ground, 1, 2, 4, 5, 8, 13, 15),
  ...skillEffects(aura, 6, 7, 11),
  ...skillEffects(burst, 3, 9, 10, 12, 14, 16, 17, 18, 20, 21, 22, 23, 24),
  [effectType.skillEffect_19]: { from: 'weapon', ends: 'hole' },
} satisfies Partial<Record<EffectType, EffectKind>>;

import { enums } from './enums';
import type { EnumValue } from './index';

const { melee, long_range, throw: bomb, thump, throwMore, throwRadio } = enums.atkWay;
const { burn, slow } = enums.dotType;

type AttackKind = EnumValue<'atkWay'>;

/**
 * A part of an ability that only applies to certain attacks. `paramsStart` is the index in `powerNum` at which its
 * parameters begin.
 */
interface AbilityPart {
  paramsStart: number;
  attacks: readonly AttackKind[];
}

/**
 * A zombie's special ability, which can have several parts. The parameters of all parts are in the array `powerNum` of
 * the zombie's table row. Each `…ParamsStart` is the index at which the parameters of one part begin. The comments
 * below list these parameters.
 */
export interface ZombieAbility {
  /** Number of the ability in tables. */
  type: number;
  /** Increase in speed while hunting. */
  sprintParamsStart?: number;
  /** Type of the slam's ground marker (`atkWarnTip`). `thump2` is the larger one. */
  slamParamsStart?: number;
  /** Radius of the explosion when the zombie dies. */
  blastParamsStart?: number;
  /** Distance within which other zombies are alerted when this one notices a target. */
  rallyParamsStart?: number;
  /** Number of bombs, and the size of the area in which they land. */
  bombRainParamsStart?: number;
  /** Id of the summoned zombies, and their number. */
  summonParamsStart?: number;
  /** Radius, interval, damage, and number of the effect. */
  auraParamsStart?: number;
  /** Probability of blocking a shot. */
  blockParamsStart?: number;
  /** Probability of a stun, and its duration in seconds. */
  stunParamsStart?: number;
  /** Number of shots, and their speed. */
  fan?: AbilityPart;
  /** Probability of healing, and the fraction of the damage that is healed. */
  lifeSteal?: AbilityPart;
  /**
   * Ground that burns or slows units after a shot has landed: duration in seconds, and radius. For slowing ground, also
   * the strength.
   */
  groundHazard?: AbilityPart & { kind: EnumValue<'dotType'> };
}

const SHOTS: readonly AttackKind[] = [long_range, throwRadio, bomb, throwMore];
const FANS: readonly AttackKind[] = [long_range, throwRadio];

/** Special abilities of zombies. `content/zombies/` assigns them to zombies and sets their strength. */
export const ZOMBIE_ABILITIES = {
  none: { type: 0 },
  sprint: { type: 2, sprintParamsStart: 0 },
  slam: { type: 3, slamParamsStart: 0 },
  blast: { type: 4, blastParamsStart: 0 },
  rally: { type: 5, rallyParamsStart: 0 },
  burn: { type: 6, groundHazard: { paramsStart: 0, attacks: SHOTS, kind: burn } },
  bombRain: { type: 7, bombRainParamsStart: 0 },
  call: { type: 8, summonParamsStart: 0 },
  slow: { type: 9, groundHazard: { paramsStart: 0, attacks: SHOTS, kind: slow } },
  aura: { type: 10, auraParamsStart: 0 },
  bombRainAura: { type: 11, bombRainParamsStart: 0, auraParamsStart: 2 },
  burningBombRain: {
    type: 12,
    bombRainParamsStart: 0,
    groundHazard: { paramsStart: 2, attacks: [throwMore], kind: burn },
  },
  burningFan: { type: 13, groundHazard: { paramsStart: 0, attacks: FANS, kind: burn } },
  auraSprint: { type: 14, auraParamsStart: 0, sprintParamsStart: 4 },
  lifeSteal: { type: 15, lifeSteal: { paramsStart: 0, attacks: [melee, thump] } },
  block: { type: 16, blockParamsStart: 0 },
  fan: { type: 17, fan: { paramsStart: 0, attacks: FANS } },
  stun: { type: 18, stunParamsStart: 0 },
  callLifeSteal: { type: 19, summonParamsStart: 0, lifeSteal: { paramsStart: 2, attacks: [melee] } },
  callFan: { type: 20, summonParamsStart: 0, fan: { paramsStart: 2, attacks: [throwRadio] } },
  bombRainSlam: { type: 21, bombRainParamsStart: 0, slamParamsStart: 2 },
} as const satisfies Record<string, ZombieAbility>;

export type ZombieAbilityName = keyof typeof ZOMBIE_ABILITIES;
const BY_TYPE = new Map<number, ZombieAbility>(
  Object.values(ZOMBIE_ABILITIES).map((ability) => [ability.type, ability]),
);

export const zombieAbility = (type: number): ZombieAbility => BY_TYPE.get(type) ?? ZOMBIE_ABILITIES.none;

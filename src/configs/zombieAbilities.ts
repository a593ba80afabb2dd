import { enums } from './enums';
import type { EnumValue } from './index';

const { melee, long_range, throw: bomb, thump, throwMore, throwRadio } = enums.atkWay;
const { burn, slow } = enums.dotType;

type AttackKind = EnumValue<'atkWay'>;

/** The index in the row's `powerNum` at which the numbers of this part begin, and the attacks in which it acts. */
interface AbilityPart {
  paramsStart: number;
  attacks: readonly AttackKind[];
}

/**
 * The parts of a special ability. Each `…ParamsStart` is the index in the row's `powerNum` at which the numbers
 * of that part begin; its comment lists them.
 */
export interface ZombieAbility {
  /** As tables name it. */
  type: number;
  /** Added speed while hunting. */
  sprintParamsStart?: number;
  /** Marker of the slam, of `atkWarnTip`: `thump2` is the larger one. */
  slamParamsStart?: number;
  /** Radius of the burst when it dies. */
  blastParamsStart?: number;
  /** Distance in which it alerts other zombies when it has seen somebody. */
  rallyParamsStart?: number;
  /** Number of bombs, how far they scatter. */
  bombRainParamsStart?: number;
  /** Monster id, how many. */
  summonParamsStart?: number;
  /** Radius, interval, damage, look. */
  auraParamsStart?: number;
  /** Chance that it stops a shot. */
  blockParamsStart?: number;
  /** Chance, seconds. */
  stunParamsStart?: number;
  /** Number of shots, their speed. */
  fan?: AbilityPart;
  /** Chance, part of the damage that heals. */
  lifeSteal?: AbilityPart;
  /** Burning or slowing ground that a shot leaves behind: seconds, radius, and for the slowing one by how much. */
  groundHazard?: AbilityPart & { kind: EnumValue<'dotType'> };
}

const SHOTS: readonly AttackKind[] = [long_range, throwRadio, bomb, throwMore];
const FANS: readonly AttackKind[] = [long_range, throwRadio];

/** Special abilities of zombies. Who has which, and how strongly, stands in `content/zombies/`. */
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

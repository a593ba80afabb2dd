import { enums } from './enums';
import type { EnumValue } from './index';

const { melee, long_range, throw: bomb, thump, throwMore, throwRadio } = enums.atkWay;
const { burn, slow } = enums.dotType;

type AttackKind = EnumValue<'atkWay'>;

/** Where in the row's `powerNum` the numbers of this part begin, and the attacks in which it acts. */
interface AbilityPart {
  index: number;
  attacks: readonly AttackKind[];
}

/**
 * The parts of a special ability. Each `…Index` says where in the row's `powerNum` the numbers of that part begin.
 */
export interface ZombieAbility {
  /** As tables name it. */
  type: number;
  /** Added speed while hunting. */
  sprintIndex?: number;
  /** Marker of the slam, of `atkWarnTip`: `thump2` is the larger one. */
  slamIndex?: number;
  /** Radius of the burst when it dies. */
  blastIndex?: number;
  /** Distance in which it alerts other zombies when it has seen somebody. */
  rallyIndex?: number;
  /** Number of bombs, how far they scatter. */
  bombRainIndex?: number;
  /** Monster id, how many. */
  summonIndex?: number;
  /** Radius, interval, damage, look. */
  auraIndex?: number;
  /** Chance that it stops a shot. */
  blockIndex?: number;
  /** Chance, seconds. */
  stunIndex?: number;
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
  sprint: { type: 2, sprintIndex: 0 },
  slam: { type: 3, slamIndex: 0 },
  blast: { type: 4, blastIndex: 0 },
  rally: { type: 5, rallyIndex: 0 },
  burn: { type: 6, groundHazard: { index: 0, attacks: SHOTS, kind: burn } },
  bombRain: { type: 7, bombRainIndex: 0 },
  call: { type: 8, summonIndex: 0 },
  slow: { type: 9, groundHazard: { index: 0, attacks: SHOTS, kind: slow } },
  aura: { type: 10, auraIndex: 0 },
  bombRainAura: { type: 11, bombRainIndex: 0, auraIndex: 2 },
  burningBombRain: { type: 12, bombRainIndex: 0, groundHazard: { index: 2, attacks: [throwMore], kind: burn } },
  burningFan: { type: 13, groundHazard: { index: 0, attacks: FANS, kind: burn } },
  auraSprint: { type: 14, auraIndex: 0, sprintIndex: 4 },
  lifeSteal: { type: 15, lifeSteal: { index: 0, attacks: [melee, thump] } },
  block: { type: 16, blockIndex: 0 },
  fan: { type: 17, fan: { index: 0, attacks: FANS } },
  stun: { type: 18, stunIndex: 0 },
  callSteal: { type: 19, summonIndex: 0, lifeSteal: { index: 2, attacks: [melee] } },
  callFan: { type: 20, summonIndex: 0, fan: { index: 2, attacks: [throwRadio] } },
  bombRainSlam: { type: 21, bombRainIndex: 0, slamIndex: 2 },
} as const satisfies Record<string, ZombieAbility>;

export type ZombieAbilityName = keyof typeof ZOMBIE_ABILITIES;
const BY_TYPE = new Map<number, ZombieAbility>(
  Object.values(ZOMBIE_ABILITIES).map((ability) => [ability.type, ability]),
);

export const zombieAbility = (type: number): ZombieAbility => BY_TYPE.get(type) ?? ZOMBIE_ABILITIES.none;

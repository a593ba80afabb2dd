import { enums } from './enums';
import type { EnumValue } from './index';

const { melee, long_range, throw: bomb, thump, throwMore, throwRadio } = enums.atkWay;
const { burn, slow } = enums.dotType;

type AttackKind = EnumValue<'atkWay'>;

/** Index in the row's list of numbers where those of this part begin, and the attacks in which it acts. */
interface AbilityPart {
  at: number;
  attacks: readonly AttackKind[];
}

/**
 * The parts of a special ability. Each `…At` is the index in the row's list of numbers where those of that part begin.
 */
export interface ZombieAbility {
  /** As tables name it. */
  type: number;
  /** Added speed while hunting. */
  sprintAt?: number;
  /** Kind of the area. */
  slamAt?: number;
  /** Radius of the burst when it dies. */
  blastAt?: number;
  /** Distance in which it alerts other zombies when it has seen somebody. */
  rallyAt?: number;
  /** Number of bombs, how far they scatter. */
  volleyAt?: number;
  /** Monster id, how many. */
  summonAt?: number;
  /** Radius, interval, damage, look. */
  auraAt?: number;
  /** Chance that it stops a shot. */
  blockAt?: number;
  /** Chance, seconds. */
  stunAt?: number;
  /** Number of shots, their speed. */
  fan?: AbilityPart;
  /** Chance, part of the damage that heals. */
  steal?: AbilityPart;
  /** Burning or slowing ground that a shot leaves behind: seconds, radius, and for the slowing one by how much. */
  ground?: AbilityPart & { kind: EnumValue<'dotType'> };
}

const SHOTS: readonly AttackKind[] = [long_range, throwRadio, bomb, throwMore];
const FANS: readonly AttackKind[] = [long_range, throwRadio];

/** Special abilities of zombies. Who has which, and how strongly, stands in `content/zombies/`. */
export const ZOMBIE_ABILITIES = {
  none: { type: 0 },
  sprint: { type: 2, sprintAt: 0 },
  slam: { type: 3, slamAt: 0 },
  blast: { type: 4, blastAt: 0 },
  rally: { type: 5, rallyAt: 0 },
  burn: { type: 6, ground: { at: 0, attacks: SHOTS, kind: burn } },
  volley: { type: 7, volleyAt: 0 },
  call: { type: 8, summonAt: 0 },
  slow: { type: 9, ground: { at: 0, attacks: SHOTS, kind: slow } },
  aura: { type: 10, auraAt: 0 },
  volleyAura: { type: 11, volleyAt: 0, auraAt: 2 },
  burningVolley: { type: 12, volleyAt: 0, ground: { at: 2, attacks: [throwMore], kind: burn } },
  burningFan: { type: 13, ground: { at: 0, attacks: FANS, kind: burn } },
  auraSprint: { type: 14, auraAt: 0, sprintAt: 4 },
  lifeSteal: { type: 15, steal: { at: 0, attacks: [melee, thump] } },
  block: { type: 16, blockAt: 0 },
  fan: { type: 17, fan: { at: 0, attacks: FANS } },
  stun: { type: 18, stunAt: 0 },
  callSteal: { type: 19, summonAt: 0, steal: { at: 2, attacks: [melee] } },
  callFan: { type: 20, summonAt: 0, fan: { at: 2, attacks: [throwRadio] } },
  volleySlam: { type: 21, volleyAt: 0, slamAt: 2 },
} as const satisfies Record<string, ZombieAbility>;

export type ZombieAbilityName = keyof typeof ZOMBIE_ABILITIES;
const BY_TYPE = new Map<number, ZombieAbility>(
  Object.values(ZOMBIE_ABILITIES).map((ability) => [ability.type, ability]),
);

export const zombieAbility = (type: number): ZombieAbility => BY_TYPE.get(type) ?? ZOMBIE_ABILITIES.none;

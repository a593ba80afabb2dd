import type { MonsterRow } from '../../../../content/zombies/monsters';
import { enums, type EnumValue } from '../../../configs';
import { env } from '../../../engine';

const { melee, long_range, throw: bomb, thump, throwMore, throwRadio } = enums.atkWay;

const { burn, slow } = enums.dotType;

type Way = EnumValue<'atkWay'>;

/** Where the numbers of an ability begin in the row's list, and in which attacks it acts. */
interface Part {
  at: number;
  in: readonly Way[];
}

/** What a special ability is made of. A plain number says where in the row's list its own numbers begin. */
interface Power {
  /** Added speed while hunting. */
  sprint?: number;
  /** Kind of the area. */
  slam?: number;
  /** Radius of the burst when it dies. */
  blast?: number;
  /** How far it is heard when it has seen somebody. */
  rally?: number;
  /** Bombs, how far they scatter. */
  volley?: number;
  /** Monster, how many. */
  call?: number;
  /** Radius, interval, damage, look. */
  aura?: number;
  /** Chance that it stops a shot. */
  block?: number;
  /** Chance, seconds. */
  stun?: number;
  /** Shots, their speed. */
  fan?: Part;
  /** Chance, share of the damage. */
  steal?: Part;
  /** Time, radius, and of what slows how much: ground that a shot leaves behind. */
  ground?: Part & { kind: EnumValue<'dotType'> };
}

const SHOTS: readonly Way[] = [long_range, throwRadio, bomb, throwMore];
const FANS: readonly Way[] = [long_range, throwRadio];
const NONE: Power = {};

/** By `powerType`. */
const POWERS: Readonly<Partial<Record<number, Power>>> = {
  2: { sprint: 0 },
  3: { slam: 0 },
  4: { blast: 0 },
  5: { rally: 0 },
  6: { ground: { at: 0, in: SHOTS, kind: burn } },
  7: { volley: 0 },
  8: { call: 0 },
  9: { ground: { at: 0, in: SHOTS, kind: slow } },
  10: { aura: 0 },
  11: { volley: 0, aura: 2 },
  12: { volley: 0, ground: { at: 2, in: [throwMore], kind: burn } },
  13: { ground: { at: 0, in: FANS, kind: burn } },
  14: { aura: 0, sprint: 4 },
  15: { steal: { at: 0, in: [melee, thump] } },
  16: { block: 0 },
  17: { fan: { at: 0, in: FANS } },
  18: { stun: 0 },
  19: { call: 0, steal: { at: 2, in: [melee] } },
  20: { call: 0, fan: { at: 2, in: [throwRadio] } },
  21: { volley: 0, slam: 2 },
};

export const powerOf = ({ powerType }: Pick<MonsterRow, 'powerType'>): Power => POWERS[powerType] ?? NONE;

/** Chances of zombies are shares. */
export const rolls = (chance: number): boolean => env.random() <= chance;

import type { AttackShares } from '../../../center/heroBuild';
import { attackShares, defines, enums, modes, skillsAlong, type GameMode, type HurtFromId } from '../../../configs';
import { zombies, type Foes } from '../shared/foes';
import { WALKERS, type WalkerRules } from '../shared/steer';

const { gameMode, hurtFromId } = enums;

/** All that tells heroes of different sides apart. Every rule is written once and asks here. */
export interface Side {
  /** Where its hits say they come from. */
  from: HurtFromId;
  foes: Foes;
  /** Who is in its way. */
  walker: WalkerRules;
  attackShares: AttackShares;
  /** Skills of a worn skin that act. */
  skinSkills: readonly number[];
  /** Modes in which shots are paid for. */
  paysIn: readonly GameMode[];
  /** A blade is swung without standing still first. */
  swingsOnTheWay: boolean;
  /** Stuns of its gun add up; others bring the longest. */
  stunsAddUp: boolean;
  /** Its pets attack when it does. */
  ordersPets: boolean;
  /** Heavy guns push it back on the bridge, too. */
  recoilsOnBridge: boolean;
  /** What counts how often its side has stood up again; nobody helps a hero without one. */
  firstAid: 'propFirstAidNum' | null;
  /** Seconds until invincibility, and healing when hit, can come again. */
  lock: number;
  /** How loud its shots and wounds are. */
  volume: number;
}

export const SIDES = {
  /** The player's own hero. */
  hero: {
    from: hurtFromId.gamePlayer,
    foes: zombies,
    walker: { through: ['pre_friend', 'pre_callZombie', 'pre_otherOne'], beside: [] },
    attackShares: attackShares('hero'),
    skinSkills: skillsAlong('hero'),
    paysIn: [...modes.sorties, gameMode.rank],
    swingsOnTheWay: false,
    stunsAddUp: false,
    ordersPets: true,
    recoilsOnBridge: true,
    firstAid: null,
    lock: defines.dotBuffLimitTime,
    volume: 1,
  },
  companion: {
    from: hurtFromId.partner,
    foes: zombies,
    walker: WALKERS.companion,
    attackShares: attackShares('companion'),
    skinSkills: skillsAlong('companion'),
    paysIn: modes.sorties,
    swingsOnTheWay: true,
    stunsAddUp: true,
    ordersPets: false,
    recoilsOnBridge: false,
    firstAid: 'propFirstAidNum',
    lock: defines.dotBuffLimitTime,
    volume: 0.5,
  },
} satisfies Record<string, Side>;

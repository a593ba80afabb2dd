import { defines, enums, modeGroups, autoCastSkills, type GameMode, type HurtFromId } from '../../../configs';
import { foesOf, sides, type Foes, type Side } from '../shared/foes';
import { BLOCKING_RULES, type BlockingRules } from '../shared/steer';

const { gameMode, hurtFromId } = enums;

/**
 * What differs between the player's hero, his companions and the fighters of a duel. Every rule is written once and asks
 * here.
 */
export interface FighterRules {
  /** For whom it fights; so do the zombies, familiars and pets that it calls. */
  side: Side;
  /**
   * In a duel heroes have ten times their health and far-reaching guns, and suffer what elsewhere happens to zombies
   * only, but nobody is killed at one blow; thorns and protection do less. Nothing of it is saved.
   */
  isDuel: boolean;
  /** What its hits name as their source. */
  hitSource: HurtFromId;
  foes: Foes;
  /** Whom it walks through, and from whom it only keeps apart; all others block its way. */
  blocking: BlockingRules;
  /** Skills of a worn skin that act. */
  skinSkills: readonly number[];
  /** Modes in which shots are paid for; on the score ladder only from its third tier on. */
  usesBulletsIn: readonly GameMode[];
  /** A blade is swung without standing still first. */
  swingsWhileWalking: boolean;
  /** Stuns of its gun add up; others bring the longest. */
  stunsAddUp: boolean;
  /** Modes in which its guns neither kick nor push it back. */
  noRecoilIn: readonly GameMode[];
  /** Props can revive it. */
  canRevive: boolean;
  /** Seconds until invincibility, and healing when hit, can come again. */
  protectionCooldown: number;
  /** How loud its shots and wounds are. */
  volume: number;
}

const duelist = {
  isDuel: true,
  blocking: BLOCKING_RULES.duelist,
  skinSkills: autoCastSkills('duel'),
  usesBulletsIn: [],
  swingsWhileWalking: true,
  stunsAddUp: true,
  noRecoilIn: [gameMode.pvp, gameMode.newPlayerPvp],
  canRevive: true,
  protectionCooldown: defines.dotPvPBuffLimitTime,
  volume: 0.5,
} as const;

export const FIGHTER_RULES = {
  /** The player's own hero. */
  hero: {
    side: sides.player,
    isDuel: false,
    hitSource: hurtFromId.gamePlayer,
    foes: foesOf(sides.player),
    blocking: { ignores: ['pre_friend', 'pre_callZombie', 'pre_otherOne'], separatesFrom: [] },
    skinSkills: autoCastSkills('hero'),
    usesBulletsIn: [...modeGroups.exploration, gameMode.rank],
    swingsWhileWalking: false,
    stunsAddUp: false,
    noRecoilIn: [],
    canRevive: false,
    protectionCooldown: defines.dotBuffLimitTime,
    volume: 1,
  },
  companion: {
    side: sides.player,
    isDuel: false,
    hitSource: hurtFromId.partner,
    foes: foesOf(sides.player),
    blocking: BLOCKING_RULES.companion,
    skinSkills: autoCastSkills('companion'),
    usesBulletsIn: modeGroups.exploration,
    swingsWhileWalking: true,
    stunsAddUp: true,
    noRecoilIn: [gameMode.brokenBridge],
    canRevive: true,
    protectionCooldown: defines.dotBuffLimitTime,
    volume: 0.5,
  },
  /** Both sides of a duel. */
  ownDuelist: { ...duelist, side: sides.playerInDuel, hitSource: hurtFromId.partner, foes: foesOf(sides.playerInDuel) },
  rival: { ...duelist, side: sides.rival, hitSource: hurtFromId.pvpEnemy, foes: foesOf(sides.rival) },
} satisfies Record<string, FighterRules>;

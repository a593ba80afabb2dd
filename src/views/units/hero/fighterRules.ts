import { defines, enums, modeGroups, autoCastSkills, type GameMode, type HurtFromId } from '../../../configs';
import { foesOf, sides, type Foes, type Side } from '../shared/foes';
import { BLOCKING_RULES, type BlockingRules } from '../shared/steer';

const { gameMode, hurtFromId } = enums;

/** Settings that differ between the player's hero, companions and heroes in duels. */
export interface FighterRules {
  /** The hero's side. His summoned zombies, familiars and pets fight for it, too. */
  side: Side;
  /**
   * Whether the hero fights in a duel, where many rules differ. For example, health is ten times higher, instant kills
   * are disabled, and heroes suffer effects that otherwise affect only zombies.
   */
  isDuel: boolean;
  /** The value of `from` in the hero's hits. */
  hitSource: HurtFromId;
  foes: Foes;
  /** Units that the hero ignores, and units that he avoids but can pass through. All others block his way. */
  blocking: BlockingRules;
  /** Ids of the skin skills that take effect for this kind of fighter. */
  skinSkills: readonly number[];
  /** Modes in which shots cost bullets. On the score ladder, shots are still free in the first two tiers. */
  usesBulletsIn: readonly GameMode[];
  /** Whether the hero can start swinging a blade while he is walking. */
  swingsWhileWalking: boolean;
  /** Whether the stun times of several gun skills add up. Otherwise, only the longest one counts. */
  stunsAddUp: boolean;
  noRecoilIn: readonly GameMode[];
  /** Whether first-aid skills can revive the hero. */
  canRevive: boolean;
  /** Cooldown in seconds, both for invincibility and for the healing that a hit can trigger. */
  protectionCooldown: number;
  /** Volume of the hero's sounds, from 0 to 1. */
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
  ownDuelist: { ...duelist, side: sides.playerInDuel, hitSource: hurtFromId.partner, foes: foesOf(sides.playerInDuel) },
  rival: { ...duelist, side: sides.rival, hitSource: hurtFromId.pvpEnemy, foes: foesOf(sides.rival) },
} satisfies Record<string, FighterRules>;

import type { GD } from '../../../src/center/GD';
import { WAVES_FOR_NEXT_ENDLESS, SIDE_MODES, SWEEP_KILLS } from '../../../src/center/sorties/sideModes';
import { CHALLENGE_NUMBERS, enums, modeGroups, type GameMode } from '../../../src/configs';
import { nextLevel } from './modeTeams';

const { equipType, weaponType } = enums;

/** The player's tactic in a mode that sells skills: the team's weapons, and the skills to buy. */
export interface Tactic {
  /** The type of weapon for the whole team. By default, heroes keep their own weapons. */
  weapons?: keyof typeof WEAPON_FAMILIES;
  /** Ids of the skills to buy, the preferred ones first. 'any' buys a random skill from each offer. */
  skills: readonly number[] | 'any';
}

const WEAPON_FAMILIES = { club: 1, knife: 2, rifle: 3, sniper: 4, axe: 19, shotgun: 20 } as const;
const MELEE_FAMILIES: readonly Tactic['weapons'][] = ['club', 'knife', 'axe'];
export const isMelee = ({ weapons }: Pick<Tactic, 'weapons'>): boolean => MELEE_FAMILIES.includes(weapons);

/** The tactics by name. content/zombies/endless.ts describes the skills. */
const TACTICS: Readonly<Record<string, Tactic>> = {
  any: { skills: 'any' },
  none: { skills: [] },
  /** Strong single shots from a distance. */
  sniper: { weapons: 'sniper', skills: [11, 3, 2, 1, 7, 5, 4] },
  rifle: { weapons: 'rifle', skills: [10, 1, 2, 3, 7, 5, 4] },
  /** Hits many zombies at once. */
  shotgun: { weapons: 'shotgun', skills: [12, 1, 2, 3, 7, 5, 4] },
  /** Prioritizes the team's survival. */
  wall: { skills: [5, 4, 7, 1, 2, 3] },
  /** Fights in the middle of the crowd, with hits that heal or kill instantly. */
  axe: { weapons: 'axe', skills: [5, 16, 17, 4, 6, 7, 1, 2, 3] },
  knife: { weapons: 'knife', skills: [5, 15, 14, 4, 6, 7, 1, 2, 3] },
  club: { weapons: 'club', skills: [5, 13, 4, 6, 7, 1, 2, 3] },
};

/**
 * Returns the tactic with this name. Names can be combined: "axe-any" uses the weapons of "axe" and the skills of
 * "any".
 */
export function tacticOf(name: string): Tactic {
  const [first, last = first] = name.split('-');
  return { weapons: TACTICS[first].weapons, skills: TACTICS[last].skills };
}

/** Gives every hero a weapon of the tactic's type, with the same quality as the hero's best weapon. */
export function giveWeapons(gd: GD, { weapons }: Tactic): void {
  if (!weapons) return;
  const rows = gd.mgr_table.getT_weaponConfig();
  const ids = Object.keys(rows).map(Number);
  const kind = isMelee({ weapons }) ? equipType.meleeW : equipType.lrW;
  for (const uid of gd.gameTool.getHeroUids()) {
    const { weapon_melee, weapon_lr } = gd.heroOf(uid);
    const equipped = [weapon_melee, weapon_lr].flatMap((key) => gd.netData.weaponBag[key] ?? []);
    const rankOf = ({ type }: { type: number }): number => rows[type].quality + rows[type].firmLevel / 10;
    const best = equipped.sort((a, b) => rankOf(b) - rankOf(a))[0];
    if (!best) continue;
    const { quality, firmLevel } = rows[best.type];
    const id = ids.find(
      (one) =>
        rows[one].eMode === WEAPON_FAMILIES[weapons] &&
        rows[one].quality === quality &&
        rows[one].firmLevel === firmLevel,
    );
    if (id) gd.useGear(kind, gd.addWeapon(id, Math.max(...equipped.map(({ level }) => level))), uid);
  }
  gd.setWeapomAtkType(kind === equipType.meleeW ? weaponType.melee : weaponType.ranged);
}

/** Minimum amount of food at the start of an endless mode. The player pays for skills with food. */
const MIN_FOOD = 500;

/** Unlocks a mode, and provides fuel and an attempt for it. */
export function makeModePlayable(gd: GD, mode: GameMode): void {
  const { ad, mgr_game, netData, serverTime } = gd;
  const { challenges, endless } = modeGroups;
  const bestWaveFields = ['maxRecordNum', 'maxRecordNum2', 'maxRecordNum3'] as const;
  for (const number of CHALLENGE_NUMBERS.slice(0, Math.max(challenges.indexOf(mode), 0))) {
    netData[`gameMode${number}Dt`].maxRecordNum = SWEEP_KILLS;
  }
  bestWaveFields
    .slice(0, Math.max(endless.indexOf(mode), 0))
    .forEach((field) => (netData.gameModeEndLessDt[field] = WAVES_FOR_NEXT_ENDLESS));
  // If the player has won all unlocked hard levels, he plays the last one again.
  if (mode === enums.gameMode.hard && nextLevel(gd, mode) === null) netData.rewardHardLevelID.pop();
  netData.oil = Math.max(netData.oil, 10);
  const { attempts } = SIDE_MODES[mode]!;
  while (attempts && !attempts.left(gd)) attempts.use(gd, -1);
  if (endless.includes(mode)) netData.food = Math.max(netData.food, MIN_FOOD);
  // The simulation has no services for these calls, so they get fixed responses.
  gd.VK_sendMyselfRankDt = (_, done) => done(1);
  gd.upNewYearBossDamageDt = (_, done) => done(0);
  netData.rankModeDt.curUseNum = 0;
  netData.newYearBossTest.curUseNum = 3;
  ad.disanfang.headInfo.NianTwoStartTime = serverTime - 1000;
  Object.assign(mgr_game, { curNewYearBossHP: 1e9, curNewYearBossSelectNum: 1 });
}

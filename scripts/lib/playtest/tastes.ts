import type { GD } from '../../../src/center/GD';
import { WAVES_FOR_NEXT_ENDLESS, SIDE_MODES, SWEEP_KILLS } from '../../../src/center/sorties/sideModes';
import { CHALLENGE_NUMBERS, enums, modeGroups, type GameMode } from '../../../src/configs';

const { equipType, weaponType } = enums;

/** How somebody plays an endless night: what he and his company fight with, and which skills he is after. */
export interface Taste {
  /** The family of weapons that he brings; without one he comes as he is. */
  arm?: keyof typeof ARMS;
  /** By their numbers, the dearest first; all others he leaves. 'any' takes whatever comes. */
  likes: readonly number[] | 'any';
}

const ARMS = { club: 1, knife: 2, rifle: 3, sniper: 4, axe: 19, shotgun: 20 } as const;
const BLADES: readonly Taste['arm'][] = ['club', 'knife', 'axe'];
export const isBladed = ({ arm }: Pick<Taste, 'arm'>): boolean => BLADES.includes(arm);

/** What the skills do stands in content/zombies/endless.ts. */
const TASTES: Readonly<Record<string, Taste>> = {
  any: { likes: 'any' },
  none: { likes: [] },
  /** Deadly shots from afar. */
  sniper: { arm: 'sniper', likes: [11, 3, 2, 1, 7, 5, 4] },
  rifle: { arm: 'rifle', likes: [10, 1, 2, 3, 7, 5, 4] },
  /** Many at once. */
  shotgun: { arm: 'shotgun', likes: [12, 1, 2, 3, 7, 5, 4] },
  /** All stand close together and nobody falls. */
  wall: { likes: [5, 4, 7, 1, 2, 3] },
  /** In the middle of them, with edges that heal or kill at once. */
  axe: { arm: 'axe', likes: [5, 16, 17, 4, 6, 7, 1, 2, 3] },
  knife: { arm: 'knife', likes: [5, 15, 14, 4, 6, 7, 1, 2, 3] },
  club: { arm: 'club', likes: [5, 13, 4, 6, 7, 1, 2, 3] },
};

/** "axe-any": armed like the first, and with the second's eye for skills. */
export function tasteOf(name: string): Taste {
  const [first, last = first] = name.split('-');
  return { arm: TASTES[first].arm, likes: TASTES[last].likes };
}

/** Everybody gets the weapon of that family which is as good as his best one. */
export function armAll(gd: GD, { arm }: Taste): void {
  if (!arm) return;
  const rows = gd.mgr_table.getT_weaponConfig();
  const ids = Object.keys(rows).map(Number);
  const kind = isBladed({ arm }) ? equipType.meleeW : equipType.lrW;
  for (const uid of gd.gameTool.getHeroUids()) {
    const { weapon_melee, weapon_lr } = gd.heroOf(uid);
    const equipped = [weapon_melee, weapon_lr].flatMap((key) => gd.netData.weaponBag[key] ?? []);
    const sortOf = ({ type }: { type: number }): number => rows[type].quality + rows[type].firmLevel / 10;
    const best = equipped.sort((a, b) => sortOf(b) - sortOf(a))[0];
    if (!best) continue;
    const { quality, firmLevel } = rows[best.type];
    const id = ids.find(
      (one) => rows[one].eMode === ARMS[arm] && rows[one].quality === quality && rows[one].firmLevel === firmLevel,
    );
    if (id) gd.useGear(kind, gd.addWeapon(id, Math.max(...equipped.map(({ level }) => level))), uid);
  }
  gd.setWeapomAtkType(kind === equipType.meleeW ? weaponType.melee : weaponType.ranged);
}

/** Food that he keeps for an endless night. */
const FOOD = 500;

/** He has come so far that it is open to him, however long that may have taken. */
export function unlock(gd: GD, mode: GameMode): void {
  const { ad, mgr_game, netData, serverTime } = gd;
  const { challenges, endless } = modeGroups;
  const nights = ['maxRecordNum', 'maxRecordNum2', 'maxRecordNum3'] as const;
  for (const card of CHALLENGE_NUMBERS.slice(0, Math.max(challenges.indexOf(mode), 0))) {
    netData[`gameMode${card}Dt`].maxRecordNum = SWEEP_KILLS;
  }
  nights
    .slice(0, Math.max(endless.indexOf(mode), 0))
    .forEach((night) => (netData.gameModeEndLessDt[night] = WAVES_FOR_NEXT_ENDLESS));
  netData.oil = Math.max(netData.oil, 10);
  const { attempts } = SIDE_MODES[mode]!;
  while (attempts && !attempts.left(gd)) attempts.use(gd, -1);
  if (endless.includes(mode)) netData.food = Math.max(netData.food, FOOD);
  // Nobody else is there to fight or to judge him.
  gd.VK_sendMyselfRankDt = (_, done) => done(1);
  gd.upNewYearBossDamageDt = (_, done) => done(0);
  netData.rankModeDt.curUseNum = 0;
  netData.newYearBossTest.curUseNum = 3;
  ad.disanfang.headInfo.NianTwoStartTime = serverTime - 1000;
  Object.assign(mgr_game, { curNewYearBossHP: 1e9, curNewYearBossSelectNum: 1 });
}

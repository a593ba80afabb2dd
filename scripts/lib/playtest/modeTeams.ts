import { BRIDGE_FORMATION_ID, Formation } from '../../../src/center/actions/formation';
import { UnorderedTeam } from '../../../src/center/actions/unorderedTeam';
import type { GD } from '../../../src/center/GD';
import { whyHardLevelLocked } from '../../../src/center/sorties/levels';
import { SIDE_MODES } from '../../../src/center/sorties/sideModes';
import { enums, type GameMode } from '../../../src/configs';

const { gameMode: mode, team: teams } = enums;

/**
 * Puts the best companions into a mode's team and returns their number. If the mode uses the party, only fills its free
 * places.
 */
export function fillTeam(gd: GD, which: GameMode): number {
  const heroes = gd.gameTool.getHeroUids().slice(1);
  heroes.sort((a, b) => gd.gameTool.getHeroSortKey(b) - gd.gameTool.getHeroSortKey(a));
  if (which === mode.brokenBridge) {
    const bridgeTeam = new Formation(gd, BRIDGE_FORMATION_ID);
    const best = [0, ...heroes].slice(0, bridgeTeam.members.length);
    for (const uid of [...bridgeTeam.members]) if (!best.includes(uid)) bridgeTeam.remove(uid);
    for (const uid of best) if (!bridgeTeam.members.includes(uid)) bridgeTeam.toggle(uid);
    // The screen also lists heroes without a gun. Each of them gets the best unworn gun.
    for (const uid of bridgeTeam.members) {
      const gun = uid >= 0 && !gd.heroOf(uid).weapon_lr && gd.gameTool.findMaxSortWeapon(enums.equipType.lrW);
      if (gun) gd.useGear(enums.equipType.lrW, gun, uid);
    }
    return bridgeTeam.members.filter((uid) => uid > 0).length;
  }
  const team = new UnorderedTeam(
    gd,
    SIDE_MODES[which]!.teamId ?? (which === mode.cataclysm ? teams.cataclysm : teams.party),
  );
  const best = heroes.slice(0, team.limit);
  // The team was saved in the previous run. The player may have better heroes by now.
  if (!team.isMainLineTeam) for (const uid of [...team.members]) if (!best.includes(uid)) team.remove(uid);
  for (const uid of heroes) if (!team.members.includes(uid) && team.members.length < team.limit) team.toggle(uid);
  return team.members.length;
}

/**
 * Returns the next level with an unclaimed reward, or null if there is none. On the score ladder, returns the map for
 * the player's rank. Returns 0 for modes that choose their own level or map.
 */
export function nextLevel(gd: GD, which: GameMode): number | null {
  if (which === mode.cataclysm) {
    const next = gd.netData.gameModeCataclysmDt.curLevelId + 1;
    return next in gd.mgr_table.getT_cataclysmConfig() ? next : null;
  }
  if (which === mode.rank)
    return gd.mgr_table.get_gameRankConfig()[Math.max(gd.netData.rankModeDt.curPart, 1)].targetMap;
  if (which !== mode.hard) return 0;
  const levels = Object.keys(gd.mgr_table.getT_mapHardConfig()).map(Number);
  return (
    levels.find((level) => !gd.netData.rewardHardLevelID.includes(level) && !whyHardLevelLocked(gd, level)) ?? null
  );
}

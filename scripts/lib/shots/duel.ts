import type { GD } from '../../../src/center/GD';
import { startDuel } from '../../../src/center/sorties/duel';

/** Starts a duel between two teams of hero ids. By default, the first six heroes fight the last six. */
export function showDuel(gd: GD, own?: number[], rival?: number[]): void {
  const { gameTool } = gd;
  const roles = gameTool.getHeroUids().map((uid) => gd.heroOf(uid).id);
  const uids = gameTool.getHeroUids().filter((_, i) => roles.indexOf(roles[i]) === i);
  const [ours, theirs] = [own ?? uids.slice(0, 6), rival ?? uids.slice(-6)].map((team) => gameTool.copyTeam(team));
  // Heroes without a gun get the gear of the player's own hero.
  const { id: _, ...model } = gameTool.copyFighter(gd.heroOf(0), 0);
  for (const { pvpPlayerInfoList: team } of [ours, theirs]) {
    team.forEach((one, i) => {
      if (!one.weapon_lr[0]) team[i] = { ...model, id: one.id, curUseSkin: one.curUseSkin };
    });
  }
  const who = { userId: 7, nickname: '对手', headpic: 1, avatarFrame: 1, roleTitle: 0, rank: 3 };
  gd.netData.pvpModeDt.curUseNum = 0;
  // Accept the result without sending it to a service.
  gd.VK_sendMyselfPvPDt = (_userId, _rank, _type, _result, _showsErrors, done) => done(1);
  const started = startDuel(gd, ours, { ...who, data: theirs });
  if (!started.ok) throw new Error(started.why);
}

import { beforeEach, describe, expect, it } from 'vitest';
import { enums, type ShownBy } from '../../src/configs';
import { pre_roleHead } from '../../src/views/heroes/cells/pre_roleHead';
import { boot, type Play } from '../harness';

const { gameMode, responseGuide, tipStr } = enums;

let game: Play;
let uids: number[];
beforeEach(async () => {
  game = await boot();
  uids = [2, 3, 4, 5, 6, 7, 8].map((hero) => game.gd.addFriend(hero));
});

async function open<Name extends 'layer_roleFollow' | 'layer_roleChoose'>(
  name: Name,
  ...what: ShownBy<Name>
): Promise<void> {
  game.gd.open(name, ...what);
  await game.until(() => game.find(name), name);
  game.step(0.2);
}
const heads = (): pre_roleHead[] =>
  game.node('n_roleListContent').children.map((node) => node.getComponent(pre_roleHead)!);
/** The order in which they can be read. */
const shown = (): number[] =>
  heads()
    .sort((a, b) => b.node.y - a.node.y || a.node.x - b.node.x)
    .map(({ curRoleUId }) => curRoleUId);
function tap(uid: number): void {
  game.step(1.1);
  game.tap(heads().find(({ curRoleUId }) => curRoleUId === uid)!.node);
}

describe('a team', () => {
  it('of the main line takes three who are free, and is remembered as it was left', async () => {
    const { netData } = game.gd;
    const [first, second, third, fourth, worker, guard, fallen] = uids;
    netData.friendInfo[worker].workBuildId = 'campBuild_3';
    netData.northLines = [guard];
    netData.friendInfo[fallen].hp = 0;
    await open('layer_roleFollow', 1);
    for (const [uid, tip] of [
      [worker, tipStr.workOver],
      [guard, tipStr.defenseOver],
    ] as const) {
      tap(uid);
      await game.told(tip);
    }
    for (const uid of [fallen, 0, second, first, third]) tap(uid);
    expect(netData.followFriends).toEqual([second, first, third]);
    tap(fourth);
    await game.told(tipStr.followLimit);
    // Members stand before all others, those who are busy or gone behind them.
    expect(shown()).toEqual([0, third, second, first, fourth, guard, worker, fallen]);
    game.tap('btn_spRole1');
    expect(netData.followFriends).toEqual([first, third]);
    game.tap('layer_roleFollow/btn_close');
    expect(netData.loadfollowFriends).toEqual([first, third]);
  });

  it('for challenges is the same in all of them, takes whoever lives, and sets out', async () => {
    const { gd } = game;
    const [first, worker] = uids;
    gd.netData.friendInfo[worker].workBuildId = 'campBuild_3';
    const started: number[][] = [];
    await open('layer_roleFollow', 4, () => started.push([...gd.netData.gameMode3Dt.loadfollowList]));
    for (const uid of [first, worker]) tap(uid);
    tap(first);
    game.tap('layer_roleFollow/btn_ok');
    expect(started).toEqual([[worker]]);
    expect(gd.netData.gameModeEndLessDt.followList).toEqual([worker]);
    expect(gd.teamOf(gameMode.rank)!.followList).toEqual([]);
    expect(game.find('layer_roleFollow')).toBeNull();
  });

  it('shows a new player whom to take', async () => {
    const { mgr_game, netData } = game.gd;
    netData.followFriends = [uids[6]];
    mgr_game.inResponseGuide(responseGuide.toFollow);
    await open('layer_roleFollow', 1);
    expect(mgr_game.curResponseGuideIndex).toBe(responseGuide.toFollow2);
    const free = heads().find(({ curRoleUId }) => curRoleUId === uids[5])!;
    expect(mgr_game.guideMaskPos[responseGuide.toFollow2]).toEqual(game.spot(free.node));
    tap(uids[5]);
    expect(netData.responseGuides).toContain(responseGuide.toFollow2);
  });
});

describe('picking a hero', () => {
  it('for his gear tells the other screen only of somebody else', async () => {
    const { gd } = game;
    const heard: number[] = [];
    gd.mgr_game.setCurEquipRole(0);
    gd.mgr_event.on('onResetRoleEquipInfo', (what) => void heard.push(what), heard);
    await open('layer_roleChoose', 1);
    tap(0);
    game.tap('layer_roleChoose/btn_close');
    expect(heard).toEqual([]);
    await open('layer_roleChoose', 1);
    tap(uids[2]);
    expect([heard, gd.mgr_game.curEquipRole]).toEqual([[enums.showEquipRoleType.role], uids[2]]);
    expect(game.find('layer_roleChoose')).toBeNull();
  });

  it('for a workshop takes nobody who is busy, and lets the last worker go', async () => {
    const { friendInfo } = game.gd.netData;
    const [worker, follower, free] = uids;
    game.gd.netData.followFriends = [follower];
    game.gd.setFriendWork(worker, 'campBuild_4');
    await open('layer_roleChoose', 2, 'campBuild_4');
    tap(follower);
    await game.told(tipStr.followOver);
    tap(free);
    expect([worker, follower, free].map((uid) => friendInfo[uid].workBuildId)).toEqual([null, null, 'campBuild_4']);
  });
});

/*
 * Checks how teams and formations are chosen, by tapping heads in a list and places on the screen
 * of a headless game. Each test prepares the saved data first, because the screens fill their
 * lists from it when they open, and then compares the team's list with the taps. Teams exist in
 * two forms, the one being edited (followList, followFriends) and the saved one (loadfollowList,
 * loadfollowFriends). In the lists of heroes, 0 is the player's own hero, and -1 marks a free
 * place of a formation.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { DUELS_FORMATION_ID, NEWCOMERS_FORMATION_ID } from '../../src/center/actions/formation';
import { duelAdvice } from '../../src/center/sorties/duelAdvice';
import { enums, type ShowArgs } from '../../src/configs';
import { pre_roleHead } from '../../src/views/heroes/cells/pre_roleHead';
import { boot, type TestGame } from '../../headless/harness';

const { gameMode, heroPick, responseGuide, team, tipStr } = enums;

let game: TestGame;
let uids: number[];
beforeEach(async () => {
  game = await boot();
  // The ids are in the order of the heroes 2 to 8. Tests give them roles by destructuring, so the
  // position in this array decides which hero gets which role.
  uids = [2, 3, 4, 5, 6, 7, 8].map((hero) => game.gd.addFriend(hero));
});

/**
 * Opens a screen and returns once it can be used. The type parameter ties the further arguments to
 * the screen's name. The wait is needed because the screen isn't necessarily there when gd.open
 * returns.
 */
async function open<Name extends 'layer_roleFollow' | 'layer_roleChoose' | 'layer_brokenBrigdeDef'>(
  name: Name,
  ...what: ShowArgs<Name>
): Promise<void> {
  game.gd.open(name, ...what);
  await game.until(() => game.find(name), name);
  game.step(0.2);
}
/**
 * Reads the cells anew on each call, so the result follows a list that has been rebuilt or sorted
 * since the last tap.
 */
const heads = (): pre_roleHead[] =>
  game.node('n_roleListContent').children.map((node) => node.getComponent(pre_roleHead)!);
/** Returns the ids of the heroes in the order of the list, row by row. */
const shownOrder = (): number[] =>
  heads()
    .sort((a, b) => b.node.y - a.node.y || a.node.x - b.node.x)
    .map(({ curRoleUId }) => curRoleUId);
/**
 * Taps the head of a hero in the list that is open. The clock first moves on by 1.1 seconds, so
 * two taps in a row are never closer than that. An id without a head in the list makes the test
 * fail here.
 */
function tap(uid: number): void {
  game.step(1.1);
  game.tap(heads().find(({ curRoleUId }) => curRoleUId === uid)!.node);
}

describe('a team', () => {
  it('for the main line holds up to three available companions, and is remembered', async () => {
    const { netData } = game.gd;
    const [first, second, third, fourth, worker, guard, fallen] = uids;
    netData.friendInfo[worker].workBuildId = 'campBuild_3';
    netData.northLines = [guard];
    netData.friendInfo[fallen].hp = 0;
    await open('layer_roleFollow', team.party);
    for (const [uid, tip] of [
      [worker, tipStr.workOver],
      [guard, tipStr.defenseOver],
    ] as const) {
      tap(uid);
      await game.waitForText(tip);
    }
    // Of these five taps only three count: the dead companion and the player's own hero add
    // nothing. The team keeps the order of the taps, not the order of the list.
    for (const uid of [fallen, 0, second, first, third]) tap(uid);
    expect(netData.followFriends).toEqual([second, first, third]);
    tap(fourth);
    await game.waitForText(tipStr.followLimit);
    // The list starts with members of the team, and ends with busy and dead companions.
    expect(shownOrder()).toEqual([0, third, second, first, fourth, guard, worker, fallen]);
    // Place 1 shows the first companion, because place 0 isn't part of followFriends. With
    // [second, first, third], this tap therefore removes second.
    game.tap('btn_spRole1');
    expect(netData.followFriends).toEqual([first, third]);
    game.tap('layer_roleFollow/btn_close');
    expect(netData.loadfollowFriends).toEqual([first, third]);
  });

  it('for challenges can include busy companions, and is also used in endless defence', async () => {
    const { gd } = game;
    const [first, worker] = uids;
    gd.netData.friendInfo[worker].workBuildId = 'campBuild_3';
    const started: number[][] = [];
    // The callback copies the saved list at the moment of the start, which proves that the team is
    // already saved when the callback runs.
    await open('layer_roleFollow', team.challenge, () => started.push([...gd.netData.gameMode3Dt.loadfollowList]));
    for (const uid of [first, worker]) tap(uid);
    // A second tap on the same head takes the hero out again, so [first, worker] becomes [worker].
    tap(first);
    game.tap('layer_roleFollow/btn_ok');
    expect(started).toEqual([[worker]]);
    // Endless defence shares this team, whereas the team for the rank mode stays empty.
    expect(gd.netData.gameModeEndLessDt.followList).toEqual([worker]);
    expect(gd.teamOf(gameMode.rank)!.followList).toEqual([]);
    expect(game.find('layer_roleFollow')).toBeNull();
  });

  it('for a mode is the same as for the main line until the player changes it', async () => {
    const { netData } = game.gd;
    const [first, second, third] = uids;
    netData.followFriends = [first, second];
    await open('layer_roleFollow', team.bossTest);
    // The mode has no team of its own yet, so opening the screen fills it from the main line.
    expect(netData.bossTestDt.followList).toEqual([first, second]);
    for (const uid of [first, third]) tap(uid);
    game.tap('layer_roleFollow/btn_close');
    // The taps turned [first, second] into [second] and then into [second, third]. Opening the
    // screen again must not fill the team from the main line a second time.
    await open('layer_roleFollow', team.bossTest);
    expect(netData.bossTestDt.followList).toEqual([second, third]);
    expect(netData.followFriends).toEqual([first, second]);
  });

  it('has a tutorial that shows which companion to choose', async () => {
    const { mgr_game, netData } = game.gd;
    // This companion is already in the team, so the tutorial has to point to another one.
    netData.followFriends = [uids[6]];
    mgr_game.inResponseGuide(responseGuide.toFollow);
    await open('layer_roleFollow', team.party);
    expect(mgr_game.curResponseGuideIndex).toBe(responseGuide.toFollow2);
    const free = heads().find(({ curRoleUId }) => curRoleUId === uids[5])!;
    // The tutorial's mask must lie exactly on the cell that has to be tapped, wherever the sorted
    // list puts it.
    expect(mgr_game.guideMaskPos[responseGuide.toFollow2]).toEqual(game.screenPosition(free.node));
    tap(uids[5]);
    expect(netData.responseGuides).toContain(responseGuide.toFollow2);
  });
});

describe('picking a hero', () => {
  it('for the gear screen notifies that screen only if the hero changes', async () => {
    const { gd } = game;
    const heard: number[] = [];
    gd.mgr_game.setCurEquipRole(0);
    gd.mgr_event.on('onResetRoleEquipInfo', (what) => void heard.push(what), heard);
    await open('layer_roleChoose', heroPick.gear);
    // Hero 0 is already the current one, so this choice must not send the event.
    tap(0);
    game.tap('layer_roleChoose/btn_close');
    expect(heard).toEqual([]);
    await open('layer_roleChoose', heroPick.gear);
    tap(uids[2]);
    expect([heard, gd.mgr_game.curEquipRole]).toEqual([[enums.showEquipRoleType.role], uids[2]]);
    expect(game.find('layer_roleChoose')).toBeNull();
  });

  it('for a workshop excludes busy companions, and replaces the previous worker', async () => {
    const { friendInfo } = game.gd.netData;
    const [worker, follower, free] = uids;
    game.gd.netData.followFriends = [follower];
    // The workshop starts with a worker, whose workBuildId must become null when another hero
    // takes the job.
    game.gd.setFriendWork(worker, 'campBuild_4');
    await open('layer_roleChoose', heroPick.work, 'campBuild_4');
    tap(follower);
    await game.waitForText(tipStr.followOver);
    tap(free);
    expect([worker, follower, free].map((uid) => friendInfo[uid].workBuildId)).toEqual([null, null, 'campBuild_4']);
  });
});

describe('the six places of a formation', () => {
  const { pvp, newPlayerPvp } = gameMode;

  it('at the bridge are filled from the first free one, without moving anyone else', async () => {
    const { netData } = game.gd;
    const { brokenBridge, friendInfo } = netData;
    const [first, second, third, fourth, fifth, sixth, fallen] = uids;
    friendInfo[fallen].hp = 0;
    // The party contains a dead companion on purpose: third must follow the player's hero
    // directly, and fallen must be left out. The player and six living companions are seven
    // candidates for six places, so no place stays free.
    netData.followFriends = [third, fallen];
    await open('layer_brokenBrigdeDef');
    // At first, the formation contains the party of the main line and the best other heroes.
    expect(brokenBridge.followList.slice(0, 2)).toEqual([0, third]);
    expect(brokenBridge.followList).not.toContain(-1);
    expect(brokenBridge.followList).not.toContain(fallen);
    // The loop runs over a copy, because each tap changes the list. Afterwards all six places are
    // free.
    for (const uid of [...brokenBridge.followList]) tap(uid);
    // The dead hero is ignored, which gives [0, first, second, third, fourth, fifth] and leaves no
    // place for sixth.
    for (const uid of [0, first, second, third, fallen, fourth, fifth]) tap(uid);
    tap(sixth);
    await game.waitForText(tipStr.followLimit);
    // The two removals free places 2 and 0, by a tap on the head and by a tap on the place. Then
    // sixth takes place 0, the first free one, while place 2 stays at -1 and the others keep their
    // places.
    tap(second);
    game.tap('btn_spRole0');
    tap(sixth);
    expect(brokenBridge.followList).toEqual([sixth, first, -1, third, fourth, fifth]);
    expect(game.node('btn_spRole2').active).toBe(false);
    game.tap('layer_brokenBrigdeDef/btn_close');
    expect(brokenBridge.loadfollowList).toEqual(brokenBridge.followList);
  });

  it('show dead members lying down in a trial, but standing in the arena, where they can fight', async () => {
    const { netData } = game.gd;
    const [fallen, other] = uids;
    netData.friendInfo[fallen].hp = 0;
    // A figure that lies down is recognised by an angle other than 0. Only places 1 and 2 matter,
    // since the companions of both screens stand there.
    const lying = (): boolean[] => [1, 2].map((place) => game.node(`btn_spRole${place}`).angle !== 0);
    netData.bossTestDt.followList = [fallen, other];
    await open('layer_roleFollow', team.bossTest);
    expect(lying()).toEqual([true, false]);
    // These taps empty the team and then put the living hero into place 1, where the dead one was
    // lying. The figure's angle has to be reset for the new member.
    tap(other);
    game.tap('btn_spRole1');
    tap(other);
    expect(lying()).toEqual([false, false]);
    game.tap('layer_roleFollow/btn_close');
    // A formation lists the player's hero too, so the index in this list is the number of the
    // place.
    netData.pvpModeDt.followList = [0, fallen, other, -1, -1, -1];
    await open('layer_brokenBrigdeDef', DUELS_FORMATION_ID);
    expect(lying()).toEqual([false, false]);
  });

  it('at the bridge are filled with armed heroes first, and the screen names members without a gun', async () => {
    const { gd } = game;
    const { brokenBridge, friendInfo, weaponBag } = gd.netData;
    for (const uid of uids) friendInfo[uid].weapon_lr = 0;
    gd.netData.playerInfo.weapon_lr = 1;
    // Four companions and the player have a gun. Together they fill five places, so one unarmed
    // hero must take the last one. The text below names uids[0], the member of the party.
    const armed = uids.slice(-4);
    for (const uid of armed) friendInfo[uid].weapon_lr = Number(Object.keys(weaponBag)[0] ?? 1);
    gd.netData.followFriends = [uids[0]];
    await open('layer_brokenBrigdeDef');
    // Both lists are sorted, because the order among the armed heroes isn't part of this rule.
    expect([...brokenBridge.followList.slice(1, 5)].sort()).toEqual([...armed].sort());
    const { name } = gd.mgr_table.getT_roleConfig()[friendInfo[uids[0]].id];
    expect(game.text('lbl_upload')).toBe(`${name}没有枪，在桥上够不着丧尸`);
  });

  it('in the arena are filled with the strongest heroes first, starting at the front', async () => {
    const { netData } = game.gd;
    const [weakest, strong, third, second, ...others] = uids;
    // The levels are 60, 51, 42, 33, 24 and 15. With the player's hero at 20, the last of the
    // others doesn't get one of the six places. Weakest keeps its starting level, and being in the
    // party doesn't help it.
    [strong, second, third, ...others].forEach((uid, i) => (netData.friendInfo[uid].level = 60 - 9 * i));
    netData.playerInfo.level = 20;
    netData.followFriends = [weakest];
    await open('layer_brokenBrigdeDef', DUELS_FORMATION_ID);
    const { followList } = netData.pvpModeDt;
    expect(followList.slice(0, 3)).toEqual([strong, second, third]);
    expect(followList).toContain(0);
    expect(followList).not.toContain(weakest);
  });

  it('in the arena show which heroes have no gun, and so does the advice after a defeat', async () => {
    const { gd } = game;
    const { pvpModeDt, playerInfo, friendInfo, weaponBag } = gd.netData;
    weaponBag[77] = { type: 12, level: 1 } as never;
    playerInfo.weapon_lr = 77;
    pvpModeDt.followList = [0, uids[0], -1, -1, uids[1], -1];
    friendInfo[uids[0]].weapon_lr = friendInfo[uids[1]].weapon_lr = 0;
    await open('layer_brokenBrigdeDef', DUELS_FORMATION_ID);
    // Places 1 and 4 hold heroes without a gun. The free places show no label, and the player's
    // hero carries weapon 77.
    expect([0, 1, 2, 3, 4, 5].filter((i) => game.node(`lbl_noGun${i}`).active)).toEqual([1, 4]);
    // The front is on the right: places 0 and 1 have a larger x than place 4.
    const xs = [0, 1, 4].map((i) => game.node(`btn_spRole${i}`).x);
    expect(Math.min(xs[0], xs[1])).toBeGreaterThan(xs[2]);

    const { gameTool } = gd;
    // Fills the upload data from the current state and returns a copy, so later calls can't change
    // what was kept as uploaded.
    const sent = (): typeof gameTool.pvpOwnInfo => (gameTool.initPvPDate(), structuredClone(gameTool.pvpUpLoadInfo));
    gameTool.pvpOwnInfo = sent();
    expect(duelAdvice(gd)).toContain('没有枪');
    pvpModeDt.followList = [0, -1, -1, -1, -1, -1];
    gameTool.pvpOwnInfo = sent();
    expect(duelAdvice(gd)).toBe('');
    playerInfo.level += 3;
    // The result is dropped on purpose. This call only brings the current data up to date, while
    // pvpOwnInfo keeps the old level, and the difference leads to the advice to upload again.
    sent();
    expect(duelAdvice(gd)).toContain('重新上传');
  });

  it.each([
    ['arena', DUELS_FORMATION_ID, pvp, 'upLoadPvPDt'],
    ['newcomers’ ladder', NEWCOMERS_FORMATION_ID, newPlayerPvp, 'upLoadNewPvPDt'],
  ] as const)(
    'in the %s are saved as they were uploaded, without later changes',
    async (_, formationId, mode, uploadMethod) => {
      const { gd } = game;
      const [first, second] = uids;
      const answers: ((code: number) => void)[] = [];
      // Replaces the upload with a function that only keeps the callback, its last argument. The
      // test can then decide when an answer arrives and with which code: 1 accepts the formation,
      // and 2 rejects it.
      Object.assign(gd, { [uploadMethod]: (...args: unknown[]) => answers.push(args.at(-1) as (typeof answers)[0]) });
      const ladder = gd.teamOf(mode)! as typeof gd.netData.pvpModeDt;
      let doneCount = 0;
      const upload = (): void => {
        game.step(1.1);
        game.tap('btn_upLoad');
      };
      await open('layer_brokenBrigdeDef', formationId, () => doneCount++);
      for (const uid of [...ladder.followList]) tap(uid);
      // The own hero is missing, so this upload must stop before the request. That is why
      // answers[0] belongs to the next upload.
      tap(first);
      upload();
      await game.waitForText(tipStr.playerNotUp);
      tap(0);
      upload();
      // While an upload waits for its answer, the screen refuses to close. After the rejection,
      // nothing is saved or counted.
      game.tap('layer_brokenBrigdeDef/btn_close');
      expect(game.find('layer_brokenBrigdeDef')).not.toBeNull();
      answers[0](2);
      expect([ladder.loadfollowList[0], ladder.everyDayUpLoadNum, doneCount]).toEqual([-1, 0, 0]);

      upload();
      // If there is no answer, the player can close the pop-up after three seconds. Changes that he makes after the
      // upload aren't saved.
      game.step(3.1);
      tap(second);
      // Closing discards the edits and returns to the saved formation, which is still empty.
      game.tap('layer_brokenBrigdeDef/btn_close');
      expect(ladder.followList).toEqual([-1, -1, -1, -1, -1, -1]);
      // The late answer must save the formation as it was sent, with first in place 0 and the
      // player's hero in place 1. The tap on second in between must not show up.
      answers[1](1);
      const sent = [first, 0, -1, -1, -1, -1];
      expect([ladder.followList, ladder.loadfollowList, ladder.everyDayUpLoadNum]).toEqual([sent, sent, 1]);

      // At 10 uploads no request is made, and at 9 one more is allowed. So there are three answers
      // in all, and the accepted one closes the screen by itself.
      ladder.everyDayUpLoadNum = 10;
      game.step(0.2);
      await open('layer_brokenBrigdeDef', formationId, () => doneCount++);
      upload();
      await game.waitForText('每日上传次数到达上限！');
      ladder.everyDayUpLoadNum = 9;
      upload();
      answers[2](1);
      game.step(0.1);
      expect([answers.length, doneCount, game.find('layer_brokenBrigdeDef')]).toEqual([3, 1, null]);
    },
  );
});

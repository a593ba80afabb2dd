/*
 * Edits one formation of heroes and then confirms or uploads it. Taps on a hero in the list or on
 * a place in the stage change the shared `team`, and each accepted change redraws both the list
 * and the places from its members. `show` picks the formation and should run before `start`, which
 * reads it once to set up the labels, the buttons and the sort order. Formations for the ladder
 * are uploaded and the popup closes only on success, while the others are confirmed locally.
 */
import { BRIDGE_FORMATION_ID, Formation, UPLOADS_PER_DAY } from '../../center/actions/formation';
import { nameList } from '../../center/sorties/duelAdvice';
import { enums } from '../../configs';
import { Label, ScrollView } from '../../engine';
import { callResult } from '../../libs/network/http';
import { button, label, list, popup, section } from '../../ui';
import type { pre_roleHead } from '../heroes/cells/pre_roleHead';
import { HeroList } from '../heroes/heroList';
import { TeamStage, teamStage } from '../heroes/teamStage';
import { BaseView } from '../host/baseView';
import { RequestGuard } from '../host/requestGuard';
import { showFailure } from '../shop/showFailure';

const { roleHeadType } = enums;

/**
 * Assigns heroes to six fixed positions, either in the team at the bridge or in the team that defends the player's
 * rank.
 */
export class layer_brokenBrigdeDef extends BaseView {
  /**
   * Both buttons lie at the same spot, so exactly one may be active. `lbl_upload` is shared as
   * well: it holds the upload count for the ladder and the gun warning otherwise.
   */
  static readonly prefab = popup({ name: 'layer_brokenBrigdeDef', w: 688, h: 1010, title: '防守阵容' }, [
    ...teamStage(275, true),
    section('lbl_list', '人物列表', { y: 127 }),
    list('n_roleList', { w: 648, h: 404, y: -100, columns: 5, gapY: 34, pad: 10, content: 'n_roleListContent' }),
    label('lbl_upload', '', { y: -334, w: 600 }),
    button('btn_ok', '确定', { size: 'large', y: -420 }),
    button('btn_upLoad', '上传阵容', { size: 'large', y: -420 }),
  ]);

  private readonly stage = new TeamStage(this, (slot) => this.remove(slot));
  private readonly heads = new HeroList(this, this.find('n_roleList', ScrollView), {
    fillCell: (cell) => this.fillCell(cell),
    onTap: (cell) => this.choose(cell),
  });
  private team = new Formation(this.gd, BRIDGE_FORMATION_ID);
  private onDone: (() => void) | undefined;
  /**
   * Uploading and closing both go through this guard, so that the popup isn't closed by hand in
   * the middle of an upload.
   */
  private readonly requests = new RequestGuard(this);

  override onLoad(): void {
    this.bindBtn(this.find('btn_ok'), this.btn_ok_cb);
    this.bindBtn(this.find('btn_upLoad'), this.btn_upLoad_cb);
    this.bindBtn(this.find('btn_close'), this.btn_close_cb, undefined, { silent: true });
  }

  /**
   * `formationId`: 1 is the bridge, 2 the arena, 3 the newcomers' ladder. `onDone` is called when the team has been
   * confirmed or uploaded.
   */
  show(formationId = BRIDGE_FORMATION_ID, onDone?: () => void): void {
    // Replaces the default bridge formation. The callbacks of `stage` and `heads` read `this.team`
    // when they run, so they see the new object.
    this.team = new Formation(this.gd, formationId);
    this.onDone = onDone;
  }

  override start(): void {
    const { team, gd } = this;
    // Has to come before the list and the places are shown, because both are drawn from the
    // members.
    team.fillIfEmpty();
    this.stage.useTwoRows();
    if (team.isForLadder) this.stage.letFallenFight();
    this.find('btn_ok').active = !team.isForLadder;
    this.find('btn_upLoad').active = team.isForLadder;
    if (team.isForLadder) this.find('lbl_upload', Label).text = `今日上传次数：${team.uploads}/${UPLOADS_PER_DAY}`;
    this.heads.show(gd.gameTool.getHeroUids(), (uid) => team.sortKeyOf(uid));
    this.showPlaces();
  }

  private fillCell(cell: pre_roleHead): void {
    const { curRoleUId: uid, curIconType } = cell;
    // The test for a positive uid keeps a cell without a hero from counting as dead.
    const isDead = uid > 0 && curIconType === roleHeadType.death;
    // Mark only dead heroes, because it doesn't matter here what the others are doing.
    cell.isShowSz(2);
    cell.isShowHp();
    cell.isShowGou(this.team.members.includes(uid));
    this.setBtnCanClick(cell.node, !isDead, isDead);
  }

  private showPlaces(): void {
    // A negative uid marks a free place. It is mapped to `undefined` instead of being filtered
    // out, so [12, -1, 30] becomes [12, undefined, 30] and the third hero keeps slot 2. `remove`
    // relies on this match between slots and member indexes.
    this.stage.show(this.team.members.map((uid) => (uid < 0 ? undefined : uid)));
    if (!this.team.isForLadder) this.find('lbl_upload', Label).text = this.noGunWarning();
  }

  private noGunWarning(): string {
    const { gd, team } = this;
    const heroes = gd.mgr_table.getT_roleConfig();
    // The members still include the negative uids of free places here, so `isUseless` is what
    // keeps those from the hero lookup.
    const names = team.members.filter((uid) => team.isUseless(uid)).map((uid) => heroes[gd.heroOf(uid).id].name);
    return names.length ? `${nameList(names)}没有枪，在桥上够不着丧尸` : '';
  }

  private choose({ curRoleUId }: pre_roleHead): void {
    const result = this.team.toggle(curRoleUId);
    if (result.ok) this.onTeamChange();
    else showFailure(this, result);
  }
  private remove(slot: number): void {
    // The stage reports a slot, but the formation removes by uid, hence the lookup.
    this.team.remove(this.team.members[slot]);
    this.onTeamChange();
  }
  private onTeamChange(): void {
    this.heads.refillAll();
    this.showPlaces();
  }

  private btn_ok_cb(): void {
    // Editing is finished before `onDone`, so the caller finds the team in its final state.
    this.team.finishEditing();
    this.onDone?.();
    this.closeSelf();
  }

  private btn_upLoad_cb(): void {
    const { requests, team } = this;
    // `answered` wraps the handling of the result, which ties the upload's callback to the request
    // that the guard is tracking.
    requests.ifFree(() => requests.ask((answered) => team.upload((result) => answered(() => this.onUploaded(result)))));
  }
  private onUploaded(result: number): void {
    // A missing answer gets a tip and then leaves at the next line. Any result but success keeps
    // the popup open with the team as it is, so the player can try again.
    if (result === callResult.noAnswer) this.showTip(enums.tipStr.checkNetwork);
    if (result !== callResult.success) return;
    this.onDone?.();
    this.closeSelf();
  }

  private btn_close_cb(): void {
    this.requests.ifFree(() => {
      // Closing finishes the editing just as confirming does, but `onDone` isn't called.
      this.team.finishEditing();
      this.closeSelf();
    });
  }
}

/*
 * Opens a list of heroes in which one tap picks a worker for a workshop or the current hero for
 * equipment. `show` stores what the pick is for and has to run before `start`, which finds the
 * present hero and fills the list. A successful tap applies the choice and closes the pop-up
 * straight away. On closing, the chosen hero is compared with the one at opening, and an event
 * goes out if they differ.
 */
import { sendToWork } from '../../center/actions/heroes';
import { defines, enums, type EnumValue } from '../../configs';
import { ScrollView } from '../../engine';
import { CELL, fitPopup, list, node, emptyState, popup } from '../../ui';
import { BaseView } from '../host/baseView';
import { showFailure } from '../shop/showFailure';
import type { pre_roleHead } from './cells/pre_roleHead';
import { HeroList } from './heroList';

const { heroPick, roleHeadType, showEquipRoleType } = enums;

const COLUMNS = 5;
const GAP = 16;
const PAD = 10;
/** Minimum and maximum number of visible rows. */
const ROWS = { min: 2, max: 5 };
/**
 * There is one gap less than there are rows: two rows take 20 + 2 * (CELL + 16) - 16 = 2 * CELL +
 * 36.
 */
const heightOf = (rows: number): number => 2 * PAD + rows * (CELL + GAP) - GAP;

/** Lets the player pick a hero for the screen below. If the choice changes, that screen receives an event. */
export class layer_roleChoose extends BaseView {
  static readonly prefab = popup(
    { name: 'layer_roleChoose', w: 688, h: 780, title: '人物列表', dimmerName: 'nodeTouchLimit' },
    [
      node('n_body', { h: heightOf(ROWS.max) }, [
        list('n_roleList', {
          w: 648,
          h: heightOf(ROWS.max),
          columns: COLUMNS,
          gapY: GAP,
          pad: PAD,
          content: 'n_roleListContent',
        }),
        emptyState('n_nothing', '还没有伙伴，先去招募吧', { active: false, h: 0 }),
      ]),
    ],
  );

  private readonly heads = new HeroList(this, this.find('n_roleList', ScrollView), {
    fillCell: (cell) => this.fillCell(cell),
    onTap: (cell) => this.chooseCurRole_cb(cell),
  });

  private curRoleChooseType: EnumValue<'heroPick'> = heroPick.gear;
  /** Uid of the workshop that needs a worker. */
  private curBuildUId = '';
  /** Uid of the hero who was selected when the list opened; 0 if the workshop had no worker. */
  private initChooseRoleId = 0;
  private curChooseRoleUID = 0;

  override onLoad(): void {
    this.bindBtn(this.find('btn_close'), this.btn_close_cb, undefined, { silent: true });
  }

  show(pick: EnumValue<'heroPick'>, building = ''): void {
    this.curRoleChooseType = pick;
    this.curBuildUId = building;
  }

  private get isForWork(): boolean {
    return this.curRoleChooseType === heroPick.work;
  }

  override start(): void {
    const { gd, isForWork } = this;
    const uids = gd.gameTool.getHeroUids();
    // `uid &&` skips the player's own hero, whose uid is 0. That leaves 0 free to mean that nobody
    // works here.
    const worker = uids.find((uid) => uid && gd.heroOf(uid).workBuildId === this.curBuildUId);
    this.initChooseRoleId = this.curChooseRoleUID = isForWork ? (worker ?? 0) : gd.mgr_game.curEquipRole;
    this.find('n_nothing').active = isForWork && uids.length === 1;
    // The player's own hero comes first in `uids` and isn't offered as a worker, so `slice(1)`
    // relies on that order.
    const shown = isForWork ? uids.slice(1) : uids;
    // Eleven heroes need ceil(11 / 5) = 3 rows. `fitRows` raises 0 rows to 2 and lowers 6 to 5.
    this.fitRows(Math.ceil(shown.length / COLUMNS));
    this.heads.show(shown, (uid) => this.rankOf(uid));
  }

  /** Adjusts the height of the pop-up to the number of rows. */
  private fitRows(rows: number): void {
    const body = this.find('n_body');
    const { node, view } = this.find('n_roleList', ScrollView);
    body.height = node.height = view.height = heightOf(Math.min(Math.max(rows, ROWS.min), ROWS.max));
    node.y = body.height / 2;
    fitPopup(this.node, body);
  }

  private rankOf(uid: number): number {
    const { gameTool } = this.gd;
    const rank = gameTool.getHeroSortKey(uid);
    // Favourites keep their rank even when busy or dead. In a choice of workers, other heroes who
    // aren't free have theirs divided: by entry 2 if dead, by entry 0 in the remaining states.
    if (gameTool.isFavouriteHero(uid)) return rank;
    const state = gameTool.getHeroState(uid);
    if (!this.isForWork || state === roleHeadType.normal) return rank;
    return rank / defines.roleSubSortNum[state === roleHeadType.death ? 2 : 0];
  }

  /**
   * Runs after `cell.show`, so `curIconType` is up to date. Dead heroes are blocked for work only;
   * for equipment they can still be picked.
   */
  private fillCell(cell: pre_roleHead): void {
    const { curRoleUId: uid, curIconType, node } = cell;
    const isDead = this.isForWork && curIconType === roleHeadType.death;
    if (this.isForWork) cell.isShowSz();
    else cell.setSelected(uid === this.curChooseRoleUID);
    if (this.curRoleChooseType === heroPick.gear)
      cell.isShowRed(this.gd.mgr_game.isCanUpLevelEquipRoleList.includes(uid));
    this.setBtnCanClick(node, !isDead, isDead);
  }

  private chooseCurRole_cb({ curRoleUId: uid }: pre_roleHead): void {
    const { gd, isForWork } = this;
    if (uid === this.curChooseRoleUID) return;
    const result = isForWork && sendToWork(gd, uid, this.curBuildUId);
    // A failure leaves the choice as it was and the pop-up open, so the player can pick someone
    // else. For equipment, `result` is false and this is skipped.
    if (result && !result.ok) {
      showFailure(this, result);
      return;
    }
    if (!isForWork) gd.mgr_game.setCurEquipRole(uid);
    // Must be set before closing, as `btn_close_cb` compares it with the hero at opening.
    this.curChooseRoleUID = uid;
    this.btn_close_cb();
  }

  private btn_close_cb(): void {
    if (this.curChooseRoleUID !== this.initChooseRoleId) this.emitChoice();
    this.closeSelf();
  }

  private emitChoice(): void {
    if (this.isForWork) this.emit('onResetRoleBuildWork', this.curBuildUId);
    else if (this.curRoleChooseType === heroPick.gear) this.emit('onResetRoleEquipInfo', showEquipRoleType.role);
    else this.emit('onResetRoleSlugInfo', showEquipRoleType.role);
  }
}

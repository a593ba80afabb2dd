/*
 * Shows one selected hero with health and healing cost, above a list of portraits for choosing
 * another. Choosing, healing and a change in the food supply all lead to a fresh calculation of
 * the two costs, from which the look of the buttons follows. The healing itself is done by the
 * camp actions, and the view redraws the affected portraits afterwards. The view also leads the
 * player through a short tutorial, whose steps are started and finished by the button handlers.
 */
import { hurtForTutorial, toggleAutoHeal, healEverybody, healHero } from '../../center/actions/camp';
import { enums } from '../../configs';
import { component, Label, Layout, ProgressBar, ScrollView } from '../../engine';
import { getPreciseNumString } from '../../libs/tool/values';
import {
  bar,
  button,
  CELL,
  BAR_COLOR,
  fitPopup,
  image,
  label,
  list,
  node,
  popup,
  section,
  setAvailableLook,
  checkbox,
  well,
} from '../../ui';
import type { pre_roleHead } from '../heroes/cells/pre_roleHead';
import { HeroFigure, heroFigure } from '../heroes/heroFigure';
import { HeroList } from '../heroes/heroList';
import { BaseView } from '../host/baseView';
import { itemCost, pre_itemCost } from '../rewards/pre_itemCost';
import { showFailure } from '../shop/showFailure';

const { responseGuide, topValueType } = enums;
/**
 * Steps of the tutorial in the order in which they occur here: opening the clinic, healing a hero,
 * switching on automatic healing, and closing. The third is skipped if automatic healing is
 * already on.
 */
const { addHp, addHp2, autoTreat, getTaskReward } = responseGuide;

/** Mode of `isShowSz` that marks only dead heroes. */
const DEAD_ONLY = 2;
/** Portraits per row, and visible rows. The last row is cut off to show that the list can be scrolled. */
const COLUMNS = 5;
/**
 * A fraction on purpose: it goes straight into the height calculated by `fitRows`.
 */
const ROWS = 2.3;
const GAP = 30;
const PAD = 16;
const FOOD = ['img_item', 'img/item/img_item_1'] as const;

/**
 * The clinic. Food heals one hero or all of them. The clinic can also heal all heroes automatically when the party
 * returns to the camp, and after a night.
 */
export class layer_clinic extends BaseView {
  static readonly prefab = popup({ name: 'layer_clinic', w: 690, h: 1010, title: '医务室' }, [
    node(
      'n_body',
      { w: 654 },
      [
        node('n_patient', { w: 654, h: 220 }, [
          well('n_ward', { x: -204, w: 230, h: 220 }),
          heroFigure('sp_role', { x: -204, y: -92, scale: 0.88 }),
          label('lbl_hp', '当前血量:', { x: -66, y: 78, align: 'left' }),
          bar('n_hp', { x: 118, y: 34, w: 368, h: 38, color: BAR_COLOR.hp, label: 'lbl_hpNum' }),
          checkbox('btn_isAuto', '回营自动治疗', { x: -42, y: -28 }),
          label('lbl_tip', 'tip: 每1个食物治疗1%血量！', { style: 'note', x: -66, y: -84, w: 370, align: 'left' }),
        ]),
        section('lbl_list', '人物列表'),
        well('n_ground', { w: 654, h: 0 }, [
          list('n_roleList', { w: 648, columns: COLUMNS, gapY: GAP, pad: PAD, content: 'n_roleListContent' }),
        ]),
        node('n_treatment', { w: 654, h: 156 }, [
          itemCost('n_cost', { x: -160, y: 50, icon: FOOD }),
          itemCost('n_allCost', { x: 160, y: 50, icon: FOOD }),
          image('btn_food', 'more', { y: 50, w: 48, h: 48, active: false }),
          button('btn_treat', '治疗', { x: -160, y: -34, w: 260 }),
          button('btn_treatAll', '治疗全部', { x: 160, y: -34, w: 260 }),
        ]),
      ],
      [component(Layout, { type: 'column', spacingY: 14 })],
    ),
  ]);

  /**
   * The list creates and reuses the cells, while the selection is kept in this view. That is why
   * `fillCell` has to set the selection mark each time.
   */
  private readonly heads = new HeroList(this, this.find('n_roleList', ScrollView), {
    fillCell: (cell) => this.fillCell(cell),
    onTap: ({ curRoleUId }) => this.choose(curRoleUId),
  });
  private readonly btn_treat = this.find('btn_treat');
  private readonly btn_close = this.find('btn_close');
  private readonly btn_isAuto = this.find('btn_isAuto');
  private readonly img_gou = this.btn_isAuto.getChildByName('img_gou')!;

  /**
   * 0 is a real hero here, not an empty selection. This hero is shown until the player taps
   * another portrait.
   */
  private curRoleUID = 0;
  /** Food needed to heal the selected hero, and to heal all heroes. */
  private curNeedNum = 0;
  private allNeedNum = 0;

  override onLoad(): void {
    this.bindBtn(this.btn_close, this.close_cb);
    this.bindBtn(this.btn_treat, this.btn_treat_cb);
    this.bindBtn(this.find('btn_treatAll'), this.btn_treatAll_cb);
    this.bindBtn(this.btn_isAuto, this.btn_isAuto_cb);
    this.bindBtn(this.find('btn_food'), () => this.gd.open('layer_addRes', topValueType.food));
    // Other resources do not affect the costs shown here, so their changes are ignored.
    this.on('onTopValueChange', (type) => type === topValueType.food && this.showCosts());
  }

  override start(): void {
    const { gameTool, netData } = this.gd;
    // The tick is read from the saved setting once. Later only `btn_isAuto_cb` changes it.
    this.img_gou.opacity = netData.isAutoTreatment ? 255 : 0;
    // The order matters: the panel gets its height before the tutorial stores the position of a
    // button in it, and the tutorial injures heroes before their health is shown.
    this.fitRows(gameTool.getHeroUids().length);
    this.startTutorial();
    this.showCurRole();
    // Called last, because creating the cells takes up the rest of the frame.
    this.heads.show(gameTool.getHeroUids(), (uid) => gameTool.getHeroSortKey(uid));
  }

  /** Adjusts the height of the list and the panel to the number of heroes. */
  private fitRows(heroes: number): void {
    // 7 heroes need 2 rows, and the list is exactly that high. 12 heroes need 3 rows, which are
    // limited to 2.3 and can be scrolled.
    const rows = Math.min(Math.ceil(heroes / COLUMNS), ROWS);
    const { node, view } = this.find('n_roleList', ScrollView);
    const height = 2 * PAD + rows * (CELL + GAP);
    // The background, the list and its visible area must have the same height, or portraits would
    // be cut off too early or stick out of the background.
    this.find('n_ground').height = node.height = view.height = height;
    node.y = height / 2;
    fitPopup(this.node, this.find('n_body'));
  }

  private get food(): number {
    return this.gd.getTopValueNumByType(topValueType.food);
  }

  private fillCell(cell: pre_roleHead): void {
    const { curRoleUId: uid, node } = cell;
    cell.isShowHp();
    cell.isShowSz(DEAD_ONLY);
    cell.setSelected(uid === this.curRoleUID);
    // Portraits of dead heroes are gray. This is evaluated only when a cell is filled, so a healed
    // hero needs `refillCell` or `refillAll` to regain color.
    this.setNodeIsGray(node, this.gd.heroOf(uid).hp <= 0);
  }

  private choose(uid: number): void {
    // A cell may be absent, for example before the list has created it. It then gets its mark from
    // `fillCell`, which compares its hero with `curRoleUID`.
    this.heads.cell(this.curRoleUID)?.setSelected(false);
    this.curRoleUID = uid;
    this.heads.cell(uid)?.setSelected(true);
    this.showCurRole();
  }

  private showCurRole(): void {
    const { gd, curRoleUID } = this;
    const { hp, maxHp } = gd.heroOf(curRoleUID);
    this.find('sp_role', HeroFigure).showHero(curRoleUID);
    this.find('n_hp', ProgressBar).progress = hp / maxHp;
    // Rounded up so that a hero with 0.4 health left is shown with 1 and doesn't look dead. The
    // bar above uses the exact ratio.
    this.find('lbl_hpNum', Label).text = [hp, maxHp].map((n) => getPreciseNumString(Math.ceil(n))).join('/');
    this.showCosts();
  }

  private showCosts(): void {
    const { gd, curRoleUID, food } = this;
    // With a hero this gives the cost for that hero, without one the cost for the whole party.
    this.curNeedNum = gd.mgr_game.getHealCost(curRoleUID);
    this.allNeedNum = gd.mgr_game.getHealCost();
    this.find('n_cost', pre_itemCost).show(food, this.curNeedNum);
    this.find('n_allCost', pre_itemCost).show(food, this.allNeedNum);
    // The shortcut for getting food appears when the supply does not cover everybody. With 30 food
    // and a total cost of 50 it is visible, the button for all heroes looks unavailable, and a
    // single injured hero can still be treated.
    this.find('btn_food').active = food < this.allNeedNum;
    // A single hero can be healed partially. Healing all heroes requires enough food for all of them.
    setAvailableLook(this.btn_treat, this.curNeedNum > 0 && food > 0);
    setAvailableLook(this.find('btn_treatAll'), this.allNeedNum > 0 && food >= this.allNeedNum);
  }

  // Treatment

  private btn_treat_cb(): void {
    const { mgr_game } = this.gd;
    // The costs calculated for display are not checked here. `healHero` decides, and after a
    // refusal neither the tutorial nor the portraits change.
    const treated = healHero(this.gd, this.curRoleUID);
    if (!treated.ok) return showFailure(this, treated);
    if (mgr_game.curResponseGuideIndex === addHp2) {
      mgr_game.doneResponseGuide(addHp2);
      if (this.gd.netData.isAutoTreatment) this.endTutorial();
      else {
        // The position is stored before the step begins, because the step points at the place
        // found under its own index.
        mgr_game.guideMaskPos[autoTreat] = this.btn_isAuto.toWorld(0, 0);
        mgr_game.inResponseGuide(autoTreat);
      }
    }
    this.heads.refillCell(this.curRoleUID);
    this.showCurRole();
  }

  private btn_treatAll_cb(): void {
    const treated = healEverybody(this.gd);
    if (!treated.ok) return showFailure(this, treated);
    // Healing everybody can change each portrait, whereas `btn_treat_cb` refreshes just one.
    this.heads.refillAll();
    this.showCurRole();
  }

  private btn_isAuto_cb(): void {
    // `toggleAutoHeal` returns the new state, which the tick then shows. During the tutorial a
    // single tap completes the step.
    this.img_gou.opacity = toggleAutoHeal(this.gd) ? 255 : 0;
    const { mgr_game } = this.gd;
    if (mgr_game.curResponseGuideIndex !== autoTreat) return;
    mgr_game.doneResponseGuide(autoTreat);
    this.endTutorial();
  }

  // Tutorial

  private startTutorial(): void {
    const { gd, btn_treat } = this;
    const { mgr_game } = gd;
    // Outside the tutorial nothing happens, and in particular no hero is injured.
    if (mgr_game.curResponseGuideIndex !== addHp) return;
    mgr_game.doneResponseGuide(addHp);
    // Makes sure that there is something to heal in the next step, which asks the player to use
    // the treatment button.
    hurtForTutorial(gd);
    mgr_game.guideMaskPos[addHp2] = btn_treat.toWorld(0, 0);
    mgr_game.inResponseGuide(addHp2);
  }

  /** Starts the next tutorial step, which points at the close button. */
  private endTutorial(): void {
    const { mgr_game } = this.gd;
    mgr_game.guideMaskPos[getTaskReward] = this.btn_close.toWorld(0, 0);
    mgr_game.inResponseGuide(getTaskReward);
  }

  private close_cb(): void {
    // Tells the rest of the game that the last step in the clinic is done. It is sent before
    // closing, and not sent if the player closes the clinic at another step.
    if (this.gd.mgr_game.curResponseGuideIndex === getTaskReward) this.emit('onGuideGetTaskReward');
    this.closeSelf();
  }
}

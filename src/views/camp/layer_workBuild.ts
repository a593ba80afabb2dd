/*
 * Shows a single workshop and lets the player assign or remove its worker and raise its level. The
 * caller names the building through `show`, and the panel then reads its data from the saved game
 * whenever it redraws. One method redraws the worker, the output and the offline limit together.
 * It runs on opening, after a successful upgrade, and when an event reports a new worker for this
 * building.
 */
import { dismissWorker, upgradeWorkshop } from '../../center/actions/camp';
import { enums } from '../../configs';
import { component, Label, Skeleton, Sprite, type NodeSpec } from '../../engine';
import { button, card, COLOR, image, label, node, popup, setAvailableLook, setButtonText, well } from '../../ui';
import { roundUp } from '../../libs/tool/values';
import { pre_roleHead } from '../heroes/cells/pre_roleHead';
import { BaseView } from '../host/baseView';
import { itemCost, pre_itemCost } from '../rewards/pre_itemCost';
import { UpgradeShine } from '../rewards/upgradeShine';
import { showFailure } from '../shop/showFailure';

const { topValueType } = enums;

/** A value with its caption. The left column shows the current level, and the right column the next one. */
const valueColumn = (name: string, caption: string, x: number, withIcon: boolean): NodeSpec =>
  node(name, { x }, [
    label(`${name}_title`, caption, { style: 'note', y: 24, align: 'left', w: 240 }),
    ...(withIcon ? [image(`${name}_icon`, null, { x: 20, y: -16, w: 44, h: 44 })] : []),
    label(`${name}_num`, '', { style: 'heading', x: withIcon ? 50 : 0, y: -16, align: 'left', w: 200 }),
  ]);
const arrow = (name: string): NodeSpec => image(name, 'arrow', { x: 6, w: 36, h: 36, color: COLOR.soft });

/** A workshop: its worker, its hourly output, and the price of its next level. */
export class layer_workBuild extends BaseView {
  /**
   * The title is blank and some captions are empty because they depend on the building, and are
   * filled in later. `n_noWorker` and `n_worker` occupy the same place, and `showWorker` makes
   * exactly one of them visible.
   */
  static readonly prefab = popup({ name: 'layer_workBuild', w: 656, h: 900, title: ' ' }, [
    well('n_build', { x: -190, y: 212, w: 220, h: 236 }, [
      image('img_build', null, { y: 20, scale: 0.92 }),
      label('lbl_level', '', { y: -88 }),
      node('sp_shine', { active: false }, [], [component(Skeleton)]),
    ]),

    node('n_noWorker', { x: 120, y: 212 }, [
      image('img_person', 'person', { y: 62, w: 84, h: 84, color: COLOR.soft, opacity: 120 }),
      button('btn_choose', '指派工人', { y: -40, w: 280 }),
    ]),
    node('n_worker', { x: 120, y: 212, active: false }, [
      node('n_head', { x: -104, y: 46 }),
      label('lbl_bonusTitle', '工作加成', { style: 'note', x: -26, y: 84, align: 'left' }),
      label('lbl_bonus', '', { style: 'heading', x: -26, y: 46, align: 'left', color: COLOR.good }),
      label('lbl_skill', '', { style: 'note', x: -26, y: 6, align: 'left', w: 190 }),
      button('btn_change', '更换', { size: 'small', x: -84, y: -78 }),
      button('btn_down', '移除', { size: 'small', x: 84, y: -78 }),
    ]),

    card('n_output', { y: 12, w: 600, h: 116 }, [
      valueColumn('n_now', '产出:', -276, true),
      node('n_next', {}, [arrow('img_next'), valueColumn('n_up', '下一等级:', 50, true)]),
    ]),
    card('n_away', { y: -120, w: 600, h: 116 }, [
      valueColumn('n_leave', '最大离线收益:', -276, false),
      node('n_longer', {}, [arrow('img_longer'), valueColumn('n_later', '', 50, false)]),
    ]),

    itemCost('n_cost', { y: -226, icon: ['img_item', 'img/item/img_item_2'] }),
    button('btn_upLevel', '升级', { y: -326, size: 'large' }),
  ]);

  private readonly btn_upLevel = this.find('btn_upLevel');
  private readonly shine = new UpgradeShine(this, this.find('sp_shine', Skeleton));
  /**
   * Has to be set by `show` before `start` runs, since `record` and `row` are looked up with it.
   */
  private curBuildUID = '';
  /**
   * 0 means that the workshop has no worker.
   */
  private curRoleUID = 0;
  private curUpLevelCost = 0;
  /**
   * Created when a worker is first shown, and then reused for later workers.
   */
  private head: pre_roleHead | null = null;

  show(building: string): void {
    this.curBuildUID = building;
  }

  override onLoad(): void {
    this.addCloseBtn(this.find('btn_close'));
    this.bindBtn(this.find('btn_choose'), this.btn_choose_cb);
    this.bindBtn(this.find('btn_change'), this.btn_choose_cb);
    this.bindBtn(this.find('btn_down'), this.btn_down_cb);
    this.bindBtn(this.btn_upLevel, this.btn_upLevel_cb);
    // The buttons for choosing and removing a worker do not redraw the panel themselves. This
    // handler does it, and ignores events about other workshops.
    this.on('onResetRoleBuildWork', (building) => {
      if (building === this.curBuildUID) this.upShowRoleInfo();
    });
  }

  override start(): void {
    const { gd, curBuildUID, record } = this;
    const product = gd.gameTool.getProduct(curBuildUID);
    // The level changes the amount but not the product, so both columns get the same icon and it
    // is loaded only here.
    for (const icon of ['n_now_icon', 'n_up_icon']) {
      const sprite = this.find(icon, Sprite);
      sprite.keepsSize = true;
      gd.gameTool.getImgByMaterial(product, sprite);
    }
    this.find('lbl_title', Label).text = this.row.name;
    gd.gameTool.getIconByCampBuild(record.type, (frame) => {
      // The picture may arrive after the panel has been closed, or not at all. In both cases the
      // image is left alone.
      if (frame && this.valid) this.find('img_build', Sprite).frame = frame;
    });
    this.upShowRoleInfo();
  }

  /**
   * Looked up at each use instead of being kept in a field. After an upgrade, the level and output
   * are therefore read from the current record.
   */
  private get record() {
    return this.gd.netData.campBuilds[this.curBuildUID];
  }
  private get row() {
    return this.gd.gameTool.getWorkshopRow(this.record.type);
  }

  private upShowRoleInfo(): void {
    // Must come first, because `showWorker` and `showBuildWork` use the stored worker.
    this.curRoleUID = this.gd.workerOf(this.curBuildUID);
    this.find('lbl_level', Label).text = `等级${this.record.level}`;
    this.showWorker();
    this.showBuildWork();
    this.showOfflineHours();
  }

  private showWorker(): void {
    const { gd, curRoleUID: uid } = this;
    const { type } = this.record;
    this.find('n_noWorker').active = !uid;
    this.find('n_worker').active = !!uid;
    // Without a worker the portrait and the bonus keep their old contents, which are hidden with
    // their parent node.
    if (!uid) return;
    if (!this.head) {
      const head = gd.gameTool.getRoleHeadNode();
      this.find('n_head').addChild(head);
      this.head = head.getComponent(pre_roleHead)!;
    }
    this.head.show(uid);
    this.find('lbl_bonus', Label).text = `+${gd.gameTool.getWorkBonus(type, uid)}`;
    const percent = gd.gameTool.getWorkBuffBySkill(type, uid);
    // A worker without a suitable skill gives 0 percent and an empty line. `trim` removes the
    // leading space if the skill has no text, leaving for example `5%`.
    this.find('lbl_skill', Label).text =
      percent > 0 ? `${gd.gameTool.getRSkillStrByType(type)} ${percent}%`.trim() : '';
  }

  /** Shows the hourly output now and at the next level, and the price of that level. */
  private showBuildWork(): void {
    const { gd, row, btn_upLevel, curRoleUID } = this;
    const { type, level, workBuff } = this.record;
    // From here on, a full workshop shows only its current output. The early return below also
    // keeps the price list from being read past its last upgrade.
    const isFull = level >= row.maxLevel;
    // The factors are applied one after another, with rounding after each. If `roundUp` gives
    // whole numbers, an output of 5 with factors 1.5 and 2 becomes 8 and then 16, not 15. Without
    // factors the output stays as it is.
    const perHour = (output: number): string =>
      `${gd.gameTool.getMonthCardFactors().reduce((n, factor) => roundUp(n * factor), output)} / 小时`;
    // The current output is stored in the record, while the output of the next level is calculated
    // below for the same worker. Both go through `perHour`, so that they can be compared.
    this.find('n_now_num', Label).text = perHour(workBuff);
    this.find('n_next').active = !isFull;
    this.find('n_cost').active = !isFull;
    // At the highest level the button is really disabled. If only material is missing, it just
    // gets the unavailable look at the end of this method, and a tap explains what is lacking.
    this.setBtnCanClick(btn_upLevel, !isFull, false);
    setButtonText(btn_upLevel, isFull ? '已满级' : '升级');
    if (isFull) return;
    // The list starts with the price of going from level 1 to 2, so level 3 reads index 2.
    this.curUpLevelCost = row.cost[level - 1];
    this.find('n_up_num', Label).text = perHour(gd.gameTool.getWorkOutput(type, level + 1, curRoleUID));
    const held = gd.getTopValueNumByType(topValueType.material);
    this.find('n_cost', pre_itemCost).show(held, this.curUpLevelCost);
    setAvailableLook(btn_upLevel, held >= this.curUpLevelCost);
  }

  private showOfflineHours(): void {
    // The next level here is the one at which the limit grows, and it is shown in the caption.
    // With the values 2, 5 and 4, the panel shows 2 hours now and 4 hours at level 5. If there is
    // no such level, the right column is hidden.
    const [hours, nextLevel, nextHours] = this.gd.gameTool.getOfflineHours(this.curBuildUID);
    this.find('n_leave_num', Label).text = `${hours} 小时`;
    this.find('n_longer').active = !!nextLevel;
    this.find('n_later_title', Label).text = nextLevel ? `等级:${nextLevel}` : '';
    this.find('n_later_num', Label).text = nextLevel ? `${nextHours} 小时` : '';
  }

  private btn_choose_cb(): void {
    // Serves both the button for the first worker and the one for replacing a worker. The building
    // is passed along so that the choice applies to this workshop.
    this.gd.open('layer_roleChoose', enums.heroPick.work, this.curBuildUID);
  }

  private btn_down_cb(): void {
    dismissWorker(this.gd, this.curBuildUID);
  }

  private btn_upLevel_cb(): void {
    // The displayed price is not checked here. `upgradeWorkshop` decides, and the effect is played
    // only after a success, when the new level is already visible.
    const levelled = upgradeWorkshop(this.gd, this.curBuildUID);
    if (!levelled.ok) {
      showFailure(this, levelled);
      return;
    }
    this.upShowRoleInfo();
    this.shine.play();
  }
}

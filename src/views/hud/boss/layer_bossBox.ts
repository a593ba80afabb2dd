import { enums } from '../../../configs';
import { component, distance, Label, Skeleton, tween, type CompiledSkeleton, type Point } from '../../../engine';
import type { CommonGetDt } from '../../../libs/payloads';
import { button, label, node, ribbon, dimmer } from '../../../ui';
import { BaseView } from '../../host/baseView';
import { cellMode, pre_commonGet } from '../../rewards/pre_commonGet';

/** Number of cells per row. Additional rows are placed above the first one. */
const COLUMNS = 3;
const FIRST_ROW = 158;
const GAP: Point = { x: 166, y: 170 };
const CHEST_OPENING: Point = { x: 0, y: -200 };
/** Speed of a flying cell in pixels per second. */
const SPEED = 1000;
const SPIN_ANGLE = 720;
/** Seconds until the chest appears, so that the player can see the boss fall. */
const FALL_TIME = 1.25;

/** The chest of a defeated boss. It shows the rewards that the player gets if he wins the day or the night. */
export class layer_bossBox extends BaseView {
  override readonly canShowAgainWhileOpen = true;
  static readonly prefab = node('layer_bossBox', {}, [
    dimmer('btn_close', 170),
    node('sp_box', { y: -330 }, [], [component(Skeleton)]),
    ribbon('img_title', '首领宝箱', { y: 420, w: 440, opacity: 0 }),
    node('n_list'),
    label('lbl_tip', '奖励会在通关后获得！', { style: 'light', size: 30, y: -390, opacity: 0 }),
    button('btn_continue', '点击开启', { y: -480, size: 'large', label: 'lbl_continue' }),
  ]);

  private readonly btn_continue = this.find('btn_continue');
  private readonly sp_box = this.find('sp_box', Skeleton);
  private readonly n_list = this.find('n_list');

  /** Contents of the chest. */
  private initDtList: readonly CommonGetDt[] = [];
  /** Cells that have flown out of the chest so far. They return to their pool when the screen closes. */
  private readonly needClearNode: pre_commonGet[] = [];
  private isCanClose = false;

  override onLoad(): void {
    const { gd } = this;
    gd.mgr_game.pauseGame();
    this.node.opacity = 0;
    tween(this.node).delay(FALL_TIME).to(0.2, { opacity: 255 }).start();
    this.sp_box.node.scale = 0.6;
    tween(this.sp_box.node).delay(FALL_TIME).to(0.14, { scale: 1.1 }).to(0.08, { scale: 1 }).start();
    this.bindBtn(this.find('btn_close'), this.btn_close_cb, undefined, { noScale: true, silent: true });
    this.bindBtn(this.btn_continue, this.btn_continue_cb);
    gd.mgr_res.getSpineByCb('chestBoss', (chest) => chest && this.valid && this.showChest(chest), 'ui/');
  }

  /** Called when the chest's art has loaded. On a slow network, the player may already have opened the chest. */
  private showChest(chest: CompiledSkeleton): void {
    this.sp_box.data = chest;
    if (this.needClearNode.length) this.sp_box.play('stay', true);
  }

  /** Called again if a single hit kills two bosses. */
  show(drops: readonly CommonGetDt[]): void {
    this.initDtList = [...this.initDtList, ...drops];
  }

  private btn_continue_cb(): void {
    if (!this.node.opacity) return;
    if (this.isCanClose) {
      this.btn_close_cb();
      return;
    }
    this.btn_continue.active = false;
    this.sp_box.play('open');
    this.scheduleOnce(this.fly, this.sp_box.clipLength('open'));
  }

  /** Lets the next reward fly out of the chest. */
  private readonly fly = (): void => {
    const { gd, initDtList, needClearNode, n_list } = this;
    const index = needClearNode.length;
    if (index === initDtList.length) {
      this.finish();
      return;
    }
    const cell = gd.mgr_pool.createN_commonGet();
    const view = cell.getComponent(pre_commonGet)!;
    const row = Math.floor(index / COLUMNS);
    const inRow = Math.min(initDtList.length - row * COLUMNS, COLUMNS);
    const x = GAP.x * ((index % COLUMNS) - (inRow - 1) / 2);
    const y = FIRST_ROW + GAP.y * row;
    needClearNode.push(view);
    n_list.addChild(cell);
    cell.setPosition(CHEST_OPENING.x, CHEST_OPENING.y);
    cell.scale = 0.1;
    cell.angle = 0;
    view.show(initDtList[index], cellMode.onDark);
    tween(cell)
      .to(distance(CHEST_OPENING, { x, y }) / SPEED, { x, y, scale: 1, angle: SPIN_ANGLE })
      .call(() => {
        cell.angle = 0;
        gd.mgr_game.playAudio(enums.audioType.baoxiang);
        this.fly();
      })
      .start();
  };

  private finish(): void {
    this.isCanClose = true;
    this.find('img_title').opacity = 255;
    this.find('lbl_tip').opacity = this.initDtList.length ? 255 : 0;
    this.find('lbl_continue', Label).text = '点击继续';
    this.btn_continue.active = true;
  }

  private btn_close_cb(): void {
    if (!this.isCanClose) return;
    this.gd.mgr_game.resumeGame();
    for (const cell of this.needClearNode.splice(0)) cell.closeMySelf();
    this.closeSelf();
  }
}

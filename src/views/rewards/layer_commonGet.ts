import { enums, type EnumValue } from '../../configs';
import {
  component,
  director,
  hasDisplay,
  Label,
  Layout,
  Mask,
  ScrollView,
  Skeleton,
  Sprite,
  stopTweens,
  tween,
  viewport,
  preloadTextures,
} from '../../engine';
import type { CommonGetDt } from '../../libs/payloads';
import { CELL, COLOR, glass, image, label, list, node, OpeningAnimation, picturePath, ribbon, dimmer } from '../../ui';
import { labelVariants } from '../../ui/picture-variants';
import { BaseView } from '../host/baseView';
import { cullCells } from './cullCells';
import { pre_commonGet } from './pre_commonGet';
import { UpgradeShine } from './upgradeShine';

const COLUMNS = 5;
const GAP = { x: 14, y: 62 };
const PAD = 56;
const WIDTH = COLUMNS * CELL + (COLUMNS - 1) * GAP.x;
const widthOf = (cells: number): number => cells * (CELL + GAP.x) - GAP.x;
/** Extra height below the last row for names that take two lines. */
const LAST_ROW_EXTRA = 20;
const heightOf = (rows: number): number => 2 * PAD + rows * (CELL + GAP.y) - GAP.y + LAST_ROW_EXTRA;

/** Height of four rows and the upper edge of the next one, which shows that the list can be scrolled. */
const MAX_LIST_HEIGHT = heightOf(4) + 40;
/** Height of the chest, the ribbon and the prompt. */
const OTHER_HEIGHT = 470;
/** How far the panel extends beyond the list. */
const PANEL_MARGIN = { top: 34, bottom: 20 };

/** Seconds that a cell takes to drop, and to settle. */
const DROP_TIME = 0.05;
const SETTLE_TIME = 0.1;
/** Longer lists are shown at a faster pace, so that they take no longer than a list with this many cells. */
const CELLS_AT_FULL_PACE = 20;

const CHEST_SCALE = 1.3;

/** Seconds after which the chest opens even if pictures are missing, and seconds until a text explains the delay. */
const PICTURES_TIMEOUT = 8;
const WAIT_TEXT_DELAY = 0.7;

/** Shows the rewards that the player has just received, one by one. It doesn't credit them. */
export class layer_commonGet extends BaseView {
  override readonly canShowAgainWhileOpen = true;
  override readonly guardsTapsLongerAfterClosing = true;
  static readonly prefab = node(
    'layer_commonGet',
    {},
    [
      dimmer('n_mask', 165),
      // Fills the screen and contains everything except the dimmer, so that the player can tap anywhere to continue.
      node('n_bg', { left: 0, right: 0, top: 0, bottom: 0 }, [
        node('n_top', {}, [
          image('img_rays', 'rays', { y: 60, scale: 2.6, color: COLOR.rays, opacity: 0 }),
          node('sp_shine', { y: 84, scale: 1.25, active: false }, [], [component(Skeleton)]),
          image('img_box', 'chest_3', { y: 84, scale: CHEST_SCALE }),
        ]),
        node('n_panel', {}, [image('img_panel', 'panel_plain', { w: 704, h: 300 })]),
        list('n_scroll', {
          w: WIDTH + 52,
          h: 300,
          columns: COLUMNS,
          gap: GAP.x,
          gapY: GAP.y,
          pad: PAD,
          content: 'n_list',
        }),
        ribbon('img_title', '', { w: 440 }),
        label('lbl_wait', '正在打开……', { style: 'light', size: 26, active: false }),
        // The button has its own background, because it may cover text on the screen behind it.
        glass('btn_close', { w: 188, h: 56, opacity: 0 }, [
          label('lbl_close', '点击继续', { style: 'light', size: 30 }),
        ]),
      ]),
    ],
    [component(OpeningAnimation, { isPanel: true, fixed: ['n_mask'] })],
  );

  private readonly n_top = this.find('n_top');
  private readonly img_rays = this.find('img_rays');
  private readonly shine = new UpgradeShine(this, this.find('sp_shine', Skeleton));
  private readonly img_box = this.find('img_box');
  private readonly n_panel = this.find('n_panel');
  private readonly img_panel = this.find('img_panel');
  private readonly img_title = this.find('img_title');
  private readonly btn_close = this.find('btn_close');
  private readonly lbl_close = this.find('lbl_close');
  private readonly scroll = this.find('n_scroll', ScrollView);
  private readonly n_list = this.find('n_list');
  private readonly layout = this.find('n_list', Layout);

  /** Lists of rewards. The first one is on the screen; the others wait until the player has closed it. */
  private readonly lists: { title: EnumValue<'rewardsTitle'>; rewards: readonly CommonGetDt[]; done?: () => void }[] =
    [];
  private readonly cells: pre_commonGet[] = [];
  /** Cells that have been created, but not shown yet. */
  private readonly pendingCells: pre_commonGet[] = [];
  private readonly lbl_wait = this.find('lbl_wait');
  /** Time at which the closed chest appeared; null once it is open. */
  private waitingSince: number | null = null;

  override onLoad(): void {
    this.bindBtn(this.find('n_bg'), this.btn_close_cb, undefined, { noScale: true, silent: true });
    this.layout.set({ bottom: PAD + LAST_ROW_EXTRA });
    this.scroll.node.on('scrolling', () => this.cullCells());
    tween(this.img_rays).by(24, { angle: -360 }).repeat().start();
  }

  /** Shows a list of rewards. Gold packs appear as the gold that they contained. */
  show(title: EnumValue<'rewardsTitle'>, rewards: readonly CommonGetDt[], done?: () => void): void {
    this.lists.push({ title, rewards, done });
    if (this.lists.length === 1) this.arrange();
  }

  override start(): void {
    this.openChest();
  }

  /** Shakes the closed chest until its contents can be shown. */
  private shakeChest(): void {
    const { img_box, img_rays, n_panel } = this;
    img_box.getComponent(Sprite)!.picture = picturePath('chest_3');
    img_rays.opacity = n_panel.opacity = 0;
    tween(img_box).to(0.05, { angle: 4 }).to(0.1, { angle: -4 }).to(0.05, { angle: 0 }).delay(0.12).repeat().start();
  }

  private burstOpen(): void {
    const { img_box, img_rays, n_panel } = this;
    stopTweens(img_box);
    img_box.angle = 0;
    img_box.getComponent(Sprite)!.picture = picturePath('chest_3_open');
    this.shine.play();
    img_rays.scale = 1.6;
    tween(img_rays).to(0.3, { opacity: 190, scale: 2.6 }).start();
    n_panel.opacity = 255;
    n_panel.scaleY = 0.4;
    tween(n_panel).to(0.1, { scaleY: 1.05 }).to(0.06, { scaleY: 1 }).start();
  }

  /** Keeps the chest closed until the pictures of all rewards are loaded, or until a timeout. */
  private openChest(): void {
    this.shakeChest();
    for (const reward of this.lists[0]?.rewards ?? []) {
      const cell = this.gd.mgr_pool.createN_commonGet().getComponent(pre_commonGet)!;
      cell.show(this.gd.gameTool.withOpenGoldPack(reward));
      this.pendingCells.push(cell);
    }
    this.waitingSince = director.time;
    this.update();
  }

  override update(): void {
    if (this.waitingSince === null) return;
    const waited = director.time - this.waitingSince;
    this.lbl_wait.active = waited > WAIT_TEXT_DELAY;
    if (waited < PICTURES_TIMEOUT && hasDisplay() && !this.areLoaded(this.pendingCells)) return;
    this.waitingSince = null;
    this.lbl_wait.active = false;
    this.burstOpen();
    this.playMoveAni();
  }

  private areLoaded(cells: readonly pre_commonGet[]): boolean {
    return cells.every((cell) => cell.isIconLoaded) && preloadTextures(...cells.map((cell) => cell.node));
  }

  /** Fits the panel to the number of rows. If there is only one short row, it is centred. */
  private arrange(): void {
    const { title, rewards } = this.lists[0];
    this.img_title.children[0].getComponent(Label)!.text = labelVariants.layer_commonGet.img_titleList[title];
    const count = rewards.length;
    const rows = Math.max(1, Math.ceil(count / COLUMNS));
    const height = Math.min(heightOf(rows), MAX_LIST_HEIGHT, viewport.height - OTHER_HEIGHT);
    const top = height / 2 - 30;
    const { node: window, view } = this.scroll;
    window.height = view.height = height;
    // The mask would cut off rewards as they drop onto the panel, so it is enabled only if the list has to scroll.
    view.getComponent(Mask)!.enabled = heightOf(rows) > height;
    window.y = top;
    this.layout.set({ left: (window.width - widthOf(Math.min(Math.max(count, 1), COLUMNS))) / 2 });
    this.img_panel.height = height + PANEL_MARGIN.top + PANEL_MARGIN.bottom;
    this.img_panel.y = top + PANEL_MARGIN.top - this.img_panel.height / 2;
    this.img_title.y = top + PANEL_MARGIN.top;
    this.n_top.y = top + PANEL_MARGIN.top;
    this.btn_close.y = top - height - PANEL_MARGIN.bottom - 60;
    this.lbl_wait.y = top - height / 2;
  }

  private playMoveAni(): void {
    const cell = this.pendingCells.shift();
    if (!cell) {
      this.finish();
      return;
    }
    const timeFactor = Math.min(1, CELLS_AT_FULL_PACE / this.lists[0].rewards.length);
    this.addCell(cell);
    tween(cell.node)
      .to(DROP_TIME * timeFactor, { scale: 0.8 })
      .to(SETTLE_TIME * timeFactor, { scale: 1 })
      .call(() => this.onLanded(cell))
      .start();
  }

  private addCell(cell: pre_commonGet): void {
    const { scroll } = this;
    cell.node.scale = 3;
    this.n_list.addChild(cell.node);
    this.cells.push(cell);
    this.layout.refresh();
    if (scroll.maxOffset > scroll.offset) scroll.scrollTo(scroll.maxOffset, DROP_TIME + SETTLE_TIME);
  }

  private onLanded(cell: pre_commonGet): void {
    const { gd, img_box } = this;
    gd.mgr_game.playAudio(enums.audioType.baoxiang);
    cell.shine();
    img_box.scale = CHEST_SCALE + 0.12;
    tween(img_box).to(SETTLE_TIME, { scale: CHEST_SCALE }).start();
    this.playMoveAni();
  }

  private finish(): void {
    this.btn_close.opacity = 255;
    tween(this.lbl_close).to(0.7, { opacity: 130 }).to(0.7, { opacity: 255 }).repeat().start();
    this.cullCells();
  }

  private cullCells(): void {
    if (this.btn_close.opacity) cullCells(this.scroll, this.n_list.children);
  }

  private btn_close_cb(): void {
    if (!this.btn_close.opacity) return;
    this.gd.mgr_game.playAudio(enums.audioType.btnVoice);
    this.closeMySelf();
  }

  closeMySelf(): void {
    const { lists } = this;
    const done = lists.shift()?.done;
    for (const cell of this.cells.splice(0)) cell.closeMySelf();
    if (lists.length) {
      stopTweens(this.lbl_close);
      this.btn_close.opacity = 0;
      this.scroll.scrollToTop();
      this.arrange();
      this.openChest();
    } else this.closeSelf();
    done?.();
  }
}

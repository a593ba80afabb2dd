import { drawsAtOnce } from '../../../center/actions/draws';
import { openDrawChests } from '../../../center/actions/events';
import { balanceOf } from '../../../center/actions/result';
import {
  EVENTS,
  type EventId,
  type MilestoneEventId,
  type SignEventId,
  type TaskEventId,
  type TicketEventId,
} from '../../../center/events/table';
import {
  enums,
  DRAW_EVENTS,
  TASK_EVENT_NAMES,
  type DrawEventId,
  type ScreenWithoutArgs,
  type TopValueType,
} from '../../../configs';
import { component, input, Label, ProgressBar, stopTweens, viewport, type Node, type NodeSpec } from '../../../engine';
import type { BusEvent } from '../../../libs/Emitter';
import type { CommonGetDt } from '../../../libs/payloads';
import { getBigNumString } from '../../../libs/tool/values';
import {
  bar,
  button,
  countdown,
  BAR_COLOR,
  footer,
  HEADER,
  image,
  label,
  node,
  pill,
  redDot,
  selectTab,
  row,
  screen,
  setAvailableLook,
  tabs,
  checkbox,
  type PictureName,
  type ColorIcon,
} from '../../../ui';
import { BaseView } from '../../host/baseView';
import { startCountdown } from '../../host/countdown';
import { showButtonBadge } from '../../hud/top/badges';
import { offerList, OfferScreen } from '../../shop/offer';
import { EventSign, eventSignPage } from '../eventSign';
import { openRewardTip, openTip } from '../../rewards/pre_rewardShow';

/** Events after which the screen updates all numbers and badges. */
const REFRESH_EVENTS: readonly BusEvent[] = [
  'onUpdateDayTime',
  'onTopValueChange',
  'upDateTurnTableTicket',
  'upDateTurnTableRedPoint',
  'upDateTurnTableTaskRed',
  'updateTurnTableRewardNum',
  'upDateOpenBoxSignStatus',
  'upDateOpenBoxTaskRed',
  'upDateBlindBoxTaskRed',
  'upDateCelerationTaskRed',
  'upDateFloorRewardRed',
];

const FOOTER_HEIGHT = 250;
/** Upper edge of the content, below the header, the coins and the remaining time. */
const CONTENT_TOP = HEADER + 112;

/** A button that opens another screen. */
export interface ScreenLink {
  name: string;
  text: string;
  icon: ColorIcon;
}

const LINKS = {
  btn_sign: ['签到', 'calendar'],
  btn_task: ['任务', 'tasks'],
  btn_shop: ['兑换', 'cart'],
  btn_gift: ['礼包', 'gift'],
  btn_showReward: ['奖励', 'box'],
} as const;

interface EventDrawScreenOptions {
  name: string;
  event: TicketEventId;
  title: string;
  links: readonly (ScreenLink | keyof typeof LINKS)[];
  /** Text of the checkbox for making several draws at once. Without this text, the screen has no draw button. */
  batch?: string;
  /** Whether the check-in and the gifts are pages of this screen, with tabs to switch between them. */
  hasTabs?: boolean;
  /** Nodes that replace the draw button. */
  footer?: readonly NodeSpec[];
}

/** The pages of a screen with `hasTabs`, in the order of the tabs. */
const PAGES = ['n_sign', 'n_draw', 'n_gift'] as const;
const DRAW_PAGE = 1;
const TABS = tabs(
  'n_equipBtn',
  [
    ['btn_sign', '签到'],
    ['btn_draw', '抽奖'],
    ['btn_gift', '礼包'],
  ],
  { top: CONTENT_TOP + 2, selected: DRAW_PAGE, badge: true },
);
/** Upper edge of the pages, below the tabs. */
export const BELOW_TABS = CONTENT_TOP + 86;

/** The page with the gifts that an event sells for money. */
class GiftPage extends OfferScreen {
  // The surrounding screen shows the tips and handles closing.
  override onLoad(): void {}

  show(event: EventId): void {
    if (!this.find('n_offers').children.length) this.addProducts(EVENTS[event].gifts);
  }
  close(): void {
    this.clear();
  }
}

const coinsOf = (event: EventDrawScreenOptions['event']): readonly TopValueType[] => {
  const { ticket, shop } = EVENTS[event];
  return [ticket, ...(shop?.coins ?? [])];
};

function linkButton(link: ScreenLink | keyof typeof LINKS): NodeSpec {
  const [name, text, icon] = typeof link === 'string' ? [link, ...LINKS[link]] : [link.name, link.text, link.icon];
  return node(name, { w: 96, h: 92 }, [
    image('img', icon, { y: 14, w: 60, h: 60 }),
    label('lbl', text, { style: 'name', y: -32, w: 96 }),
    redDot({ x: 30, y: 36 }),
  ]);
}

const chestButton = node('btn_boxReward', { w: 170, h: 92 }, [
  image('img', 'chest_3', { x: -38, y: 14, w: 72, h: 72 }),
  label('lab_ticketRewardNum', '', { style: 'outlined', x: 36, y: 12, w: 80 }),
  bar('pro_draws', { y: -32, w: 164, h: 28, color: BAR_COLOR.exp, label: 'lab_progress' }),
  redDot({ x: 0, y: 40 }),
]);

const drawButtons = (event: EventDrawScreenOptions['event'], batch: string): NodeSpec[] => [
  checkbox('btn_skip', '跳过动画', { x: -310, y: -12, light: true }),
  checkbox('btn_moreDraw', batch, { x: -310, y: -88, light: true }),
  button('btn_gacha', '抽奖', {
    size: 'large',
    x: 130,
    y: -54,
    w: 360,
    price: { icon: `img/item/img_item_${coinsOf(event)[0]}` as PictureName, text: 'x1', name: 'lab_price' },
  }),
];

/** Seconds that the light stays on each cell. Towards the last cell, this increases by up to `LAST_LIGHT_DELAY`. */
const LIGHT_TIME = 0.03;
const LAST_LIGHT_DELAY = 0.2;

/**
 * Creates the common layout of all draw screens. It contains the coins, the remaining time, the draw button, and
 * buttons for the event's other screens.
 */
export function eventDrawScreen(options: EventDrawScreenOptions, content: readonly NodeSpec[]): NodeSpec {
  const { name, event, title, links, batch, hasTabs, footer: foot = [] } = options;
  const drawParts = [
    ...content,
    footer('n_foot', FOOTER_HEIGHT, [
      row('n_ways', [...(EVENTS[event].chest ? [chestButton] : []), ...links.map(linkButton)], {
        y: 62,
        h: 92,
        gap: 8,
      }),
      ...(batch ? drawButtons(event, batch) : foot),
    ]),
  ];
  return screen({ name, title }, [
    row(
      'n_coins',
      coinsOf(event).map((coin) => pill(`lbl_coin${coin}`, `img/item/img_item_${coin}` as PictureName, { w: 180 })),
      { top: HEADER + 12, h: 46, gap: 14 },
    ),
    row('n_state', [countdown('lab_time'), label('lab_drawNum', '', { style: 'heading', size: 26 })], {
      top: HEADER + 64,
      h: 42,
      gap: 18,
    }),
    ...(hasTabs
      ? [
          node('n_draw', {}, drawParts),
          eventSignPage('n_sign', BELOW_TABS),
          node(
            'n_gift',
            { active: false },
            [offerList('n_list', 3, { top: BELOW_TABS, bottom: 16 })],
            [component(GiftPage)],
          ),
          TABS,
        ]
      : drawParts),
    // Covers the whole screen while a draw is shown. A tap on it skips the animation.
    node('n_mask', { left: 0, right: 0, top: 0, bottom: 0, w: 720, h: 1280, active: false }),
  ]);
}

/** Scales its node to fit between the upper and lower bars of a screen, whatever the aspect ratio. */
export class FittedArea extends BaseView {
  top = 0;
  bottom = 0;
  /** Size of the content before scaling. */
  w = 0;
  h = 0;
  maxScale = 1;
  private lastSize = '';

  override onLoad(): void {
    this.update();
  }

  override update(): void {
    const { width, height } = viewport;
    const size = `${width} ${height} ${this.w} ${this.h}`;
    if (size === this.lastSize) return;
    this.lastSize = size;
    const freeHeight = height - this.top - this.bottom;
    this.node.scale = Math.min(this.maxScale, freeHeight / this.h, width / this.w);
    this.node.y = (this.bottom - this.top) / 2;
  }
}

/**
 * Creates the area for an event's wheel, board or shelves, centred between `top` and the footer. `w` and `h` are the
 * size of the content.
 */
export const fittedArea = (
  name: string,
  { top = CONTENT_TOP, ...size }: { w: number; h: number; top?: number; maxScale?: number },
  children: readonly NodeSpec[],
): NodeSpec => node(name, {}, children, [component(FittedArea, { top, bottom: FOOTER_HEIGHT, ...size })]);

/** Returns the event's screens for tasks, shop and check-in, keyed by the names of the buttons that open them. */
const panelsOf = (event: TaskEventId): Readonly<Record<string, ScreenWithoutArgs>> => ({
  btn_task: `layer_${TASK_EVENT_NAMES[event].tasksName}Task`,
  btn_shop: `layer_${TASK_EVENT_NAMES[event].name}Shop`,
  ...(event in DRAW_EVENTS && { btn_sign: `layer_${DRAW_EVENTS[event as DrawEventId].name}Sign` }),
});

/** Base class of all draw screens. Rewards are saved before the animation starts. */
export abstract class EventDrawScreen extends BaseView {
  protected abstract readonly event: EventDrawScreenOptions['event'];
  /** Other screens that this one can open, keyed by the names of their buttons. */
  protected readonly links: Readonly<Record<string, ScreenWithoutArgs>> = {};

  protected readonly hasTabs: boolean = false;
  private page = DRAW_PAGE;
  protected isBatch = false;
  /** True from a draw until the player has seen its rewards. */
  protected isBusy = false;
  private isSkipping = false;
  /** Ends the running animation; null if there is none. */
  private endAnimation: (() => void) | null = null;

  override onLoad(): void {
    input.multiTouch = false;
    this.on('showGiftRewardDesc', (tip) => openRewardTip(this, tip));
    for (const event of REFRESH_EVENTS) this.on(event, () => this.refresh());
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
    this.bindBtn(this.find('n_mask'), () => this.endAnimation?.(), undefined, { silent: true, noScale: true });
    const panels = EVENTS[this.event].tasks && panelsOf(this.event as TaskEventId);
    for (const [name, opens] of Object.entries({ ...panels, ...this.links })) {
      this.bindBtn(this.find(name), () => void (this.isBusy || this.gd.open(opens)));
    }
    if (EVENTS[this.event].chest) this.bindBtn(this.find('btn_boxReward'), this.btn_boxReward_cb);
    if (this.hasTabs) this.tabs.forEach((tab, i) => this.bindBtn(tab, () => this.openPage(i)));
    if (!this.hasNode('btn_gacha')) return;
    this.bindBtn(this.find('btn_gacha'), () => void (this.isBusy || this.draw()));
    this.bindBtn(this.find('btn_skip'), () => this.setChecked('btn_skip', (this.isSkipping = !this.isSkipping)));
    this.bindBtn(this.find('btn_moreDraw'), () => {
      this.setChecked('btn_moreDraw', (this.isBatch = !this.isBatch));
      this.refresh();
    });
  }

  override start(): void {
    startCountdown(this.find('lab_time', Label), () => `剩余时间：${this.gd.eventTimeLeft(this.event)}`);
    this.refresh();
  }

  override onDestroy(): void {
    input.multiTouch = true;
    super.onDestroy();
  }

  private get tabs(): readonly Node[] {
    return this.find('n_equipBtn').children;
  }
  private openPage(page: number): void {
    if (page === this.page || this.isBusy) return;
    this.page = page;
    selectTab(this.tabs, page);
    PAGES.forEach((name, i) => (this.find(name).active = i === page));
    if (page === 0) this.find('n_sign', EventSign).show(this.event as SignEventId);
    if (page === 2) this.find('n_gift', GiftPage).show(this.event);
  }

  /** Called when the player presses the draw button. */
  protected draw(): void {}

  /** Updates all numbers and badges. */
  protected refresh(): void {
    const { gd, event } = this;
    const { gameTool } = gd;
    for (const coin of coinsOf(event)) {
      this.find(`lbl_coin${coin}`, Label).text = getBigNumString(balanceOf(gd, coin));
    }
    if (this.hasNode('btn_gacha')) {
      const draws = drawsAtOnce(gd, event as TaskEventId, this.isBatch);
      this.find('lab_price', Label).text = `x${draws}`;
      setAvailableLook(this.find('btn_gacha'), balanceOf(gd, coinsOf(event)[0]) >= draws);
    }
    const { chest, tasks } = EVENTS[event];
    if (this.hasNode('btn_sign'))
      showButtonBadge(this.find('btn_sign'), gameTool.hasClaimableEventDay(event as SignEventId));
    if (this.hasNode('btn_floorReward'))
      showButtonBadge(this.find('btn_floorReward'), gameTool.hasClaimableMilestone(event as MilestoneEventId));
    const isTaskDone = !!tasks && gameTool.isEventTaskDone(event as TaskEventId);
    if (tasks) showButtonBadge(this.find('btn_task'), isTaskDone);
    if (this.hasTabs) showButtonBadge(this.tabs[DRAW_PAGE], isTaskDone);
    if (!chest) return;
    const { draws, drawsPerChest, waiting } = gd.eventChest(event as TaskEventId);
    this.find('lab_progress', Label).text = `${draws}/${drawsPerChest}`;
    this.find('pro_draws', ProgressBar).progress = draws / drawsPerChest;
    this.find('lab_ticketRewardNum', Label).text = `x${waiting}`;
    showButtonBadge(this.find('btn_boxReward'), waiting > 0);
  }

  /**
   * Shows a draw and then its rewards. `play` starts the animation and calls `done` at its end. `end` shows the final
   * state, and is also called if the player skips the animation.
   */
  protected playDraw(play: (done: () => void) => void, end: () => void, rewards: readonly CommonGetDt[] = []): void {
    this.isBusy = true;
    const mask = this.find('n_mask');
    mask.active = true;
    const finish = (): void => {
      if (this.endAnimation !== finish || !this.valid) return;
      this.endAnimation = null;
      this.unscheduleAll();
      end();
      this.refresh();
      this.gd.gameTool.showRewards(rewards, () => {
        if (!this.valid) return;
        this.isBusy = mask.active = false;
        this.onRewardsSeen();
      });
    };
    this.endAnimation = finish;
    if (this.isSkipping) finish();
    else play(finish);
  }

  /** Moves `light` from cell to cell, slowing down until it stops on the last one. */
  protected runLight(light: Node, cells: readonly Node[], done: () => void): void {
    const lightCell = (i: number): void => {
      light.setPosition(cells[i].x, cells[i].y);
      light.opacity = 255;
      this.gd.mgr_game.playAudio(enums.audioType.turnTable);
      if (i === cells.length - 1) done();
      else this.scheduleOnce(() => lightCell(i + 1), LIGHT_TIME + LAST_LIGHT_DELAY * ((i + 1) / cells.length) ** 4);
    };
    lightCell(0);
  }

  /** Called when the player has seen the rewards. */
  protected onRewardsSeen(): void {}

  protected hasNode(name: string): boolean {
    return !!this.node.findDeep(name);
  }
  protected setChecked(name: string, isOn: boolean): void {
    this.find(name).getChildByName('img_gou')!.opacity = isOn ? 255 : 0;
  }

  /** Opens all full chests. If no chest is full, shows what a chest contains. */
  private btn_boxReward_cb(): void {
    const { gd } = this;
    const event = this.event as TaskEventId;
    const { tickets } = EVENTS[event].chest;
    if (this.isBusy || openDrawChests(gd, event).ok) return;
    const reward = { cType: enums.commonType.item, cId: EVENTS[event].ticket, cNum: tickets };
    openTip(this.node, this.find('btn_boxReward').toWorld(0, 50)).showRewards([reward]);
  }

  protected btn_close_cb(): void {
    if (this.isBusy) return;
    this.gd.gameTool.checkEventBadge(this.event);
    if (this.hasTabs) this.find('n_gift', GiftPage).close();
    this.closeSelf();
  }
}

/** Returns the cells, boxes or pots of a grid to their pool. */
export function clearCells(cells: { node: Node; closeMySelf(): void }[]): void {
  for (const cell of cells.splice(0)) {
    if (!cell.node?.valid) continue;
    stopTweens(cell.node);
    cell.closeMySelf();
  }
}

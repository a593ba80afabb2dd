import { startRun } from '../../center/sorties/start';
import { bestScore, SIDE_MODES, type SideMode } from '../../center/sorties/sideModes';
import { missingFor, type Cost, type RunRefusal } from '../../center/sorties/cost';
import { canSweep, sweep } from '../../center/sorties/sweep';
import { enums, type GameMode, type TopValueType } from '../../configs';
import { component, Label, ScrollView, Skeleton, Sprite, viewport, type NodeSpec } from '../../engine';
import {
  button,
  card,
  cell,
  COLOR,
  glass,
  HEADER,
  image,
  label,
  list,
  node,
  picturePath,
  screen,
  setAvailableLook,
  setButtonTone,
  type PictureName,
  type ButtonPrice,
  type Tone,
} from '../../ui';
import { BaseView } from '../host/baseView';
import { showFailure } from '../shop/showFailure';
import { readResponse } from '../world/mapData';
import { offerFuelOrShowFailure } from './levelView';

const { tipStr, topValueType } = enums;

/** Options for the card of a mode. Its price and its unlock day are in `SIDE_MODES`. */
export interface ModeCardOptions {
  /** Node name of the card. */
  name: string;
  mode: GameMode;
  /** Defaults to the name of the mode. */
  title?: string;
  picture: PictureName;
  tallPicture: PictureName;
  /** One or two lines about the fight. */
  intro: string;
  rewards: readonly (readonly [id: TopValueType, name: string, quality: number])[];
  /** Label of the best result. Without `attemptsLabel`, the remaining attempts are hidden. */
  best: string;
  attemptsLabel?: string;
}

const CARD = { w: 580, h: 780 };
const PICTURE = { w: 536, h: 290 };
/**
 * Height by which the card and its picture grow on a tall screen. They grow only if at least `MIN_MARGIN` remains above
 * and below the card.
 */
const GROWTH = 240;
const MIN_MARGIN = 46;
/** Position and scale of the zombie in a tall picture, above the name. */
const ZOMBIE = { y: 78, scale: 1.9 };
const GAP = 18;
const BUTTONS_Y = -294;
/** Width of the widest screen. The list is this wide, so that the next card is visible up to the edge. */
const MAX_WIDTH = 980;

const icon = (type: number): PictureName => `img/item/img_item_${type}`;
const priceName = (type: TopValueType): string => `lbl_cost${type}`;
const price = (type: TopValueType, text = 0): ButtonPrice[] =>
  text ? [{ icon: icon(type), text, name: priceName(type) }] : [];
const prices = ({ food, oil }: Cost): ButtonPrice[] => [
  ...price(topValueType.food, food),
  ...price(topValueType.oil, oil),
];
const priceOption = (cost: Cost): { price?: ButtonPrice[] } => (cost.oil || cost.food ? { price: prices(cost) } : {});

const reward = (
  [id, name, quality]: ModeCardOptions['rewards'][number],
  i: number,
  { length }: ModeCardOptions['rewards'],
): NodeSpec =>
  node(`n_reward${i + 1}`, { x: (i - (length - 1) / 2) * 158, y: -86 }, [
    cell('n_cell', { size: 92, quality, icon: ['img_icon', icon(id)] }),
    label(`lbl_reward${i + 1}`, name, { style: 'note', y: -64, w: 150 }),
  ]);

const modeCard = (options: ModeCardOptions): NodeSpec => {
  const { name, mode, picture, intro, rewards } = options;
  const { cost, sweep: sweepInfo, name: modeName } = SIDE_MODES[mode]!;
  return card(name, { ...CARD, components: [component(ModeCard, { options })] }, [
    image('img_field', picture, { ...PICTURE, y: 222 }),
    node('n_pictureEdge', { y: 222 - PICTURE.h / 2 }, [
      node('sp_zombie', { ...ZOMBIE, active: false }, [], [component(Skeleton)]),
      glass('n_name', { w: 380, h: 56, y: 34 }, [
        label('lbl_name', options.title ?? modeName, { style: 'light', size: 32, w: 350 }),
      ]),
    ]),
    node('n_below', {}, [
      label('lbl_intro', intro, { y: 32, w: 520, h: 72 }),
      ...rewards.map(reward),
      label('lbl_maxKillNum', '', { x: options.attemptsLabel ? -130 : 0, y: -200, w: 250 }),
      ...(options.attemptsLabel ? [label('lbl_challengeNum', '', { x: 140, y: -200, w: 230 })] : []),
      button('btn_quick', '扫荡', {
        tone: 'green',
        x: -146,
        y: BUTTONS_Y,
        w: 236,
        h: 104,
        ...priceOption(sweepInfo?.cost ?? { oil: 0 }),
      }),
      button('btn_play', '开始游戏', { x: 126, y: BUTTONS_Y, w: 280, h: 104, ...priceOption(cost) }),
      glass('n_lock', { y: BUTTONS_Y, w: 500, h: 96, active: false }, [
        image('img_lock', 'lock', { x: -206, w: 56, h: 56 }),
        label('lbl_lock', '', { style: 'light', x: 30, w: 390, h: 80 }),
      ]),
    ]),
  ]);
};

/** A full screen with one card per mode, side by side. */
export const entrance = (
  name: string,
  title: string,
  cards: readonly ModeCardOptions[],
  more: readonly NodeSpec[] = [],
): NodeSpec =>
  screen({ name, title }, [
    list(
      'n_scrMap',
      {
        w: MAX_WIDTH,
        top: HEADER + 12,
        bottom: 0,
        horizontal: true,
        cardWidth: CARD.w,
        gap: GAP,
        pad: (MAX_WIDTH - CARD.w) / 2,
      },
      cards.map(modeCard),
    ),
    ...more,
  ]);

/** Scrolls to the hardest unlocked mode, because players usually sweep the easier ones. */
export function showHardestOpen(view: BaseView, modes: readonly GameMode[]): void {
  const locked = modes.findIndex((mode) => SIDE_MODES[mode]!.whyLocked?.(view.gd, 0));
  const last = (locked < 0 ? modes.length : locked) - 1;
  view.find('n_scrMap', ScrollView).offset = last * (CARD.w + GAP);
}

/** The card of a mode, where the player can start or sweep it. */
class ModeCard extends BaseView {
  options!: ModeCardOptions;
  private fittedHeight = 0;

  private get sideMode(): SideMode {
    return SIDE_MODES[this.options.mode]!;
  }

  /** Whether the mode is a daily challenge rather than an endless defence. */
  private get isChallenge(): boolean {
    return this.sideMode.entranceCloseEvent === 'onCloseChallengeUi';
  }

  override start(): void {
    const { gd, sideMode } = this;
    if (!(sideMode.isShown?.(gd) ?? true)) {
      this.node.active = false;
      return;
    }
    this.fit();
    this.on('upDateChallengeNum', this.showNumbers);
    this.on('onUpDateEndLess', this.showNumbers);
    this.on('onTopValueChange', this.showNumbers);
    this.on('onOilChange', this.showNumbers);
    this.bindBtn(this.find('btn_play'), this.btn_play_cb);
    this.bindBtn(this.find('btn_quick'), this.btn_quick_cb, undefined, { silent: true });
    const lockReason = this.lockReason;
    const n_lock = this.find('n_lock');
    n_lock.active = !!lockReason;
    this.find('lbl_lock', Label).text = lockReason ?? '';
    // The buttons of a locked challenge stay visible, because a tap on them explains the lock.
    if (!this.isChallenge) this.find('btn_play').active = this.find('btn_quick').active = !lockReason;
    this.setNodeIsGray(this.find('img_field'), !!lockReason);
    this.showNumbers();
  }

  override update(): void {
    if (viewport.height !== this.fittedHeight) this.fit();
  }

  /** Fits the card to the screen. On a tall screen, the picture gets all of the extra height. */
  private fit(): void {
    this.fittedHeight = viewport.height;
    const isTall = viewport.height - HEADER - CARD.h - GROWTH >= 2 * MIN_MARGIN;
    const growth = isTall ? GROWTH : 0;
    const { picture, tallPicture } = this.options;
    const img_field = this.find('img_field');
    this.node.height = CARD.h + growth;
    img_field.height = PICTURE.h + growth;
    img_field.getComponent(Sprite)!.picture = picturePath(isTall ? tallPicture : picture);
    this.find('n_pictureEdge').y = img_field.y - img_field.height / 2;
    this.find('n_below').y = -growth / 2;
    if (this.isChallenge) this.find('n_lock').y = img_field.y + growth / 2;
    this.find('sp_zombie').active = isTall && !this.lockReason;
    if (isTall && !this.lockReason) this.loadZombie();
  }

  /** Shows the first zombie that the player meets in this mode. */
  private loadZombie(): void {
    const { gameTool, mgr_table } = this.gd;
    const sp_zombie = this.find('sp_zombie', Skeleton);
    const [first] = readResponse(mgr_table.getT_gameModeMapInfoConfig()[this.sideMode.maps![0]].response);
    const [type] = mgr_table.getT_responseConfig()[first.spawner].monWave[0].split('_');
    gameTool.getSpineByMon_cb(Number(type), (figure) => {
      if (!figure || !this.valid || sp_zombie.data) return;
      sp_zombie.data = figure;
      sp_zombie.play('idle', true);
    });
  }

  private get lockReason(): string | undefined {
    return this.sideMode.whyLocked?.(this.gd, 0);
  }
  private get attemptsLeft(): number {
    return this.sideMode.attempts!.left(this.gd);
  }

  private showNumbers(): void {
    const { gd, options, attemptsLeft } = this;
    this.find('lbl_maxKillNum', Label).text = `${options.best}${bestScore(gd, options.mode)}`;
    if (options.attemptsLabel) this.find('lbl_challengeNum', Label).text = `${options.attemptsLabel}${attemptsLeft}`;
    const { cost, sweep: sweepInfo } = this.sideMode;
    this.showButton('btn_play', attemptsLeft && !this.lockReason ? 'amber' : 'grey', cost);
    this.showButton('btn_quick', attemptsLeft && canSweep(gd, options.mode) ? 'green' : 'grey', sweepInfo?.cost);
  }

  /**
   * Sets the colours of a button and its prices. Unless the button is grey, prices that the player can't afford are
   * red.
   */
  private showButton(name: string, tone: Tone, cost: Cost = { oil: 0 }): void {
    const button = this.find(name);
    const missing = missingFor(this.gd, cost);
    setButtonTone(button, tone);
    if (tone === 'grey' || !missing.length) return;
    setAvailableLook(button, false);
    for (const type of [topValueType.food, topValueType.oil]) {
      const n_price = button.findDeep(priceName(type));
      if (n_price && !missing.includes(type)) n_price.color = COLOR.light;
    }
  }

  /**
   * If the mode is locked or no attempts are left, tells the player before he chooses a team. Missing fuel is reported
   * afterwards.
   */
  private btn_play_cb(): void {
    const { gd, sideMode } = this;
    const reason = this.lockReason ?? (this.attemptsLeft ? undefined : tipStr.challengeNotEnough);
    if (reason) this.showTip(reason);
    else gd.open('layer_roleFollow', sideMode.teamId!, () => this.showResult(startRun(gd, this.options.mode)));
  }

  private btn_quick_cb(): void {
    const { gameTool } = this.gd;
    this.showResult(sweep(this.gd, this.options.mode, ({ granted }) => gameTool.showRewards(granted)));
  }

  private showResult(result: { ok: true } | RunRefusal): void {
    if (result.ok) return;
    // If fuel is missing, only challenges let the player buy some.
    if (this.isChallenge) offerFuelOrShowFailure(this, result);
    else showFailure(this, result);
  }
}

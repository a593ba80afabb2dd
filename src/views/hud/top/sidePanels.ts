import { FUND_STEPS } from '../../../center/offers/funds';
import { component, Label, Layout, Sprite, type Node, type NodeSpec } from '../../../engine';
import { glass, image, label, node, redDot } from '../../../ui';
import { screenPictures } from '../../../ui/screen-pictures';
import { enums } from '../../../configs';
import { badge } from '../../host/badge';
import { BaseView } from '../../host/baseView';
import { countDown } from '../../host/countdown';
import { resetRedPoints } from '../../../libs/tool/look';
import { lightDot } from './dots';
import { ENTRIES, isOpen, type Entry } from './sideEntries';

/** How large a dot is that waits its turn, and how often they are ranked. */
const CALM = 0.62;
const RANKED = 0.4;
/** Tasks and signing in first, then offers. */
const BY_RANK = [...ENTRIES].sort((a, b) => Number(a.side === 'left') - Number(b.side === 'left'));

/** The buttons of all features, at both sides of the camp. What is locked isn't there. */
export class SidePanels extends BaseView {
  /** The player is in the camp and free to look around. */
  isShown = false;
  private readonly panels = [this.find('n_bgLeft'), this.find('n_bgRight')];
  private readonly buttons = new Map(ENTRIES.map((entry) => [entry, this.find(entry.name)]));

  override onLoad(): void {
    for (const [entry, button] of this.buttons) {
      this.bindBtn(button, () => this.press(entry));
      if (entry.event) this.on(entry.event, () => this.onChange(entry, button));
    }
    const claims = Object.values(this.gd.netData.growthGetTarget);
    const isAllClaimed = claims.every((list) => list.length >= FUND_STEPS);
    this.find('btn_growthFund').getChildByName('img')!.getComponent(Sprite)!.picture =
      screenPictures.ui_gameTop.img_growthFund[isAllClaimed ? 1 : 0];
  }

  override start(): void {
    for (const [{ isLit, event }, button] of this.buttons) {
      if (isLit) badge(this, button, { isLit, changed: event ? [event] : [] });
    }
    // The first gift has no event of its own, and reminds of itself once a day.
    badge(this, this.find('btn_firstGift'), {
      isLit(gd) {
        gd.isTodayFirstGiftRedTime();
        return gd.mgr_game.isFirstGiftRed;
      },
      changed: ['onUpdateRedPoint'],
    });
    this.schedule(this.rankDots, RANKED);
  }

  /** Of all that waits one thing calls; the others only say that they are there. */
  private rankDots(): void {
    if (!this.isShown) return;
    let isCalling = false;
    for (const entry of BY_RANK) {
      const button = this.buttons.get(entry)!;
      const dot = button.getChildByName('img_hongdian');
      if (!button.active || !dot?.active) continue;
      if (!isCalling) lightDot(dot, true);
      else {
        resetRedPoints(dot);
        dot.scale = CALM;
      }
      isCalling = true;
    }
  }

  show(isShown: boolean): void {
    this.isShown = isShown;
    this.showPanels();
  }

  /** No rail without anything on it. */
  private showPanels(): void {
    for (const panel of this.panels) panel.active = this.isShown && panel.children.some(({ active }) => active);
  }

  /** The camp was entered or left: who is here now? */
  refresh(): void {
    for (const [entry, button] of this.buttons) button.active = isOpen(this.gd, entry);
    this.showPanels();
    if (!this.find('btn_selfChooseGift').active) return;
    countDown(
      this.find('lbl_selfChooseGiftTime', Label),
      () => this.gd.choiceTimeLeft(),
      () => this.endChoice(),
    );
  }

  private onChange(entry: Entry, button: Node): void {
    // Whoever has nothing left to offer goes at once; who comes does so with the next look at the camp.
    if (button.active) button.active = isOpen(this.gd, entry);
    this.showPanels();
    this.emit('onUpdateRedPoint', enums.uiWindowType.camp);
  }

  private press({ name, opens, evenPaused }: Entry): void {
    const { gd } = this;
    if (gd.mgr_game.isPause && !evenPaused) return;
    if (name === 'btn_firstGift' && gd.isHaveFirstGift() === 4 && gd.mgr_game.isFirstGiftRed) {
      // Nothing waits there: once a day is enough to remind of it.
      gd.setIsFirstGiftRedTime();
      gd.isTodayFirstGiftRedTime();
      this.emit('onUpdateRedPoint', enums.uiWindowType.camp);
    }
    gd.open(opens);
  }

  private endChoice(): void {
    this.gd.changeSelfChooseGiftState();
    this.find('btn_selfChooseGift').active = false;
    this.showPanels();
  }
}

const SIZE = 58;
/** Narrow enough to leave the signs of the camp's buildings free. */
const CELL = { w: 78, h: 86 };
const CLOCK = 22;

const button = ({ name, text, icon }: Entry): NodeSpec => {
  const clock = name === 'btn_selfChooseGift' ? CLOCK : 0;
  return node(name, { w: CELL.w, h: CELL.h + clock, active: false }, [
    image('img', icon, { y: 13 + clock / 2, w: SIZE, h: SIZE }),
    label('lbl', text, { style: 'name', size: 24, y: clock / 2 - 29 }),
    ...(clock
      ? [label('lbl_selfChooseGiftTime', '', { style: 'name', x: 3 - CELL.w / 2, y: -42, align: 'left' })]
      : []),
    redDot({ x: 26, y: 34 + clock / 2 }),
  ]);
};

/** A rail of glass at the screen's edge, as long as what stands on it. */
const panel = (name: string, side: Entry['side']): NodeSpec =>
  glass(
    name,
    {
      w: CELL.w,
      [side]: 2,
      top: 134,
      anchorY: 1,
      active: false,
      with: [component(Layout, { type: 'column', top: 6, bottom: 6 })],
    },
    ENTRIES.filter((entry) => entry.side === side).map(button),
  );

export const sidePanels = node(
  'n_sides',
  {},
  [panel('n_bgLeft', 'left'), panel('n_bgRight', 'right')],
  [component(SidePanels)],
);

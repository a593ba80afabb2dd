import { healUnasked } from '../../../center/actions/camp';
import { enums } from '../../../configs';
import { Blocker, component, instantiate, Label, Layout, Mask, tween, type Node, type NodeSpec } from '../../../engine';
import { label, node, sprite } from '../../../ui';
import { openTaskLink } from '../../events/taskLinks';
import { BaseView } from '../../host/baseView';
import { MODE_ENTRIES } from '../../modes/map/entries';

const { responseGuide } = enums;

/** Height of a digit, and the distance by which a column rolls. */
const HEIGHT = 100;
const WIDTH = 52;
const ROLL_DELAY = 1;
const ROLL_TIME = 1;
const END_TIME = 3;
/** Duration of the final fade-out in seconds. */
const DAWN_TIME = 0.5;
/** Seconds for which taps are ignored after the screen opens, because they were meant for the previous one. */
const TAP_GUARD_TIME = 0.3;

const text = (name: string, content: string, y = 0): NodeSpec => label(name, content, { style: 'huge', size: 80, y });

/** A mask as high as one digit. It shows the old digit and hides the new one below it. */
const column: NodeSpec = node(
  'pre_numList',
  { w: WIDTH, h: HEIGHT },
  [node('n_digits', {}, [text('lbl_old', ''), text('lbl_new', '', -HEIGHT)])],
  [component(Mask)],
);

/** Returns the old and the new digit of each column. If the new day has more digits, the first old digit is empty. */
export function digitColumns(day: number): { old: string; next: string }[] {
  const next = String(day + 1);
  const old = String(day).padStart(next.length);
  return [...next].map((digit, i) => ({ old: old[i].trim(), next: digit }));
}

/**
 * Announces a new day with a number that rolls like a counter. Then opens the screen that the player chose from the
 * hints after a lost night, or else the offers that are due.
 */
export class ui_dayRun extends BaseView {
  static readonly prefab = node('ui_dayRun', {}, [
    node(
      'n_colorBg',
      { left: -80, right: -80, top: 0, bottom: 0, color: 0x0b1220, opacity: 100 },
      [],
      [sprite('img/ui/color_default'), component(Blocker)],
    ),
    node(
      'ui_dayList',
      { h: HEIGHT, y: 40 },
      [text('lbl_di', '第'), text('lbl_tian', '天')],
      [component(Layout, { type: 'row', spacingX: 6 })],
    ),
  ]);

  /** The day that has just ended. */
  private curDay = 0;
  /** Columns whose digit changes. */
  private readonly needChangeNodeList: Node[] = [];

  show(day: number): void {
    this.curDay = day;
    this.announceModes(day + 1);
    const row = this.find('ui_dayList');
    this.find('lbl_tian').zIndex = 2;
    for (const { old, next } of digitColumns(day)) {
      const digits = instantiate(column);
      row.addChild(digits, 1);
      digits.findDeep('lbl_old')!.getComponent(Label)!.text = old;
      digits.findDeep('lbl_new')!.getComponent(Label)!.text = next;
      if (old !== next) this.needChangeNodeList.push(digits.findDeep('n_digits')!);
    }
  }

  /** Announces the modes that unlock today, because players might not notice the new buttons on the map. */
  private announceModes(today: number): void {
    const { gd } = this;
    const opened = MODE_ENTRIES.filter(
      ({ fromDay, isShown, isClosed }) => fromDay === today && (isShown?.(gd) ?? true) && !isClosed?.(gd),
    );
    if (opened.length) gd.mgr_game.setPassDayTipStr(`${opened.map(({ name }) => name).join('、')}已经解锁了!`);
  }

  override start(): void {
    if (this.gd.isDebug) {
      this.finish();
      return;
    }
    tween(this.find('n_colorBg')).to(1.8, { opacity: 255 }).start();
    tween(this.node)
      .delay(END_TIME - DAWN_TIME)
      .to(DAWN_TIME, { opacity: 0 })
      .start();
    this.scheduleOnce(this.roll, ROLL_DELAY);
    this.scheduleOnce(this.finish, END_TIME);
    this.scheduleOnce(() => this.find('n_colorBg').on('touchend', this.skip, this), TAP_GUARD_TIME);
  }

  /** Closes the screen early when the player taps it. */
  private skip(): void {
    this.unschedule(this.finish);
    this.finish();
  }

  private roll(): void {
    this.showNews();
    this.gd.mgr_game.playAudio(enums.audioType.morning);
    for (const digits of this.needChangeNodeList) tween(digits).to(ROLL_TIME, { y: HEIGHT }).start();
  }

  /** Shows today's news before offers can cover the camp. */
  private showNews(): void {
    const { mgr_game } = this.gd;
    if (mgr_game.passDayTipStr) this.showTip(mgr_game.passDayTipStr);
    mgr_game.setPassDayTipStr('');
  }

  private finish(): void {
    const { gd } = this;
    const { mgr_game } = gd;
    if (this.curDay === 1 && !gd.isDoneResponseGuide(responseGuide.addHp)) {
      mgr_game.inResponseGuide(responseGuide.addHp);
      this.gd.open('ui_guide');
    }
    this.showNews();
    healUnasked(gd);
    this.closeSelf();
    const { linkToOpenAtHome } = mgr_game;
    mgr_game.linkToOpenAtHome = null;
    // After a lost night, the screen that the player chose from the hints opens immediately. The offers then wait until
    // the next morning.
    if (linkToOpenAtHome) openTaskLink(gd, linkToOpenAtHome);
    // Open the offers that are due, one after another.
    else mgr_game.isShowFirstGift();
    if (!gd.isDebug) return;
    mgr_game.isShowSelfChooseGift();
    mgr_game.isShowGrowthFund();
  }
}

import type { LinkTarget } from '../../../configs';
import { defeatHints } from '../../../center/sorties/defeatHints';
import { Label, type NodeSpec } from '../../../engine';
import { button, row, type LayoutProps } from '../../../ui';
import type { BaseView } from '../../host/baseView';

/** Texts of the hint buttons after a defeat, by the screen that they open. */
const HINT_BUTTONS: Partial<Record<LinkTarget, string>> = {
  crates: '开箱',
  medical: '治疗',
  shop: '补绷带',
  gear: '强化装备',
  recruits: '招募',
  heroes: '升级人物',
};
/** Texts of the buttons for hints about a hero who stayed at home. The hero's name is appended. */
const HERO_HINT_BUTTONS: Partial<Record<LinkTarget, string>> = { party: '带上', heroes: '培养' };
const MAX_HINTS = 3;
/** Seconds to wait before computing the hints, so that the result screen can open first. */
const DELAY = 0.05;
const HEIGHT = 84;

export const defeatHintList = (layout: LayoutProps): NodeSpec =>
  row(
    'n_hints',
    Array.from({ length: MAX_HINTS }, (_, i) =>
      button(`btn_help${i}`, '', { label: `lbl_help${i}`, tone: 'green', w: 196, h: HEIGHT, active: false }),
    ),
    { h: HEIGHT, gap: 12, active: false, ...layout },
  );

/**
 * Shows buttons for things that would help in the next attempt, such as healing or better gear. `makeRoom` is called if
 * there are any buttons, and `leave` when the player taps one. The hints are computed in a later frame, because it
 * takes time to compare forty heroes.
 */
export function showDefeatHints<View extends BaseView>(
  view: View,
  leave: (this: View) => void,
  makeRoom: (this: View) => void,
): void {
  const { gd } = view;
  view.scheduleOnce(() => {
    const hints = defeatHints(gd).slice(0, MAX_HINTS);
    if (!hints.length) return;
    view.find('n_hints').active = true;
    hints.forEach(({ link, count, uid, hasBetterGear }, i) => {
      const button = view.find(`btn_help${i}`);
      button.active = true;
      const amount = count ? ` x${gd.mgr_tool.getBigNumString(count)}` : '';
      const generalText = hasBetterGear ? '换上新装备' : `${HINT_BUTTONS[link]}${amount}`;
      const text = uid ? `${HERO_HINT_BUTTONS[link]}${gd.gameTool.getHeroStats(gd.heroOf(uid)).name}` : generalText;
      view.find(`lbl_help${i}`, Label).text = text;
      view.bindBtn(button, () => {
        gd.mgr_game.linkToOpenAtHome = link;
        leave.call(view);
      });
    });
    makeRoom.call(view);
  }, DELAY);
}

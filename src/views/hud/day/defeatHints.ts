import type { LinkTarget } from '../../../configs';
import { defeatHints } from '../../../center/sorties/defeatHints';
import { Label, type NodeSpec } from '../../../engine';
import { button, row, type LayoutProps } from '../../../ui';
import type { BaseView } from '../../host/baseView';

/** Buttons that a defeat offers, by where they lead. */
const HINT_BUTTONS: Partial<Record<LinkTarget, string>> = {
  crates: '开箱',
  medical: '治疗',
  shop: '补绷带',
  gear: '强化装备',
  recruits: '招募',
  heroes: '升级人物',
};
/** The same for a hero who stayed at home. */
const HERO_HINT_BUTTONS: Partial<Record<LinkTarget, string>> = { party: '带上', heroes: '培养' };
const MAX_HINTS = 3;
/** Seconds after the result screen opens: its entrance is still running. */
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
 * Shows buttons that lead from a defeat to what makes the next try easier; `makeRoom` is called when there are any. To
 * compare forty heroes takes a frame of its own.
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

import { Label } from '../../engine';
import { COLOR, Edges, glass, label, node, toast } from '../../ui';
import { BaseView } from './baseView';
import { avoidNotch } from './notch';

/** Height of the clock in timed modes, and of a boss's life bar below it: the toast stands under them. */
const CLOCK_HEIGHT = 126;

/** A toast. In a fight it stands between the counters at the top, so that it hides no zombies. */
export class ui_tip extends BaseView {
  static readonly prefab = node('ui_tip', {}, [
    toast('n_band', 'lbl_content'),
    glass('n_aside', { w: 324, h: 56, left: 232, top: 141, active: false }, [
      label('lbl_aside', '', { style: 'light', w: 300, color: COLOR.gold }),
    ]),
  ]);

  override onLoad(): void {
    avoidNotch(this.gd, this.node);
  }

  show(text: string): void {
    const { mgr_game: game } = this.gd;
    const isAside = game.isInBattle() && !game.isPause && !game.isDuel();
    this.find('n_band').active = !isAside;
    const n_aside = this.find('n_aside');
    if (game.gameModeTimeNum > 0) n_aside.getComponent(Edges)!.top! += CLOCK_HEIGHT;
    n_aside.active = isAside;
    this.find(isAside ? 'lbl_aside' : 'lbl_content', Label).text = text;
    this.scheduleOnce(() => this.closeSelf(), 1.8);
  }
}

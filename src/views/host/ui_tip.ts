import { enums } from '../../configs';
import { Label, tween } from '../../engine';
import { COLOR, Edges, glass, label, node, slideIn, toast } from '../../ui';
import { BaseView } from './baseView';
import { avoidNotch } from './notch';

/** Total height of the clock in timed modes and the boss's health bar below it. The toast appears below both. */
const CLOCK_HEIGHT = 126;
/**
 * Vertical position of the toast in a duel, relative to the centre of the screen. There, below the field, it doesn't
 * hide any fighters.
 */
const DUEL_Y = -440;
/** Seconds until the toast closes. It fades during the last `FADE_TIME` seconds. */
const SHOW_TIME = 1.8;
const FADE_TIME = 0.12;

/**
 * Shows a toast. During a fight, the toast is small and appears between the counters at the top, where it doesn't hide
 * any zombies.
 */
export class ui_tip extends BaseView {
  static readonly prefab = node('ui_tip', {}, [
    toast('n_band', 'lbl_content'),
    glass('n_aside', { w: 324, h: 56, left: 232, top: 141, active: false }, [
      label('lbl_aside', '', { style: 'light', w: 300, color: COLOR.gold }),
    ]),
    glass('n_inDuel', { w: 324, h: 56, active: false }, [
      label('lbl_inDuel', '', { style: 'light', w: 300, color: COLOR.gold }),
    ]),
  ]);

  override onLoad(): void {
    avoidNotch(this.gd, this.node);
  }

  show(text: string): void {
    const { mgr_game: game } = this.gd;
    const isNightOver = game.curUiWindow === enums.uiWindowType.campMonWave && !game.isNightWave;
    const isInDuel = game.isDuel() && game.pvpIsInit && !game.isPause;
    const isAside = game.isInBattle() && !!game.playerTs && !game.isPause && !game.isDuel() && !isNightOver;
    this.find('n_band').active = !isAside && !isInDuel;
    const n_inDuel = this.find('n_inDuel');
    n_inDuel.y = DUEL_Y - this.node.y;
    n_inDuel.active = isInDuel;
    const n_aside = this.find('n_aside');
    if (game.gameModeTimeNum > 0) n_aside.getComponent(Edges)!.top! += CLOCK_HEIGHT;
    n_aside.active = isAside;
    this.find(isInDuel ? 'lbl_inDuel' : isAside ? 'lbl_aside' : 'lbl_content', Label).text = text;
    // If the toast replaces another one, it appears without an animation.
    const { parent, name, children } = this.node;
    if (!parent!.children.some((other) => other !== this.node && other.name === name)) slideIn(children, this.node);
    tween(this.node)
      .delay(SHOW_TIME - FADE_TIME)
      .to(FADE_TIME, { opacity: 0 })
      .start();
    this.scheduleOnce(() => this.closeSelf(), SHOW_TIME);
  }
}

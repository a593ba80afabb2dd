import { enums } from '../../configs';
import { component, Label, Sprite, tween, type NodeSpec } from '../../engine';
import { button, image, label, node, dimmer, OpeningAnimation } from '../../ui';
import { pictureVariants } from '../../ui/picture-variants';
import { BaseView } from '../host/baseView';

const { audioType, roleState } = enums;

/** Seconds for which a hero is seen to fall before the result covers him. */
const FALL_TIME = 0.7;
/** Of the title, below the middle of its banner. */
const TITLE_Y = -52;

/** A panel with a banner on its upper edge and the way home on its lower one. */
export const resultScreen = (name: string, h: number, y: number, children: readonly NodeSpec[]): NodeSpec =>
  node(
    name,
    {},
    [
      dimmer('n_mask', 110),
      image('n_panel', 'panel_plain', { w: 676, h, y }),
      ...children,
      button('btn_close', '返回营地', { size: 'large', y: y - h / 2 + 94 }),
      node('n_title', { y: y + h / 2 + 10 }, [
        image('img_titleBg', 'img/screens/result_won'),
        label('lbl_title', '', { style: 'big', y: TITLE_Y, w: 380 }),
      ]),
    ],
    [component(OpeningAnimation, { isPanel: true, fixed: ['n_mask'] })],
  );

/** The common part of all result screens. */
export class ResultView extends BaseView {
  /** The banner drops in, with a tune. Whoever has just fallen is seen to fall first. */
  protected announce(title: string, isWon: boolean): void {
    const { mgr_game } = this.gd;
    this.find('img_titleBg', Sprite).picture = pictureVariants.layer_dayEnd.sp_titleListBg[isWon ? 0 : 1];
    this.find('lbl_title', Label).text = title;
    const playTune = (): void => mgr_game.playAudio(isWon ? audioType.happy : audioType.lost);
    if (mgr_game.playerTs?.roleState === roleState.die) {
      this.node.opacity = 0;
      this.scheduleOnce(playTune, FALL_TIME);
      tween(this.node).delay(FALL_TIME).to(0.15, { opacity: 255 }).start();
    } else playTune();
    const banner = this.find('n_title');
    banner.scale = 0.6;
    tween(banner).to(0.12, { scale: 1.08 }).to(0.08, { scale: 1 }).start();
  }
}

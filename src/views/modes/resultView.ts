import { enums, type GameMode } from '../../configs';
import { component, Label, Sprite, stopTweens, tween, type Node, type NodeSpec } from '../../engine';
import { button, image, label, node, dimmer, OpeningAnimation } from '../../ui';
import { pictureVariants } from '../../ui/picture-variants';
import { BaseView } from '../host/baseView';

const { audioType, gameMode, roleState } = enums;

/** Seconds until the result appears after the hero's death, so that the player sees him fall. */
const FALL_TIME = 0.7;
/** The same if the run may have ended with the death of the last zombie. */
const LAST_FALL_TIME = 0.45;
/** In these modes, a won run ends at the exit. */
const MODES_WITH_EXIT: readonly GameMode[] = [gameMode.normal, gameMode.hard];
/**
 * Seconds until the first piece of loot appears, and between pieces. Piece number `LOOT_STEPS` and all later ones
 * appear together.
 */
const LOOT_DELAY = 0.18;
const LOOT_INTERVAL = 0.05;
const LOOT_STEPS = 10;
/** Difference in pitch between one coin sound and the next. */
const LOOT_PITCH_STEP = 0.06;
/** Position of the title, relative to the middle of the banner. */
const TITLE_Y = -52;

/** A panel with a banner at the upper edge and a button back to the camp at the lower edge. */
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

/** Base class of all result screens. */
export class ResultView extends BaseView {
  /** Seconds for which the screen stays invisible while the hero or the last zombie falls. */
  private get fallTime(): number {
    const { mgr_game } = this.gd;
    if (mgr_game.playerTs?.roleState === roleState.die) return FALL_TIME;
    return MODES_WITH_EXIT.includes(mgr_game.gameModeType) || mgr_game.isDuel() ? 0 : LAST_FALL_TIME;
  }

  /** Makes the banner pop up and plays a tune. If the hero has just died, the player sees him fall first. */
  protected announce(title: string, isWon: boolean): void {
    const { mgr_game } = this.gd;
    this.find('img_titleBg', Sprite).picture = pictureVariants.layer_dayEnd.sp_titleListBg[isWon ? 0 : 1];
    this.find('lbl_title', Label).text = title;
    const playTune = (): void => mgr_game.playAudio(isWon ? audioType.happy : audioType.lost);
    const { fallTime } = this;
    if (fallTime) {
      this.node.opacity = 0;
      this.scheduleOnce(playTune, fallTime);
      tween(this.node).delay(fallTime).to(0.15, { opacity: 255 }).start();
    } else playTune();
    const banner = this.find('n_title');
    banner.scale = 0.6;
    tween(banner).delay(fallTime).to(0.12, { scale: 1.08 }).to(0.08, { scale: 1 }).start();
  }

  /** Shows the cells one by one, with the sound of coins. A tap anywhere shows all of them. */
  protected popUp(cells: readonly Node[]): void {
    const { mgr_game } = this.gd;
    const start = LOOT_DELAY + this.fallTime;
    cells.forEach((cell, i) => {
      const step = Math.min(i, LOOT_STEPS - 1);
      cell.opacity = 0;
      cell.scale = 0.4;
      const appear = (): void => {
        cell.opacity = 255;
        if (i < LOOT_STEPS) mgr_game.playAudio(audioType.coin, false, 1, 1 + step * LOOT_PITCH_STEP);
      };
      tween(cell)
        .delay(start + step * LOOT_INTERVAL)
        .call(appear)
        .to(0.09, { scale: 1.12 })
        .to(0.06, { scale: 1 })
        .start();
    });
    this.node.on('touchstart', () => {
      for (const cell of cells) {
        stopTweens(cell);
        cell.opacity = 255;
        cell.scale = 1;
      }
    });
  }
}

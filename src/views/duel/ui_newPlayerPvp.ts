import { ARENAS } from '../../center/ladders/arenas';
import { ArenaView, arenaScreen } from './arena';

/** Page of its rules. */
const RULES = 7;

/** The newcomers' ladder: one tier, one reward. */
export class ui_newPlayerPvp extends ArenaView {
  static readonly prefab = arenaScreen('ui_newPlayerPvp', '新人擂台', false);
  protected readonly arena = ARENAS.newcomers;
  protected readonly editor = 3;

  override onLoad(): void {
    super.onLoad();
    this.bindBtn(this.find('btn_ruler'), () => this.gd.open('layer_normalRuler', RULES));
  }

  protected showRewards(): void {
    this.gd.open('layer_newPlayerRankReward');
  }
}

/*
 * Sets up the shared arena view for the newcomers' mode by giving it a layout, a duel mode and a
 * formation id. The base class supplies the rest, so only the rules button and the rewards layer
 * are wired here.
 */
import { NEWCOMERS_FORMATION_ID } from '../../center/actions/formation';
import { DUEL_MODES } from '../../center/ladders/duelModes';
import { enums } from '../../configs';
import { ArenaView, arenaScreen } from './arena';

/** The newcomers' ladder. It has only one tier. */
export class ui_newPlayerPvp extends ArenaView {
  static readonly prefab = arenaScreen('ui_newPlayerPvp', '新人擂台', false);
  protected readonly duelMode = DUEL_MODES.newcomers;
  protected readonly formationId = NEWCOMERS_FORMATION_ID;

  override onLoad(): void {
    super.onLoad();
    this.bindBtn(this.find('btn_ruler'), () => this.gd.open('layer_normalRuler', enums.rulesPage.newcomersLadder));
  }

  protected showRewards(): void {
    this.gd.open('layer_newPlayerRankReward');
  }
}

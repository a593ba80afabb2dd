/*
 * Sets up the shared arena view for ranked duels. The base class supplies the common behaviour;
 * this class adds the rules page, the shop button and the rewards layer.
 */
import { DUELS_FORMATION_ID } from '../../center/actions/formation';
import { DUEL_MODES } from '../../center/ladders/duelModes';
import { enums } from '../../configs';
import { ArenaView, arenaScreen } from './arena';

/** The duel ladder with seasons, tiers and a shop. */
export class ui_pvp extends ArenaView {
  static readonly prefab = arenaScreen('ui_pvp', '竞技场', true);
  protected readonly duelMode = DUEL_MODES.duels;
  protected readonly formationId = DUELS_FORMATION_ID;

  override onLoad(): void {
    super.onLoad();
    this.bindBtn(this.find('btn_ruler'), () => this.gd.open('layer_normalRuler', enums.rulesPage.duels));
    // The shop opens only through the guard's `ifFree`, unlike the rules page, which opens
    // directly.
    this.bindBtn(this.find('btn_shop'), () => this.requests.ifFree(() => this.gd.open('layer_pvpShop')));
  }

  protected showRewards(): void {
    this.gd.open('layer_rankRewardShow', this.gd.netData.pvpModeDt.curPart, enums.ladder.duels);
  }
}

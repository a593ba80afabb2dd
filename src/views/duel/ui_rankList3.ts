/*
 * Feeds the spring trial's response into the shared damage board and wires its reward button. The
 * player's own rank and damage both come from the response, not from local data.
 */
import type { DamageEntry } from '../../center/hub/damageBoards';
import { DamageBoard, damageBoard } from './ranking';

interface Answer {
  userRank: number;
  userDamage: number;
  rankList: readonly DamageEntry[];
}

/** Leaderboard of the spring trial. */
export class ui_rankList3 extends DamageBoard {
  static readonly prefab = damageBoard('ui_rankList3', '迎春试炼排行');

  override onLoad(): void {
    super.onLoad();
    this.bindBtn(this.find('btn_showRankReward'), () => this.gd.open('layer_rankNewYearBossTestReward'));
  }

  show({ userRank, userDamage, rankList }: Answer): void {
    this.showDamage(rankList, userRank, userDamage);
  }
}

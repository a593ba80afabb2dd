/*
 * Feeds the boss trial's response into the shared damage board and wires its reward button.
 */
import type { DamageEntry } from '../../center/hub/damageBoards';
import { DamageBoard, damageBoard } from './ranking';

/** Leaderboard of the boss trial. Currently unused. */
export class ui_rankBossTest extends DamageBoard {
  static readonly prefab = damageBoard('ui_rankBossTest', 'Boss试炼排行');

  override onLoad(): void {
    super.onLoad();
    this.bindBtn(this.find('btn_showRankReward'), () => this.gd.open('layer_rankBossTestReward'));
  }

  show({ userRank, rankList }: { userRank: number; rankList: readonly DamageEntry[] }): void {
    // The rank comes from the response, but the damage comes from local data. A local record of 0
    // therefore shows "100+" whatever `userRank` is.
    this.showDamage(rankList, userRank, this.gd.netData.bossTestDt.maxRecordNum);
  }
}

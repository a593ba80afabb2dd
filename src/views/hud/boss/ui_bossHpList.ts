import { instantiate } from '../../../engine';
import type { BossHpInfo } from '../../../libs/payloads';
import { node } from '../../../ui';
import { BaseView } from '../../host/baseView';
import { DuelStatus, duelStatus } from './duelStatus';
import { BOSS_BAR, pre_bossHp } from './pre_bossHp';

/** Maximum number of visible bars. Additional bars appear when one of these is removed. */
const MAX_BARS = 3;
const STEP = BOSS_BAR.h + 4;
/** Position of the bars: below a fight's counters, and to the right of the limited supplies. */
const PLACE = { right: 12, top: 206 } as const;

/**
 * Health bars of the bosses on the field and of a defended building, one below the other. In a duel, the list shows the
 * health of both teams instead.
 */
export class ui_bossHpList extends BaseView {
  static readonly prefab = node('ui_bossHpList', { opacity: 0 }, [
    node('n_bars', { ...BOSS_BAR, ...PLACE }),
    duelStatus,
  ]);

  private readonly bars: pre_bossHp[] = [];

  override onLoad(): void {
    this.on('onShowBossHpList', this.onShowBossHpList);
    this.on('onLoadBossHpInList', this.onLoadBossHpInList);
    this.on('onDelBossHpInList', this.onDelBossHpInList);
  }

  private onShowBossHpList(isShown: boolean): void {
    this.node.opacity = isShown ? 255 : 0;
  }

  private onLoadBossHpInList(info: BossHpInfo): void {
    // In a duel, this event reports the health of the teams instead of bosses.
    if (this.gd.mgr_game.isDuel()) {
      const status = this.find('n_duel', DuelStatus);
      status.show();
      status.onUpdateBossHp(info);
      return;
    }
    const node = instantiate(pre_bossHp.prefab, pre_bossHp);
    this.find('n_bars').addChild(node);
    const bar = node.getComponent(pre_bossHp)!;
    this.bars.push(bar);
    bar.show(info);
    this.arrange();
  }

  private onDelBossHpInList(id: string): void {
    if (this.gd.mgr_game.isDuel()) this.find('n_duel').active = false;
    const i = this.bars.findIndex(({ curId }) => curId === id);
    if (i < 0) return;
    this.bars.splice(i, 1)[0].node.destroy();
    this.arrange();
  }

  private arrange(): void {
    this.bars.forEach(({ node }, i) => {
      node.y = -i * STEP;
      node.active = i < MAX_BARS;
    });
  }
}

import { EVENTS } from '../../center/events/table';
import { defines, enums } from '../../configs';
import { Label } from '../../engine';
import { countdown, label, pill } from '../../ui';
import { startCountdown } from '../host/countdown';
import { EventPages, eventPages } from './eventPages';

const KILL_TOKEN = enums.topValueType.partKillReward;

/**
 * An event in which zombies drop paper cuttings. The player can spend them in the event's shop, and buy gifts that
 * contain more of them.
 */
export class layer_killRewardPart extends EventPages {
  static readonly prefab = eventPages(
    'layer_killRewardPart',
    EVENTS.killDrop.title,
    [
      countdown('lbl_time', '', { w: 460 }),
      [pill('lbl_money', `img/item/img_item_${KILL_TOKEN}`), label('lbl_today', '', { w: 280 })],
    ],
    // In this event, the shop's tab is called "tasks".
    { goods: '任务', gifts: '礼包' },
    606,
  );

  protected readonly event = 'killDrop';
  protected readonly giftColor = 2;

  override onLoad(): void {
    super.onLoad();
    this.on('onUpdtKillRewardInfo', this.showMoney);
    this.on('onTopValueChange', this.showMoney);
  }

  override start(): void {
    super.start();
    this.showMoney();
    const { gd } = this;
    const { endTime1 } = gd.mgr_game.killRewardActivityInfo;
    startCountdown(
      this.find('lbl_time', Label),
      () => `活动剩余时间：${gd.mgr_tool.setContinuedTime3(endTime1 - gd.serverTime)}`,
    );
  }

  private showMoney(): void {
    const { partMoney, moneyNumOneDay } = this.gd.netData.killRewardInfo;
    this.find('lbl_money', Label).text = `x${partMoney}`;
    this.find('lbl_today', Label).text = `今日获得数:  (${moneyNumOneDay}/${defines.killRewardMaxMoneyOneDay})`;
  }
}

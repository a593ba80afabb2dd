/*
 * Adds the task tab, the cup balance and the remaining time to the shared event pages. Its onLoad
 * and start call the base class first and then add their own listeners and content. The task list
 * is shown again whenever the carnival info changes, and the cup label is always read from the
 * save and not from the message.
 */
import { enums } from '../../configs';
import { Label } from '../../engine';
import { getBigNumString } from '../../libs/tool/values';
import { countdown, pill } from '../../ui';
import { bindBadge } from '../host/badge';
import { startCountdown } from '../host/countdown';
import { popScale } from '../rewards/popScale';
import { EventPages, eventPages } from './eventPages';
import { TaskList } from './taskList';

/** The carnival's currency: cups, which are called gifts in saves and in the code. */
const CUP = enums.topValueType.gift;

/** The carnival lasts ten days. Its tasks award cups, which the player can spend in its shop. */
export class layer_carnival extends EventPages {
  static readonly prefab = eventPages(
    'layer_carnival',
    '奖杯嘉年华',
    [[pill('lbl_cups', `img/item/img_item_${CUP}`), countdown('lbl_time', '', { w: 420 })]],
    { tasks: '任务', goods: '兑换', gifts: '礼包' },
    668,
  );

  protected readonly event = 'carnival';
  protected readonly giftColor = 1;

  override onLoad(): void {
    super.onLoad();
    this.on('onTopValueChange', (type) => {
      // The message is sent for other currencies too. Without this test, the cup label would pop
      // when, for example, gems change.
      if (type === CUP) this.onCupsChanged();
    });
    this.on('upDateCarnivalInfo_cb', this.showTasks);
    // Uses showCups directly, so a time update rewrites the number without the pop that a change
    // of cups gets.
    this.on('onUpdateDayTime', this.showCups);
  }

  override start(): void {
    super.start();
    this.showTasks();
    this.showCups();
    bindBadge(this, this.tabs[0], 'carnival');
    // The text is passed as a function so that the remaining time can be worked out afresh for
    // each update.
    startCountdown(this.find('lbl_time', Label), () => `活动剩余时间：${this.gd.countTimeDayHourMinuteSecond()}`);
  }

  private showTasks(): void {
    this.find('n_tasks', TaskList).show('carnival');
  }

  private onCupsChanged(): void {
    this.showCups();
    popScale(this.find('lbl_cups'), 1.4);
  }
  private showCups(): void {
    this.find('lbl_cups', Label).text = `x${getBigNumString(this.gd.netData.carnivalInfo.giftNum)}`;
  }
}

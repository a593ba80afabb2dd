import { OFFERS } from '../../center/offers/table';
import { defines } from '../../configs';
import { Label } from '../../engine';
import type { CommonGetDt } from '../../libs/payloads';
import { button, CELL, COLOR, label, list, popup, well } from '../../ui';
import { BaseView } from '../host/baseView';
import { CellRow } from '../rewards/cellRow';
import { openRewardTip } from '../rewards/pre_rewardShow';
import { priceOf, Checkout } from './checkout';

const TITLES = ['特殊通行证', '超级通行证'];
/** Bonuses that each paid track gives while the pass is active. */
const PERKS = ['升级积分翻倍', `燃料上限 +${defines.passOil}`, `离线收益上限 +${defines.passHours}小时`];
const COLUMNS = 4;
const GAP = 14;
const HEIGHT = 3 * (CELL + GAP) + GAP;

/** Sells a paid track of the battle pass. Lists the total rewards and the bonuses. */
export class ui_activePassCheck extends BaseView {
  static readonly prefab = popup({ name: 'ui_activePassCheck', w: 620, title: '', titleName: 'lab_name' }, [
    label('lbl_hint', '全部奖励合计', { color: COLOR.strong }),
    list('n_rewards', { w: 560, h: HEIGHT, y: -HEIGHT / 2, columns: COLUMNS, gap: GAP, content: 'n_context' }),
    well('n_perks', { w: 560, h: 148 }, [
      label('lbl_perks', '', { w: 520, h: 130, lineHeight: 42, color: COLOR.strong }),
    ]),
    label('lbl_extra', '', { w: 540, style: 'note' }),
    button('btn_get', '', { size: 'large', price: { text: '' } }),
  ]);

  private readonly cells = new CellRow(this, this.find('n_context'));
  private readonly checkout = new Checkout(this);
  private index = 0;

  override onLoad(): void {
    this.on('showGiftRewardDesc', (tip) => openRewardTip(this, tip));
    this.on('onActivePassCheckReward', this.btn_close_cb);
    this.bindBtn(this.find('btn_get'), () => this.checkout.pay(this.product));
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
  }

  private get product(): string {
    return OFFERS.battlePass.products[this.index];
  }

  /** `index` selects one of the two paid tracks, 0 or 1. */
  show(index: number): void {
    this.index = index;
    const { gd } = this;
    this.find('lab_name', Label).text = TITLES[index];
    this.find('lbl_extra', Label).text = index ? `另送限定头像框；已拥有则改为${defines.gemsForOwnedFrame}钻石` : '';
    // Players who own a paid track already earn double points, so this bonus is omitted for them.
    this.find('lbl_perks', Label).text = PERKS.slice(gd.netData.passCheckInfo?.isDouble ? 1 : 0).join('\n');
    this.find('lbl_cost', Label).text = priceOf(gd, this.product);
    this.cells.show(sumRewards(gd.battlePassLevels().map(({ paid }) => paid[index].reward)));
  }

  private btn_close_cb(): void {
    this.cells.clear();
    this.closeSelf();
  }
}

/** Combines identical rewards and adds up their amounts. */
function sumRewards(rewards: readonly CommonGetDt[]): CommonGetDt[] {
  const sums = new Map<string, CommonGetDt>();
  for (const reward of rewards) {
    const key = `${reward.cType}_${reward.cId}`;
    const existing = sums.get(key);
    if (existing) existing.cNum += reward.cNum;
    else sums.set(key, { ...reward });
  }
  return [...sums.values()];
}

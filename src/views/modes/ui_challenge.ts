import { enums } from '../../configs';
import { screenPictures } from '../../ui/screen-pictures';
import { BaseView } from '../host/baseView';
import { entrance, type Offer } from './entrance';

const { gameMode, topValueType: item } = enums;

const SHARDS = [item.rSuiPianBox, '人物碎片', 4] as const;
const MATERIAL = [item.material, '材料', 3] as const;
const GOLD = [item.gold, '金钱', 3] as const;
const REFINE = [item.refineItem, '研究剂', 3] as const;

const CARDS = [
  [gameMode.challenge, '停车场里挤满了丧尸。四分钟内能放倒多少？', GOLD],
  [gameMode.challenge2, '放学铃响了，来的却不是学生。它们更结实，也更快。', GOLD],
  [gameMode.challenge3, '撤离点早已失守，想拿走研究剂，先过尸群这一关。', REFINE],
  [gameMode.challenge4, '雨夜的工厂，机器声盖住了脚步声。', REFINE],
  [gameMode.challenge5, '血月之下的矿场，只有最强的营地敢来。', REFINE],
] as const;

/** Five races against the clock: whoever fells more is paid better. */
export class ui_challenge extends BaseView {
  static readonly prefab = entrance(
    'ui_challenge',
    '每日挑战',
    CARDS.map(([mode, intro, last], i): Offer => ({
      name: `pre_gameMode${i + 1}`,
      mode,
      picture: screenPictures.ui_challenge.img_fieldList[i],
      intro,
      rewards: [SHARDS, MATERIAL, last],
      best: '最大击杀数:',
      tries: '剩余次数:',
    })),
  );

  override onLoad(): void {
    this.on('onCloseChallengeUi', this.closeSelf);
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
  }

  private btn_close_cb(): void {
    this.emit('onUpdateMapRed');
    this.closeSelf();
  }
}

/*
 * Builds one card for each daily challenge from the configuration, then has showHardestOpen pick
 * the card to show. The cards are made once, with the static prefab, so they hold only fixed data.
 */
import { CHALLENGE_NUMBERS, CHALLENGES, enums, modeGroups } from '../../configs';
import { pictureVariants } from '../../ui/picture-variants';
import { BaseView } from '../host/baseView';
import { entrance, showHardestOpen, type ModeCardOptions } from './entrance';

const { topValueType: item } = enums;

/* Rewards on the cards: item, name, and quality of the frame. */
const SHARDS = [item.rSuiPianBox, '人物碎片', 4] as const;
const MATERIAL = [item.material, '材料', 3] as const;
/**
 * Keyed by the third entry of a challenge's `rewards`, so a new kind of reward there needs an
 * entry here too. The first two rewards are the same on all cards.
 */
const SPECIAL_REWARDS = { moneyBox1: [item.gold, '金钱', 3], refineItem: [item.refineItem, '研究剂', 3] } as const;

/** The daily challenges, which count kills within a time limit. */
export class ui_challenge extends BaseView {
  /**
   * Challenge numbers start at 1 but the picture lists at 0, so challenge 1 takes picture 0.
   */
  static readonly prefab = entrance(
    'ui_challenge',
    '每日挑战',
    CHALLENGE_NUMBERS.map((number): ModeCardOptions => ({
      name: `pre_gameMode${number}`,
      mode: CHALLENGES[number].mode,
      picture: pictureVariants.ui_challenge.img_fieldList[number - 1],
      tallPicture: pictureVariants.ui_challenge.img_tallFieldList[number - 1],
      intro: CHALLENGES[number].intro,
      rewards: [SHARDS, MATERIAL, SPECIAL_REWARDS[CHALLENGES[number].rewards[2]]],
      best: '最大击杀数:',
      attemptsLabel: '剩余次数:',
    })),
  );

  override onLoad(): void {
    this.on('onCloseChallengeUi', this.closeSelf);
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
  }

  override start(): void {
    showHardestOpen(this, modeGroups.challenges);
  }

  private btn_close_cb(): void {
    // ui_map listens to this event and checks its mode badges again.
    this.emit('onUpdateMapRed');
    this.closeSelf();
  }
}

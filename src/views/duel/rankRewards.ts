/*
 * Draws reward tables as rows, each with a range of ranks and its rewards. RankRewardsView takes
 * one table from rewards and draws it in start. TierRewardsView instead receives its tables
 * through show and redraws the same list whenever an arrow changes the tier. Both end in
 * showRewards, which clears the list before filling it.
 */
import { parseReward } from '../../center/gameTool/rewards';
import { ROUND_DAYS } from '../../center/hub/seasons';
import type { RankRewards } from '../../center/ladders/duelModes';
import { enums, type EnumValue } from '../../configs';
import { component, instantiate, Label, Sprite, type NodeSpec } from '../../engine';
import { pageArrows, card, image, label, list, node, popup } from '../../ui';
import { BaseView } from '../host/baseView';
import { cellMode, pre_commonGet } from '../rewards/pre_commonGet';
import { openRewardTip } from '../rewards/pre_rewardShow';

const ROW = { w: 612, h: 108 };
const CELL_SCALE = 0.74;
const CELL_SPACING = 92;

/**
 * The head is optional: without tier nodes, no container is created for it.
 */
const rewardsPopup = (name: string, head: readonly NodeSpec[]): NodeSpec =>
  popup({ name, w: 668, title: '排行奖励' }, [
    ...(head.length ? [node('n_tier', { w: 600, h: 116 }, head)] : []),
    list('n_scrContentList', { w: ROW.w + 12, h: 720, y: -360, gap: 10, pad: 6 }),
  ]);

export const rankRewardsPopup = (name: string): NodeSpec => rewardsPopup(name, []);

/** Base class of screens that list the rewards for each range of ranks. */
export abstract class RankRewardsView extends BaseView {
  /** Returns the rewards to show when the view opens. */
  protected rewards(): readonly RankRewards[] {
    // The empty default suits subclasses that bring their own start, as TierRewardsView does.
    return [];
  }

  override onLoad(): void {
    this.on('showGiftRewardDesc', (tip) => openRewardTip(this, tip));
    this.addCloseBtn(this.find('btn_close'));
  }

  override start(): void {
    this.showRewards(this.rewards());
  }

  protected showRewards(table: readonly RankRewards[]): void {
    const content = this.find('n_content');
    // Needed because changing the tier draws into the same list again; otherwise the rows would
    // pile up.
    content.destroyAllChildren();
    for (const [range, ...rewards] of table) {
      // A range needs both ends, even for a single rank: "1_1" is shown as "1" and "4_10" as
      // "4-10".
      const [first, last] = range.split('_');
      const cells = rewards.map((_, i) => ({
        ...pre_commonGet.prefab,
        name: `n_reward${i}`,
        x: i * CELL_SPACING - 132,
        components: [component(pre_commonGet)],
      }));
      const rank = label('lbl_rank', first === last ? first : `${first}-${last}`, {
        style: 'heading',
        x: -240,
        w: 120,
      });
      const row = instantiate(card('n_row', ROW, [rank, ...cells]));
      content.addChild(row);
      // The components exist only after instantiation, so the rewards are filled in a second pass,
      // matched by index in the node name.
      rewards.forEach((reward, i) => {
        const cell = row.findDeep(`n_reward${i}`)!.getComponent(pre_commonGet)!;
        cell.show(parseReward(reward), cellMode.plain);
        cell.setScale(CELL_SCALE);
        cell.needBindShowReward();
      });
    }
  }
}

export const tierRewardsPopup = (name: string): NodeSpec =>
  rewardsPopup(name, [
    image('img_rankPart', null, { x: -96 }),
    label('lbl_rankPart', '', { style: 'heading', x: 56, y: 20, w: 200 }),
    label('lbl_interval', `每${ROUND_DAYS}天发一次`, { x: 56, y: -24, w: 200 }),
    ...pageArrows('btn_left', 'btn_right', 500),
  ]);

/** Shows the rewards for one tier of a ladder. Arrows lead to the other tiers. */
export class TierRewardsView extends RankRewardsView {
  private tier = 1;
  /** The rewards by tier. Despite its name, `seasonReward` is paid after every round. */
  private table: Readonly<Record<number, { name: string; seasonReward: readonly RankRewards[] }>> = {};

  override onLoad(): void {
    super.onLoad();
    this.bindBtn(this.find('btn_left'), () => this.showTier(this.tier - 1));
    this.bindBtn(this.find('btn_right'), () => this.showTier(this.tier + 1));
  }
  /**
   * Doesn't call the base version, which would draw the empty default table. It needs show to have
   * run first: without a table there is no tier to read, and showTier would throw.
   */
  override start(): void {
    this.showTier(this.tier);
  }

  /**
   * Only stores the table and the tier; drawing is left to start. The tier needn't be valid, since
   * showTier limits it.
   */
  show(tier: number, ladder: EnumValue<'ladder'> = enums.ladder.score): void {
    const { mgr_table } = this.gd;
    this.table = ladder === enums.ladder.duels ? mgr_table.get_gamePvPConfig() : mgr_table.get_gameRankConfig();
    this.tier = tier;
  }

  private showTier(tier: number): void {
    // The number of entries serves as the highest tier, so the keys must run from 1 without gaps.
    const last = Object.keys(this.table).length;
    // Limits the tier to the table: with 8 tiers, 9 becomes 8 and 0 becomes 1. The arrows are then
    // hidden at the matching end.
    this.tier = Math.min(Math.max(tier, 1), last);
    const { name, seasonReward } = this.table[this.tier];
    this.find('btn_left').active = this.tier > 1;
    this.find('btn_right').active = this.tier < last;
    this.gd.gameTool.getRankPartImg(this.tier, this.find('img_rankPart', Sprite));
    this.find('lbl_rankPart', Label).text = name;
    this.showRewards(seasonReward);
  }
}

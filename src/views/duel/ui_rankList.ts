/*
 * Turns the state of the score ladder into entries for the shared leaderboard and shows the
 * matching tier beside the title. Entries are filtered, converted and then passed to `fill`, which
 * splits them between podium and list.
 */
import type { ScoreEntry, ScoreLadderState } from '../../center/hub/scoreLadder';
import { ROUNDS_PER_SEASON } from '../../center/hub/ladderRecords';
import { enums } from '../../configs';
import { Label, Sprite } from '../../engine';
import { image, label, node, type PictureName } from '../../ui';
import { Leaderboard, leaderboard, rewardButton, scoreText, shownId, validEntries, type Ranked } from './ranking';

const SCORE_ICON: PictureName = 'img/item/img_item_41';

/** Returns the figure and the blade that the player's game uploaded together with the score. */
function figureOf({ data }: ScoreEntry): Pick<Ranked, 'figureId' | 'blade'> {
  // Parsing throws if `data` is missing or malformed, and destructuring throws if it holds null.
  // The fallback keeps one bad upload from breaking the whole board.
  try {
    const { meleeWId, roleSkinId } = JSON.parse(data!);
    return { figureId: Number(roleSkinId) || 1, blade: Number(meleeWId) || 0 };
  } catch {
    return { figureId: 1, blade: 1 };
  }
}

const board = leaderboard('ui_rankList', '巅峰排行', SCORE_ICON, [rewardButton]);
/** The tier of the listed players, shown beside the title. */
const group = node('n_group', { top: 46, x: 262, w: 160, h: 72 }, [
  image('img_group', null, { x: -50, scale: 0.5 }),
  label('lbl_group', '', { style: 'light', x: -20, w: 96, align: 'left' }),
]);

/** Leaderboard of the score ladder. */
export class ui_rankList extends Leaderboard {
  /**
   * The group is appended to a copy of the children, so `board` itself stays unchanged.
   */
  static readonly prefab = { ...board, children: [...board.children!, group] };
  protected override readonly icon = SCORE_ICON;

  override onLoad(): void {
    super.onLoad();
    this.bindBtn(this.find('btn_showRankReward'), () =>
      this.gd.open('layer_rankRewardShow', this.gd.netData.rankModeDt.curPart, enums.ladder.score),
    );
  }

  show({ period, userRank, rankList }: ScoreLadderState): void {
    const { gd } = this;
    const { rank, score, lastGrade } = userRank;
    // After the last round of a season the tier comes from `lastGrade`, which counts from one
    // lower: 2 gives tier 3. Otherwise the player's current part is used. The result is never
    // below 1.
    const tier = Math.max(period > ROUNDS_PER_SEASON ? lastGrade + 1 : gd.netData.rankModeDt.curPart, 1);
    gd.gameTool.getRankPartImg(tier, this.find('img_group', Sprite));
    this.find('lbl_group', Label).text = gd.mgr_table.get_gameRankConfig()[tier]?.name ?? '';
    const ranked = validEntries(rankList).map((entry, i) => ({
      rank: String(i + 1),
      name: entry.nickname,
      id: shownId(entry.userId),
      score: scoreText(entry.score),
      portrait: Number(entry.headpic),
      frame: Number(entry.avatarFrame),
      title: Number(entry.roleTitle),
      ...figureOf(entry),
    }));
    // A rank of 0 shows the text for unlisted players. There is no cap at 100 here, so rank 250 is
    // shown as 250.
    this.fill(ranked, { rank: rank ? String(rank) : '未上榜', score: scoreText(score) });
  }
}

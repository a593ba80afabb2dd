/*
 * Builds and drives the screen of a duel ladder. arenaScreen lays out fixed bands around a
 * scrolling list, and the abstract ArenaView fills them for the duel mode its subclass supplies.
 * Control runs in a loop: refresh asks for the ladder, showLadder stores it and rebuilds podium
 * and rows, and fights, sweeps or team edits can lead back to refresh. The stored ladder and
 * nextRank are shared state that createRow reads, so they have to be set before the rows are
 * shown. Player actions and server calls pass through one RequestGuard.
 */
import {
  challengeRival,
  chooseRival,
  fetchLadderAndReward,
  nextRankToFightFor,
  sweepRival,
} from '../../center/actions/duels';
import type { FightLogEntry, LadderEntry, LadderState } from '../../center/hub/ladders';
import type { DuelMode } from '../../center/ladders/duelModes';
import { PLAYER_HERO_ID } from '../../center/gameTool/lineupUploads';
import { enums } from '../../configs';
import { input, instantiate, Label, ScrollView, Sprite, type Node, type NodeSpec } from '../../engine';
import { isToday, setContinuedTime3 } from '../../libs/tool/calendar';
import { callResult } from '../../libs/network/http';
import {
  button,
  COLOR,
  footer,
  glass,
  HEADER,
  image,
  label,
  list,
  virtualList,
  node,
  emptyState,
  screen,
  setButtonTone,
  sprite,
  well,
  type VirtualList,
  type ColorIcon,
} from '../../ui';
import { BaseView } from '../host/baseView';
import { startCountdown } from '../host/countdown';
import { RequestGuard } from '../host/requestGuard';
import {
  showOnPodium,
  ownProfile,
  podium,
  rankRow,
  RANK_ROW,
  shownId,
  showRanked,
  textIn,
  type Ranked,
} from './ranking';

const SEASON_OVER = '该赛季已经结束!';

/**
 * The bands below are stacked from this offset by adding their heights. A changed height moves
 * everything under it: the list starts 76 + 304 + 96 + 2 * 8 = 492 below TOP and stops 132 + 8 =
 * 140 above the bottom.
 */
const TOP = HEADER + 12;
const STATUS_HEIGHT = 76;
const STAGE_HEIGHT = 304;
const TOOLS_HEIGHT = 96;
const OWN_ROW_HEIGHT = 132;
const GAP = 8;
/** Minimum number of visible rows above the player's own. */
const ROWS_ABOVE_OWN = 2;
/** Position and scale of the players' titles. They are small enough to leave room for a button. */
const TITLE_PLACE = { x: 100, scale: 0.62 };

const toolButton = (name: string, icon: ColorIcon, text: string): NodeSpec =>
  node(
    name,
    { w: 128, h: TOOLS_HEIGHT - 8, color: COLOR.card },
    [image('img', icon, { y: 14, w: 46, h: 46 }), label('lbl', text, { size: 22, y: -23, w: 116 })],
    [sprite('card')],
  );

/**
 * Template that createRow instantiates for each entry. The node names are the contract between the
 * two: img_look is hidden for some entries, and lbl_num inside the price receives the attempt
 * count.
 */
const row = (name: string): NodeSpec =>
  rankRow(name, null, {
    children: [
      image('img_look', 'search', { x: -178, y: -28, w: 36, h: 36, color: COLOR.slate }),
      button('btn_fight', '挑战', { x: 262, w: 138, h: 86, price: { text: ' ', name: 'lbl_num' } }),
    ],
  });

/** Creates a panel that covers the list until the player has set up a team, or until the ladder has loaded. */
const prerequisite = (name: string, text: string, buttonText: string): NodeSpec =>
  glass(`n_${name}`, { w: 560, h: 300, y: -170, active: false }, [
    label(`lbl_${name}`, text, { style: 'light', size: 34, y: 62, w: 500 }),
    button(`btn_${name}Close`, '返回', { x: -128, y: -54 }),
    button(`btn_${name}`, buttonText, { x: 128, y: -54 }),
  ]);

/** Creates the layout of a duel ladder: the podium, the ranking, and the player's own row. */
export const arenaScreen = (name: string, title: string, hasShop: boolean): NodeSpec => {
  // The shop button is optional, so the spacing below is derived from the number of tools.
  // ArenaView itself attaches no handler to btn_shop or btn_ruler; a ladder that wants them to
  // respond has to bind them.
  const tools = [
    toolButton('btn_setBattle', 'heroes', '阵容'),
    toolButton('btn_battleRecord', 'swords', '战报'),
    toolButton('btn_showRankReward', 'gift', '奖励'),
    ...(hasShop ? [toolButton('btn_shop', 'cart', '商店')] : []),
    toolButton('btn_ruler', 'tasks', '规则'),
  ];
  // Each tool gets an equal share of the width, centred on 0. With five tools the x positions are
  // -2, -1, 0, 1 and 2 steps; with four they are -1.5, -0.5, 0.5 and 1.5 steps.
  const step = RANK_ROW.w / tools.length;
  return screen({ name, title }, [
    node('n_status', { top: TOP, w: RANK_ROW.w, h: STATUS_HEIGHT }, [
      image('img_group', null, { x: -290, scale: 0.66 }),
      label('lbl_group', '', { x: -236, w: 180, align: 'left', style: 'heading' }),
      label('lbl_seasonTime', '', { x: 332, y: 16, w: 360, align: 'right', size: 24 }),
      label('lbl_roundTime', '', { x: 332, y: -16, w: 360, align: 'right', size: 24 }),
    ]),
    well('n_podium', { top: TOP + STATUS_HEIGHT, w: RANK_ROW.w, h: STAGE_HEIGHT }, [
      node('n_stand', { y: -19 }, podium(null, false)),
      emptyState('n_vacant', '前三名会站在这里', { active: false }),
    ]),
    node(
      'n_tools',
      { top: TOP + STATUS_HEIGHT + STAGE_HEIGHT + GAP, w: RANK_ROW.w, h: TOOLS_HEIGHT },
      tools.map((one, i) => ({ ...one, x: (i - (tools.length - 1) / 2) * step })),
    ),
    list('n_rows', {
      w: 720,
      top: TOP + STATUS_HEIGHT + STAGE_HEIGHT + TOOLS_HEIGHT + 2 * GAP,
      bottom: OWN_ROW_HEIGHT + GAP,
      columns: 1,
      cell: RANK_ROW.w,
      gap: GAP,
      pad: 4,
    }),
    prerequisite('upLoad', '设置阵容参与玩法', '设置阵容'),
    prerequisite('retry', '没能连上服务器', '重试'),
    footer('n_foot', OWN_ROW_HEIGHT, [rankRow('n_own', null)]),
  ]);
};

/** Base class for the screens of both duel ladders. */
export abstract class ArenaView extends BaseView {
  /**
   * Subclass fields are not assigned yet while this class's own field initialisers run, so those
   * initialisers must not read duelMode directly. The row callback below reads it only when a row
   * is created.
   */
  protected abstract readonly duelMode: DuelMode;
  /** Id of the formation that the team editor opens. */
  protected abstract readonly formationId: number;

  /**
   * Stays null until the first successful answer. A later failed request leaves the previous
   * ladder in place, so the screen keeps showing the last known ranking.
   */
  private ladder: LadderState | null = null;
  /** The rank whose challenge button is highlighted. */
  private nextRank = 0;
  protected readonly requests = new RequestGuard(this);
  /** Server time at the last request. */
  private fetchedAt = 0;
  /**
   * Must be declared before rows, because field initialisers run from top to bottom and rows is
   * built on this scroll view.
   */
  private readonly scroll = this.find('n_rows', ScrollView);
  private readonly rows: VirtualList<LadderEntry> = virtualList(this.scroll, {
    ...RANK_ROW,
    // Rows are built from the ladder, nextRank and attempt count at the moment of creation. They
    // don't update themselves; new data reaches them through rows.show.
    create: (entry) => this.createRow(entry),
    release: (row) => row.destroy(),
  });

  protected abstract showRewards(): void;

  override onLoad(): void {
    // This is a setting of the shared input object, not of this view, so onDestroy has to switch
    // it back on for the other screens.
    input.multiTouch = false;
    // Closes directly, without the map events that leave sends and without waiting for the request
    // guard.
    this.on('onCloseChallengeUi', this.closeSelf);
    this.bindBtn(this.find('btn_close'), this.leave);
    this.bindBtn(this.find('btn_upLoadClose'), this.leave);
    this.bindBtn(this.find('btn_upLoad'), this.editTeam);
    this.bindBtn(this.find('btn_retryClose'), this.leave);
    this.bindBtn(this.find('btn_retry'), () => this.requests.ifFree(() => this.refresh()));
    this.bindBtn(this.find('btn_setBattle'), this.editTeam);
    this.bindBtn(this.find('btn_battleRecord'), this.readLog);
    // Uses ifFree rather than ifOpen, so the rewards can still be looked up after the season has
    // ended.
    this.bindBtn(this.find('btn_showRankReward'), () => this.requests.ifFree(() => this.showRewards()));
  }

  override start(): void {
    const { gd, duelMode } = this;
    const left = (end: number): string => setContinuedTime3(end - gd.serverTime);
    this.schedule(this.refreshOnNewDay, 1);
    startCountdown(this.find('lbl_seasonTime', Label), () => {
      // Both callbacks compute their text from the current server time when called, so a changed
      // season end or round list is picked up without restarting the countdown. A season end of 0
      // gives an empty label.
      const end = duelMode.end(gd);
      if (!end) return '';
      return end > gd.serverTime ? `赛季倒计时：${left(end)}` : '本赛季已结束';
    });
    // The newcomers' ladder has no rounds of its own, so it shows the countdown of the main duel ladder.
    startCountdown(this.find('lbl_roundTime', Label), () => {
      const roundEnds = gd.mgr_game.gamePvPRoundTime;
      if (!roundEnds.length) return '';
      // Takes the first end that is still ahead, which is the current round only if the list is in
      // ascending order. With ends 100, 200 and 300 and a server time of 150, it counts down to
      // 200. If all have passed, the text announces the next season.
      const end = roundEnds.find((one) => one > gd.serverTime);
      return end ? `本轮倒计时：${left(end)}` : '新赛季即将开始';
    });
    this.refresh();
  }

  override onDestroy(): void {
    input.multiTouch = true;
    super.onDestroy();
  }

  // Requests

  private ifOpen(then: () => void): void {
    // Checks the season at the moment of the press, since it can end while the screen is open.
    this.requests.ifFree(() => {
      if (this.duelMode.isOpen(this.gd)) then();
      else this.showTip(SEASON_OVER);
    });
  }

  /** Reloads the ladder on a new day, because attempts, rounds and seasons may have changed. */
  private refreshOnNewDay(): void {
    // Runs every second from start. The isNetSend check keeps it from starting a second request
    // while one is under way.
    if (!isToday(this.fetchedAt, this.gd.serverTime) && !this.requests.isNetSend) this.refresh();
  }

  private refresh(): void {
    // Set when the request is sent, not when it is answered. After a failure the check that runs
    // every second therefore does not ask again until the next day, and the player decides when to
    // retry.
    this.fetchedAt = this.gd.serverTime;
    const [upLoad, retry] = ['n_upLoad', 'n_retry'].map((name) => this.find(name));
    upLoad.active = retry.active = false;
    this.requests.ask((answered) =>
      fetchLadderAndReward(this.gd, this.duelMode, (result, ladder) =>
        answered(() => {
          if (result === callResult.success && ladder) this.showLadder(ladder);
          else if (result === callResult.noAnswer) this.showTip(enums.tipStr.checkNetwork);
          // At most one of the two panels is shown. A missing team takes precedence; the retry
          // panel appears only if no ladder has ever been loaded, so a failed reload doesn't cover
          // a ranking that is still visible.
          upLoad.active = result === callResult.noTeam;
          retry.active = !upLoad.active && !this.ladder;
          this.find('n_vacant').active = !this.ladder;
          // Runs for every result, even without a ladder: the own row then shows the profile with
          // the text for an unlisted player.
          this.showOwn();
        }),
      ),
    );
  }

  // Display

  private showLadder(ladder: LadderState): void {
    // The ladder and nextRank must be in place before rows.show, because createRow compares each
    // entry with both.
    this.ladder = ladder;
    this.nextRank = nextRankToFightFor(this.gd, this.duelMode, ladder);
    // Relies on rankList being sorted by rank and starting at 1, as does the scroll offset below.
    // With fewer than three entries the remaining places are not touched.
    ladder.rankList.slice(0, 3).forEach((entry, i) => showOnPodium(this, i, this.rankedWithLeader(entry)));
    this.rows.show(ladder.rankList);
    // Read after rows.show, so that the limit belongs to the new rows.
    const { maxOffset } = this.scroll;
    // An unlisted player counts as 0 and ends up at the top of the list. A rank beyond the listed
    // players is cut to the last listed one.
    const own = Math.min(ladder.userRank?.rank ?? 0, this.duelMode.rankedPlayers);
    // Chooses the topmost row to show: two above the player's own, or the next rank to fight for
    // if that is higher up. At rank 50 with next rank 45 the list starts at 45, so 44 rows are
    // skipped. If nextRank is 0, it starts at 48.
    const first = Math.min(own - ROWS_ABOVE_OWN, this.nextRank || own);
    this.scroll.offset = Math.max(0, Math.min((first - 1) * (RANK_ROW.h + GAP), maxOffset));
  }

  private showOwn(): void {
    const { gd, ladder, duelMode } = this;
    const tier = duelMode.tier(gd, ladder);
    gd.gameTool.getRankPartImg(tier, this.find('img_group', Sprite));
    // A name fixed by the duel mode wins over the name in the tier table. If neither exists, the
    // label stays empty.
    this.find('lbl_group', Label).text = duelMode.tierName ?? gd.mgr_table.get_gameRankConfig()[tier]?.name ?? '';
    const rank = ladder?.userRank?.rank ?? 0;
    Object.assign(this.find('n_own').findDeep('n_title')!, TITLE_PLACE);
    const rankText = rank > 0 && rank <= duelMode.rankedPlayers ? String(rank) : '未上榜';
    showRanked(this, this.find('n_own'), { ...ownProfile(gd), rank: rankText, score: '' });
  }

  /**
   * An entry whose userId is 0 is not a player and gets a fixed name and portrait. For players the
   * picture fields are converted to numbers, and a title that isn't a number becomes 0. Without a
   * nickname the shown id is used minus its prefix, so "id:123" becomes "玩家123".
   */
  private rankedOf({ rank, userId, nickname, headpic, avatarFrame, roleTitle }: LadderEntry): Ranked {
    const id = shownId(userId);
    return {
      rank: String(rank),
      id,
      score: '',
      ...(userId
        ? {
            name: nickname || `玩家${id.slice('id:'.length)}`,
            portrait: Number(headpic),
            frame: Number(avatarFrame),
            title: Number(roleTitle) || 0,
          }
        : { name: '幸存者', portrait: 1, frame: 1, title: 0 }),
    };
  }

  /**
   * Converts an entry for the podium, including the figure of the listed player's main hero if the line-up can be read.
   */
  private rankedWithLeader(entry: LadderEntry): Ranked {
    const team = entry.userId ? this.gd.gameTool.readUploadedTeam(entry.data) : null;
    const hero = team?.pvpPlayerInfoList.find(({ id }) => id === PLAYER_HERO_ID);
    // Three cases: an entry without a player shows the main hero's default figure; a readable team
    // shows that hero's skin, or his own id if no skin is set; a team that is unreadable or lacks
    // the hero gives 0.
    const figureId = entry.userId ? (hero ? hero.curUseSkin || PLAYER_HERO_ID : 0) : PLAYER_HERO_ID;
    return { ...this.rankedOf(entry), figureId, blade: hero?.weapon_melee[0] };
  }

  private createRow(entry: LadderEntry): Node {
    const { gd, duelMode } = this;
    const node = instantiate(row('n_row'));
    Object.assign(node.findDeep('n_title')!, TITLE_PLACE);
    showRanked(this, node, this.rankedOf(entry));
    node.findDeep('img_look')!.active = entry.userId !== 0;
    this.bindBtn(node, () => this.inspect(entry), undefined, { noScale: true });
    const button = node.findDeep('btn_fight')!;
    // Positive if the entry is ranked better than the player. At rank 10, the entry at rank 7
    // gives 3 and can be challenged if the mode allows that distance; the entry at rank 12 gives
    // -2 and can be swept. The player's own entry gives 0 and has no button.
    const above = (this.ladder?.userRank?.rank ?? 0) - entry.rank;
    button.active = duelMode.isOpen(gd) && above !== 0 && above <= duelMode.maxChallengeDistance;
    if (!button.active) return node;
    const isSweep = above < 0;
    button.children[0].getComponent(Label)!.text = isSweep ? '扫荡' : '挑战';
    const { curUseNum: used } = duelMode.record(gd);
    textIn(node, 'lbl_num').text = `${used}/${duelMode.dailyAttempts}`;
    // The order of these cases matters: used-up attempts turn the button grey whatever the rank,
    // then sweeps are green, then other challenges are cream. Only the challenge for nextRank
    // keeps the default tone and so stands out.
    if (used >= duelMode.dailyAttempts) setButtonTone(button, 'grey');
    else if (isSweep) setButtonTone(button, 'green');
    else if (entry.rank !== this.nextRank) setButtonTone(button, 'cream');
    // Bound whatever the tone, so a grey button still passes the press on to the action.
    this.bindBtn(button, () => this.requests.ifFree(() => (isSweep ? this.sweep(entry) : this.fight(entry))));
    return node;
  }

  // Player actions

  private fight(entry: LadderEntry): void {
    this.requests.ask((answered) =>
      challengeRival(
        this.gd,
        this.duelMode,
        entry,
        () => this.valid,
        (result) => answered(() => this.onLadderAnswer(result)),
      ),
    );
  }
  private sweep(entry: LadderEntry): void {
    this.requests.ask((answered) =>
      sweepRival(this.gd, this.duelMode, entry, (result) =>
        answered(() => {
          // A sweep changes the attempt count on every button, so the rows are rebuilt. Without an
          // answer the player gets a tip about the rewards instead of the general network tip,
          // which is why this case comes before onLadderAnswer.
          if (result === callResult.success) this.refresh();
          else if (result === callResult.noAnswer) this.showTip(enums.tipStr.rewardsLater);
          else this.onLadderAnswer(result);
        }),
      ),
    );
  }
  /**
   * Reacts to just two results. If the ranks have moved, the rows on screen are out of date and
   * the ladder is loaded again; other results cause nothing here.
   */
  private onLadderAnswer(result: number): void {
    if (result === callResult.noAnswer) this.showTip('网络不稳定!');
    if (result === callResult.ranksMoved) this.refresh();
  }

  private inspect(entry: LadderEntry): void {
    this.ifOpen(() => {
      if (!entry.userId) return;
      // layer_pvpInfo reads the rival from gd.gameTool.pvpRivalInfo, so it may be opened only
      // after chooseRival has succeeded.
      if (chooseRival(this.gd, this.duelMode, entry)) this.gd.open('layer_pvpInfo');
      else this.showTip('对方的阵容无法读取');
    });
  }

  private editTeam(): void {
    // The team editor calls back when this screen may already be closed, hence the check of valid
    // before reloading.
    this.ifOpen(() => this.gd.open('layer_brokenBrigdeDef', this.formationId, () => this.valid && this.refresh()));
  }

  private readLog(): void {
    this.ifOpen(() =>
      this.requests.ask((answered) =>
        this.duelMode.log(this.gd, (result, log?: FightLogEntry[]) =>
          answered(() => {
            // A successful answer without a log is passed on as an empty list, for which the log
            // screen shows a note.
            if (result === callResult.success) this.gd.open('layer_pvpFightLog', log ?? []);
            else if (result === callResult.noAnswer) this.showTip(enums.tipStr.checkNetwork);
          }),
        ),
      ),
    );
  }

  private leave(): void {
    // The map is told to update and show itself before this view closes. While a request is under
    // way, the guard decides whether leaving is possible.
    this.requests.ifFree(() => {
      this.emit('onUpdateMapRed');
      this.emit('showUiMap');
      this.closeSelf();
    });
  }
}

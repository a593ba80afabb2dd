/*
 * Describes the modes beside the main line as data and builds a map button from each description.
 * Every entry pairs fixed values with optional callbacks that receive the `GD`, so visibility,
 * closure and badges follow the player's state at the moment of the call. The small predicates
 * above the table are shared between entries and keep the ladders consistent with each other.
 * `prepare` is the asynchronous step: it hands over to a service call, and the screen should open
 * only when `open` is called. `modeButton` uses just the fixed values and evaluates none of the
 * callbacks.
 */
import { uploadNewcomerTeam } from '../../../center/actions/duels';
import { isScoreSeason } from '../../../center/actions/scoreLadder';
import type { GD } from '../../../center/GD';
import { resendRunsAndJoin } from '../../../center/actions/scoreLadder';
import { hasLevelChest } from '../../../center/sorties/levels';
import { SIDE_MODES } from '../../../center/sorties/sideModes';
import { defines, enums, type ScreenWithoutArgs } from '../../../configs';
import { callResult } from '../../../libs/network/http';
import { image, label, node, redDot, type PictureName } from '../../../ui';
import type { NodeSpec } from '../../../engine';

/** A mode other than the main line, with its button on the map. */
export interface ModeEntry {
  /**
   * Becomes the name of the button's node in `modeButton`, so it has to be unique among the
   * entries.
   */
  button: string;
  name: string;
  icon: PictureName;
  /** Game day on which the mode unlocks. */
  fromDay: number;
  /**
   * The type admits only screens that need no arguments, because an entry has no place to store
   * any.
   */
  opens: ScreenWithoutArgs;
  /** Analytics event that is sent when the player enters the mode. */
  statisticsEvent?: string;
  /** Whether the mode opens even while another one is waiting for its service. */
  opensWhileWaiting?: boolean;
  /** Whether the button is shown. Some modes appear only if the operator has enabled them. */
  isShown?(gd: GD): boolean;
  /**
   * Whether the mode has something to draw attention to, such as unused attempts or an unopened
   * box.
   */
  hasBadge?(gd: GD): boolean;
  /** Whether the mode is closed, even if it is already unlocked. */
  isClosed?(gd: GD): boolean;
  /** Queries a service before the screen opens. Calls `open` or `fail` when it is done. */
  prepare?(gd: GD, open: () => void, fail: () => void): void;
}

/**
 * Completes the path of a mode's picture. The parameter is a plain string, so the compiler doesn't
 * notice a misspelt name.
 */
const icon = (name: string): PictureName => `img/screens/mode_${name}`;

/** Whether the newcomers' ladder is active for the player. If so, the other ladders are closed. */
const isNewcomer = ({ mgr_game }: GD): boolean => mgr_game.isInNewPlayerPvp === 1;
/**
 * Chooses between two ladders. If `pvpMode` is 1, `btn_rankMode` is shown and `btn_pvp` is hidden;
 * with any other value it is the other way round.
 */
const hasRankMode = ({ ad }: GD): boolean => ad.disanfang.headInfo.pvpMode === 1;
/**
 * Needs both the game's own flag and the one from `headInfo`. It shows the newcomers' ladder and
 * also hides the spring trial.
 */
const hasNewcomerLadder = ({ mgr_game, ad }: GD): boolean =>
  mgr_game.newPlayerPvpIsOpen && ad.disanfang.headInfo.Generalinn;

/**
 * `curUseNum` counts used attempts, so the badge goes out when it reaches the limit. If the limit
 * were 5, 4 used attempts would still show the badge and 5 wouldn't.
 */
const hasArenaAttempts = (gd: GD): boolean =>
  !isNewcomer(gd) &&
  gd.ad.disanfang.headInfo.isOpenPeopleGame &&
  gd.isInPvPSeason(gd.serverTime) &&
  gd.netData.pvpModeDt.curUseNum < defines.pvpModeGameNum;

/**
 * The unlock days are copied from `defines` when the module loads, whereas the callbacks read the
 * player's data each time they run.
 */
export const MODE_ENTRIES: readonly ModeEntry[] = [
  {
    button: 'btn_challenge',
    name: '每日挑战',
    icon: icon('challenge'),
    fromDay: defines.challengeUnLockDay,
    opens: 'ui_challenge',
    statisticsEvent: 'Daily_Challenge_Display',
    // The assertions rely on `SIDE_MODES` having an entry with `attempts` for this mode. Without
    // it, this throws.
    hasBadge: (gd) => SIDE_MODES[enums.gameMode.challenge]!.attempts!.left(gd) > 0,
  },
  {
    button: 'btn_endlessDefense',
    name: '无尽防守',
    icon: icon('endless'),
    fromDay: defines.endLessModeUnLockDay,
    opens: 'ui_endLess',
    statisticsEvent: 'Endless_Defense_Display',
    hasBadge: ({ mgr_game }) => mgr_game.isShowMapUIRed,
  },
  {
    button: 'btn_pvp',
    name: '竞技场',
    icon: icon('arena'),
    fromDay: defines.pvpModeUnlockDay,
    opens: 'ui_pvp',
    statisticsEvent: 'ship_Challenge_Display',
    isShown: (gd) => !hasRankMode(gd),
    isClosed: isNewcomer,
    hasBadge: hasArenaAttempts,
    // `initPvPDate` runs before the request. `open` is passed on as the callback, so
    // `upNextGroupPvPDt` determines when the screen appears.
    prepare(gd, open) {
      gd.gameTool.initPvPDate();
      gd.upNextGroupPvPDt(open);
    },
  },
  {
    button: 'btn_rankMode',
    name: '巅峰挑战',
    icon: icon('ladder'),
    fromDay: defines.rankModeUnlockDay,
    opens: 'ui_rankMode',
    statisticsEvent: 'Peak_Challenge_Display',
    isShown: hasRankMode,
    isClosed: isNewcomer,
    // The cheap flags come first, so attempts are counted only for a player who can use the ladder
    // in the current season.
    hasBadge: (gd) => !isNewcomer(gd) && isScoreSeason(gd) && SIDE_MODES[enums.gameMode.rank]!.attempts!.left(gd) > 0,
    // Only a missing answer keeps the screen shut. Any other result, even a refusal, still opens
    // it.
    prepare: (gd, open, fail) => resendRunsAndJoin(gd, (result) => (result === callResult.noAnswer ? fail() : open())),
  },
  {
    button: 'btn_hardMode',
    name: '困难模式',
    icon: icon('hard'),
    fromDay: defines.hardModUnLockDay,
    opens: 'ui_hardMode',
    statisticsEvent: 'Hard_Mode_Display',
  },
  {
    button: 'btn_cataclysm',
    name: '灾变区',
    icon: icon('cataclysm'),
    fromDay: defines.cataclysmModeUnlockDay,
    opens: 'ui_cataclysm',
    statisticsEvent: 'Catastrophe_Display',
    hasBadge: hasLevelChest,
  },
  {
    button: 'btn_bossTest',
    name: 'Boss试炼',
    icon: icon('boss'),
    fromDay: defines.bossTestModeUnlockDay,
    opens: 'ui_bossTest',
    statisticsEvent: 'Boss_Trial_Display',
    opensWhileWaiting: true,
    hasBadge: ({ mgr_game }) => mgr_game.isShowRoleBreakPassCheckRed,
  },
  {
    button: 'btn_brokenBridge',
    name: '断桥防守',
    icon: icon('bridge'),
    fromDay: defines.brokenBrigdemModeUnlockDay,
    opens: 'ui_goOutBrokenBridge',
    hasBadge: ({ netData }) => netData.brokenBridge.boxNum > 0,
  },
  {
    button: 'btn_newYearBossTest',
    name: '迎春试炼',
    icon: icon('spring'),
    fromDay: defines.nianBossTest,
    opens: 'ui_newYearBossTest',
    opensWhileWaiting: true,
    // Tests whether the newcomers' ladder is on offer, not whether the player takes part in it, so
    // the two buttons are never shown together.
    isShown: (gd) => gd.ad.disanfang.headInfo.isOpenNianGame && !hasNewcomerLadder(gd),
    hasBadge: ({ mgr_game }) => mgr_game.isShowNewYearBossUIRed,
  },
  {
    button: 'btn_newPlayerPvp',
    name: '新人擂台',
    icon: icon('newcomers'),
    fromDay: defines.newPlayerPvpModeUnlockDay,
    opens: 'ui_newPlayerPvp',
    statisticsEvent: 'Peak_person_Display',
    isShown: hasNewcomerLadder,
    // Closed until the server time reaches `Newcontr`; at exactly that time it is open.
    isClosed: (gd) => gd.serverTime < gd.ad.disanfang.headInfo.Newcontr,
    // A player who sees the button but isn't in the newcomers' ladder gets no badge, however many
    // attempts are unused.
    hasBadge: (gd) => isNewcomer(gd) && gd.netData.newPvpModeDt.curUseNum < defines.newPlayerpvpModeGameNum,
    prepare: uploadNewcomerTeam,
  },
];

export const ENTRY_SIZE = { w: 156, h: 142 };

/**
 * `lbl_day` starts inactive, so a new button looks unlocked until the day is switched on. A mode
 * with `fromDay` 3 would carry the text "第3天".
 */
export const modeButton = ({ button, name, icon: picture, fromDay }: ModeEntry): NodeSpec =>
  node(button, ENTRY_SIZE, [
    redDot({ x: 46, y: 58 }),
    image('img_mode', picture, { y: 16 }),
    label('lbl_day', `第${fromDay}天`, { style: 'name', y: -18, active: false }),
    label('lbl_name', name, { size: 24, y: -54, w: ENTRY_SIZE.w - 8 }),
  ]);

import { uploadNewcomerTeam } from '../../../center/actions/duels';
import { isScoreSeason } from '../../../center/actions/scoreLadder';
import type { GD } from '../../../center/GD';
import { joinScoreLadder } from '../../../center/actions/scoreLadder';
import { SIDE_MODES } from '../../../center/sorties/sideModes';
import { defines, enums, type PlainScreen } from '../../../configs';
import { image, label, node, redDot, type PictureName } from '../../../ui';
import type { NodeSpec } from '../../../engine';

/** A mode beside the main line, as the chapter view leads to it. */
export interface ModeEntry {
  button: string;
  name: string;
  icon: PictureName;
  /** From this day on. */
  day: number;
  opens: PlainScreen;
  /** Its name in the statistics. */
  event?: string;
  /** It opens also while a ladder is being asked. */
  isFree?: boolean;
  /** Only what the operator has open is shown. */
  isShown?(gd: GD): boolean;
  hasDot?(gd: GD): boolean;
  /** Closed for a reason of its own. */
  isClosed?(gd: GD): boolean;
  /** Must answer before the screen opens. */
  ask?(gd: GD, open: () => void, fail: () => void): void;
}

const icon = (name: string): PictureName => `img/screens/mode_${name}`;

/** Newcomers have a ladder of their own; the others are closed to them. */
const isNewcomer = ({ mgr_game }: GD): boolean => mgr_game.isInNewPlayerPvp === 1;
const hasRankMode = ({ ad }: GD): boolean => ad.disanfang.headInfo.pvpMode === 1;
const hasNewcomerLadder = ({ mgr_game, ad }: GD): boolean =>
  mgr_game.newPlayerPvpIsOpen && ad.disanfang.headInfo.Generalinn;

const hasArenaAttempts = (gd: GD): boolean =>
  !isNewcomer(gd) &&
  gd.ad.disanfang.headInfo.isOpenPeopleGame &&
  gd.isInPvPSeason(gd.serverTime) &&
  gd.netData.pvpModeDt.curUseNum < defines.pvpModeGameNum;

export const MODES: readonly ModeEntry[] = [
  {
    button: 'btn_challenge',
    name: '每日挑战',
    icon: icon('challenge'),
    day: defines.challengeUnLockDay,
    opens: 'ui_challenge',
    event: 'Daily_Challenge_Display',
    hasDot: (gd) => SIDE_MODES[enums.gameMode.challenge]!.attempts!.left(gd) > 0,
  },
  {
    button: 'btn_endlessDefense',
    name: '无尽防守',
    icon: icon('endless'),
    day: defines.endLessModeUnLockDay,
    opens: 'ui_endLess',
    event: 'Endless_Defense_Display',
    hasDot: ({ mgr_game }) => mgr_game.isShowMapUIRed,
  },
  {
    button: 'btn_pvp',
    name: '竞技场',
    icon: icon('arena'),
    day: defines.pvpModeUnlockDay,
    opens: 'ui_pvp',
    event: 'ship_Challenge_Display',
    isShown: (gd) => !hasRankMode(gd),
    isClosed: isNewcomer,
    hasDot: hasArenaAttempts,
    ask(gd, open) {
      gd.gameTool.initPvPDate();
      gd.upNextGroupPvPDt(open);
    },
  },
  {
    button: 'btn_rankMode',
    name: '巅峰挑战',
    icon: icon('ladder'),
    day: defines.rankModeUnlockDay,
    opens: 'ui_rankMode',
    event: 'Peak_Challenge_Display',
    isShown: hasRankMode,
    isClosed: isNewcomer,
    hasDot: (gd) => !isNewcomer(gd) && isScoreSeason(gd) && SIDE_MODES[enums.gameMode.rank]!.attempts!.left(gd) > 0,
    ask: (gd, open, fail) => joinScoreLadder(gd, (code) => (code === 3 ? fail() : open())),
  },
  {
    button: 'btn_hardMode',
    name: '困难模式',
    icon: icon('hard'),
    day: defines.hardModUnLockDay,
    opens: 'ui_hardMode',
    event: 'Hard_Mode_Display',
  },
  {
    button: 'btn_cataclysm',
    name: '灾变区',
    icon: icon('cataclysm'),
    day: defines.cataclysmModeUnlockDay,
    opens: 'ui_cataclysm',
    event: 'Catastrophe_Display',
  },
  {
    button: 'btn_bossTest',
    name: 'Boss试炼',
    icon: icon('boss'),
    day: defines.bossTestModeUnlockDay,
    opens: 'ui_bossTest',
    event: 'Boss_Trial_Display',
    isFree: true,
    hasDot: ({ mgr_game }) => mgr_game.isShowRoleBreakPassCheckRed,
  },
  {
    button: 'btn_brokenBridge',
    name: '断桥防守',
    icon: icon('bridge'),
    day: defines.brokenBrigdemModeUnlockDay,
    opens: 'ui_goOutBrokenBridge',
  },
  {
    button: 'btn_newYearBossTest',
    name: '迎春试炼',
    icon: icon('spring'),
    day: defines.nianBossTest,
    opens: 'ui_newYearBossTest',
    isFree: true,
    isShown: (gd) => gd.ad.disanfang.headInfo.isOpenNianGame && !hasNewcomerLadder(gd),
    hasDot: ({ mgr_game }) => mgr_game.isShowNewYearBossUIRed,
  },
  {
    button: 'btn_newPlayerPvp',
    name: '新人擂台',
    icon: icon('beginners'),
    day: defines.newPlayerPvpModeUnlockDay,
    opens: 'ui_newPlayerPvp',
    event: 'Peak_person_Display',
    isShown: hasNewcomerLadder,
    isClosed: (gd) => gd.serverTime < gd.ad.disanfang.headInfo.Newcontr,
    hasDot: (gd) => isNewcomer(gd) && gd.netData.newPvpModeDt.curUseNum < defines.newPlayerpvpModeGameNum,
    ask: uploadNewcomerTeam,
  },
];

export const ENTRY = { w: 156, h: 142 };

/** The dot is its first child. */
export const entry = ({ button, name, icon: picture, day }: ModeEntry): NodeSpec =>
  node(button, ENTRY, [
    redDot({ x: 46, y: 58 }),
    image('img_mode', picture, { y: 16 }),
    label('lbl_day', `第${day}天`, { style: 'name', y: -18, active: false }),
    label('lbl_name', name, { size: 24, y: -54, w: ENTRY.w - 8 }),
  ]);

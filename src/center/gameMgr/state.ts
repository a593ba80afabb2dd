import { enums, type GameMode, type GameProcess, type GuideStep, type MapType } from '../../configs';
import type { ResponseGuideStep, UiWindowType, WeatherType } from '../../configs';
import type { Node, Point } from '../../engine';
import type { EndlessSkillRow } from '../../../content/zombies/endless';
import type { Mutable } from '../../libs/tool/values';
import type { Dict, CelebrationReward, Time } from '../record';
import type { LinkTarget } from '../../configs';
import type { CommonGetDt } from '../../libs/payloads';
import { DespawnQueue } from '../despawnQueue';
import { area } from './area';
import { FeatureState } from './features';
import type { SnakeGiftStep } from './offers';

/** The camera is moved by the player, follows the hero, or stands at `camarePos`. */
export const CAMERA_ROAM = 1;
export const CAMERA_FOLLOW = 2;
export const CAMERA_FIXED = 3;
export type CameraType = typeof CAMERA_ROAM | typeof CAMERA_FOLLOW | typeof CAMERA_FIXED;

/** What targeting asks of a unit's component. */
export interface FieldUnit {
  readonly node: Node;
  /** 4 is dead, for heroes and zombies alike. */
  readonly roleState: number;
  readonly isInitFinish: boolean;
  /**
   * The middle of its figure, from which distances are measured, and the point near its feet that shots aim at; null
   * before the unit is set up.
   */
  readonly circlePos: Point | null;
  readonly bodyPos: Point | null;
  /** Where it is going: pixels in a sixtieth of a second. */
  readonly curSpeedDir?: Point;
}

/** A companion, or a hero of either side in a duel. */
export interface FieldHero extends FieldUnit {
  /** Uid of the hero. */
  readonly id: number;
}

export interface FieldContainer {
  readonly node: Node;
  readonly mapId: string;
  readonly curHp: number;
  /** Where a pet stands to search it. */
  readonly searchPos: Point | null;
}

/** Who is on the field, under the unit id. */
export interface LoadedUnit<Ts = FieldUnit> {
  Id: string;
  /** The unit's main component. */
  ts: Ts;
}

/** A zombie, also one that fights for the player, or a unit of the rival's side in a duel. */
export interface LoadedMon extends LoadedUnit {
  /** Key of the map it is on. */
  mapId: string;
  /** Row of the monster table; 0 for a rival hero, 1 for all that heroes have summoned. */
  type: number;
  mapType: MapType;
}

export interface LoadedCol extends LoadedUnit<FieldContainer> {
  mapId: string;
  type: number;
}

/** A building that is attacked along its walls. */
export interface LoadedBuild<Ts> extends LoadedUnit<Ts> {
  /** Corners in the space of its layer. */
  body: readonly Point[];
}

/** A zombie or container of a room: what is known of it while the party isn't there. */
export interface SavedRoomUnit {
  Id: string;
  hp: number;
  type: number;
  initPos: Point;
  scaleX?: number;
  scaleY?: number;
}

export interface CampWaypoint {
  id: string;
  /** Points that can be walked to directly. */
  neighbor: readonly number[];
  x: number;
  y: number;
}

export type EndlessSkillEntry = Mutable<EndlessSkillRow>;

/** A pet's healing skill, and how often it can still be used. */
interface PetBandage {
  id: number;
  num: number;
}

const { gameMode, mapType, uiWindowType } = enums;

/** The running game. Nothing of it is saved. */
export class GameState extends FeatureState {
  // Course of the game
  gameProcess: GameProcess | null = null;
  /** Jobs that must be done before play starts. */
  gameReadyNum = 0;
  isPause = true;
  /** Pauses that were not resumed yet. */
  pauseGameNum = 0;
  /** Seconds of play since the scene started; the pause doesn't count. */
  allTimeCallNum = 0;
  /** Running step of the first tutorial, and of the one that goes on in play. */
  curGuideIndex: GuideStep | null = null;
  curResponseGuideIndex: ResponseGuideStep | null = null;

  // Screen and camera
  curUiWindow: UiWindowType = uiWindowType.camp;
  cameraType: CameraType = CAMERA_ROAM;
  /** Where it stands in duels and on the bridge. */
  camarePos: Point = { x: 0, y: 0 };
  /** Where the camera is now. */
  cameraPos: Point = { x: 0, y: 0 };
  /** Edges within which the arrow to the exit is hidden. */
  topY = 0;
  bottomY = 0;
  limitX = 0;
  /** How far the camera sees up, down and to each side. */
  viewTopY = 0;
  viewBottomY = 0;
  viewLimitX = 0;
  /** What the camera sees of the map. */
  readonly viewLimitPos = area();
  /** Where the camp's free view ends below: the upper edge of the bar with the tabs, from the middle of the screen. */
  campUiBottomY = 0;
  /** Where it ends above: the lower edge of the upper bars. */
  campUiTopY = 0;
  /** What the tutorial points at, by step. */
  readonly guideMaskPos: Partial<Record<GuideStep | ResponseGuideStep, Point>> = {};

  // Map, mode, day
  /** Key of the map that the hero is in: "map_1", "room_b5", "camp_1". */
  inMapType = '';
  curMapType: MapType = mapType.outMap;
  /** The level that is played: in the hard mode and the cataclysm one of theirs, else the day. */
  curLoadMapId = 1;
  /** Where one can walk on the shown map, and in the streets even while a room is shown. */
  limitPos = area();
  maplimitPos = area();
  /** Doors let the party through. */
  isCanTransmit = true;
  gameModeType: GameMode = gameMode.normal;
  curDay = 1;
  isNight = false;
  curWeatherType: WeatherType = 0;
  /** Level of the broken bridge that is played. */
  curBrokenBridgeId = 1;
  /** Level of the bridge's zombies, by quality. */
  mLevelList: number[] = [];
  /** Where the way back to the camp is; null until it has opened. */
  mapDoorPos: Point | null = null;
  /** The player was told that the exit is open. */
  isShowExitEffect = false;
  /** Shown once the next day has begun. */
  passDayTipStr = '';
  /** Behind `getCurChapter()` while the pack of a new chapter waits to be offered. */
  curGameChapter = 0;
  /** Today, counted from the first login, which was on day 1. */
  playerLoginDay = 1;

  // Limits and targets of the sortie
  /** The mode's clock runs. */
  isPassTime = false;
  /** Seconds that are left, and those with which the run, or each wave of endless defence, begins. */
  gameModeTimeNum = 0;
  endLessLimitTime = 0;
  /** Kills that end the run, or its last wave; 0 is none. */
  gameModeTargetNum = 0;
  /** Kills of the run, by which challenges and the bridge are measured. */
  gameMode1Num = 0;
  /** Zombies in the streets and their houses when the sortie begins. */
  outMapLoadMonMaxNum = 0;
  /** Kills that open the exit. */
  showDoorNum = 0;
  /** Zombies of the map that were killed, and its bosses that are still alive. */
  killOutMapLoadMonNum = 0;
  outMapLoadBossNum = 0;
  /** Ids of the bosses that were counted. */
  readonly outMapBossList = new Set<string>();
  /** Kills and points of a run on the score ladder. */
  gameRankKillNum = 0;
  gameRankScore = 0;
  /** Seconds that were left when the target was reached. */
  gameRankNextTime = 0;
  /** Seconds since the last zombie came, where all spawners share one clock. */
  gameRankResponCreTime = 0;
  /** Damage done to the boss of the trial, which is the score; then the same in the spring trial. */
  bossTestPointNum = 0;
  newYearbossTestPointNum = 0;
  /** The trial is over: the next hit scores no more. */
  bossTestOver = false;
  newYearBossTestOver = false;
  /** Hits of a trial's boss, and all in duels, grow stronger with time: seconds since they last did, and the factor. */
  bossAtkBuffTime = 0;
  bossAtkBuffNum = 1;
  pvpAtkBuffTime = 0;
  pvpAtkBuffNum = 1;
  /** Running number of spawned zombies, part of their ids. */
  responMonNum = 0;
  /** Zombies on the field now, with those that are still falling. */
  trueMonNodeNum = 0;
  /** The camp is attacked, and how many zombies of that night aren't on the field yet. */
  isNightWave = false;
  zombiesToCome = 0;
  /** 1 while a wave waits for the party to leave a house, else 0. */
  roomOutRespon = 0;
  /** Bandages and bullets that the level allows, and how many were used. */
  resLimitList: [bandages: number, bullets: number] = [0, 0];
  curResUseNum: [bandages: number, bullets: number] = [0, 0];
  /** Loot: kind -> id -> count. */
  goOutItemList_hard: Dict<Dict<number>> = {};
  /** Found by searching in a cataclysm, where other loot is held back: the player's at once, and listed at the end. */
  cataclysmFinds: CommonGetDt[] = [];
  /** What bosses dropped; paid when the day or the night is won. */
  bossRewardItemList: Dict<number> = {};
  /** Weight that hero skills add to the greatest loot of a container. */
  colRewardBuff = 0;
  /** Fewest bullets that a gun of the party needs for a shot. */
  curMinBulletCost = 1;
  /** `weapon_atkType` of the save before the broken bridge, where everybody takes his gun. */
  weaponBeforeBridge = 1;

  // Endless defence
  /** Kills in this wave, its number, and how many zombies it has. */
  killModeMonNum = 0;
  curEndLessMonWave = 1;
  curEndLessMonNum = 0;
  /** Waves until the next skill, and skills owed for waves that were skipped. */
  endLessSkillNum = 0;
  endLessSelectSkillNum = 0;
  /** On offer, and taken. */
  endLessAllSkillList: Dict<EndlessSkillEntry> = {};
  endLessSkillList: Dict<EndlessSkillEntry> = {};

  // Spring trial
  curNewBossTestId = 194;
  /** Nothing uses it. */
  curNewYearBossTestWaveNum = 1;
  curNewYearBossHP = 0;
  /** The boss whose turn it is, from 1, and the one that the player saw last. */
  curNewYearBossSelectNum = 0;
  lastSelectNewYearBoss = 0;
  /** The day of the trial to which that boss belongs, as the service names it. */
  curSelectNewYearBossDay = '';

  // The party; names with PvP are the rival's in a duel
  /** The player's hero while there is one on the field. */
  playerTs: FieldUnit | null = null;
  /** Row of the skill that brings bats while the player's hero wears their skin, else 0. */
  curSkill = 0;
  /** Active skill: its id, damage factor and charges. */
  roleSkillDt0 = 0;
  roleSkillDt1 = 0;
  roleSkillDt2 = 0;
  rolePvPSkillDt0 = 0;
  rolePvPSkillDt1 = 0;
  rolePvPSkillDt2 = 0;
  /** What makes bandages heal more: [chance in percent, bonus (1: twice as much)], and what refining adds. */
  useBandage: (readonly number[])[] = [];
  useBandageRefine = 0;
  useBandagePvP: (readonly number[])[] = [];
  useBandageRefinePvP = 0;
  /** A pet's healing skill takes the place of bandages; id 0 is none. */
  bandageSkillList: PetBandage = { id: 0, num: 0 };
  bandageSkillListPvP: PetBandage = { id: 0, num: 0 };
  /** Uids of the companions on the field. */
  allRoleCurUpList: number[] = [];
  /** Who is being equipped: 0 the player's hero, -1 nobody. */
  curEquipRole = -1;
  /** Living zombies that the player's side has raised in a duel, those of the rival, and the running number of all. */
  callMonNum = 0;
  pvpEnemycallMonNum = 0;
  callMonNumGame = 0;
  /** Attacks of a side since its pet's last special one. */
  gamePlayerCurAtkNum = 0;
  gamePvpEnemyCurAtkNum = 0;
  /** How many heroes first aid has brought back. */
  propFirstAidNum = 0;
  propPvPFirstAidNum = 0;
  /** Running number of black holes, part of their ids. */
  blackHoleNum = 0;
  /** Draws that a research still makes after the player has left the lab. */
  instituteGachaNum = 0;
  /** A series of researches has just begun: its first result counts for the tasks. */
  isResearchSeriesStart = false;
  /** Seconds until supplies fall from the sky; 0 for never. */
  airFlyTime = 0;

  // Duels
  /** Full health of the player's team, and of the rival's. */
  AllMaxHp = 0;
  pvpAllMaxHp = 0;
  /** Guns were put away: everybody fights hand to hand. */
  pvpIsChangeWeapon = false;
  /** The fight is on: nobody has won yet. */
  pvpIsInit = false;
  /** What both teams fight with, a `weaponType`: guns first, then melee weapons. */
  pvpWeapon_atkType = 2;
  /** Heroes alive on each side. */
  pvpRoleList: number[] = [];
  /** What each hero of a duel has done to the other side, also when he has fallen himself. */
  pvpDamageDealt = new Map<string, { name: string; side: number; damage: number }>();
  /** Unit ids of the heroes who lead the teams. */
  pvpGamePlayerUId = '';
  pvpEnemyPlayerUId = '';
  /** Only the last one that was asked for may begin, however late another is accepted. */
  lastDuelRequestId = 0;
  /** The player returns from a duel: its screen opens again. */
  isPVPreturn = false;
  isNewPVPreturn = false;
  /** Pop-ups that wait until the player is home. */
  readonly shownAtHome: (() => void)[] = [];
  /** The screen that the player has chosen after a defeat, opened at home. */
  linkToOpenAtHome: LinkTarget | null = null;
  /** Ends of the rounds of a ladder's season. */
  gamePvPRoundTime: Time[] = [];
  gameRankRoundTime: Time[] = [];
  /** The report of the running fight, as the account service knows it. */
  sendMyselfPvPDtId = 0;
  newPlayerPvpEndTime: Time = 0;
  newPlayerPvpIsOpen = false;
  /** 1 while the newcomers' ladder takes the place of the arena, else 0. */
  isInNewPlayerPvp = 1;

  // Offers, pieces, resources
  /** Offers to show once the next day has begun. */
  isShowFirstGiftUi = false;
  isShowThreeDayGiftUi = false;
  isShowSelfChooseGiftUi = false;
  isShowGrowthFundUi = false;
  /** Steps of the day's chain of gifts. */
  snakeReward: SnakeGiftStep[] = [];
  /** Nothing uses it. */
  isSnakeMove = false;
  /** Common rewards of the celebration's board. */
  allNormalReward: CelebrationReward[] = [];
  /** Which gift of each rotating list is on. */
  discountWeaponIndex = 0;
  discountSlugIndex = 0;
  /** What was gained and spent of a resource since it was last reported. */
  itemChange: Dict<{ cost: number; add: number }> = {};
  /** What exchange codes pay. */
  allCdkReward: Dict<string> = {};
  /** The crystal that the last merge has made. Nothing reads it. */
  crystalComposeUID: number[] = [];

  // Badges, each set by the check of its feature
  // Gear and heroes
  isHaveComposeEquip = false;
  isHaveComposeSlug = false;
  /** Somebody else than the shown hero could wear something better. Nothing sets it. */
  isHaveCanEquipNotCurRole = false;
  /** Heroes whose gear can grow: 0 the player's own. */
  isCanUpLevelEquipRoleList: number[] = [];
  isCanUpLevelRole = false;
  isCanUpStarRole = false;
  isCanBreakRole = false;
  isShowRoleTitleRed = false;
  isShowCardUpLevelRed = false;
  /** The lowest level among heroes below their level cap; 0 when all are at it. */
  minLevel_role = 1;
  // Tasks and passes
  isDayRed = false;
  isWeekRed = false;
  isSixTaskRed = false;
  /** Days of the newcomers' event, from 0, on which a reward waits. */
  sixDayRed: number[] = [];
  isShowCardPassCheckRed = false;
  /** The pass for breakthroughs has something to claim. Its button is on the screen of the boss trials. */
  isShowRoleBreakPassCheckRed = false;
  isShowMatertalPassCheckRed = false;
  isShowPropPassCheckRed = false;
  /** Nothing sets it. */
  isCanGetPropPassCheckReward = false;
  // Offers
  /** The cards for 7 days, for 30, and for good. */
  isweekCardRed = false;
  isMonthCardRed = false;
  isEntrnalCardRed = false;
  isCanGetGrowtnFund = false;
  isCanShowWeaponSlugGift = false;
  isShowThreeDayRed = false;
  isShowSnakeGiftRed = false;
  isShowDailyDealGiftRed = false;
  // Events and modes
  /** A task of the carnival waits to be claimed. */
  isCanCarnivalTask = true;
  isCanShowCelebrationRed = false;
  isShowOpenBoxRed = false;
  isShowOpenBoxTwoRed = false;
  isShowOpenBlindBoxRed = false;
  isShowTurnTableRed = false;
  /** The endless defence has attempts left today. */
  isShowMapUIRed = false;
  /** This and the next stay off. */
  isShowNewYearBossUIRed = false;
  isShowNewYearBossKillRed = false;
  /** Days of the spring trial, from 0, on which the reward for a killed boss waits. */
  newYearBossKillRedDay: number[] = [];

  // The field. Searches take the first registered of equals.
  readonly allloadMon = new Map<string, LoadedMon>();
  readonly allloadCallMon = new Map<string, LoadedMon>();
  readonly allloadFriend = new Map<string, LoadedUnit<FieldHero>>();
  readonly allloadPet = new Map<string, LoadedUnit<{ readonly node: Node }>>();
  readonly allloadNpc = new Map<string, LoadedUnit<{ readonly node: Node }>>();
  readonly allloadCol = new Map<string, LoadedCol>();
  readonly allloadCampBuild = new Map<
    string,
    LoadedBuild<{ readonly curHp: number; readonly circlePos?: Point | null }>
  >();
  readonly allloadDefBulid = new Map<
    string,
    LoadedBuild<{ readonly buildHp: number; readonly posList?: readonly Point[] }>
  >();
  /** Room -> unit -> what is left of it. */
  readonly allloadMon_room = new Map<string, Map<string, SavedRoomUnit>>();
  readonly allloadCol_room = new Map<string, Map<string, SavedRoomUnit>>();
  /** Raised zombies on their way into the pool. */
  readonly allLoadMonNode = new DespawnQueue((zombie) => this.gd.mgr_pool.delCallZombieToPool(zombie), 37);

  // Where strollers walk in the camp: where they come in, everywhere, where they go out
  campBirthPos: Dict<CampWaypoint> = {};
  campPos: Dict<CampWaypoint> = {};
  campOutPos: Dict<CampWaypoint> = {};
}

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

/** Modes of the camera: the player moves it, it follows the hero, or it stays at `camarePos`. */
export const CAMERA_ROAM = 1;
export const CAMERA_FOLLOW = 2;
export const CAMERA_FIXED = 3;
export type CameraType = typeof CAMERA_ROAM | typeof CAMERA_FOLLOW | typeof CAMERA_FIXED;

/** The parts of a unit's component that target searches need. */
export interface FieldUnit {
  readonly node: Node;
  /** 4 means dead, for heroes as well as zombies. */
  readonly roleState: number;
  readonly isInitFinish: boolean;
  /**
   * `circlePos` is the middle of the figure, from which distances are measured. `bodyPos` is the point near the feet at
   * which shots are aimed. Both are null until the unit is set up.
   */
  readonly circlePos: Point | null;
  readonly bodyPos: Point | null;
  /** Velocity in pixels per 1/60 second. */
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
  /** Position to which a pet goes to search the container. */
  readonly searchPos: Point | null;
}

/** A unit on the field, with its id. */
export interface LoadedUnit<Ts = FieldUnit> {
  Id: string;
  /** The unit's main component. */
  ts: Ts;
}

/** A zombie, which may also fight for the player, or a unit on the rival's side in a duel. */
export interface LoadedMon extends LoadedUnit {
  /** Key of the map on which the unit is located. */
  mapId: string;
  /** Row of the monster table. It is 0 for a rival hero and 1 for a unit that a hero has summoned. */
  type: number;
  mapType: MapType;
}

export interface LoadedCol extends LoadedUnit<FieldContainer> {
  mapId: string;
  type: number;
}

/** A building. Zombies attack it at its nearest wall. */
export interface LoadedBuild<Ts> extends LoadedUnit<Ts> {
  /** Corners of the building, in the coordinates of its layer. */
  body: readonly Point[];
}

/** The state of a zombie or container in a room. It is remembered while the party is elsewhere. */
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
  /** Ids of the waypoints that can be reached directly. */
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

/** The state of the running game. None of it is saved. */
export class GameState extends FeatureState {
  // Progress of the game
  gameProcess: GameProcess | null = null;
  /** Number of jobs that must be finished before play starts. */
  gameReadyNum = 0;
  isPause = true;
  /** Number of calls to `pauseGame` that haven't been matched by a call to `resumeGame` yet. */
  pauseGameNum = 0;
  /** Seconds of play since the scene started. Pauses don't count. */
  allTimeCallNum = 0;
  /** Current step of the first tutorial, and the current hint during play. Null if there is none. */
  curGuideIndex: GuideStep | null = null;
  curResponseGuideIndex: ResponseGuideStep | null = null;

  // Screen and camera
  curUiWindow: UiWindowType = uiWindowType.camp;
  cameraType: CameraType = CAMERA_ROAM;
  /** Position at which the camera stays in duels and on the bridge. */
  camarePos: Point = { x: 0, y: 0 };
  /** Current position of the camera. */
  cameraPos: Point = { x: 0, y: 0 };
  /**
   * Distances from the camera to the edges along which the arrow to the exit moves. The arrow is hidden while the exit
   * is inside these edges.
   */
  topY = 0;
  bottomY = 0;
  limitX = 0;
  /** Distances from the camera's position to the upper, lower and side edges of the visible area. */
  viewTopY = 0;
  viewBottomY = 0;
  viewLimitX = 0;
  /** The visible part of the map. */
  readonly viewLimitPos = area();
  /**
   * Lower edge of the area in which the camp is visible, directly above the tab bar. Measured from the middle of the
   * screen.
   */
  campUiBottomY = 0;
  /** Upper edge of the area in which the camp is visible, directly below the upper bars. */
  campUiTopY = 0;
  /** Points that the tutorials highlight, by step. */
  readonly guideMaskPos: Partial<Record<GuideStep | ResponseGuideStep, Point>> = {};

  // Map, mode, day
  /** Key of the map that the hero is in, such as "map_1", "room_b5" or "camp_1". */
  inMapType = '';
  curMapType: MapType = mapType.outMap;
  /** The current level of the hard mode or the cataclysm. In all other modes, the current day. */
  curLoadMapId = 1;
  /**
   * Walkable area of the current map, and of the streets. While the party is in a room, the area of the streets is
   * kept.
   */
  limitPos = area();
  maplimitPos = area();
  /** Whether the party can go through doors. */
  isCanTransmit = true;
  gameModeType: GameMode = gameMode.normal;
  curDay = 1;
  isNight = false;
  curWeatherType: WeatherType = 0;
  /** Current level of the broken bridge. */
  curBrokenBridgeId = 1;
  /** Level of the zombies on the bridge, by their quality. */
  mLevelList: number[] = [];
  /** Position of the exit to the camp, or null until it opens. */
  mapDoorPos: Point | null = null;
  /** Whether the player has been told that the exit is open. */
  isShowExitEffect = false;
  /** Text that is shown when the next day has begun. */
  passDayTipStr = '';
  /**
   * The chapter at the last check for new packs. If it is lower than `getCurChapter()`, the pack of a new chapter is
   * due.
   */
  curGameChapter = 0;
  /** Number of days since the first login. The day of the first login is 1. */
  playerLoginDay = 1;

  // Limits and targets of the sortie
  /** Whether the mode's clock is running. */
  isPassTime = false;
  /** Remaining seconds, and the seconds available for the run. In the endless defence, they apply to each wave. */
  gameModeTimeNum = 0;
  endLessLimitTime = 0;
  /** Number of kills that ends the run, or number of the last wave. 0 if there is no target. */
  gameModeTargetNum = 0;
  /** Kills in this run. Challenges, trials and runs on the bridge end when the kills reach the target. */
  gameMode1Num = 0;
  /** Number of zombies in the streets and houses at the start of the sortie. */
  outMapLoadMonMaxNum = 0;
  /** Number of kills needed to open the exit. */
  showDoorNum = 0;
  /** Number of zombies killed on the map, and number of bosses that are still alive. */
  killOutMapLoadMonNum = 0;
  outMapLoadBossNum = 0;
  /** Ids of the bosses that have already been counted. */
  readonly outMapBossList = new Set<string>();
  /** Kills and points of a run on the score ladder. */
  gameRankKillNum = 0;
  gameRankScore = 0;
  /** Remaining seconds when the target was reached. */
  gameRankNextTime = 0;
  /** Seconds since the last spawn. Only used in modes in which all spawners share one timer. */
  gameRankResponCreTime = 0;
  /** The scores in the boss trial and in the spring trial, which equal the damage dealt to the boss. */
  bossTestPointNum = 0;
  newYearbossTestPointNum = 0;
  /** Whether the trial is over. Hits after that don't count. */
  bossTestOver = false;
  newYearBossTestOver = false;
  /**
   * The boss's attacks in trials, and all attacks in duels, grow stronger with time. These fields contain the seconds
   * since the last increase, and the current factor.
   */
  bossAtkBuffTime = 0;
  bossAtkBuffNum = 1;
  pvpAtkBuffTime = 0;
  pvpAtkBuffNum = 1;
  /** Number of zombies spawned so far. It is used for their ids. */
  responMonNum = 0;
  /** Number of zombies on the field, including dying ones. */
  trueMonNodeNum = 0;
  /** Whether the camp is under attack, and how many zombies haven't appeared yet tonight. */
  isNightWave = false;
  zombiesToCome = 0;
  /** 1 while a wave of zombies waits for the party to leave a house, otherwise 0. */
  roomOutRespon = 0;
  /** Maximum number of bandages and bullets in this level, and how many of them have been used. */
  resLimitList: [bandages: number, bullets: number] = [0, 0];
  curResUseNum: [bandages: number, bullets: number] = [0, 0];
  /** Amounts of loot, by kind and id. */
  goOutItemList_hard: Dict<Dict<number>> = {};
  /**
   * Loot found in containers during a cataclysm. Unlike other loot, it is credited immediately and only listed at the
   * end of the run.
   */
  cataclysmFinds: CommonGetDt[] = [];
  /** What the bosses have dropped. It is credited when the day or night is won. */
  bossRewardItemList: Dict<number> = {};
  /**
   * Bonus from hero skills that makes containers more likely to give the largest number of drops. It is added to the
   * weight of that number.
   */
  colRewardBuff = 0;
  /** Bullet cost of a shot with the cheapest gun in the party. */
  curMinBulletCost = 1;
  /** The value of `weapon_atkType` before a run on the broken bridge. On the bridge, all heroes use their guns. */
  weaponBeforeBridge = 1;

  // Endless defence
  /** Kills in the current wave, the wave's number, and its number of zombies. */
  killModeMonNum = 0;
  curEndLessMonWave = 1;
  curEndLessMonNum = 0;
  /**
   * Number of waves until the player can choose a skill, and number of skills that he chooses at the start to make up
   * for skipped waves.
   */
  endLessSkillNum = 0;
  endLessSelectSkillNum = 0;
  /** Skills that can be offered, and skills that the player has chosen. */
  endLessAllSkillList: Dict<EndlessSkillEntry> = {};
  endLessSkillList: Dict<EndlessSkillEntry> = {};

  // Spring trial
  curNewBossTestId = 194;
  /** Currently unused. */
  curNewYearBossTestWaveNum = 1;
  curNewYearBossHP = 0;
  /** Number of the current boss, and of the boss that the player saw last. Both count from 1. */
  curNewYearBossSelectNum = 0;
  lastSelectNewYearBoss = 0;
  /** The day of the trial on which the current boss appears, in the service's format. */
  curSelectNewYearBossDay = '';

  // The party. Fields with "PvP" in their name belong to the rival in a duel
  /** The player's hero, or null if the hero isn't on the field. */
  playerTs: FieldUnit | null = null;
  /** Id of the skill that summons bats, if the player's hero wears the skin for it. Otherwise 0. */
  curSkill = 0;
  /** The active skill: id, damage factor and remaining charges. */
  roleSkillDt0 = 0;
  roleSkillDt1 = 0;
  roleSkillDt2 = 0;
  rolePvPSkillDt0 = 0;
  rolePvPSkillDt1 = 0;
  rolePvPSkillDt2 = 0;
  /**
   * Bonuses for bandages, as [chance in percent, bonus], and the bonus from refining. A bonus of 1 doubles the healing.
   */
  useBandage: (readonly number[])[] = [];
  useBandageRefine = 0;
  useBandagePvP: (readonly number[])[] = [];
  useBandageRefinePvP = 0;
  /** A pet's healing skill that replaces bandages. Its id is 0 if there is none. */
  bandageSkillList: PetBandage = { id: 0, num: 0 };
  bandageSkillListPvP: PetBandage = { id: 0, num: 0 };
  /** Uids of the companions on the field. */
  allRoleCurUpList: number[] = [];
  /** Uid of the hero whose gear is shown. 0 is the player's hero, -1 means none. */
  curEquipRole = -1;
  /**
   * Number of living zombies that each side has raised in a duel. `callMonNumGame` counts all zombies raised so far,
   * and is used for their ids.
   */
  callMonNum = 0;
  pvpEnemycallMonNum = 0;
  callMonNumGame = 0;
  /** Number of attacks by each side since the last special attack of its pet. */
  gamePlayerCurAtkNum = 0;
  gamePvpEnemyCurAtkNum = 0;
  /** Number of heroes that first aid has revived. */
  propFirstAidNum = 0;
  propPvPFirstAidNum = 0;
  /** Number of black holes created so far. It is used for their ids. */
  blackHoleNum = 0;
  /** Number of cards left in the current research series. The series continues after the player has left the lab. */
  instituteGachaNum = 0;
  /** Whether a research series has just begun. Only its first card counts for tasks. */
  isResearchSeriesStart = false;
  /** Seconds until the next air drop, or 0 if there will be none. */
  airFlyTime = 0;

  // Duels
  /** Maximum health of the player's team and of the rival's team. */
  AllMaxHp = 0;
  pvpAllMaxHp = 0;
  /** Whether the heroes have switched to melee weapons. */
  pvpIsChangeWeapon = false;
  /** Whether the fight is still undecided. */
  pvpIsInit = false;
  /** The `weaponType` that both teams use. A duel begins with guns and continues with melee weapons. */
  pvpWeapon_atkType = 2;
  /** Number of living heroes on each side. */
  pvpRoleList: number[] = [];
  /** Damage that each hero has dealt to the other side in a duel, including fallen heroes. */
  pvpDamageDealt = new Map<string, { name: string; side: number; damage: number }>();
  /** Unit ids of the two team leaders. */
  pvpGamePlayerUId = '';
  pvpEnemyPlayerUId = '';
  /** Id of the latest request for a duel. Responses to earlier requests are ignored. */
  lastDuelRequestId = 0;
  /** Whether the player is returning from a duel. The duel screen is then opened again. */
  isPVPreturn = false;
  isNewPVPreturn = false;
  /** Callbacks that show pop-ups once the party is home. */
  readonly shownAtHome: (() => void)[] = [];
  /** The screen that the player chose after a defeat. It opens when the player is home. */
  linkToOpenAtHome: LinkTarget | null = null;
  /** End times of the rounds in the current season of each ladder. */
  gamePvPRoundTime: Time[] = [];
  gameRankRoundTime: Time[] = [];
  /** Id under which the account service stores the current duel. */
  sendMyselfPvPDtId = 0;
  newPlayerPvpEndTime: Time = 0;
  newPlayerPvpIsOpen = false;
  /** 1 while the newcomers' ladder replaces the arena, otherwise 0. */
  isInNewPlayerPvp = 1;

  // Offers, pieces, resources
  /** Whether to show the offer when the next day has begun. */
  isShowFirstGiftUi = false;
  isShowThreeDayGiftUi = false;
  isShowSelfChooseGiftUi = false;
  isShowGrowthFundUi = false;
  /** Steps of the day's chain of gifts. */
  snakeReward: SnakeGiftStep[] = [];
  /** Currently unused. */
  isSnakeMove = false;
  /** Common rewards for the celebration's board. */
  allNormalReward: CelebrationReward[] = [];
  /** Index of the current gift in each list of alternating gifts. */
  discountWeaponIndex = 0;
  discountSlugIndex = 0;
  /** Gains and expenses of each resource since the last statistics event. */
  itemChange: Dict<{ cost: number; add: number }> = {};
  /** Rewards by gift code. */
  allCdkReward: Dict<string> = {};
  /** Key of the crystal that the last merge created. Currently unused. */
  crystalComposeUID: number[] = [];

  // Badges. Each is set by the method that checks its feature
  // Gear and heroes
  isHaveComposeEquip = false;
  isHaveComposeSlug = false;
  /** Whether any hero other than the one shown could wear better gear. Currently always false. */
  isHaveCanEquipNotCurRole = false;
  /** Uids of heroes whose gear can be levelled up. 0 is the player's hero. */
  isCanUpLevelEquipRoleList: number[] = [];
  isCanUpLevelRole = false;
  isCanUpStarRole = false;
  isCanBreakRole = false;
  isShowRoleTitleRed = false;
  isShowCardUpLevelRed = false;
  /** The lowest level among all heroes who haven't reached their level cap, or 0 if all have. */
  minLevel_role = 1;
  // Tasks and passes
  isDayRed = false;
  isWeekRed = false;
  isSixTaskRed = false;
  /** Days of the newcomers' event with a claimable reward. The first day is 0. */
  sixDayRed: number[] = [];
  isShowCardPassCheckRed = false;
  /** Whether the breakthrough pass has a claimable reward. The badge is on the screen of the boss trials. */
  isShowRoleBreakPassCheckRed = false;
  isShowMatertalPassCheckRed = false;
  isShowPropPassCheckRed = false;
  /** Currently always false. */
  isCanGetPropPassCheckReward = false;
  // Offers
  /** The 7-day card, the 30-day card and the permanent card. */
  isweekCardRed = false;
  isMonthCardRed = false;
  isEntrnalCardRed = false;
  isCanGetGrowtnFund = false;
  isCanShowWeaponSlugGift = false;
  isShowThreeDayRed = false;
  isShowSnakeGiftRed = false;
  isShowDailyDealGiftRed = false;
  // Events and modes
  /** Whether a task of the carnival has a claimable reward. */
  isCanCarnivalTask = true;
  isCanShowCelebrationRed = false;
  isShowOpenBoxRed = false;
  isShowOpenBoxTwoRed = false;
  isShowOpenBlindBoxRed = false;
  isShowTurnTableRed = false;
  /** Whether the player has attempts left today in the endless defence. */
  isShowMapUIRed = false;
  /** `isShowNewYearBossUIRed` and `isShowNewYearBossKillRed` are currently always false. */
  isShowNewYearBossUIRed = false;
  isShowNewYearBossKillRed = false;
  /** Days of the spring trial with a claimable reward for a killed boss. The first day is 0. */
  newYearBossKillRedDay: number[] = [];

  // Objects on the field. If several targets are equally suitable, searches return the one that was added first.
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
  /** Remembered state of the zombies and containers in rooms, by room and id. */
  readonly allloadMon_room = new Map<string, Map<string, SavedRoomUnit>>();
  readonly allloadCol_room = new Map<string, Map<string, SavedRoomUnit>>();
  /** Raised zombies that still have to be returned to the pool. */
  readonly allLoadMonNode = new DespawnQueue((zombie) => this.gd.mgr_pool.delCallZombieToPool(zombie), 37);

  // Waypoints for people who walk around in the camp: entrances, all waypoints, and exits
  campBirthPos: Dict<CampWaypoint> = {};
  campPos: Dict<CampWaypoint> = {};
  campOutPos: Dict<CampWaypoint> = {};
}

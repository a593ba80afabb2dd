import type {
  AudioType,
  EnumValue,
  GameProcess,
  GuideStep,
  HurtFromId,
  HurtType,
  MapType,
  NumTipType,
  ResponseGuideStep,
  UiName,
  UiWindowType,
  WeatherType,
} from '../configs';
import type { Component, Node, Point } from '../engine';

/*
 * The data that is passed with events. The unit id of the player's hero is "gamePlayer". The id of any other unit is
 * the key under which the unit was registered on its map.
 */

/** A request to open or close a screen. */
export interface ShowUIRequest {
  name: UiName;
  isShow?: boolean;
  /** The screen to close. */
  screen?: Node;
  /** Arguments for the screen's `show` method. */
  args?: readonly unknown[];
  /** Receives the screen before it is drawn, or null if it can't be opened. */
  done?(view: Component | null): void;
}

/** A request to show or hide `num` ads of a type. `func` is called afterwards. */
export interface ShowAdRequest {
  type: number;
  isShow: boolean;
  func?: () => void;
  num: number;
}

/** A request to play a sound. Volume and pitch default to 1. */
export interface SoundRequest {
  type: AudioType;
  /** Whether to stop the sound instead of playing it. */
  isStop?: boolean;
  volume?: number;
  pitch?: number;
}

/** A reward: its type (`commonType`), its id, and the amount. */
export interface CommonGetDt {
  cType: number;
  cId: number;
  cNum: number;
}

/** A reward from a crate. Type and id are the same as in `CommonGetDt`. */
export interface DrawRevealEntry {
  eType: number;
  eID: number;
  /** The amount. Only used for crates with battle props. */
  eUID?: number;
}

/** The result of recruiting. Type 1 is a new hero, and type 2 means shards for a hero that the player already owns. */
export interface HeroDrawResult {
  rType: 1 | 2;
  rId: number;
  /** Number of shards. Not used for a new hero. */
  rNum?: number;
}

/** Requests a tooltip for a reward. `at` is a world position. The screen that contains the reward shows the tooltip. */
export type RewardTip = readonly [at: Point, cType: number, cId: number, targetScreen?: unknown];

/** The map to load next. */
export interface MapEntry {
  /** 0 for the camp, the level in hard mode and in the cataclysm, and the id of the map in all other modes. */
  targeMapId: number;
  /**
   * Where the player comes from: the camp, a sortie (`outMap`, also after leaving a house), or `gameOut` when the game
   * starts.
   */
  fromId: MapType;
}

export interface DoorPassage {
  targetType: MapType;
  /** Type of the building. */
  targetId: number;
  /** Id of the building's position on the map. */
  buildId: string;
  /** Id of the layout for the room behind the door. */
  editID?: number;
}

/** Moves a hero or pet to another layer of the scene. */
export interface MemberMove {
  initPos: Point;
  n_parent: Node;
  mapId: string;
  roleId: number;
  /** The kind of unit, a `mover`. */
  type: number;
}

/** A skill from gear, a card, a prop or refining, and its values. */
export interface SkillEntry {
  skillId: string;
  sB: number;
  sG: number;
  sO?: number;
  /** Id of the prop that provides the skill. */
  ojbId?: number;
}

/** Values of a skill. Each entry usually contains a probability in percent and a strength. */
export type SkillNumbers = readonly (readonly number[])[];

/** One of a hero's own skills, as opposed to those from gear. Its values depend on the hero's breakthroughs. */
export interface RoleSkillEntry {
  skillType: number;
  sB: number;
  sG: number;
  sO: number;
}

export interface DebuffInfo {
  /** Unit id of the attacker. `from` is its type. */
  fromID: string;
  from: HurtFromId;
  /** Type of the effect, a `debuffType`. */
  debuffType: number;
  /**
   * Strength of the effect: a fraction of the speed for `slow`, damage per second for `bleeding`, otherwise a
   * percentage.
   */
  debuffNum: number;
  /** Duration in seconds. */
  debuffTimeNum: number;
}

/**
 * Data of a hit. Several targets may receive the same object, so they must not modify it. Copy any data that you want
 * to keep.
 */
export interface HurtInfo {
  /**
   * Unit id of the attacker, to whom thorns reflect damage. `from` is the attacker's type. Pets pass the id and type of
   * their owner.
   */
  fromID: string;
  from: HurtFromId;
  /** Damage before the target's defence. */
  atkNum: number;
  /** Sound of the impact, or "" for none. */
  audioType: AudioType | '';
  hurtType: HurtType;
  /** The attacker's level. Currently unused. */
  level: number;
  isCrit: boolean;
  /** Whether the hit can't be dodged. */
  isNoMiss: boolean;
  /** Duration of the stun in seconds. */
  giddyTime?: number;
  /** Whether this is a melee hit or a shot, a `hurtReach`. */
  atkType?: number;
  /** Health and attack of a zombie that is summoned by the hit. Currently unused. */
  canCallMon?: readonly number[];
  /**
   * Fraction of the damage that heals the attacker. While the player's hero wears the skin that summons bats, hits by
   * his party heal him instead.
   */
  suckBloodRatio?: number;
  /**
   * Healing of the attacker after a kill. Each entry contains a probability in percent and a fraction of the maximum
   * health.
   */
  killAddHp?: SkillNumbers;
  deBuff?: readonly Readonly<DebuffInfo>[];
  /** Rank of the attacker, a `monRank`. */
  isAtkBoss?: number;
  /** Time in seconds for which the target is blinded. */
  blindTime?: number;
  /** Whether the attacker is blinded. */
  isBlind?: boolean;
  /** Centre of an explosion. If set, units are pushed away from this point instead of from the attacker. */
  explosionPoint?: Point;
  /** Type of the attacker's melee weapon. */
  bladeFamily?: number;
  /** Whether this is one of many small hits, as from burning ground or a storm. */
  isTick?: boolean;
}

/** Burning ground that hurts the player's side. */
export interface Fire {
  center: Point;
  radius: number;
  /** Remaining time in seconds. */
  seconds: number;
}

/** An area that burns or slows units for a while after a shot has landed. */
export interface FireBlastEntry {
  fireBRange: number;
  /** Duration in seconds. */
  fireBTime: number;
  /** Effect of the area, a `dotType`. */
  dotType: number;
  /**
   * For burning ground, the fraction of the shot's damage that each tick deals. For slowing ground, the fraction by
   * which the speed is reduced.
   */
  dotRatioNum: number;
}

/** Data of a shot: its flight, and the hit that it causes. */
export interface BulletDt extends Omit<HurtInfo, 'hurtType' | 'atkType'> {
  mapType: MapType;
  /** Key of the map on which the targets are. */
  mapId: string;
  /** Target position, relative to the layer that contains the shot. */
  atkPos: Point;
  /** Position of the shooter's body when the shot was aimed. By default, the position where the shot starts. */
  shooterBody?: Point | null;
  /** Speed in pixels per second. */
  moveSpeed: number;
  /** Range in pixels of a shot that flies straight, regardless of the target position. */
  moveRange: number;
  /** Name of the shot's picture, or of its skeleton if `isSpine` is set. */
  imgName: string;
  damageType: EnumValue<'bulletDamageType'>;
  /** Maximum number of targets that the shot can hit. */
  passTNum: number;
  /** Number of times that each target is hit. */
  doubleHitNum: number;
  fireBList: readonly FireBlastEntry[];
  /** Id of the shot's marker on the ground. */
  hurtWarnTipID?: string;
  /**
   * Numbers of effects. The first is shown when a shell or a thrown object explodes. The last is shown on burning or
   * slowing ground.
   */
  effectList?: readonly number[];
  isSpine: number;
  /** 1 for a sword wave. It passes through walls, and its picture is mirrored instead of rotated. */
  bodyType: number;
  /** 2 for a shot that spins. */
  bulletSport?: number;
}

/** Starts or ends the pull of a black hole. `hole` is its id. */
export type BlackHolePull = readonly [pull: boolean, center: Point, hole: string];

/** Data of a heal. `type` is its source. */
export interface HealInfo {
  /**
   * The unit id of a zombie, or the uid of a hero (0 for the player's own). For `bandage`, this is a side instead: 2
   * for the rival's, otherwise the player's. `endLessSkillAddHp` ignores it and heals all heroes.
   */
  targeId: string | number;
  type: HurtFromId;
  /** Amount of health. For `bandage` and `endLessSkillAddHp`, a fraction of the maximum health. */
  treatNum: number;
}

export interface DamageTipInfo {
  /** Position in world coordinates. */
  pos: Point;
  /** The displayed number. Negative for damage. */
  num: number;
  type: NumTipType;
  isCrit: boolean;
  isDodge: boolean;
  /** Whether an instant-kill skill has killed the target. */
  isSecSkill?: boolean;
  /** Whether the target was the player's hero or a companion. */
  isOurSideHurt?: boolean;
  /** Whether the number is less important, as for damage from companions or burning ground. */
  isMinor?: boolean;
  mapType: MapType;
}

/** Shows what the player has picked up or produced. `type` is a `commonType`, and `pos` is in world coordinates. */
export interface MaterialTipInfo {
  pos: Point;
  type: number;
  ID: number;
  num: number;
  mapType: MapType;
}

export interface BossHpInfo {
  curId: string;
  /** Type of the boss. 0 is the building that must be defended, and 1000 and 1001 are the two sides of a duel. */
  curType: number;
  curHp: number;
  maxHp: number;
}

/** A container that the hero can reach. */
export interface ResponseEntry {
  id: string;
  type: EnumValue<'playerResponseType'>;
  pos: Point;
}

export interface SkillAimInput {
  /** Length of the drag relative to the radius of the button. Can be greater than 1. */
  ratio: number;
  /** Direction of the drag as a vector of length 1. Null when the button is released. */
  rate?: Point | null;
  isShow: boolean;
  isFire: boolean;
}

/** A hero's command for pets to attack. */
export interface PetAttackOrder {
  atkNum: number;
  pos: Point;
  monId: string;
}

/** A piece of gear that was selected or deselected for merging. */
export interface ComposePick {
  eUID: number;
  eType: number;
  eID: number;
  isChoose: boolean;
}

export interface CrystalComposePick {
  UID: number;
  quality: number;
  isChoose: boolean;
}

export interface WorkRewardTick {
  /** Fraction of the current hour that has passed, as a negative number. */
  timePro: number;
  /** Number of hours of production that have just been credited, multiplied by the bonus of month cards. */
  addRewardNum: number;
}

/** Uid of a hero. Undefined for the player's own hero. */
type HeroUid = number | undefined;

/** Events that are sent to a single unit. The unit's id is appended to the event's name. */
export interface UnitEventPayloads {
  onGameAtk: Readonly<HurtInfo>;
  onGameDebuff: Readonly<DebuffInfo>;
  onGameAtkSelect: void;
  onGameBlackHoleAtk: BlackHolePull;
}

/**
 * The data that is passed with each event. Events without data aren't listed. Other files can add events:
 * `declare module '../libs/payloads' { interface EventPayloads { onToSort: number } }`
 */
export interface EventPayloads {
  // Screens and sounds
  onShowUI: ShowUIRequest;
  /** A screen has been opened or closed. */
  onShowAdUi: ShowUIRequest;
  onShowAd: ShowAdRequest;
  onPlayAudio: SoundRequest;
  /** The player's progress has been reset. The function is called when the service has stored the new save. */
  onClearPlayerNetDate: (() => void) | undefined;
  /** The window that has just opened. */
  onSetUiWindow: UiWindowType;
  /** Opens a window as if its tab had been tapped. */
  openMainTab: UiWindowType;
  onUpdateRedPoint: UiWindowType;
  /**
   * Requests the tooltip of a reward that was touched. `showSecondLayerDesc` is for rewards in the preview of a box.
   * `showGiftRewardDescs` is never emitted.
   */
  showGiftRewardDesc: RewardTip;
  showGiftRewardDescs: RewardTip;
  showSecondLayerDesc: RewardTip;
  showRewardList: readonly [at: Point, rewards: readonly string[]];

  // Flow, clock, tutorial
  /** If true, the game has stopped and must no longer save. */
  stopAllStorage: boolean;
  onGameProcess: GameProcess;
  onGamePause: boolean;
  /** The listener calls this function when it is ready. */
  onReady_mainRes: () => void;
  upDateEngineSpeed: number;
  onInGuide: GuideStep;
  onGuideDone: GuideStep;
  onInResponseGuide: ResponseGuideStep;
  onResponseGuideDone: ResponseGuideStep;
  /** The player has survived a night. `lastDay` is the day before it, and `message` lists the rewards. */
  onNightHeld: { lastDay: number; message: string };

  // Camera and touches
  onGameCameraFollow: Node;
  /** Distance by which the player has dragged the map. */
  onGameCameraMove: Point;
  /** True zooms in by one step, false zooms out. */
  onGameCameraRatio: boolean;
  /** Position in world coordinates. */
  onGameCameraPos: Point;
  onGameTouchStart: Point;
  onGameTouchMove: Point;
  onGameTouchEnd: Point;
  /** Direction of movement as a vector of length 1, or (0, 0) if the hero stands still. */
  onGameControlAct: Point;

  // Maps
  onInitShowMap: MapEntry;
  onShowCamp: boolean;
  onTransmitDoor: DoorPassage;
  onTransmitNewMapDt: MemberMove;
  /** The map that is about to be removed, together with everything on it. */
  onClearMapNode: { curInMap: MapType };
  /** Position of the hero, from which an arrow points to the exit. Null if the exit is closed. */
  onShowDoorDir: Point | null;
  onShowWeather: WeatherType;
  /** Number of the wave that has just started in endless defence. */
  onAllTimeWaveMonPoint: number;
  /**
   * Shows or hides the remaining bandages and bullets. The next two events do the same for the remaining time and for
   * the score of a boss trial.
   */
  onShowResLimitNum: boolean;
  onShowTimeLimit: boolean;
  onShowPointNumLimit: boolean;
  onShowGetMaterial: MaterialTipInfo;
  /** Id of the container that is being searched. */
  onSendCollection: string;
  /** A container is now within the hero's reach, or no longer is. */
  onShowJiaoHuTip: { isShow: boolean; id: string };
  /** Shows or hides the buttons for fighting. */
  onShowJiaoHuUi: boolean;
  /** The container that the action button would search, or null. */
  onGameResponse: ResponseEntry | null;
  onUpdateWorkReward: WorkRewardTick;
  /** Shows or hides the supply crate above the camp. */
  controlAirFly: boolean;

  // Units
  otherOneDeath: string;
  /** The side whose pet has died: 1 is the player's, 2 is the rival's. */
  petPvPDeath: number;
  /** Makes a zombie hunt a target. `shoutId` is the id of the zombie. */
  onGameToFindPlayer: { targetId: string; shoutId: string };
  onGameFriendsDie: string;
  /** A zombie's shot has set the ground of the current map on fire. */
  onGroundBurns: Fire;
  onUpdateRoleHp: HealInfo | undefined;
  onUpdateMonHp: HealInfo;
  /** A hero has equipped another weapon. */
  onWeaponEquip: HeroUid;
  /** A hero has switched between the melee weapon and the gun. In a duel, the value is the unit id. */
  onWeaponChange: HeroUid | string;
  /** A hero's other gear, chips or crystals have changed. */
  onEquipChange: HeroUid;
  onShowDamage: DamageTipInfo;
  onShowBossHpList: boolean;
  /**
   * Adds a large health bar at the edge of the screen, for a boss, the tower on the broken bridge, or one side of a
   * duel.
   */
  onLoadBossHpInList: BossHpInfo;
  onUpdateBossHp: BossHpInfo;
  onDelBossHpInList: string;
  /** Updates the bandage button. If true, also updates its icon. */
  onSetBandageSkill: boolean;
  /** Adds the ring that shows the range of a skill. The value is always 2. */
  onLoadRoleSkillRangeNode: number;
  onShowRoleSkillBtn: boolean;
  onShowRoleSkillRange: SkillAimInput;
  /** The player has aimed a bomb, which now flies from `initPos` to `targetPos`. */
  onFireMAtkBomb: { targetPos: Point; initPos: Point };
  /** Gives each hero of a side a shield that absorbs this amount of damage. `addShieldByPvpRole` is never emitted. */
  addShieldByFriend: number;
  addShieldByPvpRole: number;
  addShieldByPvpEnemy: number;
  /** Id of a unit that requests a free position near the hero. `onSendRanSafePosInPlayer` contains the answer. */
  onGetRanSafePosInPlayer: string;
  onSendRanSafePosInPlayer: { fID: string; safePos: Point };
  onDelHurtWarnTip: string;

  // Pets. Events with `…PvP` are for the rival's pets
  /** The bonus of a pet. `kind` is 0 for attack, 1 for speed, 2 for critical damage, and 3 for health. */
  upDatePetSkillBuff: readonly [kind: number, value: number];
  upDatePetSkillBuffPvP: readonly [kind: number, value: number];
  /*
   * A pet tells its owner that it can join attacks. The payload is `p3` from the table row of its skill. Depending on
   * the skill, the pet joins random attacks, every fifth attack (`…Special…`), or every attack (`…Sand…`).
   */
  addPetAtkSkill: readonly number[];
  addPetAtkSkillPvP: readonly number[];
  addPetSpecialAtkSkill: readonly number[];
  addPetSpecialAtkSkillPvP: readonly number[];
  addPetSandAtkSkill: readonly number[];
  addPetSandAtkSkillPvP: readonly number[];
  /*
   * Orders a pet to join an attack. `useSpecialSkillToAtk` is for pets that join every fifth attack, `usePetToATK` for
   * those that join every attack, and `useSkillToAtk` for those that join at random.
   */
  useSkillToAtk: PetAttackOrder;
  useSkillToAtkPvP: PetAttackOrder;
  useSpecialSkillToAtk: PetAttackOrder;
  useSpecialSkillToAtkPvP: PetAttackOrder;
  usePetToATK: PetAttackOrder;
  usePetToATKPvp: PetAttackOrder;

  // Resources, heroes, gear
  /** The resource whose amount has changed, a `topValueType`. */
  onTopValueChange: number;
  /** Id of a gem pack that gave twice the amount, because the player bought it for the first time. */
  onCheckDoubleBuy: string;
  /** True if the player only received shards, false for a new hero. */
  onUpdateRoleSuiPian: boolean;
  /** Key of a building whose worker has changed. */
  onResetRoleBuildWork: string;
  /** Key of the new pet in the player's bag. */
  onBuyPetReward: number;
  /** Id of the card that has changed. Undefined if several cards have changed. */
  onCardUseListChange: number | undefined;
  onSendComposeDt: ComposePick;
  /** This event and the other `onUpdate…ComposeDt` events are never emitted. */
  onUpdateMainComposeDt: ComposePick;
  onUpdateCurComposeDt: ComposePick;
  onSendCrystalComposeDt: CrystalComposePick;
  onUpdateMainCrystalComposeDt: CrystalComposePick;
  onUpdateCurCrystalComposeDt: CrystalComposePick;
  /** The part of the gear screen that must be updated. `onResetRoleSlugInfo` also updates the chip screen. */
  onResetRoleEquipInfo: EnumValue<'showEquipRoleType'>;
  onResetRoleSlugInfo: EnumValue<'showEquipRoleType'>;

  // Offers and tasks
  /**
   * Number of the battle pass track that was bought. `showActivePassCheck` is never emitted. `onActivePassCheckReward`
   * closes the screen on which the track was bought.
   */
  activationPassCheckReward: number;
  showActivePassCheck: number;
  onActivePassCheckReward: number;
  /**
   * A discount gift has been delivered. Its card only has to update itself, because the rewards have already been shown
   * to the player.
   */
  onUpdateDiscountReward: readonly [rewards: CommonGetDt[], productId: string];
  /** Number of the growth fund that was bought. `onMonthCardReward` contains the number of the month card. */
  onGrowthFundReward: number;
  onMonthCardReward: number;
  onSelfChooseGiftReward: CommonGetDt[];
  /** Index of the day that was claimed or, when a new day begins, of the next day that can be claimed. */
  onUpdateSignIn: number;
  /** The group of tasks whose chest points have increased: 0 daily, 1 weekly, 2 the newcomers' event. */
  onUpdateLiveness: number;
  /** Id of the cell, or 0 for all cells. This event is never emitted. */
  upDateBlindBoxReward: number;
}

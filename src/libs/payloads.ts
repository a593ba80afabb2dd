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

/* What events carry. Units are named by their unit id: "gamePlayer", or the key under which a map registered them. */

/** Opens or closes a screen. */
export interface ShowUIRequest {
  name: UiName;
  isShow?: boolean;
  /** The one that closes. */
  screen?: Node;
  /** What it is shown: the arguments of its method `show`. */
  args?: readonly unknown[];
  /** Hears of the screen before its first frame, or null when it doesn't come. */
  done?(view: Component | null): void;
}

/** Asks whoever has ads of that kind to show or hide `num` of them, and to call `func` back. */
export interface ShowAdRequest {
  type: number;
  isShow: boolean;
  func?: () => void;
  num: number;
}

/** Volume and pitch are 1 unless given. */
export interface SoundRequest {
  type: AudioType;
  /** Stops this sound instead of playing it. */
  isStop?: boolean;
  volume?: number;
  pitch?: number;
}

/** A reward: its kind (`commonType`), its id within that kind, and how many. */
export interface CommonGetDt {
  cType: number;
  cId: number;
  cNum: number;
}

/** What a crate gave: kind and id as in a reward. */
export interface DrawRevealEntry {
  eType: number;
  eID: number;
  /** How many; only from crates with battle props. */
  eUID?: number;
}

/** Whom a recruitment brought: 1 somebody new, 2 shards of somebody who is there already. */
export interface HeroDrawResult {
  rType: 1 | 2;
  rId: number;
  /** Shards; somebody new brings none, whatever it says. */
  rNum?: number;
}

/** Asks the screen around a cell for a tooltip at this point of the world. */
export type RewardTip = readonly [at: Point, cType: number, cId: number, targetScreen?: unknown];

/** What to show next. */
export interface MapEntry {
  /** 0 is the camp. In the hard mode and the cataclysm a level, else a map. */
  targeMapId: number;
  /** The camp or a sortie (`outMap`, also out of a house); `gameOut` when the game starts. */
  fromId: MapType;
}

export interface DoorPassage {
  targetType: MapType;
  /** Kind of the building. */
  targetId: number;
  /** Slot of the building on the map. */
  buildId: string;
  /** Layout of the room behind the door. */
  editID?: number;
}

/** A hero or pet of the party goes into another layer; each has an event of its own. */
export interface MemberMove {
  initPos: Point;
  n_parent: Node;
  mapId: string;
  roleId: number;
  /** Of `mover`. */
  type: number;
}

/** One skill as gear, cards, props and refining give it: what it does and its numbers. */
export interface SkillEntry {
  skillId: string;
  sB: number;
  sG: number;
  sO?: number;
  /** The prop that gives it. */
  ojbId?: number;
}

/** The numbers of a skill, entry by entry: mostly its chance in percent and its value. */
export type SkillNumbers = readonly (readonly number[])[];

/** One of a hero's own two skills: its kind, and what its text says for his breakthroughs. */
export interface RoleSkillEntry {
  skillType: number;
  sB: number;
  sG: number;
  sO: number;
}

export interface DebuffInfo {
  /** Unit id of whoever strikes, and what he is. */
  fromID: string;
  from: HurtFromId;
  /** Of `debuffType`. */
  debuffType: number;
  /** For `slow` a share of the speed, for `bleeding` damage a tick, else percent. */
  debuffNum: number;
  /** Seconds; for bleeding, ticks of a second. */
  debuffTimeNum: number;
}

/**
 * One blow on its way. Many targets may get the same record: who is hit changes nothing in it, and keeps a copy of what
 * is to last.
 */
export interface HurtInfo {
  /** Unit id of the attacker, whom thorns hit; `from` says what he is. Pets strike in their leader's name. */
  fromID: string;
  from: HurtFromId;
  /** Damage before the target's defence. */
  atkNum: number;
  /** Clip of the impact, or "". */
  audioType: AudioType | '';
  hurtType: HurtType;
  /** The attacker's. Nothing reads it. */
  level: number;
  isCrit: boolean;
  /** The target may not dodge. */
  isNoMiss: boolean;
  /** Seconds of stun. */
  giddyTime?: number;
  /** Of `hurtReach`. */
  atkType?: number;
  /** Health and attack of the zombie that the attacker has summoned with it. Nothing reads it. */
  canCallMon?: readonly number[];
  /** Share of the damage that heals the attacker, or the player's hero while he has bats. */
  suckBloodRatio?: number;
  /** Each a chance in percent, and the share of his health that a kill gives back to the attacker. */
  killAddHp?: SkillNumbers;
  deBuff?: readonly Readonly<DebuffInfo>[];
  /** Of `monRank`: who strikes. */
  isAtkBoss?: number;
  /** Seconds for which the target is blinded. */
  blindTime?: number;
  /** The attacker is blinded. */
  isBlind?: boolean;
  /** Where it exploded: it throws bodies away from there, not from the attacker. */
  explosionPoint?: Point;
  /** Family of the blade that strikes. */
  bladeFamily?: number;
  /** One of the many small ones that burning ground and storms deal. */
  isTick?: boolean;
}

/** Ground that burns or slows for a while where a shot has ended. */
export interface FireBlastEntry {
  fireBRange: number;
  /** Seconds. */
  fireBTime: number;
  /** Of `dotType`. */
  dotType: number;
  /** Share of the shot's damage that each tick deals, or of their speed that those in it lose. */
  dotRatioNum: number;
}

/** A shot: the blow that it carries, and how it flies. */
export interface BulletDt extends Omit<HurtInfo, 'hurtType' | 'atkType'> {
  mapType: MapType;
  /** Key of the map on which it looks for its targets. */
  mapId: string;
  /** Where it is aimed at, in the space of the layer that it flies on. */
  atkPos: Point;
  /** Body point of whoever shoots, from which he has aimed; by default where the shot starts. */
  shooterBody?: Point | null;
  /** Pixels a second. */
  moveSpeed: number;
  /** How far a straight shot flies, wherever it is aimed. */
  moveRange: number;
  /** Its picture, or with `isSpine` its skeleton. */
  imgName: string;
  damageType: EnumValue<'bulletDamageType'>;
  /** So many targets it may hit before it ends. */
  passTNum: number;
  /** So often it hits each of them. */
  doubleHitNum: number;
  fireBList: readonly FireBlastEntry[];
  /** The warning on the ground that goes with it. */
  hurtWarnTipID?: string;
  /** Numbers of effects: the first for the burst of a shell or a throw, the last for the ground that it leaves. */
  effectList?: readonly number[];
  isSpine: number;
  /** 1: a sword's wave, which passes walls and is mirrored, not turned. */
  bodyType: number;
  /** 2: it spins. */
  bulletSport?: number;
}

/** Pull (or let go), the centre, and the id of the hole. */
export type BlackHolePull = readonly [pull: boolean, center: Point, hole: string];

/** Heals; `type` says why. */
export interface HealInfo {
  /**
   * A zombie's unit id, or a hero's uid (0 for the player's own). `bandage` heals a whole side, 2 being the rival's,
   * and `endLessSkillAddHp` everybody.
   */
  targeId: string | number;
  type: HurtFromId;
  /** Points of health; with `bandage` and `endLessSkillAddHp` a share of the greatest health. */
  treatNum: number;
}

export interface DamageTipInfo {
  /** Point of the world. */
  pos: Point;
  /** Negative for damage. */
  num: number;
  type: NumTipType;
  isCrit: boolean;
  isDodge: boolean;
  /** A skill that kills at once has killed the target. */
  isSecSkill?: boolean;
  /** The player's hero or one of his companions was hit. */
  isOurSideHurt?: boolean;
  /** It tells little: what companions and burning ground do. */
  isMinor?: boolean;
  mapType: MapType;
}

/** Something was picked up or produced: its kind (`commonType`), id and amount rise from this point of the world. */
export interface MaterialTipInfo {
  pos: Point;
  type: number;
  ID: number;
  num: number;
  mapType: MapType;
}

export interface BossHpInfo {
  curId: string;
  /** A zombie's type; 0 the defended building, 1000 and 1001 the two sides of a duel. */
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
  /** Length of the drag over the button's radius; may exceed 1. */
  ratio: number;
  /** Its direction, of length 1; none on release. */
  rate?: Point | null;
  isShow: boolean;
  isFire: boolean;
}

/** What a hero tells his pets when he attacks. */
export interface PetAttackOrder {
  atkNum: number;
  pos: Point;
  monId: string;
}

/** A piece that was picked for a merge, or let go. */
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
  /** Minus the share of the running hour that has passed. */
  timePro: number;
  /** Hours that were paid with this tick, times the factor of the month cards. */
  addRewardNum: number;
}

/** A hero's uid; none means the player's own hero. */
type HeroUid = number | undefined;

/** Events that only one unit hears: its id is appended to the name. */
export interface UnitEventPayloads {
  onGameAtk: Readonly<HurtInfo>;
  onGameDebuff: Readonly<DebuffInfo>;
  onGameAtkSelect: void;
  onGameBlackHoleAtk: BlackHolePull;
}

/**
 * The payload of every event that has one. A feature may add its own:
 * `declare module '../libs/payloads' { interface EventPayloads { onToSort: number } }`
 */
export interface EventPayloads {
  // Screens and sounds
  onShowUI: ShowUIRequest;
  /** A screen has been opened or closed. */
  onShowAdUi: ShowUIRequest;
  onShowAd: ShowAdRequest;
  onPlayAudio: SoundRequest;
  /** The player's game was reset. Called when the service has the new save. */
  onClearPlayerNetDate: (() => void) | undefined;
  /** This one is shown now. */
  onSetUiWindow: UiWindowType;
  /** Opens it as its tab does. */
  openMainTab: UiWindowType;
  onUpdateRedPoint: UiWindowType;
  /** A touched reward wants its tooltip. Nothing emits `…Descs`; `showSecondLayerDesc` is for the preview of boxes. */
  showGiftRewardDesc: RewardTip;
  showGiftRewardDescs: RewardTip;
  showSecondLayerDesc: RewardTip;
  showRewardList: readonly [at: Point, rewards: readonly string[]];

  // Flow, clock, tutorial
  /** True: the game has stopped for good, and saves nothing more. */
  stopAllStorage: boolean;
  onGameProcess: GameProcess;
  onGamePause: boolean;
  /** To be called once the listener is ready. */
  onReady_mainRes: () => void;
  upDateEngineSpeed: number;
  onInGuide: GuideStep;
  onGuideDone: GuideStep;
  onInResponseGuide: ResponseGuideStep;
  onResponseGuideDone: ResponseGuideStep;
  /** The day before this night, and what it has paid. */
  onNightHeld: { lastDay: number; message: string };

  // Camera, and fingers on the screen
  onGameCameraFollow: Node;
  /** How far a finger has pulled the ground. */
  onGameCameraMove: Point;
  /** True zooms in one step. */
  onGameCameraRatio: boolean;
  /** A point of the world. */
  onGameCameraPos: Point;
  onGameTouchStart: Point;
  onGameTouchMove: Point;
  onGameTouchEnd: Point;
  /** Direction of length 1, or (0, 0) to stand. */
  onGameControlAct: Point;

  // Maps
  onInitShowMap: MapEntry;
  onShowCamp: boolean;
  onTransmitDoor: DoorPassage;
  onTransmitNewMapDt: MemberMove;
  /** The map that is removed: whatever is on it goes, too. */
  onClearMapNode: { curInMap: MapType };
  /** Where the hero stands, or null when the exit is gone. */
  onShowDoorDir: Point | null;
  onShowWeather: WeatherType;
  /** A wave of the endless defence begins: its number. */
  onAllTimeWaveMonPoint: number;
  /** These three show or hide: bandages and bullets that are left; time that is left; the score of a boss trial. */
  onShowResLimitNum: boolean;
  onShowTimeLimit: boolean;
  onShowPointNumLimit: boolean;
  onShowGetMaterial: MaterialTipInfo;
  /** Id of the container that is to be searched. */
  onSendCollection: string;
  /** A container has come into the hero's reach, or has left it. */
  onShowJiaoHuTip: { isShow: boolean; id: string };
  /** Shows or hides the buttons that a hero has in a fight. */
  onShowJiaoHuUi: boolean;
  /** The container that the action button would search; null for none. */
  onGameResponse: ResponseEntry | null;
  onUpdateWorkReward: WorkRewardTick;
  /** Shows or hides the crate that drifts over the camp on a parachute. */
  controlAirFly: boolean;

  // Units
  otherOneDeath: string;
  /** 1 the player's side, 2 the rival's. */
  petPvPDeath: number;
  /** A zombie (`shoutId`) is told to hunt somebody (`targetId`). */
  onGameToFindPlayer: { targetId: string; shoutId: string };
  onGameFriendsDie: string;
  onUpdateRoleHp: HealInfo | undefined;
  onUpdateMonHp: HealInfo;
  /** He wears another weapon. */
  onWeaponEquip: HeroUid;
  /** He changes between blade and gun; in a duel the unit id. */
  onWeaponChange: HeroUid | string;
  /** His other gear, chips or crystals have changed. */
  onEquipChange: HeroUid;
  onShowDamage: DamageTipInfo;
  onShowBossHpList: boolean;
  /** Adds a large health bar at the screen's edge: of a boss, of the tower at the bridge, or of a side in a duel. */
  onLoadBossHpInList: BossHpInfo;
  onUpdateBossHp: BossHpInfo;
  onDelBossHpInList: string;
  /** Refreshes the bandage button; true: its icon, too. */
  onSetBandageSkill: boolean;
  /** Adds the ring with which a skill is aimed: always 2; 1 would leave out rooms. */
  onLoadRoleSkillRangeNode: number;
  onShowRoleSkillBtn: boolean;
  onShowRoleSkillRange: SkillAimInput;
  /** The player has aimed: a bomb falls from `initPos` to `targetPos`. */
  onFireMAtkBomb: { targetPos: Point; initPos: Point };
  /** Damage that the shield of everybody on a side takes. Nothing emits `…PvpRole`. */
  addShieldByFriend: number;
  addShieldByPvpRole: number;
  addShieldByPvpEnemy: number;
  /** Who asks for a free place near the hero, and the answer. */
  onGetRanSafePosInPlayer: string;
  onSendRanSafePosInPlayer: { fID: string; safePos: Point };
  onDelHurtWarnTip: string;

  // Pets; `…PvP` is for the rival's
  /** 0 attack, 1 speed, 2 damage of critical hits, 3 health. */
  upDatePetSkillBuff: readonly [kind: number, value: number];
  upDatePetSkillBuffPvP: readonly [kind: number, value: number];
  /*
   * A pet that attacks together with its owner brings the numbers of its skill (`p3` of its row). It attacks by chance;
   * with `…Special…` at every fifth attack, with `…Sand…` at every one.
   */
  addPetAtkSkill: readonly number[];
  addPetAtkSkillPvP: readonly number[];
  addPetSpecialAtkSkill: readonly number[];
  addPetSpecialAtkSkillPvP: readonly number[];
  addPetSandAtkSkill: readonly number[];
  addPetSandAtkSkillPvP: readonly number[];
  /* The owner's orders to these three: by chance, at every fifth attack, at every attack (`usePetToATK`). */
  useSkillToAtk: PetAttackOrder;
  useSkillToAtkPvP: PetAttackOrder;
  useSpecialSkillToAtk: PetAttackOrder;
  useSpecialSkillToAtkPvP: PetAttackOrder;
  usePetToATK: PetAttackOrder;
  usePetToATKPvp: PetAttackOrder;

  // Resources, heroes, gear
  /** A `topValueType`. */
  onTopValueChange: number;
  /** A gem pack has had its first purchase, which is doubled: id of the product. */
  onCheckDoubleBuy: string;
  /** True: only shards changed; false: a new hero came. */
  onUpdateRoleSuiPian: boolean;
  /** A workshop's worker has changed: key of the building. */
  onResetRoleBuildWork: string;
  /** Key of the pet in the bag. */
  onBuyPetReward: number;
  /** Id of the card; none for several. */
  onCardUseListChange: number | undefined;
  onSendComposeDt: ComposePick;
  /** Nothing emits the `onUpdate…ComposeDt`, here and for crystals. */
  onUpdateMainComposeDt: ComposePick;
  onUpdateCurComposeDt: ComposePick;
  onSendCrystalComposeDt: CrystalComposePick;
  onUpdateMainCrystalComposeDt: CrystalComposePick;
  onUpdateCurCrystalComposeDt: CrystalComposePick;
  /** The gear screen shows this part of itself anew; at the second the screen of chips does, too. */
  onResetRoleEquipInfo: EnumValue<'showEquipRoleType'>;
  onResetRoleSlugInfo: EnumValue<'showEquipRoleType'>;

  // Offers and tasks
  /** Track of the battle pass that was bought. Nothing emits the second; the third closes the screen that sells it. */
  activationPassCheckReward: number;
  showActivePassCheck: number;
  onActivePassCheckReward: number;
  /** Whoever delivers lists the rewards for the player: a card only shows how it stands now. */
  onUpdateDiscountReward: readonly [rewards: CommonGetDt[], productId: string];
  /** Number of the fund track, of the month card. */
  onGrowthFundReward: number;
  onMonthCardReward: number;
  onSelfChooseGiftReward: CommonGetDt[];
  /** Day that was claimed, from 0; when a new day begins, the one that can be claimed next. */
  onUpdateSignIn: number;
  /** Tasks have paid points towards the chests: 0 daily, 1 weekly, 2 of the newcomers' event. */
  onUpdateLiveness: number;
  /** Id of the cell; 0 for all. Nothing emits it. */
  upDateBlindBoxReward: number;
}

/*
 * Ties each screen name to the type of its view, so that the compiler can check which arguments a
 * caller passes when it opens a screen. The names of event screens are computed from the tables in
 * `drawEvents`, while the other screens are listed by hand with their classes. Both sets meet in
 * `Screens`, from which the types at the end derive the valid names, the arguments of `show`, and
 * the screens that need none. Everything here is a type and disappears when the program is built,
 * so views can import these types without creating a circular dependency at run time.
 */
import type { DRAW_EVENTS, TASK_EVENT_NAMES } from './drawEvents';

/**
 * Union of all rows of the table. Reading a field from it, such as `DrawEventUi['name']`, gives
 * the union of that field's values in all rows. This needs a table whose strings keep their
 * literal types: if a name were widened to `string`, the screen names built from it would become
 * patterns, and misspelt names would be accepted.
 */
type DrawEventUi = (typeof DRAW_EVENTS)[keyof typeof DRAW_EVENTS];
/**
 * The same for the task events. Their rows provide two separate names: `name` is used for the
 * shop, and `tasksName` for the tasks, so changing either one also changes the key of a screen.
 */
type TaskEventNames = (typeof TASK_EVENT_NAMES)[keyof typeof TASK_EVENT_NAMES];
/**
 * Keys of the screens that follow from the event tables. A template is applied to each member of a
 * union separately, so a draw event with the name "abc" adds `layer_abcSign`, and a task event
 * with the name "abc" and the tasksName "abcDaily" adds `layer_abcShop` and `layer_abcDailyTask`.
 * The value of `screen` is used unchanged, so it must already contain its prefix. A new row in the
 * tables extends this type without any change here.
 */
type EventScreen =
  | DrawEventUi['screen']
  | `layer_${DrawEventUi['name']}Sign`
  | `layer_${TaskEventNames['name']}Shop`
  | `layer_${TaskEventNames['tasksName']}Task`;

/**
 * Types of all screens (`ui_`) and pop-ups (`layer_`). `gd.open` uses them to check the arguments of a screen's `show`
 * method. Each file has the name of its screen.
 *
 * The shops, tasks and check-ins of events aren't listed and have no files. They are created by
 * `views/events/panels.ts`.
 */
export interface Screens extends Record<EventScreen, import('../views/host/baseView').BaseView> {
  // Framework and system
  ui_res: import('../views/host/ui_res').ui_res;
  /**
   * Here, `import(...)` is a type: it refers to the exported class without loading the view's
   * module. When you rename or move a view, change its path and class name here too. The compiler
   * reports a path or an export that doesn't exist, but it can't notice a key that is paired with
   * the class of another screen. In that case, `show` would be checked against the wrong
   * arguments.
   */
  ui_audio: import('../views/host/ui_audio').ui_audio;
  ui_tip: import('../views/host/ui_tip').ui_tip;
  ui_guide: import('../views/hud/guide/ui_guide').ui_guide;
  layer_setting: import('../views/settings/layer_setting').layer_setting;
  layer_setName: import('../views/settings/layer_setName').layer_setName;
  layer_ban: import('../views/start/layer_ban').layer_ban;
  layer_moreLoadTip: import('../views/start/layer_moreLoadTip').layer_moreLoadTip;
  layer_updateNotice: import('../views/start/layer_updateNotice').layer_updateNotice;
  layer_agreement: import('../views/start/layer_agreement').layer_agreement;
  layer_quitGame: import('../views/start/layer_quitGame').layer_quitGame;
  layer_normalTip: import('../views/start/layer_normalTip').layer_normalTip;
  layer_normalRuler: import('../views/settings/layer_normalRuler').layer_normalRuler;
  layer_activeHelp: import('../views/settings/layer_activeHelp').layer_activeHelp;

  // Main HUD, chapter view and day cycle
  ui_gameTop: import('../views/hud/ui_gameTop').ui_gameTop;
  ui_map: import('../views/modes/ui_map').ui_map;
  ui_dayRun: import('../views/hud/day/ui_dayRun').ui_dayRun;
  ui_bossHpList: import('../views/hud/boss/ui_bossHpList').ui_bossHpList;
  layer_dayEnd: import('../views/hud/day/layer_dayEnd').layer_dayEnd;
  layer_goOutMap: import('../views/hud/sortie/layer_goOutMap').layer_goOutMap;
  layer_crossStage: import('../views/hud/sortie/layer_crossStage').layer_crossStage;
  layer_leaveTimeReward: import('../views/hud/day/layer_leaveTimeReward').layer_leaveTimeReward;
  layer_airFly: import('../views/hud/day/layer_airFly').layer_airFly;
  layer_pause: import('../views/hud/sortie/layer_pause').layer_pause;
  layer_playerInfo: import('../views/heroes/profile/layer_playerInfo').layer_playerInfo;
  layer_playerGroup: import('../views/heroes/profile/layer_playerGroup').layer_playerGroup;

  // Rewards and choosers
  layer_commonGet: import('../views/rewards/layer_commonGet').layer_commonGet;
  layer_happyGet: import('../views/rewards/layer_happyGet').layer_happyGet;
  layer_bossBox: import('../views/hud/boss/layer_bossBox').layer_bossBox;
  layer_showBoxReward: import('../views/rewards/layer_showBoxReward').layer_showBoxReward;
  layer_selectWeapon: import('../views/rewards/layer_selectWeapon').layer_selectWeapon;
  layer_selectItem: import('../views/rewards/layer_selectItem').layer_selectItem;
  layer_addRes: import('../views/hud/day/layer_addRes').layer_addRes;
  layer_useDjq: import('../views/shop/layer_useDjq').layer_useDjq;

  // Heroes, cards and collections
  ui_role: import('../views/heroes/ui_role').ui_role;
  ui_zombCard: import('../views/heroes/cards/ui_zombCard').ui_zombCard;
  /**
   * The sections group screens by topic, not by folder. This one is listed with the heroes and
   * cards, but its file is in `camp/lab`, so take the path from the entry instead of deriving it
   * from the section.
   */
  ui_institute: import('../views/camp/lab/ui_institute').ui_institute;
  ui_cardPassCheck: import('../views/heroes/passes/ui_cardPassCheck').ui_cardPassCheck;
  ui_roleBreakPassCheck: import('../views/heroes/passes/ui_roleBreakPassCheck').ui_roleBreakPassCheck;
  layer_roleChoose: import('../views/heroes/layer_roleChoose').layer_roleChoose;
  layer_roleGacha: import('../views/heroes/recruiting/layer_roleGacha').layer_roleGacha;
  layer_roleGachaEffect: import('../views/heroes/reveals/layer_roleGachaEffect').layer_roleGachaEffect;
  layer_suiPianBag: import('../views/heroes/layer_suiPianBag').layer_suiPianBag;
  layer_roleUpStar: import('../views/heroes/layer_roleUpStar').layer_roleUpStar;
  layer_roleFollow: import('../views/heroes/layer_roleFollow').layer_roleFollow;
  layer_roleSkinChoose: import('../views/heroes/skins/layer_roleSkinChoose').layer_roleSkinChoose;
  layer_petChoose: import('../views/heroes/skins/layer_petChoose').layer_petChoose;
  layer_atlas: import('../views/heroes/atlas/layer_atlas').layer_atlas;
  layer_cardDetails: import('../views/heroes/cards/layer_cardDetails').layer_cardDetails;
  layer_cardUpLevelInfo: import('../views/heroes/cards/layer_cardUpLevelInfo').layer_cardUpLevelInfo;
  layer_instituteInfo: import('../views/camp/lab/layer_instituteInfo').layer_instituteInfo;
  layer_cardBattleChange: import('../views/heroes/cards/layer_cardBattleChange').layer_cardBattleChange;

  // Equipment, props, crystals and refining
  ui_equip: import('../views/gear/ui_equip').ui_equip;
  ui_weaponWorkshop: import('../views/gear/ui_weaponWorkshop').ui_weaponWorkshop;
  ui_slug: import('../views/gear/ui_slug').ui_slug;
  ui_prop: import('../views/gear/props/ui_prop').ui_prop;
  ui_propDraw: import('../views/gear/props/ui_propDraw').ui_propDraw;
  ui_propPassCheck: import('../views/heroes/passes/ui_propPassCheck').ui_propPassCheck;
  ui_refine: import('../views/gear/refining/ui_refine').ui_refine;
  ui_crystal: import('../views/gear/crystals/ui_crystal').ui_crystal;
  layer_equipDetails: import('../views/gear/layer_equipDetails').layer_equipDetails;
  layer_compose: import('../views/gear/layer_compose').layer_compose;
  /**
   * Another entry whose folder differs from its section: the view is in `heroes/reveals`, next to
   * `layer_roleGachaEffect`.
   */
  layer_gachaEffect: import('../views/heroes/reveals/layer_gachaEffect').layer_gachaEffect;
  layer_propBattleChange: import('../views/gear/props/layer_propBattleChange').layer_propBattleChange;
  layer_propEquityCard: import('../views/gear/props/layer_propEquityCard').layer_propEquityCard;
  layer_refineDetails: import('../views/gear/refining/layer_refineDetails').layer_refineDetails;
  layer_refineGift: import('../views/gear/refining/layer_refineGift').layer_refineGift;
  layer_crystalCompose: import('../views/gear/crystals/layer_crystalCompose').layer_crystalCompose;
  layer_crystalGacha: import('../views/gear/crystals/layer_crystalGacha').layer_crystalGacha;
  layer_crystalGift: import('../views/gear/crystals/layer_crystalGift').layer_crystalGift;
  layer_crystalPlanChange: import('../views/gear/crystals/layer_crystalPlanChange').layer_crystalPlanChange;

  // Camp
  layer_workBuild: import('../views/camp/layer_workBuild').layer_workBuild;
  layer_clinic: import('../views/camp/layer_clinic').layer_clinic;

  // Game modes
  ui_challenge: import('../views/modes/ui_challenge').ui_challenge;
  ui_endLess: import('../views/modes/ui_endLess').ui_endLess;
  ui_hardMode: import('../views/modes/ui_hardMode').ui_hardMode;
  layer_goOutHardMap: import('../views/modes/layer_goOutHardMap').layer_goOutHardMap;
  ui_cataclysm: import('../views/modes/ui_cataclysm').ui_cataclysm;
  layer_goOutCataclysm: import('../views/modes/layer_goOutCataclysm').layer_goOutCataclysm;
  ui_goOutBrokenBridge: import('../views/modes/ui_goOutBrokenBridge').ui_goOutBrokenBridge;
  ui_bossTest: import('../views/modes/ui_bossTest').ui_bossTest;
  ui_newYearBossTest: import('../views/modes/ui_newYearBossTest').ui_newYearBossTest;
  layer_newYearBossKillReward: import('../views/modes/layer_newYearBossKillReward').layer_newYearBossKillReward;
  layer_selectSkill: import('../views/modes/layer_selectSkill').layer_selectSkill;
  layer_gameModeEnd: import('../views/modes/layer_gameModeEnd').layer_gameModeEnd;
  layer_dayEnd2: import('../views/modes/layer_dayEnd2').layer_dayEnd2;
  layer_endLessSkillShow: import('../views/modes/layer_endLessSkillShow').layer_endLessSkillShow;
  layer_brokenBrigdeDef: import('../views/modes/layer_brokenBrigdeDef').layer_brokenBrigdeDef;

  // PvP and rankings
  layer_rankRuler: import('../views/duel/layer_rankRuler').layer_rankRuler;
  ui_rankList3: import('../views/duel/ui_rankList3').ui_rankList3;
  ui_rankBossTest: import('../views/duel/ui_rankBossTest').ui_rankBossTest;
  ui_rankMode: import('../views/duel/ui_rankMode').ui_rankMode;
  ui_rankList: import('../views/duel/ui_rankList').ui_rankList;
  ui_rankList2: import('../views/duel/ui_rankList2').ui_rankList2;
  ui_pvp: import('../views/duel/ui_pvp').ui_pvp;
  ui_newPlayerPvp: import('../views/duel/ui_newPlayerPvp').ui_newPlayerPvp;
  layer_pvpShop: import('../views/duel/layer_pvpShop').layer_pvpShop;
  layer_pvpFightLog: import('../views/duel/layer_pvpFightLog').layer_pvpFightLog;
  layer_pvpInfo: import('../views/duel/layer_pvpInfo').layer_pvpInfo;
  layer_pvpPlayerInfo: import('../views/duel/layer_pvpPlayerInfo').layer_pvpPlayerInfo;
  layer_pvpCardAndProp: import('../views/duel/layer_pvpCardAndProp').layer_pvpCardAndProp;
  layer_rankRewardShow: import('../views/duel/layer_rankRewardShow').layer_rankRewardShow;
  layer_rankBossTestReward: import('../views/duel/layer_rankBossTestReward').layer_rankBossTestReward;
  layer_rankNewYearBossTestReward: import('../views/duel/layer_rankNewYearBossTestReward').layer_rankNewYearBossTestReward;
  layer_newPlayerRankReward: import('../views/duel/layer_newPlayerRankReward').layer_newPlayerRankReward;

  // Shop, paid offers and passes
  ui_shop: import('../views/shop/ui_shop').ui_shop;
  ui_monthCard: import('../views/shop/ui_monthCard').ui_monthCard;
  ui_passCheck: import('../views/shop/ui_passCheck').ui_passCheck;
  ui_activePassCheck: import('../views/shop/ui_activePassCheck').ui_activePassCheck;
  ui_firstGift: import('../views/shop/ui_firstGift').ui_firstGift;
  ui_growthFund: import('../views/shop/ui_growthFund').ui_growthFund;
  ui_discountGift: import('../views/shop/ui_discountGift').ui_discountGift;
  layer_newPlayerGift: import('../views/shop/layer_newPlayerGift').layer_newPlayerGift;
  layer_showChapter: import('../views/shop/layer_showChapter').layer_showChapter;
  layer_threeDayGift: import('../views/shop/layer_threeDayGift').layer_threeDayGift;
  layer_snakeGift: import('../views/shop/layer_snakeGift').layer_snakeGift;
  layer_dailyDeal: import('../views/shop/layer_dailyDeal').layer_dailyDeal;
  layer_selfChooseGift: import('../views/shop/layer_selfChooseGift').layer_selfChooseGift;
  ui_passCheckHelp: import('../views/shop/ui_passCheckHelp').ui_passCheckHelp;
  layer_cardGift: import('../views/heroes/cards/layer_cardGift').layer_cardGift;
  layer_breakGift: import('../views/shop/layer_breakGift').layer_breakGift;

  // Tasks and events
  layer_achievement: import('../views/events/layer_achievement').layer_achievement;
  layer_signIn: import('../views/events/layer_signIn').layer_signIn;
  layer_sixDayActivity: import('../views/events/layer_sixDayActivity').layer_sixDayActivity;
  layer_carnival: import('../views/events/layer_carnival').layer_carnival;
  /**
   * If the `screen` of a draw event is also listed here, the listed class replaces the general
   * `BaseView` that `Screens` inherits for that key, and `ShowArgs` then sees the `show` method of
   * the class itself. The compiler requires such a class to be assignable to `BaseView`. For a key
   * that doesn't come from the event tables, nothing in this interface checks that.
   */
  layer_openBox: import('../views/events/layer_openBox').layer_openBox;
  layer_celebrations: import('../views/events/layer_celebrations').layer_celebrations;
  layer_openBlindBox: import('../views/events/layer_openBlindBox').layer_openBlindBox;
  layer_celebrateTips: import('../views/events/layer_celebrateTips').layer_celebrateTips;
  layer_floorReward: import('../views/events/layer_floorReward').layer_floorReward;
  layer_celebFloorReward: import('../views/events/layer_celebFloorReward').layer_celebFloorReward;
  layer_turnTable: import('../views/events/layer_turnTable').layer_turnTable;
  /**
   * The capital "I" belongs to the key, the file name and the class name. All three must keep the
   * same spelling, because imports are case-sensitive on many systems.
   */
  layer_turnTableGIft: import('../views/events/layer_turnTableGIft').layer_turnTableGIft;
  layer_killRewardPart: import('../views/events/layer_killRewardPart').layer_killRewardPart;
}

/**
 * Includes the inherited event screens. `ShowArgs` reads the parameters of `show` as a tuple, and
 * is `[]` for a class without a public `show`. If the method is overloaded, only the last
 * signature counts. `ScreenWithoutArgs` keeps a name if an empty list would satisfy that tuple:
 * `show(id?: number)` gives `[id?: number]` and is kept, whereas `show(id: number)` gives `[id:
 * number]` and becomes `never`, which vanishes from the union. It tests the names one at a time
 * because `ShowArgs` doesn't split a union of names by itself.
 */
export type UiName = keyof Screens;

/** Arguments of a screen's `show` method. */
export type ShowArgs<Name extends UiName> = Screens[Name] extends { show(...what: infer What): void } ? What : [];

/** Names of screens that can be opened without arguments. */
export type ScreenWithoutArgs = { [Name in UiName]: [] extends ShowArgs<Name> ? Name : never }[UiName];

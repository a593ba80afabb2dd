/*
 * Turns loaded JSON assets into one flat record of configuration tables and gives typed access to
 * them. TABLES links each getter's name to a key in that record and, at compile time only, to a
 * row type. A static block builds the getter methods from it, and a merged interface makes them
 * visible to TypeScript. The record is the only state: `loadAll` replaces it, `add` fills gaps in
 * it and `replace` overwrites one entry. `loadAll` must therefore run first, because it drops
 * whatever the other two have stored.
 */
import type { BattlePassRow } from '../../content/economy/battle-pass';
import type { BlindBoxRow, BlindSignRow } from '../../content/economy/blind-box';
import type { ChainGiftRow } from '../../content/economy/daily-gifts';
import type { RecurringTaskRow } from '../../content/economy/daily-tasks';
import type { CarnivalGoodsRow, CarnivalTaskRow, EventTaskRow } from '../../content/economy/event-tasks';
import type { ExchangeRow } from '../../content/economy/exchange';
import type { DrawEventRow, DrawEventSignRow } from '../../content/economy/draw-events';
import type { FirstDaysRow } from '../../content/economy/first-days';
import type { FundRow } from '../../content/economy/funds';
import type { LabRow } from '../../content/economy/lab';
import type { FightTier, ScoreLadderTier } from '../../content/economy/ladders';
import type { MainTaskRow } from '../../content/economy/main-tasks';
import type { ModeRewardRow } from '../../content/economy/mode-rewards';
import type { OtherRows } from '../../content/economy/other';
import type { ProductRow } from '../../content/economy/product';
import type {
  CelebrationRow,
  CelebrationSignRow,
  PaperCuttingRow,
  PotsRow,
  PotsSignRow,
} from '../../content/economy/disabled-events';
import type { GoodsRow, PointGoodsRow, SupplyRow } from '../../content/economy/shop';
import type { SmallPassRow } from '../../content/economy/small-passes';
import type { TipRow } from '../../content/economy/tips';
import type { WheelRow } from '../../content/economy/wheel';
import type { ArmorRow } from '../../content/gear/armor';
import type { BeltRow } from '../../content/gear/belts';
import type { SlugRow } from '../../content/gear/chips';
import type { GachaRow } from '../../content/gear/crates';
import type { EquipLevelRow, EquipLevelUpCostRow } from '../../content/gear/growth';
import type { HelmetRow } from '../../content/gear/helmets';
import type { ItemRow } from '../../content/gear/items';
import type { OrnamentRow } from '../../content/gear/ornaments';
import type { PropRow } from '../../content/gear/props';
import type { RefineRow, RefineSkillRow } from '../../content/gear/refine';
import type { EquipSkillRow } from '../../content/gear/skills';
import type { WeaponRow } from '../../content/gear/weapons';
import type { HeroDrawRow, HeroRow, QualityRow, SkinRow } from '../../content/heroes/heroes';
import type { PetRow, PetSkillRow } from '../../content/heroes/pets';
import type { FrameRow, PortraitRow, TitleRow } from '../../content/heroes/profile';
import type { HeroSkillRow } from '../../content/heroes/skills';
import type { BridgeRow } from '../../content/levels/bridge';
import type { CataclysmRow } from '../../content/levels/cataclysm';
import type { HardRow } from '../../content/levels/hard';
import type { DayRow, RoomsRow } from '../../content/levels/main-line';
import type { ModeMapRow } from '../../content/levels/modes';
import type { NightRow } from '../../content/levels/nights';
import type { SpawnerRow } from '../../content/levels/spawners';
import type { Waypoint } from '../../content/world/camp';
import type { CampBuildingRow } from '../../content/world/camp-buildings';
import type { ContainerRow } from '../../content/world/containers';
import type { MapTableRows } from '../../content/world/map-table';
import type { CardRow } from '../../content/zombies/cards';
import type { EndlessSkillRow } from '../../content/zombies/endless';
import type { MonsterRow } from '../../content/zombies/monsters';
import { DRAW_EVENTS, type DrawEventId } from '../configs';
import { env, type JsonAsset } from '../engine';

/** The key of a table. The type parameter carries the table's type. */
type Key<Table> = string & { readonly table?: Table };
/**
 * A table of rows by id. Numeric ids work too, because JavaScript turns them into string keys.
 * `Readonly` only prevents replacing whole rows, not changing the fields inside a row. Looking up
 * an id that isn't in the table gives undefined at runtime.
 */
type Rows<Row> = Readonly<Record<string, Row>>;

/**
 * For tables that consist of rows by id. The caller names only the row type, and the result is
 * typed as a whole table. At runtime this returns the key unchanged.
 */
const rows = <Row>(key: string): Key<Rows<Row>> => key;
/**
 * For tables with a shape of their own, where `Table` describes the whole object instead of one
 * row.
 */
const single = <Table>(key: string): Key<Table> => key;

/** The battle pass table has its own asset. */
interface BattlePassAsset {
  /**
   * The rows are one level deeper than in other tables, so callers read this field from the result
   * of `getT_tongxingConfig()`. It is optional because that getter returns an empty object until
   * the asset has been loaded.
   */
  readonly gameTongxCfg_tongxingInfo?: Rows<BattlePassRow>;
}

/** All getters, each with its table's key and type. */
const TABLES = {
  // Maps and modes
  /** Layouts of all maps: streets, houses, rooms, the camp. */
  getT_editerConfig: single<MapTableRows>('editer_morvi2'),
  /** The main line, one row per day. */
  getT_mapLoadConfig: rows<DayRow>('gameCfg_mapLoad'),
  getT_mapHardConfig: rows<HardRow>('gameCfg_mapLoad2'),
  getT_cataclysmConfig: rows<CataclysmRow>('gameCfg_mapLoad3'),
  getT_brokenBridgeConfig: rows<BridgeRow>('gameCfg_mapLoad4'),
  getT_roomConfig: rows<RoomsRow>('gameCfg_roomLoad'),
  getT_colConfig: rows<ContainerRow>('gameCfg_colInfo'),
  getT_responseConfig: rows<SpawnerRow>('gameCfg_responseInfo'),
  getT_campConfig: rows<Waypoint>('gameCfg_campInfo'),
  getT_campMonConfig: rows<NightRow>('gameCfg_campMonInfo'),
  getT_crossTipsConfig: rows<TipRow>('gameCfg_crossTipsInfo'),
  getT_gameModeMapInfoConfig: rows<ModeMapRow>('gameCfg_gameModeMapInfo'),
  getT_gameModeRewardInfoConfig: rows<ModeRewardRow>('gameCfg_gameModeRewardInfo'),
  get_gameRankConfig: rows<ScoreLadderTier>('gameCfg_gameRankMapInfo'),
  get_gamePvPConfig: rows<FightTier>('gameCfg_gamePvPMapInfo'),
  get_gamePvPShopConfig: rows<PointGoodsRow>('gameCfg_pvpShop'),

  // Heroes, pets and zombies
  getT_roleConfig: rows<HeroRow>('gameCfg_playerInfo'),
  getT_roleSkinConfig: rows<SkinRow>('gameCfg_roleSkin'),
  getT_roleSkillConfig: rows<HeroSkillRow>('gameCfg_roleSkillInfo'),
  getT_roleQualityConfig: rows<QualityRow>('gameCfg_roleQualityInfo'),
  getT_roleTitleConfig: rows<TitleRow>('gameCfg_roleTitleInfo'),
  getT_playerHeadConfig: rows<PortraitRow>('gameCfg_playerHeadInfo'),
  getT_playerHeadFrameConfig: rows<FrameRow>('gameCfg_playerHeadFrameInfo'),
  getT_petInfoConfig: rows<PetRow>('gameCfg_petInfo'),
  getT_petSkillConfig: rows<PetSkillRow>('gameCfg_petSkill'),
  getT_monConfig: rows<MonsterRow>('gameCfg_monsterInfo'),
  // The next two getters return the same table.
  getT_cardConfig: rows<CardRow>('gameCfg_cardInfo'),
  getT_cardInfoConfig: rows<CardRow>('gameCfg_cardInfo'),
  getT_endLessSkillConfig: rows<EndlessSkillRow>('gameCfg_endLessSkill'),

  // Gear
  getT_weaponConfig: rows<WeaponRow>('gameCfg_weaponInfo'),
  getT_armorConfig: rows<ArmorRow>('gameCfg_armorInfo'),
  getT_beltConfig: rows<BeltRow>('gameCfg_beltInfo'),
  getT_helmetConfig: rows<HelmetRow>('gameCfg_helmetInfo'),
  getT_ornamentConfig: rows<OrnamentRow>('gameCfg_ornamentInfo'),
  getT_slugInfoConfig: rows<SlugRow>('gameCfg_slugInfo'),
  getT_propInfoConfig: rows<PropRow>('gameCfg_propInfo'),
  getT_equipSkillConfig: rows<EquipSkillRow>('gameCfg_equipSkillInfo'),
  getT_equipLevelConfig: rows<EquipLevelRow>('gameCfg_equipLevelInfo'),
  getT_equipLevelUpCostConfig: rows<EquipLevelUpCostRow>('gameCfg_equipLevelUpCostInfo'),
  getT_refineConfig: rows<RefineRow>('gameCfg_refine'),
  getT_refineSkillConfig: rows<RefineSkillRow>('gameCfg_refineSkill'),

  // Camp, resources, draws
  getT_campBuildConfig: rows<CampBuildingRow>('gameCfg_campBuildInfo'),
  getT_instituteConfig: rows<LabRow>('gameCfg_instituteInfo'),
  getT_itemConfig: rows<ItemRow>('gameCfg_itemInfo'),
  /** Single values by number. See content/economy/other.ts. */
  getT_otherConfig: single<OtherRows>('gameCfg_other'),
  getT_addResConfig: rows<SupplyRow>('gameCfg_addResInfo'),
  getT_gachaConfig: rows<GachaRow>('gameCfg_gachaInfo'),
  getT_roleGachaConfig: rows<HeroDrawRow>('gameCfg_roleGachaInfo'),

  // Shop, offers, passes
  getT_payItemConfig: rows<ProductRow>('gameCfg_payItemInfo'),
  getT_shopConfig: rows<GoodsRow>('gameCfg_shopInfo'),
  getT_growthRewardConfig: rows<FundRow>('gameCfg_growthRewardInfo'),
  getT_snakeGiftConfig: rows<ChainGiftRow>('gameCfg_snakeGift'),
  getT_cardPassCheckConfig: rows<SmallPassRow>('gameCfg_cardPassCheck'),
  getT_tongxingConfig: single<BattlePassAsset>('tongxingInfo'),

  // Tasks
  getT_taskConfig: rows<MainTaskRow>('gameCfg_taskInfo'),
  getT_dayTaskConfig: rows<RecurringTaskRow>('gameCfg_dayTaskInfo'),
  getT_weekTaskConfig: rows<RecurringTaskRow>('gameCfg_weekTaskInfo'),
  getT_sixDayActivityConfig: rows<FirstDaysRow>('gameCfg_sixDayActivityInfo'),
  /** Daily tasks, which several events share. */
  getT_blindBoxTaskConfig: rows<EventTaskRow>('gameCfg_blindBoxTaskInfo'),

  // Events
  getT_carnivalTaskConfig: rows<CarnivalTaskRow>('gameCfg_carnivalTask'),
  getT_carnivalRewardConfig: rows<CarnivalGoodsRow>('gameCfg_carnivalReward'),
  getT_celebrationConfig: rows<CelebrationRow>('gameCfg_celebration'),
  getT_celebrateSignConfig: rows<CelebrationSignRow>('gameCfg_celebrateSign'),
  getT_celebrationShopConfig: rows<ExchangeRow>('gameCfg_celebrationShop'),
  // The pots event.
  getT_openBoxConfig: rows<PotsRow>('gameCfg_openBox'),
  getT_openBoxSignConfig: rows<PotsSignRow>('gameCfg_openBoxSign'),
  // The lucky bag event.
  getT_openBoxTwoConfig: rows<DrawEventRow>('gameCfg_openBoxTwo'),
  getT_openBoxTwoSignConfig: rows<DrawEventSignRow>('gameCfg_openBoxTwoSign'),
  getT_openBoxTwoShopConfig: rows<ExchangeRow>('gameCfg_openBoxTwoShop'),
  getT_openBlindBoxConfig: rows<BlindBoxRow>('gameCfg_openBlindBox'),
  getT_openBlindBoxSignConfig: rows<BlindSignRow>('gameCfg_openBlindBoxSign'),
  getT_blindBoxShopConfig: rows<ExchangeRow>('gameCfg_blindBoxShop'),
  getT_turnTableConfig: rows<WheelRow>('gameCfg_turnTable'),
  getT_turnTableShopConfig: rows<ExchangeRow>('gameCfg_turnTableShop'),
  /** Exchange offers for paper cuttings, which zombies drop. */
  getT_killActionChange: rows<PaperCuttingRow>('gameCfg_killActionChange'),
};

/**
 * Derived from TABLES, so a new entry there is enough to get both the method and its type.
 */
type Getters = {
  /**
   * `infer` takes the table's type back out of the key. For example, `getT_weaponConfig` becomes
   * `() => Rows<WeaponRow>`. The `never` branch isn't reached, since all entries are made with
   * `rows` or `single`.
   */
  readonly [Name in keyof typeof TABLES]: () => (typeof TABLES)[Name] extends Key<infer Table> ? Table : never;
};

/**
 * Returns the tables of all assets by key. The asset "gameCfg" contains many tables, and every other asset contains
 * one.
 */
const tablesOf = (assets: readonly JsonAsset[]): Record<string, unknown> =>
  Object.assign({}, ...assets.map(({ name, json }) => (name === 'gameCfg' ? json : { [name]: json })));

/**
 * Provides the configuration tables. All callers share the same objects, so copy a row before you change it. A table
 * that hasn't been loaded is empty.
 */
export class TableMgr {
  /**
   * Tables by key, such as "gameCfg_shopInfo". The values are unknown because nothing compares the
   * loaded JSON with the row types: those are only promises made in TABLES. `loadAll` and `add`
   * assign a new record, so read this field anew instead of keeping a reference to it.
   */
  private tables: Record<string, unknown> = {};

  /**
   * Runs once, when the class is defined. Here `this` is the class itself, so the getters end up
   * on the prototype and exist before the first instance is created.
   */
  static {
    for (const [getter, key] of Object.entries(TABLES)) {
      // Properties defined this way are neither writable nor enumerable by default. A getter can't
      // be replaced by assignment, and loops over an instance's keys don't list it.
      Object.defineProperty(this.prototype, getter, {
        // A method instead of an arrow function, so that `this` is the instance on which the
        // getter is called. A getter that is detached from its instance loses access to the
        // tables.
        value(this: TableMgr) {
          // The lookup happens on every call, so a getter sees tables that were added or replaced
          // later. The fallback is a new object each time, and anything written to it is lost.
          return this.tables[key] ?? {};
        },
      });
    }
  }

  loadAll(assets: readonly JsonAsset[], done: () => void): void {
    // Starts from scratch: tables from earlier calls of `add` and `replace` are gone. If two
    // assets provide the same key, the later asset in the list wins.
    this.tables = tablesOf(assets);
    // Called synchronously, after the assignment, so the callback can already use all getters.
    done();
    // Logged after the callback, so the output includes changes that the callback made to the
    // tables.
    env.log('所有配表= ', this.tables);
  }

  /** Adds tables that were loaded later. Tables that the operator has already replaced are kept. */
  add(assets: readonly JsonAsset[]): void {
    // The existing tables are spread last and win for every key they contain, whether it came from
    // `replace` or from an earlier load. With A stored as "gameCfg_shopInfo", adding B under that
    // key and C as "tongxingInfo" results in A and C. Swapping the two spreads would let a late
    // asset undo the operator's changes.
    this.tables = { ...tablesOf(assets), ...this.tables };
  }

  /** Returns the tables of a draw event: possible rewards, daily rewards and shop. */
  drawEventTables(id: DrawEventId) {
    // Builds the key from the event's name and a suffix. The name "openBoxTwo" with "Sign" gives
    // "gameCfg_openBoxTwoSign", the table that `getT_openBoxTwoSignConfig` returns. The names in
    // DRAW_EVENTS must therefore match the keys of the assets. The row type is the caller's claim
    // and isn't checked.
    const table = <Row>(part = ''): Rows<Row> =>
      (this.tables[`gameCfg_${DRAW_EVENTS[id].name}${part}`] ?? {}) as Rows<Row>;
    // `sign` is only the row with id 1, not the whole table. While that table is absent, `sign` is
    // undefined, whereas `draws` and `shop` are empty tables.
    return { draws: table<DrawEventRow>(), sign: table<DrawEventSignRow>('Sign')[1], shop: table<ExchangeRow>('Shop') };
  }

  /** Replaces a table with a newer version from the operator. */
  replace(name: string, table: unknown): void {
    // `name` is the table's key, such as "gameCfg_shopInfo", not the name of a getter. The new
    // table isn't merged with the old one, so it must contain all rows. Code that still holds the
    // old table doesn't see the change until it calls the getter again.
    this.tables[name] = table;
  }
}

/**
 * Merges with the class of the same name, which tells TypeScript about the methods that the static
 * block defines. Without it, calls such as `getT_itemConfig()` wouldn't compile. The compiler
 * doesn't check that the methods exist, so the static block has to keep covering every entry of
 * TABLES.
 */
export interface TableMgr extends Getters {}

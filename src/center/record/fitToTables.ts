import type { TableMgr } from '../../libs/TableMgr';
import type { NetData } from '.';
import type { GearBagEntry } from './gear';
import type { HeroRecord } from './heroes';
import { emptyFormation, type Dict } from './parts';

type Rows = Readonly<Record<string, unknown>>;
type BagName = { [Name in keyof NetData]: NetData[Name] extends Dict<unknown> ? Name : never }[keyof NetData];

/**
 * Bags with entries that refer to a row of a table. The row's id is either the entry's key or the value of its
 * `idField`.
 */
const BAGS: readonly (readonly [bag: BagName, rows: (tables: TableMgr) => Rows, idField?: 'id' | 'type'])[] = [
  ['friendInfo', (tables) => tables.getT_roleConfig(), 'id'],
  ['petBag', (tables) => tables.getT_petInfoConfig(), 'id'],
  ['weaponBag', (tables) => tables.getT_weaponConfig(), 'type'],
  ['armorBag', (tables) => tables.getT_armorConfig(), 'type'],
  ['beltBag', (tables) => tables.getT_beltConfig(), 'type'],
  ['helmetBag', (tables) => tables.getT_helmetConfig(), 'type'],
  ['ornamentsBag', (tables) => tables.getT_ornamentConfig(), 'type'],
  ['slugsBag', (tables) => tables.getT_slugInfoConfig(), 'type'],
  ['propBag', (tables) => tables.getT_propInfoConfig()],
  ['refineInfo', (tables) => tables.getT_refineConfig()],
  ['zombCardBag', (tables) => tables.getT_cardConfig()],
  ['zombCardDebrisBag', (tables) => tables.getT_cardConfig()],
  ['roleSuiPianBag', (tables) => tables.getT_roleConfig()],
  ['roleTitleBag', (tables) => tables.getT_roleTitleConfig()],
];

/** Lists that contain only ids. */
const ID_LISTS = [
  ['roleSkinBag', (tables: TableMgr): Rows => tables.getT_roleSkinConfig()],
  ['playerHeadIdBag', (tables: TableMgr): Rows => tables.getT_playerHeadConfig()],
  ['playerHeadFrameIdBag', (tables: TableMgr): Rows => tables.getT_playerHeadFrameConfig()],
] as const;

/** Fields of a hero's record that contain worn gear, and the bag for each of them. */
const WORN_GEAR = [
  ['weapon_melee', 'weaponBag'],
  ['weapon_lr', 'weaponBag'],
  ['armor', 'armorBag'],
  ['belt', 'beltBag'],
  ['helmet', 'helmetBag'],
  ['ornaments', 'ornamentsBag'],
  ['slug1', 'slugsBag'],
  ['slug2', 'slugsBag'],
] as const;

type GrowthField = 'level' | 'curQuality' | 'star' | 'breakNum';
export type HeroGrowth = Pick<HeroRecord, 'id' | GrowthField>;

/**
 * Minimum and maximum of each value that grows with a hero. The order matters, because some maximums depend on earlier
 * values.
 */
export const GROWTH_LIMITS: readonly (readonly [
  field: GrowthField,
  least: number,
  top: (hero: HeroGrowth, tables: TableMgr) => number,
])[] = [
  ['level', 1, ({ id }, tables) => tables.getT_roleConfig()[id].hp.length],
  ['curQuality', 1, (_, tables) => Object.keys(tables.getT_roleQualityConfig()).length],
  [
    'star',
    1,
    ({ id, curQuality }, tables) =>
      tables.getT_roleQualityConfig()[curQuality].hp[tables.getT_roleConfig()[id].quality - 1].length,
  ],
  [
    'breakNum',
    0,
    ({ id }, tables) => tables.getT_roleSkillConfig()[tables.getT_roleConfig()[id].skillList[0]].skillStr.length - 1,
  ],
];

/**
 * Adapts a save to the tables of this version. Entries whose id isn't in the tables are set aside, and restored when
 * the tables contain the id again. Such ids occur if the save was used in a newer version, or if a table row has been
 * removed. Also removes references to missing entries, and reduces the heroes' levels and other growth values to the
 * limits. Tables that aren't loaded are ignored.
 */
export function fitRecordToTables(netData: NetData, tables: TableMgr): void {
  const aside = netData.strangers;
  for (const [name, rowsOf, idField] of BAGS) {
    const rows = rowsOf(tables);
    if (!Object.keys(rows).length) continue;
    const bag = netData[name] as Dict<unknown>;
    const rowOf = (key: string, entry: unknown): string | number =>
      idField ? (entry as Record<typeof idField, number>)[idField] : key;

    for (const [key, entry] of Object.entries(aside[name] ?? {})) {
      if (!(rowOf(key, entry) in rows)) continue;
      delete aside[name][key];
      restoreEntry(bag, key, entry, idField);
    }
    for (const [key, entry] of Object.entries(bag)) {
      const row = rowOf(key, entry);
      if (row in rows) continue;
      delete bag[key];
      if (name === 'friendInfo') takeOffUnknown(entry as HeroRecord);
      // A piece of gear without a type can't be restored, so it is dropped.
      if (row) setAside(aside, name, key, entry);
    }
    if (aside[name] && !Object.keys(aside[name]).length) delete aside[name];
  }
  for (const [name, rowsOf] of ID_LISTS) {
    const rows = rowsOf(tables);
    if (!Object.keys(rows).length) continue;
    const all = [...new Set([...netData[name], ...Object.keys(aside[name] ?? {}).map(Number)])];
    netData[name] = all.filter((id) => id in rows);
    delete aside[name];
    for (const id of all) if (!(id in rows)) setAside(aside, name, id, true);
  }
  dropUnknownReferences(netData, tables);
  if (Object.keys(tables.getT_roleSkillConfig()).length) lowerHeroes(netData, tables);
}

/**
 * Reduces the heroes' growth values to this version's limits. The values can be higher if the save was used in a newer
 * version. The original values are kept, and restored when the limits allow it.
 */
function lowerHeroes({ playerInfo, friendInfo, strangers }: NetData, tables: TableMgr): void {
  const { growth = {} } = strangers;
  delete strangers.growth;
  for (const [uid, hero] of Object.entries({ 0: playerInfo, ...friendInfo })) {
    for (const [field, min, maxOf] of GROWTH_LIMITS) {
      const key = `${uid} ${field}`;
      const reached = Math.max(hero[field], min, Number(growth[key] ?? 0));
      const top = maxOf(hero, tables);
      hero[field] = Math.min(reached, top);
      if (reached > top) setAside(strangers, 'growth', key, reached);
    }
  }
}

function setAside(aside: NetData['strangers'], bag: string, key: string | number, entry: unknown): void {
  (aside[bag] ??= {})[key] = entry;
}

/** Returns an entry to its bag. If its key is in use, the entry gets a new key. */
function restoreEntry(bag: Dict<unknown>, key: string, entry: unknown, idField?: 'id' | 'type'): void {
  let free = Number(key);
  while (free in bag) free++;
  // The `id` of a piece of gear is its own key. The `id` of heroes and pets is their table row.
  if (idField === 'type') (entry as GearBagEntry).id = free;
  bag[free] = entry;
}

/** Frees the gear and the workplace of a hero who is set aside, so that other heroes can use them. */
function takeOffUnknown(hero: HeroRecord): void {
  for (const [field] of WORN_GEAR) hero[field] = 0;
  hero.workBuildId = null;
}

/** Removes references to missing entries. Otherwise, they could refer to new entries that get the same keys. */
function dropUnknownReferences(netData: NetData, tables: TableMgr): void {
  const { friendInfo } = netData;
  const isKnown = (id: number, rows: Rows): boolean => id in rows || !Object.keys(rows).length;
  const worn = new Set<string>();
  for (const hero of [netData.playerInfo, ...Object.values(friendInfo)]) {
    for (const [field, bag] of WORN_GEAR) {
      const piece = `${bag} ${hero[field]}`;
      // Only one hero can wear a piece.
      if (!(hero[field] in netData[bag]) || worn.has(piece)) hero[field] = 0;
      worn.add(piece);
    }
    if (!isKnown(hero.curUseSkin, tables.getT_roleSkinConfig())) hero.curUseSkin = 0;
  }
  if (!isKnown(netData.playerInfo.id, tables.getT_roleConfig())) netData.playerInfo.id = 1;
  if (!isKnown(netData.curUseRoleTitle, tables.getT_roleTitleConfig())) netData.curUseRoleTitle = 0;
  if (!isKnown(netData.playerHeadId, tables.getT_playerHeadConfig())) netData.playerHeadId = 1;
  if (!isKnown(netData.playerHeadFrameId, tables.getT_playerHeadFrameConfig())) netData.playerHeadFrameId = 1;

  const keep = (ids: readonly number[], bag: Dict<unknown>): number[] => ids.filter((id) => id in bag);
  const keepAll = (lists: Dict<number[]>, bag: Dict<unknown>): void => {
    for (const [name, ids] of Object.entries(lists)) lists[name] = keep(ids, bag);
  };
  netData.followPets = keep(netData.followPets, netData.petBag);
  netData.zombCardUseList = keep(netData.zombCardUseList, netData.zombCardBag);
  keepAll(netData.zombCardBattle, netData.zombCardBag);
  keepAll(netData.propList, netData.propBag);

  // 0 is the player's own hero, and -1 is an empty position in a formation.
  const isThere = (uid: number): boolean => uid <= 0 || uid in friendInfo;
  for (const name of ['followFriends', 'loadfollowFriends', 'northLines', 'eastLines'] as const) {
    netData[name] = netData[name].filter(isThere);
  }
  for (const mode of Object.values(netData) as unknown[]) {
    if (!(mode instanceof Object && 'followList' in mode)) continue;
    const teams = mode as Record<'followList' | 'loadfollowList', number[]>;
    for (const name of ['followList', 'loadfollowList'] as const) {
      const isFormation = teams[name].length === emptyFormation().length;
      teams[name] = isFormation ? teams[name].map((uid) => (isThere(uid) ? uid : -1)) : teams[name].filter(isThere);
    }
  }
}

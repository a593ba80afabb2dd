import { enums, type EquipType, type TopValueType } from '../../configs';
import type { CommonGetDt } from '../../libs/payloads';
import type { LevelAllPlan } from '../gameTool/gearPieces';
import type { AutoCompose, ComposeTriple } from '../gameTool/merging';
import type { Dict, GearBagEntry } from '../record';
import { freeKey } from './bags';
import { hubMixin } from './mixin';

const { equipType, weaponType } = enums;

type GearBag = 'weaponBag' | 'armorBag' | 'ornamentsBag' | 'beltBag' | 'helmetBag' | 'slugsBag';
export type GearField = 'armor' | 'ornaments' | 'belt' | 'helmet' | 'slug1' | 'slug2';
const KIND_BY_FIELD = {
  armor: equipType.armor,
  ornaments: equipType.ornament,
  belt: equipType.belt,
  helmet: equipType.helmet,
  slug1: equipType.slug,
  slug2: equipType.slug,
} as const;
type ChipSlot = 1 | 2;

/** The bag for each kind of gear. Chips aren't included because they have no levels. */
export const GEAR_BAG_BY_KIND: Partial<Record<EquipType, Exclude<GearBag, 'slugsBag'>>> = {
  [equipType.meleeW]: 'weaponBag',
  [equipType.lrW]: 'weaponBag',
  [equipType.armor]: 'armorBag',
  [equipType.belt]: 'beltBag',
  [equipType.helmet]: 'helmetBag',
  [equipType.ornament]: 'ornamentsBag',
};

export const GEAR_BAGS = [...new Set(Object.values(GEAR_BAG_BY_KIND))];

/**
 * One kind of gear for each bag, for loops over all bags. Guns are omitted because they share a bag with melee weapons.
 */
export const ONE_KIND_PER_GEAR_BAG = [
  equipType.meleeW,
  equipType.armor,
  equipType.belt,
  equipType.helmet,
  equipType.ornament,
] as const;

/** The bag for each kind of gear, and for chips. */
export const BAG_BY_KIND: Partial<Record<EquipType, GearBag>> = { ...GEAR_BAG_BY_KIND, [equipType.slug]: 'slugsBag' };

/** Fields of a hero's record that contain the keys of the worn gear, by kind. */
export const GEAR_FIELDS = {
  [equipType.meleeW]: 'weapon_melee',
  [equipType.lrW]: 'weapon_lr',
  [equipType.armor]: 'armor',
  [equipType.belt]: 'belt',
  [equipType.helmet]: 'helmet',
  [equipType.ornament]: 'ornaments',
} as const;
export type GearKind = keyof typeof GEAR_FIELDS;

/** Number of identical pieces that merge into a better one. */
export const MERGE_COUNT = 3;

/** Result of merging all pieces at once. */
export interface MergedPieces {
  merges: number;
  made: CommonGetDt[];
  /** Refund of the merged pieces' upgrade costs, by resource. The caller must credit it. */
  refund: Record<number, number>;
}

/** Gear and chips in the player's bags, and the heroes who wear them. */
export const gear = hubMixin({
  // New pieces. Each `add…` method returns the key of the new piece, or 0 if `type` is 0

  addWeapon(type: number, level = 1): number {
    return this.addPiece('weaponBag', type, level);
  },
  addArmor(type: number, level = 1): number {
    return this.addPiece('armorBag', type, level);
  },
  addOrnaments(type: number, level = 1): number {
    return this.addPiece('ornamentsBag', type, level);
  },
  addBelt(type: number, level = 1): number {
    return this.addPiece('beltBag', type, level);
  },
  addHelmet(type: number, level = 1): number {
    return this.addPiece('helmetBag', type, level);
  },
  addSlug(type: number, level = 1): number {
    return this.addPiece('slugsBag', type, level);
  },
  addPiece(bagName: GearBag, type: number, level: number): number {
    if (!type) return 0;
    const bag: Dict<GearBagEntry> = this.netData[bagName];
    const id = freeKey(bag);
    bag[id] = { id, type, level: Math.max(level, 1) };
    this.sendNetData();
    return id;
  },
  delPiece(bagName: GearBag, key: number): void {
    if (!(key in this.netData[bagName])) return;
    delete this.netData[bagName][key];
    this.sendNetData();
  },

  /**
   * Merges three unworn pieces of the same type into one piece of the next type. Returns its key, or 0 if they can't be
   * merged.
   */
  composePieces(kind: EquipType, keys: readonly number[]): number {
    const bagName = BAG_BY_KIND[kind];
    if (!bagName || new Set(keys).size !== MERGE_COUNT) return 0;
    const bag = this.netData[bagName];
    const type = bag[keys[0]]?.type ?? 0;
    const merged = this.gameTool.getMergedType(kind, type);
    const worn = this.gameTool.getWornKeys(kind);
    if (!merged || keys.some((key) => bag[key]?.type !== type || worn.has(key))) return 0;
    for (const key of keys) this.delPiece(bagName, key);
    return this.addPiece(bagName, merged, 1);
  },

  /** Merges all gear, or all chips, that can be merged automatically. Also merges the new pieces if possible. */
  composeAll(isChips: boolean): MergedPieces {
    const { gameTool, netData } = this;
    const kinds = isChips ? [equipType.slug] : ONE_KIND_PER_GEAR_BAG;
    const refund: Record<number, number> = {};
    const made = kinds.map(() => new Set<number>());
    let merges = 0;
    const plan = (): AutoCompose<number[][]> => gameTool.getAutoMerges(isChips);
    for (let next = plan(); next.isCanAutoCompose; next = plan()) {
      kinds.forEach((kind, i) => {
        const triples: ComposeTriple[] = [];
        gameTool.autoCompose(next.composeList[i], kind, refund, triples);
        for (const [first, second, third] of triples) made[i].add(this.composePieces(kind, [first, second, third]));
        merges += triples.length;
      });
      if (isChips) gameTool.updateEquipSlugTypeNum();
      else gameTool.updateEquipTypeNum();
    }
    // Skip new pieces that have been merged again. If a key has been reused, it belongs to a later new piece.
    const left = kinds.flatMap((kind, i) => {
      const bag = netData[BAG_BY_KIND[kind]!];
      return [...made[i]].sort((a, b) => a - b).flatMap((key) => (bag[key] ? [{ kind, type: bag[key].type }] : []));
    });
    return {
      merges,
      refund,
      made: left.map(({ kind, type }) => ({
        cType: kind === equipType.meleeW ? gameTool.kindOfWeapon(type) : kind,
        cId: type,
        cNum: 1,
      })),
    };
  },

  // Worn pieces. Key 0 takes a piece off

  /** Whether the hero exists and can wear this piece. The piece must be in its bag, and no hero may be wearing it. */
  mayWear(kind: EquipType, key: number, uid: number): boolean {
    if (uid && !(uid in this.netData.friendInfo)) return false;
    return !key || (key in this.netData[BAG_BY_KIND[kind]!] && !this.gameTool.getWornKeys(kind).has(key));
  },

  /** Puts a piece of any kind into its slot. */
  useGear(kind: GearKind, key: number, uid = 0): void {
    const field = GEAR_FIELDS[kind];
    if (field === 'weapon_melee' || field === 'weapon_lr') this.useWeapon(key, uid, kind);
    else this.wear(field, key, uid);
  },

  /**
   * Equips a weapon in the slot for its type. `slot` is only needed to take a weapon off: 1 for the melee weapon, any
   * other number for the gun.
   */
  useWeapon(key: number, uid = 0, slot = 0): void {
    if (!this.mayWear(equipType.meleeW, key, uid)) return;
    const type = key ? this.mgr_table.getT_weaponConfig()[this.netData.weaponBag[key].type].type : slot;
    const isGun = key > 0 && type !== weaponType.melee;
    const leaderHadNoGun = !uid && !this.netData.playerInfo.weapon_lr;
    this.heroOf(uid)[type === weaponType.melee ? 'weapon_melee' : 'weapon_lr'] = key;
    if (isGun) this.addSpecialTaskRecordNum(1, enums.taskTotal.guns);
    this.emit('onWeaponEquip', uid || undefined);
    // If the leader had no gun before, the party switches to guns immediately.
    if (isGun && leaderHadNoGun) this.setWeapomAtkType(weaponType.ranged);
    this.sendNetData();
  },
  /** Taking off a chip also counts for the main task. */
  useSlug(key: number, slot: ChipSlot, uid = 0): void {
    this.addSpecialTaskRecordNum(1, enums.taskTotal.chips);
    this.wear(`slug${slot}`, key, uid);
  },
  wear(field: GearField, key: number, uid: number): void {
    if (!this.mayWear(KIND_BY_FIELD[field], key, uid)) return;
    this.heroOf(uid)[field] = key;
    if (field === 'ornaments') this.updateWorkshops();
    this.emit('onEquipChange', uid || undefined);
    this.sendNetData();
  },
  getRoleSlugId(slot: ChipSlot, uid = 0): number {
    return this.heroOf(uid)[`slug${slot}`];
  },

  // Levels

  /** Raises the level of a piece of gear or a prop by `n`. The key of a prop is its id. */
  upLevelEquip(kind: EquipType, key: number, n = 1): void {
    const piece = this.gameTool.levelInfoOf(kind, key);
    if (piece) this.setLevelEquip(kind, key, piece.level + n);
  },
  /** Pays for the planned levels and applies them. */
  levelUpGear({ price, gains }: LevelAllPlan): void {
    for (const [item, amount] of Object.entries(price)) this.costTopValue(amount, Number(item) as TopValueType);
    for (const { kind, key, levels } of gains) this.upLevelEquip(kind, key, levels);
  },
  /**
   * Counts new levels of gear for the tasks. Daily and main tasks count each level, but the newcomers' tasks count each
   * tap only once.
   */
  countGearLevelled({ gains }: LevelAllPlan): void {
    const { upWeapon } = enums.sixDayTaskType;
    const levels = gains.reduce((sum, gain) => sum + gain.levels, 0);
    this.addTask(0, enums.dayTaskType.upWeapon, levels);
    // Levels that were refunded don't count again when the player buys them a second time.
    if (this.deductRefunded(upWeapon, levels)) this.addSixDayTask(upWeapon, 1);
    const { taskRecord } = this.netData;
    if (taskRecord.type !== enums.task.upEquip) return;
    // If all worn gear is at its maximum level, the player can't finish the task, so it counts as completed.
    const goal = this.mgr_table.getT_taskConfig()[taskRecord.id]?.taskTarget ?? 1;
    this.addTaskRecordNum(this.gameTool.isWornGearMaxed() ? goal : levels);
  },
  setLevelEquip(kind: EquipType, key: number, level: number): void {
    const piece = kind === equipType.prop ? this.netData.propBag[key] : this.pieceOf(kind, key);
    if (piece) piece.level = level;
    if (kind === equipType.ornament) this.updateWorkshops();
    this.sendNetData();
  },
  /** Resets a piece to level 1. Credits its upgrade costs and returns them. */
  resetLevel(kind: EquipType, key: number): Record<number, number> {
    const piece = this.gameTool.levelInfoOf(kind, key);
    if (!piece) return {};
    const refund = this.gameTool.getLevelsRefund([piece]);
    this.setLevelEquip(kind, key, 1);
    for (const [item, amount] of Object.entries(refund)) this.addTopValue(amount, Number(item) as TopValueType);
    return refund;
  },
  pieceOf(kind: EquipType, key: number): GearBagEntry | undefined {
    const bag = GEAR_BAG_BY_KIND[kind];
    return bag && this.netData[bag][key];
  },

  // Melee or ranged

  /** Switches the party to melee weapons or guns. `type` is a `weaponType`. */
  setWeapomAtkType(type: number): void {
    this.netData.weapon_atkType = type;
    this.sendNetData();
    for (const { ts } of this.mgr_game.allloadFriend.values()) this.emit('onWeaponChange', ts.id);
    this.emit('onWeaponChange');
  },

  /** Switches all heroes of a duel to melee weapons. The setting isn't saved. */
  setPvPWeaponType(): void {
    const { mgr_game } = this;
    mgr_game.pvpWeapon_atkType = weaponType.melee;
    for (const unit of [...mgr_game.allloadFriend.keys(), ...mgr_game.allloadMon.keys()]) {
      this.emit('onWeaponChange', unit);
    }
  },
});

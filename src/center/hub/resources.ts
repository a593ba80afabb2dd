import { defines, enums, STACKABLE_ITEMS, type ItemInfo, type TopValueType } from '../../configs';
import { EVENTS, TASK_EVENTS, type TaskEventId } from '../events/table';
import type { GD } from '../GD';
import type { Time } from '../record';
import { hubMixin } from './mixin';
import { RESOURCES, type Resource } from './resourceTable';

const item = enums.topValueType;

/** Extra serum that the lab can store if the player owns the zombie-card pass. */
export const PASS_EXTRA_SERUM = 20;

/** Resources with special rules. Those without `cost` can't be spent with `costTopValue`. */
interface SpecialResource {
  add(gd: GD, amount: number, type: TopValueType): void;
  cost?(gd: GD, amount: number): void;
  read?(gd: GD): number;
}

const goldPack: SpecialResource = {
  /** Adds gold. The amount depends on the box and the game day. */
  add(gd, amount, box) {
    const gold = gd.gameTool.getMoneyBoxByDay(gd.mgr_game.curDay, box);
    gd.netData.gold += Math.max(Math.ceil(amount), 0) * gold;
    gd.gameTool.upDateAllCanUpLevelEquipRole();
    gd.gameTool.isHaveRoleCanUpLevel();
  },
};

/** Points for event tasks. They are added in parts, because `addEventPoints` fills at most one box at a time. */
const pointsOf = (event: TaskEventId): SpecialResource => ({
  add(gd, amount) {
    const { perBox } = EVENTS[event].tasks;
    for (let left = amount; left > 0; left -= perBox) gd.addEventPoints(event, Math.min(left, perBox));
  },
});

const SPECIAL_RESOURCES: Partial<Record<TopValueType, SpecialResource>> = {
  [item.all]: {
    add({ netData, gameTool }, amount) {
      for (const field of ['food', 'material', 'bullet', 'gold', 'gem'] as const) netData[field] += Math.floor(amount);
      gameTool.upDateAllCanUpLevelEquipRole();
    },
  },
  [item.oil]: { add: (gd, amount) => gd.addPower(amount) },
  [item.moneyBox1]: goldPack,
  [item.moneyBox2]: goldPack,
  [item.moneyBox3]: goldPack,
  [item.institutePower]: {
    add(gd, amount) {
      gd.addInstitutePower(amount);
      gd.VKRiskReport('institutePower', Math.floor(amount), gd.netData.institutePower);
    },
    cost(gd, amount) {
      gd.costInstitutePower(amount);
      gd.VKRiskReport('institutePower', -amount, gd.netData.institutePower);
    },
    read: (gd) => gd.netData.institutePower,
  },
  [item.openBoxKey]: { add: ({ netData }) => void (netData.openBoxInfo.isGetKey = true) },
  ...Object.fromEntries(TASK_EVENTS.map((id) => [EVENTS[id].tasks.pointItem, pointsOf(id)])),
};

/** Resources that are stored in `stock`, because they have neither their own field nor special rules. */
const COUNTED_RESOURCES = new Map(
  Object.values<ItemInfo>(STACKABLE_ITEMS).map(([id]): [number, Resource] => [
    id,
    {
      holder({ stock }) {
        stock[id] ??= 0;
        return stock;
      },
      field: String(id),
      refreshesShops: true,
    },
  ]),
);
export const resourceOf = (type: TopValueType): Resource | undefined =>
  RESOURCES.get(type) ?? (type in SPECIAL_RESOURCES ? undefined : COUNTED_RESOURCES.get(type));

/** Balances of all resources. Callers must check the balance before they spend anything. */
export const resources = hubMixin({
  /** Adds to a balance. `source` is only used for statistics. */
  addTopValue(amount: number, type: TopValueType, source = 0): void {
    if (!amount) return;
    const resource = resourceOf(type);
    if (resource) {
      this.changeResource(resource, resource.roundsDown ? Math.floor(amount) : amount, false);
      if (resource.statisticsEvents) this.ad.toStats(...resource.statisticsEvents.got(amount, source));
    } else SPECIAL_RESOURCES[type]?.add(this, amount, type);
    this.addEvenItem(type, amount);
    this.sendNetData();
    this.emit('onTopValueChange', type);
  },

  costTopValue(amount: number, type: TopValueType): void {
    if (!amount) return;
    const integer = Math.floor(amount);
    const resource = resourceOf(type);
    if (resource) {
      this.changeResource(resource, -integer, true);
      if (resource.task) this.addSixDayTask(enums.sixDayTaskType[resource.task], integer);
      if (resource.statisticsEvents) this.ad.toStats(...resource.statisticsEvents.spent(amount));
    } else SPECIAL_RESOURCES[type]?.cost?.(this, integer);
    this.costEvenItem(type, amount);
    this.sendNetData();
    this.emit('onTopValueChange', type);
  },

  /**
   * Returns the balance, but 0 for resources with `readsAsZero`. Use `balanceOf` to get the balance of any resource.
   */
  getTopValueNumByType(type: TopValueType): number {
    const resource = resourceOf(type);
    if (!resource) return SPECIAL_RESOURCES[type]?.read?.(this) ?? 0;
    return resource.readsAsZero ? 0 : (resource.holder(this.netData) as Record<string, number>)[resource.field];
  },

  changeResource(resource: Resource, change: number, isSpent: boolean): void {
    const { field, reportKey } = resource;
    const record = resource.holder(this.netData) as Record<string, number>;
    record[field] += change;
    if (isSpent && !resource.canGoNegative) record[field] = Math.max(record[field], 0);
    for (const check of resource.badgeChecks ?? []) this.gameTool[check]();
    if (!isSpent && resource.reportsSpendingOnly) return;
    if (reportKey) this.VKRiskReport(reportKey, resource.reportsInteger ? Math.floor(change) : change, record[field]);
    if (resource.refreshesShops) this.emit('upDateTurnTableShop');
  },

  // Oil (spent on sorties)

  /** Maximum amount of oil. Below it, oil regenerates. */
  getMaxOil(): number {
    const { superMonthCard, eternityCard, passCheckInfo } = this.netData;
    const cards = [superMonthCard, eternityCard].filter((card) => card.getState).length;
    return defines.maxOil + cards * defines.monthCardOil + (passCheckInfo?.addMaxOil ?? 0);
  },

  addPower(amount: number): void {
    if (!amount) return;
    this.netData.oil += amount;
    this.VKRiskReport('maxOilNum', amount, this.netData.oil);
    this.emit('onOilChange');
    this.sendNetData();
  },

  costPower(amount: number): void {
    if (!amount) return;
    const { netData } = this;
    // Oil was at its maximum until now, so regeneration only starts here.
    if (netData.oil >= this.getMaxOil()) this.setLastRecoveryTime(this.serverTime);
    netData.oil = Math.max(netData.oil - amount, 0);
    this.costEvenItem(item.oil, amount);
    if (amount > 0) {
      // The fund counts how often oil is spent, not the amount.
      netData.specialFundOil++;
      this.gameTool.isHaveSpecialFundRed_point();
    }
    this.addSixDayTask(enums.sixDayTaskType.costOil, amount);
    this.addPassCheckPoint(amount);
    this.addCarnivalTask(enums.carnivalTaskType.costOil, amount);
    this.VKRiskReport('maxOilNum', -amount, netData.oil);
    this.emit('onOilChange');
    this.sendNetData();
  },

  // Serum (spent on research)

  getMaxInstitutePower(): number {
    return defines.maxInstitutePower + (this.netData.cardPassCheckInfo.isBuySpecial ? PASS_EXTRA_SERUM : 0);
  },

  addInstitutePower(amount: number): void {
    if (!amount) return;
    this.netData.institutePower += amount;
    this.sendNetData();
  },

  costInstitutePower(amount: number): void {
    if (!amount) return;
    this.addCardPassCheckPoint(amount);
    const { netData } = this;
    if (netData.institutePower >= this.getMaxInstitutePower()) this.setLastInstitutePowerTime(this.serverTime);
    netData.institutePower = Math.max(netData.institutePower - amount, 0);
    this.sendNetData();
  },

  // Timestamps for the regeneration of oil and serum, and for the camp's production

  setLastRecoveryTime(time: Time): void {
    this.netData.lastRecoveryTime = time;
    this.sendNetData();
  },
  setLastInstitutePowerTime(time: Time): void {
    this.netData.lastInstitutePowerTime = time;
    this.sendNetData();
  },
  setLastWorkRewardTime(time: Time): void {
    this.netData.lastWorkRewardTime = time;
    this.sendNetData();
  },

  // Gains and expenses since the last statistics event

  /** Sets all counters to 0, and creates them if necessary. */
  initEvenItem(): void {
    this.mgr_game.itemChange = Object.fromEntries(
      defines.needEventItemIdList.map((type) => [type, { cost: 0, add: 0 }]),
    );
  },
  addEvenItem(type: TopValueType, amount: number): void {
    const entry = this.mgr_game.itemChange[type];
    if (entry) entry.add += amount;
  },
  costEvenItem(type: TopValueType, amount: number): void {
    const entry = this.mgr_game.itemChange[type];
    if (entry) entry.cost += amount;
  },
  /** Returns the gains and expenses of each resource since the last call. */
  upEvenItemChange(): { Resource_id: number; Resource_consumption: number; Resource_acquisition: number }[] {
    const changes = Object.entries(this.mgr_game.itemChange).map(([type, { cost, add }]) => ({
      Resource_id: Number(type),
      Resource_consumption: cost,
      Resource_acquisition: add,
    }));
    this.initEvenItem();
    return changes;
  },
});

/**
 * The average items that a player gets by winning a main-line day: loot from zombies and containers, and the day's
 * reward.
 */
import { zombieLevel } from '../curve';
import { itemInfo } from '../gear/items';
import { rooms } from '../world';
import { containerTable } from '../world/containers';
import { zombieRows } from '../zombies';
import { dayTable, mapById, dayRoomsTable, type DayRow, type InitialSpawns, type RoomsRow } from './main-line';
import { spawnerRow } from './spawners';

/** The fractions of a day's zombies and containers that a player kills and searches before leaving. */
export const KILLED_SHARE = 0.85;
const SEARCHED_SHARE = 0.7;
export type ItemCounts = Partial<Record<number, number>>;
export const addItem = (stock: ItemCounts, item: number, n: number): void =>
  void (stock[item] = (stock[item] ?? 0) + n);

export const monster = (id: string | number): (typeof zombieRows)[number] => zombieRows[Number(id)];
export const levelFactor = (id: string | number, day: number): number =>
  1 + (zombieLevel(day) - 1) * monster(id).upLevelDtParam[0];

/** Caches the result for each day. */
function memoize<T>(of: (day: number) => T): (day: number) => T {
  const cache = new Map<number, T>();
  return (day) => {
    if (!cache.has(day)) cache.set(day, of(day));
    return cache.get(day)!;
  };
}

/** The average number of zombies on a day, by id. */
export const expectedZombies = memoize((day) => {
  const row = dayTable.rows[day] as DayRow;
  const inside = dayRoomsTable.rows[day] as RoomsRow | undefined;
  const all = new Map<string, number>();
  const count = (id: string, n: number): void => void (id !== '0' && all.set(id, (all.get(id) ?? 0) + n));
  const countSpawns = (points: number, [chance, ...fixedSpawns]: InitialSpawns, rate: string[]): void => {
    for (const text of fixedSpawns) count(text.split('_')[1], 1);
    const total = rate.reduce((sum, text) => sum + Number(text.split('_')[1]), 0);
    for (const text of rate) {
      const [id, weight] = text.split('_');
      count(id, ((points - fixedSpawns.length) * chance * Number(weight)) / total / 1000);
    }
  };
  countSpawns(Object.keys(mapById(row.mapId).layout.allMonCre).length, row.monsters, row.monstersRate);
  inside?.editId.forEach((id, i) => {
    const room = rooms.find((r) => r.id === id)!;
    countSpawns(Object.keys(room.layout.allMonCre).length, inside.monsters[i], inside.monstersRate[i]);
  });
  for (const text of row.response) {
    for (const wave of spawnerRow(Number(text.split('_')[1])).monWave) {
      const [id, n] = wave.split('_');
      count(id, Number(n));
    }
  }
  return all;
});

/** The average contents of all containers on a day, in the street and in its rooms. */
function searchedItems(day: number): ItemCounts {
  const row = dayTable.rows[day] as DayRow;
  const inside = row.builds.map((text) => rooms.find((r) => r.id === Number(text.split('_')[2]))?.layout);
  const found: ItemCounts = {};
  for (const layout of [mapById(row.mapId).layout, ...inside]) {
    for (const { type } of Object.values(layout?.allCol ?? {})) {
      const col = containerTable.rows[type];
      const rangeIndex = col.rewardDay.findIndex((range) => day <= Number(range.split('_')[1]));
      const weights = col.rewardChance;
      const drops = weights.reduce((sum, w, i) => sum + w * (i + 1), 0) / weights.reduce((a, b) => a + b, 0);
      for (const item of col.rewardType[rangeIndex]) {
        const [low, high] = String(itemInfo.rows[item].gradeNum![col.rewardNum[rangeIndex] - 1])
          .split('_')
          .map(Number);
        addItem(found, item, (drops / col.rewardType[rangeIndex].length) * ((low + high) / 2));
      }
    }
  }
  return found;
}

/** The average number of each item that a player gets by winning a day. */
export const dayYield = memoize((day) => {
  const got: ItemCounts = {};
  for (const [id, n] of expectedZombies(day)) {
    for (const drop of monster(id).reward) {
      const [item, per, base] = drop.split('_').map(Number);
      addItem(got, item, n * KILLED_SHARE * (per / 1000) * base * levelFactor(id, day));
    }
  }
  for (const [item, n] of Object.entries(searchedItems(day))) addItem(got, Number(item), n! * SEARCHED_SHARE);
  const { dayReward, reward = [] } = dayTable.rows[day] as DayRow;
  for (const text of [...dayReward, ...reward]) {
    const [item, n] = text.split('_').map(Number);
    addItem(got, item, n);
  }
  return got;
});

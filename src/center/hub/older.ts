import { enums } from '../../configs';
import type { GD } from '../GD';
import { GEAR_BAGS, ONE_OF_EACH_BAG } from './gear';
import { hubPart } from './part';

const { task, topValueType: item } = enums;
const DONE = 2;
const CLAIMED = 3;

/**
 * The chain of main tasks has become another. Whoever was in the middle of the first one gets each prize that he hasn't had,
 * and none again: what he has earned first, then what was passed by, then the chain from where he stands.
 */
function findMainTask({ netData, mgr_table }: GD): void {
  const { id, state, type, num } = netData.taskRecord;
  if (!id) return;
  const rows = Object.values(mgr_table.getT_taskConfig());
  const end = rows[rows.length - 1];
  const place = state === CLAIMED ? Infinity : id;
  const left = rows.filter(({ was }) => !was || was >= place);
  // Where a task is gone that was done, the next errand is paid in its place.
  const own =
    left.find(({ was }) => was === place) ??
    (state === DONE ? left.find((row) => row.was && row.type !== task.stageClear) : undefined);
  const rest = state === DONE ? left.filter((row) => row !== own) : left;
  // From here on nothing is left out.
  let last = rest.length - 1;
  while (last > 0 && rest[last - 1].id === rest[last].id - 1) last--;

  const ahead = (row: (typeof rows)[number]): { id: number; state: number; num: number } =>
    row === own ? { id: row.id, state, num: row.type === type ? num : 0 } : { id: row.id, state: 1, num: 0 };
  netData.tasksAhead = [...(own && state === DONE ? [own] : []), ...rest.slice(0, last + 1)].map(ahead);
  if (rest.at(-1) !== end) netData.tasksAhead.push({ id: end.id, state: CLAIMED, num: 0 });
  netData.taskRecord.state = CLAIMED;
}

/** Gold that levels of a golden, red and cyan piece had cost: `a * ((levels + c) ** p - c ** p)`. */
const HAD_COST: Readonly<Record<number, readonly [a: number, c: number, p: number]>> = {
  5: [1730, 1.9, 1.7],
  6: [2560, 2.8, 1.76],
  7: [3580, 3.2, 1.73],
};
const GOLD_PER_MATERIAL = 78;

/** Fine gear has become cheaper to raise, and a merge pays back today's price: the rest comes now. */
function payBackLevels(gd: GD): void {
  const { gameTool, netData } = gd;
  for (const kind of ONE_OF_EACH_BAG) {
    for (const key of Object.keys(netData[GEAR_BAGS[kind]!])) {
      const { quality, level } = gameTool.growthOf(kind, Number(key)) ?? { quality: 0, level: 1 };
      const cost = HAD_COST[quality];
      if (!cost || level < 2) continue;
      const [a, c, p] = cost;
      const gold = a * ((level - 1 + c) ** p - c ** p);
      const now = gameTool.getComposeRes([level], quality, {});
      const more = (paid: number, type: number): number => Math.max(0, Math.ceil(paid - (now[type] ?? 0)));
      gd.addTopValue(more(gold, item.gold), item.gold);
      gd.addTopValue(more(gold / GOLD_PER_MATERIAL, item.material), item.material);
    }
  }
}

/** A refined slot is worth at least what the poorest draw of its rarity brings today. */
function liftSlots({ netData, mgr_table }: GD): void {
  const skills = mgr_table.getT_refineSkillConfig();
  for (const { slotInfo } of Object.values(netData.refineInfo)) {
    for (const slot of Object.values(slotInfo)) {
      const rate = skills[slot.skillId]?.qualityRate[slot.raity - 1];
      if (rate) slot.skillNum = Math.max(slot.skillNum, Number.parseFloat(rate));
    }
  }
}

/** What a save needs that was played by older tables, a list for each time that they changed under it. */
const EDITIONS: readonly (readonly ((gd: GD) => void)[])[] = [[findMainTask, payBackLevels, liftSlots], [liftSlots]];

export const older = hubPart({
  /** Nothing that was earned or paid in an older game is lost in this one. */
  bringUpToDate(): void {
    const { netData } = this;
    for (const steps of EDITIONS.slice(netData.edition)) for (const step of steps) step(this);
    netData.edition = Math.max(netData.edition, EDITIONS.length);
  },
});

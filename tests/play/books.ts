import type { GD } from '../../src/center/GD';
import { WEARABLE_BAGS, KIND_OF_EACH_BAG, GEAR_FIELDS } from '../../src/center/hub/gear';
import { resourceOf } from '../../src/center/hub/resources';
import { enums, type TopValueType } from '../../src/configs';
import { input } from '../../src/engine';
import type { CommonGetDt } from '../../src/libs/payloads';
import { getBigNumString } from '../../src/libs/tool/values';

const { commonType, topValueType: item } = enums;
export const numbersOf = (names: object): number[] => Object.values(names).filter((n) => typeof n === 'number');
/** All that is owned as a number. */
export const PURSES = numbersOf(item).filter((type) => resourceOf(type as TopValueType)) as TopValueType[];
const NAMES = new Map(Object.entries(item).map(([name, type]) => [type, name]));
/** What the camp makes by itself, and what levels are paid with: sums of many levels stand on no button. */
const COMMON: readonly number[] = [
  item.food,
  item.material,
  item.bullet,
  item.gold,
  item.propUpLevelItem,
  item.breakUpLevelItem,
  item.instituteDNA,
];
/** Balances that have rules of their own, and whoever changes them. */
const OWN = ['oil', 'institutePower'] as const;
const DOORS = [
  'addTopValue',
  'costTopValue',
  'changeResource',
  'addPower',
  'costPower',
  'addInstitutePower',
  'costInstitutePower',
] as const;

interface Balance {
  name: string;
  /** A new run of an event brings a new purse. */
  purse: object;
  value: number;
}

/** Every purse of the save, each once. */
function balances({ netData }: GD): Map<string, Balance> {
  const found = new Map<string, Balance>();
  for (const name of OWN) found.set(name, { name, purse: netData, value: netData[name] });
  const seen = new Map<object, Set<string>>();
  for (const type of PURSES) {
    const resource = resourceOf(type)!;
    const purse = resource.holder(netData);
    const fields = seen.get(purse) ?? new Set();
    seen.set(purse, fields);
    if (fields.has(resource.field)) continue;
    fields.add(resource.field);
    const name = NAMES.get(type)!;
    found.set(name, { name, purse, value: (purse as Record<string, number>)[resource.field] });
  }
  return found;
}

/** All that tells one moment of a save from another, but for what is owned as a number and when it was saved. */
function momentOf(gd: GD): string {
  const purses = new Map<object, string[]>();
  for (const type of PURSES) {
    const resource = resourceOf(type)!;
    const purse = resource.holder(gd.netData);
    purses.set(purse, [...(purses.get(purse) ?? ['netDataDtTime', ...OWN]), resource.field]);
  }
  return JSON.stringify(gd.netData, function (this: object, key: string, value: unknown) {
    return purses.get(this)?.includes(key) ? undefined : value;
  });
}

const listOf = (rewards: CommonGetDt | readonly CommonGetDt[]): readonly CommonGetDt[] => [rewards].flat();

/**
 * Keeps the books of one run of the game, at the hub's own doors, and knows no screen. What is owned changes only there;
 * a price was there, and could be read before the tap; what is promised comes, and comes once.
 */
export class Books {
  private faults: string[] = [];
  /** What all balances should come to. */
  private due: Map<string, Balance>;
  /** Calls of doors within doors. */
  private depth = 0;
  /** Prices were paid and things came, so that nobody thinks he has seen it when nothing happened. */
  readonly entries = { paid: 0, got: 0, promised: 0 };
  /** Rewards that came for nothing, by the moment of the save at which they were asked for. */
  private readonly kept = new Set<string>();
  /** What has come since it was last shown. */
  private readonly came = new Map<TopValueType, number>();
  private texts = new Set<string>();
  private isTapped = false;

  constructor(private readonly gd: GD) {
    this.due = balances(gd);
    for (const door of DOORS) this.watch(door);
    this.watchPrices();
    this.watchPromises();
  }

  /** What can be read before a tap. */
  read(texts: readonly string[]): void {
    // What a slow screen takes was read before the last tap.
    this.texts = new Set([...[...this.texts].slice(-2000), ...texts]);
    this.isTapped = true;
  }

  /** What was wrong since the last time. */
  check(): string | null {
    this.compare('nobody');
    this.due = balances(this.gd);
    const fault = this.faults[0] ?? brokenRule(this.gd);
    this.faults = [];
    return fault;
  }

  private blame(fault: string): void {
    this.faults.push(fault);
  }

  /** Between two doors nothing changes. */
  private compare(by: string): void {
    const now = balances(this.gd);
    for (const [name, { purse, value }] of now) {
      const due = this.due.get(name);
      if (!due || due.purse !== purse || Math.abs(due.value - value) < 1e-6) continue;
      this.blame(`${name} was ${due.value} and is ${value}, past the books (noticed by ${by})`);
    }
  }

  private watch(door: (typeof DOORS)[number]): void {
    const gd = this.gd as unknown as Record<string, (...args: unknown[]) => unknown>;
    const open = gd[door].bind(gd);
    gd[door] = (...args) => {
      if (!this.depth++) this.compare(door);
      try {
        return open(...args);
      } finally {
        if (!--this.depth) this.due = balances(this.gd);
      }
    };
  }

  private watchPrices(): void {
    const { gd } = this;
    const cost = gd.costTopValue.bind(gd);
    gd.costTopValue = (amount, type) => {
      const name = NAMES.get(type);
      const resource = resourceOf(type);
      const has = resource && (resource.holder(gd.netData) as Record<string, number>)[resource.field];
      if (has !== undefined && has < Math.floor(amount)) this.blame(`${amount} ${name} are paid out of ${has}`);
      if (this.isTapped && !COMMON.includes(type) && !this.isReadable(amount)) {
        this.blame(`${amount} ${name} are taken, and nobody could read it`);
      }
      if (amount && input.isTapTooSoon) this.blame(`${amount} ${name} are paid by a tap that was to close a reward`);
      if (amount) this.entries.paid++;
      cost(amount, type);
    };
    const add = gd.addTopValue.bind(gd);
    gd.addTopValue = (amount, type, source) => {
      if (!(amount >= 0)) this.blame(`${amount} ${NAMES.get(type)} come`);
      this.entries.got++;
      this.came.set(type, (this.came.get(type) ?? 0) + amount);
      add(amount, type, source);
    };
  }

  /** As screens write numbers: 300, x300, 300/12. */
  private isReadable(amount: number): boolean {
    const ways = [String(amount), getBigNumString(amount)];
    return [...this.texts].some((text) => text.split(/[^\d.\p{L}]|x/u).some((part) => ways.includes(part)));
  }

  private watchPromises(): void {
    const { gameTool } = this.gd;
    const give = gameTool.getCommonReward.bind(gameTool);
    gameTool.getCommonReward = (rewards, got, done, options) => {
      const list = JSON.stringify(rewards);
      const promise = `${list} ${momentOf(this.gd)}`;
      const keep = (isGot: true): void => {
        this.entries.promised++;
        if (this.kept.has(promise)) this.blame(`${list} came twice for one promise`);
        this.kept.add(promise);
        got?.(isGot);
      };
      give(rewards, keep, done, options);
    };
    const show = gameTool.showRewards.bind(gameTool);
    gameTool.showRewards = (list, done, title) => {
      for (const { cType, cId, cNum } of listOf(list)) {
        const type = cId as TopValueType;
        if (cType !== commonType.item || !resourceOf(type)) continue;
        const came = this.came.get(type) ?? 0;
        if (came < cNum) this.blame(`${cNum} ${NAMES.get(type)} are shown, and ${came} have come`);
        this.came.set(type, came - cNum);
      }
      show(list, done, title);
    };
  }
}

/** What must hold in every record at any time. */
function brokenRule({ gameTool, netData }: GD): string | null {
  const heroes = gameTool.allHeroes();
  for (const kind of KIND_OF_EACH_BAG) {
    const places = kind === enums.equipType.meleeW ? (['weapon_melee', 'weapon_lr'] as const) : [GEAR_FIELDS[kind]];
    const worn = heroes.flatMap((hero) => places.flatMap((at) => hero[at] || []));
    if (new Set(worn).size < worn.length) return `a piece of kind ${kind} is worn twice: ${worn}`;
    const lost = worn.find((key) => !(key in netData[WEARABLE_BAGS[kind]!]));
    if (lost) return `piece ${lost} of kind ${kind} is worn and isn't there`;
  }
  const chips = heroes.flatMap(({ slug1, slug2 }) => [slug1, slug2]).filter(Boolean);
  if (new Set(chips).size < chips.length) return `a chip is worn twice: ${chips}`;
  const busy = heroes.find(({ hp, maxHp }) => hp > maxHp + 1e-6 || hp < 0);
  if (busy) return `hero ${busy.id} has ${busy.hp} of ${busy.maxHp} health`;
  for (const [name, list] of Object.entries({ ...netData.propList, team: netData.followFriends })) {
    if (new Set(list).size < list.length) return `twice in ${name}: ${list}`;
  }
  return null;
}

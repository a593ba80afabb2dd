import type { GD } from '../../src/center/GD';
import { BAG_BY_KIND, ONE_KIND_PER_GEAR_BAG, GEAR_FIELDS } from '../../src/center/hub/gear';
import { resourceOf } from '../../src/center/hub/resources';
import { enums, type TopValueType } from '../../src/configs';
import { input } from '../../src/engine';
import type { CommonGetDt } from '../../src/libs/payloads';
import { getBigNumString } from '../../src/libs/tool/values';

const { commonType, topValueType: item } = enums;
export const numbersOf = (names: object): number[] => Object.values(names).filter((n) => typeof n === 'number');
/** Item types that the save stores as an amount. */
export const COUNTED_TYPES = numbersOf(item).filter((type) => resourceOf(type as TopValueType)) as TopValueType[];
const NAMES = new Map(Object.entries(item).map(([name, type]) => [type, name]));
/**
 * Items that may be charged without a visible price, because screens don't show the total for upgrading several levels
 * at once.
 */
const UNPRICED: readonly number[] = [
  item.food,
  item.material,
  item.bullet,
  item.gold,
  item.propUpLevelItem,
  item.breakUpLevelItem,
  item.instituteDNA,
];
/** Balances with their own methods in the hub. */
const SPECIAL_BALANCES = ['oil', 'institutePower'] as const;
/** The only hub methods that may change balances. */
const AUDITED_METHODS = [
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
  /** The object that contains the balance. Each run of an event creates a new one. */
  purse: object;
  value: number;
}

/** Returns all balances in the save. A balance shared by several item types is listed only once. */
function balances({ netData }: GD): Map<string, Balance> {
  const found = new Map<string, Balance>();
  for (const name of SPECIAL_BALANCES) found.set(name, { name, purse: netData, value: netData[name] });
  const seen = new Map<object, Set<string>>();
  for (const type of COUNTED_TYPES) {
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

/** Returns the save as text, without the balances and the time of saving. */
function saveStateOf(gd: GD): string {
  const purses = new Map<object, string[]>();
  for (const type of COUNTED_TYPES) {
    const resource = resourceOf(type)!;
    const purse = resource.holder(gd.netData);
    purses.set(purse, [...(purses.get(purse) ?? ['netDataDtTime', ...SPECIAL_BALANCES]), resource.field]);
  }
  return JSON.stringify(gd.netData, function (this: object, key: string, value: unknown) {
    return purses.get(this)?.includes(key) ? undefined : value;
  });
}

const listOf = (rewards: CommonGetDt | readonly CommonGetDt[]): readonly CommonGetDt[] => [rewards].flat();

/**
 * Audits the balances of a running game. Wraps the hub methods that may change balances, and reports changes made in
 * any other way. Prices must be affordable and, except for `UNPRICED` items, visible before the tap. Rewards must
 * arrive exactly once.
 */
export class Books {
  private faults: string[] = [];
  private expected: Map<string, Balance>;
  /** Nesting depth of calls to the audited methods. */
  private depth = 0;
  /** Counts payments, credits and promised rewards, so that tests can check that something has happened. */
  readonly transactionCounts = { paid: 0, got: 0, promised: 0 };
  /**
   * Claimed rewards, each with the state of the save before the claim. A duplicate means that a reward was paid twice.
   */
  private readonly seenRewards = new Set<string>();
  /** How much of each item has been credited but not yet shown. */
  private readonly received = new Map<TopValueType, number>();
  private texts = new Set<string>();
  private isTapped = false;

  constructor(private readonly gd: GD) {
    this.expected = balances(gd);
    for (const method of AUDITED_METHODS) this.watch(method);
    this.watchPrices();
    this.watchPromises();
  }

  /** Remembers the visible texts. Call this method before each tap. */
  readTexts(texts: readonly string[]): void {
    // Keep earlier texts, because a slow screen may charge a price that was visible before an earlier tap.
    this.texts = new Set([...[...this.texts].slice(-2000), ...texts]);
    this.isTapped = true;
  }

  /** Returns the first fault since the last call, or null. */
  check(): string | null {
    this.compare('check');
    this.expected = balances(this.gd);
    const fault = this.faults[0] ?? brokenRule(this.gd);
    this.faults = [];
    return fault;
  }

  private addFault(fault: string): void {
    this.faults.push(fault);
  }

  /** Reports balances that have changed outside the audited methods. */
  private compare(by: string): void {
    const now = balances(this.gd);
    for (const [name, { purse, value }] of now) {
      const due = this.expected.get(name);
      if (!due || due.purse !== purse || Math.abs(due.value - value) < 1e-6) continue;
      this.addFault(
        `${name} was ${due.value} and is ${value}, but no audited method has changed it (noticed by ${by})`,
      );
    }
  }

  private watch(method: (typeof AUDITED_METHODS)[number]): void {
    const gd = this.gd as unknown as Record<string, (...args: unknown[]) => unknown>;
    const original = gd[method].bind(gd);
    gd[method] = (...args) => {
      if (!this.depth++) this.compare(method);
      try {
        return original(...args);
      } finally {
        if (!--this.depth) this.expected = balances(this.gd);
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
      if (has !== undefined && has < Math.floor(amount))
        this.addFault(`the game charges ${amount} ${name}, but the player only has ${has}`);
      if (this.isTapped && !UNPRICED.includes(type) && !this.isReadable(amount)) {
        this.addFault(`the game charges ${amount} ${name}, but this price wasn't visible`);
      }
      if (amount && input.hasScreenJustChanged)
        this.addFault(`a tap that should only close a reward costs ${amount} ${name}`);
      if (amount) this.transactionCounts.paid++;
      cost(amount, type);
    };
    const add = gd.addTopValue.bind(gd);
    gd.addTopValue = (amount, type, source) => {
      if (!(amount >= 0)) this.addFault(`the game credits ${amount} ${NAMES.get(type)}`);
      this.transactionCounts.got++;
      this.received.set(type, (this.received.get(type) ?? 0) + amount);
      add(amount, type, source);
    };
  }

  /** Whether the amount is visible on the screen, for example as 300, x300 or 300/12. */
  private isReadable(amount: number): boolean {
    const ways = [String(amount), getBigNumString(amount)];
    return [...this.texts].some((text) => text.split(/[^\d.\p{L}]|x/u).some((part) => ways.includes(part)));
  }

  private watchPromises(): void {
    const { gameTool } = this.gd;
    const give = gameTool.getCommonReward.bind(gameTool);
    gameTool.getCommonReward = (rewards, got, done, options) => {
      const list = JSON.stringify(rewards);
      const promise = `${list} ${saveStateOf(this.gd)}`;
      const keep = (isGot: true): void => {
        this.transactionCounts.promised++;
        if (this.seenRewards.has(promise)) this.addFault(`${list} was credited twice for one promise`);
        this.seenRewards.add(promise);
        got?.(isGot);
      };
      give(rewards, keep, done, options);
    };
    const show = gameTool.showRewards.bind(gameTool);
    gameTool.showRewards = (list, done, title) => {
      for (const { cType, cId, cNum } of listOf(list)) {
        const type = cId as TopValueType;
        if (cType !== commonType.item || !resourceOf(type)) continue;
        const came = this.received.get(type) ?? 0;
        if (came < cNum) this.addFault(`the game shows ${cNum} ${NAMES.get(type)}, but has credited ${came}`);
        this.received.set(type, came - cNum);
      }
      show(list, done, title);
    };
  }
}

/** Describes the first invariant that the save violates, or returns null. */
function brokenRule({ gameTool, netData }: GD): string | null {
  const heroes = gameTool.allHeroes();
  for (const kind of ONE_KIND_PER_GEAR_BAG) {
    const places = kind === enums.equipType.meleeW ? (['weapon_melee', 'weapon_lr'] as const) : [GEAR_FIELDS[kind]];
    const worn = heroes.flatMap((hero) => places.flatMap((at) => hero[at] || []));
    if (new Set(worn).size < worn.length) return `a piece of kind ${kind} is worn twice: ${worn}`;
    const lost = worn.find((key) => !(key in netData[BAG_BY_KIND[kind]!]));
    if (lost) return `piece ${lost} of kind ${kind} is worn, but isn't in its bag`;
  }
  const chips = heroes.flatMap(({ slug1, slug2 }) => [slug1, slug2]).filter(Boolean);
  if (new Set(chips).size < chips.length) return `a chip is worn twice: ${chips}`;
  const impossible = heroes.find(({ hp, maxHp }) => hp > maxHp + 1e-6 || hp < 0);
  if (impossible) return `hero ${impossible.id} has ${impossible.hp} of ${impossible.maxHp} health`;
  for (const [name, list] of Object.entries({ ...netData.propList, team: netData.followFriends })) {
    if (new Set(list).size < list.length) return `duplicates in ${name}: ${list}`;
  }
  return null;
}

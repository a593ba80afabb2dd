import { chosenParty } from '../../../src/center/bestParty';
import { defines, enums } from '../../../src/configs';
import type { Node } from '../../../src/engine';
import { isScreenName } from '../../../src/views/host/registry';
import { ENTRIES } from '../../../src/views/hud/top/sideEntries';
import type { Play } from '../../../tests/harness';
import { Camp } from './camp';
import { Collections } from './collections';
import type { Diary } from './diary';
import { visitEvents } from './events';
import { isCurrentMainTask, buttonsSaying, numberOf, textOn, topScreen } from './visibleUi';
import type { Habit } from './habits';
import type { Hand } from './hand';
import { GearRoutine } from './gearRoutine';
import { shop } from './shop';
import { comesBack } from './trips';
import { isSkipped, type PlayVariant } from './variants';
import { Workshops } from './workshops';

const { task, uiWindowType, topValueType: item } = enums;

/** More taps than this on one thing are no pleasure. */
const MAX_TAPS = 30;
/** So long tutorial and tasks tell him what to do. */
const LED = 4;
/** Below this share of his health he is hurt. */
const WEAK = 0.6;
/** Whoever was beaten gets well before he tries again. */
const BEATEN = 0.95;
/** What food or bullets may cost. */
const SUPPLIES = 10;
/** The cheapest draw for gems. */
const GEMS = 300;
/** The card for thirty days, among those for seven and for good. */
const MONTH = 1;

/** "(3/1)" are keys or phones, "300" are gems: what he has is enough. */
function isPaid(button: Node | null, gems: number): boolean {
  const texts = (node: Node): string[] => [textOn(node), ...node.children.flatMap(texts)];
  const price = button ? texts(button) : [];
  const [, has, needs] = price.map((text) => /^\((.+)\/(.+)\)$/.exec(text)).find(Boolean) ?? [];
  if (has) return numberOf(has) >= numberOf(needs);
  return price.some((text) => /^\d+$/.test(text) && Number(text) <= gems);
}

/** What he does in the camp before he goes out again: heals, opens, puts on, levels up, recruits. */
export class CampRoutine {
  private readonly camp;
  private readonly collections;
  private readonly gearRoutine;
  private readonly workshops;

  constructor(
    private readonly game: Play,
    private readonly hand: Hand,
    private readonly habit: Habit,
    private readonly variant: PlayVariant,
    private readonly diary: Diary,
    /** Deals with whatever lies over the camp. */
    private readonly clear: () => Promise<void>,
  ) {
    this.camp = new Camp(game, hand, clear);
    this.gearRoutine = new GearRoutine(this.camp, habit, variant, diary);
    this.workshops = new Workshops(this.camp, this.gearRoutine, variant, diary);
    this.collections = new Collections(game, diary, variant);
  }

  async spend(): Promise<void> {
    const { day, lost } = this.diary.day;
    const { gearRoutine, workshops, variant, game } = this;
    const always = [() => this.buyCard(), () => this.claimTask(), () => this.stockUp(), () => this.heal()];
    const gear = (): Promise<void> => gearRoutine.wear();
    const heroes = (): Promise<void> => gearRoutine.train();
    const growing = [
      () => this.claim(),
      () => visitEvents(this.camp, this.diary),
      () => this.openChests(),
      ...(day > LED ? [() => shop(this.camp, this.habit, variant, this.diary)] : []),
      () => this.openCrates(),
      () => this.recruit(),
      () => gearRoutine.raise(),
      () => gearRoutine.gather(),
      ...(this.diary.isHeroNext ? [heroes, gear] : [gear, heroes]),
      () => gearRoutine.practise(),
      ...(isSkipped(game, variant, 'workshops') ? [] : [() => workshops.work()]),
      ...(isSkipped(game, variant, 'lab') ? [] : [() => workshops.growLab()]),
      ...(isSkipped(game, variant, 'refining') ? [] : [() => workshops.refine()]),
      () => this.collect(),
      () => this.claimTask(),
    ];
    // The first days lead everybody there, and whoever was beaten looks for what could help him.
    const won = Math.floor(this.game.gd.netData.surviveDay) - 1;
    const isDue = lost > 0 || day <= LED || won - this.diary.tendedOn >= this.habit.upgradeInterval;
    if (isDue) this.diary.tendedOn = won;
    for (const errand of isDue ? [...always, ...growing] : always) {
      await this.camp.home();
      await errand();
      this.diary.count(true);
      this.diary.progress();
    }
    await this.camp.home();
    const { type } = game.gd.netData.taskRecord;
    if (isDue) this.diary.lookAtMainTask(comesBack(game.gd, type));
  }

  /** Comes from another fight. */
  async recover(): Promise<void> {
    await this.camp.home();
    await this.heal();
    await this.camp.home();
    this.diary.count(true);
  }

  /** Nobody should go out like this. */
  get isWeak(): boolean {
    const { gd } = this.game;
    const { hp, maxHp } = gd.heroOf();
    return hp < WEAK * maxHp || gd.netData.loadfollowFriends.some((uid) => uid && gd.heroOf(uid).hp <= 0);
  }

  // Errands

  private async buyCard(): Promise<void> {
    const { gd } = this.game;
    if (this.variant.hasMonthCard && !gd.monthCards()[MONTH].getState) gd.sendPayRewards(defines.monthCardList[MONTH]);
    await this.clear();
  }

  private async claimTask(): Promise<void> {
    const { taskRecord } = this.game.gd.netData;
    for (let i = 0; i < 5 && taskRecord.state === 2 && (await this.hand.tap('n_task')); i++) {
      this.diary.bought('task');
      await this.hand.pass(0.5);
      await this.clear();
    }
  }

  /** He and whoever should go along. Who fell has left the party, and comes back to it when he is well. */
  private get team(): number[] {
    return [0, ...chosenParty(this.game.gd)];
  }

  /** What he can't do without is bought for gems. */
  private async stockUp(): Promise<void> {
    const { gd } = this.game;
    const { food, bullet } = gd.netData;
    const short = [
      ...(food < gd.mgr_game.getHealCost(...this.team) ? ['n_lbl_foodNum'] : []),
      ...(bullet < this.habit.bullets ? ['n_lbl_bulletNum'] : []),
    ];
    for (const more of short) {
      const price = gd.netData.gem;
      if (price < SUPPLIES || !(await this.camp.open(more, 'layer_addRes'))) continue;
      if (isPaid(this.game.find('layer_addRes/btn_get'), price) && (await this.hand.tap('layer_addRes/btn_get')))
        this.diary.bought('supplies');
      await this.camp.home();
    }
  }

  private async heal(): Promise<void> {
    const { gd } = this.game;
    const { team } = this;
    // Nobody goes out half dead again after he was beaten.
    const min = isCurrentMainTask(this.game, task.treatRole) ? 1 : this.diary.day.lost ? BEATEN : this.habit.restsAt;
    const isHurt = team.some((uid) => {
      const { hp, maxHp } = gd.heroOf(uid);
      return hp < maxHp * min;
    });
    if (!isHurt || gd.netData.food < 1 || !(await this.camp.visit(7, 'layer_clinic'))) return;
    const { food } = gd.netData;
    await this.hand.tap('layer_clinic/btn_treatAll');
    await this.hand.pass(0.3);
    // Where food is short, whoever is missed most comes first.
    for (const uid of gd.netData.food === food ? team : []) {
      await this.hand.tap(this.camp.headOf(uid));
      await this.hand.tap('layer_clinic/btn_treat');
      await this.hand.pass(0.3);
    }
    this.diary.bought('food for wounds', food - gd.netData.food);
  }

  /** The chapters' chests that he has reached. */
  private async openChests(): Promise<void> {
    const { mgr_game, mgr_table, netData } = this.game.gd;
    const days = mgr_table.getT_mapLoadConfig();
    const isWaiting = (day: number): boolean =>
      !!days[day].reward && day < mgr_game.curDay && !netData.rewardPartBoxList.includes(day);
    const waiting = Object.keys(days).map(Number).filter(isWaiting);
    if (!waiting.length || !(await this.camp.open('btn_map', 'ui_map'))) return;
    await this.clear();
    for (const day of waiting) {
      const partOf = (at: number): number => parseInt(days[at].partName);
      for (let part = partOf(mgr_game.curDay); part > partOf(day); part--) await this.hand.tap('ui_map/btn_left');
      const chests = Object.keys(days).filter((at) => days[at].reward && partOf(+at) === partOf(day));
      if (await this.hand.tap(`ui_map/btn_xiang${chests.indexOf(String(day))}`)) this.diary.bought('chest');
      await this.hand.pass(0.5);
      await this.clear();
      for (let part = partOf(day); part < partOf(mgr_game.curDay); part++) await this.hand.tap('ui_map/btn_right');
    }
  }

  private async openCrates(): Promise<void> {
    const { blueKey, purpleKey, goldKey } = this.game.gd.netData;
    if (blueKey + purpleKey + goldKey < 1 && this.wantsToSpend('crate') < GEMS) return;
    if (!(await this.camp.visit(2, 'ui_weaponWorkshop'))) return;
    for (const name of ['normal', 'jy', 'super10', 'super1', 'perfect10', 'perfect1'])
      await this.draw(`btn_gacha_${name}`, 'crate');
  }

  private async recruit(): Promise<void> {
    if (!this.camp.isLit(this.game.find('pre_campBuild_1/btn_click')) && this.wantsToSpend('recruit') < GEMS) return;
    const screen = await this.camp.visit(1, 'layer_roleGacha');
    const calls =
      screen
        ?.findDeep('lbl_cost0')
        ?.parent?.parent?.parent?.children.filter(({ name }) => name.startsWith('btn_gacha')) ?? [];
    for (const { name } of [...calls].reverse()) await this.draw(name, 'recruit');
  }

  /** Gems go into crates on one day and into heroes on the next. */
  private wantsToSpend(what: string): number {
    const { gd } = this.game;
    return (gd.mgr_game.curDay % 2 === 0) === (what === 'crate') ? gd.netData.gem : 0;
  }

  private async draw(name: string, what: string): Promise<void> {
    for (let i = 0; i < MAX_TAPS && isPaid(this.game.find(name), this.wantsToSpend(what)); i++) {
      if (!(await this.hand.tap(name))) return;
      this.diary.bought(what);
      await this.hand.pass(0.5);
      await this.camp.reveal();
    }
  }

  private get party(): readonly number[] {
    return this.game.gd.netData.followFriends;
  }

  private async collect(): Promise<void> {
    this.collections.tend(this.party);
    await this.hand.pass(0.1);
  }

  /** Follows the red dots at the sides of the camp, then those in its trays. */
  private async claim(): Promise<void> {
    await this.claimLit();
    for (const tray of ['btn_moreLeft', 'btn_moreRight']) if (await this.hand.tap(tray)) await this.claimLit();
    this.diary.lookAtTasks();
  }

  private async claimLit(): Promise<void> {
    for (const button of this.hand.lit(this.game.find('n_sides'))) {
      // Some are still to come.
      const entry = ENTRIES.find(({ name }) => name === button.name);
      if (!entry || !isScreenName(entry.opens)) continue;
      await this.hand.tap(button);
      await this.hand.pass(0.8);
      const screen = topScreen(this.game);
      if (screen) await this.claimAll(screen);
      await this.camp.home();
    }
  }

  /** What says that it can be taken, then what is lit. A tab stays lit when it is open: once is enough for it. */
  private async claimAll(screen: Node): Promise<void> {
    const seen = new Set<Node>();
    for (let i = 0; screen.valid && i < MAX_TAPS; i++) {
      const ready = buttonsSaying('领取', screen).filter((button) => this.hand.isFree(button));
      const [next] = [...ready, ...this.hand.lit(screen).filter((node) => !seen.has(node))];
      if (!next || !(await this.hand.tap(next))) break;
      this.diary.bought('claim');
      this.diary.progress();
      await this.hand.pass(0.6);
      await this.camp.reveal();
      if (this.camp.isLit(next)) seen.add(next);
    }
  }

  /** Returns false when there is no oil for it. */
  async goOut(): Promise<boolean> {
    await this.camp.home();
    if (this.game.gd.getTopValueNumByType(item.oil) < 0) return false;
    if (this.game.gd.netData.oil < this.game.gd.defines.costOil) return false;
    if (this.game.gd.mgr_game.curUiWindow !== uiWindowType.map && !(await this.camp.open('btn_map', 'ui_map')))
      return true;
    await this.clear();
    if (await this.camp.open('ui_map/btn_goOut', 'layer_goOutMap')) await this.hand.tap('layer_goOutMap/btn_goOut');
    return true;
  }
}

import { GEAR_KINDS } from '../../../src/center/gameTool/gearPieces';
import { PARTY } from '../../../src/center/gameTool/heroRules';
import { REFINE_COST } from '../../../src/center/hub/refining';
import { defines, enums } from '../../../src/configs';
import type { Node } from '../../../src/engine';
import { pre_roleHead } from '../../../src/views/heroes/cells/pre_roleHead';
import { hasScreen } from '../../../src/views/host/registry';
import { ENTRIES } from '../../../src/views/hud/top/sideEntries';
import type { Play } from '../../../tests/harness';
import { Collections } from './collections';
import type { Diary } from './diary';
import { buttonsSaying, isSeen, redDots, tabScreen, textOn, topScreen } from './eyes';
import type { Habit } from './habits';
import type { Hand } from './hand';
import type { Chore, Way } from './ways';

const { uiWindowType, topValueType: item } = enums;

/** Seconds that a screen may take to open. */
const PATIENCE = 3;
/** More taps than this on one thing are no pleasure. */
const MOST = 30;
/** He spends this part of his material on workshops at most. */
const SAVING = 4;
/** He saves for a level that costs up to so many times what he has. */
const PATIENT = 2.5;
/** So long tutorial and tasks tell him what to do. */
const LED = 4;
/** Below this share of his health he is hurt. */
const WEAK = 0.6;
/** Whoever was beaten gets well before he tries again. */
const BEATEN = 0.95;
/** With fewer nobody goes out, and what new ones may cost. */
const BULLETS = 150;
const SUPPLIES = 10;
/** The cheapest draw for gems. */
const GEMS = 300;
/** The card for thirty days, among those for seven and for good. */
const MONTH = 1;

/** "12.5K" */
const numberOf = (text: string): number => parseFloat(text) * (/[^\d.]/.test(text) ? 1000 : 1);

/** "(3/1)" are keys or phones, "300" are gems: what he has is enough. */
function isPaid(button: Node | null, gems: number): boolean {
  const texts = (node: Node): string[] => [textOn(node), ...node.children.flatMap(texts)];
  const price = button ? texts(button) : [];
  const [, has, needs] = price.map((text) => /^\((.+)\/(.+)\)$/.exec(text)).find(Boolean) ?? [];
  if (has) return numberOf(has) >= numberOf(needs);
  return price.some((text) => /^\d+$/.test(text) && Number(text) <= gems);
}

/** What he does in the camp before he goes out again: heals, opens, puts on, levels up, recruits. */
export class Evening {
  private readonly collections;

  constructor(
    private readonly game: Play,
    private readonly hand: Hand,
    private readonly habit: Habit,
    private readonly way: Way,
    private readonly diary: Diary,
    /** Deals with whatever lies over the camp. */
    private readonly clear: () => Promise<void>,
  ) {
    this.collections = new Collections(game, diary, way.leaves);
  }

  async spend(): Promise<void> {
    const { day, lost } = this.diary.day;
    const always = [this.buyCard, this.claimTask, this.stockUp, this.heal];
    const growing = [
      this.claim,
      this.openChests,
      this.openCrates,
      this.recruit,
      ...(this.diary.isHeroNext ? [this.train, this.wear] : [this.wear, this.train]),
      this.gather,
      ...(this.leaves('workshops') ? [] : [this.work]),
      ...(this.leaves('lab') ? [] : [this.growLab]),
      ...(this.leaves('refining') ? [] : [this.refine]),
      this.collect,
    ];
    // The first days lead everybody there, and whoever was beaten looks for what could help him.
    const won = Math.floor(this.game.gd.netData.surviveDay) - 1;
    const isDue = lost > 0 || day <= LED || won - this.diary.tendedOn >= this.habit.tends;
    if (isDue) this.diary.tendedOn = won;
    for (const errand of isDue ? [...always, ...growing] : always) {
      await this.home();
      await errand.call(this);
      this.diary.count(true);
      this.diary.progress();
    }
    await this.home();
  }

  private leaves(chore: Chore): boolean {
    return this.way.leaves.includes(chore);
  }

  /** Nobody should go out like this. */
  get isWeak(): boolean {
    const { gd } = this.game;
    const { hp, maxHp } = gd.heroOf();
    return hp < WEAK * maxHp || gd.netData.loadfollowFriends.some((uid) => uid && gd.heroOf(uid).hp <= 0);
  }

  /** Back in the camp, with nothing over it. */
  async home(): Promise<void> {
    await this.clear();
    if (tabScreen(this.game)) {
      await this.hand.tap('btn_camp');
      await this.hand.pass(0.3);
    }
  }

  /** Taps something and answers what it has opened. */
  private async open(target: string | Node | null, name: string): Promise<Node | null> {
    if (!(await this.hand.tap(target))) return null;
    for (let waited = 0; waited < PATIENCE; waited += 0.1) {
      const screen = topScreen(this.game) ?? tabScreen(this.game);
      if (screen?.name === name) {
        await this.hand.pass(0.3);
        return screen;
      }
      await this.hand.pass(0.1);
    }
    return null;
  }

  /** Pulls the camp along until a building's sign is in the middle of the screen. */
  private async visit(kind: number, screen: string): Promise<Node | null> {
    const sign = this.game.find(`pre_campBuild_${kind}/btn_click`);
    // What is off the screen isn't drawn.
    if (!sign?.live) return null;
    for (let i = 0; i < 8; i++) {
      const { x, y } = this.game.spot(sign);
      if (Math.abs(x) < 250 && Math.abs(y) < 350 && this.hand.isFree(sign)) break;
      const by = { x: Math.max(-300, Math.min(300, -x)), y: Math.max(-300, Math.min(300, -y)) };
      this.game.drag({ x: -by.x / 2, y: -by.y / 2 }, { x: by.x / 2, y: by.y / 2 });
      await this.hand.pass(0.3);
    }
    return this.open(sign, screen);
  }

  private isLit(node: Node | null): boolean {
    return !!node && redDots(node).length > 0;
  }

  // Errands

  private async buyCard(): Promise<void> {
    const { gd } = this.game;
    if (this.way.hasCard && !gd.monthCards()[MONTH].getState) gd.sendPayRewards(defines.monthCardList[MONTH]);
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

  /** What he can't do without is bought for gems. */
  private async stockUp(): Promise<void> {
    const { gd } = this.game;
    const { food, bullet } = gd.netData;
    const short = [
      ...(food < gd.mgr_game.getTreatCost(0, ...this.party) ? ['n_lbl_foodNum'] : []),
      ...(bullet < BULLETS ? ['n_lbl_bulletNum'] : []),
    ];
    for (const more of short) {
      const price = gd.netData.gem;
      if (price < SUPPLIES || !(await this.open(more, 'layer_addRes'))) continue;
      if (isPaid(this.game.find('layer_addRes/btn_get'), price) && (await this.hand.tap('layer_addRes/btn_get')))
        this.diary.bought('supplies');
      await this.home();
    }
  }

  private async heal(): Promise<void> {
    const { gd } = this.game;
    // Who fell has left the party, and comes back to it when he is well.
    const team = new Set([0, ...this.party, ...gd.netData.loadfollowFriends]);
    // Nobody goes out half dead again after he was beaten.
    const least = this.diary.day.lost ? BEATEN : this.habit.restsAt;
    const isHurt = [...team].some((uid) => {
      const { hp, maxHp } = gd.heroOf(uid);
      return hp < maxHp * least;
    });
    if (!isHurt || gd.netData.food < 1 || !(await this.visit(7, 'layer_clinic'))) return;
    const { food } = gd.netData;
    await this.hand.tap('layer_clinic/btn_treatAll');
    await this.hand.pass(0.3);
    if (gd.netData.food === food) await this.hand.tap('layer_clinic/btn_treat');
    this.diary.bought('food for wounds', food - gd.netData.food);
  }

  /** The chapters' chests that he has reached. */
  private async openChests(): Promise<void> {
    const { mgr_game, mgr_table, netData } = this.game.gd;
    const days = mgr_table.getT_mapLoadConfig();
    const isWaiting = (day: number): boolean =>
      !!days[day].reward && day < mgr_game.curDay && !netData.rewardPartBoxList.includes(day);
    const waiting = Object.keys(days).map(Number).filter(isWaiting);
    if (!waiting.length || !(await this.open('btn_map', 'ui_map'))) return;
    await this.clear();
    for (const day of waiting) {
      const partOf = (at: number): number => parseInt(days[at].partName);
      for (let part = partOf(mgr_game.curDay); part > partOf(day); part--) await this.hand.tap('ui_map/btn_left');
      const chests = Object.keys(days).filter((at) => days[at].reward && partOf(+at) === partOf(day));
      if (await this.hand.tap(`ui_map/btn_xiang${chests.indexOf(String(day))}`)) {
        this.diary.bought('chest');
        this.diary.meet(`chest of day ${day}`);
      }
      await this.hand.pass(0.5);
      await this.clear();
      for (let part = partOf(day); part < partOf(mgr_game.curDay); part++) await this.hand.tap('ui_map/btn_right');
    }
  }

  private async openCrates(): Promise<void> {
    const { blueKey, purpleKey, goldKey } = this.game.gd.netData;
    if (blueKey + purpleKey + goldKey < 1 && this.wantsToSpend('crate') < GEMS) return;
    if (!(await this.visit(2, 'ui_weaponWorkshop'))) return;
    for (const name of ['normal', 'jy', 'super10', 'super1', 'perfect10', 'perfect1'])
      await this.draw(`btn_gacha_${name}`, 'crate');
  }

  private async recruit(): Promise<void> {
    if (!this.isLit(this.game.find('pre_campBuild_1/btn_click')) && this.wantsToSpend('recruit') < GEMS) return;
    const screen = await this.visit(1, 'layer_roleGacha');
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
    for (let i = 0; i < MOST && isPaid(this.game.find(name), this.wantsToSpend(what)); i++) {
      if (!(await this.hand.tap(name))) return;
      this.diary.bought(what);
      await this.hand.pass(0.5);
      await this.reveal();
    }
  }

  /** What was drawn is shown until it is tapped away. */
  private async reveal(): Promise<void> {
    for (let i = 0; i < 60; i++) {
      const top = topScreen(this.game);
      if (!top || !/Effect$|layer_happyGet|layer_commonGet/.test(top.name)) return;
      const skip = top.findDeep('btn_skip');
      if (
        !(await this.hand.tap(
          isSeen(skip) ? skip : top.name === 'layer_happyGet' ? 'btn_continue' : `${top.name}/n_bg`,
        ))
      )
        await this.hand.pass(0.3);
      await this.hand.pass(0.2);
    }
  }

  /** The head of a hero in whatever list is open. */
  private headOf(uid: number): Node | null {
    const isIt = (node: Node): boolean => node.getComponent(pre_roleHead)?.curRoleUId === uid;
    const search = (node: Node): Node | null => {
      if (isIt(node)) return node;
      for (const child of node.children) {
        const found = search(child);
        if (found) return found;
      }
      return null;
    };
    const screen = topScreen(this.game) ?? tabScreen(this.game);
    return screen && search(screen);
  }

  private get party(): readonly number[] {
    return this.game.gd.netData.followFriends;
  }

  /** The hero's next level costs more than he has, and not so much that it isn't worth the wait. */
  private get isSaving(): boolean {
    const { gd } = this.game;
    const { gameTool, netData } = gd;
    const hero = gd.heroOf();
    const price =
      hero.level < gameTool.getLevelCap(hero) ? gameTool.getLevelPrice(hero.level) : gameTool.getBreakPrice(hero);
    const [, gold] = price.find(([type]) => type === item.gold) ?? [0, 0];
    return this.diary.isHeroNext && netData.gold < gold && gold < netData.gold * PATIENT;
  }

  private async wear(): Promise<void> {
    if (!(await this.open('btn_equip', 'ui_equip'))) return;
    if (
      this.isLit(this.game.find('ui_equip/btn_compose')) &&
      (await this.open('ui_equip/btn_compose', 'layer_compose'))
    ) {
      if (await this.hand.tap('btn_composeAuto')) this.diary.bought('merge');
      await this.hand.pass(0.5);
      await this.clear();
    }
    for (const uid of [0, ...this.party]) {
      if (uid) {
        if (!(await this.open('ui_equip/btn_changeRole', 'layer_roleChoose'))) break;
        await this.hand.tap(this.headOf(uid));
        await this.hand.pass(0.3);
        await this.clear();
      }
      const { gd } = this.game;
      // That button fills empty places only.
      if (this.hasBetterGear(uid) && (await this.hand.tap('ui_equip/btn_uninstall'))) this.diary.bought('better gear');
      await this.hand.tap('ui_equip/btn_oneOkey');
      await this.clear();
      this.takeBack();
      if (this.isSaving) continue;
      const { gold, material } = gd.netData;
      await this.hand.tap('ui_equip/btn_autoAllLevel');
      await this.hand.pass(0.3);
      if (gd.netData.gold < gold || gd.netData.material < material) this.diary.bought('gear levels');
      await this.clear();
    }
  }

  /** Something in the bag is finer than what this hero wears. */
  private hasBetterGear(uid: number): boolean {
    const { gameTool } = this.game.gd;
    const keys = gameTool.getGearKeys(uid);
    return GEAR_KINDS.some((kind, i) => {
      const worn = gameTool.growthOf(kind, keys[i]);
      const [best] = gameTool.getFreePieces(kind);
      return !!worn && !!best && gameTool.growthOf(kind, best.key)!.quality > worn.quality;
    });
  }

  /** What nobody wears gives back all that its levels have cost. */
  private takeBack(): void {
    const { gd } = this.game;
    for (const { kind, key, level } of gd.gameTool.getFreePieces()) if (level > 1) gd.resetLevel(kind, key);
  }

  /** Gold goes into gear one time, and into heroes the next. */
  private async train(): Promise<void> {
    if (this.isSaving) return;
    this.diary.isHeroNext = !this.diary.isHeroNext;
    if (!this.isLit(this.game.find('btn_role')) || !(await this.open('btn_role', 'ui_role'))) return;
    for (const uid of [0, ...this.party]) {
      await this.hand.tap(this.headOf(uid));
      await this.hand.pass(0.2);
      const hero = this.game.gd.heroOf(uid);
      const steps = (): number => hero.level + hero.breakNum;
      for (let i = 0; i < MOST; i++) {
        const before = steps();
        if (!(await this.hand.tap('ui_role/btn_upLevel')) || steps() === before) break;
        this.diary.bought('hero level');
      }
      for (let i = 0; i < MOST && this.isLit(this.game.find('ui_role/btn_upStar')); i++) {
        if (!(await this.open('ui_role/btn_upStar', 'layer_roleUpStar'))) break;
        if (await this.hand.tap('layer_roleUpStar/btn_upStar')) this.diary.bought('hero star');
        await this.hand.pass(0.5);
        await this.clear();
      }
    }
  }

  /** Those who are of no use elsewhere. */
  private get free(): number[] {
    const { gameTool } = this.game.gd;
    return gameTool.getHeroUids().filter((uid) => uid && gameTool.getHeroState(uid) === enums.roleHeadType.normal);
  }

  /** The best go along, or whoever he takes instead. */
  private async gather(): Promise<void> {
    const { gameTool } = this.game.gd;
    const able = [...this.free, ...this.party].sort((a, b) => gameTool.getHeroSort(b) - gameTool.getHeroSort(a));
    if (this.way.company === 'worst') able.reverse();
    const best = this.way.company === 'none' ? [] : able.slice(0, PARTY);
    if (best.length === this.party.length && best.every((uid) => this.party.includes(uid))) return;
    if (!(await this.open('btn_map', 'ui_map')) || !(await this.open('btn_follorList', 'layer_roleFollow'))) return;
    for (const uid of [...this.party]) if (!best.includes(uid)) await this.hand.tap(this.headOf(uid));
    for (const uid of best) {
      if (!this.party.includes(uid) && (await this.hand.tap(this.headOf(uid)))) this.diary.bought('companion');
    }
    await this.hand.tap('layer_roleFollow/btn_ok');
  }

  /** The others work, and the workshops grow. */
  private async work(): Promise<void> {
    const { gd } = this.game;
    for (const kind of [3, 4, 5, 6]) {
      const shop = await this.visit(kind, 'layer_workBuild');
      if (!shop) continue;
      const [worker] = this.free;
      const isEmpty = isSeen(shop.findDeep('btn_choose'));
      if (worker && isEmpty && (await this.open('layer_workBuild/btn_choose', 'layer_roleChoose'))) {
        if (await this.hand.tap(this.headOf(worker))) this.diary.bought('worker');
        await this.hand.pass(0.3);
      }
      // Gear comes first: it needs material, too.
      const { material } = gd.netData;
      const price = this.game.texts(shop).find((text) => /^\/[\d.]+\w?$/.test(text)) ?? '';
      if (numberOf(price.slice(1)) * SAVING > material) {
        await this.home();
        continue;
      }
      await this.hand.tap('layer_workBuild/btn_upLevel');
      await this.hand.pass(0.3);
      if (gd.netData.material < material) this.diary.bought('workshop level');
      await this.home();
    }
  }

  private async growLab(): Promise<void> {
    const { gd } = this.game;
    const [, , cores] = gd.labRow()?.upLevelDt ?? [];
    if (cores === undefined || gd.netData.instituteCore < cores || !(await this.visit(8, 'ui_institute'))) return;
    const level = gd.labLevel();
    await this.hand.tap('ui_institute/btn_upLevel');
    if (gd.labLevel() > level) this.diary.bought('lab level');
  }

  /** Refines one line after the other. */
  private async refine(): Promise<void> {
    const { gd } = this.game;
    const lines = Object.keys(gd.netData.refineInfo).length;
    if (!lines || gd.netData.refineItem < REFINE_COST || !(await this.visit(9, 'ui_refine'))) return;
    const rows = this.game.find('ui_refine/n_contentList')?.children ?? [];
    const row = rows[gd.mgr_game.curDay % rows.length];
    if (!row || !(await this.open(row, 'layer_refineDetails'))) return;
    for (let i = 0; i < MOST; i++) {
      const before = gd.netData.refineItem;
      if (!(await this.hand.tap('layer_refineDetails/btn_refine')) || gd.netData.refineItem >= before) break;
      this.diary.bought('refining');
    }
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
      if (!entry || !hasScreen(entry.opens)) continue;
      await this.hand.tap(button);
      await this.hand.pass(0.8);
      const screen = topScreen(this.game);
      if (screen) await this.claimAll(screen);
      await this.home();
    }
  }

  /** What says that it can be taken, then what is lit. A tab stays lit when it is open: once is enough for it. */
  private async claimAll(screen: Node): Promise<void> {
    const seen = new Set<Node>();
    for (let i = 0; screen.valid && i < MOST; i++) {
      const ready = buttonsSaying('领取', screen).filter((button) => this.hand.isFree(button));
      const [next] = [...ready, ...this.hand.lit(screen).filter((node) => !seen.has(node))];
      if (!next || !(await this.hand.tap(next))) break;
      this.diary.bought('claim');
      this.diary.progress();
      await this.hand.pass(0.6);
      await this.reveal();
      if (this.isLit(next)) seen.add(next);
    }
  }

  /** Answers false when there is no oil for it. */
  async goOut(): Promise<boolean> {
    await this.home();
    if (this.game.gd.getTopValueNumByType(item.oil) < 0) return false;
    if (this.game.gd.netData.oil < this.game.gd.defines.costOil) return false;
    if (this.game.gd.mgr_game.curUiWindow !== uiWindowType.map && !(await this.open('btn_map', 'ui_map'))) return true;
    await this.clear();
    if (await this.open('ui_map/btn_goOut', 'layer_goOutMap')) await this.hand.tap('layer_goOutMap/btn_goOut');
    return true;
  }
}

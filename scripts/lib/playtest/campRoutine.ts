import { partyWithFallen } from '../../../src/center/bestParty';
import { GEAR_KINDS } from '../../../src/center/gameTool/gearPieces';
import { defines, enums } from '../../../src/configs';
import type { Node } from '../../../src/engine';
import { SIDE_ENTRIES } from '../../../src/views/hud/top/sideEntries';
import type { TestGame } from '../../../headless/harness';
import { CampUi } from './campUi';
import { ChipsAndCardsRoutine } from './chipsAndCardsRoutine';
import type { Diary } from './diary';
import { visitEvents } from './events';
import { isCurrentMainTask, buttonsWithText, parseAmount, textOn, topScreen } from './visibleUi';
import type { Habit } from './habits';
import type { Hand } from './hand';
import { GearRoutine } from './gearRoutine';
import { visitShop } from './shop';
import { isMainTaskOnHold } from './sideModeRoutine';
import { isSkipped, type PlayVariant } from './variants';
import { WorkshopRoutine } from './workshopRoutine';

const { task, uiWindowType, topValueType: item } = enums;

/** Maximum number of consecutive taps on the same button. */
const MAX_TAPS = 30;
/** The last day on which the tutorial and tasks guide the player. */
const TUTORIAL_DAYS = 4;
/** Below this fraction of health, the player rests before the next sortie. */
const WEAK_BELOW = 0.6;
/** After a defeat, the player heals up to this fraction of health before the next try. */
const HEALTH_AFTER_DEFEAT = 0.95;
/** Minimum price of food or bullets, in gems. */
const SUPPLIES_PRICE = 10;
/**
 * Price in gems of recruiting a hero or opening a perfect crate. Without free draws, the player only visits these
 * screens with at least this many gems.
 */
const DRAW_PRICE = 300;
const PURPLE = 4;
/** Index of the 30-day card in the list of cards. */
const MONTH_CARD = 1;

/**
 * Whether the player can pay the price on a button. "(3/1)" means that the player has 3 keys or phones and needs 1.
 * "300" is a price in gems.
 */
function canAfford(button: Node | null, gems: number): boolean {
  const texts = (node: Node): string[] => [textOn(node), ...node.children.flatMap(texts)];
  const prices = button ? texts(button) : [];
  const [, has, needs] = prices.map((text) => /^\((.+)\/(.+)\)$/.exec(text)).find(Boolean) ?? [];
  if (has) return parseAmount(has) >= parseAmount(needs);
  return prices.some((text) => /^\d+$/.test(text) && Number(text) <= gems);
}

/**
 * Runs the player's errands in the camp between sorties: claims rewards, heals, opens crates, recruits heroes, equips
 * them and levels them up.
 */
export class CampRoutine {
  private readonly camp;
  private readonly chipsAndCardsRoutine;
  private readonly gearRoutine;
  private readonly workshopRoutine;

  constructor(
    private readonly game: TestGame,
    private readonly hand: Hand,
    private readonly habit: Habit,
    private readonly variant: PlayVariant,
    private readonly diary: Diary,
    /** Closes all screens that cover the camp. */
    private readonly closeScreens: () => Promise<void>,
  ) {
    this.camp = new CampUi(game, hand, closeScreens);
    this.gearRoutine = new GearRoutine(this.camp, habit, variant, diary);
    this.workshopRoutine = new WorkshopRoutine(this.camp, this.gearRoutine, variant, diary);
    this.chipsAndCardsRoutine = new ChipsAndCardsRoutine(game, diary, variant);
  }

  async runErrands(): Promise<void> {
    const { day, lost } = this.diary.day;
    const { gearRoutine, workshopRoutine, variant, game } = this;
    const always = [() => this.buyMonthCard(), () => this.claimTask(), () => this.buySupplies(), () => this.heal()];
    const gear = (): Promise<void> => gearRoutine.improveGear();
    const heroes = (): Promise<void> => gearRoutine.levelParty();
    const upgrades = [
      () => this.claimRewards(),
      () => visitEvents(this.camp, this.diary),
      () => this.openChests(),
      ...(day > TUTORIAL_DAYS ? [() => visitShop(this.camp, this.habit, variant, this.diary)] : []),
      () => this.openCrates(),
      () => this.recruit(),
      () => gearRoutine.levelBestCompanions(),
      () => gearRoutine.chooseParty(),
      ...(this.diary.isGoldForHeroes ? [heroes, gear] : [gear, heroes]),
      () => gearRoutine.levelHeroForTask(),
      ...(isSkipped(game, variant, 'workshops') ? [] : [() => workshopRoutine.runWorkshops()]),
      ...(isSkipped(game, variant, 'lab') ? [] : [() => workshopRoutine.levelUpLab()]),
      ...(isSkipped(game, variant, 'refining') ? [] : [() => workshopRoutine.refine()]),
      () => this.improveChipsAndCards(),
      () => this.claimTask(),
    ];
    // The player upgrades immediately on the first days, when the tutorial requires it, and after a defeat.
    const daysWon = Math.floor(this.game.gd.netData.surviveDay) - 1;
    const isDue = lost > 0 || day <= TUTORIAL_DAYS || daysWon - this.diary.upgradedOn >= this.habit.upgradeInterval;
    if (isDue) this.diary.upgradedOn = daysWon;
    for (const errand of isDue ? [...always, ...upgrades] : always) {
      await this.camp.backToCamp();
      await errand();
      this.diary.countIncome();
      this.diary.resetStuckTimer();
    }
    await this.camp.backToCamp();
    const { type } = game.gd.netData.taskRecord;
    if (isDue) this.diary.noteMainTask(isMainTaskOnHold(game.gd, type));
  }

  /** Heals the team without running the other errands. */
  async recover(): Promise<void> {
    await this.camp.backToCamp();
    await this.heal();
    await this.camp.backToCamp();
    this.diary.countIncome();
  }

  /** Buys bandages before the gold is spent on other things. Returns false if there are still too few for a sortie. */
  async packBandages(): Promise<boolean> {
    const { netData } = this.game.gd;
    const { minBandages, bandagesToGoOut } = this.habit;
    // After a defeat, the player also buys bandages if he has fewer than `minBandages`.
    const needed = Math.max(bandagesToGoOut, this.diary.day.lost ? minBandages : 0);
    if (netData.bandage >= needed) return true;
    await this.camp.backToCamp();
    await visitShop(this.camp, this.habit, this.variant, this.diary);
    return netData.bandage >= needed;
  }

  /** Whether the player is badly hurt or a companion has fallen. */
  get isWeak(): boolean {
    const { gd } = this.game;
    const { hp, maxHp } = gd.heroOf();
    return hp < WEAK_BELOW * maxHp || gd.netData.loadfollowFriends.some((uid) => uid && gd.heroOf(uid).hp <= 0);
  }

  private async buyMonthCard(): Promise<void> {
    const { gd } = this.game;
    if (this.variant.hasMonthCard && !gd.monthCards()[MONTH_CARD].getState)
      gd.sendPayRewards(defines.monthCardList[MONTH_CARD]);
    await this.closeScreens();
  }

  private async claimTask(): Promise<void> {
    const { taskRecord } = this.game.gd.netData;
    for (let i = 0; i < 5 && taskRecord.state === 2 && (await this.hand.tap('n_task')); i++) {
      this.diary.logRoutineAction('task');
      await this.hand.wait(0.5);
      await this.closeScreens();
    }
  }

  /**
   * The player's hero and the chosen companions. Includes fallen companions, because they rejoin the party after
   * healing.
   */
  private get team(): number[] {
    return [0, ...partyWithFallen(this.game.gd)];
  }

  /** Buys food and bullets with gems if the player doesn't have enough. */
  private async buySupplies(): Promise<void> {
    const { gd } = this.game;
    const { food, bullet } = gd.netData;
    const missing = [
      ...(food < gd.mgr_game.getHealCost(...this.team) ? ['n_lbl_foodNum'] : []),
      ...(bullet < this.habit.minBullets ? ['n_lbl_bulletNum'] : []),
    ];
    for (const button of missing) {
      const gems = gd.netData.gem;
      if (gems < SUPPLIES_PRICE || !(await this.camp.open(button, 'layer_addRes'))) continue;
      if (canAfford(this.game.find('layer_addRes/btn_get'), gems) && (await this.hand.tap('layer_addRes/btn_get')))
        this.diary.logRoutineAction('supplies');
      await this.camp.backToCamp();
    }
  }

  private async heal(): Promise<void> {
    const { gd } = this.game;
    const { team } = this;
    const min = isCurrentMainTask(this.game, task.treatRole)
      ? 1
      : this.diary.day.lost
        ? HEALTH_AFTER_DEFEAT
        : this.habit.restsBelow;
    const isHurt = team.some((uid) => {
      const { hp, maxHp } = gd.heroOf(uid);
      return hp < maxHp * min;
    });
    if (!isHurt || gd.netData.food < 1 || !(await this.camp.openBuilding(7, 'layer_clinic'))) return;
    const { food } = gd.netData;
    await this.hand.tap('layer_clinic/btn_treatAll');
    await this.hand.wait(0.3);
    // If "heal all" had no effect, there isn't enough food for the whole team. The player then heals one hero at a
    // time, starting with his own.
    for (const uid of gd.netData.food === food ? team : []) {
      await this.hand.tap(this.camp.portraitOf(uid));
      await this.hand.tap('layer_clinic/btn_treat');
      await this.hand.wait(0.3);
    }
    this.diary.logRoutineAction('food for wounds', food - gd.netData.food);
  }

  /** Opens all available chapter chests. */
  private async openChests(): Promise<void> {
    const { mgr_game, mgr_table, netData } = this.game.gd;
    const days = mgr_table.getT_mapLoadConfig();
    const isWaiting = (day: number): boolean =>
      !!days[day].reward && day < mgr_game.curDay && !netData.rewardPartBoxList.includes(day);
    const waiting = Object.keys(days).map(Number).filter(isWaiting);
    if (!waiting.length || !(await this.camp.open('btn_map', 'ui_map'))) return;
    await this.closeScreens();
    for (const day of waiting) {
      const chapterOf = (at: number): number => parseInt(days[at].partName);
      for (let chapter = chapterOf(mgr_game.curDay); chapter > chapterOf(day); chapter--)
        await this.hand.tap('ui_map/btn_left');
      const chests = Object.keys(days).filter((at) => days[at].reward && chapterOf(+at) === chapterOf(day));
      if (await this.hand.tap(`ui_map/btn_xiang${chests.indexOf(String(day))}`)) this.diary.logRoutineAction('chest');
      await this.hand.wait(0.5);
      await this.closeScreens();
      for (let chapter = chapterOf(day); chapter < chapterOf(mgr_game.curDay); chapter++)
        await this.hand.tap('ui_map/btn_right');
    }
  }

  private async openCrates(): Promise<void> {
    const { blueKey, purpleKey, goldKey } = this.game.gd.netData;
    if (blueKey + purpleKey + goldKey < 1 && this.gemsFor('crate') < DRAW_PRICE) return;
    if (!(await this.camp.openBuilding(2, 'ui_weaponWorkshop'))) return;
    // Super crates contain purple gear. If all of the hero's gear is at least purple, only perfect crates help.
    const { gameTool } = this.game.gd;
    const keys = gameTool.getHeroGearKeys(0);
    const wearsPurple = GEAR_KINDS.every((kind, i) => (gameTool.levelInfoOf(kind, keys[i])?.quality ?? 0) >= PURPLE);
    const goldenCrate = wearsPurple ? 'perfect' : 'super';
    for (const name of ['normal', 'jy', `${goldenCrate}10`, `${goldenCrate}1`])
      await this.draw(`btn_gacha_${name}`, 'crate');
  }

  private async recruit(): Promise<void> {
    if (!this.camp.hasBadge(this.game.find('pre_campBuild_1/btn_click')) && this.gemsFor('recruit') < DRAW_PRICE)
      return;
    const screen = await this.camp.openBuilding(1, 'layer_roleGacha');
    const buttons =
      screen
        ?.findDeep('lbl_cost0')
        ?.parent?.parent?.parent?.children.filter(({ name }) => name.startsWith('btn_gacha')) ?? [];
    for (const { name } of [...buttons].reverse()) await this.draw(name, 'recruit');
  }

  /**
   * Returns the gems that the player can spend on `what`. He spends them on crates on even days, and on recruiting on
   * odd days.
   */
  private gemsFor(what: string): number {
    const { gd } = this.game;
    return (gd.mgr_game.curDay % 2 === 0) === (what === 'crate') ? gd.netData.gem : 0;
  }

  private async draw(name: string, what: string): Promise<void> {
    for (let i = 0; i < MAX_TAPS && canAfford(this.game.find(name), this.gemsFor(what)); i++) {
      if (!(await this.hand.tap(name))) return;
      this.diary.logRoutineAction(what);
      await this.hand.wait(0.5);
      await this.camp.skipReveals();
    }
  }

  private get party(): readonly number[] {
    return this.game.gd.netData.followFriends;
  }

  /** Improves chips, props, cards and crystals. */
  private async improveChipsAndCards(): Promise<void> {
    this.chipsAndCardsRoutine.improveAll(this.party);
    await this.hand.wait(0.1);
  }

  /** Opens all entries with a badge at the sides of the camp, then those in the two trays. */
  private async claimRewards(): Promise<void> {
    await this.claimAtSides();
    for (const tray of ['btn_moreLeft', 'btn_moreRight']) if (await this.hand.tap(tray)) await this.claimAtSides();
    this.diary.noteDailyTasks();
  }

  private async claimAtSides(): Promise<void> {
    for (const button of this.hand.tappableBadges(this.game.find('n_sides'))) {
      // The buttons that open the trays also have badges, but aren't entries themselves.
      if (!SIDE_ENTRIES.some(({ name }) => name === button.name)) continue;
      await this.hand.tap(button);
      await this.hand.wait(0.8);
      const screen = topScreen(this.game);
      if (screen) await this.claimOnScreen(screen);
      await this.camp.backToCamp();
    }
  }

  /**
   * Taps the claim buttons, then everything with a badge. An open tab keeps its badge, so each badge is tapped only
   * once.
   */
  private async claimOnScreen(screen: Node): Promise<void> {
    const seen = new Set<Node>();
    for (let i = 0; screen.valid && i < MAX_TAPS; i++) {
      const ready = buttonsWithText('领取', screen).filter((button) => this.hand.isTappable(button));
      const [next] = [...ready, ...this.hand.tappableBadges(screen).filter((node) => !seen.has(node))];
      if (!next || !(await this.hand.tap(next))) break;
      this.diary.logRoutineAction('claim');
      this.diary.resetStuckTimer();
      await this.hand.wait(0.6);
      await this.camp.skipReveals();
      if (this.camp.hasBadge(next)) seen.add(next);
    }
  }

  /** Starts a sortie. Returns false if there isn't enough fuel. */
  async startSortie(): Promise<boolean> {
    await this.camp.backToCamp();
    if (this.game.gd.getTopValueNumByType(item.oil) < 0) return false;
    if (this.game.gd.netData.oil < this.game.gd.defines.costOil) return false;
    if (this.game.gd.mgr_game.curUiWindow !== uiWindowType.map && !(await this.camp.open('btn_map', 'ui_map')))
      return true;
    await this.closeScreens();
    if (await this.camp.open('ui_map/btn_goOut', 'layer_goOutMap')) await this.hand.tap('layer_goOutMap/btn_goOut');
    return true;
  }
}

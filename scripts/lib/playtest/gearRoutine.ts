import { levelUpPiece, MERGE_BELOW, mergePieces, unequipAll, unequipChips } from '../../../src/center/actions/gear';
import { levelUpHero, toggleFavourite } from '../../../src/center/actions/heroes';
import { bestCompanions, recommendedParty, partyWithFallen } from '../../../src/center/bestParty';
import { GEAR_KINDS } from '../../../src/center/gameTool/gearPieces';
import { MERGE_COUNT } from '../../../src/center/hub/gear';
import { PARTY_SIZE } from '../../../src/center/gameTool/heroRules';
import { enums } from '../../../src/configs';
import type { CampUi } from './campUi';
import type { Diary } from './diary';
import { isCurrentMainTask } from './visibleUi';
import type { Habit } from './habits';
import type { PlayVariant } from './variants';

const { dayTaskType, task, topValueType: item } = enums;

/** Maximum number of consecutive taps on the same button. */
const MAX_TAPS = 30;
/**
 * The player saves for a hero's next level if it costs at most `MAX_SAVING_FACTOR` times his gold. He then reserves
 * `RESERVED_PART` of all new gold for it.
 */
const MAX_SAVING_FACTOR = 6;
const RESERVED_PART = 0.5;
/** The quality of the best gear that players wear in the first year. */
const RED = 6;

/** Chooses the party and its gear, and decides which gear and which heroes to level up next. */
export class GearRoutine {
  constructor(
    private readonly camp: CampUi,
    private readonly habit: Habit,
    private readonly variant: PlayVariant,
    private readonly diary: Diary,
  ) {}

  private get party(): readonly number[] {
    return this.camp.game.gd.netData.followFriends;
  }

  private get everybody(): number[] {
    return [0, ...this.party];
  }

  /**
   * The hero whose gear is levelled up first. This is the player's own hero, until a companion's gear falls too far
   * behind.
   */
  private get nextToLevel(): number {
    const { gameTool } = this.camp.game.gd;
    const levels = (uid: number): number => {
      const keys = gameTool.getHeroGearKeys(uid);
      return GEAR_KINDS.reduce((sum, kind, i) => sum + (gameTool.levelInfoOf(kind, keys[i])?.level ?? 0), 0);
    };
    const min = levels(0) * this.habit.companionGearRatio;
    return this.party.find((uid) => levels(uid) < min) ?? 0;
  }

  /**
   * Whether the player's own gear can't be improved for a long time, because it is red and at its last levels. From then
   * on, he spends gold on heroes first.
   */
  private get hasFinishedGear(): boolean {
    const { gameTool } = this.camp.game.gd;
    const keys = gameTool.getHeroGearKeys(0);
    return GEAR_KINDS.every((kind, i) => {
      const piece = gameTool.levelInfoOf(kind, keys[i]);
      return !!piece && piece.quality >= RED && piece.level >= piece.cap;
    });
  }

  /**
   * Whether the player saves gold for his own hero's next level. He does so when it is the heroes' turn, and the level
   * is too expensive now but worth waiting for. Once his gear is finished, he buys levels for companions instead.
   */
  private get isSaving(): boolean {
    if (this.hasFinishedGear) return false;
    const { gd } = this.camp.game;
    const { gameTool, netData } = gd;
    const hero = gd.heroOf();
    const price =
      hero.level < gameTool.getLevelCap(hero)
        ? gameTool.getLevelPrice(hero.level)
        : gameTool.getBreakthroughPrice(hero);
    const [, gold] = price.find(([type]) => type === item.gold) ?? [0, 0];
    return this.diary.isGoldForHeroes && netData.gold < gold && gold < netData.gold * MAX_SAVING_FACTOR;
  }

  /** Merges gear, then equips each hero in the party with the best pieces and levels up his gear. */
  async improveGear(): Promise<void> {
    const { game, hand, closeScreens } = this.camp;
    if (!(await this.camp.open('btn_equip', 'ui_equip'))) return;
    const merge = game.find('ui_equip/btn_compose');
    const { gd } = game;
    const wantsMerge = this.camp.hasBadge(merge) || gd.gameTool.getAllComposeAuto(MERGE_BELOW.gold).isCanAutoCompose;
    if (wantsMerge && (await this.camp.open(merge, 'layer_compose'))) {
      // Merge purple gear, too, because that is how the player gets gold gear.
      if (gd.netData.autoComposeNum === MERGE_BELOW.purple) await hand.tap('btn_composeAutoLimit');
      if (await hand.tap('btn_composeAuto')) this.diary.logRoutineAction('merge');
      await hand.wait(0.5);
      await closeScreens();
    }
    this.takeOffUnused();
    this.mergeGoldGear();
    const { nextToLevel, isSaving, hasFinishedGear } = this;
    let canLevel = false;
    if (isSaving) this.diary.reservedGold += Math.max(0, gd.netData.gold - this.diary.reservedGold) * RESERVED_PART;
    for (const uid of this.everybody) {
      if (this.party.length) {
        if (!(await this.camp.open('ui_equip/btn_changeRole', 'layer_roleChoose'))) break;
        await hand.tap(this.camp.portraitOf(uid));
        await hand.wait(0.3);
        await closeScreens();
      }
      // Unequip the old gear first, because "equip all" only fills empty slots.
      if (this.hasBetterGear(uid) && (await hand.tap('ui_equip/btn_uninstall')))
        this.diary.logRoutineAction('better gear');
      await hand.tap('ui_equip/btn_oneOkey');
      await closeScreens();
      // Replaced gear is reset, which refunds its gold. That gold pays for levels of the new pieces, even if it isn't
      // this hero's turn yet.
      const { gold, material } = gd.netData;
      this.resetUnusedLevels();
      canLevel ||= uid === nextToLevel;
      const reserved = !canLevel
        ? gold
        : hasFinishedGear
          ? gold * RESERVED_PART
          : isSaving
            ? this.diary.reservedGold
            : 0;
      this.levelGear(uid, reserved);
      if (!reserved) await hand.tap('ui_equip/btn_autoAllLevel');
      await hand.wait(0.3);
      if (gd.netData.gold < gold || gd.netData.material < material) this.diary.logRoutineAction('gear levels');
      await closeScreens();
    }
  }

  /**
   * Levels up gear piece by piece, preferred kinds first. If no gold is reserved, only levels up the preferred kinds. A
   * button on the screen then levels up the rest.
   */
  private levelGear(uid: number, reserved: number): void {
    const { gd } = this.camp.game;
    const { gameTool, netData } = gd;
    const keys = gameTool.getHeroGearKeys(uid);
    const { preferredGear, preferredGearLead } = this.habit;
    for (let i = 0; i < MAX_TAPS; i++) {
      const equipped = GEAR_KINDS.flatMap((kind, at) => gameTool.levelInfoOf(kind, keys[at]) ?? []);
      const rankOf = ({ kind, level }: (typeof equipped)[number]): number =>
        level - (preferredGear.includes(kind) ? preferredGearLead : 0);
      const [next] = equipped.filter(({ level, cap }) => level < cap).sort((a, b) => rankOf(a) - rankOf(b));
      if (!next || (!reserved && !preferredGear.includes(next.kind))) return;
      const [, gold] = gameTool.getLevelUpPrice(next, next.level).find(([type]) => type === item.gold) ?? [0, 0];
      if (netData.gold - gold < reserved || !levelUpPiece(gd, next.kind, next.key).ok) return;
    }
  }

  /** Whether the bag contains gear of better quality than the gear of this hero. */
  private hasBetterGear(uid: number): boolean {
    const { gameTool } = this.camp.game.gd;
    const keys = gameTool.getHeroGearKeys(uid);
    return GEAR_KINDS.some((kind, i) => {
      const equipped = gameTool.levelInfoOf(kind, keys[i]);
      const [best] = gameTool.getUnwornPieces(kind);
      return !!equipped && !!best && gameTool.levelInfoOf(kind, best.key)!.quality > equipped.quality;
    });
  }

  /** Unequips heroes outside the party, so that the party can use their gear. */
  private takeOffUnused(): void {
    const { gd } = this.camp.game;
    const party = [0, ...partyWithFallen(gd)];
    for (const uid of gd.gameTool.getHeroUids().filter((one) => !party.includes(one))) {
      unequipAll(gd, uid);
      unequipChips(gd, uid);
    }
  }

  /**
   * Merges gold gear, because the automatic merge doesn't include it. Each merge takes three identical unworn pieces.
   */
  private mergeGoldGear(): void {
    const { gd } = this.camp.game;
    for (const kind of GEAR_KINDS) {
      const byType = new Map<number, number[]>();
      for (const { rowId, key } of gd.gameTool.getUnwornPieces(kind)) {
        const alike = [...(byType.get(rowId) ?? []), key];
        const isMerged = alike.length === MERGE_COUNT && mergePieces(gd, kind, alike).ok;
        if (isMerged) this.diary.logRoutineAction('merge');
        byType.set(rowId, isMerged ? [] : alike);
      }
    }
  }

  /** Resets unworn gear to level 1, which refunds the full price of its levels. */
  private resetUnusedLevels(): void {
    const { gd } = this.camp.game;
    for (const { kind, key, level } of gd.gameTool.getUnwornPieces()) if (level > 1) gd.resetLevel(kind, key);
  }

  /** Levels up the best companions until they are good enough to join the party. */
  async levelBestCompanions(): Promise<void> {
    const { game, hand } = this.camp;
    const { gd } = game;
    if (this.variant.companions !== 'best' || gd.gameTool.getHeroUids().length === 1) return;
    const best = bestCompanions(gd);
    // Mark only the best companions as favourites, because favourites are at the top of the lists of heroes.
    for (const uid of gd.gameTool.getHeroUids())
      if (gd.gameTool.isFavouriteHero(uid) !== best.includes(uid)) toggleFavourite(gd, uid);
    const isReady = (uid: number): boolean => gd.heroOf(uid).hp <= 0 || recommendedParty(gd).includes(uid);
    if (best.every(isReady) || !(await this.camp.open('btn_role', 'ui_role'))) return;
    for (const uid of best) {
      await hand.tap(this.camp.portraitOf(uid));
      for (let i = 0; i < MAX_TAPS && !isReady(uid); i++) if (!(await this.levelUp(uid))) break;
    }
  }

  /** Taps the level-up button for the selected hero. Returns false if the tap had no effect. */
  private async levelUp(uid: number): Promise<boolean> {
    const hero = this.camp.game.gd.heroOf(uid);
    const steps = (): number => hero.level + hero.breakNum;
    const before = steps();
    if (!(await this.camp.hand.tap('ui_role/btn_upLevel')) || steps() === before) return false;
    this.diary.logRoutineAction('hero level');
    return true;
  }

  /**
   * Increases the levels and stars of all heroes in the party. The player spends his gold on gear and on heroes in
   * turn.
   */
  async levelParty(): Promise<void> {
    const { game, hand } = this.camp;
    if (this.isSaving) return;
    this.diary.isGoldForHeroes = this.hasFinishedGear || !this.diary.isGoldForHeroes;
    this.diary.reservedGold = 0;
    if (!this.camp.hasBadge(game.find('btn_role')) || !(await this.camp.open('btn_role', 'ui_role'))) return;
    for (const uid of this.everybody) {
      await hand.tap(this.camp.portraitOf(uid));
      await hand.wait(0.2);
      for (let i = 0; i < MAX_TAPS && (await this.levelUp(uid)); i++);
      for (let i = 0; i < MAX_TAPS && this.camp.hasBadge(game.find('ui_role/btn_upStar')); i++) {
        if (!(await this.camp.open('ui_role/btn_upStar', 'layer_roleUpStar'))) break;
        if (await hand.tap('layer_roleUpStar/btn_upStar')) this.diary.logRoutineAction('hero star');
        await hand.wait(0.5);
        await this.camp.closeScreens();
      }
    }
  }

  /**
   * Levels up the hero with the lowest level. This is the cheapest way to complete the daily task of levelling up a
   * hero.
   */
  async levelHeroForTask(): Promise<void> {
    const { gd } = this.camp.game;
    if (gd.netData.dayTaskLoad[dayTaskType.upRole]?.getState !== 0) return;
    const [lowest] = gd.gameTool.getHeroUids().sort((a, b) => gd.heroOf(a).level - gd.heroOf(b).level);
    if (gd.heroOf(lowest).level < gd.gameTool.getLevelCap(gd.heroOf(lowest)) && levelUpHero(gd, lowest).ok)
      this.diary.logOtherAction('cheapest hero level');
  }

  /** Healthy heroes who are neither in the party, nor working, nor defending the camp. */
  get idleHeroes(): number[] {
    const { gameTool } = this.camp.game.gd;
    return gameTool.getHeroUids().filter((uid) => uid && gameTool.getHeroState(uid) === enums.roleHeadType.normal);
  }

  /** Puts the best companions into the party. Variants may require other companions. */
  async chooseParty(): Promise<void> {
    const { game, hand } = this.camp;
    const { gd } = game;
    const { companions } = this.variant;
    const able = [...this.idleHeroes, ...this.party].sort(
      (a, b) => gd.gameTool.getHeroSortKeyWithoutFavourites(a) - gd.gameTool.getHeroSortKeyWithoutFavourites(b),
    );
    const weakest = able.slice(
      0,
      companions === 'none' ? Number(isCurrentMainTask(game, task.roleExplore)) : PARTY_SIZE,
    );
    const best = companions === 'best' ? recommendedParty(gd) : weakest;
    // The main task requires a worker, so one hero has to stay at home.
    if (isCurrentMainTask(game, task.upWorker) && !this.idleHeroes.length) best.pop();
    const party = partyWithFallen(gd);
    if (best.length === party.length && best.every((uid) => party.includes(uid))) return;
    if (!(await this.camp.open('btn_map', 'ui_map'))) return;
    if (!(await this.camp.open('btn_follorList', 'layer_roleFollow'))) return;
    for (const uid of [...this.party]) if (!best.includes(uid)) await hand.tap(this.camp.portraitOf(uid));
    for (const uid of best) {
      const { workBuildId } = gd.heroOf(uid);
      if (workBuildId) gd.exitFriendWork(uid, workBuildId);
      if (!this.party.includes(uid) && (await hand.tap(this.camp.portraitOf(uid))))
        this.diary.logRoutineAction('companion');
    }
    await hand.tap('layer_roleFollow/btn_ok');
  }
}

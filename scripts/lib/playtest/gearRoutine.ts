import { levelUpPiece, MERGE_BELOW, mergePieces, unequipAll, unequipChips } from '../../../src/center/actions/gear';
import { levelUpHero, toggleFavourite } from '../../../src/center/actions/heroes';
import { bestCompanions, nextParty, chosenParty } from '../../../src/center/bestParty';
import { GEAR_KINDS } from '../../../src/center/gameTool/gearPieces';
import { MERGE_COUNT } from '../../../src/center/hub/gear';
import { PARTY_SIZE } from '../../../src/center/gameTool/heroRules';
import { enums } from '../../../src/configs';
import type { Camp } from './camp';
import type { Diary } from './diary';
import { isCurrentMainTask } from './visibleUi';
import type { Habit } from './habits';
import type { PlayVariant } from './variants';

const { dayTaskType, task, topValueType: item } = enums;

/** More taps than this on one thing are no pleasure. */
const MAX_TAPS = 30;
/** He saves for a level that costs up to so many times what he has, and puts this part of his gold aside for it. */
const PATIENT = 6;
const ASIDE = 0.5;

/** Gear, levels and company: how he spends what the day has brought. */
export class GearRoutine {
  constructor(
    private readonly camp: Camp,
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

  /** Whose gear has the first choice of the gold: his own, until somebody has fallen far behind. */
  private get next(): number {
    const { gameTool } = this.camp.game.gd;
    const levels = (uid: number): number => {
      const keys = gameTool.getGearKeys(uid);
      return GEAR_KINDS.reduce((sum, kind, i) => sum + (gameTool.levelInfoOf(kind, keys[i])?.level ?? 0), 0);
    };
    const min = levels(0) * this.habit.companionGearRatio;
    return this.party.find((uid) => levels(uid) < min) ?? 0;
  }

  /** The hero's next level costs more than he has, and not so much that it isn't worth the wait. */
  private get isSaving(): boolean {
    const { gd } = this.camp.game;
    const { gameTool, netData } = gd;
    const hero = gd.heroOf();
    const price =
      hero.level < gameTool.getLevelCap(hero) ? gameTool.getLevelPrice(hero.level) : gameTool.getBreakPrice(hero);
    const [, gold] = price.find(([type]) => type === item.gold) ?? [0, 0];
    return this.diary.isHeroNext && netData.gold < gold && gold < netData.gold * PATIENT;
  }

  async wear(): Promise<void> {
    const { game, hand, clear } = this.camp;
    if (!(await this.camp.open('btn_equip', 'ui_equip'))) return;
    const merge = game.find('ui_equip/btn_compose');
    const { gd } = game;
    const wantsMerge = this.camp.isLit(merge) || gd.gameTool.getAllComposeAuto(MERGE_BELOW.gold).isCanAutoCompose;
    if (wantsMerge && (await this.camp.open(merge, 'layer_compose'))) {
      // Purple, too: that is where gold comes from.
      if (gd.netData.autoComposeNum === MERGE_BELOW.purple) await hand.tap('btn_composeAutoLimit');
      if (await hand.tap('btn_composeAuto')) this.diary.bought('merge');
      await hand.pass(0.5);
      await clear();
    }
    this.undress();
    this.mergeFine();
    const { next, isSaving } = this;
    let isTurn = false;
    if (isSaving) this.diary.aside += Math.max(0, gd.netData.gold - this.diary.aside) * ASIDE;
    for (const uid of this.everybody) {
      if (this.party.length) {
        if (!(await this.camp.open('ui_equip/btn_changeRole', 'layer_roleChoose'))) break;
        await hand.tap(this.camp.headOf(uid));
        await hand.pass(0.3);
        await clear();
      }
      // That button fills empty places only.
      if (this.hasBetterGear(uid) && (await hand.tap('ui_equip/btn_uninstall'))) this.diary.bought('better gear');
      await hand.tap('ui_equip/btn_oneOkey');
      await clear();
      // What comes back is for the piece that took its place, whoever's turn it is.
      const { gold, material } = gd.netData;
      this.takeBack();
      isTurn ||= uid === next;
      const kept = !isTurn ? gold : isSaving ? this.diary.aside : 0;
      this.levelGear(uid, kept);
      if (!kept) await hand.tap('ui_equip/btn_autoAllLevel');
      await hand.pass(0.3);
      if (gd.netData.gold < gold || gd.netData.material < material) this.diary.bought('gear levels');
      await clear();
    }
  }

  /** Piece by piece: what he minds most, and everything in turns where some of the gold is to be kept. */
  private levelGear(uid: number, kept: number): void {
    const { gd } = this.camp.game;
    const { gameTool, netData } = gd;
    const keys = gameTool.getGearKeys(uid);
    const { preferredGear, preferredGearLead } = this.habit;
    for (let i = 0; i < MAX_TAPS; i++) {
      const equipped = GEAR_KINDS.flatMap((kind, at) => gameTool.levelInfoOf(kind, keys[at]) ?? []);
      const rankOf = ({ kind, level }: (typeof equipped)[number]): number =>
        level - (preferredGear.includes(kind) ? preferredGearLead : 0);
      const [next] = equipped.filter(({ level, cap }) => level < cap).sort((a, b) => rankOf(a) - rankOf(b));
      if (!next || (!kept && !preferredGear.includes(next.kind))) return;
      const [, gold] = gameTool.getLevelUpPrice(next, next.level).find(([type]) => type === item.gold) ?? [0, 0];
      if (netData.gold - gold < kept || !levelUpPiece(gd, next.kind, next.key).ok) return;
    }
  }

  /** Something in the bag is finer than what this hero wears. */
  private hasBetterGear(uid: number): boolean {
    const { gameTool } = this.camp.game.gd;
    const keys = gameTool.getGearKeys(uid);
    return GEAR_KINDS.some((kind, i) => {
      const equipped = gameTool.levelInfoOf(kind, keys[i]);
      const [best] = gameTool.getFreePieces(kind);
      return !!equipped && !!best && gameTool.levelInfoOf(kind, best.key)!.quality > equipped.quality;
    });
  }

  /** Whoever stays at home leaves his gear to those who go. */
  private undress(): void {
    const { gd } = this.camp.game;
    const party = [0, ...chosenParty(gd)];
    for (const uid of gd.gameTool.getHeroUids().filter((one) => !party.includes(one))) {
      unequipAll(gd, uid);
      unequipChips(gd, uid);
    }
  }

  /** Gold gear and finer is merged by hand: three alike that nobody wears. */
  private mergeFine(): void {
    const { gd } = this.camp.game;
    for (const kind of GEAR_KINDS) {
      const byType = new Map<number, number[]>();
      for (const { type, key } of gd.gameTool.getFreePieces(kind)) {
        const alike = [...(byType.get(type) ?? []), key];
        const isMerged = alike.length === MERGE_COUNT && mergePieces(gd, kind, alike).ok;
        if (isMerged) this.diary.bought('merge');
        byType.set(type, isMerged ? [] : alike);
      }
    }
  }

  /** What nobody wears gives back all that its levels have cost. */
  private takeBack(): void {
    const { gd } = this.camp.game;
    for (const { kind, key, level } of gd.gameTool.getFreePieces()) if (level > 1) gd.resetLevel(kind, key);
  }

  /** A legend at home is worth more than whoever goes along, but only when he is raised: he comes before all else. */
  async raise(): Promise<void> {
    const { game, hand } = this.camp;
    const { gd } = game;
    if (this.variant.companions !== 'best' || gd.gameTool.getHeroUids().length === 1) return;
    const best = bestCompanions(gd);
    // Favourites stand first in every list.
    for (const uid of gd.gameTool.getHeroUids())
      if (gd.gameTool.isFavouriteHero(uid) !== best.includes(uid)) toggleFavourite(gd, uid);
    const isReady = (uid: number): boolean => gd.heroOf(uid).hp <= 0 || nextParty(gd).includes(uid);
    if (best.every(isReady) || !(await this.camp.open('btn_role', 'ui_role'))) return;
    for (const uid of best) {
      await hand.tap(this.camp.headOf(uid));
      for (let i = 0; i < MAX_TAPS && !isReady(uid); i++) if (!(await this.level(uid))) break;
    }
  }

  /** Taps for the next level of whoever is shown. */
  private async level(uid: number): Promise<boolean> {
    const hero = this.camp.game.gd.heroOf(uid);
    const steps = (): number => hero.level + hero.breakNum;
    const before = steps();
    if (!(await this.camp.hand.tap('ui_role/btn_upLevel')) || steps() === before) return false;
    this.diary.bought('hero level');
    return true;
  }

  /** Gold goes into gear one time, and into heroes the next. */
  async train(): Promise<void> {
    const { game, hand } = this.camp;
    if (this.isSaving) return;
    this.diary.isHeroNext = !this.diary.isHeroNext;
    this.diary.aside = 0;
    if (!this.camp.isLit(game.find('btn_role')) || !(await this.camp.open('btn_role', 'ui_role'))) return;
    for (const uid of this.everybody) {
      await hand.tap(this.camp.headOf(uid));
      await hand.pass(0.2);
      for (let i = 0; i < MAX_TAPS && (await this.level(uid)); i++);
      for (let i = 0; i < MAX_TAPS && this.camp.isLit(game.find('ui_role/btn_upStar')); i++) {
        if (!(await this.camp.open('ui_role/btn_upStar', 'layer_roleUpStar'))) break;
        if (await hand.tap('layer_roleUpStar/btn_upStar')) this.diary.bought('hero star');
        await hand.pass(0.5);
        await this.camp.clear();
      }
    }
  }

  /** What the day asks for is done with whoever costs least. */
  async practise(): Promise<void> {
    const { gd } = this.camp.game;
    if (gd.netData.dayTaskLoad[dayTaskType.upRole]?.getState !== 0) return;
    const [newest] = gd.gameTool.getHeroUids().sort((a, b) => gd.heroOf(a).level - gd.heroOf(b).level);
    if (gd.heroOf(newest).level < gd.gameTool.getLevelCap(gd.heroOf(newest)) && levelUpHero(gd, newest).ok)
      this.diary.did('cheapest hero level');
  }

  /** Those who are of no use elsewhere. */
  get free(): number[] {
    const { gameTool } = this.camp.game.gd;
    return gameTool.getHeroUids().filter((uid) => uid && gameTool.getHeroState(uid) === enums.roleHeadType.normal);
  }

  /** The best go along, or whoever he takes instead. */
  async gather(): Promise<void> {
    const { game, hand } = this.camp;
    const { gd } = game;
    const { companions } = this.variant;
    const able = [...this.free, ...this.party].sort(
      (a, b) => gd.gameTool.getHeroBaseSortKey(a) - gd.gameTool.getHeroBaseSortKey(b),
    );
    const others = able.slice(
      0,
      companions === 'none' ? Number(isCurrentMainTask(game, task.roleExplore)) : PARTY_SIZE,
    );
    const best = companions === 'best' ? nextParty(gd) : others;
    // Somebody has to stay with the pots.
    if (isCurrentMainTask(game, task.upWorker) && !this.free.length) best.pop();
    const party = chosenParty(gd);
    if (best.length === party.length && best.every((uid) => party.includes(uid))) return;
    if (!(await this.camp.open('btn_map', 'ui_map'))) return;
    if (!(await this.camp.open('btn_follorList', 'layer_roleFollow'))) return;
    for (const uid of [...this.party]) if (!best.includes(uid)) await hand.tap(this.camp.headOf(uid));
    for (const uid of best) {
      const { workBuildId } = gd.heroOf(uid);
      if (workBuildId) gd.exitFriendWork(uid, workBuildId);
      if (!this.party.includes(uid) && (await hand.tap(this.camp.headOf(uid)))) this.diary.bought('companion');
    }
    await hand.tap('layer_roleFollow/btn_ok');
  }
}

import { REFINE_COST } from '../../../src/center/hub/refining';
import type { RefineEntry } from '../../../src/center/record/gear';
import { defines } from '../../../src/configs';
import type { CampUi } from './campUi';
import type { Diary } from './diary';
import { isVisible, parseAmount } from './visibleUi';
import type { GearRoutine } from './gearRoutine';
import type { PlayVariant } from './variants';

/** A workshop's next level may cost at most 1 / `MATERIAL_RESERVE` of the player's material. */
const MATERIAL_RESERVE = 4;
/** Maximum number of times that the player refines stats during one visit. */
const MAX_TAPS = 30;
/** Skills of this rarity or higher are too valuable to lose by refining. Stats with such a skill are refined last. */
const RARE_FROM = 5;
const hasRareSkill = ({ slotInfo }: RefineEntry): boolean =>
  Object.values(slotInfo).some(({ raity }) => raity >= RARE_FROM);
/** Returns how many more times a stat must be refined before its next slot unlocks. */
const refiningsToNextSlot = ({ slotInfo, refineNum }: RefineEntry): number =>
  (defines.refineLockNum[Object.keys(slotInfo).length - 1] ?? Infinity) - refineNum;

/** Manages the workshops and the lab, and refines stats. */
export class WorkshopRoutine {
  constructor(
    private readonly camp: CampUi,
    private readonly gearRoutine: GearRoutine,
    private readonly variant: PlayVariant,
    private readonly diary: Diary,
  ) {}

  /** Assigns idle heroes to the workshops and levels the workshops up. */
  async runWorkshops(): Promise<void> {
    const { game, hand } = this.camp;
    const { gd } = game;
    for (const kind of [3, 4, 5, 6]) {
      const screen = await this.camp.openBuilding(kind, 'layer_workBuild');
      if (!screen) continue;
      const [worker] = this.gearRoutine.idleHeroes;
      const isEmpty = isVisible(screen.findDeep('btn_choose'));
      if (worker && isEmpty && (await this.camp.open('layer_workBuild/btn_choose', 'layer_roleChoose'))) {
        if (await hand.tap(this.camp.portraitOf(worker))) this.diary.logRoutineAction('worker');
        await hand.wait(0.3);
      }
      // Keep enough material for gear, which is more important.
      const { material } = gd.netData;
      const price = game.texts(screen).find((text) => /^\/[\d.]+\w?$/.test(text)) ?? '';
      if (parseAmount(price.slice(1)) * MATERIAL_RESERVE > material) {
        await this.camp.backToCamp();
        continue;
      }
      await hand.tap('layer_workBuild/btn_upLevel');
      await hand.wait(0.3);
      if (gd.netData.material < material) this.diary.logRoutineAction('workshop level');
      await this.camp.backToCamp();
    }
  }

  async levelUpLab(): Promise<void> {
    const { gd } = this.camp.game;
    const [, , cores] = gd.labRow()?.upLevelDt ?? [];
    if (cores === undefined || gd.netData.instituteCore < cores || !(await this.camp.openBuilding(8, 'ui_institute')))
      return;
    const level = gd.labLevel();
    await this.camp.hand.tap('ui_institute/btn_upLevel');
    if (gd.labLevel() > level) this.diary.logRoutineAction('lab level');
  }

  /**
   * Refines each stat until all its slots have useful skills. After that, refines the stat whose next slot unlocks
   * soonest.
   */
  async refine(): Promise<void> {
    const { gd } = this.camp.game;
    const canPay = (): boolean => gd.netData.refineItem >= REFINE_COST;
    if (!Object.keys(gd.netData.refineInfo).length || !canPay() || !(await this.camp.openBuilding(9, 'ui_refine')))
      return;
    const rows = this.camp.game.find('ui_refine/n_contentList')?.children ?? [];
    for (let left = MAX_TAPS; left > 0 && canPay();) {
      const rankOf = (stat: RefineEntry): number => 2 * Number(hasRareSkill(stat)) + Number(this.isUseful(stat));
      const stats = Object.values(gd.netData.refineInfo);
      const [next] = stats.sort((a, b) => rankOf(a) - rankOf(b) || refiningsToNextSlot(a) - refiningsToNextSlot(b));
      if (!(await this.camp.open(rows[next.id - 1], 'layer_refineDetails'))) break;
      const wasUseful = this.isUseful(next);
      const slots = gd.slotsOf(next.id).length;
      do {
        const before = gd.netData.refineItem;
        if (!(await this.camp.hand.tap('layer_refineDetails/btn_refine'))) left = 0;
        if (gd.netData.refineItem >= before) await this.camp.hand.tap('layer_normalTip/btn_ok');
        if (gd.netData.refineItem >= before) left = 0;
        else this.diary.logRoutineAction('refining');
      } while (--left > 0 && canPay() && (wasUseful ? gd.slotsOf(next.id).length === slots : !this.isUseful(next)));
      await this.camp.hand.tap('layer_refineDetails/btn_close');
      await this.camp.hand.wait(0.3);
    }
  }

  private isUseful({ slotInfo }: RefineEntry): boolean {
    const { gd } = this.camp.game;
    const rows = gd.mgr_table.getT_refineSkillConfig();
    // `replyAdd` makes bandages more effective, which isn't useful for this player.
    const uselessStats = ['replyAdd', this.variant.meleeOnly ? 'lrAtk' : 'mAtk'];
    return Object.values(slotInfo).every(
      ({ skillId }) => skillId && !uselessStats.includes(rows[skillId].skillStr.split('_')[0]),
    );
  }
}

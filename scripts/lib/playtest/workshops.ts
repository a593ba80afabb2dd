/*
 * Spends what the camp has gathered, tapping through its screens: idle heroes and material go into
 * four workshops, cores into the lab, refine items into stat lines. The three public methods can
 * be called on their own, and each leaves early or moves on when a screen doesn't open. Whether a
 * purchase went through is read from the game's data before and after the taps, and only then does
 * the diary get its entry.
 */
import { REFINE_COST } from '../../../src/center/hub/refining';
import type { RefineEntry } from '../../../src/center/record/gear';
import { defines } from '../../../src/configs';
import type { Camp } from './camp';
import type { Diary } from './diary';
import { isSeen, numberOf } from './visibleUi';
import type { GearRoutine } from './gearRoutine';
import type { PlayVariant } from './variants';

/** He spends this part of his material on workshops at most. */
const SAVING = 4;
/** More taps than this on one thing are no pleasure. */
const MAX_TAPS = 30;
/** What is so rare is risked last. */
const PRECIOUS = 5;
const isPrecious = ({ slotInfo }: RefineEntry): boolean =>
  Object.values(slotInfo).some(({ raity }) => raity >= PRECIOUS);
/** Refinings until a line's next slot opens. */
const toNext = ({ slotInfo, refineNum }: RefineEntry): number =>
  (defines.refineLockNum[Object.keys(slotInfo).length - 1] ?? Infinity) - refineNum;

/** The camp's houses that work or grow while he is away. */
export class Workshops {
  constructor(
    private readonly camp: Camp,
    private readonly gearRoutine: GearRoutine,
    private readonly variant: PlayVariant,
    private readonly diary: Diary,
  ) {}

  /** The others work, and the workshops grow. */
  async work(): Promise<void> {
    const { game, hand } = this.camp;
    const { gd } = game;
    for (const kind of [3, 4, 5, 6]) {
      const shop = await this.camp.visit(kind, 'layer_workBuild');
      if (!shop) continue;
      // Asked anew for each workshop, since the one before may have taken a hero. A workshop
      // without the choose button keeps whom it has.
      const [worker] = this.gearRoutine.free;
      const isEmpty = isSeen(shop.findDeep('btn_choose'));
      if (worker && isEmpty && (await this.camp.open('layer_workBuild/btn_choose', 'layer_roleChoose'))) {
        if (await hand.tap(this.camp.headOf(worker))) this.diary.bought('worker');
        await hand.pass(0.3);
      }
      // Gear comes first: it needs material, too.
      const { material } = gd.netData;
      const price = game.texts(shop).find((text) => /^\/[\d.]+\w?$/.test(text)) ?? '';
      // With 1000 material a price of 250 is still paid, while 300 is not, as 300 * 4 is more than
      // 1000.
      if (numberOf(price.slice(1)) * SAVING > material) {
        await this.camp.home();
        continue;
      }
      await hand.tap('layer_workBuild/btn_upLevel');
      await hand.pass(0.3);
      if (gd.netData.material < material) this.diary.bought('workshop level');
      await this.camp.home();
    }
  }

  async growLab(): Promise<void> {
    const { gd } = this.camp.game;
    const [, , cores] = gd.labRow()?.upLevelDt ?? [];
    // The visit stands last, so that he only goes there when the cores suffice. Without a next
    // price there is nothing to compare, and he stays away.
    if (cores === undefined || gd.netData.instituteCore < cores || !(await this.camp.visit(8, 'ui_institute'))) return;
    const level = gd.labLevel();
    await this.camp.hand.tap('ui_institute/btn_upLevel');
    if (gd.labLevel() > level) this.diary.bought('lab level');
  }

  /** A line is refined until all its slots hold something that he can use; then comes the one whose next slot is nearest. */
  async refine(): Promise<void> {
    const { gd } = this.camp.game;
    const canPay = (): boolean => gd.netData.refineItem >= REFINE_COST;
    if (!Object.keys(gd.netData.refineInfo).length || !canPay() || !(await this.camp.visit(9, 'ui_refine'))) return;
    const rows = this.camp.game.find('ui_refine/n_contentList')?.children ?? [];
    // The taps are counted over all lines together; the inner loop counts them down, and setting
    // `left` to 0 ends both loops.
    for (let left = MAX_TAPS; left > 0 && canPay();) {
      // Lowest goes first: 0 is neither precious nor useful, 1 useful only, 2 precious only, 3
      // both.
      const rankOf = (line: RefineEntry): number => 2 * Number(isPrecious(line)) + Number(this.isUseful(line));
      const lines = Object.values(gd.netData.refineInfo);
      const [next] = lines.sort((a, b) => rankOf(a) - rankOf(b) || toNext(a) - toNext(b));
      if (!(await this.camp.open(rows[next.id - 1], 'layer_refineDetails'))) break;
      const wasUseful = this.isUseful(next);
      // A line that was useful already is refined until this count changes, any other until it
      // becomes useful.
      const slots = gd.slotsOf(next.id).length;
      do {
        const before = gd.netData.refineItem;
        if (!(await this.camp.hand.tap('layer_refineDetails/btn_refine'))) left = 0;
        // Nothing was spent, so a question may be waiting for his yes. If the items still haven't
        // dropped after it, he stops.
        if (gd.netData.refineItem >= before) await this.camp.hand.tap('layer_normalTip/btn_ok');
        if (gd.netData.refineItem >= before) left = 0;
        else this.diary.bought('refining');
      } while (--left > 0 && canPay() && (wasUseful ? gd.slotsOf(next.id).length === slots : !this.isUseful(next)));
      await this.camp.hand.tap('layer_refineDetails/btn_close');
      await this.camp.hand.pass(0.3);
    }
  }

  private isUseful({ slotInfo }: RefineEntry): boolean {
    const { gd } = this.camp.game;
    const rows = gd.mgr_table.getT_refineSkillConfig();
    const idle = ['replyAdd', this.variant.meleeOnly ? 'lrAtk' : 'mAtk'];
    // One empty slot is enough to make the line not useful. Only the part of `skillStr` before the
    // first underscore is compared.
    return Object.values(slotInfo).every(
      ({ skillId }) => skillId && !idle.includes(rows[skillId].skillStr.split('_')[0]),
    );
  }
}

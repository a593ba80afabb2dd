import { REFINE_COST } from '../../../src/center/hub/refining';
import type { Camp } from './camp';
import type { Diary } from './diary';
import { isSeen, numberOf } from './eyes';
import type { Outfit } from './outfit';

/** He spends this part of his material on workshops at most. */
const SAVING = 4;
/** More taps than this on one thing are no pleasure. */
const MOST = 30;

/** The camp's houses that work or grow while he is away. */
export class Workshops {
  constructor(
    private readonly camp: Camp,
    private readonly outfit: Outfit,
    private readonly diary: Diary,
  ) {}

  /** The others work, and the workshops grow. */
  async work(): Promise<void> {
    const { game, hand } = this.camp;
    const { gd } = game;
    for (const kind of [3, 4, 5, 6]) {
      const shop = await this.camp.visit(kind, 'layer_workBuild');
      if (!shop) continue;
      const [worker] = this.outfit.free;
      const isEmpty = isSeen(shop.findDeep('btn_choose'));
      if (worker && isEmpty && (await this.camp.open('layer_workBuild/btn_choose', 'layer_roleChoose'))) {
        if (await hand.tap(this.camp.headOf(worker))) this.diary.bought('worker');
        await hand.pass(0.3);
      }
      // Gear comes first: it needs material, too.
      const { material } = gd.netData;
      const price = game.texts(shop).find((text) => /^\/[\d.]+\w?$/.test(text)) ?? '';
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
    if (cores === undefined || gd.netData.instituteCore < cores || !(await this.camp.visit(8, 'ui_institute'))) return;
    const level = gd.labLevel();
    await this.camp.hand.tap('ui_institute/btn_upLevel');
    if (gd.labLevel() > level) this.diary.bought('lab level');
  }

  /** Refines one line after the other. */
  async refine(): Promise<void> {
    const { gd } = this.camp.game;
    const lines = Object.keys(gd.netData.refineInfo).length;
    if (!lines || gd.netData.refineItem < REFINE_COST || !(await this.camp.visit(9, 'ui_refine'))) return;
    const rows = this.camp.game.find('ui_refine/n_contentList')?.children ?? [];
    const row = rows[gd.mgr_game.curDay % rows.length];
    if (!row || !(await this.camp.open(row, 'layer_refineDetails'))) return;
    for (let i = 0; i < MOST; i++) {
      const before = gd.netData.refineItem;
      if (!(await this.camp.hand.tap('layer_refineDetails/btn_refine')) || gd.netData.refineItem >= before) break;
      this.diary.bought('refining');
    }
  }
}

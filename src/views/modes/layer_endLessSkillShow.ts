import { component, instantiate, Label, Layout } from '../../engine';
import { COLOR, fitPopup, label, node, popup } from '../../ui';
import { BaseView } from '../host/baseView';

const WIDTH = 560;
const COLUMN = 276;

/** Text of each buff in an endless defence. The buff's value replaces the x. */
const BUFFS: Readonly<Record<number, string>> = {
  1: '增伤+x%',
  2: '暴击+x%',
  3: '爆伤+x%',
  4: '闪避+x%',
  5: '减伤+x%',
  6: '近战+x%',
  8: '结算白装增加+x',
  9: '结算绿装增加+x',
  10: '步枪伤害+x%',
  11: '狙击枪伤害+x%',
  12: '霰弹枪伤害+x%',
  13: '钝器伤害+x%',
  14: '刀类伤害+x%',
  15: '刀类秒杀概率+x%',
  16: '斧头伤害+x%',
  17: '斧头吸血概率+x%',
};
type Sums = readonly (readonly [skill: number, sum: number])[];

/** Id of the buff whose value is a ratio instead of a percentage. */
const CRIT_DAMAGE = 3;

/**
 * Lists the buffs of an endless defence or all refined skills, each with the total that the player has collected. Those
 * that he doesn't have yet are listed, too.
 */
export class layer_endLessSkillShow extends BaseView {
  static readonly prefab = popup({ name: 'layer_endLessSkillShow', w: 640, h: 600, title: ' ' }, [
    node('n_lines', { w: WIDTH }, [], [component(Layout, { type: 'grid', spacingX: 4, spacingY: 14 })]),
  ]);

  override onLoad(): void {
    this.gd.mgr_game.pauseGame();
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
  }

  /** Shows the given sums of refined skills or, if `refined` is omitted, the buffs of the current endless defence. */
  show(refined?: Sums): void {
    if (refined) this.showRefined(refined);
    else this.showBuffs();
  }

  private showBuffs(): void {
    const { endLessAllSkillList, endLessSkillList } = this.gd.mgr_game;
    const buffs = Object.values(endLessAllSkillList).filter(({ type, id }) => type && BUFFS[id]);
    this.fill(
      '当前已获得效果',
      buffs.map(({ id }) => {
        const { fNum = 0, pNum = 0 } = endLessSkillList[id] ?? {};
        const value = (fNum || pNum) * (id === CRIT_DAMAGE ? 100 : 1);
        return [BUFFS[id].replace('x', String(Number(value.toFixed(2)))), value > 0];
      }),
    );
  }

  private showRefined(sums: Sums): void {
    const owned = new Map(sums);
    this.fill(
      '当前已获得词条',
      Object.values(this.gd.mgr_table.getT_refineSkillConfig()).map(({ id, name }) => {
        const sum = owned.get(id);
        return [`${name}:${sum === undefined ? 0 : sum.toFixed(2)}%`, !!sum];
      }),
    );
  }

  private fill(title: string, lines: readonly (readonly [text: string, isOwned: boolean])[]): void {
    this.find('lbl_title', Label).text = title;
    const n_lines = this.find('n_lines');
    for (const [text, isOwned] of lines) {
      const color = isOwned ? COLOR.good : COLOR.soft;
      n_lines.addChild(instantiate(node('n_line', { w: COLUMN, h: 34 }, [label('lab', text, { w: COLUMN, color })])));
    }
    fitPopup(this.node, n_lines);
  }

  private btn_close_cb(): void {
    this.gd.mgr_game.resumeGame();
    this.closeSelf();
  }
}

import { enums } from '../../configs';
import { list, nothing, popup } from '../../ui';
import { BaseView } from '../host/baseView';
import type { pre_roleSuiPian } from './cells/pre_roleSuiPian';

const { breakItem, breakUpLevelItem } = enums.topValueType;
const HEIGHT = 640;

/** All shards of heroes, and what their breakthroughs take. */
export class layer_suiPianBag extends BaseView {
  static readonly prefab = popup({ name: 'layer_suiPianBag', w: 688, title: '背包' }, [
    nothing('n_nothing', '还没有碎片，去招募伙伴吧', { h: 0, y: -HEIGHT / 2, active: false }),
    list('n_scroll', { w: 648, h: HEIGHT, y: -HEIGHT / 2, columns: 5, gapY: 44, pad: 14 }),
  ]);

  override onLoad(): void {
    this.bindBtn(this.find('btn_close'), this.closeSelf);
  }

  override start(): void {
    const { gameTool, netData } = this.gd;
    const make = (fill: (cell: pre_roleSuiPian) => void): pre_roleSuiPian => {
      const cell = gameTool.getRoleSuiPianNode().getComponent<pre_roleSuiPian>('pre_roleSuiPian')!;
      fill(cell);
      return cell;
    };
    const cells = [
      ...Object.keys(netData.roleSuiPianBag).map((hero) => make((cell) => cell.show(Number(hero)))),
      ...[breakItem, breakUpLevelItem]
        .filter((type) => this.gd.getTopValueNumByType(type) > 0)
        .map((type) => make((cell) => cell.initItem(type))),
    ];
    const content = this.find('n_content');
    for (const { node } of cells.sort((a, b) => b.sortNum - a.sortNum)) content.addChild(node);
    this.find('n_nothing').active = !cells.length;
  }
}

import { instantiate, Label, Layout, Sprite, type Node } from '../../../engine';
import type { CommonGetDt } from '../../../libs/payloads';
import { getBigNumString } from '../../../libs/tool/values';
import { CELL, cell } from '../../../ui';
import { BaseView } from '../../host/baseView';

/** One reward from a sortie. */
export class pre_hardReward extends BaseView {
  static readonly prefab = cell('pre_hardReward', { frame: 'img_bg', icon: 'img_icon', count: 'lbl_num' });

  show({ cType, cId, cNum }: CommonGetDt): void {
    const { gameTool } = this.gd;
    const info = gameTool.getRewardInfo(cType, cId);
    gameTool.showRewardImg(cType, info, this.find('img_icon', Sprite), this.find('img_bg', Sprite));
    this.find('lbl_num', Label).text = `x${getBigNumString(cNum)}`;
  }
}

/** Adds a cell for each reward to a list, and returns the cells. */
export function showLoot(list: Node, loot: readonly CommonGetDt[]): Node[] {
  return loot.map((reward) => {
    const cell = instantiate(pre_hardReward.prefab, pre_hardReward);
    list.addChild(cell);
    cell.getComponent(pre_hardReward)!.show(reward);
    return cell;
  });
}

/** Centres the cells of a list if they don't fill a row. */
export function centerSingleRow(list: Node, count: number, columns: number): void {
  if (count >= columns) return;
  const layout = list.getComponent(Layout)!;
  layout.set({ left: (list.width - count * (CELL + layout.spacingX) + layout.spacingX) / 2 });
}

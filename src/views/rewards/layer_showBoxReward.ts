/*
 * Previews what a pot or a lucky bag may hold, split into normal and special rewards. `show` picks
 * the config table by kind, reads its row 1 and turns each text entry into a cell in one of two
 * grids. Taps on cells arrive as `showSecondLayerDesc` events, which this layer answers with a
 * description.
 */
import { enums, type EnumValue } from '../../configs';
import { component, instantiate, Label, Layout, type Node } from '../../engine';
import { CELL, label, node, popup } from '../../ui';
import { BaseView } from '../host/baseView';
import { openRewardTip } from './pre_rewardShow';
import { pre_showBoxReward } from './pre_showBoxReward';

const COLUMNS = 5;
/**
 * Five cells have only four gaps between them, hence one gap is taken off again.
 */
const WIDTH = COLUMNS * (CELL + 12) - 12;

const cells = (name: string, rows: number) =>
  node(
    name,
    { w: WIDTH, h: rows * (CELL + 12) - 12, anchorY: 1 },
    [],
    [component(Layout, { type: 'grid', spacingX: 12, spacingY: 12 })],
  );

/** Shows the possible contents of an event's pots or lucky bags. */
export class layer_showBoxReward extends BaseView {
  static readonly prefab = popup({ name: 'layer_showBoxReward', w: 690, title: '奖励预览' }, [
    label('lbl_normal', '普通奖励：', { style: 'heading' }),
    cells('n_normal', 3),
    label('lbl_super', '惊喜奖励：', { style: 'heading' }),
    cells('n_super', 1),
  ]);

  override onLoad(): void {
    this.addCloseBtn(this.find('btn_close'));
    this.on('showSecondLayerDesc', (tip) => openRewardTip(this, tip));
  }

  show(kind: EnumValue<'boxRewards'> = enums.boxRewards.pots): void {
    const isPots = kind === enums.boxRewards.pots;
    const tables = this.gd.mgr_table;
    const { ptReward, jxReward } = (isPots ? tables.getT_openBoxSignConfig() : tables.getT_openBoxTwoSignConfig())[1];
    if (!isPots) this.find('lbl_normal', Label).text = '奖励列表：';
    this.fill(this.find('n_normal'), ptReward);
    this.fill(this.find('n_super'), jxReward);
    // Without special rewards the second grid stays empty, so its heading is hidden too.
    this.find('lbl_super').active = jxReward.length > 0;
  }

  private fill(list: Node, rewards: readonly string[]): void {
    for (const text of rewards) {
      // An entry joins type and id with an underscore: '3_12' becomes `cType` 3 and `cId` 12.
      // Further parts would be ignored, and the amount is set to 1.
      const [cType, cId] = text.split('_').map(Number);
      const cell = instantiate(pre_showBoxReward.prefab, pre_showBoxReward);
      list.addChild(cell);
      cell.getComponent(pre_showBoxReward)!.show({ cType, cId, cNum: 1 });
    }
  }
}

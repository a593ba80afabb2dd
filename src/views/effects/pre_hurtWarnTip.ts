import { GD } from '../../center/GD';
import { enums, type EnumValue } from '../../configs';
import { component, Sprite, type Node, type NodeSpec, type Point } from '../../engine';
import { BaseView } from '../host/baseView';

/** A mark on the ground where a zombie's slam or bomb will land. To remove it, emit `onDelHurtWarnTip` with its id. */
export class pre_hurtWarnTip extends BaseView {
  static readonly prefab: NodeSpec = { name: 'pre_hurtWarnTip', components: [component(Sprite)] };

  private readonly sprite = this.find('pre_hurtWarnTip', Sprite);
  curId = '';

  override onLoad(): void {
    this.on('onDelHurtWarnTip', this.onDelHurtWarnTip);
  }

  initId(id: string, kind: EnumValue<'atkWarnTip'>): void {
    this.curId = id;
    this.gd.gameTool.getWarnTipImg(kind, this.sprite);
  }

  private onDelHurtWarnTip(id: string): void {
    if (!this.curId || id !== this.curId) return;
    this.curId = '';
    this.sprite.frame = null;
    this.gd.mgr_pool.delHurtWarnTipToPool(this.node);
  }
}

/** Adds a mark on the ground, below all units of the layer. */
export function warnGround(layer: Node, { x, y }: Point, id: string, kind: EnumValue<'atkWarnTip'>): void {
  const mark = GD.instance.mgr_pool.createN_hurtWarnTip();
  layer.addChild(mark, enums.gameZIndex.hurtWarnTip);
  mark.setPosition(x, y);
  mark.getComponent(pre_hurtWarnTip)!.initId(id, kind);
}

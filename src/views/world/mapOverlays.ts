import { enums, type MapType } from '../../configs';
import type { Node } from '../../engine';
import { pre_damageTip } from '../effects/pre_damageTip';
import type { BaseView } from '../host/baseView';
import { showPickUp } from '../rewards/pre_getTip';
import { pre_roleSkillRange } from '../units/pre_roleSkillRange';

const { damageTip, hurtWarnTip } = enums.gameZIndex;

/** Shows the damage numbers and loot of one map type on the `top` node. */
export function showDamageAndLoot(layer: BaseView, top: Node, mapType: MapType): void {
  const { gd } = layer;
  layer.on('onShowDamage', (info) => {
    if (info.mapType !== mapType) return;
    const tip = gd.mgr_pool.createN_damageTip();
    const { x, y } = top.toLocal(info.pos.x, info.pos.y);
    top.addChild(tip, damageTip);
    tip.setPosition(x, y);
    tip.getComponent(pre_damageTip)!.show(info);
  });
  layer.on('onShowGetMaterial', (info) => {
    if (info.mapType === mapType) showPickUp({ gd, node: top }, info);
  });
}

/** Adds the aiming ring to a layer that doesn't have one yet. */
export function addAimRing({ gd }: BaseView, content: Node, mapType: MapType): void {
  if (content.getChildByName('pre_roleSkillRange')) return;
  const ring = gd.gameTool.getRoleUseSkillRangeNode();
  content.addChild(ring, hurtWarnTip);
  ring.getComponent(pre_roleSkillRange)!.initShowMap(mapType);
}

/*
 * Connects a map layer to the two tip events and gives it the aiming ring. Each handler takes a
 * node from the pool, places it with `put` and then fills it through its component. The ring is
 * added directly when `putRing` is called.
 */
import { enums, type MapType } from '../../configs';
import type { Component, Node, Point } from '../../engine';
import type { DamageTipInfo, MaterialTipInfo } from '../../libs/payloads';
import type { BaseView } from '../host/baseView';
import { unitOn } from './unit';

const { gameZIndex } = enums;

interface DamageTip extends Component {
  show(info: DamageTipInfo): void;
}
interface MaterialTip extends Component {
  show(num: number, prefix?: string): void;
  addImg(kind: number, picture: number): void;
}

/**
 * The point is in world coordinates. If an unscaled `top` has its origin at world x = 500, a hit
 * at x = 620 puts the tip at x = 120.
 */
function put(tip: Node, { x, y }: Point, top: Node, zIndex: number): void {
  const at = top.toLocal(x, y);
  top.addChild(tip, zIndex);
  tip.setPosition(at.x, at.y);
}

/** A layer shows the numbers that rise from its own units, and what is picked up on it. */
export function showTips(layer: BaseView, top: Node, mapType: MapType): void {
  const { mgr_pool, gameTool } = layer.gd;
  layer.on('onShowDamage', (info) => {
    // This check must precede the pool call, or layers of other map types would also take a node
    // and show the tip.
    if (info.mapType !== mapType) return;
    const tip = mgr_pool.createN_damageTip();
    put(tip, info.pos, top, gameZIndex.damageTip);
    unitOn<DamageTip>(tip, 'pre_damageTip').show(info);
  });
  layer.on('onShowGetMaterial', ({ pos, type, ID, num, mapType: where }: MaterialTipInfo) => {
    if (where !== mapType) return;
    const node = mgr_pool.createN_getTip();
    put(node, pos, top, gameZIndex.materialTip);
    const [picture, , name] = gameTool.getCommonDtImgId(type, ID);
    const tip = unitOn<MaterialTip>(node, 'pre_getTip');
    tip.show(num, name);
    tip.addImg(type, picture);
  });
}

/** The ring on the ground with which the hero aims. */
export function putRing({ gd }: BaseView, content: Node, mapType: MapType): void {
  // Without the prefab no ring is added, and nothing here tries again later.
  if (!gd.mgr_res.getPrefab('pre_roleSkillRange')) return;
  const ring = gd.gameTool.getRoleUseSkillRangeNode();
  content.addChild(ring, gameZIndex.hurtWarnTip);
  unitOn<Component & { initShowMap(mapType: MapType): void }>(ring, 'pre_roleSkillRange').initShowMap(mapType);
}

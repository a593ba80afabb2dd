import type { DecKind, DecPiece } from '../../../content/world/layout';
import type { Area } from '../../center/gameMgr/area';
import { enums, type MapType } from '../../configs';
import { Camera, component, director, PolygonCollider, viewport, type NodeSpec } from '../../engine';
import { BaseView } from '../host/baseView';
import { WindSprite } from './windSprite';
import { boundsOf, buildWalls, clearWalls } from './walls';
import { OcclusionFade } from './occlusionFade';

const { audioType, uiWindowType } = enums;

/** Z-index of objects that hang above all units. It is higher than that of anything sorted by depth. */
const TOP_Z_INDEX = 32_767;
/** Seconds between crackles of a fire, and their volume at the edge of the screen. */
const CRACKLE_INTERVAL = { min: 0.25, max: 1.4 };
const EDGE_VOLUME = 0.3;

const screenPosition = { x: 0, y: 0 };

/**
 * Types of decorations that also stop shots: ambulances, fire engines, helicopters, train cars, fountains and statues.
 */
const SHOT_BLOCKING_KINDS: readonly number[] = [31, 51, 100, 101, 46, 47];

/** A decoration. Some decorations block the way, and some of these also stop shots. */
export class pre_dec extends BaseView {
  static readonly prefab: NodeSpec = {
    name: 'pre_dec',
    anchorY: 0,
    components: [component(WindSprite), component(PolygonCollider, { enabled: false })],
  };

  private readonly sprite = this.find('pre_dec', WindSprite);
  private readonly occlusionFade = new OcclusionFade();
  curId = '';
  curType = 0;
  curMapType: MapType = enums.mapType.gameOut;
  /** Whether the decoration stops shots. */
  isNeedStopBody = false;
  /** Whether the decoration hangs above all units. */
  isMaxZIndex = false;
  /** Bounds of the picture in world coordinates. The decoration is hidden while this area is off screen. */
  limitPos: Area | null = null;
  private animation: DecKind['animation'];
  /** Time of the next crackle of a fire. */
  private nextCrackle = 0;
  /** Original position of the object, and offset from there to the hook from which it hangs. */
  private readonly drawnAt = { x: 0, y: 0, hookX: 0, hookY: 0 };

  initInfo(type: number, id: string, mapType: MapType, placement: DecPiece): void {
    const { gameTool, mgr_table, mgr_body } = this.gd;
    this.curId = id;
    this.curType = type;
    this.curMapType = mapType;
    this.isNeedStopBody = gameTool.isNeedStopDec(type) || SHOT_BLOCKING_KINDS.includes(type);
    this.isMaxZIndex = gameTool.isMaxZIndexDec(type);
    if (this.isMaxZIndex) this.node.zIndex = TOP_Z_INDEX;
    gameTool.getImgByDec(type, this.sprite);

    const kind: DecKind = mgr_table.getT_editerConfig().allDecPolygon?.[type] ?? {};
    this.animation = kind.animation;
    this.sprite.isWaving = kind.animation === 'cloth';
    const { node, drawnAt } = this;
    const [hookX, hookY] = kind.hook ?? [0, 0];
    Object.assign(drawnAt, { x: node.x, y: node.y, hookX: hookX * node.scaleX, hookY });
    const walls = buildWalls(this.node, placement.arrPoint ? placement : kind);
    if (this.isNeedStopBody && walls.length) mgr_body.addBodyBox(id, walls, mapType);
    this.limitPos = boundsOf(this.node);
    this.on('onClearMapNode', this.onClearMapNode);
  }

  override update(dt: number): void {
    const { mgr_game } = this.gd;
    mgr_game.setGameOpacity(this.limitPos, this.node);
    if (mgr_game.isPause) return;
    this.occlusionFade.update(dt, this.node, this.limitPos, this.isMaxZIndex);
    if (!this.isMaxZIndex) mgr_game.setGameIndexInMainLand(this.node);
    if (this.animation && this.node.opacity) this.animate();
  }

  /** Moves leaves in the wind, swings a lantern, or makes a flame flicker. */
  private animate(): void {
    const { node, animation, drawnAt } = this;
    const { time } = director;
    if (animation === 'cloth') return;
    if (animation === 'hanging') {
      const { x, y, hookX, hookY } = drawnAt;
      const swing = 0.05 * Math.sin(time * 1.7 + x) + 0.03 * Math.sin(time * 2.9 + y);
      node.angle = (swing * 180) / Math.PI;
      // Rotates the object around its hook instead of its base.
      node.x = x + hookY * swing;
      node.y = y - hookX * swing;
      return;
    }
    if (animation === 'leaves') {
      node.angle = 0.8 * Math.sin(time * 0.9 + node.x * 0.01) + 0.4 * Math.sin(time * 2.3 + node.x);
      return;
    }
    const leap = 0.06 * Math.sin(time * 8.3 + node.x) + 0.05 * Math.sin(time * 13.7);
    node.scaleY = 1 + leap;
    node.scaleX = 1 - leap * 0.5;
    node.angle = 1.6 * Math.sin(time * 5.1);
    if (time >= this.nextCrackle) this.playCrackle();
  }

  /**
   * Plays the crackle of a fire. It is louder near the middle of the screen, and muted while a full-screen view is
   * open.
   */
  private playCrackle(): void {
    const { mgr_game } = this.gd;
    const { time } = director;
    this.nextCrackle =
      time + CRACKLE_INTERVAL.min + (CRACKLE_INTERVAL.max - CRACKLE_INTERVAL.min) * ((time * 7.77) % 1);
    const { curUiWindow } = mgr_game;
    if (curUiWindow !== uiWindowType.camp && curUiWindow < uiWindowType.outMap) return;
    const { x, y } = Camera.toScreen(this.node.worldX, this.node.worldY, screenPosition);
    const edgeRatio = Math.min(Math.hypot(x, y) / (viewport.height / 2), 1);
    mgr_game.playAudio(audioType.crackle, false, 1 - (1 - EDGE_VOLUME) * edgeRatio);
  }

  private onClearMapNode({ curInMap }: { curInMap: MapType }): void {
    if (curInMap === this.curMapType) this.delSelf();
  }

  delSelf(): void {
    const { node, gd } = this;
    if (this.isNeedStopBody) gd.mgr_body.delBodyBox(this.curId, this.curMapType);
    gd.mgr_event.targetOff(this);
    clearWalls(node);
    this.sprite.frame = null;
    this.sprite.isWaving = false;
    this.limitPos = null;
    this.occlusionFade.reset();
    node.anchorX = 0.5;
    node.anchorY = 0;
    node.scale = 1;
    node.angle = 0;
    node.zIndex = 0;
    node.opacity = 255;
    gd.mgr_pool.delDecToPool(node);
  }
}

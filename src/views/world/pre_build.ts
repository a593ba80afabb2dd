/*
 * Shows one building that comes from a pool and is used again for other slots. `initInfo` gives it
 * an identity, requests its picture and registers its walls; on the broken bridge, `setUpTower`
 * then adds health, aim points and a listener for hits. From there, events drive it: hits lower
 * the health until the run is lost, and `onClearMapNode` undoes the setup and hands the node back.
 * The node must have its position before `initInfo` runs, because the position and the aim points
 * are copied from it there.
 */
import type { Area } from '../../center/gameMgr/area';
import { enums, type MapType } from '../../configs';
import { component, PolygonCollider, ProgressBar, Sprite, type NodeSpec, type Point } from '../../engine';
import type { HurtInfo } from '../../libs/payloads';
import { bar, BAR_COLOR } from '../../ui';
import { BaseView } from '../host/baseView';
import { boundsOf, buildWalls, clearWalls } from './walls';
import { OcclusionFade } from './occlusionFade';

const { gameMode, mapType, numTipType } = enums;

/** Number of points on a tower that zombies can aim at, and the vertical distance between them in pixels. */
const AIM_POINTS = 6;
const AIM_STEP = 80;

/** A house in the street, or a tower at the broken bridge. Towers have health, and zombies attack them. */
export class pre_build extends BaseView {
  static readonly prefab: NodeSpec = {
    name: 'pre_build',
    anchorY: 0,
    components: [component(Sprite), component(PolygonCollider, { enabled: false })],
    children: [bar('pre_hp', { w: 120, h: 14, y: 250, scale: 1.3, color: BAR_COLOR.hp, active: false })],
  };

  private readonly sprite = this.find('pre_build', Sprite);
  private readonly pre_hp = this.find('pre_hp', ProgressBar);
  private readonly occlusionFade = new OcclusionFade();
  curType = 0;
  curId = '';
  curMapId = 0;
  /** Slot of the house on the map. */
  buildId = '';
  /** Bounds of the picture in world coordinates. The house is hidden while this area is off screen. */
  limitPos: Area | null = null;
  /** Position of the house. */
  circlePos: Point | null = null;
  /**
   * Health left and full health. Both stay 0 for a house, since only `setUpTower` fills them.
   */
  buildHp = 0;
  maxHp = 0;
  /** The points of a tower that zombies can aim at. */
  posList: Point[] = [];

  initInfo(kind: number, id: string, mapId: number, slot: string): void {
    const { gd, node } = this;
    this.curType = kind;
    this.curId = id;
    this.curMapId = mapId;
    this.buildId = slot;
    this.circlePos = { x: node.x, y: node.y };
    const template = gd.mgr_table.getT_editerConfig().allRoomPolygon?.[kind];
    if (template?.imgType) {
      gd.gameTool.getImgByBuild_cb(template.imgType, (frame) => {
        // The picture can arrive after the node went back to the pool or became another building.
        // The id captured at the request then no longer matches `curId`, and the late picture is
        // dropped.
        if (!frame || !this.valid || this.curId !== id) return;
        this.sprite.frame = frame;
        this.limitPos = boundsOf(node);
      });
    }
    // Only templates of type 1 get walls. For others the list is empty, so no body is registered,
    // and a tower is not entered in `allloadDefBulid`.
    const walls = template?.type === 1 ? buildWalls(node, template) : [];
    if (walls.length) gd.mgr_body.addBodyBox(id, walls, mapType.outMap);
    this.on('onClearMapNode', this.onClearMapNode);
    if (gd.mgr_game.gameModeType === gameMode.brokenBridge) this.setUpTower(walls);
  }

  private setUpTower(body: Point[]): void {
    const { gd, curId, node } = this;
    const { mgr_game } = gd;
    this.buildHp = this.maxHp = gd.getBridgeLevel()?.defHp ?? 1;
    // The points rise from the base of the tower: with a step of 80, they lie 0, 80, 160, 240, 320
    // and 400 above `node.y`.
    this.posList = Array.from({ length: AIM_POINTS }, (_, k) => ({ x: node.x, y: node.y + k * AIM_STEP }));
    this.pre_hp.node.active = true;
    this.pre_hp.progress = 1;
    if (body.length) mgr_game.allloadDefBulid.set(curId, { Id: curId, body, ts: this });
    // The id is part of the event name, so `curId` must be set before this.
    this.on(`onGameAtk${curId}`, this.onGameAtk);
    this.emit('onLoadBossHpInList', this.bossHpInfo);
  }

  private get bossHpInfo(): { curId: string; curType: number; curHp: number; maxHp: number } {
    return { curId: this.curId, curType: 0, curHp: this.buildHp, maxHp: this.maxHp };
  }

  /**
   * Rounds damage up and stops health at 0. With 10 health left, a hit of 12.3 shows -13 and
   * leaves 0. Later hits return at once, so the run is lost only once.
   */
  private onGameAtk({ atkNum, isCrit }: HurtInfo): void {
    if (this.buildHp <= 0) return;
    const { gd, node, curId } = this;
    const { mgr_game } = gd;
    const damage = Math.ceil(atkNum);
    this.buildHp = Math.max(this.buildHp - damage, 0);
    mgr_game.playAudio(enums.audioType.futou);
    this.pre_hp.progress = this.buildHp / this.maxHp;
    this.emit('onShowDamage', {
      pos: node.toWorld(0, node.height / 2),
      num: -damage,
      type: numTipType.damage,
      isCrit,
      isDodge: false,
      mapType: mgr_game.curMapType,
    });
    this.emit('onUpdateBossHp', this.bossHpInfo);
    if (this.buildHp) return;
    this.emit('onDelBossHpInList', curId);
    mgr_game.delAllLoadDefBuild(curId);
    mgr_game.loseRun();
  }

  override update(dt: number): void {
    const { mgr_game } = this.gd;
    mgr_game.setGameOpacity(this.limitPos, this.node);
    if (mgr_game.isPause) return;
    // Comes after `setGameOpacity`, because the fade skips a node whose opacity is 0 and otherwise
    // overwrites the opacity.
    this.occlusionFade.update(dt, this.node, this.limitPos);
    mgr_game.setGameIndexInMainLand(this.node);
  }

  private onClearMapNode({ curInMap }: { curInMap: MapType }): void {
    if (curInMap !== mapType.outMap) return;
    const { gd, node, curId } = this;
    this.emit('onDelBossHpInList', curId);
    // The body and the tower entry are removed by id, so this has to happen before `curId` is
    // emptied.
    gd.mgr_body.delBodyBox(curId, curInMap);
    gd.mgr_game.delAllLoadDefBuild(curId);
    // `initInfo` subscribes anew on each use, so old listeners must not stay on a pooled node.
    gd.mgr_event.targetOff(this);
    clearWalls(node);
    this.curId = '';
    this.sprite.frame = null;
    this.limitPos = this.circlePos = null;
    this.posList = [];
    this.occlusionFade.reset();
    this.buildHp = this.maxHp = 0;
    this.pre_hp.node.active = false;
    node.anchorX = 0.5;
    node.anchorY = 0;
    node.opacity = 255;
    node.zIndex = 0;
    gd.mgr_pool.delBuildToPool(node);
  }
}

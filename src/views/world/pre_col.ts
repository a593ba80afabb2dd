import { collectFinds } from '../../center/actions/sorties';
import type { Area } from '../../center/gameMgr/area';
import { mapTypeOf } from '../../center/gameMgr/visibility';
import { enums, type MapType } from '../../configs';
import { component, PolygonCollider, Sprite, stopTweens, tween } from '../../engine';
import type { Node, NodeSpec, Point } from '../../engine';
import { BaseView } from '../host/baseView';
import { boundsOf, buildWalls, clearWalls } from './walls';

const FULL_HEALTH = 100;
/** Opacity of the search button while the hero is too far away. */
const OUT_OF_REACH_OPACITY = 100;
/** Distance between the picture and the button. */
const BUTTON_OFFSET = 10;
/**
 * A container that is searched is squashed to `PRESSED_SCALE` of its height within `PRESS_TIME` seconds, and returns to
 * normal within `RELEASE_TIME`.
 */
const PRESSED_SCALE = 0.82;
const PRESS_TIME = 0.05;
const RELEASE_TIME = 0.14;
/** Seconds between the texts that show what was found. */
const LOOT_INTERVAL = 0.3;

/** A container that can be searched once. */
export class pre_col extends BaseView {
  static readonly prefab: NodeSpec = {
    name: 'pre_col',
    anchorY: 0,
    components: [component(Sprite), component(PolygonCollider, { enabled: false })],
  };

  private readonly sprite = this.find('pre_col', Sprite);
  curId = '';
  curType = 0;
  /** Key of the map that the container is on. */
  mapId = '';
  curMapType: MapType = enums.mapType.gameOut;
  /** Becomes 0 when the container is searched. */
  curHp = 0;
  /** Whether the container stops shots. */
  isNeedStopBody = false;
  btn_collect: Node | null = null;
  private isInReach = false;
  /** Bounds of the picture in world coordinates. The container is hidden while this area is off screen. */
  limitPos: Area | null = null;
  /** Position from which a pet searches the container. */
  searchPos: Point | null = null;

  initInfo(type: number, id: string, mapId: string, hp = FULL_HEALTH): void {
    const { gd, node } = this;
    this.curId = id;
    this.curType = type;
    this.mapId = mapId;
    this.curMapType = mapTypeOf(mapId) ?? enums.mapType.outMap;
    this.curHp = hp;
    const walls = buildWalls(node, gd.mgr_table.getT_editerConfig().allColPolygon?.[type] ?? {});
    this.isNeedStopBody = walls.length > 0 && gd.mgr_table.getT_colConfig()[type]?.isStop === 1;
    if (this.isNeedStopBody) gd.mgr_body.addBodyBox(id, walls, this.curMapType);
    this.on('onClearMapNode', this.onClearMapNode);
    if (hp) {
      gd.mgr_game.allloadCol.set(id, { Id: id, mapId, type, ts: this });
      this.on('onSendCollection', this.onSendCollection);
      this.on('onShowJiaoHuTip', this.onShowJiaoHuTip);
      this.on('onInResponseGuide', this.updateButton);
      this.on('onResponseGuideDone', this.updateButton);
      this.addButton();
    }
    this.show();
  }

  private addButton(): void {
    const button = this.gd.mgr_pool.createN_collectBtn();
    this.btn_collect = button;
    this.node.addChild(button);
    button.opacity = 0;
    this.bindBtn(button, this.btn_collect_cb, undefined, { noScale: true, silent: true });
  }

  private show(): void {
    const { curId, curHp } = this;
    this.gd.gameTool.getImgByCol_cb(this.curType, curHp > 0, (frame) => {
      if (!frame || !this.valid || this.curId !== curId || this.curHp !== curHp) return;
      const { node, btn_collect } = this;
      this.sprite.frame = frame;
      this.limitPos = boundsOf(node);
      this.searchPos = { x: node.x, y: node.y + node.height + BUTTON_OFFSET };
      if (!btn_collect) return;
      btn_collect.setPosition(0, node.height + BUTTON_OFFSET + btn_collect.height / 2);
      this.updateButton();
    });
  }

  /** Dims the button while the hero is too far away, except when the tutorial asks the player to search. */
  private updateButton(): void {
    const isAskedFor = this.gd.mgr_game.curResponseGuideIndex === enums.responseGuide.collect;
    if (this.btn_collect) this.btn_collect.opacity = this.isInReach || isAskedFor ? 255 : OUT_OF_REACH_OPACITY;
  }

  private onShowJiaoHuTip({ id, isShow }: { id: string; isShow: boolean }): void {
    if (id !== this.curId) return;
    this.isInReach = isShow;
    this.updateButton();
  }

  private onSendCollection(id: string): void {
    if (id === this.curId) this.search();
  }

  /**
   * Searches the container, but only if the hero is close enough. This way, players can't avoid the zombies that guard
   * it.
   */
  private btn_collect_cb(): void {
    if (!this.isInReach) this.showTip('走近一点才翻得到');
    else this.search();
  }

  private search(): void {
    if (!this.curHp) return;
    const { gd, curId, curType } = this;
    const { mgr_game } = gd;
    this.curHp = 0;
    this.show();
    const saved = mgr_game.allloadCol_room.get(this.mapId)?.get(curId);
    if (saved) saved.hp = 0;
    mgr_game.delColInAllloadCol(curId);
    mgr_game.playAudio(enums.audioType.shiqu);
    const { scaleY } = this.node;
    tween(this.node)
      .to(PRESS_TIME, { scaleY: scaleY * PRESSED_SCALE })
      .to(RELEASE_TIME, { scaleY })
      .start();

    const loot = collectFinds(gd, curType);
    const pos = this.node.toWorld(0, 0);
    const { curMapType } = this;
    loot.forEach(({ cType: type, cId: ID, cNum: num }, k) => {
      const showLoot = (): void => this.emit('onShowGetMaterial', { pos, type, ID, num, mapType: curMapType });
      if (k) this.scheduleOnce(showLoot, k * LOOT_INTERVAL);
      else showLoot();
    });
    this.removeButton();
  }

  private removeButton(): void {
    const { btn_collect: button, gd } = this;
    if (!button) return;
    this.btn_collect = null;
    this.clearBindBtn(button);
    button.opacity = 255;
    button.scale = 1;
    button.setPosition(0, 0);
    gd.mgr_pool.delCollectBtnToPool(button);
  }

  override update(): void {
    const { mgr_game } = this.gd;
    mgr_game.setGameOpacity(this.limitPos, this.node);
    if (mgr_game.isPause || !this.limitPos) return;
    mgr_game.setGameIndexInMainLand(this.node);
  }

  private onClearMapNode({ curInMap }: { curInMap: MapType }): void {
    if (curInMap !== this.curMapType) return;
    const { gd, node, curId } = this;
    if (this.isNeedStopBody) gd.mgr_body.delBodyBox(curId, curInMap);
    gd.mgr_event.targetOff(this);
    gd.mgr_game.delColInAllloadCol(curId);
    this.removeButton();
    clearWalls(node);
    this.curId = '';
    this.curHp = 0;
    this.isInReach = false;
    this.sprite.frame = null;
    this.limitPos = this.searchPos = null;
    stopTweens(node);
    node.anchorX = 0.5;
    node.anchorY = 0;
    node.scale = 1;
    node.opacity = 255;
    node.zIndex = 0;
    gd.mgr_pool.delColToPool(node);
  }
}

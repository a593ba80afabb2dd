import { unlockBuilding } from '../../../center/actions/camp';
import type { CampLayout } from '../../../../content/world/layout';
import type { Area } from '../../../center/gameMgr/area';
import { enums, type MapType, type UiWindowType } from '../../../configs';
import { component, PolygonCollider, Sprite, viewport, type NodeSpec, type Point } from '../../../engine';
import type { BusEvent } from '../../../libs/Emitter';
import { redDot } from '../../../ui';
import { BaseView } from '../../host/baseView';
import { showButtonBadge } from '../../hud/top/badges';
import { boundsOf, buildWalls } from '../walls';
import { OcclusionFade } from '../occlusionFade';

/** A building in the camp layout. */
export type CampPlot = CampLayout['allBuild'][string];

const { camp, campMonWave } = enums.uiWindowType;

/**
 * Base class of the camp's ten buildings. It handles the picture, the signboard, the walls and taps. The subclasses are
 * named after the numbers of the buildings. Before its unlock day, a building is grey and has no signboard.
 */
export abstract class CampBuilding extends BaseView {
  static readonly prefab: NodeSpec = {
    name: 'pre_campBuild',
    anchorY: 0,
    components: [component(Sprite), component(PolygonCollider, { enabled: false })],
    children: [
      {
        name: 'btn_click',
        active: false,
        opacity: 0,
        components: [component(Sprite)],
        children: [redDot({ x: 70, y: 20 })],
      },
    ],
  };

  protected readonly btn_click = this.find('btn_click');
  private readonly occlusionFade = new OcclusionFade();

  /** Name of the analytics event that is sent when the player opens the building. */
  protected readonly analyticsName: string = '';
  /** Distance between the roof and the signboard. */
  protected readonly signboardGap: number = 20;

  /** Key of the building's record in the save and of its walls, such as "campBuild_3". */
  curId = '';
  curType = 0;
  /** Type of the map that the building is on. */
  curMapId: MapType = enums.mapType.camp;
  level = 1;
  /** First day on which the building can be used. */
  unLockDay = 1;
  /** Whether the building was unlocked this morning and the player hasn't seen it yet. */
  private isNew = false;
  /** Bounds of the picture in world coordinates. The building is hidden while this area is off screen. */
  limitPos: Area | null = null;

  initInfo(key: string, plot: CampPlot, mapType: MapType): void {
    const { gd, node } = this;
    node.name = `pre_campBuild_${plot.type}`;
    this.curId = key;
    this.curType = plot.type;
    this.curMapId = mapType;
    this.unLockDay = this.row.unLockDay ?? 1;
    this.updateState();

    const walls = buildWalls(node, plot);
    if (walls.length) gd.mgr_body.addBodyBox(key, walls, mapType);
    this.onPlaced(walls);
    gd.gameTool.getImgByCampBuild(plot.type, this.pictureLevel, (frame) => {
      if (!frame || !this.valid) return;
      this.find(node.name, Sprite).frame = frame;
      this.btn_click.y = node.height + this.signboardGap;
      this.btn_click.opacity = 255;
      this.limitPos = boundsOf(node);
      this.onPictureLoaded();
    });
    this.find('btn_click', Sprite).frame = gd.uiRes.getCampBuildBtnImg(plot.type);
    this.bindBtn(node, this.onTap);
    this.bindBtn(this.btn_click, this.onTap);

    this.on('onSetUiWindow', this.onSetUiWindow);
    this.on('onUpdateDayTime', this.updateState);
    this.on('onClearMapNode', this.onClearMapNode);
  }

  /** Called after the building has been placed, before its picture is loaded. */
  protected onPlaced(_walls: readonly Point[]): void {}

  /** Called when the picture is loaded and the height of the building is known. */
  protected onPictureLoaded(): void {}

  protected get row(): { name: string; unLockDay?: number; hp?: number[]; work?: number[] } {
    return this.gd.mgr_table.getT_campBuildConfig()[this.curType];
  }

  /** Level that determines the picture. By default, all levels use the first picture. */
  protected get pictureLevel(): number {
    return 1;
  }

  protected get isLocked(): boolean {
    return this.gd.mgr_game.curDay < this.unLockDay;
  }

  protected get isAttacked(): boolean {
    return this.gd.mgr_game.curUiWindow === campMonWave;
  }

  /** Whether the building can be entered. */
  protected get isOpen(): boolean {
    return !this.isLocked && !this.isAttacked;
  }

  /**
   * Updates the signboard, and whether the building responds to taps. Creates the record in the save when the building
   * unlocks.
   */
  protected updateState(): void {
    const { gd, isLocked } = this;
    if (!isLocked) {
      if (!gd.netData.campBuilds[this.curId]) this.unlock();
      this.level = gd.netData.campBuilds[this.curId].level;
    }
    const { isAttacked } = this;
    this.btn_click.active = this.isOpen;
    this.setBtnCanClick(this.node, !isAttacked, isLocked);
  }

  private unlock(): void {
    unlockBuilding(this.gd, this.curId, this.curType);
    if (this.unLockDay <= 1) return;
    this.gd.mgr_game.passDayTipStr = `${this.row.name}已经解锁了!`;
    this.isNew = true;
  }

  /**
   * Moves the camera to a new building that is off screen. In the morning, the camera shows the centre of the camp, so
   * the player would otherwise have to search for the building.
   */
  private showIfNew(): void {
    const { x, y, height } = this.node;
    if (this.isNew && Math.abs(x) > viewport.width / 2) this.emit('onGameCameraPos', { x, y: y + height / 2 });
    this.isNew = false;
  }

  /** Shows a badge on the signboard while `isWaiting` returns true. This is checked now and after every `event`. */
  protected bindSignboardBadge(event: BusEvent, isWaiting: () => boolean): void {
    const show = (): void => showButtonBadge(this.btn_click, isWaiting());
    this.on(event, show);
    show();
  }

  private onSetUiWindow(type: UiWindowType): void {
    if (type === camp || type === campMonWave) this.updateState();
    if (type === camp) this.showIfNew();
  }

  override update(dt: number): void {
    const { mgr_game } = this.gd;
    mgr_game.setGameOpacity(this.limitPos, this.node);
    if (mgr_game.isPause) return;
    this.occlusionFade.update(dt, this.node, this.limitPos);
    mgr_game.setGameIndexInMainLand(this.node);
  }

  protected onTap(): void {
    if (this.isLocked) {
      this.showTip(`第${this.unLockDay}天解锁!`);
      return;
    }
    if (this.analyticsName) this.gd.ad.toStats(this.analyticsName);
    this.open();
  }

  /** Called on a tap if the building is unlocked. */
  protected abstract open(): void;

  private onClearMapNode({ curInMap }: { curInMap: MapType }): void {
    if (curInMap !== this.curMapId) return;
    this.gd.mgr_body.delBodyBox(this.curId, this.curMapId);
    this.node.destroy();
  }
}

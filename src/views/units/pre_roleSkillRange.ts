import { enums, type MapType } from '../../configs';
import { component, Sprite, type NodeSpec } from '../../engine';
import type { SkillAimInput } from '../../libs/payloads';
import { BaseView } from '../host/baseView';

const { mapType } = enums;

/** `WARNING_PICTURE` marks the bomb's target. The bomb falls from `HEIGHT` pixels above it. */
const WARNING_PICTURE = 4;
const HEIGHT = 300;

/** Shows the range and the target on the ground while the player aims a bomb. */
export class pre_roleSkillRange extends BaseView {
  static readonly prefab: NodeSpec = {
    name: 'pre_roleSkillRange',
    opacity: 0,
    components: [component(Sprite)],
    children: [{ name: 'n_curSkillRange', components: [component(Sprite)] }],
  };

  private readonly n_curSkillRange = this.find('n_curSkillRange');
  private isShow = false;
  /** Type of the map that this ring belongs to. Each map has its own ring. */
  private curMap: MapType = mapType.outMap;
  private radiusBig = 0;

  initShowMap(map: MapType): void {
    this.curMap = map;
    this.on('onShowRoleSkillRange', this.onShowRoleSkillRange);
    this.on('roleSkillRangeClear', this.clear);
    this.on('onClearMapNode', ({ curInMap }) => curInMap === mapType.outMap && this.clear());
    if (map === mapType.camp) this.on('onCampMonWaveEnd', this.clear);
  }

  override start(): void {
    const { mgr_game, gameTool } = this.gd;
    gameTool.getRoleSkillRangeUi_cb(mgr_game.roleSkillDt0, 1, (ring) => {
      if (!ring || !this.valid) return;
      this.getComponent(Sprite)!.frame = ring;
      this.radiusBig = this.node.width / 2;
    });
    gameTool.getWarnTipImg(WARNING_PICTURE, this.find('n_curSkillRange', Sprite));
  }

  override update(): void {
    if (this.isShow && !this.gd.mgr_game.isPause) this.follow();
  }

  private follow(): void {
    const { mgr_game } = this.gd;
    if (mgr_game.curMapType !== this.curMap) return;
    const at = mgr_game.isDuel() ? mgr_game.camarePos : mgr_game.playerTs?.node;
    if (at) this.node.setPosition(at.x, at.y);
  }

  /**
   * Called while the player aims. Moves the mark with the finger, and drops the bomb when the player lifts the finger.
   */
  private onShowRoleSkillRange({ ratio, rate, isShow, isFire }: SkillAimInput): void {
    const { node, n_curSkillRange: mark, radiusBig } = this;
    const { mgr_game } = this.gd;
    if (isFire && mgr_game.curMapType === this.curMap) {
      // The bomb is used up even if it hits nothing.
      mgr_game.setRoleUseSkillDt2(mgr_game.roleSkillDt2 - 1);
      const targetPos = { x: node.x + mark.x, y: node.y + mark.y };
      this.emit('onFireMAtkBomb', { targetPos, initPos: { x: targetPos.x, y: targetPos.y + HEIGHT } });
    }
    if (isShow && !this.isShow) this.follow();
    this.isShow = isShow;
    node.opacity = isShow ? 255 : 0;
    const radius = isShow ? radiusBig * Math.min(ratio, 1) : 0;
    mark.setPosition((rate?.x ?? 0) * radius, (rate?.y ?? 0) * radius);
  }

  private clear(): void {
    this.node.destroy();
  }
}

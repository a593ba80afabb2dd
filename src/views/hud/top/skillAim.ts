/*
 * Turns touches on one button into `onShowRoleSkillRange` events. While a finger is down, each
 * accepted touch sends the current aim, and the end of the touch sends one last event that says
 * whether to fire. Charges and the pause state are read from `mgr_game` each time, so nothing
 * about the drag is stored here.
 */
import { component, Label, Sprite, type FingerEvent, type NodeSpec, type Point } from '../../../engine';
import { image, label, type LayoutProps } from '../../../ui';
import { BaseView } from '../../host/baseView';
import { moveKnob } from './controls';

/**
 * The button for the hero's active skill. The player drags to aim and releases to fire. Releasing over the cross
 * cancels, and so does any interruption, such as a phone call, a pop-up or the end of the fight.
 */
export class SkillAim extends BaseView {
  private readonly lbl_charges = this.find('lbl_charges', Label);
  private readonly n_ring = this.find('n_ring');
  private readonly img_aim = this.find('img_aim');
  private readonly n_cancel = this.find('n_cancel');

  override onLoad(): void {
    this.node.on('touchstart', this.touchMove, this);
    this.node.on('touchmove', this.touchMove, this);
    this.node.on('touchend', this.touchEnd, this);
    this.node.on('touchcancel', this.touchEnd, this);
  }

  show(isShown: boolean): void {
    // The pictures and the charge count are refreshed only when the button goes from hidden to
    // shown; a repeated call with the same value does nothing.
    if (isShown === this.node.active) return;
    this.node.active = isShown;
    const { roleSkillDt0: skill } = this.gd.mgr_game;
    if (!isShown) return;
    this.hideAim();
    this.showCharges();
    if (!skill) return;
    this.gd.gameTool.getRoleSkillBtnUi(skill, this.getComponent(Sprite)!);
    this.gd.gameTool.getRoleSkillRangeUi(skill, 2, this.find('n_ring', Sprite));
  }

  private touchMove(event: FingerEvent): void {
    event.stop();
    const { roleSkillDt2: charges, isPause } = this.gd.mgr_game;
    if (charges <= 0 || isPause) return;
    const at = this.node.toLocal(event.x, event.y);
    this.n_ring.opacity = this.n_cancel.opacity = 255;
    const direction = moveKnob(at, this.n_ring, this.img_aim);
    // Distance from the button's centre in ring radii. The ring is 220 wide, so a finger at (33,
    // 44) is 55 away and gives 0.5. Outside the ring, the ratio exceeds 1.
    const ratio = Math.hypot(at.x, at.y) / (this.n_ring.width / 2);
    this.emit('onShowRoleSkillRange', { ratio, rate: direction, isShow: true, isFire: false });
  }

  private touchEnd(event: FingerEvent): void {
    event.stop();
    const { mgr_game } = this.gd;
    if (mgr_game.roleSkillDt2 <= 0) return;
    const isLetGo = !event.isInterrupted && this.node.live;
    const isFire = isLetGo && !this.isCancelled(this.node.toLocal(event.x, event.y));
    this.hideAim();
    // This event carries no aim, so a listener that needs one must keep it from the last drag
    // event.
    this.emit('onShowRoleSkillRange', { ratio: 0, rate: null, isShow: false, isFire });
    // Comes after the event, so that a charge spent by a listener during it is already counted.
    this.showCharges();
  }

  private showCharges(): void {
    const { mgr_game } = this.gd;
    const charges = mgr_game.roleSkillDt2;
    this.lbl_charges.text = `x${charges}`;
    // In a duel, the player has to drag, because a tap would hit the empty middle of the field.
    this.find('lbl_drag', Label).text = mgr_game.isDuel() && charges > 0 ? '拖动瞄准' : '';
  }

  /**
   * Takes a point in the button's own coordinates, like the cross's position. The cross is at
   * (-20, 190) with radius 48: (0, 220) is about 36 away and cancels, (-20, 240) is 50 away and
   * doesn't.
   */
  private isCancelled({ x, y }: Point): boolean {
    const { n_cancel } = this;
    return Math.hypot(x - n_cancel.x, y - n_cancel.y) <= n_cancel.height / 2;
  }

  private hideAim(): void {
    this.n_ring.opacity = this.n_cancel.opacity = 0;
    this.img_aim.setPosition(0, 0);
  }
}

/**
 * `layout` can override the size and `active`, but not the children or components, which are set
 * after it.
 */
export const skillAim = (layout: LayoutProps): NodeSpec =>
  image('btn_rSkill', 'img/roleSkillUi/img_roleSkill1', {
    w: 124,
    h: 124,
    active: false,
    ...layout,
    children: [
      label('lbl_charges', '', { style: 'outlined', x: 40, y: -42, zIndex: 1 }),
      label('lbl_drag', '', { style: 'outlined', y: -82, size: 24 }),
      image('n_ring', 'img/roleSkillUi/img_rSkillRange1_2', {
        w: 220,
        h: 220,
        opacity: 0,
        children: [image('img_aim', 'stick_knob', { w: 64, h: 64 })],
      }),
      image('n_cancel', 'close', { x: -20, y: 190, w: 96, h: 96, opacity: 0 }),
    ],
    components: [component(SkillAim)],
  });

import { component, Skeleton, type CompiledSkeleton, type NodeSpec } from '../../engine';
import { BLADE_SLOT, getAttachmentByWeaponId } from '../../libs/tool/nodes';
import { node, type LayoutProps } from '../../ui';
import { BaseView } from '../host/baseView';

/** Skins that have a "show" clip for screens. All others play the idle clip. */
const SKINS_WITH_SHOW_CLIP = [1007, 1010];

const LYING_ANGLE = 84;
const LYING_COLOR = 0x8b94a3;

/** Shows a hero's full figure on a screen, with the current skin and melee weapon. */
export class HeroFigure extends BaseView {
  private readonly body = this.getComponent(Skeleton)!;
  /** Row of the hero table or of the skin table; 0 for no figure. */
  private figureId = 0;
  /** Row of the weapon table; 0 for no weapon. */
  private blade = 0;

  /** Makes the hero lie motionless on the ground, or stand up again. */
  lay(isLying: boolean): void {
    this.body.paused = isLying;
    this.node.angle = isLying ? LYING_ANGLE : 0;
    this.node.color = isLying ? LYING_COLOR : 0xffffff;
  }

  showHero(uid: number): void {
    const { id, curUseSkin, weapon_melee } = this.gd.heroOf(uid);
    this.show(curUseSkin || id, this.gd.netData.weaponBag[weapon_melee]?.type);
  }

  show(figureId: number, blade = 0): void {
    if (figureId === this.figureId && blade === this.blade && this.body.data) return;
    this.figureId = figureId;
    this.blade = blade;
    this.body.data = null;
    if (figureId) this.gd.gameTool.getSpineByRole_cb(figureId, (figure) => this.showFigure(figureId, figure));
  }

  private showFigure(figureId: number, figure: CompiledSkeleton | null): void {
    // While the figure was loading, the screen may have closed or switched to another hero.
    if (!figure || !this.valid || this.figureId !== figureId) return;
    const { body, blade } = this;
    body.data = figure;
    body.play(SKINS_WITH_SHOW_CLIP.includes(figureId) ? 'show' : 'idle', true);
    if (!blade) return;
    this.gd.mgr_res.getSpineByCb(
      'role_x',
      (weapons) => {
        const isCurrent = this.valid && this.figureId === figureId && this.blade === blade;
        if (weapons && isCurrent) body.setSlot(BLADE_SLOT, getAttachmentByWeaponId(weapons, `meleeWeapon_${blade}`));
      },
      'role/',
    );
  }
}

/** The hero's feet are at (x, y). Usage: `this.find(name, HeroFigure).showHero(uid)`. */
export const heroFigure = (name: string, layout: LayoutProps = {}): NodeSpec =>
  node(name, { anchorY: 0, ...layout }, [], [component(Skeleton), component(HeroFigure)]);

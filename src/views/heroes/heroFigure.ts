import { component, Skeleton, type CompiledSkeleton, type NodeSpec } from '../../engine';
import { BLADE_SLOT, getAttachmentByWeaponId } from '../../libs/tool/nodes';
import { node, type LayoutProps } from '../../ui';
import { BaseView } from '../host/baseView';

/** Skins with a clip of their own for screens; everybody else idles. */
const SKINS_WITH_SHOW_CLIP = [1007, 1010];

const LYING_ANGLE = 84;
const LYING_COLOR = 0x8b94a3;

/** A hero in full, as he stands on a screen: in his skin, blade in hand. */
export class HeroFigure extends BaseView {
  private readonly body = this.getComponent(Skeleton)!;
  /** Row of the hero or of his skin; 0 for nobody. */
  private figureId = 0;
  /** Row of the weapon table; 0 for bare hands. */
  private blade = 0;

  /** Lets him lie still on his back, or stand. */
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
    // Another hero may be shown by now, or the screen closed.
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

/** His feet stand at (x, y): `this.find(name, HeroFigure).showHero(uid)`. */
export const heroFigure = (name: string, layout: LayoutProps = {}): NodeSpec =>
  node(name, { anchorY: 0, ...layout }, [], [component(Skeleton), component(HeroFigure)]);

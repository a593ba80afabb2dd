import { component, Node, Skeleton, Sprite, type NodeSpec } from '../../engine';
import { addSpineSkinEffect } from '../../libs/tool/nodes';
import { node, type LayoutProps } from '../../ui';
import { BaseView } from '../host/baseView';

/** Vertical offsets by pet. The robot (1) and the dragon (2) float, so their art has a different origin. */
const OFFSET_Y: Readonly<Record<number, number>> = { 1: 57, 2: 57, 5: -7 };
/** Scales by pet. The pigeon (5) is drawn smaller, because its wings make it wide. */
const SCALE: Readonly<Record<number, number>> = { 5: 0.85 };
/** Row of the dog in the pet table. The dog carries a gun on its back. */
const DOG_WITH_GUN = 3;

/** Shows the figure of a pet on a screen. */
export class PetFigure extends BaseView {
  private readonly body = this.find('sp_pet', Skeleton);
  /** Row of the pet table; 0 for no pet. */
  private pet = 0;

  show(pet: number): void {
    const { gd, body } = this;
    this.pet = pet;
    body.data = null;
    body.node.y = OFFSET_Y[pet] ?? 0;
    body.node.scale = SCALE[pet] ?? 1;
    body.node.destroyAllChildren();
    if (!pet) return;
    const isCurrent = (): boolean => this.valid && this.pet === pet;
    gd.gameTool.getSpineByPet_cb(pet, (figure) => {
      if (!figure || !isCurrent()) return;
      body.data = figure;
      body.play('idle', true);
      if (pet !== DOG_WITH_GUN) return;
      gd.gameTool.getPetHandImg2(pet, (picture) => {
        if (!picture || !isCurrent()) return;
        const gun = new Node('n_lrWeapon2');
        gun.addComponent(Sprite).frame = picture;
        addSpineSkinEffect(body.node, gun, 'pao');
      });
    });
  }
}

/** The pet stands at (x, y). Usage: `this.find(name, PetFigure).show(pet)`. */
export const petFigure = (name: string, layout: LayoutProps = {}): NodeSpec =>
  node(name, layout, [node('sp_pet', {}, [], [component(Skeleton)])], [component(PetFigure)]);

import { component, Node, Skeleton, Sprite, type NodeSpec } from '../../engine';
import { addSpineSkinEffect } from '../../libs/tool/nodes';
import { node, type LayoutProps } from '../../ui';
import { BaseView } from '../host/baseView';

/** By pet. Robot (1) and dragon (2) float: they are drawn around another point than those that stand. */
const OFFSET_Y: Readonly<Record<number, number>> = { 1: 57, 2: 57, 5: -7 };
/** Wings take more room. */
const SCALE: Readonly<Record<number, number>> = { 5: 0.85 };
/** The dog carries its gun on its back. */
const DOG_WITH_GUN = 3;

/** A pet as it stands on a screen. */
export class PetFigure extends BaseView {
  private readonly body = this.find('sp_pet', Skeleton);
  /** Row of the pet table; 0 for none. */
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

/** It stands at (x, y): `this.find(name, PetFigure).show(pet)`. */
export const petFigure = (name: string, layout: LayoutProps = {}): NodeSpec =>
  node(name, layout, [node('sp_pet', {}, [], [component(Skeleton)])], [component(PetFigure)]);

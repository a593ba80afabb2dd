import { Sprite } from '../../../engine';
import { CELL, image, node, sprite } from '../../../ui';
import { BaseView } from '../../host/baseView';

/** A cell for a hero that the player can choose in an offer. These heroes all have the highest quality. */
export class pre_roleHead2 extends BaseView {
  static readonly prefab = node(
    'pre_roleHead2',
    { w: CELL, h: CELL },
    [
      image('img_head', null, { y: 2 }),
      image('img_quaIcon', 'img/ui_roleHead/img_rwbiao_3', { x: -26, y: 42, scale: 0.7, zIndex: 1 }),
    ],
    [sprite('img/ui_roleHead/roleHead_3')],
  );

  /** Row of the hero table. Despite its name, this isn't a uid. */
  curRoleUId = 0;
  /** Index of the hero among the choices. */
  curIndex = 0;

  show(hero: number, index: number): void {
    this.curRoleUId = hero;
    this.curIndex = index;
    this.gd.gameTool.getRoleHeadImg(hero, this.find('img_head', Sprite));
  }
}

import type { EquipType } from '../../configs';
import { Sprite } from '../../engine';
import { PieceButton, pieceButton, type PieceMode } from './shared/pieceButton';

/** A piece of gear in lists and in the draw catalogue, which shows heroes on it, too. */
export class pre_equipInfoBtn extends PieceButton {
  static readonly prefab = pieceButton('pre_equipInfoBtn');

  show(kind: EquipType, key: number, mode: PieceMode): void {
    const { type, level } = this.gd.pieceOf(kind, key)!;
    this.fill(kind, key, type, level, mode);
  }

  /** A piece in the catalogue (`layer_atlas`), whether or not the player owns it. */
  initAtlasShow({ eType, eID }: { eType: EquipType; eID: number }, mode: PieceMode): void {
    this.fill(eType, 0, eID, 0, mode);
  }

  /** A hero's head in the catalogue. A tap on it does nothing. */
  initRoleAtlasShow(quality: number, hero: number): void {
    const { gameTool } = this.gd;
    gameTool.getRoleHeadImg(hero, this.find('img_icon', Sprite));
    gameTool.getRoleHeadBgImg(quality, this.find('img_frame', Sprite));
  }

  clearMySelf(): void {
    this.reset();
    this.gd.mgr_pool.delEquipInfoBtnToPool(this.node);
  }
}

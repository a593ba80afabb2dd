import type { EquipType } from '../../configs';
import { Sprite } from '../../engine';
import { PieceButton, pieceButton, type PieceMode } from './shared/pieceButton';

/** A cell for a piece of gear in lists and in the catalogue. The catalogue also uses it for heroes. */
export class pre_equipInfoBtn extends PieceButton {
  static readonly prefab = pieceButton('pre_equipInfoBtn');

  show(kind: EquipType, key: number, mode: PieceMode): void {
    const { type, level } = this.gd.pieceOf(kind, key)!;
    this.fill(kind, key, type, level, mode);
  }

  /** Shows a piece in the catalogue, whether or not the player owns it. */
  initAtlasShow({ eType, eID }: { eType: EquipType; eID: number }, mode: PieceMode): void {
    this.fill(eType, 0, eID, 0, mode);
  }

  /** Shows a hero's portrait in the catalogue. The cell doesn't respond to taps. */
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

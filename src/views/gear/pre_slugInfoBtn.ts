import { enums } from '../../configs';
import { PieceButton, pieceButton, type PieceMode } from './shared/pieceButton';

const { equipBtnType, equipType } = enums;

/** A cell for a chip in lists and in the catalogue. */
export class pre_slugInfoBtn extends PieceButton {
  static readonly prefab = pieceButton('pre_slugInfoBtn');

  /** `key` is the chip's key in the bag. In the catalogue, it is the row in the chip table. */
  show(key: number, mode: PieceMode): void {
    if (mode === equipBtnType.showIndex) this.fill(equipType.slug, 0, key, 0, mode);
    else this.fill(equipType.slug, key, this.gd.netData.slugsBag[key].type, 0, mode);
  }

  clearMySelf(): void {
    this.reset();
    this.gd.mgr_pool.delSlugInfoBtnToPool(this.node);
  }
}

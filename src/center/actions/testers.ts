import { enums } from '../../configs';
import type { GD } from '../GD';

/* What only testers have buttons for. */

export const giveCrystalTickets = (gd: GD): void => gd.addTopValue(10, enums.topValueType.crystalGachaPoint);

export function renewTurntableGift(gd: GD): void {
  gd.netData.turnTableInfo.freeGiftNum = 1;
  gd.sendNetData();
}

import { enums } from '../../configs';
import type { GD } from '../GD';

/*
 * Actions for testers only. Each has a button, except `renewTurntableGift`, which is called when a tester opens the
 * settings.
 */

export const giveCrystalTickets = (gd: GD): void => gd.addTopValue(10, enums.topValueType.crystalGachaPoint);
export const giveCrystal = (gd: GD): void => void gd.addCrystal(2);
export const jumpToDay = (gd: GD, day: number): void => gd.setPassDay(day);
/** Loads another player's save. */
export const loadSaveOf = (gd: GD, user: string, done: (isLoaded: boolean) => void): void =>
  gd.VKGetUserInfo(user, done);

export function renewTurntableGift(gd: GD): void {
  gd.netData.turnTableInfo.freeGiftNum = 1;
  gd.sendNetData();
}

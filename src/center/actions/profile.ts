import { enums } from '../../configs';
import type { GD } from '../GD';
import { gemsMissing, spend, failure, type ActionResult } from './result';

const { tipStr, topValueType: item } = enums;

/** A part of the profile that the player can choose: title, portrait or frame. */
interface ProfileChoice {
  isOwned(gd: GD, id: number): boolean;
  equipped(gd: GD): number;
  equip(gd: GD, id: number): ActionResult;
}

function profileChoice(
  isOwned: ProfileChoice['isOwned'],
  equipped: ProfileChoice['equipped'],
  setEquipped: (gd: GD, id: number) => void,
  alreadyEquippedTip: string,
  notOwnedTip: string,
): ProfileChoice {
  return {
    isOwned,
    equipped,
    equip(gd, id) {
      if (equipped(gd) === id) return failure(alreadyEquippedTip);
      if (!isOwned(gd, id)) return failure(notOwnedTip);
      setEquipped(gd, id);
      return { ok: true };
    },
  };
}

export const titleChoice = profileChoice(
  (gd, id) => id in gd.netData.roleTitleBag,
  (gd) => gd.netData.curUseRoleTitle,
  (gd, id) => gd.useRoleTitle(id),
  tipStr.roleTitleSame,
  tipStr.noRoleTitle,
);
export const portraitChoice = profileChoice(
  (gd, id) => gd.netData.playerHeadIdBag.includes(id),
  (gd) => gd.netData.playerHeadId,
  (gd, id) => gd.setPlayerHeadId(id),
  tipStr.playerHeadSame,
  tipStr.noPlayerHead,
);
export const frameChoice = profileChoice(
  (gd, id) => gd.netData.playerHeadFrameIdBag.includes(id),
  (gd) => gd.netData.playerHeadFrameId,
  (gd, id) => gd.setPlayerHeadFrameId(id),
  tipStr.playerHeadFrameSame,
  tipStr.noPlayerHeadFrame,
);

const MAX_NAME_LENGTH = 5;
const RENAME_PRICE = 200;

/** Price of a name change in gems. The first change is free. */
export const namePrice = ({ netData }: GD): number => (netData.setNameNum ? RENAME_PRICE : 0);

/** Renames the player if the service allows the name, even if the screen has been closed in the meantime. */
export function rename(gd: GD, name: string, done: (renamed: ActionResult) => void): void {
  const { length } = name.replace(/[\s\p{C}]/gu, '');
  if (gd.netData.gem < namePrice(gd)) done(failure(tipStr.gemNotEnough));
  else if (!length) done(failure(tipStr.noString));
  else if (length > MAX_NAME_LENGTH) done(failure(tipStr.limitStringFive));
  else {
    const { setNameNum } = gd.netData;
    const handleAnswer = (isAnswered: boolean, isAllowed?: boolean): void => {
      if (!isAnswered) done(failure(tipStr.networkError));
      else if (!isAllowed) done(failure(tipStr.errorNickName));
      // Another request has already completed the same name change.
      else if (gd.netData.setNameNum !== setNameNum) done(failure());
      else if (!spend(gd, [[item.gem, namePrice(gd)]])) done(gemsMissing);
      else {
        gd.setPlayerName(name);
        done({ ok: true });
      }
    };
    gd.VK_saveNickName(name, gd.withWaitTip(handleAnswer));
  }
}

/** Permanently hides the button for the players' chat group. */
export function hidePlayerGroupButton(gd: GD): void {
  gd.netData.isHidePlayerGroup = true;
  gd.emit('onUpDatePlayerGroupShow');
  gd.sendNetData();
}

export const markNewsRead = (gd: GD, notice: number): void => gd.addUpdateNoticeNum(notice);
/** Unlocks the titles that the player has earned. */
export const unlockTitles = (gd: GD): void => gd.unLockRoleTitle();
/** Deletes all of the player's progress. */
export const resetAccount = (gd: GD, done: () => void): void => gd.clearCacheDB(done);

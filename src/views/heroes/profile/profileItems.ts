import type { ActionResult } from '../../../center/actions/result';
import { titleChoice, portraitChoice, frameChoice } from '../../../center/actions/profile';
import type { GD } from '../../../center/GD';
import { Sprite, type Node } from '../../../engine';

interface ProfileRow {
  sortNum: number;
  unlockIntro: string;
  unlockType: number;
  unlockTarget: number;
}

/** Common interface of titles, portraits and frames. */
export interface ProfileItemKind {
  rows(gd: GD): Readonly<Record<number, ProfileRow>>;
  isOwned(gd: GD, id: number): boolean;
  equipped(gd: GD): number;
  equip(gd: GD, id: number): ActionResult;
  /** Progress towards unlocking the item, or null if every player has it. */
  progress(gd: GD, id: number): [reached: number, target: number] | null;
  /** Shows the item on a node that has the sprites of a portrait or a title. */
  showOn(gd: GD, node: Node, id: number): void;
}

const pictureOf = (node: Node, name: string): Sprite => node.findDeep(name)!.getComponent(Sprite)!;

export function showTitle(gd: GD, node: Node, id: number): void {
  const row = gd.mgr_table.getT_roleTitleConfig()[id];
  gd.gameTool.getRoleTitleImg(row?.imgId ?? 0, pictureOf(node, 'img_title'));
}
export function showPortrait(gd: GD, node: Node, portrait: number, frame: number): void {
  gd.gameTool.getPlayerHeadImg(portrait, pictureOf(node, 'img_head'));
  gd.gameTool.getPlayerHeadFrameImg(frame, pictureOf(node, 'img_frame'));
}

/** Progress of items without a numeric goal, such as awarded titles and portraits of heroes. */
const ownedProgress = (isOwned: boolean): [number, number] => [isOwned ? 1 : 0, 1];

const titles: ProfileItemKind = {
  rows: (gd) => gd.mgr_table.getT_roleTitleConfig(),
  ...titleChoice,
  progress(gd, id) {
    const { unlockType, unlockTarget } = this.rows(gd)[id];
    if (unlockType === 1) return [Math.min(gd.mgr_game.curDay, unlockTarget), unlockTarget];
    if (unlockType === 2) return [Math.min(gd.netData.roleTitleRecordDt.killNum, unlockTarget), unlockTarget];
    return unlockType ? ownedProgress(this.isOwned(gd, id)) : null;
  },
  showOn: showTitle,
};

const portraits: ProfileItemKind = {
  rows: (gd) => gd.mgr_table.getT_playerHeadConfig(),
  ...portraitChoice,
  progress(gd, id) {
    const { unlockType, unlockTarget } = this.rows(gd)[id];
    if (unlockType === 1) return ownedProgress(gd.gameTool.isHaveRoleInMyself(unlockTarget));
    if (unlockType === 2) return ownedProgress(gd.netData.roleSkinBag.includes(unlockTarget));
    return unlockType ? ownedProgress(gd.gameTool.isHavePetInMyself(unlockTarget)) : null;
  },
  showOn: (gd, node, id) => showPortrait(gd, node, id, gd.netData.playerHeadFrameId),
};

const frames: ProfileItemKind = {
  rows: (gd) => gd.mgr_table.getT_playerHeadFrameConfig(),
  ...frameChoice,
  progress(gd, id) {
    const { unlockType, unlockTarget } = this.rows(gd)[id];
    return unlockType ? ownedProgress(gd.gameTool.isHaveRoleInMyself(unlockTarget)) : null;
  },
  showOn: (gd, node, id) => showPortrait(gd, node, gd.netData.playerHeadId, id),
};

/** All kinds of profile items, in the order of their tabs. */
export const PROFILE_ITEM_KINDS = [titles, portraits, frames];

import { GEAR_KINDS } from '../../../src/center/gameTool/gearPieces';
import { MERGE_COUNT } from '../../../src/center/hub/gear';
import type { EquipType } from '../../../src/configs';
import type { Node } from '../../../src/engine';
import type { CommonGetDt } from '../../../src/libs/payloads';
import { pre_commonGet } from '../../../src/views/rewards/pre_commonGet';
import type { Play } from '../../../tests/harness';
import type { Hand } from './hand';
import type { PlayVariant } from './variants';

const CHOOSERS = ['layer_selectWeapon', 'layer_selectItem'];
/** The weapon in his hands comes before all else, then what keeps him alive; the other weapon is of little use. */
const WORTH = { inHand: 1, worn: 0.5, other: -2 };
const [MELEE, GUN] = GEAR_KINDS;

const cellsBelow = (node: Node): pre_commonGet[] => [
  ...(node.getComponent(pre_commonGet) ? [node.getComponent(pre_commonGet)!] : []),
  ...node.children.flatMap(cellsBelow),
];

/** How much better off he would be with a piece than with what he wears; 0 for all that isn't gear. */
export function gainOf({ gd: { gameTool } }: Play, variant: PlayVariant, { cType, cId }: CommonGetDt): number {
  const place = GEAR_KINDS.findIndex((kind) => kind === cType);
  if (place < 0) return 0;
  const kind = GEAR_KINDS[place];
  const equipped = gameTool.levelInfoOf(kind, gameTool.getGearKeys(0)[place]);
  const inHand = variant.meleeOnly ? MELEE : GUN;
  const use = kind === inHand ? WORTH.inHand : kind === MELEE || kind === GUN ? WORTH.other : WORTH.worn;
  return gameTool.getRewardInfo(cType, cId).quality - (equipped?.quality ?? 0) + use;
}

/** Three alike make something finer, so he prefers what he has lying about, all else being equal. */
const PER_COPY = 0.1;
const sparesLike = ({ gd: { gameTool } }: Play, { cType, cId }: CommonGetDt): number =>
  GEAR_KINDS.some((kind) => kind === cType)
    ? gameTool.getFreePieces(cType as EquipType).filter(({ type }) => type === cId).length % MERGE_COUNT
    : 0;

/** Of several rewards he takes what is furthest above the piece that he wears. Others are as good as they come. */
export async function choose(game: Play, hand: Hand, variant: PlayVariant, screen: Node): Promise<boolean> {
  if (!CHOOSERS.includes(screen.name)) return false;
  const { gameTool } = game.gd;
  const worthOf = ({ commonGetDt }: pre_commonGet): number =>
    gainOf(game, variant, commonGetDt!) + PER_COPY * sparesLike(game, commonGetDt!);
  const cells = cellsBelow(screen).filter(
    ({ commonGetDt, node }) => commonGetDt && !gameTool.isOwnedReward(commonGetDt) && hand.isFree(node),
  );
  const [best] = cells.sort((a, b) => worthOf(b) - worthOf(a));
  if (best && worthOf(best)) await hand.tap(best.node);
  return hand.tap(screen.findDeep('btn_yes'));
}

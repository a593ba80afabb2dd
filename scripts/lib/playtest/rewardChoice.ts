import { GEAR_KINDS } from '../../../src/center/gameTool/gearPieces';
import { MERGE_COUNT } from '../../../src/center/hub/gear';
import type { EquipType } from '../../../src/configs';
import type { Node } from '../../../src/engine';
import type { CommonGetDt } from '../../../src/libs/payloads';
import { pre_commonGet } from '../../../src/views/rewards/pre_commonGet';
import type { TestGame } from '../../../headless/harness';
import type { Hand } from './hand';
import type { PlayVariant } from './variants';

const CHOICE_SCREENS = ['layer_selectWeapon', 'layer_selectItem'];
/**
 * Bonus for a piece depending on its slot, in quality levels. It is highest for the type of weapon that the player
 * uses, and lowest for the other type.
 */
const SLOT_VALUE = { inHand: 1, worn: 0.5, other: -2 };
const [MELEE, GUN] = GEAR_KINDS;

const cellsBelow = (node: Node): pre_commonGet[] => [
  ...(node.getComponent(pre_commonGet) ? [node.getComponent(pre_commonGet)!] : []),
  ...node.children.flatMap(cellsBelow),
];

/**
 * Returns how many quality levels a piece is above the equipped one, plus its `SLOT_VALUE`. Returns 0 for anything
 * other than gear.
 */
export function qualityGain({ gd: { gameTool } }: TestGame, variant: PlayVariant, { cType, cId }: CommonGetDt): number {
  const place = GEAR_KINDS.findIndex((kind) => kind === cType);
  if (place < 0) return 0;
  const kind = GEAR_KINDS[place];
  const equipped = gameTool.levelInfoOf(kind, gameTool.getHeroGearKeys(0)[place]);
  const inHand = variant.meleeOnly ? MELEE : GUN;
  const slotValue =
    kind === inHand ? SLOT_VALUE.inHand : kind === MELEE || kind === GUN ? SLOT_VALUE.other : SLOT_VALUE.worn;
  return gameTool.getRewardInfo(cType, cId).quality - (equipped?.quality ?? 0) + slotValue;
}

/** Bonus for each copy that the player already has, because three identical pieces merge into a better one. */
const PER_COPY = 0.1;
const countCopies = ({ gd: { gameTool } }: TestGame, { cType, cId }: CommonGetDt): number =>
  GEAR_KINDS.some((kind) => kind === cType)
    ? gameTool.getUnwornPieces(cType as EquipType).filter(({ rowId }) => rowId === cId).length % MERGE_COUNT
    : 0;

/**
 * If the screen offers a choice of rewards, chooses the greatest upgrade and confirms. Returns false for all other
 * screens.
 */
export async function chooseReward(game: TestGame, hand: Hand, variant: PlayVariant, screen: Node): Promise<boolean> {
  if (!CHOICE_SCREENS.includes(screen.name)) return false;
  const { gameTool } = game.gd;
  const valueOf = ({ commonGetDt }: pre_commonGet): number =>
    qualityGain(game, variant, commonGetDt!) + PER_COPY * countCopies(game, commonGetDt!);
  const cells = cellsBelow(screen).filter(
    ({ commonGetDt, node }) => commonGetDt && !gameTool.isOwnedReward(commonGetDt) && hand.isTappable(node),
  );
  const [best] = cells.sort((a, b) => valueOf(b) - valueOf(a));
  if (best && valueOf(best)) await hand.tap(best.node);
  return hand.tap(screen.findDeep('btn_yes'));
}

import { ITEMS, type ItemName } from '../items';

const numbers = Object.fromEntries(Object.entries(ITEMS).map(([name, [id]]) => [name, id])) as {
  readonly [Name in ItemName]: (typeof ITEMS)[Name][0];
};

/** Types of things that players can own or receive. Never change the numbers, because saves and tables contain them. */
export const items = {
  /** Types of gear. The numbers are the same as in `commonType`. */
  equipType: {
    all: 0,
    meleeW: 1,
    lrW: 2,
    armor: 3,
    belt: 4,
    helmet: 5,
    ornament: 6,
    /** A chip. */
    slug: 10,
    prop: 16,
    propSP: 17,
  },

  /** Types of rewards. `SP` means shards, which have the same id as the complete item. */
  commonType: {
    meleeW: 1,
    lrW: 2,
    armor: 3,
    belt: 4,
    helmet: 5,
    ornament: 6,
    /** A resource or item, whose id is a `topValueType`. */
    item: 7,
    role: 8,
    roleSP: 9,
    slug: 10,
    roleSkin: 11,
    pet: 12,
    roleTitle: 13,
    zombCard: 14,
    zombCardSP: 15,
    prop: 16,
    propSP: 17,
    headFrame: 18,
    crystal: 19,
  },

  /**
   * Resources, items of which only the amount is stored, and boxes, which are opened as soon as the player receives
   * them. `random…` and `rSuiPian…` contain a random reward, `moneyBox…` contains gold, and `select…` lets the player
   * choose.
   */
  topValueType: { all: 0, ...numbers },

  /** The window that is currently open. */
  uiWindowType: {
    shop: 1,
    equip: 2,
    camp: 3,
    role: 4,
    map: 5,
    /** Used during a sortie in any mode. */
    outMap: 6,
    campMonWave: 7,
  },

  /**
   * The screen on which a gear, chip or prop cell is shown: the player's own gear, merging, the catalogue, the saved
   * loadouts, or a rival's profile.
   */
  equipBtnType: { showRoleEquip: 1, showHeCheng: 2, showIndex: 3, showBallet: 4, showPvP: 5 },

  /** The part of the gear screen that must be updated: everything, the bag, or the equipped pieces. */
  showEquipRoleType: { all: 1, equip: 2, role: 3 },

  /** A hero's current activity, shown on the portrait when the player chooses a hero. */
  roleHeadType: { normal: 1, follow: 2, work: 3, death: 4, defense: 5 },

  /** Centres of the 25 cells on the crystal board, row by row from top to bottom. */
  floorPointList: [133, 65, -3, -71, -139].map((y) => [-136, -68, 0, 68, 136].map((x) => [x, y] as const)),
} as const;

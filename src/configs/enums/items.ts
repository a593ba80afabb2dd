import { ITEMS, type ItemName } from '../items';

const numbers = Object.fromEntries(Object.entries(ITEMS).map(([name, [id]]) => [name, id])) as {
  readonly [Name in ItemName]: (typeof ITEMS)[Name][0];
};

/** What players own and receive. These numbers stand in saves and tables: none may ever change. */
export const items = {
  /** Gear slot or bag; the number is the one that `commonType` gives the same thing. */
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

  /** Kind of a reward. `SP` are shards: the id is that of the whole thing. */
  commonType: {
    meleeW: 1,
    lrW: 2,
    armor: 3,
    belt: 4,
    helmet: 5,
    ornament: 6,
    /** The id is a `topValueType`. */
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
   * Resources and items: everything that is owned as a number. Boxes are opened when they are received: `random…` and
   * `rSuiPian…` into something by chance, `moneyBox…` into gold, `select…` into a choice of one.
   */
  topValueType: { all: 0, ...numbers },

  /** The window that the game counts as current. */
  uiWindowType: {
    shop: 1,
    equip: 2,
    camp: 3,
    role: 4,
    map: 5,
    /** Out on a sortie, in every mode. */
    outMap: 6,
    campMonWave: 7,
  },

  /**
   * Where a gear, chip or prop cell stands, in this order: on the player's own screens, in merging, in the catalogue, in
   * the list of loadouts, on a rival's page.
   */
  equipBtnType: { showRoleEquip: 1, showHeCheng: 2, showIndex: 3, showBallet: 4, showPvP: 5 },

  /** What the gear screen refreshes: everything, the bag, or what the hero wears. */
  showEquipRoleType: { all: 1, equip: 2, role: 3 },

  /** What a hero is doing. The pickers show it as a badge on his head. */
  roleHeadType: { normal: 1, follow: 2, work: 3, death: 4, defense: 5 },

  /** Centres of the 25 cells of the crystal board, row by row from the top. */
  floorPointList: [133, 65, -3, -71, -139].map((y) => [-136, -68, 0, 68, 136].map((x) => [x, y] as const)),
} as const;

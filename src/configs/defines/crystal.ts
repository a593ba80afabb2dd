/** The crystal board: 5 x 5 cells; a crystal covers some places of its own 3 x 3 grid, numbered 1 to 9. */
export const crystal = {
  /** Size of a cell. */
  crystalCentrlPointx: 68,
  crystalCentrlPointy: 68,
  /** Offset of each place, in cells. */
  floorPointList: [-0.5, 0.5, 1.5].flatMap((y) => [1.5, 0.5, -0.5].map((x) => [x, y])),
  /** The empty board. */
  floorPointList2: Array.from({ length: 5 }, () => [0, 0, 0, 0, 0]),
  /** Places to which a random shape may grow: 9 can only be its first, and there is no 0. */
  floorPointList3: [0, 1, 2, 3, 4, 5, 6, 7, 8],
  /** Shapes of a crystal of quality 5 (two cells) and 4 (three cells). */
  crystalPostionList2: [
    [5, 8],
    [5, 6],
  ],
  crystalPostionList3: [
    [2, 5, 8],
    [4, 5, 6],
    [2, 4, 5],
    [2, 5, 6],
    [4, 5, 8],
    [5, 6, 8],
  ],
  /** Levels of a full board from which it also changes final damage, tier by tier. */
  crystalLevel1: 100,
  crystalLevel2: 120,
  crystalLevel3: 142,
};

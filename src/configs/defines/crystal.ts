/**
 * Crystal settings. The board has 5 × 5 cells. Each crystal covers some cells of its own 3 × 3 grid, which are numbered
 * from 1 to 9.
 */
export const crystal = {
  /** Size of a cell in design units. */
  crystalCentrlPointx: 68,
  crystalCentrlPointy: 68,
  /** Position of each cell of the 3 × 3 grid, measured in cells. */
  floorPointList: [-0.5, 0.5, 1.5].flatMap((y) => [1.5, 0.5, -0.5].map((x) => [x, y])),
  /** An empty board. */
  floorPointList2: Array.from({ length: 5 }, () => [0, 0, 0, 0, 0]),
  /**
   * Cells that can be added to a random shape. Cell 9 is missing, so it can only be the first cell of a shape. The 0
   * has no effect, because cells are numbered from 1.
   */
  floorPointList3: [0, 1, 2, 3, 4, 5, 6, 7, 8],
  /** Shapes of crystals. Those of quality 5 cover two cells, and those of quality 4 cover three. */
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
  /**
   * A full board that reaches the first of these levels also increases final damage and damage reduction. The second
   * and third levels make this bonus larger.
   */
  crystalLevel1: 100,
  crystalLevel2: 120,
  crystalLevel3: 142,
};

/** Single pieces that offers of this slice name. An id changes here and nowhere else. */

/** Bosses of the score ladder, one for each tier. */
export const LADDER_BOSS = [169, 169, 169, 169, 169, 169, 169] as const;

/** Titles that ladders and the points shop hand out. */
export const TITLE = { ladderFirst: 1 } as const;

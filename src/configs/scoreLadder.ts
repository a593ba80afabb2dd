/** Points on the score ladder for each second that is left when everybody is down; the tier's own factor comes on top. */
export const pointsPerSecondLeft = (tier: number): number => (tier <= 4 ? 2 : 8);

/** Points for each second that is left when all zombies are dead, before they are multiplied by the tier's factor. */
export const pointsPerSecondLeft = (tier: number): number => (tier <= 4 ? 2 : 8);

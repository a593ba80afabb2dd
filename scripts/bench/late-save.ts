import { GD } from '../../src/center/GD';
import { newHero } from '../../src/center/record';

/**
 * Writes a large late-game save several times, each time in steps. Returns the size of the save, and the duration of
 * the longest step in milliseconds.
 */
export async function writeLateSave(): Promise<{ cost: number; size: number }> {
  const gd = GD.instance;
  const { netData } = gd;
  const fill = <T>(count: number, make: (n: number) => T): Record<string, T> =>
    Object.fromEntries(Array.from({ length: count }, (_, n) => [n + 1, make(n + 1)]));

  netData.friendInfo = fill(40, (n) => newHero(n, 100, 54321.5, 3));
  // All crystals are equipped, up to eight per hero.
  netData.crystalDt = fill(130, (id) => ({
    quality: 4,
    id,
    isEquip: true,
    crystalDt: [0, 1, 2].map((cell) => ({ id: cell, attribute: 3, x: 0.5, y: -0.5 })),
  }));
  Object.values(netData.crystalDt).forEach((crystal, i) => {
    netData.friendInfo[Math.floor(i / 8) + 1].crystalBag.equipCrystal.push(crystal);
  });
  const piece = (id: number) => ({ id, type: 42, level: 180 });
  for (const bag of ['weaponBag', 'armorBag', 'beltBag', 'helmetBag', 'ornamentsBag', 'slugsBag'] as const) {
    netData[bag] = fill(50, piece);
  }
  netData.zombCardBag = fill(60, () => ({ level: 9 }));

  const times: number[] = [];
  let size = 0;
  for (let i = 0; i < 41; i++) {
    let longest = 0;
    gd.writeInSteps((save) => (size = save.length));
    while (gd.saving) {
      const from = performance.now();
      gd.writeNextStep();
      longest = Math.max(longest, performance.now() - from);
      await new Promise((done) => setTimeout(done, 5));
    }
    times.push(longest);
  }
  // Return the first quartile, because other programs may have slowed down some of the runs.
  return { cost: times.sort((a, b) => a - b)[10], size };
}

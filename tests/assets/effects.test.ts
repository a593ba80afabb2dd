/*
 * Compiles the effect skeletons once and checks how they move, without rendering them. Loops are
 * tested by posing a skeleton at both ends of its clip and comparing the slots, and other clips by
 * their duration. The rain is checked from the path data of its SVG tile instead.
 */
import { expect, test } from 'vitest';
import { nameOf, skeletonData } from '../../art/build/skeletons';
import { skeletons } from '../../art/effects';
import { toSvg, type Picture } from '../../art/source';
import { compileSkeleton, Pose } from '../../src/engine/skeleton/pose';

const effects = new Map(skeletons.map((s) => [nameOf(s.path), compileSkeleton(skeletonData(s, () => ''))]));
const length = (name: string, clip = 'animation'): number => effects.get(name)?.clips.get(clip)?.duration ?? 0;

test('looped effects repeat without a visible jump', () => {
  const areas = [1, 2, 4, 5, 6, 7, 8, 11, 13, 15, 19].map((n) => `skillEffect_${n}`);
  const lights = [2, 3, 4, 5, 6, 7].map((n) => `hdlight_${n}`);
  const jumps: string[] = [];
  // Rain isn't tested here: its tiles deliberately jump by their own height.
  for (const name of [
    ...areas,
    ...lights,
    'tianqi_2',
    'tianqi_3',
    'tianqi_4',
    'hudun',
    'kbtx',
    'kbtxLight',
    'shield',
    'xuanyun',
  ]) {
    const skeleton = effects.get(name)!;
    const clip = skeleton.clips.get('animation')!;
    const [start, end] = [new Pose(skeleton), new Pose(skeleton)];
    start.set(clip, 0);
    end.set(clip, clip.duration);
    // Position, size and opacity. Rotation is ignored, because rays look the same after a partial turn.
    const visibleState = (pose: Pose, i: number): number[] => {
      // Each bone has six numbers: a 2 by 2 matrix, then its position. The square root of the
      // determinant gives the scale, which rotation doesn't change.
      const [a, b, c, d, x, y] = pose.boneMatrices.subarray(skeleton.source.slots[i].bone * 6);
      const size = Math.sqrt(Math.abs(a * d - b * c));
      // A slot too small or too faint to see counts as all zeros, so it may move freely while
      // hidden. The factor 40 puts scale and opacity on the same footing as position: a drop in
      // opacity from 1 to 0.97 counts as 1.2 and is reported.
      return size < 0.02 || pose.alpha[i] < 0.02 ? [0, 0, 0, 0] : [x, y, size * 40, pose.alpha[i] * 40];
    };
    skeleton.source.slots.forEach((slot, i) => {
      const after = visibleState(end, i);
      const maxDifference = Math.max(...visibleState(start, i).map((v, k) => Math.abs(v - after[k])));
      if (maxDifference > 1) jumps.push(`${name} ${slot.name}: ${maxDifference.toFixed(1)}`);
    });
  }
  expect(jumps).toEqual([]);
});

test('clips last as long as the code that plays them expects', () => {
  expect(length('labResearch')).toBe(7);
  expect(length('luckyBag', 'open')).toBeLessThanOrEqual(1.8);
  for (const clip of ['open', 'open2']) expect(length('luckyPot', clip)).toBeLessThanOrEqual(1);
  // These words disappear after one cycle, so the cycle must be long enough to read them.
  for (const name of ['warning', 'boss', 'warningAtk', 'kaikouchuxian']) expect(length(name)).toBeGreaterThan(1.8);
});

test('a raindrop that leaves its tile re-enters at the opposite edge', () => {
  const rain = skeletons.find(({ path }) => path.endsWith('tianqi_1'))!;
  const { w, h, svg } = Object.values(rain.parts)[0].rain.picture as Picture;
  // Each streak becomes [x, y, dx, dy]: its start point and the relative line drawn from there.
  const streaks = [...toSvg(svg).matchAll(/M(\S+) (\S+)l(\S+) ([\d.]+)/g)].map((m) => m.slice(1).map(Number));
  const isAt = (x: number, y: number): boolean =>
    streaks.some(([x2, y2]) => Math.abs(x - x2) < 0.2 && Math.abs(y - y2) < 0.2);
  const leaving = streaks.filter(([x, y, dx]) => x > 0 && x + dx < 0 && y > 0);
  const falling = streaks.filter(([x, y, , dy]) => x > 0 && x < w && y < h && y + dy > h);
  // Without a streak crossing each edge, the two checks below would pass on empty lists.
  expect(Math.min(leaving.length, falling.length)).toBeGreaterThan(0);
  // In a tile 100 wide, a streak from x = 3 with dx = -8 ends at -5, so a twin must start at 103
  // to draw the part that was cut off. At the bottom edge the twin starts one tile height higher.
  expect(leaving.filter(([x, y]) => !isAt(x + w, y))).toEqual([]);
  expect(falling.filter(([x, y]) => !isAt(x, y - h))).toEqual([]);
});

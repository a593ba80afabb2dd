/*
 * Builds small sets of pictures and skeletons through the real art pipeline and inspects the
 * resulting index, page files and fault messages. The build helper passes its input to buildArt
 * and returns the async bundle along with the render count and collected faults. Builds share a
 * temporary folder as their cache, which is deleted at the end, so a later build can reuse what an
 * earlier one rendered. One test calls writeFolder directly to see which old files it deletes.
 */
import { mkdtempSync, readdirSync, rmSync, utimesSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import sharp from 'sharp';
import { afterAll, expect, test } from 'vitest';
import { buildArt } from '../../art/build/bundles';
import { Cache } from '../../art/build/cache';
import { writeFolder } from '../../art/build/output';
import type { Picture, SkeletonSource } from '../../art/source';
import type { SkeletonData } from '../../src/engine/skeleton/data';

const dir = mkdtempSync(join(tmpdir(), 'art-'));
afterAll(() => rmSync(dir, { recursive: true }));

/**
 * The only visible shape is a 20 by 20 square at (10, 5) in a 40 by 30 box, so trimming has a
 * transparent margin to remove. The gradient id is the picture's own path, which makes two
 * pictures differ in source even when they look the same.
 */
const testPicture = (path: string, color: string, more: Partial<Picture> = {}): Picture => ({
  path,
  bundle: 'async',
  w: 40,
  h: 30,
  atlas: 'test',
  svg: `<defs><linearGradient id="${path}"><stop stop-color="${color}"/></linearGradient></defs>
    <rect x="10" y="5" width="20" height="20" fill="url(#${path})"/>`,
  ...more,
});
/**
 * Parts are filed under the given slot, but the skeleton's only slot stays "body" and shows the
 * first part. Passing another slot name therefore makes a deliberately broken skeleton.
 */
const figure = (name: string, parts: Record<string, Picture>, slot = 'body'): SkeletonSource => ({
  path: `spine/test/${name}`,
  bundle: 'async',
  width: 10,
  height: 10,
  bones: [{ name: 'root', parent: -1 }],
  slots: [{ name: 'body', bone: 0, attachment: Object.keys(parts)[0] }],
  parts: { [slot]: Object.fromEntries(Object.entries(parts).map(([key, picture]) => [key, { picture }])) },
  clips: {},
});
/**
 * Faults are collected instead of thrown, so a test can compare the whole list. Each call makes a
 * new Cache on the same folder, so reuse between builds has to go through the disk.
 */
async function build(pictures: Picture[], skeletons: SkeletonSource[] = []) {
  const faults: string[] = [];
  const { bundles, rendered } = await buildArt({ pictures, skeletons }, new Cache(dir), (text) => faults.push(text));
  return { ...bundles.async, rendered, faults };
}

test('a picture is packed in the right colours and trimmed to its visible part', async () => {
  const red = testPicture('img/a/red', '#ff0000');
  const green = testPicture('img/a/green', '#00ff00', { density: 1, slice: [4, 4, 4, 4] });
  const { index, files, faults } = await build([red, green]);
  expect(faults).toEqual([]);
  const [page, x, y, w, h, density, trim] = index.frames['img/a/red'];
  // At density 2 the 20 by 20 square becomes 40 by 40 pixels. The trim holds its offset, (10, 5)
  // doubled to (20, 10), followed by the full picture size, 80 by 60.
  expect([w, h, density, trim]).toEqual([40, 40, 2, [20, 10, 80, 60]]);
  // The sliced picture keeps its transparent margin: its frame is the full 40 by 30 at density 1,
  // with offset 0.
  expect(index.frames['img/a/green'].slice(3)).toEqual([40, 30, 1, [0, 0, 40, 30], [4, 4, 4, 4]]);
  // Samples the middle of the 40 by 40 frame, well away from its edges and from neighbouring
  // pictures.
  const pixel = await sharp(files.get(index.pages[page]) as Buffer)
    .extract({ left: x + 20, top: y + 20, width: 1, height: 1 })
    .raw()
    .toBuffer();
  expect(pixel[0]).toBeGreaterThan(240);
  expect(pixel[1]).toBeLessThan(15);
});

test('a new build keeps the files of the previous one for a while, even if they are old', () => {
  const folder = join(dir, 'out');
  const write = (...pages: string[]): string[] => {
    const files = new Map(pages.flatMap((name) => [name, `low-res-${name}`]).map((name) => [name, name]));
    writeFolder(folder, files, { name: 'index.json', text: JSON.stringify(pages) });
    return readdirSync(folder).filter((name) => name.includes('old'));
  };
  // Sets the files' times to 1970, so that they look far older than any retention period.
  const age = (names: string[]): void => names.forEach((name) => utimesSync(join(folder, name), 0, 0));
  age(write('old.webp'));
  const kept = write('new.webp');
  expect(kept).toEqual(['low-res-old.webp', 'old.webp']);
  // The old files are now two builds behind and still survive, so their original 1970 time can't
  // be what decides. Only after they are aged again, below, does the next write delete them.
  expect(write('newer.webp')).toEqual(kept);
  age(kept);
  expect(write('newer.webp')).toEqual([]);
});

test("pixels outside a picture's box are kept only if the picture allows overflow", async () => {
  const svg = '<rect x="-5" y="10" width="50" height="30" fill="#123456"/>';
  // The rectangle spans x from -5 to 45 and y from 10 to 40. Clipped to the box, 40 by 20 units
  // remain, or 80 by 40 pixels. With overflow all 50 by 30 units remain, or 100 by 60 pixels, and
  // the offset becomes -10.
  const pictures = [false, true].map((overflow) => testPicture(`img/a/wide_${overflow}`, '', { svg, overflow }));
  const { index } = await build(pictures);
  expect(index.frames['img/a/wide_false'].slice(3)).toEqual([80, 40, 2, [0, 20, 80, 60]]);
  expect(index.frames['img/a/wide_true'].slice(3)).toEqual([100, 60, 2, [-10, 20, 80, 60]]);
});

test('a second build renders only pictures that have changed', async () => {
  const pictures = ['#101010', '#202020', '#303030'].map((color, i) => testPicture(`img/b/grey_${i}`, color));
  const first = await build(pictures);
  expect(first.rendered).toBe(3);
  const second = await build(pictures);
  expect(second.rendered).toBe(0);
  expect([...second.files.keys()]).toEqual([...first.files.keys()]);
  const third = await build([...pictures.slice(0, 2), testPicture('img/b/grey_2', '#404040')]);
  expect(third.rendered).toBe(1);
  // A page with different content must get a different file name.
  expect(third.index.pages).not.toEqual(first.index.pages);
});

test('identical parts of skeletons are stored once', async () => {
  // The blue parts differ in path and gradient id but not in pixels, so comparing their raw SVG
  // text wouldn't reveal the duplicate. The second skeleton must then refer to the first one's
  // frame.
  const part = (path: string): Picture => testPicture(`spine/test/${path}`, '#0000ff');
  const { index, files, faults } = await build(
    [],
    [
      figure('one', { a: part('one/a') }),
      figure('two', { a: part('two/a'), b: testPicture('spine/test/two/b', '#00ffff') }),
    ],
  );
  expect(faults).toEqual([]);
  expect(Object.keys(index.frames)).toEqual(['spine/test/one/a', 'spine/test/two/b']);
  const sharedSkeletons = JSON.parse(files.get(index.json.skeletons) as string) as Record<string, SkeletonData>;
  const two = sharedSkeletons['spine/test/two'];
  expect(two.attachments.body.a).toEqual({ frame: 'spine/test/one/a', width: 40, height: 30 });
});

test('duplicate names and unplayable skeletons are rejected', async () => {
  // Names are compared by the last part of the path, even across bundles. Filing part "a" under
  // "head" causes two faults: "body" lacks the part it shows, and "head" isn't a slot.
  const { faults } = await build(
    [testPicture('img/a/same', '#111111'), testPicture('img/b/same', '#222222', { bundle: 'resRemote' })],
    [
      figure('wrong', { a: testPicture('spine/test/wrong/a', '#333333') }, 'head'),
      { ...figure('same', {}), path: 'spine/x/wrong' },
    ],
  );
  expect(faults).toEqual([
    'pictures img/a/same and img/b/same have the same name',
    'skeletons spine/test/wrong and spine/x/wrong have the same name',
    'spine/test/wrong: slot body has no part "a"',
    'spine/test/wrong: parts for slot "head", which does not exist',
  ]);
});

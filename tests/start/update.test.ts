/*
 * Runs HotUpdate against an in-memory server and cache, and checks when an update is offered,
 * installed, rejected or ignored. The files map holds both the page's own manifest and the
 * operator's published files, and the replaced fetch answers from it. A test usually fills it with
 * offer, then calls checkUpdate and after that hotUpdate, while mocked callbacks record the
 * outcome. The shared source puts installed files in front of a single page file, so the content
 * it returns tells which version is in effect.
 */
import { zipSync } from 'fflate';
import { md5 } from 'js-md5';
import { mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { beforeEach, describe, expect, it, vi, type Mock } from 'vitest';
import { describeUpdate, writeManifest } from '../../scripts/lib/manifest';
import { env, NotFound, memorySource, memoryStore } from '../../src/engine';
import { compareVersions, HotUpdate, type HotOptions, type Manifest } from '../../src/hotupdate/HotUpdate';
import { updateFolders, updatedSource, type FolderStore } from '../../src/hotupdate/store';

// Parts compare as numbers, so 9 is below 10. The comparison isn't symmetric: an extra part makes
// the remote version higher (1.2 against 1.2.0 gives -1), but an extra local part gives 0.
it.each([
  ['1.0.9', '1.0.10', -1],
  ['1.10', '1.9', 1],
  ['1.2', '1.2.0', -1],
  ['1.2.0', '1.2', 0],
  ['2.0', '2.0', 0],
])('comparing version %s with %s returns %i', (local, remote, sign) => {
  expect(Math.sign(compareVersions(local, remote))).toBe(sign);
});

const bytes = (text: string): Uint8Array => new TextEncoder().encode(text);
/**
 * The fields of more come last, so they can replace the computed hash or size as well as add new
 * ones.
 */
const manifestEntry = (file: Uint8Array, more = {}) => ({ md5: md5(file), size: file.length, ...more });

describe('an update', () => {
  let files: Map<string, Uint8Array>;
  let callbacks: { [Event in keyof HotOptions]: Mock<HotOptions[Event]> };
  let update: HotUpdate;
  // The page itself has just this one file, so any other path that can be read must come from an
  // update.
  const source = updatedSource(memorySource({ 'async/index.json': { page: 'old' } }));

  /** Publishes an update with the given files on the operator's server. */
  function offer(
    assets: Record<string, Uint8Array>,
    change: Partial<Manifest['assets'][string]> = {},
    version = '1.0.1',
  ): void {
    const urls = { packageUrl: 'far/', remoteManifestUrl: 'far/manifest', remoteVersionUrl: 'far/version' };
    const put = (name: string, json: object): void => void files.set(name, bytes(JSON.stringify(json)));
    // The page stays at 1.0.0 in every offer. It lists async/same with the same bytes as the
    // update does, so that file never counts as changed.
    put('own', { ...urls, version: '1.0.0', assets: { 'async/same': manifestEntry(bytes('same')) } });
    put('far/version', { version });
    // The given change applies to every entry, and paths ending in .zip are also marked as
    // compressed.
    const entries = Object.entries({ ...assets, 'async/same': bytes('same') }).map(([path, file]) => {
      files.set(`far/${path}`, file);
      return [path, manifestEntry(file, { ...change, ...(path.endsWith('.zip') && { compressed: true }) })];
    });
    put('far/manifest', { ...urls, version, assets: Object.fromEntries(entries), searchPaths: ['extra'] });
  }

  beforeEach(() => {
    // Removes globals that an earlier test replaced, such as buildId or navigator, before the
    // cache is stubbed again.
    vi.unstubAllGlobals();
    files = new Map();
    const folders = new Map<string, Map<string, Response>>();
    vi.stubGlobal('caches', {
      open: async (name) => {
        // A folder is created at its first opening and kept, so later calls with the same name see
        // the files stored before.
        const folder = folders.get(name) ?? new Map<string, Response>();
        folders.set(name, folder);
        return {
          // A response body can be read only once, so each match hands out a clone and keeps the
          // stored one readable.
          match: async (url) => folder.get(url)?.clone(),
          put: async (url, file) => void folder.set(url, file),
        };
      },
      delete: async (name) => folders.delete(name),
    } satisfies FolderStore);
    // The fresh store, like the fresh folders above, keeps an update installed by one test from
    // reaching the next.
    Object.assign(env, {
      storage: memoryStore(new Map()),
      log: () => {},
      error: () => {},
      fetch: async (url: string) =>
        new Response((files.get(url) as Uint8Array<ArrayBuffer>) ?? null, { status: files.has(url) ? 200 : 404 }),
    });
    callbacks = {
      onVersionInfo: vi.fn(),
      onNeedToUpdate: vi.fn(),
      onNoNeedToUpdate: vi.fn(),
      onUpdateProgress: vi.fn(),
      onUpdateFailed: vi.fn(),
      onUpdateSucceed: vi.fn(),
    };
    update = new HotUpdate('own', callbacks);
  });

  it('loads only changed files, and takes effect as soon as it is complete', async () => {
    const index = bytes('{"page":"new"}');
    const archive = zipSync({ 'gameCfg.json': bytes('{"rows":2}') });
    offer({ 'async/index.json': index, 'async/tables.zip': archive });
    await update.checkUpdate();
    // Two of the three listed files differ from the page's. The size counts the archive as packed,
    // not its contents.
    expect(callbacks.onNeedToUpdate).toHaveBeenCalledWith(2, index.length + archive.length);
    // Checking alone must not change what the game reads.
    expect(await source.json('async/index.json')).toEqual({ page: 'old' });
    await update.hotUpdate();
    // Progress moves by files here: 1 of 2 gives 0.5, then 2 of 2 gives 1.
    expect(callbacks.onUpdateProgress.mock.calls).toEqual([[0.5], [1]]);
    expect(callbacks.onUpdateSucceed).toHaveBeenCalledOnce();
    expect(await source.json('async/index.json')).toEqual({ page: 'new' });
    // The archive async/tables.zip is unpacked into its own folder, so its gameCfg.json is found
    // under async/.
    expect(await source.json('async/gameCfg.json')).toEqual({ rows: 2 });

    // A new object with the same 1.0.0 page finds nothing to do, so the installed 1.0.1 must be
    // remembered outside the object.
    await new HotUpdate('own', callbacks).checkUpdate();
    expect(callbacks.onNoNeedToUpdate).toHaveBeenCalledOnce();
  });

  it.each([
    ['a file with the wrong hash', 'async/index.json', { md5: 'x' }, '更新失败'],
    ['an archive with the wrong hash', 'async/a.zip', { md5: 'x' }, '更新失败'],
    ['an archive of the wrong size', 'async/a.zip', { size: 3 }, '更新失败'],
    ['an archive with a path outside its folder', 'async/a.zip', {}, '解压失败'],
  ])('is rejected completely if it contains %s', async (_, path, change, why) => {
    // Every row publishes the same zip bytes, even under a .json path. In the last row the
    // manifest entry is correct, and only the path ../index.json inside the archive causes the
    // failure.
    offer({ 'async/good.json': bytes('{}'), [path]: zipSync({ '../index.json': bytes('{}') }) }, {});
    const manifest = JSON.parse(new TextDecoder().decode(files.get('far/manifest'))) as Manifest;
    // Edited after offer, whose own change would hit all entries. Here good.json must stay valid
    // to show that one bad file rejects the whole update.
    Object.assign(manifest.assets[path], change);
    files.set('far/manifest', bytes(JSON.stringify(manifest)));
    await update.checkUpdate();
    await update.hotUpdate();
    expect(callbacks.onUpdateFailed).toHaveBeenCalledWith(why);
    expect(callbacks.onUpdateSucceed).not.toHaveBeenCalled();
    expect(updateFolders()).toEqual([]);
  });

  it("isn't mixed with the next version if it was interrupted", async () => {
    offer({ 'async/index.json': bytes('{"page":"1.0.1"}'), 'async/table.json': bytes('{}') });
    // The manifest still lists the table, so its download fails while the index of 1.0.1 can be
    // loaded.
    files.delete('far/async/table.json');
    await update.checkUpdate();
    await update.hotUpdate();
    expect(callbacks.onUpdateFailed).toHaveBeenCalledOnce();
    offer({ 'async/index.json': bytes('{"page":"1.0.2"}'), 'async/table.json': bytes('{}') });
    // The same object is used again after its failure. It must start over and not reuse the index
    // left from 1.0.1.
    await update.checkUpdate();
    await update.hotUpdate();
    expect(await source.json('async/index.json')).toEqual({ page: '1.0.2' });
  });

  it('is used only with the build that it was made for, regardless of version numbers', async () => {
    vi.stubGlobal('buildId', 'first');
    offer({ 'async/index.json': bytes('{"page":"new"}') });
    await update.checkUpdate();
    await update.hotUpdate();
    expect(await source.json('async/index.json')).toEqual({ page: 'new' });
    vi.stubGlobal('buildId', 'second');
    expect(await source.json('async/index.json')).toEqual({ page: 'old' });
    await new HotUpdate('own', callbacks).checkUpdate();
    // Offered once for each build, although 1.0.1 was already installed under the first one.
    expect(callbacks.onNeedToUpdate).toHaveBeenCalledTimes(2);
    vi.stubGlobal('buildId', 'first');
    // Returning to the first build doesn't bring its update back.
    expect(await source.json('async/index.json')).toEqual({ page: 'old' });
  });

  it('is ignored if it was made for different code', async () => {
    offer({ 'async/index.json': bytes('{}') });
    // Gives both manifests a code name, and different ones. 1.0.1 is higher than 1.0.0, yet the
    // update must not be offered.
    for (const [name, code] of [
      ['own', 'index-a.js'],
      ['far/manifest', 'index-b.js'],
    ]) {
      files.set(name, bytes(JSON.stringify({ ...JSON.parse(new TextDecoder().decode(files.get(name))), code })));
    }
    await update.checkUpdate();
    expect(callbacks.onNoNeedToUpdate).toHaveBeenCalledOnce();
  });

  it("is rejected if its index refers to missing files, and is dropped if the page's own files are gone", async () => {
    // The index names a-1.json, which neither the page nor this first update contains.
    const index = bytes('{"json":{"a":"a-1.json"},"page":"new"}');
    offer({ 'async/index.json': index });
    await update.checkUpdate();
    await update.hotUpdate();
    expect(callbacks.onNoNeedToUpdate).toHaveBeenCalledOnce();
    expect(updateFolders()).toEqual([]);

    offer({ 'async/index.json': index, 'async/a-1.json': bytes('{}') }, {}, '1.0.2');
    await update.checkUpdate();
    await update.hotUpdate();
    expect(await source.json('async/index.json')).toMatchObject({ page: 'new' });
    // Stands for a page whose own file is gone. The caller still gets NotFound, but the failed
    // read also drops the installed update, so the shared source returns the old page afterwards.
    const brokenSource = updatedSource({ ...memorySource({}), json: () => Promise.reject(new NotFound('b.json')) });
    await expect(brokenSource.json('async/b.json')).rejects.toThrow(NotFound);
    expect(await source.json('async/index.json')).toEqual({ page: 'old' });
  });

  it('leaves the previous version intact if it is interrupted at any point', async () => {
    const pages = (text: string): Record<string, Uint8Array> => ({
      'async/index.json': bytes(`"${text}"`),
      'start/index.json': bytes(`"${text}"`),
    });
    const read = (): Promise<unknown> => Promise.all(Object.keys(pages('')).map((path) => source.json(path)));
    offer(pages('first'));
    await update.checkUpdate();
    await update.hotUpdate();
    const { caches } = globalThis as unknown as { caches: FolderStore };
    // Round 1 cuts the first write, round 2 the second and round 3 the third. Both pages are
    // stored in round 3, so the update needs a further write before it may take effect.
    for (const room of [1, 2, 3]) {
      let left = room - 1;
      const open: FolderStore['open'] = async (name) => {
        const folder = await caches.open(name);
        // Exactly one write fails. After 0, left becomes -1, which counts as true, so any later
        // write would go through.
        const put: typeof folder.put = (url, file) =>
          left-- ? folder.put(url, file) : Promise.reject(new Error('cut'));
        return { ...folder, put };
      };
      // Each round wraps the store captured before the loop, so the limits don't add up and the
      // first version stays in the same folders.
      vi.stubGlobal('caches', { ...caches, open });
      offer(pages('second'), {}, '1.0.2');
      const next = new HotUpdate('own', callbacks);
      await next.checkUpdate();
      await next.hotUpdate();
      expect(await read()).toEqual(['first', 'first']);
    }
    vi.stubGlobal('caches', caches);
    const last = new HotUpdate('own', callbacks);
    await last.checkUpdate();
    await last.hotUpdate();
    expect(await read()).toEqual(['second', 'second']);
  });

  it('is ignored while only its version number is published', async () => {
    offer({});
    // The version file already says 1.0.1, but the manifest is still the page's 1.0.0. The check
    // must therefore not rely on the version file alone.
    files.set('far/manifest', files.get('own')!);
    await update.checkUpdate();
    expect(callbacks.onNeedToUpdate).not.toHaveBeenCalled();
    expect(callbacks.onNoNeedToUpdate).toHaveBeenCalledOnce();
  });

  it.each<[string, Partial<FolderStore> | undefined]>([
    ["doesn't support Cache Storage", undefined],
    ['blocks Cache Storage', { open: () => Promise.reject(new Error('insecure')) }],
  ])("is ignored in a browser that %s, and the game starts with the page's own files", async (_, store) => {
    vi.stubGlobal('caches', store);
    offer({ 'async/index.json': bytes('{}') });
    await update.checkUpdate();
    expect(callbacks.onNoNeedToUpdate).toHaveBeenCalledOnce();
    // Reading must also fall back to the page's files when the cache is missing or refuses to
    // open.
    expect(await updatedSource(memorySource({ 'async/index.json': 'own' })).json('async/index.json')).toBe('own');
  });

  // In the first row the store refuses the downloaded file. In the second, 10 - 9 leaves 1 byte
  // free, too little for the 2 bytes of {}.
  it.each([
    ['while it is being saved', { put: () => Promise.reject(new DOMException('', 'QuotaExceededError')) }, {}],
    ['before the download', {}, { storage: { estimate: async () => ({ quota: 10, usage: 9 }) } }],
  ])("fails %s if storage is full, and isn't offered again", async (_, full, navigator) => {
    const { caches } = globalThis as unknown as { caches: FolderStore };
    vi.stubGlobal('caches', { ...caches, open: async (name: string) => ({ ...(await caches.open(name)), ...full }) });
    vi.stubGlobal('navigator', navigator);
    offer({ 'async/index.json': bytes('{}') });
    await update.checkUpdate();
    await update.hotUpdate();
    expect(callbacks.onUpdateFailed).toHaveBeenCalledWith('手机空间不足');
    // The same version is still published, but asking again would fail in the same way, so it
    // counts as no update.
    await update.checkUpdate();
    expect(callbacks.onNoNeedToUpdate).toHaveBeenCalledOnce();
  });

  it('can be created from a build, with a summary of the changes', async () => {
    const build = mkdtempSync(join(tmpdir(), 'night-camp-'));
    const published: Manifest[] = [];
    const publish = (version: string, page: string): void => {
      writeFileSync(join(build, 'assets/async/index.json'), JSON.stringify({ page, json: { table: 'same.json' } }));
      // Newest first, so that the list can be taken apart as next and before below.
      published.unshift(writeManifest(build, version, 'far/'));
      const uploaded = ['project.manifest', 'version.manifest', 'assets/async/index.json', 'assets/async/same.json'];
      for (const file of uploaded) files.set(`far/${file}`, readFileSync(join(build, file)));
    };
    try {
      mkdirSync(join(build, 'assets/async'), { recursive: true });
      mkdirSync(join(build, 'assets/font'));
      writeFileSync(join(build, 'assets/async/same.json'), '{}');
      writeFileSync(join(build, 'assets/async/earlier.json'), '{}');
      writeFileSync(join(build, 'index.html'), '<script type="module" crossorigin src="./assets/index-a.js">');
      publish('1.0.0', 'old');
      // The first publication also serves as the page's own manifest, so there is nothing to
      // update yet.
      files.set('own', files.get('far/project.manifest')!);
      await update.checkUpdate();
      expect(callbacks.onNoNeedToUpdate).toHaveBeenCalledOnce();
      publish('1.0.1', 'new');
      await update.checkUpdate();
      // Just the index changed between the two publications; same.json kept its hash.
      expect(callbacks.onNeedToUpdate).toHaveBeenCalledWith(1, expect.any(Number));
      await update.hotUpdate();
      expect(await source.json('async/index.json')).toMatchObject({ page: 'new' });
      const [next, before] = published;
      // The changed file has only a few dozen bytes, which rounds to 0.0 MB.
      expect(describeUpdate(next, before)).toEqual(['Update from 1.0.0 to 1.0.1. New or changed files: 1 (0.0 MB).']);
      // Swapping the two manifests makes 1.0.0 follow 1.0.1, and the other code name adds a second
      // warning. Both must appear, in this order.
      expect(describeUpdate({ ...before, code: 'index-b.js' }, next).join()).toMatch(
        /isn't higher than 1.0.1.*code has changed/,
      );
    } finally {
      // Runs even if an expectation fails, so no temporary build stays on the disk.
      rmSync(build, { recursive: true });
    }
  });

  it("fails with a message if its version can't be loaded", async () => {
    offer({});
    files.delete('far/version');
    await update.checkUpdate();
    expect(callbacks.onUpdateFailed).toHaveBeenCalledWith('下载manifest失败');
    // A page without a manifest needs no updates.
    files.delete('own');
    // The version file is still missing, yet no second failure is expected: without its own
    // manifest, the check ends as not needed.
    await update.checkUpdate();
    expect(callbacks.onNoNeedToUpdate).toHaveBeenCalledOnce();
  });
});

import { zipSync } from 'fflate';
import { md5 } from 'js-md5';
import { beforeEach, describe, expect, it, vi, type Mock } from 'vitest';
import { env, memorySource, memoryStore } from '../../src/engine';
import { compareVersions, HotUpdate, type HotOptions, type Manifest } from '../../src/hotupdate/HotUpdate';
import { searchPaths, updatedSource, type FolderStore } from '../../src/hotupdate/store';

it.each([
  ['1.0.9', '1.0.10', -1],
  ['1.10', '1.9', 1],
  ['1.2', '1.2.0', -1],
  ['1.2.0', '1.2', 0],
  ['2.0', '2.0', 0],
])('version %s against %s', (local, remote, sign) => {
  expect(Math.sign(compareVersions(local, remote))).toBe(sign);
});

const bytes = (text: string): Uint8Array => new TextEncoder().encode(text);
const entry = (file: Uint8Array, more = {}) => ({ md5: md5(file), size: file.length, ...more });

describe('an update', () => {
  let files: Map<string, Uint8Array>;
  let said: { [Event in keyof HotOptions]: Mock<HotOptions[Event]> };
  let update: HotUpdate;
  const source = updatedSource(memorySource({ 'async/index.json': { page: 'old' } }));

  /** The operator's server offers version 1.0.1 with these files. */
  function offer(assets: Record<string, Uint8Array>, change: Partial<Manifest['assets'][string]> = {}): void {
    const urls = { packageUrl: 'far/', remoteManifestUrl: 'far/manifest', remoteVersionUrl: 'far/version' };
    const put = (name: string, json: object): void => void files.set(name, bytes(JSON.stringify(json)));
    put('own', { ...urls, version: '1.0.0', assets: { 'async/same': entry(bytes('same')) } });
    put('far/version', { version: '1.0.1' });
    const entries = Object.entries({ ...assets, 'async/same': bytes('same') }).map(([path, file]) => {
      files.set(`far/${path}`, file);
      return [path, entry(file, { ...change, ...(path.endsWith('.zip') && { compressed: true }) })];
    });
    put('far/manifest', { ...urls, version: '1.0.1', assets: Object.fromEntries(entries), searchPaths: ['extra'] });
  }

  beforeEach(() => {
    files = new Map();
    const folders = new Map<string, Map<string, Response>>();
    vi.stubGlobal('caches', {
      open: async (name) => {
        const folder = folders.get(name) ?? new Map<string, Response>();
        folders.set(name, folder);
        return {
          match: async (url) => folder.get(url)?.clone(),
          put: async (url, file) => void folder.set(url, file),
        };
      },
      delete: async (name) => folders.delete(name),
    } satisfies FolderStore);
    Object.assign(env, {
      storage: memoryStore(new Map()),
      error: () => {},
      fetch: async (url: string) =>
        new Response((files.get(url) as Uint8Array<ArrayBuffer>) ?? null, { status: files.has(url) ? 200 : 404 }),
    });
    said = {
      onVersionInfo: vi.fn(),
      onNeedToUpdate: vi.fn(),
      onNoNeedToUpdate: vi.fn(),
      onUpdateProgress: vi.fn(),
      onUpdateFailed: vi.fn(),
      onUpdateSucceed: vi.fn(),
    };
    update = new HotUpdate('own', said);
  });

  it('brings only what has changed, and holds from the next start on', async () => {
    const index = bytes('{"page":"new"}');
    const archive = zipSync({ 'gameCfg.json': bytes('{"rows":2}') });
    offer({ 'async/index.json': index, 'async/tables.zip': archive });
    await update.checkUpdate();
    expect(said.onNeedToUpdate).toHaveBeenCalledWith(2, index.length + archive.length);
    expect(await source.json('async/index.json')).toEqual({ page: 'old' });
    await update.hotUpdate();
    expect(said.onUpdateProgress.mock.calls).toEqual([[0.5], [1]]);
    expect(said.onUpdateSucceed).toHaveBeenCalledOnce();
    expect(await source.json('async/index.json')).toEqual({ page: 'new' });
    expect(await source.json('async/gameCfg.json')).toEqual({ rows: 2 });

    await new HotUpdate('own', said).checkUpdate();
    expect(said.onNoNeedToUpdate).toHaveBeenCalledOnce();
  });

  it.each([
    ['a file with another digest', 'async/index.json', { md5: 'x' }, '更新失败'],
    ['an archive with another digest', 'async/a.zip', { md5: 'x' }, '更新失败'],
    ['an archive of another size', 'async/a.zip', { size: 3 }, '更新失败'],
    ['an archive that reaches out of its folder', 'async/a.zip', {}, '解压失败'],
  ])('is refused whole for %s', async (_, path, change, why) => {
    offer({ 'async/good.json': bytes('{}'), [path]: zipSync({ '../index.json': bytes('{}') }) }, {});
    const manifest = JSON.parse(new TextDecoder().decode(files.get('far/manifest'))) as Manifest;
    Object.assign(manifest.assets[path], change);
    files.set('far/manifest', bytes(JSON.stringify(manifest)));
    await update.checkUpdate();
    await update.hotUpdate();
    expect(said.onUpdateFailed).toHaveBeenCalledWith(why);
    expect(said.onUpdateSucceed).not.toHaveBeenCalled();
    expect(searchPaths()).toEqual([]);
  });

  it('that can’t be looked for is told', async () => {
    offer({});
    files.delete('far/version');
    await update.checkUpdate();
    expect(said.onUpdateFailed).toHaveBeenCalledWith('下载manifest失败');
  });
});

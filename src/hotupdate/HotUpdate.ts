import { unzipSync } from 'fflate';
import { md5 } from 'js-md5';
import { env, NotFound } from '../engine';
import { filesOf } from '../engine/bundle-index';
import {
  folderStore,
  hasSpace,
  deleteUpdates,
  nextFolder,
  updateFolders,
  setUpdateFolders,
  type Folder,
} from './store';

/** Lists the art and tables of one version, and the URLs at which the next version is announced. */
export interface Manifest {
  version: string;
  /**
   * The code version that these files require. Updates contain no code, so the page must have the same code version. If
   * omitted, the files work with any page.
   */
  code?: string;
  /** URL of the folder that contains the files. */
  packageUrl: string;
  remoteManifestUrl: string;
  /** URL of a short file that contains only the version. */
  remoteVersionUrl: string;
  /** Files by path. Archives (zip) are unpacked into the folder that contains them. */
  assets: Record<string, { md5: string; size?: number; compressed?: boolean }>;
  /** Additional folders whose files take precedence over those of the update. */
  searchPaths?: string[];
}

export interface HotOptions {
  onVersionInfo(local: string, server: string): void;
  onNeedToUpdate(files: number, bytes: number): void;
  onNoNeedToUpdate(): void;
  /** Fraction of the files that have been downloaded, 0 to 1. */
  onUpdateProgress(progress: number): void;
  /**
   * `why` is the reason. The player sees it only if it is `NO_SPACE`. All other failures are shown as network errors.
   */
  onUpdateFailed(why: string): void;
  onUpdateSucceed(): void;
}

const MANIFEST = 'project.manifest';
/** The failure message if the device has no space left. */
export const NO_SPACE = '手机空间不足';
/** Download timeouts in milliseconds. */
const MANIFEST_TIMEOUT = 10_000;
const FILE_TIMEOUT = 60_000;

/**
 * Compares two versions number by number. Negative if the remote version is newer. A remote 1.0.0 counts as newer than
 * a local 1.0.
 */
export function compareVersions(local: string, remote: string): number {
  const localParts = local.split('.');
  const remoteParts = remote.split('.');
  for (const [i, part] of localParts.entries()) {
    const difference = (parseInt(part, 10) || 0) - (parseInt(remoteParts[i] ?? '0', 10) || 0);
    if (difference) return difference;
  }
  return remoteParts.length > localParts.length ? -1 : 0;
}

async function get(url: string, timeout: number): Promise<Response> {
  const controller = new AbortController();
  const timer = env.setTimeout(() => controller.abort(), timeout);
  try {
    const response = await env.fetch(url, { signal: controller.signal, cache: 'no-cache' });
    if (response.status === 404) throw new NotFound(url);
    if (!response.ok) throw new Error(`${url}: ${response.status}`);
    // The body is read here, so that the timeout also applies to a stalled download.
    return new Response(await response.arrayBuffer());
  } finally {
    env.clearTimer(timer);
  }
}

/** An error whose message is passed to `onUpdateFailed`. */
class Failure extends Error {}
async function orFail<T>(why: string, work: Promise<T>): Promise<T> {
  try {
    return await work;
  } catch (error) {
    if (error instanceof Failure) throw error;
    env.error(why, error);
    throw new Failure(why);
  }
}

/** Updates the game's art and tables from the operator's server. */
export class HotUpdate {
  private local: Manifest | null = null;
  private remote: Manifest | null = null;
  /**
   * Downloaded and verified files that haven't been stored yet, by MD5 hash. A second attempt doesn't download them
   * again.
   */
  private readonly downloaded = new Map<string, Uint8Array>();
  /** Whether an update couldn't be stored, usually for lack of space. */
  private isFull = false;

  /** `assets` is the folder in which the game looks for its files. */
  constructor(
    private readonly manifestUrl: string,
    private readonly options: HotOptions,
    private readonly assets = 'assets/',
  ) {}

  async checkUpdate(): Promise<void> {
    await this.reportFailure(async () => {
      if (this.isFull || !(await folderStore())) {
        // Without storage, the same update would be downloaded at every start, so it is skipped.
        env.log('无法保存更新文件');
        this.options.onNoNeedToUpdate();
        return;
      }
      const local = await orFail('未找到manifest', this.localManifest());
      if (!local) {
        env.log('未找到manifest');
        this.options.onNoNeedToUpdate();
        return;
      }
      this.local = local;
      const { remoteVersionUrl, remoteManifestUrl, version } = this.local;
      const announced = await orFail('下载manifest失败', get(remoteVersionUrl, MANIFEST_TIMEOUT));
      const { version: server } = await orFail('解析manifest失败', announced.json() as Promise<Manifest>);
      this.options.onVersionInfo(version, server);
      if (compareVersions(version, server) >= 0) {
        this.options.onNoNeedToUpdate();
        return;
      }
      const file = await orFail('下载manifest失败', get(remoteManifestUrl, MANIFEST_TIMEOUT));
      this.remote = await orFail('解析manifest失败', file.json() as Promise<Manifest>);
      if (compareVersions(version, this.remote.version) >= 0) {
        // The server already announces the next version, but its files aren't published yet.
        this.options.onNoNeedToUpdate();
        return;
      }
      const { code } = this.remote;
      if (code && this.local.code && code !== this.local.code) {
        env.log('更新属于其他版本的页面');
        this.options.onNoNeedToUpdate();
        return;
      }
      const changed = this.changedFiles();
      this.options.onNeedToUpdate(changed.length, this.sizeOf(changed));
    });
  }

  async hotUpdate(): Promise<void> {
    await this.reportFailure(async () => {
      const changed = this.changedFiles();
      this.isFull = !(await hasSpace(this.sizeOf(changed)));
      if (this.isFull) throw new Failure(NO_SPACE);
      let done = 0;
      for (const path of changed) {
        const digest = this.remote!.assets[path].md5;
        if (!this.downloaded.has(digest)) this.downloaded.set(digest, await orFail('更新失败', this.download(path)));
        this.options.onUpdateProgress(++done / changed.length);
      }
      if (!this.isComplete(changed)) {
        env.error('更新不完整', this.remote!.version);
        this.options.onNoNeedToUpdate();
        return;
      }
      await orFail('更新失败', this.store(changed));
      this.options.onUpdateSucceed();
    });
  }

  private async reportFailure(work: () => Promise<void>): Promise<void> {
    try {
      await work();
    } catch (error) {
      if (!(error instanceof Failure)) env.error('更新失败', error);
      this.options.onUpdateFailed(error instanceof Failure ? error.message : '更新失败');
    }
  }

  /** Returns the manifest that came with the game or that of the last update, whichever is newer. */
  private async localManifest(): Promise<Manifest | null> {
    const answer = await get(this.manifestUrl, MANIFEST_TIMEOUT).catch((error: unknown) => {
      // A page without a manifest doesn't use updates.
      if (error instanceof NotFound) return null;
      throw error;
    });
    if (!answer) return null;
    const own = (await answer.json()) as Manifest;
    const store = await folderStore();
    let updated: Manifest | null = null;
    for (const name of store ? updateFolders() : []) {
      const file = await (await store!.open(name)).match(this.assets + MANIFEST);
      updated ??= file ? ((await file.json()) as Manifest) : null;
    }
    if (updated && compareVersions(own.version, updated.version) < 0) return updated;
    // Any stored update belongs to another build or isn't newer than this page's own files.
    if (store) await deleteUpdates(store);
    return own;
  }

  private sizeOf(paths: readonly string[]): number {
    return paths.reduce((sum, path) => sum + (this.remote!.assets[path].size ?? 0), 0);
  }

  /** Whether the new manifest lists every file that is named in the changed bundle indexes. */
  private isComplete(changed: readonly string[]): boolean {
    const { assets } = this.remote!;
    // The contents of an archive are unknown, so they can't be checked.
    if (Object.values(assets).some(({ compressed }) => compressed)) return true;
    return changed
      .filter((path) => path.endsWith('/index.json'))
      .every((path) => {
        const bundle = path.slice(0, path.indexOf('/'));
        const index = JSON.parse(new TextDecoder().decode(this.downloaded.get(assets[path].md5))) as object;
        return filesOf(bundle, index).every((file) => `${bundle}/${file}` in assets);
      });
  }

  private changedFiles(): string[] {
    const before = this.local!.assets;
    return Object.entries(this.remote!.assets).flatMap(([path, { md5 }]) => (before[path]?.md5 === md5 ? [] : [path]));
  }

  private async download(path: string): Promise<Uint8Array> {
    const { packageUrl, assets } = this.remote!;
    const bytes = new Uint8Array(await (await get(packageUrl + path, FILE_TIMEOUT)).arrayBuffer());
    const { size, md5: digest } = assets[path];
    if (size !== undefined && bytes.length !== size)
      throw new Error(`${path}: ${bytes.length} bytes instead of ${size}`);
    if (md5(bytes) !== digest) throw new Error(`${path}: the MD5 hash doesn't match the manifest`);
    return bytes;
  }

  /** Stores the update in a new folder. The folder isn't used until it is complete, so an interruption does no harm. */
  private async store(changed: string[]): Promise<void> {
    const remote = this.remote!;
    const files = changed.flatMap((path) => {
      const { md5: digest, compressed } = remote.assets[path];
      const bytes = this.downloaded.get(digest)!;
      return compressed ? unpack(path, bytes) : [{ path, bytes }];
    });
    const store = (await folderStore())!;
    const name = nextFolder();
    try {
      // An earlier attempt may have left files in this folder.
      await store.delete(name);
      const folder = await store.open(name);
      for (const { path, bytes } of files) await this.put(folder, path, bytes);
      await this.put(folder, MANIFEST, new TextEncoder().encode(JSON.stringify(remote)));
      setUpdateFolders([...(remote.searchPaths ?? []), name, ...updateFolders()]);
    } catch (error) {
      this.isFull = true;
      await store.delete(name).catch(() => {});
      throw (error as Error).name === 'QuotaExceededError' ? new Failure(NO_SPACE) : error;
    }
    this.downloaded.clear();
  }

  private put(folder: Folder, path: string, bytes: Uint8Array): Promise<void> {
    return folder.put(this.assets + path, new Response(bytes as Uint8Array<ArrayBuffer>));
  }
}

function unpack(archive: string, bytes: Uint8Array): { path: string; bytes: Uint8Array }[] {
  const beside = archive.slice(0, archive.lastIndexOf('/') + 1);
  try {
    const files = Object.entries(unzipSync(bytes)).filter(([name]) => !name.endsWith('/'));
    const outside = files.find(([name]) => /^\/|\\|(^|\/)\.\.(\/|$)/.test(name));
    if (outside) throw new Error(`path outside the archive's folder: ${outside[0]}`);
    return files.map(([name, file]) => ({ path: beside + name, bytes: file }));
  } catch (error) {
    env.error(archive, error);
    throw new Failure('解压失败');
  }
}

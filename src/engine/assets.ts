import { LOW_PIXEL_RATIO, lowResPath, lowResScale, SMALL_SKELETONS, type BundleIndex } from './bundle-index';
import type { ComponentClass } from './component';
import { director } from './director';
import { env } from './env';
import { Frame } from './frame';
import { NotFound, requests } from './requests';
import type { NodeSpec } from './prefab';
import { Texture, toRelease } from './render/texture';
import type { SkeletonData } from './skeleton/data';
import { viewport } from './viewport';
import { compileSkeleton, type CompiledSkeleton } from './skeleton/pose';

/**
 * The size and the pixels of a picture. For some browsers, the pixels are split into horizontal strips, from top to
 * bottom, because these can be uploaded faster.
 */
export interface Pixels {
  pixels: TexImageSource | ImageBitmap[] | null;
  width: number;
  height: number;
}

/**
 * Loads the game's files. Paths look like "async/index.json". Any request may fail. `signal` aborts requests that are
 * no longer needed.
 */
export interface AssetSource {
  json(path: string, signal?: AbortSignal): Promise<unknown>;
  /** Without a display, the picture has a size but no pixels. For `isReducible`, see `Texture`. */
  image(path: string, signal?: AbortSignal, isReducible?: boolean): Promise<Pixels>;
  bytes(path: string, signal?: AbortSignal): Promise<ArrayBuffer>;
}

export interface JsonAsset {
  name: string;
  json: unknown;
}

/** A template for a screen, a cell or a unit. Create an instance with `instantiate(prefab.spec, prefab.type)`. */
export interface Prefab {
  name: string;
  spec: NodeSpec;
  type?: ComponentClass;
}

export interface AssetKinds {
  frame: Frame;
  skeleton: CompiledSkeleton;
  /** A skeleton whose textures only load when it is first shown. */
  skeletonWithoutTextures: CompiledSkeleton;
  json: JsonAsset;
  prefab: Prefab;
}
export type AssetKind = keyof AssetKinds;

/** Receives either an error or the requested asset. */
export type Callback<T> = (...result: [error: Error, asset: null] | [error: null, asset: T]) => void;

const RETRY_AFTER = 5000;

const nameOf = (path: string): string => path.slice(path.lastIndexOf('/') + 1);
const asError = (e: unknown): Error => (e instanceof Error ? e : new Error(String(e)));

function notify<T>(promise: Promise<T>, done: Callback<T>): void {
  promise.then(
    (asset) => done(null, asset),
    (e) => done(asError(e), null),
  );
}

/** The assets of a bundle by kind and path. If an asset is already loaded, its callback runs synchronously. */
export class Bundle {
  /** File names by clip name, in order of preference. */
  readonly audio: Readonly<Record<string, readonly string[]>>;
  /** @internal */ readonly pages: readonly Texture[];
  /** Frames by path, created when they are first requested. */
  private readonly frameCache = new Map<string, Frame>();
  /** Path of each picture by its name without the folder. */
  private names: Map<string, string> | null = null;
  private readonly loaded = new Map<string, AssetKinds[AssetKind]>();
  private readonly loading = new Map<string, Promise<AssetKinds[AssetKind]>>();

  constructor(
    readonly name: string,
    private readonly index: BundleIndex,
    private readonly prefabs: ReadonlyMap<string, () => Promise<Prefab>>,
  ) {
    this.audio = index.audio;
    this.pages = index.pages.map((file) => assets._texture(`${name}/${file}`));
    for (const page of index.scenery ?? []) this.pages[page].isReducible = true;
    for (const path in index.frames) {
      const entry = index.frames[path];
      const page = this.pages[entry[0]];
      if (entry[5] < page.density) page.density = entry[5];
    }
  }

  frame(path: string): Frame | null {
    const cached = this.frameCache.get(path);
    const entry = cached ? null : this.index.frames[path];
    if (!entry) return cached ?? null;
    const frame = new Frame(path, this.pages[entry[0]], entry);
    this.frameCache.set(path, frame);
    return frame;
  }

  frameByName(name: string): Frame | null {
    this.names ??= new Map(Object.keys(this.index.frames).map((path) => [nameOf(path), path]));
    return this.frame(this.names.get(name) ?? '');
  }

  load<K extends AssetKind>(kind: K, path: string, done: Callback<AssetKinds[K]>): void {
    const asset = this.get(kind, path);
    if (asset) done(null, asset);
    else notify(this.fetch(kind, path), done);
  }

  /** Loads all assets below a folder. */
  loadFolder<K extends AssetKind>(kind: K, folder: string, done: Callback<AssetKinds[K][]>): void {
    const all = this.paths(kind, folder);
    const loaded = all.map((path) => this.get(kind, path));
    if (loaded.every((asset) => asset !== null)) done(null, loaded);
    else notify(Promise.all(all.map((path, i) => loaded[i] ?? this.fetch(kind, path))), done);
  }

  /** Removes an asset from the cache, so that the next request loads it again. */
  release(kind: 'json' | 'prefab', path: string): void {
    this.loaded.delete(`${kind} ${path}`);
  }

  /** Whether the bundle contains this asset. The asset may not have loaded yet. */
  has(kind: AssetKind, path: string): boolean {
    return this.paths(kind, path.slice(0, path.lastIndexOf('/'))).includes(path);
  }

  /** Paths of all assets below a folder. */
  paths(kind: AssetKind, folder: string): string[] {
    const { index } = this;
    const all = {
      frame: () => Object.keys(index.frames),
      prefab: () => [...this.prefabs.keys()],
      json: () => Object.keys(index.json),
      skeleton: () => Object.keys(index.skeletons),
      skeletonWithoutTextures: () => Object.keys(index.skeletons),
    }[kind]();
    const prefix = `${folder}/`;
    return all.filter((path) => path.startsWith(prefix));
  }

  private get<K extends AssetKind>(kind: K, path: string): AssetKinds[K] | null {
    if (kind === 'frame') {
      const frame = this.frame(path);
      return (frame && frame.texture.width > 0 ? frame : null) as AssetKinds[K] | null;
    }
    return (this.loaded.get(`${kind} ${path}`) as AssetKinds[K] | undefined) ?? null;
  }

  private fetch<K extends AssetKind>(kind: K, path: string): Promise<AssetKinds[K]> {
    const key = `${kind} ${path}`;
    let pending = this.loading.get(key);
    if (!pending) {
      pending = this.create(kind, path).finally(() => this.loading.delete(key));
      this.loading.set(key, pending);
    }
    return pending as Promise<AssetKinds[K]>;
  }

  private async create(kind: AssetKind, path: string): Promise<AssetKinds[AssetKind]> {
    const missing = (): Error => new Error(`bundle ${this.name} has no ${kind} "${path}"`);
    if (kind === 'frame') {
      const frame = this.frame(path);
      if (!frame) throw missing();
      await assets._loadPixels(frame.texture);
      return frame;
    }
    let asset: AssetKinds[AssetKind];
    if (kind === 'prefab') {
      const load = this.prefabs.get(path);
      if (!load) throw missing();
      asset = await requests.withRetry(load);
    } else if (kind === 'skeleton') {
      asset = this.get('skeletonWithoutTextures', path) ?? (await this.fetch('skeletonWithoutTextures', path));
      // Wait for all pages, so that a figure appears as a whole.
      await Promise.all([...assets.pagesOf(asset)].map((page) => assets._loadPixels(page)));
    } else {
      const entry = (kind === 'json' ? this.index.json : this.index.skeletons)[path];
      if (entry === undefined) throw missing();
      const json =
        typeof entry === 'string'
          ? await requests.withRetry((signal) => assets.source.json(`${this.name}/${entry}`, signal))
          : (entry ?? (await this.smallSkeleton(path)));
      asset = kind === 'json' ? { name: nameOf(path), json } : compileSkeleton(json as SkeletonData);
    }
    this.loaded.set(`${kind} ${path}`, asset);
    return asset;
  }

  private async smallSkeleton(path: string): Promise<unknown> {
    const { json } = this.get('json', SMALL_SKELETONS) ?? (await this.fetch('json', SMALL_SKELETONS));
    return (json as Record<string, unknown>)[path];
  }
}

class Assets {
  source: AssetSource = memorySource({});
  /**
   * Bundles by name, in the order in which they were requested. If several contain a picture with the same path, the
   * first one is used.
   */
  private readonly bundles = new Map<string, Bundle | null>();
  private readonly loading = new Map<string, Promise<Bundle>>();
  /** @internal */ readonly _prefabs = new Map<string, Map<string, () => Promise<Prefab>>>();
  private readonly textures = new Map<Texture, { path: string; pixels: Promise<void> | null }>();
  private readonly skeletonPages = new WeakMap<CompiledSkeleton, Set<Texture>>();
  /** Callers of `whenAvailable` whose picture isn't in any loaded bundle yet. */
  private waiting: { path: string; found: (frame: Frame) => void; isLogged?: boolean }[] = [];

  constructor() {
    director._onTestReset(() => {
      for (const all of [this.bundles, this.loading, this.textures]) all.clear();
      this.waiting = [];
    });
  }

  /**
   * Registers the prefabs of a folder. Prefabs are code, so each one has a loader that imports it. A bundle with
   * prefabs has no files.
   */
  registerPrefabs(bundle: string, folder: string, loaders: Record<string, () => Promise<Prefab>>): void {
    let all = this._prefabs.get(bundle);
    if (!all) this._prefabs.set(bundle, (all = new Map()));
    for (const [name, load] of Object.entries(loaders)) all.set(`${folder}/${name}`, load);
  }

  bundle(name: string): Bundle | null {
    return this.bundles.get(name) ?? null;
  }

  loadBundle(name: string, done: Callback<Bundle>): void {
    const loaded = this.bundles.get(name);
    if (loaded) {
      done(null, loaded);
      return;
    }
    let pending = this.loading.get(name);
    if (!pending) {
      this.bundles.set(name, null);
      pending = this.openBundle(name).finally(() => {
        this.loading.delete(name);
        if (!this.bundles.get(name)) this.bundles.delete(name);
        this.resolveWaiting();
      });
      this.loading.set(name, pending);
    }
    notify(pending, done);
  }

  private async openBundle(name: string): Promise<Bundle> {
    const code = this._prefabs.get(name);
    const index = code
      ? NO_FILES
      : ((await requests.withRetry((signal) => this.source.json(`${name}/index.json`, signal))) as BundleIndex);
    const bundle = new Bundle(name, index, code ?? new Map());
    this.bundles.set(name, bundle);
    return bundle;
  }

  /** Frees the textures of a bundle that won't be needed for a while. Each one is reloaded when it is next shown. */
  releaseTextures(name: string): void {
    for (const page of this.bundles.get(name)?.pages ?? []) toRelease.add(page);
  }

  /** Returns a picture from any loaded bundle. Its pixels load when it is first shown. */
  frame(path: string): Frame | null {
    for (const bundle of this.bundles.values()) {
      const frame = bundle?.frame(path);
      if (frame) return frame;
    }
    return null;
  }

  /** Returns a picture by its name without the folder. */
  frameByName(name: string): Frame | null {
    for (const bundle of this.bundles.values()) {
      const frame = bundle?.frameByName(name);
      if (frame) return frame;
    }
    return null;
  }

  /** Returns all atlas pages that a skeleton uses. */
  pagesOf(skeleton: CompiledSkeleton): ReadonlySet<Texture> {
    let pages = this.skeletonPages.get(skeleton);
    if (pages) return pages;
    this.skeletonPages.set(skeleton, (pages = new Set()));
    for (const parts of Object.values(skeleton.source.attachments)) {
      for (const { frame } of Object.values(parts)) {
        const found = this.frame(frame);
        if (found) pages.add(found.texture);
        else env.error(`skeleton ${skeleton.source.name}: no picture "${frame}"`);
      }
    }
    return pages;
  }

  /** Passes the picture to the callback, either immediately or as soon as a bundle with the picture has loaded. */
  whenAvailable(path: string, found: (frame: Frame) => void): void {
    const frame = path && this.frame(path);
    if (frame) found(frame);
    else if (path) {
      this.waiting.push({ path, found });
      if (this.bundles.size && !this.loading.size) this.resolveWaiting();
    }
  }

  /**
   * Calls the callbacks whose picture is now available, and logs pictures that no bundle contains. Their callbacks keep
   * waiting, because a bundle that failed may still load.
   */
  private resolveWaiting(): void {
    const list = this.waiting;
    this.waiting = [];
    for (const entry of list) {
      const frame = this.frame(entry.path);
      if (frame) {
        entry.found(frame);
        continue;
      }
      if (!this.loading.size && this.bundles.size && !entry.isLogged) {
        entry.isLogged = true;
        env.error(`no picture "${entry.path}"`);
      }
      this.waiting.push(entry);
    }
  }

  /** @internal */
  _texture(path: string): Texture {
    const texture = new Texture(() => {
      this._loadPixels(texture).catch((e) => {
        env.error(`${path}:`, asError(e).message);
        if (!(e instanceof NotFound)) env.setTimeout(() => texture.allowReload(), RETRY_AFTER);
      });
    });
    this.textures.set(texture, { path, pixels: null });
    return texture;
  }

  /** @internal Resolves when the pixels have loaded. They are uploaded to the GPU in the next frames. */
  _loadPixels(texture: Texture): Promise<void> {
    const entry = this.textures.get(texture);
    if (texture.isLoaded || !entry) return Promise.resolve();
    entry.pixels ??= this.fetchPixels(texture, entry.path).finally(() => (entry.pixels = null));
    return entry.pixels;
  }

  private async fetchPixels(texture: Texture, path: string): Promise<void> {
    const scale = viewport.pixelRatio <= LOW_PIXEL_RATIO ? lowResScale(path, texture.density) : 1;
    const isLowRes = scale < 1;
    const { pixels, width, height } = await requests.withRetry((signal) =>
      this.source.image(isLowRes ? lowResPath(path) : path, signal, texture.isReducible),
    );
    // The window has grown while this version was loading, for example because the phone was rotated. The
    // low-resolution version would look blurry.
    if (isLowRes && viewport.pixelRatio > LOW_PIXEL_RATIO) return this.fetchPixels(texture, path);
    texture.setPixels(pixels, width / scale, height / scale, isLowRes);
  }

  /**
   * @internal Called when the window has grown. Low-resolution textures are reloaded in full resolution when they are
   * next shown.
   */
  _reloadLowRes(): void {
    if (viewport.pixelRatio <= LOW_PIXEL_RATIO) return;
    for (const texture of this.textures.keys()) if (texture.isLowRes) texture.requestFullSize();
  }

  /** @internal Called when the GPU has lost all textures. */
  _forgetPixels(): void {
    for (const texture of this.textures.keys()) texture.reset();
  }
}

const NO_FILES: BundleIndex = { pages: [], frames: {}, skeletons: {}, json: {}, audio: {} };

/** An asset source that serves files from memory: JSON values by path. Pictures have a size but no pixels. */
export function memorySource(files: Record<string, unknown>): AssetSource {
  return {
    json: async (path) => {
      if (!(path in files)) throw new Error(`no file ${path}`);
      return files[path];
    },
    image: async () => ({ pixels: null, width: 2048, height: 2048 }),
    bytes: async () => new ArrayBuffer(0),
  };
}

export const assets = new Assets();

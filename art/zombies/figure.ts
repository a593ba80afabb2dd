/** Creates the skeleton of a two-legged zombie from its look and the names of its clips. */
import type { BundleName, SkeletonSource } from '../source';
import { figure, WORLD_SCALE, type FigureSource } from '../rig';
import { figureParts, type ZombieLook } from './body';
import { CLIPS, type ClipName } from './clips';

export interface ZombieOptions {
  name: string;
  /** Subfolder of "spine", "mon" by default. */
  folder?: string;
  bundle?: BundleName;
  clipNames: readonly ClipName[];
  /** Duration of two steps in seconds. */
  stepTime: number;
  /** Duration of a bite in seconds. The default is longer for bosses. */
  biteTime?: number;
  /**
   * Whether the zombie is a boss. Bosses are shown larger, so their pictures have more pixels. They also bite and fall
   * more slowly.
   */
  isBig?: boolean;
  /** Name of the atlas, "zombies" by default. */
  atlas?: string;
  /** Radius of the explosion in world pixels, before the game scales the zombie. */
  blastRadius?: number;
}

export type ExtraParts = Required<Pick<FigureSource, 'bones' | 'slots' | 'extraParts'>>;

export function zombie(options: ZombieOptions, look: ZombieLook, extra: ExtraParts[] = []): SkeletonSource {
  const { extraParts, slots, ...body } = figureParts(look, options.isBig ? 1.5 : 1);
  const source = {
    path: `spine/${options.folder ?? 'mon'}/${options.name}`,
    bundle: options.bundle ?? 'resRemote',
    atlas: options.atlas ?? 'zombies',
    scale: WORLD_SCALE,
    ...body,
    bones: extra.flatMap((e) => e.bones),
    slots: [...slots, ...extra.flatMap((e) => e.slots)],
    extraParts: Object.assign({}, extraParts, ...extra.map((e) => e.extraParts)) as ExtraParts['extraParts'],
  };
  const slotNames = new Set(figure({ ...source, clips: {} }).slots.map((s) => s.name));
  const clipOptions = {
    stance: look.stance ?? 'reach',
    slots: slotNames,
    stepTime: options.stepTime,
    isBig: options.isBig,
    biteTime: options.biteTime ?? (options.isBig ? 1.05 : 0.85),
    blastScale: (options.blastRadius ?? 60) / 60,
  };
  return figure({
    ...source,
    clips: Object.fromEntries(options.clipNames.map((name) => [name, CLIPS[name](clipOptions)])),
  });
}

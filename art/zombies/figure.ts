/** A zombie's skeleton: its look on the common figure, with the clips that its attacks need. */
import type { BundleName, SkeletonSource } from '../source';
import { figure, WORLD_SCALE, type FigureSource } from '../rig';
import { figureParts, type ZombieLook } from './body';
import { CLIPS, type ClipName } from './clips';

export interface ZombieOptions {
  name: string;
  /** "mon" unless given. */
  folder?: string;
  bundle?: BundleName;
  clipNames: readonly ClipName[];
  /** Seconds of two steps, one with each foot. */
  stepTime: number;
  /** Seconds of its bite; the usual ones unless given. */
  biteTime?: number;
  /** Bosses are shown larger and need more pixels; they also bite and fall more slowly. */
  isBig?: boolean;
  /** "zombies" unless given. */
  atlas?: string;
  /** World pixels that its blast reaches, before the game makes the zombie larger. */
  blastRadius?: number;
}

/** Parts beyond those that every figure has. */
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

/** One zombie: its look on the common figure, with the clips that its attacks ask for. */
import type { BundleName, SkeletonSource } from '../source';
import { figure, WORLD_SCALE, type FigureSource } from '../rig';
import { figureParts, type ZombieLook } from './body';
import { CLIPS, type ClipName } from './clips';

export interface Role {
  name: string;
  /** Zombies unless said otherwise. */
  folder?: string;
  bundle?: BundleName;
  acts: readonly ClipName[];
  /** Seconds of a step. */
  step: number;
  /** Seconds of its usual attack, when it is in a hurry. */
  bite?: number;
  /** Bosses are shown larger and need more pixels. */
  big?: boolean;
  /** Whose pictures lie beside its own. */
  page?: string;
  /** World pixels that its blast reaches. */
  blast?: number;
}

/** Parts beyond those that every figure has. */
export type Extra = Required<Pick<FigureSource, 'bones' | 'slots' | 'more'>>;

export function zombie(role: Role, look: ZombieLook, extra: Extra[] = []): SkeletonSource {
  const { more, slots, ...body } = figureParts(look, role.big ? 1.5 : 1);
  const source = {
    path: `spine/${role.folder ?? 'mon'}/${role.name}`,
    bundle: role.bundle ?? 'resRemote',
    page: role.page ?? 'zombies',
    size: WORLD_SCALE,
    ...body,
    bones: extra.flatMap((e) => e.bones),
    slots: [...slots, ...extra.flatMap((e) => e.slots)],
    more: Object.assign({}, more, ...extra.map((e) => e.more)) as Extra['more'],
  };
  const slotNames = new Set(figure({ ...source, clips: {} }).slots.map((s) => s.name));
  const options = {
    pose: look.pose ?? 'reach',
    slots: slotNames,
    stepTime: role.step,
    isHeavy: role.big,
    biteTime: role.bite ?? (role.big ? 1.05 : 0.85),
    blastScale: (role.blast ?? 60) / 60,
  };
  return figure({ ...source, clips: Object.fromEntries(role.acts.map((name) => [name, CLIPS[name](options)])) });
}

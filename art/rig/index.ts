/**
 * The body of heroes and of nearly all zombies on two legs.
 *
 * A figure is drawn 210 high, feet at (0, 0), facing left. Heroes stay that big and are shown smaller in the world
 * (`WORLD_SCALE`); `figure({ scale: WORLD_SCALE, … })` makes one that is born at world size, as zombies are.
 *
 *     const skeleton = figure({
 *       path: 'spine/mon/mon_3', bundle: 'resRemote', atlas: 'mon_3',
 *       build: { ...HUMAN, torso: 60 },           // proportions; joints follow
 *       parts: {                                  // any of PARTS; a part left out is not drawn
 *         torso: shape([-34, -60, 68, 70], '<rect …/>'),
 *         thigh: limb(24, 12, 11, ['#59708f', '#3c4d68']), …
 *       },
 *       clips: { idle: loop(2.4, STANCE, { torso: { r: wave(2) } }), … },
 *     });
 *
 * A part is drawn around its joint: (0, 0) is the shoulder of an arm, the hip of a torso, the neck of a head; y points
 * down as everywhere in SVG. `arm`, `fore` (the forearm), `hand`, `thigh` and `shin` serve both sides, the far side a
 * little darker.
 * Turning a bone by minus degrees swings a hanging limb forwards (to the left); plus degrees lean torso and head forwards.
 * Clips are written with `loop` and `once` of keyframes.ts; times are parts of their length.
 */
import type { BoneData, ClipData, Key, SlotData } from '../../src/engine/skeleton/data';
import { toSvg, type BundleName, type Drawing, type Part, type Picture, type SkeletonSource } from '../source';

export * from './keyframes';
export * from './shapes';

/**
 * Scale of heroes and pets in the world (`HERO_SCALE` in the game). Heroes' guns and what they fire are drawn for the
 * world itself: the node that holds a hero's gun undoes this scale.
 */
export const WORLD_SCALE = 0.56;

export interface Proportions {
  /** Thigh, and shin with its foot: together the height of the hips. */
  thigh: number;
  shin: number;
  /** Hips to neck. */
  torso: number;
  /** Hips to shoulders. */
  shoulderHeight: number;
  /** Half the distance between the hips, and between the shoulders. */
  hips: number;
  shoulders: number;
  arm: number;
  forearm: number;
}

export const HUMAN: Proportions = {
  thigh: 23,
  shin: 25,
  torso: 52,
  shoulderHeight: 43,
  hips: 11,
  shoulders: 22,
  arm: 23,
  forearm: 20,
};

/**
 * Everything that can be drawn; `lids` are the closed eyes over the head. `pack` is whatever hangs on the back, a cape
 * too, and `tail` a ponytail, which nobody wears so far: these two follow late.
 */
export const PARTS = [
  'shadow',
  'pack',
  'thigh',
  'shin',
  'arm',
  'fore',
  'hand',
  'torso',
  'tail',
  'head',
  'lids',
] as const;
export type PartName = (typeof PARTS)[number];

/** A drawing around its joint: left, top, width and height of its box, y down. */
export interface Shape {
  box: readonly [x: number, y: number, w: number, h: number];
  svg: Drawing;
  /** Texture pixels per unit of the drawing; 2 unless said. */
  density?: number;
  /** An atlas of its own, when many figures show the same. */
  atlas?: string;
}

export interface FigureSource {
  path: string;
  bundle: BundleName;
  atlas: string;
  build?: Proportions;
  parts: Partial<Record<PartName, Shape>>;
  clips: Record<string, ClipData>;
  /** 1 = 210 high. */
  scale?: number;
  /** Size at rest before `scale`, when hair or hat reach higher than usual. */
  width?: number;
  height?: number;
  /** Bones, slots and parts beyond the common ones; a bone names its parent. */
  bones?: (Omit<BoneData, 'parent'> & { parent: string })[];
  slots?: (Omit<SlotData, 'bone'> & { bone: string; below?: string })[];
  extraParts?: Record<string, Record<string, Shape>>;
}

type NamedBone = Omit<BoneData, 'parent'> & { parent: string };

const bonesOf = (b: Proportions): NamedBone[] => [
  { name: 'root', parent: '' },
  { name: 'shadow', parent: 'root' },
  { name: 'hips', parent: 'root', y: b.thigh + b.shin },
  { name: 'thighFar', parent: 'hips', x: -b.hips },
  { name: 'shinFar', parent: 'thighFar', y: -b.thigh },
  { name: 'thighNear', parent: 'hips', x: b.hips },
  { name: 'shinNear', parent: 'thighNear', y: -b.thigh },
  { name: 'torso', parent: 'hips' },
  { name: 'pack', parent: 'torso', x: b.shoulders * 0.6, y: b.shoulderHeight },
  { name: 'armFar', parent: 'torso', x: -b.shoulders, y: b.shoulderHeight },
  { name: 'foreFar', parent: 'armFar', y: -b.arm },
  { name: 'handFar', parent: 'foreFar', y: -b.forearm },
  { name: 'head', parent: 'torso', x: -2, y: b.torso },
  // A ponytail.
  { name: 'tail', parent: 'head', x: 24, y: 52 },
  { name: 'armNear', parent: 'torso', x: b.shoulders, y: b.shoulderHeight },
  { name: 'foreNear', parent: 'armNear', y: -b.arm },
  { name: 'handNear', parent: 'foreNear', y: -b.forearm },
  // What the near hand holds points along the bone's y: forwards while the arm hangs.
  { name: 'weapon', parent: 'handNear', rotation: 90 },
];

/** Slot, bone, part. From back to front. */
const SLOTS: readonly (readonly [slot: string, bone: string, part: PartName])[] = [
  ['shadow', 'shadow', 'shadow'],
  ['tail', 'tail', 'tail'],
  ['pack', 'pack', 'pack'],
  ['armFar', 'armFar', 'arm'],
  ['handFar', 'handFar', 'hand'],
  ['foreFar', 'foreFar', 'fore'],
  ['shinFar', 'shinFar', 'shin'],
  ['thighFar', 'thighFar', 'thigh'],
  ['shinNear', 'shinNear', 'shin'],
  ['thighNear', 'thighNear', 'thigh'],
  ['torso', 'torso', 'torso'],
  ['head', 'head', 'head'],
  ['lids', 'head', 'lids'],
  ['armNear', 'armNear', 'arm'],
  ['handNear', 'handNear', 'hand'],
  ['foreNear', 'foreNear', 'fore'],
];

/** What hangs on the far side is a little darker. */
export const FAR_SIDE_COLOR = 0xc4c4d4;

/** The picture of a shape, placed around its joint. What reaches beyond its box is kept (`overflow`). */
export function partOf(
  path: string,
  { bundle, atlas }: Pick<Picture, 'bundle' | 'atlas'>,
  { box: [x, y, w, h], svg, density = 2 }: Shape,
): Part & { picture: Picture; x: number; y: number } {
  const shifted = (): string => `<g transform="translate(${-x} ${-y})">${toSvg(svg)}</g>`;
  return {
    picture: { path, bundle, atlas, w, h, density, overflow: true, svg: shifted },
    x: x + w / 2,
    y: -(y + h / 2),
  };
}

export function figure(source: FigureSource): SkeletonSource {
  const { path, bundle, atlas, scale = 1 } = source;
  const named = [...bonesOf(source.build ?? HUMAN), ...(source.bones ?? [])];
  const index = new Map(named.map((b, i) => [b.name, i]));
  const indexOf = (bone: string): number => {
    const i = index.get(bone);
    if (i === undefined) throw new Error(`${path}: no bone "${bone}"`);
    return i;
  };
  const bones = named.map(({ parent, x = 0, y = 0, ...rest }): BoneData => ({
    ...rest,
    parent: parent ? indexOf(parent) : -1,
    ...(x && { x: x * scale }),
    ...(y && { y: y * scale }),
  }));

  const part = (name: string, shape: Shape): Part => {
    const { picture, x, y } = partOf(`${path}/${name}`, { bundle, atlas: shape.atlas ?? atlas }, shape);
    return { picture, x: x * scale, y: y * scale, width: picture.w * scale, height: picture.h * scale };
  };
  const commonParts = new Map<PartName, Part>();
  for (const name of PARTS) {
    const shape = source.parts[name];
    if (shape) commonParts.set(name, part(name, shape));
  }

  const slots: SlotData[] = [];
  const parts: SkeletonSource['parts'] = {};
  for (const [slot, bone, name] of SLOTS) {
    const p = commonParts.get(name);
    if (!p) continue;
    parts[slot] = { [name]: p };
    slots.push({
      name: slot,
      bone: indexOf(bone),
      // Eyes are open until a clip shuts them.
      ...(name !== 'lids' && { attachment: name }),
      ...(slot.endsWith('Far') && { color: FAR_SIDE_COLOR }),
    });
  }
  for (const { bone, below, ...slot } of source.slots ?? []) {
    const place = below ? slots.findIndex((s) => s.name === below) : slots.length;
    slots.splice(place < 0 ? slots.length : place, 0, { ...slot, bone: indexOf(bone) });
  }
  for (const [slot, shapes] of Object.entries(source.extraParts ?? {})) {
    parts[slot] = Object.fromEntries(Object.entries(shapes).map(([name, s]) => [name, part(name, s)]));
  }

  return {
    path,
    bundle,
    width: (source.width ?? 84) * scale,
    height: (source.height ?? 205) * scale,
    bones,
    slots,
    parts,
    clips: Object.fromEntries(Object.entries(source.clips).map(([name, c]) => [name, scaleClip(c, scale, slots)])),
  };
}

/** Scales the distances in a clip, and leaves out what it does to common slots that the figure doesn't have. */
function scaleClip(clip: ClipData, scale: number, figureSlots: SlotData[]): ClipData {
  const scaled = (keys: Key[] | undefined): Key[] | undefined => keys?.map(([t, v, e]) => [t, v * scale, e]);
  const bones = Object.entries(clip.bones ?? {}).map(([name, c]) => [
    name,
    { ...c, ...(c.x && { x: scaled(c.x) }), ...(c.y && { y: scaled(c.y) }) },
  ]);
  const slots = Object.entries(clip.slots ?? {}).filter(
    ([name]) => figureSlots.some((s) => s.name === name) || !SLOTS.some(([slot]) => slot === name),
  );
  return {
    duration: clip.duration,
    bones: Object.fromEntries(bones) as ClipData['bones'],
    ...(slots.length && { slots: Object.fromEntries(slots) }),
  };
}

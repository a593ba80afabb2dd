/**
 * The skeleton of heroes and of nearly all two-legged zombies.
 *
 * A figure is about 210 units high and faces left. Its feet are at (0, 0). The game scales heroes down to world size
 * (`WORLD_SCALE`). Zombies are created at world size with `figure({ scale: WORLD_SCALE, … })`.
 *
 *     const skeleton = figure({
 *       path: 'spine/mon/mon_3', bundle: 'resRemote', atlas: 'mon_3',
 *       build: { ...HUMAN, torso: 60 },           // proportions; they determine the joints
 *       parts: {                                  // any of PARTS; missing parts are not drawn
 *         torso: shape([-34, -60, 68, 70], '<rect …/>'),
 *         thigh: limb(24, 12, 11, ['#59708f', '#3c4d68']), …
 *       },
 *       clips: { idle: loop(2.4, STANCE, { torso: { r: wave(2) } }), … },
 *     });
 *
 * The origin of each part is its joint: the shoulder for an arm, the hips for a torso, the neck for a head. The y axis
 * points down, as in SVG. Arms and legs are drawn once and used on both sides. They are slightly darker on the far
 * side.
 * A negative rotation swings a hanging limb forwards. A positive rotation leans the torso and the head forwards. To
 * create clips, use `loop` and `once` from keyframes.ts.
 */
import type { BoneData, ClipData, Key, SlotData } from '../../src/engine/skeleton/data';
import { toSvg, type BundleName, type Drawing, type Part, type Picture, type SkeletonSource } from '../source';

export * from './keyframes';
export * from './shapes';

/**
 * Scale of heroes and pets in the world. It must match `HERO_SCALE` in the game. The guns of heroes are drawn at world
 * size, because the gun's node cancels this scale.
 */
export const WORLD_SCALE = 0.56;

export interface Proportions {
  /** Lengths of the thigh and of the shin with its foot. Their sum is the height of the hips. */
  thigh: number;
  shin: number;
  /** Distance from hips to neck. */
  torso: number;
  /** Distance from hips to shoulders. */
  shoulderHeight: number;
  /** Horizontal distances of the hip joints and the shoulder joints from the middle of the body. */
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
 * The parts of a figure. `lids` are closed eyes, drawn over the head. `pack` is a cape or another object on the back.
 * `tail` is a ponytail, which is currently unused. `pack` and `tail` follow the body with a delay.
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

/** A drawing whose origin is its joint. `box` is its bounding box, with the y axis pointing down. */
export interface Shape {
  box: readonly [x: number, y: number, w: number, h: number];
  svg: Drawing;
  /** Texture pixels per design unit, 2 by default. */
  density?: number;
  /** Atlas of the shape, by default the figure's own. Set it for parts that many figures share. */
  atlas?: string;
}

export interface FigureSource {
  path: string;
  bundle: BundleName;
  atlas: string;
  build?: Proportions;
  parts: Partial<Record<PartName, Shape>>;
  clips: Record<string, ClipData>;
  /** Scale of the figure, 1 by default. */
  scale?: number;
  /** Size of the figure before scaling. Set it if hair or hats are larger than usual. */
  width?: number;
  height?: number;
  /**
   * Additional bones, slots and parts. `parent` is the name of the parent bone. The new slot is drawn directly behind
   * the slot `below`, or in front of all others if `below` isn't set.
   */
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
  { name: 'tail', parent: 'head', x: 24, y: 52 },
  { name: 'armNear', parent: 'torso', x: b.shoulders, y: b.shoulderHeight },
  { name: 'foreNear', parent: 'armNear', y: -b.arm },
  { name: 'handNear', parent: 'foreNear', y: -b.forearm },
  // The bone of a held object, which points forwards while the arm hangs down.
  { name: 'weapon', parent: 'handNear', rotation: 90 },
];

/** Slots from back to front, each with its bone and its part. */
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

/** Tint that makes parts on the far side slightly darker. */
export const FAR_SIDE_COLOR = 0xc4c4d4;

/** Creates a skeleton part from a shape. Drawings can extend beyond the shape's box. */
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
      // The eyes are open until a clip shows the lids.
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

/** Scales the distances in a clip, and removes tracks of standard slots that the figure doesn't have. */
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

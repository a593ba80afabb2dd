/** The skeleton and the clips that all four-legged zombies share. */
import type { BoneData, ClipData } from '../../src/engine/skeleton/data';
import type { Part, SkeletonSource } from '../source';
import { floorShadow, loop, once, partOf, wave, WORLD_SCALE, type BoneTracks, type Shape } from '../rig';
import type { ZombieOptions } from './figure';
import { keyframes } from './moves';

/**
 * Measures and drawings from which `beast` builds a skeleton. Bone positions count y upwards,
 * while the drawings count it downwards from their joint. Heads point to the left, so a negative x
 * is forwards.
 */
export interface Beast {
  /**
   * The body's joint lies midway, so 76 puts the shoulders at -38 and the hips at 38. The shadow's
   * half-width follows as 0.62 of it, about 47.
   */
  shoulderToHip: number;
  /** Lengths of the upper and the lower leg. Their sum is the height of the shoulders and the hips. */
  legs: [upper: number, lower: number];
  /** Position of the head's joint relative to the shoulders. */
  neck: [x: number, y: number];
  size: [width: number, height: number];
  /** Draws the jaw in front of the head instead of behind it. */
  isJawInFront?: true;
  /**
   * `upper` and `lower` are the parts of the front legs. The hind legs use them, too, unless `hindUpper` and
   * `hindLower` are set.
   */
  parts: Record<'body' | 'head' | 'jaw' | 'upper' | 'lower', Shape> &
    Partial<Record<'tail' | 'hindUpper' | 'hindLower', Shape>>;
}

// Keyframes are written as "time:value:easing", with times as fractions of the clip.
const gait = (lift: number, swing: number): BoneTracks => {
  // Negative angles bring a foot forwards. In the first half the leg sweeps back from -swing to
  // swing, and the rest of the clip brings it forwards again. There is no key at 1, and delayed
  // copies go past it (0.76 + 0.6 = 1.36), so these tracks belong in `loop`, not in `once`.
  const step = keyframes(`0:${-swing} 0.5:${swing} 0.76:0`);
  // The knee stays almost straight while the leg sweeps back and folds by 44 just as the leg
  // passes the middle on its way forwards, which lifts the foot.
  const knee = keyframes('0:4 0.5:6 0.74:-44');
  const delayed = (b: typeof step, by: number) => b.map(([t, v, e]): [number, number, typeof e] => [t + by, v, e]);
  // A knee has the same delay as its leg, or it would fold while the foot is on the ground. The
  // near front and the far hind leg move almost together, 0.1 apart, and the other diagonal pair
  // follows half a clip later.
  return {
    body: { y: wave(lift, 0.12, 2), r: wave(1.6, 0.2) },
    head: { r: wave(5, 0.3, 2) },
    tail: { r: wave(10, 0.4) },
    foreNear: { r: step },
    foreNearLow: { r: knee },
    hindFar: { r: delayed(step, 0.1) },
    hindFarLow: { r: delayed(knee, 0.1) },
    foreFar: { r: delayed(step, 0.5) },
    foreFarLow: { r: delayed(knee, 0.5) },
    hindNear: { r: delayed(step, 0.6) },
    hindNearLow: { r: delayed(knee, 0.6) },
  };
};

/**
 * Unlike in `gait`, the two front legs move together, and so do the hind ones, with the far leg
 * 0.08 behind. At 0 the front legs reach forwards and the hind legs back; around 0.5 they meet
 * under the body. The jaw's single key holds it open.
 */
const gallop: BoneTracks = {
  body: { y: keyframes('0:-4 0.3:12 0.55:4 0.8:-6'), r: wave(9, 0.1) },
  head: { r: wave(9, 0.55) },
  jaw: { r: keyframes('0:16') },
  tail: { r: wave(16, 0.3, 1, -14) },
  foreNear: { r: keyframes('0:-58 0.45:48') },
  foreNearLow: { r: keyframes('0:6 0.5:0 0.75:-60') },
  foreFar: { r: keyframes('0.08:-58 0.53:48') },
  foreFarLow: { r: keyframes('0.08:6 0.58:0 0.83:-60') },
  hindNear: { r: keyframes('0:52 0.5:-50') },
  hindNearLow: { r: keyframes('0:0 0.26:-54 0.5:6') },
  hindFar: { r: keyframes('0.08:52 0.58:-50') },
  hindFarLow: { r: keyframes('0.08:0 0.34:-54 0.58:6') },
};

/** The beast crouches and leaps forwards. */
const pounce: BoneTracks = {
  body: {
    x: keyframes('0:0 0.5:16 0.64:18:in 0.8:-26:out 1:0'),
    y: keyframes('0:0 0.5:-12 0.64:-12:in 0.74:14:out 0.84:-2 1:0'),
    r: keyframes('0:0 0.5:-7 0.64:-9:in 0.76:-14 0.84:8 1:0'),
  },
  shadow: { x: keyframes('0:0 0.5:12 0.8:-22 1:0') },
  head: { r: keyframes('0:0 0.5:16 0.64:20:in 0.8:-14:out 1:0') },
  jaw: { r: keyframes('0:0 0.5:12 0.72:40 0.8:2:out 1:0') },
  tail: { r: keyframes('0:0 0.5:-24 0.8:20 1:0') },
  foreNear: { r: keyframes('0:0 0.5:-24 0.64:-28:in 0.78:-66:out 0.88:-12 1:0') },
  foreFar: { r: keyframes('0:0 0.5:-20 0.64:-24:in 0.78:-78:out 0.88:-16 1:0') },
  foreNearLow: { r: keyframes('0:0 0.5:20 0.78:8 1:0') },
  foreFarLow: { r: keyframes('0:0 0.5:20 0.78:8 1:0') },
  hindNear: { r: keyframes('0:0 0.5:-34 0.78:46:out 1:0') },
  hindFar: { r: keyframes('0:0 0.5:-30 0.78:40:out 1:0') },
  hindNearLow: { r: keyframes('0:0 0.5:40 0.78:0 1:0') },
  hindFarLow: { r: keyframes('0:0 0.5:38 0.78:0 1:0') },
};

/** The beast rears up and slams its front legs down. */
const rear: BoneTracks = {
  body: {
    x: keyframes('0:0 0.3:4 0.6:22 0.7:24:in 0.8:-14:out 1:0'),
    y: keyframes('0:0 0.3:-10 0.6:34 0.7:37:in 0.8:-12:out 0.9:-8 1:0'),
    r: keyframes('0:0 0.3:6 0.6:-42 0.7:-46:in 0.8:8:out 1:0'),
  },
  shadow: { sx: keyframes('0:1 0.6:0.8 0.8:1.15 1:1') },
  head: { r: keyframes('0:0 0.3:10 0.6:24 0.7:28:in 0.8:-16:out 1:0') },
  jaw: { r: keyframes('0:0 0.5:30 0.84:34 1:0') },
  tail: { r: keyframes('0:0 0.6:30 0.84:-20 1:0') },
  foreNear: { r: keyframes('0:0 0.6:-44 0.7:-52:in 0.8:14:out 1:0') },
  foreFar: { r: keyframes('0:0 0.6:-60 0.7:-66:in 0.8:10:out 1:0') },
  foreNearLow: { r: keyframes('0:0 0.6:-38 0.8:0 1:0') },
  foreFarLow: { r: keyframes('0:0 0.6:-44 0.8:0 1:0') },
  hindNear: { r: keyframes('0:0 0.6:34 0.8:-10 1:0') },
  hindFar: { r: keyframes('0:0 0.6:40 0.8:-8 1:0') },
};

/** The beast inhales and spits in a high arc. */
const spit: BoneTracks = {
  body: {
    y: keyframes('0:0 0.4:-12 0.6:8:out 1:0'),
    r: keyframes('0:0 0.4:8 0.6:-16:out 0.8:-12 1:0'),
    sy: keyframes('0:1 0.4:1.14 0.6:0.94:out 1:1'),
  },
  head: { r: keyframes('0:0 0.4:24 0.46:26:in 0.6:-30:out 0.8:-24 1:0') },
  jaw: { r: keyframes('0:0 0.46:0:in 0.58:44:out 0.8:36 1:0') },
  tail: { r: keyframes('0:0 0.46:-20 0.62:26 1:0') },
  foreNear: { r: keyframes('0:0 0.4:-14 0.6:8 1:0') },
  hindNear: { r: keyframes('0:0 0.4:-12 0.6:14 1:0') },
};

/** The beast falls and rolls onto its back. */
const roll: BoneTracks = {
  body: {
    x: keyframes('0:0 0.4:30:out 1:40'),
    y: keyframes('0:0 0.2:26:out 0.46:-14:in 0.55:-6:out 0.64:-14 1:-14'),
    r: keyframes('0:0 0.2:-50 0.46:-178:in 0.55:-170:out 0.64:-180 1:-180'),
  },
  shadow: { x: keyframes('0:0 0.46:34 1:40') },
  head: { r: keyframes('0:0 0.2:-30 0.5:24 0.64:10 1:10') },
  jaw: { r: keyframes('0:0 0.2:36 1:26') },
  tail: { r: keyframes('0:0 0.3:50 0.6:-20 1:-10') },
  foreNear: { r: keyframes('0:0 0.2:-50 0.5:30 0.6:-20 0.7:6 1:0') },
  foreFar: { r: keyframes('0:0 0.2:-30 0.5:40 0.62:-26 0.74:8 1:0') },
  hindNear: { r: keyframes('0:0 0.2:50 0.5:-30 0.6:20 0.7:-6 1:0') },
  hindFar: { r: keyframes('0:0 0.2:30 0.5:-40 0.62:26 0.74:-8 1:0') },
};

/**
 * No leg has a track, yet the legs hang from the body bone and follow it, so larger movements of
 * the body would visibly shift the feet. `sy` swings around 1, the resting scale.
 */
const breathing: BoneTracks = {
  body: { sy: wave(0.025, 0.3, 2, 1), y: wave(0.8, 0.3, 2) },
  head: { r: keyframes('0:-3 0.34:7 0.6:6 0.66:-8:out 0.84:-6') },
  jaw: { r: wave(5, 0.2, 2, 6) },
  tail: { r: wave(12, 0.2, 2) },
};

/**
 * Painted from back to front: the far legs go behind the body and the near ones before it. The
 * names double as bone names, because `customSkeleton` finds the bone of a slot by its name, so a
 * slot renamed here needs the same change in the bones of `beast` and in the clips.
 */
const SLOTS = [
  'tail',
  'hindFar',
  'hindFarLow',
  'foreFar',
  'foreFarLow',
  'body',
  'hindNear',
  'hindNearLow',
  'foreNear',
  'foreNearLow',
  'jaw',
  'head',
] as const;
const PART_OF_SLOT: Record<(typeof SLOTS)[number], keyof Beast['parts']> = {
  tail: 'tail',
  hindFar: 'hindUpper',
  hindFarLow: 'hindLower',
  foreFar: 'upper',
  foreFarLow: 'lower',
  body: 'body',
  hindNear: 'hindUpper',
  hindNearLow: 'hindLower',
  foreNear: 'upper',
  foreNearLow: 'lower',
  jaw: 'jaw',
  head: 'head',
};

/** Fades out the given slots and the shadow at the end of a clip. */
export const fadeOut = (slots: readonly string[], seconds: number): ClipData['slots'] =>
  Object.fromEntries(
    ['shadow', ...slots].map((s) => [
      s,
      {
        alpha: [
          [0, 1],
          [seconds * 0.76, 1],
          [seconds, 0],
        ],
      },
    ]),
  );

/**
 * The clips move bones by fixed names, so all beasts get the same bones and differ in lengths and
 * drawings. The body stands at a + c, 24 + 26 = 50 for the dogs; the knee is 24 lower, at 26, and
 * the lower leg fills the rest down to 0.
 */
export function beast(options: ZombieOptions, b: Beast): SkeletonSource {
  const [a, c] = b.legs;
  const front = -b.shoulderToHip / 2;
  const back = b.shoulderToHip / 2;
  const leg = (name: string, x: number) => [
    { name, parent: 'body', x, y: 0 },
    { name: `${name}Low`, parent: name, y: -a },
  ];
  // Big beasts take 1.3 times as long to run, pounce and die: a run lasts 0.598 seconds instead of
  // 0.46. Walking goes by `stepTime`, and the other clips keep their length.
  const k = options.isBig ? 1.3 : 1;
  const { upper, lower } = b.parts;
  // The fallbacks come first, so a beast's own hind parts replace them in the spread.
  const parts = { hindUpper: upper, hindLower: lower, ...b.parts };
  const order = b.isJawInFront ? ([...SLOTS.filter((slot) => slot !== 'jaw'), 'jaw'] as const) : SLOTS;
  // Slots without a drawing are dropped, as for the drain cleaner, who has no tail. The bone
  // stays, so the clips can still move it.
  const drawn = order.flatMap((slot): [string, Shape][] => {
    const part = parts[PART_OF_SLOT[slot]];
    return part ? [[slot, part]] : [];
  });
  const clips: Record<string, () => ClipData> = {
    idle: () => loop(2.2, {}, breathing),
    move: () => loop(options.stepTime, {}, gait(2, 24)),
    run: () => loop(0.46 * k, {}, gallop),
    atk: () => once(0.75 * k, {}, pounce),
    // `hit` is a slam, and `shutAll` spits several bombs.
    hit: () => once(1.25, {}, rear),
    shutAll: () => once(1.15, {}, spit),
    // The fade has to get the clip's own length: at 0.95 seconds it starts at 0.722 and ends with
    // the clip. It covers only the shadow and the slots that are drawn.
    die: () =>
      once(
        0.95 * k,
        {},
        roll,
        fadeOut(
          drawn.map(([slot]) => slot),
          0.95 * k,
        ),
      ),
  };
  return customSkeleton(options, {
    size: b.size,
    shadowRadius: b.shoulderToHip * 0.62,
    bones: [
      { name: 'body', parent: 'root', y: a + c },
      { name: 'tail', parent: 'body', x: back, y: 8 },
      { name: 'head', parent: 'body', x: front + b.neck[0], y: b.neck[1] },
      { name: 'jaw', parent: 'head' },
      ...leg('foreFar', front + 2),
      ...leg('foreNear', front + 14),
      ...leg('hindFar', back - 12),
      ...leg('hindNear', back - 2),
    ],
    slots: drawn.map(([name, part]) => ({ name, part, ...(name.includes('Far') && { color: 0xb8b8cc }) })),
    clips,
  });
}

interface CustomSkeleton {
  size: [width: number, height: number];
  /** Half the width of the shadow. */
  shadowRadius: number;
  /**
   * Parents are given by name. `customSkeleton` adds `root` and `shadow` itself, so they mustn't
   * be listed here, but `root` can be used as a parent.
   */
  bones: (Omit<BoneData, 'parent'> & { parent: string })[];
  /** Slots from back to front, each attached to the bone with the same name. */
  slots: { name: string; color?: number; part: Shape }[];
  clips: Record<string, () => ClipData>;
}

/** Creates a skeleton with custom bones. The root bone scales the drawings to world size. */
export function customSkeleton(options: ZombieOptions, source: CustomSkeleton): SkeletonSource {
  const path = `spine/mon/${options.name}`;
  // The shadow hangs from the root and not from the body, so it stays on the ground when the body
  // leaps or rolls.
  const bones = [{ name: 'shadow', parent: 'root' }, ...source.bones];
  // Has the same order as the bones returned below, root at 0 and shadow at 1, since parents and
  // slots refer to bones by index. An unknown name would give -1.
  const names = ['root', ...bones.map((b) => b.name)];
  const slots = [{ name: 'shadow', part: floorShadow(source.shadowRadius) }, ...source.slots];
  const { atlas = 'zombies' } = options;
  const density = options.isBig ? 1.5 : 1;
  const part = (name: string, shape: Shape): Part =>
    partOf(`${path}/${name}`, { bundle: 'resRemote', atlas }, { ...shape, density });
  // Builds only the requested clips. A missing one throws here, while the skeleton is being made,
  // and not when the zombie is about to play it.
  const clips = options.clipNames.map((act) => {
    const make = source.clips[act];
    if (!make) throw new Error(`${options.name} has no clip "${act}"`);
    return [act, make()] as const;
  });
  // Slot, bone, attachment and part share one name. The shapes are taken out of the slots and go
  // into `parts`, where each slot has a single attachment.
  return {
    path,
    bundle: 'resRemote',
    width: source.size[0] * WORLD_SCALE,
    height: source.size[1] * WORLD_SCALE,
    bones: [
      { name: 'root', parent: -1, scaleX: WORLD_SCALE, scaleY: WORLD_SCALE },
      ...bones.map((b) => ({ ...b, parent: names.indexOf(b.parent) })),
    ],
    slots: slots.map(({ part: _, ...slot }) => ({ ...slot, bone: names.indexOf(slot.name), attachment: slot.name })),
    parts: Object.fromEntries(slots.map((slot) => [slot.name, { [slot.name]: part(slot.name, slot.part) }])),
    clips: Object.fromEntries(clips),
  };
}

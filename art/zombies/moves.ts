/** How zombies walk, attack and fall. Clips add these movements to the zombie's stance. */
import { EASE_IN, EASE_OUT, OVERSHOOT, STEPPED, wave, type BoneTracks, type Keyframe } from '../rig';

/**
 * The short names that may stand third in a keyframe, with the easing each one means. `as const`
 * keeps the keys as literal types, which the cast in `keyframes` builds on. A new easing needs
 * only a new entry here, as the check for unknown names reads the same table.
 */
const EASINGS = { hold: STEPPED, in: EASE_IN, out: EASE_OUT, overshoot: OVERSHOOT } as const;

/**
 * Parses keyframes in the format "time:value:easing time:value …". Times are fractions of the clip. The easing applies
 * until the next keyframe.
 */
export const keyframes = (text: string): Keyframe[] =>
  text.split(' ').map((keyframe) => {
    // "0.68:-9:out" gives three parts, while "0.3:9" gives two and leaves `easing` undefined. The
    // parts are still text at this point. Keyframes must be separated by exactly one space: a
    // second space would make an empty keyframe with NaN as its value.
    const [time, value, easing] = keyframe.split(':');
    // Without this check a misspelt name would turn into undefined on the next line, just like an
    // easing that was left out, and the mistake would show only as a slightly different movement.
    // The tables below are parsed while the module loads, so a wrong name there stops the program
    // at once and not when the clip is first played.
    if (easing && !(easing in EASINGS)) throw new Error(`no easing "${easing}"`);
    // The result is a tuple in the order time, value, easing: "0.66:-23:in" becomes [0.66, -23,
    // EASE_IN]. Without an easing the lookup yields undefined, and the choice is left to the rig.
    // The cast is needed because the compiler sees only a string after the split.
    return [Number(time), Number(value), EASINGS[easing as keyof typeof EASINGS]];
  });

/**
 * A walk that repeats: no track has a keyframe at time 1, so the last value leads back to the
 * first. The near thigh swings from -30 to 20 in the first half, and its shin bends to 50 at 0.72,
 * while the thigh returns, to lift the foot. The far leg has its own uneven timing, which gives
 * the drag. A single keyframe, as in the x tracks, is a constant offset that keeps the legs apart.
 * The shadow's wave swings around 1 because it is a scale; around 0 the shadow would vanish.
 */
export const shamble: BoneTracks = {
  hips: {
    y: keyframes('0:-2 0.16:-5 0.4:1 0.6:-3 0.82:1'),
    r: wave(2.4, 0.2),
  },
  shadow: { sx: wave(0.04, 0.2, 1, 1) },
  thighNear: {
    r: keyframes('0:-30 0.5:20 0.78:-10'),
    x: keyframes('0:-5'),
  },
  shinNear: { r: keyframes('0:6 0.14:10 0.5:10 0.72:50') },
  // The far leg drags behind and then catches up.
  thighFar: {
    r: keyframes('0:22 0.4:0 0.56:-16 0.7:-12'),
    x: keyframes('0:5'),
  },
  shinFar: { r: keyframes('0:12 0.3:26 0.56:4 0.8:4') },
  torso: { r: keyframes('0:3 0.5:-3') },
  head: { r: keyframes('0.08:-5 0.58:6') },
  armNear: { r: wave(8, 0.05) },
  foreNear: { r: wave(7, 0.2) },
  armFar: { r: wave(9, 0.55) },
  foreFar: { r: wave(7, 0.7) },
  pack: { r: wave(3, 0.3) },
};

/**
 * One full stride of a thigh: from -46 to 40 in the first half of the clip, and back in the second
 * half by way of the repeat. Both legs use this curve, so a change here keeps them alike.
 */
const THIGH: Keyframe[] = keyframes('0:-46 0.5:40');
/**
 * Timed to fit THIGH. The knee is nearly straight, at 10, while the thigh swings back, and it
 * bends most, to 82 at 0.7, while the thigh returns. That lifts the foot clear of the ground. If
 * the turning point of THIGH moves, this peak has to move with it.
 */
const SHIN: Keyframe[] = keyframes('0:8 0.14:20 0.4:10 0.7:82 0.92:24');
/**
 * Shifts a leg's curve by half a clip, so one leg swings back while the other comes forwards. The
 * times are not wrapped: SHIN's keyframe at 0.92 becomes 1.42, and the first one starts at 0.5.
 * The result therefore suits only clips that repeat. It builds new keyframes and leaves the given
 * ones untouched, which matters because the near leg uses the same arrays.
 */
const halfLater = (step: Keyframe[]): Keyframe[] => step.map(([t, v, e]) => [t + 0.5, v, e]);
/**
 * There are two steps in each clip, so the hips repeat the same bounce half a clip later: -5, -8
 * and 5 at 0, 0.12 and 0.34, then again at 0.5, 0.62 and 0.84. The torso, head and pack swing
 * twice per clip to match. The torso leans around 14 and the head around -12, which nearly cancel,
 * so the head stays almost level. The arms swing once per clip, half a clip apart like the legs.
 * Change the number of steps in all of these together.
 */
export const sprint: BoneTracks = {
  hips: { y: keyframes('0:-5 0.12:-8 0.34:5 0.5:-5 0.62:-8 0.84:5') },
  thighNear: { r: THIGH, x: keyframes('0:-8') },
  shinNear: { r: SHIN },
  thighFar: { r: halfLater(THIGH), x: keyframes('0:8') },
  shinFar: { r: halfLater(SHIN) },
  torso: { r: wave(3, 0.1, 2, 14) },
  head: { r: wave(6, 0.2, 2, -12) },
  // The arms trail behind the body.
  armNear: { r: wave(16, 0.1, 1, 120) },
  foreNear: { r: wave(16, 0.25, 1, 24) },
  armFar: { r: wave(16, 0.6, 1, 134) },
  foreFar: { r: wave(16, 0.75, 1, 20) },
  pack: { r: wave(6, 0.25, 2) },
};

/**
 * Movements stay small because the zombie stands still. Both thighs share one wave, so the legs
 * sway together under the hips, and the shins have no track and keep the pose of the stance. The
 * torso stretches by 1.4 percent around a scale of 1, twice per clip, which looks like breathing.
 * The jerk of the head covers 16 degrees, from 7 to -9, within 6 percent of the clip.
 */
export const idle: BoneTracks = {
  hips: { x: wave(2, 0.2) },
  thighFar: { r: wave(2.4, 0.7) },
  thighNear: { r: wave(2.4, 0.7) },
  torso: { r: wave(2.4, 0.25), sy: wave(0.014, 0.3, 2, 1) },
  // The head sinks to one side and suddenly jerks up.
  head: { r: keyframes('0:-4 0.3:9 0.62:7 0.68:-9:out 0.84:-6') },
  armNear: { r: wave(5, 0.4) },
  foreNear: { r: wave(6, 0.55) },
  armFar: { r: wave(5, 0.5) },
  foreFar: { r: wave(7, 0.65) },
  pack: { r: wave(1.6, 0.5) },
};

/** The zombie raises both arms, pauses, and lunges at its target. */
export const bite: BoneTracks = {
  hips: {
    x: keyframes('0:0 0.5:9 0.66:10:in 0.8:-16:out 1:0'),
    y: keyframes('0:0 0.5:-4 0.68:3:in 0.8:-7 1:0'),
  },
  thighNear: { r: keyframes('0:0 0.5:-10 0.8:26 1:0') },
  shinNear: { r: keyframes('0:0 0.5:12 0.8:4 1:0') },
  thighFar: { r: keyframes('0:0 0.5:-8 0.66:-26 0.8:-16 1:0') },
  shinFar: { r: keyframes('0:0 0.5:8 0.66:22 0.8:14 1:0') },
  torso: { r: keyframes('0:0 0.5:-20 0.66:-23:in 0.8:16:out 0.88:19 1:0') },
  head: { r: keyframes('0:0 0.5:12 0.66:14:in 0.8:-16:out 1:0') },
  armNear: { r: keyframes('0:0 0.5:-64:out 0.66:-72:in 0.8:26:out 0.88:34 1:0') },
  foreNear: { r: keyframes('0:0 0.5:-26 0.66:-20 0.8:8 1:0') },
  armFar: { r: keyframes('0:0 0.5:-50:out 0.68:-58:in 0.82:34:out 1:0') },
  foreFar: { r: keyframes('0:0 0.5:-30 0.82:8 1:0') },
  pack: { r: keyframes('0:0 0.6:-8 0.86:12 1:0') },
};

/** The zombie raises both fists and slams them onto the ground. */
export const slam: BoneTracks = {
  hips: {
    y: keyframes('0:0 0.34:-12 0.6:16:out 0.7:18:in 0.8:-12:hold 0.8:-12 0.9:-8 1:0'),
    x: keyframes('0:0 0.6:6 0.8:-12 1:0'),
  },
  shadow: { sx: keyframes('0:1 0.34:1.06 0.66:0.82:in 0.8:1.14 1:1') },
  thighNear: { r: keyframes('0:0 0.34:-28 0.6:8 0.8:-36 1:0') },
  shinNear: { r: keyframes('0:0 0.34:44 0.6:6 0.8:52 1:0') },
  thighFar: { r: keyframes('0:0 0.34:-28 0.6:14 0.8:-34 1:0') },
  shinFar: { r: keyframes('0:0 0.34:42 0.6:10 0.8:46 1:0') },
  torso: { r: keyframes('0:0 0.34:12 0.6:-22 0.7:-25:in 0.8:32:out 0.9:28 1:0') },
  head: { r: keyframes('0:0 0.34:-6 0.6:14 0.8:-26 1:0') },
  armNear: { r: keyframes('0:0 0.34:20 0.6:-92:out 0.7:-98:in 0.8:8:out 0.9:6 1:0') },
  foreNear: { r: keyframes('0:0 0.34:0 0.6:-12 0.8:6 1:0') },
  armFar: { r: keyframes('0:0 0.34:24 0.6:-80:out 0.7:-86:in 0.8:16:out 1:0') },
  foreFar: { r: keyframes('0:0 0.6:-12 0.8:6 1:0') },
  pack: { r: keyframes('0:0 0.7:-6 0.86:14 1:0') },
};

/** An overarm throw: the arm reaches back over the head, pauses, and swings forwards. */
export const lob: BoneTracks = {
  hips: {
    x: keyframes('0:0 0.45:9 0.65:-8:out 1:0'),
    y: keyframes('0:0 0.45:-4 0.65:2 1:0'),
  },
  thighNear: { r: keyframes('0:0 0.45:-6 0.65:22 1:0') },
  thighFar: { r: keyframes('0:0 0.45:-28 0.65:-10 1:0') },
  shinFar: { r: keyframes('0:0 0.45:34 0.65:8 1:0') },
  torso: { r: keyframes('0:0 0.45:-24 0.55:-27:in 0.69:16:out 1:0') },
  head: { r: keyframes('0:0 0.45:16 0.69:-8 1:0') },
  armNear: { r: keyframes('0:0 0.43:-116 0.55:-124:in 0.65:-54:out 0.8:34 1:0') },
  foreNear: { r: keyframes('0:0 0.45:-24 0.65:6:out 1:0') },
  armFar: { r: keyframes('0:0 0.45:-12 0.69:84 1:0') },
  pack: { r: keyframes('0:0 0.55:-7 0.77:8 1:0') },
};

/** A quick throw or the recoil of a gun. */
export const flick: BoneTracks = {
  hips: { x: keyframes('0:0 0.4:4 0.6:-3:out 0.68:6 1:0') },
  torso: { r: keyframes('0:0 0.4:-12 0.6:4:out 0.7:-8 1:0') },
  head: { r: keyframes('0:0 0.4:8 0.6:-4 1:0') },
  armNear: { r: keyframes('0:0 0.38:36 0.48:40:in 0.6:-14:out 0.7:-34 1:0') },
  foreNear: { r: keyframes('0:0 0.38:-84 0.48:-88:in 0.6:8:out 0.7:-10 1:0') },
  armFar: { r: keyframes('0:0 0.4:10 0.62:40 1:0') },
  pack: { r: keyframes('0:0 0.62:6 1:0') },
};

/** A wide backhand swing. */
export const sweep: BoneTracks = {
  hips: {
    x: keyframes('0:0 0.42:-4 0.6:4:out 1:0'),
    y: keyframes('0:0 0.42:-6 0.6:0 1:0'),
  },
  torso: { r: keyframes('0:0 0.42:20 0.5:22:in 0.62:-16:out 1:0') },
  head: { r: keyframes('0:0 0.42:-14 0.62:12 1:0') },
  armNear: { r: keyframes('0:0 0.42:38 0.5:42:in 0.62:-16:out 0.74:-28 1:0') },
  foreNear: { r: keyframes('0:0 0.42:-88 0.5:-92:in 0.62:-4:out 1:0') },
  armFar: { r: keyframes('0:0 0.42:54 0.62:110:out 1:0') },
  thighNear: { r: keyframes('0:0 0.42:-10 0.62:10 1:0') },
  thighFar: { r: keyframes('0:0 0.42:6 0.62:-12 1:0') },
  pack: { r: keyframes('0:0 0.5:8 0.66:-8 1:0') },
};

/** The zombie throws several objects into the air with both arms. */
export const heave: BoneTracks = {
  hips: { y: keyframes('0:0 0.36:-14 0.46:-15:in 0.6:10:out 0.8:-4 1:0') },
  shadow: { sx: keyframes('0:1 0.4:1.08 0.6:0.9 1:1') },
  thighNear: { r: keyframes('0:0 0.4:-36 0.6:6 1:0') },
  shinNear: { r: keyframes('0:0 0.4:56 0.6:4 1:0') },
  thighFar: { r: keyframes('0:0 0.4:-34 0.6:10 1:0') },
  shinFar: { r: keyframes('0:0 0.4:52 0.6:4 1:0') },
  torso: { r: keyframes('0:0 0.4:22 0.6:-20:out 1:0') },
  head: { r: keyframes('0:0 0.4:-10 0.6:16 1:0') },
  armNear: { r: keyframes('0:0 0.4:64 0.46:68:in 0.62:-84:out 0.8:-70 1:0') },
  foreNear: { r: keyframes('0:0 0.4:-20 0.62:4 1:0') },
  armFar: { r: keyframes('0:0 0.4:78 0.46:82:in 0.62:-70:out 0.8:-58 1:0') },
  foreFar: { r: keyframes('0:0 0.4:-20 0.62:4 1:0') },
  pack: { r: keyframes('0:0 0.46:8 0.64:-10 1:0') },
};

/**
 * Seven keyframes from 0.34 to 0.76 that alternate between -5 and 5, starting and ending with -5.
 * `shout` lowers them by 16, so the head trembles between -21 and -11. It puts them between its
 * own keyframes at 0.26 and 1, so the times must stay inside that range to remain in order: ten
 * entries would end at 0.97, but an eleventh would pass 1.
 */
const SHAKE: Keyframe[] = Array.from({ length: 7 }, (_, i): Keyframe => [0.34 + i * 0.07, i % 2 ? 5 : -5]);
/** The zombie shouts with its head back and its arms spread. */
export const shout: BoneTracks = {
  hips: { y: keyframes('0:0 0.26:-9 0.4:4 0.78:2 1:0') },
  thighNear: { r: keyframes('0:0 0.26:-18 0.4:6 1:0') },
  shinNear: { r: keyframes('0:0 0.26:30 0.4:2 1:0') },
  thighFar: { r: keyframes('0:0 0.26:-18 0.4:2 1:0') },
  shinFar: { r: keyframes('0:0 0.26:28 0.4:2 1:0') },
  torso: { r: keyframes('0:0 0.26:16 0.4:-22:out 0.8:-20 1:0') },
  head: { r: [[0, 0], [0.26, 8], ...SHAKE.map(([t, v]): Keyframe => [t, v - 16]), [1, 0]] },
  armNear: { r: keyframes('0:0 0.26:40 0.42:118:out 0.8:112 1:0') },
  foreNear: { r: keyframes('0:0 0.42:-22 0.8:-26 1:0') },
  armFar: { r: keyframes('0:0 0.26:30 0.42:-34:out 0.8:-28 1:0') },
  foreFar: { r: keyframes('0:0 0.42:-30 0.8:-22 1:0') },
  pack: { r: keyframes('0:0 0.42:-6 1:0') },
};

/** The zombie swells twice and then bursts. */
export const burst: BoneTracks = {
  hips: {
    sx: keyframes('0:1 0.2:1.12 0.3:1.04 0.52:1.24 0.62:1.14 0.8:1.55:in'),
    sy: keyframes('0:1 0.2:0.95 0.3:1.02 0.52:0.98 0.62:1.02 0.8:1.2'),
    x: keyframes('0:0 0.5:0 0.56:-3 0.61:3 0.66:-4 0.71:4 0.76:-4 0.8:0'),
  },
  shadow: { sx: keyframes('0:1 0.8:1.4') },
  torso: { r: keyframes('0:0 0.3:-10 0.8:-14') },
  head: {
    r: keyframes('0:0 0.3:8 0.8:-18'),
    sx: keyframes('0:1 0.8:0.86'),
    sy: keyframes('0:1 0.8:0.86'),
  },
  armNear: { r: keyframes('0:0 0.3:30 0.8:10') },
  armFar: { r: keyframes('0:0 0.3:10 0.8:-60') },
};

/** The zombie is thrown into the air, lands on its back and bounces once. */
export const fall: BoneTracks = {
  hips: {
    x: keyframes('0:0 0.3:26:out 0.48:36 0.6:40 1:42'),
    y: keyframes('0:0 0.16:16:out 0.44:-36:in 0.53:-28:out 0.62:-37:in 1:-38'),
    r: keyframes('0:0 0.16:-24 0.44:-84:in 0.53:-76:out 0.62:-88 1:-88'),
  },
  shadow: {
    x: keyframes('0:0 0.48:40 1:48'),
    sx: keyframes('0:1 0.16:0.84 0.46:1.5 1:1.5'),
  },
  torso: { r: keyframes('0:0 0.14:24:out 0.44:-14 0.53:4 0.64:-6 1:-6') },
  head: { r: keyframes('0:0 0.14:34:out 0.44:-24 0.53:10 0.66:-10 1:-10') },
  armNear: { r: keyframes('0:0 0.2:-50:out 0.46:-20 0.56:-46 0.68:-96 1:-100') },
  foreNear: { r: keyframes('0:0 0.2:20 0.68:0 1:0') },
  armFar: { r: keyframes('0:0 0.2:-60:out 0.46:-30 0.56:-60 0.68:-70 1:-76') },
  thighNear: { r: keyframes('0:0 0.2:-46:out 0.46:-34 0.54:-56 0.66:-8 1:-6') },
  shinNear: { r: keyframes('0:0 0.2:20 0.54:40 0.66:8 1:6') },
  thighFar: { r: keyframes('0:0 0.2:-30:out 0.46:-20 0.54:-38 0.66:4 1:6') },
  shinFar: { r: keyframes('0:0 0.2:10 0.54:30 0.66:4 1:4') },
};

/** The zombie falls to its knees and then onto its face. */
export const sink: BoneTracks = {
  hips: {
    x: keyframes('0:0 0.3:4:out 0.5:2:in 0.68:-30:out 1:-34'),
    y: keyframes('0:0 0.1:4:out 0.3:-30:in 0.36:-26:out 0.5:-30:in 0.68:-38:out 0.75:-35 0.82:-38 1:-38'),
    r: keyframes('0:0 0.3:-6 0.5:4:in 0.68:84:out 0.75:79 0.82:86 1:86'),
  },
  shadow: { x: keyframes('0:0 0.5:0 0.7:-36 1:-40'), sx: keyframes('0:1 0.5:1 0.7:1.5 1:1.5') },
  torso: { r: keyframes('0:0 0.12:-14:out 0.34:14 0.5:20 0.7:2 1:2') },
  head: { r: keyframes('0:0 0.12:-20:out 0.34:26 0.46:12 0.7:-6 1:0') },
  armNear: { r: keyframes('0:0 0.3:60 0.5:72 0.7:-60:out 1:-84') },
  armFar: { r: keyframes('0:0 0.3:74 0.5:84 0.7:-40:out 1:-60') },
  thighNear: { r: keyframes('0:0 0.3:-22:out 0.5:-22 0.7:4 1:4') },
  shinNear: { r: keyframes('0:0 0.3:96:out 0.5:96 0.7:10 1:8') },
  thighFar: { r: keyframes('0:0 0.3:-12:out 0.5:-12 0.7:-4 1:-4') },
  shinFar: { r: keyframes('0:0 0.3:88:out 0.5:88 0.7:14 1:10') },
};

/** The zombie spins around before it falls. */
export const whirl: BoneTracks = {
  ...fall,
  hips: {
    ...fall.hips,
    r: keyframes('0:0 0.1:10 0.3:-12 0.5:-84:in 0.58:-77:out 0.66:-88 1:-88'),
    y: keyframes('0:0 0.14:10:out 0.3:2 0.5:-36:in 0.58:-29:out 0.66:-37:in 1:-38'),
    sx: keyframes('0:1 0.1:-1 0.24:1 0.34:-1 0.42:1 1:1'),
  },
  armNear: { r: keyframes('0:0 0.12:-10:out 0.4:6 0.56:-46 0.68:-96 1:-100') },
  armFar: { r: keyframes('0:0 0.12:70:out 0.4:60 0.56:-60 0.68:-70 1:-76') },
};

/** One leg is stiff, and the body swings around it. */
export const limping: BoneTracks = {
  hips: { y: keyframes('0:-1 0.2:3 0.45:-7 0.7:-2'), r: wave(6, 0.1), x: wave(3, 0.3) },
  shadow: { sx: wave(0.05, 0.2, 1, 1) },
  thighNear: { r: keyframes('0:-14 0.5:16 0.75:4'), x: keyframes('0:-5') },
  shinNear: { r: keyframes('0:2 0.5:0 0.75:4') },
  thighFar: { r: keyframes('0:26 0.28:6 0.5:-34 0.7:-8'), x: keyframes('0:5') },
  shinFar: { r: keyframes('0:14 0.26:58 0.5:6 0.8:8') },
  torso: { r: keyframes('0:9 0.5:-6') },
  head: { r: keyframes('0.1:14 0.6:-4') },
  armNear: { r: wave(14, 0.1, 1, 46) },
  foreNear: { r: wave(10, 0.25) },
  armFar: { r: wave(12, 0.6, 1, 12) },
  foreFar: { r: wave(9, 0.75) },
  pack: { r: wave(5, 0.3) },
};

/** Played between attacks: the zombie breathes hard, stamps, and thrusts its head towards the target. */
export const threat: BoneTracks = {
  hips: { x: keyframes('0:0 0.24:8 0.46:-7:out 0.7:-3'), y: keyframes('0:0 0.24:3 0.44:-9:out 0.6:-2 0.8:1') },
  shadow: { sx: keyframes('0:1 0.24:0.96 0.46:1.08 0.8:1') },
  thighNear: { r: keyframes('0:0 0.14:-10 0.3:-44:in 0.44:-4:out 0.8:0') },
  shinNear: { r: keyframes('0:0 0.3:52:in 0.44:6:out 0.8:0') },
  thighFar: { r: keyframes('0:0 0.24:8 0.46:-10 0.8:0') },
  shinFar: { r: keyframes('0:0 0.24:4 0.46:16 0.8:0') },
  torso: { r: keyframes('0:0 0.26:-15 0.46:15:out 0.62:9 0.8:-3'), sy: wave(0.025, 0.2, 2, 1) },
  head: { r: keyframes('0:0 0.26:14 0.46:-16:out 0.54:-8 0.6:-18 0.66:-8 0.72:-16 0.86:0') },
  armNear: { r: keyframes('0:0 0.26:44 0.46:70:out 0.7:52 0.86:8') },
  foreNear: { r: keyframes('0:0 0.26:-34 0.46:-10 0.86:0') },
  armFar: { r: keyframes('0:0 0.26:30 0.46:-24:out 0.7:-14 0.86:0') },
  foreFar: { r: keyframes('0:0 0.26:-26 0.46:-34 0.86:0') },
  pack: { r: keyframes('0:0 0.26:-6 0.48:10 0.86:0') },
};

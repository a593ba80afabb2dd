/** Creates the body parts of a zombie from its look. */
import {
  HUMAN,
  floorShadow,
  limb,
  shape,
  shin,
  trunk,
  type Proportions,
  type FigureSource,
  type Shape,
  type Shades,
} from '../rig';
import { darken, lighten, ellipse } from '../shapes';
import { toSvg } from '../source';
import type { StanceName } from './clips';
import { face, mouths, type ZombieFace } from './face';
import { shaded } from './shading';

export type BodyType = 'plain' | 'slim' | 'round' | 'broad' | 'giant';

const BUILDS: Record<
  BodyType,
  Proportions & { trunkSize: [shoulders: number, waist: number]; limbScale: number; headScale: number }
> = {
  plain: { ...HUMAN, arm: 27, forearm: 24, trunkSize: [56, 50], limbScale: 1, headScale: 1 },
  slim: {
    ...HUMAN,
    shoulders: 17,
    hips: 9,
    arm: 29,
    forearm: 26,
    trunkSize: [44, 36],
    limbScale: 0.85,
    headScale: 0.96,
  },
  round: {
    ...HUMAN,
    arm: 27,
    forearm: 24,
    shoulders: 30,
    hips: 15,
    torso: 54,
    shoulderHeight: 42,
    trunkSize: [70, 96],
    limbScale: 1.12,
    headScale: 0.98,
  },
  broad: {
    ...HUMAN,
    shoulders: 36,
    hips: 13,
    torso: 58,
    shoulderHeight: 46,
    arm: 31,
    forearm: 28,
    trunkSize: [88, 54],
    limbScale: 1.45,
    headScale: 0.88,
  },
  giant: {
    ...HUMAN,
    shoulders: 40,
    hips: 17,
    torso: 62,
    shoulderHeight: 48,
    arm: 33,
    forearm: 30,
    trunkSize: [98, 88],
    limbScale: 1.55,
    headScale: 0.86,
  },
};

/** An object in the near hand, drawn pointing up with its grip at (0, 0). Clips rotate it. */
export type HeldThing = Shape;

export interface ZombieLook {
  bodyType?: BodyType;
  face: ZombieFace;
  /** Hair, hats and glasses that are drawn over the face. */
  inFrontOfHead?: () => string;
  behindHead?: () => string;
  /** Draws the mouth behind a visor or a net, where it never opens. */
  hasMouthBehindVisor?: boolean;
  /** Additional height of the head for hats, tall hair or horns. */
  extraHeadHeight?: number;
  /** Width of the head including horns or feathers, 124 by default. */
  headWidth?: number;
  top: string;
  legs: string;
  shoes?: string;
  sleeves?: 'long' | 'short' | 'none';
  gloves?: string;
  /**
   * Details on the chest, clipped to the outline of the body. (0, 0) is between the hips. The neck is at y = -52, or
   * further up on large bodies.
   */
  chest?: () => string;
  /**
   * Details over the body that aren't clipped, such as collars or a swimming ring. Use `chest` for aprons and most
   * belts.
   */
  overBody?: () => string;
  /** Colour of a skirt or of coat tails over the legs. */
  skirt?: string;
  onBack?: Shape;
  held?: HeldThing;
  /** Draws the held object, such as a shield or an umbrella, in front of the hand. */
  hidesHand?: boolean;
  /** The object that the zombie throws. It is visible in the hand until it is released. */
  ammo?: Shape;
  stance?: StanceName;
}

const shadesOf = (c: string, k = 1): Shades => [lighten(c, 0.22 * k), darken(c, 0.28 * k)];

/** Draws the head. Portraits include the mouth, which is a separate part in skeletons. */
export function headOf(look: ZombieLook, { hasMouth }: { hasMouth: boolean }): string {
  const mouth =
    !look.face.covered && (hasMouth || look.hasMouthBehindVisor) ? toSvg(mouths(look.face.skin).mouth.svg) : '';
  return `${look.behindHead?.() ?? ''}${face(look.face)}${look.hasMouthBehindVisor ? mouth : ''}${look.inFrontOfHead?.() ?? ''}${look.hasMouthBehindVisor ? '' : mouth}`;
}

export const scaled = (s: Shape, k: number): Shape => {
  const [x, y, w, h] = s.box;
  return {
    ...s,
    box: [x * k, y * k, w * k, h * k],
    svg: () => `<g transform="scale(${k})">${toSvg(s.svg)}</g>`,
  };
};

const withDensity = (s: Shape, density: number): Shape => ({ ...s, density: s.density ?? density });

/** An open hand with its origin at the wrist. */
const claw = (k: number, color: string): Shape =>
  scaled(
    shape([-14, -8, 28, 36], () => {
      const finger = (x: number, y: number, angle: number): string =>
        `<g transform="translate(${x},${y}) rotate(${angle})">${shaded('M-3.4 0h6.8l-1 10q-2.4 4 -4.8 0z', darken(color, 0.1))}</g>`;
      return (
        finger(-8, 3, 42) +
        shaded('M-8 -6C-12 2 -11 13 -5 16C0 18 7 17 9 12C12 4 10 -4 7 -7C2 -9 -5 -9 -8 -6Z', color) +
        finger(-5, 13, 14) +
        finger(1, 15, 2) +
        finger(7, 12, -14)
      );
    }),
    k,
  );

/** A body with a belly that hangs over the belt. */
function belly(height: number, shoulders: number, waist: number, color: string, look: ZombieLook): Shape {
  const [s, w] = [shoulders / 2, waist / 2];
  const d =
    `M${-s + 12} ${-height}H${s - 12}Q${s + 2} ${-height + 2} ${s + 4} ${-height + 16}Q${w + 8} -30 ${w} -6Q${w - 8} 16 0 16` +
    `Q${-w + 2} 16 ${-w - 6} -6Q${-w - 12} -30 ${-s - 4} ${-height + 16}Q${-s - 2} ${-height + 2} ${-s + 12} ${-height}Z`;
  const half = w + 16;
  return shape([-half, -height - 10, half * 2, height + 30], () => {
    return (
      shaded(d, color) +
      `<clipPath id="belly${color.slice(1)}"><path d="${d}"/></clipPath><g clip-path="url(#belly${color.slice(1)})">` +
      (look.chest?.() ?? '') +
      ellipse(-2, -height, s, 15, '#1d1a33', 'opacity=".28"') +
      ellipse(-w * 0.35, -28, w * 0.3, 14, '#fff', 'opacity=".14"') +
      `</g>${look.overBody?.() ?? ''}`
    );
  });
}

/** Creates all parts of a figure, but not its clips. `density` is the number of texture pixels per design unit. */
export function figureParts(
  look: ZombieLook,
  density: number,
): Required<Pick<FigureSource, 'build' | 'parts' | 'slots' | 'extraParts' | 'height' | 'width'>> {
  const { bodyType = 'plain', face: f, top, legs, shoes = '#33303f', sleeves = 'long' } = look;
  const { trunkSize, limbScale, headScale, ...build } = BUILDS[bodyType];
  const skin = shadesOf(f.skin);
  const cloth = shadesOf(top);
  // The sleeves are slightly darker, so that they stand out from the chest.
  const arms = shadesOf(darken(top, 0.1));
  const sleeve = (from: 'arm' | 'fore'): Shades =>
    sleeves === 'long' || (sleeves === 'short' && from === 'arm') ? arms : skin;
  const isHeavy = bodyType === 'round' || bodyType === 'giant';
  const extraHeadHeight = look.extraHeadHeight ?? 0;
  const half = Math.max(96, (look.headWidth ?? 0) / 2 + 10);
  const head: Shape = shape([-half, -136 - extraHeadHeight, 2 * half, 186 + extraHeadHeight], () =>
    headOf(look, { hasMouth: false }),
  );
  const mouth = f.covered || look.hasMouthBehindVisor ? null : mouths(f.skin);
  const parts: FigureSource['parts'] = {
    shadow: floorShadow(isHeavy || bodyType === 'broad' ? 50 : 38),
    thigh: limb(build.thigh, 12 * Math.sqrt(limbScale), 10.5 * Math.sqrt(limbScale), shadesOf(legs)),
    shin: shin(build.shin, 10.5 * Math.sqrt(limbScale), 9.5 * Math.sqrt(limbScale), shadesOf(legs), shadesOf(shoes)),
    arm: limb(build.arm, 9.5 * limbScale, 8.5 * limbScale, sleeve('arm')),
    fore: limb(build.forearm, 8.5 * limbScale, 7.6 * limbScale, sleeve('fore')),
    hand: claw(Math.max(1, limbScale * 0.9), look.gloves ?? f.skin),
    torso: isHeavy
      ? belly(build.torso, trunkSize[0], trunkSize[1], top, look)
      : trunk(build.torso, trunkSize[0], trunkSize[1], cloth, look.chest ?? '', look.overBody ?? ''),
    head: scaled(head, headScale),
    ...(look.onBack && { pack: look.onBack }),
  };
  const extraParts: NonNullable<FigureSource['extraParts']> = {};
  const slots: NonNullable<FigureSource['slots']> = [];
  if (look.skirt) {
    const c = look.skirt;
    extraParts.skirt = {
      skirt: shape([-38, -10, 76, 40], () =>
        shaded(
          `M${-trunkSize[1] / 2} -8H${trunkSize[1] / 2}Q${trunkSize[1] / 2 + 8} 12 ${trunkSize[1] / 2 + 9} 24Q0 32 ${-trunkSize[1] / 2 - 9} 24Q${-trunkSize[1] / 2 - 8} 12 ${-trunkSize[1] / 2} -8Z`,
          c,
        ),
      ),
    };
    slots.push({ name: 'skirt', bone: 'hips', attachment: 'skirt', below: 'torso' });
  }
  if (mouth) {
    extraParts.mouth = { mouth: scaled(mouth.mouth, headScale), wide: scaled(mouth.wide, headScale) };
    slots.push({ name: 'mouth', bone: 'head', attachment: 'mouth', below: 'armNear' });
  }
  if (look.held) {
    extraParts.prop = { prop: look.held };
    slots.push({ name: 'prop', bone: 'weapon', attachment: 'prop', ...(!look.hidesHand && { below: 'handNear' }) });
  }
  if (look.ammo) {
    extraParts.ammo = { ammo: look.ammo };
    slots.push({ name: 'ammo', bone: 'handNear' });
  }
  const atDensity = (s: Shape): Shape => withDensity(s, density);
  return {
    build,
    parts: Object.fromEntries(Object.entries(parts).map(([k, s]) => [k, atDensity(s)])),
    slots,
    extraParts: Object.fromEntries(
      Object.entries(extraParts).map(([slot, set]) => [
        slot,
        Object.fromEntries(Object.entries(set).map(([k, s]) => [k, atDensity(s)])),
      ]),
    ),
    width: Math.max(84, trunkSize[0], trunkSize[1]) + 4,
    height: 104 + 108 * headScale + extraHeadHeight * 0.7,
  };
}

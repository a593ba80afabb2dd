/** Builds the skeleton of a hero from a `HeroLook`. */
import { gradient } from '../kit';
import { figure, floorShadow, hand, HUMAN, limb, shape, shin, trunk, type PartName, type Shape } from '../rig';
import type { SkeletonSource } from '../source';
import { face, closedLids, skinOf } from './face';
import { beard, HAIR } from './hair';
import { roboticClaw } from './hands';
import { HATS, type Hat } from './hats';
import { shadesOf, type HeroLook } from './looks';
import { PACKS } from './packs';
import { heroClips, showcaseClips, roboticArmClips } from './stance';

/** Draws the head with hair, beard and headwear. The neck is at (0, 0). */
export function headOf(look: HeroLook): string {
  if (look.customHead) return look.customHead();
  const [style, color] = look.hair ?? ['none', ''];
  const worn = [HAIR[style](color), ...(look.hats ?? []).map((h) => HATS[h]())];
  const behind = worn.map((w) => w.behind ?? '').reverse();
  const whiskers = look.beard ? beard[look.beard[0]](look.beard[1]) : '';
  return behind.join('') + face(look.face) + whiskers + worn.map((w) => w.front ?? '').join('');
}

/** The trail of a blade, from above the shoulder down to the knees. It is brightest at the end of the swing. */
const slash: Shape = {
  box: [-132, -132, 264, 200],
  density: 1,
  atlas: 'limbs',
  svg: () => {
    const pointAt = (angle: number, r: number): string =>
      `${(Math.cos(angle) * r).toFixed(1)} ${(-Math.sin(angle) * r).toFixed(1)}`;
    const [from, to] = [0.5, 3.85];
    // The inner edge of the trail, which widens gradually and ends in a point.
    const inner = Array.from({ length: 17 }, (_, i) => {
      const t = 1 - i / 16;
      return `L${pointAt(from + (to - from) * t, 128 - 62 * t ** 1.4 * Math.min(1, (1 - t) * 4) ** 0.7)}`;
    });
    const [defs, fill] = gradient(['#fffbe8', '#fffbe8', '#fffbe800'], [0, 0.8, 0.8, 0]);
    return `${defs}<path d="M${pointAt(from, 128)}A128 128 0 0 0 ${pointAt(to, 128)}${inner.join('')}Z" fill="${fill}" opacity=".8"/>`;
  },
};

const TRUNK_WIDTH = 58;
/** Heroes with this headwear don't blink, because their closed eyes would be drawn over it. */
const HATS_OVER_EYES: Hat[] = ['glasses', 'screenGlasses', 'sunglasses', 'taoist'];
const canBlink = ({ face, customHead, hats = [] }: HeroLook): boolean =>
  !customHead && (face.eyes ?? 'open') === 'open' && !hats.some((h) => HATS_OVER_EYES.includes(h));

export function heroFigure(id: number, look: HeroLook): SkeletonSource {
  const skin = skinOf(look.face);
  const sleeve = shadesOf(look.sleeves ?? look.top);
  const arm = look.bareArms === 'all' ? skin : sleeve;
  const fore = look.bareArms ? skin : sleeve;
  const glove = look.gloves ? shadesOf(look.gloves) : skin;
  const girth = TRUNK_WIDTH * (look.girth ?? 1);
  const parts: Partial<Record<PartName, Shape>> = {
    shadow: floorShadow(),
    thigh: limb(HUMAN.thigh, 12, 11, shadesOf(look.legs)),
    shin: shin(HUMAN.shin, 11, 10, shadesOf(look.legs), shadesOf(look.shoes)),
    arm: limb(HUMAN.arm, 9.5, 8.5, arm),
    fore: limb(HUMAN.forearm - 5, 8.5, 7.5, fore),
    hand: hand(8.5, glove),
    torso: trunk(HUMAN.torso, girth, girth * 0.95, shadesOf(look.top), look.chest, look.overChest),
    head: shape([-80, -156, 160, 206], () => headOf(look)),
  };
  if (canBlink(look)) parts.lids = closedLids(look.face);
  // All heroes share one atlas for their limbs, because many of these pictures are identical.
  for (const part of ['shadow', 'thigh', 'shin', 'arm', 'fore', 'hand'] as const) parts[part]!.atlas = 'limbs';
  if (look.onBack) parts.pack = PACKS[look.onBack];
  return figure({
    path: `spine/role/role_${id}`,
    bundle: 'resRemote',
    atlas: `role_${id}`,
    parts,
    clips: {
      ...(look.hasRoboticArm ? roboticArmClips : heroClips),
      ...(showcaseClips[id] && { show: showcaseClips[id] }),
    },
    bones: [
      // The game attaches the gun to `shenti`. If the hero has a robotic arm, it attaches the arm with its gun to
      // `jixiebi1`.
      { name: 'shenti', parent: 'hips', rotation: 90 },
      { name: 'jixiebi1', parent: 'torso', x: 76, y: 62, rotation: 180 },
      // The claw of the robotic arm. It is hidden while the arm holds a gun.
      { name: 'steel', parent: 'torso', x: 34, y: 34 },
      { name: 'slash', parent: 'hips', x: 8, y: 46 },
    ],
    slots: [
      // The melee weapon in the hand. The game sets its picture.
      { name: 'jinzhancao', bone: 'weapon', below: 'handNear' },
      ...(look.hasRoboticArm ? [{ name: 'steel', bone: 'steel', attachment: 'claw', below: 'armNear' }] : []),
      { name: 'slash', bone: 'slash' },
    ],
    extraParts: {
      slash: { slash },
      ...(look.hasRoboticArm && { steel: { claw: shape([-66, -52, 100, 84], roboticClaw) } }),
    },
  });
}

/*
 * Checks that the hero, pet and zombie skeletons offer what the game relies on: clips, bones,
 * slots and weapon attachments, and poses that join up without a jump. Most tests compile a
 * skeleton, set a Pose at a chosen time and compare its bone matrices. The zombie heads are
 * rendered to pixels instead. Many tests collect every failure in a list and compare it with an
 * empty one, so a single run names all the broken figures.
 */
import { Resvg } from '@resvg/resvg-js';
import { describe, expect, it } from 'vitest';
import { svgOf } from '../../art/build/render';
import { skeletonData } from '../../art/build/skeletons';
import { skeletons } from '../../art/heroes';
import { ELBOW } from '../../art/heroes/stance';
import { zombieSkeletons } from '../../art/zombies/skeletons';
import { weaponInfo } from '../../content/gear/weapons';
import { petInfo } from '../../content/heroes/pets';
import { compileSkeleton, Pose } from '../../src/engine/skeleton/pose';

const NO_FONTS = { font: { loadSystemFonts: false } };
const byName = new Map(skeletons.map((s) => [s.path.split('/').pop()!, compileSkeleton(skeletonData(s, () => ''))]));
/**
 * Throws for an unknown name, so a missing figure is reported by name instead of as an error on
 * undefined.
 */
const skeletonOf = (name: string): NonNullable<ReturnType<typeof byName.get>> => {
  const found = byName.get(name);
  if (!found) throw new Error(`no skeleton ${name}`);
  return found;
};
/**
 * One to four digits: role_1 and role_1001 count as heroes, while role_10071 and role_x don't.
 */
const heroNames = [...byName.keys()].filter((name) => /^role_\d{1,4}$/.test(name));
/** Animations of a hero aiming a gun straight ahead, up (T) or down (D). */
const GUN_CLIPS = ['', 'T', 'D'].flatMap((suffix) => [`idle_shut${suffix}`, `move_shut${suffix}`]);
const LOOPED_CLIPS = ['idle', 'move', 'show', ...GUN_CLIPS];

describe('figures', () => {
  it('have all animations that the game plays', () => {
    const familiarClips = ['idle', 'move', 'atk', 'atk2', 'transmit1', 'transmit2'];
    // Clips that a pet needs for particular skills, by skill id. Skills not listed here add no
    // requirement.
    const clipsOfPetSkill: Record<number, string[]> = { 1: ['search'], 4: ['attack1', 'attack2'], 8: ['atk'] };
    const wanted: [string, string[]][] = [
      ...heroNames.map((name): [string, string[]] => [name, ['idle', 'move', 'atk', ...GUN_CLIPS]]),
      ['role_1001', ['hit']],
      ['role_1007', ['show']],
      ['role_1010', ['show']],
      ['role_10071', familiarClips],
      ['role_10121', familiarClips],
      ...Object.values(petInfo.rows).map((pet): [string, string[]] => [
        `pet_${pet.id}`,
        ['idle', 'move', ...pet.skillList.flatMap((skill) => clipsOfPetSkill[skill] ?? [])],
      ]),
    ];
    const missing = wanted.flatMap(([name, clips]) =>
      clips.filter((c) => !skeletonOf(name).clips.has(c)).map((c) => `${name} ${c}`),
    );
    expect(heroNames).toHaveLength(32);
    expect(missing).toEqual([]);
  });

  it('have the bones and slots that weapons attach to', () => {
    for (const name of heroNames) {
      expect(skeletonOf(name).slotIndex.has('jinzhancao'), name).toBe(true);
      for (const bone of ['shenti', 'jixiebi1'])
        expect(skeletonOf(name).boneIndex.has(bone), `${name} ${bone}`).toBe(true);
    }
    for (const id of [3, 4, 5]) expect(skeletonOf(`pet_${id}`).boneIndex.has('pao')).toBe(true);
    const meleeWeapons = skeletonOf('role_x').source.attachments;
    // Type 1 marks the melee weapons, and w.id leaves out the row with id 0.
    const blades = Object.values(weaponInfo.rows).filter((w) => w.id && w.type === 1);
    // Each blade needs a slot and an attachment in it that both bear the weapon's name.
    expect(blades.filter((w) => !meleeWeapons[`meleeWeapon_${w.id}`]?.[`meleeWeapon_${w.id}`])).toEqual([]);
  });

  it('end every looped animation in the pose in which it began', () => {
    const jumps: string[] = [];
    for (const [name, skeleton] of byName) {
      for (const clip of skeleton.clips.values()) {
        if (!LOOPED_CLIPS.includes(clip.name)) continue;
        const [start, end] = [new Pose(skeleton), new Pose(skeleton)];
        start.set(clip, 0);
        end.set(clip, clip.duration);
        // Compares all matrix entries, so unlike position alone this also catches a change in
        // rotation or scale.
        const maxDifference = Math.max(...start.boneMatrices.map((v, i) => Math.abs(v - end.boneMatrices[i])));
        if (maxDifference > 0.6) jumps.push(`${name} ${clip.name}: ${maxDifference.toFixed(1)}`);
      }
    }
    expect(jumps).toEqual([]);
  });

  it("show zombies' heads in full, not cut off at the sides", () => {
    const cut = Object.entries(zombieSkeletons).filter(([, { parts }]) => {
      const { picture } = parts.head.head;
      // A string here is a reference and not a drawing, so there is nothing to render.
      if (typeof picture === 'string') return false;
      const { pixels, width, height } = new Resvg(svgOf({ ...picture, density: 0.5 }), NO_FONTS).render();
      // Pixels are stored row by row with four bytes each, and the fourth is opacity. Opaque
      // pixels in the first or last column mean that the head reaches the side of its picture.
      const isOpaque = (x: number, y: number): boolean => pixels[(y * width + x) * 4 + 3] > 128;
      return Array.from({ length: height }, (_, y) => isOpaque(0, y) || isOpaque(width - 1, y)).includes(true);
    });
    expect(cut.map(([id]) => id)).toEqual([]);
  });

  it('return to their guard pose after an attack', () => {
    for (const name of heroNames) {
      const skeleton = skeletonOf(name);
      const [guard, after] = [new Pose(skeleton), new Pose(skeleton)];
      guard.set(skeleton.clips.get('idle')!, 0);
      const atk = skeleton.clips.get('atk')!;
      after.set(atk, atk.duration);
      // The limit is far looser than the 0.6 for loops: the attack has to end near the guard pose,
      // not exactly in it.
      expect(Math.max(...guard.boneMatrices.map((v, i) => Math.abs(v - after.boneMatrices[i]))), name).toBeLessThan(6);
    }
  });

  it('keep the near arm on the gun at every aiming angle', () => {
    const skeleton = skeletonOf('role_1');
    const pose = new Pose(skeleton);
    // Returns a view into the pose's matrices, not a copy, so call it after pose.set.
    const bone = (name: string): Float32Array => {
      const i = skeleton.boneIndex.get(name)! * 6;
      return pose.boneMatrices.subarray(i, i + 6);
    };
    // Each clip serves a range of 60 degrees, tested at both ends and in the middle: -30, 0 and 30
    // for the first.
    for (const [suffix, from, to] of [
      ['', -30, 30],
      ['T', 30, 90],
      ['D', -90, -30],
    ] as const) {
      const clip = skeleton.clips.get(`idle_shut${suffix}`)!;
      for (const angle of [from, (from + to) / 2, to]) {
        pose.set(clip, clip.duration / 2);
        const gunBone = bone('shenti');
        // The point (17, 0) in the gun bone's own coordinates, moved into the figure's: the bone's
        // x axis times 17, plus its position.
        const grip = [gunBone[0] * 17 + gunBone[4], gunBone[1] * 17 + gunBone[5]];
        const [cos, sin] = [Math.cos((angle * Math.PI) / 180), Math.sin((angle * Math.PI) / 180)];
        // Turns the elbow's offset from the grip by the aiming angle. At 0 degrees the offset is
        // ELBOW itself; at 90 it is (ELBOW[1], -ELBOW[0]).
        const elbow = [grip[0] + ELBOW[0] * cos + ELBOW[1] * sin, grip[1] - ELBOW[0] * sin + ELBOW[1] * cos];
        const fore = bone('foreNear');
        // The forearm is part of the gun's picture. Its sleeve is 17 units wide, so it covers a gap of up to 15 units
        // at the elbow.
        expect(Math.hypot(elbow[0] - fore[4], elbow[1] - fore[5]), `${suffix} ${angle}`).toBeLessThan(15);
      }
    }
  });
});

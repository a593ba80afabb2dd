/*
 * Plays the clips of a tiny two-bone skeleton and checks when they report their end and where the
 * bones stand. One compiled skeleton, `role`, is shared, while each test gets a fresh `sk` whose
 * finished clips go into `reports`. Time passes through `director.step` or, for exact poses,
 * through direct calls of `update`.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { compileSkeleton, director, Node, Skeleton, type SkeletonData } from '../../src/engine';
import { emptyScene } from './scene';

const data: SkeletonData = {
  name: 'role_1',
  width: 60,
  height: 120,
  bones: [
    { name: 'root', parent: -1 },
    { name: 'arm', parent: 0, x: 10, y: 50 },
  ],
  slots: [{ name: 'jinzhancao', bone: 1, attachment: 'knife' }],
  attachments: { jinzhancao: { knife: { frame: 'knife', width: 10, height: 40 } } },
  clips: {
    walk: {
      duration: 0.5,
      bones: {
        arm: {
          r: [
            [0, 0],
            [0.25, 90],
            [0.5, 0],
          ],
        },
      },
    },
    atk: { duration: 0.4 },
  },
};
const role = compileSkeleton(data);

let sk: Skeleton;
let reports: string[];
beforeEach(() => {
  sk = emptyScene().addComponent(Skeleton);
  sk.data = role;
  reports = [];
  sk.onComplete = () => reports.push(sk.clip);
  director.step(0);
});
const seconds = (s: number) => {
  for (let i = 0; i < Math.round(s * 100); i++) director.step(0.01);
};

describe('clips', () => {
  it('report every cycle of a loop and the end of a one-shot clip, but nothing if they are replaced', () => {
    sk.play('walk', true);
    seconds(1.02);
    expect(reports).toEqual(['walk', 'walk']);
    // `walk` completes cycles at 0.5 and 1 s. Replaced at 1.32 s, its third cycle stays
    // unreported.
    seconds(0.3);
    sk.play('atk');
    seconds(1);
    expect(reports).toEqual(['walk', 'walk', 'atk']);
  });

  it('stop when new data is set, and continue if a missing clip is requested', () => {
    sk.play('walk', true);
    sk.data = role;
    expect(sk.clip).toBe('');
    sk.play('walk', true);
    sk.play('fly');
    expect([sk.clip, sk.clipLength('fly'), sk.clipLength('atk')]).toEqual(['walk', 0, 0.4]);
    seconds(0.52);
    expect(reports).toEqual(['walk']);
  });

  it('stop during a pause, and then play the rest before they report their end', () => {
    sk.play('atk');
    seconds(0.3);
    sk.paused = true;
    seconds(1);
    expect(reports).toEqual([]);
    sk.paused = false;
    seconds(0.12);
    expect(reports).toEqual(['atk']);
  });

  it('can be started from the `onComplete` listener of the previous clip', () => {
    // The name must be read before `play` changes it. `atk` ends at 0.4 s and the first cycle of
    // `walk` at 0.9 s, both within the 0.95 s below.
    sk.onComplete = () => (reports.push(sk.clip), sk.play('walk', true));
    sk.play('atk');
    seconds(0.95);
    expect(reports).toEqual(['atk', 'walk']);
  });
});

describe('bones and slots', () => {
  it('two skeletons play the same clip independently, and stop exactly at its end', () => {
    const other = new Node().addComponent(Skeleton);
    other.data = role;
    const armOf = (skeleton: Skeleton): number => {
      const { boneMatrices } = skeleton.pose!;
      // Each bone takes six numbers, so 6 and 7 hold the x axis of the arm, bone 1, from which its
      // angle follows.
      return Math.round((Math.atan2(boneMatrices[7], boneMatrices[6]) * 180) / Math.PI);
    };
    sk.play('walk');
    other.play('walk');
    sk.update(0.25);
    other.update(0.125);
    expect([armOf(sk), armOf(other)]).toEqual([90, 45]);
    // 0.3 s is a fifth of the way back from 90° at 0.25 s to 0° at 0.5 s, hence 72°.
    sk.update(0.05);
    other.update(0.125);
    expect([armOf(sk), armOf(other)]).toEqual([72, 90]);
    // Runs far past the end at 0.5 s; a clip that wrapped around or extrapolated could miss the
    // final 0°.
    sk.update(1);
    expect([armOf(sk), armOf(other)]).toEqual([0, 90]);
  });

  it('nodes attached to a bone follow its position and angle', () => {
    const gun = new Node('gun');
    sk.boneNode('arm').addChild(gun);
    gun.x = 10;
    sk.play('walk', true);
    seconds(0.25);
    // With the arm at 90°, the gun's offset of 10 points upwards: (10, 50 + 10). After `stop` the
    // arm is level again without another frame, giving (10 + 10, 50).
    expect(gun.worldX).toBeCloseTo(10, 0);
    expect(gun.worldY).toBeCloseTo(60, 0);
    sk.stop();
    expect([gun.worldX, gun.worldY]).toEqual([20, 50]);
  });

  it('a changed attachment affects only one skeleton, and stays until new data is set', () => {
    const other = new Node().addComponent(Skeleton);
    other.data = role;
    sk.setSlot('jinzhancao', null);
    sk.play('atk');
    // `null` is a slot emptied on purpose, `undefined` one without an override; playing a clip
    // must not turn the first into the second.
    expect([sk._override(0), other._override(0)]).toEqual([null, undefined]);
    sk.data = role;
    expect(sk._override(0)).toBeUndefined();
  });
});

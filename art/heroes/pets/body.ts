/** Creates the skeleton of a pet. All pets face left. */
import type { SkeletonSource } from '../../source';
import { ellipse } from '../../shapes';
import { puppet, type PuppetPiece } from '../puppet';

export const eye = (x: number, y: number, r: number): string =>
  ellipse(x, y, r, r, '#2b2028') + ellipse(x - r * 0.3, y - r * 0.35, r * 0.34, r * 0.34, '#fff');

/** The game attaches a gun to the bone "pao" of the dog, the hedgehog and the pigeon. */
export const petSkeleton = (
  id: number,
  width: number,
  height: number,
  pieces: PuppetPiece[],
  clips: SkeletonSource['clips'],
): SkeletonSource => puppet({ path: `spine/pet/pet_${id}`, bundle: 'async', width, height, pieces, clips });

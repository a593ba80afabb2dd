/** All pictures and skeletons of the game, collected from the slices beside this file. */
import { fileURLToPath } from 'node:url';
import { loadFolders } from '../content/build/folders';
import type { Picture, SkeletonSource } from './source';

export interface Art {
  pictures: Picture[];
  skeletons: SkeletonSource[];
  /** Paths of pictures that the game asks for by name, though no table row does. */
  requiredPictures?: string[];
}

export async function collectArt(broken?: (fault: string) => void): Promise<Art> {
  const slices = await loadFolders<Art>(fileURLToPath(new URL('.', import.meta.url)), broken);
  return {
    pictures: slices.flatMap((slice) => slice.module.pictures ?? []),
    skeletons: slices.flatMap((slice) => slice.module.skeletons ?? []),
    requiredPictures: slices.flatMap((slice) => slice.module.requiredPictures ?? []),
  };
}

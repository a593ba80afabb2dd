/** All pictures and skeletons of the game, collected from the folders beside this file. */
import { fileURLToPath } from 'node:url';
import { loadFolders } from '../content/build/folders';
import type { Picture, SkeletonSource } from './source';

export interface Art {
  pictures: Picture[];
  skeletons: SkeletonSource[];
  /** Paths of pictures that the game asks for by name, though no table row does; all are in the bundle "async". */
  requiredPictures?: string[];
}

export async function collectArt(reportFault?: (fault: string) => void): Promise<Art> {
  const folders = await loadFolders<Art>(fileURLToPath(new URL('.', import.meta.url)), reportFault);
  return {
    pictures: folders.flatMap((folder) => folder.module.pictures ?? []),
    skeletons: folders.flatMap((folder) => folder.module.skeletons ?? []),
    requiredPictures: folders.flatMap((folder) => folder.module.requiredPictures ?? []),
  };
}

/** Collects all pictures and skeletons of the game from the subfolders. */
import { fileURLToPath } from 'node:url';
import { loadFolders } from '../content/build/folders';
import type { Picture, SkeletonSource } from './source';

export interface Art {
  pictures: Picture[];
  skeletons: SkeletonSource[];
  /**
   * Paths of pictures that the code requests by name. The build fails if one of them is missing from the bundle
   * "async".
   */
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

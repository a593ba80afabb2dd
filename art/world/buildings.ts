/** The outside of every building type, as pictures named "build_N". */
import { BUILDINGS, type Building, type BuildingName } from '../../content/world/buildings';
import type { Picture } from '../source';
import { publicBuildings } from './public-buildings';
import type { DrawHouse } from './house-parts';
import { homesAndShops } from './homes-and-shops';

/**
 * If both tables held the same name, the drawing from publicBuildings would win, because that
 * table is spread last.
 */
const houses: Record<BuildingName, DrawHouse> = { ...homesAndShops, ...publicBuildings };

export const drawBuilding = (name: BuildingName): string => {
  const { w, h, door = 0 }: Building = BUILDINGS[name];
  // The third argument is the middle of the house plus an offset, which counts as 0 if it is left
  // out. A width of 200 and an offset of -30 give 70.
  return houses[name](w, h, w / 2 + door);
};

export const buildings: Picture[] = (Object.keys(BUILDINGS) as BuildingName[]).map((name) => {
  const { pictureId, w, h } = BUILDINGS[name];
  return {
    path: `img/build_${pictureId}`,
    bundle: 'async',
    w,
    h,
    svg: () => drawBuilding(name),
    atlas: 'build',
    density: 1.25,
    overflow: true,
  };
});

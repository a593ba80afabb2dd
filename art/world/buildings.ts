/** Pictures "build_N": the outside of every kind of building. */
import { BUILDINGS, type Building, type BuildingName } from '../../content/world/buildings';
import type { Picture } from '../source';
import { halls } from './halls';
import type { House } from './house-parts';
import { shops } from './shops';

const houses: Record<BuildingName, House> = { ...shops, ...halls };

export const drawBuilding = (name: BuildingName): string => {
  const { w, h, door = 0 }: Building = BUILDINGS[name];
  return houses[name](w, h, w / 2 + door);
};

export const buildings: Picture[] = (Object.keys(BUILDINGS) as BuildingName[]).map((name) => {
  const { kind, w, h } = BUILDINGS[name];
  return {
    path: `img/build_${kind}`,
    bundle: 'async',
    w,
    h,
    svg: () => drawBuilding(name),
    page: 'build',
    density: 1.25,
    overflow: true,
  };
});

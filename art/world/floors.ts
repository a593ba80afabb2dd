/** Pictures "floor_N" of every ground piece. */
import { FLOORS, type FloorName } from '../../content/world/floors';
import type { Picture } from '../source';
import { grounds } from './grounds';
import { marks } from './marks';
import { strips } from './strips';
import { walls } from './walls';

const drawings: Partial<Record<FloorName, () => string>> = { ...grounds, ...strips, ...marks, ...walls };

export const floors: Picture[] = (Object.keys(FLOORS) as FloorName[]).map((name) => {
  const { id, w, h } = FLOORS[name];
  const svg = drawings[name];
  if (!svg) throw new Error(`the ground "${name}" is not drawn`);
  return { path: `img/floor_${id}`, bundle: 'async', w, h, svg, page: id > 70 ? 'room' : 'ground', density: 1 };
});

import type { Table } from '../table';
import { campInfo } from './camp';
import { campBuildInfo } from './camp-buildings';
import { colInfo } from './containers';
import { editor } from './editor';

export { BUILDINGS } from './buildings';
export { CHAPTERS } from './chapters';
export { editor } from './editor';
export { chooseBuildings, places, streets } from './places';
export { rooms } from './rooms';

export const tables: Table[] = [editor, colInfo, campInfo, campBuildInfo];

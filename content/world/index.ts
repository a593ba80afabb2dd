import { campInfo } from './camp';
import { campBuildInfo } from './camp-buildings';
import { colInfo } from './containers';
import { editor } from './editor';
export { editor } from './editor';
export { places } from './places';
export { rooms } from './rooms';

export const tables = [editor, colInfo, campInfo, campBuildInfo];

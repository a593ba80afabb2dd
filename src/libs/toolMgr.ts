import * as calendar from './tool/calendar';
import * as nodes from './tool/nodes';
import * as legacy from './tool/legacy';
import * as geometry from './tool/geometry';
import * as texts from './tool/texts';
import * as values from './tool/values';

/** All utility functions, available as `gd.mgr_tool`. */
export const toolMgr = { ...calendar, ...values, ...texts, ...geometry, ...nodes, ...legacy };

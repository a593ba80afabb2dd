import * as calendar from './tool/calendar';
import * as look from './tool/nodes';
import * as legacy from './tool/legacy';
import * as plane from './tool/geometry';
import * as texts from './tool/texts';
import * as values from './tool/values';

/** The game's utilities, reached as `gd.mgr_tool`. */
export const toolMgr = { ...calendar, ...values, ...texts, ...plane, ...look, ...legacy };

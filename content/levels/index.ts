/** Every level of every mode, day by day. */
import { mapLoad4 } from './bridge';
import { mapLoad3 } from './cataclysm';
import { mapLoad2 } from './hard';
import { mapLoad, roomLoad } from './main-line';
import { gameModeMapInfo } from './modes';
import { campMonInfo } from './nights';
import { responseInfo } from './spawners';

export const tables = [mapLoad, roomLoad, mapLoad2, mapLoad3, mapLoad4, gameModeMapInfo, campMonInfo, responseInfo];

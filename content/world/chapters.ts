/**
 * The main line's chapters: where each plays, and what its pictures show under which sky. The zombies of a chapter live
 * in its district (content/zombies/cast.ts).
 */
import type { BuildingName } from './buildings';
import type { Season } from './seasons';
import type { ThingName } from './things';

export type SkyName = 'day' | 'dawn' | 'dusk' | 'night' | 'rain' | 'fog' | 'blood' | 'storm';

export interface Chapter {
  name: string;
  /**
   * The map that belongs to it, and a neighbour for each act, where about every third day leads, also in the next act.
   */
  map: number;
  nearbyMaps: readonly [number, number, number];
  /** What the city looks like by now; `wild` is a summer in which it is overgrown. */
  season?: Season;
  /**
   * Sky of the chapter's picture, then of the briefing's picture of each act; on some days also that of the streets.
   */
  sky: readonly [SkyName, SkyName, SkyName, SkyName];
  /** One for the picture of each act, and for its streets where it fits; all of them stand in the chapter's picture. */
  houses: readonly [BuildingName, BuildingName, BuildingName];
  /** What lies in front of each of them. */
  things: readonly [ThingName, ThingName, ThingName];
}

const chapter = (
  name: string,
  [map, ...nearbyMaps]: [map: number, ...nearby: Chapter['nearbyMaps']],
  sky: Chapter['sky'],
  houses: Chapter['houses'],
  things: Chapter['things'],
  season?: Season,
): Chapter => ({ name, map, nearbyMaps, sky, houses, things, ...(season && { season }) });

/** Sky of the hard mode's streets, and of their pictures, by the number of the chapter. */
export const hardSky = (chapter: number): SkyName => (['blood', 'storm', 'night'] as const)[chapter % 3];

export const CHAPTERS: readonly Chapter[] = [
  chapter(
    '老城余烬',
    [1, 16, 2, 16],
    ['dusk', 'day', 'dusk', 'night'],
    ['market', 'noodles', 'grocery'],
    ['stallGreens', 'lanternPost', 'taxi'],
  ),
  chapter(
    '家属大院',
    [9, 11, 15, 5],
    ['dawn', 'day', 'dusk', 'rain'],
    ['flats', 'grocery', 'teahouse'],
    ['bikes', 'clothesline', 'oldTree'],
    'wild',
  ),
  chapter(
    '最后一课',
    [4, 9, 6, 16],
    ['day', 'dawn', 'rain', 'dusk'],
    ['school', 'library', 'flats'],
    ['hoop', 'slide', 'bus'],
    'autumn',
  ),
  chapter(
    '人民医院',
    [3, 12, 4, 13],
    ['night', 'rain', 'night', 'fog'],
    ['hospital', 'pharmacy', 'flats'],
    ['ambulance', 'tent', 'wheelchair'],
    'winter',
  ),
  chapter(
    '寂静公园',
    [11, 14, 9, 10],
    ['fog', 'dawn', 'fog', 'night'],
    ['teahouse', 'library', 'cottage'],
    ['fountain', 'statue', 'blossomTree'],
    'spring',
  ),
  chapter(
    '东港迷宫',
    [7, 8, 2, 10],
    ['fog', 'fog', 'day', 'storm'],
    ['harbour', 'warehouse', 'garage'],
    ['containerRed', 'crateStack', 'boat'],
    'wild',
  ),
  chapter(
    '清仓之日',
    [6, 12, 16, 5],
    ['dusk', 'day', 'night', 'blood'],
    ['mall', 'cinema', 'arcade'],
    ['trolley', 'parasol', 'statue'],
    'wild',
  ),
  chapter(
    '向阳村',
    [15, 10, 11, 2],
    ['day', 'day', 'dawn', 'dusk'],
    ['barn', 'cottage', 'villa'],
    ['tractor', 'vegetables', 'logPile'],
    'autumn',
  ),
  chapter(
    '金融街陷落',
    [12, 13, 5, 6],
    ['storm', 'rain', 'storm', 'blood'],
    ['office', 'bank', 'police'],
    ['policeCar', 'sandbags', 'fireEngine'],
    'winter',
  ),
  chapter(
    '逃离环城',
    [10, 8, 15, 13],
    ['dusk', 'day', 'rain', 'dusk'],
    ['petrol', 'garage', 'hotel'],
    ['wreck', 'minibus', 'billboard'],
    'spring',
  ),
  chapter(
    '滨江晚风',
    [2, 11, 7, 15],
    ['dawn', 'day', 'dawn', 'night'],
    ['teahouse', 'villa', 'harbour'],
    ['blossomTree', 'bench', 'boat'],
    'wild',
  ),
  chapter(
    '冷却的炉火',
    [8, 7, 14, 10],
    ['storm', 'dusk', 'storm', 'night'],
    ['factory', 'warehouse', 'garage'],
    ['pipes', 'truck', 'drum'],
    'autumn',
  ),
  chapter(
    '不夜街',
    [16, 6, 1, 12],
    ['night', 'dusk', 'night', 'rain'],
    ['cinema', 'noodles', 'hotel'],
    ['lanternPost', 'stallFruit', 'scooter'],
    'winter',
  ),
  chapter(
    '末班列车',
    [5, 12, 9, 8],
    ['rain', 'dusk', 'rain', 'night'],
    ['station', 'hotel', 'closedShop'],
    ['suitcases', 'taxi', 'phoneBooth'],
    'winter',
  ),
  chapter(
    '血月加班',
    [12, 14, 6, 3],
    ['blood', 'night', 'dusk', 'blood'],
    ['office', 'hotel', 'ruin'],
    ['bus', 'wreck', 'deadTree'],
    'spring',
  ),
  chapter(
    '暴雨回城',
    [1, 2, 16, 9],
    ['storm', 'storm', 'rain', 'fog'],
    ['grocery', 'teahouse', 'closedShop'],
    ['wreck', 'barrier', 'deadTree'],
    'wild',
  ),
  chapter(
    '封锁线',
    [13, 3, 10, 12],
    ['blood', 'dusk', 'night', 'blood'],
    ['police', 'fireStation', 'warehouse'],
    ['sandbags', 'watchtower', 'truck'],
    'autumn',
  ),
  chapter(
    '守林人',
    [15, 11, 10, 8],
    ['fog', 'dawn', 'fog', 'night'],
    ['cottage', 'barn', 'villa'],
    ['logPile', 'deadTree', 'campfire'],
    'winter',
  ),
  chapter(
    '黎明之前',
    [14, 13, 3, 12],
    ['dawn', 'night', 'fog', 'dawn'],
    ['lab', 'office', 'warehouse'],
    ['helicopter', 'barrier', 'machine'],
    'spring',
  ),
];

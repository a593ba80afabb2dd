/**
 * The chapters of the main line: their streets, and the buildings and skies in their pictures. The zombies of each
 * chapter are defined in content/zombies/cast.ts.
 */
import type { BuildingName } from './buildings';
import type { Season } from './seasons';
import type { ThingName } from './things';

export type SkyName = 'day' | 'dawn' | 'dusk' | 'night' | 'rain' | 'fog' | 'blood' | 'storm';

export interface Chapter {
  name: string;
  /**
   * Id of the chapter's own map. `nearbyMaps` has another map for each act, which is used on about every third day of
   * that act and the next one.
   */
  map: number;
  nearbyMaps: readonly [number, number, number];
  /** The season in the city. `wild` is a summer in which everything is overgrown. */
  season?: Season;
  /**
   * Sky of the chapter's picture, followed by the skies of the three acts' pictures. Some days also have the sky of
   * their act.
   */
  sky: readonly [SkyName, SkyName, SkyName, SkyName];
  /**
   * The building in each act's picture. It also appears in the act's streets if it fits. The chapter's picture shows
   * all three buildings.
   */
  houses: readonly [BuildingName, BuildingName, BuildingName];
  /** The object in front of each of these buildings. */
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

/** Sky of the streets and pictures in hard mode, by chapter number. */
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

/**
 * The main line's chapters: where each plays, and what its pictures show under which sky. The zombies of a chapter live
 * in its district (content/zombies/cast.ts).
 */
import type { BuildingName } from './buildings';
import type { ThingName } from './things';

export type Mood = 'day' | 'dawn' | 'dusk' | 'night' | 'rain' | 'fog' | 'blood' | 'storm';

export interface Chapter {
  name: string;
  /** The map that belongs to it. */
  map: number;
  /** Sky of the chapter's picture, then of its three level pictures. */
  sky: readonly [Mood, Mood, Mood, Mood];
  /** One for each level picture; all of them stand in the chapter's. */
  houses: readonly [BuildingName, BuildingName, BuildingName];
  /** What lies in front of each of them. */
  things: readonly [ThingName, ThingName, ThingName];
}

const chapter = (
  name: string,
  map: number,
  sky: Chapter['sky'],
  houses: Chapter['houses'],
  things: Chapter['things'],
): Chapter => ({ name, map, sky, houses, things });

export const CHAPTERS: readonly Chapter[] = [
  chapter(
    '老城余烬',
    1,
    ['dusk', 'day', 'dusk', 'night'],
    ['market', 'noodles', 'grocery'],
    ['stallGreens', 'lanternPost', 'taxi'],
  ),
  chapter(
    '家属大院',
    9,
    ['dawn', 'day', 'dusk', 'rain'],
    ['flats', 'grocery', 'teahouse'],
    ['bikes', 'clothesline', 'oldTree'],
  ),
  chapter('最后一课', 4, ['day', 'dawn', 'rain', 'dusk'], ['school', 'library', 'flats'], ['hoop', 'slide', 'bus']),
  chapter(
    '人民医院',
    3,
    ['night', 'rain', 'night', 'fog'],
    ['hospital', 'pharmacy', 'flats'],
    ['ambulance', 'tent', 'wheelchair'],
  ),
  chapter(
    '寂静公园',
    11,
    ['fog', 'dawn', 'fog', 'night'],
    ['teahouse', 'library', 'cottage'],
    ['fountain', 'statue', 'blossomTree'],
  ),
  chapter(
    '东港迷宫',
    7,
    ['fog', 'fog', 'day', 'storm'],
    ['harbour', 'warehouse', 'garage'],
    ['containerRed', 'crateStack', 'boat'],
  ),
  chapter(
    '清仓之日',
    6,
    ['dusk', 'day', 'night', 'blood'],
    ['mall', 'cinema', 'arcade'],
    ['trolley', 'parasol', 'statue'],
  ),
  chapter(
    '向阳村',
    15,
    ['day', 'day', 'dawn', 'dusk'],
    ['barn', 'cottage', 'villa'],
    ['digger', 'vegetables', 'logPile'],
  ),
  chapter(
    '金融街陷落',
    12,
    ['storm', 'rain', 'storm', 'blood'],
    ['office', 'bank', 'police'],
    ['policeCar', 'sandbags', 'fireEngine'],
  ),
  chapter(
    '逃离环城',
    10,
    ['dusk', 'day', 'rain', 'dusk'],
    ['petrol', 'garage', 'hotel'],
    ['wreck', 'minibus', 'billboard'],
  ),
  chapter(
    '滨江晚风',
    2,
    ['dawn', 'day', 'dawn', 'night'],
    ['teahouse', 'villa', 'harbour'],
    ['blossomTree', 'bench', 'boat'],
  ),
  chapter(
    '冷却的炉火',
    8,
    ['storm', 'dusk', 'storm', 'night'],
    ['factory', 'warehouse', 'garage'],
    ['pipes', 'truck', 'drum'],
  ),
  chapter(
    '不夜街',
    16,
    ['night', 'dusk', 'night', 'rain'],
    ['cinema', 'noodles', 'hotel'],
    ['lanternPost', 'stallFruit', 'scooter'],
  ),
  chapter(
    '末班列车',
    5,
    ['rain', 'dusk', 'rain', 'night'],
    ['station', 'hotel', 'closedShop'],
    ['suitcases', 'taxi', 'phoneBooth'],
  ),
  chapter(
    '血月加班',
    12,
    ['blood', 'night', 'dusk', 'blood'],
    ['office', 'hotel', 'ruin'],
    ['bus', 'wreck', 'deadTree'],
  ),
  chapter(
    '暴雨回城',
    1,
    ['storm', 'storm', 'rain', 'fog'],
    ['grocery', 'teahouse', 'closedShop'],
    ['wreck', 'barrier', 'deadTree'],
  ),
  chapter(
    '封锁线',
    13,
    ['blood', 'dusk', 'night', 'blood'],
    ['police', 'fireStation', 'warehouse'],
    ['sandbags', 'watchtower', 'truck'],
  ),
  chapter(
    '守林人',
    15,
    ['fog', 'dawn', 'fog', 'night'],
    ['cottage', 'barn', 'villa'],
    ['logPile', 'deadTree', 'campfire'],
  ),
  chapter(
    '黎明之前',
    14,
    ['dawn', 'night', 'fog', 'dawn'],
    ['lab', 'office', 'warehouse'],
    ['helicopter', 'barrier', 'machine'],
  ),
];

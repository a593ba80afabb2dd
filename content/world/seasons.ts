/**
 * The tiles, buildings and objects with seasonal pictures ("floor_5_winter"). Every chapter except the first has a
 * season.
 */
import type { BuildingName } from './buildings';
import { BUILDINGS } from './buildings';
import { CAMP_BUILDINGS, type CampBuildingName } from './camp-buildings';
import type { SurfaceName } from './surfaces';
import type { ThingName } from './things';

/** `wild` is a summer in which everything is overgrown. */
export const SEASONS = ['wild', 'autumn', 'winter', 'spring'] as const;
export type Season = (typeof SEASONS)[number];

/** Tiles, buildings and objects with a picture for every season. */
export const SEASONAL = {
  floors: [
    'asphalt',
    'concrete',
    'paving',
    'cobble',
    'grass',
    'meadow',
    'dirt',
    'gravel',
    'roofs',
    'kerbH',
    'kerbV',
    'facade',
    'woods',
    'hedge',
    'thicketH',
    'thicketV',
    'grassPatch',
    'tufts',
    'leaves',
    'blossoms',
    'soil',
    'crack',
    'puddle',
  ] as const satisfies readonly SurfaceName[],
  things: [
    'tree',
    'pine',
    'bush',
    'hedgeBit',
    'reeds',
    'stump',
    'boulder',
    'blossomTree',
    'oldTree',
    'car',
    'taxi',
    'wreck',
    'bench',
  ] as const satisfies readonly ThingName[],
  buildings: (Object.keys(BUILDINGS) as BuildingName[]).filter((name) => name !== 'bridgeTower'),
};

/** The camp's buildings, which have seasonal pictures only for autumn and winter. */
export const CAMP_SEASONS = {
  seasons: ['autumn', 'winter'] as const satisfies readonly Season[],
  buildings: Object.keys(CAMP_BUILDINGS) as CampBuildingName[],
};

/**
 * Objects whose only seasonal picture shows them covered in snow. Rooms mustn't contain them, because the snow would
 * then appear indoors.
 */
export const SNOW_ONLY = [
  'tent',
  'logPile',
  'logSeat',
  'waterTank',
  'pickup',
  'fence',
  'sandbags',
  'barrier',
  'watchtower',
  'vegetables',
  'doghouse',
  'statue',
  'parasol',
  'lanternPost',
  'fountain',
  'bus',
  'minibus',
  'truck',
  'policeCar',
  'ambulance',
  'fireEngine',
  'helicopter',
  'tractor',
  'boat',
  'containerRed',
  'containerBlue',
  'busStop',
  'billboard',
  'bikes',
  'scooter',
  'slide',
  'pipes',
] as const satisfies readonly ThingName[];

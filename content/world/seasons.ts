/**
 * The city after its last summer. Each chapter has a season, and streets, houses and trees show it: what is listed here
 * has a picture for every season ("floor_5_winter"), everything else looks the same all year.
 */
import type { BuildingName } from './buildings';
import { BUILDINGS } from './buildings';
import { CAMP_BUILDINGS, type CampBuildingName } from './camp-buildings';
import type { FloorName } from './floors';
import type { ThingName } from './things';

/** The first chapter has none: it is the city as it was left. In `wild` nobody has cut anything for weeks. */
export const SEASONS = ['wild', 'autumn', 'winter', 'spring'] as const;
export type Season = (typeof SEASONS)[number];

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
    'grassBlob',
    'tufts',
    'leaves',
    'blossoms',
    'soil',
    'crack',
    'puddle',
  ] as const satisfies readonly FloorName[],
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

/** Whoever lives in the camp keeps weeds off its houses. Leaves and snow come faster than he sweeps. */
export const IN_CAMP = {
  seasons: ['autumn', 'winter'] as const satisfies readonly Season[],
  buildings: Object.keys(CAMP_BUILDINGS) as CampBuildingName[],
};

/** What only snow changes. Nothing of it stands in a room. */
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
  'digger',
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

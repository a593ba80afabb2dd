/** Every outdoor map. */
import { BUILDINGS } from './buildings';
import { downtown, hospital, school, station } from './maps/civic';
import { campus, checkpoint, park, village } from './maps/country';
import * as modes from './maps/modes';
import { marketStreet, nightMarket } from './maps/old-town';
import { compound, industrial, mall, ringRoad } from './maps/suburbs';
import { port, riverside } from './maps/water';
import type { Place } from './town';

/**
 * Repeats the list of streets from outdoor-maps.ts, so a new street has to be added in both
 * places. Maps exported from modes are picked up automatically.
 */
const all: Place[] = [marketStreet, riverside, hospital, school, station, mall, port, industrial, compound, ringRoad, park, downtown, checkpoint, campus, village, nightMarket, ...Object.values(modes)];

/**
 * The spread makes a shallow copy, so `slots` is still the same object as on the original map.
 */
export const places = all.map((p) => ({
  ...p,
  /** The usual kind on each slot. */
  houses: Object.fromEntries(Object.entries(p.slots).map(([key, { kinds }]) => [key, BUILDINGS[kinds[0]].kind as number])),
}));

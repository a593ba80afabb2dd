/** All outdoor maps, and sample buildings for their slots. */
import { BUILDINGS, type Building } from './buildings';
import { downtown, hospital, school, station } from './maps/civic';
import { campus, checkpoint, park, village } from './maps/country';
import * as modes from './maps/modes';
import { marketStreet, nightMarket } from './maps/old-town';
import { compound, industrial, mall, ringRoad } from './maps/suburbs';
import { port, riverside } from './maps/water';
import { rooms } from './rooms';
import type { OutdoorMap } from './build-outdoor-map';

/** The streets of the main line, in the order of their ids from 1 to 16. */
export const streets: readonly OutdoorMap[] = [
  marketStreet,
  riverside,
  hospital,
  school,
  station,
  mall,
  port,
  industrial,
  compound,
  ringRoad,
  park,
  downtown,
  checkpoint,
  campus,
  village,
  nightMarket,
];

export const outdoorMaps: readonly OutdoorMap[] = [...streets, ...Object.values(modes)];

/**
 * Returns a sample building for every slot of a map, in the format "pictureId_slot_roomId", for tests and map previews.
 * Room 0 means that the building can't be entered. Each `variant` selects different buildings and rooms. The buildings
 * of the actual days are chosen in content/levels/main-line.ts.
 */
export function exampleBuildingsAndRooms(mapId: number, variant = 0): string[] {
  const map = outdoorMaps.find((p) => p.id === mapId);
  if (!map) throw new Error(`there is no map ${mapId}`);
  return Object.entries(map.slots).map(([slot, { kinds }], i) => {
    const { pictureId, rooms: inside }: Building = BUILDINGS[kinds[(variant * (i + 1)) % kinds.length]];
    const name = inside?.[(variant + i) % inside.length];
    return `${pictureId}_${slot}_${rooms.find((r) => r.name === name)?.id ?? 0}`;
  });
}

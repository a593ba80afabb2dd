/** The table of all maps, rooms and the camp, with the outlines of what stands in them. */
import { table } from '../table';
import { camp, campFaults } from './camp';
import { roomFaults } from './build-room';
import {
  colOutlines,
  decOutlines,
  buildingTemplates,
  type CampLayout,
  type DecKind,
  type MapLayout,
  type Outline,
  type RoomLayout,
  type BuildingTemplate,
} from './layout';
import { places } from './places';
import { rooms } from './rooms';
import { placeFaults } from './place-faults';

export type MapTableRows = {
  allMap: Record<string, MapLayout>;
  allRoom: Record<string, RoomLayout>;
  allRoomPolygon: Record<string, BuildingTemplate>;
  allDecPolygon: Record<string, DecKind>;
  allColPolygon: Record<string, Outline>;
  allCamp: Record<string, CampLayout>;
};

const rows: MapTableRows = {
  allMap: Object.fromEntries(places.map((p) => [p.id, p.layout])),
  allRoom: Object.fromEntries(rooms.map((r) => [r.id, r.layout])),
  allRoomPolygon: buildingTemplates,
  allDecPolygon: decOutlines,
  allColPolygon: colOutlines,
  allCamp: { 1: camp.layout },
};

/** Its check also finds spawn points in walls and doors that can't be reached. */
export const mapTable = {
  ...table<MapTableRows[keyof MapTableRows]>('editer_morvi2', { ...rows }, (group, check) => {
    const faults =
      group === rows.allMap
        ? places.flatMap((p) => placeFaults(p).map((fault) => `map ${p.id}: ${fault}`))
        : group === rows.allRoom
          ? rooms.flatMap(roomFaults)
          : group === rows.allCamp
            ? campFaults()
            : [];
    for (const fault of faults) check.assert(false, fault);
  }),
  rows,
};

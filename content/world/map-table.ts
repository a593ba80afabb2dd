/** The table of all maps, rooms and the camp, with the outlines of their objects. */
import { table } from '../table';
import { camp, campFaults } from './camp';
import { roomFaults } from './build-room';
import {
  colOutlines,
  decKinds,
  buildingTemplates,
  type CampLayout,
  type DecKind,
  type MapLayout,
  type Outline,
  type RoomLayout,
  type BuildingTemplate,
} from './layout';
import { outdoorMaps } from './outdoor-maps';
import { rooms } from './rooms';
import { mapFaults } from './map-faults';

export type MapTableRows = {
  allMap: Record<string, MapLayout>;
  allRoom: Record<string, RoomLayout>;
  /** The outline, picture and door of each type of building, as seen from the street. */
  allRoomPolygon: Record<string, BuildingTemplate>;
  /** The outline and other shared properties of each type of decoration. */
  allDecPolygon: Record<string, DecKind>;
  allColPolygon: Record<string, Outline>;
  allCamp: Record<string, CampLayout>;
};

const rows: MapTableRows = {
  allMap: Object.fromEntries(outdoorMaps.map((p) => [p.id, p.layout])),
  allRoom: Object.fromEntries(rooms.map((r) => [r.id, r.layout])),
  allRoomPolygon: buildingTemplates,
  allDecPolygon: decKinds,
  allColPolygon: colOutlines,
  allCamp: { 1: camp.layout },
};

/** The check finds spawn points in obstacles, doors that can't be reached, and similar faults. */
export const mapTable = {
  ...table<MapTableRows[keyof MapTableRows]>('editer_morvi2', { ...rows }, (group, check) => {
    const faults =
      group === rows.allMap
        ? outdoorMaps.flatMap((p) => mapFaults(p).map((fault) => `map ${p.id}: ${fault}`))
        : group === rows.allRoom
          ? rooms.flatMap(roomFaults)
          : group === rows.allCamp
            ? campFaults()
            : [];
    for (const fault of faults) check.assert(false, fault);
  }),
  rows,
};

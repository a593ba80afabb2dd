/** The map-editor table: every layout, with the outlines of what stands in it. */
import { table } from '../table';
import { camp, campFaults } from './camp';
import { roomFaults } from './interior';
import {
  colOutlines,
  decOutlines,
  templates,
  type CampLayout,
  type DecKind,
  type MapLayout,
  type Outline,
  type RoomLayout,
  type Template,
} from './layout';
import { places } from './places';
import { rooms } from './rooms';
import { survey } from './survey';

export type Editor = {
  allMap: Record<string, MapLayout>;
  allRoom: Record<string, RoomLayout>;
  allRoomPolygon: Record<string, Template>;
  allDecPolygon: Record<string, DecKind>;
  allColPolygon: Record<string, Outline>;
  allCamp: Record<string, CampLayout>;
};

const rows: Editor = {
  allMap: Object.fromEntries(places.map((p) => [p.id, p.layout])),
  allRoom: Object.fromEntries(rooms.map((r) => [r.id, r.layout])),
  allRoomPolygon: templates,
  allDecPolygon: decOutlines,
  allColPolygon: colOutlines,
  allCamp: { 1: camp.layout },
};

/** Beyond what every table is checked for: nobody stands in a wall, every door can be reached. */
export const editor = {
  ...table<Editor[keyof Editor]>('editer_morvi2', { ...rows }, (group, check) => {
    const faults =
      group === rows.allMap
        ? places.flatMap((p) => survey(p).map((fault) => `map ${p.id}: ${fault}`))
        : group === rows.allRoom
          ? rooms.flatMap(roomFaults)
          : group === rows.allCamp
            ? campFaults()
            : [];
    for (const fault of faults) check.assert(false, fault);
  }),
  rows,
};

/** The map-editor table: every layout, with the outlines of what stands in it. */
import { table } from '../table';
import { camp } from './camp';
import { colOutlines, decOutlines, templates, type CampLayout, type MapLayout, type Outline, type RoomLayout, type Template } from './layout';
import { places } from './places';
import { rooms } from './rooms';

export interface Editor {
  allMap: Record<string, MapLayout>;
  allRoom: Record<string, RoomLayout>;
  allRoomPolygon: Record<string, Template>;
  allDecPolygon: Record<string, Outline>;
  allColPolygon: Record<string, Outline>;
  allCamp: Record<string, CampLayout>;
}

const rows: Editor = {
  allMap: Object.fromEntries(places.map((p) => [p.id, p.layout])),
  allRoom: Object.fromEntries(rooms.map((r) => [r.id, r.layout])),
  allRoomPolygon: templates,
  allDecPolygon: decOutlines,
  allColPolygon: colOutlines,
  allCamp: { 1: camp.layout },
};

export const editor = { ...table<Editor[keyof Editor]>('editer_morvi2', { ...rows }), rows };

import { enums, type AudioType, type MapType } from '../../configs';
import type { Node } from '../../engine';
import { area, type Area } from './area';
import { gameMixin } from './mixin';

/** Draw order at the camera's height. Nodes farther than this above or below it aren't sorted. */
const MIDDLE_Z = 10_000;

const MAP_TYPES: Record<string, MapType> = {
  map: enums.mapType.outMap,
  room: enums.mapType.room,
  camp: enums.mapType.camp,
};

/** Keys of maps, and ids of zombies, begin with the kind of map. */
export const mapTypeOf = (key: string): MapType | undefined => MAP_TYPES[key.split('_', 1)[0]];

const { dunqi, liqi } = enums.audioType;
/** By the sound code of an attack: `dunqi` for a blunt weapon, `liqi` for a blade. */
const HIT_SOUNDS: Record<number, AudioType> = { 1: dunqi, 2: liqi, 12: liqi, 19: liqi };

/** Types of waypoints in the camp's table: where people come in, and where they leave. */
const WAY_IN = 1;
const WAY_OUT = 3;

type Bounds = readonly [minX: number, maxX: number, minY: number, maxY: number];

/** Visibility and draw order, the current map, and sounds. */
export const visibility = gameMixin({
  /** Edges of the screen along which the arrow to the exit runs. */
  setGameWindow(top: number, bottom: number, x: number): void {
    this.topY = top;
    this.bottomY = bottom;
    this.limitX = x;
  },

  /** How far the camera sees, with a margin for large pictures. */
  setGameViewWindow(top: number, bottom: number, x: number): void {
    this.viewTopY = top + 30;
    this.viewBottomY = bottom - 30;
    this.viewLimitX = x + 50;
  },

  /** Updates the visible area after the camera has moved. */
  upViewLimitPos(): void {
    const { x, y } = this.cameraPos;
    this.viewLimitPos.minX = x - this.viewLimitX;
    this.viewLimitPos.maxX = x + this.viewLimitX;
    this.viewLimitPos.minY = y + this.viewBottomY;
    this.viewLimitPos.maxY = y + this.viewTopY;
  },

  /** Hides what the camera doesn't see. */
  setGameOpacity(bounds: Area | null, node: Node): void {
    if (!bounds) return;
    const { minX, maxX, minY, maxY } = this.viewLimitPos;
    const isSeen = bounds.minY <= maxY && bounds.maxY >= minY && bounds.minX <= maxX && bounds.maxX >= minX;
    node.opacity = isSeen ? 255 : 0;
  },

  /** Lower nodes are drawn in front. Rooms lie elsewhere in the world, so the position of their layer is added. */
  setGameIndexInMainLand(node: Node): void {
    if (node.opacity) this.setGameIndexInMainLand_fixed(node, node.y + (node.parent?.parent?.y ?? 0));
  },
  /** As if the node stood at this height. */
  setGameIndexInMainLand_fixed(node: Node, y: number): void {
    const below = this.cameraPos.y - y;
    node.zIndex = Math.abs(below) > MIDDLE_Z ? 0 : MIDDLE_Z + below;
  },

  /** Where one can walk on the map that is shown: streets, room or camp. */
  setLimitPosInCurMap(bounds: Bounds): void {
    this.limitPos = area(...bounds);
  },
  /** Where one can walk in the streets; stays while the party is in a room. */
  setMapLimitPosInCurMap(bounds: Bounds): void {
    this.maplimitPos = area(...bounds);
  },

  /** Sets the map that the hero is in, such as "room_b5". */
  setPlayerInMapType(key: string): void {
    this.inMapType = key;
    this.curMapType = mapTypeOf(key) ?? this.curMapType;
  },

  initCampPos(): void {
    for (const [key, { id, type, list, pos }] of Object.entries(this.gd.mgr_table.getT_campConfig())) {
      const point = { id: String(id), neighbor: list, x: pos[0], y: pos[1] };
      this.campPos[key] = point;
      if (type === WAY_IN) this.campBirthPos[key] = point;
      else if (type === WAY_OUT) this.campOutPos[key] = point;
    }
  },

  playAudio(type: AudioType, isStop = false, volume = 1, pitch = 1): void {
    this.emit('onPlayAudio', { type, isStop, volume, pitch });
  },

  /** Returns the clip of a hit, if it has one. It plays nothing. */
  playAudioByHurt(code: number): AudioType | undefined {
    return HIT_SOUNDS[code];
  },
});

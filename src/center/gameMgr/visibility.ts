import { enums, type AudioType, type MapType } from '../../configs';
import type { Node } from '../../engine';
import { area, type Area } from './area';
import { gameMixin } from './mixin';

/**
 * Draw order of a node at the camera's height. Nodes that are farther than this above or below the camera aren't
 * sorted.
 */
const MIDDLE_Z = 10_000;

const MAP_TYPES: Record<string, MapType> = {
  map: enums.mapType.outMap,
  room: enums.mapType.room,
  camp: enums.mapType.camp,
};

/**
 * Returns the type of a map by its key, such as "room_b5". Ids of zombies begin with the same word, so they can be
 * passed too.
 */
export const mapTypeOf = (key: string): MapType | undefined => MAP_TYPES[key.split('_', 1)[0]];

const { dunqi, liqi } = enums.audioType;
/** Hit sounds by the sound code of an attack. `dunqi` is for blunt weapons, `liqi` for blades. */
const HIT_SOUNDS: Record<number, AudioType> = { 1: dunqi, 2: liqi, 12: liqi, 19: liqi };

/** Types of waypoints in the table of the camp: entrances and exits. */
const WAY_IN = 1;
const WAY_OUT = 3;

type Bounds = readonly [minX: number, maxX: number, minY: number, maxY: number];

/** Visibility, draw order, the current map, and sounds. */
export const visibility = gameMixin({
  /** Sets the edges along which the arrow to the exit moves. */
  setGameWindow(top: number, bottom: number, x: number): void {
    this.topY = top;
    this.bottomY = bottom;
    this.limitX = x;
  },

  /** Sets the size of the visible area. A margin is added for large pictures. */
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

  /** Hides the node while it is outside the visible area. */
  setGameOpacity(bounds: Area | null, node: Node): void {
    if (!bounds) return;
    const { minX, maxX, minY, maxY } = this.viewLimitPos;
    const isSeen = bounds.minY <= maxY && bounds.maxY >= minY && bounds.minX <= maxX && bounds.maxX >= minX;
    node.opacity = isSeen ? 255 : 0;
  },

  /**
   * Sets the draw order of a node by its y position. Nodes that are further down are drawn in front. Rooms have their
   * own location in the world, so the position of their layer is added.
   */
  setGameIndexInMainLand(node: Node): void {
    if (node.opacity) this.setGameIndexInMainLand_fixed(node, node.y + (node.parent?.parent?.y ?? 0));
  },
  /** Sets the draw order of a node as if it were located at `y`. */
  setGameIndexInMainLand_fixed(node: Node, y: number): void {
    const below = this.cameraPos.y - y;
    node.zIndex = Math.abs(below) > MIDDLE_Z ? 0 : MIDDLE_Z + below;
  },

  /** Sets the walkable area of the current map, which can be the streets, a room or the camp. */
  setLimitPosInCurMap(bounds: Bounds): void {
    this.limitPos = area(...bounds);
  },
  /** Sets the walkable area of the streets. The area is kept while the party is in a room. */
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

  /** Returns the sound for an attack's sound code, if there is one. Despite its name, this method doesn't play it. */
  playAudioByHurt(code: number): AudioType | undefined {
    return HIT_SOUNDS[code];
  },
});

import type { RoomLayout } from '../../../content/world/layout';
import type { SavedRoomUnit } from '../../center/gameMgr/state';
import { enums } from '../../configs';
import { component } from '../../engine';
import type { DoorPassage, MapEntry } from '../../libs/payloads';
import { node } from '../../ui';
import { BaseView } from '../host/baseView';
import { HeroSilhouette } from './heroSilhouette';
import { addAimRing, showDamageAndLoot } from './mapOverlays';
import { mapKey, findRow, mapObjectId } from './mapData';
import { removeZombies, putZombie } from './zombies';
import { INDOORS, Lighting } from './lighting';
import { moveParty } from './party';
import { clearFloors, putCol, putDecs, putFloors } from './pieces';
import { pre_door } from './pre_door';
import { HeroRings } from './heroRings';
import { Shadows } from './shadows';

const { outMap, room } = enums.mapType;

/** Rooms are placed far away from the streets, so that the units inside don't collide with those outside. */
const ROOM_DISTANCE = 10_000;
/** Distance above the door at which the party appears. */
const ENTRY_OFFSET = 20;
/** How long doors stay blocked after the party enters, in seconds. */
const DOOR_COOLDOWN = 1;
const FULL_HEALTH = 100;
/** Radius of the light from the door, and of the ceiling lamp. */
const DOOR_LIGHT_RADIUS = 190;
const LAMP_RADIUS = 330;

/**
 * The inside of a house. Until the party returns home, the game remembers how much health the zombies have left and
 * which containers have been searched.
 */
export class pre_room extends BaseView {
  static readonly prefab = node('pre_room', { opacity: 0 }, [
    node('layer_floor'),
    node('layer_shade', {}, [], [component(Shadows)]),
    node('layer_ring', {}, [], [component(HeroRings)]),
    node('layer_content'),
    node('layer_silhouette', {}, [], [component(HeroSilhouette)]),
    node('layer_night', {}, [], [component(Lighting)]),
    node('layer_effect2'),
    node('layer_topUi'),
  ]);

  private readonly layer_floor = this.find('layer_floor');
  private readonly layer_content = this.find('layer_content');
  private readonly shadows = this.find('layer_shade', Shadows);
  private readonly lighting = this.find('layer_night', Lighting);

  /** Type of the house, its slot on the map, and the id of the room's layout. */
  roomId = 1;
  buildId = '';
  editID = 0;
  private curDecId = 1;
  private curColId = 1;

  override onLoad(): void {
    this.on('onInitShowMap', this.onInitShowMap);
    this.on('onTransmitDoor', this.onTransmitDoor);
    // Kind 1 is reserved for aiming rings that appear only in the streets. It is currently unused.
    this.on('onLoadRoleSkillRangeNode', (kind) => {
      if (kind !== 1) addAimRing(this, this.layer_content, room);
    });
    showDamageAndLoot(this, this.find('layer_topUi'), room);
  }

  private onInitShowMap({ targeMapId }: MapEntry): void {
    if (targeMapId) return;
    removeZombies(this.gd);
    this.clearRoom();
  }

  private onTransmitDoor({ targetType, targetId, buildId, editID = 0 }: DoorPassage): void {
    if (targetType !== room) {
      this.clearRoom();
      return;
    }
    this.roomId = targetId;
    this.buildId = buildId;
    this.editID = editID;
    this.node.opacity = 255;
    this.node.setPosition(ROOM_DISTANCE, ROOM_DISTANCE);
    const layout = findRow(this.gd.mgr_table.getT_editerConfig().allRoom, editID, '房间');
    if (layout) this.init(layout, mapKey.room(buildId));
  }

  private init(layout: RoomLayout, key: string): void {
    const { gd, layer_content, buildId, roomId } = this;
    const { mgr_game } = gd;
    const { exit } = layout;
    mgr_game.setLimitPosInCurMap(layout.boundary);
    putFloors(this.layer_floor, layout.allFloor);
    putDecs(layer_content, layout.allDec, room, () => mapObjectId.dec(key, this.curDecId++));
    for (const { Id, hp, initPos, ...col } of this.containers(layout, key)) {
      putCol(layer_content, { ...col, ...initPos }, Id, key, hp);
    }
    for (const { Id, type, hp, initPos } of mgr_game.allloadMon_room.get(key)?.values() ?? []) {
      if (hp > 0) putZombie(gd, layer_content, { Id, type, hp, at: initPos, mapId: key, mapType: room });
    }

    const door = gd.mgr_pool.createN_door();
    layer_content.addChild(door);
    door.setPosition(exit.x, exit.y);
    door.getComponent(pre_door)!.initInfo({ exit, kind: roomId, slot: buildId, from: room, to: outMap });
    this.lightUp(layout);
    moveParty(gd, layer_content, key, { x: exit.x, y: exit.y + ENTRY_OFFSET });
    this.scheduleOnce(this.openDoors, DOOR_COOLDOWN);
  }

  /** Lights the lamps, the windows and the open door. If a room has no lamps, it gets a ceiling lamp. */
  private lightUp({ allDec, exit, boundary: [minX, maxX, minY, maxY] }: RoomLayout): void {
    const { lighting } = this;
    this.shadows.collect(this.layer_content);
    lighting.darken(INDOORS);
    lighting.addLampsOf(allDec);
    if (!lighting.lamps.length)
      lighting.addLamp({ x: (minX + maxX) / 2, y: minY + (maxY - minY) * 0.7 }, LAMP_RADIUS, 'faulty');
    lighting.addLamp(exit, DOOR_LIGHT_RADIUS);
  }

  private openDoors(): void {
    this.gd.mgr_game.isCanTransmit = true;
  }

  /** Returns the containers as the party left them or, on the first visit, the containers of the layout. */
  private containers({ allCol }: RoomLayout, key: string): Iterable<SavedRoomUnit> {
    const { allloadCol_room } = this.gd.mgr_game;
    let saved = allloadCol_room.get(key);
    if (!saved) {
      allloadCol_room.set(key, (saved = new Map()));
      for (const { x, y, ...col } of Object.values(allCol)) {
        const Id = mapObjectId.col(this.buildId, this.curColId++);
        saved.set(Id, { Id, hp: FULL_HEALTH, initPos: { x, y }, ...col });
      }
    }
    return saved.values();
  }

  private clearRoom(): void {
    clearFloors(this.layer_floor);
    this.emit('onClearMapNode', { curInMap: room });
    this.shadows.clear();
    this.lighting.clear();
    this.node.opacity = 0;
  }
}

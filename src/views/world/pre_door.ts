import type { Door } from '../../../content/world/layout';
import { WON } from '../../center/sorties/day';
import { enums, type MapType } from '../../configs';
import { BoxCollider, component, director, Sprite, type Collider, type NodeSpec, type Point } from '../../engine';
import { node } from '../../ui';
import { BaseView } from '../host/baseView';
import type { HeroUnit } from '../units/hero/heroUnit';

const { audioType, gameMode, mapType } = enums;

/** Picture numbers of doors. */
const HOUSE_DOOR = 1;
const HOME_DOOR = 2;

/**
 * Vertical distance between a door and its sign, by destination. `SIGN_SWING` is how far the sign moves up and down, in
 * pixels.
 */
const SIGN_Y = { [mapType.room]: 84, [mapType.outMap]: -56, [mapType.camp]: 150 } as Record<MapType, number>;
const SIGN_SWING = 5;
/** How long the hero is invincible after reaching the exit, in seconds. */
const INVINCIBLE_TIME = 10;

/** Describes a door: its size, the house that it belongs to, and where it leads. */
export interface DoorPlan {
  exit: Door;
  /** Type of the house, its slot on the map, and the layout of the room behind the door. */
  kind?: number;
  slot?: string;
  layoutId?: number;
  from: MapType;
  to: MapType;
}

/**
 * A door into or out of a house, or the exit from the streets to the camp. The exit opens when most zombies and all
 * bosses have been killed.
 */
export class pre_door extends BaseView {
  /** `response` is the collision group of doors. */
  static readonly prefab: NodeSpec = {
    ...node('pre_door', { w: 88, h: 46, group: 'response', zIndex: 1 }, [node('img_tip', {}, [], [component(Sprite)])]),
    components: [component(Sprite, { keepsSize: true }), component(BoxCollider)],
  };

  private readonly sprite = this.find('pre_door', Sprite);
  private readonly sign = this.find('img_tip', Sprite);
  private readonly box = this.find('pre_door', BoxCollider);

  /** Slot and type of the house, and the layout of the room behind the door. */
  buildId = '';
  roomId = 0;
  editID = 0;
  curMapType: MapType = mapType.gameOut;
  toMapType: MapType = mapType.outMap;
  /** Whether the party will arrive through this door next. The door then doesn't immediately send the party back. */
  private isPartyArriving = false;
  /** Whether the hero is standing on the door and will go through it as soon as doors work again. */
  private isHeroWaiting = false;
  /** Whether the hero has arrived through this door and is still standing on it. */
  private hasArrived = false;
  /**
   * Whether the player has kept pulling the joystick towards the door since the hero arrived. Null until the joystick
   * is used.
   */
  private isStickHeldSinceEntry: boolean | null = null;

  /** Whether the door reacts to the hero. The collider of a closed door is disabled. */
  get isCanUse(): boolean {
    return this.box.enabled;
  }

  initInfo({ exit, kind = 0, slot = '', layoutId = 0, from, to }: DoorPlan): void {
    const { gd, node, box } = this;
    this.buildId = slot;
    this.roomId = kind;
    this.editID = layoutId;
    this.isPartyArriving = from === mapType.room;
    this.isHeroWaiting = this.hasArrived = false;
    this.curMapType = from;
    this.toMapType = to;
    node.setSize(exit.wNum, exit.hNum);
    box.width = exit.wNum;
    box.height = exit.hNum;
    box.invalidateShape();

    const isHome = to === mapType.camp;
    box.enabled = !isHome;
    node.opacity = isHome ? 0 : 255;
    this.sprite.frame = gd.uiRes.getExitDoorImg(isHome ? HOME_DOOR : HOUSE_DOOR);
    // The arrow on the doormat shows the way through the door. In rooms, it points down.
    node.scaleY = from === mapType.room ? -1 : 1;
    this.sign.frame = gd.uiRes.getExitDoorTipImg(to !== mapType.room);
    // The door is drawn on the ground, but its sign must be sorted by depth among the units.
    node.parent!.addChild(this.sign.node);
    this.update();
    this.on('onClearMapNode', this.onClearMapNode);
    if (isHome) this.on('onShowGoCampDoor', this.open);
    else this.on('onGameControlAct', this.onGameControlAct);
  }

  override update(): void {
    const { node, sign } = this;
    const { mgr_game } = this.gd;
    sign.node.opacity = node.opacity;
    sign.node.setPosition(node.x, node.y + SIGN_Y[this.toMapType] + SIGN_SWING * Math.sin(director.time * 3));
    mgr_game.setGameIndexInMainLand_fixed(sign.node, node.worldY);
  }

  /**
   * Opens the exit. If the hero is already standing there, he leaves immediately, because enabling the collider reports
   * the contact.
   */
  private open(): void {
    this.gd.mgr_game.mapDoorPos = { x: this.node.x, y: this.node.y };
    this.node.opacity = 255;
    this.box.enabled = true;
  }

  onCollisionEnter(other: Collider): void {
    const { mgr_game } = this.gd;
    if (other.node.name !== 'gamePlayer') return;
    this.isHeroWaiting = !mgr_game.isCanTransmit && !this.isPartyArriving;
    this.hasArrived = this.isPartyArriving;
    this.isPartyArriving = false;
    this.isStickHeldSinceEntry = null;
    if (!mgr_game.isCanTransmit) return;
    if (this.toMapType === mapType.camp) {
      this.goHome();
      return;
    }
    mgr_game.isCanTransmit = false;
    mgr_game.playAudio(audioType.door);
    this.isPartyArriving = true;
    const { toMapType, roomId, buildId, editID } = this;
    const passage = { targetType: toMapType, targetId: roomId, buildId };
    // Wait until the start of the next frame, so that the map behind the door is complete before it is drawn.
    this.scheduleOnce(() => this.emit('onTransmitDoor', toMapType === mapType.room ? { ...passage, editID } : passage));
  }

  onCollisionStay(other: Collider): void {
    if (this.isHeroWaiting && this.gd.mgr_game.isCanTransmit) this.onCollisionEnter(other);
  }
  onCollisionExit(other: Collider): void {
    if (other.node.name === 'gamePlayer') this.isHeroWaiting = this.hasArrived = false;
  }

  /**
   * Lets the hero flee back through the door without stepping off it first, for example if there are too many zombies.
   */
  private onGameControlAct({ x, y }: Point): void {
    if (!this.hasArrived) return;
    const back = this.toMapType === mapType.room ? y : -y;
    if (back <= 0) this.isStickHeldSinceEntry = false;
    this.isStickHeldSinceEntry ??= !this.gd.mgr_game.isCanTransmit;
    this.isHeroWaiting = !this.isStickHeldSinceEntry && back > Math.abs(x);
  }

  /** Ends the sortie. The result screen then takes the party back to the camp. */
  private goHome(): void {
    const { gd } = this;
    const hero = gd.mgr_game.playerTs as HeroUnit | null;
    // Without this protection, a shot in flight could kill the hero before the result screen opens.
    if (hero) hero.invincibleTime = INVINCIBLE_TIME;
    if (gd.mgr_game.gameModeType === gameMode.normal) gd.open('layer_dayEnd', WON);
    else gd.mgr_game.finishRun();
  }

  private onClearMapNode({ curInMap }: { curInMap: MapType }): void {
    if (curInMap !== this.curMapType) return;
    const { gd, node } = this;
    if (this.toMapType === mapType.camp) {
      gd.mgr_game.mapDoorPos = null;
      this.emit('onShowDoorDir', null);
    }
    gd.mgr_event.targetOff(this);
    this.sprite.frame = this.sign.frame = null;
    node.addChild(this.sign.node);
    this.box.enabled = false;
    node.opacity = 255;
    gd.mgr_pool.delDoorToPool(node);
  }
}

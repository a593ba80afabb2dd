import type { LoadedMon } from '../../src/center/gameMgr/state';
import { enums } from '../../src/configs';
import { area } from '../../src/center/gameMgr/area';
import { CircleCollider, collisions, Component, Node, type ComponentClass, type Point } from '../../src/engine';
import type { HurtInfo } from '../../src/libs/payloads';
import { boot, type TestGame } from '../../headless/harness';

export const MAP = 'map_1';
const { mapType } = enums;

export interface RecordedHit extends HurtInfo {
  to: string;
}

/** A map with passive units, which records all hits and debuffs that the units receive. */
export class TestField {
  readonly layer = new Node('layer_content');
  readonly hits: RecordedHit[] = [];
  /** The debuffs that units received, including the pull of black holes. */
  readonly debuffs: unknown[][] = [];

  constructor(readonly game: TestGame) {
    const { mgr_game } = game.gd;
    collisions.enabled = true;
    collisions.addPair('default', 'bullet');
    const map = new Node('pre_map');
    map.addChild(this.layer);
    game.node('Canvas').addChild(map);
    mgr_game.isPause = false;
    mgr_game.inMapType = MAP;
    mgr_game.curMapType = mapType.outMap;
    mgr_game.limitPos = area(-3000, 3000, -3000, 3000);
  }

  static async open(): Promise<TestField> {
    const game = await boot();
    game.gd.open('ui_res');
    await game.until(() => game.gd.uiRes?.getSpine('xuanyun'), 'art of effects');
    return new TestField(game);
  }

  /** Adds a unit with a dummy component called `name`. Shots aim at a point 50 px above the unit's position. */
  addUnit(name: string, id: string, x: number, y = 0, more: object = {}): Node {
    const node = new Node(name);
    const type = class extends Component {
      static readonly typeName = name;
      readonly id = id;
      readonly uId = id;
      readonly curId = id;
      isInitFinish = true;
      roleState: number = enums.roleState.standby;
      circlePos: Point = { x, y };
      bodyPos: Point = { x, y: y + 50 };
    };
    const ts = Object.assign(node.addComponent(type as ComponentClass), more) as unknown as LoadedMon['ts'];
    node.addComponent(CircleCollider, { radius: 20 });
    node.setPosition(x, y);
    this.layer.addChild(node);
    const { mgr_game, mgr_event } = this.game.gd;
    if (name === 'pre_mon') mgr_game.allloadMon.set(id, { Id: id, ts, mapId: MAP, type: 1, mapType: mapType.outMap });
    if (name === 'pre_friend') mgr_game.allloadFriend.set(id, { Id: id, ts: ts as never });
    if (name === 'gamePlayer') mgr_game.playerTs = ts;
    mgr_event.on(`onGameAtk${id}`, (blow) => void this.hits.push({ ...blow, to: id }), this);
    mgr_event.on(`onGameDebuff${id}`, (debuff) => void this.debuffs.push([id, debuff]), this);
    mgr_event.on(`onGameBlackHoleAtk${id}`, (pull) => void this.debuffs.push([id, ...pull]), this);
    return node;
  }

  /** The ids of the units that were hit, in order. */
  get victims(): string[] {
    return this.hits.map(({ to }) => to);
  }
}

/*
 * Boots a headless game, clears its map and puts the hero on an empty layer, so that a test
 * decides what else is there. `openStreet` has to run first. It returns the `TestStreet`, which
 * adds dummies, walls and companions as siblings of the hero's node. Hits are events whose name
 * ends with the id of the target: `hit` sends them, and a dummy stores those that reach its own
 * id.
 */
import type { GD } from '../../src/center/GD';
import { enums } from '../../src/configs';
import { CircleCollider, Component, Node, PolygonCollider, type Point } from '../../src/engine';
import type { DamageTipInfo, HurtInfo } from '../../src/libs/payloads';
import { game as scene } from '../../src/scenes/game';
import type { gamePlayer } from '../../src/views/units/gamePlayer';
import type { HeroUnit } from '../../src/views/units/hero/heroUnit';
import type { pre_friend } from '../../src/views/units/pre_friend';
import { boot, type TestGame } from '../../headless/harness';

const { gameMode, mapType, monRank, roleState } = enums;

/** An enemy that does nothing except record the hits that it takes. */
export class DummyEnemy extends Component {
  static readonly typeName = 'pre_mon';
  roleState: number = roleState.standby;
  isInitFinish = true;
  curRoleDt = { isBoss: monRank.common };
  readonly circlePos: Point = { x: 0, y: 0 };
  readonly bodyPos: Point = { x: 0, y: 0 };
  readonly hits: HurtInfo[] = [];
  id = '';

  /**
   * Use this instead of moving the node directly, because the two points are separate values that
   * don't follow it. `placeAt(400, 130)` gives a `circlePos` of (400, 163) and a `bodyPos` of
   * (400, 150).
   */
  placeAt(x: number, y: number): void {
    this.node.setPosition(x, y);
    this.circlePos.x = this.bodyPos.x = x;
    this.circlePos.y = y + 33;
    this.bodyPos.y = y + 20;
  }
}

/** An empty street with the player's hero in the middle. Tests add everything else. */
export class TestStreet {
  readonly shownDamage: DamageTipInfo[] = [];
  private count = 0;

  constructor(
    readonly game: TestGame,
    readonly hero: gamePlayer,
  ) {}

  get gd(): GD {
    return this.game.gd;
  }

  addDummyEnemy(x: number, y: number, type = 1): DummyEnemy {
    const node = new Node('pre_mon');
    node.addComponent(CircleCollider, { radius: 18, offsetY: 6 });
    const ts = node.addComponent(DummyEnemy);
    ts.placeAt(x, y);
    this.hero.node.parent!.addChild(node);
    // The counter is raised first, so the first dummy is `map_1_b1_1`, which is also the default
    // sender in `hit`.
    const Id = (ts.id = `map_1_b1_${++this.count}`);
    this.gd.mgr_game.allloadMon.set(Id, { Id, ts, type, mapId: 'map_1', mapType: mapType.outMap });
    // Stores a copy, so that a record doesn't change if the sender reuses its object.
    this.gd.mgr_event.on(`onGameAtk${Id}`, (hurt) => void ts.hits.push({ ...hurt }), ts);
    return ts;
  }

  addWall(...corners: [number, number][]): void {
    const node = new Node('pre_build');
    node.addComponent(PolygonCollider, { points: corners.map(([x, y]) => ({ x, y })) });
    this.hero.node.parent!.addChild(node);
  }

  /** Adds a companion of this type to the street. If the player has none, creates a new one. */
  async addFriend(type: number, x: number, y: number, aiKind?: number): Promise<pre_friend> {
    const { friendInfo } = this.gd.netData;
    const known = Object.keys(friendInfo).find((uid) => friendInfo[uid].id === type);
    // Keys are strings, so a uid that was found is truthy even if it is '0', and has to be turned
    // back into a number.
    const uid = known ? Number(known) : this.gd.addFriend(type);
    const node = this.gd.mgr_pool.createN_friend();
    node.setPosition(x, y);
    this.hero.node.parent!.addChild(node);
    const ts = node.getComponent<pre_friend>('pre_friend')!;
    const Id = `fri_${uid}`;
    ts.initInfo(Id, uid, aiKind);
    this.gd.mgr_game.allloadFriend.set(Id, { Id, ts });
    await this.game.until(() => ts.isInitFinish, 'the companion');
    return ts;
  }

  /** Hits a unit with the given strength. By default, this is a normal hit that can't miss. */
  hit(unit: { uId: string }, atkNum: number, more: Partial<HurtInfo> = {}): void {
    // `more` is spread last, so a test can override any default, even `isNoMiss`.
    this.gd.mgr_event.emit(`onGameAtk${unit.uId}`, {
      fromID: 'map_1_b1_1',
      from: 'monster',
      atkNum,
      audioType: '',
      hurtType: enums.hurtType.normal,
      level: 1,
      isCrit: false,
      isNoMiss: true,
      ...more,
    });
  }

  pushStick(x: number, y: number): void {
    this.gd.mgr_event.emit('onGameControlAct', { x, y });
  }
}

/** Gives a hero additional skills, in the text format of the tables. `prop` is the prop that provides them. */
export function giveSkills(hero: HeroUnit, skills: readonly string[], prop = 0): void {
  const { gameTool } = hero.gd;
  const given = gameTool.getSkillDtListByStr(skills).map((skill) => ({ ...skill, ojbId: prop }));
  // Read once, before the method is replaced, because calling it from the replacement would never
  // end. A second call of `giveSkills` finds the first replacement here, so the skills of both
  // calls add up.
  const origin = hero.getStatSources();
  hero.getStatSources = () => ({ ...origin, suitSkills: [...origin.suitSkills, ...given] });
  // Has to come after the replacement, or the update would run without the new skills.
  hero.updateRoleDt();
}

export async function openStreet(prepare?: (gd: GD) => void, mode: number = gameMode.normal): Promise<TestStreet> {
  const game = await boot({ scene, prepare });
  await game.until(() => game.find('ui_gameTop'), 'start of play');
  const { gd } = game;
  const { mgr_game } = gd;
  // Sent before the street's own nodes exist, so that this clearing can't remove them.
  gd.emit('onClearMapNode', { curInMap: mapType.camp });
  mgr_game.setGameModeType(mode as never);
  mgr_game.setPlayerInMapType('map_1');
  mgr_game.setLimitPosInCurMap([-1000, 1000, -1000, 1000]);
  mgr_game.setMapLimitPosInCurMap([-1000, 1000, -1000, 1000]);
  const layer = new Node('pre_street');
  const content = new Node('layer_content');
  layer.addChild(content);
  game.node('Canvas').addChild(layer);
  const node = gd.gameTool.getPlayerNode();
  content.addChild(node);
  const hero = node.getComponent<gamePlayer>('gamePlayer')!;
  const street = new TestStreet(game, hero);
  // Registered before the wait, so that damage shown while the hero initialises is recorded too.
  gd.mgr_event.on('onShowDamage', (tip) => void street.shownDamage.push(tip), street);
  await game.until(() => hero.isInitFinish, 'the hero');
  return street;
}

/*
 * Checks which groups of colliders touch each other in the game scene, what blocks a walking unit,
 * and that contacts go on during a pause. `addBody` places small boxes far away from the map,
 * where nothing else can touch them, and their `ContactRecorder` writes each contact into the
 * shared `contacts`.
 */
import { beforeEach, expect, it } from 'vitest';
import { BoxCollider, Component, Node, tween, type Collider } from '../../src/engine';
import { game as scene } from '../../src/scenes/game';
import { pre_npc } from '../../src/views/world/pre_npc';
import { boot, type TestGame } from '../../headless/harness';

let game: TestGame;
let contacts: string[];
/**
 * Both bodies of a pair have a recorder, so one contact gives two entries, one from each side.
 */
class ContactRecorder extends Component {
  onCollisionEnter(other: Collider): void {
    contacts.push(`${this.node.name} ${other.node.name}`);
  }
}

/** The x and y coordinates of a place far from all other nodes. */
const AWAY = 50_000;
function addBody(name: string, group: string, x = 0): Node {
  const node = new Node(name);
  node.group = group;
  node.setPosition(AWAY + x, AWAY);
  node.addComponent(ContactRecorder);
  node.addComponent(BoxCollider, { width: 20, height: 20 });
  game.node('Canvas').addChild(node);
  return node;
}

beforeEach(async () => {
  contacts = [];
  game = await boot({ scene });
});

it('sensors, doors and shots collide only with units and solid map objects, which collide with everything', () => {
  const names = { default: 'u', playerRes: 's', response: 'd', bullet: 'b' };
  // Two bodies of each group lie on the same spot, so contacts within a group would show up too.
  for (const [group, name] of Object.entries(names)) for (const n of [1, 2]) addBody(`${name}${n}`, group);
  game.step();
  // Drops the numbers and sorts the names, so that `u1 s2` and `s2 u1` both become `su`.
  const pairs = new Set(contacts.map((pair) => pair.replace(/\d/g, '').split(' ').sort().join('')));
  expect([...pairs].sort()).toEqual(['bu', 'du', 'su', 'uu']);
});

it('a unit can walk through a door, but not through a wall', () => {
  const stroller = game.gd.mgr_pool.createN_npc();
  game.node('Canvas').addChild(stroller);
  stroller.setPosition(AWAY, AWAY);
  addBody('pre_door', 'response');
  const wall = addBody('pre_dec', 'default');
  game.step();
  expect(contacts).toContain('pre_door pre_npc');
  // The brackets give access to members that TypeScript would otherwise refuse here.
  const blocking = stroller.getComponent(pre_npc)!['steer']['responseList'];
  expect(blocking).toHaveLength(1);
  expect(blocking[0]).toBe(wall.getComponent(BoxCollider));
});

it("a pause doesn't stop timers, tweens or contacts", () => {
  addBody('zombie', 'default', 100);
  const shot = addBody('shot', 'bullet');
  let ticks = 0;
  shot.getComponent(ContactRecorder)!.schedule(() => ticks++, 0.1);
  game.gd.mgr_game.pauseGame();
  // The shot covers 100 units in half a second and so reaches the zombie at x = 100 before it is
  // destroyed.
  tween(shot)
    .by(0.5, { x: 100 })
    .call(() => shot.destroy())
    .start();
  game.step(0.6);
  // The timer belongs to the shot and ends with it at 0.5 s, so there are 5 ticks although 0.6 s
  // have passed.
  expect([shot.valid, ticks, contacts]).toEqual([false, 5, ['zombie shot', 'shot zombie']]);
});

import { beforeEach, describe, expect, it } from 'vitest';
import { enums } from '../../src/configs';
import { distance, env, Node } from '../../src/engine';
import type { BusEvent } from '../../src/libs/Emitter';
import type { PetAttackOrder } from '../../src/libs/payloads';
import type { pre_pet } from '../../src/views/units/pre_pet/pre_pet';
import { openStreet, type TestStreet } from './street';

/** The types of the five pets. */
const ROBOT = 1;
const DRAGON = 2;
const DOG = 3;
const HEDGEHOG = 4;
const PIGEON = 5;

let street: TestStreet;
beforeEach(async () => {
  street = await openStreet();
  street.hero.curRoleDt.atk1 = street.hero.curRoleDt.atk2 = 0;
  env.random = () => 0.5;
});

async function addPet(type: number, x = 0, y = 0): Promise<pre_pet> {
  const { gd, hero, game } = street;
  const node = gd.gameTool.getPetNode();
  hero.node.parent!.addChild(node);
  node.setPosition(x, y);
  const ts = node.getComponent<pre_pet>('pre_pet')!;
  ts.initInfo('pet_7', 7, type, '');
  gd.mgr_game.allloadPet.set('pet_7', { Id: 'pet_7', ts });
  await game.until(() => ts.isInitFinish, 'the pet');
  return ts;
}
const wait = (seconds: number): Promise<void> => street.game.wait(seconds);

it('a pet follows its hero, and stops next to him', async () => {
  const ts = await addPet(DOG);
  street.hero.teleport({ x: 600, y: 0 });
  await wait(4);
  expect(distance(ts.node, street.hero.node)).toBeLessThan(180);
  const { x } = ts.node;
  await wait(1);
  expect(ts.node.x).toBe(x);
});

it.each([20, 60, 120])('the robot searches every container at %i frames per second', async (rate) => {
  const { gd, game } = street;
  const { allloadCol } = gd.mgr_game;
  for (const [id, x] of [
    ['near', 150],
    ['far', -333],
  ] as const) {
    const ts = { node: new Node(), mapId: 'map_1', curHp: 1, searchPos: { x, y: 60 } };
    allloadCol.set(id, { Id: id, ts, mapId: 'map_1', type: 1 });
  }
  const searched: string[] = [];
  gd.mgr_event.on(
    'onSendCollection',
    (id) => {
      searched.push(id);
      allloadCol.delete(id);
    },
    searched,
  );
  await addPet(ROBOT);
  for (let i = 0; i < 8 * rate; i++) game.step(1 / rate);
  expect(searched).toEqual(['near', 'far']);
});

describe('the attack of a pet', () => {
  const order: PetAttackOrder = { atkNum: 100, pos: { x: 200, y: 20 }, monId: '' };
  // Each row: the type of the pet, the event that triggers its attack, and the damage to a unit at the target, next to
  // it and far away.
  it.each<[type: number, event: BusEvent, hits: number[][]]>([
    [DRAGON, 'useSkillToAtk', [[160], [160], []]],
    [DOG, 'useSkillToAtk', [[200], [200], []]],
    [PIGEON, 'usePetToATK', [[5], [5], []]],
  ])('causes the right damage for pet %i', async (type, event, hits) => {
    const targets = [street.addDummyEnemy(200, 0), street.addDummyEnemy(200, 70), street.addDummyEnemy(200, 400)];
    await addPet(type, 0, -100);
    await wait(0.2);
    street.gd.mgr_event.emit(event as 'useSkillToAtk', order);
    await wait(3);
    expect(targets.map((t) => t.hits.map(({ atkNum }) => atkNum))).toEqual(hits);
    expect(targets[0].hits[0].blindTime ?? 0).toBe(type === PIGEON ? 2 : 0);
  });

  it('throws quills in all directions if the pet is a hedgehog', async () => {
    const around = [0, 1, 2, 3].map((i) => street.addDummyEnemy(120 * Math.sin(i * 1.57), -120 * Math.cos(i * 1.57)));
    await addPet(HEDGEHOG);
    street.gd.mgr_event.emit('useSpecialSkillToAtk', order);
    await wait(3);
    for (const { hits } of around) expect(hits[0]?.atkNum).toBe(80);
  });

  it('is triggered by chance, by every attack or by every fifth attack of the hero', async () => {
    const { hero, gd } = street;
    street.addDummyEnemy(-40, 0);
    gd.setWeapomAtkType(1);
    hero.addPetAtkSkill([0.6, 0]);
    hero.addPetSpecialAtkSkill([1]);
    hero.addPetSandAtkSkill([1]);
    const lucky = street.game.hear('useSkillToAtk');
    const fifth = street.game.hear('useSpecialSkillToAtk');
    const each = street.game.hear('usePetToATK');
    gd.mgr_game.gamePlayerCurAtkNum = 0;
    while (each.length < 10) street.game.step();
    expect([lucky.length, fifth.length]).toEqual([10, 2]);
  });

  it('is cancelled when the party goes through a door', async () => {
    const ts = await addPet(DRAGON);
    street.gd.mgr_event.emit('useSkillToAtk', order);
    await wait(0.1);
    const room = new Node();
    street.hero.node.parent!.parent!.addChild(room);
    street.gd.mgr_event.emit('onTransmitNewMapDt', {
      type: 2,
      roleId: 7,
      mapId: 'room_b1',
      n_parent: room,
      initPos: { x: 5, y: 5 },
    });
    await wait(2);
    expect(distance(ts.node, { x: 5, y: 5 })).toBeLessThan(120);
    expect(ts.isPlayAni).toBe(false);
  });
});

it('a pet strengthens the party, and provides bandages while it is present', async () => {
  const buffs = street.game.hear('upDatePetSkillBuff');
  const ts = await addPet(ROBOT);
  await wait(0.6);
  expect(buffs).toEqual([[0, 0.1]]);
  const { mgr_game } = street.gd;
  expect(mgr_game.bandageSkillList).toEqual({ id: 2, num: 3 });
  street.gd.mgr_event.emit('onClearMapNode', { curInMap: enums.mapType.outMap });
  expect([ts.node.valid, mgr_game.allloadPet.size, mgr_game.bandageSkillList.num]).toEqual([false, 0, 0]);
});

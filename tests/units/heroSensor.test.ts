/*
 * Puts a container on each side of the hero, moves him between them, and records what the game
 * announces: the response entries, and the ids whose tip is showing. Both listeners are in place
 * before the first frame, and each move needs a `game.step` before its result can be checked.
 */
import { expect, it } from 'vitest';
import type { ResponseEntry } from '../../src/libs/payloads';
import type { pre_col } from '../../src/views/world/pre_col';
import { openStreet } from './street';

it('the nearest full container within reach is highlighted, and the button searches it', async () => {
  const street = await openStreet();
  const { gd, hero, game } = street;
  const put = (id: string, x: number): pre_col => {
    const node = gd.mgr_pool.createN_col();
    node.setPosition(x, 0);
    hero.node.parent!.addChild(node);
    const container = node.getComponent<pre_col>('pre_col')!;
    container.initInfo(1, id, 'map_1');
    return container;
  };
  const reported: (string | undefined)[] = [];
  const lit = new Set<string>();
  gd.mgr_event.on('onGameResponse', (entry: ResponseEntry | null) => void reported.push(entry?.id), reported);
  gd.mgr_event.on('onShowJiaoHuTip', ({ id, isShow }) => void (isShow ? lit.add(id) : lit.delete(id)), lit);
  put('left', -200);
  const right = put('right', 200);
  await game.until(() => right.searchPos, 'the containers');
  game.step(0.1);
  expect([reported, [...lit]]).toEqual([[], []]);
  hero.teleport({ x: 105, y: -30 });
  game.step(0.1);
  expect([reported, [...lit]]).toEqual([['right'], ['right']]);
  // The hero doesn't move here. Searching the container is enough to end the response, so the next
  // entry is `undefined` and the tip goes out.
  gd.mgr_event.emit('onSendCollection', 'right');
  game.step(0.1);
  expect([reported, [...lit]]).toEqual([['right', undefined], []]);
  hero.teleport({ x: -120, y: -30 });
  game.step(0.1);
  expect(reported.at(-1)).toBe('left');
  hero.teleport({ x: 0, y: -600 });
  game.step(0.1);
  expect([reported.at(-1), [...lit]]).toEqual([undefined, []]);
});

import { expect, it } from 'vitest';
import { parseReward } from '../../src/center/gameTool/rewards';
import { Batcher } from '../../src/engine/render/batcher';
import { setBatcher } from '../../src/engine/render/preload';
import { boot } from '../../headless/harness';

it('rewards wait for their pictures while a message is shown, but appear without them after a few seconds', async () => {
  const game = await boot();
  // With a batcher, the game waits until pictures have been uploaded to the GPU, which never happens in this
  // test.
  setBatcher(new Batcher());
  game.gd.gameTool.showRewards(['7_5_20', '1_1_1'].map(parseReward));
  await game.until(() => game.find('layer_commonGet'));
  const cells = (): number => game.node('layer_commonGet/n_list').children.length;
  game.step(4);
  expect(cells()).toBe(0);
  expect(game.texts()).toContain('正在打开……');
  game.step(5);
  expect(cells()).toBe(2);
  expect(game.texts()).toContain('点击继续');
  expect(game.texts()).not.toContain('正在打开……');
});

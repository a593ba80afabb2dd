import { expect, it } from 'vitest';
import { saves } from '../../scripts/lib/look/saves';
import { env, Label, ScrollView, type Node } from '../../src/engine';
import { createServices } from '../../services';
import type { Play } from '../harness';
import { Start } from '../start/launch';

/** In the arena, as somebody who has never been there. */
async function toArena(options: ConstructorParameters<typeof Start>[0] = {}): Promise<Start> {
  const game = await new Start({ now: Date.parse('2026-03-02T12:00+08:00'), ...options }).enter();
  const { gd } = game;
  saves.rich(gd);
  gd.mgr_game.updateDay();
  await game.wait(2);
  if (game.find('layer_updateNotice')) game.tap('layer_updateNotice/btn_close');
  gd.emit('showUiMap');
  await game.until(() => game.find('ui_map/btn_pvp'));
  await game.wait(1);
  game.view('ui_map/n_page', ScrollView).scrollTo(1);
  await game.wait(0.5);
  game.tap('btn_pvp');
  await game.until(() => game.find('ui_pvp'));
  await game.wait(1);
  return game;
}

async function sendTeam(game: Play): Promise<void> {
  game.tap('ui_pvp/btn_upLoad');
  await game.until(() => game.find('layer_brokenBrigdeDef'));
  await game.wait(0.5);
  const heads = game.node('layer_brokenBrigdeDef').findDeep('n_roleListContent')!.children;
  for (const head of heads.slice(0, 6)) game.tap(head);
  game.tap('layer_brokenBrigdeDef/btn_upLoad');
  await game.wait(1);
}

const rowOf = (game: Play, rank: number): Node =>
  game
    .node('ui_pvp/n_rows')
    .findDeep('n_content')!
    .children.find((row) => row.findDeep('lbl_rank')!.getComponent(Label)!.text === String(rank))!;
const ownPlace = (game: Play): string => game.text('ui_pvp/n_own/lbl_rank');

it('from the map to the arena, with a team, through a duel and back to a better place', async () => {
  const game = await toArena();
  const { gd } = game;
  expect(game.texts()).toContain('设置阵容参与玩法');
  await sendTeam(game);
  expect(ownPlace(game)).toBe('未上榜');
  expect(rowOf(game, 45).findDeep('btn_fight')!.active).toBe(false);
  const button = rowOf(game, 47).findDeep('btn_fight')!;
  game.tap(button);
  game.tap(button);
  await game.until(() => game.find('layer_dayEnd2'));
  await game.wait(1);
  expect(game.texts()).toContain('挑战成功');
  game.tap('layer_dayEnd2/btn_close');
  await game.until(() => game.find('ui_pvp'));
  await game.wait(1);
  expect([ownPlace(game), gd.netData.pvpModeDt.curUseNum]).toEqual(['47', 1]);
  const points = gd.netData.pvpPoint;

  // Whoever stands below is swept; the pay is shown, and the try counted.
  game.tap(rowOf(game, 48).findDeep('btn_fight')!);
  await game.until(() => game.find('layer_commonGet'));
  expect(gd.netData.pvpModeDt.curUseNum).toBe(2);
  expect(gd.netData.pvpPoint).toBeGreaterThan(points);
  expect(game.errors).toEqual([]);
});

it('a rival whose team nobody can read stands there, and can’t be fought; a lost network costs nothing', async () => {
  const services = createServices({ now: () => env.now() });
  let isOff = false;
  const fetch = async (url: string, init?: RequestInit): Promise<Response> => {
    if (isOff) throw new Error('offline');
    const answer = await services.handle(url, init);
    if (!url.endsWith('/api/getUserCompetitionDetail')) return answer;
    const view = await answer.json();
    if (view.data) view.data.rankList[46].data = '{"pvpList":[1';
    return Response.json(view);
  };
  const game = await toArena({ fetch });
  await sendTeam(game);
  const { curUseNum } = game.gd.netData.pvpModeDt;
  game.tap(rowOf(game, 47).findDeep('btn_fight')!);
  await game.told('对方的阵容无法读取，暂时不能挑战');
  await game.wait(1.5);
  isOff = true;
  game.tap(rowOf(game, 48).findDeep('btn_fight')!);
  await game.told('网络不稳定!');
  await game.wait(4);
  expect([game.gd.netData.pvpModeDt.curUseNum, game.find('layer_crossStage')]).toEqual([curUseNum, null]);
  isOff = false;
  game.tap(rowOf(game, 48).findDeep('btn_fight')!);
  await game.until(() => game.find('layer_crossStage'));
});

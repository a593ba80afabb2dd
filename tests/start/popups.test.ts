/*
 * Operates the pop-ups as a player does, by typing and tapping, and checks both the text shown and
 * the effect on the save. `bootOnline` supplies a game whose service gives prepared answers and
 * fails for every other route, as if the phone were offline. Answers can be delayed in game time,
 * so a test can close a pop-up before its answer arrives. Only the test of a lost gift code answer
 * launches the whole game with real services, because there the service has to remember the code.
 */
import { describe, expect, it, test, vi } from 'vitest';
import { AD } from '../../src/ad/AD';
import { enums, type UiName, type ShowArgs } from '../../src/configs';
import { EditBox, env } from '../../src/engine';
import { createServices } from '../../services';
import { boot, type TestGame } from '../../headless/harness';
import { LaunchedGame } from './launch';

type Answer = { code: number; data?: unknown; msg?: string };

/** Starts a game whose account service sends the given `answers`, listed by route, after `seconds`. */
async function bootOnline(answers: Record<string, Answer>, seconds = 0): Promise<TestGame> {
  // The clock of the game is needed to delay an answer, but the game exists only after `boot` has
  // finished. A prepared route that is requested earlier fails.
  let game: TestGame | null = null;
  const fetch = async (url: string): Promise<Response> => {
    const route = Object.keys(answers).find((path) => url.endsWith(path));
    if (!route) throw new Error('offline');
    const until = game!.now + seconds * 1000;
    // This gives other work a turn until the game's clock has reached the time. It doesn't advance
    // the clock, so the test has to do that.
    while (game!.now < until) await new Promise((go) => setImmediate(go));
    // Each request gets a new response, because a body can be read only once.
    return new Response(JSON.stringify(answers[route]));
  };
  game = await boot({ fetch });
  AD.instance.init(game.gd);
  // The tests need to know whether the game would quit, without it really doing so.
  vi.spyOn(game.gd.ad.channel, 'quitGame').mockImplementation(() => {});
  return game;
}
const type = (game: TestGame, box: string, text: string): void => void (game.view(box, EditBox).text = text);

describe('gift codes', () => {
  async function send(answer: Answer, seconds = 0): Promise<TestGame> {
    const game = await bootOnline({ '/api/exchangeByCode': answer }, seconds);
    await game.open('layer_setting');
    game.tap('btn_giftCode');
    type(game, 'editBox_code', 'GIFT');
    game.tap('btn_codeSend');
    return game;
  }

  it.each([
    ['immediately', 0],
    ['after the pop-up has closed', 0.5],
  ])('grant all their rewards %s', async (_, seconds) => {
    // Each reward reads type, id and count, so `7_5_100` means 100 gems. `8_2_2` is hero 2 twice:
    // the first copy joins the player, and the second turns into shards of type 9. Eight entries
    // therefore lead to nine displayed rewards.
    const rewards = ['7_5_100', '1_1_2', '8_2_2', '10_1_1', '12_2_1', '14_1_1', '16_1_1', '18_2_1'];
    const game = await send({ code: 0, data: JSON.stringify(rewards) }, seconds);
    const { gd } = game;
    const shown = vi.spyOn(gd.gameTool, 'showRewards').mockImplementation(() => {});
    const { gem } = gd.netData;
    // The request is already on its way when the pop-up closes, so the rewards must not depend on
    // the pop-up still being there.
    if (seconds) game.tap('btn_setClose');
    await game.until(() => shown.mock.calls.length);
    expect(gd.netData.gem).toBe(gem + 100);
    expect(Object.values(gd.netData.weaponBag).filter((weapon) => weapon.type === 1).length).toBeGreaterThanOrEqual(2);
    expect(Object.values(gd.netData.friendInfo).map((hero) => hero.id)).toEqual([2]);
    // The second copy of a hero is converted to shards.
    const kinds = shown.mock.calls[0][0].map(({ cType }) => cType);
    expect(kinds).toEqual([7, 1, 8, 9, 10, 12, 14, 16, 18]);
  });

  // A refused code shows the service's own message, whether or not the answer has data. An answer
  // that reports success but holds no readable list counts as a network problem.
  it.each<[string, Answer]>([
    ['兑换码已使用过！', { code: 1, data: '[]', msg: '兑换码已使用过！' }],
    ['兑换码不存在！', { code: 1, msg: '兑换码不存在！' }],
    ['网络异常', { code: 0, data: 'nothing' }],
  ])('show "%s" if there is nothing to grant', async (text, answer) => {
    const game = await send(answer);
    await game.until(() => game.texts().includes(text));
  });
});

test('a gift code whose answer was lost grants its rewards at the next attempt, but only once', async () => {
  const services = createServices();
  let asked = 0;
  const fetch = async (url: string, init?: RequestInit): Promise<Response> => {
    const answer = await services.handle(url, init);
    // The service has already handled the code when the first answer is dropped. The second
    // attempt must therefore get the same rewards again instead of a refusal.
    if (url.endsWith('/api/exchangeByCode') && ++asked === 1) throw new Error('cut');
    return answer;
  };
  const game = await new LaunchedGame({ services, fetch }).enter();
  const { gd } = game;
  const { gem } = gd.netData;
  // End the tutorial, so that its hand doesn't cover the pop-up.
  gd.mgr_game.curGuideIndex = null;
  gd.doneAllGuide();
  await game.open('layer_setting');
  game.tap('btn_giftCode');
  // The code is typed in lower case here, but counts as the same code as `YEYING666` below.
  type(game, 'editBox_code', 'yeying666');
  game.tap('btn_codeSend');
  await game.until(() => game.texts().includes('网络异常'));
  expect(gd.netData.gem).toBe(gem);
  game.tap('btn_codeSend');
  await game.until(() => gd.netData.gem === gem + 200);
  // The same answer arrives again before the service knows that the reward was granted.
  gd.grantCode('YEYING666', [{ cType: 7, cId: 5, cNum: 200 }]);
  expect(gd.netData.gem).toBe(gem + 200);
  // The save is uploaded immediately, and tells the service that the code was used.
  let lastAnswer: unknown;
  await game.until(() => {
    // The answer keeps code 0 until the uploaded save has arrived at the service, so the question
    // is repeated until the code is no longer 0.
    gd.vornGiftCodeCheck_req('YEYING666', (answer) => (lastAnswer = answer));
    return lastAnswer && (lastAnswer as Answer).code;
  });
  expect(lastAnswer).toMatchObject({ msg: '兑换码已使用过！' });
});

describe('starting over', () => {
  it('requires the displayed code, waits for the service, and closes the game', async () => {
    const game = await bootOnline({ '/api/getServerTime': { code: 0, data: Date.parse('2026-03-02T12:00+08:00') } });
    const { gd } = game;
    gd.netData.gold = 50;
    await game.open('layer_setting');
    game.tap('btn_resetPlayer');
    const code = game.text('lab_num');
    expect(code).toMatch(/^\d{4}$/);
    // Even a trailing space makes the code wrong, and nothing may be deleted then.
    type(game, 'editBox', `${code} `);
    game.tap('btn_yes');
    await game.until(() => game.texts().includes('验证码错误,请重新输入'));
    expect(gd.netData.gold).toBe(50);
    type(game, 'editBox', code);
    // This handler takes the place of the upload and confirms the reset after 3 seconds. The save
    // is emptied at once, but the game may close only after the confirmation: not yet after 2.9
    // seconds, but after 3.6.
    gd.mgr_event.on('onClearPlayerNetDate', (sent) => void env.setTimeout(sent!, 3000), game);
    game.tap('btn_yes');
    await game.until(() => gd.netData.gold === 0);
    // Before the service has confirmed the reset, another phone could restore the old save.
    game.step(2.9);
    expect(gd.ad.channel.quitGame).not.toHaveBeenCalled();
    game.step(0.7);
    expect(gd.ad.channel.quitGame).toHaveBeenCalledOnce();
  });
});

describe('renaming', () => {
  const good = { code: 0, data: false };
  // The first change of name is free and later ones cost 200 gems, so 250 become 50 and 199 are
  // too few. A lone space counts as empty, a space within the name is kept, and six characters are
  // one too many. In the answer, `data: true` means that the name is forbidden. Rows without
  // `called` expect the old name, the old number of gems and an open pop-up.
  it.each([
    { name: '阿 守', renames: 0, gem: 10, answer: good, says: '改名成功!', called: '阿 守', left: 10 },
    { name: '阿守', renames: 1, gem: 250, answer: good, says: '改名成功!', called: '阿守', left: 50 },
    { name: '阿守', renames: 1, gem: 199, answer: good, says: '钻石不足', left: 199 },
    { name: ' ', renames: 0, gem: 0, answer: good, says: '输入为空!', left: 0 },
    { name: '一二三四五六', renames: 0, gem: 0, answer: good, says: '最大限制5个字!', left: 0 },
    { name: '客服', renames: 1, gem: 200, answer: { code: 0, data: true }, says: '含有非法字符!', left: 200 },
    { name: '阿守', renames: 1, gem: 200, answer: { code: 99 }, says: '网络异常', left: 200 },
  ])(
    'to "$name" shows "$says" (previous renames: $renames, gems: $gem)',
    async ({ name, renames, gem, answer, says, called, left }) => {
      const game = await bootOnline({ '/api/isSensitive': answer });
      const { netData } = game.gd;
      Object.assign(netData, { setNameNum: renames, gem, playerName: 'Ann' });
      // This is the action that follows a successful change, so it must not run after a refusal.
      const next = vi.fn();
      await game.open('layer_setName', next);
      expect(game.text('lbl_costTip')).toBe(renames ? 'x200' : '首次免费');
      type(game, 'editBox', name);
      game.tap('btn_ok');
      await game.until(() => game.texts().includes(says));
      expect(netData).toMatchObject({ playerName: called ?? 'Ann', gem: left });
      expect(next).toHaveBeenCalledTimes(called ? 1 : 0);
      expect(game.find('layer_setName') === null).toBe(called !== undefined);
    },
  );
});

describe('documents and warnings', () => {
  // The arguments are typed by the name of the pop-up, so a call with the wrong ones doesn't
  // compile.
  const open = async <Name extends UiName>(game: TestGame, name: Name, ...args: ShowArgs<Name>): Promise<void> => {
    game.gd.open(name, ...args);
    await game.until(() => game.find(name));
    game.step(0.1);
  };

  it('documents are shown on a panel during the game, and on a separate page before the start', async () => {
    const game = await bootOnline({});
    await game.open('layer_setting');
    game.gd.mgr_game.isPause = false;
    game.tap('btn_userChild');
    await game.until(() => game.texts().some((text) => text.includes('未满14周岁')));
    expect(game.texts()).toContain('儿童隐私保护指引');
    game.tap('n_inGame/btn_close');
    await open(game, 'layer_agreement', 0, 1);
    await game.until(() => game.texts().some((text) => text.includes('欢迎来到《夜营》')));
    game.tap('btn_close1');
    expect(game.find('layer_agreement')).toBeNull();
  });

  it('the action after a warning runs only if the player taps OK, and only once', async () => {
    const game = await bootOnline({});
    const next = vi.fn();
    await open(game, 'layer_normalTip', 0, next);
    game.tap('layer_normalTip/btn_close');
    expect(next).not.toHaveBeenCalled();
    await open(game, 'layer_normalTip', 0, next);
    game.tap('layer_normalTip/btn_ok');
    expect(next).toHaveBeenCalledOnce();
    expect(game.find('layer_normalTip')).toBeNull();
  });

  it('every page of rules contains text', async () => {
    const game = await bootOnline({});
    // The pages come from the enum itself, so a page added there is checked without a change here.
    for (const page of Object.values(enums.rulesPage)) {
      await open(game, 'layer_normalRuler', page);
      expect(game.node('n_text').children.length).toBeGreaterThan(2);
      game.tap('layer_normalRuler/btn_close');
    }
  });
});

it("a ban stops saving and shows the player's id", async () => {
  // Code 5 is a ban. It can arrive with the answer to any request that passes its code on, here
  // the one for notices, and this answer also carries the id that the player is shown.
  const game = await bootOnline({ '/api/getNoticeConfigs': { code: 5, data: { user_id: 77 } } });
  const { gd } = game;
  gd.vornGetNewNotice_req(() => {});
  await game.until(() => game.texts().includes('uid:77'));
  expect(gd.isGameBan).toBe(true);
  game.tap('btn_kefu');
  expect(gd.ad.channel.quitGame).toHaveBeenCalled();
});

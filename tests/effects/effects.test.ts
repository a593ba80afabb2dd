/*
 * Runs effects, damage numbers and ground warnings in a headless game, moving time with `step` to
 * check how long they last. `TestField` gives each test a new outer map with a layer to draw on,
 * and records what its units receive. The tests play something on that layer, advance, pause or
 * clear the game, and then look at the node, its callback or the recorded hits; the last one boots
 * the full scene instead. Nodes can be used again, so some checks concern what a node keeps after
 * its removal.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { enums } from '../../src/configs';
import { assets, Label, prerenderTexts, Sprite, type Node } from '../../src/engine';
import { Batcher } from '../../src/engine/render/batcher';
import { setBatcher } from '../../src/engine/render/preload';
import type { DamageTipInfo } from '../../src/libs/payloads';
import { playEffect, pre_effect, type EffectCallback } from '../../src/views/effects/pre_effect';
import { preloadFightArt } from '../../src/views/effects/fightArt';
import { pre_damageTip } from '../../src/views/effects/pre_damageTip';
import { warnGround } from '../../src/views/effects/pre_hurtWarnTip';
import { game as scene } from '../../src/scenes/game';
import { boot } from '../../headless/harness';
import { TestField } from './field';

const { atkWarnTip, effectType, hurtFromId, hurtType, mapType, numTipType } = enums;
const { outMap } = mapType;

let field: TestField;
beforeEach(async () => {
  field = await TestField.open();
});
const clear = (): void => void field.game.gd.mgr_event.emit('onClearMapNode', { curInMap: outMap });

describe('an effect', () => {
  const play = (
    kind: string,
    callback: EffectCallback | null,
    options?: Pick<Parameters<typeof playEffect>[3], 'seconds' | 'reach' | 'weaponEffect'>,
  ) => playEffect(field.layer, { x: 0, y: 0 }, kind, { mapType: outMap, callback, ...options });

  it('of every kind has a picture, and ends by itself unless its owner has to end it', async () => {
    const { game } = field;
    // These effects are still in use after the 3.2 seconds below, even those that are given 1
    // second.
    const endedByOwner = [/^skillEffect_(6|7|11)$/, /^tianqi/, /^(hudun|kbtx|kbtxLight|shield|xuanyun)$/];
    const wrong: string[] = [];
    const weapons = { qiankou1: 'qiankou', laserBeam_1: 'specialBullet' } as const;
    // These two kinds are left out of the loop; the names in `weapons` are played with a
    // `weaponEffect` instead.
    const { fireGun, specialBullet, ...kinds } = effectType;
    void fireGun;
    void specialBullet;
    let isHere = false;
    assets.bundle('resRemote')!.loadFolder('skeleton', 'spine', () => (isHere = true));
    assets.bundle('async')!.loadFolder('skeleton', 'spine', () => {});
    await game.until(() => isHere);
    for (const kind of [...Object.values(kinds), ...Object.keys(weapons)]) {
      const done = vi.fn();
      const seconds = /^skillEffect/.test(kind) ? 1 : undefined;
      const effect = play(kind, done, { seconds, weaponEffect: weapons[kind as keyof typeof weapons] });
      expect(effect.node.children[0].active, kind).toBe(true);
      game.step(3.2);
      const stays = endedByOwner.some((name) => name.test(kind));
      // An effect that should end must be out of use and have called back, so 0 calls are wrong.
      // One that should stay must still be in use, and for it a single call is wrong.
      if (effect.isUse !== stays || done.mock.calls.length === Number(stays)) wrong.push(kind);
      effect.delMyself(false);
    }
    expect(wrong).toEqual([]);
    expect(game.errors).toEqual([]);
  });

  // The number is the count of calls after three removals in a row, so the second and third must
  // add nothing. An unfinished skillEffect_13 is dropped without a call.
  it.each([
    [effectType.skillEffect_13, 0],
    [effectType.skillEffect_10, 1],
    [effectType.shield, 1],
  ])('runs its callback at most once if the player leaves the map (%s, number of calls: %i)', (kind, times) => {
    const done = vi.fn();
    const effect = play(kind, done, { seconds: 5 });
    clear();
    clear();
    effect.delMyself();
    expect([done.mock.calls.length, effect.node.parent]).toEqual([times, null]);
  });

  it.each([60, 150])('is drawn at least as large as its damage area (radius: %i px)', async (reach) => {
    const art = play(effectType.skillEffect_6, null, { reach }).node.children[0];
    await field.game.until(() => art.active);
    // Half the drawn width is compared with the radius, so a radius of 150 needs a picture at
    // least 300 px wide. A small area must not shrink the picture below its own size.
    expect((art.width * art.scale) / 2).toBeGreaterThanOrEqual(reach);
    expect(art.scale).toBeGreaterThanOrEqual(1);
  });

  it('that deals damage before it ends does so only once', async () => {
    const done = vi.fn();
    const effect = play(effectType.thunderbolt, done);
    field.game.step(0.05);
    expect(done).not.toHaveBeenCalled();
    await field.game.until(() => done.mock.calls.length);
    // The hit comes while the effect is still playing; its later end must not call back again.
    expect(effect.isUse).toBe(true);
    field.game.step(2);
    expect([done.mock.calls.length, effect.isUse]).toEqual([1, false]);
  });

  it('is paused together with the game', () => {
    const done = vi.fn();
    play(effectType.skillEffect_13, done, { seconds: 2 });
    field.game.gd.mgr_game.isPause = true;
    field.game.step(3);
    expect(done).not.toHaveBeenCalled();
  });

  it("ends during the pause after the hero's death, but doesn't hit", () => {
    const { mgr_game } = field.game.gd;
    const done = vi.fn();
    // The two effects differ in this pause: the slash plays out, while the timed fire stays in
    // use. Neither calls back.
    const [flash, fire] = [play(effectType.slash, done), play(effectType.skillEffect_13, done, { seconds: 2 })];
    // The hero is dead before the pause begins, which sets this case apart from the ordinary pause
    // tested above.
    mgr_game.playerTs = { roleState: enums.roleState.die } as typeof mgr_game.playerTs;
    mgr_game.pauseGame();
    field.game.step(3);
    mgr_game.playerTs = null;
    expect([flash.isUse, fire.isUse, done.mock.calls.length]).toEqual([false, true, 0]);
  });
});

describe('a black hole', () => {
  it('pulls units until it ends or its map is removed, and then releases them', () => {
    const pulls: unknown[][] = [];
    const open = (seconds: number) =>
      playEffect(field.layer, { x: 0, y: 0 }, effectType.skillEffect_19, {
        mapType: outMap,
        seconds,
        callback: (...pull) => void pulls.push(pull),
      });
    open(1);
    field.game.step(1.1);
    // `splice(0)` empties the list as it reads it, so the check after the second hole sees that
    // hole's calls alone. In 1.1 seconds, the 1-second hole pulls twice and then sends one
    // release.
    expect(pulls.splice(0)).toEqual([
      [true, 'blackHole_1'],
      [true, 'blackHole_1'],
      [false, 'blackHole_1'],
    ]);
    open(3);
    clear();
    // The hole is cleared before any time passes, so a release comes without a pull. The new
    // number in the id keeps the two holes apart.
    expect(pulls).toEqual([[false, 'blackHole_2']]);
  });

  it.each([
    [1, 'pre_mon', 'z'],
    [2, 'pre_friend', 'friend'],
  ])('cast by side %i in a duel pulls and damages only the other side', (side, _, victim) => {
    // Both units stand on the same spot, so distance can't decide which one is hit.
    field.addUnit('pre_mon', 'z', 100);
    field.addUnit('pre_friend', 'friend', 100);
    const center = { x: 0, y: 0 };
    const hit = {
      ...{ fromID: 'x', from: hurtFromId.partner, atkNum: 7, audioType: '' as const, hurtType: hurtType.normal },
      ...{ level: 0, isCrit: false, isNoMiss: true },
    };
    const node = field.game.gd.mgr_pool.createN_effect();
    field.layer.addChild(node);
    const data = [side, 150, center, 'map_1', hit] as const;
    node.getComponent(pre_effect)!.playEffectPvP(effectType.skillEffect_19, outMap, false, data, 0.5);
    field.game.step(0.6);
    expect(field.debuffs).toEqual([
      [victim, true, center, 'blackHole_1'],
      [victim, false, center, 'blackHole_1'],
    ]);
    expect(field.victims).toEqual([victim, victim]);
  });
});

describe('a damage number', () => {
  const { damage, thorns, monAddHp, remoteBlocking, shield, bleeding, blinding } = numTipType;
  const show = (info: Partial<DamageTipInfo>): Node => {
    const tip = field.game.gd.mgr_pool.createN_damageTip();
    field.layer.addChild(tip);
    // The node serves as its own position, since `pos` needs an x and a y.
    const defaults = { pos: tip, num: -12, type: damage, isCrit: false, isDodge: false, mapType: outMap };
    tip.getComponent(pre_damageTip)!.show({ ...defaults, ...info });
    return tip;
  };

  // The rows fix which flag wins: a dodge hides a critical hit, an instant kill hides the dodge,
  // and thorns ignore both. A shield keeps the critical prefix but moves to label 2.
  it.each<[Partial<DamageTipInfo>, number, string]>([
    [{}, 0, '-12'],
    [{ isCrit: true }, 0, '暴击-12'],
    [{ isCrit: true, isDodge: true }, 0, 'Miss'],
    [{ isSecSkill: true, isDodge: true }, 0, '秒杀'],
    [{ type: thorns, isCrit: true, isDodge: true }, 1, '反伤-12'],
    [{ type: monAddHp }, 1, '吸血'],
    [{ type: remoteBlocking }, 1, '子弹格挡'],
    [{ type: shield, isCrit: true }, 2, '暴击-12'],
    [{ type: bleeding }, 0, '流血-12'],
    [{ type: blinding }, 0, '丢失'],
  ])('shows each kind of hit with the right label and text (%j: label %i, "%s")', (info, style, text) => {
    // A label with opacity 0 counts as null, so comparing all three also proves that the other two
    // are hidden: style 1 expects [null, text, null].
    const shown = show(info).children.map((n) => (n.opacity ? n.getComponent(Label)!.text : null));
    expect(shown).toEqual([0, 1, 2].map((i) => (i === style ? text : null)));
  });

  it('jumps up and disappears after half a second, even during a pause', () => {
    field.game.gd.mgr_game.isPause = true;
    const tip = show({});
    field.game.step(0.25);
    expect(tip.y).toBeGreaterThanOrEqual(40);
    expect(tip.scale).toBeGreaterThan(1.8);
    field.game.step(0.3);
    // The scale is back at 1, so the node doesn't start enlarged when it's used again.
    expect([tip.parent, tip.scale]).toEqual([null, 1]);
  });

  it('uses digits that were rendered before the fight, at every size', () => {
    const sets: Record<string, Set<string>> = {};
    const glyphs = {
      // Keeps a set of characters per style instead of drawing glyphs; `??=` makes repeated
      // requests for a style share its set.
      glyphSet: (...style: unknown[]) => ({ glyphs: (sets[style.join()] ??= new Set()) }),
      glyph: (set: { glyphs: Set<string> }, char: string) => set.glyphs.add(char),
    };
    setBatcher(Object.assign(new Batcher(), { glyphs: glyphs as never }));
    for (let i = 0; i < 20; i++) preloadFightArt();
    // The number contains all ten digits, so a digit missing from the preloaded ones would show
    // up.
    const tips = [{ isCrit: true }, {}, { isMinor: true }].map((info) => show({ ...info, num: 1234567890 }));
    // 28 frames of 1/60 second are about 0.47 seconds, just short of the number's half second, so
    // it's checked at the sizes it passes through.
    for (let i = 0; i < 28; i++) {
      expect(tips.map((tip) => prerenderTexts(tip, 1))).toEqual([true, true, true]);
      field.game.step(1 / 60);
    }
  });
});

it('a warning on the ground stays until it is removed by its id, and its node can then show a different warning', () => {
  const { mgr_event } = field.game.gd;
  const marks = (): Node[] => field.layer.children.filter((n) => n.name === 'pre_hurtWarnTip');
  warnGround(field.layer, { x: 1, y: 2 }, 'z_1', atkWarnTip.throw);
  warnGround(field.layer, { x: 3, y: 4 }, 'z_2', atkWarnTip.thump2);
  // An unknown id and a repeated one remove nothing more, which leaves z_2 at x = 3.
  for (const id of ['z_3', 'z_1', 'z_1', '']) mgr_event.emit('onDelHurtWarnTip', id);
  expect(marks().map(({ x }) => x)).toEqual([3]);
  warnGround(field.layer, { x: 5, y: 6 }, 'z_4', atkWarnTip.thump);
  // The warning z_1 is already gone, so this late removal must not hit z_4, even if z_4 took over
  // its node.
  mgr_event.emit('onDelHurtWarnTip', 'z_1');
  expect(marks().map((n) => n.getComponent(Sprite)!.picture.slice(-1))).toEqual(['3', '2']);
});

it('damage to people in the camp is shown in the camp', async () => {
  const game = await boot({ scene });
  await game.until(() => game.find('ui_gameTop'), 'start of play');
  const info = { pos: { x: 50, y: 60 }, num: -7, type: numTipType.damage, isCrit: false, isDodge: false };
  // The camp's number must appear although the same event also goes out for the room.
  for (const where of [mapType.camp, mapType.room]) game.gd.mgr_event.emit('onShowDamage', { ...info, mapType: where });
  expect(game.text('pre_camp/pre_damageTip/lbl_damage')).toBe('-7');
  expect(game.node('pre_camp/pre_damageTip')).toMatchObject({ x: 50, y: 60 });
  game.step(0.6);
  expect(game.find('pre_camp/pre_damageTip')).toBeNull();
});

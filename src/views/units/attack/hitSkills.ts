import { shuffle } from '../../../center/gameTool/random';
import { defines, enums, HERO_SKILLS } from '../../../configs';
import type { GameMgr } from '../../../center/gameMgr/GameMgr';
import type { FieldHero, FieldUnit } from '../../../center/gameMgr/state';
import type { Point } from '../../../engine';
import { randomInArray } from '../../../libs/tool/values';
import { playEffect } from '../../effects/pre_effect';
import { unitOn } from '../../world/unit';
import type { HeroUnit } from '../hero/heroUnit';
import type { pre_callZombie } from '../pre_callZombie';
import { livingFoe, sides, type Side } from '../shared/foes';
import { scheduleUnpaused } from '../shared/gameTime';
import { createHit, type HitData } from './hitData';

/* Effects that skills and props can add to an attack. */

const { audioType, dir, effectType, gameZIndex } = enums;

/** Scale, duration in seconds and radius of a black hole. */
const BLACK_HOLE_SCALE = 0.3;
const BLACK_HOLE_TIME = 3.5;
const BLACK_HOLE_RADIUS = 150;
/** Seconds between the use of the lightning gun and its lightning strikes. */
const LIGHTNING_DELAY = 2;
/** Black holes, lightning and summoned zombies reuse the sounds of other events at these pitches. */
const BLACK_HOLE_PITCH = 0.6;
const LIGHTNING_PITCH = 1.3;
const SUMMON_PITCH = 0.75;
/** Distance from the target at which a summoned zombie appears. */
const SUMMON_DISTANCE = 50;

/** Prefix of a summoned zombie's id, by the side that it fights for. */
const SUMMON_ID_PREFIX: Readonly<Record<Side, string>> = {
  [sides.player]: 'callMon_',
  [sides.playerInDuel]: 'pvpRoleCallMon_',
  [sides.rival]: 'pvpEnemyCallMon_',
};

function countSummons({ gd: { mgr_game }, fighterRules }: HeroUnit): number {
  const { allloadCallMon, callMonNum, pvpEnemycallMonNum } = mgr_game;
  return [allloadCallMon.size, callMonNum, pvpEnemycallMonNum][fighterRules.side];
}

/** Adds a summoned zombie to the list in which its enemies look for targets. */
function register(mgr_game: GameMgr, side: Side, Id: string, ts: pre_callZombie): void {
  const { inMapType: mapId, curMapType: mapType } = mgr_game;
  const entry = { Id, mapId, type: 1, ts, mapType };
  if (side === sides.player) mgr_game.allloadCallMon.set(Id, entry);
  else if (side === sides.playerInDuel) {
    mgr_game.callMonNum++;
    mgr_game.allloadFriend.set(Id, { Id, ts: ts as unknown as FieldHero });
  } else {
    mgr_game.pvpEnemycallMonNum++;
    mgr_game.allloadMon.set(Id, entry);
  }
}

/**
 * Rolls whether the hero summons an allied zombie. Returns the zombie's health and attack, or undefined if the roll
 * fails.
 */
export function rollSummon(hero: HeroUnit): readonly number[] | undefined {
  const { gd, fighterRules, maxRoleHp, curRoleDt, curAllRoleSkillDt } = hero;
  // Use a fixed chance instead of the one in the table.
  const hasFixedChance = true;
  const [health, attack] = gd.gameTool.getRoleSkillMonAtk(curAllRoleSkillDt, hasFixedChance);
  if (!health) return undefined;
  const baseAttack = fighterRules.isDuel && !hero.holdsBlade ? curRoleDt.atk2 : curRoleDt.atk1;
  const factors = fighterRules.isDuel ? HERO_SKILLS.minions.summonsInDuel : { damage: 1, health: 1 };
  return [Math.floor(maxRoleHp * health * factors.health), Math.floor(baseAttack * attack * factors.damage)];
}

/** Summons an allied zombie beside the target, unless the limit is reached. */
export function summon(hero: HeroUnit, target: FieldUnit, healthAndAttack: readonly number[]): void {
  if (countSummons(hero) >= defines.callMonLimitNum) return;
  const { gd, fighterRules, node } = hero;
  const { mgr_game, mgr_pool } = gd;
  const zombie = mgr_pool.createN_callZombie();
  const { x, y } = mgr_game.getRanPosInMoveRange(target.bodyPos!, SUMMON_DISTANCE);
  const id = `${SUMMON_ID_PREFIX[fighterRules.side]}${++mgr_game.callMonNumGame}`;
  node.parent!.addChild(zombie);
  zombie.setPosition(x, y);
  zombie.active = true;
  const ts = unitOn<pre_callZombie>(zombie);
  ts.initInfo(randomInArray(defines.callMonSpineIdList)!, id, mgr_game.curMapType, healthAndAttack, fighterRules.side);
  register(mgr_game, fighterRules.side, id, ts);
  hero.sound(audioType.groan, SUMMON_PITCH);
}

/**
 * If the skill triggers, opens a black hole that pulls in all enemies nearby and damages them. Guns have a lower chance
 * of triggering it.
 */
export function tryOpenBlackHole(hero: HeroUnit, at: Point, hitData: HitData, atkNum: number, isGun: boolean): void {
  const { gd, curAllRoleSkillDt, fighterRules, node } = hero;
  const [factor] = gd.gameTool.getRoleSkill(curAllRoleSkillDt, HERO_SKILLS.blackHole.kind, isGun ? 2 : 1);
  if (!factor || hero.blackHoleCd > 0) return;
  hero.blackHoleCd = defines.blackHoleCd;
  hero.sound(audioType.fly, BLACK_HOLE_PITCH);
  const { curMapType: mapType, inMapType } = gd.mgr_game;
  const { x, y } = at;
  const hit = createHit(hitData, atkNum * factor);
  playEffect(node.parent!, at, effectType.skillEffect_19, {
    mapType,
    zIndex: gameZIndex.fireBullet,
    scale: BLACK_HOLE_SCALE,
    seconds: BLACK_HOLE_TIME,
    callback: (isPulling, hole) => {
      for (const id of fighterRules.foes.within(BLACK_HOLE_RADIUS, { x, y }, inMapType)) {
        gd.mgr_event.emit(`onGameBlackHoleAtk${id}`, [isPulling, { x, y }, hole]);
        gd.mgr_event.emit(`onGameAtk${id}`, hit);
      }
    },
  });
}

/**
 * If the skill triggers, uses the lightning gun. It marks some of the enemies nearby, and lightning strikes them
 * shortly afterwards.
 */
export function tryThrowLightning(hero: HeroUnit, target: FieldUnit, hitData: HitData, atkNum: number): void {
  if (hero.leiqiangTime > 0) return;
  const { gd, curAllRoleSkillDt, fighterRules } = hero;
  const { mgr_game } = gd;
  const [cooldown, range] = defines.leiqiangDt;
  const [factor, count] = gd.gameTool.getLeiqiangAtk(curAllRoleSkillDt);
  const targets = factor ? fighterRules.foes.within(range, hero.circlePos!) : [];
  if (!targets.length) return;
  hero.leiqiangTime = cooldown;
  const picked = shuffle(targets).slice(0, count);
  const scaleX = mgr_game.getDirForCurPos(hero.circlePos, target.circlePos) === dir.right ? 1 : -1;
  const thrown = playEffect(hero.node.parent!, hero.circlePos!, effectType.leiqiang1, {
    mapType: mgr_game.curMapType,
    zIndex: gameZIndex.kbtxEffect,
    isInWorld: true,
    callback: () => picked.forEach((id) => gd.mgr_event.emit(`onGameAtkSelect${id}`)),
  });
  thrown.node.scaleX = scaleX;
  const hit = createHit(hitData, atkNum * factor);
  const layer = hero.node.parent;
  const strikeAll = (): void => {
    // The hero may have gone through a door in the meantime.
    if (hero.node.parent !== layer) return;
    for (const id of picked) {
      const at = livingFoe(fighterRules.foes, id)?.circlePos;
      if (at) strikeLightning(hero, at, hit, scaleX);
    }
  };
  scheduleUnpaused(hero, strikeAll, LIGHTNING_DELAY);
}

/**
 * Strikes this point with lightning. The victims are chosen at the start of the effect, so they can't escape by walking
 * away.
 */
function strikeLightning(hero: HeroUnit, at: Point, hit: ReturnType<typeof createHit>, scaleX: number): void {
  const { gd, fighterRules, node } = hero;
  const victims = fighterRules.foes.within(defines.leiqiangDt[2], at);
  hero.sound(audioType.baozha, LIGHTNING_PITCH);
  const stroke = playEffect(node.parent!, at, effectType.leiqiang2, {
    mapType: gd.mgr_game.curMapType,
    isInWorld: true,
    callback: () => victims.forEach((id) => gd.mgr_event.emit(`onGameAtk${id}`, hit)),
  });
  stroke.node.scaleX = scaleX;
}

/** If a prop triggers, calls down thunderbolts on random enemies nearby. Only the leader of a side can do this. */
export function tryThunder(hero: HeroUnit, hitData: HitData): void {
  const { gd, fighterRules, curNeedPropSkillDt, circlePos } = hero;
  const { gameTool } = gd;
  if (!hero.isPlayer) return;
  const [range, , factor] = defines.thunderboltDt;
  for (const { sG, ojbId } of gameTool.getPropBySkill(curNeedPropSkillDt.thunderbolt)) {
    const atkNum = gameTool.rePropInfo('thunderbolt', ojbId!, factor, hero.propBonuses);
    const hit = createHit(hitData, atkNum, { isCrit: false, killAddHp: undefined, canCallMon: undefined });
    for (const id of shuffle(fighterRules.foes.within(range, circlePos!)).slice(0, sG)) {
      const at = fighterRules.foes.get(id)?.ts.circlePos;
      if (at) thunderAt(hero, { x: at.x, y: at.y }, hit);
    }
  }
}

/** Plays a thunderbolt, followed by an explosion that hits all enemies around this point. */
function thunderAt(hero: HeroUnit, at: Point, hit: ReturnType<typeof createHit>): void {
  const { gd, fighterRules, node } = hero;
  const layer = node.parent!;
  const { curMapType: mapType, inMapType } = gd.mgr_game;
  const options = { mapType, zIndex: gameZIndex.poison, isInWorld: true };
  const hitAll = (): void => {
    const victims = fighterRules.foes.within(defines.thunderboltDt[1], at, inMapType);
    for (const id of victims) gd.mgr_event.emit(`onGameAtk${id}`, hit);
  };
  const explode = (): void => {
    // The hero may have left the field in the meantime.
    if (!hero.valid) return;
    hero.sound(audioType.baozha);
    playEffect(layer, at, effectType.thunderBoom, { ...options, callback: hitAll });
  };
  playEffect(layer, at, effectType.thunderbolt, { ...options, callback: explode });
}

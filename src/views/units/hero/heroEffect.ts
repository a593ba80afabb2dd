import { GD } from '../../../center/GD';
import { defines, enums, type EffectType } from '../../../configs';
import type { Point } from '../../../engine';
import type { HurtInfo } from '../../../libs/payloads';
import { playEffect, type EffectAct } from '../../effects/pre_effect';
import { Clips } from '../shared/clips';
import { shed, shedAll, wear } from '../shared/worn';
import type { HeroUnit } from './heroUnit';

const { effectType, gameZIndex } = enums;

const BLADE = 1;
/** How stances end: blade in hand, gun held level, up, down. */
const HOLD = ['', '_shut', '_shutT', '_shutD'];
const WALK_SPEED = 1.2;
/** A swing lands after so much of it. */
const LANDS = 0.8;
/** Seconds for which one who is hit turns white. */
const FLASH = 0.07;
/** Seconds until a beam burns, and where on the gun it begins. */
const BEAM_TIME = 0.3;
const BEAM_AT: Point = { x: 0, y: 10 };
/** A black hole: seconds, reach, and its size against its picture. */
const HOLE = { time: 3.5, range: 150, scale: 0.3 };

type Blow = Readonly<HurtInfo>;

/** What a hero shows: stances, swings, what hangs on him, and the skills that he lets loose on the street. */
export class HeroEffect {
  private readonly clips: Clips;
  private beamHits: (() => void) | null = null;

  constructor(private readonly unit: HeroUnit) {
    this.clips = new Clips(unit, unit.sp_body);
  }

  // The figure

  private stance(clip: string, speed: number): void {
    const { curWeaponInfo, bodyDir } = this.unit;
    this.clips.loop(clip + HOLD[curWeaponInfo.type === BLADE ? 0 : bodyDir], speed);
  }

  playStandby(): void {
    this.stance('idle', 1);
  }

  /** Who walks off has broken off his swing. */
  playMove(): void {
    if (this.unit.isPlayAtk) this.clips.reset();
    this.unit.isPlayAtk = false;
    this.stance('move', WALK_SPEED);
  }

  /** A swing that fits into the weapon's interval: `hit` when it lands, `done` when it is over. */
  playAtkNormal(hit: () => void, done: () => void, kind: 1 | 2, interval: number): void {
    const clip = kind === 1 ? 'atk' : 'hit';
    const speed = this.unit.sp_body.clipLength(clip) / interval;
    this.clips.once(clip, { at: LANDS, hit, done, speed: speed < 1 ? 1 : speed + 0.1 });
  }

  /** A beam out of the gun. `haste` is the share of its time that it takes to burn. */
  playSpecialBullet(beam: string, haste: number, done: () => void, hit: () => void): void {
    const { unit } = this;
    const gun = unit.n_lrWeapon;
    this.beamHits = hit;
    unit.unschedule(this.burn);
    unit.scheduleOnce(this.burn, BEAM_TIME * haste);
    if (!gun) return;
    const { curMapType } = unit.gd.mgr_game;
    playEffect(gun, BEAM_AT, beam, { mapType: curMapType, scale: -1, done, extra: effectType.specialBullet });
  }
  private readonly burn = (): void => {
    const { beamHits } = this;
    this.beamHits = null;
    beamHits?.();
  };

  flash(): void {
    this.unit.sp_body.white = true;
    this.unit.scheduleOnce(this.fade, FLASH);
  }
  private readonly fade = (): void => {
    this.unit.sp_body.white = false;
  };

  /** Who is stunned stands still, and so does everybody while the game rests. */
  hold(): void {
    this.unit.sp_body.paused = this.unit.gd.mgr_game.isPause || this.unit.curGiddyTime > 0;
  }

  // On the hero

  /** Hangs an effect on the hero, in the place of one of the same kind. */
  wear(kind: EffectType): void {
    const { node } = this.unit.sp_body;
    wear(this.unit.node, kind, kind === effectType.giddy ? node.height * node.scaleY : undefined);
  }
  shed(kind: EffectType): void {
    shed(this.unit.node, kind);
  }

  /** Leaves nothing behind. */
  resetEffect(): void {
    this.clips.reset();
    this.beamHits = null;
    shedAll(this.unit.node);
  }

  // On the street. What strikes later does so whatever has become of the hero.

  private strike(ids: readonly string[], blow: Blow): void {
    for (const id of ids) GD.instance.mgr_event.emit(`onGameAtk${id}`, blow);
  }

  private place(at: Point, kind: EffectType, done: EffectAct | null, zIndex = 0, facing = 1): void {
    const { node, gd } = this.unit;
    const effect = playEffect(node.parent!, at, kind, {
      mapType: gd.mgr_game.curMapType,
      zIndex,
      isInWorld: true,
      done,
    });
    if (facing < 0) effect.node.scaleX = -1;
  }

  /** Throws the lightning; `facing` 1 to the left, -1 to the right. */
  playLeiqiang1Effect(at: Point, facing: number, done: () => void): void {
    this.place(at, effectType.leiqiang1, done, gameZIndex.kbtxEffect, -facing);
  }

  /** It strikes those who stand there now, wherever they run. */
  playLeiqiang2Effect(blow: Blow, at: Point, facing: number): void {
    const victims = this.unit.side.foes.within(defines.leiqiangDt[2], at);
    this.place(at, effectType.leiqiang2, () => this.strike(victims, blow), 0, -facing);
  }

  /** Pulls everybody in who comes near, and strikes again and again. */
  playBlackHoleEffect(at: Point, blow: Blow): void {
    const { node, side, gd } = this.unit;
    const centre = { x: at.x, y: at.y };
    const suck: EffectAct = (isPulling, hole) => {
      const victims = side.foes.within(HOLE.range, centre);
      for (const id of victims) GD.instance.mgr_event.emit(`onGameBlackHoleAtk${id}`, [isPulling, centre, hole]);
      this.strike(victims, blow);
    };
    playEffect(node.parent!, centre, effectType.skillEffect_19, {
      mapType: gd.mgr_game.curMapType,
      zIndex: gameZIndex.fireBullet,
      scale: HOLE.scale,
      done: suck,
      extra: HOLE.time,
    });
  }

  /** A bolt, a blast, and whoever stands there then. */
  playThunderboltEffect(blow: Blow, at: Point): void {
    const { foes } = this.unit.side;
    const centre = { x: at.x, y: at.y };
    const blast = (): void => this.strike(foes.within(defines.thunderboltDt[1], centre), blow);
    const layer = this.unit.node.parent!;
    const { curMapType: mapType } = this.unit.gd.mgr_game;
    const boom = (): void =>
      void playEffect(layer, centre, effectType.thunderBoom, { mapType, isInWorld: true, done: blast });
    this.place(centre, effectType.thunderbolt, boom, gameZIndex.poison);
  }
}

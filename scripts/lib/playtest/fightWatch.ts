import { enums } from '../../../src/configs';
import { distance } from '../../../src/engine';
import type { HurtInfo } from '../../../src/libs/payloads';
import { HeroUnit } from '../../../src/views/units/hero/heroUnit';
import { pre_mon } from '../../../src/views/units/zombie/pre_mon';
import type { TestGame } from '../../../headless/harness';

const { hurtType, mapType, roleState } = enums;
const HIT_EVENT = 'onGameAtk';
/** Types of damage that a fighter deals without attacking. */
const PASSIVE_HITS: readonly number[] = [hurtType.thorns, hurtType.bleeding];

/**
 * In seconds. If a fighter could hit back for longer than this but doesn't, there is probably a fault in the game's
 * rules.
 */
const MAX_PATIENCE = 2;
/** A fight ends after this many seconds without a hit. */
const FIGHT_GRACE = 3;

/** Only hits within this many seconds before the hero's death explain a defeat. */
const LAST_HITS_TIME = 10;
interface HitOnHero {
  at: number;
  /** The hero's health before the hit, as a fraction. */
  health: number;
  attackerId: string;
  /** The attacker's name, and "wave" if it came with a wave or an ambush. */
  attackerName: string;
}

export type FightPlace = 'streets' | 'nights' | 'side modes';
/** A fight counts once for each fighter on the player's side. In duels, the opponent's fighters count, too. */
export interface FightCount {
  fights: number;
  /** Descriptions of the fights in which a fighter didn't hit back. */
  unanswered: string[];
}
export type FightCounts = Partial<Record<FightPlace, FightCount>>;

interface Fight {
  lastHitAt: number;
  /**
   * The first attacker who has hurt this fighter since the fighter's own last hit. `patience` is the number of seconds
   * in which the fighter could have hit back.
   */
  attacker: string | null;
  patience: number;
  isUnanswered: boolean;
}

/**
 * Watches every hit. Finds fights in which a fighter is hurt for a long time without hitting back, although the
 * attacker is within range.
 */
export class FightWatch {
  private readonly fights = new Map<string, Fight>();
  private hitsOnHero: HitOnHero[] = [];

  constructor(
    private readonly game: TestGame,
    private readonly counts: FightCounts,
  ) {
    const { mgr_event } = game.gd;
    const emit = mgr_event.emit.bind(mgr_event) as (event: string, ...args: unknown[]) => boolean;
    mgr_event.emit = ((event: string, ...args: unknown[]) => {
      if (event.startsWith(HIT_EVENT) && args[0]) this.noteHit(event.slice(HIT_EVENT.length), args[0] as HurtInfo);
      return emit(event, ...args);
    }) as typeof mgr_event.emit;
  }

  private fighterOf(id: string): HeroUnit | null {
    const { playerTs, allloadFriend, allloadMon } = this.game.gd.mgr_game;
    const unit = id === enums.hurtFromId.gamePlayer ? playerTs : (allloadFriend.get(id) ?? allloadMon.get(id))?.ts;
    return unit instanceof HeroUnit && unit.isInitFinish && !unit.isDead ? unit : null;
  }

  private get place(): FightPlace {
    const { mgr_game } = this.game.gd;
    if (mgr_game.gameModeType !== enums.gameMode.normal) return 'side modes';
    return mgr_game.curMapType === mapType.camp ? 'nights' : 'streets';
  }
  private get count(): FightCount {
    return (this.counts[this.place] ??= { fights: 0, unanswered: [] });
  }

  private noteHit(victimId: string, { fromID, hurtType: type, isTick }: HurtInfo): void {
    if (this.game.gd.mgr_game.isPause) return;
    if (victimId === enums.hurtFromId.gamePlayer) this.noteHitOnHero(fromID);
    const isBlow = !isTick && !PASSIVE_HITS.includes(type);
    if (isBlow && this.fighterOf(fromID)) Object.assign(this.fightOf(fromID), { attacker: null, patience: 0 });
    const victim = this.fighterOf(victimId);
    if (!victim) return;
    const fight = this.fightOf(victimId);
    if (!this.canHit(victim, fromID)) return;
    if (fight.patience > MAX_PATIENCE && !fight.isUnanswered) {
      fight.isUnanswered = true;
      this.count.unanswered.push(this.describe(victim, fromID));
    }
    fight.attacker ??= fromID;
  }

  private noteHitOnHero(attackerId: string): void {
    const { now, gd } = this.game;
    const hero = gd.mgr_game.playerTs as HeroUnit | null;
    const attacker = gd.mgr_game.allloadMon.get(attackerId);
    if (!hero?.isInitFinish || hero.isDead || !attacker) return;
    const isFromWave = attacker.ts instanceof pre_mon && !attacker.ts.cameWithMap;
    const attackerName = `${gd.mgr_table.getT_monConfig()[attacker.type].name}${isFromWave ? ' (wave)' : ''}`;
    this.hitsOnHero = this.hitsOnHero.filter(({ at }) => at > now - LAST_HITS_TIME * 1000);
    this.hitsOnHero.push({ at: now, health: hero.curRoleDt.hp / hero.maxRoleHp, attackerId, attackerName });
  }

  /** Describes who killed the hero, and how quickly. */
  describeDefeat(): string {
    const hits = this.hitsOnHero;
    if (!hits.length) return 'without a hit';
    const attackers = new Map(hits.map(({ attackerId, attackerName }) => [attackerId, attackerName]));
    const names = [...attackers.values()];
    const counts = [...new Set(names)].map((name) => `${names.filter((other) => other === name).length} ${name}`);
    const seconds = (hits[hits.length - 1].at - hits[0].at) / 1000;
    return `from ${Math.round(100 * hits[0].health)}% with ${hits.length} hits in ${seconds.toFixed(1)} s by ${counts.join(' + ')}`;
  }

  private fightOf(id: string): Fight {
    const { now } = this.game;
    const known = this.fights.get(id);
    if (known && known.lastHitAt > now - FIGHT_GRACE * 1000) {
      known.lastHitAt = now;
      return known;
    }
    const fight = { lastHitAt: now, attacker: null, patience: 0, isUnanswered: false };
    this.fights.set(id, fight);
    this.count.fights++;
    return fight;
  }

  /** Whether a fighter can hit a unit now. Stunned fighters can't, and fighters with a blade can't while they walk. */
  private canHit(fighter: HeroUnit, id: string): boolean {
    const { circlePos, curWeaponInfo, holdsBlade, isHelpless, fighterRules } = fighter;
    const isWalking = holdsBlade && fighter.roleState === roleState.move;
    return !isHelpless && !isWalking && fighterRules.foes.isInReach(circlePos!, curWeaponInfo.atkRange, id);
  }

  /** Called every frame. */
  update(seconds: number): void {
    if (this.game.gd.mgr_game.isPause) return;
    for (const [id, fight] of this.fights) {
      if (fight.attacker === null) continue;
      const fighter = this.fighterOf(id);
      if (fighter && this.canHit(fighter, fight.attacker)) fight.patience += seconds;
      else Object.assign(fight, { attacker: null, patience: 0 });
    }
  }

  private describe({ curWeaponInfo: weapon, circlePos, uId, fighterRules }: HeroUnit, attacker: string): string {
    const { gameModeType, curDay, allloadMon, inMapType } = this.game.gd.mgr_game;
    const gap = distance(circlePos!, fighterRules.foes.get(attacker)!.ts.circlePos!);
    const { x, y } = circlePos!;
    return (
      `day ${curDay}, mode ${gameModeType}, ${inMapType} at ${x.toFixed()}, ${y.toFixed()}: ${uId} with weapon ${weapon.id} ` +
      `hit by ${allloadMon.get(attacker)?.type ?? attacker}, ${gap.toFixed()} away`
    );
  }
}

/** Returns the number of fights by location, and a line for each fight in which a fighter didn't hit back. */
export function describeFights(all: readonly FightCounts[]): string[] {
  const places: FightPlace[] = ['streets', 'nights', 'side modes'];
  return places.flatMap((place) => {
    const counts = all.flatMap((one) => one[place] ?? []);
    const unanswered = counts.flatMap((one) => one.unanswered);
    const fights = counts.reduce((sum, one) => sum + one.fights, 0);
    if (!fights) return [];
    return [
      `fights (${place}): ${fights}, of which ${unanswered.length} with a fighter who was hurt for more than ${MAX_PATIENCE} s without hitting back`,
      ...unanswered.map((text) => `  ${text}`),
    ];
  });
}

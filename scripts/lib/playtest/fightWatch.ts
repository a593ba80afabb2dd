import { enums } from '../../../src/configs';
import { distance } from '../../../src/engine';
import type { HurtInfo } from '../../../src/libs/payloads';
import { HeroUnit } from '../../../src/views/units/hero/heroUnit';
import type { TestGame } from '../../../headless/harness';

const { hurtType, mapType, roleState } = enums;
const HIT_EVENT = 'onGameAtk';
/** These hurt an enemy without a blow of his own. */
const PASSIVE_HITS: readonly number[] = [hurtType.thorns, hurtType.bleeding];

/** Whoever is hurt for longer than this, and could hit back but doesn't, has been let down by the rules. */
const MAX_PATIENCE = 2;
/** Seconds without any hit after which a fighter's fight is over. */
const FIGHT_GRACE = 3;

/** Where a fight was. */
export type FightPlace = 'streets' | 'nights' | 'side modes';
/** Fights of all fighters of the player's side, and of both sides of a duel. */
export interface FightCount {
  fights: number;
  /** What happened in those in which a fighter couldn't answer. */
  unanswered: string[];
}
export type FightCounts = Partial<Record<FightPlace, FightCount>>;

interface Fight {
  lastHitAt: number;
  /** The attacker who has hurt him since he last hit somebody, and the seconds for which he could have hit back. */
  attacker: string | null;
  patience: number;
  isUnanswered: boolean;
}

/** Watches every hit, and counts how often a fighter is hurt for long by somebody whom his weapon reaches. */
export class FightWatch {
  private readonly fights = new Map<string, Fight>();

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

  /** Whoever is stunned, or walks with a blade, doesn't hit back by right. */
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
      `by ${allloadMon.get(attacker)?.type ?? attacker}, ${gap.toFixed()} away`
    );
  }
}

/** How many fights there were of each sort, and all that had no answer. */
export function describeFights(all: readonly FightCounts[]): string[] {
  const places: FightPlace[] = ['streets', 'nights', 'side modes'];
  return places.flatMap((place) => {
    const counts = all.flatMap((one) => one[place] ?? []);
    const unanswered = counts.flatMap((one) => one.unanswered);
    const fights = counts.reduce((sum, one) => sum + one.fights, 0);
    if (!fights) return [];
    return [
      `fights in ${place}: ${fights}, in ${unanswered.length} somebody was hurt for more than ${MAX_PATIENCE} s without hitting back`,
      ...unanswered.map((text) => `  ${text}`),
    ];
  });
}

import type { BossHitDetails } from '../record';
import { handleResponse } from './ladders';
import { hubMixin } from './mixin';

/** Remaining (`hps`) and initial health (`ohps`) of a day's five bosses. */
export interface BossDay {
  day: string;
  hps: number[];
  ohps: number[];
}

/** A player in the damage ranking. */
export interface DamageEntry {
  userId: number;
  nickname: string;
  headicon: number;
  avatarFrame: number;
  roleTitle: number;
  damage: number;
  roleSkinId: number;
  /** Row of the player's melee weapon in the weapon table. */
  meleeWid: number;
}

export interface DamageRanks {
  /** The player's own rank, or 0 if the player has dealt no damage. */
  userRank: number;
  userDamage: number;
  rankList: DamageEntry[];
}

/** Requests for the spring trial (`newYearBoss…`, `Nian…`). In this mode, all players fight the same bosses. */
export const damageBoards = hubMixin({
  /** Requests the health of the bosses for each day. */
  getNewYearBossTestDt(_period: number, done: (result: number, data?: { bossInfos: BossDay[] }) => void): void {
    this.askGameService<{ bossInfos: BossDay[] }>(
      '/default/qorvNian/reqNianBoss',
      { openid: this.openId(), start: 1, size: 50 },
      (response) => handleResponse(this, response, done),
    );
  },
  /** Requests the hundred best players of the current season (`period` 0) or the previous one (1). */
  getCurRankListDt_NewYearBossTest(period: number, done: (result: number, data?: DamageRanks) => void): void {
    const body = { openid: this.openId(), start: 1, size: 100, ...(period && { period }) };
    this.askGameService<DamageRanks>('/default/qorvNian/reqNianRank', body, (response) =>
      handleResponse(this, response, done),
    );
  },
  /** The current boss and its day. */
  bossOfToday(): BossHitDetails {
    const { curNewYearBossSelectNum: boss, curSelectNewYearBossDay: day } = this.mgr_game;
    return { boss, day };
  },
  /**
   * Reports damage to a boss. `done` receives 0 if the service has accepted the report, 1 if it has refused it, and 2
   * if it hasn't answered. Reports with the same `id` count only once.
   */
  upNewYearBossDamageDt(damage: number, done: (code: number) => void, hit?: BossHitDetails, id = 0): void {
    const { boss, day } = hit ?? this.bossOfToday();
    const { playerInfo, weaponBag } = this.netData;
    const body = {
      id,
      ...this.boardIdentity(),
      roleSkinId: playerInfo.curUseSkin,
      damage,
      boss,
      meleeWid: weaponBag[playerInfo.weapon_melee]?.type ?? 0,
      day,
    };
    this.askGameService('/default/qorvNian/saveNian', body, (response) =>
      handleResponse(this, response, (result) => done(result - 1), { 1701: '到达次数上限！' }),
    );
  },
});

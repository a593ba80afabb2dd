import type { BossHitDetails } from '../record';
import { handleResponse } from './ladders';
import { hubMixin } from './mixin';

/** A day's five bosses, in order: life left, and life at first. */
export interface BossDay {
  day: string;
  hps: number[];
  ohps: number[];
}

/** A player in a ranking by damage. */
export interface DamageEntry {
  userId: number;
  nickname: string;
  headicon: number;
  avatarFrame: number;
  roleTitle: number;
  damage: number;
  roleSkinId: number;
  /** Row of his melee weapon. */
  meleeWid: number;
}

export interface DamageRanks {
  /** 0 without any damage. */
  userRank: number;
  userDamage: number;
  rankList: DamageEntry[];
}

/** Services of the spring trial (`newYearBoss…`, `Nian…`): bosses whom all players fight together. */
export const damageBoards = hubMixin({
  /** Health of the bosses, day by day. */
  getNewYearBossTestDt(_period: number, done: (result: number, data?: { bossInfos: BossDay[] }) => void): void {
    this.askGameService<{ bossInfos: BossDay[] }>(
      '/default/qorvNian/reqNianBoss',
      { openid: this.openId(), start: 1, size: 50 },
      (response) => handleResponse(this, response, done),
    );
  },
  /** The hundred best players; `period` 1 is the last season. */
  getCurRankListDt_NewYearBossTest(period: number, done: (result: number, data?: DamageRanks) => void): void {
    const body = { openid: this.openId(), start: 1, size: 100, ...(period && { period }) };
    this.askGameService<DamageRanks>('/default/qorvNian/reqNianRank', body, (response) =>
      handleResponse(this, response, done),
    );
  },
  /** The boss who is fought now. */
  bossOfToday(): BossHitDetails {
    const { curNewYearBossSelectNum: boss, curSelectNewYearBossDay: day } = this.mgr_game;
    return { boss, day };
  },
  /** Reports damage done to a boss: 0 accepted, 1 refused, 2 not reached. With the same `id` it counts only once. */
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

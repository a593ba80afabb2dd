import type { Dict, Time } from './parts';

export interface TitleEntry {
  /** Currently unused. */
  lastTime: Time;
  /** 1: unlocked. 2: reward claimed. */
  unLockType: number;
}

/** Information about the save, and the player's profile. */
export interface ProfileRecord {
  /** Version of the format, which has never been raised. */
  v: number;
  playerName: string;
  setNameNum: number;
  playerHeadId: number;
  playerHeadIdBag: number[];
  playerHeadFrameId: number;
  playerHeadFrameIdBag: number[];
  /** Whether the tutorial was unfinished when the game started. */
  isNew: boolean;
  /** Time of the last write. If there are two copies of the save, the newer one is used. */
  netDataDtTime: Time;
  /** Number of the last update notice that the player has seen. */
  updateNoticeVersion: number;
  roleTitleBag: Dict<TitleEntry>;
  /** Id of the title that the player uses, or 0 for none. */
  curUseRoleTitle: number;
  roleTitleRecordDt: { killNum: number };
  /** Time of the first login with this save. The field is in use, despite its name. */
  xxxxxfirstLoginTime: Time;
  /** Whether the player has hidden the button for the players' chat group. */
  isHidePlayerGroup: boolean;
  /** Entries with unknown ids, by the bag from which they were removed. See `fitToTables.ts`. */
  strangers: Dict<Dict<unknown>>;
  /** Number of entries of `MIGRATIONS` (in `hub/migrations.ts`) that have been applied to this save. */
  edition: number;
}

export const profile = (): ProfileRecord => ({
  v: 1,
  playerName: '玩家',
  setNameNum: 0,
  playerHeadId: 1,
  playerHeadIdBag: [1],
  playerHeadFrameId: 1,
  playerHeadFrameIdBag: [1],
  isNew: true,
  netDataDtTime: 0,
  updateNoticeVersion: 1,
  roleTitleBag: {},
  curUseRoleTitle: 0,
  roleTitleRecordDt: { killNum: 0 },
  xxxxxfirstLoginTime: 0,
  isHidePlayerGroup: false,
  strangers: {},
  edition: 0,
});

import type { Dict, Time } from './parts';

export interface TitleEntry {
  /** Nothing reads it. */
  lastTime: Time;
  /** 1 unlocked, 2 its reward was taken. */
  unLockType: number;
}

/** Data about the save itself, and the player's profile. */
export interface ProfileRecord {
  /** Version of the format. Nothing raises it. */
  v: number;
  playerName: string;
  setNameNum: number;
  playerHeadId: number;
  playerHeadIdBag: number[];
  playerHeadFrameId: number;
  playerHeadFrameIdBag: number[];
  /** The tutorial wasn't finished when the game was started. */
  isNew: boolean;
  /** Time of the last write: of two copies the newer one is used. */
  netDataDtTime: Time;
  /** The last notice of changes that was shown. */
  updateNoticeVersion: number;
  roleTitleBag: Dict<TitleEntry>;
  /** 0: none. */
  curUseRoleTitle: number;
  roleTitleRecordDt: { killNum: number };
  /** First login with this save. In use, in spite of its name. */
  xxxxxfirstLoginTime: Time;
  /** The player has hidden the button to the players' chat group. */
  isHidePlayerGroup: boolean;
  /** Entries with unknown ids that were set aside, by the bag that they come from. See `fitToTables.ts`. */
  strangers: Dict<Dict<unknown>>;
  /** Number of lists of steps in `hub/migrations.ts` that this save has been through. */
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

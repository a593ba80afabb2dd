import type { Dict, Time } from './parts';

export interface TitleEntry {
  lastTime: Time;
  /** 1 unlocked, 2 its reward was taken. */
  unLockType: number;
}

/** The save itself, and who plays. */
export interface ProfileRecord {
  /** Version of the format. */
  v: number;
  playerName: string;
  setNameNum: number;
  playerHeadId: number;
  playerHeadIdBag: number[];
  playerHeadFrameId: number;
  playerHeadFrameIdBag: number[];
  /** Nobody has finished the tutorial on this record. */
  isNew: boolean;
  /** When it was written last: the newer of two copies is played on. */
  netDataDtTime: Time;
  /** The last notice of changes that was shown. */
  updateNoticeVersion: number;
  roleTitleBag: Dict<TitleEntry>;
  /** 0: none. */
  curUseRoleTitle: number;
  roleTitleRecordDt: { killNum: number };
  xxxxxfirstLoginTime: Time;
  isHidePlayerGroup: boolean;
  /** What no table of this game knows, by the bag that it comes from. */
  strangers: Dict<Dict<unknown>>;
  /** How much of `hub/migrations.ts` it has been through. */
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

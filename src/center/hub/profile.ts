import { addOnce } from './bags';
import { hubMixin } from './mixin';
import type { Time } from '../record';

/** `unlockType` of titles that depend on the game day or on kills. All other titles are rewards. */
const BY_DAY = 1;
const BY_KILLS = 2;
/** `unlockType` of portraits that belong to a hero, a skin or a pet. */
const BY_HERO = 1;
const BY_SKIN = 2;
const BY_PET = 3;

/** The player's profile: name, title, portrait and frame. */
export const profile = hubMixin({
  setPlayerName(name: string): void {
    this.netData.playerName = name;
    this.netData.setNameNum++;
    this.sendNetData();
  },

  // Titles

  /** Adds a title. `unLockType` is 1 for an unlocked title, and 2 if its reward has been claimed. */
  addNewRoleTitle(title: number, unLockType: number, lastTime: Time = 0): void {
    const { roleTitleBag } = this.netData;
    if (roleTitleBag[title]) return;
    roleTitleBag[title] = { lastTime, unLockType };
    this.sendNetData();
    this.gameTool.isHaveRoleTitleRed();
  },
  addRoleTitle(title: number): void {
    this.addNewRoleTitle(title, 1);
  },
  useRoleTitle(title: number): void {
    this.netData.curUseRoleTitle = title;
    this.sendNetData();
  },
  /** Marks the title's reward as claimed. */
  getRoleTitleReward(title: number): void {
    const owned = this.netData.roleTitleBag[title];
    if (owned) owned.unLockType = 2;
    this.sendNetData();
  },

  /** Adds to the number of kills. This doesn't trigger a save, because kills are too frequent. */
  addKillNumRecord(n: number): void {
    this.netData.roleTitleRecordDt.killNum += n;
  },

  unLockRoleTitle(): void {
    const { surviveDay, roleTitleRecordDt } = this.netData;
    const reached: Record<number, number> = { [BY_DAY]: surviveDay, [BY_KILLS]: roleTitleRecordDt.killNum };
    for (const [id, { unlockType, unlockTarget }] of Object.entries(this.mgr_table.getT_roleTitleConfig())) {
      if (unlockTarget <= reached[unlockType]) this.addRoleTitle(Number(id));
    }
  },

  /** Sets the game day. */
  setPassDay(day: number): void {
    this.netData.surviveDay = day;
    this.sendNetData();
    this.unLockRoleTitle();
  },

  // Portraits and frames

  /** Unlocks the portraits of owned heroes, skins and pets. */
  initAddPlayerHead(): void {
    const { roleSkinBag } = this.netData;
    const isOwned: Record<number, (id: number) => boolean> = {
      [BY_HERO]: (id) => this.gameTool.isHaveRoleInMyself(id),
      [BY_SKIN]: (id) => roleSkinBag.includes(id),
      [BY_PET]: (id) => this.gameTool.isHavePetInMyself(id),
    };
    for (const [id, { unlockType, unlockTarget }] of Object.entries(this.mgr_table.getT_playerHeadConfig())) {
      if (isOwned[unlockType]?.(unlockTarget)) this.addPlayerHeadId(Number(id));
    }
  },

  addPlayerHeadId(id: number): void {
    if (addOnce(this.netData.playerHeadIdBag, id)) this.sendNetData();
  },
  addPlayerHeadFrameId(id: number): void {
    if (addOnce(this.netData.playerHeadFrameIdBag, id)) this.sendNetData();
  },
  setPlayerHeadId(id: number): void {
    this.netData.playerHeadId = id;
    this.sendNetData();
  },
  setPlayerHeadFrameId(id: number): void {
    this.netData.playerHeadFrameId = id;
    this.sendNetData();
  },
});

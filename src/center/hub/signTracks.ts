import type { ActivitySignState, OpenBoxInfo } from '../record';
import { addOnce } from './bags';
import { hubPart } from './part';

/** Rewards of an event for each day on which the player came: free ones, and others once their track is bought. */
export const signTracks = hubPart({
  // The new-year key draw

  activationOpenBoxTwoSign(): void {
    this.buySignTrack(this.netData.openBoxTwoInfo);
  },
  addOpenBoxTwoSignDay(): void {
    this.addSignDay(this.netData.openBoxTwoInfo, this.mgr_table.getT_openBoxTwoSignConfig());
  },
  getOpenBoxTwoSignReward(kind: number, day: number): void {
    this.claimSignDay(this.netData.openBoxTwoInfo, kind, day);
  },
  isCanGetOpenBoxTwoSign(): void {
    if (this.isNewSignDay(this.netData.openBoxTwoInfo)) this.addOpenBoxTwoSignDay();
  },

  // The blind box

  activationOpenBlindBoxSign(): void {
    this.buySignTrack(this.netData.openBlindBoxDt);
  },
  addOpenBlindBoxSignDay(): void {
    this.addSignDay(this.netData.openBlindBoxDt, this.mgr_table.getT_openBlindBoxSignConfig());
  },
  getOpenBlindBoxSignReward(kind: number, day: number): void {
    this.claimSignDay(this.netData.openBlindBoxDt, kind, day);
  },
  isCanGetOpenBlindBoxSign(): void {
    if (this.isNewSignDay(this.netData.openBlindBoxDt)) this.addOpenBlindBoxSignDay();
  },

  // The open box, which rests

  activationOpenBoxSign(): void {
    this.buySignTrack(this.netData.openBoxInfo.openBoxSignInfo);
  },
  addOpenBoxSignDay(): void {
    this.addSignDay(this.netData.openBoxInfo.openBoxSignInfo, this.mgr_table.getT_openBoxSignConfig());
  },
  getSignReward(kind: number, day: number): void {
    this.claimSignDay(this.netData.openBoxInfo.openBoxSignInfo, kind, day);
  },
  isCanGetOpenBoxSign(): void {
    if (this.mgr_game.activeInfo.isInTime && this.isNewSignDay(this.netData.openBoxInfo)) this.addOpenBoxSignDay();
  },

  /** Whichever screen is open looks again. */
  signTrackChanged(): void {
    this.emit('upDateOpenBoxSignStatus');
    this.emit('upDateOpenBoxTwoSignStatus');
    this.sendNetData();
  },
  buySignTrack(track: ActivitySignState): void {
    if (track.superGift) return;
    track.superGift = true;
    this.signTrackChanged();
  },
  addSignDay(track: ActivitySignState, rows: Readonly<Record<string, { freeReward: readonly string[] }>>): void {
    if (track.signDay < (rows[1]?.freeReward.length ?? 0)) track.signDay++;
    this.signTrackChanged();
  },
  /** 0 the free rewards, else the bought ones. */
  claimSignDay(track: ActivitySignState, kind: number, day: number): void {
    addOnce(kind === 0 ? track.freeReward : track.moneyReward, day);
    this.signTrackChanged();
  },
  /** However long somebody was away, it is one day. */
  isNewSignDay(event: Pick<OpenBoxInfo, 'lastLoginTime'>): boolean {
    if (this.mgr_tool.isToday(event.lastLoginTime, this.serverTime)) return false;
    event.lastLoginTime = this.serverTime;
    return true;
  },
});

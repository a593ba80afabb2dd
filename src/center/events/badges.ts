import { toolMixin } from '../gameTool/mixin';
import { rewardState } from '../record';
import type { TrackReward } from '../rewardTracks';
import { EVENTS, taskState, type EventId, type MilestoneEventId, type SignEventId, type TaskEventId } from './table';

const hasState = (list: readonly { state: number }[], state: number): boolean =>
  list.some((one) => one.state === state);

/** Badges of events. A badge shows that something can be claimed. */
export const eventBadges = toolMixin({
  /** Updates the badge on the event's button. */
  checkEventBadge(id: EventId): void {
    const { badge } = EVENTS[id];
    if (badge?.flag) this.updateBadge(badge.flag, this.hasEventBadge(id), badge.changeEvent, true);
    else if (badge) this.emit(badge.changeEvent);
  },
  hasEventBadge(id: EventId): boolean {
    const { badge, tasks, sign } = EVENTS[id];
    if (!badge || !(badge.alsoWhenOver || this.gd.isEventOn(id))) return false;
    return (
      !!badge.isWaiting?.(this.gd) ||
      (!!tasks && this.isEventTaskDone(id as TaskEventId)) ||
      (!!sign && this.hasClaimableEventDay(id as SignEventId))
    );
  },
  checkAllEventBadges(): void {
    for (const id of Object.keys(EVENTS) as EventId[]) this.checkEventBadge(id);
  },

  isEventTaskDone(id: TaskEventId): boolean {
    return hasState(this.gd.netData[EVENTS[id].tasks.listField], taskState.done);
  },
  /** Whether any free or bought sign-in reward can be claimed. */
  hasClaimableEventDay(id: SignEventId): boolean {
    return this.gd.eventSignInDays(id).some(({ free, paid }) => hasState([...free, ...paid], rewardState.claimable));
  },
  /** Whether a milestone can be claimed. Rewards that the player already owns don't count. */
  hasClaimableMilestone(id: MilestoneEventId): boolean {
    const isWaiting = ({ state, reward }: TrackReward): boolean =>
      state === rewardState.claimable && !this.isOwnedReward(reward);
    return this.gd.eventMilestones(id).some(({ free }) => free.some(isWaiting));
  },

  isHaveCelebrateDrawRed(): boolean {
    return hasState(
      Object.values(this.gd.netData.celebrationInfo.superRewardList).map(({ status }) => ({ state: status })),
      1,
    );
  },
  upDateCarnivalRedPoint(): void {
    this.checkEventBadge('carnival');
    this.emit('isShowCarnivalRedPoint');
  },
});

import { signInDays } from '../events/signIn';
import { CHESTS, chestsOf, TASK_LISTS, tasksOf, type ChestsId, type Task, type TaskListId } from '../events/taskLists';
import { taskState } from '../events/table';
import type { CommonGetDt } from '../../libs/payloads';
import type { GD } from '../GD';
import { rewardState } from '../record';
import { mergeRewards } from '../sorties/rewards';
import { claim } from './claims';
import { failure, type ActionResult } from './result';

/** Claims a task's reward. The task's row already shows it, so no pop-up opens. */
export function claimTask(gd: GD, list: TaskListId, id: number): ActionResult<{ rewards: CommonGetDt[] }> {
  const task = tasksOf(gd, list).find((one) => one.id === id);
  if (task?.state !== taskState.done) return failure();
  return { ok: true, rewards: grantTask(gd, list, task) };
}
function grantTask(gd: GD, list: TaskListId, task: Task): CommonGetDt[] {
  TASK_LISTS[list].markClaimed(gd, task);
  return gd.gameTool.creditRewards(task.rewards);
}

/** Claims all finished tasks of a list at once. */
export function claimTasks(gd: GD, list: TaskListId): { ids: number[]; rewards: CommonGetDt[] } {
  const done = tasksOf(gd, list).filter(({ state }) => state === taskState.done);
  const rewards = done.flatMap((task) => grantTask(gd, list, task));
  return { ids: done.map(({ id }) => id), rewards: mergeRewards(rewards) };
}

/** Opens a chest that the player has unlocked with points from tasks. */
export function openTaskChest(gd: GD, id: ChestsId, chest: number, done?: () => void): ActionResult {
  return claim(gd, {
    rewards: chestsOf(gd, id)[chest].contents,
    isClaimable: () => chestsOf(gd, id)[chest].state === rewardState.claimable,
    markClaimed() {
      CHESTS[id].markOpened(gd, chest);
      gd.gameTool.isHaveRed_task();
    },
    done,
  });
}

/** Claims the gift of one of the seven sign-in days. */
export function claimSignIn(gd: GD, day: number): ActionResult {
  const isClaimable = (): boolean => signInDays(gd)[day].state === rewardState.claimable;
  return claim(gd, {
    rewards: signInDays(gd)[day].contents,
    isClaimable,
    markClaimed() {
      gd.setSignInRecord();
      gd.emit('onUpdateSignIn', day);
    },
  });
}

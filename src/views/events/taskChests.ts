/*
 * Builds a points bar with a chest at each goal, and the component that keeps it up to date. The
 * layout and the bar's fill share one progress function, so the fill reaches a chest exactly when
 * its goal is met. The component keeps only the list's id: refreshes and taps read the points and
 * chest states afresh from the game data. Chests are matched to that data by index, so the id
 * given to `show` must be the one the node was built with.
 */
import { openTaskChest } from '../../center/actions/tasks';
import { CHESTS, chestsOf, type ChestsId, type TaskChest } from '../../center/events/taskLists';
import { rewardState } from '../../center/record';
import { enums, type EquipType } from '../../configs';
import { component, Label, ProgressBar, Sprite, stopTweens, tween, type Node, type NodeSpec } from '../../engine';
import { bar, cell, BAR_COLOR, image, label, node, picturePath, redDot } from '../../ui';
import { BaseView } from '../host/baseView';
import { showButtonBadge } from '../hud/top/badges';
import { popScale } from '../rewards/popScale';
import { openTip } from '../rewards/pre_rewardShow';

const BAR = { x: 24, w: 484 };
const CHEST_SIZE = 64;
/** Name of the node for the weapon that replaces the last chest in the newcomers' event. */
const PRIZE = 'img_prize';
const PRIZE_SIZE = 80;

/** Returns the filled fraction of the bar. The chests are evenly spaced, regardless of how many points they require. */
function barProgress(goals: readonly number[], points: number): number {
  // With goals 20, 50 and 100 and 35 points, `next` is 1 and `last` is 20, which gives (1 + 15 /
  // 30) / 3 = 0.5. A goal that is met exactly counts as passed, so 20 points give 1/3.
  const next = goals.findIndex((goal) => points < goal);
  // No goal is left to reach, or the list is empty. Returning here also keeps the code below from
  // indexing with -1 or dividing by zero.
  if (next < 0) return 1;
  const last = goals[next - 1] ?? 0;
  return (next + (points - last) / (goals[next] - last)) / goals.length;
}

/**
 * A progress bar of task points, with the chests that they unlock. Usage: `this.find('n_chests',
 * TaskChests).show('daily')`.
 */
export class TaskChests extends BaseView {
  private readonly lbl_points = this.find('lbl_points', Label);
  /**
   * Children keep the order in which `taskChests` adds them, so index i here is also the index of
   * the goal and of the chest's data.
   */
  private readonly chests = this.node.children.filter(({ name }) => name.startsWith('btn_chest'));
  private id: ChestsId = 'daily';

  override onLoad(): void {
    this.on('onUpdateLiveness', this.showGain);
    this.on('onUpdateDayTime', this.refresh);
    this.chests.forEach((chest, i) => this.bindBtn(chest, () => this.tap(chest, i)));
  }

  show(id: ChestsId): void {
    this.id = id;
    this.refresh();
  }

  private showGain(): void {
    this.refresh();
    popScale(this.lbl_points.node, 1.4);
  }

  private refresh(): void {
    const { goals, points } = CHESTS[this.id];
    const total = points(this.gd);
    this.lbl_points.text = String(total);
    this.find('pro_points', ProgressBar).progress = barProgress(goals, total);
    // Needs a chest node for each entry, in the same order.
    chestsOf(this.gd, this.id).forEach((info, i) => {
      const chest = this.chests[i];
      const isOpened = info.state === rewardState.claimed;
      // Only the prize cell has this child. It shows a reward rather than a chest picture, so it
      // is dimmed and ticked when claimed instead of being swapped for an open chest.
      if (chest.getChildByName(PRIZE)) {
        this.showPrize(chest, info);
        chest.opacity = isOpened ? 150 : 255;
      } else chest.getComponent(Sprite)!.picture = picturePath(isOpened ? 'chest_1_open' : 'chest_1');
      animateClaimable(chest, info.state === rewardState.claimable);
      showButtonBadge(chest, info.state === rewardState.claimable);
    });
  }

  /**
   * Only the first reward is shown, so `contents` must not be empty.
   */
  private showPrize(chest: Node, { state, contents: [{ cType, cId }] }: TaskChest): void {
    const { gameTool } = this.gd;
    const sprite = (name: string): Sprite => chest.getChildByName(name)!.getComponent(Sprite)!;
    gameTool.showRewardImg(cType, gameTool.getRewardInfo(cType, cId), sprite(PRIZE), sprite('img_frame'));
    chest.getChildByName('img_tick')!.opacity = state === rewardState.claimed ? 255 : 0;
  }

  private tap(chest: Node, i: number): void {
    // Reads the state at the moment of the tap, because it may have changed since the last
    // refresh. A claimed chest matches none of the branches below.
    const { state, contents } = chestsOf(this.gd, this.id)[i];
    if (state === rewardState.claimable) openTaskChest(this.gd, this.id, i);
    else if (state === rewardState.locked && chest.getChildByName(PRIZE)) {
      // A locked prize opens its details as a preview, while other locked chests show a tip
      // listing their rewards.
      this.gd.open(
        'layer_equipDetails',
        contents[0].cType as EquipType,
        0,
        contents[0].cId,
        enums.pieceDetails.preview,
      );
    } else if (state === rewardState.locked)
      openTip(this.screen, chest.toWorld(0, CHEST_SIZE / 2)).showRewards(contents);
    this.refresh();
  }

  /**
   * The pop-up that contains the chests. Tips are added directly to the pop-up, so that they appear above its lists.
   */
  private get screen(): Node {
    // Climbs to the nearest ancestor whose name starts with `layer_`. If there is none, the loop
    // ends at the topmost node.
    let { node } = this;
    while (!node.name.startsWith('layer_') && node.parent) node = node.parent;
    return node;
  }
}

/** Makes a chest rock if it can be opened. */
function animateClaimable(chest: Node, isClaimable: boolean): void {
  // Each refresh comes through here, so the previous rocking must be stopped first, or tweens
  // would pile up. Resetting the angle keeps a chest that was interrupted in mid-swing from
  // staying tilted.
  chest.angle = 0;
  stopTweens(chest);
  if (isClaimable)
    tween(chest).to(0.08, { angle: 7 }).to(0.16, { angle: -7 }).to(0.08, { angle: 0 }).delay(0.9).repeat().start();
}

export function taskChests(name: string, id: ChestsId): NodeSpec {
  const { goals } = CHESTS[id];
  const last = goals[goals.length - 1];
  // The bar is centred on `BAR.x`, hence the 0.5. The last goal has progress 1 and lands on the
  // right end, 24 + 0.5 * 484 = 266. The first of four goals has 0.25 and lands at 24 - 0.25 * 484
  // = -97.
  const chestX = (goal: number): number => BAR.x + (barProgress(goals, goal) - 0.5) * BAR.w;
  return node(
    name,
    { w: 616, h: 104 },
    [
      image('img_star', 'star_gold', { x: -268, y: 6, w: 76, h: 76 }),
      label('lbl_points', '', { style: 'outlined', x: -268, y: 2 }),
      bar('pro_points', { x: BAR.x, y: 6, w: BAR.w, h: 26, color: BAR_COLOR.exp }),
      ...goals.flatMap((goal, i) => [
        id === 'sixDays' && goal === last
          ? cell(`btn_chest${i}`, {
              size: PRIZE_SIZE,
              frame: 'img_frame',
              icon: PRIZE,
              tick: 'img_tick',
              badge: 'img_hongdian',
              x: chestX(goal),
              y: 14,
            })
          : image(`btn_chest${i}`, 'chest_1', {
              x: chestX(goal),
              y: 10,
              w: CHEST_SIZE,
              h: CHEST_SIZE,
              children: [redDot({ x: 26, y: 26, scale: 0.8 })],
            }),
        label(`lbl_goal${i}`, goal, { style: 'note', x: chestX(goal), y: -40 }),
      ]),
    ],
    [component(TaskChests)],
  );
}

import { enums, type GuideStep, type ResponseGuideStep } from '../../../configs';
import { Blocker, Camera, component, input, Label, scenes, Skeleton, textWidth, viewport } from '../../../engine';
import type { Node, NodeSpec, Point } from '../../../engine';
import { bubble, HUD, image, node, roundButton, slideIn } from '../../../ui';
import { BaseView } from '../../host/baseView';
import { openingAt, Spotlight, spotlight, surround } from './spotlight';
import { TUTORIAL_STEPS, type TutorialStep } from './steps';

type Step = GuideStep | ResponseGuideStep;
const { guide, responseGuide } = enums;

/** Display time in seconds of hints that close automatically. */
const HINT_SECONDS = 5;
/** Vertical position of bubbles without a target. */
const BUBBLE_Y = { belowCounters: 270, aboveRoom: 345, belowHero: -200 };
const BUBBLE_WIDTH = 440;
/** Distance between a spotlight and its bubble, and the height of a bubble including its tail. */
const GAP = 16;
const BUBBLE_HEIGHT = 100;
/** Distance by which the finger extends into a spotlight. */
const FINGER_OVERLAP = 60;
/** The demonstration of walking: position of the joystick, distance by which it is pulled, and seconds per cycle. */
const STICK_POSITION: Point = { x: -180, y: -300 };
const STICK_PULL = 80;
const PULL_TIME = 1.6;
/** Number of touches outside the spotlight after which the player can touch everything. */
const TOUCHES_TO_SKIP = 4;
/** Seconds for which a new player sees the camp before the tutorial appears. The page's cover fades out meanwhile. */
const FIRST_LOOK = 0.8;
/** Matches the text before the gap that is reserved for the search icon, and the gap itself. */
const ICON_GAP = /^(.*?)( {2,})/;

const SIDES = ['n_above', 'n_below', 'n_left', 'n_right'] as const;
const blockedSide = (name: string): NodeSpec => node(name, {}, [], [component(Blocker)]);

/** The tutorial overlay. It darkens everything except the target, points at the target and explains the step. */
export class ui_guide extends BaseView {
  // The bubble and the fingers are inactive until a step needs them. Otherwise, they would be visible for a moment when
  // the overlay opens.
  static readonly prefab = node('ui_guide', {}, [
    node('n_mask', {}, SIDES.map(blockedSide)),
    node('n_content', {}, [
      spotlight('n_spotlight'),
      bubble('n_talk', '', {
        label: 'lbl_talk',
        active: false,
        w: BUBBLE_WIDTH,
        children: [roundButton('img_icon', 'search', { y: 58, w: 34, h: 34 })],
      }),
      node('n_walk', { ...STICK_POSITION, active: false }, [
        image('img_stick', 'stick'),
        image('img_knob', 'stick_knob'),
        node('n_thumb', {}, [], [component(Skeleton)]),
      ]),
      node('n_finger', { active: false }, [], [component(Skeleton)]),
    ]),
  ]);

  private readonly n_mask = this.find('n_mask');
  private readonly sides: readonly Node[] = SIDES.map((name) => this.find(name));
  private readonly n_content = this.find('n_content');
  private readonly spotlight = this.find('n_spotlight', Spotlight);
  private readonly n_talk = this.find('n_talk');
  private readonly lbl_talk = this.find('lbl_talk', Label);
  private readonly tail = this.n_talk.getChildByName('img')!;
  private readonly img_icon = this.find('img_icon');
  private readonly n_walk = this.find('n_walk');
  private readonly img_knob = this.find('img_knob');
  private readonly n_thumb = this.find('n_thumb');
  private readonly n_finger = this.find('n_finger');

  private step: Step | null = null;
  private blockedTouches = 0;
  /** Whether the darkness has been removed, so that the player can touch everything. */
  private isFree = false;
  private readonly fingerPosition: Point = { x: 0, y: 0 };
  /** The node that the finger points at, and its position at the last check. */
  private target: { node: Node; x: number; y: number } | null = null;
  private isPausing = false;
  private walkTime = 0;
  /** Seconds since the camp became visible. */
  private lookTime = 0;
  /** Screen size for which the target positions were stored. */
  private readonly layoutSize = { width: viewport.width, height: viewport.height };

  override onLoad(): void {
    this.lbl_talk.size = 30;
    this.on('onInGuide', this.begin);
    this.on('onGuideDone', (step) => {
      if (step === guide.game10) this.closeSelf();
    });
    this.on('onInResponseGuide', this.begin);
    this.on('onResponseGuideDone', this.onResponseGuideDone);
    this.on('onClearCollectGuide', this.cancelHint);
    // The game has been stopped. Close the overlay, so that it doesn't cover the notice that says why.
    this.on('stopAllStorage', this.closeSelf);
    // Hide the overlay while the quit dialog is open. The phone's back button can open it during any step.
    this.on('onShowAdUi', ({ name, isShow = true }) => {
      if (name === 'layer_quitGame') this.node.active = !isShow;
    });
    // The player is walking, so the demonstration is no longer needed.
    this.on('onGameControlAct', () => (this.n_walk.active = false));
    for (const side of this.sides) side.on('touchend', this.onBlockedTouch, this);
    this.gd.mgr_res.getSpineByCb(
      'guideFinger',
      (data) => {
        if (!data || !this.valid) return;
        for (const name of ['n_finger', 'n_thumb']) {
          const finger = this.find(name, Skeleton);
          finger.data = data;
          finger.play('animation', true);
        }
      },
      'ui/',
    );
  }

  /** Moves the overlay above all screens. If another tutorial overlay is already open, this one closes. */
  override start(): void {
    const layer = this.node.parent?.parent;
    const { curGuideIndex, curResponseGuideIndex } = this.gd.mgr_game;
    const step = curGuideIndex ?? curResponseGuideIndex;
    if (!step || this.gd.isGameBan || layer?.getChildByName('ui_guide')) {
      this.closeSelf();
      return;
    }
    layer?.addChild(this.node);
    this.begin(step);
    // A hint may start while the quit dialog is open.
    this.node.active = !layer?.findDeep('layer_quitGame');
  }

  private onResponseGuideDone(step: ResponseGuideStep): void {
    const isLast = step === responseGuide.getTaskReward2 || step === responseGuide.toFollow2;
    if (isLast || step === responseGuide.collect2) this.closeSelf();
  }

  override onDestroy(): void {
    if (this.isPausing) this.gd.mgr_game.resumeGame();
    super.onDestroy();
  }

  private begin(step: Step): void {
    const { mgr_game } = this.gd;
    const lesson = TUTORIAL_STEPS[step];
    this.step = step;
    this.blockedTouches = 0;
    this.isFree = false;
    this.target = null;
    this.unschedule(this.closeSelf);
    this.layoutSize.width = viewport.width;
    this.layoutSize.height = viewport.height;
    this.n_mask.active = !!lesson.spotlight;
    for (const side of this.sides) side.active = true;
    this.n_talk.active = !!lesson.text;
    this.n_walk.active = !!lesson.showsWalking;
    this.n_finger.active = !!lesson.spotlight || !!lesson.isFingerOnly;
    this.setText(lesson.text ?? '');
    this.n_content.active = !scenes.isGameCovered;
    if (this.n_content.active) this.appear(lesson);
    this.layOut(lesson);
    if (lesson.closesByItself) {
      mgr_game.doneResponseGuide(step as ResponseGuideStep);
      this.scheduleOnce(this.closeSelf, HINT_SECONDS);
    } else if (step === responseGuide.collect2 && !this.isPausing) {
      this.isPausing = true;
      mgr_game.pauseGame();
    }
  }

  private appear({ spotlight }: TutorialStep): void {
    this.spotlight.showFrame(true);
    if (spotlight) this.spotlight.moveOn();
    else this.spotlight.fadeOut();
    slideIn([this.n_talk, this.n_walk, this.n_finger], this.node);
  }

  /** Shows the first step a moment after the camp. Until then, touches are blocked, but nothing is dark. */
  private waitForFirstLook(dt: number): void {
    if (scenes.isGameCovered) return;
    this.lookTime += dt;
    if (this.lookTime < FIRST_LOOK) return;
    this.n_content.active = true;
    this.appear(TUTORIAL_STEPS[this.step!]);
  }

  private setText(text: string): void {
    this.lbl_talk.text = text;
    const [, before, gap] = ICON_GAP.exec(text) ?? [];
    this.img_icon.active = !!gap;
    if (!gap) return;
    const { font, bold, size } = this.lbl_talk;
    const widthOf = (part: string): number => textWidth(font, bold, part) * size;
    this.img_icon.x = widthOf(before) + widthOf(gap) / 2 - widthOf(text) / 2;
  }

  private pullStick(dt: number): void {
    this.walkTime = (this.walkTime + dt) % PULL_TIME;
    // Pull the joystick, hold it for a moment, and release it.
    const pull = STICK_PULL * Math.min(1, 2.5 * Math.sin((Math.PI * this.walkTime) / PULL_TIME));
    this.img_knob.x = this.n_thumb.x = pull;
  }

  override update(dt: number): void {
    if (this.n_walk.active) this.pullStick(dt);
    if (!this.n_content.active) this.waitForFirstLook(dt);
    const lesson = this.step && TUTORIAL_STEPS[this.step];
    // The camera can move, so the finger must follow its target in the camp.
    if (lesson?.isTargetInCamp) this.layOut(lesson);
    if (lesson && !this.target && !this.isFree && this.isLayoutCurrent) {
      const node = input.nodeAt(this.fingerPosition.x, this.fingerPosition.y);
      if (node) this.target = { node, x: node.worldX, y: node.worldY };
    }
    if (lesson && !lesson.isTargetInCamp && (lesson.spotlight || lesson.isFingerOnly) && !this.isLayoutCurrent)
      this.followTarget(lesson);
    if (this.isFree) this.showHand(this.isTargetSeen());
  }

  /** Moves the finger and the spotlight to the new position of the target after the page size has changed. */
  private followTarget(lesson: TutorialStep): void {
    const targetPosition = this.gd.mgr_game.guideMaskPos[this.step!];
    const { target } = this;
    // If the target no longer exists, the darkness must not block the player.
    if (!target?.node.live || !targetPosition) {
      if (!this.isFree) this.removeDarkness();
      return;
    }
    const { worldX: x, worldY: y } = target.node;
    if (x === target.x && y === target.y) return;
    targetPosition.x += x - target.x;
    targetPosition.y += y - target.y;
    Object.assign(target, { x, y });
    Object.assign(this.layoutSize, { width: viewport.width, height: viewport.height });
    this.layOut(lesson);
  }

  /** Whether the target is visible and not covered by another screen. */
  private isTargetSeen(): boolean {
    return !!this.target?.node.live && input.nodeAt(this.fingerPosition.x, this.fingerPosition.y) === this.target.node;
  }

  /** Shows or hides the finger, its bubble and its spotlight. */
  private showHand(isShown: boolean): void {
    this.n_finger.active = isShown;
    this.n_talk.active = isShown && !!TUTORIAL_STEPS[this.step!]?.text;
    this.spotlight.showFrame(isShown);
  }

  private get isLayoutCurrent(): boolean {
    return viewport.width === this.layoutSize.width && viewport.height === this.layoutSize.height;
  }

  private layOut({ spotlight, offset = [0, 0], isTargetInCamp, isFingerOnly, bubblePlace }: TutorialStep): void {
    const stored = this.gd.mgr_game.guideMaskPos[this.step!] ?? { x: 0, y: 0 };
    const target = isTargetInCamp ? Camera.toScreen(stored.x, stored.y) : stored;
    this.fingerPosition.x = target.x;
    this.fingerPosition.y = target.y;
    const x = target.x + offset[0];
    const y = target.y + offset[1];
    const [w, h] = spotlight ?? (isFingerOnly ? [100, 100] : [0, 0]);
    // The hand reaches in from the middle of the screen and covers only a little of the target, so that it stays
    // readable.
    const side = x > 0 ? -1 : 1;
    this.n_finger.setPosition(x + side * Math.max(w / 2 - FINGER_OVERLAP, 0), y);
    this.n_finger.scaleX = side;
    if (spotlight) {
      const opening = openingAt(x, y, w, h);
      surround(this.sides, opening);
      this.spotlight.aim(opening);
    }
    this.tail.active = w > 0;
    if (!w) {
      this.n_talk.setPosition(0, BUBBLE_Y[bubblePlace ?? 'belowCounters']);
      return;
    }
    const isBelow = y + h / 2 + GAP + BUBBLE_HEIGHT > viewport.height / 2 - HUD.top;
    const maxX = (viewport.width - BUBBLE_WIDTH) / 2 - GAP;
    this.n_talk.x = Math.max(-maxX, Math.min(maxX, x));
    this.n_talk.y = isBelow ? y - h / 2 - GAP - BUBBLE_HEIGHT : y + h / 2 + GAP;
    this.tail.x = x - this.n_talk.x;
    this.tail.active = !isBelow;
  }

  private onBlockedTouch(): void {
    if (!this.n_content.active || ++this.blockedTouches < TOUCHES_TO_SKIP) return;
    const { mgr_game } = this.gd;
    // The player has read the hint about companions and deliberately leaves without them.
    if (this.step === responseGuide.toFollow) mgr_game.doneResponseGuide(this.step);
    this.removeDarkness();
  }

  /**
   * Removes the darkness, so that the player is never stuck. In the tutorial, the finger keeps pointing at the target,
   * whereas a hint during play ends.
   */
  private removeDarkness(): void {
    this.isFree = true;
    for (const side of this.sides) side.active = false;
    this.spotlight.brighten();
    if (!this.gd.mgr_game.curGuideIndex) this.cancelHint();
  }

  /** Ends the hint, because the player is doing something else. The hint may appear again later. */
  private cancelHint(): void {
    this.gd.mgr_game.curResponseGuideIndex = null;
    this.closeSelf();
  }
}

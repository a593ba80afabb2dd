import { enums, type ResponseGuideStep } from '../../../configs';
import { Blocker, component, copyNode, director, Label, Skeleton, viewport, prerenderTexts } from '../../../engine';
import { randomInArray } from '../../../libs/tool/values';
import { glass, image, label, node, sprite } from '../../../ui';
import { isFightArtLoaded } from '../../effects/art';
import { BaseView } from '../../host/baseView';
import { pre_camp } from '../../world/pre_camp';
import { pre_map } from '../../world/pre_map';

const { responseGuide } = enums;

/** Nights in which a newcomer is told something. */
const FIRST_NIGHTS = 5;

/** Where the bus goes. */
export const DRIVE_OUT = 1;
export const DRIVE_HOME = 2;

/** Seconds that one sees of the drive at least, and that a tip can be read. */
const MIN_TIME = 2.1;
/** The same for somebody who taps: he has seen enough. */
const MIN_TIME_AFTER_TAP = 0.4;
const TIP_TIME = 2;
/** The moment at which the world behind it stands with all its pictures, for whoever measures. */
const WORLD_READY_MARK = 'world stands';
/** Seconds after which it opens though pictures are missing: they come while one plays. */
const MAX_TIME = 7;
/** New letters that a frame of the drive has time for. */
const GLYPHS_PER_FRAME = 8;
/** Units a second. */
const SPEED = 330;
const STREET = { w: 1440, h: 660, y: -20 };
/** Middle of the lane, and how far the ground below the street reaches up behind it. */
const LANE_Y = -248;

/** The drive between camp and town. It hides how the world is built, and lets play begin when the world stands. */
export class layer_crossStage extends BaseView {
  static readonly prefab = node('layer_crossStage', { left: 0, right: 0, top: 0, bottom: 0 }, [
    node(
      'n_colorBg',
      { w: 720, h: 1280, y: STREET.y },
      [],
      [sprite('img/crossStage/img_crossSky'), component(Blocker)],
    ),
    node('n_street', { y: STREET.y }, [
      image('n_runBg', 'img/crossStage/img_crossStreet', { w: STREET.w, h: STREET.h }),
    ]),
    node(
      'n_bgMask',
      { left: 0, right: 0, top: 0, bottom: 0, color: 0x0b1436, opacity: 150, active: false },
      [],
      [sprite('img/ui/color_default')],
    ),
    // What shines isn't darkened by the night.
    image('n_sun', 'img/crossStage/img_crossSun', { x: 200, top: 130, active: false }),
    image('n_moon', 'img/crossStage/img_crossMoon', { x: 200, top: 130, active: false }),
    node('sp_bus', { y: LANE_Y }, [], [component(Skeleton)]),
    glass('n_tips', { w: 672, h: 132, bottom: 84 }, [
      label('lbl_tips', '', { style: 'light', size: 28, w: 616, h: 100 }),
    ]),
  ]);

  /** Strips of the street side by side: one more than the screen is wide. */
  private readonly n_runBgList = this.find('n_street').children;
  private readonly lbl_tips = this.find('lbl_tips', Label);
  private isType = DRIVE_OUT;
  private curTime = 0;
  /** Tips that have not been shown since all were. */
  private curTipIndex: string[] = [];
  /** The world stands. */
  private isCanClose = false;
  private isArtMissing = true;
  private isClosing = false;
  private minTime = MIN_TIME;

  override onLoad(): void {
    const { gd } = this;
    this.on('onClearCrossStage', this.onClearCrossStage);
    gd.mgr_game.pauseGame();
    this.find('n_colorBg').setSize(viewport.width, Math.max(viewport.height, viewport.width) * 1.4);
    const strip = this.n_runBgList[0];
    const strips = Math.ceil(viewport.width / STREET.w) + 1;
    while (this.n_runBgList.length < strips) strip.parent!.addChild(copyNode(strip));
    this.n_runBgList.forEach((street, i) => (street.x = (STREET.w - viewport.width) / 2 + i * STREET.w));

    const bus = this.find('sp_bus', Skeleton);
    gd.mgr_res.getSpineByCb(
      'campBus',
      (data) => {
        if (!data || !this.valid) return;
        bus.data = data;
        bus.play('animation', true);
      },
      'ui/',
    );
  }

  /** 1 out into the streets, 2 home. */
  show(type: number): void {
    this.isType = type;
    this.find('n_sun').active = type === DRIVE_OUT;
    this.find('n_moon').active = this.find('n_bgMask').active = type !== DRIVE_OUT;
  }

  override start(): void {
    this.find('n_colorBg').on('touchend', () => (this.minTime = MIN_TIME_AFTER_TAP));
    this.showTipText();
    this.schedule(this.showTipText, TIP_TIME);
    this.schedule(this.lookForArt, 0.1);
    // What stands on the screen when the curtain opens: to draw all its letters then would be felt.
    this.schedule(() => prerenderTexts(director.scene!, GLYPHS_PER_FRAME), 0.05);
  }

  private showTipText(): void {
    // One that nobody has time to read any more doesn't come.
    if (this.isCanClose && !this.isArtMissing) return;
    if (this.gd.mgr_res.isArtMissing()) {
      this.lbl_tips.text = '网络不稳定，正在重新连接……';
      return;
    }
    const tips = this.gd.mgr_table.getT_crossTipsConfig();
    if (!this.curTipIndex.length) this.curTipIndex = Object.keys(tips);
    const drawn = randomInArray(this.curTipIndex, true);
    if (!drawn) return;
    this.curTipIndex.splice(drawn[1], 1);
    this.lbl_tips.text = `Tip:${tips[drawn[0]].content}`;
  }

  private onClearCrossStage(): void {
    this.isCanClose = true;
  }

  override update(dt: number): void {
    if (this.isClosing) return;
    this.curTime += dt;
    for (const street of this.n_runBgList) {
      street.x -= SPEED * dt;
      if (street.x < -(viewport.width + STREET.w) / 2) street.x += this.n_runBgList.length * STREET.w;
    }
    if (!this.isCanClose || this.curTime < this.minTime) return;
    if (!this.isArtMissing || (this.curTime > MAX_TIME && !this.gd.mgr_res.isArtMissing())) this.arrive();
  }

  private lookForArt(): void {
    if (!this.isArtHere() || !this.isCanClose) return;
    this.isArtMissing = false;
    this.unschedule(this.lookForArt);
    performance.mark(WORLD_READY_MARK);
  }

  /** Asking brings the pictures here: it begins with the drive. */
  private isArtHere(): boolean {
    const { scene } = director;
    const world =
      this.isType === DRIVE_OUT
        ? scene?.findDeep('pre_map')?.getComponent(pre_map)
        : scene?.findDeep('pre_camp')?.getComponent(pre_camp);
    // Both are asked, so that both are on their way.
    return [world?.isArtHere() ?? true, isFightArtLoaded()].every(Boolean);
  }

  private arrive(): void {
    const { gd } = this;
    const { mgr_game } = gd;
    this.isClosing = true;
    mgr_game.resumeGame();
    if (this.isType === DRIVE_OUT) this.beginSortie();
    else if (mgr_game.isNight) this.beginNight();
    else gd.open('ui_dayRun', mgr_game.curDay - 1);
    this.closeSelf();
  }

  private beginSortie(): void {
    if (!this.gd.isDoneResponseGuide(responseGuide.autoAtk)) this.startHint(responseGuide.autoAtk);
    this.emit('onSetOutMapMonNum');
    this.emit('onShowBossHpList', true);
    this.emit('onMapLoadCancel');
  }

  /** The second night teaches to fight alone; the first one with companions, or the next, says where they are. */
  private beginNight(): void {
    const { gd } = this;
    const nth = Object.keys(gd.mgr_table.getT_campMonConfig()).indexOf(String(gd.mgr_game.curDay));
    const isAsking = nth < FIRST_NIGHTS && gd.netData.followFriends.length > 0;
    if (nth === 1) this.startHint(responseGuide.backOff);
    else if (isAsking && !gd.isDoneResponseGuide(responseGuide.night)) this.startHint(responseGuide.night);
    this.emit('onCampMonWave');
  }

  private startHint(step: ResponseGuideStep): void {
    this.gd.mgr_game.inResponseGuide(step);
    this.gd.open('ui_guide');
  }
}

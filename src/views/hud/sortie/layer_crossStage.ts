import { enums, type EnumValue, type ResponseGuideStep } from '../../../configs';
import { Blocker, component, copyNode, director, Label, Skeleton, viewport, prerenderTexts } from '../../../engine';
import { randomInArray } from '../../../libs/tool/values';
import { glass, image, label, node, sprite } from '../../../ui';
import { preloadFightArt } from '../../effects/fightArt';
import { BaseView } from '../../host/baseView';
import { pre_camp } from '../../world/pre_camp';
import { pre_map } from '../../world/pre_map';

const { drive, responseGuide } = enums;

/** Number of early nights in which the hint about absent companions can appear. */
const FIRST_NIGHTS = 5;
/** Zero-based indices of the nights that teach the player to back off from zombies. */
const BACK_OFF_NIGHTS = [1, 2];

/** Minimum duration of the drive in seconds: normally, and after a tap. */
const MIN_TIME = 2.1;
const MIN_TIME_AFTER_TAP = 0.4;
/**
 * Display time of each tip in seconds. It is longer than most drives, so that the tip doesn't change just before the
 * screen closes.
 */
const TIP_TIME = 4;
/** Seconds between checks for a lost connection. */
const NETWORK_CHECK_INTERVAL = 1;
const OFFLINE_TEXT = '网络不稳定，正在重新连接……';
/** Performance mark for the moment when the world behind this screen is complete, including all pictures. */
const WORLD_READY_MARK = 'world ready';
/** Seconds after which the screen closes even if pictures are missing. They then load during play. */
const MAX_TIME = 7;
/** Maximum number of new glyphs that are rendered per call. */
const GLYPHS_PER_FRAME = 8;
/** Speed of the street in units per second. */
const SPEED = 330;
const STREET = { w: 1440, h: 660, y: -20 };
/** The average colour of the drive's pictures. */
const COVER_COLOR = 0x7f9490;
/** Vertical centre of the lane that the bus uses. */
const LANE_Y = -248;

/** The loading screen: a drive between the camp and the town. It closes when the world behind it is complete. */
export class layer_crossStage extends BaseView {
  static readonly prefab = node('layer_crossStage', { left: 0, right: 0, top: 0, bottom: 0 }, [
    // Covers the world from the first frame on, even if the pictures of the drive haven't loaded.
    node('n_cover', { left: 0, right: 0, top: 0, bottom: 0, color: COVER_COLOR }, [], [sprite('img/ui/color_default')]),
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
    // The sun and the moon are drawn above the layer that darkens the night.
    image('n_sun', 'img/crossStage/img_crossSun', { x: 200, top: 130, active: false }),
    image('n_moon', 'img/crossStage/img_crossMoon', { x: 200, top: 130, active: false }),
    node('sp_bus', { y: LANE_Y }, [], [component(Skeleton)]),
    glass('n_tips', { w: 672, h: 132, bottom: 84 }, [
      label('lbl_tips', '', { style: 'light', size: 28, w: 616, h: 100 }),
    ]),
  ]);

  /** Strips of the street, side by side. There is one more than fits on the screen, so that the street can scroll. */
  private readonly n_runBgList = this.find('n_street').children;
  private readonly lbl_tips = this.find('lbl_tips', Label);
  /** Direction of the drive: out or home. */
  private isType: EnumValue<'drive'> = drive.out;
  private curTime = 0;
  /** Ids of the tips that haven't been shown in the current cycle. */
  private curTipIndex: string[] = [];
  /** Whether the world has been built. */
  private isCanClose = false;
  private isArtLoading = true;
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

  show(type: EnumValue<'drive'>): void {
    this.isType = type;
    this.find('n_sun').active = type === drive.out;
    this.find('n_moon').active = this.find('n_bgMask').active = type !== drive.out;
  }

  override start(): void {
    this.find('n_colorBg').on('touchend', () => (this.minTime = MIN_TIME_AFTER_TAP));
    this.showTipText();
    this.schedule(this.showTipText, TIP_TIME);
    this.schedule(this.showNetworkState, NETWORK_CHECK_INTERVAL);
    this.schedule(this.checkArt, 0.1);
    // Render the glyphs of the texts behind this screen in advance, so that the game doesn't stutter when the screen
    // closes.
    this.schedule(() => prerenderTexts(director.scene!, GLYPHS_PER_FRAME), 0.05);
  }

  private showNetworkState(): void {
    if (this.gd.mgr_res.isPausedForArt() !== (this.lbl_tips.text === OFFLINE_TEXT)) this.showTipText();
  }

  private showTipText(): void {
    // The screen is about to close, so the player has no time to read another tip.
    if (this.isCanClose && !this.isArtLoading) return;
    if (this.gd.mgr_res.isPausedForArt()) {
      this.lbl_tips.text = OFFLINE_TEXT;
      return;
    }
    const tips = this.gd.mgr_table.getT_crossTipsConfig();
    if (!this.curTipIndex.length) {
      this.curTipIndex = Object.keys(tips).filter((id) => tips[id].fromDay <= this.gd.netData.surviveDay);
    }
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
    if (!this.isArtLoading || (this.curTime > MAX_TIME && !this.gd.mgr_res.isPausedForArt())) this.arrive();
  }

  private checkArt(): void {
    if (!this.preloadArt() || !this.isCanClose) return;
    this.isArtLoading = false;
    this.unschedule(this.checkArt);
    performance.mark(WORLD_READY_MARK);
  }

  /** Uploads a few more pictures to the GPU. Returns true once all of them are ready. */
  private preloadArt(): boolean {
    const { scene } = director;
    const world =
      this.isType === drive.out
        ? scene?.findDeep('pre_map')?.getComponent(pre_map)
        : scene?.findDeep('pre_camp')?.getComponent(pre_camp);
    // Always call both functions, so that their pictures load in parallel.
    return [world?.preloadArt() ?? true, preloadFightArt()].every(Boolean);
  }

  private arrive(): void {
    const { gd } = this;
    const { mgr_game } = gd;
    this.isClosing = true;
    mgr_game.resumeGame();
    if (this.isType === drive.out) this.beginSortie();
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

  /**
   * Starts the night. On two early nights, a hint teaches the player to back off. On another, a hint explains where the
   * companions are.
   */
  private beginNight(): void {
    const { gd } = this;
    const nightIndex = Object.keys(gd.mgr_table.getT_campMonConfig()).indexOf(String(gd.mgr_game.curDay));
    const hasAbsentTeam = nightIndex < FIRST_NIGHTS && gd.netData.followFriends.length > 0;
    if (BACK_OFF_NIGHTS.includes(nightIndex)) this.startHint(responseGuide.backOff);
    else if (hasAbsentTeam && !gd.isDoneResponseGuide(responseGuide.night)) this.startHint(responseGuide.night);
    this.emit('onCampMonWave');
  }

  private startHint(step: ResponseGuideStep): void {
    this.gd.mgr_game.inResponseGuide(step);
    this.gd.open('ui_guide');
  }
}

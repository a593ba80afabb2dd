import { enums, type AudioType, type EffectType, type WeatherType } from '../../../configs';
import { viewport, type Point } from '../../../engine';
import type { DoorPassage } from '../../../libs/payloads';
import { playEffect, type pre_effect } from '../../effects/pre_effect';
import { BaseView } from '../../host/baseView';
import type { gamePlayer } from '../../units/gamePlayer';

const { audioType, effectType, gameWeatherType, gameZIndex, mapType } = enums;

const WEATHER: Partial<Record<WeatherType, EffectType>> = {
  [gameWeatherType.rainyDay]: effectType.weather1,
  [gameWeatherType.foggyDay]: effectType.weather2,
  [gameWeatherType.night]: effectType.weather3,
  [gameWeatherType.bloodMoon]: effectType.weather4,
};
const CENTER: Point = { x: 0, y: 0 };
/** Height of banners above the centre of the screen, and their minimum distance from its top, below a boss's bar. */
const BANNER_Y = 350;
const BANNER_TOP = 350;
/** Place and scale of banners in a duel. There, below the field, they don't hide any fighters. */
const BANNER_IN_DUEL = { x: 0, y: -410, scale: 0.6 };
/** Opacity of a banner during a fight, so that approaching zombies remain visible. */
const OPACITY_IN_FIGHT = 110;

/** Full-screen effects of a fight: banners and weather. */
export class ui_gameTopEffect extends BaseView {
  /** The current weather effect: rain, fog, night or blood moon. */
  private weather: pre_effect | null = null;
  /** Banners that were triggered while the game was paused. */
  private pendingBanners: (() => void)[] = [];

  override onLoad(): void {
    this.on('onShowMonWaveWarn', () => this.showBanner(effectType.monWaveWarn));
    this.on('onShowBossWarn', () => this.showBanner(effectType.bossWarn));
    this.on('onShowBossAtkUp', () => {
      // In a duel, the boost applies to both sides, so it has its own banner.
      this.showBanner(this.gd.mgr_game.isDuel() ? effectType.bossAtkUpEffect : effectType.trialBossAtkUp);
    });
    this.on('onShowExitTip', () => this.showBanner(effectType.exitShow, audioType.chime));
    this.on('onGamePause', this.onGamePause);
    this.on('onShowWeather', this.onShowWeather);
    this.on('onTransmitDoor', this.onTransmitDoor);
  }

  private showBanner(kind: EffectType, clip: AudioType = audioType.yujinp): void {
    const { mgr_game } = this.gd;
    if (mgr_game.isPause) {
      this.pendingBanners.push(() => this.showBanner(kind, clip));
      return;
    }
    const aboveFight = { x: 0, y: Math.min(BANNER_Y, viewport.height / 2 - BANNER_TOP), scale: 1 };
    const { scale, ...at } = mgr_game.isDuel() ? BANNER_IN_DUEL : aboveFight;
    const { node } = this.play(kind, at, gameZIndex.ui_window, scale);
    const hero = mgr_game.playerTs as gamePlayer | null;
    if (hero?.atkTarget) node.opacity = OPACITY_IN_FIGHT;
    mgr_game.playAudio(clip);
  }

  private onGamePause(isPaused: boolean): void {
    if (isPaused) return;
    const { pendingBanners } = this;
    this.pendingBanners = [];
    if (this.gd.mgr_game.isInBattle()) for (const show of pendingBanners) show();
  }

  /** Shows the weather until the party leaves the streets. */
  private onShowWeather(weather: WeatherType): void {
    const kind = WEATHER[weather];
    this.weather = kind ? this.play(kind, CENTER, gameZIndex.weather) : null;
  }

  /** Hides the weather inside houses. */
  private onTransmitDoor({ targetType }: DoorPassage): void {
    const kind = WEATHER[this.gd.mgr_game.curWeatherType];
    if (this.weather && this.weather.curEffect === kind)
      this.weather.node.opacity = targetType === mapType.room ? 0 : 255;
  }

  private play(kind: EffectType, at: Point, zIndex: number, scale = 1): pre_effect {
    return playEffect(this.node.parent!, at, kind, { mapType: mapType.outMap, zIndex, scale });
  }
}

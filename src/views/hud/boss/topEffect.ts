import { enums, type EffectType, type WeatherType } from '../../../configs';
import type { Point } from '../../../engine';
import { playEffect } from '../../effects/pre_effect';
import { BaseView } from '../../host/baseView';

const { effectType, gameWeatherType, gameZIndex, mapType } = enums;

const WEATHER: Partial<Record<WeatherType, EffectType>> = {
  [gameWeatherType.rainyDay]: effectType.weather1,
  [gameWeatherType.foggyDay]: effectType.weather2,
  [gameWeatherType.night]: effectType.weather3,
  [gameWeatherType.bloodMoon]: effectType.weather4,
};
const MIDDLE: Point = { x: 0, y: 0 };

/** What runs over the whole screen in a fight: banners that warn, and the weather. */
export class ui_gameTopEffect extends BaseView {
  private readonly topEffectPos: Point = { x: 0, y: 350 };

  override onLoad(): void {
    const banner = (kind: EffectType) => (): void => this.play(kind, this.topEffectPos, gameZIndex.ui_window);
    this.on('onShowMonWaveWarn', banner(effectType.monWaveWarn));
    this.on('onShowBossWarn', banner(effectType.bossWarn));
    this.on('onShowBossAtkUp', banner(effectType.bossAtkUpEffect));
    this.on('onShowExitTip', banner(effectType.exitShow));
    this.on('onShowWeather', this.onShowWeather);
  }

  /** Until the streets are left. */
  private onShowWeather(weather: WeatherType): void {
    const kind = WEATHER[weather];
    if (kind) this.play(kind, MIDDLE, gameZIndex.weather);
  }

  private play(kind: EffectType, at: Point, zIndex: number): void {
    playEffect(this.node.parent!, at, kind, { mapType: mapType.outMap, zIndex });
  }
}

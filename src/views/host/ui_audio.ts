import { enums } from '../../configs';
import { assets, audio, director, env, hasDisplay, scenes, type NodeSpec, type Playback } from '../../engine';
import type { SoundRequest } from '../../libs/payloads';
import { BaseView } from './baseView';

const { bgm, ...effects } = enums.audioType;
const { outMap, campMonWave } = enums.uiWindowType;
const EFFECTS: ReadonlySet<string> = new Set(Object.values(effects));

/**
 * Minimum interval between two plays of the same clip, in seconds of engine time. At shorter intervals, the sounds
 * merge into noise.
 */
const MIN_INTERVAL = 0.07;
/** Intervals for clips that need a different minimum, such as long ones. */
const MIN_INTERVALS: Readonly<Record<string, number | undefined>> = {
  [effects.boom]: 0.2,
  [effects.baozha]: 0.2,
  [effects.pao]: 0.14,
  [effects.futou]: 0.2,
  [effects.hitfloor]: 0.16,
  [effects.jinbis]: 0.15,
  [effects.shiqu]: 0.12,
  [effects.coin]: 0.04,
  [effects.crit]: 0.2,
  [effects.groan]: 1.5,
  [effects.yujinp]: 2,
};

/** Milliseconds between checks of whether the camp is visible. */
const CHECK_INTERVAL = 300;

/** Volumes of the two parts of the music. During fights, the melody is quieter to leave room for effects. */
type MusicVolume = readonly [melody: number, rhythm: number];
const CAMP_VOLUME: MusicVolume = [0.6, 0.15];
const STREET_VOLUME: MusicVolume = [0.5, 0.6];
/** At night and during boss fights, the rhythm dominates. */
const DANGER_VOLUME: MusicVolume = [0.42, 1.2];
/** Reward clips. The music gets quieter while they play. */
const REWARDS: ReadonlySet<string> = new Set([
  effects.happy,
  effects.baoxiang,
  effects.jinbis,
  effects.morning,
  effects.chime,
]);
const DUCKED_VOLUME = 0.45;
/**
 * A reward clip makes the music quieter only if it is louder than this. The sound of a single coin, for example, has no
 * effect.
 */
const MIN_DUCKING_VOLUME = 0.5;
const DUCK_TIME = 0.8;
const DUCK_FADE = 0.05;

/** Maximum variation of pitch and volume, as a fraction. It keeps repeated hits from sounding identical. */
const PITCH_VARIATION = 0.06;
const VOLUME_VARIATION = 0.25;
/** Signals and tunes, which always sound the same. */
const UNVARIED: ReadonlySet<string> = new Set([
  effects.btnVoice,
  effects.baoxiang,
  effects.chime,
  effects.coin,
  effects.eatFood,
  effects.happy,
  effects.heart,
  effects.huanwuqi,
  effects.jinbis,
  effects.lost,
  effects.morning,
  effects.turnTable,
  effects.yujinp,
]);
/** Repeatedly adding this number modulo 1 gives evenly distributed values that don't repeat. */
const GOLDEN_RATIO = 0.618034;

interface PlayedClip {
  id: number;
  at: number;
  volume: number;
}

/** Plays all music and effects. Other code requests them through events. */
export class ui_audio extends BaseView {
  static readonly prefab: NodeSpec = { name: 'ui_audio' };

  /** The most recent playback of each clip. */
  private readonly lastPlayed = new Map<string, PlayedClip>();
  /** A number from 0 to 1 that determines the pitch and volume of the next clip. */
  private variation = 0;

  override onLoad(): void {
    void this.load();
    this.on('onPlayAudio', this.onPlayAudio);
    this.on('onAudioSwitchChange', this.onAudioChange);
    this.on('closeBgm', this.pauseBG);
    for (const change of ['onSetUiWindow', 'onLoadBossHpInList', 'onDelBossHpInList'] as const) {
      this.on(change, () => this.restoreMusic());
    }
  }

  override start(): void {
    this.onAudioChange();
    this.restoreMusic();
  }

  private get musicVolume(): MusicVolume {
    const { curUiWindow, outMapLoadBossNum } = this.gd.mgr_game;
    if (curUiWindow < outMap) return CAMP_VOLUME;
    return curUiWindow === campMonWave || outMapLoadBossNum > 0 ? DANGER_VOLUME : STREET_VOLUME;
  }
  private readonly restoreMusic = (): void => audio.fadeMusic(...this.musicVolume);
  private duckMusic(): void {
    const [melody, rhythm] = this.musicVolume;
    audio.fadeMusic(melody * DUCKED_VOLUME, rhythm * DUCKED_VOLUME, DUCK_FADE);
    this.unschedule(this.restoreMusic);
    this.scheduleOnce(this.restoreMusic, DUCK_TIME);
  }

  private async load(): Promise<void> {
    // Wait until the camp is visible before loading audio.
    if (hasDisplay()) {
      do await new Promise<void>((resolve) => env.setTimeout(resolve, CHECK_INTERVAL));
      while (scenes.isGameCovered);
    }
    await audio.load(assets.bundle(enums.packName.async)!);
  }

  private onAudioChange(): void {
    if (this.gd.ad.isOpenAudio()) this.playBG();
    else this.pauseBG();
  }
  private playBG(): void {
    audio.playMusic(bgm);
  }
  private pauseBG(): void {
    audio.stopMusic();
  }

  private onPlayAudio({ type, isStop, volume = 1, pitch = 1 }: SoundRequest): void {
    if (!EFFECTS.has(type)) return;
    if (isStop) this.stopPalyAuido(type);
    else this.playAudio(type, volume, pitch);
  }
  private playAudio(clip: string, volume: number, pitch: number): void {
    if (!this.gd.ad.isOpenAudio()) return;
    const last = this.lastPlayed.get(clip);
    // If the new clip is louder, play it anyway, because it is audible over the quieter one.
    if (last && director.time - last.at < (MIN_INTERVALS[clip] ?? MIN_INTERVAL) && volume <= last.volume) return;
    const id = audio.playSound(clip, UNVARIED.has(clip) ? { volume, pitch } : this.withVariation(volume, pitch));
    this.lastPlayed.set(clip, { id, at: director.time, volume });
    if (REWARDS.has(clip) && volume > MIN_DUCKING_VOLUME) this.duckMusic();
  }
  private withVariation(volume: number, pitch: number): Playback {
    this.variation = (this.variation + GOLDEN_RATIO) % 1;
    const other = (this.variation * 7) % 1;
    return {
      volume: volume * (1 - VOLUME_VARIATION * other),
      pitch: pitch * (1 + PITCH_VARIATION * (2 * this.variation - 1)),
    };
  }
  /** Stops the most recent playback of a clip. */
  private stopPalyAuido(clip: string): void {
    audio.stopSound(this.lastPlayed.get(clip)?.id ?? 0);
  }
}

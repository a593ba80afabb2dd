import { enums } from '../../configs';
import { assets, audio, director, env, hasDisplay, scenes, type NodeSpec, type Playback } from '../../engine';
import type { SoundRequest } from '../../libs/payloads';
import { BaseView } from './baseView';

const { bgm, ...effects } = enums.audioType;
const { outMap, campMonWave } = enums.uiWindowType;
const EFFECTS: ReadonlySet<string> = new Set(Object.values(effects));

/** Seconds of play: a clip that follows itself sooner is not heard as another sound, only as noise. */
const MIN_INTERVAL = 0.07;
/** Those that last and those that come in heaps want more room. */
const FAR_APART: Readonly<Record<string, number | undefined>> = {
  [effects.boom]: 0.2,
  [effects.baozha]: 0.2,
  [effects.pao]: 0.14,
  [effects.futou]: 0.2,
  [effects.hitfloor]: 0.16,
  [effects.jinbis]: 0.15,
  [effects.shiqu]: 0.12,
  [effects.hurt]: 0.35,
  [effects.groan]: 1.5,
  [effects.yujinp]: 2,
};

/** Milliseconds between two looks whether the camp can be seen. */
const LOOK_EVERY = 300;

/** The music stays behind what is to please, and where there is fighting it makes more room. */
const IN_CAMP = 0.6;
const IN_FIGHTS = 0.5;
/** At night and before a boss its drum is to be heard. */
const IN_DANGER = 0.63;
/** Under these it steps back further, for so many seconds. */
const REWARDS: ReadonlySet<string> = new Set([
  effects.happy,
  effects.baoxiang,
  effects.jinbis,
  effects.morning,
  effects.chime,
]);
const BEHIND = 0.45;
/** A coin that clinks in passing is no reward. */
const HEARD = 0.5;
const MEANWHILE = 0.8;
const QUICK = 0.05;

/** No two blows are alike: so much higher or lower, and so much softer, one of them may be. */
const PITCH = 0.06;
const SOFTER = 0.25;
/** Signals and tunes always sound the same. */
const STEADY: ReadonlySet<string> = new Set([
  effects.btnVoice,
  effects.baoxiang,
  effects.chime,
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
/** Steps of this length never come close to where they have just been. */
const GOLDEN = 0.618034;

interface Started {
  id: number;
  at: number;
  volume: number;
}

/** The only player of music and effects. Everybody else asks by event. */
export class ui_audio extends BaseView {
  static readonly prefab: NodeSpec = { name: 'ui_audio' };

  /** The last one of each clip. */
  private readonly last = new Map<string, Started>();
  /** 0 to 1: how the next one differs. */
  private variation = 0;

  override onLoad(): void {
    void this.load();
    this.on('onPlayAudio', this.onPlayAudio);
    this.on('onAudioSwitchChange', this.onAudioChange);
    this.on('closeBgm', this.pauseBG);
    for (const change of ['onSetUiWindow', 'onLoadBossHpInList', 'onDelBossHpInList'] as const) {
      this.on(change, () => this.comeBack());
    }
  }

  override start(): void {
    this.onAudioChange();
    this.comeBack();
  }

  private get level(): number {
    const { curUiWindow, outMapLoadBossNum } = this.gd.mgr_game;
    if (curUiWindow < outMap) return IN_CAMP;
    return curUiWindow === campMonWave || outMapLoadBossNum > 0 ? IN_DANGER : IN_FIGHTS;
  }
  private readonly comeBack = (): void => audio.fadeMusic(this.level);
  private stepBack(): void {
    audio.fadeMusic(this.level * BEHIND, QUICK);
    this.unschedule(this.comeBack);
    this.scheduleOnce(this.comeBack, MEANWHILE);
  }

  private async load(): Promise<void> {
    // The camp is to be seen before it is heard.
    if (hasDisplay()) {
      do await new Promise<void>((go) => env.setTimeout(go, LOOK_EVERY));
      while (scenes.isCovered);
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
    const last = this.last.get(clip);
    // What is nearer is heard through what was far.
    if (last && director.time - last.at < (FAR_APART[clip] ?? MIN_INTERVAL) && volume <= last.volume) return;
    const id = audio.playEffect(clip, STEADY.has(clip) ? { volume, pitch } : this.varied(volume, pitch));
    this.last.set(clip, { id, at: director.time, volume });
    if (REWARDS.has(clip) && volume > HEARD) this.stepBack();
  }
  private varied(volume: number, pitch: number): Playback {
    this.variation = (this.variation + GOLDEN) % 1;
    const other = (this.variation * 7) % 1;
    return { volume: volume * (1 - SOFTER * other), pitch: pitch * (1 + PITCH * (2 * this.variation - 1)) };
  }
  private stopPalyAuido(clip: string): void {
    audio.stopEffect(this.last.get(clip)?.id ?? 0);
  }
}

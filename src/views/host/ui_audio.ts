import { enums } from '../../configs';
import { assets, audio, director, hasScreen, line, type NodeSpec } from '../../engine';
import type { SoundRequest } from '../../libs/payloads';
import { BaseView } from './baseView';

const { bgm, ...effects } = enums.audioType;
const EFFECTS: ReadonlySet<string> = new Set(Object.values(effects));

/** Seconds of play: a clip that follows itself sooner is not heard as another sound, only as noise. */
const APART = 0.07;
/** Those that last and those that come in heaps want more room. */
const FAR_APART: Readonly<Record<string, number | undefined>> = {
  [effects.boom]: 0.2,
  [effects.baozha]: 0.2,
  [effects.pao]: 0.14,
  [effects.hitfloor]: 0.16,
  [effects.shiqu]: 0.12,
};

/** The only player of music and effects. Everybody else asks by event. */
export class ui_audio extends BaseView {
  static readonly prefab: NodeSpec = { name: 'ui_audio' };

  /** The last one started of each clip. */
  private readonly started = new Map<string, number>();
  /** When that was. */
  private readonly last = new Map<string, number>();

  override onLoad(): void {
    void this.load();
    this.on('onPlayAudio', this.onPlayAudio);
    this.on('onAudioSwitchChange', this.onAudioChange);
    this.on('closeBgm', this.pauseBG);
  }

  override start(): void {
    this.onAudioChange();
  }

  private async load(): Promise<void> {
    // The camp is to be seen before it is heard.
    if (hasScreen()) await line.rest();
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

  private onPlayAudio({ type, isStop }: SoundRequest): void {
    if (!EFFECTS.has(type)) return;
    if (isStop) this.stopPalyAuido(type);
    else this.playAudio(type);
  }
  private playAudio(clip: string): void {
    if (!this.gd.ad.isOpenAudio()) return;
    if (director.time - (this.last.get(clip) ?? -1) < (FAR_APART[clip] ?? APART)) return;
    this.last.set(clip, director.time);
    this.started.set(clip, audio.playEffect(clip));
  }
  private stopPalyAuido(clip: string): void {
    audio.stopEffect(this.started.get(clip) ?? 0);
  }
}

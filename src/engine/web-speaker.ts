import type { Speaker } from './audio';

/** Maximum volume of a sample that counts as silence. The encoder adds silence at the beginning of a clip. */
const SILENCE_LEVEL = 0.002;
/**
 * The encoder also adds a faint echo before a sudden sound. A clip therefore starts at the first sample above this
 * fraction of the loudest one.
 */
const PRE_ECHO = 0.1;
/** Seconds at the start of a clip in which to look for the loudest sample. */
const OPENING_TIME = 0.3;
/**
 * Maximum time in milliseconds that audio needs to start after a touch or a key press. Some keys don't unlock audio,
 * and the browser doesn't report this.
 */
const WAKE_TIME = 300;
/** Default time in seconds after which about two thirds of a volume change is complete. */
const FADE_TIME = 0.5;
const GESTURES = ['pointerup', 'touchend', 'click', 'keydown'] as const;

/**
 * Playback position in seconds to which a loop jumps back. The length of a loop is a whole number of seconds, and its
 * file repeats most of the first second at the end. This makes the jump inaudible, no matter how much silence the
 * encoder has added.
 */
const LOOP_START = 0.3;

interface DecodedClip {
  buffer: AudioBuffer;
  /**
   * Position in seconds at which the sound becomes loud. Sound effects start here, so that they are heard without a
   * delay.
   */
  loudFrom: number;
}

/** Plays audio in the browser. It is silent until the player first touches the page, and while the page is hidden. */
export function webSpeaker(): Speaker {
  const context = new AudioContext({ latencyHint: 'interactive' });
  // Limits the total volume when many shots are played at the same time.
  const compressor = context.createDynamicsCompressor();
  compressor.threshold.value = -8;
  compressor.knee.value = 6;
  compressor.connect(context.destination);
  // The two channels of a loop contain different parts of the music. Each part has its own volume.
  const loopChannels = context.createChannelSplitter(2);
  const loopGains = [0, 1].map((channel) => {
    const gain = context.createGain();
    loopChannels.connect(gain, channel);
    gain.connect(compressor);
    return gain;
  });
  const clips = new Map<string, DecodedClip>();
  /**
   * Volume nodes that can be reused. Creating one for each effect would take as long as the collision checks of a
   * fight.
   */
  const freeGains: GainNode[] = [];
  const newGain = (): GainNode => {
    const created = context.createGain();
    created.connect(compressor);
    return created;
  };

  let wakesUntil = 0;
  // Runs on every touch, because calls and alarms interrupt audio. On some phones, only a touch can restore it.
  const wake = (): void => {
    if (context.state === 'running') return;
    wakesUntil = performance.now() + WAKE_TIME;
    context.resume().catch(() => {});
  };
  for (const type of GESTURES) window.addEventListener(type, wake, true);
  document.addEventListener('visibilitychange', () => {
    const change = document.hidden ? context.suspend() : context.resume();
    change.catch(() => {});
  });

  return {
    async load(name, data) {
      const buffer = await context.decodeAudioData(data);
      clips.set(name, { buffer, loudFrom: startOfSound(buffer) });
    },
    has: (name) => clips.has(name),
    play(name, loop, onEnd, playback) {
      // While audio is interrupted, sound effects are skipped. Otherwise, they would all play at once later.
      if (!loop && context.state !== 'running' && performance.now() > wakesUntil) {
        queueMicrotask(onEnd);
        return () => {};
      }
      const source = context.createBufferSource();
      const { buffer, loudFrom } = clips.get(name)!;
      source.buffer = buffer;
      const gain = playback && !loop ? (freeGains.pop() ?? newGain()) : null;
      if (gain) gain.gain.value = playback!.volume;
      if (playback) source.playbackRate.value = playback.pitch;
      source.connect(gain ?? (loop ? loopChannels : compressor));
      source.onended = () => {
        source.disconnect();
        if (gain) freeGains.push(gain);
        onEnd();
      };
      if (loop) {
        source.loop = true;
        source.loopStart = LOOP_START;
        source.loopEnd = LOOP_START + Math.floor(buffer.duration);
      }
      source.start(0, loop ? 0 : loudFrom);
      return () => source.stop();
    },
    fadeLoops(left, right, seconds = FADE_TIME) {
      [left, right].forEach((volume, i) => loopGains[i].gain.setTargetAtTime(volume, context.currentTime, seconds));
    },
  };
}

export function startOfSound(buffer: Pick<AudioBuffer, 'getChannelData' | 'sampleRate'>): number {
  const samples = buffer.getChannelData(0);
  const { sampleRate } = buffer;
  let from = 0;
  while (from < samples.length && Math.abs(samples[from]) < SILENCE_LEVEL) from++;
  const start = samples.subarray(from, from + OPENING_TIME * sampleRate);
  const min = PRE_ECHO * start.reduce((max, x) => Math.max(max, Math.abs(x)), 0);
  let begins = 0;
  while (begins < start.length && Math.abs(start[begins]) < min) begins++;
  // Starting at a zero crossing avoids a click.
  while (begins > 0 && start[begins] * start[begins - 1] > 0) begins--;
  return (from + begins) / sampleRate;
}

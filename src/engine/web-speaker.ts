import type { Speaker } from './audio';

/** Quieter samples before a clip were added by the encoder. */
const SILENCE_LEVEL = 0.002;
/** The encoder also adds a faint echo before a bang: a clip begins at the first sample above this share of the loudest. */
const PRE_ECHO = 0.1;
/** The loudest sample is looked for in so many seconds at the beginning. */
const OPENING_TIME = 0.3;
/** Milliseconds that the sound may take to start after a touch. Some keys don't start it, and the browser doesn't say so. */
const WAKE_TIME = 300;
/** Seconds in which two thirds of a change of loudness are done. */
const FADE_TIME = 0.5;
const GESTURES = ['pointerup', 'touchend', 'click', 'keydown'] as const;

/**
 * What loops lasts whole seconds, and its file goes on with its beginning for most of another one. So a jump back by whole
 * seconds has no seam, however much silence the encoder has added. It jumps to this second.
 */
const LOOP_START = 0.3;

interface DecodedClip {
  buffer: AudioBuffer;
  /** The second in which it gets loud: an effect that starts here is heard in the moment of the tap. */
  loudFrom: number;
}

/** The browser's sound. It stays silent until the player first touches the page, and while nobody looks at it. */
export function webSpeaker(): Speaker {
  const context = new AudioContext({ latencyHint: 'interactive' });
  // Many shots at once get no louder than the device can play.
  const compressor = context.createDynamicsCompressor();
  compressor.threshold.value = -8;
  compressor.knee.value = 6;
  compressor.connect(context.destination);
  // The channels of what loops are no sides, but parts with a loudness of their own.
  const loopChannels = context.createChannelSplitter(2);
  const loopGains = [0, 1].map((channel) => {
    const gain = context.createGain();
    loopChannels.connect(gain, channel);
    gain.connect(compressor);
    return gain;
  });
  const clips = new Map<string, DecodedClip>();
  /** Free ones, to be used again: creating one for each effect would take as long as all collisions of a fight. */
  const freeGains: GainNode[] = [];
  const newGain = (): GainNode => {
    const created = context.createGain();
    created.connect(compressor);
    return created;
  };

  let wakesUntil = 0;
  // Not only the first time: a call or an alarm takes the sound away, and on some phones only a touch brings it back.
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
      // Otherwise all effects of the silent time would be heard at once later.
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
  // From where the wave crosses zero there is no click.
  while (begins > 0 && start[begins] * start[begins - 1] > 0) begins--;
  return (from + begins) / sampleRate;
}

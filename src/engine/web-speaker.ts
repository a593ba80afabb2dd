import type { Speaker } from './audio';

/** Below this a sample is what an encoder adds around a clip. */
const SILENCE = 0.002;
/** Milliseconds in which a touch wakes the sound. Not every key does, and the browser doesn't say so. */
const WAKING = 300;
const GESTURES = ['pointerup', 'touchend', 'click', 'keydown'] as const;

interface Clip {
  buffer: AudioBuffer;
  /** Where the sound begins and ends, in seconds: it answers at once, and looped between them it has no seam. */
  from: number;
  to: number;
}

/** The browser's sound. It stays silent until the player first touches the page, and while nobody looks at it. */
export function webSpeaker(): Speaker {
  const context = new AudioContext({ latencyHint: 'interactive' });
  // Many shots at once get no louder than the device can play.
  const out = context.createDynamicsCompressor();
  out.threshold.value = -8;
  out.knee.value = 6;
  out.connect(context.destination);
  const clips = new Map<string, Clip>();

  let awake = 0;
  // Not only the first time: a call or an alarm takes the sound away, and on some phones only a touch brings it back.
  const wake = (): void => {
    if (context.state === 'running') return;
    awake = performance.now() + WAKING;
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
      clips.set(name, { buffer, ...heard(buffer) });
    },
    has: (name) => clips.has(name),
    play(name, loop, ended) {
      // What nobody can hear now would all be heard at once later.
      if (!loop && context.state !== 'running' && performance.now() > awake) {
        queueMicrotask(ended);
        return () => {};
      }
      const source = context.createBufferSource();
      const { buffer, from, to } = clips.get(name)!;
      source.buffer = buffer;
      source.connect(out);
      source.onended = () => {
        source.disconnect();
        ended();
      };
      if (loop) {
        source.loop = true;
        source.loopStart = from;
        source.loopEnd = to;
      }
      source.start(0, from);
      return () => source.stop();
    },
  };
}

function heard(buffer: AudioBuffer): Omit<Clip, 'buffer'> {
  const samples = buffer.getChannelData(0);
  let from = 0;
  let to = samples.length;
  while (from < to && Math.abs(samples[from]) < SILENCE) from++;
  while (to > from && Math.abs(samples[to - 1]) < SILENCE) to--;
  return { from: from / buffer.sampleRate, to: to / buffer.sampleRate };
}

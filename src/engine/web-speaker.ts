import type { Speaker } from './audio';

/** Below this a sample is what an encoder adds around a clip. */
const SILENCE = 0.002;
/** Milliseconds in which a touch wakes the sound. Not every key does, and the browser doesn't say so. */
const WAKING = 300;
const GESTURES = ['pointerup', 'touchend', 'click', 'keydown'] as const;

/** The browser's sound. It stays silent until the player first touches the page, and while nobody looks at it. */
export function webSpeaker(): Speaker {
  const context = new AudioContext({ latencyHint: 'interactive' });
  // Many shots at once get no louder than the device can play.
  const out = context.createDynamicsCompressor();
  out.threshold.value = -8;
  out.knee.value = 6;
  out.connect(context.destination);
  const clips = new Map<string, AudioBuffer>();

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
      clips.set(name, await context.decodeAudioData(data));
    },
    has: (name) => clips.has(name),
    play(name, loop, ended) {
      // What nobody can hear now would all be heard at once later.
      if (!loop && context.state !== 'running' && performance.now() > awake) {
        queueMicrotask(ended);
        return () => {};
      }
      const source = context.createBufferSource();
      source.buffer = clips.get(name)!;
      source.connect(out);
      source.onended = () => {
        source.disconnect();
        ended();
      };
      if (loop) {
        const [from, to] = heard(source.buffer);
        source.loop = true;
        source.loopStart = from;
        source.loopEnd = to;
        source.start(0, from);
      } else source.start();
      return () => source.stop();
    },
  };
}

/** Where the sound begins and ends, in seconds: looped between them it has no seam. */
function heard(buffer: AudioBuffer): [from: number, to: number] {
  const samples = buffer.getChannelData(0);
  let from = 0;
  let to = samples.length;
  while (from < to && Math.abs(samples[from]) < SILENCE) from++;
  while (to > from && Math.abs(samples[to - 1]) < SILENCE) to--;
  return [from / buffer.sampleRate, to / buffer.sampleRate];
}

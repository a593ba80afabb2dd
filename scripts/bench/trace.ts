import { writeFileSync } from 'node:fs';
import type { Browser, Page } from 'playwright-core';

/** How many times slower a cheap phone is than a good computer. */
export const PHONE_SLOWDOWN = 6;
/** Duration of a frame at 60 frames per second, in milliseconds. */
const FRAME = 1000 / 60;

interface TraceEvent {
  name: string;
  ph: string;
  pid: number;
  tid: number;
  /** Start of the event. All times of a trace event are in microseconds. */
  ts: number;
  id?: string;
  /** Elapsed time and processor time. Only the processor time is independent of other programs. */
  dur?: number;
  tdur?: number;
  args: {
    name?: string;
    data?: {
      startTime?: number;
      timeDeltas?: number[];
      cpuProfile?: {
        nodes?: { id: number; parent?: number; callFrame: { functionName: string } }[];
        samples?: number[];
      };
    };
  };
}

/** An uninterrupted task of the page's main thread. `time` is its duration on a cheap phone, in milliseconds. */
export interface Task {
  /** Start of the task, in seconds since the start of the trace. */
  at: number;
  time: number;
  /** The functions and browser tasks that took the most time. */
  why: string;
}

const CATEGORIES = ['devtools.timeline', 'toplevel', 'blink.user_timing'];
const DETAILS = ['disabled-by-default-devtools.timeline', 'disabled-by-default-v8.cpu_profiler'];
/** Browser tasks that are listed by name, in addition to functions. */
const NAMED_WORK =
  /^(MinorGC|MajorGC|Layout|UpdateLayoutTree|Paint|PrePaint|ParseHTML|EvaluateScript|v8\.compile|V8\.Compile.*|Commit|Decode Image)$/;
/** Number of functions that are listed for each sample: the one that ran, and its closest callers. */
const CALL_DEPTH = 3;

/**
 * Records the activity of a page's main thread until the returned function is called. Only processor time counts, so
 * other programs don't affect the result. `saveAs` is a file for the complete trace, which the browser's developer
 * tools can open. `slowdown` is the factor that converts the measured times to those of a cheap phone.
 */
export async function startTrace(
  browser: Browser,
  page: Page,
  { details = true, saveAs = '', slowdown = PHONE_SLOWDOWN } = {},
): Promise<() => Promise<Trace>> {
  await browser.startTracing(page, { categories: details ? [...CATEGORIES, ...DETAILS] : CATEGORIES });
  return async () => {
    const text = await browser.stopTracing();
    if (saveAs) writeFileSync(saveAs, text);
    return new Trace((JSON.parse(String(text)) as { traceEvents: TraceEvent[] }).traceEvents, slowdown);
  };
}

export class Trace {
  readonly tasks: Task[] = [];
  /** Times of the page's performance marks, in seconds since the start of the trace. */
  readonly marks = new Map<string, number>();
  /** Start of each frame, in seconds since the start of the trace. */
  readonly frames: number[] = [];

  constructor(events: TraceEvent[], slowdown: number) {
    const thread = mainThread(events);
    const own = events.filter(({ pid, tid }) => pid === thread.pid && tid === thread.tid);
    const from = events.reduce((first, { ts }) => (ts > 0 && ts < first ? ts : first), Infinity);
    const at = (ts: number): number => (ts - from) / 1e6;
    for (const { name, ts, args } of own) {
      if (args.data?.startTime !== undefined && name !== 'Profile') this.marks.set(name, at(ts));
      if (name === 'FireAnimationFrame') this.frames.push(at(ts));
    }

    const spans = own.filter(({ ph, tdur }) => ph === 'X' && tdur !== undefined).sort((a, b) => a.ts - b.ts);
    const samples = readSamples(events, thread);
    let next = 0;
    let end = 0;
    for (const [i, task] of spans.entries()) {
      if (task.ts < end || !task.name.endsWith('RunTask')) continue;
      end = task.ts + task.dur!;
      const time = (task.tdur! * slowdown) / 1000;
      const parts = new Map<string, number>();
      const add = (what: string, spent: number): void => void parts.set(what, (parts.get(what) ?? 0) + spent);
      while (next < samples.length && samples[next].ts < task.ts) next++;
      const first = next;
      while (next < samples.length && samples[next].ts < end) next++;
      for (let s = first; s < next; s++) add(samples[s].what, time / (next - first));
      for (let n = i + 1; n < spans.length && spans[n].ts < end; n++) {
        if (NAMED_WORK.test(spans[n].name)) add(`[${spans[n].name}]`, (spans[n].tdur! * slowdown) / 1000);
      }
      const why = [...parts].sort((a, b) => b[1] - a[1]).slice(0, 6);
      this.tasks.push({ at: at(task.ts), time, why: why.map(([what, ms]) => `${ms.toFixed(0)} ${what}`).join(', ') });
    }
  }

  between(from: number, to: number): Task[] {
    return this.tasks.filter((task) => task.at >= from && task.at < to);
  }

  /**
   * Returns the duration of a period on a cheap phone, in seconds. Each frame lasts as long as its work, but at least
   * 1/60 s.
   */
  phoneTime(from: number, to: number): number {
    const starts = [from, ...this.frames.filter((at) => at > from && at < to), to];
    let sum = 0;
    let next = this.tasks.findIndex(({ at }) => at >= from);
    for (let i = 1; i < starts.length; i++) {
      let work = 0;
      for (; next < this.tasks.length && this.tasks[next].at < starts[i]; next++) work += this.tasks[next].time;
      sum += Math.max(FRAME, work);
    }
    return sum / 1000;
  }
}

function mainThread(events: TraceEvent[]): { pid: number; tid: number } {
  const frames = new Map<string, number>();
  const key = ({ pid, tid }: { pid: number; tid: number }): string => `${pid}_${tid}`;
  for (const event of events) {
    if (event.name === 'FireAnimationFrame') frames.set(key(event), (frames.get(key(event)) ?? 0) + 1);
  }
  const threads = events.filter(({ name, args }) => name === 'thread_name' && args.name === 'CrRendererMain');
  return threads.reduce((a, b) => ((frames.get(key(b)) ?? 0) > (frames.get(key(a)) ?? 0) ? b : a));
}

/** Returns the profiler's samples: the function that ran, with its callers. */
function readSamples(events: TraceEvent[], { pid, tid }: { pid: number; tid: number }): { ts: number; what: string }[] {
  const samples: { ts: number; what: string }[] = [];
  const calls = new Map<number, { name: string; parent?: number }>();
  const whats = new Map<number, string>();
  const whatOf = (node: number): string => {
    let what = whats.get(node);
    if (what === undefined) {
      const names: string[] = [];
      for (let at = calls.get(node); at && names.length < CALL_DEPTH; at = calls.get(at.parent ?? 0)) {
        if (at.name && at.name !== '(root)') names.unshift(at.name);
      }
      whats.set(node, (what = names.join(' > ')));
    }
    return what;
  };
  // Find the profile of the main thread, because workers have their own profiles.
  const profile = events.find((event) => event.name === 'Profile' && event.pid === pid && event.tid === tid);
  let ts = profile?.args.data?.startTime ?? 0;
  for (const { name, args, id, pid: of } of events) {
    if (name !== 'ProfileChunk' || of !== pid || id !== profile?.id) continue;
    const { cpuProfile, timeDeltas = [] } = args.data!;
    for (const { id, parent, callFrame } of cpuProfile?.nodes ?? []) {
      calls.set(id, { name: callFrame.functionName, parent });
    }
    for (const [i, node] of (cpuProfile?.samples ?? []).entries()) {
      ts += timeDeltas[i];
      const what = whatOf(node);
      if (what !== '(idle)') samples.push({ ts, what });
    }
  }
  return samples.sort((a, b) => a.ts - b.ts);
}

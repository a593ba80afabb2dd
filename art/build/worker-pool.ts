/** Threads that draw pictures, encode pages and shrink them: all cores are at work, and this one is free. */
import { availableParallelism } from 'node:os';
import { Worker } from 'node:worker_threads';
import type { ResvgRenderOptions } from '@resvg/resvg-js';
import type { Trimmed } from './render';

/** Each writes what it has made to the file `to`. */
interface Jobs {
  picture: { to: string; svg: string; font: ResvgRenderOptions['font']; isWhole: boolean };
  page: { to: string; width: number; height: number; places: { from: string; x: number; y: number; cut: Trimmed }[] };
  coarse: { to: string; page: Uint8Array; scale: number };
}

interface PoolWorker {
  thread: Worker;
  /** What lies before him. */
  load: number;
  jobs: Map<number, { weight: number; done: (data: Uint8Array) => void; fail: (error: Error) => void }>;
}

const MAX_WORKERS = availableParallelism();
const workers: PoolWorker[] = [];
let lastId = 0;

function startWorker(): PoolWorker {
  const thread = new Worker(new URL('./worker.mjs', import.meta.url), { execArgv: [] });
  const painter: PoolWorker = { thread, load: 0, jobs: new Map() };
  thread.on('message', ({ id, data, error }: { id: number; data: Uint8Array; error?: string }) => {
    const job = painter.jobs.get(id)!;
    painter.jobs.delete(id);
    painter.load -= job.weight;
    if (!painter.jobs.size) thread.unref();
    if (error === undefined) job.done(data);
    else job.fail(new Error(error));
  });
  thread.on('error', (error) => {
    workers.splice(workers.indexOf(painter), 1);
    for (const job of painter.jobs.values()) job.fail(error as Error);
  });
  workers.push(painter);
  return painter;
}

/** Gives the job to whoever has least to do. `weight` says how long it takes, compared with others of its kind. */
export function runJob<Kind extends keyof Jobs>(kind: Kind, what: Jobs[Kind], weight: number): Promise<Buffer> {
  const idle = workers.find(({ jobs }) => !jobs.size);
  const painter =
    idle ??
    (workers.length < MAX_WORKERS ? startWorker() : workers.reduce((min, one) => (one.load < min.load ? one : min)));
  return new Promise((done, fail) => {
    const id = ++lastId;
    painter.load += weight;
    painter.jobs.set(id, {
      weight,
      done: ({ buffer, byteOffset, length }) => done(Buffer.from(buffer, byteOffset, length)),
      fail,
    });
    painter.thread.ref();
    painter.thread.postMessage({ id, kind, what });
  });
}

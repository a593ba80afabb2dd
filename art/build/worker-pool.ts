/** A pool of worker threads that render pictures, encode atlas pages and scale them down. */
import { availableParallelism } from 'node:os';
import { Worker } from 'node:worker_threads';
import type { ResvgRenderOptions } from '@resvg/resvg-js';
import type { TrimmedPicture } from './render';

/** The input of each kind of job. Every job writes its result to the file `to`. */
interface Jobs {
  /**
   * Renders an SVG and trims its transparent margin. Sliced pictures keep the margin, because their slices are measured
   * from the outer edges.
   */
  picture: { to: string; svg: string; font: ResvgRenderOptions['font']; keepsEmptyMargin: boolean };
  page: {
    to: string;
    width: number;
    height: number;
    pictures: { from: string; x: number; y: number; trimmed: TrimmedPicture }[];
  };
  lowRes: { to: string; page: Uint8Array; scale: number };
}

interface PoolWorker {
  thread: Worker;
  /** Total weight of the worker's unfinished jobs. */
  load: number;
  jobs: Map<number, { weight: number; done: (data: Uint8Array) => void; fail: (error: Error) => void }>;
}

const MAX_WORKERS = availableParallelism();
const workers: PoolWorker[] = [];
export const jobCounts = { begun: 0, done: 0 };

function startWorker(): PoolWorker {
  const thread = new Worker(new URL('./worker.mjs', import.meta.url), { execArgv: [] });
  const worker: PoolWorker = { thread, load: 0, jobs: new Map() };
  thread.on('message', ({ id, data, error }: { id: number; data: Uint8Array; error?: string }) => {
    const job = worker.jobs.get(id)!;
    worker.jobs.delete(id);
    worker.load -= job.weight;
    jobCounts.done++;
    if (!worker.jobs.size) thread.unref();
    if (error === undefined) job.done(data);
    else job.fail(new Error(error));
  });
  thread.on('error', (error) => {
    workers.splice(workers.indexOf(worker), 1);
    for (const job of worker.jobs.values()) job.fail(error as Error);
  });
  workers.push(worker);
  return worker;
}

/** Runs a job on the least busy worker. `weight` is the cost of the job relative to other jobs of the same kind. */
export function runJob<Kind extends keyof Jobs>(kind: Kind, input: Jobs[Kind], weight: number): Promise<Buffer> {
  const idle = workers.find(({ jobs }) => !jobs.size);
  const worker =
    idle ??
    (workers.length < MAX_WORKERS ? startWorker() : workers.reduce((min, one) => (one.load < min.load ? one : min)));
  return new Promise((done, fail) => {
    const id = ++jobCounts.begun;
    worker.load += weight;
    worker.jobs.set(id, {
      weight,
      done: ({ buffer, byteOffset, length }) => done(Buffer.from(buffer, byteOffset, length)),
      fail,
    });
    worker.thread.ref();
    worker.thread.postMessage({ id, kind, input });
  });
}

import { jobCounts } from './worker-pool';

const INTERVAL = 2000;

/** Reports progress if rendering takes longer than two seconds. Returns a function that stops the reports. */
export function showProgress(): () => void {
  const { stdout } = process;
  let isShown = false;
  const show = (): void => {
    const { begun, done } = jobCounts;
    if (done === begun) return;
    if (stdout.isTTY) stdout.write(`\rDrawing pictures: ${done} of ${begun}`);
    else if (!isShown) console.log('Drawing pictures. The first time, this takes a few minutes.');
    isShown = true;
  };
  const timer = setInterval(show, INTERVAL);
  return () => {
    clearInterval(timer);
    if (isShown && stdout.isTTY) stdout.write('\n');
  };
}

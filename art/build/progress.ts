import { jobCounts } from './worker-pool';

const INTERVAL = 2000;

/** Shows the rendering progress if it takes longer than two seconds. Returns a function that stops the display. */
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

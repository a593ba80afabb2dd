import { existsSync, readFileSync } from 'node:fs';
import { LAST_BUILD, sourceHash } from '../art/build/source-hash';

/**
 * Prints a warning before and after the tests if the built tables and pictures that the tests use are older than their
 * sources.
 */
export default function setup(): () => void {
  const last = existsSync(LAST_BUILD) ? (JSON.parse(readFileSync(LAST_BUILD, 'utf8')) as { stamp: string }).stamp : '';
  const isFresh = last === sourceHash();
  const warn = (): void => {
    if (!isFresh)
      console.warn(
        '\nThe tests use built tables and pictures that are older than their sources. To rebuild them: npm run assets\n',
      );
  };
  warn();
  return warn;
}

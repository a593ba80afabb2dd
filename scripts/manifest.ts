/**
 * `npm run manifest -- 1.0.1 https://update.example.com/camp/`: creates the manifest of an update from the built game
 * in dist/. The arguments are the version and the URL of the update.
 */
import { existsSync } from 'node:fs';
import type { Manifest } from '../src/hotupdate/HotUpdate';
import { describeUpdate, writeManifest } from './lib/manifest';

const [version = '', url = ''] = process.argv.slice(2);
if (!/^\d+(\.\d+)*$/.test(version) || !/^https?:\/\/.+\/$/.test(url)) {
  console.error(
    'usage: npm run manifest -- VERSION URL, for example: npm run manifest -- 1.0.1 https://update.example.com/camp/',
  );
  process.exit(1);
}
if (!existsSync('dist/index.html')) {
  console.error('The game is not built yet: run "npm run build".');
  process.exit(1);
}

/** Returns the manifest that is currently published at the URL, or null if there is none. */
async function published(): Promise<Manifest | null> {
  const response = await fetch(`${url}project.manifest`, { cache: 'no-store' });
  if (response.ok) return (await response.json()) as Manifest;
  if (response.status === 404) return null;
  throw new Error(`status ${response.status}`);
}

const next = writeManifest('dist', version, url);
try {
  for (const line of describeUpdate(next, await published())) console.log(line);
} catch (error) {
  const why = error instanceof Error ? (error.cause ?? error.message) : error;
  console.log(
    `Version ${version}. WARNING: the current version at ${url} is unknown (${why}). The new version must be higher.`,
  );
}
console.log(`Upload all of dist/ to ${url}, version.manifest last.`);

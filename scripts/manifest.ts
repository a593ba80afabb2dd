/** `npm run manifest -- 1.0.1 https://update.example.com/camp/`: what the built game in dist/ offers as an update. */
import { existsSync } from 'node:fs';
import { writeManifest } from './lib/manifest';

const [version = '', url = ''] = process.argv.slice(2);
if (!/^\d+(\.\d+)*$/.test(version) || !/^https?:\/\/.+\/$/.test(url)) {
  console.error(
    'A version and the folder of the update server: npm run manifest -- 1.0.1 https://update.example.com/camp/',
  );
  process.exit(1);
}
if (!existsSync('dist/index.html')) {
  console.error('The game is not built yet: run "npm run assets" and "npm run build".');
  process.exit(1);
}
const { assets } = writeManifest('dist', version, url);
const bytes = Object.values(assets).reduce((sum, { size = 0 }) => sum + size, 0);
console.log(`version ${version}: ${Object.keys(assets).length} files, ${(bytes / 1e6).toFixed(1)} MB
Upload all of dist/ to ${url}, version.manifest last.`);

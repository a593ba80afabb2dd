import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { filesOf } from '../../src/engine/bundle-index';
import { compareVersions, type Manifest } from '../../src/hotupdate/HotUpdate';

/**
 * Writes the manifest for the update server, which lists the tables, pictures and sounds of a built game. `url` is the
 * folder to which the build is uploaded. Code and fonts aren't listed, because they load with the page.
 */
export function writeManifest(build: string, version: string, url: string): Manifest {
  const assets: Manifest['assets'] = {};
  const bundles = readdirSync(join(build, 'assets')).filter((name) =>
    existsSync(join(build, 'assets', name, 'index.json')),
  );
  for (const bundle of bundles) {
    const read = (file: string): Buffer => readFileSync(join(build, 'assets', bundle, file));
    // Only list the files of this build, because the folder may also contain files of earlier builds.
    for (const file of ['index.json', ...filesOf(bundle, JSON.parse(read('index.json').toString())).sort()]) {
      const bytes = read(file);
      assets[`${bundle}/${file}`] = { md5: createHash('md5').update(bytes).digest('hex'), size: bytes.length };
    }
  }
  const page = readFileSync(join(build, 'index.html'), 'utf8');
  const manifest: Manifest = {
    version,
    // The names of all code files contain their hashes, so a hash of the names identifies the code.
    code: createHash('md5')
      .update(String(page.match(/assets\/[\w.-]+\.js/g)))
      .digest('hex'),
    packageUrl: `${url}assets/`,
    remoteManifestUrl: `${url}project.manifest`,
    remoteVersionUrl: `${url}version.manifest`,
    assets,
  };
  writeFileSync(join(build, 'project.manifest'), JSON.stringify(manifest));
  writeFileSync(join(build, 'version.manifest'), JSON.stringify({ version }));
  return manifest;
}

const inMegabytes = (bytes: number): string => `${(bytes / 1e6).toFixed(1)} MB`;

/** Summarizes for the operator what an update changes for players. `before` is null for the first version. */
export function describeUpdate(next: Manifest, before: Manifest | null): string[] {
  const files = Object.entries(next.assets);
  const all = `${files.length} files, ${inMegabytes(files.reduce((sum, [, { size = 0 }]) => sum + size, 0))}`;
  if (!before) return [`Version ${next.version}, the first one at this address: ${all}.`];
  const changed = files.filter(([path, { md5 }]) => before.assets[path]?.md5 !== md5);
  const bytes = changed.reduce((sum, [, { size = 0 }]) => sum + size, 0);
  const lines = [
    `Update from ${before.version} to ${next.version}. New or changed files: ${changed.length} (${inMegabytes(bytes)}).`,
  ];
  if (compareVersions(before.version, next.version) >= 0) {
    lines.push(
      `WARNING: ${next.version} isn't higher than ${before.version}. Players who have that version won't get this update.`,
    );
  }
  if (next.code !== before.code) {
    lines.push(
      'WARNING: the code has changed. Only players with the new page will get this update. Players with the old page',
      'keep their current version. To keep updating them, upload the new page to a different address.',
    );
  }
  return lines;
}

import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Manifest } from '../../src/hotupdate/HotUpdate';

/**
 * Describes the tables, pictures and sounds of a built game, for its update server: `url` is the folder to which the
 * build is uploaded. Code and font aren't part of it, they come with the page.
 */
export function writeManifest(build: string, version: string, url: string): Manifest {
  const assets: Manifest['assets'] = {};
  const bundles = readdirSync(join(build, 'assets')).filter((name) =>
    existsSync(join(build, 'assets', name, 'index.json')),
  );
  for (const bundle of bundles) {
    for (const file of readdirSync(join(build, 'assets', bundle)).sort()) {
      if (/\.(br|gz)$/.test(file)) continue;
      const bytes = readFileSync(join(build, 'assets', bundle, file));
      assets[`${bundle}/${file}`] = { md5: createHash('md5').update(bytes).digest('hex'), size: bytes.length };
    }
  }
  const manifest: Manifest = {
    version,
    packageUrl: `${url}assets/`,
    remoteManifestUrl: `${url}project.manifest`,
    remoteVersionUrl: `${url}version.manifest`,
    assets,
  };
  writeFileSync(join(build, 'project.manifest'), JSON.stringify(manifest));
  writeFileSync(join(build, 'version.manifest'), JSON.stringify({ version }));
  return manifest;
}

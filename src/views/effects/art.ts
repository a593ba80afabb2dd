import { assets, warm, type AssetKinds } from '../../engine';

/** What flies, flashes and bursts in every fight. The rest is here since the start. */
const ART = [
  ['async', 'frame', 'img/bullet'],
  ['async', 'skeleton', 'spine/bulletType'],
  ['async', 'skeleton', 'spine/specialBullet'],
  ['resRemote', 'skeleton', 'spine/bulletEffect'],
] as const;

/** Fetches the art of shots and effects. A curtain asks in every frame: true when a fight can begin without a gap. */
export function isFightArtHere(): boolean {
  let all = true;
  for (const [bundle, kind, folder] of ART) {
    let here: AssetKinds[typeof kind][] | null = null;
    assets.bundle(bundle)?.loadFolder(kind, folder, (_, found) => (here = found));
    if (!here || !warm(...(here as AssetKinds[typeof kind][]))) all = false;
  }
  return all;
}

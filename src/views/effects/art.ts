import { assets, instantiate, Label, preloadTextures, prerenderTexts, type AssetKinds, type Node } from '../../engine';
import { pre_damageTip } from './pre_damageTip';

/** What is held, flies, flashes and bursts in every fight. */
const FIGHT_ART = [
  ['async', 'skeleton', 'spine/role'],
  ['async', 'skeleton', 'spine/effect'],
  ['async', 'frame', 'img/bullet'],
  ['async', 'skeleton', 'spine/bulletType'],
  ['async', 'skeleton', 'spine/specialBullet'],
  ['resRemote', 'skeleton', 'spine/bulletEffect'],
] as const;

/** What a hit writes, at its two sizes. Each letter costs time once. */
const NUMBER_CHARACTERS = '0123456789暴击Miss';
const TEXT_SCALES = [0.6, 1, 2];
const LETTERS_PER_FRAME = 8;
let numbers: Node[] | null = null;

function areNumbersLoaded(): boolean {
  numbers ??= TEXT_SCALES.map((scale) => {
    const tip = instantiate({ ...pre_damageTip.prefab, scale });
    for (const line of tip.children) line.getComponent(Label)!.text = NUMBER_CHARACTERS;
    return tip;
  });
  return numbers.every((tip) => prerenderTexts(tip, LETTERS_PER_FRAME) > 0);
}

/** Fetches the art of shots and effects. A curtain asks again and again: true when a fight can begin without a gap. */
export function isFightArtLoaded(): boolean {
  let all = areNumbersLoaded();
  for (const [bundle, kind, folder] of FIGHT_ART) {
    let loaded: AssetKinds[typeof kind][] | null = null;
    assets.bundle(bundle)?.loadFolder(kind, folder, (_, found) => (loaded = found));
    if (!loaded || !preloadTextures(...(loaded as AssetKinds[typeof kind][]))) all = false;
  }
  return all;
}

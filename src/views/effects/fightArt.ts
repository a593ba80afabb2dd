import { assets, instantiate, Label, preloadTextures, prerenderTexts, type AssetKinds, type Node } from '../../engine';
import { pre_getTip } from '../rewards/pre_getTip';
import { pre_damageTip } from './pre_damageTip';

/** Pictures and skeletons that all fights need: weapons, shots and effects. */
const FIGHT_ART = [
  ['async', 'skeleton', 'spine/role'],
  ['async', 'skeleton', 'spine/effect'],
  ['async', 'frame', 'img/bullet'],
  ['async', 'skeleton', 'spine/bulletType'],
  ['async', 'skeleton', 'spine/specialBullet'],
  ['resRemote', 'skeleton', 'spine/bulletEffect'],
] as const;

/**
 * Glyphs of ordinary damage numbers. They are prerendered in several sizes, because drawing a glyph for the first time
 * is slow.
 */
const NUMBER_CHARACTERS = '-0123456789暴击Miss';
/** Glyphs of the texts for the most common loot, in the street and in the camp. */
const LOOT_CHARACTERS = '金钱材料食物子弹剪纸0123456789K';
const TEXT_SCALES = [0.5, 1, 2];
const LETTERS_PER_FRAME = 8;
let tips: Node[] | null = null;

function createTips(): Node[] {
  const numbers = TEXT_SCALES.map((scale) => {
    const tip = instantiate({ ...pre_damageTip.prefab, scale });
    for (const line of tip.children) line.getComponent(Label)!.text = NUMBER_CHARACTERS;
    return tip;
  });
  const loot = [false, true].map((isInCamp) => {
    const tip = instantiate(pre_getTip.prefab, pre_getTip);
    tip.getComponent(pre_getTip)!.show(0, LOOT_CHARACTERS, isInCamp);
    return tip;
  });
  return [...numbers, ...loot];
}

function preloadLetters(): boolean {
  tips ??= createTips();
  return tips.every((tip) => prerenderTexts(tip, LETTERS_PER_FRAME));
}

/**
 * Loads the art for fights step by step. Call it repeatedly until it returns true, so that fights start without delay.
 */
export function preloadFightArt(): boolean {
  let isReady = preloadLetters();
  for (const [bundle, kind, folder] of FIGHT_ART) {
    let loaded: AssetKinds[typeof kind][] | null = null;
    assets.bundle(bundle)?.loadFolder(kind, folder, (_, found) => (loaded = found));
    if (!loaded || !preloadTextures(...(loaded as AssetKinds[typeof kind][]))) isReady = false;
  }
  return isReady;
}

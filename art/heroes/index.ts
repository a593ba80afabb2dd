/** Pictures and skeletons of heroes, their skins and their pets. */
import { CAST } from '../../content/heroes/cast';
import { entryOf } from '../../content/table';
import type { Picture, SkeletonSource } from '../source';
import { meleeWeaponSkeleton } from './melee-weapon-skeleton';
import { familiars } from './familiars';
import { heroFigure } from './figure';
import { headPictures, atlasPicture } from './heads';
import { gunHandPictures } from './gun-hand-pictures';
import { HEROES, type HeroLook } from './looks';
import { petHeads, pets } from './pets';
import { profilePictures } from './profile';
import { skillPictures } from './skill-pictures';
import { SKIN_LOOKS } from './skins';

/**
 * The cast decides which heroes exist, and a look without a cast member isn't drawn.
 * Object.entries returns keys as strings, so they are turned into numbers.
 */
const heroes = Object.entries(CAST).map(([id, { name }]): [number, HeroLook] => [
  +id,
  entryOf(HEROES, +id, name, 'art/heroes/looks.ts'),
]);
const skins = Object.entries(SKIN_LOOKS).map(([id, look]): [number, HeroLook] => [+id, look]);
/**
 * For hands, profiles and skeletons a skin counts as a hero with its own id.
 */
const everybody = [...heroes, ...skins];

/**
 * Heads are the exception: heroes and skins are passed separately, because just the heroes have a
 * quality and a shard.
 */
export const pictures: Picture[] = [
  ...headPictures(
    heroes.map(([id, look]) => [id, look, CAST[id].quality]),
    skins,
  ),
  ...petHeads.map(([id, draw]) => atlasPicture(`ui_pet/petHead_${id}`, 100, 100, draw)),
  ...gunHandPictures(everybody),
  ...skillPictures,
  ...profilePictures(everybody, petHeads),
];

/**
 * Skins get complete skeletons of their own here, instead of sharing the skeleton of their hero.
 */
export const skeletons: SkeletonSource[] = [
  ...everybody.map(([id, look]) => heroFigure(id, look)),
  ...familiars,
  ...pets,
  meleeWeaponSkeleton,
];

/*
 * Merges the enumeration groups of six modules into one object and derives union types from it, so
 * a value added to a group also widens that group's type. The spreads are shallow: if two modules
 * used the same group name, the later one would silently replace the earlier.
 */
import type { ChallengeNumber, CHALLENGES } from './challenges';
import { battle } from './enums/battle';
import { flow } from './enums/flow';
import { items } from './enums/items';
import { screens } from './enums/screens';
import { tasks } from './enums/tasks';
import { texts } from './enums/texts';

/** All enumerations of the game, available as `gd.enums`. */
export const enums = { ...flow, ...texts, ...battle, ...items, ...screens, ...tasks } as const;

export type { LinkTarget } from './enums/tasks';

/**
 * Literal values survive here only where a group's own module declares them `as const`, because
 * the one above doesn't reach into spread objects.
 */
export type GEnums = typeof enums;

/** The possible values of an enumeration. For example, `EnumValue<'mapType'>` is 0 | 1 | 2 | 3 | 4. */
export type EnumValue<Group extends keyof GEnums> = GEnums[Group][keyof GEnums[Group]];

export type GameProcess = EnumValue<'gameProcess'>;
export type GuideStep = EnumValue<'guide'>;
export type ResponseGuideStep = EnumValue<'responseGuide'>;
export type AudioType = EnumValue<'audioType'>;
export type EffectType = EnumValue<'effectType'>;
/**
 * Also accepts each `mode` in `CHALLENGES`, even one without an entry in `gameMode`.
 */
export type GameMode = EnumValue<'gameMode'> | (typeof CHALLENGES)[ChallengeNumber]['mode'];
export type WeatherType = EnumValue<'gameWeatherType'>;
export type MapType = EnumValue<'mapType'>;
export type Dir = EnumValue<'dir'>;
export type HurtFromId = EnumValue<'hurtFromId'>;
export type HurtType = EnumValue<'hurtType'>;
export type NumTipType = EnumValue<'numTipType'>;
export type EquipType = EnumValue<'equipType'>;
export type TopValueType = EnumValue<'topValueType'>;
export type UiWindowType = EnumValue<'uiWindowType'>;

export {
  GUN_BLACK_HOLE_DIVISOR,
  HERO_SKILLS,
  heroSkillOf,
  MINION_CHANCE,
  autoCastSkills,
  STORM_CHANCE_DIVISOR,
  type FighterKind,
  type HeroSkill,
  type HeroSkillName,
} from './heroSkills';
export { weaponFamily, SHOTGUN_PELLETS, WEAPON_FAMILY_NAMES } from './weaponFamilies';
export { ZOMBIE_ABILITIES, zombieAbility, type ZombieAbility, type ZombieAbilityName } from './zombieAbilities';
export { CHALLENGE_NUMBERS, CHALLENGES, type ChallengeNumber } from './challenges';
export { defines, type BusEventName, type GDef } from './defines';
export * from './enums';
export { otherRow } from './otherRows';
export { toRecord, rowsById } from './records';
export {
  ROTATING_EVENTS,
  DRAW_EVENT_IDS,
  DRAW_EVENTS,
  TASK_EVENT_NAMES,
  EVENT_SWITCHES,
  eventSwitchesOf,
  type DrawEventConfig,
  type DrawEventId,
} from './drawEvents';
export { GATED_FEATURES, type GatedFeature } from './gatedFeatures';
export { ITEMS, STACKABLE_ITEMS, type ItemName, type ItemInfo } from './items';
export { modeGroups } from './modeGroups';
export { pointsPerSecondLeft } from './scoreLadder';
export { applySettings, settings, type WeChatSettings, type Settings } from './settings';
export type { ScreenWithoutArgs, Screens, ShowArgs, UiName } from './uis';

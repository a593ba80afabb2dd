export { defines, type EventName, type GDef, type UiName } from './defines';
export * from './enums';
export { modes } from './modes';
export { applySettings, settings, type MiniGame, type Settings } from './settings';

export { defines, type EventName, type GDef } from './defines';
export * from './enums';
export { modes } from './modes';
export { applySettings, settings, type MiniGame, type Settings } from './settings';
export type { PlainScreen, ScreenName, Screens, ScreenToCome, ShownBy, UiName } from './uis';

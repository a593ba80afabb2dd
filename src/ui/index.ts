export * from './basics';
export * from './cells';
export * from './controls';
export { Edges } from './edges';
export * from './frames';
export * from './lists';
export { picturePath, type Glyph, type PictureName, type Sign, type Stat, type Tone, type UiPicture } from './pictures';
export { COLOR, FILL, HEADER, HUD, QUALITY_COLOR, TEXT, type TextStyle } from './theme';

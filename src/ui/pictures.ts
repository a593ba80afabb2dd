import type { DrawEventId } from '../configs';

/** Shapes in one colour, drawn white: tint them with `color`. `arrow` points right. */
export const ICONS = [
  'arrow',
  'bolt',
  'clock',
  'cross',
  'crown',
  'arrowDown',
  'fast',
  'film',
  'flag',
  'gear',
  'hand',
  'heart',
  'help',
  'info',
  'lock',
  'minus',
  'mute',
  'pause',
  'pen',
  'person',
  'play',
  'plus',
  'refresh',
  'search',
  'skull',
  'sound',
  'star',
  'swap',
  'sword',
  'target',
  'tick',
  'trash',
  'trophy',
  'unlock',
] as const;
export type Icon = (typeof ICONS)[number];

/** Coloured icons, 72 wide: what a button or an entry leads to. */
export const COLOR_ICONS = [
  'bag',
  'box',
  'calendar',
  'camp',
  'cards',
  'cart',
  'celebrate',
  'chat',
  'crystal',
  'day',
  'deal',
  'dice',
  'discount',
  'fund',
  'gift',
  'heroes',
  'lab',
  'mail',
  'map',
  'medal',
  'month',
  'night',
  'pass',
  'pet',
  'pot',
  'radio',
  'refine',
  'settings',
  'snake',
  'swords',
  'tasks',
  'tent',
  'tools',
  'video',
  'wheel',
  'zombie',
] as const;
/** Draw events have icons of their own. */
export type ColorIcon = (typeof COLOR_ICONS)[number] | DrawEventId;

/** Icons of a unit's stats, 40 wide. */
export type StatIcon =
  'stat_melee' | 'stat_gun' | 'stat_def' | 'stat_hp' | 'stat_crit' | 'stat_critHurt' | 'stat_dodge';

/** What can be pressed, by rank. */
export type ButtonTone = 'amber' | 'green' | 'blue' | 'cream' | 'red';
/**
 * What a button is painted as. Two tell a state, and are no buttons: `on` that the thing is in use or owned already
 * (使用中, 已购买), `grey` that it is done with or out of reach.
 */
export type Tone = ButtonTone | 'on' | 'grey';

/** Pieces of panels, buttons and bars, and what lies on cells. */
export type UiPiece =
  | `button_${Tone}`
  | `small_${Tone}`
  | `${'button' | 'small'}_flat_${ButtonTone}`
  | `chest_${1 | 2 | 3}`
  | `chest_${1 | 2 | 3}_open`
  | 'panel'
  | 'panel_plain'
  | 'card'
  | 'well'
  | 'dark'
  | 'fade'
  | 'motif'
  | 'header'
  | 'footer'
  | 'band'
  | 'caption'
  | 'ribbon'
  | 'tail'
  | 'rays'
  | 'line'
  | 'discount_badge'
  | 'close'
  | 'round'
  | 'more'
  | 'nav_on'
  | 'nav_off'
  | 'tab_on'
  | 'tab_off'
  | 'track'
  | 'fill'
  | 'thin_track'
  | 'thin_fill'
  | 'glint'
  | 'tick_box'
  | 'dot'
  | 'select'
  | 'covered'
  | 'locked'
  | 'star_gold'
  | 'star_red'
  | 'star_off'
  | 'stick'
  | 'stick_knob'
  | 'empty';

/** All pictures of the UI kit. They lie in img/ui. */
export type UiPicture = Icon | ColorIcon | StatIcon | UiPiece;

/** A picture of the kit by its short name, any other by its path. */
export type PictureName = UiPicture | `img/${string}`;

export const picturePath = (name: PictureName): string => (name.includes('/') ? name : `img/ui/ui_${name}`);

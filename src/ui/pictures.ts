import type { DrawEventId } from '../configs';

/** White icons, which can be tinted with `color`. `arrow` points to the right. */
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

/** Coloured icons for buttons that lead to another screen, 72 units wide. */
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
/** Draw events have their own icons. */
export type ColorIcon = (typeof COLOR_ICONS)[number] | DrawEventId;

/** Icons for the stats of a unit, 40 units wide. */
export type StatIcon =
  'stat_melee' | 'stat_gun' | 'stat_def' | 'stat_hp' | 'stat_crit' | 'stat_critHurt' | 'stat_dodge';

/** Colours of buttons for actions, as opposed to states. Red is for destroying or giving up something. */
export type ButtonTone = 'amber' | 'green' | 'blue' | 'cream' | 'red';
/**
 * All colours of buttons. Two of them show a state: `on` means in use or already owned (使用中, 已购买), and `grey` means
 * finished or unavailable.
 */
export type Tone = ButtonTone | 'on' | 'grey';

/** Parts of panels, buttons and bars, and overlays for cells. */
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

/** All pictures of the UI kit, located in img/ui. */
export type UiPicture = Icon | ColorIcon | StatIcon | UiPiece;

/** The short name of a picture in the UI kit, or the path of any other picture. */
export type PictureName = UiPicture | `img/${string}`;

export const picturePath = (name: PictureName): string => (name.includes('/') ? name : `img/ui/ui_${name}`);

/** Icons for buttons, menu entries and stats. */
import { toRecord, DRAW_EVENT_IDS, DRAW_EVENTS } from '../../src/configs';
import type { Icon, ColorIcon, StatIcon } from '../../src/ui/pictures';
import { emoji, iconSetSilhouette, gradient } from '../kit';
import type { Picture } from '../source';
import { rect } from '../shapes';
import { picture } from './shared';

/**
 * Turns three tables into pictures: white glyphs, colour emojis and stat coins. The table keys
 * become the picture names, so renaming a key renames its picture. Glyphs are drawn on a square of
 * this size, and stat coins reuse some of them at a smaller scale. Some table entries depend on
 * code further down, which works only because they are functions or call hoisted functions.
 */
const SIZE = 48;
const WHITE = '#ffffff';

const stroke = (d: string, width = 7): string =>
  `<path d="${d}" fill="none" stroke="${WHITE}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`;
/**
 * The outline adds 2 on every side and rounds the corners, so paths have to stay at least 2 away
 * from the picture's edge.
 */
const solid = (d: string): string =>
  `<path d="${d}" fill="${WHITE}" stroke="${WHITE}" stroke-width="4" stroke-linejoin="round"/>`;
const silhouette = (name: string, inset = 3): string => iconSetSilhouette(name, inset, inset, SIZE - 2 * inset, WHITE);

/**
 * The body is painted after the shackle and starts at y 20, so it hides shackle ends that reach
 * down to 22.
 */
const padlock = (shackle: string): string => stroke(shackle, 5.5) + rect(8, 20, 32, 24, WHITE, 7);

/**
 * The entries must stay functions. The mute and sound glyphs use the speaker constant, which is
 * declared after this table, so reading it while the table is being built would throw an error.
 */
const GLYPHS: Record<Icon, () => string> = {
  arrow: () => stroke('M18 10L32 24L18 38', 8.5),
  bolt: () => solid('M27 5L11 27H22L19 43L37 20H26Z'),
  // The arc ends at 23.9 instead of 24 because SVG leaves out an arc whose start and end are the
  // same point. Z closes the tiny gap.
  clock: () => stroke('M24 6A18 18 0 1 1 23.9 6Z', 5.5) + stroke('M24 14V24L31 29', 5),
  cross: () => stroke('M12 12L36 36M36 12L12 36', 8.5),
  crown: () => solid('M6 14L15 23L24 9L33 23L42 14L38 37H10Z'),
  arrowDown: () => solid('M11 17H37L24 33Z'),
  fast: () => solid('M7 12L22 24L7 36ZM25 12L41 24L25 36Z'),
  film: () => solid('M6 13H31V35H6ZM34 21L43 15V33L34 27Z'),
  flag: () => stroke('M12 6V42', 5.5) + solid('M15 9H38L32 18L38 27H15Z'),
  gear: () => silhouette('cog', 1),
  hand: () => silhouette('hand'),
  heart: () => solid('M24 41C6 29 5 20 7 14.5C10.5 6 20 7 24 14C28 7 37.500 6 41 14.500C43 20 42 29 24 41Z'),
  help: () => stroke('M15.5 17A8.500 8.500 0 1 1 27 24.500Q24 26 24 30', 7) + solid('M24 39.500v.1'),
  info: () => stroke('M24 22V37', 7.5) + `<circle cx="24" cy="11" r="5" fill="${WHITE}"/>`,
  lock: () => padlock('M15 22V15A9 9 0 0 1 33 15V22'),
  minus: () => stroke('M11 24H37', 8.5),
  mute: () => speaker + stroke('M32 18L43 30M43 18L32 30', 5),
  pause: () => rect(11, 8, 10, 32, WHITE, 4) + rect(27, 8, 10, 32, WHITE, 4),
  pen: () =>
    solid('M31 9L39 17L19 37L9 39L11 29Z') +
    `<path d="M27 13L35 21" stroke="#000" stroke-opacity=".35" stroke-width="3"/>`,
  person: () => `<circle cx="24" cy="15" r="9" fill="${WHITE}"/>` + solid('M9 41Q9 28 24 28Q39 28 39 41Z'),
  play: () => solid('M15 9L37 24L15 39Z'),
  plus: () => stroke('M24 10V38M10 24H38', 8.5),
  refresh: () => stroke('M37 19A14.500 14.500 0 1 0 38 28', 6.5) + solid('M41 9V23H27Z'),
  search: () => stroke('M20 8A12 12 0 1 1 19.9 8Z', 6) + stroke('M30 30L40 40', 8),
  // The even-odd rule turns the inner outlines into holes for the eyes and nose, whichever
  // direction they are drawn in. The background shows through them.
  skull: () =>
    `<path fill="${WHITE}" fill-rule="evenodd" d="M24 4C12 4 6 12 6 22C6 28 9 31 13 33V39Q13 43 17 43H31Q35 43 35 39V33C39 31 42 28 42 22C42 12 36 4 24 4ZM16.500 18.500A5 5 0 1 1 16.400 28.500A5 5 0 1 1 16.500 18.500ZM31.500 18.500A5 5 0 1 1 31.400 28.500A5 5 0 1 1 31.500 18.500ZM24 28L27 34H21Z"/>`,
  sound: () => speaker + stroke('M32 17Q37 24 32 31M37.500 11Q46 24 37.500 37', 4.5),
  star: () => solid('M24 6L29.500 17.500L42 19L33 28L35 40.500L24 34.500L13 40.500L15 28L6 19L18.500 17.500Z'),
  swap: () => stroke('M9 17H37L29 9M39 31H11L19 39', 6),
  sword: () => silhouette('broadsword', 1),
  target: () => stroke('M24 6A18 18 0 1 1 23.9 6Z', 5.5) + `<circle cx="24" cy="24" r="8" fill="${WHITE}"/>`,
  tick: () => stroke('M9 25L20 36L39 13', 9),
  trash: () =>
    stroke('M9 13H39M19 8H29', 5.5) +
    solid('M13 20H35L33 41H15Z') +
    `<path d="M20 25V36M28 25V36" stroke="#000" stroke-opacity=".4" stroke-width="3" stroke-linecap="round"/>`,
  trophy: () => silhouette('trophy', 2),
  // Only the left end of the shackle reaches into the body. The right end stops at y 10, well
  // above the body's top at 20, so the lock looks open.
  unlock: () => padlock('M15 22V13A9 9 0 0 1 32 10'),
};
const speaker = solid('M7 19H14L25 10V38L14 29H7Z');

/**
 * The emojis of the draw events come first, so an entry below with the same key would replace the
 * one from the config.
 */
const EMOJIS: Record<ColorIcon, string> = {
  ...toRecord(DRAW_EVENT_IDS, (id) => DRAW_EVENTS[id].emoji),
  bag: 'backpack',
  box: 'package',
  calendar: 'spiral-calendar',
  camp: 'house',
  cards: 'joker',
  cart: 'shopping-cart',
  celebrate: 'party-popper',
  chat: 'speech-balloon',
  crystal: 'crystal-ball',
  day: 'sun',
  deal: 'shopping-bags',
  dice: 'game-die',
  discount: 'label',
  fund: 'money-bag',
  gift: 'wrapped-gift',
  heroes: 'man-police-officer',
  lab: 'microscope',
  mail: 'love-letter',
  map: 'world-map',
  medal: 'sports-medal',
  month: 'credit-card',
  night: 'crescent-moon',
  pass: 'admission-tickets',
  pet: 'dog-face',
  pot: 'amphora',
  radio: 'telephone-receiver',
  refine: 'alembic',
  settings: 'gear',
  snake: 'snake',
  swords: 'crossed-swords',
  tasks: 'clipboard',
  tent: 'circus-tent',
  tools: 'toolbox',
  video: 'clapper-board',
  wheel: 'ferris-wheel',
  zombie: 'man-zombie',
};

/** Stat icons: a white shape on a coloured coin. */
const STATS: Record<StatIcon, [shape: (x: number, y: number, w: number) => string, light: string, dark: string]> = {
  stat_melee: [gameIconAt('broadsword'), '#ff9d6b', '#d8501f'],
  stat_gun: [gameIconAt('pistol-gun'), '#ffcb52', '#d98a12'],
  stat_def: [gameIconAt('shield'), '#7fc2fb', '#2f74c8'],
  stat_hp: [glyphAt('heart'), '#ff8f84', '#d6382c'],
  stat_crit: [glyphAt('target'), '#cf9cff', '#7e3fc9'],
  stat_critHurt: [glyphAt('bolt'), '#ff98c8', '#cc3a80'],
  stat_dodge: [gameIconAt('sprint'), '#7de2d5', '#1f968f'],
};

/**
 * Has to remain a function declaration, like glyphAt below. The stats table above calls both while
 * the module loads, and a constant would not be initialised yet.
 */
function gameIconAt(name: string) {
  return (x: number, y: number, w: number): string => iconSetSilhouette(name, x, y, w, WHITE);
}
function glyphAt(name: Icon) {
  // The nested svg element scales the glyph through its viewBox. At w 24 a glyph drawn on 48 units
  // comes out at half size.
  return (x: number, y: number, w: number): string =>
    `<svg x="${x}" y="${y}" width="${w}" height="${w}" viewBox="0 0 ${SIZE} ${SIZE}">${GLYPHS[name]()}</svg>`;
}

function coin(name: StatIcon): string {
  const [shape, light, dark] = STATS[name];
  const [defs, face] = gradient([light, dark]);
  // The light disc spans 0.5 to 37.5 from top to bottom and the face 2.5 to 37.5, so a light rim
  // shows only towards the top. The darkened disc below reaches 39.5 and forms the lower edge.
  return (
    defs +
    `<circle cx="20" cy="21" r="18.500" fill="${dark}"/><circle cx="20" cy="21" r="18.500" fill="#000" opacity=".28"/>` +
    `<circle cx="20" cy="19" r="18.500" fill="${light}"/><circle cx="20" cy="20" r="17.500" fill="${face}"/>` +
    shape(8, 7.5, 24)
  );
}

export const icons: Picture[] = [
  ...(Object.keys(GLYPHS) as Icon[]).map((name) => picture(name, SIZE, SIZE, GLYPHS[name])),
  ...(Object.keys(EMOJIS) as ColorIcon[]).map((name) => picture(name, 72, 72, () => emoji(EMOJIS[name], 0, 0, 72))),
  ...(Object.keys(STATS) as StatIcon[]).map((name) => picture(name, 40, 40, () => coin(name))),
];

import type { Align, Label } from '../engine';
import type { Tone } from './pictures';

/** Colours by what they are for. */
export const COLOR = {
  /* Letters on cream and on cards. */
  ink: 0x5f4a39,
  strong: 0x3f2d20,
  soft: 0x846b53,
  good: 0x3a8a1c,
  bad: 0xcc3420,
  /* Letters on dark ground. */
  light: 0xffffff,
  pale: 0xdbe5ec,
  gold: 0xffd45a,
  lime: 0xa6ec6a,
  rose: 0xff9a86,
  /* Grounds: of screens, then what cards and wells are tinted with. */
  ground: 0xf0deba,
  card: 0xfffaf0,
  sunny: 0xffe7ad,
  fresh: 0xdff3c4,
  cool: 0xd9ebfa,
  gone: 0xd8ccb8,
  well: 0xf6e5c4,
  slate: 0x4b6273,
  edge: 0x3a2a1e,
  /* Round letters whose own colour is dark. */
  night: 0x140c08,
} as const;

/** What bars are filled with. */
export const FILL = { hp: 0x86dd4a, foe: 0xf4543c, exp: 0xffc13d, calm: 0x5db4f5, shield: 0xb9d4ea } as const;

/** Light and frames by quality, 1 to 7. */
export const QUALITY_COLOR: readonly number[] = [
  0xffffff, 0x738695, 0x72da4c, 0x098ffd, 0xaa43bf, 0xfcd10c, 0xf73d5f, 0x10feff,
];

/** Names in these colours: deep on cream, and bright, with an edge, where it is dark. */
export const NAME_COLOR = {
  light: [0x5f4a39, 0x5d6b78, 0x33791a, 0x0a6cc4, 0x9434ab, 0xa06200, 0xcf2644, 0x05797c],
  dark: [0xffffff, 0xc3ced8, 0x8be868, 0x5db8ff, 0xe09af2, 0xfcd10c, 0xff7a92, 0x10feff],
} as const;

/** What stays free on a tab screen: the game's bar of resources lies above, its tabs below. */
export const HUD = { top: 164, bottom: 136 } as const;
/** Height of a full screen's own header. */
export const HEADER = 132;

export type Look = Partial<
  Pick<
    Label,
    'size' | 'lineHeight' | 'font' | 'bold' | 'outline' | 'outlineColor' | 'shadow' | 'shadowColor' | 'slanted'
  >
> & { color?: number; align?: Align };

const edged = (width: number, outlineColor: number = COLOR.edge): Look => ({ outline: width, outlineColor });

/** All letters of the game. Few sizes: each letter is drawn once for every size in use. */
export const TEXT = {
  /** Over a header. */
  title: { size: 42, color: COLOR.light, shadow: 3, shadowColor: 0x22303a },
  /** On cream and on cards, by weight. */
  heading: { size: 32, color: COLOR.strong },
  body: { size: 26, color: COLOR.ink },
  note: { size: 22, color: COLOR.soft },
  /** Whole paragraphs. */
  read: { size: 26, lineHeight: 40, font: 'text', color: COLOR.ink },
  /** On dark ground. */
  light: { size: 26, color: COLOR.light },
  pale: { size: 22, color: COLOR.pale },
  /** On pictures and on anything else. */
  count: { size: 26, color: COLOR.light, ...edged(3) },
  name: { size: 22, color: COLOR.light, ...edged(3) },
  big: { size: 42, color: COLOR.light, ...edged(4) },
  huge: { size: 64, color: COLOR.gold, ...edged(7) },
  /** Numbers that fly up in battle. */
  hurt: { size: 36, color: COLOR.light, slanted: true, ...edged(5) },
  crit: { size: 42, color: COLOR.gold, slanted: true, ...edged(5) },
  heal: { size: 32, color: COLOR.lime, slanted: true, ...edged(5) },
} as const satisfies Record<string, Look>;
export type TextStyle = keyof typeof TEXT;

/** The edge round a button's letters. */
export const TONE_EDGE: Record<Tone, number> = {
  amber: 0x9a520b,
  green: 0x2a6a13,
  red: 0x922615,
  blue: 0x1d5596,
  grey: 0x5c6674,
};

import type { Align, Label } from '../engine';
import type { Tone } from './pictures';

export const COLOR = {
  /* Text on cream-coloured backgrounds and on cards. */
  ink: 0x5f4a39,
  strong: 0x3f2d20,
  soft: 0x6b5541,
  /** Content that isn't unlocked yet. */
  locked: 0x9c8768,
  good: 0x2a6b10,
  bad: 0xb52a17,
  /* Text on dark backgrounds. */
  light: 0xffffff,
  pale: 0xdbe5ec,
  gold: 0xffd45a,
  lime: 0xa6ec6a,
  rose: 0xff9a86,
  /** Rays of light behind a prize or a hero. */
  rays: 0xffdd78,
  /** A price that the player can't pay. */
  unaffordable: 0xffa08c,
  /* Background of screens, followed by colours for cards and wells. */
  ground: 0xf0deba,
  card: 0xfffaf0,
  sunny: 0xffe7ad,
  fresh: 0xdff3c4,
  cool: 0xd9ebfa,
  muted: 0xe5dbc9,
  well: 0xf6e5c4,
  slate: 0x4b6273,
  /* Outline of text on pictures and on coloured backgrounds. */
  edge: 0x3a2a1e,
  /* Outline of names on dark backgrounds, and the background of a cell's level. */
  night: 0x140c08,
} as const;

/** Colours for the filled part of a bar. */
export const BAR_COLOR = { hp: 0x86dd4a, foe: 0xf4543c, exp: 0xffc13d, calm: 0x5db4f5, shield: 0xb9d4ea } as const;

/** Colours of frames and of the glow around items, by quality from 1 to 7. */
export const QUALITY_COLOR: readonly number[] = [
  0xffffff, 0x738695, 0x72da4c, 0x098ffd, 0xaa43bf, 0xfcd10c, 0xf73d5f, 0x10feff,
];

/**
 * Text colours of names by quality, for light and for dark backgrounds. Names on dark backgrounds also have an outline.
 */
export const NAME_COLOR = {
  onLight: [0x5f4a39, 0x5d6b78, 0x33791a, 0x0a6cc4, 0x9434ab, 0x955900, 0xcf2644, 0x05797c],
  onDark: [0xffffff, 0xc3ced8, 0x8be868, 0x5db8ff, 0xe09af2, 0xfcd10c, 0xff7a92, 0x10feff],
} as const;

/** Heights of the resource bar at the top and the main tabs at the bottom. */
export const HUD = { top: 164, bottom: 136 } as const;
/** Height of a full screen's header. */
export const HEADER = 132;

export type TextStyle = Partial<
  Pick<
    Label,
    'size' | 'lineHeight' | 'font' | 'bold' | 'outline' | 'outlineColor' | 'shadow' | 'shadowColor' | 'italic'
  >
> & { color?: number; align?: Align };

const edged = (width: number): TextStyle => ({ outline: width, outlineColor: COLOR.edge });

/**
 * All text styles of the game. There are only a few sizes, because every glyph must be drawn separately for each size.
 */
export const TEXT = {
  /** Text in a header. */
  title: { size: 42, color: COLOR.light, shadow: 3, shadowColor: 0x22303a },
  /** Text on cream-coloured backgrounds and on cards, from the most to the least prominent. */
  heading: { size: 32, color: COLOR.strong },
  body: { size: 26, color: COLOR.ink },
  note: { size: 22, color: COLOR.soft },
  /** Long texts, which use the device's font. */
  paragraph: { size: 26, lineHeight: 40, font: 'text', color: COLOR.ink },
  /** Text on dark backgrounds. */
  light: { size: 26, color: COLOR.light },
  pale: { size: 22, color: COLOR.pale },
  /** Text on pictures and on coloured backgrounds. */
  outlined: { size: 26, color: COLOR.light, ...edged(3) },
  name: { size: 22, color: COLOR.light, ...edged(3) },
  big: { size: 42, color: COLOR.light, ...edged(4) },
  huge: { size: 64, color: COLOR.gold, ...edged(7) },
  /** Numbers for damage and healing in battle. */
  hurt: { size: 36, color: COLOR.light, italic: true, ...edged(5) },
  crit: { size: 42, color: COLOR.gold, italic: true, ...edged(5) },
  heal: { size: 32, color: COLOR.lime, italic: true, ...edged(5) },
} as const satisfies Record<string, TextStyle>;
export type TextPreset = keyof typeof TEXT;

const onColour = (edge: number): TextStyle => ({
  color: COLOR.light,
  outline: 3,
  outlineColor: edge,
  shadow: 2,
  shadowColor: edge,
});
const onPale = (color: number): TextStyle => ({ color, outline: 0, shadow: 0 });

export const TONE_TEXT: Record<Tone, TextStyle> = {
  amber: onColour(0x9a520b),
  green: onColour(0x2a6a13),
  blue: onColour(0x1d5596),
  red: onColour(0x922615),
  cream: onPale(0x3d5261),
  on: onPale(0x28620f),
  grey: onPale(0x5f5040),
};

/**
 * Button texts by tone, so that a text has the same colour on every screen. Amber is for the most important action,
 * green for upgrades, purchases and rewards, blue for opening other screens and for switching items or teams, and cream
 * for all other actions. `on` and `grey` mark a state.
 */
const BUTTON_TONES: Record<Exclude<Tone, 'red'>, string> = {
  amber:
    '确定 进入营地 外出探索 进入关卡 开始游戏 出发 立即出发 挑战 开始挑战 开始匹配 继续 点击继续 点击开启 返回营地 装备 一键装备 一键合成',
  green:
    '升级 一键升级 升阶 升星 突破 强化 合成 研究 购买 买一个 买十个 兑换 招募 扫荡 扫荡关卡 领取 立即领取 一键领取 治疗 治疗全部 解锁 立即解锁 提前解锁 指派工人',
  blue: '使用 更换 切换 切换方案 阵容切换 出发阵容 挑战阵容 方案 前往 查看 详情 升级详情 词条总览 芯片 道具 获取角色 获取晶块 超值礼包 淬炼加成 道具与卡牌',
  cream: '卸下 一键卸下 一键拆卸 移除 重置 图鉴 角色图鉴 极品 碎片背包 取消 返回 放弃 跳过',
  on: '使用中 已装备 已上阵 已解锁 已拥有 已购买',
  grey: '未拥有 已领取 今日已领取 已兑换 已完成 未完成 未达成 已售罄 已满级',
};
const TONE_BY_TEXT = new Map(
  Object.entries(BUTTON_TONES).flatMap(([tone, words]) => words.split(' ').map((word) => [word, tone as Tone])),
);

/**
 * Returns the tone of a button with this text, or `fallback` if the text isn't in `BUTTON_TONES`. A `fallback` of red
 * takes precedence over the text, for buttons that destroy or give up something.
 */
export const toneOfButtonText = (text: string, fallback: Tone): Tone =>
  fallback === 'red' ? 'red' : (TONE_BY_TEXT.get(text) ?? fallback);

import { component, ProgressBar, Skeleton, Sprite, splitWords, type Label, type Node, type NodeSpec } from '../engine';
import { image, label, node, row, sprite, type LabelOptions, type LayoutProps, type RowOptions } from './basics';
import { redDot } from './controls';
import { picturePath, type PictureName, type StatIcon } from './pictures';
import { COLOR, BAR_COLOR, NAME_COLOR } from './theme';

/** The name of a node, optionally with its initial content. */
export type NamedNode<T> = string | readonly [name: string, first: T];
const nameOf = (part: NamedNode<unknown>): string => (typeof part === 'string' ? part : part[0]);
const firstOf = <T>(part: NamedNode<T>): T | undefined => (typeof part === 'string' ? undefined : part[1]);

/** Default width and height of a cell. */
export const CELL = 116;

/** Maximum number of characters per line in the name below a cell. */
const MAX_LINE_LETTERS = 5;
/**
 * Returns how many characters of a long name go on the first of two lines. The line ends between two words if possible.
 */
function lineBreakOf(name: string, length: number): number {
  const middle = Math.min(MAX_LINE_LETTERS, Math.ceil(length / 2));
  let best = 0;
  let at = 0;
  for (const word of splitWords(name)) {
    at += [...word].length;
    const hasRoom = at <= MAX_LINE_LETTERS && length - at <= MAX_LINE_LETTERS;
    if (hasRoom && Math.abs(at - middle) <= Math.abs(best - middle)) best = at;
  }
  return best || middle;
}

/** Splits a long name into two lines, after its "·" if possible, otherwise preferably between two words. */
function inTwoLines(name: string): string {
  const letters = [...name];
  if (letters.length <= MAX_LINE_LETTERS) return name;
  const dot = letters.indexOf('·') + 1;
  // A "·" is narrow, so it isn't counted.
  const cut = dot > 0 && dot <= MAX_LINE_LETTERS + 1 ? dot : lineBreakOf(name, letters.length);
  return `${letters.slice(0, cut).join('')}\n${letters.slice(cut).join('')}`;
}

/** Shows a name in the colour of its quality. */
export function showName(
  title: Label,
  name: string,
  quality: number,
  background: keyof typeof NAME_COLOR = 'onLight',
): void {
  title.text = name;
  title.node.color = NAME_COLOR[background][quality] ?? NAME_COLOR[background][0];
  title.outline = background === 'onDark' ? 3 : 0;
  title.outlineColor = COLOR.night;
}

/** Like `showName`, but splits a long name into two lines that fit below a cell. */
export const showNameBelow = (
  title: Label,
  name: string,
  quality: number,
  background?: keyof typeof NAME_COLOR,
): void => showName(title, inTwoLines(name), quality, background);

export interface CellOptions extends LayoutProps {
  /** Width and height of the cell, 116 by default. All parts scale with it. */
  size?: number;
  /** Initial quality, which determines the frame's picture. */
  quality?: number;
  /** Name of the frame's node. By default, the cell itself shows the frame. */
  frame?: string;
  icon?: NamedNode<PictureName>;
  /** The amount, in the lower right corner. */
  count?: NamedNode<string | number>;
  /** The level, in the lower left corner. Set it with `showLevel`. */
  level?: string;
  /** The name below the cell, in the colour of its quality. Set it with `showNameBelow`. */
  title?: NamedNode<string>;
  /** The mark on reinforced gear. */
  reinforcedMark?: string;
  /** A grey cover for claimed or unavailable items. */
  mask?: string;
  lock?: string;
  /** A question mark for unknown content. */
  random?: string;
  /** A ring that marks the selected cell. */
  select?: string;
  tick?: string;
  badge?: string;
}

/** Horizontal padding of a level's background. */
const PLATE_PADDING = 6;
const levelPlate = (name: string): NodeSpec =>
  node('n_plate', { active: false }, [
    image('img_plate', 'fill', { anchorX: 0, w: 60, h: 22, color: COLOR.night, opacity: 0.6 * 255 }),
    label(name, '', { style: 'light', size: 17, x: PLATE_PADDING, align: 'left' }),
  ]);

/** Shows an item's level in the corner of its cell, or hides it if the level is 0. */
export function showLevel(text: Label, level: number): void {
  const plate = text.node.parent!;
  plate.active = level > 0;
  text.text = level ? `等级:${level}` : '';
  plate.getChildByName('img_plate')!.width = text.node.width + 2 * PLATE_PADDING;
}

/**
 * An icon in a frame. Most options name the node of a part, so that code can find it. Parts without a name are omitted.
 * Initially, the red dot is inactive, and other marks (reinforcedMark, lock, random, select, tick) have an opacity of
 * 0.
 */
export function cell(name: string, options: CellOptions = {}): NodeSpec {
  const {
    size = CELL,
    quality = 1,
    frame,
    icon,
    count,
    level,
    title,
    reinforcedMark,
    mask,
    lock,
    random,
    select,
    tick,
    badge,
    ...place
  } = options;
  const { children = [], ...rest } = place;
  const scale = size / CELL;
  const parts: NodeSpec[] = [];
  const addPart = (spec: NodeSpec, x = 0, y = 0): void => {
    parts.push({ ...spec, x: x * scale, y: y * scale, scale: scale });
  };
  /* The font size has a minimum, so that the text stays readable in small cells. */
  const addText = (part: NamedNode<string | number>, x: number, y: number, more: LabelOptions): void => {
    const fontSize = Math.max(22, Math.round((more.size ?? 26) * scale));
    parts.push(
      label(nameOf(part), firstOf(part) ?? '', {
        style: 'outlined',
        ...more,
        x: x * scale,
        y: y * scale,
        size: fontSize,
      }),
    );
  };
  const framePicture: PictureName = `img/ui_frame/frame_${quality}`;
  if (frame) addPart(image(frame, framePicture));
  if (icon) addPart(image(nameOf(icon), firstOf(icon) ?? null), 0, 2);
  if (reinforcedMark) addPart(image(reinforcedMark, 'img/ui/img_stub', { opacity: 0 }), 31, -31);
  if (level) addPart(levelPlate(level), -53, -41);
  if (count) addText(count, 50, -39, { align: 'right', w: 102 * scale });
  if (mask) addPart(image(mask, null));
  if (random) addPart(image(random, 'covered', { opacity: 0 }));
  if (lock) addPart(image(lock, 'locked', { opacity: 0 }));
  if (select) addPart(image(select, 'select', { opacity: 0 }));
  if (tick) addPart(image(tick, 'img/ui/img_dagou', { opacity: 0 }), 31, 31);
  if (title) {
    const textStyle = { size: 24, lineHeight: 27, outline: 0, color: NAME_COLOR.onLight[quality] };
    addText(title, 0, -64, { ...textStyle, w: 126, wrap: true });
  }
  if (badge) addPart(redDot({}, badge), 48, 48);
  const own = frame ? [] : [sprite(framePicture)];
  return node(name, { w: size, h: size, ...rest, children }, parts, own);
}

/** A cell for a reward, with all nodes that its component requires. */
export const rewardCell = (name = 'pre_commonGet', options: CellOptions = {}): NodeSpec =>
  cell(name, {
    frame: 'img_bg',
    icon: 'img_icon',
    reinforcedMark: 'img_stub',
    count: 'lbl_num',
    mask: 'img_mask',
    random: 'img_random',
    lock: 'img_lock',
    select: 'img_select',
    title: 'lbl_name',
    badge: 'n_redPoint',
    children: [node('sp_spine', {}, [], [component(Skeleton)])],
    ...options,
  });

/** A price: its icon, the amount owned and the amount required. */
export const cost = (
  name: string,
  {
    have = 'lbl_curNum',
    need = 'lbl_maxNum',
    icon = 'img_item',
    ...place
  }: RowOptions & {
    have?: NamedNode<string | number>;
    need?: NamedNode<string | number>;
    icon?: NamedNode<PictureName>;
  } = {},
): NodeSpec =>
  row(
    name,
    [
      image(nameOf(icon), firstOf(icon) ?? null, { w: 40, h: 40 }),
      row(
        'n_num',
        [
          label(nameOf(have), firstOf(have) ?? '', { style: 'light' }),
          label(nameOf(need), firstOf(need) ?? '', { style: 'light' }),
        ],
        { gap: 0, align: 'left' },
      ),
    ],
    { background: 'dark', gap: 6, pad: 14, h: 48, ...place },
  );

export interface PillOptions extends LayoutProps {
  /** Name of the green plus button at the right end. Without a name, there is no button. */
  plus?: string;
  text?: string | number;
  iconName?: string;
}

/** Shows how much of a resource the player owns. The node is named `n_` plus the name of its text. */
export function pill(textName: string, icon: PictureName, options: PillOptions = {}): NodeSpec {
  const { w = 164, plus, text = '', iconName = 'img', children = [], ...layout } = options;
  const end = plus ? 42 : 14;
  return node(
    `n_${textName}`,
    { w, h: 46, ...layout, children },
    [
      image(iconName, icon, { x: 22 - w / 2, w: 46, h: 46 }),
      label(textName, text, { style: 'light', x: (48 - end) / 2, w: w - 52 - end }),
      ...(plus ? [image(plus, 'more', { x: w / 2 - 22 })] : []),
    ],
    [sprite('dark')],
  );
}

export interface BarOptions extends LayoutProps {
  /** Colour of the filled part, from BAR_COLOR. */
  color?: number;
  progress?: number;
  /** The text in the middle of the bar. */
  label?: NamedNode<string>;
  /** Name of the node for the filled part. */
  fill?: string;
  /**
   * Name of the light at the end of the filled part. Whenever the progress changes, code must set the light's x to the
   * `filledLength` of the ProgressBar.
   */
  glint?: string;
}

/** A bar that shows progress, experience or health. Set its value through its ProgressBar. */
export function bar(name: string, options: BarOptions = {}): NodeSpec {
  const {
    w = 300,
    h = 28,
    color = BAR_COLOR.exp,
    progress = 1,
    label: text,
    fill = 'img_fill',
    glint,
    children = [],
    ...place
  } = options;
  const thin = h <= 16;
  const rim = thin ? 2 : 3;
  const end = glint ? [image(glint, 'glint', { x: progress * (w - 2 * rim) })] : [];
  return node(
    name,
    { w, h, ...place, children },
    [
      node(fill, { w: w - 2 * rim, h: h - 2 * rim, color }, end, [sprite(thin ? 'thin_fill' : 'fill')]),
      ...(text ? [label(nameOf(text), firstOf(text) ?? '', { style: 'name', w: w - 24, y: 1 })] : []),
    ],
    [sprite(thin ? 'thin_track' : 'track'), component(ProgressBar, { progress })],
  );
}

/** A short text on a coloured background that fits its length. */
export const tag = (name: string, text: string, layout: RowOptions = {}): NodeSpec =>
  row(name, [label('lbl', text, { style: 'name' })], {
    background: 'fill',
    color: 0xf0563d,
    h: 36,
    pad: 14,
    ...layout,
  });

/** The remaining time, with a clock icon. */
export const countdown = (textName: string, text = '', layout: RowOptions = {}): NodeSpec =>
  row(
    `n_${textName}`,
    [image('img', 'clock', { w: 28, h: 28, color: COLOR.gold }), label(textName, text, { style: 'light', size: 24 })],
    {
      background: 'dark',
      h: 42,
      pad: 14,
      gap: 8,
      ...layout,
    },
  );

/** The icon, name and value of a stat. The value is the second child. */
export function stat(
  name: string,
  icon: StatIcon,
  title: string,
  layout: LayoutProps & { value?: string | number } = {},
): NodeSpec {
  const { w = 280, value = '', children = [], ...rest } = layout;
  return node(name, { w, h: 40, ...rest, children }, [
    label('lbl', title, { x: 46 - w / 2, align: 'left', w: w * 0.42, size: 24 }),
    label('lbl_num', value, { x: w / 2 - 4, align: 'right', w: w * 0.38, color: COLOR.strong }),
    image('img', icon, { x: 20 - w / 2 }),
  ]);
}

/** A row of stars. Use `showStars` to change how many are visible. */
export const stars = (
  name: string,
  count = 1,
  layout: RowOptions & { star?: string; size?: number } = {},
): NodeSpec => {
  const { star = 'n_star', size = 30, ...rest } = layout;
  const one = image(star, 'star_gold', { w: size, h: size });
  return row(
    name,
    Array.from({ length: count }, () => one),
    { gap: -size * 0.12, h: size, ...rest },
  );
};

/**
 * Shows `count` stars. If the row is too short, only the excess is shown, as red stars. For example, 7 stars in a row
 * of 5 are shown as 2 red ones.
 */
export function showStars({ children }: Node, count: number): void {
  const isUpper = count > children.length;
  const shown = isUpper ? count - children.length : count;
  children.forEach((star, i) => {
    star.active = i < shown;
    star.getComponent(Sprite)!.picture = picturePath(isUpper ? 'star_red' : 'star_gold');
  });
}

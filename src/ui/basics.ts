import { component, Label, Layout, Sprite, type ComponentSpec, type NodeSpec } from '../engine';
import { Edges } from './edges';
import { picturePath, type PictureName } from './pictures';
import { TEXT, type TextStyle, type TextPreset } from './theme';

/** Where a piece lies and how large it is. Everything that a node can be given works too. */
export interface LayoutProps extends Omit<NodeSpec, 'name' | 'width' | 'height' | 'components' | 'children'> {
  w?: number;
  h?: number;
  /** Distance from an edge of the visible screen, in place of x or y. Opposite ones stretch the piece. */
  top?: number;
  bottom?: number;
  left?: number;
  right?: number;
  /** Further components, and nodes that lie on the piece. */
  components?: readonly ComponentSpec[];
  children?: readonly NodeSpec[];
}

/** A plain node, for a group or for code to fill. */
export function node(
  name: string,
  {
    w,
    h,
    top,
    bottom,
    left,
    right,
    components: moreComponents = [],
    children: moreChildren = [],
    ...rest
  }: LayoutProps = {},
  children: readonly NodeSpec[] = [],
  components: readonly ComponentSpec[] = [],
): NodeSpec {
  const edges = Object.entries({ top, bottom, left, right }).filter(([, distance]) => distance !== undefined);
  return {
    name,
    ...(w === undefined ? {} : { width: w }),
    ...(h === undefined ? {} : { height: h }),
    ...rest,
    components: [
      ...components,
      ...moreComponents,
      ...(edges.length ? [component(Edges, Object.fromEntries(edges))] : []),
    ],
    children: [...children, ...moreChildren],
  };
}

/** Fills a node with a picture, whatever the picture's own size. */
export const sprite = (picture: PictureName): ComponentSpec =>
  component(Sprite, { keepsSize: true, picture: picturePath(picture) });

/** A picture: in its own size, or stretched to w x h. */
export const image = (name: string, picture: PictureName | null, layout: LayoutProps = {}): NodeSpec =>
  node(name, layout, [], [component(Sprite, picture ? { picture: picturePath(picture) } : {})]);

export interface LabelOptions extends LayoutProps, TextStyle {
  style?: TextPreset;
  /** Breaks lines to `w` and lets the height follow. */
  wrap?: boolean;
}

const ANCHOR = { left: 0, center: 0.5, right: 1 } as const;

/**
 * A text that begins, ends or has its middle at x, as `align` says. With `w` alone it shrinks when it is longer; with
 * `w` and `h` its lines are broken and it shrinks until all of them fit; with `w` and `wrap` it grows downwards.
 */
export function label(name: string, text: string | number, options: LabelOptions = {}): NodeSpec {
  const { style = 'body', wrap, size, lineHeight, font, bold, outline, outlineColor, ...rest } = options;
  const { shadow, shadowColor, italic, color, align = 'center', ...layout } = rest;
  const own = { size, lineHeight, font, bold, outline, outlineColor, shadow, shadowColor, italic };
  const { color: defaultColor, ...presetStyle }: TextStyle = TEXT[style];
  const overrides = Object.fromEntries(Object.entries(own).filter(([, value]) => value !== undefined));
  const fit = !layout.w ? 'grow' : wrap ? 'wrap' : layout.h ? 'box' : 'shrink';
  return node(
    name,
    { anchorX: ANCHOR[align], ...(wrap ? { anchorY: 1 } : {}), color: color ?? defaultColor, ...layout },
    [],
    [component(Label, { ...presetStyle, ...overrides, align, fit, text: String(text) })],
  );
}

export interface RowOptions extends LayoutProps {
  gap?: number;
  /** Space left and right of the first and the last. */
  pad?: number;
  align?: 'left' | 'center' | 'right';
  /** Lies behind them and is as long as they are. */
  background?: PictureName;
}

/** Pieces side by side, as wide as they happen to be; the whole stands at x as `align` says. */
export function row(name: string, pieces: readonly NodeSpec[], options: RowOptions = {}): NodeSpec {
  const { gap = 8, pad = 0, align = 'center', background, ...layout } = options;
  return node(name, { anchorX: ANCHOR[align], h: 40, ...layout }, pieces, [
    component(Layout, { type: 'row', spacingX: gap, left: pad, right: pad }),
    ...(background ? [sprite(background)] : []),
  ]);
}

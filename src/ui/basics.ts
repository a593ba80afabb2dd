import { component, Label, Layout, Sprite, type ComponentSpec, type NodeSpec } from '../engine';
import { Edges } from './edges';
import { picturePath, type PictureName } from './pictures';
import { TEXT, type TextStyle, type TextPreset } from './theme';

/** Position and size of a piece, and any other property of a node. */
export interface LayoutProps extends Omit<NodeSpec, 'name' | 'width' | 'height' | 'components' | 'children'> {
  w?: number;
  h?: number;
  /** Distances from the edges of the visible screen. They replace x and y. Two opposite distances stretch the piece. */
  top?: number;
  bottom?: number;
  left?: number;
  right?: number;
  /** Components and children that are added to those of the piece. */
  components?: readonly ComponentSpec[];
  children?: readonly NodeSpec[];
}

/** A plain node that groups other nodes, or whose content is added by code. */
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

/** Shows a picture, stretched to the size of its node. */
export const sprite = (picture: PictureName): ComponentSpec =>
  component(Sprite, { keepsSize: true, picture: picturePath(picture) });

/** A picture at its original size, or stretched to w × h. */
export const image = (name: string, picture: PictureName | null, layout: LayoutProps = {}): NodeSpec =>
  node(name, layout, [], [component(Sprite, picture ? { picture: picturePath(picture) } : {})]);

export interface LabelOptions extends LayoutProps, TextStyle {
  style?: TextPreset;
  /** Wraps the text at width `w`, and adjusts the node's height to the number of lines. */
  wrap?: boolean;
}

const ANCHOR = { left: 0, center: 0.5, right: 1 } as const;

/**
 * A text. `align` determines whether it starts at x, ends there or is centred.
 * - With only `w`, the text shrinks to fit.
 * - With `w` and `h`, it wraps, and shrinks until all lines fit.
 * - With `w` and `wrap`, it wraps and grows downwards.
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
  /** Padding at both ends of the row. */
  pad?: number;
  align?: 'left' | 'center' | 'right';
  /** A picture behind the pieces, stretched to the length of the row. */
  background?: PictureName;
}

/**
 * Pieces side by side, each with its own width. `align` determines whether the row starts at x, ends there or is
 * centred.
 */
export function row(name: string, pieces: readonly NodeSpec[], options: RowOptions = {}): NodeSpec {
  const { gap = 8, pad = 0, align = 'center', background, ...layout } = options;
  return node(name, { anchorX: ANCHOR[align], h: 40, ...layout }, pieces, [
    component(Layout, { type: 'row', spacingX: gap, left: pad, right: pad }),
    ...(background ? [sprite(background)] : []),
  ]);
}

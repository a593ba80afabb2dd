import { Blocker, component, Layout, type Node, type NodeSpec } from '../engine';
import { image, label, node, row, sprite, type LayoutProps } from './basics';
import { closeButton, roundButton } from './controls';
import { OpeningAnimation } from './screenTransition';
import { refreshLayout, stack, type LayoutLine } from './stack';
import { COLOR, HEADER, HUD, type TextPreset } from './theme';

const FULL = { left: 0, right: 0, top: 0, bottom: 0 };

/** A dark layer that also prevents touches from reaching the nodes behind it. */
export const dimmer = (name: string, opacity = 95): NodeSpec =>
  node(
    name,
    { ...FULL, w: 720, h: 1280, color: 0x10161c, opacity },
    [],
    [sprite('img/ui/color_default'), component(Blocker)],
  );

export interface PopupOptions {
  name: string;
  w?: number;
  /** Height of the panel. By default, the panel is as high as its children, which are arranged in lines. */
  h?: number;
  gap?: number;
  /** Vertical offset from the centre of the screen. */
  y?: number;
  title?: string;
  titleName?: string;
  /** Name of the close button, or null for none. */
  close?: string | null;
  /** Name of the dark layer behind the panel. It receives touches outside the panel. */
  dimmerName?: string;
}

/* Heights of a panel's parts: the header, the top edge that replaces it if there is no title, and the bottom edge. */
const HEAD = 100;
const RIM = 8;
const FOOT = 24;
/** Space above and below the lines of a panel. */
const MARGIN = 28;
/** Maximum x of a close button, so that it stays on the screen even if the panel is wide. */
const MAX_CLOSE_X = 312;

/**
 * A panel in the middle of the screen. With `h`, children are positioned relative to the centre of the screen. Without
 * it, each entry is a line of the panel, and a nested array is a line with several pieces.
 */
export function popup(options: PopupOptions, children: readonly LayoutLine[]): NodeSpec {
  const {
    name,
    w = 656,
    y = 0,
    gap,
    title,
    titleName = 'lbl_title',
    close = 'btn_close',
    dimmerName = 'n_mask',
  } = options;
  const head = title === undefined ? RIM : HEAD;
  let { h } = options;
  let placed = children as readonly NodeSpec[];
  if (h === undefined) {
    const lines = stack(children, gap, y + (FOOT - head) / 2);
    h = head + FOOT + 2 * MARGIN + lines.height;
    placed = lines.placed;
  }
  const top = y + h / 2;
  const parts = [
    // `layer_uis` also darkens the background of every `layer_…` panel, so the panel's own dark layer is lighter.
    dimmer(dimmerName, name.startsWith('ui_') ? 126 : 50),
    node('n_panel', { w, h, y }, [], [sprite(title === undefined ? 'panel_plain' : 'panel'), component(Blocker)]),
    ...(title === undefined ? [] : [label(titleName, title, { style: 'title', y: top - 53, w: w - 170 })]),
    ...placed,
    ...(close === null ? [] : [closeButton({ x: Math.min(w / 2 - 28, MAX_CLOSE_X), y: top - 26 }, close)]),
  ];
  return node(name, {}, parts, [component(OpeningAnimation, { isPanel: true, fixed: [dimmerName] })]);
}

/**
 * Adjusts a panel to the current height of `content`, a single node with a layout. The panel must have a title and a
 * close button.
 */
export function fitPopup(popup: Node, content: Node): void {
  refreshLayout(content);
  const height = HEAD + FOOT + 2 * MARGIN + content.height;
  const top = height / 2;
  popup.getChildByName('n_panel')!.height = height;
  popup.getChildByName('lbl_title')!.y = top - 53;
  popup.getChildByName('btn_close')!.y = top - 26;
  content.y = (FOOT - HEAD) / 2;
}

const SAND = 0xbf8a4e;

const screenBackground = (name: string): NodeSpec =>
  node(
    name,
    { ...FULL, w: 720, h: 1280, color: COLOR.ground },
    [
      ...Array.from({ length: 15 }, (_, i) =>
        image('img', 'motif', { x: ((i % 3) - 1) * 360, y: (Math.floor(i / 3) - 2) * 360, color: SAND, opacity: 38 }),
      ),
      node('n_fade', { ...FULL, color: SAND, opacity: 90 }, [], [sprite('fade')]),
    ],
    [sprite('img/ui/color_default'), component(Blocker)],
  );

export interface ScreenOptions {
  name: string;
  title?: string;
  titleName?: string;
  /** Name of the back button, or null for none. */
  back?: string | null;
  /**
   * Leaves space for the resource bar above and the main tabs below. The screen then has no title and no back button.
   */
  hud?: boolean;
  /** Name of the background, which receives touches outside all other nodes. */
  background?: string;
}

/**
 * A full screen. Place its content below the header with `top: HEADER + …`. With `hud`, use `HUD.top` and `HUD.bottom`
 * instead.
 */
export function screen(options: ScreenOptions, children: readonly NodeSpec[]): NodeSpec {
  const { name, title = '', titleName = 'lbl_title', back = 'btn_close', hud, background = 'n_bg' } = options;
  const bar = hud ? HUD.top : HEADER;
  const header: NodeSpec[] = [
    node('n_header', { left: 0, right: 0, top: 0, w: 720, h: bar + 12 }, [], [sprite('header')]),
  ];
  if (!hud) {
    header.push(label(titleName, title, { style: 'title', top: 56, h: 56, w: 440 }));
    if (back !== null) header.push(roundButton(back, 'arrow', { left: 16, top: 46, flip: true }));
  }
  const fixed = [background, ...header.map((part) => part.name!)];
  return node(
    name,
    {},
    [screenBackground(background), ...children, ...header],
    [component(OpeningAnimation, { fixed, isTab: hud })],
  );
}

/** The bar at the bottom of a full screen, for its main buttons. */
export const footer = (name: string, h: number, children: readonly NodeSpec[] = []): NodeSpec =>
  node(name, { left: 0, right: 0, bottom: 0, w: 720, h }, children, [sprite('footer'), component(Blocker)]);

interface BoxOptions extends LayoutProps {
  /** Background colour: COLOR.card, sunny, fresh, cool or muted. */
  color?: number;
}

/** A box for a list row, a group or a gift. */
export const card = (name: string, options: BoxOptions, children: readonly NodeSpec[] = []): NodeSpec =>
  node(name, { color: COLOR.card, ...options }, children, [sprite('card')]);

/** A recess in a panel or card, for cells and values. */
export const well = (name: string, options: BoxOptions, children: readonly NodeSpec[] = []): NodeSpec =>
  node(name, { color: COLOR.well, ...options }, children, [sprite('well')]);

/** Dark glass that covers part of the world or of a picture. */
export const glass = (name: string, options: LayoutProps, children: readonly NodeSpec[] = []): NodeSpec =>
  node(name, options, children, [sprite('dark')]);

/** A heading with a line on each side. Its node is named `n_` plus the name of its text. */
export function section(
  name: string,
  text: string,
  layout: LayoutProps & { style?: TextPreset; color?: number } = {},
): NodeSpec {
  const { style = 'heading', color = 0xb5976b, ...rest } = layout;
  return row(
    `n_${name}`,
    [image('img', 'line', { color }), label(name, text, { style }), image('img', 'line', { color, scaleX: -1 })],
    { gap: 14, ...rest },
  );
}

/** A banner that announces a victory, a defeat or an achievement. */
export const ribbon = (name: string, text: string, layout: LayoutProps = {}): NodeSpec => {
  const { w = 420, color = 0xff9f2e, ...rest } = layout;
  return node(
    name,
    { w, h: 84, color, ...rest },
    [label('lbl', text, { style: 'big', w: w - 120, y: 8 })],
    [sprite('ribbon')],
  );
};

/** A short message above all other content. */
export const toast = (name: string, textName: string, layout: LayoutProps = {}): NodeSpec =>
  node(
    name,
    { w: 720, h: 84, ...layout },
    [label(textName, '', { style: 'light', size: 30, w: 600, h: 76 })],
    [sprite('band')],
  );

export interface BubbleOptions extends LayoutProps {
  /** Name of the node for the text. */
  label?: string;
  /** Horizontal position of the tail at the lower edge. */
  tail?: number;
}

/** A speech bubble. (x, y) is the tip of its tail. The bubble grows upwards with its text. */
export function bubble(name: string, text: string, options: BubbleOptions = {}): NodeSpec {
  const { w = 320, label: textName = 'lbl', tail = 0, ...layout } = options;
  const body = node(
    'n_bubble',
    { w, h: 80, x: -tail, y: 14, anchorY: 0, color: COLOR.card },
    [label(textName, text, { w: w - 48, wrap: true, color: COLOR.strong })],
    [sprite('card'), component(Layout, { type: 'column', top: 18, bottom: 24 })],
  );
  return node(name, layout, [body, image('img', 'tail', { y: 9, color: COLOR.card })]);
}

/** A picture and a text for an empty list. */
export const emptyState = (name: string, text: string, layout: LayoutProps = {}): NodeSpec =>
  node(name, { w: 400, h: 240, ...layout }, [
    image('img', 'empty', { y: 30 }),
    label('lbl', text, { w: 400, y: -84, color: COLOR.soft }),
  ]);

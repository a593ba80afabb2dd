import { Blocker, component, Layout, type Node, type NodeSpec } from '../engine';
import { image, label, node, row, sprite, type LayoutProps } from './basics';
import { closeButton, roundButton } from './controls';
import { OpeningAnimation } from './screenTransition';
import { refreshLayout, stack, type LayoutLine } from './stack';
import { COLOR, HEADER, HUD, type TextPreset } from './theme';

const FULL = { left: 0, right: 0, top: 0, bottom: 0 };

/** Darkens everything below and keeps touches from it. */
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
  /** Of the whole panel. Without it the panel is as high as its children, which are then placed line by line. */
  h?: number;
  /** Between lines. */
  gap?: number;
  /** Moves the panel. */
  y?: number;
  title?: string;
  titleName?: string;
  /** Name of the close button; null for none. */
  close?: string | null;
  /** Name of the dark node below the panel, which takes every touch beside it. */
  dimmerName?: string;
}

/* What header, rim and foot take of a panel's height. */
const HEAD = 100;
const RIM = 8;
const FOOT = 24;
/** Between these and the lines. */
const MARGIN = 28;
/** Of a close button: it stays whole beside a wide panel. */
const MAX_CLOSE_X = 312;

/**
 * A panel in the middle of the screen. With `h`, its children lie where they say, counted from the middle of the screen;
 * without, each entry is a line of the panel, and a list in it stands side by side.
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
    // The host darkens what is behind a `layer_`, too, so both look alike.
    dimmer(dimmerName, name.startsWith('ui_') ? 126 : 50),
    node('n_panel', { w, h, y }, [], [sprite(title === undefined ? 'panel_plain' : 'panel'), component(Blocker)]),
    ...(title === undefined ? [] : [label(titleName, title, { style: 'title', y: top - 53, w: w - 170 })]),
    ...placed,
    ...(close === null ? [] : [closeButton({ x: Math.min(w / 2 - 28, MAX_CLOSE_X), y: top - 26 }, close)]),
  ];
  return node(name, {}, parts, [component(OpeningAnimation, { isPanel: true, fixed: [dimmerName] })]);
}

/** Makes a popup with a title as high as its content is now: one node, whose layout places the lines. */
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

/** The background of a full screen, whatever the screen's size. */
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
  /** Name of the back button; null for none. */
  back?: string | null;
  /** Lies under the game's resources and tabs, which take the place of the header. */
  hud?: boolean;
  /** Name of the background, which takes every touch. */
  background?: string;
}

/** Covers the whole screen. Below the header: `top: HEADER + …`; under the game's bars: HUD.top and HUD.bottom. */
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

/** The bar at the foot of a full screen, for its main buttons. */
export const footer = (name: string, h: number, children: readonly NodeSpec[] = []): NodeSpec =>
  node(name, { left: 0, right: 0, bottom: 0, w: 720, h }, children, [sprite('footer'), component(Blocker)]);

interface BoxOptions extends LayoutProps {
  /** Tint: COLOR.card, sunny, fresh, cool, muted. */
  color?: number;
}

/** A box on the background: a row of a list, a group, a gift. */
export const card = (name: string, options: BoxOptions, children: readonly NodeSpec[] = []): NodeSpec =>
  node(name, { color: COLOR.card, ...options }, children, [sprite('card')]);

/** Pressed into a panel or card: holds cells and values. */
export const well = (name: string, options: BoxOptions, children: readonly NodeSpec[] = []): NodeSpec =>
  node(name, { color: COLOR.well, ...options }, children, [sprite('well')]);

/** Dark glass, over the world or over pictures. */
export const glass = (name: string, options: LayoutProps, children: readonly NodeSpec[] = []): NodeSpec =>
  node(name, options, children, [sprite('dark')]);

/** A heading between two lines. Its node is called `n_` and the name of its text. */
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

/** A banner over what was won, lost or reached. */
export const ribbon = (name: string, text: string, layout: LayoutProps = {}): NodeSpec => {
  const { w = 420, color = 0xff9f2e, ...rest } = layout;
  return node(
    name,
    { w, h: 84, color, ...rest },
    [label('lbl', text, { style: 'big', w: w - 120, y: 8 })],
    [sprite('ribbon')],
  );
};

/** A line of text over everything. */
export const toast = (name: string, textName: string, layout: LayoutProps = {}): NodeSpec =>
  node(
    name,
    { w: 720, h: 84, ...layout },
    [label(textName, '', { style: 'light', size: 30, w: 600, h: 76 })],
    [sprite('band')],
  );

export interface BubbleOptions extends LayoutProps {
  /** Name of the text's node. */
  label?: string;
  /** Where the tail points from, along the lower edge. */
  tail?: number;
}

/** Somebody speaks. The tail's tip stands at (x, y); the bubble grows upwards with its text. */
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

/** Where a list has nothing to show. */
export const emptyState = (name: string, text: string, layout: LayoutProps = {}): NodeSpec =>
  node(name, { w: 400, h: 240, ...layout }, [
    image('img', 'empty', { y: 30 }),
    label('lbl', text, { w: 400, y: -84, color: COLOR.soft }),
  ]);

import { component, EditBox, Label, Sprite, type Node, type NodeSpec } from '../engine';
import { image, label, node, row, sprite, type LayoutProps } from './basics';
import { slideIn } from './screenTransition';
import { picturePath, type Icon, type PictureName, type Tone } from './pictures';
import { COLOR, TEXT, TONE_TEXT, toneOfButtonText } from './theme';

/** A red dot on a button, for something new or something to claim. It is hidden until code activates it. */
export const redDot = (layout: LayoutProps = {}, name = 'img_hongdian'): NodeSpec =>
  image(name, 'img/ui/img_hongdian', { active: false, zIndex: 1, ...layout });

/** Button sizes. `lip` is the height of the thick lower edge. */
const SIZES = {
  large: { w: 300, h: 104, fontSize: 40, lip: 9, picture: 'button' },
  normal: { w: 220, h: 88, fontSize: 34, lip: 9, picture: 'button' },
  small: { w: 150, h: 64, fontSize: 26, lip: 7, picture: 'small' },
} as const;

export interface ButtonPrice {
  icon?: PictureName;
  text: string | number;
  /** Names of the nodes for the number and the icon. */
  name?: string;
  iconName?: string;
}

export interface ButtonOptions extends LayoutProps {
  /**
   * Colour of the button if its text isn't in `BUTTON_TONES`. `red` applies even if the text is in that list. It marks
   * buttons that destroy or give up something.
   */
  tone?: Tone;
  size?: keyof typeof SIZES;
  /** An icon to the left of the text. */
  icon?: PictureName;
  /** The price, which is shown below the text. Some actions have two prices. */
  price?: ButtonPrice | readonly ButtonPrice[];
  /** Name of the node for the text. */
  label?: string;
  badge?: boolean;
}

/** The tone of a button whose text isn't in `BUTTON_TONES`. */
const defaultTone = ({ price, size }: ButtonOptions): Tone => (price ? 'green' : size === 'small' ? 'blue' : 'amber');

/**
 * A button. Its text determines its colour (see `BUTTON_TONES`). The text is the first child. With an icon, the first
 * child is a row that contains both.
 */
export function button(name: string, text: string, options: ButtonOptions = {}): NodeSpec {
  const {
    size = 'normal',
    icon,
    price,
    label: textName = 'lbl',
    badge,
    children = [],
    tone: given,
    ...layout
  } = options;
  const tone = toneOfButtonText(text, given ?? defaultTone(options));
  const { fontSize, lip, picture, ...usual } = SIZES[size];
  const w = layout.w ?? usual.w;
  const h = layout.h ?? usual.h;
  const textStyle = TONE_TEXT[tone];
  const faceY = lip / 2;
  const room = w - (size === 'small' ? 20 : 32);
  const hasTextAndPrice = price && text;
  const parts: NodeSpec[] = [];
  const textSize = hasTextAndPrice ? Math.round(fontSize * 0.8) : fontSize;
  const textY = hasTextAndPrice ? faceY + h * 0.17 : faceY;
  if (icon) {
    const side = textSize * 1.25;
    const textNode = label(textName, text, { style: 'outlined', size: textSize, ...textStyle });
    parts.push(row('n_text', [image('img', icon, { w: side, h: side }), textNode], { y: textY, gap: 6 }));
  } else if (text || !price) {
    const tall = hasTextAndPrice ? textSize * 1.3 : h - lip - 8;
    parts.push(label(textName, text, { style: 'outlined', size: textSize, w: room, h: tall, y: textY, ...textStyle }));
  }
  if (price) {
    const side = hasTextAndPrice ? textSize * 1.2 : fontSize * 1.4;
    const prices = [price]
      .flat()
      .flatMap(({ icon, iconName = 'img_cost', name: number = 'lbl_cost', text: n }) => [
        ...(icon ? [image(iconName, icon, { w: side, h: side })] : []),
        label(number, n, { style: 'outlined', size: hasTextAndPrice ? textSize : fontSize, ...textStyle }),
      ]);
    parts.push(row('n_cost', prices, { y: hasTextAndPrice ? faceY - h * 0.19 : faceY, gap: 6 }));
  }
  if (badge) parts.push(redDot({ x: w / 2 - 8, y: h / 2 - 8 }));
  return node(name, { ...layout, w, h, children }, parts, [sprite(`${picture}_${tone}`)]);
}

/** Opacity of the text on an unavailable button. */
const DISABLED_OPACITY = 0.6 * 255;
const hasLabel = (child: Node): boolean => labelsOf(child).length > 0;
const backgroundOf = (button: Node): Sprite => button.getComponent(Sprite)!;
const labelsOf = (node: Node): Node[] => [
  ...(node.getComponent(Label) ? [node] : []),
  ...node.children.flatMap(labelsOf),
];

export function setButtonTone(button: Node, tone: Tone): void {
  backgroundOf(button).picture = backgroundOf(button).picture.replace(/(flat_)?[a-z]+$/, tone);
  const { color = COLOR.light, outline = 0, outlineColor = 0, shadow = 0, shadowColor = 0 } = TONE_TEXT[tone];
  for (const node of labelsOf(button)) {
    node.color = color;
    Object.assign(node.getComponent(Label)!, { outline, outlineColor, shadow, shadowColor });
  }
  for (const child of button.children) if (hasLabel(child)) child.opacity = 255;
}

/** Changes a button's text, and its tone to match. For example, `使用` is an action, but `使用中` is only a state. */
export function setButtonText(button: Node, text: string, fallback: Tone = 'amber'): void {
  labelsOf(button)[0].getComponent(Label)!.text = text;
  setButtonTone(button, toneOfButtonText(text, fallback));
}

/**
 * Shows whether a button's action is available. If not, the button looks flat and its price is red. It can still be
 * pressed, and the screen then explains the reason. Buttons that show a state (`on`, `grey`) don't change.
 */
export function setAvailableLook(button: Node, isAvailable: boolean): void {
  const { picture } = backgroundOf(button);
  const tone = picture.match(/[a-z]+$/)![0] as Tone;
  setButtonTone(button, tone);
  if (isAvailable || tone === 'grey' || tone === 'on') return;
  backgroundOf(button).picture = picture.replace(/_(flat_)?(?=[a-z]+$)/, '_flat_');
  for (const child of button.children) {
    if (child.name === 'n_cost') for (const price of labelsOf(child)) price.color = COLOR.unaffordable;
    else if (hasLabel(child)) child.opacity = DISABLED_OPACITY;
  }
}

export const closeButton = (layout: LayoutProps = {}, name = 'btn_close'): NodeSpec => image(name, 'close', layout);

/** A dark round button with a white icon, for example to go back, to pause or to turn the page. */
export function roundButton(name: string, icon: Icon, layout: LayoutProps & { flip?: boolean } = {}): NodeSpec {
  const { flip, children = [], ...rest } = layout;
  const side = (layout.w ?? 76) * 0.58;
  return node(
    name,
    { w: 76, h: 76, ...rest, children },
    [image('img', icon, { y: 3, w: side, h: side, scaleX: flip ? -1 : 1 })],
    [sprite('round')],
  );
}

/** Two round buttons for the previous and the next page. */
export const pageArrows = (left: string, right: string, apart: number, layout: LayoutProps = {}): NodeSpec[] => [
  roundButton(left, 'arrow', { ...layout, x: -apart / 2, flip: true }),
  roundButton(right, 'arrow', { ...layout, x: apart / 2 }),
];

const BOX_SIZE = 48;
/** Distance from the centre of a checkbox to its text. */
const TEXT_OFFSET = 36;

/**
 * A checkbox. Tapping the text to its right also works. The tick is the node `img_gou`, with an opacity of 255 if the
 * box is ticked and 0 otherwise.
 */
export function checkbox(
  name: string,
  text = '',
  layout: LayoutProps & { ticked?: boolean; light?: boolean } = {},
): NodeSpec {
  const { ticked, light, children = [], ...rest } = layout;
  const tick = image('img_gou', 'img/ui/img_dagou', { x: 2, y: 4, opacity: ticked ? 255 : 0 });
  if (!text) return node(name, { w: BOX_SIZE, h: BOX_SIZE, ...rest, children }, [tick], [sprite('tick_box')]);
  const style = light ? 'light' : 'body';
  const w = BOX_SIZE / 2 + TEXT_OFFSET + text.length * TEXT[style].size;
  return node(name, { w, h: BOX_SIZE, anchorX: BOX_SIZE / 2 / w, ...rest, children }, [
    image('img_box', 'tick_box'),
    tick,
    label('lbl', text, { x: TEXT_OFFSET, align: 'left', style }),
  ]);
}

/**
 * A text input. Read and set the text through its EditBox. `distinctGlyphs` selects a font in which O, 0 and 口 look
 * different.
 */
export function textInput(
  name: string,
  placeholder: string,
  layout: LayoutProps & { max?: number; distinctGlyphs?: boolean } = {},
): NodeSpec {
  const { max = 0, distinctGlyphs, w = 420, h = 72, ...rest } = layout;
  const font = distinctGlyphs ? 'text' : 'display';
  const text = label('lbl', '', { x: 22 - w / 2, w: w - 44, align: 'left', size: 28, font, color: COLOR.strong });
  return node(
    name,
    { w, h, color: COLOR.well, ...rest },
    [text],
    [sprite('well'), component(EditBox, { placeholder, maxLength: max, placeholderColor: COLOR.soft })],
  );
}

export interface TabsOptions extends LayoutProps {
  /** Index of the initially open tab, from 0. */
  selected?: number;
  vertical?: boolean;
  /** Adds a red dot to each tab. */
  badge?: boolean;
}

const OPEN_TAB_TEXT = { color: COLOR.light, outline: 3 };
const CLOSED_TAB_TEXT = { color: COLOR.pale, outline: 0 };

/**
 * A bar of tabs. All tabs have the same size and fill the bar. Its children are the tabs in order, and the first child
 * of each is its text.
 */
export function tabs(
  name: string,
  items: readonly (readonly [name: string, text: string])[],
  options: TabsOptions = {},
): NodeSpec {
  const { selected = 0, vertical, badge, children = [], ...layout } = options;
  const count = items.length;
  const pad = 6;
  const w = layout.w ?? (vertical ? 132 : 640);
  const h = layout.h ?? (vertical ? count * 72 + 2 * pad : 72);
  const [tabW, tabH] = vertical ? [w - 2 * pad, (h - 2 * pad) / count] : [(w - 2 * pad) / count, h - 2 * pad];
  const cells = items.map(([tab, text], i) => {
    const step = i - (count - 1) / 2;
    const open = i === selected;
    return node(
      tab,
      { w: tabW - 4, h: tabH, x: vertical ? 0 : step * tabW, y: vertical ? -step * tabH : 0 },
      [
        label('lbl', text, {
          w: tabW - 20,
          h: tabH - 10,
          y: 2,
          size: 28,
          outlineColor: TONE_TEXT.amber.outlineColor,
          ...(open ? OPEN_TAB_TEXT : CLOSED_TAB_TEXT),
        }),
        ...(badge ? [redDot({ x: tabW / 2 - 12, y: tabH / 2 - 6 })] : []),
      ],
      [sprite(open ? 'tab_on' : 'tab_off')],
    );
  });
  return node(name, { ...layout, w, h, color: COLOR.slate, children }, cells, [sprite('well')]);
}

/** Shows only the first `count` tabs. Used when the player hasn't unlocked the others. */
export function showFirstTabs(bar: Node, count: number): void {
  const [first, second] = bar.children;
  const step = second.x - first.x;
  bar.width -= (bar.children.length - count) * step;
  bar.children.forEach((tab, i) => {
    tab.active = i < count;
    tab.x = (i - (count - 1) / 2) * step;
  });
}

function showTab(tab: Node, open: boolean): void {
  const face = tab.getComponent(Sprite);
  if (face) face.picture = picturePath(open ? 'tab_on' : 'tab_off');
  const text = tab.children.find((child) => child.getComponent(Label));
  if (!text) return;
  text.color = open ? OPEN_TAB_TEXT.color : CLOSED_TAB_TEXT.color;
  text.getComponent(Label)!.outline = open ? OPEN_TAB_TEXT.outline : CLOSED_TAB_TEXT.outline;
}

const TAB_FACES = (['tab_on', 'tab_off', 'nav_on', 'nav_off'] as const).map(picturePath);
export const isTab = (button: Node): boolean => TAB_FACES.includes(button.getComponent(Sprite)?.picture ?? '');

/**
 * Returns the nodes that make up the page of a tab: the siblings of the bar that are below or beside it, except for the
 * panel in the background.
 */
function pageOf(bar: Node): readonly Node[] {
  const middle = ({ y, anchorY, height }: Node): number => y + (0.5 - anchorY) * height;
  const { children } = bar.parent!;
  return children.filter((node) => node !== bar && !node.yieldsToNearbyButtons && middle(node) <= middle(bar) + 1);
}

/** Marks one tab as open and all others as closed. If another tab was open before, the new page slides in. */
export function selectTab(tabs: readonly Node[], picked: number): void {
  const open = picturePath('tab_on');
  if (tabs[picked]?.live && tabs[picked].getComponent(Sprite)?.picture !== open) {
    const bar = tabs[picked].parent!;
    slideIn(pageOf(bar), bar);
  }
  tabs.forEach((tab, i) => showTab(tab, i === picked));
}

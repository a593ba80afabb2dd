/**
 * The UI kit of all screens. A screen is plain data: every piece is a function that returns a node tree, and the class
 * beside it finds the nodes by the names given here.
 *
 *   popup({ name, title, w, close }, lines)              a panel as high as its lines; [a, b] stand side by side. The x and y
 *                                                        of a line move it from its place there
 *   popup({ name, title, w, h }, children)               the same with a given height; children lie at their x, y
 *   fitPopup(popup, content)                             makes it as high as its content is now
 *   screen({ name, title, back }, children)              a full screen with header and back button
 *   screen({ name, hud: true }, children)                the same under the game's resources and tabs
 *   footer(name, h, children)                            its lower bar, for the main buttons
 *   card / well / glass(name, { w, h, color }, children) a row or group, a hollow for cells, dark glass over the world
 *   column(name, lines) row(name, pieces)                placed once when written; placed anew whenever a size changes
 *   list(name, { w, h | top, bottom, columns, cell, content }, rows)   scrolls; code adds rows to the node `content`
 *                                                        with `fillHeight` its lines share the height of a tall screen
 *   virtualList(scrollView, { make, fill })               hundreds of cells in such a list; only those in sight exist
 *   button(name, text, { tone, size, icon, price, badge })  its colour follows from its word; while the game runs
 *                                                        setButtonText(node, text), setAvailableLook(node, canBeDone),
 *                                                        setButtonTone(node, tone)
 *   roundButton closeButton pageArrows checkbox textInput redDot  further things to press
 *   tabs(name, [[name, text], …], { vertical, selected })   selectTab(nodes, i), showFirstTabs(bar, n) while it runs
 *   cell(name, { frame, icon, count, level, … })         a thing on its frame: each option names a node
 *                                                        showLevel(label, level) while the game runs
 *   rewardCell(name)                                     the cell of all rewards, with its nodes
 *   bar(name, { w, h, color, progress, label })          life, experience, loading; read and set by its ProgressBar
 *   pill cost countdown tag stars stat                   owned, needed, time left, a mark, stars, one value of a hero
 *                                                        showStars(row, count) while the game runs
 *   section ribbon bubble toast emptyState dimmer spacer      headings, banners, speech, messages, empty lists, the dark, room
 *   label(name, text, { style, w, h, wrap, align })      shrinks to w, breaks to w x h, or grows downwards
 *   image(name, picture, { w, h }) node(name, place, children, [sprite(picture)])
 *   slideIn(nodes, owner)                                they are new on a screen that is there; `popup`, `screen` and
 *                                                        `selectTab` show their own arrival; slideFrom(node, y): it moved
 *
 * Every piece takes x, y, w, h and whatever a node has; `top`, `bottom`, `left`, `right` in place of x and y keep it at
 * an edge of the visible screen, two opposite ones stretch it. `children` and `components` are added to its own.
 * Pictures of the kit go by their short names ("lock", "gift", "chest_1"), all others by their paths ("img/item/…").
 */
import './unbreakableWords';

export * from './basics';
export * from './cells';
export * from './controls';
export { Edges } from './edges';
export { DIM_TIME, OpeningAnimation, ClosingAnimation, CLOSING_TIME, slideFrom, slideIn } from './screenTransition';
export * from './panels';
export * from './lists';
export { virtualList, type VirtualList } from './virtualList';
export { column, refreshLayout, spacer, stack, type LayoutLine } from './stack';
export {
  picturePath,
  type Icon,
  type PictureName,
  type ColorIcon,
  type StatIcon,
  type Tone,
  type UiPicture,
} from './pictures';
export {
  COLOR,
  BAR_COLOR,
  HEADER,
  HUD,
  NAME_COLOR,
  QUALITY_COLOR,
  TEXT,
  toneOfButtonText,
  type TextPreset,
} from './theme';

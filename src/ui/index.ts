/**
 * The UI kit for all screens. Most functions return a piece, which is a tree of nodes as plain data. The class of a
 * screen finds its nodes by the names given here.
 *
 *   popup({ name, title, w, close }, lines)              panel that is as high as its lines
 *   popup({ name, title, w, h }, children)               panel with a fixed height, whose children have positions
 *   fitPopup(popup, content)                             adjusts a panel to the current height of its content
 *   screen({ name, title, back }, children)              full screen with a header and a back button
 *   screen({ name, hud: true }, children)                full screen with the resource bar and the main tabs
 *   footer(name, h, children)                            lower bar of a screen, for the main buttons
 *   card(name, { w, h, color }, children)                box for a list row or a group
 *   well(name, { w, h, color }, children)                recess for cells and values
 *   glass(name, { w, h }, children)                      dark glass over the world or over pictures
 *   column(name, lines)                                  lines that are arranged once, when they are created
 *   row(name, pieces)                                    pieces that are arranged again when a size changes
 *   list(name, { w, h, columns, cell, content }, rows)   scrolling list; code adds rows to the node `content`
 *   virtualList(scrollView, { make, fill })              fills a list with hundreds of cells; only visible ones exist
 *   button(name, text, { tone, size, icon, price })      button whose colour depends on its text
 *   setButtonText, setButtonTone, setAvailableLook       change an existing button
 *   roundButton, closeButton, pageArrows                 buttons without a text
 *   checkbox, textInput, redDot                          other controls
 *   tabs(name, [[name, text], …], { vertical })          tabs; selectTab and showFirstTabs change them
 *   cell(name, { frame, icon, count, level, … })         icon in a frame; most options name a node
 *   rewardCell(name)                                     cell for a reward
 *   bar(name, { w, h, color, progress, label })          progress, experience or health
 *   pill, cost, countdown, stat                          resource, price, remaining time, stat of a hero
 *   tag, stars, showStars                                short text on a coloured background, row of stars
 *   section, ribbon, bubble, toast                       heading, banner, speech bubble, message
 *   emptyState, dimmer, spacer                           text for empty lists, dark background, space between lines
 *   label(name, text, { style, w, h, wrap, align })      text that shrinks, is broken into lines, or grows downwards
 *   image(name, picture, { w, h })                       picture
 *   node(name, layout, children, components)             plain node
 *   slideIn(nodes, owner), slideFrom(node, y)            animate new or moved nodes on an open screen
 *
 * Every piece accepts x, y, w, h and all other properties of a node. `top`, `bottom`, `left` and `right` replace x and
 * y, and keep the piece at an edge of the visible screen. Two opposite ones stretch it. `children` and `components` are
 * added to those of the piece.
 *
 * Pictures of the kit have short names ("lock", "gift", "chest_1"). All others are identified by their paths
 * ("img/item/…").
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

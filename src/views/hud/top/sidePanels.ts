import { endHeroOfferIfDue, markFirstGiftSeen } from '../../../center/actions/offers';
import { FUND_STEPS } from '../../../center/offers/funds';
import { component, Label, Layout, Sprite, type Node, type NodeSpec } from '../../../engine';
import { glass, image, label, node, redDot, slideIn, well, type UiPicture } from '../../../ui';
import { pictureVariants } from '../../../ui/picture-variants';
import { enums } from '../../../configs';
import { bindBadge } from '../../host/badge';
import { BaseView } from '../../host/baseView';
import { startCountdown } from '../../host/countdown';
import { resetRedPoints } from '../../../libs/tool/nodes';
import { campCameraY } from '../../world/gameCamera';
import { showBadge } from './badges';
import { SIDE_ENTRIES, isEntryShown, type SideEntry } from './sideEntries';

/** Scale of all badges except the most important one. */
const WAITING_BADGE_SCALE = 0.62;
/** Seconds between updates of the badges. */
const RANK_INTERVAL = 0.4;
/**
 * All buttons, sorted by the importance of their badges. Those on the right, such as the daily sign-in and tasks, come
 * first.
 */
const SORTED_ENTRIES = [...SIDE_ENTRIES].sort((a, b) => Number(a.side === 'left') - Number(b.side === 'left'));
const SIDES = ['left', 'right'] as const;
type Side = SideEntry['side'];

/**
 * The buttons that stay visible on the rails: the first gift and the daily tasks. All others are in trays that the
 * player can open.
 */
const ON_RAIL = ['btn_firstGift', 'btn_richang'];
const isOnRail = ({ name }: SideEntry): boolean => ON_RAIL.includes(name);
const MORE_BUTTONS = {
  left: { name: 'btn_moreLeft', text: '活动', icon: 'celebrate' },
  right: { name: 'btn_moreRight', text: '福利', icon: 'chest_2' },
} as const;
const RAIL = { left: 'n_bgLeft', right: 'n_bgRight' } as const;
const TRAY = { left: 'n_trayLeft', right: 'n_trayRight' } as const;

const badgeOf = (button: Node): Node | null => button.getChildByName('img_hongdian');

/**
 * The buttons for offers, events and tasks on both sides of the camp. Buttons that are currently unavailable are
 * hidden.
 */
export class SidePanels extends BaseView {
  /** Whether the player is in the camp and not in the tutorial. */
  isShown = false;
  /** The side whose tray is open. */
  private open: Side | null = null;
  private readonly n_outside = this.find('n_outside');
  private readonly btn_selfChooseGift = this.find('btn_selfChooseGift');
  private readonly buttons = new Map(SIDE_ENTRIES.map((entry) => [entry, this.find(entry.name)]));

  override onLoad(): void {
    for (const [entry, button] of this.buttons) {
      this.bindBtn(button, () => this.openEntry(entry));
      if (entry.changeEvent) this.on(entry.changeEvent, () => this.onChange(entry, button));
    }
    for (const side of SIDES) {
      this.bindBtn(this.find(MORE_BUTTONS[side].name), () => this.openTray(this.open === side ? null : side));
    }
    // A tap on a building closes the tray and also opens the building.
    this.n_outside.isTouchThrough = true;
    this.bindBtn(this.n_outside, () => this.openTray(null), undefined, { noScale: true, silent: true });
    const claims = Object.values(this.gd.netData.growthGetTarget);
    const isAllClaimed = claims.every((list) => list.length >= FUND_STEPS);
    this.find('btn_growthFund').getChildByName('img')!.getComponent(Sprite)!.picture =
      pictureVariants.ui_gameTop.img_growthFund[isAllClaimed ? 1 : 0];
  }

  override start(): void {
    for (const [{ hasBadge, changeEvent }, button] of this.buttons) {
      if (hasBadge) bindBadge(this, button, { isOn: hasBadge, changeEvents: changeEvent ? [changeEvent] : [] });
    }
    // The first gift shows a badge once a day, even if there is nothing to claim. The date is checked whenever a badge
    // changes.
    bindBadge(this, this.find('btn_firstGift'), {
      isOn(gd) {
        gd.isTodayFirstGiftRedTime();
        return gd.mgr_game.isFirstGiftRed;
      },
      changeEvents: ['onUpdateRedPoint'],
    });
    this.schedule(this.rankBadges, RANK_INTERVAL);
    this.schedule(this.endHeroOffer, 1);
  }

  /**
   * Only the most important badge pulses; the others are small. A closed tray has a single badge for all its buttons.
   */
  private rankBadges(): void {
    if (!this.isShown) return;
    const withBadge = new Set<Node>();
    for (const entry of SORTED_ENTRIES) {
      const button = this.buttons.get(entry)!;
      if (!button.active || !badgeOf(button)?.active) continue;
      withBadge.add(button.live ? button : this.find(MORE_BUTTONS[entry.side].name));
    }
    for (const side of SIDES) {
      const more = this.find(MORE_BUTTONS[side].name);
      if (!withBadge.has(more)) showBadge(badgeOf(more)!, false);
    }
    let hasPulsingBadge = false;
    for (const button of withBadge) {
      const badge = badgeOf(button)!;
      if (!hasPulsingBadge) showBadge(badge, true);
      else {
        resetRedPoints(badge);
        badge.active = true;
        badge.scale = WAITING_BADGE_SCALE;
      }
      hasPulsingBadge = true;
    }
  }

  show(isShown: boolean): void {
    this.isShown = isShown;
    this.openTray(null);
  }

  /** Positions the rails so that they don't cover any buildings, regardless of the screen height. */
  updatePosition(): void {
    const { campUiTopY, campUiBottomY } = this.gd.mgr_game;
    const y = Math.max(HOUSE_FEET_Y - campCameraY(campUiTopY), campUiBottomY + MIN_RAIL_SPACE);
    for (const side of SIDES) for (const name of [RAIL[side], TRAY[side]]) this.find(name).y = y;
  }

  private openTray(side: Side | null): void {
    this.open = side;
    this.showPanels();
    this.rankBadges();
    const tray = side && this.find(TRAY[side]);
    if (tray?.active) slideIn([tray], tray);
  }

  /** Hides empty rails and trays. */
  private showPanels(): void {
    for (const side of SIDES) {
      const [rail, tray, more] = [RAIL[side], TRAY[side], MORE_BUTTONS[side].name].map((name) => this.find(name));
      const count = tray.children.filter(({ active }) => active).length;
      more.active = count > 0;
      tray.width = trayWidth(Math.min(count, COLUMNS));
      rail.active = this.isShown && rail.children.some(({ active }) => active);
      tray.active = rail.active && more.active && this.open === side;
    }
    this.n_outside.active = SIDES.some((side) => this.find(TRAY[side]).active);
  }

  /** Called when the player enters or leaves the camp. Shows the buttons that are currently available. */
  refresh(): void {
    for (const [entry, button] of this.buttons) button.active = isEntryShown(this.gd, entry);
    this.showPanels();
    for (const side of SIDES) {
      const rail = this.find(RAIL[side]);
      if (rail.active) slideIn([rail], rail, { x: side === 'left' ? -CELL.w : CELL.w, y: 0 });
    }
    if (this.btn_selfChooseGift.active) {
      startCountdown(this.find('lbl_selfChooseGiftTime', Label), () => this.gd.heroOfferTimeLeft());
    }
  }

  private onChange(entry: SideEntry, button: Node): void {
    // Buttons that are no longer available are hidden immediately. New ones appear only when the player returns to the
    // camp.
    if (button.active) button.active = isEntryShown(this.gd, entry);
    this.showPanels();
    this.emit('onUpdateRedPoint', enums.uiWindowType.camp);
  }

  private openEntry({ name, opens, opensWhilePaused }: SideEntry): void {
    const { gd } = this;
    if (gd.mgr_game.isPause && !opensWhilePaused) return;
    if (name === 'btn_firstGift') markFirstGiftSeen(gd);
    gd.open(opens);
  }

  /** Hides the hero offer when it expires, even in a closed tray. */
  private endHeroOffer(): void {
    if (!this.btn_selfChooseGift.active || !endHeroOfferIfDue(this.gd)) return;
    this.btn_selfChooseGift.active = false;
    this.showPanels();
  }
}

const ICON_SIZE = 58;
/** Size of a button, narrow enough not to cover the signs on the camp's buildings. */
const CELL = { w: 78, h: 86 };
const CLOCK_HEIGHT = 22;
const COLUMNS = 3;
const PAD = 6;
const trayWidth = (columns: number): number => columns * CELL.w + 2 * PAD;
const EDGE_GAP = 2;
/**
 * Lower edge of the buildings in the middle of the camp, and minimum distance between the top of a rail and the lower
 * bar.
 */
const HOUSE_FEET_Y = -22;
const MIN_RAIL_SPACE = 2 * CELL.h + 12;

const button = ({ name, text, icon }: { name: string; text: string; icon: UiPicture }): NodeSpec => {
  const clock = name === 'btn_selfChooseGift' ? CLOCK_HEIGHT : 0;
  return node(name, { w: CELL.w, h: CELL.h + clock, active: false }, [
    image('img', icon, { y: 13 + clock / 2, w: ICON_SIZE, h: ICON_SIZE }),
    label('lbl', text, { style: 'name', size: 24, y: clock / 2 - 29 }),
    ...(clock
      ? [label('lbl_selfChooseGiftTime', '', { style: 'name', x: 3 - CELL.w / 2, y: -42, align: 'left' })]
      : []),
    redDot({ x: 23, y: 27 + clock / 2 }),
  ]);
};

const entriesAt = (side: Side): SideEntry[] => SIDE_ENTRIES.filter((entry) => entry.side === side);

/** A glass rail at the edge of the screen. Its height depends on the number of its buttons. */
const rail = (side: Side): NodeSpec =>
  glass(
    RAIL[side],
    {
      w: CELL.w,
      [side]: EDGE_GAP,
      anchorY: 1,
      active: false,
      components: [component(Layout, { type: 'column', top: 6, bottom: 6 })],
    },
    [...entriesAt(side).filter(isOnRail), MORE_BUTTONS[side]].map(button),
  );

/** The tray next to a rail. It is opaque so that the signs of the buildings behind it don't show through. */
const tray = (side: Side): NodeSpec =>
  well(
    TRAY[side],
    {
      color: 0x363d46,
      w: trayWidth(COLUMNS),
      [side]: EDGE_GAP + CELL.w + 4,
      anchorX: side === 'left' ? 0 : 1,
      anchorY: 1,
      active: false,
      components: [component(Layout, { type: 'grid', top: PAD, bottom: PAD, left: PAD, right: PAD })],
    },
    entriesAt(side)
      .filter((entry) => !isOnRail(entry))
      .map(button),
  );

export const sidePanels = node(
  'n_sides',
  {},
  [
    node('n_outside', { left: 0, right: 0, top: 0, bottom: 0, active: false }),
    ...SIDES.flatMap((s) => [rail(s), tray(s)]),
  ],
  [component(SidePanels)],
);

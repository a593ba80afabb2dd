/*
 * Builds the gear screen: a hero with worn pieces, stats, three bulk buttons and a list of unworn
 * gear that can be filtered by kind. The hero on display isn't stored here but in
 * `mgr_game.curEquipRole`, which the redraws read again. Bulk actions return an `ActionResult`: a
 * success redraws the list and the hero, a failure is shown to the player. Events from elsewhere
 * lead to the same two redraws, `showBag` and `showHero`. While the chip screen is open this one
 * is hidden, and an event brings it back.
 */
import { bulkActions, levelUpWornGear, fillEmptySlots, unequipAll } from '../../center/actions/gear';
import { toggleFavourite } from '../../center/actions/heroes';
import type { ActionResult } from '../../center/actions/result';
import { defines, enums, type EnumValue, type ScreenWithoutArgs } from '../../configs';
import type { GearKind } from '../../center/hub/gear';
import { director, ScrollView } from '../../engine';
import { button, HUD, image, label, list, node, emptyState, screen, setAvailableLook, setButtonTone } from '../../ui';
import { bindBadge } from '../host/badge';
import { BaseView } from '../host/baseView';
import { showFailure } from '../shop/showFailure';
import { showButtonBadge } from '../hud/top/badges';
import { HeroStats, heroStats } from './equip/heroStats';
import { LeftLevels, leftLevels } from './equip/leftLevels';
import { WornSlots, wornSlots } from './equip/wornSlots';
import { HeroSwitcher, heroSwitcher } from './shared/heroSwitcher';
import { KindFilter, kindButton, kindTabs } from './shared/kindFilter';
import type { PieceButton } from './shared/pieceButton';
import { PieceList } from './shared/pieceList';

const { equipBtnType, guide, showEquipRoleType: scope, uiWindowType } = enums;

/**
 * The stage begins at `HUD.top + 8` and so ends at `HUD.top + 344`, which leaves a gap of 4 to the
 * stats at `HUD.top + 348`.
 */
const STAGE_HEIGHT = 336;
/** Distances from the screen's upper edge to the rows below the stage. */
const ROW_TOP = {
  stats: HUD.top + STAGE_HEIGHT + 12,
  bulk: HUD.top + STAGE_HEIGHT + 106,
  bag: HUD.top + STAGE_HEIGHT + 178,
  list: HUD.top + STAGE_HEIGHT + 246,
};

const bulkButton = (name: string, text: string, x: number) => button(name, text, { size: 'small', w: 226, x });

/** Shows a hero's gear and stats, and all gear that no hero is wearing. */
export class ui_equip extends BaseView {
  static readonly prefab = screen({ name: 'ui_equip', hud: true }, [
    node('n_hero', { top: HUD.top + 8, w: 704, h: STAGE_HEIGHT }, [
      ...heroSwitcher({
        arrowDistance: 360,
        y: -10,
        heroY: -150,
        scale: 1.2,
        bannerY: 134,
        changeButton: { x: 180, y: -126 },
      }),
      node('btn_gou', { w: 68, h: 68, x: -180, y: -126 }, [
        image('img_gou', 'star', { w: 52, h: 52, color: 0xffc13d }),
      ]),
      ...wornSlots(596, 112),
    ]),
    heroStats({ top: ROW_TOP.stats }),
    node('n_bulk', { top: ROW_TOP.bulk, w: 704, h: 64 }, [
      bulkButton('btn_oneOkey', '一键装备', -236),
      bulkButton('btn_autoAllLevel', '一键升级', 0),
      bulkButton('btn_uninstall', '一键卸下', 236),
    ]),
    node('n_bagHead', { top: ROW_TOP.bag, w: 704, h: 64 }, [
      kindButton({ x: -274 }),
      label('lbl_bag', '装备列表', { style: 'heading', size: 28, x: -124 }),
      button('btn_compose', '合成', { size: 'small', w: 128, x: 22, badge: true }),
      button('btn_openSlug', '芯片', { size: 'small', w: 128, x: 156 }),
      button('btn_openProp', '道具', { size: 'small', w: 128, x: 290, badge: true }),
    ]),
    list('n_bag', { w: 720, top: ROW_TOP.list, bottom: HUD.bottom, columns: 5, gap: 16, content: 'n_eListContent' }),
    emptyState('n_empty', '背包里没有多余的装备', { top: ROW_TOP.list + 20, active: false }),
    leftLevels,
    kindTabs({ top: ROW_TOP.list, x: -274 }),
  ]);

  private readonly btn_gou = this.find('btn_gou');
  private readonly img_gou = this.find('img_gou');
  private readonly heroSwitcher = new HeroSwitcher(this, enums.heroPick.gear, () => this.showHero());
  private readonly n_empty = this.find('n_empty');
  private readonly slots = new WornSlots(this, (kind, key) => this.btn_chooseWeapon_cb(kind, key));
  private readonly stats = new HeroStats(this);
  private readonly leftLevels = new LeftLevels(this, this.find('n_bag'));
  /**
   * `PieceButton.fill` leaves the badge off in this mode. This callback sets it, once when a cell
   * is created and again for all cells on `refillAll`.
   */
  private readonly bag = new PieceList(this.gd, this.find('n_bag', ScrollView), equipBtnType.showRoleEquip, (button) =>
    button.showBadge(this.isBetter(button)),
  );
  private readonly filter = new KindFilter(this, () => this.btn_changeList_cb());

  override onLoad(): void {
    this.on('onClearUiWindow', this.onClearUiWindow);
    this.on('onResetRoleEquipInfo', this.onResetRoleEquipInfo);
    this.on('onResetRoleSlugInfo', this.onResetRoleSlugInfo);
    this.on('onUpdateCanEquipNotCurRole', this.showBadges);
    this.on('onUpdateAllCanUpLevelEquipRole', this.showBadges);
    this.bindBtn(this.btn_gou, this.btn_gou_cb);
    this.bindBtn(this.find('btn_oneOkey'), this.btn_oneOkey_cb);
    this.bindBtn(this.find('btn_uninstall'), this.btn_uninstall_cb);
    this.bindBtn(this.find('btn_autoAllLevel'), this.btn_autoAllLevel_cb);
    this.bindBtn(this.find('btn_compose'), this.btn_compose_cb);
    this.bindBtn(this.find('btn_openSlug'), this.btn_openSlug_cb);
    this.bindBtn(this.find('btn_openProp'), this.btn_openProp_cb);
  }

  /**
   * The hero must be set before the list is filled, because each new cell asks `isBetter` about
   * that hero. `guide` comes last, since it needs the position of a cell in the filled list.
   */
  override start(): void {
    const { mgr_game, gameTool, ad } = this.gd;
    mgr_game.setCurEquipRole(0);
    gameTool.updateEquipTypeNum();
    gameTool.initRoleChangeList();
    // The button for props is hidden during App Store review.
    this.find('btn_openProp').active = !ad.disanfang.headInfo.iospb;
    setAvailableLook(this.find('btn_openSlug'), mgr_game.curDay >= defines.endLessModeUnLockDay);
    setAvailableLook(this.find('btn_openProp'), mgr_game.curDay >= defines.propUnLockDay);
    this.showBag();
    this.showHero();
    bindBadge(this, this.find('btn_compose'), 'gearMerge');
    bindBadge(this, this.find('btn_openProp'), 'propPass');
    this.guide();
  }

  /** In the tutorial, makes the next step point at the first piece in the bag. */
  private guide(): void {
    // The workshop starts step `game5` when it closes in the tutorial. The position has to be
    // stored before `inGuide` starts `game6`, which points at it.
    const { mgr_game } = this.gd;
    if (mgr_game.curGuideIndex !== guide.game5) return;
    mgr_game.guideMaskPos[guide.game6] = this.bag.cellPosition(0);
    mgr_game.doneGuide(guide.game5);
    mgr_game.inGuide(guide.game6);
  }

  // Display

  private showBag(): void {
    const pieces = this.gd.gameTool.getUnwornPieces(this.filter.curEquipType);
    this.bag.show(pieces);
    this.n_empty.active = !pieces.length;
  }

  private isBetter({ curEType: kind, curUId: key }: PieceButton): boolean {
    const { gameTool, mgr_game } = this.gd;
    return gameTool.isBetterFor(mgr_game.curEquipRole, kind, key);
  }

  /**
   * Redraws what depends on the hero. `slots.show` returns what `leftLevels` needs, so the slots
   * come first. The list keeps its pieces, but `refillAll` must set its badges again, as a piece
   * that is better for one hero may not be for another.
   */
  private showHero(): void {
    const { mgr_game, netData } = this.gd;
    const uid = mgr_game.curEquipRole;
    this.btn_gou.active = uid > 0;
    this.img_gou.opacity = netData.concernRole.includes(uid) ? 255 : 70;
    this.heroSwitcher.show(uid);
    this.leftLevels.show(this.slots.show(uid));
    this.bag.refillAll();
    this.showBadges();
    this.showBulkButtons();
    // Updating the stats takes as long as everything else combined. If this frame has no time left, as on slow phones,
    // they are updated in the next one.
    if (director.hasTime()) this.showStats();
    else this.scheduleOnce(this.showStats);
  }

  /**
   * Reads the hero again instead of taking it as an argument, so a call put off to the next frame
   * shows the hero selected by then.
   */
  private showStats(): void {
    this.stats.show(this.gd.mgr_game.curEquipRole);
  }

  private showBulkButtons(): void {
    const { canPutOn, canTakeOff, canLevelUp } = bulkActions(this.gd, this.gd.mgr_game.curEquipRole);
    setAvailableLook(this.find('btn_oneOkey'), canPutOn);
    setAvailableLook(this.find('btn_autoAllLevel'), canLevelUp);
    setButtonTone(this.find('btn_uninstall'), canTakeOff ? 'cream' : 'grey');
  }

  /**
   * This badge concerns other heroes only. If the list of heroes with possible upgrades is [3], it
   * adds no badge while hero 3 is shown, but does once hero 5 is. That is why `showHero` calls
   * this too, besides the two events.
   */
  private showBadges(): void {
    const { mgr_game } = this.gd;
    const canLevelOthers = mgr_game.isCanUpLevelEquipRoleList.some((uid) => uid !== mgr_game.curEquipRole);
    showButtonBadge(this.find('btn_changeRole'), mgr_game.isHaveCanEquipNotCurRole || canLevelOthers, 'minor');
  }

  /**
   * `scope.role` redraws only the hero, `scope.equip` only the list, and `scope.all` both. The
   * node is activated first because this event also ends the hiding by `openAndHide`: the chip
   * screen sends `scope.role` when it closes.
   */
  private onResetRoleEquipInfo(changedPart: EnumValue<'showEquipRoleType'>): void {
    this.node.active = true;
    if (changedPart !== scope.role) this.showBag();
    if (changedPart !== scope.equip) this.showHero();
  }

  /** Called when chips have changed, because they affect the hero's stats. */
  private onResetRoleSlugInfo(changedPart: EnumValue<'showEquipRoleType'>): void {
    // Unlike the gear event, this one doesn't activate the node, so the screen stays hidden while
    // the chip screen is open.
    if (changedPart !== scope.equip) this.showHero();
  }

  private btn_gou_cb(): void {
    const { gd } = this;
    this.img_gou.opacity = toggleFavourite(gd, gd.mgr_game.curEquipRole) ? 255 : 70;
  }

  // Gear

  private btn_chooseWeapon_cb(kind: GearKind, key: number): void {
    this.gd.open('layer_equipDetails', kind, key);
  }

  private btn_oneOkey_cb(): void {
    const result = fillEmptySlots(this.gd, this.gd.mgr_game.curEquipRole);
    if (this.handleResult(result) && result.ok && result.hint) this.showTip(result.hint);
  }

  private btn_uninstall_cb(): void {
    this.handleResult(unequipAll(this.gd, this.gd.mgr_game.curEquipRole));
  }

  private btn_autoAllLevel_cb(): void {
    const { gd } = this;
    if (this.handleResult(levelUpWornGear(gd, gd.mgr_game.curEquipRole))) gd.mgr_game.playAudio(enums.audioType.chime);
  }

  /**
   * A success redraws both the list and the hero, because pieces move between the two. The
   * returned `ok` lets callers add a hint or a sound.
   */
  private handleResult(result: ActionResult): boolean {
    if (result.ok) this.onResetRoleEquipInfo(scope.all);
    else showFailure(this, result);
    return result.ok;
  }

  private btn_changeList_cb(): void {
    this.showBag();
    this.bag.scroll.scrollToTop();
  }

  // Other screens

  private btn_compose_cb(): void {
    this.gd.open('layer_compose', enums.mergeTab.gear);
  }

  private btn_openSlug_cb(): void {
    if (this.isLocked(defines.endLessModeUnLockDay, '')) return;
    this.openAndHide('ui_slug');
  }

  private btn_openProp_cb(): void {
    if (this.isLocked(defines.propUnLockDay, '!')) return;
    this.openAndHide('ui_prop');
  }

  /**
   * Also tells the player when the feature unlocks. With `day` 5, a `curDay` of 4 is early and 5
   * isn't, which matches the `>=` in `start`.
   */
  private isLocked(day: number, punctuation: string): boolean {
    const isEarly = this.gd.mgr_game.curDay < day;
    if (isEarly) this.showTip(`第${day}天后解锁${punctuation}`);
    return isEarly;
  }

  /** Opens another screen and hides this one until that screen closes. */
  private openAndHide(name: ScreenWithoutArgs): void {
    // Hiding waits until the other screen is open, so this one stays visible if that never
    // happens.
    this.gd.open(name).onOpen(() => (this.node.active = false));
  }

  /**
   * Does nothing while the gear window is the current one. Otherwise the list is emptied before
   * closing, since its cells belong to pools that other screens use too. The hero becomes -1,
   * which the chip screen's `role` reads as 0.
   */
  private onClearUiWindow(): void {
    const { mgr_game } = this.gd;
    if (mgr_game.curUiWindow === uiWindowType.equip) return;
    this.bag.clear();
    mgr_game.setCurEquipRole(-1);
    this.closeSelf();
  }
}

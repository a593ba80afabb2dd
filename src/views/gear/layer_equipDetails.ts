/*
 * Shows one piece of gear, chip or prop and runs the actions on it. `show` stores which piece it
 * is, and `refresh` derives the whole pop-up from that and the current game data: texts, stats,
 * skills, the comparison with the worn piece, buttons and prices. Upgrades refresh the pop-up in
 * place, while equipping, removing and resetting close it. Changes that the screen below hasn't
 * seen yet are remembered in a flag, which `closeUi` reads to decide whether to send an update.
 * The game is paused from loading until `closeUi`.
 */
import { unequipPiece, equipPiece, levelUpPiece, resetPiece } from '../../center/actions/gear';
import type { ActionResult } from '../../center/actions/result';
import { propStarPrice, raisePropStar } from '../../center/actions/props';
import { enums, type EnumValue, type EquipType } from '../../configs';
import { GEAR_FIELDS, type GearKind } from '../../center/hub/gear';
import type { LevelInfo } from '../../center/gameTool/gearPieces';
import { component, Label, Layout, Skeleton, Sprite, type Node, type NodeSpec } from '../../engine';
import {
  button,
  COLOR,
  fitPopup,
  label,
  node,
  popup,
  row,
  section,
  setAvailableLook,
  setButtonText,
  showStars,
  stars,
} from '../../ui';
import { BaseView } from '../host/baseView';
import { itemCost, pre_itemCost } from '../rewards/pre_itemCost';
import { UpgradeShine } from '../rewards/upgradeShine';
import { showFailure } from '../shop/showFailure';
import { attackRateText, exchange, showExchange } from './details/exchange';
import { detailsOf, type PieceDetails } from './details/pieceDetails';
import { showSuits, suitLines } from './details/suits';
import { pieceCell, PieceCellView } from './shared/pieceCell';
import { showSkill, skillMark } from './shared/skillLine';
import { statLabelName, statCell, STATS, statText } from './shared/stats';

const { equipType, guide, showEquipRoleType: scope } = enums;
const { slug, prop } = equipType;

const WIDTH = 580;
/**
 * Indexes of the skill lines that exist in the prefab. A sixth skill would have no line and
 * wouldn't be shown.
 */
const SKILL_LINES = [0, 1, 2, 3, 4];
/**
 * The prefab has this many price cells, so a price made up of more items would be cut off.
 */
const MAX_COSTS = 3;
const STARS = 5;

/**
 * The marks are numbered from 1 and the labels from 0. `showDetails` looks both up by these names.
 */
const skillLine = (i: number): NodeSpec =>
  node(`n_skill${i}`, { w: WIDTH, h: 34 }, [
    skillMark(`img_yuan${i + 1}`, { x: 12 - WIDTH / 2 }),
    label(`lbl_skill${i}`, '', { x: 30 - WIDTH / 2, align: 'left', w: WIDTH - 34, size: 24 }),
  ]);

/** Shows all details of a piece of gear, a chip or a prop. The player can equip, upgrade or reset owned pieces. */
export class layer_equipDetails extends BaseView {
  static readonly prefab = popup({ name: 'layer_equipDetails', w: 660, h: 900, title: ' ' }, [
    node(
      'n_body',
      { w: WIDTH },
      [
        node('n_head', { w: WIDTH, h: 124 }, [
          pieceCell('n_eFrame', {
            x: 58 - WIDTH / 2,
            children: [node('sp_shine', { scale: 0.6, active: false }, [], [component(Skeleton)])],
          }),
          node('n_nameBg', { x: 134 - WIDTH / 2, y: 30, anchorX: 0, w: 300, h: 54 }, [], [component(Sprite)]),
          label('lbl_name', '', { style: 'outlined', size: 28, x: 200 - WIDTH / 2, y: 32, align: 'left' }),
          label('lbl_levelTip', '', { x: 138 - WIDTH / 2, y: -28, align: 'left' }),
          stars('n_starList', STARS, { x: 396 - WIDTH / 2, y: -28 }),
          button('btn_reset', '重置', {
            size: 'small',
            w: 110,
            x: WIDTH / 2 - 55,
            y: -28,
            active: false,
          }),
        ]),
        label('lbl_eIntro', '', { w: WIDTH, wrap: true, size: 24, color: COLOR.soft }),
        section('lbl_desc1', ''),
        node(
          'n_effectList',
          { w: WIDTH },
          STATS.map((stat) => statCell(stat, { w: 282 })),
          [component(Layout, { type: 'grid', spacingX: 12 })],
        ),
        section('lbl_desc2', ''),
        node('n_skilList', { w: WIDTH }, SKILL_LINES.map(skillLine), [
          component(Layout, { type: 'column', spacingY: 4 }),
        ]),
        node('n_sultList', { w: WIDTH }, suitLines, [component(Layout, { type: 'column' })]),
        section('lbl_exchange', '换上后'),
        exchange('n_exchange', WIDTH),
        label('lbl_attackRate', '', { w: WIDTH, size: 24, color: COLOR.soft }),
        label('lbl_levelsLeft', '', { w: WIDTH, size: 24, color: COLOR.soft }),
        row(
          'n_costList',
          Array.from({ length: MAX_COSTS }, (_, i) => itemCost(`n_cost${i}`)),
          { h: 48, gap: 14 },
        ),
        row(
          'n_buttons',
          [
            button('btn_changeEquip', '装备', { w: 186 }),
            button('btn_upLevel', '升级', { w: 186 }),
            button('btn_upLevelMax', '一键升级', { w: 186 }),
          ],
          { h: 88, gap: 11 },
        ),
        row('n_star', [itemCost('propStarCost'), button('btn_upStar', '升星', { size: 'small', w: 186 })], {
          h: 68,
          gap: 14,
        }),
      ],
      [component(Layout, { type: 'column', spacingY: 14 })],
    ),
  ]);

  private readonly n_body = this.find('n_body');
  private readonly btn_changeEquip = this.find('btn_changeEquip');
  private readonly btn_upLevel = this.find('btn_upLevel');
  private readonly btn_upLevelMax = this.find('btn_upLevelMax');
  private readonly btn_upStar = this.find('btn_upStar');
  private readonly btn_reset = this.find('btn_reset');
  private readonly shine = new UpgradeShine(this, this.find('sp_shine', Skeleton));
  private readonly cellView = new PieceCellView(this.gd, this.find('n_eFrame'));

  private equipType: EquipType = equipType.meleeW;
  /** Uid of the hero whose gear screen is open; -1 for none. */
  private readonly role = this.gd.mgr_game.curEquipRole;
  /** The piece's key in the bag. For props, this is the row in the prop table. */
  private eUId = 0;
  /** The piece's row in its table. Despite its name, this isn't the kind of gear. */
  private eType = 0;
  private isPreview = false;
  /** Whether the gear or chip screen below is outdated and must be updated when this pop-up closes. */
  private isChangeEquip = false;

  override onLoad(): void {
    // `closeUi` resumes the game, so every way out of this pop-up has to go through it.
    this.gd.mgr_game.pauseGame();
    this.bindBtn(this.find('btn_close'), this.closeUi);
    this.bindBtn(this.btn_changeEquip, this.btn_changeEquip_cb);
    this.bindBtn(this.btn_upLevel, this.btn_upLevel_cb);
    this.bindBtn(this.btn_upLevelMax, this.btn_levelUpMax_cb);
    this.bindBtn(this.btn_upStar, this.btn_upStar_cb);
    this.bindBtn(this.btn_reset, this.btn_reset_cb);
  }

  /**
   * `key` identifies an owned piece of gear or an owned chip. `type` is a table row, which identifies an owned prop or
   * any piece in a preview.
   */
  show(kind: EquipType, key: number, type = 0, mode: EnumValue<'pieceDetails'> = enums.pieceDetails.owned): void {
    this.equipType = kind;
    this.isPreview = mode === enums.pieceDetails.preview;
    // An owned prop is identified by its table row, so the row also serves as its key. Opening
    // prop row 5 with key 0 gives `eUId` 5 and `eType` 5.
    this.eUId = kind === prop && !this.isPreview ? type : key;
    const chip = this.gd.netData.slugsBag[key];
    // Without a row in the call, the row is taken from the owned chip or piece. 0 remains if
    // neither exists, and the pop-up then reports that the piece wasn't found if no details exist
    // for row 0.
    this.eType = type || (kind === slug ? chip?.type : this.gd.pieceOf(kind, key)?.type) || 0;
    this.refresh();
  }

  override start(): void {
    const { mgr_game } = this.gd;
    if (mgr_game.curGuideIndex !== guide.game6) return;
    // The position is stored under the next guide step before that step begins, so that it is
    // already there when the step starts.
    mgr_game.guideMaskPos[guide.game7] = this.btn_changeEquip.toWorld(0, 0);
    mgr_game.doneGuide(guide.game6);
    mgr_game.inGuide(guide.game7);
  }

  // Display

  private refresh(): void {
    const { gd, equipType: kind, eUId, eType } = this;
    const details = detailsOf(gd, kind, eUId, eType, this.isPreview);
    this.find('lbl_title', Label).text = details?.title ?? '装备详情';
    if (details) this.showDetails(details);
    else {
      // For an unknown piece, only the message remains of the description. The comparison and the
      // buttons are still updated below, so that nothing from an earlier `refresh` stays visible.
      this.setShown('n_head', false);
      this.find('lbl_eIntro', Label).text = '没有找到这件物品';
      for (const name of ['n_lbl_desc1', 'n_effectList', 'n_lbl_desc2', 'n_skilList', 'n_sultList'])
        this.setShown(name, false);
    }
    this.showExchange();
    this.initBtn();
    // Comes last, because the size of the body depends on which parts the calls above have shown
    // or hidden.
    fitPopup(this.node, this.n_body);
  }

  /**
   * Returns the node so that callers can go on to set its text or children.
   */
  private setShown(name: string, isShown: boolean): Node {
    const node = this.find(name);
    node.active = isShown;
    return node;
  }

  private showDetails(details: PieceDetails): void {
    const { gd, equipType: kind } = this;
    const { name, intro, ribbon, level, cap, star, stats, skills, headings } = details;
    this.cellView.show(kind, this.eType);
    const title = this.find('lbl_name', Label);
    title.text = name;
    gd.gameTool.getFrameNameImg_ui(ribbon, this.find('n_nameBg', Sprite));
    // The ribbon follows the width of the name, so the text has to be set first. A name 120 wide
    // gives a ribbon of 225.
    this.find('n_nameBg').width = title.node.width + 105;
    // A cap of 0 marks a piece without levels, and the line stays empty.
    this.find('lbl_levelTip', Label).text = cap ? `等级:${level}/${cap}` : '';
    showStars(this.setShown('n_starList', star > 0), star);
    this.setShown('lbl_eIntro', !!intro).getComponent(Label)!.text = intro;

    headings.forEach((text, i) => (this.find(`lbl_desc${i + 1}`, Label).text = text));
    for (const { key } of STATS) {
      const value = stats[key];
      // Compares with `undefined` instead of testing for a truthy value, so a stat of 0 is still
      // listed.
      this.setShown(`n_${key}`, value !== undefined);
      if (value !== undefined) this.find(statLabelName(key), Label).text = `:${statText(key, value)}`;
    }
    this.setShown('n_lbl_desc2', skills.length > 0);
    this.setShown('n_skilList', skills.length > 0);
    for (const i of SKILL_LINES) {
      const skill = skills[i];
      this.setShown(`n_skill${i}`, !!skill);
      if (skill) showSkill(this.find(`img_yuan${i + 1}`), this.find(`lbl_skill${i}`), skill);
    }
    this.setShown('n_sultList', details.isSuit);
    if (details.isSuit) {
      // Tiers are highlighted only if the open hero wears this piece. Otherwise -1 leaves both
      // sets without a highlight.
      const { gold, red } = this.isCurRoleUse ? gd.gameTool.getSuitTiers(this.role) : { gold: -1, red: -1 };
      showSuits(this, [gold, red]);
    }
  }

  /** Shows how the piece would change the hero's stats. */
  private showExchange(): void {
    const { gd, equipType: kind, eUId, role, levelInfo } = this;
    const isForHero = role >= 0 && !!levelInfo && kind !== prop;
    // The comparison is calculated only for gear or chips with level information and an open hero.
    // It fills the grid as a side effect and returns false if nothing would change, which hides
    // the whole section.
    const isShown = isForHero && showExchange(gd, this.find('n_exchange'), role, kind as GearKind, eUId);
    for (const name of ['n_lbl_exchange', 'n_exchange']) this.setShown(name, isShown);
    const rate = isShown ? attackRateText(gd, role, kind as GearKind, eUId) : '';
    this.setShown('lbl_attackRate', !!rate).getComponent(Label)!.text = rate;
    // While the section is shown, the hero is known to wear another piece of this kind, so the
    // lookup of the worn piece has a key. In all other cases `level` becomes 0 and the hint below
    // stays hidden.
    const worn = isShown ? gd.gameTool.levelInfoOf(kind, gd.heroOf(role)[GEAR_FIELDS[kind as GearKind]]) : null;
    const level = worn ? gd.gameTool.getLevelByRefund(worn, levelInfo!) : 0;
    // The replaced piece keeps its levels, so the exchange may look like a loss. The hint names the level that the new
    // piece could reach with the refund for the old one.
    const hint = this.setShown('lbl_levelsLeft', !!levelInfo && level > levelInfo.level);
    hint.getComponent(Label)!.text = `重置身上那件，返还的材料够它升到${level}级`;
  }

  /**
   * Looked up again on each access, so a refresh after an upgrade sees the new level. Methods that
   * need it several times read it once into a local variable.
   */
  private get levelInfo(): LevelInfo | null {
    return this.gd.gameTool.levelInfoOf(this.equipType, this.eUId);
  }

  /** Whether the hero wears the piece, or the current loadout contains the prop. */
  private get isCurRoleUse(): boolean {
    const { gd, equipType: kind, eUId, role } = this;
    if (kind === prop) return gd.netData.propList[gd.netData.curPropListId]?.includes(eUId) ?? false;
    // Key 0 stands for no piece. Without this check, it would equal a slot that stores 0.
    if (role < 0 || !eUId) return false;
    const hero = gd.heroOf(role);
    return kind === slug ? [hero.slug1, hero.slug2].includes(eUId) : hero[GEAR_FIELDS[kind as GearKind]] === eUId;
  }

  private initBtn(): void {
    const { gd, equipType: kind, eUId, levelInfo, isPreview } = this;
    const isProp = kind === prop;
    // Chips count as owned when their key is in the bag. Gear and props are recognised by their
    // level information instead.
    const isOwned = isProp ? !!levelInfo : kind === slug ? eUId in gd.netData.slugsBag : !!levelInfo;
    // Props belong to the loadout and not to a hero, so they can be used even if no hero's gear
    // screen is open. A preview never offers any action.
    const canUse = !isPreview && isOwned && (isProp || this.role >= 0);
    this.setShown('n_buttons', canUse);
    const canLevelUp = canUse && !!levelInfo && levelInfo.level < levelInfo.cap;
    this.btn_upLevel.active = this.btn_upLevelMax.active = canLevelUp;
    // At level 1 no levels have been bought, so there is nothing to reset.
    this.btn_reset.active = canUse && !!levelInfo && levelInfo.level > 1;
    if (canUse) setButtonText(this.btn_changeEquip, this.isCurRoleUse ? '卸下' : '装备');
    // Passing null hides the level price, for example at the maximum level. Stars are independent
    // of it, so a prop at its maximum level can still show its star price.
    this.initCostItem(canLevelUp ? levelInfo : null, canUse && isProp);
  }

  /** Shows the prices of the next level and the next star. */
  private initCostItem(growth: LevelInfo | null, hasStars: boolean): void {
    const { gd } = this;
    const price = growth ? gd.gameTool.getLevelUpPrice(growth, growth.level) : [];
    for (const button of [this.btn_upLevel, this.btn_upLevelMax])
      setAvailableLook(button, gd.gameTool.canAfford(price));
    // Cells and prices share their order. With two prices, the first two cells are filled and the
    // third is hidden.
    this.setShown('n_costList', price.length > 0).children.forEach((cost, i) => {
      cost.active = i < price.length;
      if (!cost.active) return;
      const [item, need] = price[i];
      cost.getComponent(pre_itemCost)!.show(gd.getTopValueNumByType(item), need);
      gd.gameTool.getImgByMaterial(item, cost.findDeep('img_item')!.getComponent(Sprite)!);
    });
    // `undefined` covers both cases without a star price: the piece isn't a usable prop, or
    // `propStarPrice` returns none. The whole row is hidden then.
    const need = hasStars ? propStarPrice(gd, this.eUId) : undefined;
    this.setShown('n_star', need !== undefined);
    if (need === undefined) return;
    const { debris, id } = gd.netData.propBag[this.eUId];
    const cost = this.find('propStarCost', pre_itemCost);
    setAvailableLook(this.btn_upStar, debris >= need);
    gd.gameTool.getPropSPImgUI_cb(gd.mgr_table.getT_propInfoConfig()[id].icon, (icon) => {
      // The icon arrives through a callback, and the pop-up may have been closed by then.
      if (this.valid) cost.show(debris, need, icon);
    });
  }

  // Equipping and removing

  private btn_changeEquip_cb(): void {
    const { gd, equipType: kind, eUId, role } = this;
    // The same button equips and removes. The choice is made at the time of the tap by the same
    // test that set its caption.
    const change = this.isCurRoleUse ? unequipPiece : equipPiece;
    const result: ActionResult<{ hint?: string }> = change(gd, role, kind, eUId);
    if (!result.ok) {
      showFailure(this, result);
      return;
    }
    if (result.hint) this.showTip(result.hint);
    // Must be set before closing, because `closeUi` sends the update for gear and chips only if
    // this flag is set.
    this.isChangeEquip = true;
    this.closeUi();
  }

  // Levels and stars

  private btn_upLevel_cb(): void {
    this.onLevelUp(levelUpPiece(this.gd, this.equipType, this.eUId));
  }
  private btn_levelUpMax_cb(): void {
    this.onLevelUp(levelUpPiece(this.gd, this.equipType, this.eUId, true));
  }
  private btn_upStar_cb(): void {
    this.onLevelUp(raisePropStar(this.gd, this.eUId));
  }

  /**
   * Shared end of all upgrades. The pop-up stays open and is rebuilt from the new data, so level,
   * prices and buttons are up to date for the next tap. On failure nothing is redrawn.
   */
  private onLevelUp(grown: ActionResult): void {
    if (!grown.ok) {
      showFailure(this, grown);
      return;
    }
    this.emitChange();
    this.refresh();
    this.shine.play();
  }

  /**
   * Updates the gear screen immediately if the hero is wearing the piece. Other changes are shown when this pop-up
   * closes.
   */
  private emitChange(): void {
    const { gd, equipType: kind, isCurRoleUse } = this;
    // A prop in the current loadout takes effect at once by recalculating the props' bonuses. Its
    // screen is updated by `closeUi`, which does so for every prop regardless of the flag.
    if (kind === prop && isCurRoleUse) gd.gameTool.initAllSelfPropInfo();
    if (kind !== prop && isCurRoleUse) this.emit('onResetRoleEquipInfo', scope.role);
    else this.isChangeEquip = true;
  }

  private btn_reset_cb(): void {
    const { gd, equipType: kind, eUId, eType } = this;
    const result = resetPiece(gd, kind, eUId);
    if (!result.ok) return;
    // A reset piece of gear is listed together with its refund, using its table row as the id. For
    // a prop, only the refund is listed.
    const piece = kind === prop ? [] : [{ cType: kind, cId: eType, cNum: 1 }];
    gd.open('layer_commonGet', enums.rewardsTitle.received, [...piece, ...result.refund]);
    // Has to come before closing, because it may set the flag that `closeUi` reads.
    this.emitChange();
    this.closeUi();
  }

  private closeUi(): void {
    const { gd, equipType: kind, isChangeEquip } = this;
    const { mgr_game } = gd;
    // Closing the pop-up in any way completes this guide step, not only equipping the piece.
    if (mgr_game.curGuideIndex === guide.game7) {
      mgr_game.doneGuide(guide.game7);
      mgr_game.inGuide(guide.game8);
    }
    // Props always update their screen. Gear and chips do so only after a change that hasn't been
    // sent yet, and only if a hero's gear screen is open.
    if (kind === prop) this.emit('onResetRolePropInfo');
    else if (isChangeEquip && this.role >= 0) {
      this.emit(kind === slug ? 'onResetRoleSlugInfo' : 'onResetRoleEquipInfo', scope.all);
    }
    mgr_game.resumeGame();
    this.closeSelf();
  }
}

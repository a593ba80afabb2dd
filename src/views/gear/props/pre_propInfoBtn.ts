import { TOP_PROP_STAR } from '../../../center/hub/props';
import type { GD } from '../../../center/GD';
import { enums, type EnumValue } from '../../../configs';
import { Label, Sprite, type Node } from '../../../engine';
import { cell, showLevel, stars } from '../../../ui';
import { pictureVariants } from '../../../ui/picture-variants';
import { BaseView } from '../../host/baseView';
import { showBadge } from '../../hud/top/badges';

const { equipBtnType, equipType } = enums;
const { showRoleEquip, showBallet, showPvP } = equipBtnType;
/**
 * Where the cell is used: in the player's bag or loadout, in the list of loadouts, for an opponent's props, or in the
 * catalogue.
 */
type PropMode = EnumValue<'equipBtnType'>;

const STARS = 5;
const PICTURES = pictureVariants.pre_propInfoBtn.img_starList;
/** Added to the rank of carried props, so that they come first. */
const CARRIED_RANK = 1000;

const isCarried = ({ netData }: GD, prop: number): boolean => !!netData.propList[netData.curPropListId]?.includes(prop);
/** Returns the rank of an owned prop. Props with a higher rank come first. */
export const propRank = (gd: GD, prop: number): number =>
  gd.mgr_table.getT_propInfoConfig()[prop].sort + (isCarried(gd, prop) ? CARRIED_RANK : 0);

/** A cell for a battle prop in lists and loadouts. `clearMySelf` returns it to its pool. */
export class pre_propInfoBtn extends BaseView {
  static readonly prefab = cell('pre_propInfoBtn', {
    frame: 'img_quaity',
    icon: 'img_icon',
    level: 'lbl_level',
    tick: 'n_gou',
    badge: 'n_red',
    children: [stars('n_starList', STARS, { y: -46, size: 24 })],
  });

  private readonly img_quaity = this.find('img_quaity', Sprite);
  private readonly img_icon = this.find('img_icon', Sprite);
  private readonly lbl_level = this.find('lbl_level', Label);
  private readonly n_gou = this.find('n_gou');
  private readonly n_red = this.find('n_red');
  private readonly starList = this.find('n_starList').children.map((star) => star.getComponent(Sprite)!);

  propId = 0;
  equipBtnType: PropMode = showRoleEquip;
  /** Whether the cell is a slot of the loadout. Props in these slots have no tick. */
  isUp = false;
  starNum = TOP_PROP_STAR;
  level = 1;
  curEquality = 1;
  sortNum = 0;

  constructor(node: Node) {
    super(node);
    // Move the level up to make room for the stars.
    this.find('n_plate').y = 41;
  }

  show(prop: number, mode: PropMode, isUp = false): void {
    Object.assign(this, { propId: prop, equipBtnType: mode, isUp, starNum: TOP_PROP_STAR, level: 1 });
    const isOwned = mode === showRoleEquip || mode === showBallet;
    const owned = isOwned && this.gd.netData.propBag[prop];
    if (owned) Object.assign(this, { starNum: owned.star, level: owned.level });
    this.refresh();
    if (mode !== showBallet) this.bindBtn(this.node, this.showEquipCb);
  }

  initShowPvPInfo(prop: number, stars: number, level: number): void {
    Object.assign(this, { propId: prop, equipBtnType: showPvP, isUp: false, starNum: stars, level });
    this.refresh();
  }

  private refresh(): void {
    const { gd, propId: prop, equipBtnType: mode, isUp, starNum } = this;
    const { gameTool } = gd;
    const { quality, icon, sort } = gd.mgr_table.getT_propInfoConfig()[prop];
    const isInBag = mode === showRoleEquip && !isUp;
    this.curEquality = quality;
    gameTool.getEquipImg_ui(equipType.prop, icon, this.img_icon);
    gameTool.getFramePropImg_ui(quality, this.img_quaity);
    showLevel(this.lbl_level, this.level);
    const isUpper = starNum > STARS;
    this.starList.forEach((star, i) => {
      star.node.active = i < (isUpper ? starNum - STARS : starNum);
      star.picture = PICTURES[isUpper ? 1 : 0];
    });
    this.n_gou.opacity = isInBag && isCarried(gd, prop) ? 255 : 0;
    showBadge(this.n_red, mode === showRoleEquip && gameTool.isCanUpStar(prop), 'minor');
    this.sortNum = isInBag ? propRank(gd, prop) : sort;
  }

  private showEquipCb(): void {
    const { gd, propId: prop, equipBtnType: mode } = this;
    if (mode === showRoleEquip) gd.open('layer_equipDetails', equipType.prop, 0, prop);
    else gd.open('layer_equipDetails', equipType.prop, 0, prop, enums.pieceDetails.preview);
  }

  clearMySelf(): void {
    const { node } = this;
    this.clearBindBtn(node);
    this.img_icon.frame = this.img_quaity.frame = null;
    Object.assign(this, { propId: 0, equipBtnType: showRoleEquip, curEquality: 1, sortNum: 0 });
    this.n_red.active = false;
    node.opacity = 255;
    node.scale = 1;
    node.setPosition(0, 0);
    this.gd.mgr_pool.delPropInfoBtnToPool(node);
  }
}

import { enums } from '../../../configs';
import { Label, ProgressBar, Sprite } from '../../../engine';
import { bar, CELL, BAR_COLOR, image, label, node, redDot, showStars, sprite, stars } from '../../../ui';
import { STARS_PER_QUALITY, type HeroState } from '../../../center/gameTool/heroRules';
import { BaseView } from '../../host/baseView';
import { HERO_STATE_ICONS } from '../../host/ui_res';
import { showBadge } from '../../hud/top/badges';

const { roleHeadType } = enums;

/** A list cell for one of the player's heroes. Each screen decides which additional details the cell shows. */
export class pre_roleHead extends BaseView {
  static readonly prefab = node(
    'pre_roleHead',
    { w: CELL, h: CELL },
    [
      image('img_head', null, { y: 6 }),
      image('img_headX', 'img/ui_roleHead/roleHeadx_1'),
      image('img_select', 'select', { active: false }),
      image('img_quaIcon', 'img/ui_roleHead/img_rwbiao_1', { x: -26, y: 42, scale: 0.7 }),
      label('lbl_level', '', { style: 'outlined', x: -48, y: -21, align: 'left', size: 24 }),
      stars('n_starList', STARS_PER_QUALITY, { y: -43, size: 22 }),
      image('img_icon', null, { y: -45, active: false }),
      bar('n_hp', { w: 108, h: 14, y: -67, color: BAR_COLOR.hp, active: false }),
      image('img_gou', 'img/ui/img_dagou', { x: 35, y: 35, active: false }),
      redDot({ x: 50, y: 50 }, 'n_red'),
    ],
    [sprite('img/ui_roleHead/roleHead_1')],
  );

  private readonly img_bg = this.getComponent(Sprite)!;
  private readonly img_headX = this.find('img_headX', Sprite);
  private readonly img_head = this.find('img_head', Sprite);
  private readonly img_quaIcon = this.find('img_quaIcon', Sprite);
  private readonly img_icon = this.find('img_icon');
  private readonly lbl_level = this.find('lbl_level', Label);
  private readonly n_hp = this.find('n_hp', ProgressBar);
  private readonly n_red = this.find('n_red');
  private readonly n_gou = this.find('img_gou');

  /** Uid of the hero; 0 for the player's own hero. */
  curRoleUId = 0;
  sortNum = 0;
  /** The hero's current state, such as working or dead. */
  curIconType: HeroState = roleHeadType.normal;
  /** The hero's defence line: 1 for north, 2 for east, 0 for none. */
  defenseType = 0;
  isCanUpLevel = false;
  isCanUpStar = false;
  private isListening = false;

  /** If `preview` is true, the hero is shown with one more star. */
  show(uid: number, preview = false): void {
    const { gameTool } = this.gd;
    const owned = this.gd.heroOf(uid);
    const hero = preview ? gameTool.withNextStar(owned) : owned;
    const { curQuality: quality } = hero;
    this.curRoleUId = uid;
    this.sortNum = gameTool.getHeroSortKeyWithoutFavourites(uid);
    this.upSetCurType();
    this.lbl_level.text = hero.level;
    gameTool.getRoleHeadBgImg(quality, this.img_bg);
    gameTool.getRoleHeadBg2Img(quality, this.img_headX);
    gameTool.getRoleHeadImg(hero.curUseSkin || hero.id, this.img_head);
    gameTool.getRoleQuaIconImg(quality, this.img_quaIcon);
    showStars(this.find('n_starList'), hero.star);
  }

  /** Updates the hero's state. */
  upSetCurType(): void {
    this.curIconType = this.gd.gameTool.getHeroState(this.curRoleUId);
    this.defenseType = this.curIconType === roleHeadType.defense ? this.gd.gameTool.getDefenseLine(this.curRoleUId) : 0;
  }

  /** Shows an icon for the hero's state. If `mode` is 2, only dead heroes get an icon. */
  isShowSz(mode = 1): void {
    const icon = mode === 1 || this.curIconType === roleHeadType.death ? HERO_STATE_ICONS[this.curIconType] : undefined;
    this.img_icon.active = !!icon;
    if (icon) this.img_icon.getComponent(Sprite)!.picture = `img/ui/${icon}`;
  }

  isShowHp(): void {
    const { hp, maxHp } = this.gd.heroOf(this.curRoleUId);
    this.n_hp.node.active = true;
    this.n_hp.progress = hp / maxHp;
  }

  isShowRed(isOn: boolean): void {
    showBadge(this.n_red, isOn, 'minor');
  }

  /** Shows or hides the frame that marks the selected hero. */
  setSelected(isOn: boolean): void {
    this.find('img_select').active = isOn;
  }

  /** Shows or hides the tick that marks a team member. */
  isShowGou(isOn: boolean): void {
    this.n_gou.active = isOn;
  }

  // Upgrade badge

  /** Keeps the badge up to date when heroes gain levels. Repeated calls have no effect. */
  initOnUpdateUpLevelRoleCost(): void {
    if (!this.isListening) this.on('onUpdateUpLevelRoleCost', this.isCurRoleCanUpLevel);
    this.isListening = true;
  }
  /** Checks whether the hero can gain a level, and updates the badge. */
  isCurRoleCanUpLevel(): void {
    this.isCanUpLevel = this.gd.gameTool.isCanUpLevelByRoleId(this.curRoleUId);
    this.isShowRed(this.isCanUpLevel || this.isCanUpStar);
  }
  /** Checks whether the hero can gain a star, and updates the badge. */
  isCurRoleCanUpStar(): void {
    this.isCanUpStar = this.gd.gameTool.isCanUpStarByRoleId(this.curRoleUId);
    this.isShowRed(this.isCanUpLevel || this.isCanUpStar);
  }
}

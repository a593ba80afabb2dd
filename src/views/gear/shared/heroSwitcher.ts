import type { EnumValue } from '../../../configs';
import { Label, Sprite, type NodeSpec } from '../../../engine';
import { pageArrows, image, label, node, redDot, roundButton, type LayoutProps } from '../../../ui';
import type { BaseView } from '../../host/baseView';
import { HeroFigure, heroFigure } from '../../heroes/heroFigure';

interface SwitcherLayout {
  arrowDistance: number;
  y: number;
  /** Vertical position of the hero's feet. */
  heroY: number;
  scale: number;
  bannerY: number;
  changeButton: LayoutProps;
}

/** A ribbon with a hero's quality, level and name. */
export const heroBanner = (y: number): NodeSpec =>
  node('n_banner', { y }, [
    image('img_quaBg', 'img/ui_roleHead/img_btdi_1'),
    image('img_quaIcon', 'img/ui_roleHead/img_rwbiao_1', { x: -124, y: 2 }),
    label('lbl_rLevel', '', { style: 'outlined', x: -72, align: 'left' }),
    label('lbl_rName', '', { style: 'outlined', x: 120, align: 'right', w: 112 }),
  ]);

/** Shows the selected hero with his name and level, and buttons for switching to other heroes. */
export const heroSwitcher = ({ arrowDistance, y, heroY, scale, bannerY, changeButton }: SwitcherLayout): NodeSpec[] => [
  heroBanner(bannerY),
  heroFigure('sp_role', { y: heroY, scale }),
  ...pageArrows('btn_left', 'btn_right', arrowDistance, { y, active: false }),
  roundButton('btn_changeRole', 'swap', { w: 68, h: 68, ...changeButton, children: [redDot({ x: 28, y: 28 })] }),
];

export class HeroSwitcher {
  private readonly figure: HeroFigure;
  /**
   * The hero's index in the list when he was last shown. The arrows continue from there, even if the list has been
   * sorted again since then.
   */
  private index = 0;

  constructor(
    private readonly view: BaseView,
    pick: EnumValue<'heroPick'>,
    private readonly onChange: () => void,
  ) {
    this.figure = view.find('sp_role', HeroFigure);
    view.bindBtn(view.find('btn_changeRole'), () => view.gd.open('layer_roleChoose', pick));
    view.bindBtn(view.find('btn_left'), () => this.step(-1));
    view.bindBtn(view.find('btn_right'), () => this.step(1));
  }

  private step(direction: 1 | -1): void {
    const { gameTool, mgr_game } = this.view.gd;
    const { roleChangList: heroes } = gameTool;
    mgr_game.setCurEquipRole(heroes[(this.index + direction + heroes.length) % heroes.length].uId);
    this.onChange();
  }

  show(uid: number): void {
    const { view } = this;
    const { gameTool } = view.gd;
    const hero = view.gd.heroOf(uid);
    this.index = gameTool.getRoleListIndex(uid);
    for (const name of ['btn_left', 'btn_right']) view.find(name).active = gameTool.roleChangList.length > 1;
    this.figure.showHero(uid);
    gameTool.getRoleQuaBgImg(hero.curQuality, view.find('img_quaBg', Sprite));
    gameTool.getRoleQuaIconImg(hero.curQuality, view.find('img_quaIcon', Sprite));
    view.find('lbl_rLevel', Label).text = `Lv:${hero.level}`;
    view.find('lbl_rName', Label).text = gameTool.getHeroStats(hero).name;
  }
}

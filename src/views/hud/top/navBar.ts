import { enums, type UiWindowType } from '../../../configs';
import { component, env, Sprite, stopTweens, tween, type Node, type NodeSpec } from '../../../engine';
import { COLOR, HUD, image, label, node, redDot, sprite, type ColorIcon } from '../../../ui';
import { pictureVariants } from '../../../ui/picture-variants';
import { bindBadge, type Badge } from '../../host/badge';
import { BaseView } from '../../host/baseView';
import { hasCampBadge } from './sideEntries';

const { uiWindowType: windowType } = enums;

const TABS: readonly (readonly [kind: UiWindowType, name: string, text: string, icon: ColorIcon])[] = [
  [windowType.shop, 'btn_shop', '商城', 'cart'],
  [windowType.equip, 'btn_equip', '装备', 'swords'],
  [windowType.camp, 'btn_camp', '营地', 'camp'],
  [windowType.role, 'btn_role', '人物', 'heroes'],
  [windowType.map, 'btn_map', '地图', 'map'],
];

/** Badges of the tabs, and the events that can change them. */
const TAB_BADGES: readonly (Badge & { tab: UiWindowType })[] = [
  {
    tab: windowType.camp,
    isOn: hasCampBadge,
    changeEvents: ['onUpdateRedPoint', 'onUpdateUpFreeGachaRed_equip', 'onUpdateUpFreeGachaRed_role'],
  },
  {
    tab: windowType.equip,
    isOn: ({ mgr_game }) => mgr_game.isCanUpLevelEquipRoleList.length > 0,
    changeEvents: ['onUpdateRedPoint', 'onUpdateAllCanUpLevelEquipRole'],
  },
  {
    tab: windowType.role,
    isOn: ({ mgr_game }) => mgr_game.isCanUpLevelRole || mgr_game.isCanUpStarRole || mgr_game.isCanBreakRole,
    changeEvents: ['onUpdateRedPoint', 'onUpdateCanUpLevelRole', 'onUpdateCanUpStarRole'],
  },
];

const WIDTH = 144;
/** Height of a closed tab, and of the open tab, which extends above the bar. */
const TAB_HEIGHT = HUD.bottom;
const OPEN_TAB_HEIGHT = 156;
/** Vertical position of the icon in the open tab, and offset of the icons in closed tabs. */
const ICON_Y = 108;
const CLOSED_ICON_OFFSET = -24;

/** The five tabs at the lower edge of the screen. */
export class NavBar extends BaseView {
  private readonly tabs = new Map(TABS.map(([kind, name]) => [kind, this.find(name)]));

  override start(): void {
    for (const one of TAB_BADGES) bindBadge(this, this.tabs.get(one.tab)!, one);
  }

  /** `onTap` is called with the window that belongs to the tapped tab. */
  listen(onTap: (kind: UiWindowType) => void): void {
    for (const [kind, tab] of this.tabs) this.bindBtn(tab, () => onTap(kind), undefined, { noScale: true });
  }

  tab(kind: UiWindowType): Node | undefined {
    return this.tabs.get(kind);
  }

  /** Shows a tab as open or closed. Sorties and nights have no tab. */
  setTabOpen(kind: UiWindowType, isOpen: boolean): void {
    const tab = this.tabs.get(kind);
    if (!tab) {
      if (kind !== enums.uiWindowType.outMap && kind !== enums.uiWindowType.campMonWave) {
        env.error('切换uiWindow Error:', kind);
      }
      return;
    }
    const height = isOpen ? OPEN_TAB_HEIGHT : TAB_HEIGHT;
    tab.setSize(WIDTH, height);
    tab.anchorY = ICON_Y / height;
    tab.zIndex = isOpen ? 1 : 0;
    tab.getComponent(Sprite)!.picture = pictureVariants.ui_gameTop.img_uiWindowBgs[isOpen ? 1 : 0];
    const icon = tab.getChildByName('img_icon')!;
    // Stop the icon's animation, because the tab may close before it has ended.
    stopTweens(icon);
    icon.scale = 1;
    icon.y = isOpen ? 0 : CLOSED_ICON_OFFSET;
    icon.opacity = isOpen ? 255 : 215;
    tab.getChildByName('lbl_tip')!.opacity = isOpen ? 255 : 0;
    tab.getChildByName('lbl_rest')!.opacity = isOpen ? 0 : 255;
    if (isOpen) tween(icon).to(0.07, { scale: 1.22, y: 10 }).to(0.11, { scale: 1, y: 0 }).start();
  }
}

const tab = ([, name, text, icon]: (typeof TABS)[number], i: number): NodeSpec =>
  node(
    name,
    { w: WIDTH, h: TAB_HEIGHT, x: (i - 2) * WIDTH, y: ICON_Y - TAB_HEIGHT / 2, anchorY: ICON_Y / TAB_HEIGHT },
    [
      image('img_icon', icon, { y: CLOSED_ICON_OFFSET }),
      label('lbl_tip', text, { style: 'outlined', size: 30, y: -78, opacity: 0 }),
      label('lbl_rest', text, { size: 28, y: -82, color: COLOR.pale }),
      redDot({ x: 50, y: 12 }),
    ],
    [sprite('nav_off')],
  );

export const navBar = node(
  'n_windowList',
  { left: 0, right: 0, bottom: 0, w: 720, h: HUD.bottom, zIndex: enums.gameZIndex.windowList },
  [node('img_ground', { left: 0, right: 0, w: 720, h: TAB_HEIGHT }, [], [sprite('nav_off')]), ...TABS.map(tab)],
  [component(NavBar)],
);

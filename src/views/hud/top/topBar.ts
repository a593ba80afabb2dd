import { enums } from '../../../configs';
import { component, Label, Sprite } from '../../../engine';
import { glass, image, label, node, picturePath, redDot, roundButton } from '../../../ui';
import { bindBadge } from '../../host/badge';
import { BaseView } from '../../host/baseView';
import { balance, type ShownResource } from './balance';

const { topValueType: item, uiWindowType } = enums;

const UPPER_ROW_Y = 27;
const LOWER_ROW_Y = -27;

/** Resources with a button to buy more. */
const TOP_UP_BUTTONS: readonly (readonly [button: string, type: ShownResource])[] = [
  ['n_lbl_foodNum', item.food],
  ['n_lbl_bulletNum', item.bullet],
  ['n_lbl_materialNum', item.material],
  ['n_lbl_oil', item.oil],
];

/** The day, the player's resources, and the button that opens the player's page. */
export class TopBar extends BaseView {
  private readonly lbl_dayStr = this.find('lbl_dayStr', Label);
  private readonly lbl_dayNum = this.find('lbl_dayNum', Label);
  private readonly lbl_timeSlot = this.find('lbl_timeSlot', Label);
  private readonly img_time = this.find('img_time', Sprite);
  private readonly btn_setting = this.find('btn_setting');

  override onLoad(): void {
    this.on('onUpdateDayTime', this.onUpdateDayTime);
    this.on('onSetUiWindow', this.onUpdateDayTime);
    this.onUpdateDayTime();
    for (const [button, type] of TOP_UP_BUTTONS) this.bindBtn(this.find(button), this.addRes, type);
    this.bindBtn(this.btn_setting, this.btn_setting_cb);
    // Titles have rewards, which the player claims on his own page.
    bindBadge(this, this.btn_setting, 'titles');
  }

  private onUpdateDayTime(): void {
    const { curDay, isNight, curUiWindow } = this.gd.mgr_game;
    // When a night ends, the calendar advances to the next morning at once, so that it can be saved. Keep showing the
    // night until the player sees the morning.
    if (curUiWindow === uiWindowType.campMonWave) return;
    this.lbl_dayStr.text = '第       天';
    this.lbl_dayNum.text = String(curDay);
    this.lbl_timeSlot.text = isNight ? '夜晚' : '白天';
    this.img_time.picture = picturePath(isNight ? 'night' : 'day');
  }

  /** Opens the player's page, which also leads to the settings. */
  private btn_setting_cb(): void {
    if (!this.gd.mgr_game.isPause) this.gd.open('layer_playerInfo');
  }

  private addRes(_: unknown, type: ShownResource): void {
    const { gd } = this;
    if (!gd.mgr_game.isPause) gd.open('layer_addRes', type);
  }
}

export const topBar = node(
  'n_uiTop',
  { w: 720, h: 102, top: 20, zIndex: enums.gameZIndex.windowList },
  [
    roundButton('btn_setting', 'person', {
      x: -324,
      y: UPPER_ROW_Y,
      w: 56,
      h: 56,
      children: [redDot({ x: 20, y: 20 })],
    }),
    glass('n_day', { x: -196, y: UPPER_ROW_Y, w: 188, h: 46 }, [
      image('img_time', 'day', { x: -75, w: 34, h: 34 }),
      label('lbl_dayStr', '', { style: 'light', x: -6 }),
      label('lbl_dayNum', '', { style: 'light', x: -6 }),
      label('lbl_timeSlot', '', { style: 'pale', x: 67 }),
    ]),
    balance('lbl_oil', item.oil, { x: -8, y: UPPER_ROW_Y, w: 176, plus: 'img_more' }),
    balance('lbl_goldNum', item.gold, { x: 152, y: UPPER_ROW_Y, w: 132 }),
    balance('lbl_gemNum', item.gem, { x: 286, y: UPPER_ROW_Y, w: 128 }),
    balance('lbl_foodNum', item.food, { x: -264, y: LOWER_ROW_Y, w: 176, plus: 'img_more' }),
    balance('lbl_materialNum', item.material, { x: -82, y: LOWER_ROW_Y, w: 176, plus: 'img_more' }),
    balance('lbl_bulletNum', item.bullet, { x: 100, y: LOWER_ROW_Y, w: 176, plus: 'img_more' }),
    balance('lbl_djq', item.daiJinQuan, { x: 271, y: LOWER_ROW_Y, w: 158 }),
  ],
  [component(TopBar)],
);

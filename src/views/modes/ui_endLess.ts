/*
 * Builds a card for each of the endless defences and shows one line with the attempts left today.
 * The cards are fixed, while the line is filled in on load and again after each onUpDateEndLess.
 * On start, showHardestOpen picks the card to show.
 */
import { SIDE_MODES } from '../../center/sorties/sideModes';
import { enums, modeGroups } from '../../configs';
import { Label } from '../../engine';
import { label } from '../../ui';
import { pictureVariants } from '../../ui/picture-variants';
import { BaseView } from '../host/baseView';
import { entrance, showHardestOpen, type ModeCardOptions } from './entrance';

const { gameMode, topValueType: item } = enums;

const REWARDS = [
  [item.randomGreenWhiteWeapon, '随机装备', 2],
  [item.randomSlug, '随机芯片', 2],
  [item.propPurpleKey, '道具钥匙', 4],
] as const;

/**
 * The order matters: the position of a row gives both the card's name and its pictures. The first
 * row becomes pre_endless1 with picture 0, so moving a row also changes its picture.
 */
const CARDS = [
  [gameMode.endLessDef, '守住公园的草坪，一波接一波。'],
  [gameMode.endLessDef2, '货柜之间没有退路，风雨里看不远。'],
  [gameMode.endLessDef3, '银行广场四面受敌，喷泉是唯一的掩护。'],
  [gameMode.endLessDef4, '警局外的最后防线，没有人守到过天亮。'],
] as const;

/** The four endless defences. In each, the party defends a place against wave after wave. */
export class ui_endLess extends BaseView {
  static readonly prefab = entrance(
    'ui_endLess',
    '无尽防守',
    CARDS.map(([mode, intro], i): ModeCardOptions => ({
      name: `pre_endless${i + 1}`,
      mode,
      title: `难度：${SIDE_MODES[mode]!.name}`,
      picture: pictureVariants.ui_endLess.img_fieldList[i],
      tallPicture: pictureVariants.ui_endLess.img_tallFieldList[i],
      intro,
      rewards: REWARDS,
      best: '最高波数:',
    })),
    [label('n_name', '', { top: 150, w: 600 })],
  );

  override onLoad(): void {
    this.on('onCloseEndLessUi', this.closeSelf);
    this.on('onUpDateEndLess', this.initNum);
    this.bindBtn(this.find('btn_close'), this.closeSelf);
    this.gd.mgr_game.clearEndLessSkill();
    this.initNum();
  }

  override start(): void {
    showHardestOpen(this, modeGroups.endless);
  }

  private initNum(): void {
    // One number is shown for all four defences, read from the attempts of the first. That mode
    // must therefore keep its `attempts` entry in SIDE_MODES.
    const left = SIDE_MODES[gameMode.endLessDef]!.attempts!.left(this.gd);
    this.find('n_name', Label).text = `(今日剩余次数：${left})`;
  }
}

/*
 * Presents a hard level with its monsters, its first-clear rewards and its drops, and offers to
 * enter or sweep it. `show` stores the level before `start` reads the table row and fills the
 * popup. The number of sweeps left is redrawn after each sweep and whenever the day time is
 * updated.
 */
import { parseReward } from '../../center/gameTool/rewards';
import { SIDE_MODES, SWEEP_UNLOCK_LEVEL } from '../../center/sorties/sideModes';
import { sweep } from '../../center/sorties/sweep';
import { defines, enums } from '../../configs';
import { Label } from '../../engine';
import { button, label, popup, row, section } from '../../ui';
import { offerFuelOrShowFailure, LevelView, monsterList, rewardList } from './levelView';

const { gameMode } = enums;

/**
 * Only the display on the two buttons. Neither `goOut` nor `sweep` is given this price.
 */
const price = [{ icon: 'img/item/img_item_12', text: defines.costOil }] as const;

/** The briefing for a level of the hard mode. The player can start or sweep the level here. */
export class layer_goOutHardMap extends LevelView {
  static readonly prefab = popup({ name: 'layer_goOutHardMap', w: 680, title: ' ', gap: 14 }, [
    section('lbl_monsters', '出现怪物'),
    monsterList(),
    section('lbl_first', '首通奖励'),
    rewardList('n_first'),
    section('lbl_drops', '关卡掉落'),
    rewardList('n_drops', true),
    row(
      'n_buttons',
      [
        button('btn_follorList', '出发阵容', { w: 190, h: 104 }),
        button('btn_goOut', '进入关卡', { w: 220, h: 104, price }),
        button('btn_saodang', '扫荡关卡', { w: 190, h: 104, price }),
      ],
      { h: 104, gap: 12 },
    ),
    label('lbl_num', '', { style: 'note', w: 600, h: 30 }),
  ]);

  private level = 1;

  override onLoad(): void {
    this.bindEvents();
    this.on('onUpdateDayTime', this.showSweeps);
    this.bindBtn(this.find('btn_follorList'), () => this.gd.open('layer_roleFollow', enums.team.party));
    this.bindBtn(this.find('btn_goOut'), () => this.goOut(gameMode.hard, this.level));
    this.bindBtn(this.find('btn_saodang'), this.btn_saodang_cb, undefined, { silent: true });
  }

  show(level: number): void {
    this.level = level;
  }

  override start(): void {
    const { gd, level } = this;
    // The list of cleared levels answers two questions below: whether this level's first reward is
    // already taken, and whether sweeping is unlocked at all.
    const { rewardHardLevelID: cleared } = gd.netData;
    const { levelName, firstReward, monList, mapLevel, rewardList: drops } = gd.mgr_table.getT_mapHardConfig()[level];
    this.find('lbl_title', Label).text = levelName;
    // All monsters of a hard level share the map's level, so the quality is ignored.
    this.showMonsters(monList, () => mapLevel);
    this.showRewards('n_first', firstReward.map(parseReward), { isGot: cleared.includes(level) });
    // "12.5_7_4" contains the chance in percent, the type and the id.
    const chances = drops.map((drop) => drop.split('_').map(Number));
    // "12.5_7_4" becomes [12.5, 7, 4] and then an item of type 7 with id 4. The string has no
    // count, so 1 is used. `dropItems` must keep the order of `chances`, because the note finds
    // its chance by index, here 12.5%.
    const dropItems = chances.map(([, cType, cId]) => ({ cType, cId, cNum: 1 }));
    this.showRewards('n_drops', dropItems, { noteOf: (i) => `概率:${chances[i][0]}%` });
    // Depends on one fixed level and not on the one shown. It has to be set before `showSweeps`,
    // which reads the button's `active` flag to choose its text.
    this.find('btn_saodang').active = cleared.includes(SWEEP_UNLOCK_LEVEL);
    this.showSweeps();
  }

  private showSweeps(): void {
    // The assertions require that the hard mode has a sweep with limited attempts. Without that
    // entry this line would throw, even while sweeping is still locked.
    const left = SIDE_MODES[gameMode.hard]!.sweep!.attempts!.left(this.gd);
    const isOpen = this.find('btn_saodang').active;
    this.find('lbl_num', Label).text = isOpen ? `今日剩余次数：${left}` : '通关第2关后可以扫荡';
  }

  private btn_saodang_cb(): void {
    const { gameTool } = this.gd;
    // `sweep` reports in two ways: its callback receives the granted rewards, and its return value
    // goes to the helper that handles failures such as missing fuel.
    offerFuelOrShowFailure(
      this,
      sweep(this.gd, gameMode.hard, ({ granted }) => gameTool.showRewards(granted), this.level),
    );
    // Runs after a failure, too, where it simply reads the attempts again.
    this.showSweeps();
  }
}

/*
 * Shows the next bridge level with its monsters and rewards, and the progress towards the next
 * chest. On start it fills an empty formation, looks up the level and settles isOver, which
 * decides whether the player can still set out. The chest row is drawn separately by showChests,
 * so that it can be redrawn alone after chests are opened.
 */
import { BRIDGE_FORMATION_ID, Formation } from '../../center/actions/formation';
import { parseReward } from '../../center/gameTool/rewards';
import { openBridgeChests } from '../../center/sorties/levels';
import { BRIDGE_CHEST_INTERVAL } from '../../center/hub/modeTeams';
import { defines, enums } from '../../configs';
import { Label, ProgressBar } from '../../engine';
import { getBigNumString } from '../../libs/tool/values';
import {
  bar,
  button,
  column,
  BAR_COLOR,
  footer,
  glass,
  HEADER,
  image,
  label,
  list,
  node,
  redDot,
  roundButton,
  screen,
  section,
} from '../../ui';
import { pictureVariants } from '../../ui/picture-variants';
import { showBadge } from '../hud/top/badges';
import { openTip } from '../rewards/pre_rewardShow';
import { LevelView, monsterList, rewardList } from './levelView';

const { gameMode, topValueType } = enums;

const FOOTER_HEIGHT = 146;
const PICTURE = { w: 640, h: 250 };

/**
 * The bridge, which six heroes defend with guns. Shows the next level and the player's unopened chests. He earns one
 * for every ten levels.
 */
export class ui_goOutBrokenBridge extends LevelView {
  static readonly prefab = screen({ name: 'ui_goOutBrokenBridge', title: '断桥防守' }, [
    list('n_page', { w: 720, top: HEADER, bottom: FOOTER_HEIGHT, gap: 16, pad: 16, fillHeight: true }, [
      node('n_field', PICTURE, [
        image('img_field', pictureVariants.ui_goOutBrokenBridge.img_fieldList[0], PICTURE),
        glass('n_level', { w: 560, h: 60, y: 40 - PICTURE.h / 2 }, [
          label('lbl_level', '', { style: 'light', size: 32, x: -252, align: 'left', w: 180 }),
          label('lbl_hp', '', { style: 'light', x: 252, align: 'right', w: 300 }),
        ]),
      ]),
      node('n_stage', { w: 640, h: 128 }, [
        image('btn_box', 'chest_2', { x: -246, y: 8, children: [redDot({ x: 50, y: 46 })] }),
        label('lbl_boxNum', '', { style: 'outlined', x: -196, y: -34 }),
        label('lbl_boxTip', `每通过${BRIDGE_CHEST_INTERVAL}关获得一个阶段宝箱`, { x: 64, y: 30, w: 440 }),
        bar('img_progress', { x: 64, y: -22, w: 440, h: 30, color: BAR_COLOR.exp, label: 'lbl_progress' }),
      ]),
      column('n_who', [section('lbl_monsters', '关卡怪物'), monsterList()]),
      column('n_pays', [section('lbl_rewards', '过关奖励'), rewardList('n_rewards')]),
    ]),
    footer('n_foot', FOOTER_HEIGHT, [
      button('btn_follorList', '挑战阵容', { x: -176, w: 260, h: 104 }),
      button('btn_goOut', '进入关卡', {
        x: 146,
        w: 340,
        h: 104,
        price: { icon: 'img/item/img_item_12', text: defines.costOil },
      }),
    ]),
    roundButton('btn_ruler', 'help', { right: 16, top: 46, zIndex: 1 }),
  ]);

  /** Whether all levels have been won. */
  private isOver = false;

  override onLoad(): void {
    this.bindEvents();
    this.bindBtn(this.find('btn_goOut'), () => this.goOut(gameMode.brokenBridge));
    this.bindBtn(this.find('btn_follorList'), this.btn_follorList_cb);
    this.bindBtn(this.find('btn_box'), this.btn_box_cb);
    this.bindBtn(this.find('btn_ruler'), () => this.gd.open('layer_normalRuler', enums.rulesPage.brokenBridge));
  }

  override start(): void {
    new Formation(this.gd, BRIDGE_FORMATION_ID).fillIfEmpty();
    const { curBrokenBridgeId } = this.gd.netData.brokenBridge;
    // curBrokenBridgeId is the level to play next. Once the last level is won, it points past the
    // table and no level is found.
    this.isOver = !this.gd.getBridgeLevel(curBrokenBridgeId);
    // With all levels won, the screen falls back to the last one: if there were 50 levels, an id
    // of 51 would show level 50. This relies on the ids having no gaps, since the lookup below
    // must find a level.
    const level = this.isOver ? curBrokenBridgeId - 1 : curBrokenBridgeId;
    const { defHp, monList, monLevel, reward } = this.gd.getBridgeLevel(level)!;
    this.find('lbl_level', Label).text = `第${level}关`;
    this.find('lbl_hp', Label).text = `塔楼生命：${getBigNumString(defHp)}`;
    // Qualities count from 1 and monLevel from 0, so quality 1 reads monLevel[0].
    this.showMonsters(monList, (quality) => monLevel[quality - 1]);
    this.showRewards('n_rewards', reward.map(parseReward), { isGot: this.isOver });
    // With nothing left to play, the start button goes and the team button moves from x -176 to
    // the centre as a notice. Its text is reached as the first child, so the label must stay first
    // in the button.
    if (this.isOver) {
      const team = this.find('btn_follorList');
      this.find('btn_goOut').active = false;
      team.x = 0;
      team.children[0].getComponent(Label)!.text = '已通关';
    }
    this.showChests();
  }

  /**
   * nextBoxNum counts the levels won towards the next chest. With an interval of ten, a value of 7
   * gives the text 7/10 and a bar at 0.7.
   */
  private showChests(): void {
    const { boxNum, nextBoxNum } = this.gd.netData.brokenBridge;
    this.find('lbl_boxNum', Label).text = `x${boxNum}`;
    this.find('lbl_progress', Label).text = `${nextBoxNum}/${BRIDGE_CHEST_INTERVAL}`;
    this.find('img_progress', ProgressBar).progress = nextBoxNum / BRIDGE_CHEST_INTERVAL;
    // The first child of the chest picture is the red dot declared in the prefab; it shows while
    // there are unopened chests.
    showBadge(this.find('btn_box').children[0], boxNum > 0);
  }

  /**
   * Tries to open the chests and redraws the row from the callback, if the view still exists by
   * then. If the result is not ok, a tip above the chest shows a reward instead.
   */
  private btn_box_cb(): void {
    const result = openBridgeChests(this.gd, () => this.valid && this.showChests());
    if (result.ok) return;
    const box = this.find('btn_box');
    // The box's x and y are relative to its parent, so the parent converts them to world
    // coordinates. The 40 puts the tip above the middle of the box. The text is in the form
    // item_count, here one refineLockItem.
    openTip(this.node, box.parent!.toWorld(box.x, box.y + 40)).show([`${topValueType.refineLockItem}_1`]);
  }

  /**
   * Once all levels are won, the button only gives a message, in line with its changed text.
   */
  private btn_follorList_cb(): void {
    if (this.isOver) this.showTip('已经通过全部关卡！');
    else this.gd.open('layer_brokenBrigdeDef');
  }
}

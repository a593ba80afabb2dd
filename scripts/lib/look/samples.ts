/** Three screens as they are composed from the look, to judge it by. */
import type { NodeSpec } from '../../../src/engine';
import {
  button,
  label,
  list,
  popup,
  rewardCell,
  row,
  screen,
  card,
  tabs,
  HEADER,
  bar,
  tickBox,
  section,
  roundButton,
  well,
  cell,
  ribbon,
} from '../../../src/ui';

/**
 * Qualities and counts are two lists matched by index, so a ninth quality would need a ninth
 * count. Four cells make a row: x runs from -207 to 207 in steps of 138, and `i >> 2` moves down
 * 172 after every fourth. Cell 5, for example, lands at x -69, y -32.
 */
const rewards = (): NodeSpec =>
  popup({ name: 'look', h: 720, title: '恭喜获得' }, [
    well('n_well', { w: 592, h: 380, y: 40 }),
    ...[5, 4, 3, 2, 3, 5, 2, 6].map((quality, i) =>
      rewardCell('c', {
        quality,
        icon: ['img_icon', `img/item/img_item_${i + 1}`],
        count: ['lbl_num', `x${[1, 1, 1, 3, 200, '12K', 60, 1][i]}`],
        title: ['lbl_name', '奖励名称'],
        x: ((i % 4) - 1.5) * 138,
        y: 140 - (i >> 2) * 172,
      }),
    ),
    label('lbl_tip', '活着回来的人，都值得一顿热饭。', { y: -184 }),
    button('btn_again', '再来一次', { tone: 'green', x: -136, y: -268, w: 240 }),
    button('btn_ok', '领取', { x: 136, y: -268, w: 240 }),
  ]);

/**
 * The three switches sit at y 262, 162 and 62, and only the first two are ticked. The four buttons
 * fill two columns: `i % 2` picks the side and `i >> 1` the row, so the last one is at x 154, y
 * -192.
 */
const settings = (): NodeSpec =>
  popup({ name: 'look', h: 860, title: '设置' }, [
    ...['音乐', '音效', '震动'].map((text, i) =>
      card('n', { w: 592, h: 88, y: 262 - i * 100 }, [
        label('lbl', text, { x: -264, align: 'left', style: 'heading' }),
        tickBox('btn', '', { x: 250, ticked: i < 2 }),
      ]),
    ),
    section('s', '账号', { y: -12 }),
    ...['礼包码', '重置账号', '用户协议', '隐私政策'].map((text, i) =>
      button('b', text, { tone: 'blue', w: 284, x: i % 2 ? 154 : -154, y: -88 - (i >> 1) * 104 }),
    ),
    label('lab_uuid', '编号 83920117　版本 1.0.0', { style: 'note', y: -266 }),
    button('btn_exit', '退出游戏', { tone: 'red', size: 'small', w: 180, y: -336 }),
  ]);

/**
 * The row index picks the state of each task: rows 0 and 1 can be claimed, 2 to 6 are still open,
 * 7 and 8 are done. Button text and tone test the same limits separately, so change them together.
 * Quality cycles from 2 to 5. Row 4, for example, has quality 2, a half-full bar and a blue
 * button.
 */
const tasks = (): NodeSpec =>
  screen({ name: 'look', title: '每日任务' }, [
    tabs(
      'n_tabs',
      [
        ['a', '每日'],
        ['b', '每周'],
        ['c', '成就'],
      ],
      { top: HEADER + 22, w: 680, red: true },
    ),
    list(
      'n_scr',
      { w: 720, top: HEADER + 106, bottom: 0 },
      Array.from({ length: 9 }, (_, i) =>
        card('n_row', { w: 680, h: 150 }, [
          cell('c', {
            size: 104,
            quality: 2 + (i % 4),
            icon: ['i', `img/item/img_item_${i + 1}`],
            count: ['n', `x${(i + 1) * 20}`],
            x: -270,
          }),
          label('lbl_name', ['击败100个僵尸', '完成一次出行并带回至少三件物资', '招募英雄'][i % 3], {
            style: 'heading',
            align: 'left',
            x: -200,
            y: 30,
            w: 340,
          }),
          bar('pre', { x: -30, y: -26, w: 340, share: i / 8, label: ['l', `${i * 12}/100`] }),
          button('btn', i < 2 ? '领取' : i > 6 ? '已领取' : '前往', {
            size: 'small',
            tone: i < 2 ? 'amber' : i > 6 ? 'grey' : 'blue',
            x: 248,
          }),
        ]),
      ),
    ),
    row('x', [], {}),
  ]);
void roundButton;
void ribbon;

/**
 * The values are functions, so a tree is built only when one is called, and each call makes a new
 * one. All three roots are named 'look', which leaves the key as the way to tell them apart.
 */
export const samples: Record<string, () => NodeSpec> = {
  'look-rewards': rewards,
  'look-settings': settings,
  'look-tasks': tasks,
};

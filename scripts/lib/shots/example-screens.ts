/** Example screens that combine many UI elements, to check how they look together. */
import type { NodeSpec } from '../../../src/engine';
import {
  bar,
  button,
  card,
  cell,
  column,
  countdown,
  footer,
  HEADER,
  HUD,
  label,
  list,
  popup,
  rewardCell,
  screen,
  section,
  spacer,
  tabs,
  tag,
  checkbox,
} from '../../../src/ui';

/**
 * Indexed by the reward's position over both rows: 0 to 3 are the upper row, 4 to 7 the lower one.
 * A ninth reward needs a ninth entry, or its count reads "xundefined".
 */
const COUNTS = [1, 1, 1, 3, 200, '12K', 60, 1];
/**
 * The parameters have the order of an `Array.map` callback, so a list of qualities can be mapped
 * directly. Index 4 gives the picture img_item_5 and the count x200.
 */
const reward = (quality: number, i: number): NodeSpec =>
  rewardCell('pre_commonGet', {
    quality,
    icon: ['img_icon', `img/item/img_item_${i + 1}`],
    count: ['lbl_num', `x${COUNTS[i]}`],
    title: ['lbl_name', '奖励名称'],
  });

/**
 * The lower row adds 4 to its index, because `map` starts again at 0 and would repeat the icons
 * and counts of the upper row.
 */
const rewards = (): NodeSpec =>
  popup({ name: 'layer_rewards', title: '恭喜获得' }, [
    [5, 4, 3, 2].map(reward),
    spacer(4),
    [3, 5, 2, 6].map((quality, i) => reward(quality, i + 4)),
    spacer(8),
    label('lbl_tip', '活着回来的人，都值得一顿热饭。'),
    [button('btn_again', '再来一次', { tone: 'green', w: 250 }), button('btn_ok', '领取', { w: 250 })],
  ]);

/**
 * The first two rows are ticked and the third isn't, so both states of the checkbox can be
 * compared.
 */
const setting = (text: string, i: number): NodeSpec =>
  card('n_row', { w: 592, h: 88 }, [
    label('lbl', text, { x: -264, align: 'left', style: 'heading' }),
    checkbox('btn_tick', '', { x: 250, ticked: i < 2 }),
  ]);

/**
 * Only the outer array of the button texts is spread. Each pair stays an array of two buttons,
 * like the button pairs in the other popups.
 */
const settings = (): NodeSpec =>
  popup({ name: 'layer_settings', title: '设置', gap: 14 }, [
    ...['音乐', '音效', '震动'].map(setting),
    section('lbl_account', '账号'),
    ...[
      ['礼包码', '重置账号'],
      ['用户协议', '隐私政策'],
    ].map((line) => line.map((text) => button('btn', text, { tone: 'blue', w: 288 }))),
    label('lab_uuid', '编号 83920117　版本 1.0.0', { style: 'note' }),
    button('btn_exit', '退出游戏', { tone: 'red', size: 'small', w: 180 }),
  ]);

const question = (): NodeSpec =>
  popup({ name: 'layer_question', w: 560, title: '提示', close: null }, [
    label('lbl_content', '现在离开，这一趟找到的东西都会留在原地。真的要回营地吗？', { w: 470, wrap: true, size: 30 }),
    [button('btn_no', '再打一会', { tone: 'green' }), button('btn_ok', '回营地', { tone: 'red' })],
  ]);

const TASKS = ['击败100个僵尸', '完成一次出行并带回至少三件物资', '招募英雄'];
/**
 * `Array.from` passes undefined and the index, so only the index counts. Rows 0 and 1 can be
 * claimed, 2 to 6 are open, and 7 and 8 are already claimed. The bar's divisor 8 belongs to the
 * nine rows in `tasks`: it is empty at index 0 and full at index 8.
 */
const task = (_: unknown, i: number): NodeSpec =>
  card('n_row', { w: 680, h: 150 }, [
    cell('n_reward', {
      size: 104,
      quality: 2 + (i % 4),
      icon: ['img_icon', `img/item/img_item_${i + 1}`],
      count: ['lbl_num', `x${(i + 1) * 20}`],
      x: -270,
    }),
    label('lbl_name', TASKS[i % 3], { style: 'heading', align: 'left', x: -200, y: 30, w: 340 }),
    bar('pre_done', { x: -30, y: -26, w: 340, progress: i / 8, label: ['lbl_done', `${i * 12}/100`] }),
    button('btn_get', i < 2 ? '领取' : i > 6 ? '已领取' : '前往', {
      size: 'small',
      tone: i < 2 ? 'amber' : i > 6 ? 'grey' : 'blue',
      x: 248,
    }),
  ]);

/**
 * The list ends 120 above the bottom, the same number that the footer gets, so change both
 * together.
 */
const tasks = (): NodeSpec =>
  screen({ name: 'ui_tasks', title: '任务' }, [
    tabs(
      'n_tabs',
      [
        ['btn_day', '每日'],
        ['btn_week', '每周'],
        ['btn_ever', '成就'],
      ],
      { top: HEADER + 22, w: 680, badge: true },
    ),
    list('n_scrMap', { w: 720, top: HEADER + 100, bottom: 120 }, Array.from({ length: 9 }, task)),
    footer('n_down', 120, [
      countdown('lbl_time', '06:59:12', { x: -250 }),
      button('btn_all', '全部领取', { x: 190, w: 280, badge: true }),
    ]),
  ]);

/**
 * Index 0 to 6 gives the qualities 1 to 7, then they repeat: index 8 has quality 2 and costs 540.
 * The tag appears at 0, 4 and 8, once in each row of the shop.
 */
const offer = (_: unknown, i: number): NodeSpec =>
  card('pre_item', { w: 212, h: 262 }, [
    label('lbl_name', ['绷带包', '子弹箱', '神秘工具箱'][i % 3], { y: 100, w: 190 }),
    cell('n_cell', {
      quality: 1 + (i % 7),
      icon: ['img_icon', `img/item/img_item_${i + 10}`],
      count: ['lbl_num', 'x5'],
      y: 18,
    }),
    button('btn_buy', '', {
      size: 'small',
      w: 180,
      y: -86,
      price: { icon: 'img/item/img_item_5', text: 60 * (i + 1) },
    }),
    ...(i % 4 ? [] : [tag('n_hot', '热卖', { x: 66, y: 74 })]),
  ]);

/**
 * The inner arrays hold shop-wide indices, which are passed on explicitly. With `map(offer)`,
 * every row would get the positions 0 to 2 and show the same three offers.
 */
const shop = (): NodeSpec =>
  screen({ name: 'ui_shop', hud: true }, [
    list('n_scrMap', { w: 720, top: HUD.top, bottom: HUD.bottom }, [
      section('lbl_daily', '每日特惠', { h: 60 }),
      column('n_goods', [[0, 1, 2].map((i) => offer(0, i)), [3, 4, 5].map((i) => offer(0, i))], { gap: 14 }),
      section('lbl_more', '军需补给', { h: 60 }),
      column('n_goods', [[6, 7, 8].map((i) => offer(0, i))], { gap: 14 }),
    ]),
  ]);

export const exampleScreens: Record<string, () => NodeSpec> = {
  'look-rewards': rewards,
  'look-settings': settings,
  'look-question': question,
  'look-tasks': tasks,
  'look-shop': shop,
};

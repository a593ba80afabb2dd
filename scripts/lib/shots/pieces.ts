/** Pages that show the UI elements in different states. */
import type { NodeSpec } from '../../../src/engine';
import * as ui from '../../../src/ui';
import { ICONS, COLOR_ICONS } from '../../../src/ui/pictures';
import { exampleScreens } from './example-screens';

const { button, cell, image, label, node, row, COLOR, BAR_COLOR } = ui;
/**
 * `as const` keeps the literal tone names for type checks. The small buttons on the first page
 * have one text per tone and are centred on the third, so a new tone needs a text and new
 * positions there.
 */
const TONES = ['amber', 'green', 'blue', 'cream', 'red'] as const;

/**
 * The panel is placed by its distances from the edges and starts 16 units below the header. The
 * children bring their own coordinates, so a page has to keep them inside the panel by itself.
 */
const page = (title: string, children: NodeSpec[]): NodeSpec =>
  ui.screen({ name: 'look', title }, [
    ui.card('n', { top: ui.HEADER + 16, bottom: 20, left: 16, right: 16 }),
    ...children,
  ]);

/**
 * The tones fill two columns from the top: index 0 is at (-172, 440), index 1 at (172, 440) and
 * index 4 at (-172, 224). That leaves (172, 224) for the large button, so a sixth tone would cover
 * it. The small buttons are 124 wide at steps of 132, which leaves gaps of 8. The page arrows are
 * moved by adding 262 to the x that each one already has, which keeps the distance between them.
 */
const buttons = (): NodeSpec =>
  page('按钮与标签', [
    ...TONES.map((tone, i) => button(`b${i}`, '领取奖励', { tone, x: i % 2 ? 172 : -172, y: 440 - 108 * (i >> 1) })),
    button('b6', '出发', { size: 'large', x: 172, y: 224, icon: 'swords', badge: true }),
    ...TONES.map((tone, i) =>
      button(`s${i}`, ['升级', '确定', '分解', '查看', '已领取'][i], {
        size: 'small',
        tone,
        w: 124,
        x: (i - 2) * 132,
        y: 128,
      }),
    ),
    button('p1', '购买', { price: { icon: 'img/item/img_item_5', text: 280 }, x: -220, y: 34, w: 190 }),
    button('p2', '', { tone: 'green', price: { icon: 'img/item/img_item_4', text: '12.5K' }, y: 34, w: 190 }),
    button('p3', '招募十次再送一次', { tone: 'blue', x: 220, y: 34, w: 190 }),
    ui.tabs(
      't',
      [
        ['a', '所有'],
        ['b', '近战'],
        ['c', '枪械'],
        ['d', '防具'],
        ['e', '腰带'],
        ['f', '头盔'],
        ['g', '特殊'],
      ],
      { y: -50, w: 656 },
    ),
    ui.tabs(
      't2',
      [
        ['a', '每日任务'],
        ['b', '每周任务'],
        ['c', '成就'],
      ],
      { y: -134, w: 656, selected: 1, badge: true },
    ),
    ui.tabs(
      't3',
      [
        ['a', '战力'],
        ['b', '等级'],
        ['c', '击杀'],
      ],
      { x: -260, y: -300, vertical: true },
    ),
    ui.checkbox('k1', '跳过动画', { x: -130, y: -220, ticked: true }),
    ui.checkbox('k2', '批量开启', { x: 90, y: -220 }),
    ui.closeButton({ x: -130, y: -310 }),
    ui.roundButton('r', 'help', { x: -40, y: -310 }),
    ui.roundButton('r', 'pause', { x: 46, y: -310 }),
    ui.roundButton('r', 'gear', { x: 132, y: -310 }),
    ...ui.pageArrows('l', 'r', 80, { y: -310 }).map((a) => ({ ...a, x: (a.x ?? 0) + 262 })),
    ui.textInput('f', '请输入礼包码', { x: 70, y: -400 }),
    ui.tag('g1', '热卖', { x: -260, y: -480 }),
    ui.tag('g2', '限购3次', { x: -140, y: -480, color: 0xf39a22 }),
    ui.countdown('c', '06:59:12', { x: 30, y: -480 }),
    ui.stars('st', 5, { x: 220, y: -480 }),
    ui.pill('p', 'img/item/img_item_4', { x: -250, y: -560, text: '12.3K', plus: 'm' }),
    ui.pill('p', 'img/item/img_item_5', { x: -78, y: -560, text: '860' }),
    ui.cost('co', { x: 100, y: -560, icon: ['i', 'img/item/img_item_2'], have: ['h', '1250'], need: ['n', '/800'] }),
    ui.cost('co', { x: 262, y: -560, icon: ['i', 'img/item/img_item_6'], have: ['h', '1'], need: ['n', '/10'] }),
  ]);

/**
 * Indexed by quality. Qualities start at 1 here, so the first entry only fills index 0.
 */
const CELL_NAMES = ['', '生锈铁管', '消防斧', '警用盾牌', '黑市狙击枪', '黄金左轮', '猩红电锯', '零号原型'];
/**
 * Five of the seven qualities fill the row at y 426. The other two start the row at y 262, at x
 * -260 and -130, and the two cells without a title continue it at 75 and 185. Counts are looked up
 * by index but names by quality, so quality 3 gets x300 and the fourth entry of `CELL_NAMES`.
 */
const cells = (): NodeSpec =>
  page('格子、进度与文字', [
    ...[1, 2, 3, 4, 5, 6, 7].map((quality, i) =>
      ui.rewardCell('c', {
        quality,
        icon: ['i', `img/item/img_item_${quality}`],
        count: ['n', ['x1', 'x20', 'x300', 'x12.5K', 'x1.2M', 'x3', 'x60'][i]],
        title: ['t', CELL_NAMES[quality]],
        x: (i < 5 ? i - 2 : i - 7) * 130,
        y: i < 5 ? 426 : 262,
      }),
    ),
    ...(['lock', 'random', 'select', 'tick', 'reinforcedMark'] as const).map((mark, i) => {
      // The option's key is the mark being shown, but its value is the same name each time. This
      // lets the loop below find the child without knowing which of the five marks it is. The spec
      // is kept in a variable because it's changed before it becomes a node.
      const spec = cell('c', {
        quality: 3,
        icon: ['i', 'img/ui_weapon/ui_meleeWeapon_3'],
        level: 'l',
        [mark]: 'mark',
        badge: 'red',
        x: (i - 2) * 130,
        y: 110,
      });
      // This only looks at direct children, and a spec without children is skipped.
      for (const child of spec.children ?? []) {
        // Full opacity shows the mark clearly, whatever opacity the cell gave it.
        if (child.name === 'mark') child.opacity = 255;
        // Only the second cell, the one with `random`, shows its badge. The others keep theirs
        // inactive, so the row has both states.
        if (child.name === 'red') child.active = i === 1;
      }
      return spec;
    }),
    ...[92, 72].map((size, i) =>
      cell('c', { size, quality: 5, icon: ['i', 'img/item/img_item_9'], count: ['n', 'x5'], x: 75 + i * 110, y: 262 }),
    ),
    ui.bar('b', { x: -160, y: 10, label: ['l', '4520/8000'], progress: 0.565 }),
    ui.bar('b', { x: 160, y: 10, color: BAR_COLOR.hp, progress: 0.9, h: 34, label: ['l', '742/980'] }),
    ui.bar('b', { x: -160, y: -30, color: BAR_COLOR.foe, progress: 0.3, h: 14 }),
    ui.bar('b', { x: 160, y: -30, color: BAR_COLOR.shield, progress: 0.06, h: 12 }),
    ui.bar('b', { y: -76, w: 620, h: 32, progress: 0.72, glint: 'g', label: ['l', '正在整理背包 72%'] }),
    ui.section('s', '今日收获', { y: -130 }),
    ...(['heading', 'body', 'note'] as const).map((style, i) =>
      label('l', `第3天·老城菜市场 128`, { style, align: 'left', x: -310, y: -180 - i * 40 }),
    ),
    label(
      'l',
      '活着回来的人，都值得一顿热饭。这一段文字给人细读，所以用系统字体，行距也更大，放得下就保持原来的大小。',
      { style: 'paragraph', w: 320, h: 160, x: 170, y: -240 },
    ),
    ui.stat('n', 'stat_melee', '近战攻击', { value: 1280, x: -170, y: -320 }),
    ui.stat('n', 'stat_gun', '枪械攻击', { value: 2310, x: -170, y: -364 }),
    ui.stat('n', 'stat_def', '防御', { value: 430, x: -170, y: -408 }),
    ui.stat('n', 'stat_hp', '生命', { value: '12.5K', x: -170, y: -452 }),
    ui.stat('n', 'stat_crit', '暴击率', { value: '12%', x: 170, y: -364 }),
    ui.stat('n', 'stat_critHurt', '暴击伤害', { value: '150%', x: 170, y: -408 }),
    ui.stat('n', 'stat_dodge', '闪避', { value: '8%', x: 170, y: -452 }),
    ui.glass('g', { y: -550, w: 656, h: 110 }, [
      ...(['hurt', 'crit', 'heal', 'big', 'light', 'pale'] as const).map((style, i) =>
        label('l', ['128', '暴击356', '+40', 'x99', '白字', '说明文字'][i], { style, x: (i - 2.5) * 106 }),
      ),
    ]),
  ]);

/**
 * The icons from `ICONS` are tinted slate and sit in a node of the list's cell size, while those
 * from `COLOR_ICONS` get no tint and are scaled to 72 themselves. New entries in either list
 * appear here without a change. The chests stand at x -250, -125 and 0 for n = 1, 2 and 3, each
 * open one 120 below its closed one. They and the other samples have fixed places that don't move
 * when the icon list grows, so a longer list can run into them.
 */
const icons = (): NodeSpec =>
  ui.screen({ name: 'look', title: '图标与宝箱' }, [
    ui.list('l', { w: 720, top: ui.HEADER, bottom: 0, columns: 8, cell: 72, gap: 10 }, [
      ...ICONS.map((g) => node('g', { w: 72, h: 72 }, [image('i', g, { color: COLOR.slate })])),
      ...COLOR_ICONS.map((s) => image('i', s, { w: 72, h: 72 })),
    ]),
    ...([1, 2, 3] as const).flatMap((n) => [
      image('c', `chest_${n}`, { x: -250 + n * 125 - 125, y: -300 }),
      image('c', `chest_${n}_open`, { x: -250 + n * 125 - 125, y: -420 }),
    ]),
    ui.ribbon('r', '胜利归来', { x: 180, y: -270, w: 320 }),
    ui.ribbon('r', '全军覆没', { x: 180, y: -360, w: 320, color: 0x7f93a3 }),
    ui.bubble('b', '前面的超市还亮着灯，要不要去看看？', { x: 180, y: -560, tail: -30 }),
    row(
      'x',
      ['img_bqshangzhen', 'img_gongzuoz', 'img_zhenwang', 'img_fangshouzb'].map((name) =>
        image('s', `img/ui/${name}`, { w: 84, h: 34 }),
      ),
      { x: -160, y: -510 },
    ),
    ui.toast('t', 'l', { y: -600, children: [label('l', '背包已满，先去整理一下吧', { style: 'light', size: 30 })] }),
  ]);

/**
 * The keys are the names that the page accepts in its URL, and they're looked up before the game's
 * screens, so a key hides a screen with the same name. The values are functions, so only the
 * requested page is built. The example screens are spread last and would replace an entry above
 * that has the same key.
 */
export const sampleSheets: Record<string, () => NodeSpec> = {
  'look-buttons': buttons,
  'look-cells': cells,
  'look-icons': icons,
  ...exampleScreens,
};

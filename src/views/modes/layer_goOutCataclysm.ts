/*
 * Shows what awaits the player in one cataclysm level and lets him set up the team or enter. The
 * weather texts are built once when the module loads. `show` only stores the level, and `start`
 * then looks up its row in the table and turns the raw monster, level and drop data into the
 * lists, so `show` has to run first.
 */
import { UnorderedTeam } from '../../center/actions/unorderedTeam';
import { parseReward } from '../../center/gameTool/rewards';
import { cataclysmLevelName } from '../../center/sorties/levels';
import { defines, enums } from '../../configs';
import { Label } from '../../engine';
import { button, label, popup, row, section, well } from '../../ui';
import { LevelView, monsterList, rewardList } from './levelView';

const { gameMode } = enums;

/**
 * These entries start at rain, while `WEATHERS` starts at clear sky, so entry 0 here belongs to
 * weather 1. The skipped entry is that of fog, whose text contains no numbers.
 */
const [rain, , night, moon] = defines.weatherDt;
/**
 * Rounding hides floating-point noise: 100 * 0.29 yields 28.999999999999996, which is shown as
 * 29%.
 */
const percent = (ratio: number): string => `${Math.round(100 * ratio)}%`;
/** Name and effect of each kind of weather, indexed by its number. */
const WEATHERS = [
  ['晴天', '没有什么变化。'],
  ['雨天', `角色移速减${percent(rain[0])}、攻速减${percent(rain[1])}。`],
  ['雾天', '子弹有概率打偏。'],
  ['黑夜', `怪物移速加${percent(night[0])}、攻速加${percent(night[1])}、攻击加${percent(night[2])}。`],
  [
    '血月',
    `怪物索敌范围增加${moon[0]}倍、攻速加${percent(moon[1])}、攻击加${percent(moon[2])}，且获得${percent(moon[3])}吸血。`,
  ],
] as const;

/** The briefing for the next level of the cataclysm, with its weather. */
export class layer_goOutCataclysm extends LevelView {
  static readonly prefab = popup({ name: 'layer_goOutCataclysm', w: 680, title: ' ', gap: 14 }, [
    section('lbl_sky', '关卡天气'),
    well('n_weather', { w: 616, h: 120 }, [
      label('lbl_weather', '', { style: 'heading', y: 32, w: 580 }),
      label('lbl_effect', '', { y: -20, w: 580, h: 66 }),
    ]),
    section('lbl_monsters', '出现怪物'),
    monsterList(),
    section('lbl_drops', '关卡掉落'),
    rewardList('n_drops'),
    label('lbl_note', '过关才能带走掉落', { style: 'note', w: 600, h: 30 }),
    row(
      'n_buttons',
      [
        button('btn_follorList', '出发阵容', { w: 230, h: 104 }),
        button('btn_goOut', '进入关卡', {
          w: 300,
          h: 104,
          price: { icon: 'img/item/img_item_12', text: defines.costOil },
        }),
      ],
      { h: 104, gap: 16 },
    ),
  ]);

  private level = 1;

  override onLoad(): void {
    this.bindEvents();
    this.bindBtn(this.find('btn_follorList'), () => this.gd.open('layer_roleFollow', enums.team.cataclysm));
    // The level is read at the time of the tap, so binding the button before `show` has run does
    // no harm.
    this.bindBtn(this.find('btn_goOut'), () => this.goOut(gameMode.cataclysm, this.level));
  }

  show(level: number): void {
    this.level = level;
  }

  override start(): void {
    // Gives the player a team to start with even if he never opens the screen for choosing one.
    new UnorderedTeam(this.gd, enums.team.cataclysm).fillIfEmpty();
    const row = this.gd.mgr_table.getT_cataclysmConfig()[this.level];
    const { weather, monList, monLevel, levelReward } = row;
    this.find('lbl_title', Label).text = cataclysmLevelName(row);
    // Writes name and effect to the two labels in one go. `weather` must be an index of
    // `WEATHERS`, from 0 to 4, because any other number yields `undefined`, which can't be
    // destructured.
    [this.find('lbl_weather', Label).text, this.find('lbl_effect', Label).text] = WEATHERS[weather];
    // Qualities count from 1 and the array from 0, so quality 1 takes `monLevel[0]`.
    this.showMonsters(monList, (quality) => monLevel[quality - 1]);
    // "250_7_48_3" contains the chance in thousandths, the type, the id and the count. Each reward is listed only once.
    const drops = new Set(levelReward.flat().map((drop) => drop.split('_').slice(1, 3).join('_')));
    // Chance and count were cut off before the set was built, since otherwise "250_7_48_3" and
    // "100_7_48_5" would be two entries. Both become "7_48", and the appended 0 restores the count
    // field that `parseReward` reads.
    this.showRewards(
      'n_drops',
      [...drops].map((drop) => parseReward(`${drop}_0`)),
    );
  }
}

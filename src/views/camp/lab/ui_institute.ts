/*
 * Builds the lab screen around the machine, and shows the odds of the current and next level with
 * the conditions for upgrading. The odds change only with the level, so they are filled on opening
 * and after an upgrade. The conditions and the price are also refreshed when the player's
 * resources change. Closing the screen passes an unfinished automatic run to the background, and
 * opening it shows the cards found there.
 */
import { popCardsFoundWhileAway, labRequirements, upgradeLab } from '../../../center/actions/camp';
import { RESULT_COLUMNS } from '../../../center/hub/research';
import { enums } from '../../../configs';
import { Label, type NodeSpec } from '../../../engine';
import {
  button,
  card,
  COLOR,
  footer,
  glass,
  HEADER,
  image,
  label,
  node,
  redDot,
  roundButton,
  screen,
  setAvailableLook,
} from '../../../ui';
import type { PictureName, ColorIcon } from '../../../ui';
import { bindBadge } from '../../host/badge';
import { BaseView } from '../../host/baseView';
import { showFailure } from '../../shop/showFailure';
import { Machine, machine } from './machine';

const { tipStr, topValueType } = enums;
/**
 * Limit for the displayed number of held cores: 9999 is shown in full, 10000 as `9999+`.
 */
const MAX_SHOWN = 9999;

/** Icons of the possible results of a draw, in the order of `RESULT_COLUMNS`. */
const RESULT_ICONS: readonly PictureName[] = [
  ...[0, 1, 2, 3, 4].map((quality): PictureName => `img/ui_roleHead/img_rwbiao_${quality}`),
  `img/item/img_item_${topValueType.instituteDNA}`,
];
/** Names of gear qualities. Half steps are the qualities of reinforced gear. */
const QUALITY_NAMES: Partial<Record<number, string>> = {
  2: '绿色',
  3: '蓝色',
  4: '紫色',
  4.5: '紫S',
  5: '金色',
  5.5: '金S',
  6: '红色',
};

/** Odds of one lab level, in two columns. */
const odds = (side: string, title: string, x: number): NodeSpec =>
  node(`n_${side}`, { x }, [
    label(`lbl_${side}`, title, { style: 'note', y: 52 }),
    ...RESULT_ICONS.map((icon, i) =>
      node(`n_${side}${i}`, { x: i % 2 ? 18 : -156, y: 12 - 42 * Math.floor(i / 2) }, [
        image('img', icon, { x: 28, scale: i < 5 ? 0.62 : 0.4 }),
        label(`lbl_${side}${i}`, '', { x: 62, align: 'left', size: 24 }),
      ]),
    ),
  ]);

const menuButton = (name: string, text: string, icon: ColorIcon, layout: { x: number; y: number }): NodeSpec =>
  node(name, { w: 104, h: 108, ...layout }, [
    glass('n_ground', { w: 104, h: 108, opacity: 120 }),
    image('img', icon, { y: 16, w: 68, h: 68 }),
    label('lbl', text, { style: 'name', size: 24, y: -34, w: 98 }),
    redDot({ x: 44, y: 46 }),
  ]);

/**
 * The names built here are a contract with `showRequirement`, which finds the text as
 * `<name>_text` and the tick as `img_met` inside the node.
 */
const condition = (name: string, y: number): NodeSpec =>
  node(name, { x: -330, y }, [
    image('img_met', 'img/ui/img_dagou', { x: 18, scale: 0.7 }),
    label(`${name}_text`, '', { x: 44, align: 'left', w: 320 }),
  ]);

/** The research lab, where the player draws zombie cards. Higher lab levels improve the odds. */
export class ui_institute extends BaseView {
  /**
   * The names of the nodes are looked up again in `onLoad`, `refresh` and `initBuildUpLevel`, so
   * renaming one here means changing it there too.
   */
  static readonly prefab = screen({ name: 'ui_institute', title: '研究所' }, [
    machine,
    menuButton('btn_card', '卡牌', 'cards', { x: -296, y: 190 }),
    menuButton('btn_atlas', '图鉴', 'zombie', { x: -296, y: 66 }),
    menuButton('btn_pass', '通行证', 'pass', { x: 296, y: 190 }),
    menuButton('btn_gift', '礼包', 'gift', { x: 296, y: 66 }),
    card('n_odds', { top: HEADER + 20, w: 692, h: 240 }, [
      label('lbl_labLevel', '', { style: 'heading', size: 28, y: 90 }),
      roundButton('btn_help', 'help', { x: 316, y: 88, w: 52, h: 52 }),
      odds('now', '当前等级概率', -168),
      odds('next', '下个等级概率', 168),
    ]),
    footer('n_growth', 236, [
      label('lbl_needs', '升级条件:', { style: 'light', x: -330, y: 64, align: 'left' }),
      condition('n_day', 12),
      condition('n_gear', -38),
      button('btn_upLevel', '升级', {
        x: 160,
        y: 4,
        w: 250,
        h: 108,
        price: { icon: `img/item/img_item_${topValueType.instituteCore}`, text: '' },
      }),
      roundButton('btn_levelHelp', 'help', { x: 324, y: 64, w: 52, h: 52 }),
    ]),
  ]);

  private readonly machine = this.find('n_machine', Machine);

  override onLoad(): void {
    // Each key is the name of a button node. The handlers are arrow functions, so they keep `this`
    // although they are called through the loop below.
    const buttons: Record<string, () => void> = {
      btn_card: () => this.gd.open('ui_zombCard'),
      btn_pass: () => this.gd.open('ui_cardPassCheck'),
      btn_gift: () => this.gd.open('layer_cardGift'),
      btn_atlas: () => this.gd.open('layer_atlas', 'cards'),
      btn_help: () => this.gd.open('layer_instituteInfo'),
      btn_levelHelp: () => this.gd.open('layer_instituteInfo', enums.labPage.levels),
      btn_upLevel: () => this.btn_upLevel_cb(),
      btn_close: () => this.btn_close_cb(),
    };
    for (const [name, open] of Object.entries(buttons)) this.bindBtn(this.find(name), open);
    // Not filtered by type, so a change of another resource also refreshes the conditions.
    this.on('onTopValueChange', this.initBuildUpLevel);
  }

  override start(): void {
    const { gameTool } = this.gd;
    gameTool.initAllGetCardInfo();
    this.refresh();
    this.initBuildUpLevel();
    bindBadge(this, this.find('btn_pass'), 'cardPass');
    bindBadge(this, this.find('btn_card'), 'cardLevels');
    // Show the cards that were found by background research.
    gameTool.showRewards(popCardsFoundWhileAway(this.gd));
  }

  // Levels

  private refresh(): void {
    // Depends only on the lab level. At the highest level there is no next row, so the results on
    // the right are hidden, the title above them says so, and the footer with the upgrade button
    // disappears.
    const { gd } = this;
    const next = gd.nextLabRow();
    this.find('lbl_labLevel', Label).text = `研究所等级: ${gd.labLevel()}`;
    for (const [side, row] of [['now', gd.labRow()!] as const, ['next', next] as const]) {
      RESULT_COLUMNS.forEach((column, i) => {
        // The index links a column of `RESULT_COLUMNS` to the node that `odds` created for the
        // icon at the same position. Both lists need the same order and length.
        this.find(`n_${side}${i}`).active = !!row;
        // The table holds hundredths of a percent: 2500 becomes 250000 / 10000 = 25%. Rounding
        // down first leaves at most four decimals, so 12.5 is shown as 0.125%.
        if (row) this.find(`lbl_${side}${i}`, Label).text = `: ${Math.floor(100 * row[column]) / 10000}%`;
      });
    }
    this.find('lbl_next', Label).text = next ? '下个等级概率' : '已满级';
    this.find('n_growth').active = !!next;
  }

  private initBuildUpLevel(): void {
    const { gd } = this;
    // The requirements for leaving a level are stored in the row of that level, not in the row of
    // the next one.
    const [day, gear, cores] = gd.labRow()!.upLevelDt;
    const { isDayMet, isGearMet } = labRequirements(gd);
    this.showRequirement('n_day', `主线通关${day}天`, isDayMet);
    // A quality without an entry in `QUALITY_NAMES`, such as 1, is shown as white. 4.5 gives the
    // name of reinforced purple gear.
    this.showRequirement('n_gear', `至少拥有${QUALITY_NAMES[gear] ?? '白色'}装备 `, isGearMet);
    const held = gd.netData.instituteCore;
    // The price was left empty in the layout because it also shows the stock. With 12000 cores
    // held and 50 needed, it reads `(9999+/50)`.
    this.find('btn_upLevel').findDeep('lbl_cost')!.getComponent(Label)!.text =
      `(${held > MAX_SHOWN ? `${MAX_SHOWN}+` : held}/${cores})`;
    setAvailableLook(this.find('btn_upLevel'), isDayMet && isGearMet && held >= cores);
  }

  private showRequirement(name: string, text: string, isMet: boolean): void {
    const requirementLabel = this.find(`${name}_text`, Label);
    requirementLabel.text = text;
    requirementLabel.node.color = isMet ? COLOR.lime : COLOR.pale;
    // Both conditions have a child with this name, so the tick is searched for inside its own
    // node. It is hidden by opacity and stays active.
    this.find(name).getChildByName('img_met')!.opacity = isMet ? 255 : 0;
  }

  private btn_upLevel_cb(): void {
    const { gd } = this;
    // Keeps the level from changing through this button during a run, in which each draw reads its
    // animation speed from the row of the current level.
    if (this.machine.isPlaying) return this.showTip(tipStr.instituteGachaIng);
    // The look of the button doesn't decide anything here. `upgradeLab` accepts or refuses the
    // upgrade, and a refusal is explained to the player.
    const levelled = upgradeLab(gd);
    if (!levelled.ok) return showFailure(this, levelled);
    gd.mgr_game.playAudio(enums.audioType.chime);
    this.refresh();
    this.initBuildUpLevel();
  }

  private btn_close_cb(): void {
    // Must happen before closing, while the machine still holds its counters. If no automatic run
    // is active, this call does nothing.
    this.machine.continueInBackground();
    this.closeSelf();
  }
}

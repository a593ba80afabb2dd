import { endDay, LOST, NIGHT_LOST, WON, type DayEnd } from '../../../center/sorties/day';
import { enums } from '../../../configs';
import { component, input, Label, Layout, ScrollView, viewport, type Node } from '../../../engine';
import type { CommonGetDt } from '../../../libs/payloads';
import { CELL, label, list, node, section } from '../../../ui';
import { labelVariants } from '../../../ui/picture-variants';
import { ResultView, resultScreen } from '../../modes/resultView';
import { ArtPrefetch } from '../../world/artPrefetch';
import { defeatHintList, showDefeatHints } from './defeatHints';
import { centerSingleRow, showLoot } from './pre_hardReward';

/** Advice for the player, by result of the day. */
const NEXT_TIPS = {
  [WON]: '',
  [LOST]: '这一天还没过去。先治好伤，升升级，再出发。',
  [NIGHT_LOST]: '天亮了，新的一天照常开始。夜里边退边打，别被围住。',
};

/** Additional height of the panel if there are hints. */
const HINTS_HEIGHT = 100;
/** Vertical distance between the text and the hints. */
const HINTS_OFFSET = 92;

const COLUMNS = 5;
const GAP = 10;
const WIDTH = COLUMNS * (CELL + GAP) + GAP;
const ROW_HEIGHT = CELL + GAP;
const LIST_PADDING = 6;
/** Height of the loot list in the prefab, and of the text that replaces it if there is no loot. */
const LOOT_HEIGHT = 206;
const EMPTY_NOTE_HEIGHT = 74;
/** On a screen of the usual height, the loot list can grow to this height. More loot has to be scrolled. */
const MAX_LOOT_HEIGHT = 2.4 * ROW_HEIGHT;
const USUAL_SCREEN_HEIGHT = 1280;

/** Result screen of a day in the streets or of a lost night. A won day earns rewards, and a lost day is repeated. */
export class layer_dayEnd extends ResultView {
  static readonly prefab = resultScreen('layer_dayEnd', 760, -60, [
    node('n_dayReward', { y: 182 }, [
      section('lbl_dayReward', '过关奖励'),
      ...['n_rewardList', 'n_rewardList2'].map((name, i) =>
        node(name, { h: CELL, y: -94 - i * ROW_HEIGHT }, [], [component(Layout, { type: 'row', spacingX: GAP })]),
      ),
    ]),
    node('n_loot', { y: -32 }, [
      section('lbl_loot', '关卡获得'),
      list('n_lootList', {
        w: WIDTH,
        h: LOOT_HEIGHT,
        y: -138,
        columns: COLUMNS,
        gap: GAP,
        pad: LIST_PADDING,
        content: 'n_levelRewardList',
      }),
      label('lbl_noLoot', '这趟什么也没翻到', { style: 'note', y: -72, active: false }),
    ]),
    label('lbl_next', '', { w: 560, h: 80, y: 40 }),
    defeatHintList({}),
  ]);

  private isEndType: DayEnd = WON;
  /** Whether the screen is closing, so that further taps are ignored. */
  private isVideo = false;

  override onLoad(): void {
    const { gd } = this;
    gd.mgr_game.pauseGame();
    input.multiTouch = false;
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
    gd.mgr_res.loadResPb('layer_crossStage', () => {});
  }

  show(end: DayEnd): void {
    this.isEndType = end;
  }

  override start(): void {
    const { isEndType: end } = this;
    const isWon = end === WON;
    this.find('lbl_next', Label).text = NEXT_TIPS[end];
    this.find('n_dayReward').active = isWon;
    this.find('n_loot').active = end !== NIGHT_LOST;
    const { loot, rewards } = endDay(this.gd, end);
    const rewardCells = isWon ? this.showRewards(rewards) : [];
    if (!isWon) this.fitToEnd(end);
    if (!isWon) showDefeatHints(this, this.btn_close_cb, this.makeRoom);
    const cells = showLoot(this.find('n_levelRewardList'), loot);
    this.find('lbl_noLoot').active = !cells.length;
    if (end !== NIGHT_LOST) this.fitToLoot(cells.length);
    centerSingleRow(this.find('n_levelRewardList'), cells.length, COLUMNS);
    this.announce(labelVariants.layer_dayEnd.sp_titleList[end - 1], isWon);
    this.popUp([...rewardCells, ...cells]);
    this.scheduleOnce(this.preloadCamp);
  }

  /** Makes room for the hints between the text and the loot. */
  private makeRoom(): void {
    this.growPanel(HINTS_HEIGHT / 2);
    this.find('lbl_next').y += HINTS_HEIGHT / 2;
    this.find('n_hints').y = this.find('lbl_next').y - HINTS_OFFSET;
    this.find('n_loot').y -= HINTS_HEIGHT / 2;
  }

  /** Makes the panel smaller, because there are no rewards after a defeat. */
  private fitToEnd(end: DayEnd): void {
    this.growPanel(end === LOST ? -70 : -190);
    this.find('lbl_next').y = end === LOST ? 96 : -47;
    this.find('n_loot').y = 24;
  }

  /** Makes the loot list and the panel as high as the loot, if the screen is high enough. */
  private fitToLoot(itemCount: number): void {
    const contentHeight = Math.ceil(itemCount / COLUMNS) * ROW_HEIGHT - GAP + 2 * LIST_PADDING;
    const maxHeight = MAX_LOOT_HEIGHT + Math.max(viewport.height - USUAL_SCREEN_HEIGHT, 0);
    const height = itemCount ? Math.min(contentHeight, maxHeight) : EMPTY_NOTE_HEIGHT;
    const { node, view } = this.find('n_lootList', ScrollView);
    node.height = view.height = height;
    const growth = (height - LOOT_HEIGHT) / 2;
    this.growPanel(growth);
    for (const name of ['n_dayReward', 'n_loot', 'lbl_next', 'n_hints']) this.find(name).y += growth;
  }

  /** Extends the panel by `amount` at the top and at the bottom. */
  private growPanel(amount: number): void {
    this.find('n_panel').height += 2 * amount;
    this.find('n_title').y += amount;
    this.find('btn_close').y -= amount;
  }

  /** Splits the rewards into two rows if they don't fit in one. */
  private showRewards(rewards: readonly CommonGetDt[]): Node[] {
    const isLong = rewards.length > COLUMNS;
    const first = isLong ? Math.ceil(rewards.length / 2) : rewards.length;
    if (isLong) {
      this.growPanel(ROW_HEIGHT / 2);
      this.find('n_dayReward').y += ROW_HEIGHT / 2;
      this.find('n_loot').y -= ROW_HEIGHT / 2;
    }
    return [
      ...showLoot(this.find('n_rewardList'), rewards.slice(0, first)),
      ...showLoot(this.find('n_rewardList2'), rewards.slice(first)),
    ];
  }

  // Return to the camp

  /** Preloads the camp's pictures while the player looks at the loot. */
  private preloadCamp(): void {
    const prefetch = new ArtPrefetch(this.gd);
    prefetch.addCamp();
    this.schedule(() => prefetch.preload(), 0.1);
  }

  private btn_close_cb(): void {
    if (this.isVideo || !this.node.opacity) return;
    this.isVideo = true;
    if (this.isEndType !== WON) {
      this.end();
      return;
    }
    // The day ends only if the loading screen can be loaded. Otherwise, the player can try again.
    this.gd.mgr_res.loadResPb('layer_crossStage', (loadingScreen) => {
      if (!this.valid) return;
      if (loadingScreen) {
        this.end();
        return;
      }
      this.isVideo = false;
      this.showTip(enums.tipStr.waitLoading);
    });
  }

  private end(): void {
    const { gd, isEndType: end } = this;
    input.multiTouch = true;
    gd.mgr_game.resetGoOutItem();
    gd.mgr_game.resetBossRewardItemList();
    if (end === WON) this.driveHome();
    else if (end === LOST) this.repeatDay();
    else {
      gd.mgr_game.endNight();
      this.leave();
    }
  }

  private driveHome(): void {
    this.gd.open('layer_crossStage', enums.drive.home).onOpen(() => this.goHome());
  }

  /** Repeats the same day. With `false`, `toTomorrow` changes night to day without starting a new day. */
  private repeatDay(): void {
    this.gd.mgr_game.toTomorrow(false);
    this.goHome();
  }

  private goHome(): void {
    this.emit('onInitShowMap', { targeMapId: 0, fromId: enums.mapType.outMap });
    this.leave();
  }

  private leave(): void {
    this.gd.mgr_game.resumeGame();
    this.closeSelf();
  }
}

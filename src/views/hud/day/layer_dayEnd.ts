import { parseItem } from '../../../center/gameTool/rewards';
import { enums, type TopValueType } from '../../../configs';
import { component, input, Label, Layout, Sprite, tween, type Node } from '../../../engine';
import type { CommonGetDt } from '../../../libs/payloads';
import { button, CELL, image, label, list, node, section, shade } from '../../../ui';
import { screenPictures, screenTexts } from '../../../ui/screen-pictures';
import { BaseView } from '../../host/baseView';
import { LaterArt } from '../../world/laterArt';
import { HOME, type layer_crossStage } from '../sortie/layer_crossStage';
import { showLoot } from './pre_hardReward';

const { audioType, commonType, dayTaskType, mapType, sixDayTaskType, task, topValueType } = enums;

/** Seconds for which a hero falls before his result covers him. */
const FALL = 0.7;

/** How it ended: home through the door; dead in the streets, or given up; the camp has fallen. */
const WON = 1;
const LOST = 2;
const NIGHT_LOST = 3;
type End = typeof WON | typeof LOST | typeof NIGHT_LOST;

/** What comes next, for whoever has not won. */
const NEXT = {
  [WON]: '',
  [LOST]: '这一天还没过去。先治好伤，升升级，再出发。',
  [NIGHT_LOST]: '天亮了。修好围栏，新的一天照常开始。',
};

/** The first gift’s state while nothing waits to be claimed and more can be bought. */
const NOTHING_WAITS = 4;
const FUND_DAY = 14;

const COLUMNS = 5;
const GAP = 10;
const WIDTH = COLUMNS * (CELL + GAP) + GAP;
const LINE = CELL + GAP;
/** Below the middle of the banner. */
const TITLE = -52;

/** Ends the day in the streets, or a lost night: pays, lists the loot and moves the clock on. */
export class layer_dayEnd extends BaseView {
  static readonly prefab = node('layer_dayEnd', {}, [
    shade('n_mask', 110),
    image('n_panel', 'panel_plain', { w: 676, h: 760, y: -60 }),
    node('n_dayReward', { y: 182 }, [
      section('lbl_dayReward', '过关奖励'),
      ...['n_rewardList', 'n_rewardList2'].map((name, i) =>
        node(name, { h: CELL, y: -94 - i * LINE }, [], [component(Layout, { type: 'row', spacingX: GAP })]),
      ),
    ]),
    node('n_loot', { y: -32 }, [
      section('lbl_loot', '关卡获得'),
      list('n_lootList', {
        w: WIDTH,
        h: 206,
        y: -138,
        columns: COLUMNS,
        gap: GAP,
        pad: 6,
        content: 'n_levelRewardList',
      }),
      label('lbl_noLoot', '这趟什么也没翻到', { style: 'note', y: -94, active: false }),
    ]),
    label('lbl_next', '', { w: 560, h: 80, y: 40 }),
    button('btn_close', '返回营地', { size: 'large', y: -346 }),
    node('n_title', { y: 330 }, [
      image('img_titleBg', 'img/screens/result_won'),
      label('lbl_title', '', { style: 'big', y: TITLE, w: 380 }),
    ]),
  ]);

  private isEndType: End = WON;
  /** It has been left. */
  private isVideo = false;

  override onLoad(): void {
    const { gd } = this;
    gd.mgr_game.pauseGame();
    input.multiTouch = false;
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
    gd.mgr_res.loadResPb('layer_crossStage', () => {});
  }

  initShow(end: End): void {
    this.isEndType = end;
  }

  override start(): void {
    const { isEndType: end } = this;
    const isWon = end === WON;
    const { sp_titleListBg: banners } = screenPictures.layer_dayEnd;
    this.find('img_titleBg', Sprite).picture = banners[isWon ? 0 : 1];
    this.find('lbl_title', Label).text = screenTexts.layer_dayEnd.sp_titleList[end - 1];
    this.find('lbl_next', Label).text = NEXT[end];
    this.find('n_dayReward').active = isWon;
    this.find('n_loot').active = end !== NIGHT_LOST;
    const loot = this.readLoot();
    if (isWon) this.payDay();
    else this.shrink(end);
    const cells = showLoot(this.find('n_levelRewardList'), end === NIGHT_LOST ? [] : loot);
    this.find('lbl_noLoot').active = !cells.length;
    // Few stand in the middle.
    if (cells.length < COLUMNS) {
      this.find('n_levelRewardList', Layout).left = (WIDTH - cells.length * LINE + GAP) / 2;
    }
    this.appear();
    this.fetchCamp();
  }

  /** Without the day's reward the panel is lower. */
  private shrink(end: End): void {
    this.stretch(end === LOST ? -70 : -190);
    this.find('lbl_next').y = end === LOST ? 96 : -47;
    this.find('n_loot').y = 24;
  }

  /** Up and down by so much. */
  private stretch(by: number): void {
    this.find('n_panel').height += 2 * by;
    this.find('n_title').y += by;
    this.find('btn_close').y -= by;
  }

  private appear(): void {
    const { mgr_game } = this.gd;
    const title = this.find('n_title');
    const sing = (): void => mgr_game.playAudio(this.isEndType === WON ? audioType.happy : audioType.lost);
    // First one sees him fall.
    if (mgr_game.playerTs?.roleState === enums.roleState.die) {
      this.node.opacity = 0;
      this.scheduleOnce(sing, FALL);
      tween(this.node).delay(FALL).to(0.15, { opacity: 255 }).start();
    } else sing();
    title.scale = 0.6;
    tween(title).to(0.12, { scale: 1.08 }).to(0.08, { scale: 1 }).start();
  }

  // What it brings

  /** All that was found on the way. What bosses have dropped belongs to a day that is won. */
  private readLoot(): CommonGetDt[] {
    const { goOutItemList_hard, bossRewardItemList } = this.gd.mgr_game;
    const loot = Object.entries(goOutItemList_hard).flatMap(([type, counts]) =>
      Object.entries(counts).map(([id, count]) => {
        const isHeld = this.isEndType !== WON && Number(type) === commonType.item;
        return { cType: Number(type), cId: Number(id), cNum: count - (isHeld ? (bossRewardItemList[id] ?? 0) : 0) };
      }),
    );
    const isFirst = ({ cType, cId }: CommonGetDt): boolean =>
      cType === commonType.item && cId === topValueType.partKillReward;
    return loot.filter(({ cNum }) => cNum > 0).sort((a, b) => Number(isFirst(b)) - Number(isFirst(a)));
  }

  private payDay(): void {
    const { gd } = this;
    const { curDay } = gd.mgr_game;
    gd.mgr_game.payBossRewards();
    if (gd.netData.taskRecord.type === task.stageClear) gd.addTaskRecordNum(curDay);
    gd.addTask(0, dayTaskType.pass, 1);
    gd.addSixDayTask(sixDayTaskType.pass, 1);
    const rewards = (gd.mgr_table.getT_mapLoadConfig()[curDay]?.dayReward ?? []).map(parseItem);
    for (const { cId, cNum } of rewards) gd.addTopValue(cNum, cId as TopValueType);
    this.showRewards(rewards);
    this.armOffers(curDay);
    gd.mgr_game.endDay();
  }

  /** In two lines when one is too short for them. */
  private showRewards(rewards: readonly CommonGetDt[]): void {
    const isLong = rewards.length > COLUMNS;
    const first = isLong ? Math.ceil(rewards.length / 2) : rewards.length;
    showLoot(this.find('n_rewardList'), rewards.slice(0, first));
    showLoot(this.find('n_rewardList2'), rewards.slice(first));
    if (!isLong) return;
    this.stretch(LINE / 2);
    this.find('n_dayReward').y += LINE / 2;
    this.find('n_loot').y -= LINE / 2;
  }

  /** What the player is offered once the day has turned, each once in his life. */
  private armOffers(day: number): void {
    const { gd } = this;
    const { mgr_game, netData } = gd;
    const { openShouDay, showThreeDayGift, opencharacterday } = gd.ad.disanfang.headInfo;
    if (gd.isHaveFirstGift() === NOTHING_WAITS && day >= openShouDay && !netData.isShowFirstGift) {
      mgr_game.isShowFirstGiftUi = true;
    }
    if (!netData.threeDayGiftGet && day >= showThreeDayGift && !netData.isShowThreeDayGift) {
      mgr_game.isShowThreeDayGiftUi = true;
    }
    const { getState, isShow } = netData.selfChooseRoleGift;
    if (!getState && day >= opencharacterday && !isShow) mgr_game.isShowSelfChooseGiftUi = true;
    if (day === FUND_DAY) mgr_game.isShowGrowthFundUi = true;
  }

  // The way home

  /** The camp comes while the player looks at his loot. */
  private fetchCamp(): void {
    const art = new LaterArt(this.gd);
    art.addCamp();
    this.schedule(() => art.isHere(), 0.1);
  }

  private btn_close_cb(): void {
    if (this.isVideo || !this.node.opacity) return;
    this.isVideo = true;
    if (this.isEndType !== WON) {
      this.end();
      return;
    }
    // The day isn't over before there is a curtain to come home behind.
    this.gd.mgr_res.loadResPb('layer_crossStage', (curtain) => {
      if (!this.valid) return;
      if (curtain) {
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
    this.showUI('layer_crossStage', true, null, (curtain: Node) => {
      curtain.getComponent<layer_crossStage>('layer_crossStage')!.initShow(HOME);
      this.goHome();
    });
  }

  private repeatDay(): void {
    this.gd.mgr_game.toTomorrow(false);
    this.gd.setIsSaveCache(true);
    this.goHome();
  }

  private goHome(): void {
    this.emit('onInitShowMap', { targeMapId: 0, fromId: mapType.outMap });
    this.leave();
  }

  private leave(): void {
    this.gd.mgr_game.resumeGame();
    this.closeSelf();
  }
}

import { claimDayChest } from '../../center/actions/claims';
import type { GD } from '../../center/GD';
import { enums } from '../../configs';
import { component, Label, Layout, ProgressBar, Sprite, type NodeSpec } from '../../engine';
import { resetRedPoints, showRedPoints } from '../../libs/tool/nodes';
import { bar, button, BAR_COLOR, glass, HUD, image, label, list, node, redDot, roundButton, screen } from '../../ui';
import { pictureVariants } from '../../ui/picture-variants';
import { bindBadge } from '../host/badge';
import { BaseView } from '../host/baseView';
import { showButtonBadge } from '../hud/top/badges';
import { RequestGuard } from '../host/requestGuard';
import { openTip } from '../rewards/pre_rewardShow';
import { ArtPrefetch } from '../world/artPrefetch';
import { modeButton, ENTRY_SIZE, MODE_ENTRIES, type ModeEntry } from './map/entries';

const { guide, responseGuide, tipStr, uiWindowType } = enums;
const OFFLINE_TIP = '网络不稳定，请检测网络后重新尝试!';

/** States of the three chests of a chapter: not reached yet, ready to claim, empty. */
const LOCKED = 1;
const READY = 2;
const CLAIMED = 3;
const CHESTS = [0, 1, 2];

/** Height of the main buttons, which stay in place while the rest scrolls. */
const FOOTER_HEIGHT = 126;
const PICTURE = { w: 600, h: 300 };
const CHEST_ROW_WIDTH = 560;
const COLUMNS = 4;

const chest = (i: number): NodeSpec =>
  node(`n_chest${i}`, { x: ((i + 1) / CHESTS.length - 0.5) * CHEST_ROW_WIDTH - 30, y: 34 }, [
    image(`btn_xiang${i}`, pictureVariants.ui_map.sp_boxList[2 * i], {
      scale: 0.8,
      children: [redDot({ x: 46, y: 40, active: true, opacity: 0 })],
    }),
    label(`lbl_boxLevel${i}`, '', { size: 24, y: -98 }),
  ]);

/** Splits a text such as "3_老城" into the number and the name of a chapter or level. */
const parseEntry = (text: string): [number: number, name: string] => {
  const [number, name] = text.split('_');
  return [Number(number), name];
};

/** Events after which the badge of a mode may have changed. */
const BADGE_EVENTS = [
  'onUpdateMapRed',
  'onUpdateBreakRedPoint',
  'onUpdateEndlessRed',
  'onUpdateNewYearBossRed',
] as const;

/** The main line with its chapters and chests. It also leads to the day's sortie and to all other modes. */
export class ui_map extends BaseView {
  static readonly prefab = screen({ name: 'ui_map', hud: true, background: 'n_ditu' }, [
    list('n_page', { w: 720, top: HUD.top, bottom: HUD.bottom + FOOTER_HEIGHT, gap: 10, pad: 12, fillHeight: true }, [
      node('n_part', PICTURE, [
        image('img_lastPart', null, PICTURE),
        image('img_part', null, PICTURE),
        glass('n_partName', { w: 400, h: 56, y: 34 - PICTURE.h / 2 }, [
          label('lbl_partName', '', { style: 'light', size: 32, w: 370 }),
        ]),
        roundButton('btn_left', 'arrow', { x: -PICTURE.w / 2, flip: true, children: [redDot({ x: 30, y: 30 })] }),
        roundButton('btn_right', 'arrow', { x: PICTURE.w / 2, children: [redDot({ x: 30, y: 30 })] }),
      ]),
      node('n_record', { w: CHEST_ROW_WIDTH, h: 148 }, [
        bar('img_propre', { w: CHEST_ROW_WIDTH, h: 30, y: -32, color: BAR_COLOR.exp, label: 'lbl_partRecord' }),
        ...CHESTS.map(chest),
      ]),
      node('n_modes', { w: COLUMNS * (ENTRY_SIZE.w + 8), h: 2 * ENTRY_SIZE.h }, MODE_ENTRIES.map(modeButton), [
        component(Layout, { type: 'grid', spacingX: 8, spacingY: 4 }),
      ]),
    ]),
    node('n_foot', { left: 0, right: 0, bottom: HUD.bottom + 6, h: FOOTER_HEIGHT - 12 }, [
      button('btn_follorList', '出发阵容', { x: -178, w: 248, h: 104 }),
      button('btn_goOut', '外出探索', { size: 'large', x: 134, w: 336 }),
    ]),
  ]);

  private readonly btn_follorList = this.find('btn_follorList');
  private readonly btn_goOut = this.find('btn_goOut');
  private readonly btn_left = this.find('btn_left');
  private readonly btn_right = this.find('btn_right');
  private readonly btn_xiangList = CHESTS.map((i) => this.find(`btn_xiang${i}`));

  /** The current day's chapter, the shown chapter, and the last chapter. */
  private initPartNum = 1;
  private curPartNum = 1;
  private maxPartNum = 1;
  /** Days of the shown chapter that have a chest. */
  private curBoxRewardIdList: number[] = [];
  private curBoxType = CHESTS.map(() => LOCKED);
  /** Whether the player has finished all days that have a level. */
  private isOverDay = false;
  /** Guards the requests to the ladder services, which are sent before the ladders' screens open. */
  private readonly requests = new RequestGuard(this);

  private get days() {
    return this.gd.mgr_table.getT_mapLoadConfig();
  }

  override onLoad(): void {
    this.on('onClearUiWindow', this.onClearUiWindow);
    this.btn_xiangList.forEach((chest, i) => this.bindBtn(chest, () => this.btn_getReward_cb(i)));
    this.bindBtn(this.btn_left, () => this.btn_changePart_cb(-1));
    this.bindBtn(this.btn_right, () => this.btn_changePart_cb(1));
    this.bindBtn(this.btn_goOut, this.btn_goOut_cb);
    this.bindBtn(this.btn_follorList, this.btn_follorList_cb);
    for (const mode of MODE_ENTRIES) this.bindBtn(this.find(mode.button), () => this.openMode(mode));
  }

  override start(): void {
    const { gameTool, mgr_game } = this.gd;
    mgr_game.propFirstAidNum = mgr_game.propPvPFirstAidNum = 0;
    this.initMaxPartNum();
    this.showPart();
    this.initFitBtn();
    gameTool.isHaveRoleBreakPassRed();
    gameTool.isHaveEndlessRed();
    gameTool.isHaveNewYearBossRed();
    this.bindBadges();
    this.guide();
    // Every mode begins with a drive.
    const prefetch = new ArtPrefetch(this.gd, true);
    prefetch.addDrive();
    this.schedule(() => prefetch.preload(), 0.1);
  }

  private onClearUiWindow(): void {
    if (this.gd.mgr_game.curUiWindow !== uiWindowType.map) this.closeSelf();
  }

  private guide(): void {
    const { gd } = this;
    const { mgr_game } = gd;
    if (mgr_game.curGuideIndex === guide.game8) {
      mgr_game.guideMaskPos[guide.game9] = this.btn_goOut.toWorld(0, 0);
      mgr_game.doneGuide(guide.game8);
      mgr_game.inGuide(guide.game9);
    }
    if (gd.isDoneResponseGuide(responseGuide.toFollow) || !gd.gameTool.isHaveToFollowRole()) return;
    mgr_game.guideMaskPos[responseGuide.toFollow] = this.btn_follorList.toWorld(0, 0);
    mgr_game.inResponseGuide(responseGuide.toFollow);
    this.gd.open('ui_guide');
  }

  // Chapters

  private initMaxPartNum(): void {
    const { days } = this;
    const { curDay } = this.gd.mgr_game;
    const last = Object.keys(days).length;
    this.isOverDay = !days[curDay];
    this.maxPartNum = parseEntry(days[last].partName)[0];
    this.initPartNum = this.curPartNum = parseEntry(days[Math.min(curDay, last)].partName)[0];
  }

  private showPart(): void {
    const { days, curPartNum, gd } = this;
    const { curDay } = gd.mgr_game;
    const part = Object.keys(days)
      .map(Number)
      .filter((day) => parseEntry(days[day].partName)[0] === curPartNum);
    this.find('lbl_partName', Label).text = `第${curPartNum}章·${parseEntry(days[part[0]].partName)[1]}`;
    const picture = this.find('img_part', Sprite);
    // Keep showing the previous picture underneath until the new one has loaded.
    this.find('img_lastPart', Sprite).frame = picture.frame;
    gd.gameTool.getImgByPart(curPartNum, picture);

    const wonDays = part.filter((day) => day < curDay).length;
    this.find('lbl_partRecord', Label).text = `${Math.min(wonDays + 1, part.length)}/${part.length}`;
    this.find('img_propre', ProgressBar).progress = wonDays / part.length;

    this.curBoxRewardIdList = part.filter((day) => days[day].reward).slice(0, CHESTS.length);
    for (const i of CHESTS) {
      const day = this.curBoxRewardIdList[i];
      this.find(`n_chest${i}`).active = day !== undefined;
      if (day === undefined) continue;
      this.find(`lbl_boxLevel${i}`, Label).text = `第${parseEntry(days[day].levelName)[0]}关`;
      this.setBoxImg(i, this.chestState(day));
    }

    this.btn_left.active = curPartNum > 1;
    this.btn_right.active = curPartNum < this.maxPartNum;
    // The last chest of a chapter can be claimed only after the next chapter has begun, so the back arrow may need a
    // badge.
    showButtonBadge(
      this.btn_left,
      this.isChestReady((day) => day < part[0]),
    );
    showButtonBadge(
      this.btn_right,
      this.isChestReady((day) => day > part[part.length - 1]),
    );
    this.btn_follorList.active = this.btn_goOut.active = curPartNum === this.initPartNum;
  }

  private btn_changePart_cb(step: number): void {
    const part = this.curPartNum + step;
    if (part < 1 || part > this.maxPartNum) return;
    this.curPartNum = part;
    this.showPart();
  }

  // Chests

  private setBoxImg(i: number, state: number): void {
    this.curBoxType[i] = state;
    const box = this.btn_xiangList[i];
    box.getComponent(Sprite)!.picture = pictureVariants.ui_map.sp_boxList[2 * i + (state === CLAIMED ? 1 : 0)];
    const [marker] = box.children;
    marker.opacity = state === READY ? 255 : 0;
    if (state === READY) showRedPoints(marker);
    else resetRedPoints(marker);
  }

  private chestState(day: number): number {
    const { netData, mgr_game } = this.gd;
    if (mgr_game.curDay <= day) return LOCKED;
    return netData.rewardPartBoxList.includes(day) ? CLAIMED : READY;
  }

  /** Whether any of the days accepted by `isAmong` has a chest that is ready to claim. */
  private isChestReady(isAmong: (day: number) => boolean): boolean {
    return Object.entries(this.days).some(
      ([day, { reward }]) => reward && isAmong(Number(day)) && this.chestState(Number(day)) === READY,
    );
  }

  private btn_getReward_cb(i: number): void {
    const { gd } = this;
    const day = this.curBoxRewardIdList[i];
    const contents = this.days[day].reward ?? [];
    if (this.curBoxType[i] !== READY) {
      const box = this.btn_xiangList[i];
      openTip(this.node, box.parent!.toWorld(box.x, box.y + 40)).show(contents);
      return;
    }
    claimDayChest(gd, day, () => this.setBoxImg(i, CLAIMED));
  }

  // Sortie

  private btn_goOut_cb(): void {
    const { isPause, isNight } = this.gd.mgr_game;
    if (isPause || isNight) return;
    this.requests.ifFree(() => {
      if (this.isOverDay) this.showTip(tipStr.overMapDayTip);
      else this.gd.open('layer_goOutMap');
    });
  }

  private btn_follorList_cb(): void {
    this.requests.ifFree(() => this.gd.open('layer_roleFollow', enums.team.party));
  }

  // Other modes

  /** Shows the buttons of all enabled modes. A button is grey until its mode unlocks. */
  private initFitBtn(): void {
    const { gd } = this;
    for (const mode of MODE_ENTRIES) {
      const button = this.find(mode.button);
      button.active = mode.isShown?.(gd) ?? true;
      const isLocked = gd.mgr_game.curDay < mode.fromDay;
      button.findDeep('lbl_day')!.active = isLocked;
      this.setNodeIsGray(button.findDeep('img_mode')!, isLocked);
    }
  }

  private bindBadges(): void {
    for (const { button, fromDay, hasBadge } of MODE_ENTRIES) {
      if (!hasBadge) continue;
      const isOn = (gd: GD): boolean => gd.mgr_game.curDay >= fromDay && hasBadge(gd);
      bindBadge(this, this.find(button), { isOn: isOn, changeEvents: BADGE_EVENTS });
    }
  }

  private openMode(mode: ModeEntry): void {
    const { gd } = this;
    if (mode.isClosed?.(gd)) this.showTip('活动未开放');
    else if (gd.mgr_game.curDay < mode.fromDay) this.showTip(`第${mode.fromDay}天后解锁`);
    else if (mode.opensWhileWaiting) this.enter(mode);
    else this.requests.ifFree(() => this.enter(mode));
  }

  private enter(mode: ModeEntry): void {
    const { gd } = this;
    const { prepare, statisticsEvent, opens } = mode;
    if (statisticsEvent) gd.ad.toStats(statisticsEvent, {});
    if (!prepare) {
      gd.open(opens);
      return;
    }
    this.requests.ask((answered) => {
      const open = (): void => answered(() => gd.open(opens));
      const fail = (): void => answered(() => this.showTip(OFFLINE_TIP));
      prepare(gd, open, fail);
    }, OFFLINE_TIP);
  }
}

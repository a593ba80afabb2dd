import { enums, modeGroups, type GameMode } from '../../../configs';
import { component, Label, Sprite, type Node, type NodeSpec, type Point } from '../../../engine';
import { COLOR, glass, image, label, node, type PictureName, type LayoutProps } from '../../../ui';
import { pictureVariants } from '../../../ui/picture-variants';
import { BaseView } from '../../host/baseView';

const { gameMode, mapType, gameZIndex } = enums;
const { brokenBridge, bossTest, newYearBossTest, cataclysm, rank } = gameMode;
/**
 * Modes in which the counter is hidden when the player leaves the fight. In all other modes, it is hidden together with
 * the clock.
 */
const MODES_CLEARED_AFTER_FIGHT: readonly GameMode[] = [...modeGroups.exploration, rank, ...modeGroups.trials];

/** Modes that show why the exit is closed. In a cataclysm, the limited supplies are shown in that place instead. */
const MODES_WITH_EXIT_STATUS: readonly GameMode[] = [gameMode.normal, gameMode.hard];

/** The clock turns red when this many seconds are left. */
const HURRY_TIME = 10;

/** Map id of the camp. */
const CAMP = 0;

const DOOR = { w: 44, h: 44, y: 3 };

const setVisible = (node: Node, isShown = true): void => void (node.opacity = isShown ? 255 : 0);

/** Status of a fight: kills, waves, points, time, limited supplies, and the direction of the exit. */
export class BattleInfo extends BaseView {
  private readonly n_showMonNum = this.find('n_showMonNum');
  private readonly img_counter = this.find('img_counter', Sprite);
  private readonly lbl_monNum = this.find('lbl_monNum', Label);
  private readonly n_showResLimit = this.find('n_showResLimit');
  private readonly n_exitClosed = this.find('n_exitClosed');
  private readonly lbl_exit = this.find('lbl_exit', Label);
  private readonly n_bossPoint = this.find('n_bossPoint');
  private readonly lbl_bossPoint = this.find('lbl_bossPoint', Label);
  private readonly n_timeLimit = this.find('n_timeLimit');
  private readonly lbl_timeLimit = this.find('lbl_timeLimit', Label);
  readonly n_doorDir = this.find('n_doorDir');
  private readonly n_upright = this.find('n_upright');

  override onLoad(): void {
    this.on('onSetOutMapMonNum', this.onSetOutMapMonNum_cb);
    this.on('onShowResLimitNum', this.onShowResLimitNum_cb);
    this.on('onTopValueChange', this.showSupplies);
    this.on('onShowPointNumLimit', this.onShowPointNumLimit_cb);
    this.on('onShowTimeLimit', this.onShowTimeLimit_cb);
    this.on('onShowDoorDir', this.onShowDoorDir_cb);
    this.on('onInitShowMap', ({ targeMapId }) => targeMapId === CAMP && this.clear());
    this.on('onShowGoCampDoor', () => void (this.n_exitClosed.active = false));
  }

  /** Called when the player leaves the fight. */
  clear(): void {
    // This must come first, because the method returns early if the result screen has already hidden the counter.
    this.n_exitClosed.active = false;
    if (this.n_showMonNum.opacity < 255 || !MODES_CLEARED_AFTER_FIGHT.includes(this.gd.mgr_game.gameModeType)) return;
    setVisible(this.n_showMonNum, false);
    setVisible(this.n_showResLimit, false);
  }

  private onSetOutMapMonNum_cb(): void {
    const { gameModeType: mode } = this.gd.mgr_game;
    if (modeGroups.trials.includes(mode)) return;
    if (!this.n_showMonNum.opacity) {
      const isRank = mode === rank;
      setVisible(this.n_showMonNum);
      // The score has a different background from the kills, and is placed slightly lower.
      this.img_counter.picture = pictureVariants.ui_gameTop.img_otherUi[isRank ? 1 : 0];
      this.img_counter.node.y = isRank ? -10 : 0;
      this.lbl_monNum.node.setPosition(isRank ? 21 : 34, isRank ? 0 : -10);
    }
    this.lbl_monNum.text = this.counterText ?? this.lbl_monNum.text;
    this.showExit();
  }

  /** Shows why the exit is still closed: the number of remaining zombies, or a boss. */
  private showExit(): void {
    const { mgr_game: game } = this.gd;
    const isExitClosed =
      MODES_WITH_EXIT_STATUS.includes(game.gameModeType) && game.curMapType !== mapType.camp && !game.mapDoorPos;
    const left = game.showDoorNum - game.killOutMapLoadMonNum;
    this.n_exitClosed.active = isExitClosed && game.outMapLoadMonMaxNum > 0;
    if (this.n_exitClosed.active) this.lbl_exit.text = left > 0 ? `再清${left}只` : '还有首领';
  }

  /** New text of the counter, or null if it doesn't change. */
  private get counterText(): string | null {
    const { mgr_game: game } = this.gd;
    const mode = game.gameModeType;
    if (modeGroups.exploration.includes(mode)) {
      if (game.isNightWave) return `剩${game.zombiesToCome + game.allloadMon.size}只`;
      if (game.curMapType === mapType.camp || !game.outMapLoadMonMaxNum) return null;
      return `${game.killOutMapLoadMonNum}/${game.outMapLoadMonMaxNum}`;
    }
    if (modeGroups.challenges.includes(mode)) return String(game.gameMode1Num);
    if (game.isEndless()) return `第${game.curEndLessMonWave}波`;
    if (mode === rank) return String(game.gameRankScore);
    return mode === brokenBridge ? `${game.gameMode1Num}/${game.gameModeTargetNum}` : null;
  }

  private onShowResLimitNum_cb(isShown: boolean): void {
    setVisible(this.n_showResLimit, isShown && this.gd.mgr_game.gameModeType === cataclysm);
    this.showSupplies();
  }

  /** Shows how many bandages and bullets the player can still use. Both are limited by the mode and by his stock. */
  private showSupplies(): void {
    if (!this.n_showResLimit.opacity) return;
    const { mgr_game, netData } = this.gd;
    const [bandages, bullets] = mgr_game.resLimitList.map((limit, i) => Math.max(limit - mgr_game.curResUseNum[i], 0));
    this.find('lbl_bandageLeft', Label).text = String(Math.min(bandages, netData.bandage));
    this.find('lbl_bulletLeft', Label).text = String(Math.min(bullets, netData.bullet));
  }

  /** Shows or hides the points of a trial. Hiding them ends the trial, so that further hits don't score. */
  private onShowPointNumLimit_cb(isShown: boolean): void {
    const { mgr_game: game, mgr_tool } = this.gd;
    setVisible(this.n_bossPoint, isShown);
    if (!isShown) {
      if (game.gameModeType === bossTest) game.bossTestOver = true;
      else if (game.gameModeType === newYearBossTest) game.newYearBossTestOver = true;
      this.lbl_bossPoint.text = '';
    } else if (game.gameModeType === bossTest) {
      this.lbl_bossPoint.text = mgr_tool.getBigNumString(game.bossTestPointNum);
    } else if (game.gameModeType === newYearBossTest) {
      this.lbl_bossPoint.text = mgr_tool.getBigNumString(game.newYearbossTestPointNum);
    }
  }

  /** Shows or hides the clock. Hiding it also hides the counter. */
  private onShowTimeLimit_cb(isShown: boolean): void {
    setVisible(this.n_timeLimit, isShown);
    const { gameModeTimeNum: left } = this.gd.mgr_game;
    this.lbl_timeLimit.text = isShown ? `${left}s` : '';
    this.lbl_timeLimit.node.color = left > HURRY_TIME ? COLOR.light : COLOR.rose;
    if (isShown) return;
    setVisible(this.n_showMonNum, false);
    this.lbl_monNum.text = '';
  }

  /** Shows an arrow from the hero to the open exit while the exit is off screen. */
  private onShowDoorDir_cb(hero?: Point | null): void {
    const { mgr_game: game } = this.gd;
    const door = game.mapDoorPos;
    this.n_doorDir.active = !!hero && !!door && game.curMapType === mapType.outMap;
    if (!hero || !door || !this.n_doorDir.active) return;
    if (!game.isShowExitEffect) {
      game.setIsShowExitEffect(true);
      this.emit('onShowExitTip');
    }
    const { topY, bottomY, limitX, cameraPos } = game;
    const doorX = door.x - cameraPos.x;
    const doorY = door.y - cameraPos.y;
    if (doorY < topY && doorY > bottomY && Math.abs(doorX) <= limitX) {
      this.n_doorDir.active = false;
      return;
    }
    const x = door.x - hero.x;
    const y = door.y - hero.y;
    const angle = (Math.atan2(y, x) * 180) / Math.PI;
    this.n_doorDir.angle = angle;
    this.n_upright.angle = -angle;
    // Find the point where the line from the hero to the exit crosses the edge of the screen.
    const untilSide = ((x < 0 ? -limitX : limitX) + cameraPos.x - hero.x) / x;
    const untilTopOrBottom = ((y < 0 ? bottomY : topY) + cameraPos.y - hero.y) / y;
    const part = Math.min(untilSide, untilTopOrBottom);
    this.n_doorDir.setPosition(hero.x - cameraPos.x + x * part, hero.y - cameraPos.y + y * part);
  }
}

/** A dark pill with an icon at its left end. */
const counterPill = (name: string, icon: PictureName, text: string, layout: LayoutProps): NodeSpec =>
  glass(name, { w: 150, h: 50, opacity: 0, ...layout }, [
    image('img', icon, { x: -50, w: 42, h: 42 }),
    label(text, '', { style: 'light', x: 22, size: 30, w: 92 }),
  ]);

/** A small counter without its own background. */
const supplyCounter = (text: string, icon: PictureName, x: number): readonly NodeSpec[] => [
  image('img', icon, { x, w: 40, h: 40 }),
  label(text, '', { style: 'light', x: x + 26, align: 'left' }),
];

/** Distance of the counters from the top of the screen, which leaves room for the upper bar. */
const TOP = 130;
const COUNTER = { w: 216, h: 76 };

export const battleInfo = node(
  'n_battle',
  {},
  [
    node('n_showMonNum', { ...COUNTER, left: 8, top: TOP - 9, opacity: 0 }, [
      image('img_counter', pictureVariants.ui_gameTop.img_otherUi[0], {
        ...COUNTER,
        children: [label('lbl_monNum', '', { style: 'outlined', size: 30, x: 34, y: -10 })],
      }),
    ]),
    counterPill('n_bossPoint', 'trophy', 'lbl_bossPoint', { left: 8, top: TOP + 14 }),
    counterPill('n_timeLimit', 'clock', 'lbl_timeLimit', { left: 236, top: TOP + 14 }),
    glass('n_showResLimit', { w: 216, h: 50, left: 8, top: TOP + 76, opacity: 0 }, [
      ...supplyCounter('lbl_bandageLeft', 'img/item/img_item_10', -80),
      ...supplyCounter('lbl_bulletLeft', 'img/item/img_item_3', 12),
    ]),
    glass('n_exitClosed', { w: 178, h: 46, left: 8, top: TOP + 76, active: false }, [
      image('img', 'img/ui_world/img_chuTp', { x: -64, w: 34, h: 34 }),
      label('lbl_exit', '', { style: 'light', x: 18, size: 26, w: 124 }),
    ]),
    node('n_doorDir', { w: 140, h: 140, active: false, zIndex: gameZIndex.windowList }, [
      node('n_upright', {}, [image('img_ground', 'round'), image('img_door', 'img/ui_world/img_chuTp', DOOR)]),
      image('img_arrow', 'arrow', { x: 50, color: COLOR.gold }),
    ]),
  ],
  [component(BattleInfo)],
);

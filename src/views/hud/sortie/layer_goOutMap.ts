import { suspendSaving, startDaySortie } from '../../../center/actions/sorties';
import { defines, enums, type UiName } from '../../../configs';
import { input, Label, Sprite, tween, type Node } from '../../../engine';
import { button, image, label, list, popup, roundButton, well } from '../../../ui';
import { preloadFightArt } from '../../effects/fightArt';
import { BaseView } from '../../host/baseView';
import { ArtPrefetch } from '../../world/artPrefetch';
import type { pre_monShow } from './pre_monShow';

const { guide, mapType, tipStr, topValueType } = enums;

/** Number of cells that fit side by side. */
const VISIBLE_CELLS = 4;
const CELL = 118;
const GAP = 14;
const LIST_WIDTH = VISIBLE_CELLS * CELL + (VISIBLE_CELLS - 1) * GAP;
/** Scroll speed of the list in units per second while an arrow button is held. */
const SCROLL_SPEED = 500;
/** In the tutorial's first sortie, saving is suspended after this number of seconds. */
const LAST_SAVE_TIME = 2;

/** Screens that are loaded before the player leaves, because the network may fail during the sortie. */
const SORTIE_SCREENS: readonly UiName[] = [
  'layer_crossStage',
  'layer_pause',
  'layer_dayEnd',
  'layer_bossBox',
  'ui_guide',
  'ui_dayRun',
];

/** Describes today's streets and their zombies, and starts the sortie. */
export class layer_goOutMap extends BaseView {
  static readonly prefab = popup({ name: 'layer_goOutMap', w: 680, h: 980, title: ' ' }, [
    image('img_levelIcon', null, { w: 560, h: 308, y: 216 }),
    label('lbl_name', '', { style: 'heading', size: 36, y: 30, w: 560 }),
    label('lbl_intro', '', { y: -34, w: 560, h: 72 }),
    well('n_monList', { w: 632, h: 196, y: -184 }),
    list('n_list', { w: LIST_WIDTH, h: 172, y: -184, horizontal: true, gap: GAP, pad: 0, content: 'n_contentList' }),
    roundButton('btn_left', 'arrow', { w: 60, h: 60, x: -282, y: -160, flip: true, active: false }),
    roundButton('btn_right', 'arrow', { w: 60, h: 60, x: 282, y: -160, active: false }),
    button('btn_goOut', '', {
      size: 'large',
      y: -380,
      price: { icon: 'img/item/img_item_12', text: `${defines.costOil} 探索` },
    }),
  ]);

  private readonly btn_goOut = this.find('btn_goOut');
  private readonly n_contentList = this.find('n_contentList');
  /** Loads the pictures of the streets while the player reads about them. */
  private readonly prefetch = new ArtPrefetch(this.gd);
  private curMapId = 1;
  /** Whether a sortie is about to start. */
  private isLoad = false;
  /** Scroll direction while an arrow is held: 1 towards the end of the list, -1 towards its beginning. */
  private scrollDirection = 0;

  override onLoad(): void {
    this.bindBtn(this.btn_goOut, this.btn_goOut_cb);
    this.bindBtn(this.find('btn_close'), this.closeSelf);
    this.holdBtn(this.find('btn_right'), 1);
    this.holdBtn(this.find('btn_left'), -1);
    for (const name of SORTIE_SCREENS) this.gd.mgr_res.loadResPb(name, () => {});
  }

  private holdBtn(arrow: Node, direction: number): void {
    this.bindBtnStart(arrow, () => {
      this.gd.mgr_game.playAudio(enums.audioType.btnVoice);
      this.scrollDirection = direction;
    });
    for (const end of ['touchend', 'touchcancel'] as const) arrow.on(end, () => (this.scrollDirection = 0));
  }

  override start(): void {
    const { mgr_game } = this.gd;
    mgr_game.resetGoOutItem();
    this.refresh();
    this.schedule(() => this.prefetch.preload() && preloadFightArt(), 0.1);
    if (mgr_game.curGuideIndex !== guide.game9) return;
    mgr_game.guideMaskPos[guide.game10] = this.btn_goOut.toWorld(0, 0);
    mgr_game.doneGuide(guide.game9);
    mgr_game.inGuide(guide.game10);
  }

  private refresh(): void {
    const { gd } = this;
    const { curDay } = gd.mgr_game;
    const rows = gd.mgr_table.getT_mapLoadConfig();
    const row = rows[curDay];
    if (!row) return;
    const [chapter, chapterName] = row.partName.split('_');
    const [number, name] = row.levelName.split('_');
    const levels = Object.values(rows).filter(({ partName }) => partName.split('_')[0] === chapter).length;
    this.curMapId = row.mapId;
    this.find('lbl_title', Label).text = `${chapterName}(${number}/${levels})`;
    this.find('lbl_name', Label).text = name;
    this.find('lbl_intro', Label).text = row.intro;
    gd.gameTool.getImgByLevelMap(row.imgId, this.find('img_levelIcon', Sprite));

    this.prefetch.addDay(curDay);
    const level = gd.gameTool.getMonLevelByDay(curDay);
    for (const monster of row.monList) {
      const cell = gd.gameTool.getMonShowNode();
      this.n_contentList.addChild(cell);
      cell.getComponent<pre_monShow>('pre_monShow')!.show(monster, level);
    }
    const freeCells = VISIBLE_CELLS - row.monList.length;
    this.find('btn_left').active = this.find('btn_right').active = freeCells < 0;
    // Centre the cells if there are only a few.
    if (freeCells > 0) this.find('n_list').x += (freeCells * (CELL + GAP)) / 2;
  }

  override update(dt: number): void {
    if (!this.scrollDirection) return;
    const { n_contentList } = this;
    const last = Math.min(0, LIST_WIDTH - n_contentList.width);
    n_contentList.x = Math.min(0, Math.max(last, n_contentList.x - this.scrollDirection * SCROLL_SPEED * dt));
  }

  private btn_goOut_cb(): void {
    const { gd } = this;
    if (input.hasScreenJustChanged) return;
    if (this.isLoad) this.showTip(tipStr.waitLoading);
    else if (gd.netData.oil < defines.costOil) gd.open('layer_addRes', topValueType.oil);
    else {
      this.isLoad = true;
      // Don't spend fuel until the loading screen has been loaded.
      gd.mgr_res.loadResPb('layer_crossStage', (loadingScreen) => {
        if (!this.valid) return;
        if (loadingScreen) this.startSortie();
        else this.isLoad = false;
      });
    }
  }

  private startSortie(): void {
    const { gd } = this;
    const result = startDaySortie(gd);
    this.isLoad = result.ok;
    if (!result.ok) return;
    gd.open('layer_crossStage', enums.drive.out).onOpen((loadingScreen) =>
      this.leave(loadingScreen.node, result.isFirst),
    );
  }

  /** Called when the loading screen covers the camp. */
  private leave(loadingScreen: Node, isFirst: boolean): void {
    const { gd } = this;
    const { mgr_game } = gd;
    this.emit('onInitShowMap', { targeMapId: this.curMapId, fromId: mapType.camp });
    mgr_game.callMonNum = mgr_game.callMonNumGame = mgr_game.pvpEnemycallMonNum = 0;
    // The delay runs on another node, because this pop-up is about to close.
    if (isFirst) {
      tween(loadingScreen.parent!)
        .delay(LAST_SAVE_TIME)
        .call(() => suspendSaving(gd))
        .start();
    }
    this.closeSelf();
  }
}

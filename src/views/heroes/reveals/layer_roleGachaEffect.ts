import { enums } from '../../../configs';
import { component, distance, Skeleton, tween, type Point } from '../../../engine';
import type { HeroDrawResult } from '../../../libs/payloads';
import { image, label, node, QUALITY_COLOR, ribbon, shade } from '../../../ui';
import { BaseView } from '../../host/baseView';
import { hasScreen } from '../../host/registry';
import { pre_happyGetRole } from '../../rewards/pre_happyGetRole';
import { HeroFigure, heroFigure } from '../heroFigure';

/** Units a second: one card rises slowly, many come quickly. */
const SPEED = 600;
const FAST = 1000;
const TURN = 720;

/** Where cards come from, where a single one stays, and where ten find their places. */
const START: Point = { x: 0, y: -250 };
const SINGLE: Point = { x: 0, y: 190 };
const PLACES: readonly Point[] = [233, 43].flatMap((y) => [-275, -139, -3, 133, 269].map((x) => ({ x, y })));

/** Heroes count their qualities from blue on. */
const RAISE = 2;

/** Whoever was called comes: the horn, the light of the best of them, and one card after the other. */
export class layer_roleGachaEffect extends BaseView {
  static readonly prefab = node('layer_roleGachaEffect', {}, [
    shade('n_bg', 232),
    image('img_rays', 'rays', { y: 100, scale: 3.4, opacity: 0 }),
    node('n_lights'),
    heroFigure('sp_hero', { y: -345, scale: 0 }),
    node('n_cards'),
    node('sp_horn', {}, [], [component(Skeleton)]),
    ribbon('img_title', '购买成功，获得:', { w: 520, y: 440, opacity: 0 }),
    label('btn_continue', '点击继续', { style: 'light', size: 30, y: -430, opacity: 0 }),
  ]);

  private readonly img_rays = this.find('img_rays');
  private readonly sp_horn = this.find('sp_horn', Skeleton);
  private readonly btn_continue = this.find('btn_continue');

  private results: readonly HeroDrawResult[] = [];
  private readonly cards: pre_happyGetRole[] = [];
  private closed: (() => void) | undefined;

  override onLoad(): void {
    this.bindBtn(this.find('n_bg'), this.btn_continue_cb, undefined, { noScale: true, silent: true });
  }

  /** Everything is credited already. `closed` runs when the player goes on. */
  initShow(results: readonly HeroDrawResult[], closed?: () => void): void {
    this.results = results;
    this.closed = closed;
  }

  override start(): void {
    this.gd.mgr_res.getSpineByCb(
      'recruitHorn',
      (horn) => {
        if (!this.valid) return;
        this.sp_horn.data = horn;
        this.sp_horn.play('animation');
        // Without a horn they come all the same.
        this.scheduleOnce(this.come, this.sp_horn.clipLength('animation'));
      },
      'ui/',
    );
  }

  private come(): void {
    const { img_rays, results } = this;
    this.sp_horn.node.active = false;
    const rows = this.gd.mgr_table.getT_roleConfig();
    img_rays.color = QUALITY_COLOR[Math.max(...results.map(({ rId }) => rows[rId].quality)) + RAISE];
    tween(img_rays).to(0.5, { opacity: 150 }).start();
    tween(img_rays).by(30, { angle: -360 }).repeat().start();
    this.fly();
  }

  private fly(): void {
    const { gd, results, cards } = this;
    const place = cards.length;
    const result = results[place];
    if (!result) {
      this.finish();
      return;
    }
    const isSingle = results.length === 1;
    const to = isSingle ? SINGLE : PLACES[place % PLACES.length];
    const card = gd.mgr_pool.createN_happyGetRole();
    const view = card.getComponent(pre_happyGetRole)!;
    cards.push(view);
    this.find('n_cards').addChild(card);
    card.setPosition(START.x, START.y);
    card.scale = 0.1;
    view.initShow(result, isSingle);
    tween(card)
      .to(distance(START, to) / (isSingle ? SPEED : FAST), { ...to, angle: TURN, scale: isSingle ? 1.3 : 1 })
      .call(() => this.land(view, result))
      .start();
  }

  private land(view: pre_happyGetRole, { rType, rId }: HeroDrawResult): void {
    this.gd.mgr_game.playAudio(enums.audioType.baoxiang);
    view.node.angle = 0;
    // A light of its own would cover the neighbours.
    if (this.results.length > 1) view.setShineParent(this.find('n_lights'));
    view.setShowEffect();
    if (this.results.length === 1 && rType === 1) this.stepOut(rId);
    this.fly();
  }

  /** Somebody new shows himself in full. */
  private stepOut(hero: number): void {
    const figure = this.find('sp_hero', HeroFigure);
    figure.show(hero);
    tween(figure.node).to(0.22, { scale: 1.85 }).to(0.1, { scale: 1.72 }).start();
  }

  private finish(): void {
    this.find('img_title').opacity = this.btn_continue.opacity = 255;
    tween(this.btn_continue).to(0.7, { opacity: 130 }).to(0.7, { opacity: 255 }).repeat().start();
  }

  private btn_continue_cb(): void {
    if (!this.btn_continue.opacity) return;
    const { gd, closed } = this;
    for (const card of this.cards.splice(0).reverse()) card.closeMySelf();
    this.closeSelf();
    closed?.();
    // Offers that waited for this moment.
    if (hasScreen('layer_showChapter')) gd.mgr_game.isShowThreeDayGift();
  }
}

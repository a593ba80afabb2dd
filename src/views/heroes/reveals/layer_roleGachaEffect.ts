import { enums } from '../../../configs';
import { component, distance, Label, Skeleton, tween, type CompiledSkeleton, type Point } from '../../../engine';
import type { HeroDrawResult } from '../../../libs/payloads';
import { COLOR, image, label, node, OpeningAnimation, ribbon, slideIn, dimmer, sprite } from '../../../ui';
import { BaseView } from '../../host/baseView';
import { pre_happyGetRole } from '../../rewards/pre_happyGetRole';
import { heroQualityColor, heroEntrance, HeroEntrance } from './heroEntrance';
import { whenLoaded } from './whenLoaded';

const { audioType } = enums;
const SSR = 3;

/** Speeds of the cards in pixels per second. A single card rises more slowly than a series of cards. */
const SINGLE_CARD_SPEED = 600;
const MANY_CARDS_SPEED = 1000;
const SPIN_ANGLE = 720;

/** Start position of all cards, final position of a single card, and final positions of ten cards. */
const START_PLACE: Point = { x: 0, y: -250 };
const SINGLE_CARD_PLACE: Point = { x: 0, y: 190 };
const CARD_PLACES: readonly Point[] = [233, 43].flatMap((y) => [-275, -139, -3, 133, 269].map((x) => ({ x, y })));

/** Positions of the heroes who step out. The best hero is in front. */
const FLOOR_Y = -352;
const HERO_PLACES: readonly (Point & { scale: number })[] = [
  { x: 0, y: FLOOR_Y, scale: 1.26 },
  { x: -205, y: FLOOR_Y + 26, scale: 1.12 },
  { x: 205, y: FLOOR_Y + 26, scale: 1.12 },
];
const SINGLE_HERO_SCALE = 1.75;

/** When the horn sounds, in seconds from the start of its animation. */
const HORN_CALL_TIMES = [0.32, 0.64, 0.96];
/** Seconds before the light changes to the next quality. */
const NEXT_LIGHT_AFTER = 0.42;

/** Reveals recruited heroes. A horn sounds, a light shows the quality, and then the cards and heroes appear. */
export class layer_roleGachaEffect extends BaseView {
  static readonly prefab = node(
    'layer_roleGachaEffect',
    {},
    [
      dimmer('n_bg', 250),
      image('img_rays', 'rays', { y: 60, scale: 3.4, opacity: 0 }),
      node('n_lights'),
      // The hero in front is drawn last.
      ...[...HERO_PLACES.keys()].reverse().map((i) => heroEntrance(`n_hero${i}`, HERO_PLACES[i])),
      node('n_cards'),
      node('sp_horn', { active: false }, [], [component(Skeleton)]),
      node(
        'n_flash',
        { w: 720, h: 1280, left: 0, right: 0, top: 0, bottom: 0, opacity: 0 },
        [],
        [sprite('img/ui/color_default')],
      ),
      ribbon('img_title', '购买成功，获得:', { w: 520, y: 440, opacity: 0 }),
      label('lbl_intro', '', { style: 'light', size: 28, color: COLOR.gold, y: -406, w: 660, opacity: 0 }),
      label('btn_continue', '点击继续', { style: 'light', size: 30, y: -484, opacity: 0 }),
    ],
    [component(OpeningAnimation, { isPanel: true, fixed: ['n_bg'] })],
  );

  override readonly guardsTapsLongerAfterClosing = true;
  private readonly img_rays = this.find('img_rays');
  private readonly n_flash = this.find('n_flash');
  private readonly sp_horn = this.find('sp_horn', Skeleton);
  private readonly btn_continue = this.find('btn_continue');

  private results: readonly HeroDrawResult[] = [];
  private readonly cards: pre_happyGetRole[] = [];
  /** Recruitment results whose heroes step out, in the order of `HERO_PLACES`. */
  private shownHeroes: readonly HeroDrawResult[] = [];
  /** Quality that the light currently shows. */
  private lightQuality = 0;
  private onClose: (() => void) | undefined;

  override onLoad(): void {
    this.bindBtn(this.find('n_bg'), this.btn_continue_cb, undefined, { noScale: true, silent: true });
  }

  /** All results have already been credited. `onClose` is called when the player continues. */
  show(results: readonly HeroDrawResult[], onClose?: () => void): void {
    this.results = results;
    this.onClose = onClose;
  }

  override start(): void {
    this.shownHeroes = this.chooseShownHeroes();
    this.shownHeroes.forEach(({ rId }, i) => this.entranceAt(i).prepare(rId));
    if (this.isSingle) this.entranceAt(0).node.scale = SINGLE_HERO_SCALE;
    const begin = (horn: CompiledSkeleton | null): void => {
      if (!this.valid) return;
      this.sp_horn.data = horn;
      whenLoaded(this, this.sp_horn.node, this.blowHorn);
    };
    const { mgr_res } = this.gd;
    mgr_res.withoutRetry(() => mgr_res.getSpineByCb('recruitHorn', begin, 'ui/'));
  }

  /** Plays the horn and then deals the cards, even if the horn's art is missing. */
  private readonly blowHorn = (): void => {
    this.sp_horn.node.active = true;
    this.sp_horn.play('animation');
    for (const at of HORN_CALL_TIMES) this.scheduleOnce(() => this.gd.mgr_game.playAudio(audioType.fly), at);
    this.scheduleOnce(this.dealCards, this.sp_horn.clipLength('animation'));
  };

  private get isSingle(): boolean {
    return this.results.length === 1;
  }
  private entranceAt(i: number): HeroEntrance {
    return this.find(`n_hero${i}`, HeroEntrance);
  }
  private qualityOf({ rId }: HeroDrawResult): number {
    return this.gd.mgr_table.getT_roleConfig()[rId].quality;
  }

  /** Picks the best heroes without duplicates. If the quality is equal, new heroes take precedence over shards. */
  private chooseShownHeroes(): HeroDrawResult[] {
    const rank = (one: HeroDrawResult): number => this.qualityOf(one) * 2 - one.rType;
    return [...this.results]
      .sort((a, b) => rank(b) - rank(a))
      .filter(({ rId }, i, all) => all.findIndex((one) => one.rId === rId) === i)
      .slice(0, HERO_PLACES.length);
  }

  private dealCards(): void {
    const { img_rays, results } = this;
    this.sp_horn.node.active = false;
    tween(img_rays).by(30, { angle: -360 }).repeat().start();
    if (this.isSingle) this.raiseLight(this.qualityOf(results[0]));
    else this.fly();
  }

  /** Raises the quality of the light step by step until it matches the hero's quality. */
  private raiseLight(quality: number): void {
    this.showLight(this.lightQuality + 1);
    if (this.lightQuality < quality) this.scheduleOnce(() => this.raiseLight(quality), NEXT_LIGHT_AFTER);
    else this.fly();
  }

  private showLight(quality: number): void {
    const { img_rays, n_flash, gd } = this;
    this.lightQuality = quality;
    img_rays.color = heroQualityColor(quality);
    img_rays.opacity = 255;
    img_rays.scale = 3.9;
    tween(img_rays)
      .to(0.5, { opacity: 90 + 25 * quality, scale: 3.4 })
      .start();
    this.entranceAt(0).shine(quality);
    n_flash.color = heroQualityColor(quality);
    n_flash.opacity = 35 * quality;
    tween(n_flash).to(0.35, { opacity: 0 }).start();
    gd.mgr_game.playAudio(quality < SSR ? audioType.fly : audioType.jinbis);
  }

  private fly(): void {
    const { gd, results, cards } = this;
    const index = cards.length;
    const result = results[index];
    if (!result) {
      this.finish();
      return;
    }
    if (this.qualityOf(result) > this.lightQuality) this.showLight(this.qualityOf(result));
    const to = this.isSingle ? SINGLE_CARD_PLACE : CARD_PLACES[index % CARD_PLACES.length];
    const card = gd.mgr_pool.createN_happyGetRole();
    const view = card.getComponent(pre_happyGetRole)!;
    cards.push(view);
    this.find('n_cards').addChild(card);
    card.setPosition(START_PLACE.x, START_PLACE.y);
    card.scale = 0.1;
    view.show(result, this.isSingle);
    tween(card)
      .to(distance(START_PLACE, to) / (this.isSingle ? SINGLE_CARD_SPEED : MANY_CARDS_SPEED), {
        ...to,
        angle: SPIN_ANGLE,
        scale: this.isSingle ? 1.3 : 1,
      })
      .call(() => this.showCard(view, result))
      .start();
  }

  private showCard(view: pre_happyGetRole, result: HeroDrawResult): void {
    this.gd.mgr_game.playAudio(audioType.baoxiang);
    const { node } = view;
    node.angle = 0;
    const { scale } = node;
    tween(node)
      .to(0.06, { scale: scale * 1.16 })
      .to(0.1, { scale })
      .start();
    // Move the light behind all cards, so that it doesn't cover the neighbouring ones.
    if (!this.isSingle) view.setShineParent(this.find('n_lights'));
    view.setShowEffect();
    const place = this.shownHeroes.indexOf(result);
    if (place >= 0) this.entranceAt(place).stepOut(this.qualityOf(result));
    this.fly();
  }

  private finish(): void {
    if (this.isSingle) {
      const [{ rId }] = this.results;
      const intro = this.find('lbl_intro', Label);
      intro.text = this.gd.mgr_table.getT_roleConfig()[rId].intro;
      tween(intro.node).delay(0.6).to(0.3, { opacity: 255 }).start();
    }
    const title = this.find('img_title');
    title.opacity = this.btn_continue.opacity = 255;
    slideIn([title, this.btn_continue], this.node);
    tween(this.btn_continue).to(0.7, { opacity: 130 }).to(0.7, { opacity: 255 }).repeat().start();
  }

  private btn_continue_cb(): void {
    if (!this.btn_continue.opacity) return;
    const { gd, onClose } = this;
    for (const card of this.cards.splice(0).reverse()) card.closeMySelf();
    this.closeSelf();
    onClose?.();
    // The three-day gift may have been postponed until the end of the reveal.
    gd.mgr_game.isShowThreeDayGift();
  }
}

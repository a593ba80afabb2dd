/*
 * Sells one or ten hero draws for phones or gems and hands the results to the reveal layer.
 * Opening it pauses the game, starts loading the reveal and its horn, and fills in the prices, the
 * guarantee counter and three sample heroes. A draw goes through `recruitHeroes`; after a success,
 * further draws are blocked until the reveal calls back. Closing resumes the game and reports the
 * best result since opening, if there was one.
 */
import { recruitHeroes } from '../../../center/actions/heroes';
import { defines, enums } from '../../../configs';
import { env, input, Label, Sprite, tween, preloadTextures, type CompiledSkeleton } from '../../../engine';
import { button, COLOR, image, label, node, popup, row, setAvailableLook, sprite, well } from '../../../ui';
import { BaseView } from '../../host/baseView';
import { balance } from '../../hud/top/balance';
import { showFailure } from '../../shop/showFailure';
import { HeroFigure, heroFigure } from '../heroFigure';

const { tipStr, topValueType: item } = enums;

/** Buttons for one recruitment and for ten, with their prices in gems. */
const DRAW_BUTTONS = [
  { times: 1, gems: defines.gachaRoleCost[0], name: 'btn_gacha1', text: '招募1次' },
  { times: 10, gems: defines.gachaRoleCost[1], name: 'btn_gacha10', text: '招募10次' },
] as const;
/** The best result since the pop-up opened: none, only shards, or a new hero. */
const resultType = { none: 0, shards: 1, hero: 2 } as const;

/**
 * Ground height of the two side heroes. The middle one, whose x is 0, stands 30 lower at -68 and
 * is scaled up, so it appears nearer.
 */
const GROUND_Y = -38;
/** Horizontal positions of the three heroes on display. */
const FIGURE_X = [-190, 0, 190];

/** Recruits heroes. Each recruitment costs a phone (`talkPhone`) or gems. */
export class layer_roleGacha extends BaseView {
  /**
   * `showCandidates` and `showPrices` look up the numbered `sp_hero`, `lbl_cost` and `img_cost`
   * nodes by name, so the names must change in both places.
   */
  static readonly prefab = popup({ name: 'layer_roleGacha', w: 688, h: 900, title: '招募伙伴' }, [
    well('n_stage', { w: 640, h: 420, y: 120, color: 0x5d7688 }),
    image('img_rays', 'rays', { y: 120, scale: 1.25, opacity: 90, color: COLOR.rays }),
    ...FIGURE_X.map((x) =>
      node(`n_ground${x}`, { x, y: GROUND_Y + (x ? 0 : -30), w: 150, h: 46, opacity: 120 }, [], [sprite('round')]),
    ),
    ...FIGURE_X.map((x, i) => heroFigure(`sp_hero${i}`, { x, y: GROUND_Y + (x ? 0 : -30), scale: x ? 1.15 : 1.4 })),
    balance('lbl_gem', item.gem, { x: 220, y: 296, w: 170 }),
    row(
      'n_phone',
      [image('img_phone', 'img/item/img_item_7', { w: 42, h: 42 }), label('lbl_phoneNum', '', { style: 'light' })],
      { x: -232, y: 296, background: 'dark', h: 46, pad: 14 },
    ),
    button('btn_atlas', '角色图鉴', { size: 'small', x: -3, y: 292 }),
    row(
      'n_promise',
      [
        label('lbl_before', '再招募'),
        label('lbl_rewardNum', '', { style: 'heading', color: 0xd0451f }),
        label('lbl_after', '次，必得SSR伙伴'),
      ],
      { y: -136 },
    ),
    label('lbl_sr', `每${defines.roleGachaMaxReward2}次内必得SR或更好的伙伴`, { style: 'note', y: -182 }),
    ...DRAW_BUTTONS.map(({ name, text }, i) =>
      button(name, text, {
        size: 'large',
        x: i ? 162 : -162,
        y: -300,
        h: 128,
        price: { icon: 'img/item/img_item_7', text: '', name: `lbl_cost${i}`, iconName: `img_cost${i}` },
      }),
    ),
  ]);

  /**
   * True from a successful recruitment until the reveal's callback. Taps in between are ignored,
   * so they can't pay for a second draw.
   */
  private isGachaIng = false;
  /** The reveal's horn while its textures are loading; otherwise null. */
  private horn: CompiledSkeleton | null = null;
  /**
   * Only ever rises, so shards from a later draw don't hide a hero from an earlier one.
   */
  private curResultType: number = resultType.none;

  override onLoad(): void {
    this.gd.mgr_game.pauseGame();
    input.multiTouch = false;
    for (const call of DRAW_BUTTONS)
      this.bindBtn(this.find(call.name), () => this.btn_gacha_cb(call), undefined, { silent: true });
    this.bindBtn(this.find('btn_atlas'), this.btn_atlas_cb);
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
    this.on('onTopValueChange', this.showPrices);
    this.preloadReveal();
    this.gd.mgr_res.getSpineByCb('recruitHorn', (horn) => (this.horn = horn), 'ui/');
    tween(this.find('img_rays')).by(40, { angle: -360 }).repeat().start();
  }

  override start(): void {
    this.showPrices();
    this.showGuarantee();
    this.showCandidates();
  }

  /**
   * Repeats the preloading each frame until it reports completion, then drops the horn to end the
   * work.
   */
  override update(): void {
    if (this.horn && preloadTextures(this.horn)) this.horn = null;
  }

  override onDestroy(): void {
    // The touch setting is shared by the whole game, so the change made in `onLoad` must be undone
    // here.
    input.multiTouch = true;
    super.onDestroy();
  }

  /** Loads the reveal. The player can't recruit before it is loaded. */
  private preloadReveal(): void {
    // The callback is empty because `btn_gacha_cb` checks with `getLayer` whether the layer has
    // arrived.
    this.gd.mgr_res.loadResPb('layer_roleGachaEffect', () => {});
  }

  private showCandidates(): void {
    const { floorPool } = this.gd.mgr_table.getT_roleGachaConfig()[1];
    // Takes neighbouring pool entries from a random start and wraps at the end. With five entries
    // and a start of 4, the indices are 4, 0 and 1.
    const first = Math.floor(env.random() * floorPool.length);
    FIGURE_X.forEach((_, i) => this.find(`sp_hero${i}`, HeroFigure).show(floorPool[(first + i) % floorPool.length]));
  }

  private showPrices(): void {
    const { gameTool, netData } = this.gd;
    const { talkPhone } = netData;
    const phones = this.gd.mgr_tool.getBigNumString(talkPhone);
    this.find('lbl_phoneNum', Label).text = `x ${phones}`;
    DRAW_BUTTONS.forEach(({ times, gems, name }, i) => {
      // Phones take precedence, but only if they cover the whole draw. With 7 phones, the single
      // button shows (7/1) and the other shows its gem price.
      const hasPhones = talkPhone >= times;
      this.find(`lbl_cost${i}`, Label).text = hasPhones ? `(${phones}/${times})` : gems;
      setAvailableLook(this.find(name), hasPhones || netData.gem >= gems);
      gameTool.getImgByMaterial(hasPhones ? item.talkPhone : item.gem, this.find(`img_cost${i}`, Sprite));
    });
  }

  private showGuarantee(): void {
    const drawsLeft = defines.roleGachaMaxReward - this.gd.netData.roleGachaNum;
    this.find('lbl_rewardNum', Label).text = Math.max(drawsLeft, 0);
  }

  private btn_gacha_cb({ times }: (typeof DRAW_BUTTONS)[number]): void {
    const { gd } = this;
    if (this.isGachaIng) return;
    gd.mgr_game.playAudio(enums.audioType.btnVoice);
    if (!gd.mgr_res.getLayer('layer_roleGachaEffect')) {
      this.showTip(tipStr.waitLoading);
      this.preloadReveal();
      return;
    }
    // Affordability isn't checked here; a refusal comes back as a failed result and leaves the
    // draw buttons usable.
    const result = recruitHeroes(gd, times);
    if (!result.ok) {
      showFailure(this, result);
      return;
    }
    const { results } = result;
    this.isGachaIng = true;
    this.showPrices();
    for (const { rType } of results) {
      this.curResultType = Math.max(this.curResultType, rType === 1 ? resultType.hero : resultType.shards);
    }
    // The callback clears the flag before checking `valid`, because only the later steps touch
    // this view's nodes. The guarantee counter isn't refreshed until then, whereas prices change
    // right after payment.
    gd.open('layer_roleGachaEffect', results, () => {
      this.isGachaIng = false;
      if (!this.valid) return;
      this.showGuarantee();
      this.preloadReveal();
    });
  }

  private btn_atlas_cb(): void {
    this.gd.open('layer_atlas', 'heroes');
  }

  private btn_close_cb(): void {
    // `none` is 0, so closing without a successful draw emits nothing. The flag is true if the
    // draws gave only shards.
    if (this.curResultType) this.emit('onUpdateRoleSuiPian', this.curResultType === resultType.shards);
    this.gd.mgr_game.resumeGame();
    this.closeSelf();
  }
}

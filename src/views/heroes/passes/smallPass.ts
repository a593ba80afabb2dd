/*
 * Draws a small pass, claims its levels one at a time and sells its paid track. Subclasses supply
 * just the kind, from which the record, the levels, the product and the help page are looked up.
 * `start` draws the button, the bar and the track, then rolls to the level to claim. Afterwards
 * two events redraw the button or the track separately.
 */
import { claimPassLevel } from '../../../center/actions/passes';
import { PASSES, passKind, type PassKind } from '../../../center/hub/passes';
import type { PayProduct } from '../../../center/offers/products';
import type { Track } from '../../../center/tracks';
import { defines } from '../../../configs';
import { Label, ProgressBar, type NodeSpec } from '../../../engine';
import { bar, button, card, FILL, footer, HEADER, image, label, roundButton, screen, setTone } from '../../../ui';
import { BaseView } from '../../host/baseView';
import { makeRoom } from '../../hud/top/notch';
import { TRACK_X, TrackList, trackList } from '../../rewards/track';
import { sayWhy } from '../../shop/sayWhy';
import { Till } from '../../shop/till';

/**
 * Shared by the footer and the track list, so that the last level isn't hidden behind the button.
 */
const FOOTER = 150;
/**
 * Each kind needs an entry, or the `Record` type rejects the table.
 */
const PRODUCTS: Readonly<Record<PassKind, string>> = {
  [passKind.zombCard]: defines.cardPassCheck,
  [passKind.heroBreak]: defines.roleBreakPassCheck,
  [passKind.material]: defines.materialPassCheck,
  [passKind.prop]: defines.propPassCheck,
};

/** What shows and sells a small pass, from below `top` to the lower end of the screen. */
export const passParts = (top = HEADER): readonly NodeSpec[] => [
  card('n_state', { top: top + 12, w: 700, h: 104 }, [
    image('img_level', 'star_gold', { x: -298, w: 88, h: 88 }),
    label('lab_level', '', { style: 'count', size: 34, x: -298, y: -4 }),
    bar('pre_exp', { x: -10, w: 470, h: 40, color: FILL.exp, label: 'lbl_exp' }),
    roundButton('btn_help', 'help', { x: 296, w: 64, h: 64 }),
  ]),
  label('lbl_free', '免费奖励', { style: 'heading', size: 28, x: TRACK_X.free, top: top + 128 }),
  label('lbl_paid', '高级奖励', { style: 'heading', size: 28, x: TRACK_X.paid, top: top + 128 }),
  trackList('n_levels', { top: top + 168, bottom: FOOTER }),
  footer('n_down', FOOTER, [button('btn_speical', '', { size: 'large', w: 420, h: 108, price: { text: '' } })]),
];

export const passScreen = (name: string, title: string): NodeSpec => screen({ name, title }, passParts());

/** A ladder of levels with a free track and one that is bought. */
export abstract class SmallPass extends BaseView {
  /**
   * The subclass assigns this after the constructor here has finished, so it must not be read
   * before `onLoad`.
   */
  protected abstract readonly kind: PassKind;

  private readonly btn_speical = this.find('btn_speical');
  private readonly levels = this.find('n_levels', TrackList);
  private readonly till = new Till(this);
  /** From the tap until nothing of the claim is open any more. */
  private isClaiming = false;

  /**
   * The field initialisers run right after `super()`, so the nodes and the track list have already
   * been looked up when `makeRoom` changes the layout.
   */
  constructor() {
    super();
    makeRoom(this);
  }

  override onLoad(): void {
    this.on('initPassCheckbtn', this.initPassCheckbtn);
    this.on('upDateCardPassReward', this.showLevels);
    this.bindBtn(this.btn_speical, this.btn_speical_cb);
    this.bindBtn(this.find('btn_help'), this.btn_help_cb);
  }

  /**
   * Rolling comes last because the track has no levels before `showLevels`.
   */
  override start(): void {
    this.initPassCheckbtn();
    this.upDateBar();
    this.showLevels();
    this.levels.rollTo(this.gd.passLevelToClaim(this.kind));
  }

  /**
   * May be undefined. The button then shows no price, and `till.pay` receives undefined as the id.
   */
  private get product(): PayProduct | undefined {
    return this.gd.productIdToReward[PRODUCTS[this.kind]];
  }

  /**
   * The kind goes along as the third argument, so each pass can have its own look.
   */
  private showLevels(): void {
    this.levels.show(this.gd.passLevels(this.kind), (of, level) => this.claim(of, level), this.kind);
  }

  /**
   * Taps are ignored while a claim is running. The flag is set before the claim starts, since
   * `claimPassLevel` may call `done` at any time from then on.
   */
  private claim(of: Track, level: number): void {
    if (this.isClaiming) return;
    this.isClaiming = true;
    const done = (): void => void (this.isClaiming = false);
    const outcome = claimPassLevel(this.gd, this.kind, of, level, done);
    if (outcome.ok) return;
    // A refused claim is over at once, so the flag is released here; otherwise one refusal would
    // block all further taps.
    done();
    sayWhy(this, outcome);
  }

  /** On the top level points go on above what that level took. */
  private upDateBar(): void {
    // With requirements [10, 20, 30], level 1 and 5 points, the star reads 2 and the bar 5/20. At
    // level 3 the last requirement is used again and added to the points: 4 points give 34/30, and
    // `Math.min` keeps the bar at full. The list of requirements must not be empty.
    const { level, pointNum } = this.gd.passRecord(this.kind);
    const points = this.gd.passPoints(this.kind);
    const isTop = level >= points.length;
    const needed = points[isTop ? points.length - 1 : level];
    const held = isTop ? pointNum + needed : pointNum;
    this.find('lab_level', Label).text = String(isTop ? level : level + 1);
    this.find('lbl_exp', Label).text = `${held}/${needed}`;
    this.find('pre_exp', ProgressBar).progress = Math.min(held / needed, 1);
  }

  // Buying

  private initPassCheckbtn(): void {
    // The price is stored in hundredths of a yuan, so 1200 is shown as 12元.
    const { product, btn_speical } = this;
    const { isBuySpecial } = this.gd.passRecord(this.kind);
    const price = product ? `${product.price / 100}元 ` : '';
    // Before its day it earns no points: nobody pays for months of waiting.
    const isSold = !isBuySpecial && this.gd.isPassOpen(this.kind);
    // Explains why the pass can't be bought. A bought pass says so even if its day hasn't come.
    const why = isBuySpecial ? '已购买' : `第${PASSES[this.kind].opens}天解锁`;
    this.find('lbl_cost', Label).text = isSold ? `${price}激活高级奖励` : why;
    setTone(btn_speical, isSold ? 'amber' : 'grey');
    // Both unsellable cases are grey and can't be tapped; the text alone tells them apart.
    this.setBtnCanClick(btn_speical, isSold, false);
  }

  private btn_speical_cb(): void {
    this.till.pay(this.product?.productId);
  }

  private btn_help_cb(): void {
    // Help pages for the passes start at 1, so kind 0 opens page 1.
    this.gd.open('ui_passCheckHelp', this.kind + 1);
  }
}

/*
 * Provides the layout and behaviour of the passes in three layers. The base class draws the level
 * bar and the reward track and handles claims, and asks its subclasses for the steps, the progress
 * and the buttons. The next layer answers these questions from the record of one pass kind and
 * sells the paid track; the last adds a close button. On start everything is drawn before the
 * track scrolls to the first claimable level. Later, events redraw the parts they concern.
 */
import type { ActionResult } from '../../../center/actions/result';
import { claimPassLevels, renewFinishedPass } from '../../../center/actions/passes';
import { PASSES, passKind, type PassKind } from '../../../center/hub/passes';
import type { PayProduct } from '../../../center/offers/products';
import { claimablePlaces, type TrackPlace, type TrackStep } from '../../../center/rewardTracks';
import { defines } from '../../../configs';
import { Label, ProgressBar, type NodeSpec } from '../../../engine';
import {
  bar,
  button,
  card,
  BAR_COLOR,
  footer,
  HEADER,
  image,
  label,
  roundButton,
  screen,
  setAvailableLook,
  setButtonTone,
} from '../../../ui';
import { BaseView } from '../../host/baseView';
import { TRACK_X, TrackList, trackList } from '../../rewards/track';
import { ClaimGuard } from '../../shop/claimGuard';
import { Checkout } from '../../shop/checkout';

/**
 * Used for the footer and for the lower end of the track list, so that the list stops where the
 * footer begins.
 */
const FOOTER_HEIGHT = 150;
/**
 * The `Record` type makes a new pass kind fail to compile until it has a product here.
 */
const PRODUCTS: Readonly<Record<PassKind, string>> = {
  [passKind.zombCard]: defines.cardPassCheck,
  [passKind.heroBreakthrough]: defines.roleBreakPassCheck,
  [passKind.material]: defines.materialPassCheck,
  [passKind.prop]: defines.propPassCheck,
};

/**
 * The price text is empty because `showButtons` writes it, depending on whether the pass is
 * bought, for sale or still closed.
 */
const buyButton = button('btn_speical', '', { size: 'large', w: 420, h: 108, price: { text: '' } });

/** Creates the content of a pass, from `top` to the bottom of the screen. */
export const passParts = (
  top = HEADER,
  buttons: readonly NodeSpec[] = [buyButton],
  paid: readonly (readonly [text: string, x: number])[] = [['高级奖励', TRACK_X.paid]],
): readonly NodeSpec[] => [
  card('n_state', { top: top + 12, w: 700, h: 104 }, [
    image('img_level', 'star_gold', { x: -298, w: 88, h: 88 }),
    label('lab_level', '', { style: 'outlined', size: 34, x: -298, y: -4 }),
    // The period of the battle pass. The small passes leave this label empty.
    label('lab_passCheckLevel', '', { style: 'note', x: -98, y: 36 }),
    bar('pre_exp', { x: -98, w: 294, h: 40, color: BAR_COLOR.exp, label: 'lbl_exp' }),
    button('btn_getAll', '一键领取', { x: 156, w: 186, h: 80 }),
    roundButton('btn_help', 'help', { x: 296, w: 64, h: 64 }),
  ]),
  label('lbl_free', '免费奖励', { style: 'heading', size: 28, x: TRACK_X.free, top: top + 128 }),
  ...paid.map(([text, x]) => label('lbl_paid', text, { style: 'heading', size: 28, x, top: top + 128 })),
  trackList('n_levels', { top: top + 168, bottom: FOOTER_HEIGHT }),
  footer('n_down', FOOTER_HEIGHT, buttons),
];

export const passScreen = (name: string, title: string): NodeSpec => screen({ name, title }, passParts());

/** Base class of all passes. Each level of a pass has free and paid rewards. */
export abstract class PassPage extends BaseView {
  /** Index of the cells' background picture. */
  protected get background(): number {
    return 0;
  }
  /** Page of `ui_passCheckHelp` with the rules of this pass. */
  protected get rulesPage(): number {
    return 0;
  }
  /**
   * Looked up while the object is constructed, so the screen must contain `n_levels` by then.
   */
  protected readonly levels = this.find('n_levels', TrackList);
  protected readonly checkout = new Checkout(this);
  /**
   * One guard for both ways to claim, a tap on a single reward and the button that claims
   * everything.
   */
  private readonly claims = new ClaimGuard(this);

  protected abstract steps(): readonly TrackStep[];
  /**
   * An implementation must pass `done` on, because the claim guard receives the end of the claim
   * through it. The list has one place after a tap on a reward, and may have many or none after a
   * tap on `btn_getAll`.
   */
  protected abstract claimPlaces(places: readonly TrackPlace[], done: () => void): ActionResult;
  /** The current level, the points towards the next level, and the points that each level requires. */
  protected abstract progress(): { level: number; pointNum: number; pointsPerLevel: readonly number[] };
  /** Returns the first level with a claimable reward, or 0 if there is none. */
  protected abstract firstClaimable(): number;
  /**
   * Runs on start and again after each purchase change, so it must set the complete state of the
   * buttons each time.
   */
  protected abstract showButtons(): void;
  /**
   * Receives the index of a track whose purchase is requested from the list. Does nothing unless a
   * subclass overrides it.
   */
  protected buyTrack(_trackIndex: number): void {}

  /**
   * Subclasses that override this must call it, or the help button, the claim button and the
   * redraw after purchases stop working.
   */
  override onLoad(): void {
    this.on('onPurchasesChange', this.showAll);
    this.bindBtn(this.find('btn_help'), this.btn_help_cb);
    // The steps are read at the time of the tap, so places claimed since the last redraw aren't
    // sent again.
    this.bindBtn(this.find('btn_getAll'), () => this.claim(claimablePlaces(this.steps())));
  }

  override start(): void {
    this.showAll();
    // Needs the rows that `showAll` has just created.
    this.levels.scrollToStep(this.firstClaimable());
  }

  private showAll(): void {
    this.showButtons();
    this.upDateBar();
    this.showLevels();
  }

  /**
   * Also updates the look of the claim button, because both depend on the same steps.
   */
  protected showLevels(): void {
    const steps = this.steps();
    setAvailableLook(this.find('btn_getAll'), claimablePlaces(steps).length > 0);
    // A tap on one reward becomes a list with a single place and so takes the same route as
    // claiming everything.
    this.levels.show(
      steps,
      (track, goal) => this.claim([{ track, goal }]),
      this.background,
      (_, index) => this.buyTrack(index),
    );
  }

  private claim(places: readonly TrackPlace[]): void {
    this.claims.run((done) => this.claimPlaces(places, done));
  }

  /**
   * Below the top, the star shows the level being worked towards. With requirements [10, 20, 30],
   * level 1 and 5 points, it reads 2, the bar 5/20, a quarter full. At level 3 there is no next
   * requirement to read, so the star stays at 3 and the bar is full.
   */
  private upDateBar(): void {
    const { level, pointNum, pointsPerLevel } = this.progress();
    const isTop = level >= pointsPerLevel.length;
    this.find('lab_level', Label).text = String(isTop ? level : level + 1);
    this.find('lbl_exp', Label).text = isTop ? '已满' : `${pointNum}/${pointsPerLevel[level]}`;
    this.find('pre_exp', ProgressBar).progress = isTop ? 1 : pointNum / pointsPerLevel[level];
  }

  private btn_help_cb(): void {
    this.gd.open('ui_passCheckHelp', this.rulesPage);
  }
}

/** One of the four small passes. It has a free track and a paid track. */
export abstract class SmallPass extends PassPage {
  /**
   * Set by the subclass's own initialiser, which runs after those of this class. Reading it in a
   * field initialiser or constructor here would give undefined; from `onLoad` on it is available.
   */
  protected abstract readonly kind: PassKind;
  private readonly btn_speical = this.find('btn_speical');

  /**
   * The two events redraw just the buy button or just the track, while the base class redraws
   * everything after a purchase.
   */
  override onLoad(): void {
    super.onLoad();
    this.on('initPassCheckbtn', this.showButtons);
    this.on('upDateCardPassReward', this.showLevels);
    this.bindBtn(this.btn_speical, this.btn_speical_cb);
  }

  protected override get background(): number {
    return this.kind;
  }
  protected override get rulesPage(): number {
    // Kind 0 opens page 1, since page 0 is the default of the base class.
    return this.kind + 1;
  }
  protected steps(): readonly TrackStep[] {
    return this.gd.passLevels(this.kind);
  }
  protected claimPlaces(places: readonly TrackPlace[], done: () => void): ActionResult {
    return claimPassLevels(this.gd, this.kind, places, done);
  }
  protected progress(): { level: number; pointNum: number; pointsPerLevel: readonly number[] } {
    // The record supplies `level` and `pointNum`; the requirements come from a separate lookup and
    // are added last.
    return { ...this.gd.passRecord(this.kind), pointsPerLevel: this.gd.passPoints(this.kind) };
  }
  protected firstClaimable(): number {
    return this.gd.passLevelToClaim(this.kind);
  }

  // Buying

  private get product(): PayProduct | undefined {
    return this.gd.productIdToReward[PRODUCTS[this.kind]];
  }

  protected showButtons(): void {
    // The product's price is in hundredths of a yuan: 600 is shown as 6元. Without a product the
    // button leaves the price out.
    const { product, btn_speical } = this;
    const { isBuySpecial } = this.gd.passRecord(this.kind);
    const price = product ? `${product.price / 100}元 ` : '';
    // The pass isn't for sale before its start day, because the player can't earn points yet.
    const isForSale = !isBuySpecial && this.gd.isPassOpen(this.kind);
    // Having bought the pass takes precedence over the start day. This text is used only when the
    // pass isn't for sale.
    const stateText = isBuySpecial ? '已购买' : `第${PASSES[this.kind].fromDay}天解锁`;
    this.find('lbl_cost', Label).text = isForSale ? `${price}激活高级奖励` : stateText;
    setButtonTone(btn_speical, isForSale ? 'green' : isBuySpecial ? 'on' : 'grey');
    // Blocks taps on a pass that is already bought or hasn't opened yet.
    this.setBtnCanClick(btn_speical, isForSale, false);
  }

  private btn_speical_cb(): void {
    this.checkout.pay(this.product?.productId);
  }
}

/** A small pass with its own screen. */
export abstract class SmallPassScreen extends SmallPass {
  /**
   * Kept apart from `SmallPass`, because a pass shown as a page inside another screen has no close
   * button of its own.
   */
  override onLoad(): void {
    super.onLoad();
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
  }

  /**
   * The pass is renewed on leaving, not while its levels are on view.
   */
  private btn_close_cb(): void {
    renewFinishedPass(this.gd, this.kind);
    this.closeSelf();
  }
}

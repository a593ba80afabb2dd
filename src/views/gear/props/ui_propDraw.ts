/*
 * Shows a card for each kind of crate, with a single and a tenfold draw paid in that crate's keys.
 * `onLoad` binds the buttons and starts loading the crate skeletons and the reveal layer, and
 * `start` fills in the numbers. A draw goes through `openPropCrate` first; the labels are then
 * read again from the player's data, and the drawn props are handed to the reveal layer. The game
 * stays paused from `onLoad` until the close button resumes it.
 */
import { openPropCrate } from '../../../center/actions/props';
import { PROP_KEYS, DRAWS_TO_GUARANTEE, type PropCrate } from '../../../center/gameTool/propCrates';
import { enums } from '../../../configs';
import { component, input, Label, Skeleton, type NodeSpec } from '../../../engine';
import { getBigNumString } from '../../../libs/tool/values';
import { button, card, COLOR, HEADER, label, list, node, pill, row, screen, setAvailableLook } from '../../../ui';
import { BaseView } from '../../host/baseView';
import { showFailure } from '../../shop/showFailure';

const { tipStr } = enums;

const REVEAL = 'layer_gachaEffect';
/** Number of gear crates. The skeletons of all crates are numbered consecutively, starting with the gear crates. */
const GEAR_CHESTS = 4;

/**
 * `name` and `key` become parts of node names, such as `btn_gacha_super10`, `lbl_gachaTip_super`
 * and `lbl_purpleKey`. The prefab and the lookups both build these names from this table, so they
 * stay in step.
 */
const CRATE_CARDS = [
  {
    crate: 1,
    name: 'super',
    title: '紫色道具箱',
    color: 0xeadcfb,
    key: 'purpleKey',
    sure: '次后必得金色道具钥匙',
  },
  {
    crate: 2,
    name: 'perfect',
    title: '金色道具箱',
    color: COLOR.sunny,
    key: 'goldKey',
    sure: '次后必得红色道具',
  },
] as const satisfies readonly { crate: PropCrate; [more: string]: unknown }[];
type CrateCard = (typeof CRATE_CARDS)[number];

/**
 * The number is the count of draws, the price in keys shown on the button, and the end of the
 * button's node name.
 */
const DRAW_BUTTONS = [
  [1, '抽一次'],
  [10, '抽十次'],
] as const;
const CARD = { w: 688, h: 494 };

const crateCard = ({ crate, name, title, color, sure }: CrateCard): NodeSpec =>
  card(`n_box${crate}`, { ...CARD, color }, [
    label('lbl_boxName', title, { style: 'heading', size: 36, y: 210 }),
    node(`sp_box${crate}`, { y: -56 }, [], [component(Skeleton)]),
    row('n_tip', [label(`lbl_gachaTip_${name}`, '', { style: 'heading' }), label('lbl_sure', sure)], {
      y: -104,
      gap: 4,
    }),
    ...DRAW_BUTTONS.map(([n, text], i) =>
      button(`btn_gacha_${name}${n}`, text, {
        size: 'large',
        h: 108,
        x: i ? 164 : -164,
        y: -182,
        price: { icon: `img/item/img_item_${PROP_KEYS[crate]}`, text: `x${n}` },
      }),
    ),
  ]);

/** Opens crates with battle props. Each kind of crate has its own key. */
export class ui_propDraw extends BaseView {
  static readonly prefab = screen({ name: 'ui_propDraw', title: '道具抽取' }, [
    row(
      'n_keys',
      CRATE_CARDS.map(({ crate, key }) =>
        pill(`lbl_${key}`, `img/item/img_item_${PROP_KEYS[crate]}`, { w: 190, iconName: `img_${key}` }),
      ),
      { top: HEADER + 12, h: 50, gap: 16 },
    ),
    list('n_scrMap', { w: 720, top: HEADER + 68, bottom: 0, fillHeight: true }, CRATE_CARDS.map(crateCard)),
  ]);

  /** Whether the player can start a draw. False from a draw until its reveal opens. */
  private isCanClick = true;

  override onLoad(): void {
    const { mgr_game, mgr_res } = this.gd;
    mgr_game.pauseGame();
    // This setting belongs to the shared input object and outlives the view, so `onDestroy` has to
    // turn it on again.
    input.multiTouch = false;
    this.on('onPurchasesChange', this.updateKeyNum);
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
    for (const crateCard of CRATE_CARDS) {
      for (const [n] of DRAW_BUTTONS)
        this.bindBtn(this.find(`btn_gacha_${crateCard.name}${n}`), () => this.btn_gacha_cb(crateCard, n));
      const body = this.find(`sp_box${crateCard.crate}`, Skeleton);
      // The skeleton arrives through a callback, which may run after the view has closed or
      // without a result. In both cases the node is left as it is.
      const show = (chest: Skeleton['data']): void => void (chest && this.valid && (body.data = chest));
      // Crate 1 loads `chest5` and crate 2 loads `chest6`, because the four gear crates come
      // first.
      mgr_res.getSpineByCb(`chest${GEAR_CHESTS + crateCard.crate}`, show, 'ui/');
    }
    // Loading starts before the first tap because `btn_gacha_cb` refuses to draw until this layer
    // is available.
    mgr_res.loadResPb(REVEAL, () => {});
  }

  override start(): void {
    this.updateGachaTip();
    this.updateKeyNum();
  }

  override onDestroy(): void {
    input.multiTouch = true;
    super.onDestroy();
  }

  /**
   * Shows how many draws remain until the guaranteed prize. Crates count from 1 but `gachaPropNum`
   * from 0, so crate 2 reads entry 1.
   */
  private updateGachaTip(): void {
    const { gachaPropNum } = this.gd.netData;
    for (const { crate, name } of CRATE_CARDS)
      this.find(`lbl_gachaTip_${name}`, Label).text = String(DRAWS_TO_GUARANTEE - gachaPropNum[crate - 1]);
  }
  /**
   * Must run after each change in the number of keys. With 5 keys, the single draw looks available
   * and the tenfold draw doesn't.
   */
  private updateKeyNum(): void {
    for (const { crate, key, name } of CRATE_CARDS) {
      const keys = this.gd.gameTool.getPropKeys(crate);
      this.find(`lbl_${key}`, Label).text = getBigNumString(keys);
      for (const [n] of DRAW_BUTTONS) setAvailableLook(this.find(`btn_gacha_${name}${n}`), keys >= n);
    }
  }

  private btn_gacha_cb({ crate }: CrateCard, n: number): void {
    const { gd } = this;
    if (!this.isCanClick) return;
    // The player must not spend a key before the reveal is loaded.
    if (!gd.mgr_res.getLayer(REVEAL)) {
      // Requests the layer again in case the first load hasn't delivered it. The tap ends here
      // with no key spent, and the player has to tap again.
      gd.mgr_res.loadResPb(REVEAL, () => {});
      this.showTip(tipStr.waitLoading);
      return;
    }
    const result = openPropCrate(gd, crate, n);
    if (!result.ok) {
      showFailure(this, result);
      return;
    }
    // Set after the failure check, so a refused draw leaves the buttons usable.
    this.isCanClick = false;
    const { drawn } = result;
    this.updateKeyNum();
    this.updateGachaTip();
    // With nothing to reveal, no layer opens that could enable the buttons again, so it happens
    // here.
    if (!drawn.length) {
      this.isCanClick = true;
      return;
    }
    // Runs whether the reveal opens or fails. Without the failure case, the buttons would stay
    // dead until the view is opened again.
    const enableButtons = (): void => this.scheduleOnce(() => (this.isCanClick = true), 0.1);
    gd.open(REVEAL, drawn, GEAR_CHESTS + crate)
      .onOpen(enableButtons)
      .onFail(enableButtons);
  }

  private btn_close_cb(): void {
    this.emit('onResetRolePropInfo');
    this.gd.mgr_game.resumeGame();
    this.closeSelf();
  }
}

/*
 * Spends tickets on one or ten crystal draws and shows what was drawn. After a successful draw,
 * the ticket count and the draws left until the guaranteed crystal are read again from `netData`,
 * and the rewards open on top. `isGachaIng` blocks further draws until the rewards are closed.
 * Tickets gained elsewhere reach the display through an event.
 */
import { drawCrystals } from '../../../center/actions/crystals';
import { giveCrystalTickets } from '../../../center/actions/testers';
import { defines, enums } from '../../../configs';
import { Label } from '../../../engine';
import { getBigNumString } from '../../../libs/tool/values';
import { button, card, COLOR, image, label, node, pill, popup, row, setAvailableLook } from '../../../ui';
import { pictureVariants } from '../../../ui/picture-variants';
import { BaseView } from '../../host/baseView';
import { bindItemTip } from '../../rewards/pre_rewardShow';
import { showFailure } from '../../shop/showFailure';

const { topValueType } = enums;
const TICKET = `img/item/img_item_${topValueType.crystalGachaPoint}` as const;
const CELLS = pictureVariants.pre_crystal.img_List;
/**
 * Each number is both the draw count and the end of a button name, such as `btn_gacha10`. The
 * prefab, the bindings and the price texts all loop over this list, so they stay in step.
 */
const DRAW_COUNTS = [1, 10] as const;

/** Draws crystals in exchange for tickets. */
export class layer_crystalGacha extends BaseView {
  static readonly prefab = popup({ name: 'layer_crystalGacha', w: 620, title: '获取晶块' }, [
    row(
      'n_top',
      [
        pill('lbl_talkNum', TICKET, { w: 200, iconName: 'img_talkPhone' }),
        button('btn_debug', '+10', { size: 'small', w: 100, tone: 'grey', active: false }),
      ],
      { h: 46 },
    ),
    card('n_show', { w: 540, h: 260, color: COLOR.cool }, [
      // An example of a crystal.
      node(
        'n_crystal',
        { y: 22, angle: -8 },
        [0, 1, 2, 3].map((i) => image('img_cell', CELLS[i], { x: [-68, 0, 0, 68][i], y: [-34, -34, 34, 34][i] })),
      ),
      row(
        'n_tip',
        [
          label('lbl_before', '再抽取'),
          label('lbl_rewardNum', '', { style: 'heading' }),
          label('lbl_after', '次必得四级晶块'),
        ],
        { y: -96, gap: 6 },
      ),
    ]),
    DRAW_COUNTS.map((n) =>
      button(`btn_gacha${n}`, `抽取${n}次`, {
        w: 260,
        h: 104,
        price: { icon: TICKET, text: '', name: 'lbl_cost' },
      }),
    ),
    button('btn_gift', '超值礼包', { size: 'small', w: 200, icon: 'gift' }),
  ]);

  /** True from a draw until the player has seen the result. */
  private isGachaIng = false;

  override onLoad(): void {
    // The gift pop-up emits this event when it closes, so bought tickets appear here at once.
    this.on('onUpdateCrystalGachaTicket', this.showTickets);
    for (const n of DRAW_COUNTS) this.bindBtn(this.find(`btn_gacha${n}`), () => this.btn_gacha_cb(n));
    this.bindBtn(this.find('btn_gift'), () => this.gd.open('layer_crystalGift'));
    bindItemTip(this, this.find('n_lbl_talkNum'), () => topValueType.crystalGachaPoint);
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
    const { gd } = this;
    // The debug button is only visible to testers.
    this.find('btn_debug').active = gd.isZB;
    this.bindBtn(this.find('btn_debug'), () => giveCrystalTickets(gd));
  }

  override start(): void {
    this.showGuarantee();
    this.showTickets();
  }

  private showGuarantee(): void {
    // With a limit of 50 and 12 draws counted, this shows 38. A count above the limit shows 0
    // instead of a negative number.
    const drawsLeft = defines.crystalGachaMaxReward - this.gd.netData.crystalGacha.gachaNum;
    this.find('lbl_rewardNum', Label).text = String(Math.max(drawsLeft, 0));
  }

  private showTickets(): void {
    const { gachaPoint } = this.gd.netData.crystalGacha;
    const owned = getBigNumString(gachaPoint);
    this.find('lbl_talkNum', Label).text = `x ${owned}`;
    for (const n of DRAW_COUNTS) {
      const draw = this.find(`btn_gacha${n}`);
      draw.findDeep('lbl_cost')!.getComponent(Label)!.text = `(${owned}/${n})`;
      // Compares the number itself, as `owned` is already formatted text. With 7 tickets, the
      // single draw looks available and the ten draws don't.
      setAvailableLook(draw, gachaPoint >= n);
    }
  }

  /**
   * A refused draw returns before the lock is set, so the player can try again straight away.
   * After a successful one, the counters are updated before the rewards appear.
   */
  private btn_gacha_cb(n: number): void {
    if (this.isGachaIng) return;
    const result = drawCrystals(this.gd, n);
    if (!result.ok) {
      showFailure(this, result);
      return;
    }
    this.isGachaIng = true;
    this.showTickets();
    this.showGuarantee();
    this.gd.gameTool.showRewards(result.crystals, () => (this.isGachaIng = false));
  }

  /**
   * The crystal screen listens for `onResetRoleCrystalInfo` and lists the free crystals again,
   * which brings in the new ones.
   */
  private btn_close_cb(): void {
    this.gd.gameTool.updateEquipCrystalTypeNum();
    this.emit('onResetRoleCrystalInfo');
    this.emit('onShowCrystalGachaRedPoint');
    this.closeSelf();
  }
}

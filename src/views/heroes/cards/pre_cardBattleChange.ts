/*
 * Shows a card loadout as a row of five slots with a button that switches to it. `show` fills the
 * slots from the player's data and sets up the button, whose callback changes the loadout, shows a
 * tip and then informs the owner through `onUse`.
 */
import { selectCardLoadout } from '../../../center/actions/cards';
import { component, Label, type NodeSpec } from '../../../engine';
import { button, COLOR, label, node, setButtonText, well } from '../../../ui';
import { BaseView } from '../../host/baseView';
import { CARD_SIZE, pre_zombCard } from './pre_zombCard';

const NAMES = ['阵容一', '阵容二', '阵容三'];
const PLACES = [0, 1, 2, 3, 4];
const CARD_SCALE = 0.83;

/**
 * The slots are centred around the middle one, at x from -260 to 260. A scaled card is 124.5 wide,
 * which leaves a gap of 5.5. The background stays visible when the slot has no card.
 */
const slotNode = (i: number): NodeSpec =>
  node(`n_place${i}`, { x: (i - 2) * 130, y: -30 }, [
    well('n_empty', { w: CARD_SIZE.w * CARD_SCALE, h: CARD_SIZE.h * CARD_SCALE, color: COLOR.muted }),
    { ...pre_zombCard.prefab, name: `n_card${i}`, scale: CARD_SCALE, components: [component(pre_zombCard)] },
  ]);

/** One of the player's three card loadouts. */
export class pre_cardBattleChange extends BaseView {
  static readonly prefab = well('pre_cardBattleChange', { w: 664, h: 222 }, [
    label('lbl_title', '', { style: 'heading', size: 28, x: -316, y: 78, align: 'left' }),
    ...PLACES.map(slotNode),
    button('btn_use', '', { size: 'small', x: 252, y: 78, w: 140, h: 56 }),
  ]);

  private readonly btn_use = this.find('btn_use');

  /** `onUse` is called after the player has switched to this loadout. */
  show(loadout: number, onUse: () => void): void {
    const { gd, btn_use } = this;
    const { zombCardBattle, zombCardBag, curZombCardBattleId } = gd.netData;
    this.find('lbl_title', Label).text = NAMES[loadout - 1];
    for (const i of PLACES) {
      // A loadout or slot without data counts as card 0, which is displayed as an empty slot.
      const card = zombCardBattle[loadout]?.[i] ?? 0;
      this.find(`n_card${i}`, pre_zombCard).show(card, zombCardBag[card]?.level ?? 0);
    }
    const isUsed = loadout === curZombCardBattleId;
    setButtonText(btn_use, isUsed ? '使用中' : '使用');
    // The loadout in use gets no callback, so `onUse` runs only after a switch.
    if (isUsed) this.setBtnCanClick(btn_use, false, false);
    else this.bindBtn(btn_use, () => this.use(loadout, onUse));
  }

  private use(loadout: number, onUse: () => void): void {
    const { gd } = this;
    selectCardLoadout(gd, loadout);
    this.showTip(gd.enums.tipStr.changeSuccess);
    onUse();
  }
}

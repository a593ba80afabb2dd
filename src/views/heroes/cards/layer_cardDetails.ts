/*
 * Shows one zombie card in a popup, either as an owned card at its current level or as a catalogue
 * entry at its highest level. `show` only stores the card and the kind, so it has to be called
 * before `start`, which fills in everything that does not depend on the level. `showLevel` fills
 * in the rest and runs again after each upgrade. Carrying and upgrading go through actions that
 * return a result, and a failed one is reported while the popup stays open.
 */
import { toggleCard, upgradeCard } from '../../../center/actions/cards';
import { enums, type EnumValue } from '../../../configs';
import { Label, Sprite } from '../../../engine';
import {
  button,
  COLOR,
  image,
  label,
  node,
  picturePath,
  popup,
  row,
  setAvailableLook,
  setButtonText,
  well,
} from '../../../ui';
import { BaseView } from '../../host/baseView';
import { itemCost, pre_itemCost } from '../../rewards/pre_itemCost';
import { showFailure } from '../../shop/showFailure';
import { carriedBonus, ownedBonus } from './cardBonus';

const { topValueType } = enums;

/**
 * The icon is a placeholder that `showBonus` replaces. The number label includes the row's name,
 * so it can be found directly although both rows have the same structure.
 */
const bonusRow = (name: string, title: string, y: number) =>
  node(name, { y }, [
    label('lbl_title', title, { x: -270, align: 'left' }),
    row(
      'n_worth',
      [image('img_symbol', 'stat_melee', { w: 36, h: 36 }), label(`${name}_num`, '', { color: COLOR.good })],
      { x: -130, align: 'left', h: 40 },
    ),
  ]);

/** Height of the area with prices and buttons. */
const BUTTONS_HEIGHT = 216;

/** Shows the details of a zombie card, including its bonuses. The player can upgrade and carry owned cards. */
export class layer_cardDetails extends BaseView {
  static readonly prefab = popup({ name: 'layer_cardDetails', w: 640, h: 900, title: '卡牌详情' }, [
    image('img_card', null, { x: -186, y: 214, w: 180, h: 214 }),
    label('lbl_name', '', { style: 'outlined', x: -186, y: 136, w: 164 }),
    label('lbl_level', '', { style: 'heading', x: -74, y: 296, align: 'left' }),
    label('lbl_info', '', { x: 104, y: 190, w: 358, h: 150, color: COLOR.soft }),
    well('n_facts', { w: 584, h: 300, y: -60 }),
    bonusRow('n_owned', '图鉴属性：', 54),
    bonusRow('n_carried', '装备属性：', 4),
    label('lbl_skillTitle', '卡牌特效：', { x: -270, y: -46, align: 'left' }),
    label('lbl_skill', '', { x: -270, y: -72, w: 540, wrap: true, align: 'left', color: COLOR.strong }),
    button('btn_upLevelInfo', '升级详情', { size: 'small', x: 196, y: -166, w: 160 }),
    row('n_costList', [itemCost('n_shards'), itemCost('n_dna')], { y: -252, h: 48, gap: 24 }),
    button('btn_changeEquip', '', { x: -140, y: -350 }),
    button('btn_upLevel', '升级', { x: 140, y: -350 }),
  ]);

  private readonly btn_changeEquip = this.find('btn_changeEquip');
  private readonly btn_upLevel = this.find('btn_upLevel');

  private cardId = 0;
  private curWindowType: EnumValue<'cardDetails'> = enums.cardDetails.own;
  private curLevel = 1;
  private maxLevel = 1;

  override onLoad(): void {
    // Silent, because the callback plays the sound itself: directly after a failure, or through
    // `btn_close_cb` after a success.
    this.bindBtn(this.btn_changeEquip, this.btn_changeEquip_cb, undefined, { silent: true });
    this.bindBtn(this.btn_upLevel, this.btn_upLevel_cb);
    this.bindBtn(this.find('btn_upLevelInfo'), () => this.gd.open('layer_cardUpLevelInfo', this.cardId));
    this.bindBtn(this.find('btn_close'), this.btn_close_cb, undefined, { silent: true });
  }

  show(card: number, kind: EnumValue<'cardDetails'>): void {
    this.cardId = card;
    this.curWindowType = kind;
  }

  private get card() {
    return this.gd.mgr_table.getT_cardConfig()[this.cardId];
  }
  private get isCarried(): boolean {
    return this.gd.netData.zombCardUseList.includes(this.cardId);
  }

  override start(): void {
    const { card, gd, curWindowType } = this;
    const isOwn = curWindowType === enums.cardDetails.own;
    // The list of carried bonuses has one value per level, so its length is the highest level.
    this.maxLevel = card.selfAdd[1].length;
    // An owned card must have an entry in `zombCardBag`. A catalogue card may have none, so the
    // bag is not read for it.
    this.curLevel = isOwn ? gd.netData.zombCardBag[this.cardId].level : this.maxLevel;
    gd.gameTool.getZombCardImg(card.icon, this.find('img_card', Sprite));
    this.find('lbl_name', Label).text = card.name;
    this.find('lbl_info', Label).text = card.info;
    this.showBonus('n_owned', ownedBonus(card));
    this.btn_changeEquip.active = isOwn;
    if (!isOwn) {
      // Remove the empty area for prices and buttons.
      const panel = this.find('n_panel');
      panel.height -= BUTTONS_HEIGHT;
      // Moving the panel up by half of the removed height keeps the top edge of a centred panel in
      // place: 216 less height, 108 up.
      panel.y += BUTTONS_HEIGHT / 2;
    }
    // Set only once, because a successful change closes the popup.
    setButtonText(this.btn_changeEquip, this.isCarried ? '卸下' : '装备');
    this.showLevel();
  }

  private showBonus(name: string, { icon, text }: ReturnType<typeof ownedBonus>): void {
    // Both bonus rows contain an `img_symbol`, so the search has to start at the row.
    this.find(name).findDeep('img_symbol')!.getComponent(Sprite)!.picture = picturePath(icon);
    this.find(`${name}_num`, Label).text = `+${text}`;
  }

  private showLevel(): void {
    const { card, curLevel, gd } = this;
    this.find('lbl_level', Label).text = `${curLevel}级`;
    this.showBonus('n_carried', carriedBonus(card, curLevel));
    // Takes the last skill unlocked so far, which requires the list to be in ascending order of
    // level. With skills at levels 1, 5 and 10, a card at level 7 shows the one from level 5.
    const skill = card.skill.filter(([level]) => level <= curLevel).at(-1);
    this.find('lbl_skill', Label).text = skill ? gd.gameTool.getESkillStr(skill[1]) : '无';
    const canLevelUp = this.curWindowType === enums.cardDetails.own && curLevel < this.maxLevel;
    this.btn_upLevel.active = this.find('n_costList').active = canLevelUp;
    // Without the upgrade button beside it, the carry button moves to the centre.
    this.btn_changeEquip.x = canLevelUp ? -140 : 0;
    if (canLevelUp) this.showCost();
  }

  /**
   * Price of the step from the current level to the next. Level 1 uses index 0. It is read only
   * below the highest level.
   */
  private get price(): [shards: number, dna: number] {
    const [shards, dna] = this.card.upLevelDt;
    return [shards[this.curLevel - 1], dna[this.curLevel - 1]];
  }

  private showCost(): void {
    const { gd, cardId, price } = this;
    const owned = [gd.netData.zombCardDebrisBag[cardId] ?? 0, gd.netData.instituteDNA];
    // Despite its name, `costs` holds the icon sprites of the two prices, in the same order as
    // `owned` and `price`.
    const costs = ['n_shards', 'n_dna'].map((name, i) => {
      const cost = this.find(name, pre_itemCost);
      cost.show(owned[i], price[i]);
      return this.find(name).findDeep('img_item')!.getComponent(Sprite)!;
    });
    // Every price must be covered, and owning exactly the required amount is enough.
    setAvailableLook(
      this.btn_upLevel,
      price.every((need, i) => owned[i] >= need),
    );
    gd.gameTool.getZombCardSPImg(this.card.icon, costs[0]);
    gd.gameTool.getImgByMaterial(topValueType.instituteDNA, costs[1]);
  }

  private btn_changeEquip_cb(): void {
    const { gd } = this;
    const result = toggleCard(gd, this.cardId);
    if (!result.ok) {
      showFailure(this, result);
      gd.mgr_game.playAudio(enums.audioType.btnVoice);
      return;
    }
    this.btn_close_cb();
  }

  private btn_upLevel_cb(): void {
    const { gd, cardId } = this;
    const result = upgradeCard(gd, cardId);
    if (!result.ok) {
      showFailure(this, result);
      return;
    }
    // The level is read back from the bag after the upgrade. At the highest level, `showLevel`
    // then hides the prices and the upgrade button.
    this.curLevel = gd.netData.zombCardBag[cardId].level;
    gd.mgr_game.playAudio(enums.audioType.chime);
    this.showLevel();
  }

  /** Also updates the total bonus of the carried cards, because a level may have changed. */
  private btn_close_cb(): void {
    const { gd } = this;
    gd.mgr_game.playAudio(enums.audioType.btnVoice);
    gd.gameTool.initAllSelfCardInfo();
    this.closeSelf();
  }
}

/*
 * Lets the player refine one stat in a pop-up. `show` stores the stat's id and fills the head and
 * the five skill rows. The button goes through `btn_refine_cb`, which may ask for confirmation, to
 * `refine`, which performs the action and redraws the view from the player's data. When a row
 * locks or unlocks its slot, it emits `upDateRefineCost`, and `initCost` works out the price
 * again. The game is paused from `onLoad` until the close button resumes it.
 */
import { refine } from '../../../center/actions/refining';
import { LOCKED, REFINE_COST } from '../../../center/hub/refining';
import { enums } from '../../../configs';
import { component, input, Label, Sprite } from '../../../engine';
import { button, COLOR, image, label, node, picturePath, popup, roundButton, row, setAvailableLook } from '../../../ui';
import { BaseView } from '../../host/baseView';
import { itemCost, pre_itemCost } from '../../rewards/pre_itemCost';
import { bindItemTip } from '../../rewards/pre_rewardShow';
import { STATS } from '../shared/stats';
import { refineStars, showRefineStars } from './pre_refine';
import { pre_refineSkill, SKILL_ROW } from './pre_refineSkill';

const { audioType, tipStr, topValueType: item } = enums;
/**
 * Slots count from 1, like the keys of `slotInfo`, so the row of a slot is at `rows[slot - 1]`.
 */
const SLOTS = [1, 2, 3, 4, 5];
/** Refining must be confirmed if it could replace a skill of at least this rarity. */
const RARE_QUALITY = 5;
const HEAD_SIZE = { w: SKILL_ROW.w, h: 132 };
/**
 * Positions are measured from the centre of the head, which is 620 wide: 132 - 310 puts the texts
 * at -178, to the right of the picture at -252.
 */
const LEFT_X = 132 - HEAD_SIZE.w / 2;

/** Refines one stat. Each refinement draws new skills for the unlocked slots, and may raise the stat's value. */
export class layer_refineDetails extends BaseView {
  static readonly prefab = popup({ name: 'layer_refineDetails', w: 680, title: '基因研究', gap: 12 }, [
    node('n_head', HEAD_SIZE, [
      image('n_eFrame', null, { x: 58 - HEAD_SIZE.w / 2 }),
      label('lbl_name', '', { style: 'heading', x: LEFT_X, y: 46, align: 'left' }),
      refineStars({ x: LEFT_X + 170, y: 46 }),
      label('lbl_eIntro', '', { style: 'note', x: LEFT_X, y: 6, align: 'left', w: 480 }),
      image('img_stat', 'stat_hp', { x: LEFT_X + 16, y: -38, w: 34, h: 34 }),
      label('lbl_worth', '', { x: LEFT_X + 42, y: -38, align: 'left', color: COLOR.strong }),
      roundButton('btn_ruler', 'help', { x: HEAD_SIZE.w / 2 - 32, y: -34, w: 60, h: 60 }),
    ]),
    ...SLOTS.map((slot) => ({
      ...pre_refineSkill.prefab,
      name: `n_skill${slot}`,
      components: [...(pre_refineSkill.prefab.components ?? []), component(pre_refineSkill)],
    })),
    row(
      'n_cost',
      [
        itemCost('n_agents', { icon: ['img_item', `img/item/img_item_${item.refineItem}`] }),
        itemCost('n_controls', { icon: ['img_item', `img/item/img_item_${item.refineLockItem}`] }),
      ],
      { w: SKILL_ROW.w, h: 48, gap: 20 },
    ),
    button('btn_refine', '研究', { w: 300 }),
  ]);

  /**
   * Looked up while the view is being constructed, so the nodes of the prefab must exist by then.
   */
  private readonly rows = SLOTS.map((slot) => this.find(`n_skill${slot}`, pre_refineSkill));
  private refineId = 1;

  override onLoad(): void {
    this.gd.mgr_game.pauseGame();
    this.on('upDateRefineCost', this.initCost);
    this.bindBtn(this.find('btn_refine'), this.btn_refine_cb, undefined, { silent: true });
    this.bindBtn(this.find('btn_ruler'), () => this.gd.open('layer_normalRuler', enums.rulesPage.refiningDetails));
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
    bindItemTip(this, this.find('n_agents'), () => item.refineItem);
    bindItemTip(this, this.find('n_controls'), () => item.refineLockItem);
  }

  /**
   * The id must be stored first, because `refresh` and `initCost` read it from the field.
   */
  show(refineId: number): void {
    this.refineId = refineId;
    this.refresh();
    this.rows.forEach((row, i) => row.show(refineId, SLOTS[i]));
  }

  private refresh(): void {
    const { gd, refineId } = this;
    const { name, info, selfAdd } = gd.mgr_table.getT_refineConfig()[refineId];
    // The first element of `selfAdd` names the stat. Each refinable stat needs an entry in
    // `STATS`, or reading its icon below throws.
    const stat = STATS.find(({ key }) => key === selfAdd[0])!;
    gd.gameTool.getRefineImg(refineId, this.find('n_eFrame', Sprite));
    this.find('lbl_name', Label).text = name;
    this.find('lbl_eIntro', Label).text = info;
    this.find('img_stat', Sprite).picture = picturePath(stat.icon);
    // The bonus isn't read from the saved data but calculated from the number of successful
    // refinements.
    const bonus = gd.gameTool.getRefineBonus(refineId, gd.netData.refineInfo[refineId].refineSuccessNum);
    this.find('lbl_worth', Label).text = `${stat.title}:${bonus}`;
    showRefineStars(this, this.find('n_starList'), refineId);
    this.initCost();
  }

  /**
   * Both items must suffice for the button to look available. Enough of `refineItem` doesn't help
   * if the locks cost 2 of `refineLockItem` and the player has 1.
   */
  private initCost(): void {
    const { refineItem, refineLockItem } = this.gd.netData;
    const locks = this.gd.getRefineLockCost(this.refineId);
    this.find('n_agents', pre_itemCost).show(refineItem, REFINE_COST);
    this.find('n_controls', pre_itemCost).show(refineLockItem, locks);
    setAvailableLook(this.find('btn_refine'), refineItem >= REFINE_COST && refineLockItem >= locks);
  }

  private btn_refine_cb(): void {
    const { gd, refineId } = this;
    const { refineItem, refineLockItem } = gd.netData;
    const canPay = refineItem >= REFINE_COST && refineLockItem >= gd.getRefineLockCost(refineId);
    // Locked slots don't count, since their skills are kept. An unlocked skill of rarity 5 asks
    // for confirmation; a locked one of the same rarity doesn't.
    const isRisky = gd.slotsOf(refineId).some(({ status, raity }) => status !== LOCKED && raity >= RARE_QUALITY);
    // A player who can't pay isn't asked to confirm but goes on to `refine`, which shows the
    // reason. The pop-up may have closed by the time the answer comes, hence the check of `valid`.
    // Without a confirmation, a tap right after a change of screen is ignored.
    if (canPay && isRisky) gd.open('layer_normalTip', enums.warning.goodTraits, () => this.valid && this.refine());
    else if (!input.hasScreenJustChanged) this.refine();
  }

  private refine(): void {
    // This calls the imported action, not the method of the same name, which is reached through
    // `this`.
    const result = refine(this.gd, this.refineId);
    if (!result.ok) return this.showTip(result.why);
    if (result.hasStatGrown) {
      this.showTip(tipStr.refineSececuss);
      this.gd.mgr_game.playAudio(audioType.chime);
    }
    this.refresh();
    for (const row of this.rows) row.initDate();
    // `rolled` holds slot numbers, so slot 3 flashes `rows[2]`. The rows already show their new
    // skills by now.
    for (const slot of result.rolled) this.rows[slot - 1].shine();
    this.emit('startSpecialStorage');
  }

  private btn_close_cb(): void {
    // `ui_refine` listens for this and redraws its cells and totals.
    this.emit('upDateRefineInfo_ui');
    this.gd.mgr_game.resumeGame();
    this.closeSelf();
  }
}

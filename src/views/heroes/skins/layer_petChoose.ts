/*
 * Builds a pop-up with one cell per row of the pet table and shows the details of the chosen one.
 * The picker holds the cells and the selection, and each change of selection comes back through
 * `initShowRole`, which redraws the name, price, skills and figure. Ownership and use are read
 * from `curPetState` of the cell, so a cell has to be refilled before the texts that depend on it.
 * Taking a pet along is settled at once by `togglePet`, while a purchase is started here and its
 * result arrives later as an event.
 */
import { togglePet } from '../../../center/actions/heroes';
import { defines } from '../../../configs';
import { Label } from '../../../engine';
import { button } from '../../../ui';
import { BaseView } from '../../host/baseView';
import { showFailure } from '../../shop/showFailure';
import { Checkout } from '../../shop/checkout';
import { petState } from '../cells/pre_roleSkinHead';
import { PetFigure, petFigure } from '../petFigure';
import { showSkills } from '../role/skills';
import { GROUND_Y, SkinPicker, skinPicker, showState } from '../skins/skinPicker';

/**
 * Indexed by `curPetState`, so the order has to match the values of `petState`.
 */
const TEXTS = ['', '下阵', '上阵', '未拥有'];
/** The only pet that is for sale. It has three skills. */
const ROBOT = 1;

/** Lists all pets. Players can take along the ones they own. */
export class layer_petChoose extends BaseView {
  static readonly prefab = skinPicker(
    { name: 'layer_petChoose', title: '小助手', list: '小助手列表', skills: '技能：', choose: 'btn_choosePet' },
    [
      petFigure('sp_role', { y: GROUND_Y, scale: 2 }),
      button('btn_buy', '', { size: 'small', tone: 'green', x: 240, y: 140, w: 160, active: false }),
    ],
  );

  private readonly btn_choosePet = this.find('btn_choosePet');
  private readonly btn_buy = this.find('btn_buy');
  private readonly figure = this.find('sp_role', PetFigure);
  private readonly picker = new SkinPicker(this, (cell) => this.initShowRole(cell.curPetId));
  private readonly checkout = new Checkout(this);

  override onLoad(): void {
    this.on('onBuyPetReward', this.onBuyPetReward_cb);
    this.bindBtn(this.btn_choosePet, this.btn_choosePet_cb, undefined, { silent: true });
    this.bindBtn(this.btn_buy, this.btn_buy_cb, undefined, { silent: true });
    this.bindBtn(this.find('btn_close'), this.closeSelf, undefined, { silent: true });
  }

  override start(): void {
    const { gameTool, mgr_table } = this.gd;
    const cells = Object.values(mgr_table.getT_petInfoConfig()).map(({ id }) =>
      this.picker.add((cell) => cell.initShowPet(id, gameTool.getPetUIDById(id))),
    );
    // Choosing the first cell also draws the details through the picker's callback. This needs at
    // least one pet in the table.
    this.picker.choose(cells[0]);
  }

  /** Shows a pet: its name, price, state, skills and figure. */
  private initShowRole(pet: number): void {
    const { gd } = this;
    const { name, skillList, from } = gd.mgr_table.getT_petInfoConfig()[pet];
    // The picker sets `chosen` before it calls back, so this is the state of the pet being shown.
    // Callers must therefore pass the id of the chosen pet.
    const { curPetState } = this.picker.chosen;
    this.find('lbl_name', Label).text = name;
    this.btn_buy.active = curPetState === petState.notOwned && pet === ROBOT;
    // The price is stored in hundredths: 600 is shown as 6元. Without a product entry it counts as
    // 0.
    const price = gd.productIdToReward[defines.robotPet]?.price ?? 0;
    this.btn_buy.children[0].getComponent(Label)!.text = `${price / 100}元`;
    showState(this, this.btn_choosePet, TEXTS[curPetState], curPetState === petState.notOwned ? from : '');

    const skills = skillList.map((id) => gd.mgr_table.getT_petSkillConfig()[id]);
    const [one, two, three] = skills;
    // The panel has two text lines, so three skills have to share them: the third gets the first
    // line, and the other two are joined on the second.
    const lines = three
      ? [`${three.name}:${three.intro}`, `${one.name}和${two.name}:${one.intro}${two.intro}`]
      : skills.map(({ name, intro }) => `${name}:${intro}`);
    // An empty `lockHint` gives the text its normal colour and full width. `showSkills` doesn't
    // read `type` and `values`, so they are mere fillers.
    showSkills(
      this,
      lines.map((text) => ({ type: 0, text, values: [], lockHint: '' })),
    );
    this.figure.show(pet);
  }

  private btn_choosePet_cb(): void {
    const cell = this.picker.chosen;
    const result = togglePet(this.gd, cell.curPetUId);
    if (!result.ok) {
      showFailure(this, result);
      return;
    }
    cell.initShowPet(cell.curPetId, cell.curPetUId);
    showState(this, this.btn_choosePet, TEXTS[cell.curPetState]);
  }

  private btn_buy_cb(): void {
    this.checkout.pay(defines.robotPet);
  }

  /** Called when the robot has been bought. By then, the player may have selected another pet. */
  private onBuyPetReward_cb(key: number): void {
    // The robot is looked up by id and refilled first, because it may also be the selected pet,
    // whose state is read again below.
    const robot = this.picker.cells.find(({ curPetId }) => curPetId === ROBOT);
    robot?.initShowPet(ROBOT, key);
    // There may be no selected pet yet.
    if (this.picker.chosen) this.initShowRole(this.picker.chosen.curPetId);
  }
}

/*
 * Shows the looks a hero can wear and lets the player put one on. `show` has to be called with the
 * hero's uid: it fills the list and selects the skin in use, and the picker then calls
 * `initShowRole` for this and each later selection. Skin 0 stands for the hero's default look
 * throughout. A change of skin is only noted while the pop-up is open, and one event on closing
 * tells the other screens.
 */
import { equipSkin } from '../../../center/actions/heroes';
import { Label } from '../../../engine';
import { COLOR, label } from '../../../ui';
import { BaseView } from '../../host/baseView';
import { showFailure } from '../../shop/showFailure';
import { HeroFigure, heroFigure } from '../heroFigure';
import { showSkills, skillInfosOf } from '../role/skills';
import { GROUND_Y, SkinPicker, skinPicker, showState } from '../skins/skinPicker';

/**
 * The values are indexes into `TEXTS`, so both have to be changed together.
 */
const state = { equipped: 1, owned: 2, notOwned: 3 } as const;
const TEXTS = ['', '使用中', '使用', '未拥有'];

/**
 * Lists a hero's skins. The skin in use determines the hero's skills, and every owned skin makes the hero stronger,
 * even if it isn't in use.
 */
export class layer_roleSkinChoose extends BaseView {
  static readonly prefab = skinPicker(
    { name: 'layer_roleSkinChoose', title: '角色卡', list: '角色卡列表', skills: '特性：', choose: 'btn_chooseSkin' },
    [
      heroFigure('sp_role', { y: GROUND_Y, scale: 1.15 }),
      label('lbl_getAdd', '', { style: 'light', x: 316, y: 366, align: 'right', color: COLOR.gold }),
    ],
  );

  private readonly btn_chooseSkin = this.find('btn_chooseSkin');
  private readonly picker = new SkinPicker(this, (cell) => this.initShowRole(cell.curRoleSkinId));
  private curRoleUId = 0;
  /** Whether the player has changed the hero's skin. If so, the screens below are notified when this pop-up closes. */
  private isUpdateRoleDt = false;

  override onLoad(): void {
    this.bindBtn(this.btn_chooseSkin, this.btn_chooseSkin_cb, undefined, { silent: true });
    this.bindBtn(this.find('btn_close'), this.btn_close_cb, undefined, { silent: true });
  }

  /**
   * Cells are only ever added, so call this once per pop-up. The uid must be stored before a cell
   * is chosen, as `initShowRole` reads it.
   */
  show(uid: number): void {
    this.curRoleUId = uid;
    const { id, curUseSkin } = this.gd.heroOf(uid);
    const skins = Object.entries(this.gd.mgr_table.getT_roleSkinConfig()).filter(([, { roleId }]) => roleId === id);
    // Table keys are strings, and are turned into numbers so that they can be compared with
    // `curUseSkin`. With skins 101 and 102 the list is 0, 101, 102.
    const cells = [0, ...skins.map(([skin]) => Number(skin))].map((skin) =>
      this.picker.add((cell) => cell.show(id, skin)),
    );
    this.picker.choose(cells.find(({ curRoleSkinId }) => curRoleSkinId === curUseSkin) ?? cells[0]);
  }

  private initShowRole(skin: number): void {
    const { gd, curRoleUId } = this;
    const { id, curUseSkin, curQuality, breakNum, weapon_melee } = gd.heroOf(curRoleUId);
    // Skin 0 has no row. Its name and skills come from the hero's own row instead, and there is no
    // collection bonus to show.
    const skinRow = skin ? gd.mgr_table.getT_roleSkinConfig()[skin] : null;
    const { name, skillList } = skinRow ?? gd.mgr_table.getT_roleConfig()[id];
    this.find('lbl_name', Label).text = name;
    this.find('lbl_getAdd', Label).text = skinRow ? `收集属性：伤害增加${skinRow.addNumber}%` : '';
    this.find('sp_role', HeroFigure).show(skin || id, gd.netData.weaponBag[weapon_melee]?.type);
    showSkills(this, skillInfosOf(gd, skillList, curQuality, breakNum));
    // The default look counts as owned without being in the bag.
    const isOwned = !skin || gd.netData.roleSkinBag.includes(skin);
    this.updateSkinBtnState(
      !isOwned ? state.notOwned : curUseSkin === skin ? state.equipped : state.owned,
      skinRow?.from,
    );
  }

  private updateSkinBtnState(skinState: number, from?: string): void {
    showState(this, this.btn_chooseSkin, TEXTS[skinState], skinState === state.notOwned ? from : '');
  }

  private btn_chooseSkin_cb(): void {
    const result = equipSkin(this.gd, this.curRoleUId, this.picker.chosen.curRoleSkinId);
    if (!result.ok) {
      showFailure(this, result);
      return;
    }
    // Only the button needs an update, since the name, skills and figure already show the chosen
    // skin.
    this.updateSkinBtnState(state.equipped);
    this.isUpdateRoleDt = true;
  }

  private btn_close_cb(): void {
    const { gd, isUpdateRoleDt } = this;
    this.closeSelf();
    // Sent after closing, and just once however often the skin was changed. `ui_role` answers it
    // by redrawing the hero.
    if (isUpdateRoleDt) gd.emit('onUpdateRoleUpStar');
  }
}

import { Label, Sprite } from '../../../engine';
import { CELL, glass, image, label, node, sprite } from '../../../ui';
import { BaseView } from '../../host/baseView';

/** Captions by `petState`. */
const STATES = ['', '上阵中', '未上阵', '未拥有'];
export const petState = { out: 1, home: 2, notOwned: 3 } as const;

/** A list cell for a hero's skin or for a pet. */
export class pre_roleSkinHead extends BaseView {
  static readonly prefab = node(
    'pre_roleSkinHead',
    { w: CELL, h: CELL },
    [
      image('img_head', null, { y: 2 }),
      glass('n_tip', { w: 104, h: 32, y: -36 }, [label('lbl_tip', '', { style: 'light', size: 22, w: 96 })]),
      image('img_select', 'select', { active: false }),
    ],
    [sprite('img/ui_roleHead/roleHead_1')],
  );

  private readonly img_bg = this.getComponent(Sprite)!;
  private readonly img_head = this.find('img_head', Sprite);
  private readonly n_tip = this.find('n_tip');

  /** Row of the skin table; 0 for the hero's default look. */
  curRoleSkinId = 0;
  curPetId = 0;
  /** The pet's key in the bag; 0 if the player doesn't own the pet. */
  curPetUId = 0;
  curPetState: number = petState.notOwned;

  show(hero: number, skin: number): void {
    const { gameTool, mgr_table } = this.gd;
    const { quality } = skin ? mgr_table.getT_roleSkinConfig()[skin] : mgr_table.getT_roleConfig()[hero];
    this.curRoleSkinId = skin;
    gameTool.getRoleHeadImg(skin || hero, this.img_head);
    gameTool.getRoleHeadBgImg(quality, this.img_bg);
    this.n_tip.active = false;
  }

  initShowPet(pet: number, key = 0): void {
    const { gameTool, mgr_table, netData } = this.gd;
    this.curPetId = pet;
    this.curPetUId = key;
    gameTool.getPetHeadImg(pet, this.img_head);
    gameTool.getRoleHeadBgImg(mgr_table.getT_petInfoConfig()[pet].quality, this.img_bg);
    const isOut = netData.followPets.includes(key);
    this.updateSkinBtnState(!netData.petBag[key] ? petState.notOwned : isOut ? petState.out : petState.home);
  }

  /** Shows the state of a pet. Despite its name, this method isn't used for skins. */
  updateSkinBtnState(state: number): void {
    this.curPetState = state;
    this.n_tip.active = true;
    this.find('lbl_tip', Label).text = STATES[state];
  }

  /** Shows or hides the frame that marks the selected skin or pet. */
  setSelected(isOn: boolean): void {
    this.find('img_select').active = isOn;
  }
}

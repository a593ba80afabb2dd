import { Label, Sprite } from '../../../engine';
import { CELL, glass, image, label, node, sprite } from '../../../ui';
import { BaseView } from '../../host/baseView';

/** What a pet is doing, from 1. */
const STATES = ['', '上阵中', '未上阵', '未拥有'];
export const petState = { out: 1, home: 2, notOwned: 3 } as const;

/** A skin of a hero, or a pet. */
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

  /** 0 is the hero without a skin. */
  curRoleSkinId = 0;
  curPetId = 0;
  /** Key in the bag, 0 for a pet that is not there. */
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

  /** Only for pets, despite its name: shows what this one is doing. */
  updateSkinBtnState(state: number): void {
    this.curPetState = state;
    this.n_tip.active = true;
    this.find('lbl_tip', Label).text = STATES[state];
  }

  /** Frames the one that the screen shows. */
  setSelected(isOn: boolean): void {
    this.find('img_select').active = isOn;
  }
}

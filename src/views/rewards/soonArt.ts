import { assets, Component, director, warm } from '../../engine';

/** Seconds after the game's start in which everything on the way is for the camp. */
const CAMP_FIRST = 8;
/** One picture of each page that the first crates, sorties and recruits are shown with, in the order of their coming. */
const SOON = [
  'img/ui_weapon/ui_meleeWeapon_1',
  'img/item/img_item_13',
  'img/ui_weapon/ui_lrangWeapon_12',
  'img/ui_pet/petHead_1',
  'img/ui_arOr/ui_armor_1',
  'img/ui_helmet/ui_helmet_1',
  'img/ui_belt/ui_belt_1',
  'img/ui_arOr/ui_ornaments_1',
];

/** Fetches them one after the other while the player looks around, so that they are there when he wins something. */
export class SoonArt extends Component {
  private readonly from = director.time + CAMP_FIRST;
  private next = 0;

  override update(): void {
    if (director.time < this.from || !warm(assets.frame(SOON[this.next]))) return;
    if (++this.next === SOON.length) this.enabled = false;
  }
}

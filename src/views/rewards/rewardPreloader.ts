import { GD } from '../../center/GD';
import { assets, Component, director, preloadTextures } from '../../engine';

/**
 * Preloading begins this many seconds after the game has started. Until then, the network is left to the camp's own
 * pictures.
 */
const CAMP_DELAY = 8;
/** Shorter delay for the tutorial, which begins with a crate. */
const TUTORIAL_DELAY = 2;
/** One picture of each atlas page that the first crates, sorties and recruits need, in order of appearance. */
const EARLY_PICTURES = [
  'img/ui_weapon/ui_meleeWeapon_1',
  'img/item/img_item_13',
  'img/ui_monHead/monHead_1',
  'img/ui_weapon/ui_lrangWeapon_12',
  'img/ui_pet/petHead_1',
  'img/ui_arOr/ui_armor_1',
  'img/ui_helmet/ui_helmet_1',
  'img/ui_belt/ui_belt_1',
  'img/ui_arOr/ui_ornaments_1',
  'img/screens/result_won',
];

/**
 * Pictures of items that players first get after a few days, keyed by the bag in `netData` that holds these items. They
 * are loaded only if the bag isn't empty.
 */
const PICTURES_BY_BAG = {
  slugsBag: ['img/ui_slug/xinp_1'],
  propBag: ['img/prop/prop_1'],
  zombCardBag: ['img/card/card_13', 'img/card/card_1'],
} as const;

/**
 * Loads pictures of rewards one by one while the player looks around, so that they are ready when he wins something or
 * opens a bag.
 */
export class RewardPreloader extends Component {
  private readonly from = director.time + (GD.instance.isNewGuide ? TUTORIAL_DELAY : CAMP_DELAY);
  private queue: string[] | null = null;

  override update(): void {
    const { isNewGuide, mgr_game } = GD.instance;
    if (director.time < this.from || mgr_game.isPause) return;
    this.queue ??= [...EARLY_PICTURES, ...this.owned()];
    // In the tutorial, only the first picture is needed, because the player gets a blade and goes straight to the
    // streets.
    if (isNewGuide && this.queue[0] !== EARLY_PICTURES[0]) return;
    if (preloadTextures(assets.frame(this.queue[0]))) this.queue.shift();
    if (!this.queue.length) this.enabled = false;
  }

  private owned(): string[] {
    const { netData } = GD.instance;
    const bags = Object.keys(PICTURES_BY_BAG) as (keyof typeof PICTURES_BY_BAG)[];
    return bags.filter((bag) => Object.keys(netData[bag]).length).flatMap((bag) => PICTURES_BY_BAG[bag]);
  }
}

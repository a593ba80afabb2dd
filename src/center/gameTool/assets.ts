import { assets, instantiate, Node, Sprite, type AssetKinds, type Frame, type Skeleton } from '../../engine';
import type { ArtSource } from '../resMgr';
import type { GameTool } from './GameTool';
import { toolMixin } from './mixin';

export type Id = number | string;
type AssetCallback<Asset> = (asset: Asset | null) => void;
export type PictureCallback = AssetCallback<Frame>;
type SkeletonCallback = AssetCallback<AssetKinds['skeleton']>;

/*
 * Maps each method to the path prefix of its pictures. The method appends the picture's number or name. "SP" means
 * shards.
 */

const SPRITE_PATHS = {
  // World
  getImgByFloor: 'floor_',
  getImgByDec: 'dec_',
  getImgByBuild: 'build_',
  getImgByBullet: 'bullet/',
  getWarnTipImg: 'atkWarnTip/img_biaoshi',
  getBossHpIconImg: 'ui_bossHp/img_bossHp_',

  // Maps and modes
  getImgByPart: 'ui_mapIcon/img_zhangjie_',
  getImgByLevelMap: 'ui_mapIcon/img_guanq_',
  getMonHeadImg: 'ui_monHead/monHead_',
  getMonQuaBgImg: 'ui_monHead/img_monkg_',
  getHardLevelIcon: 'hardLevel/img_knzjt_',
  /** Icon of a difficulty in the hard mode. Difficulties start at 1. */
  getHardLevelQualityIcon: 'hardLevel/img_knnadbs_',
  getCataclysmImg_boss: 'cataclysm/img_dzbbstu',
  getRankPartImg: 'rankPart/img_rankPart_',
  getEndLessSkillIconImg: 'skill/fbSkill_',
  getRoleSkillBtnUi: 'roleSkillUi/img_roleSkill',
  getBandageSkillUi_cb: 'roleSkillUi/',

  // Gear and items
  getMeleeWeaponImg_ui: 'ui_weapon/ui_meleeWeapon_',
  getLrWeaponImg_ui: 'ui_weapon/ui_lrangWeapon_',
  getArmorImg_ui: 'ui_arOr/ui_armor_',
  getOrnamentImg_ui: 'ui_arOr/ui_ornaments_',
  getBeltImg_ui: 'ui_belt/ui_belt_',
  getHelmetImg_ui: 'ui_helmet/ui_helmet_',
  getSlugImg_ui: 'ui_slug/xinp_',
  getCrystalImg_ui: 'ui_frame/frame_',
  getFrameSlugImg_ui: 'ui_frame/xinpFrame_',
  getFrameNameImg_ui: 'ui_frame/img_pzbqian_',
  getItemProImg: 'ui_frame/img_item_pro_',
  /** Icon of an item or currency, by its id. */
  getImgByMaterial: 'item/img_item_',
  getFramePropImg_ui: 'prop/daojFrame_',
  getPropImg_ui: 'prop/prop_',
  getPropSPImg_ui: 'prop/propSP_',
  getRefineImg: 'cuiliancao/cuiliancao_',

  // Heroes, pets, cards, the player
  getRoleHeadImg: 'ui_roleHead/head_',
  getRoleSuiPianImg: 'ui_roleHead/rSuiPian_',
  getRoleHeadBgImg: 'ui_roleHead/roleHead_',
  getRoleHeadBg2Img: 'ui_roleHead/roleHeadx_',
  getRoleQuaIconImg: 'ui_roleHead/img_rwbiao_',
  getRoleQuaBgImg: 'ui_roleHead/img_btdi_',
  getPetHeadImg: 'ui_pet/petHead_',
  getZombCardImg: 'card/card_',
  getZombCardSPImg: 'cardSp/cardSuiPian_',
  getZombCardImg_ui: 'cardUi/cardUi_',
  getRoleTitleImg: 'roleTitle/roleTitle_',
  getRoleTitleImg_ui: 'roleTitle/ui_roleTitle_',
};

const FRAME_PATHS = {
  getImgByFloor_cb: SPRITE_PATHS.getImgByFloor,
  getImgByDec_cb: SPRITE_PATHS.getImgByDec,
  getImgByBuild_cb: SPRITE_PATHS.getImgByBuild,
  getIconByCampBuild: 'campBuild/img_gj_',
  getRoleHandImg: 'weapon/roleHand_',
  getRoleHandImg2: 'weapon/roleHand2_',
  getPetHandImg2: 'weapon/petHand_',
  getImgByMaterial_cb: SPRITE_PATHS.getImgByMaterial,
  getRoleHeadImg_cb: SPRITE_PATHS.getRoleHeadImg,
  getRoleSuiPianImg_cb: SPRITE_PATHS.getRoleSuiPianImg,
  getRoleQuaIconImg_cb: SPRITE_PATHS.getRoleQuaIconImg,
  getZombCardSPImg_cb: SPRITE_PATHS.getZombCardSPImg,
  getPropSPImgUI_cb: SPRITE_PATHS.getPropSPImg_ui,
};

const FIGURE_PATHS = {
  getSpineByMon: 'mon/mon_',
  getSpineByRole: 'role/role_',
  /** The glow behind a good reward, by its quality. */
  getSpineByHappyGet: 'happyGet/hdlight_',
};

const SKELETON_PATHS = {
  getSpineByMon_cb: FIGURE_PATHS.getSpineByMon,
  /** Zombies that heroes summon. */
  getSpineByPlayerMon_cb: 'playerMon/playerMon_',
  getSpineByRole_cb: FIGURE_PATHS.getSpineByRole,
  getSpineByPet_cb: 'pet/pet_',
  getSpineByHappyGet_cb: FIGURE_PATHS.getSpineByHappyGet,
  getSpineByBulletEffect_cb: 'bulletEffect/',
  getSpineByBullet_cb: 'bulletType/',
  getSpecialBullet_cb: 'specialBullet/',
  getSpineWeather_cb: 'weather/',
};

/** Small nodes that many screens add to their cells, such as check marks. The values are names in `uiRes`. */
const SHARED_PREFABS = {
  getGouNode: 'img_dagou',
  getGouNode3: 'img_xygou',
  getRedPointNode: 'img_hongdian',
  getFirmNode: 'img_stub',
};

const PREFABS = {
  getHandWeapon: 'pre_handWeapon',
  getPlayerNode: 'gamePlayer',
  getPetNode: 'pre_pet',
  getRoleHeadNode: 'pre_roleHead',
  getRoleSuiPianNode: 'pre_roleSuiPian',
  getMonShowNode: 'pre_monShow',
  /** The progress ring beside a workshop. It fills up once per hour. */
  getWorkTime: 'pre_workTime',
  /** The node that spawns zombies summoned by another zombie. */
  getMonResRangeNode: 'pre_monResRange',
  getRoleUseSkillRangeNode: 'pre_roleSkillRange',
  getZombCardNode: 'pre_zombCard',
};

/** Folders of the large art, which has its own bundle. */
const LARGE_ART = /^(ui_monHead|card|cardSp|cardUi|cataclysm|mon|role|happyGet|bulletEffect|weather)\//;
const sourceOf = (path: string): ArtSource => (LARGE_ART.test(path) ? 2 : 1);

const CAMP_BUILDING = 'campBuild/camp_build_';
/** Ground, decorations and buildings can have a different picture for each season. */
const SEASONAL_FOLDERS: readonly string[] = [
  SPRITE_PATHS.getImgByFloor,
  SPRITE_PATHS.getImgByDec,
  SPRITE_PATHS.getImgByBuild,
  CAMP_BUILDING,
];
function seasonalPath({ mgr_game, mgr_table }: GameTool['gd'], path: string, id: Id): string {
  const season = SEASONAL_FOLDERS.includes(path) && mgr_table.getT_mapLoadConfig()[mgr_game.curDay]?.season;
  const variant = `${path}${id}_${season}`;
  return season && assets.frame(`img/${variant}`) ? variant : path + id;
}

/** Creates a method for each of the `entries`. */
const createMethods = <Name extends string, Args extends unknown[], Result>(
  entries: Record<Name, string>,
  make: (entry: string) => (this: GameTool, ...args: Args) => Result,
): Record<Name, (...args: Args) => Result> =>
  Object.fromEntries(Object.entries<string>(entries).map(([name, entry]) => [name, make(entry)])) as never;

function instantiateByName(gd: GameTool['gd'], name: string): Node {
  const prefab = gd.mgr_res.getPrefab(name);
  if (!prefab) throw new Error(`${name} has no prefab`);
  return instantiate(prefab.spec, prefab.type);
}

const createSpriteNode = (): Node => {
  const node = new Node();
  node.addComponent(Sprite);
  return node;
};

/**
 * Loads pictures, skeletons and small nodes. Other files call these methods and don't need to know any paths. Methods
 * that take a sprite or skeleton set its art after loading. The others pass the result, or null, to a callback.
 */
export const artLoaders = toolMixin({
  ...createMethods(
    SPRITE_PATHS,
    (path) =>
      function (id: Id, sprite: Sprite): void {
        this.gd.mgr_res.getImg(seasonalPath(this.gd, path, id), sprite, '', sourceOf(path));
      },
  ),
  ...createMethods(
    FRAME_PATHS,
    (path) =>
      function (id: Id, done: PictureCallback): void {
        this.gd.mgr_res.getImgByCb(seasonalPath(this.gd, path, id), done, '', sourceOf(path));
      },
  ),
  ...createMethods(
    FIGURE_PATHS,
    (path) =>
      function (id: Id, skeleton: Skeleton): void {
        this.gd.mgr_res.getSpine(path + id, skeleton, '', sourceOf(path));
      },
  ),
  ...createMethods(
    SKELETON_PATHS,
    (path) =>
      function (id: Id, done: SkeletonCallback): void {
        this.gd.mgr_res.getSpineByCb(path + id, done, '', sourceOf(path));
      },
  ),
  getImgByCol_cb(type: Id, full: boolean, done: PictureCallback): void {
    this.gd.mgr_res.getImgByCb(containerName(type, full), done);
  },

  getImgByCampBuild(type: Id, level: number, done: PictureCallback): void {
    this.gd.mgr_res.getImgByCb(seasonalPath(this.gd, CAMP_BUILDING, `${type}_${level}`), done);
  },
  getLrWeaponImg_cb(weapon: Id, done: PictureCallback): void {
    const row = this.gd.mgr_table.getT_weaponConfig()[weapon];
    if (row) this.gd.mgr_res.getImgByCb(`lrangWeapon_${row.imgId}`, done, 'weapon/');
  },

  /** Pass `firmLevel` for gear. Masterpieces and reinforced pieces have their own frames. */
  getFrameImg_ui(quality: number, sprite: Sprite, firmLevel?: number): void {
    this.gd.mgr_res.getImg(`frame_${quality}${firmLevel ? `_${firmLevel}` : ''}`, sprite, 'ui_frame/');
  },

  /** `ring` is 1 for the ring on the ground and 2 for the ring on the button. */
  getRoleSkillRangeUi(skill: Id, ring: number, sprite: Sprite): void {
    this.gd.mgr_res.getImg(`img_rSkillRange${skill}_${ring}`, sprite, 'roleSkillUi/');
  },
  getRoleSkillRangeUi_cb(skill: Id, ring: number, done: PictureCallback): void {
    this.gd.mgr_res.getImgByCb(`img_rSkillRange${skill}_${ring}`, done, 'roleSkillUi/');
  },

  getPlayerHeadImg(portrait: Id, sprite: Sprite): void {
    const rows = this.gd.mgr_table.getT_playerHeadConfig();
    this.gd.mgr_res.getImg(`playerHead_${(rows[portrait] ?? rows[1]).imgId}`, sprite, 'ui_playerFrame/');
  },
  getPlayerHeadFrameImg(frame: Id, sprite: Sprite): void {
    const rows = this.gd.mgr_table.getT_playerHeadFrameConfig();
    this.gd.mgr_res.getImg(`playerFrame_${(rows[frame] ?? rows[1]).imgId}`, sprite, 'ui_playerFrame/');
  },
  getPlayerHeadFrameImgForShow(frame: Id, sprite: Sprite): void {
    const rows = this.gd.mgr_table.getT_playerHeadFrameConfig();
    this.gd.mgr_res.getImg(`ui_playerFrame_${(rows[frame] ?? rows[1]).imgId}`, sprite, 'ui_playerFrame/');
  },

  /** With `rarity` 0, the sprite keeps its current frame. */
  getRefineFrameImg(rarity: number, sprite: Sprite): void {
    if (rarity) this.gd.mgr_res.getImg(`cuilianp_${rarity}`, sprite, 'cuiliancao/');
  },

  // New nodes, which the caller must add to a parent

  getImgNode: createSpriteNode,
  ...createMethods(
    SHARED_PREFABS,
    (name) =>
      function (): Node {
        return this.gd.uiRes.getSpriteNode(name) ?? createSpriteNode();
      },
  ),
  ...createMethods(
    PREFABS,
    (name) =>
      function (): Node {
        return instantiateByName(this.gd, name);
      },
  ),
  getCampBuildNode(type: Id): Node {
    return instantiateByName(this.gd, `pre_campBuild_${type}`);
  },
});

export const containerName = (type: Id, full: boolean): string => `col_${type}${full ? '' : '_1'}`;

import { enums } from '../../configs';
import { env, type Sprite } from '../../engine';
import type { CommonGetDt } from '../../libs/payloads';
import { toolMixin } from './mixin';

const kind = enums.commonType;

interface RewardKind {
  /** Getter of the table that describes this kind. */
  rows: RowsGetter;
  icon: IconGetter;
  /** Field with the number of the picture. By default, the id is used. */
  iconField?: 'imgId' | 'icon';
  /** Added to the row's quality to get the colour of the frame and the name. */
  qualityOffset?: number;
  /** Added to the row's quality to get the colour of the name. By default the same as `qualityOffset`. */
  nameColorQualityOffset?: number;
  frame?: 'getFrameSlugImg_ui' | 'getFramePropImg_ui';
}

type RowsGetter =
  | 'getT_weaponConfig'
  | 'getT_armorConfig'
  | 'getT_beltConfig'
  | 'getT_helmetConfig'
  | 'getT_ornamentConfig'
  | 'getT_itemConfig'
  | 'getT_roleConfig'
  | 'getT_slugInfoConfig'
  | 'getT_roleSkinConfig'
  | 'getT_petInfoConfig'
  | 'getT_roleTitleConfig'
  | 'getT_cardConfig'
  | 'getT_propInfoConfig'
  | 'getT_playerHeadFrameConfig';

type IconGetter =
  | 'getMeleeWeaponImg_ui'
  | 'getLrWeaponImg_ui'
  | 'getArmorImg_ui'
  | 'getBeltImg_ui'
  | 'getHelmetImg_ui'
  | 'getOrnamentImg_ui'
  | 'getImgByMaterial'
  | 'getRoleHeadImg'
  | 'getRoleSuiPianImg'
  | 'getSlugImg_ui'
  | 'getPetHeadImg'
  | 'getRoleTitleImg_ui'
  | 'getZombCardImg_ui'
  | 'getZombCardSPImg'
  | 'getPropImg_ui'
  | 'getPropSPImg_ui'
  | 'getPlayerHeadFrameImgForShow';

const withImgId = (rows: RowsGetter, icon: IconGetter): RewardKind => ({ rows, icon, iconField: 'imgId' });
const character = (rows: RowsGetter, icon: IconGetter): RewardKind => ({ rows, icon, qualityOffset: 2 });
const card = (icon: IconGetter): RewardKind => ({ rows: 'getT_cardConfig', icon, iconField: 'icon', qualityOffset: 2 });
const prop = (icon: IconGetter): RewardKind => ({
  rows: 'getT_propInfoConfig',
  icon,
  iconField: 'icon',
  nameColorQualityOffset: 3,
  frame: 'getFramePropImg_ui',
});

/** Every kind of reward that has a table. Crystals have none, because their data is in the player's bag. */
const REWARD_KINDS: Record<number, RewardKind> = {
  [kind.meleeW]: withImgId('getT_weaponConfig', 'getMeleeWeaponImg_ui'),
  [kind.lrW]: withImgId('getT_weaponConfig', 'getLrWeaponImg_ui'),
  [kind.armor]: withImgId('getT_armorConfig', 'getArmorImg_ui'),
  [kind.belt]: withImgId('getT_beltConfig', 'getBeltImg_ui'),
  [kind.helmet]: withImgId('getT_helmetConfig', 'getHelmetImg_ui'),
  [kind.ornament]: withImgId('getT_ornamentConfig', 'getOrnamentImg_ui'),
  [kind.item]: { rows: 'getT_itemConfig', icon: 'getImgByMaterial' },
  [kind.role]: character('getT_roleConfig', 'getRoleHeadImg'),
  [kind.roleSP]: character('getT_roleConfig', 'getRoleSuiPianImg'),
  [kind.slug]: { ...withImgId('getT_slugInfoConfig', 'getSlugImg_ui'), frame: 'getFrameSlugImg_ui' },
  [kind.roleSkin]: character('getT_roleSkinConfig', 'getRoleHeadImg'),
  [kind.pet]: character('getT_petInfoConfig', 'getPetHeadImg'),
  [kind.roleTitle]: withImgId('getT_roleTitleConfig', 'getRoleTitleImg_ui'),
  [kind.zombCard]: card('getZombCardImg_ui'),
  [kind.zombCardSP]: card('getZombCardSPImg'),
  [kind.prop]: prop('getPropImg_ui'),
  [kind.propSP]: prop('getPropSPImg_ui'),
  [kind.headFrame]: { rows: 'getT_playerHeadFrameConfig', icon: 'getPlayerHeadFrameImgForShow' },
};

/** Kinds of gear, chips and props. */
const GEAR: readonly number[] = [
  kind.meleeW,
  kind.lrW,
  kind.armor,
  kind.belt,
  kind.helmet,
  kind.ornament,
  kind.slug,
  kind.prop,
];
/** Kinds that `getCommonDtImgId` describes. */
const DESCRIBED_KINDS: readonly number[] = [...GEAR.slice(0, 7), kind.item, kind.role, kind.roleSP, kind.roleSkin];

interface Row {
  quality: number;
  name?: string;
  intro?: string;
  info?: string;
  firmLevel?: number;
  imgId?: number;
  icon?: number;
}

export interface RewardInfo {
  /** Number of the icon, or 0 if there is none. */
  iconId: number;
  /** Quality of the frame, from 1 (grey) to 7 (cyan). Props have their own three frames. */
  quality: number;
  /** Quality for the colour of the name and of the glow around the icon. */
  nameColorQuality: number;
  /** Empty if the reward has none. */
  name: string;
  firmLevel: number;
}

/** Name, icon, colours and description of rewards. */
export const rewardInfo = toolMixin({
  /** Whether the reward's id is known and its amount is positive. */
  isValidReward({ cType, cId, cNum }: CommonGetDt): boolean {
    const rewardKind = REWARD_KINDS[cType];
    const hasAmount = cNum > 0 && Number.isFinite(cNum);
    return rewardKind !== undefined && hasAmount && cId > 0 && cId in this.gd.mgr_table[rewardKind.rows]();
  },

  getRewardInfo(cType: number, cId: number): RewardInfo {
    const rewardKind = REWARD_KINDS[cType];
    const rows: Readonly<Record<number, Row>> = rewardKind
      ? this.gd.mgr_table[rewardKind.rows]()
      : this.gd.netData.crystalDt;
    const row = rows[cId];
    // An unknown reward is shown as an empty cell, so that the rest of the list still works.
    if (!row) env.error('未知奖励', cType, cId);
    const { quality = 1, name = '', firmLevel = 0 } = row ?? {};
    const { qualityOffset = 0, nameColorQualityOffset = qualityOffset, iconField } = rewardKind ?? {};
    return {
      iconId: row ? Number((iconField && row[iconField]) ?? cId) : 0,
      quality: quality + qualityOffset,
      nameColorQuality: quality + nameColorQualityOffset,
      name,
      firmLevel,
    };
  },

  /**
   * Text of the reward's tooltip. Empty for zombie cards, props, avatar frames and crystals, which have their own
   * screens.
   */
  getRewardIntro(cType: number, cId: number): string {
    const rewardKind = REWARD_KINDS[cType];
    if (!rewardKind) return '';
    const rows: Readonly<Record<number, Row>> = this.gd.mgr_table[rewardKind.rows]();
    return (cType === kind.roleSkin ? rows[cId]?.info : rows[cId]?.intro) ?? '';
  },

  /** `iconId` is the value from `getRewardInfo`. */
  showRewardIcon(cType: number, iconId: number, icon: Sprite): void {
    const rewardKind = REWARD_KINDS[cType];
    if (rewardKind && iconId) this[rewardKind.icon](iconId, icon);
  },

  /** Sets the icon and frame of a cell. */
  showRewardImg(cType: number, { iconId, quality, firmLevel }: RewardInfo, icon: Sprite, frame: Sprite): void {
    this.showRewardIcon(cType, iconId, icon);
    const rewardKind = REWARD_KINDS[cType];
    if (rewardKind?.frame) this[rewardKind.frame](quality, frame);
    else this.getFrameImg_ui(quality, frame, firmLevel);
  },

  getEquipImg_ui(type: number, iconId: number | string, sprite: Sprite): void {
    if (GEAR.includes(type)) this[REWARD_KINDS[type].icon](iconId, sprite);
  },

  getCommonDtImgId(cType: number, cId: number): [picture: number, quality: number, name: string, firmLevel: number] {
    if (!DESCRIBED_KINDS.includes(cType)) return [1, 1, '', 0];
    const { iconId, quality, name, firmLevel } = this.getRewardInfo(cType, cId);
    return [iconId, quality, name, firmLevel];
  },
});

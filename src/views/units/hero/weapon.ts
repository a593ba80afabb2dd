import { enums } from '../../../configs';
import { Sprite, type Node } from '../../../engine';
import { addSpineSkinEffect, BLADE_SLOT, getAttachmentByWeaponId } from '../../../libs/tool/nodes';
import { HERO_SCALE } from '../heroBody';
import { impactOf } from '../shared/bladeImpact';
import { heroMixin } from './mixin';

const { topValueType } = enums;

/** Bones to which the hands and the robotic arm are attached. */
const HANDS_BONE = 'shenti';
const ROBOTIC_ARM_BONE = 'jixiebi1';
/** Slot of the white arc that a swing leaves. Blunt weapons have none. */
const SLASH_SLOT = 'slash';

export const weapon = heroMixin({
  onWeaponChange_cb(uid?: number | string): void {
    if (this.isThisHero(uid)) this.chooseGunOrBlade();
  },

  /**
   * Selects the gun or the blade. The hero uses his blade if the player has chosen blades, if he has no gun, or if the
   * party has too few bullets.
   */
  chooseGunOrBlade(): void {
    const { netData, mgr_game } = this.gd;
    const { mWeaponInfo, lrWeaponInfo, fighterRules } = this;
    // In a duel, a beam ends before the hero puts his gun away. Otherwise, it would disappear at its brightest.
    if (fighterRules.isDuel && this.isShowSpecialB) return;
    this.lacksBullets =
      fighterRules.usesBulletsIn.includes(mgr_game.gameModeType) && netData.bullet < lrWeaponInfo.cost;
    const wanted = fighterRules.isDuel ? mgr_game.pvpWeapon_atkType : netData.weapon_atkType;
    const isBlade = wanted === enums.weaponType.melee || !lrWeaponInfo.id || this.lacksBullets;
    this.curWeaponInfo = isBlade ? mWeaponInfo : lrWeaponInfo;
    if (!isBlade && this.isPlayAtk) {
      this.spineEffect.interruptSwing();
      this.endSwing();
    }
    if (this.sp_body.data) this.setSpineAtchByWeapon();
  },

  /** Called when a resource changes. If there are enough bullets again, the hero switches back to his gun. */
  onTopValueChange(type: number): void {
    const { netData } = this.gd;
    if (!this.lacksBullets || (type !== topValueType.bullet && type !== topValueType.all)) return;
    if (netData.bullet >= this.lrWeaponInfo.cost) this.chooseGunOrBlade();
  },

  /** Shows the weapon in use. */
  setSpineAtchByWeapon(): void {
    const { gd, sp_body, curWeaponInfo } = this;
    const isBlade = this.holdsBlade;
    const bladeSkeleton = isBlade && curWeaponInfo.id ? gd.uiRes.getSpine('role_x') : null;
    if (isBlade) this.bodyDir = 1;
    else this.holdGun();
    if (this.n_lrWeapon) this.n_lrWeapon.opacity = isBlade ? 0 : 255;
    if (this.n_lrWeapon2) this.n_lrWeapon2.opacity = isBlade ? 0 : 255;
    sp_body.setSlot(SLASH_SLOT, impactOf(curWeaponInfo.eMode).slash ? undefined : null);
    sp_body.setSlot(
      BLADE_SLOT,
      bladeSkeleton && getAttachmentByWeaponId(bladeSkeleton, `meleeWeapon_${curWeaponInfo.id}`),
    );
  },

  /** Shows the gun. The first call creates the hands, and later calls only change the gun's picture. */
  holdGun(): void {
    const { sp_body } = this;
    const { gameTool } = this.gd;
    const figureId = this.record.curUseSkin || this.record.id;
    if (!this.n_lrWeapon) {
      const held = (this.n_lrWeapon = gameTool.getHandWeapon());
      gameTool.getRoleHandImg(figureId, (frame) => showHeld(held.children[0], frame));
      // The figure is scaled down in the world, but the gun must keep its size.
      held.scale = 1 / HERO_SCALE;
      addSpineSkinEffect(sp_body.node, held, HANDS_BONE);
    }
    const gun = this.n_lrWeapon;
    const { id } = this.lrWeaponInfo;
    gameTool.getLrWeaponImg_cb(id, (frame) => {
      if (this.lrWeaponInfo.id === id) showHeld(gun, frame);
    });
    if (!this.isCombAtk || this.n_lrWeapon2) return;
    const arm = (this.n_lrWeapon2 = gameTool.getImgNode());
    gameTool.getRoleHandImg2(figureId, (frame) => showHeld(arm, frame));
    addSpineSkinEffect(sp_body.node, arm, ROBOTIC_ARM_BONE);
    this.placeArmMuzzle();
  },
});

function showHeld(held: Node, frame: Sprite['frame']): void {
  if (held.valid) held.getComponent(Sprite)!.frame = frame;
}

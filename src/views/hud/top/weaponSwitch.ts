import { selectWeapons } from '../../../center/actions/sorties';
import { enums } from '../../../configs';
import { component, Sprite, tween, type NodeSpec } from '../../../engine';
import { image, roundButton, type LayoutProps } from '../../../ui';
import { BaseView } from '../../host/baseView';
import type { gamePlayer } from '../../units/gamePlayer';
import { FIGHTER_RULES } from '../../units/hero/fighterRules';

const { equipType, gameMode, tipStr, weaponType } = enums;
/** The button pulses to remind the player to switch. `PULSE_TIME` is the length of half a pulse in seconds. */
const PULSES = 4;
const PULSE_SCALE = 1.2;
const PULSE_TIME = 0.28;

/**
 * Switches the whole party between blades and guns. The button shows the weapon that the player's hero would switch to.
 */
export class WeaponSwitch extends BaseView {
  private readonly img = this.find('img');
  private readonly img_next = this.find('img_next', Sprite);
  /** Whether the player has used the button and needs no more reminders. */
  private wasUsed = false;
  private isPulsing = false;
  /** Type of the weapon on the button, or 0 if it shows none. */
  private shownWeapon = 0;
  private hp = 0;

  override onLoad(): void {
    this.bindBtn(this.node, this.btn_changeWeapon_cb, undefined, { silent: true });
    this.on('onMapLoadCancel', this.remindOfGun);
  }

  override update(): void {
    this.showNext();
    this.remindOfBlade();
  }

  private get isMelee(): boolean {
    return this.gd.netData.weapon_atkType === weaponType.melee;
  }

  private showNext(): void {
    const { netData, gameTool } = this.gd;
    const { weapon_lr, weapon_melee } = netData.playerInfo;
    const next = netData.weaponBag[this.isMelee ? weapon_lr : weapon_melee]?.type ?? 0;
    if (next === this.shownWeapon) return;
    this.shownWeapon = next;
    this.img.active = !next;
    this.img_next.node.active = next > 0;
    const kind = this.isMelee ? equipType.lrW : equipType.meleeW;
    if (next) gameTool.getEquipImg_ui(kind, gameTool.getRewardInfo(kind, next).iconId, this.img_next);
  }

  /** If a sortie starts with blades although the hero has a gun and enough bullets, reminds the player to switch. */
  private remindOfGun(): void {
    const { netData, mgr_game } = this.gd;
    if (this.isMelee && netData.playerInfo.weapon_lr && netData.bullet >= mgr_game.curMinBulletCost) this.pulse();
  }

  /** Reminds the player to switch to the blade if the hero is using his gun and is hurt at close range. */
  private remindOfBlade(): void {
    const hero = this.gd.mgr_game.playerTs as gamePlayer | null;
    const hp = hero?.isInitFinish && !hero.isDead ? hero.curRoleDt.hp : 0;
    const isHurt = hp > 0 && hp < this.hp;
    this.hp = hp;
    if (!isHurt || this.wasUsed || hero!.holdsBlade || !hero!.mWeaponInfo.id) return;
    if (hero!.fighterRules.foes.nearest(hero!.mWeaponInfo.atkRange, hero!.circlePos!) !== null) this.pulse();
  }

  private pulse(): void {
    if (this.wasUsed || this.isPulsing) return;
    this.isPulsing = true;
    tween(this.node)
      .to(PULSE_TIME, { scale: PULSE_SCALE })
      .to(PULSE_TIME, { scale: 1 })
      .repeat(PULSES)
      .call(() => (this.isPulsing = false))
      .start();
  }

  private btn_changeWeapon_cb(): void {
    const { gd, isMelee } = this;
    const { isPause, curMinBulletCost, gameModeType, curResUseNum, resLimitList } = gd.mgr_game;
    if (isPause) return;
    this.wasUsed = true;
    gd.mgr_game.playAudio(enums.audioType.huanwuqi);
    // In a cataclysm, the number of bullets per sortie is limited.
    const isSpent = gameModeType === gameMode.cataclysm && curResUseNum[1] >= resLimitList[1];
    // In modes where shots are free, the number of bullets doesn't matter.
    const isShort = FIGHTER_RULES.hero.usesBulletsIn.includes(gameModeType) && gd.netData.bullet < curMinBulletCost;
    if (isMelee && !gd.mgr_game.hasGun()) this.showTip(tipStr.noGun);
    else if (isMelee && (isShort || isSpent)) this.showTip(tipStr.bulletEnough);
    else selectWeapons(gd, isMelee ? weaponType.ranged : weaponType.melee);
  }
}

/** The small icon at the edge of the button. */
const SWAP_ICON = { x: 36, y: -36, w: 44, h: 44 };

export const weaponSwitch = (layout: LayoutProps): NodeSpec =>
  roundButton('btn_changeWeapon', 'swap', {
    ...layout,
    children: [
      image('img_next', null, {
        y: 4,
        w: 72,
        h: 72,
        active: false,
        children: [roundButton('n_turn', 'swap', SWAP_ICON)],
      }),
    ],
    components: [component(WeaponSwitch)],
  });

import { selectWeapons } from '../../../center/actions/sorties';
import { enums } from '../../../configs';
import { component, Sprite, tween, type NodeSpec } from '../../../engine';
import { image, roundButton, type LayoutProps } from '../../../ui';
import { BaseView } from '../../host/baseView';
import type { gamePlayer } from '../../units/gamePlayer';
import { SIDES } from '../../units/hero/side';

const { equipType, gameMode, tipStr, weaponType } = enums;
/** How the button calls for a touch: how often, how large, and half a beat in seconds. */
const PULSES = 4;
const SWELL = 1.2;
const BEAT = 0.28;

/** Changes between blade and gun. It shows the one that a tap brings. */
export class WeaponSwitch extends BaseView {
  private readonly img = this.find('img');
  private readonly img_next = this.find('img_next', Sprite);
  /** The player has used it: what the hero holds is what he wants. */
  private wasUsed = false;
  private isPulsing = false;
  /** Weapon on the button. */
  private shown = 0;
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
    if (next === this.shown) return;
    this.shown = next;
    this.img.active = !next;
    this.img_next.node.active = next > 0;
    const kind = this.isMelee ? equipType.lrW : equipType.meleeW;
    if (next) gameTool.getEquipImg_ui(kind, gameTool.getRewardInfo(kind, next).iconId, this.img_next);
  }

  /** He carries a loaded gun and goes out with his blade: the way to it shows itself. */
  private remindOfGun(): void {
    const { netData, mgr_game } = this.gd;
    if (this.isMelee && netData.playerInfo.weapon_lr && netData.bullet >= mgr_game.curMinBulletCost) this.call();
  }

  /** Whoever is bitten while he shoots would be better off with what he has for those who are that close. */
  private remindOfBlade(): void {
    const hero = this.gd.mgr_game.playerTs as gamePlayer | null;
    const hp = hero?.isInitFinish && !hero.isDead ? hero.curRoleDt.hp : 0;
    const isHurt = hp > 0 && hp < this.hp;
    this.hp = hp;
    if (!isHurt || this.wasUsed || hero!.hasBlade || !hero!.mWeaponInfo.id) return;
    if (hero!.side.foes.nearest(hero!.mWeaponInfo.atkRange, hero!.circlePos!) !== null) this.call();
  }

  private call(): void {
    if (this.wasUsed || this.isPulsing) return;
    this.isPulsing = true;
    tween(this.node)
      .to(BEAT, { scale: SWELL })
      .to(BEAT, { scale: 1 })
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
    const isSpent = gameModeType === gameMode.cataclysm && curResUseNum[1] >= resLimitList[1];
    // Where shots are free nobody counts them.
    const isShort = SIDES.hero.usesBulletsIn.includes(gameModeType) && gd.netData.bullet < curMinBulletCost;
    if (isMelee && (isShort || isSpent)) this.showTip(tipStr.bulletEnough);
    else selectWeapons(gd, isMelee ? weaponType.ranged : weaponType.melee);
  }
}

/** A small sign at the edge, beside what comes. */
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

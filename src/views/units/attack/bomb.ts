import { enums } from '../../../configs';
import type { Point } from '../../../engine';
import { heroMixin } from '../hero/mixin';
import { livingFoe, sides } from '../shared/foes';
import { scheduleUnpaused } from '../shared/gameTime';
import { SIDE_FIELDS } from '../shared/sideNames';
import { hitDataOf } from './hitData';
import { shoot } from './shots';
import { rollBombDamage } from './damageRoll';

const { audioType, bulletDamageType, gameZIndex } = enums;

/** Seconds until a rival throws his first bomb, and seconds between bombs after that. */
const FIRST_THROW_DELAY = 5;
const THROW_INTERVAL = 1;
/** Height above the target from which a rival's bomb falls. */
const BOMB_HEIGHT = 300;

export const bomb = heroMixin({
  /** Called if the hero's first skill is a bomb. Changing gear during a sortie doesn't refill the bombs. */
  equipBomb(skill: number, factor: number, charges: number): void {
    const { mgr_game } = this.gd;
    if (this.fighterRules.side === sides.rival) {
      mgr_game.setPvPRoleUseSkillDt(skill, factor, charges);
      this.throwByItself(FIRST_THROW_DELAY);
      return;
    }
    mgr_game.setRoleUseSkillDt(skill, factor, this.hasBombButton ? mgr_game.roleSkillDt2 : charges);
    if (this.hasBombButton) return;
    this.hasBombButton = true;
    this.on('onFireMAtkBomb', this.onFireMAtkBomb);
    // Any value except 1 also shows the aiming ring in rooms.
    this.emit('onLoadRoleSkillRangeNode', 2);
    this.emit('onShowRoleSkillBtn', true);
  },

  /** Makes a rival throw bombs automatically, starting after `seconds`. Each bomb falls on the current target. */
  throwByItself(seconds: number): void {
    const { mgr_game } = this.gd;
    const aim = (): void => {
      const at = livingFoe(this.fighterRules.foes, this.atkTarget)?.circlePos;
      if (this.isDead || mgr_game.rolePvPSkillDt2 <= 0) return;
      if (at) {
        mgr_game.setPvPRoleUseSkillDt2(mgr_game.rolePvPSkillDt2 - 1);
        this.onFireMAtkBomb({ targetPos: { x: at.x, y: at.y }, initPos: { x: at.x, y: at.y + BOMB_HEIGHT } });
      }
      this.throwByItself(THROW_INTERVAL);
    };
    scheduleUnpaused(this, aim, seconds);
  },

  /** Drops a bomb on `targetPos`. `initPos` is the point from which it falls. */
  onFireMAtkBomb({ targetPos, initPos }: { targetPos: Point; initPos: Point }): void {
    const { gd, node, fighterRules } = this;
    if (this.isDead) return;
    gd.mgr_game.playAudio(audioType.daodan);
    shoot(
      node.parent!,
      initPos,
      {
        ...hitDataOf(this),
        ...rollBombDamage(this, gd.mgr_game[SIDE_FIELDS[fighterRules.side].bombFactor]),
        atkPos: targetPos,
        imgName: 'bullet_6',
        damageType: bulletDamageType.bomb,
        isNoMiss: false,
        passTNum: 1000,
      },
      { zIndex: gameZIndex.bomb },
    );
  },
});

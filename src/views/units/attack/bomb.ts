import { enums } from '../../../configs';
import type { Point } from '../../../engine';
import { heroPart } from '../hero/part';
import { loadOf } from './load';
import { shoot } from './shots';
import { bombStrengthOf } from './strength';

const { audioType, bulletDamageType, gameZIndex } = enums;

export const bomb = heroPart({
  /** The player has let go of the skill button: a bomb falls where he aimed. */
  onFireMAtkBomb({ targetPos, initPos }: { targetPos: Point; initPos: Point }): void {
    const { gd, node } = this;
    if (this.isDead) return;
    gd.mgr_game.playAudio(audioType.daodan);
    shoot(
      node.parent!,
      initPos,
      {
        ...loadOf(this),
        ...bombStrengthOf(this, gd.mgr_game.roleSkillDt1),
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

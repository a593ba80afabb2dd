import { HERO_SKILLS } from '../../../configs';
import { pre_otherOne } from '../pre_otherOne';
import { sides } from '../shared/foes';
import { SIDE_EVENTS } from '../shared/sideNames';
import { heroMixin } from './mixin';

const { bats, phantom, shield } = HERO_SKILLS;
/** The skills of a hero's skin take effect this many seconds after his arrival. */
const CAST_DELAY = 1;
/**
 * Familiars appear next to the hero. `spacing` is the offset in pixels between the hero and his phantom, or between one
 * bat and the next.
 */
const PHANTOM = { spacing: 10 };
export const PHANTOM_IDS = {
  [sides.player]: 'otherOne_1',
  [sides.playerInDuel]: 'pvpRoleOtherOne',
  [sides.rival]: 'pvpEnemyOtherOne',
};
const BATS = { names: ['otherOne_0', 'otherOne_1', 'otherOne_2'], spacing: 5 };

export const skin = heroMixin({
  initSkill(): void {
    const { gd, fighterRules } = this;
    const { curUseSkin, breakNum } = this.record;
    if (!curUseSkin) return;
    const { skillList } = gd.mgr_table.getT_roleSkinConfig()[curUseSkin];
    for (const skill of fighterRules.skinSkills.filter((id) => skillList.includes(id))) {
      const { skillStr } = gd.mgr_table.getT_roleSkillConfig()[skill];
      const [, strength, chance] = skillStr[breakNum].split('_').map(Number);
      if (skill === bats.autoCast.skillId) gd.mgr_game.curSkill = skill;
      // The stats are read before the delay, so that later buffs have no effect.
      const { def, atk1 } = this.curRoleDt;
      if (skill === shield.autoCast.skillId)
        this.scheduleOnce(() => this.emit(SIDE_EVENTS[fighterRules.side].shield, def * strength), CAST_DELAY);
      else {
        const { summonsInDuel } = skill === bats.autoCast.skillId ? bats : phantom;
        const atk = atk1 * strength * (fighterRules.isDuel ? summonsInDuel.damage : 1);
        this.scheduleOnce(() => this.callFamiliars(skill, atk, chance), CAST_DELAY);
      }
    }
  },

  callFamiliars(skill: number, atk: number, dashChance: number): void {
    const { node, gd, fighterRules } = this;
    const { names, spacing } =
      skill === bats.autoCast.skillId ? BATS : { ...PHANTOM, names: [PHANTOM_IDS[fighterRules.side]] };
    names.forEach((name, i) => {
      const familiar = gd.mgr_pool.createN_otherOne();
      const offset = spacing * (names.length > 1 ? i : 1);
      familiar.setPosition(node.x + offset, node.y + offset);
      node.parent!.addChild(familiar);
      familiar.getComponent(pre_otherOne)!.initInfo(name, atk, dashChance, this.uId, fighterRules.side);
    });
  },
});

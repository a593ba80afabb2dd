import { canHealParty, healParty, areBandagesAllowed } from '../../../center/actions/sorties';
import { enums } from '../../../configs';
import { component, director, Label, Sprite, type NodeSpec } from '../../../engine';
import { image, label, type LayoutProps } from '../../../ui';
import { BaseView } from '../../host/baseView';
import type { gamePlayer } from '../../units/gamePlayer';
import type { HeroUnit } from '../../units/hero/heroUnit';
import { showFailure } from '../../shop/showFailure';

const { topValueType } = enums;

/** Opacity of buttons that the player can't use at the moment. */
export const DISABLED_OPACITY = 100;
const BANDAGE_PICTURE = 'img_ui_zhiliao';
/** The button pulses while the hero's health is below this fraction. */
const LOW_HEALTH_RATIO = 0.35;
/** Maximum growth of the button during a pulse, as a fraction of its size. */
const PULSE_SCALE = 0.12;
const PULSES_PER_SECOND = 1.6;

/** Heals the party in a fight, with a bandage or with a pet's skill. */
export class BandageButton extends BaseView {
  private readonly lbl_count = this.find('lbl_count', Label);
  private isPulsing = false;

  override onLoad(): void {
    this.bindBtn(this.node, this.btn_treat_cb, undefined, { silent: true });
    this.on('onSetBandageSkill', this.onSetBandageSkill_cb);
    // Some modes don't allow bandages, so the button is updated for each fight.
    this.on('onShowJiaoHuUi', () => this.onSetBandageSkill_cb(false));
    this.on('onTopValueChange', (type) => {
      if (type === topValueType.bandage || type === topValueType.all) this.onSetBandageSkill_cb(false);
    });
    this.onSetBandageSkill_cb(true);
  }

  /** Pulses when the hero is close to death, to remind the player of the bandages. */
  override update(): void {
    const { gd, node } = this;
    const hero = gd.mgr_game.playerTs as gamePlayer | null;
    const shouldPulse =
      !!hero?.isInitFinish && !hero.isDead && hero.curRoleDt.hp < LOW_HEALTH_RATIO * hero.maxRoleHp && canHealParty(gd);
    if (shouldPulse) node.scale = 1 + PULSE_SCALE * Math.abs(Math.sin(Math.PI * PULSES_PER_SECOND * director.time));
    else if (this.isPulsing) node.scale = 1;
    this.isPulsing = shouldPulse;
  }

  private onSetBandageSkill_cb(withIcon: boolean): void {
    const { gd } = this;
    const { id, num } = gd.mgr_game.bandageSkillList;
    if (gd.mgr_game.isDuel() && !id) this.node.active = false;
    this.lbl_count.text = `x${id ? num : gd.mgr_tool.getBigNumString(gd.netData.bandage)}`;
    this.node.opacity = canHealParty(gd) ? 255 : DISABLED_OPACITY;
    if (!withIcon) return;
    const icon = gd.mgr_table.getT_petSkillConfig()[id]?.imgName ?? BANDAGE_PICTURE;
    gd.gameTool.getBandageSkillUi_cb(icon, this.getComponent(Sprite)!);
  }

  private btn_treat_cb(): void {
    const { gd } = this;
    const { mgr_game: game } = gd;
    if (game.isPause) return;
    const pet = game.bandageSkillList;
    if (areBandagesAllowed(gd) && this.isEverybodyWell()) {
      this.showTip('大家都没受伤，绷带先留着');
      return;
    }
    const result = healParty(gd);
    if (!result.ok) {
      showFailure(this, result);
      return;
    }
    game.playAudio(enums.audioType.eatFood);
    this.onSetBandageSkill_cb(!!pet.id);
  }

  private isEverybodyWell(): boolean {
    const { playerTs, allloadFriend } = this.gd.mgr_game;
    const party = [playerTs as HeroUnit | null, ...[...allloadFriend.values()].map(({ ts }) => ts as HeroUnit)];
    return !!playerTs && party.every((hero) => !hero || hero.isDead || hero.isUnhurt());
  }
}

export const bandageButton = (layout: LayoutProps): NodeSpec =>
  image('btn_treat', 'img/roleSkillUi/img_ui_zhiliao', {
    w: 104,
    h: 104,
    active: false,
    ...layout,
    children: [label('lbl_count', '', { style: 'outlined', y: -42, w: 104 })],
    components: [component(BandageButton)],
  });

import { offerSkills, SKILLS_OFFERED, takeSkill } from '../../center/sorties/endlessSkills';
import type { EndlessSkillEntry } from '../../center/gameMgr/state';
import { enums, type EnumValue } from '../../configs';
import { Label, Sprite, tween, type NodeSpec } from '../../engine';
import { getBigNumString } from '../../libs/tool/values';
import { button, card, COLOR, image, label, node, pill, popup } from '../../ui';
import { BaseView } from '../host/baseView';
import { attachEffect } from '../units/shared/attachedEffects';

const { topValueType } = enums;
const FOOD = `img/item/img_item_${topValueType.food}` as const;

/**
 * Taps are ignored for this many seconds after a new offer appears, because they were meant for the previous offer or
 * for the fight.
 */
const OFFER_GUARD_TIME = 0.4;
/** Seconds until the offer appears after a wave. Meanwhile, the player sees the last zombie fall. */
const FALL_TIME = 0.5;

const GAP = 12;
const CARD = { w: Math.min(196, 648 / SKILLS_OFFERED - GAP), h: 330 };
const PLACES = Array.from({ length: SKILLS_OFFERED }, (_, i) => i);
const cardX = (i: number, count: number): number => (i - (count - 1) / 2) * (CARD.w + GAP);

const offer = (i: number): NodeSpec =>
  card(`btn_skill${i}`, { ...CARD, x: cardX(i, PLACES.length), y: 2, color: COLOR.sunny }, [
    image('img_icon', null, { y: 90 }),
    label('lbl_desc', '', { w: CARD.w - 26, h: 108, y: -32, color: COLOR.strong }),
    node('n_cost', { y: -126 }, [
      image('img_food', FOOD, { x: -34, w: 44, h: 44 }),
      label('lbl_cost', '', { style: 'outlined', x: 24 }),
    ]),
  ]);

/**
 * Offers skills in an endless defence. The player can buy one skill from each offer with food. All skills last for the
 * rest of the run, except the one that heals.
 */
export class layer_selectSkill extends BaseView {
  static readonly prefab = popup({ name: 'layer_selectSkill', w: 680, h: 690, title: '选择一项强化', close: null }, [
    pill('lab_food', FOOD, { y: 206, w: 180 }),
    ...PLACES.map(offer),
    label('lab_skillNum', '', { y: -196 }),
    label('lbl_hint', '强化在本局内一直有效', { y: -196, color: COLOR.soft }),
    button('btn_close', '放弃', { tone: 'grey', size: 'small', w: 200, y: -268 }),
  ]);

  private readonly cells = PLACES.map((i) => this.find(`btn_skill${i}`));
  private skillList: EndlessSkillEntry[] = [];
  private type: EnumValue<'skillOffer'> = enums.skillOffer.betweenWaves;
  private nextFunc: (() => void) | undefined;
  /** Whether the player has bought one of the shown skills. */
  private isSelect = false;
  private isGuarded = false;

  override onLoad(): void {
    this.gd.mgr_game.pauseGame();
    this.cells.forEach((cell, i) => this.bindBtn(cell, () => this.btn_select_cb(i)));
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
  }

  show(type: EnumValue<'skillOffer'> = enums.skillOffer.betweenWaves, nextFunc?: () => void): void {
    this.type = type;
    this.nextFunc = nextFunc;
    const delay = type === enums.skillOffer.betweenWaves ? FALL_TIME : 0;
    if (delay) {
      this.node.opacity = 0;
      tween(this.node).delay(delay).to(0.1, { opacity: 255 }).start();
    }
    this.selectSkill(delay);
  }

  private selectSkill(delay = 0): void {
    const { gd, cells } = this;
    const isBeforeFirstWave = this.type === enums.skillOffer.skippedWaves;
    this.isSelect = false;
    this.skillList = offerSkills(gd, isBeforeFirstWave);
    this.find('lab_skillNum', Label).text = isBeforeFirstWave
      ? `剩余选择次数：${gd.mgr_game.endLessSelectSkillNum}`
      : '';
    this.find('lbl_hint').active = !isBeforeFirstWave;
    const { food } = gd.netData;
    this.find('lab_food', Label).text = getBigNumString(food);
    cells.forEach((cell, i) => {
      const skill = this.skillList[i];
      cell.active = !!skill;
      if (!skill) return;
      cell.x = cardX(i, this.skillList.length);
      gd.gameTool.getEndLessSkillIconImg(skill.id, cell.findDeep('img_icon')!.getComponent(Sprite)!);
      cell.findDeep('lbl_desc')!.getComponent(Label)!.text = skill.desc;
      const price = cell.findDeep('lbl_cost')!;
      price.getComponent(Label)!.text = `-${skill.cost}`;
      price.color = food < skill.cost ? COLOR.rose : COLOR.light;
      cell.scale = 0.8;
      tween(cell)
        .delay(delay + i * 0.05)
        .to(0.14, { scale: 1.04 })
        .to(0.08, { scale: 1 })
        .start();
    });
    this.isGuarded = true;
    this.unschedule(this.endGuard);
    this.scheduleOnce(this.endGuard, delay + OFFER_GUARD_TIME);
  }

  private endGuard(): void {
    this.isGuarded = false;
  }

  private btn_select_cb(i: number): void {
    if (this.isGuarded) return;
    const result = takeSkill(this.gd, this.skillList[i]);
    if (!result.ok) {
      this.showTip(result.why);
      return;
    }
    this.isSelect = true;
    const { mgr_game } = this.gd;
    mgr_game.playAudio(enums.audioType.chime);
    if (mgr_game.playerTs) attachEffect(mgr_game.playerTs.node, enums.effectType.addSpeed);
    this.continueRun();
  }

  private btn_close_cb(): void {
    if (!this.isGuarded) this.continueRun();
  }

  /**
   * Shows the next offer if the player has any left for skipped waves. A declined offer counts as used, but a player
   * who declines the last one gets one more.
   */
  private continueRun(): void {
    const { mgr_game } = this.gd;
    if (mgr_game.endLessSelectSkillNum > 0) {
      if (!this.isSelect) mgr_game.endLessSelectSkillNum--;
      this.selectSkill();
      return;
    }
    this.nextFunc?.();
    mgr_game.resumeGame();
    this.closeSelf();
  }
}

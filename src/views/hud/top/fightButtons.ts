import { switchGameSpeed } from '../../../center/actions/sorties';
import { enums } from '../../../configs';
import { component, Label } from '../../../engine';
import type { ResponseEntry } from '../../../libs/payloads';
import { Edges, label, node, roundButton } from '../../../ui';
import { BaseView } from '../../host/baseView';
import { showFailure } from '../../shop/showFailure';
import { SkillAim, skillAim } from './skillAim';
import { weaponSwitch } from './weaponSwitch';
import { DISABLED_OPACITY, bandageButton } from './bandageButton';

const { gameMode, playerResponseType, responseGuide } = enums;
/**
 * Distance of the skill button from the lower edge of the screen. `low` is used if there is no other button below it.
 * On the bridge, a higher button would hide zombies.
 */
const AIM_BOTTOM = { usual: 218, low: 48 };

/** The buttons of a fight: the pause button and those for the right thumb. */
export class FightButtons extends BaseView {
  private readonly btn_changeWeapon = this.find('btn_changeWeapon');
  private readonly btn_jiaohu = this.find('btn_jiaohu');
  private readonly btn_treat = this.find('btn_treat');
  private readonly btn_pause = this.find('btn_pause');
  private readonly btn_buff = this.find('btn_buff');
  private readonly btn_gameSpeed = this.find('btn_gameSpeed');
  /** The object within the hero's reach that can be searched. */
  private curResponseDt: ResponseEntry | null = null;

  override onLoad(): void {
    this.on('onShowJiaoHuUi', this.onShowJiaoHuUi_cb);
    this.on('onShowRoleSkillBtn', (isShown) => this.find('btn_rSkill', SkillAim).show(isShown));
    this.on('onGameResponse', this.onGameResponse_cb);
    this.on('initGameSpeedBtn', this.initGameSpeedBtn);
    this.bindBtn(this.btn_jiaohu, this.btn_jiaohu_cb);
    this.bindBtn(this.btn_pause, this.btn_pause_cb);
    this.bindBtn(this.btn_buff, this.btn_buff_cb);
    this.bindBtn(this.btn_gameSpeed, this.btn_gameSpeed_cb);
    this.initGameSpeedBtn();
  }

  /** Called when the hero appears or disappears. Shows the buttons that the mode uses. */
  private onShowJiaoHuUi_cb(isShown: boolean): void {
    const { mgr_game } = this.gd;
    const isBridge = mgr_game.gameModeType === gameMode.brokenBridge;
    const isDuel = mgr_game.isDuel();
    // In a duel, there is nothing to search, the player can't switch weapons, and only a pet can provide bandages.
    const canHeal = !isDuel || mgr_game.bandageSkillList.id > 0;
    for (const button of [this.btn_jiaohu, this.btn_changeWeapon]) button.active = isShown && !isBridge && !isDuel;
    this.btn_treat.active = isShown && !isBridge && canHeal;
    this.btn_pause.active = isShown && !isDuel;
    this.btn_buff.active = isShown && mgr_game.isEndless();
    this.btn_gameSpeed.active = isShown && isBridge;
    const edges = this.find('btn_rSkill', Edges);
    edges.bottom = isBridge || !canHeal ? AIM_BOTTOM.low : AIM_BOTTOM.usual;
    edges.refresh();
  }

  /**
   * Called when the nearest searchable object changes. When the player reaches the first container, a hint points at
   * the search button.
   */
  private onGameResponse_cb(target: ResponseEntry | null): void {
    const { mgr_game } = this.gd;
    this.curResponseDt = target;
    this.btn_jiaohu.opacity = target ? 255 : DISABLED_OPACITY;
    if (!target || mgr_game.curResponseGuideIndex !== responseGuide.collect) return;
    mgr_game.guideMaskPos[responseGuide.collect2] = this.btn_jiaohu.toWorld(0, 0);
    mgr_game.doneResponseGuide(responseGuide.collect);
    mgr_game.inResponseGuide(responseGuide.collect2);
  }

  private btn_jiaohu_cb(): void {
    const { mgr_game } = this.gd;
    const isHint = mgr_game.curResponseGuideIndex === responseGuide.collect2;
    const target = this.curResponseDt;
    if ((mgr_game.isPause && !isHint) || mgr_game.curGuideIndex) return;
    // This hint pauses the game until the player taps the button, even if there is nothing left to search.
    if (isHint) mgr_game.doneResponseGuide(responseGuide.collect2);
    if (target?.type === playerResponseType.collect) this.emit('onSendCollection', target.id);
  }

  private btn_pause_cb(): void {
    if (!this.gd.mgr_game.isPause) this.gd.open('layer_pause');
  }

  private btn_buff_cb(): void {
    const { mgr_game } = this.gd;
    if (!mgr_game.isPause) mgr_game.open('layer_endLessSkillShow');
  }

  /** Changes the speed of fights on the bridge. Players unlock higher speeds by making progress there. */
  private btn_gameSpeed_cb(): void {
    const { gd } = this;
    const result = switchGameSpeed(gd);
    if (!result.ok) {
      showFailure(this, result);
      return;
    }
    this.initGameSpeedBtn();
  }

  private initGameSpeedBtn(): void {
    this.find('lbl_gameSpeed', Label).text = String(this.gd.netData.brokenBridgeGameSpeed);
  }
}

const SMALL_BUTTON = { w: 104, h: 104, active: false };
/** Distance of the buttons from the top of the screen, which leaves room for the upper bar. */
const TOP = 132;

export const fightButtons = node(
  'n_actions',
  {},
  [
    skillAim({ right: 176, bottom: AIM_BOTTOM.usual }),
    bandageButton({ right: 172, bottom: 84 }),
    weaponSwitch({ ...SMALL_BUTTON, right: 36, bottom: 36 }),
    roundButton('btn_jiaohu', 'search', {
      w: 132,
      h: 132,
      active: false,
      opacity: DISABLED_OPACITY,
      right: 24,
      bottom: 158,
    }),
    roundButton('btn_pause', 'pause', { active: false, right: 12, top: TOP }),
    roundButton('btn_buff', 'bolt', { active: false, right: 98, top: TOP }),
    roundButton('btn_gameSpeed', 'fast', {
      active: false,
      right: 98,
      top: TOP,
      children: [label('lbl_gameSpeed', '1', { style: 'outlined', x: 26, y: -24 })],
    }),
  ],
  [component(FightButtons)],
);

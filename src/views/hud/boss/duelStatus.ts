import { component, Label, ProgressBar, Sprite, tween, type NodeSpec } from '../../../engine';
import type { BossHpInfo } from '../../../libs/payloads';
import { getBigNumString } from '../../../libs/tool/values';
import { bar, BAR_COLOR, image, label, node, tag } from '../../../ui';
import { BaseView } from '../../host/baseView';

/** Ids of the health bars: the player's team and the rival's team. */
const TEAMS = ['1000', '1001'];
/**
 * The text that announces a new phase of the fight starts at `PHASE_SCALE` and shrinks to its normal size. It stays for
 * `PHASE_TIME` seconds and then fades out.
 */
const PHASE_SCALE = 1.5;
const PHASE_FADE_TIME = 0.35;
const PHASE_TIME = 1.1;
/** Vertical position of the announcement below the field, relative to the centre of the screen. */
const PHASE_Y = -374;

/** Status of a duel: the health and the remaining fighters of both teams, and whether they use guns or blades. */
export class DuelStatus extends BaseView {
  private readonly bars = TEAMS.map((id) => this.find(`n_team${id}`, ProgressBar));
  private readonly names = TEAMS.map((id) => this.find(`lbl_team${id}`, Label));
  private readonly lbl_phase = this.find('lbl', Label);
  private readonly lbl_announcement = this.find('lbl_announcement', Label);
  private hasBlades = false;

  override onLoad(): void {
    this.on('onUpdateBossHp', this.onUpdateBossHp);
    for (const id of TEAMS) this.gd.gameTool.getBossHpIconImg(id, this.find(`img_team${id}`, Sprite));
  }

  show(): void {
    this.node.active = true;
    this.hasBlades = false;
    this.lbl_announcement.node.opacity = 0;
  }

  onUpdateBossHp({ curId, curHp, maxHp }: BossHpInfo): void {
    const bar = this.bars[TEAMS.indexOf(curId)];
    if (bar) bar.progress = maxHp ? Math.min(curHp / maxHp, 1) : 0;
  }

  override update(): void {
    const { mgr_game, gameTool } = this.gd;
    const { pvpRoleList, pvpIsChangeWeapon } = mgr_game;
    [`我方 ${pvpRoleList[0]}人`, `${gameTool.pvpRivalInfo?.nickname || '对手'} ${pvpRoleList[1]}人`].forEach(
      (text, i) => (this.names[i].text = text),
    );
    const growth = mgr_game.duelAttackGrowth();
    this.lbl_phase.text =
      (pvpIsChangeWeapon ? '近战' : '枪战') + (growth > 1 ? ` 攻击×${getBigNumString(growth)}` : '');
    if (pvpIsChangeWeapon && !this.hasBlades) this.announce('全员近战！');
    this.hasBlades = pvpIsChangeWeapon;
  }

  private announce(text: string): void {
    const { lbl_announcement } = this;
    lbl_announcement.text = text;
    lbl_announcement.node.y = PHASE_Y - this.node.y;
    lbl_announcement.node.scale = PHASE_SCALE;
    lbl_announcement.node.opacity = 255;
    tween(lbl_announcement.node)
      .to(PHASE_FADE_TIME, { scale: 1 })
      .delay(PHASE_TIME)
      .to(PHASE_FADE_TIME, { opacity: 0 })
      .start();
  }
}

const team = (id: string, x: number, color: number): readonly NodeSpec[] => [
  label(`lbl_team${id}`, '', { style: 'name', x, y: 0, w: 250, h: 30 }),
  bar(`n_team${id}`, { x, y: -32, w: 250, h: 30, color }),
  image(`img_team${id}`, null, { x: x + Math.sign(x) * 108, y: -30, scale: 0.56 }),
];

export const duelStatus = node(
  'n_duel',
  { top: 140, w: 720, h: 80, active: false },
  [
    ...team(TEAMS[0], -220, BAR_COLOR.hp),
    ...team(TEAMS[1], 220, BAR_COLOR.foe),
    tag('n_phase', '', { y: -16, color: 0x3d4f5c }),
    label('lbl_announcement', '', { style: 'name', size: 64, w: 600, opacity: 0 }),
  ],
  [component(DuelStatus)],
);

import { Lineup } from '../../center/actions/lineup';
import { enums } from '../../configs';
import { Label, ScrollView, type NodeSpec } from '../../engine';
import { button, label, list, node, nothing, popup, section, sprite, tickBox, well } from '../../ui';
import { BaseView } from '../host/baseView';
import { sayWhy } from '../shop/sayWhy';
import type { pre_roleHead } from './cells/pre_roleHead';
import { HeroFigure, heroFigure } from './heroFigure';
import { HeroList } from './heroList';

const { responseGuide, roleHeadType } = enums;

/** Four who go out into the streets, and six of everything else. */
const FEW = { x: [-215, -73, 73, 215], pedestal: 1, figure: 0.8 };
const MANY = { x: [-236, -138, -42, 52, 150, 245], pedestal: 0.7, figure: 0.55 };
const PLACES = MANY.x.map((_, i) => i);
const GROUND = 209;

const pedestal = (i: number): NodeSpec =>
  node(`n_spRole${i}`, { y: GROUND, w: 128, h: 40, active: false }, [], [sprite('round')]);
const figure = (i: number): NodeSpec => heroFigure(`btn_spRole${i}`, { y: GROUND + 3, w: 84, h: 205, active: false });

/** The player chooses who goes along. */
export class layer_roleFollow extends BaseView {
  static readonly prefab = popup({ name: 'layer_roleFollow', w: 688, h: 1010, title: ' ' }, [
    well('n_stage', { w: 640, h: 238, y: 282 }),
    ...PLACES.map(pedestal),
    ...PLACES.map(figure),
    section('lbl_list', '人物列表', { y: 130 }),
    list('n_roleList', {
      w: 648,
      h: 404,
      y: -100,
      columns: 5,
      gapY: 34,
      pad: 10,
      content: 'n_roleListContent',
    }),
    nothing('n_nothing', '还没有伙伴，先去招募吧', { y: -150, active: false }),
    node('btn_aiModeChange', { w: 420, h: 56, y: -334 }, [
      tickBox('n_tick', '', { x: -180 }),
      label('lbl_ai', '持枪伙伴开火时不离开主角', { x: -146, align: 'left' }),
    ]),
    button('btn_ok', '确定', { size: 'large', y: -420 }),
  ]);

  private readonly img_gou = this.find('img_gou');
  private readonly pedestals = PLACES.map((i) => this.find(`n_spRole${i}`));
  private readonly figures = PLACES.map((i) => this.find(`btn_spRole${i}`, HeroFigure));
  private readonly heads = new HeroList(this, this.find('n_roleList', ScrollView), {
    dress: (cell) => this.dress(cell),
    tapped: (cell) => this.chooseCurRole_cb(cell),
  });

  private team = new Lineup(this.gd, 1);
  private nextFc: (() => void) | undefined;

  override onLoad(): void {
    this.bindBtn(this.find('btn_ok'), this.btn_ok_cb);
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
    this.bindBtn(this.find('btn_aiModeChange'), this.btn_aiModeChange_cb, undefined, { silent: true });
  }

  /** `onOk` runs when the player confirms, before the pop-up closes. */
  show(window: number, onOk?: () => void): void {
    this.team = new Lineup(this.gd, window);
    this.nextFc = onOk;
  }

  override start(): void {
    const { team } = this;
    this.find('lbl_title', Label).text = team.title;
    if (team.isStart) this.find('btn_ok').children[0].getComponent(Label)!.text = '开始';
    this.img_gou.opacity = this.gd.netData.friendAiMode ? 255 : 0;
    this.setStage();
    this.sort();
    if (team.isParty) this.scheduleOnce(this.guide, 0.1);
  }

  override onDestroy(): void {
    this.heads.destroy();
    super.onDestroy();
  }

  // Those who go

  private setStage(): void {
    const { team, pedestals, figures } = this;
    const { x, pedestal, figure } = team.isParty ? FEW : MANY;
    x.forEach((at, i) => {
      pedestals[i].active = true;
      pedestals[i].x = at;
      pedestals[i].scale = pedestal;
      figures[i].node.x = at;
      figures[i].node.scale = figure;
      this.bindBtn(figures[i].node, () => this.btn_spRole_cb(i), undefined, { noScale: true });
    });
    this.showFigures();
  }

  private showFigures(): void {
    const { team, figures } = this;
    const shown = team.hasLeader ? [0, ...team.members] : team.members;
    figures.forEach((figure, i) => {
      const uid = shown[i];
      figure.node.active = uid !== undefined;
      if (uid !== undefined) figure.showHero(uid);
    });
  }

  private btn_spRole_cb(place: number): void {
    const uid = this.team.members[this.team.hasLeader ? place - 1 : place];
    if (uid === undefined) return;
    this.team.remove(uid);
    this.changed();
  }

  // Everybody

  private sort(): void {
    const { team, gd } = this;
    const uids = gd.gameTool.getHeroUids();
    this.find('n_nothing').active = uids.length === 1;
    this.heads.show(team.hasLeader ? uids : uids.slice(1), (uid) => team.rankOf(uid));
  }

  private dress(cell: pre_roleHead): void {
    const isDead = cell.curIconType === roleHeadType.death;
    cell.isShowSz(this.team.isExclusive ? 1 : 2);
    cell.isShowHp();
    cell.isShowGou(!this.team.isExclusive && this.team.members.includes(cell.curRoleUId));
    this.setBtnCanClick(cell.node, !isDead, isDead);
  }

  private chooseCurRole_cb({ curRoleUId: uid }: pre_roleHead): void {
    const { team, gd } = this;
    if (!uid) return;
    const changed = team.toggle(uid);
    if (!changed.ok) {
      sayWhy(this, changed);
      return;
    }
    if (gd.mgr_game.curResponseGuideIndex === responseGuide.toFollow2) gd.mgr_game.doneResponseGuide();
    this.changed();
  }

  private changed(): void {
    this.heads.refillAll();
    this.showFigures();
    if (this.team.isExclusive) this.sort();
  }

  // The rest

  private guide(): void {
    const { gd } = this;
    const { mgr_game } = gd;
    if (mgr_game.curResponseGuideIndex !== responseGuide.toFollow) return;
    mgr_game.doneResponseGuide(responseGuide.toFollow);
    const free = this.heads.order.findIndex((uid) => uid && gd.gameTool.getHeroState(uid) === roleHeadType.normal);
    if (free < 0) {
      mgr_game.doneResponseGuide(responseGuide.toFollow2);
      return;
    }
    mgr_game.guideMaskPos[responseGuide.toFollow2] = this.heads.spotOf(free);
    mgr_game.inResponseGuide(responseGuide.toFollow2);
  }

  private btn_aiModeChange_cb(): void {
    this.gd.switchFriendAiMode();
    this.img_gou.opacity = this.gd.netData.friendAiMode ? 255 : 0;
  }

  private btn_ok_cb(): void {
    this.team.remember();
    this.nextFc?.();
    this.closeSelf();
  }

  private btn_close_cb(): void {
    this.team.remember();
    this.closeSelf();
  }
}

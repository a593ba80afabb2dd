/*
 * Edits one team in a pop-up, with figures of the chosen heroes above a list of candidates. `show`
 * sets the team and has to run before `start`, which fills, titles and draws it. Taps on a figure
 * or on a list cell change the same `team` object, and `onTeamChange` then redraws both halves.
 * Confirming and closing both remember the members, but confirming also runs the caller's
 * callback. For the main-line team, a tutorial step may point at a free hero.
 */
import { toggleCompanionsStayClose } from '../../center/actions/heroes';
import { UnorderedTeam } from '../../center/actions/unorderedTeam';
import { isPlayerHeroWounded } from '../../center/sorties/defeatHints';
import { enums } from '../../configs';
import { Label, ScrollView } from '../../engine';
import { button, label, list, node, emptyState, popup, section, checkbox } from '../../ui';
import { BaseView } from '../host/baseView';
import { showFailure } from '../shop/showFailure';
import type { pre_roleHead } from './cells/pre_roleHead';
import { HeroList } from './heroList';
import { TeamStage, teamStage } from './teamStage';

const { responseGuide, roleHeadType } = enums;

/** Lets the player choose the team for the streets, for a side mode, or for a defence line of the camp. */
export class layer_roleFollow extends BaseView {
  static readonly prefab = popup({ name: 'layer_roleFollow', w: 688, h: 1010, title: ' ' }, [
    ...teamStage(275),
    section('lbl_list', '人物列表', { y: 127 }),
    list('n_roleList', {
      w: 648,
      h: 404,
      y: -100,
      columns: 5,
      gapY: 34,
      pad: 10,
      content: 'n_roleListContent',
    }),
    emptyState('n_nothing', '还没有伙伴，先去招募吧', { y: -150, active: false }),
    node('btn_aiModeChange', { w: 420, h: 56, y: -334 }, [
      checkbox('n_tick', '', { x: -180 }),
      label('lbl_ai', '持枪伙伴开火时不离开主角', { x: -146, align: 'left' }),
    ]),
    button('btn_ok', '确定', { size: 'large', y: -420 }),
  ]);

  /**
   * Looked up before the list has cells, because those contain a node named `img_gou` too.
   */
  private readonly img_gou = this.find('img_gou');
  private readonly stage = new TeamStage(this, (slot) => this.btn_spRole_cb(slot));
  private readonly heads = new HeroList(this, this.find('n_roleList', ScrollView), {
    fillCell: (cell) => this.fillCell(cell),
    onTap: (cell) => this.chooseCurRole_cb(cell),
  });

  /**
   * The party team applies until `show` replaces it. The handlers read `this.team` when they run,
   * so they see the new one.
   */
  private team = new UnorderedTeam(this.gd, enums.team.party);
  private nextFc: (() => void) | undefined;

  override onLoad(): void {
    this.bindBtn(this.find('btn_ok'), this.btn_ok_cb);
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
    this.bindBtn(this.find('btn_aiModeChange'), this.btn_aiModeChange_cb, undefined, { silent: true });
  }

  /** `onOk` is called when the player confirms, before the pop-up closes. */
  show(teamId: number, onOk?: () => void): void {
    this.team = new UnorderedTeam(this.gd, teamId);
    this.nextFc = onOk;
  }

  override start(): void {
    const { team } = this;
    // Comes first, since the warning, the figures and the list all depend on the members.
    team.fillIfEmpty();
    this.find('lbl_title', Label).text = team.title;
    if (team.startsRun) {
      this.find('btn_ok').children[0].getComponent(Label)!.text = '开始';
      const warning = this.warningBeforeRun();
      if (warning) this.showTip(warning);
    }
    this.img_gou.opacity = this.gd.netData.friendAiMode ? 255 : 0;
    if (team.isMainLineTeam) this.stage.useFourPlaces();
    this.showFigures();
    this.sort();
    // `guide` searches `heads.order`, which is empty until `sort` has run.
    if (team.isMainLineTeam) this.scheduleOnce(this.guide, 0.1);
  }

  /**
   * Returns a warning if the player's hero is wounded or a team member is dead. Otherwise, returns a reminder if a
   * party member was left out who could fill a free place or replace someone with a lower level. The pop-up opens with
   * the previous team, which may be outdated.
   */
  private warningBeforeRun(): string | undefined {
    const { gd, team } = this;
    if (isPlayerHeroWounded(gd)) return '主角伤势不轻，先去医务室更稳妥';
    if (team.members.some((uid) => gd.heroOf(uid).hp <= 0)) return '阵亡的伙伴不会上场，先去医务室治疗';
    const levelOf = (uid: number): number => gd.heroOf(uid).level;
    // A free place counts as level 0, so a left-out hero of level 1 is already missed. In a full
    // team with levels 20, 25 and 31, one of level 21 is missed and one of level 20 isn't.
    const lowest = team.members.length < team.limit ? 0 : Math.min(...team.members.map(levelOf));
    const isMissed = (uid: number): boolean => !team.members.includes(uid) && levelOf(uid) > lowest;
    return gd.netData.followFriends.some(isMissed) ? '探索阵容里有伙伴没上场，要不要换上？' : undefined;
  }

  // Team

  private showFigures(): void {
    const { team } = this;
    this.stage.show(team.hasLeader ? [0, ...team.members] : team.members);
  }

  private btn_spRole_cb(slot: number): void {
    // A leader takes slot 0 and shifts the members by one: slot 1 is `members[0]`. Slot 0 then
    // gives index -1, which reads as undefined, so a tap on the leader does nothing.
    const uid = this.team.members[this.team.hasLeader ? slot - 1 : slot];
    if (uid === undefined) return;
    this.team.remove(uid);
    this.onTeamChange();
  }

  // List of heroes

  private sort(): void {
    const { team, gd } = this;
    const uids = gd.gameTool.getHeroUids();
    this.find('n_nothing').active = uids.length === 1;
    this.heads.show(team.hasLeader ? uids : uids.slice(1), (uid) => team.sortKeyOf(uid));
  }

  private fillCell(cell: pre_roleHead): void {
    const isDead = cell.curIconType === roleHeadType.death;
    // If the team needs free heroes, show an icon for every state. Otherwise, mark only dead heroes.
    cell.isShowSz(this.team.needsFreeHeroes ? 1 : 2);
    cell.isShowHp();
    // Teams that need free heroes go without ticks. The call is made either way, because a reused
    // cell may still show the tick of another hero.
    cell.isShowGou(!this.team.needsFreeHeroes && this.team.members.includes(cell.curRoleUId));
    this.setBtnCanClick(cell.node, !isDead, isDead);
  }

  private chooseCurRole_cb({ curRoleUId: uid }: pre_roleHead): void {
    const { team, gd } = this;
    // Uid 0 is the player's own hero, who can't be added or removed here.
    if (!uid) return;
    const result = team.toggle(uid);
    if (!result.ok) {
      showFailure(this, result);
      return;
    }
    // Reached only after a successful change, so a refused tap doesn't complete the tutorial step.
    if (gd.mgr_game.curResponseGuideIndex === responseGuide.toFollow2) gd.mgr_game.doneResponseGuide();
    this.onTeamChange();
  }

  private onTeamChange(): void {
    this.heads.refillAll();
    this.showFigures();
    // Other teams keep the order from `start`, so their cells stay in place while members change.
    if (this.team.needsFreeHeroes) this.sort();
  }

  // Tutorial and buttons

  private guide(): void {
    const { gd } = this;
    const { mgr_game } = gd;
    if (mgr_game.curResponseGuideIndex !== responseGuide.toFollow) return;
    mgr_game.doneResponseGuide(responseGuide.toFollow);
    // This is an index into the sorted order, as `cellPosition` expects. Uid 0 is skipped. If
    // nobody is free, the result is -1 and the next step is marked as done without being started.
    const free = this.heads.order.findIndex((uid) => uid && gd.gameTool.getHeroState(uid) === roleHeadType.normal);
    if (free < 0) {
      mgr_game.doneResponseGuide(responseGuide.toFollow2);
      return;
    }
    mgr_game.guideMaskPos[responseGuide.toFollow2] = this.heads.cellPosition(free);
    mgr_game.inResponseGuide(responseGuide.toFollow2);
  }

  private btn_aiModeChange_cb(): void {
    toggleCompanionsStayClose(this.gd);
    this.img_gou.opacity = this.gd.netData.friendAiMode ? 255 : 0;
  }

  private btn_ok_cb(): void {
    // Comes before the callback, so that the members are already remembered when the caller
    // continues.
    this.team.rememberMembers();
    this.nextFc?.();
    this.closeSelf();
  }

  private btn_close_cb(): void {
    this.team.rememberMembers();
    this.closeSelf();
  }
}

import type { DamageEntry } from '../../center/hub/damageBoards';
import { instantiate, Label, ScrollView, type Node, type NodeSpec } from '../../engine';
import { getPreciseNumString } from '../../libs/tool/values';
import {
  card,
  footer,
  HEADER,
  image,
  label,
  list,
  virtualList,
  node,
  emptyState,
  roundButton,
  screen,
  well,
} from '../../ui';
import type { VirtualList, LayoutProps, PictureName } from '../../ui';
import { HeroFigure, heroFigure } from '../heroes/heroFigure';
import { showPortrait, showTitle } from '../heroes/profile/profileItems';
import { BaseView } from '../host/baseView';

/** A player's entry on a leaderboard. */
export interface Ranked {
  rank: string;
  name: string;
  /** The visible id of the player, as returned by `shownId`. */
  id: string;
  score: string;
  portrait: number;
  frame: number;
  title: number;
  /** Figure and blade of the player's hero. Only the podium shows them. */
  figureId?: number;
  blade?: number;
}

export const RANK_ROW = { w: 684, h: 108 };
const PODIUM = [
  { x: 0, y: 82 },
  { x: -226, y: 62 },
  { x: 226, y: 55 },
];
const DAMAGE_ICON: PictureName = 'img/item/img_item_52';
const LIST_TOP = 400;
const OWN_ROW_HEIGHT = 132;

/** Creates a row with a player's rank, portrait, name, title and score. Fill it with `showRanked`. */
export const rankRow = (name: string, icon: PictureName | null, layout: LayoutProps = {}): NodeSpec =>
  card(name, { ...RANK_ROW, ...layout }, [
    label('lbl_rank', '', { style: 'heading', x: -292, w: 72 }),
    node('n_head', { x: -208, scale: 0.6 }, [image('img_head', null), image('img_frame', null)]),
    label('lbl_name', '', { x: -154, y: 20, align: 'left', w: 180 }),
    label('lbl_id', '', { style: 'note', x: -154, y: -20, align: 'left', w: 180 }),
    node('n_title', { x: icon ? 102 : 114, scale: icon ? 0.64 : 0.72 }, [image('img_title', null)]),
    ...(icon ? [image('img_score', icon, { x: 206, w: 40, h: 40 })] : []),
    label('lbl_score', '', { style: 'heading', size: 26, x: icon ? 230 : 204, align: 'left', w: icon ? 92 : 120 }),
  ]);

export const textIn = (node: Node, name: string): Label => node.findDeep(name)!.getComponent(Label)!;

/** Replaces line breaks, because a name with several lines would overlap the rows below. */
const oneLine = (name: string): string => name.replace(/\s+/g, ' ');

export function showRanked({ gd }: BaseView, row: Node, who: Ranked): void {
  textIn(row, 'lbl_rank').text = who.rank;
  textIn(row, 'lbl_name').text = oneLine(who.name);
  textIn(row, 'lbl_id').text = who.id;
  textIn(row, 'lbl_score').text = who.score;
  showPortrait(gd, row.findDeep('n_head')!, who.portrait, who.frame);
  showTitle(gd, row.findDeep('n_title')!, who.title);
}

/** Creates the layout of a leaderboard: a podium, a virtual list, and the player's own row. */
export const leaderboard = (
  name: string,
  title: string,
  icon: PictureName | null,
  extra: readonly NodeSpec[] = [],
): NodeSpec =>
  screen({ name, title }, [
    well('n_podium', { top: HEADER + 14, w: RANK_ROW.w, h: LIST_TOP - 28 }, [...podium(icon), ...extra]),
    list('n_rows', {
      w: 720,
      top: HEADER + LIST_TOP,
      bottom: OWN_ROW_HEIGHT + 8,
      columns: 1,
      cell: RANK_ROW.w,
      gap: 8,
      pad: 4,
    }),
    emptyState('n_nobody', '榜上还没有人', { active: false, y: -80 }),
    footer('n_foot', OWN_ROW_HEIGHT, [rankRow('n_own', icon)]),
  ]);

/** Creates a podium for the top three. Fill it with `showOnPodium`. */
export const podium = (icon: PictureName | null, isScored = true): NodeSpec[] =>
  PODIUM.map(({ x, y }, i) =>
    node(`n_best${i}`, { x, y: y - 60, active: false }, [
      heroFigure('n_figure', { y: -20, w: 84, h: 205, scale: 0.8 }),
      label('lbl_rank', String(i + 1), { style: 'big', size: 44, x: -84, y: 120 }),
      label('lbl_name', '', { y: -44, w: 200 }),
      label('lbl_id', '', { style: 'note', y: -72, w: 200 }),
      node('n_title', { y: isScored ? -142 : -99, scale: 0.66 }, [image('img_title', null)]),
      ...(icon ? [image('img_score', icon, { x: -50, y: -102, w: 34, h: 34 })] : []),
      label('lbl_score', '', {
        style: 'heading',
        size: 26,
        y: -102,
        x: icon ? -26 : 0,
        align: icon ? 'left' : 'center',
        w: 130,
      }),
    ]),
  );

export function showOnPodium(view: BaseView, i: number, { name, id, score, title, figureId = 1, blade }: Ranked): void {
  const place = view.find(`n_best${i}`);
  place.active = true;
  textIn(place, 'lbl_name').text = oneLine(name);
  textIn(place, 'lbl_id').text = id;
  textIn(place, 'lbl_score').text = score;
  showTitle(view.gd, place.findDeep('n_title')!, title);
  place.findDeep('n_figure')!.getComponent(HeroFigure)!.show(figureId, blade);
}

/** Returns the player's own entry, without rank and score. */
export function ownProfile({ netData, ad }: BaseView['gd']): Omit<Ranked, 'rank' | 'score'> {
  const { playerName, playerHeadId, playerHeadFrameId, curUseRoleTitle } = netData;
  return {
    name: playerName,
    id: `id:${ad.channel.userId}`,
    portrait: playerHeadId,
    frame: playerHeadFrameId,
    title: curUseRoleTitle,
  };
}

/** Base class of all leaderboards. Each subclass converts its service's response to `Ranked` entries. */
export class Leaderboard extends BaseView {
  /** Icon beside each score. */
  protected readonly icon: PictureName | null = null;
  private readonly rows: VirtualList<Ranked> = virtualList(this.find('n_rows', ScrollView), {
    ...RANK_ROW,
    create: (who) => this.createRow(who),
    release: (row) => row.destroy(),
  });

  override onLoad(): void {
    this.addCloseBtn(this.find('btn_close'));
  }

  /** `own` contains the player's own rank and score. */
  protected fill(ranked: readonly Ranked[], own: Pick<Ranked, 'rank' | 'score'>): void {
    showRanked(this, this.find('n_own'), { ...ownProfile(this.gd), ...own });
    ranked.slice(0, PODIUM.length).forEach((who, i) => showOnPodium(this, i, who));
    this.rows.show(ranked.slice(PODIUM.length));
    this.find('n_nobody').active = !ranked.length;
  }

  private createRow(who: Ranked): Node {
    const row = instantiate(rankRow('n_row', this.icon));
    showRanked(this, row, who);
    return row;
  }
}

/** Visible ids of two early players, by user id. They are exceptions to the rule in `shownId`. */
const OLD_IDS: Readonly<Record<number, number>> = { 3: 48931, 8: 156169 };
const FIRST_ID = 10001;
const SMALL_IDS = 1000;

/**
 * Returns the visible id of a player. An offset is added to small ids, so that they look like the others. For example,
 * 5 becomes 10006. A `userId` of 0 means that no player holds the rank.
 */
export const shownId = (userId: number): string =>
  `id:${OLD_IDS[userId] ?? (userId && userId < SMALL_IDS ? FIRST_ID + userId : userId)}`;

/** Last rank that is shown as a number. Lower ranks, and players without a rank, are shown as "100+". */
export const LAST_SHOWN_RANK = 100;

/** Removes invalid entries, so that they don't break the whole list. */
export const validEntries = <Entry extends { nickname: string; userId: number }>(entries: readonly Entry[]): Entry[] =>
  Array.isArray(entries)
    ? entries.filter((one) => typeof one?.nickname === 'string' && Number.isFinite(one.userId))
    : [];
/** Formats a score. A missing score counts as 0. */
export const scoreText = (score: number): string => `x${getPreciseNumString(Number(score) || 0)}`;

/** Converts a leaderboard entry, except its score. */
export const rankedWithoutScore = (entry: Omit<DamageEntry, 'damage'>, i: number): Omit<Ranked, 'score'> => ({
  rank: String(i + 1),
  name: entry.nickname,
  id: shownId(entry.userId),
  portrait: entry.headicon,
  frame: entry.avatarFrame,
  title: entry.roleTitle,
  figureId: entry.roleSkinId || 1,
  blade: entry.meleeWid,
});

/** Leaderboard for damage to a boss. */
export class DamageBoard extends Leaderboard {
  protected override readonly icon = DAMAGE_ICON;

  protected showDamage(entries: readonly DamageEntry[], rank: number, damage: number): void {
    const ranked = validEntries(entries).map((entry, i) => ({
      ...rankedWithoutScore(entry, i),
      score: scoreText(entry.damage),
    }));
    const isListed = rank > 0 && rank <= LAST_SHOWN_RANK && damage > 0;
    this.fill(ranked, { rank: isListed ? String(rank) : `${LAST_SHOWN_RANK}+`, score: scoreText(damage) });
  }
}

/** A button that opens the rewards of a leaderboard. */
export const rewardButton = roundButton('btn_showRankReward', 'crown', { x: 306, y: 148, w: 60, h: 60 });

export const damageBoard = (name: string, title: string): NodeSpec =>
  leaderboard(name, title, DAMAGE_ICON, [rewardButton]);

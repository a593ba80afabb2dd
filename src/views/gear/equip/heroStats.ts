import { computeHeroStats, statSourcesOf } from '../../../center/heroBuild';
import type { GD } from '../../../center/GD';
import type { HeroRecord } from '../../../center/record';
import { Label, tween, type NodeSpec } from '../../../engine';
import { COLOR, well } from '../../../ui';
import type { BaseView } from '../../host/baseView';
import { statLabelName, statCell, STATS, statText, type StatKey } from '../shared/stats';

const COLUMNS = 4;
const STEP = { x: 172, y: 38 };

const entry = (stat: (typeof STATS)[number], i: number): NodeSpec =>
  statCell(stat, { x: ((i % COLUMNS) - (COLUMNS - 1) / 2) * STEP.x, y: i < COLUMNS ? STEP.y / 2 : -STEP.y / 2 });

export const heroStats = (layout: object): NodeSpec => well('n_stats', { w: 704, h: 88, ...layout }, STATS.map(entry));

/** Returns a hero's stats at the start of a fight. If `hero` is given, it replaces the hero's saved record. */
export function statsOfHero(gd: GD, uid: number, hero?: HeroRecord): Record<StatKey, number> {
  const { stats } = computeHeroStats(gd, statSourcesOf(gd, uid, hero));
  const { atk1: mAtk, atk2: lrAtk, def, hp, crit, critDamage, dodge, work: workBuff } = stats;
  return { mAtk, lrAtk, def, hp, crit, critDamage, dodge, workBuff };
}

export class HeroStats {
  private readonly labels: Label[];
  private shown: { uid: number; stats: Record<StatKey, number> } | null = null;

  constructor(private readonly view: BaseView) {
    this.labels = STATS.map(({ key }) => view.find(statLabelName(key), Label));
  }

  /**
   * Shows a hero's stats, and updates the hero's stored maximum health. If the previous call was for the same hero,
   * stats that have risen since then pulse.
   */
  show(uid: number): void {
    const { gd } = this.view;
    const stats = statsOfHero(gd, uid);
    const before = this.shown?.uid === uid ? this.shown.stats : null;
    this.shown = { uid, stats };
    STATS.forEach(({ key }, i) => {
      const text = this.labels[i];
      text.text = `:${statText(key, stats[key])}`;
      if (before && stats[key] > before[key]) rise(text);
    });
    gd.gameTool.updateRoleEquipDt(uid);
  }
}

function rise({ node }: Label): void {
  node.color = COLOR.good;
  tween(node)
    .to(0.1, { scale: 1.18 })
    .to(0.7, { scale: 1 })
    .call(() => (node.color = COLOR.strong))
    .start();
}

/*
 * Shows one hero from a line-up: level, name, figure, gear, two slugs and computed stats. The hero
 * arrives as the argument of show and is only displayed. Stats are not taken from the line-up but
 * calculated from the hero's data by computeHeroStats. Gear cells are found by names built from
 * GEAR_FIELDS, the same table that gives the hero's fields, so the layout and the data stay in
 * step.
 */
import { GEAR_KINDS } from '../../center/gameTool/gearPieces';
import type { LineupFighter } from '../../center/gameTool/lineups';
import { computeHeroStats, fighterStatSources } from '../../center/heroBuild';
import { GEAR_FIELDS } from '../../center/hub/gear';
import { enums } from '../../configs';
import { Label, Sprite } from '../../engine';
import { popup, well } from '../../ui';
import { heroBanner } from '../gear/shared/heroSwitcher';
import { pieceCell, PieceCellView } from '../gear/shared/pieceCell';
import { statLabelName, STATS, statCell, statText } from '../gear/shared/stats';
import { HeroFigure, heroFigure } from '../heroes/heroFigure';
import { BaseView } from '../host/baseView';

const CELL = 104;
const COLUMN = 214;
/** All stats except the work bonus, which has no effect in fights. */
const FIGHTER_STATS = STATS.filter(({ key }) => key !== 'workBuff');

/** Shows one hero of a line-up with his gear and stats. */
export class layer_pvpPlayerInfo extends BaseView {
  /**
   * The first three gear kinds stand to the left of the figure, the others to the right, at y =
   * 190, 74 and -42. Stats fill rows of three: the stat with index 4 is at x = 0, y = 0.
   * Reordering GEAR_KINDS or STATS therefore moves the cells.
   */
  static readonly prefab = popup({ name: 'layer_pvpPlayerInfo', w: 640, h: 860, title: '查看信息' }, [
    heroBanner(286),
    heroFigure('sp_role', { y: -66, scale: 1.4 }),
    ...GEAR_KINDS.map((kind, i) =>
      pieceCell(`btn_${GEAR_FIELDS[kind]}`, { size: CELL, x: i < 3 ? -COLUMN : COLUMN, y: 190 - (i % 3) * 116 }),
    ),
    ...[1, 2].map((i) => pieceCell(`n_slug${i}`, { size: 88, x: (i - 1.5) * 100, y: -118 })),
    well('n_stats', { w: 588, h: 196, y: -282 }, [
      ...FIGHTER_STATS.map((stat, i) => statCell(stat, { x: ((i % 3) - 1) * 190, y: 58 - Math.floor(i / 3) * 58 })),
    ]),
  ]);

  override onLoad(): void {
    this.addCloseBtn(this.find('btn_close'));
  }

  show(hero: LineupFighter): void {
    const { gd } = this;
    // The sources are built from the given hero and marked as a rival's.
    const { stats } = computeHeroStats(gd, fighterStatSources(gd, hero, 'rival'));
    gd.gameTool.getRoleQuaBgImg(hero.curQuality, this.find('img_quaBg', Sprite));
    gd.gameTool.getRoleQuaIconImg(hero.curQuality, this.find('img_quaIcon', Sprite));
    this.find('lbl_rLevel', Label).text = `Lv:${hero.level}`;
    this.find('lbl_rName', Label).text = stats.name;
    // Falls back to the hero's id if no skin is worn, as in the line-up popup, so both show the
    // same figure.
    this.find('sp_role', HeroFigure).show(hero.curUseSkin || hero.id, hero.weapon_melee[0]);
    for (const kind of GEAR_KINDS) {
      // The same key names the hero's field and, with the prefix btn_, the cell. The field is a
      // pair of type and level.
      const [type, level] = hero[GEAR_FIELDS[kind]];
      const cellView = new PieceCellView(gd, this.find(`btn_${GEAR_FIELDS[kind]}`));
      // A type of 0 means an empty slot. It must be cleared explicitly instead of being shown as a
      // piece.
      if (type) cellView.show(kind, type, level);
      else cellView.clear();
    }
    [hero.slug1, hero.slug2].forEach((chip, i) => {
      // Slug nodes are numbered from 1, while the array index starts at 0.
      const cellView = new PieceCellView(gd, this.find(`n_slug${i + 1}`));
      if (chip) cellView.show(enums.equipType.slug, chip);
      else cellView.clear();
    });
    // Translates between two sets of names: the stat cells ask for mAtk and lrAtk, while the
    // computed stats call them atk1 and atk2. The remaining keys are taken over by the spread, so
    // a new stat with a different name needs an entry here.
    const values = { ...stats, mAtk: stats.atk1, lrAtk: stats.atk2, workBuff: stats.work };
    for (const { key } of FIGHTER_STATS) this.find(statLabelName(key), Label).text = statText(key, values[key]);
  }
}

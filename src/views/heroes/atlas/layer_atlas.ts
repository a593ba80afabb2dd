/*
 * Shows a scrolling catalogue of game items in sections by rarity, and keeps cells only for the
 * sections near the visible area. The requested kind selects a method that reads the tables and
 * describes each section, with a function per item that creates its cell. One view is then built
 * per section that has items, and the first pass in `start` and each scroll event decide which
 * views take cells from the pools and which give them back. `show` has to run before `start`,
 * because otherwise the first sections stay empty until the player scrolls.
 */
import { enums, otherRow, type EquipType } from '../../../configs';
import { instantiate, Label, Layout, ScrollView, type Node } from '../../../engine';
import { list, popup, type PictureName } from '../../../ui';
import { BaseView } from '../../host/baseView';
import type { pre_equipInfoBtn } from '../../gear/pre_equipInfoBtn';
import type { pre_slugInfoBtn } from '../../gear/pre_slugInfoBtn';
import type { pre_cardInfoBtn } from '../cards/pre_cardInfoBtn';
import { pre_atlas, WIDTH, type Section } from './pre_atlas';

const { showIndex } = enums.equipBtnType;

/** The items that the catalogue lists. A number selects the contents of the gear crate with that number. */
type AtlasKind = number | 'finest' | 'heroes' | 'chips' | 'cards' | 'props';

/** Tiers of the gear in a crate, in ascending order. */
const TIERS = ['normal', 'well', 'super', 'epic', 'legend', 'myth'] as const;
/** Number of the last tier icon in a crate's catalogue. Higher tiers also use this icon. */
const LAST_TIER_ICON = 4;
/** Rows of `getT_otherConfig` that contain the odds of each crate. */
const CRATE_ODDS = [otherRow.crateOdds1, otherRow.crateOdds2, otherRow.crateOdds3, otherRow.crateOdds4] as const;
/**
 * The order matters: a pool's position selects its odds, and its position plus 1 is both the pool
 * number and the number of the title icon.
 */
const POOLS = ['pool1', 'pool2', 'pool3', 'pool4', 'pool5', 'pool6', 'pool7'] as const;
/**
 * The sections in the catalogue of the finest gear. Each entry contains a row of `getT_otherConfig` and the number of
 * the tier's icon.
 */
const FINEST_TIERS = [
  [otherRow.purpleMasterpieces, 4],
  [otherRow.goldMasterpieces, 5],
  [otherRow.redMasterpieces, 6],
] as const;
/** Added to a prop's quality to get the quality of gear with the same colour. */
const QUALITY_OFFSET = 3;
const HEIGHT = 828;
/**
 * Margin above and below the visible area in which sections already get their cells, so that they
 * are filled before they scroll into view.
 */
const PRELOAD_DISTANCE = 130;

const gearTierIcon = (tier: number): PictureName => `img/ui_frame/img_item_pro_${tier}`;
const heroTierIcon = (quality: number): PictureName => `img/ui_roleHead/img_rwbiao_${quality}`;
/**
 * Relies on each pooled node having the same name as its view component, because the node's name
 * is used to look up the component.
 */
const releaseCell = (cell: Node): void =>
  cell.getComponent<BaseView & { clearMySelf(): void }>(cell.name)!.clearMySelf();

/** A catalogue of items, grouped by quality. For gear crates and recruitment, it also shows the odds. */
export class layer_atlas extends BaseView {
  static readonly prefab = popup({ name: 'layer_atlas', w: 700, title: ' ' }, [
    list('n_scroll', { w: WIDTH, h: HEIGHT, y: -HEIGHT / 2, gap: 14, pad: 4, content: 'n_atlasList' }),
  ]);

  private readonly scroll = this.find('n_scroll', ScrollView);
  private readonly sections: pre_atlas[] = [];

  override onLoad(): void {
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
    // The handler reads only positions and compares them with the current state, so it can run on
    // every scroll event.
    this.scroll.node.on('scrolling', this.updateVisibleSections, this);
  }

  override start(): void {
    this.updateVisibleSections();
  }

  // Content

  show(kind: AtlasKind): void {
    if (typeof kind === 'number') this.showCrate(kind);
    else this.showByKind[kind]();
  }

  /**
   * Arrow functions keep `this` when they are called through the lookup. The `Record` type makes
   * the compiler demand an entry for every kind that is not a number.
   */
  private readonly showByKind: Record<Exclude<AtlasKind, number>, () => void> = {
    finest: () => this.showFinest(),
    heroes: () => this.showHeroes(),
    chips: () => this.showChips(),
    cards: () => this.showCards(),
    props: () => this.showProps(),
  };

  /**
   * Crates count from 1, so crate 1 uses the first entry of `CRATE_ODDS`. `TIERS`, the odds and
   * the icons are matched by index before the reversal, which then puts the highest tier at the
   * top. The icon numbers from `normal` to `myth` are 1, 2, 3, 4, 4, 4. A tier that the row lacks
   * becomes an empty section, which `fill` drops.
   */
  private showCrate(crate: number): void {
    const { mgr_table } = this.gd;
    const row = mgr_table.getT_gachaConfig()[crate];
    const { data } = mgr_table.getT_otherConfig()[CRATE_ODDS[crate - 1]];
    const sections = TIERS.map((tier, i) => ({
      title: gearTierIcon(Math.min(i + 1, LAST_TIER_ICON)),
      odds: data[i],
      ...this.gear(row[tier] ?? []),
    }));
    this.fill('武器图鉴', sections.reverse());
  }

  private showFinest(): void {
    const rows = this.gd.mgr_table.getT_otherConfig();
    this.fill(
      '至臻图鉴',
      FINEST_TIERS.map(([row, tier]) => ({ title: gearTierIcon(tier), ...this.gear(rows[row].data) })),
    );
  }

  private showHeroes(): void {
    const { mgr_table, mgr_pool } = this.gd;
    const row = mgr_table.getT_roleGachaConfig()[1];
    const { data } = mgr_table.getT_otherConfig()[otherRow.heroOdds];
    // Returns a function instead of a cell, so that nothing is taken from the pool until the
    // section comes near the visible area.
    const head = (pool: number, hero: number) => (): Node => {
      const cell = mgr_pool.createN_equipInfoBtn();
      cell.getComponent<pre_equipInfoBtn>('pre_equipInfoBtn')!.initRoleAtlasShow(pool, hero);
      return cell;
    };
    this.fill(
      '角色图鉴',
      POOLS.map((pool, i) => ({
        title: heroTierIcon(i + 1),
        odds: data[i],
        cells: this.gd.recruitableHeroes(row[pool]).map((hero) => head(i + 1, hero)),
        release: releaseCell,
      })),
    );
  }

  private showChips(): void {
    const { mgr_table, mgr_pool } = this.gd;
    this.byQuality('芯片图鉴', mgr_table.getT_slugInfoConfig(), gearTierIcon, (chip) => {
      const cell = mgr_pool.createN_slugInfoBtn();
      cell.getComponent<pre_slugInfoBtn>('pre_slugInfoBtn')!.show(chip, showIndex);
      return cell;
    });
  }

  private showCards(): void {
    const { mgr_table, mgr_pool } = this.gd;
    this.byQuality('卡牌图鉴', mgr_table.getT_cardInfoConfig(), heroTierIcon, (card) => {
      const cell = mgr_pool.createN_cardInfoBtn();
      cell.getComponent<pre_cardInfoBtn>('pre_cardInfoBtn')!.show(card, showIndex);
      return cell;
    });
  }

  private showProps(): void {
    const { mgr_table, mgr_pool } = this.gd;
    type Cell = BaseView & { show(prop: number, mode: number): void };
    // A prop of quality 1 gets gear icon 4, for example.
    const tierIcon = (quality: number): PictureName => gearTierIcon(quality + QUALITY_OFFSET);
    this.byQuality('道具图鉴', mgr_table.getT_propInfoConfig(), tierIcon, (prop) => {
      const cell = mgr_pool.createN_propInfoBtn();
      cell.getComponent<Cell>('pre_propInfoBtn')!.show(prop, showIndex);
      return cell;
    });
  }

  /**
   * Turns gear codes into functions that create cells. A code is parsed each time its cell is
   * created, not when the section is built.
   */
  private gear(codes: readonly string[]): Pick<Section, 'cells' | 'release'> {
    const { gameTool, mgr_pool } = this.gd;
    const cells = codes.map((code) => () => {
      const cell = mgr_pool.createN_equipInfoBtn();
      const { cType, cId } = gameTool.readGearCode(code);
      cell
        .getComponent<pre_equipInfoBtn>('pre_equipInfoBtn')!
        .initAtlasShow({ eType: cType as EquipType, eID: cId }, showIndex);
      return cell;
    });
    return { cells, release: releaseCell };
  }

  private byQuality(
    title: string,
    rows: Readonly<Record<number, { quality: number }>>,
    tierIcon: (quality: number) => PictureName,
    make: (id: number) => Node,
  ): void {
    // Drops row 0 and keys that are not numbers, because `Number` turns those into NaN. Integer
    // keys come in ascending order, so the items of a section are sorted by id.
    const ids = Object.keys(rows).map(Number).filter(Boolean);
    // One section for each quality that occurs, lowest first. The compare function is needed
    // because the default sort compares numbers as text and puts 10 before 2.
    const qualities = [...new Set(ids.map((id) => rows[id].quality))].sort((a, b) => a - b);
    this.fill(
      title,
      qualities.map((quality) => ({
        title: tierIcon(quality),
        cells: ids.filter((id) => rows[id].quality === quality).map((id) => () => make(id)),
        release: releaseCell,
      })),
    );
  }

  // Display

  private fill(title: string, sections: readonly Section[]): void {
    this.find('lbl_title', Label).text = title;
    for (const section of sections) {
      // Skips rarities without items, so no title appears above an empty list.
      if (!section.cells.length) continue;
      const node = instantiate(pre_atlas.prefab, pre_atlas);
      const view = node.getComponent(pre_atlas)!;
      view.show(section);
      this.scroll.content.addChild(node);
      this.sections.push(view);
    }
    // Has to follow the loop, because `updateVisibleSections` reads the position of every section.
    this.find('n_atlasList', Layout).refresh();
  }

  /** Only sections that are visible or close to the visible area have cells. */
  private updateVisibleSections(): void {
    const { view, content } = this.scroll;
    for (const section of this.sections) {
      // Position of the section's top edge relative to the top of the visible area. Values get
      // smaller further down.
      const top = section.node.y + content.y;
      // The first test checks the bottom edge against the upper margin, the second the top edge
      // against the lower margin. In a view 828 high, a section 300 high has cells while `top` is
      // between -958 and 430.
      section.setInView(top - section.node.height < PRELOAD_DISTANCE && top > -view.height - PRELOAD_DISTANCE);
    }
  }

  private btn_close_cb(): void {
    // Gives the cells back to their pools before the layer closes. `splice(0)` also empties the
    // list, so a late scroll event finds no section to fill again.
    for (const section of this.sections.splice(0).reverse()) section.close_cb();
    this.closeSelf();
  }
}

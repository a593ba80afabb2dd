/*
 * Draws the selected hero with his stats, skills, upgrade costs and shards above a list of all
 * heroes, and carries out level-ups and breakthroughs. Nearly everything hangs on `curRoleUId`:
 * `showRole` reads that hero afresh, works out whether a level-up or a breakthrough comes next,
 * and passes on to `showLevelUp` and `showShards`. Stars, skins, pets and new heroes are handled
 * by other pop-ups, which report back through events. After a change the screen is redrawn first
 * and the effects are played afterwards, so that they run on the new values.
 */
import { levelUpHero } from '../../center/actions/heroes';
import { defines, enums } from '../../configs';
import { component, Label, ScrollView, Skeleton, Sprite, type Node, type NodeSpec } from '../../engine';
import { getPreciseNumString } from '../../libs/tool/values';
import {
  button,
  COLOR,
  HUD,
  image,
  label,
  list,
  node,
  row,
  screen,
  setAvailableLook,
  setButtonText,
  well,
  type PictureName,
} from '../../ui';
import { BaseView } from '../host/baseView';
import { showButtonBadge } from '../hud/top/badges';
import { popScale } from '../rewards/popScale';
import { itemCost, pre_itemCost } from '../rewards/pre_itemCost';
import { bindItemTip } from '../rewards/pre_rewardShow';
import { UpgradeShine } from '../rewards/upgradeShine';
import { showFailure } from '../shop/showFailure';
import type { pre_roleHead } from './cells/pre_roleHead';
import { HeroFigure, heroFigure } from './heroFigure';
import { HeroList } from './heroList';
import { beam, Beam } from './reveals/beam';
import { heroQualityColor } from './reveals/heroEntrance';
import { showSkills, skillPanel, skillInfosOf, statsWithSkills } from './role/skills';

const { tipStr, uiWindowType } = enums;

/**
 * Used for the figure in the layout and again when it pulses in `celebrate`, so that both agree on
 * its normal size.
 */
const FIGURE_SCALE = 1.2;
/**
 * The rows below move along with this height. Their offsets in `ROW_TOP` are fixed, though, and
 * leave only a few units between rows: the skill panel is 132 high and ends at `HUD.top` + 484,
 * and the growth row starts at + 490.
 */
const STAGE_HEIGHT = 336;
/** Distances from the screen's upper edge to the rows below the stage. */
const ROW_TOP = {
  skills: HUD.top + STAGE_HEIGHT + 16,
  growth: HUD.top + STAGE_HEIGHT + 154,
  head: HUD.top + STAGE_HEIGHT + 292,
  list: HUD.top + STAGE_HEIGHT + 358,
};

/** Rows of the stats panel. Each shows the current value and the value at the next level. */
const VALUES: readonly (readonly [title: string, icon: PictureName | null])[] = [
  ['等级', null],
  ['近战', 'stat_melee'],
  ['远程', 'stat_gun'],
  ['防御', 'stat_def'],
  ['生命', 'stat_hp'],
  ['工作', 'tools'],
];

/**
 * Rows are 46 apart, from y 92 for the level down to -138 for work. The index in the label names
 * ties each row to the value at the same place in `valuesOf`. A row without an icon gets a tinted
 * star.
 */
const valueRow = ([title, icon]: (typeof VALUES)[number], i: number): NodeSpec =>
  node(`n_value${i}`, { y: 92 - i * 46 }, [
    image('img_symbol', icon ?? 'star', { x: -162, w: 32, h: 32, ...(icon ? {} : { color: 0xf0a51e }) }),
    label('lbl_title', title, { x: -138, align: 'left', size: 24 }),
    label(`lbl_cur${i}`, '', { x: -82, align: 'left', color: COLOR.strong, w: 122 }),
    label(`lbl_next${i}`, '', { x: 46, align: 'left', color: COLOR.good, w: 132 }),
  ]);

/** A button next to the hero that opens the skins or the pets. */
const entryButton = (name: string, icon: PictureName, text: string, y: number): NodeSpec =>
  node(name, { x: -318, y, w: 76, h: 92 }, [
    image('img_ground', 'round', { y: 10 }),
    image('img_symbol', icon, { y: 13, w: 48, h: 48 }),
    label('lbl', text, { style: 'name', y: -34 }),
  ]);

/** Shows the player's heroes and lets the player upgrade them. */
export class ui_role extends BaseView {
  /**
   * Some nodes share a place and are shown in turn: `lbl_topLevel` and `lbl_topStar` stand in for
   * their buttons at the maximum, and `n_tpTip` uses the space of the next level, which is blank
   * before a breakthrough.
   */
  static readonly prefab = screen({ name: 'ui_role', hud: true }, [
    node('n_stage', { top: HUD.top + 8, w: 704, h: STAGE_HEIGHT }, [
      image('img_rays', 'rays', { x: -176, y: 20, scale: 1.05, color: COLOR.rays, opacity: 150 }),
      image('img_quaBg', 'img/ui_roleHead/img_btdi_1', { x: -176, y: -136, w: 320, h: 62 }),
      image('img_quaIcon', 'img/ui_roleHead/img_rwbiao_1', { x: -282, y: -132, scale: 0.8 }),
      label('lbl_name', '', { style: 'outlined', x: -158, y: -134, w: 150 }),
      beam('n_light', { x: -176, y: -100, scale: 0.62 }),
      heroFigure('sp_role', { x: -176, y: -100, scale: FIGURE_SCALE }),
      node('sp_shine', { x: -176, y: 20, active: false }, [], [component(Skeleton)]),
      entryButton('btn_openRoleSkin', 'person', '角色卡', 100),
      entryButton('btn_openPetInfo', 'pet', '小助手', 0),
      well('n_values', { x: 170, w: 364, h: 330 }, [
        label('lbl_values', '基础属性', { style: 'heading', size: 28, y: 140 }),
        ...VALUES.map(valueRow),
        label('n_tpTip', '突破后上限+5', { x: 12, y: 92, align: 'left', color: COLOR.good, active: false }),
      ]),
    ]),
    skillPanel({ top: ROW_TOP.skills }),
    node('n_growth', { top: ROW_TOP.growth, w: 704, h: 134 }, [
      row('n_costList', [itemCost('n_cost0'), itemCost('n_cost1')], { x: -176, y: 46, h: 48 }),
      button('btn_upLevel', '升级', { x: -176, y: -26, w: 260, h: 82, badge: true }),
      label('lbl_topLevel', '已达最高等级', { x: -176, active: false }),
      row(
        'n_shards',
        [
          image('img_suiPian', null, { w: 46, h: 46 }),
          row(
            'n_num',
            [label('lbl_shardCount', '', { style: 'light' }), label('lbl_shardCost', '', { style: 'light' })],
            {
              gap: 0,
            },
          ),
        ],
        { x: 176, y: 46, h: 48, background: 'dark', pad: 14 },
      ),
      button('btn_upStar', '升阶', { x: 176, y: -26, w: 260, h: 82, badge: true }),
      label('lbl_topStar', '已达最高星级', { x: 176, active: false }),
    ]),
    node('n_listHead', { top: ROW_TOP.head, w: 704, h: 62 }, [
      label('lbl_list', '人物列表', { style: 'heading', size: 28 }),
      button('btn_shouBag', '碎片背包', { size: 'small', x: -262, w: 176 }),
      button('btn_getRole', '获取角色', { size: 'small', x: 262, w: 176 }),
    ]),
    list('n_roleList', {
      w: 720,
      top: ROW_TOP.list,
      bottom: HUD.bottom,
      columns: 5,
      gap: 20,
      gapY: 16,
      content: 'n_roleListContent',
    }),
  ]);

  private readonly btn_upLevel = this.find('btn_upLevel');
  private readonly btn_upStar = this.find('btn_upStar');
  private readonly shine = new UpgradeShine(this, this.find('sp_shine', Skeleton));
  private readonly heads = new HeroList(this, this.find('n_roleList', ScrollView), {
    fillCell: (cell) => this.fillCell(cell),
    onTap: ({ curRoleUId }) => this.chooseCurRole_cb(curRoleUId),
  });

  /**
   * Uid 0 is the player's own hero, so the screen opens with him.
   */
  private curRoleUId = 0;
  /** Whether the hero has reached the level cap. If so, the next upgrade is a breakthrough, which raises the cap. */
  private isBreakthrough = false;
  /** Quality and stars of the current hero in one number, to detect when either has risen. */
  private rank = 0;

  override onLoad(): void {
    this.on('onClearUiWindow', this.onClearUiWindow);
    this.on('onUpdateRoleUpStar', this.onUpdateRoleUpStar);
    this.on('onUpdateRoleSuiPian', this.onUpdateRoleSuiPian);
    // A purchase may include items for upgrades.
    this.on('onPurchasesChange', this.showRole);
    this.bindBtn(this.btn_upLevel, this.btn_upLevel_cb);
    // The price is looked up when the tip is needed, not when it is bound, because it changes with
    // the hero and his level. The second cell is hidden while the price has a single item, so
    // `price[i]` exists for a visible cell.
    [0, 1].forEach((i) => bindItemTip(this, this.find(`n_cost${i}`), () => this.price[i][0]));
    this.bindBtn(this.btn_upStar, () => this.gd.open('layer_roleUpStar', this.curRoleUId));
    this.bindBtn(this.find('btn_openRoleSkin'), () => this.gd.open('layer_roleSkinChoose', this.curRoleUId));
    this.bindBtn(this.find('btn_openPetInfo'), () => this.gd.open('layer_petChoose'));
    this.bindBtn(this.find('btn_shouBag'), () => this.gd.open('layer_suiPianBag'));
    this.bindBtn(this.find('btn_getRole'), () => this.gd.open('layer_roleGacha'));
  }

  override start(): void {
    this.sort();
    this.showRole();
  }

  private onClearUiWindow(): void {
    if (this.gd.mgr_game.curUiWindow !== uiWindowType.role) this.closeSelf();
  }

  // List

  private sort(): void {
    // The uids are fetched anew each time, so heroes gained since the last call are included.
    const { gameTool } = this.gd;
    this.heads.show(gameTool.getHeroUids(), (uid) => gameTool.getHeroSortKey(uid));
  }

  private fillCell(cell: pre_roleHead): void {
    cell.isCurRoleCanUpLevel();
    cell.isCurRoleCanUpStar();
    cell.initOnUpdateUpLevelRoleCost();
    // Refilling a cell must also restore its selection mark, as the list may refill any cell, not
    // just the selected one.
    cell.setSelected(cell.curRoleUId === this.curRoleUId);
  }

  private chooseCurRole_cb(uid: number): void {
    if (uid === this.curRoleUId) return;
    // The old mark has to be removed before `curRoleUId` changes. A hero may have no cell at the
    // moment, hence the optional calls.
    this.heads.cell(this.curRoleUId)?.setSelected(false);
    this.heads.cell(uid)?.setSelected(true);
    this.curRoleUId = uid;
    this.showRole();
  }

  /** Called when another screen may have changed the hero. A new star gets the same effects as a breakthrough. */
  private onUpdateRoleUpStar(): void {
    // Keep the old rank, because `refresh` overwrites it through `showRole`. Going from quality 2
    // with 3 stars to 4 stars raises it from 203 to 204, and reaching quality 3 with 1 star gives
    // 301. A new skin leaves the rank alone, so it only causes a redraw.
    const { rank } = this;
    this.refresh();
    if (this.rank <= rank) return;
    this.shine.play();
    this.celebrate(true);
  }

  private refresh(): void {
    // Only this hero has changed, so one cell is refilled. The list is sorted again because his
    // sort key may depend on what changed.
    this.heads.refillCell(this.curRoleUId);
    this.sort();
    this.showRole();
  }

  /** Called when the player receives shards or new heroes. */
  private onUpdateRoleSuiPian(): void {
    // Shards can belong to any hero, so all cells are refilled. For the selected hero only the
    // shard row is redrawn.
    this.heads.refillAll();
    this.sort();
    this.showShards();
  }

  // Selected hero

  private showRole(): void {
    const { gd, curRoleUId } = this;
    const { gameTool } = gd;
    const hero = gd.heroOf(curRoleUId);
    const { id, level, curQuality, star, curUseSkin, breakNum } = hero;
    const stats = gameTool.getHeroStats(hero);
    const cap = gameTool.getLevelCap(hero);
    this.rank = curQuality * 100 + star;
    this.find('lbl_name', Label).text = stats.name;
    gameTool.getRoleQuaBgImg(curQuality, this.find('img_quaBg', Sprite));
    gameTool.getRoleQuaIconImg(curQuality, this.find('img_quaIcon', Sprite));
    this.find('sp_role', HeroFigure).showHero(curRoleUId);

    // One set of skills serves both the current and the next values, since a level-up changes
    // neither the quality nor the breakthroughs that the skills depend on.
    const skills = skillInfosOf(gd, stats.skillList, curQuality, breakNum);
    showSkills(this, skills);
    // Returns the values in the order of `VALUES`: level, melee, ranged, defence, health, work.
    // Work is rounded up, so 12.2 becomes 13.
    const valuesOf = (at: typeof stats, level: number): number[] => [
      level,
      ...statsWithSkills(gd, curRoleUId, at, skills),
      Math.ceil(at.work),
    ];
    valuesOf(stats, level).forEach(
      (value, i) => (this.find(`lbl_cur${i}`, Label).text = `: ${getPreciseNumString(value)}`),
    );
    // With a cap of 20, a hero at level 19 sees the values of level 20. At level 20 `next` is
    // false and the right column is emptied.
    const canLevelUp = level < cap;
    const next = canLevelUp && gameTool.getRoleInfoByLevelAndStar(id, level + 1, curQuality, star, curUseSkin);
    const after = next ? valuesOf(next, level + 1) : [];
    VALUES.forEach(
      (_, i) => (this.find(`lbl_next${i}`, Label).text = next ? `>>  ${getPreciseNumString(after[i])}` : ''),
    );

    // Must be set before `showLevelUp`, which reads it both directly and through `price`.
    this.isBreakthrough = !canLevelUp;
    // At the cap, an upgrade is possible as long as a breakthrough cost is left. With 4 entries, a
    // hero with 3 breakthroughs has one to go, and a hero with 4 is at the maximum.
    this.showLevelUp(canLevelUp || breakNum < defines.roleBreakCost.length);
    this.showShards();
  }

  /**
   * A list of pairs of item type and amount, computed on each access. It relies on
   * `isBreakthrough`, so it is right only after `showRole` has run for the current hero.
   */
  private get price() {
    const { gameTool } = this.gd;
    const hero = this.gd.heroOf(this.curRoleUId);
    return this.isBreakthrough ? gameTool.getBreakthroughPrice(hero) : gameTool.getLevelPrice(hero.level);
  }

  private showLevelUp(isPossible: boolean): void {
    const { btn_upLevel, curRoleUId, gd } = this;
    btn_upLevel.active = this.find('n_costList').active = isPossible;
    this.find('lbl_topLevel').active = !isPossible;
    this.find('n_tpTip').active = isPossible && this.isBreakthrough;
    // Stop before asking for the price: at the maximum there is no further breakthrough that could
    // have one.
    if (!isPossible) return;
    setButtonText(btn_upLevel, this.isBreakthrough ? '突破' : '升级');
    showButtonBadge(btn_upLevel, gd.gameTool.isCanUpLevelByRoleId(curRoleUId), 'minor');
    const { price } = this;
    setAvailableLook(btn_upLevel, gd.gameTool.canAfford(price));
    // The row has two cells. A price with one item hides the second, which must be left before
    // `price[1]` is read.
    [0, 1].forEach((i) => {
      const cell: Node = this.find(`n_cost${i}`);
      cell.active = i < price.length;
      if (!cell.active) return;
      const [type, amount] = price[i];
      cell.getComponent(pre_itemCost)!.show(gd.getTopValueNumByType(type), amount);
      gd.gameTool.getImgByMaterial(type, cell.findDeep('img_item')!.getComponent(Sprite)!);
    });
  }

  private showShards(): void {
    const { gd, btn_upStar, curRoleUId } = this;
    const hero = gd.heroOf(curRoleUId);
    const { id, curQuality, star } = hero;
    const isTop = gd.gameTool.hasAllStars(hero);
    btn_upStar.active = this.find('n_shards').active = !isTop;
    this.find('lbl_topStar').active = isTop;
    // With all stars there is no next cost to look up.
    if (isTop) return;
    // Stars count from 1 and the costs from 0, so a hero with 1 star pays `cost[0]` for the next.
    const cost = gd.mgr_table.getT_roleQualityConfig()[curQuality].cost[star - 1];
    // A hero without shards may have no entry in the bag, which counts as 0.
    const owned = gd.netData.roleSuiPianBag[id] ?? 0;
    const count = this.find('lbl_shardCount', Label);
    // The count is cut off at 99 to keep it short, but the colour and the button use the real
    // number. With 100 shards and a cost of 120, the label reads 99+ in the unaffordable colour.
    count.text = owned > 99 ? '99+' : owned;
    count.node.color = owned < cost ? COLOR.unaffordable : COLOR.light;
    this.find('lbl_shardCost', Label).text = `/${cost}`;
    gd.gameTool.getRoleSuiPianImg(id, this.find('img_suiPian', Sprite));
    setAvailableLook(btn_upStar, owned >= cost);
    showButtonBadge(btn_upStar, gd.gameTool.isCanUpStarByRoleId(curRoleUId), 'minor');
  }

  // Upgrades

  private btn_upLevel_cb(): void {
    // `levelUpHero` covers both cases and reports which one took place. If it fails, the reason is
    // shown and the screen stays as it was.
    const result = levelUpHero(this.gd, this.curRoleUId);
    if (!result.ok) {
      showFailure(this, result);
      return;
    }
    if (result.isBreakthrough) this.showTip(tipStr.breakSuccess);
    // Redraw before the effects, so that the pulsing labels already carry the new numbers. This
    // also sets `isBreakthrough` for the next upgrade, which is why the code below uses the flag
    // in `result`.
    this.refresh();
    this.shine.play();
    this.celebrate(result.isBreakthrough);
    this.emit('onUpdateUpLevelRoleCost');
  }
  /**
   * Makes the hero pulse, followed by the values one after another. Breakthroughs and new stars also get a beam of
   * light.
   */
  private celebrate(isRare: boolean): void {
    const { gd, curRoleUId } = this;
    // The quality is read after the redraw, so a hero who has just risen gets the beam in his new
    // colour.
    if (isRare) this.find('n_light', Beam).shine(heroQualityColor(gd.heroOf(curRoleUId).curQuality));
    popScale(this.find('sp_role'), 1.08, FIGURE_SCALE);
    // Each row starts 0.035 after the one above it, from 0 for the level to 0.175 for work.
    VALUES.forEach((_, i) => popScale(this.find(`lbl_cur${i}`), 1.3, 1, i * 0.035));
  }
}

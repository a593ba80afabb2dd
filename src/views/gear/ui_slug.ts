/*
 * Builds the chip screen: two slots for the current hero, a card of stats and skills for each, and
 * a list of chips that no hero has equipped. The hero comes from `mgr_game.curEquipRole`, which
 * the gear screen uses too. A slot gives a key, the key an entry in `netData.slugsBag`, and its
 * type the details that fill the card. Changes arrive as `onResetRoleSlugInfo`, whose argument
 * decides whether the list, the hero or both are redrawn.
 */
import { unequipChips } from '../../center/actions/gear';
import { enums, type EnumValue } from '../../configs';
import { Label, Layout, ScrollView, type Node, type NodeSpec, component } from '../../engine';
import { button, card, COLOR, HEADER, image, label, list, node, emptyState, screen, setButtonTone } from '../../ui';
import { bindBadge } from '../host/badge';
import { BaseView } from '../host/baseView';
import { detailsOf } from './details/pieceDetails';
import { HeroSwitcher, heroSwitcher } from './shared/heroSwitcher';
import { pieceCell, PieceCellView } from './shared/pieceCell';
import { PieceList } from './shared/pieceList';
import { showSkill, skillMark } from './shared/skillLine';
import { statCell, statLabelName, STATS, statText } from './shared/stats';

const { equipBtnType, equipType, showEquipRoleType: scope } = enums;
const { slug } = equipType;

const STAGE_HEIGHT = 236;
const INFO = { w: 346, h: 318 };
const ROW_TOP = {
  info: HEADER + STAGE_HEIGHT + 14,
  buttons: HEADER + STAGE_HEIGHT + INFO.h + 26,
  list: HEADER + STAGE_HEIGHT + INFO.h + 100,
};
/**
 * Slots count from 1, while `cellViews` is indexed from 0, hence the `slot - 1` in `showSlugInfo`.
 */
const SLOTS = [1, 2] as const;
const SKILLS = [0, 1, 2, 3];
/** Number of stats per row. The positions of the skills depend on whether the stats fill one row or two. */
const STATS_PER_ROW = 2;
/**
 * `first` is the height of the first skill and `step` the distance to the next. Below one row of
 * stats, the four skills are at 38, -16, -70 and -124. Below two rows they start lower and stand
 * closer together, at 10, -36, -82 and -128.
 */
const SKILLS_BELOW_ONE_ROW = { first: 38, step: 54 };
const SKILLS_BELOW_TWO_ROWS = { first: 10, step: 46 };

/** A card with the stats and skills of an equipped chip. */
const chipCard = (slot: number): NodeSpec =>
  card(`n_info${slot}`, { ...INFO, x: slot === 1 ? -178 : 178 }, [
    node('n_none', {}, [
      image('img', 'plus', { w: 76, h: 76, y: 26, color: 0xd9c6a3 }),
      label('lbl_none', '未装备芯片', { y: -50, size: 24, color: COLOR.soft }),
    ]),
    node('n_chip', { w: INFO.w, h: INFO.h }, [
      label('lbl_chip', '', { style: 'heading', size: 26, y: 132, w: INFO.w - 24 }),
      node(
        'effectList',
        { w: INFO.w - 12, y: 112, anchorY: 1 },
        STATS.map((stat) => statCell(stat, { w: 164 })),
        [component(Layout, { type: 'grid', spacingX: 2 })],
      ),
      ...SKILLS.flatMap((i) => [
        skillMark(`img_skill${i}`, { x: 20 - INFO.w / 2 }),
        label(`lbl_skill${i}`, '', {
          size: 22,
          lineHeight: 24,
          x: 36 - INFO.w / 2,
          align: 'left',
          w: INFO.w - 46,
          h: 48,
        }),
      ]),
    ]),
  ]);

/** Shows a hero's two chips, and all chips that no hero has equipped. */
export class ui_slug extends BaseView {
  static readonly prefab = screen({ name: 'ui_slug', title: '芯片' }, [
    node('n_hero', { top: HEADER + 6, w: 704, h: STAGE_HEIGHT }, [
      ...heroSwitcher({
        arrowDistance: 620,
        y: -36,
        heroY: -112,
        scale: 0.82,
        bannerY: 88,
        changeButton: { x: 310, y: 72 },
      }),
      ...SLOTS.map((slot) =>
        pieceCell(`btn_slug${slot}`, {
          x: slot === 1 ? -164 : 164,
          y: -36,
          children: [image('img_jiahao', 'plus', { w: 44, h: 44, opacity: 150 })],
        }),
      ),
    ]),
    node('n_slugInfoList', { top: ROW_TOP.info, w: 704, h: INFO.h }, SLOTS.map(chipCard)),
    node('n_buttons', { top: ROW_TOP.buttons, w: 704, h: 64 }, [
      button('btn_compose', '合成', { size: 'small', w: 226, x: -236, badge: true }),
      button('btn_handBook', '图鉴', { size: 'small', w: 226 }),
      button('btn_allRemove', '一键卸下', { size: 'small', w: 226, x: 236 }),
    ]),
    list('n_equipList', { w: 720, top: ROW_TOP.list, bottom: 0, columns: 5, gap: 16, content: 'n_eListContent' }),
    emptyState('n_empty', '', { top: ROW_TOP.list + 40, active: false }),
  ]);

  private readonly heroSwitcher = new HeroSwitcher(this, enums.heroPick.chips, () => this.showHero());
  private readonly cellViews = SLOTS.map((slot) => new PieceCellView(this.gd, this.find(`btn_slug${slot}`)));
  private readonly bag = new PieceList(this.gd, this.find('n_equipList', ScrollView), equipBtnType.showRoleEquip);

  override onLoad(): void {
    this.on('onResetRoleSlugInfo', this.onResetRoleSlugInfo);
    for (const slot of SLOTS) this.bindBtn(this.find(`btn_slug${slot}`), () => this.btn_slug_cb(slot));
    this.bindBtn(this.find('btn_compose'), this.btn_compose_cb);
    this.bindBtn(this.find('btn_handBook'), this.btn_handBook_cb);
    this.bindBtn(this.find('btn_allRemove'), this.btn_allRemove_cb);
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
  }

  override start(): void {
    this.gd.gameTool.updateEquipSlugTypeNum();
    bindBadge(this, this.find('btn_compose'), 'chipMerge');
    this.showHero();
    this.showBag();
  }

  /**
   * The gear screen sets the current hero to -1 when it closes. This turns -1 into 0, so that no
   * negative number reaches the lookups.
   */
  private get role(): number {
    return Math.max(this.gd.mgr_game.curEquipRole, 0);
  }
  private chipIn(slot: 1 | 2): number {
    return this.gd.getRoleSlugId(slot, this.role);
  }

  /**
   * The text for an empty list depends on whether the player owns any chips. `slugsBag` also holds
   * equipped ones, so a player whose only two chips are equipped reads that none are left over,
   * while a player without chips is told where to get some.
   */
  private showBag(): void {
    const chips = this.gd.gameTool.getUnwornPieces(slug);
    this.bag.show(chips);
    this.find('n_empty').active = !chips.length;
    this.find('n_empty').findDeep('lbl')!.getComponent(Label)!.text = Object.keys(this.gd.netData.slugsBag).length
      ? '没有多余的芯片'
      : '还没有芯片，去打无尽防守吧';
  }

  /**
   * Unlike on the gear screen, the list needs no refill here, because this screen adds no details
   * to its cells that depend on the hero.
   */
  private showHero(): void {
    this.heroSwitcher.show(this.role);
    for (const slot of SLOTS) this.showSlugInfo(slot);
    setButtonTone(this.find('btn_allRemove'), SLOTS.some((slot) => this.chipIn(slot)) ? 'cream' : 'grey');
  }

  private showSlugInfo(slot: 1 | 2): void {
    const { gd } = this;
    const key = this.chipIn(slot);
    // An empty slot and a key that isn't in the bag both give `undefined` and look the same: a
    // cleared cell with a plus sign, and the card's `n_none` block.
    const type = gd.netData.slugsBag[key]?.type;
    const cellView = this.cellViews[slot - 1];
    if (type) cellView.show(slug, type);
    else cellView.clear();
    cellView.cell.findDeep('img_jiahao')!.active = !type;

    // Both cards contain nodes with the same names, so parts must be looked up inside this slot's
    // card.
    const block = this.find(`n_info${slot}`);
    const part = (name: string): Node => block.findDeep(name)!;
    const details = type ? detailsOf(gd, slug, key, type, false) : null;
    part('n_none').active = !details;
    part('n_chip').active = !!details;
    if (!details) return;
    part('lbl_chip').getComponent(Label)!.text = details.name;
    for (const { key: stat } of STATS) {
      const value = details.stats[stat];
      part(`n_${stat}`).active = value !== undefined;
      if (value !== undefined) part(statLabelName(stat)).getComponent(Label)!.text = `:${statText(stat, value)}`;
    }
    const { first, step } =
      Object.keys(details.stats).length > STATS_PER_ROW ? SKILLS_BELOW_TWO_ROWS : SKILLS_BELOW_ONE_ROW;
    // A chip with two skills hides the last two pairs of nodes. This matters because the card may
    // have shown a chip with more skills before.
    for (const i of SKILLS) {
      const [mark, line] = [part(`img_skill${i}`), part(`lbl_skill${i}`)];
      const skill = details.skills[i];
      mark.active = line.active = !!skill;
      mark.y = line.y = first - i * step;
      if (skill) showSkill(mark, line, skill);
    }
  }

  private onResetRoleSlugInfo(changedPart: EnumValue<'showEquipRoleType'>): void {
    if (changedPart !== scope.role) this.showBag();
    if (changedPart !== scope.equip) this.showHero();
  }

  private btn_slug_cb(slot: 1 | 2): void {
    const key = this.chipIn(slot);
    if (key) this.gd.open('layer_equipDetails', slug, key);
  }

  private btn_compose_cb(): void {
    this.gd.open('layer_compose', enums.mergeTab.chips);
  }

  private btn_handBook_cb(): void {
    this.gd.open('layer_atlas', 'chips');
  }

  /**
   * Sends the event instead of redrawing directly, because the gear screen listens to it too and
   * has to update the hero's stats. If the action fails, nothing is redrawn.
   */
  private btn_allRemove_cb(): void {
    if (unequipChips(this.gd, this.role).ok) this.emit('onResetRoleSlugInfo', scope.all);
  }

  /** Closes this screen and shows the gear screen below again. */
  private btn_close_cb(): void {
    // The cells are released before closing, since all screens share the pools. `scope.role` makes
    // the gear screen visible and redraws its hero but not its list, as only chips are handled
    // here.
    this.bag.clear();
    this.emit('onResetRoleEquipInfo', scope.role);
    this.closeSelf();
  }
}

/*
 * Compares a hero as it is now with the same hero one star further, and lets the player pay shards
 * for that star. `show` must store the hero's uid before `start` runs, because `refresh` looks the
 * hero up by it. Each successful raise either redraws the comparison from the changed record and
 * plays effects, or closes the pop-up once the hero has all stars. Listeners hear of the change
 * only on closing, through one event, however many stars were gained.
 */
import { raiseHeroStar } from '../../center/actions/heroes';
import { enums } from '../../configs';
import { component, Label, Skeleton, type NodeSpec } from '../../engine';
import { getPreciseNumString } from '../../libs/tool/values';
import { button, COLOR, image, label, node, popup, setAvailableLook, well, type StatIcon } from '../../ui';
import { BaseView } from '../host/baseView';
import { popScale } from '../rewards/popScale';
import { itemCost, pre_itemCost } from '../rewards/pre_itemCost';
import { UpgradeShine } from '../rewards/upgradeShine';
import { showFailure } from '../shop/showFailure';
import type { pre_roleHead } from './cells/pre_roleHead';
import { skillInfosOf, statsWithSkills } from './role/skills';

const { audioType } = enums;

/**
 * Horizontal positions of the two portraits. Index 0 is the hero now and index 1 the hero after
 * the raise; the shines, star labels and heads use the same indices.
 */
const HEADS = [-125, 127];
const HEAD_Y = 231;

/**
 * The position in this list becomes the number in `n_value`, `lbl_cur` and `lbl_next`, so
 * `refresh` and `celebrate` must go through it in the same order as the prefab. Each stat must
 * also be a key of the objects that `refresh` builds.
 */
const VALUES: readonly (readonly [
  stat: 'atk1' | 'atk2' | 'hp' | 'def' | 'work',
  title: string,
  icon: StatIcon | 'tools',
])[] = [
  ['atk1', '近战攻击', 'stat_melee'],
  ['atk2', '远程攻击', 'stat_gun'],
  ['hp', '生命', 'stat_hp'],
  ['def', '防御', 'stat_def'],
  ['work', '工作', 'tools'],
];
/**
 * Rows are 48 apart, and 96 is two steps above the middle: the five rows lie at 96, 48, 0, -48 and
 * -96, which centres them in the well.
 */
const valueRow = ([, title, icon]: (typeof VALUES)[number], i: number): NodeSpec =>
  node(`n_value${i}`, { y: 96 - i * 48 }, [
    image('img_symbol', icon, { x: -240, w: 36, h: 36 }),
    label('lbl_title', title, { x: -208, align: 'left' }),
    label(`lbl_cur${i}`, '', { x: -56, align: 'left', color: COLOR.strong, w: 150 }),
    label(`lbl_next${i}`, '', { x: 106, align: 'left', color: COLOR.good, w: 150 }),
  ]);

/**
 * Adds a star to a hero in exchange for the hero's shards. Below the highest quality, the sixth star raises the quality
 * instead.
 */
export class layer_roleUpStar extends BaseView {
  static readonly prefab = popup({ name: 'layer_roleUpStar', w: 640, h: 840, title: '人物升阶' }, [
    image('img_arrow', 'arrow', { y: HEAD_Y, color: COLOR.good, w: 52, h: 52 }),
    ...HEADS.flatMap((x, i) => [
      node(`n_head${i}`, { x, y: HEAD_Y }),
      node(`sp_shine${i}`, { x, y: HEAD_Y, zIndex: 10, active: false }, [], [component(Skeleton)]),
      label(`lbl_star${i}`, '', { style: 'heading', x, y: 148 }),
    ]),
    well('n_values', { w: 560, h: 262, y: -26 }, VALUES.map(valueRow)),
    label('lbl_hint', '升阶提升角色升级成长！', { y: -186, color: COLOR.soft }),
    itemCost('n_cost', { y: -240 }),
    button('btn_upStar', '升阶', { y: -330, size: 'large' }),
  ]);

  private readonly shines = HEADS.map((_, i) => new UpgradeShine(this, this.find(`sp_shine${i}`, Skeleton)));
  /**
   * The holders in the prefab are empty, so each portrait is created here and attached once. Later
   * refreshes call `show` on the same two instances.
   */
  private readonly heads = HEADS.map((_, i) => {
    const head = this.gd.gameTool.getRoleHeadNode();
    this.find(`n_head${i}`).addChild(head);
    return head.getComponent<pre_roleHead>('pre_roleHead')!;
  });

  private curRoleUId = 0;
  /**
   * Stays true after the first successful raise, even if a later one fails, so that closing still
   * reports the change.
   */
  private isUpStar = false;

  override onLoad(): void {
    this.bindBtn(this.find('btn_upStar'), this.btn_upStar_cb);
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
  }

  /**
   * Stores the uid without drawing anything.
   */
  show(uid: number): void {
    this.curRoleUId = uid;
  }

  override start(): void {
    this.refresh();
  }

  /**
   * Reads the hero again on each call, so it can run after a raise without being told what has
   * changed.
   */
  private refresh(): void {
    const { gd, curRoleUId, heads } = this;
    const { gameTool } = gd;
    const hero = gd.heroOf(curRoleUId);
    const { curQuality, star } = hero;
    const next = gameTool.withNextStar(hero);
    heads[0].show(curRoleUId);
    // The second portrait shows the hero with one more star.
    heads[1].show(curRoleUId, true);
    [star, next.star].forEach((count, i) => (this.find(`lbl_star${i}`, Label).text = `${count}星`));
    // Both heroes go through the same calculation, each with its own quality and `breakNum`, so
    // the difference between the columns comes from the raise alone. `statsWithSkills` returns def
    // before hp, unlike the rows; the named keys keep the two orders apart. Work is taken from the
    // plain stats and rounded up, so 12.1 becomes 13.
    const [now, then] = [hero, next].map((one) => {
      const stats = gameTool.getHeroStats(one);
      const skills = skillInfosOf(gd, stats.skillList, one.curQuality, one.breakNum);
      const [atk1, atk2, def, hp] = statsWithSkills(gd, curRoleUId, stats, skills);
      return { atk1, atk2, def, hp, work: Math.ceil(stats.work) };
    });
    VALUES.forEach(([stat], i) => {
      this.find(`lbl_cur${i}`, Label).text = `: ${getPreciseNumString(now[stat])}`;
      this.find(`lbl_next${i}`, Label).text = `>>${getPreciseNumString(then[stat])}`;
    });
    // Prices are listed by the current quality, starting with the first star: a hero with 3 stars
    // pays `cost[2]`.
    const price = gd.mgr_table.getT_roleQualityConfig()[curQuality].cost[star - 1];
    const cost = this.find('n_cost', pre_itemCost);
    // Shows the amounts at once, without waiting for the shard's picture. The callback below
    // repeats the call with the icon, unless the pop-up has gone by then.
    cost.show(this.shards, price);
    setAvailableLook(this.find('btn_upStar'), this.shards >= price);
    gameTool.getRoleSuiPianImg_cb(hero.id, (icon) => this.valid && cost.show(this.shards, price, icon));
  }

  /**
   * Shards are counted per hero id, not per uid. A hero without an entry has 0.
   */
  private get shards(): number {
    return this.gd.netData.roleSuiPianBag[this.gd.heroOf(this.curRoleUId).id] ?? 0;
  }

  /**
   * Doesn't compare shards and price itself: `raiseHeroStar` decides, and its refusal is shown to
   * the player.
   */
  private btn_upStar_cb(): void {
    const { gd, curRoleUId } = this;
    const result = raiseHeroStar(gd, curRoleUId);
    if (!result.ok) {
      showFailure(this, result);
      return;
    }
    this.isUpStar = true;
    // The hero is looked up again after the raise. With all stars reached there is nothing further
    // to compare, so the pop-up closes instead of refreshing.
    if (gd.gameTool.hasAllStars(gd.heroOf(curRoleUId))) this.btn_close_cb();
    else {
      // Comes before the effects, so that the new numbers are the ones that pulse.
      this.refresh();
      for (const shine of this.shines) shine.play();
      this.celebrate(result.hasQualityRisen);
    }
  }

  /** Makes the portraits, stars and values pulse. If the quality has risen, this also plays a sound. */
  private celebrate(hasQualityRisen: boolean): void {
    HEADS.forEach((_, i) => {
      popScale(this.find(`n_head${i}`), hasQualityRisen ? 1.35 : 1.14);
      popScale(this.find(`lbl_star${i}`), 1.3);
    });
    // The last argument grows by 0.035 per row, from 0 for the first to 0.14 for the fifth, which
    // staggers the values.
    VALUES.forEach((_, i) => popScale(this.find(`lbl_cur${i}`), 1.2, 1, i * 0.035));
    if (hasQualityRisen) this.gd.mgr_game.playAudio(audioType.jinbis);
  }

  /**
   * Serves both the close button and the automatic closing after the last star. Without a raise,
   * no event is sent.
   */
  private btn_close_cb(): void {
    const { gd, isUpStar } = this;
    this.closeSelf();
    if (isUpStar) gd.emit('onUpdateRoleUpStar');
  }
}

/*
 * Lets the player look through titles, portraits and frames, equip one, and claim the rewards of
 * titles. The three tabs share one code path: `kind` supplies the rows, the ownership, the drawing
 * and the equipping for the open tab. `openTab` rebuilds the list and selects its first cell, and
 * `choose` fills the panel for the selected item. `tab`, `cells` and `chosen` hold this state and
 * change together, so the tab has to be set before anything asks for `kind`.
 */
import { claimTitleReward } from '../../../center/actions/claims';
import { parseItem } from '../../../center/gameTool/rewards';
import { succeeded, type MaybeAnswer, type Notice } from '../../../center/hub/account';
import { component, instantiate, Label, Layout, Sprite, type Node, type NodeSpec } from '../../../engine';
import {
  button,
  card,
  COLOR,
  image,
  label,
  list,
  node,
  picturePath,
  selectTab,
  popup,
  redDot,
  roundButton,
  row,
  setAvailableLook,
  setButtonText,
  tabs,
  well,
} from '../../../ui';
import { BaseView } from '../../host/baseView';
import { showButtonBadge } from '../../hud/top/badges';
import { bonusText } from '../cards/cardBonus';
import { showFailure } from '../../shop/showFailure';
import { showPortrait, showTitle, PROFILE_ITEM_KINDS, type ProfileItemKind } from './profileItems';

/**
 * Position of the titles both in the tab bar and in `PROFILE_ITEM_KINDS`. The two orders must
 * match, because one index serves for both.
 */
const TITLES_TAB = 0;
/** State of a title whose reward can be claimed. */
const REWARD_OPEN = 1;
const MAINTENANCE = '公告系统维护中！\n程序猿正快马加鞭！';
/**
 * A title has space for three bonuses; entries of `addBuff` after the third aren't shown.
 */
const ROWS = [0, 1, 2];

/**
 * Creates a new node for each use: the player's own title, the selected one and the cell template.
 * The picture is replaced when a title is shown.
 */
const title = (): NodeSpec => image('img_title', 'img/roleTitle/roleTitle_0');
const portrait = (name: string, layout: object = {}): NodeSpec =>
  node(name, { w: 140, h: 140, ...layout }, [image('img_head', null), image('img_frame', null)]);

/**
 * Templates for the list cells. `addCell` makes a copy for each item, so they are never added to
 * the screen themselves.
 */
const titleCell = card('n_cell', { w: 316, h: 84 }, [title(), redDot({ x: 146, y: 32 })]);
/**
 * Takes the pictures out of their holder, so that head and frame are direct children of the cell,
 * just as they are direct children of `n_selfHead` and `n_bigHead`.
 */
const portraitCell = card('n_cell', { w: 152, h: 152 }, [...portrait('n_head').children!]);

/** A row for one of the selected title's stat bonuses. */
const statRow = (i: number): NodeSpec =>
  row(
    `n_stat${i}`,
    [image('img_symbol', 'stat_melee', { w: 34, h: 34 }), label(`lbl_stat${i}`, '', { color: COLOR.good })],
    { align: 'left', h: 42 },
  );

/** Shows the player's name, title, portrait and frame, and lists of the titles, portraits and frames to choose from. */
export class layer_playerInfo extends BaseView {
  /**
   * Both lists lie in the same place and `openTab` shows one of them. The second names its content
   * `n_heads`, so that looking up `n_content` finds the titles only.
   */
  static readonly prefab = popup({ name: 'layer_playerInfo', w: 700, h: 1008, title: '个人中心' }, [
    well('n_self', { w: 664, h: 160, y: 313 }, [
      portrait('n_selfHead', { x: -248 }),
      label('lbl_playerName', '', { style: 'heading', x: -160, y: 36, align: 'left', w: 230 }),
      roundButton('btn_setName', 'pen', { w: 56, h: 56, x: 110, y: 36 }),
      node('n_selfTitle', { x: -44, y: -36 }, [title()]),
      roundButton('btn_notice', 'info', { x: 190, y: 12, children: [label('lbl', '公告', { y: -54, size: 22 })] }),
      roundButton('btn_setting', 'gear', { x: 280, y: 12, children: [label('lbl', '设置', { y: -54, size: 22 })] }),
    ]),
    tabs(
      'n_tabs',
      [
        ['btn_title', '称号'],
        ['btn_head', '头像'],
        ['btn_headFrame', '头像框'],
      ],
      { w: 664, y: 187 },
    ),
    well('n_choice', { w: 664, h: 250, y: 15 }, [
      node('n_bigTitle', { x: -190, y: 72 }, [title()]),
      portrait('n_bigHead', { x: -248, y: 46 }),
      label('lbl_condition', '', { x: -308, y: -66, align: 'left', w: 420, h: 40 }),
      label('lbl_progress', '', { style: 'note', x: -308, y: -100, align: 'left', w: 420 }),
      node('n_stats', { x: -24, y: 100, anchorX: 0, anchorY: 1 }, ROWS.map(statRow), [
        component(Layout, { type: 'column' }),
      ]),
      button('btn_equip', '装备', { x: 222, y: 62, w: 190 }),
      node('n_reward', { x: 222, y: -54 }, [
        row('n_gift', [image('img_gift', null, { w: 44, h: 44 }), label('lbl_gift', '', { color: COLOR.strong })], {
          y: 30,
        }),
        button('btn_getReward', '领取', { size: 'small', y: -30, badge: true }),
      ]),
    ]),
    list('n_titleList', { w: 664, h: 338, y: -296, columns: 2, cell: 316, gap: 12 }),
    list('n_headList', { w: 664, h: 338, y: -296, columns: 4, cell: 152, gap: 12, content: 'n_heads', active: false }),
  ]);

  private readonly tabList = this.find('n_tabs').children;
  /**
   * Cells of the open tab by item id. A map keeps the order of insertion, so its first key is the
   * item at the top of the list.
   */
  private readonly cells = new Map<number, Node>();
  /**
   * -1 matches no tab. Starting with 0 would make `openTab` return early for the titles and leave
   * the list empty.
   */
  private tab = -1;
  private chosen = 0;

  /**
   * Undefined until the first `openTab`.
   */
  private get kind(): ProfileItemKind {
    return PROFILE_ITEM_KINDS[this.tab];
  }

  override onLoad(): void {
    const { gd } = this;
    // Notices are hidden during App Store review.
    this.find('btn_notice').active = !gd.ad.disanfang.headInfo.iospb;
    // `openTab` ignores a tap on the tab that is already open.
    this.tabList.forEach((tab, i) => this.bindBtn(tab, () => this.openTab(i), undefined, { noScale: true }));
    this.bindBtn(this.find('btn_close'), this.closeSelf);
    this.bindWithCaption('btn_setting', () => this.gd.open('layer_setting'));
    this.bindWithCaption('btn_notice', this.btn_notice_cb);
    this.bindBtn(this.find('btn_setName'), this.btn_setName_cb);
    this.bindBtn(this.find('btn_equip'), this.btn_equip_cb);
    this.bindBtn(this.find('btn_getReward'), this.btn_getReward_cb);
  }

  /** Makes a button and the caption below it respond to taps. */
  private bindWithCaption(name: string, onTap: () => void): void {
    // The caption lies below the button, so it gets its own tap handler. It is looked up inside
    // its button because both captions are called `lbl`.
    const button = this.find(name);
    for (const target of [button, button.getChildByName('lbl')!]) this.bindBtn(target, onTap);
  }

  override start(): void {
    this.showSelf();
    this.openTab(TITLES_TAB);
  }

  /**
   * Draws the strip with the player's current choices. Also runs after equipping and after a
   * change of name, to show the new values.
   */
  private showSelf(): void {
    const { gd } = this;
    const { playerName, playerHeadId, playerHeadFrameId, curUseRoleTitle } = gd.netData;
    this.find('lbl_playerName', Label).text = playerName;
    showPortrait(gd, this.find('n_selfHead'), playerHeadId, playerHeadFrameId);
    showTitle(gd, this.find('n_selfTitle'), curUseRoleTitle);
  }

  // List of the open tab

  private openTab(tab: number): void {
    // Opening the same tab again would rebuild the list and lose the selection.
    if (tab === this.tab) return;
    this.tab = tab;
    selectTab(this.tabList, tab);
    const isTitle = tab === TITLES_TAB;
    const lists = [this.find('n_content'), this.find('n_heads')];
    this.find('n_titleList').active = this.find('n_bigTitle').active = isTitle;
    this.find('n_headList').active = this.find('n_bigHead').active = !isTitle;
    // Clears both lists, whichever was open before. The map is emptied along with them, so that
    // `choose` can't find a destroyed cell.
    for (const content of lists) content.destroyAllChildren();
    this.cells.clear();
    for (const id of this.sortedIds()) this.addCell(id, lists[isTitle ? 0 : 1]);
    // Selects the first item right away, so the panel doesn't keep showing the previous tab's
    // item. This requires at least one item in each tab.
    this.choose(this.cells.keys().next().value!);
  }

  /** Returns the ids of all items in the open tab: owned ones first, then by descending `sortNum`. */
  private sortedIds(): number[] {
    const { kind, gd } = this;
    const rows = kind.rows(gd);
    const ids = Object.keys(rows).map(Number);
    // An owned item with `sortNum` 5 ranks at 10005, ahead of one with 300 that isn't owned. This
    // holds as long as the values of `sortNum` differ by less than 10,000.
    const rank = new Map(ids.map((id) => [id, rows[id].sortNum + (kind.isOwned(gd, id) ? 10_000 : 0)]));
    return ids.sort((a, b) => rank.get(b)! - rank.get(a)!);
  }

  /**
   * Items that aren't owned are grey but can still be selected, so the player can read how to
   * unlock them.
   */
  private addCell(id: number, content: Node): void {
    const { kind, gd } = this;
    const cell = instantiate(this.tab === TITLES_TAB ? titleCell : portraitCell);
    kind.showOn(gd, cell, id);
    this.setNodeIsGray(cell, !kind.isOwned(gd, id));
    showButtonBadge(cell, this.isRewardWaiting(id));
    content.addChild(cell);
    this.cells.set(id, cell);
    this.bindBtn(cell, () => this.choose(id), undefined, { noScale: true });
  }

  // Selected item

  private choose(id: number): void {
    // The old cell loses its highlight before the new one gets it, so choosing the same item twice
    // leaves it highlighted. After a change of tab, `chosen` may be an id that has no cell here,
    // hence the check.
    const { cells, gd, kind } = this;
    const old = cells.get(this.chosen);
    if (old) old.color = COLOR.card;
    this.chosen = id;
    cells.get(id)!.color = COLOR.sunny;
    kind.showOn(gd, this.find(this.tab === TITLES_TAB ? 'n_bigTitle' : 'n_bigHead'), id);
    this.find('lbl_condition', Label).text = `解锁条件:${kind.rows(gd)[id].unlockIntro}`;
    // Items without a progress leave the label empty. A progress of [3, 10] is shown as (3/10).
    const progress = kind.progress(gd, id);
    this.find('lbl_progress', Label).text = progress ? `解锁进度:(${progress.join('/')})` : '';
    this.showStats();
    this.showReward();
    this.showEquip();
  }

  /**
   * Separate from `choose`, because equipping changes the button but not the selection.
   */
  private showEquip(): void {
    const { gd, kind, chosen } = this;
    const button = this.find('btn_equip');
    setButtonText(button, kind.equipped(gd) === chosen ? '已装备' : '装备');
    setAvailableLook(button, kind.isOwned(gd, chosen));
  }

  private showStats(): void {
    // Only titles have bonuses. On the other tabs this is null, which hides all three rows.
    const title = this.tab === TITLES_TAB ? this.gd.mgr_table.getT_roleTitleConfig()[this.chosen] : null;
    ROWS.forEach((i) => {
      const text = title?.addBuff[i];
      this.find(`n_stat${i}`).active = !!text;
      if (!text) return;
      // A bonus is written as stat and amount, such as `atk1_2.4`. Amounts are rounded up, here to
      // 3, except for `critDamage`, which keeps its fraction: 0.5 would otherwise become 1.
      const [stat, amount] = text.split('_');
      const { icon, text: value } = bonusText(stat, stat === 'critDamage' ? Number(amount) : Math.ceil(Number(amount)));
      // The icon is the first child in `statRow`. It is taken by position, since the icons of all
      // rows have the same name.
      this.find(`n_stat${i}`).children[0].getComponent(Sprite)!.picture = picturePath(icon);
      this.find(`lbl_stat${i}`, Label).text = `+${value}`;
    });
  }

  private btn_equip_cb(): void {
    const { gd, kind, chosen } = this;
    // The button can be tapped for an item that isn't owned too; `equip` then decides, and a
    // refusal is shown.
    const result = kind.equip(gd, chosen);
    if (!result.ok) {
      showFailure(this, result);
      return;
    }
    this.showSelf();
    this.showEquip();
  }

  // Title rewards

  private isRewardWaiting(id: number): boolean {
    // The tab is tested first, because ids of portraits and frames mustn't be looked up in the
    // title table.
    if (this.tab !== TITLES_TAB || !this.gd.mgr_table.getT_roleTitleConfig()[id].reward) return false;
    return this.gd.netData.roleTitleBag[id]?.unLockType === REWARD_OPEN;
  }

  private showReward(): void {
    const { gd, chosen } = this;
    const owned = gd.netData.roleTitleBag[chosen];
    const reward = this.tab === TITLES_TAB ? gd.mgr_table.getT_roleTitleConfig()[chosen].reward : undefined;
    // A title without a record still shows its reward, as a preview of what unlocking it brings.
    // Once the record has any state other than `REWARD_OPEN`, the panel disappears.
    const isUnclaimed = !!reward && (!owned || owned.unLockType === REWARD_OPEN);
    this.find('n_reward').active = isUnclaimed;
    if (!isUnclaimed) return;
    const { cId, cNum } = parseItem(reward);
    gd.gameTool.getImgByMaterial(cId, this.find('img_gift', Sprite));
    this.find('lbl_gift', Label).text = `x${cNum}`;
    // The badge marks only a reward that can be claimed now, not a preview.
    showButtonBadge(this.find('btn_getReward'), this.isRewardWaiting(chosen));
  }

  private btn_getReward_cb(): void {
    const { gd, chosen } = this;
    // Badge and panel are updated in the callback rather than after the call, because the result
    // only says whether the claim was accepted.
    const result = claimTitleReward(gd, chosen, () => {
      showButtonBadge(this.cells.get(chosen)!, false);
      this.showReward();
    });
    if (!result.ok) showFailure(this, result);
  }

  // Name and notices

  private btn_setName_cb(): void {
    // The player may have left this pop-up by the time the name is changed, so it is redrawn only
    // if it still exists.
    this.gd.open('layer_setName', () => this.valid && this.showSelf());
  }

  private btn_notice_cb(): void {
    const { gd } = this;
    const showNotice = (answer: MaybeAnswer<Notice>): void => {
      // The answer arrives later. If the pop-up has been closed in the meantime, no notice opens
      // over another screen.
      if (!this.valid) return;
      // A failed request shows the maintenance text; an answer without a notice id leads to the
      // short tip instead.
      if (!succeeded(answer)) gd.open('layer_updateNotice', MAINTENANCE);
      // The server sends "x" instead of line breaks.
      else if (answer.data?.id) gd.open('layer_updateNotice', answer.data.content.replaceAll('x', '\n'));
      else this.showTip('暂无公告');
    };
    gd.vornGetNewNotice_req(gd.withWaitTip(showNotice));
  }
}

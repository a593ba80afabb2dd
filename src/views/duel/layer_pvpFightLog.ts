/*
 * Shows a list of finished duels, each as a row with the player on the left and the opponent on
 * the right. The log arrives as the argument of show, already loaded by the caller, so this view
 * sends no request. Rows are created on demand by a virtual list from a common template and then
 * filled by node name.
 */
import type { FightLogEntry } from '../../center/hub/ladders';
import { instantiate, ScrollView, type Node, type NodeSpec } from '../../engine';
import { card, COLOR, image, label, list, virtualList, node, emptyState, popup, tag } from '../../ui';
import { showPortrait } from '../heroes/profile/profileItems';
import { BaseView } from '../host/baseView';
import { textIn } from './ranking';

/**
 * Serves as the size of the card and as the row size of the virtual list, which must match for the
 * rows to line up.
 */
const ROW = { w: 624, h: 124 };
/**
 * Maximum number of entries in the list. The note below the list says 20, because the project's own service
 * (services/ladder) stores no more than that.
 */
const MAX_ENTRIES = 21;

/**
 * Builds one half of a row; side 2 mirrors side 1. The portrait sits at x = -250 for side 1 and
 * 250 for side 2, and the texts are aligned towards the outer edge.
 */
const side = (i: 1 | 2): NodeSpec => {
  const x = i === 1 ? -1 : 1;
  const align = i === 1 ? 'left' : 'right';
  return node(`n_side${i}`, {}, [
    node('n_head', { x: x * 250, scale: 0.6 }, [image('img_head', null), image('img_frame', null)]),
    label('lbl_name', '', { x: x * 196, y: 20, w: 150, align }),
    label('lbl_rank', '', { style: 'note', x: x * 196, y: -20, w: 150, align }),
    tag('n_won', '胜', { x: x * 288, y: 40, color: 0xf0a51e }),
  ]);
};

/** Shows the player's latest duels, both as attacker and as defender. */
export class layer_pvpFightLog extends BaseView {
  static readonly prefab = popup({ name: 'layer_pvpFightLog', w: 680, title: '战报' }, [
    list('n_content', { w: ROW.w + 12, h: 800, y: -400, columns: 1, cell: ROW.w, gap: 10, pad: 6 }, []),
    label('lbl_note', '战报最多保存7天，最多保留最近的20条', { style: 'note' }),
  ]);

  override onLoad(): void {
    this.addCloseBtn(this.find('btn_close'));
  }

  show(log: readonly FightLogEntry[]): void {
    const rows = virtualList<FightLogEntry>(this.find('n_content', ScrollView), {
      ...ROW,
      create: (entry) => this.createRow(entry),
      release: (row) => row.destroy(),
    });
    // Cuts from the end, so the entries kept are the newest only if the log starts with the
    // newest.
    rows.show(log.slice(0, MAX_ENTRIES));
    if (!log.length) this.node.addChild(instantiate(emptyState('n_nothing', '还没有战斗记录')));
  }

  private createRow({
    userId,
    rank,
    target,
    targetRank,
    nickname,
    headIcon,
    avatarFrame,
    winner,
  }: FightLogEntry): Node {
    const { netData } = this.gd;
    // Entries are read from the player's point of view: userId stands for the left side, and a
    // winner equal to it colours the card and moves the badge there.
    const isWon = winner === userId;
    const row = instantiate(
      card('n_row', { ...ROW, color: isWon ? COLOR.fresh : COLOR.card }, [
        side(1),
        label('lbl_versus', 'VS', { style: 'heading', size: 28 }),
        side(2),
      ]),
    );
    // Both halves use the same node names, so each lookup starts from its own side node. A search
    // from the row could find the other half's label.
    const fill = (i: 1 | 2, name: string, rank: number, portrait: number, frame: number, hasWon: boolean): void => {
      const one = row.findDeep(`n_side${i}`)!;
      textIn(one, 'lbl_name').text = name;
      textIn(one, 'lbl_rank').text = `排名：${rank}`;
      showPortrait(this.gd, one.findDeep('n_head')!, portrait, frame);
      one.findDeep('n_won')!.active = hasWon;
    };
    // Name and portrait come from the current profile, not from the entry. After a change of name,
    // old duels show the new one; only the rank is the one logged.
    fill(1, netData.playerName, rank, netData.playerHeadId, netData.playerHeadFrameId, isWon);
    // A target of 0 means that the opponent was not a player, so the fixed name replaces the
    // nickname. Exactly one side gets the winner's badge.
    fill(2, target ? nickname : '幸存者', targetRank, Number(headIcon), Number(avatarFrame), !isWon);
    return row;
  }
}

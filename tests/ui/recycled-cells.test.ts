/*
 * Checks that list cells which are reused for other entries keep no traces of their previous
 * content. The save is filled with enough entries to make the lists scroll, and the visible cells
 * are turned into text. This text is compared after scrolling away and back, or after changes to
 * the data, with the same place in a list that was just reopened.
 */
import { beforeEach, expect, it } from 'vitest';
import { prepareSave } from '../../scripts/lib/shots/saves';
import { enums, type UiName } from '../../src/configs';
import { Label, ScrollView, Sprite, type Node } from '../../src/engine';
import { boot, type TestGame } from '../../headless/harness';

const MANY = 300;
let game: TestGame;

beforeEach(async () => {
  game = await boot({
    prepare(gd) {
      prepareSave.rich(gd);
      // Dropping falsy values removes keys that are 0 or not numeric, so only usable ids are
      // added.
      const weapons = Object.keys(gd.mgr_table.getT_weaponConfig()).map(Number).filter(Boolean);
      const chips = Object.keys(gd.mgr_table.getT_slugInfoConfig()).map(Number).filter(Boolean);
      for (let i = 0; i < MANY; i++) {
        // The factor 7 mixes the kinds, and the levels go from 1 to 9, so neighbouring entries
        // usually differ and a leftover is noticed.
        gd.addWeapon(weapons[(i * 7) % weapons.length], 1 + (i % 9));
        gd.addSlug(chips[(i * 5) % chips.length]);
        gd.addFriend(2 + (i % 19), 1 + (i % 40));
        gd.addCrystal(1 + (i % 6));
      }
    },
  });
});

/** Describes everything that is visible in a cell. */
function describeCell(node: Node): string {
  // A hidden node adds nothing, nor do its children, so old content that the player can't see
  // doesn't count as a difference.
  if (!node.active || !node.opacity) return '';
  const words = node.getComponent(Label);
  const picture = node.getComponent(Sprite);
  const own = [words?.text, picture?.picture, picture?.grey && 'grey', node.color, node.opacity].filter(Boolean);
  return [own.join(' '), ...node.children.map(describeCell)].filter(Boolean).join('|');
}

const listOf = (list: string): ScrollView => game.node(list).getComponent(ScrollView)!;

/** Describes the visible cells of a list, row by row. */
function visibleCells(list: string): string[] {
  const { content, view, offset } = listOf(list);
  // Children have negative y below the top of the content. A cell at y = -50 with height 100
  // covers 0 to 100: it is still visible at offset 99, but no longer at 100.
  const cells = content.children.filter(
    ({ y, height }) => -y + height / 2 > offset && -y - height / 2 < offset + view.height,
  );
  // The order of the children may change through reuse, so cells are sorted from top to bottom and
  // then from left to right. `filter` has made a copy, so the content itself isn't reordered.
  return cells.sort((a, b) => b.y - a.y || a.x - b.x).map(describeCell);
}

function scrollTo(list: string, offset: number): void {
  const scroll = listOf(list);
  // Halves the remaining distance each time, for example 1000, 1500, 1750 on the way to 2000. The
  // list thus passes through places in between, where cells are filled with other entries, instead
  // of jumping.
  for (let i = 0; i < 10; i++) {
    scroll.offset += (offset - scroll.offset) / 2;
    game.step();
  }
  scroll.offset = offset;
  game.step(0.3);
}

const open = async (name: UiName): Promise<void> => {
  await game.open(name);
  game.step(0.5);
};

it.each<[UiName, string]>([
  ['ui_equip', 'n_bag'],
  ['ui_slug', 'n_equipList'],
  ['ui_role', 'n_roleList'],
  ['ui_zombCard', 'n_scroll'],
  ['ui_crystal', 'n_cView'],
  ['ui_cardPassCheck', 'n_levels'],
])('the cells of %s look the same after being reused for other entries', async (name, list) => {
  await open(name);
  const before = visibleCells(list);
  const { maxOffset, offset } = listOf(list);
  // With a list that is too short to scroll, the comparisons below would prove nothing.
  expect([before.length > 2, maxOffset > 200]).toEqual([true, true]);
  scrollTo(list, maxOffset);
  const last = visibleCells(list);
  expect(last).not.toEqual(before);
  scrollTo(list, maxOffset / 2);
  scrollTo(list, offset);
  expect(visibleCells(list)).toEqual(before);
  scrollTo(list, maxOffset);
  expect(visibleCells(list)).toEqual(last);
  expect(game.errors).toEqual([]);
});

it('after filtering, levelling up and merging, the gear list looks the same as when it is reopened', async () => {
  const { gd } = game;
  const list = 'n_bag';
  /** Reopens the screen, and returns the visible cells at the given offset. */
  const reopened = async (offset: number, kind = ''): Promise<string[]> => {
    game.gd.emit('onShowUI', { name: 'ui_equip', isShow: false });
    game.step(0.1);
    await open('ui_equip');
    if (kind) pick(kind);
    scrollTo(list, offset);
    return visibleCells(list);
  };
  const pick = (kind: string): void => {
    game.tap('btn_equipList');
    game.tap(kind);
    game.step(0.3);
  };
  await open('ui_equip');
  // Filtering starts from a scrolled list, whose cells have already been in use.
  scrollTo(list, 2000);
  pick('btn_kind2');
  scrollTo(list, 1000);
  const guns = visibleCells(list);
  expect(guns.every((cell) => cell.includes('lrangWeapon'))).toBe(true);
  expect(await reopened(1000, 'btn_kind2')).toEqual(guns);

  const [piece] = gd.gameTool.getUnwornPieces(2);
  // The level is changed directly in the data, and the event below tells the open screen about it.
  gd.pieceOf(piece.kind, piece.key)!.level += 3;
  gd.emit('onResetRoleEquipInfo', enums.showEquipRoleType.all);
  game.step(0.3);
  expect(await reopened(1000, 'btn_kind2')).toEqual(visibleCells(list));

  scrollTo(list, 0);
  game.tap('btn_compose');
  await game.until(() => game.find('layer_compose'));
  game.step(0.3);
  const pieces = gd.gameTool.getUnwornPieces(0).length;
  scrollTo('layer_compose/n_list', 900);
  game.tap('layer_compose/btn_composeAuto');
  await game.until(() => game.find('layer_commonGet'));
  // Read after merging, because the shorter list may have moved. The reopened list has to be
  // scrolled to the same place.
  const { offset } = listOf('layer_compose/n_list');
  const merged = visibleCells('layer_compose/n_list');
  gd.emit('onShowUI', { name: 'layer_commonGet', isShow: false });
  game.tap('layer_compose/btn_close');
  game.step(0.3);
  expect(gd.gameTool.getUnwornPieces(0).length).toBeLessThan(pieces);
  const bag = visibleCells(list);
  // The filter from above still applies to the open list, so the reopened one needs it too.
  expect(await reopened(0, 'btn_kind2')).toEqual(bag);
  game.tap('btn_compose');
  await game.until(() => game.find('layer_compose'));
  scrollTo('layer_compose/n_list', offset);
  expect(visibleCells('layer_compose/n_list')).toEqual(merged);
  expect(game.errors).toEqual([]);
});

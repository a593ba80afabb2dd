/*
 * Checks what the player gets to see: which map objects are shown, in what order they are drawn,
 * and which pictures are requested. It also covers how map keys and the camp table are turned into
 * the manager's own data. Each case starts with a new hub, whose small tables hold two player
 * heads and three camp points of different types.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { GD } from '../../src/center/GD';
import { area } from '../../src/center/gameMgr/area';
import { enums } from '../../src/configs';
import { Node, Sprite } from '../../src/engine';
import { createHub } from './field';

let gd: GD;
beforeEach(() => {
  gd = createHub({
    gameCfg_playerHeadInfo: { 1: { imgId: 11 }, 2: { imgId: 12 } },
    gameCfg_campInfo: {
      1: { id: 1, type: 1, list: [2], pos: [5, 6] },
      2: { id: 2, type: 2, list: [1, 3], pos: [0, 0] },
      3: { id: 3, type: 3, list: [2], pos: [0, 0] },
    },
  });
});

describe('a map object', () => {
  // With the camera at x 1000, the view reaches from 640 to 1360. An object that only touches a
  // limit is still shown, so 640 passes and 639 doesn't.
  it('is hidden if it is completely outside the view', () => {
    const { mgr_game } = gd;
    mgr_game.setGameViewWindow(570, -570, 310);
    mgr_game.cameraPos = { x: 1000, y: 0 };
    mgr_game.upViewLimitPos();
    const piece = new Node();
    // All calls share one node, so the last check along x also proves that a hidden object becomes
    // visible again.
    const seen = (minX: number, maxX: number, minY = 0, maxY = 0): boolean => {
      mgr_game.setGameOpacity(area(minX, maxX, minY, maxY), piece);
      return piece.opacity > 0;
    };
    expect([seen(600, 640), seen(600, 639), seen(1361, 1400), seen(1360, 1400)]).toEqual([true, false, false, true]);
    expect([seen(1000, 1000, 600, 700), seen(1000, 1000, 601, 700), seen(1000, 1000, -700, -601)]).toEqual([
      true,
      false,
      false,
    ]);
  });

  it('is drawn in front of objects farther up, even in rooms, and keeps its draw order while it is hidden', () => {
    const { mgr_game } = gd;
    const depth = (node: Node): number => {
      mgr_game.setGameIndexInMainLand(node);
      return node.zIndex;
    };
    // The draw order is 10,000 minus y, but never below 0: a y of 20,000 would give -10,000. The
    // initial 1 makes sure that the 0 was really written.
    const [low, high, away] = [-200, 300, 20_000].map((y) => {
      const node = new Node();
      node.y = y;
      node.zIndex = 1;
      return node;
    });
    expect([depth(low), depth(high), depth(away)]).toEqual([10_200, 9_700, 0]);
    // At y 0 a visible node would get 10,000. The old 10,200 shows that hidden nodes are left
    // alone.
    low.opacity = 0;
    low.y = 0;
    expect(depth(low)).toBe(10_200);

    // The height counts in the world and relative to the camera. The node inherits 10,000 from the
    // room, which is 50 below the camera, so the result is 10,000 + 50. Without the camera it
    // would be 0.
    const [room, layer, inside] = [new Node(), new Node(), new Node()];
    room.y = 10_000;
    room.addChild(layer);
    layer.addChild(inside);
    mgr_game.cameraPos = { x: 0, y: 10_050 };
    expect(depth(inside)).toBe(10_050);
  });
});

// A key that matches no known kind counts as camp.
it('the key of a map determines its type', () => {
  const { mgr_game } = gd;
  const kinds = ['map_1', 'room_b5', 'camp_1', 'elsewhere'].map((key) => {
    mgr_game.setPlayerInMapType(key);
    return mgr_game.curMapType;
  });
  const { outMap, room, camp } = enums.mapType;
  expect(kinds).toEqual([outMap, room, camp, camp]);
});

// Type 1 marks the points of arrival and type 3 those of departure, while campPos holds all of
// them. The number id becomes a string, and list and pos become neighbor, x and y.
it('people enter and leave the camp at different points', () => {
  const { mgr_game } = gd;
  mgr_game.initCampPos();
  expect(mgr_game.campBirthPos).toEqual({ 1: { id: '1', neighbor: [2], x: 5, y: 6 } });
  expect([Object.keys(mgr_game.campPos), Object.keys(mgr_game.campOutPos)]).toEqual([['1', '2', '3'], ['3']]);
});

it('pictures are requested by type and id', () => {
  const { gameTool, mgr_res } = gd;
  const asked: string[] = [];
  // Replaces the loading, so that requests are only written down, as source, folder and name.
  vi.spyOn(mgr_res, 'getImg').mockImplementation((name, _sprite, folder = '', source = 1) => {
    asked.push(`${source} ${folder}${name}`);
  });
  const sprite = new Node().addComponent(Sprite);
  gameTool.getImgByCol(3, true, sprite);
  gameTool.getImgByCol(3, false, sprite);
  gameTool.getFrameImg_ui(4, sprite);
  gameTool.getFrameImg_ui(4, sprite, 2);
  // Frame 0 requests nothing, which is why nine calls leave only eight entries.
  gameTool.getRefineFrameImg(0, sprite);
  gameTool.getPlayerHeadImg(2, sprite);
  // An unknown head falls back to the picture of entry 1.
  gameTool.getPlayerHeadImg(99, sprite);
  gameTool.getRoleHeadImg(1001, sprite);
  gameTool.getZombCardImg(7, sprite);
  expect(asked).toEqual([
    '1 col_3',
    '1 col_3_1',
    '1 ui_frame/frame_4',
    '1 ui_frame/frame_4_2',
    '1 ui_playerFrame/playerHead_12',
    '1 ui_playerFrame/playerHead_11',
    '1 ui_roleHead/head_1001',
    '2 card/card_7',
  ]);
});

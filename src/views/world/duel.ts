import type { Spot } from '../../../content/world/layout';
import { CAMERA_FIXED } from '../../center/gameMgr/state';
import type { GD } from '../../center/GD';
import type { PvpLineup } from '../../center/gameTool/lineups';
import { PLAYER_HERO_ID } from '../../center/gameTool/lineupUploads';
import { enums } from '../../configs';
import { env, type Node, type Point } from '../../engine';
import { mapKey } from './mapData';
import { isPetAllowed } from './party';
import type { Duelist } from '../units/hero/duelist';
import { pre_pet } from '../units/pre_pet/pre_pet';
import { unitOn } from './unit';

type Job = () => void;

/** Number of positions for each side. The map layout lists the player's positions first, then the rival's. */
const PLACES_PER_SIDE = 6;
const OWN_SIDE = 1;
const RIVAL_SIDE = 2;

/** Returns the jobs that place the heroes and pets of both teams on the field. Each hero has a fixed position. */
export function prepareDuel(gd: GD, layer: Node, mapId: number, start: Point, spots: readonly Spot[]): Job[] {
  const { mgr_game, mgr_pool, gameTool } = gd;
  const { pvpOwnInfo, pvpRivalInfo } = gameTool;
  mgr_game.beginDuel();
  gameTool.initPvPOwnAll();
  gameTool.initPvPAll();
  mgr_game.camarePos = start;
  mgr_game.setCameraType(CAMERA_FIXED);
  let count = 0;

  const putSide = (side: typeof OWN_SIDE | typeof RIVAL_SIDE, lineup: PvpLineup): Job[] => {
    const isOwn = side === OWN_SIDE;
    const name = isOwn ? 'pvpRole' : 'pvpEnemy';
    /** The pets of this side are placed next to this hero. */
    let leader = { id: '', at: start };
    const heroes = lineup.pvpList.flatMap((role, i): Job[] => {
      const hero = lineup.pvpPlayerInfoList.find(({ id }) => id === role);
      const spot = spots[i + (isOwn ? 0 : PLACES_PER_SIDE)];
      if (role < 0 || !hero || !spot) return [];
      const number = ++count;
      const Id = `${name}_${number}`;
      mgr_game.pvpRoleList[side - 1]++;
      if (role === PLAYER_HERO_ID) {
        leader = { id: Id, at: spot };
        mgr_game[isOwn ? 'pvpGamePlayerUId' : 'pvpEnemyPlayerUId'] = Id;
      }
      const put = (): void => {
        const node = isOwn ? mgr_pool.createN_pvpRole() : mgr_pool.createN_pvpEnemy();
        layer.addChild(node);
        node.setPosition(spot.x, spot.y);
        const ts = unitOn<Duelist>(node);
        ts.initInfo({ ...hero }, role === PLAYER_HERO_ID, Id, number);
        if (isOwn) mgr_game.allloadFriend.set(Id, { Id, ts });
        else mgr_game.allloadMon.set(Id, { Id, mapId: mapKey.map(mapId), type: 0, ts, mapType: enums.mapType.outMap });
      };
      return [put];
    });
    const pets = lineup.petList.map((type, i) => () => {
      if (!isPetAllowed(gd, type)) return;
      const node = gameTool.getPetNode();
      const { x, y } = gameTool.getPetInitPos(leader.at, i + 1);
      node.setPosition(x, y);
      layer.addChild(node);
      const ts = node.getComponent(pre_pet)!;
      const Id = `pet_${name}_${i}`;
      ts.initInfo(Id, i, type, leader.id, side);
      mgr_game.allloadPet.set(Id, { Id, ts });
    });
    return [...heroes, ...pets];
  };
  const sides = [
    pvpOwnInfo ? putSide(OWN_SIDE, pvpOwnInfo) : [],
    pvpRivalInfo ? putSide(RIVAL_SIDE, pvpRivalInfo.data) : [],
  ];
  // The side that is placed first also strikes first. A random order keeps duels fair.
  if (env.random() < 0.5) sides.reverse();
  return [
    ...sides.flat(),
    // Show the buttons last, because a pet may provide bandages.
    () => gd.emit('onShowJiaoHuUi', true),
  ];
}

import { selectWeapons } from '../../center/actions/sorties';
import { countForTasks } from '../../center/actions/result';
import type { Spot } from '../../../content/world/layout';
import type { GD } from '../../center/GD';
import { enums, modeGroups } from '../../configs';
import type { Node, Point } from '../../engine';
import type { MemberMove } from '../../libs/payloads';
import { pre_friend } from '../units/pre_friend';
import { pre_pet } from '../units/pre_pet/pre_pet';
import { mapObjectId } from './mapData';

/* The player's party: who comes along, and how it moves from map to map. */

const { gameMode, mover, task, weaponType } = enums;

type Job = () => void;

/** Companions in the running mode's team, also those without health. */
function currentTeam(gd: GD): readonly number[] {
  const { gameModeType } = gd.mgr_game;
  if (gameModeType === gameMode.normal || gameModeType === gameMode.hard) return gd.netData.followFriends;
  const hasOwnTeam = [gameMode.rank, gameMode.cataclysm, ...modeGroups.trials].includes(gameModeType);
  // All challenges and endless defences share one team.
  return gd.teamOf(hasOwnTeam ? gameModeType : gameMode.challenge)?.followList ?? [];
}

const canFight = (gd: GD, uid: number): boolean => gd.netData.friendInfo[uid]?.hp > 0;

function putHero(gd: GD, layer: Node, { x, y }: Point): void {
  const hero = gd.gameTool.getPlayerNode();
  hero.setPosition(x, y);
  layer.addChild(hero);
}

function putFriend(gd: GD, layer: Node, uid: number, { x, y }: Point): void {
  const node = gd.mgr_pool.createN_friend();
  layer.addChild(node);
  node.setPosition(x, y);
  const ts = node.getComponent(pre_friend)!;
  const Id = mapObjectId.friend(uid);
  ts.initInfo(Id, uid);
  gd.mgr_game.allloadFriend.set(Id, { Id, ts });
}

/** The pet comes along in this mode. */
export const isPetAllowed = (gd: GD, type: number): boolean =>
  gd.mgr_table.getT_petInfoConfig()[type]?.showMap.includes(gd.mgr_game.gameModeType) ?? false;

/** Puts the hero and his companions on the map, each in a job of its own. */
export function jobsToPutParty(gd: GD, layer: Node, start: Point): Job[] {
  const team = currentTeam(gd);
  return [
    () => putHero(gd, layer, start),
    ...team.map((uid, i) => () => {
      if (canFight(gd, uid)) putFriend(gd, layer, uid, gd.gameTool.getFriendInitPos(start, i + 1));
    }),
    () => countExplorers(gd, team),
  ];
}

export function jobsToPutPets(gd: GD, layer: Node, start: Point): Job[] {
  const { followPets, petBag } = gd.netData;
  return followPets.map((uid, i) => () => {
    const type = petBag[uid]?.id;
    if (!type || !isPetAllowed(gd, type)) return;
    const node = gd.gameTool.getPetNode();
    const at = gd.gameTool.getPetInitPos(start, i + 1);
    node.setPosition(at.x, at.y);
    layer.addChild(node);
    const ts = node.getComponent(pre_pet)!;
    const Id = `pet_${uid}`;
    ts.initInfo(Id, uid, type, '');
    gd.mgr_game.allloadPet.set(Id, { Id, ts });
  });
}

/** For the broken bridge: everybody has a place of his own, and a gun in hand. */
export function jobsToPutDefenders(gd: GD, layer: Node, spots: readonly Spot[]): Job[] {
  const { followList } = gd.netData.brokenBridge;
  const team = followList.filter((uid) => uid > 0);
  return [
    () => selectWeapons(gd, weaponType.ranged),
    ...followList.map((uid, i) => () => {
      if (!spots[i] || uid < 0) return;
      if (uid === 0) putHero(gd, layer, spots[i]);
      else if (canFight(gd, uid)) putFriend(gd, layer, uid, spots[i]);
    }),
    () => countExplorers(gd, team),
  ];
}

/** Counts for the main task about sorties with companions. */
function countExplorers(gd: GD, team: readonly number[]): void {
  if (team.length) countForTasks(gd, { main: task.roleExplore });
}

/** Moves the whole party through a door, to a point of another layer. */
export function moveParty(gd: GD, layer: Node, mapId: string, to: Point): void {
  const move = (initPos: Point, roleId: number, type: MemberMove['type']): void =>
    gd.emit('onTransmitNewMapDt', { initPos, n_parent: layer, mapId, roleId, type });
  move(to, 0, mover.hero);
  currentTeam(gd)
    .filter((uid) => canFight(gd, uid))
    .forEach((uid, i) => move(gd.gameTool.getFriendInitPos(to, i + 1), uid, mover.hero));
  gd.netData.followPets.forEach((uid, i) => move(gd.gameTool.getPetInitPos(to, i + 1), uid, mover.pet));
}

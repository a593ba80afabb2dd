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

/* Places the members of the player's party, and moves them from map to map. */

const { gameMode, mover, task, weaponType } = enums;

type Job = () => void;

/** Returns the companions in the team of the current mode, including dead ones. */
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

/** Whether this type of pet is allowed in the current mode. */
export const isPetAllowed = (gd: GD, type: number): boolean =>
  gd.mgr_table.getT_petInfoConfig()[type]?.showMap.includes(gd.mgr_game.gameModeType) ?? false;

/** Returns the jobs that place the hero and his companions on the map, one job per unit. */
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

/** Returns the jobs that place the heroes on the broken bridge. Each hero has a fixed position and uses a gun. */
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

/** Counts the sortie for the main task that requires companions. */
function countExplorers(gd: GD, team: readonly number[]): void {
  if (team.length) countForTasks(gd, { main: task.roleExplore });
}

/** Moves the whole party through a door to a position on another map's layer. */
export function moveParty(gd: GD, layer: Node, mapId: string, to: Point): void {
  const move = (initPos: Point, roleId: number, type: MemberMove['type']): void =>
    gd.emit('onTransmitNewMapDt', { initPos, n_parent: layer, mapId, roleId, type });
  move(to, 0, mover.hero);
  currentTeam(gd)
    .filter((uid) => canFight(gd, uid))
    .forEach((uid, i) => move(gd.gameTool.getFriendInitPos(to, i + 1), uid, mover.hero));
  gd.netData.followPets.forEach((uid, i) => move(gd.gameTool.getPetInitPos(to, i + 1), uid, mover.pet));
}

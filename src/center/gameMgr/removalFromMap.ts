import type { Node } from '../../engine';
import { gameMixin } from './mixin';

/** Removes units, containers and buildings from the lists of what is on the map. */
export const removalFromMap = gameMixin({
  delMonInAllloadMon(id: string): void {
    this.allloadMon.delete(id);
  },
  /** Nobody calls it. */
  delCallMonInAllloadCallMon(id: string): void {
    this.allloadCallMon.delete(id);
  },
  delFriInAllloadFri(id: string): void {
    this.allloadFriend.delete(id);
  },
  delPetInAllLoadPet(id: string): void {
    this.allloadPet.delete(id);
  },
  delNpcInAllload(id: string): void {
    this.allloadNpc.delete(id);
  },
  delColInAllloadCol(id: string): void {
    this.allloadCol.delete(id);
  },
  delAllLoadBuild(id: string): void {
    this.allloadCampBuild.delete(id);
  },
  delAllLoadDefBuild(id: string): void {
    this.allloadDefBulid.delete(id);
  },

  /** The party is home: rooms are reset. */
  delAllLoadMon_room(): void {
    this.allloadMon_room.clear();
  },
  delAllLoadCol_room(): void {
    this.allloadCol_room.clear();
  },

  /** Returns a shot to its pool. */
  delBulletLoad(bullet: Node): void {
    this.gd.mgr_pool.delBulletToPool(bullet);
  },
  /** Returns summoned zombies to their pool one after the other. Nobody calls it. */
  clearMonLoad(zombie: Node): void {
    this.allLoadMonNode.add(zombie);
  },

  /** Number of zombies on all maps. */
  getOutMapMonNum(): number {
    return this.allloadMon.size;
  },
});

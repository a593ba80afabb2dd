import type { Node } from '../../engine';
import { gameMixin } from './mixin';

/** Removes units, containers and buildings from the lists of objects on the map. */
export const removalFromMap = gameMixin({
  delMonInAllloadMon(id: string): void {
    this.allloadMon.delete(id);
  },
  /** Currently unused. */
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

  /** Together with the next method, clears the remembered state of all rooms. Called when the party is home. */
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
  /** Queues a summoned zombie, so that zombies return to their pool one at a time. Currently unused. */
  clearMonLoad(zombie: Node): void {
    this.allLoadMonNode.add(zombie);
  },

  /** Returns the number of zombies on all maps. */
  getOutMapMonNum(): number {
    return this.allloadMon.size;
  },
});

import type { Node } from '../../engine';
import { gameMixin } from './mixin';

/** Who leaves the field takes its entry out. */
export const registry = gameMixin({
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

  /** The party is home: rooms forget how they were left. */
  delAllLoadMon_room(): void {
    this.allloadMon_room.clear();
  },
  delAllLoadCol_room(): void {
    this.allloadCol_room.clear();
  },

  /** Back into their pools: a shot at once, raised zombies one after the other. */
  delBulletLoad(bullet: Node): void {
    this.gd.mgr_pool.delBulletToPool(bullet);
  },
  /** Nobody calls it. */
  clearMonLoad(zombie: Node): void {
    this.allLoadMonNode.add(zombie);
  },

  /** Zombies of all maps. */
  getOutMapMonNum(): number {
    return this.allloadMon.size;
  },
});

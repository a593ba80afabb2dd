import { instantiate, NodePool, type Node, type Prefab } from '../engine';
import { BaseData } from './baseData';

/**
 * All node pools, by the name of their prefab. Each entry names three methods: to set up the pool, to take a node from
 * it, and to return a node.
 */
export const POOLS = {
  pre_effect: ['initEffectPool', 'createN_effect', 'delEffectToPool'],
  pre_floor: ['initFloorPool', 'createN_floor', 'delFloorToPool'],
  pre_dec: ['initDecPool', 'createN_dec', 'delDecToPool'],
  pre_col: ['initColPool', 'createN_col', 'delColToPool'],
  pre_mon: ['initMonPool', 'createN_mon', 'delMonToPool'],
  pre_build: ['initBuildPool', 'createN_build', 'delBuildToPool'],
  pre_door: ['initDoorPool', 'createN_door', 'delDoorToPool'],
  pre_damageTip: ['initDamageTipPool', 'createN_damageTip', 'delDamageTipToPool'],
  pre_getTip: ['initGetTip', 'createN_getTip', 'delGetTipToPool'],
  pre_material: ['initMaterial', 'createN_material', 'delMaterialToPool'],
  pre_bullet: ['initBulletPool', 'createN_bullet', 'delBulletToPool'],
  pre_hurtWarnTip: ['initHurtWarnTipPool', 'createN_hurtWarnTip', 'delHurtWarnTipToPool'],
  pre_collectBtn: ['initCollectBtnPool', 'createN_collectBtn', 'delCollectBtnToPool'],
  pre_friend: ['initFriendPool', 'createN_friend', 'delFriendToPool'],
  pre_response: ['initResponsePool', 'createN_response', 'delResponseToPool'],
  pre_equipInfoBtn: ['initEquipInfoBtnPool', 'createN_equipInfoBtn', 'delEquipInfoBtnToPool'],
  pre_happyGetEquip: ['initHappyGetEquipPool', 'createN_happyGetEquip', 'delHappyGetEquipToPool'],
  pre_happyGetRole: ['initHappyGetRolePool', 'createN_happyGetRole', 'delHappyGetRoleToPool'],
  pre_commonGet: ['initCommonGetRolePool', 'createN_commonGet', 'delCommonGetToPool'],
  pre_passCheckItem: ['initPassCheckPool', 'createN_passCheck', 'delPassCheckToPool'],
  pre_slugInfoBtn: ['initSlugInfoBtnPool', 'createN_slugInfoBtn', 'delSlugInfoBtnToPool'],
  pre_carnival: ['initCarnivalPool', 'createN_carnival', 'delCarnivalToPool'],
  pre_openBox: ['initOpenBoxPool', 'createN_openBox', 'delOpenBoxToPool'],
  pre_snakeGift: ['initSnakeGift', 'createN_snakeGift', 'delSnakegiftToPool'],
  pre_callZombie: ['initCallZombie', 'createN_callZombie', 'delCallZombieToPool'],
  pre_cardInfoBtn: ['initCardInfoBtnPool', 'createN_cardInfoBtn', 'delCardInfoBtnToPool'],
  pre_otherOne: ['initOtherOnePool', 'createN_otherOne', 'delOtherOneToPool'],
  pre_npc: ['initNpcPool', 'createN_npc', 'delNpcToPool'],
  pre_openBlindBox: ['initOpenBlindBoxPool', 'createN_openBlindBox', 'delOpenBlindBoxToPool'],
  pre_propInfoBtn: ['initPropInfoBtnPool', 'createN_propInfoBtn', 'delPropInfoBtnToPool'],
  pre_pvpRole: ['initpvpRolePool', 'createN_pvpRole', 'delPvpRoleToPool'],
  pre_pvpEnemy: ['initpvpEnemyPool', 'createN_pvpEnemy', 'delPvpEnemyToPool'],
  pre_newYearBossKillReward: [
    'initnewYearBossKillRewardPool',
    'createN_newYearBossKillReward',
    'delNewYearBossKillRewardToPool',
  ],
  pre_crystalInfo: ['initCrystalInfoPool', 'createN_crystalInfo', 'delCrystalInfoToPool'],
  pre_crystal: ['initCrystalPool', 'createN_crystal', 'delCrystalToPool'],
} as const;

type Pools = typeof POOLS;
type Operations = { [F in keyof Pools as Pools[F][0]]: (prefab: Prefab | null) => void } & {
  [F in keyof Pools as Pools[F][1]]: () => Node;
} & { [F in keyof Pools as Pools[F][2]]: (node: Node) => void };

const OUT_OF_SIGHT = 100_000;

interface Pool {
  prefab: Prefab;
  free: NodePool;
}

/** Pools of reusable nodes. A returned node keeps its state, so the caller must reset it when it is reused. */
export class PoolMgr extends BaseData {
  private readonly pools = new Map<string, Pool>();

  static {
    for (const [name, [init, create, put]] of Object.entries(POOLS)) {
      Object.assign(this.prototype, {
        [init](this: PoolMgr, prefab: Prefab | null) {
          if (prefab) this.pools.set(name, { prefab, free: new NodePool() });
        },
        [create](this: PoolMgr) {
          const { prefab, free } = this.poolOf(name);
          return free.get() ?? instantiate(prefab.spec, prefab.type);
        },
        [put](this: PoolMgr, node: Node) {
          this.poolOf(name).free.put(node);
        },
      });
    }
  }

  /** Sets up all pools. The game's prefabs must be loaded. */
  initAllPool(): void {
    for (const [name, [init]] of Object.entries(POOLS)) this[init](this.gd.mgr_res.getPrefab(name));
  }

  // Unused shots can stay in the scene, out of sight, so that their nodes aren't removed and added again

  private readonly worldPool_bullet: Node[] = [];

  /** Returns an unused shot, which is still out of sight, or a new one. Currently unused. */
  getBullet(): Node {
    const waiting = this.worldPool_bullet.pop();
    return waiting?.valid ? waiting : this.createN_bullet();
  }

  /** Currently unused. */
  removeBulletToWorld(bullet: Node): void {
    bullet.opacity = 0;
    bullet.setPosition(OUT_OF_SIGHT, OUT_OF_SIGHT);
    this.worldPool_bullet.push(bullet);
  }

  /**
   * Returns the pool for a prefab. The first call sets up all pools. This can't wait until the player enters the camp,
   * because purchases from an earlier session are shown before that.
   */
  private poolOf(name: string): Pool {
    if (!this.pools.size) this.initAllPool();
    const pool = this.pools.get(name);
    if (!pool) throw new Error(`${name} has no pool yet`);
    return pool;
  }
}

export interface PoolMgr extends Operations {}

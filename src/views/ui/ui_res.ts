import { enums, type EnumValue } from '../../configs';
import { assets, env, type CompiledSkeleton, type Frame, type NodeSpec } from '../../engine';
import { BaseView } from '../baseView';

/** Effects, and the one figure that is never shown: "role_x" holds the art of every melee weapon. */
const FOLDERS = ['spine/effect', 'spine/role'];

const { roleHeadType } = enums;
const BADGES: Partial<Record<EnumValue<'roleHeadType'>, string>> = {
  [roleHeadType.follow]: 'img_bqshangzhen',
  [roleHeadType.work]: 'img_gongzuoz',
  [roleHeadType.death]: 'img_zhenwang',
  [roleHeadType.defense]: 'img_fangshouzb',
};

/**
 * Art that the battle and the shared rules take by its bare name, within the call. Play starts when it is here. Answers
 * null for a name that nobody has.
 */
export class ui_res extends BaseView {
  static readonly prefab: NodeSpec = { name: 'ui_res' };

  private readonly skeletons = new Map<string, CompiledSkeleton>();
  private readonly loaded = Promise.all(FOLDERS.map((folder) => this.load(folder)));

  override onLoad(): void {
    this.gd.uiRes = this;
    this.on('onReady_mainRes', (ready) => void this.loaded.then(ready));
  }

  override start(): void {
    const { mgr_game } = this.gd;
    void this.loaded.then(() => mgr_game.toGameStart());
  }

  private load(folder: string): Promise<void> {
    return new Promise((done) => {
      const bundle = assets.bundle(enums.packName.async);
      if (!bundle) throw new Error('the game scene runs before its art has come');
      bundle.loadFolder('skeleton', folder, (error, found) => {
        if (error) env.error(`load ${folder} error`, error);
        for (const skeleton of found ?? []) this.skeletons.set(skeleton.data.name, skeleton);
        done();
      });
    });
  }

  getSprite(name: string): Frame | null {
    return assets.frameNamed(name);
  }
  getSpine(name: string): CompiledSkeleton | null {
    return this.skeletons.get(name) ?? null;
  }

  /** Doors from 2 on look different. */
  getExitDoorImg(kind: number): Frame | null {
    return this.getSprite(kind > 1 ? `img_exit${kind}` : 'img_exit');
  }
  getExitDoorTipImg(isExit: boolean): Frame | null {
    return this.getSprite(isExit ? 'img_chuTp' : 'img_ruTp');
  }
  getCampBuildBtnImg(building: number): Frame | null {
    return this.getSprite(`img_yindibt_${building}`);
  }
  /** What the hero is busy with, if with anything. */
  getRoleHeadTypeImg(kind: EnumValue<'roleHeadType'>): Frame | null {
    const badge = BADGES[kind];
    return badge ? this.getSprite(badge) : null;
  }
}

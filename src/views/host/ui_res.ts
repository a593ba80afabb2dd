import { enums, type EnumValue } from '../../configs';
import { assets, env, instantiate, Node, Skeleton, Sprite } from '../../engine';
import type { Bundle, CompiledSkeleton, Frame, NodeSpec, Prefab } from '../../engine';
import { BaseView } from './baseView';

/**
 * Folders of the skeletons. "role_x" in `spine/role` isn't a figure, but contains the pictures of all melee weapons.
 */
const FOLDERS = ['spine/effect', 'spine/role'];

const { roleHeadType } = enums;
/** Names of the icons for a hero's state. */
export const HERO_STATE_ICONS: Partial<Record<EnumValue<'roleHeadType'>, string>> = {
  [roleHeadType.follow]: 'img_bqshangzhen',
  [roleHeadType.work]: 'img_gongzuoz',
  [roleHeadType.death]: 'img_zhenwang',
  [roleHeadType.defense]: 'img_fangshouzb',
};

/**
 * Returns art by name, for code that can't wait for it to load, such as fights. The data of this art is loaded before
 * the game starts, and the textures are loaded before a fight (`preloadFightArt`). For unknown names, the methods
 * return null.
 */
export class ui_res extends BaseView {
  static readonly prefab: NodeSpec = { name: 'ui_res' };

  private readonly skeletons = new Map<string, CompiledSkeleton>();
  private readonly bundle = this.gameArt();
  /** Paths of the skeletons by name. */
  private readonly paths = new Map(
    FOLDERS.flatMap((folder) => this.bundle.paths('skeleton', folder)).map((path) => [path.split('/').at(-1)!, path]),
  );
  private readonly loaded = Promise.all([...this.paths.keys()].map((name) => this.load(name)));

  override onLoad(): void {
    this.gd.uiRes = this;
    this.on('onReady_mainRes', (ready) => void this.loaded.then(ready));
  }

  override start(): void {
    const { mgr_game } = this.gd;
    void this.loaded.then(() => mgr_game.toGameStart());
  }

  private gameArt(): Bundle {
    const bundle = assets.bundle(enums.packName.async);
    if (!bundle) throw new Error('the game scene started before its art was loaded');
    return bundle;
  }

  private load(name: string): Promise<void> {
    return new Promise((done) => {
      this.bundle.load('skeletonWithoutTextures', this.paths.get(name)!, (error, skeleton) => {
        if (skeleton) this.skeletons.set(name, skeleton);
        else env.error(`load ${name} error`, error);
        done();
      });
    });
  }

  getSprite(name: string): Frame | null {
    return assets.frameByName(name);
  }
  /** Returns null if the skeleton failed to load, and then tries to load it again for the next call. */
  getSpine(name: string): CompiledSkeleton | null {
    const skeleton = this.skeletons.get(name) ?? null;
    if (!skeleton && this.paths.has(name)) void this.load(name);
    return skeleton;
  }

  getSpriteNode(name: string): Node | null {
    const frame = this.getSprite(name);
    if (!frame) return null;
    const node = new Node(name);
    node.addComponent(Sprite).frame = frame;
    return node;
  }

  /** `kind` is 1 for the doormat of a house, and 2 for the exit to the camp. */
  getExitDoorImg(kind: number): Frame | null {
    return this.getSprite(kind > 1 ? `img_exit${kind}` : 'img_exit');
  }
  getExitDoorTipImg(isExit: boolean): Frame | null {
    return this.getSprite(isExit ? 'img_chuTp' : 'img_ruTp');
  }
  getCampBuildBtnImg(building: number): Frame | null {
    return this.getSprite(`img_yindibt_${building}`);
  }

  // Currently unused methods

  /** Plays a clip of the skeleton on the node or on its first child. Returns that skeleton. */
  playAni(
    node: Node,
    loop = false,
    clip = 'animation',
    onComplete: (() => void) | null = null,
    destroyAtEnd = false,
  ): Skeleton | null {
    const figure = node.getComponent(Skeleton) ?? node.children[0]?.getComponent(Skeleton);
    if (!figure) {
      env.error('ui_layerEffects playAni no this nodeSpine');
      return null;
    }
    figure.onComplete = destroyAtEnd ? () => node.destroy() : onComplete;
    figure.play(clip, loop);
    return figure;
  }

  getPrefab(name: string): Prefab | null {
    return this.gd.mgr_res.getPrefab(name);
  }
  getSpineNode(name: string): Node | null {
    const data = this.getSpine(name);
    if (!data) return null;
    const node = new Node(name);
    node.addComponent(Skeleton).data = data;
    return node;
  }
  getPrefabNode(name: string): Node | null {
    const prefab = this.getPrefab(name);
    return prefab && instantiate(prefab.spec, prefab.type);
  }
  getGouImg(): Frame | null {
    return this.getSprite('img_dagou');
  }
  getGouImg3(): Frame | null {
    return this.getSprite('img_xygou');
  }
  getRedPointImg(): Frame | null {
    return this.getSprite('img_hongdian');
  }
  getFirmImg(): Frame | null {
    return this.getSprite('img_stub');
  }
  getDefenseLineImg(): Frame | null {
    return this.getSprite('img_yindibtfangshou');
  }
  /** A white picture that can be tinted in any colour. */
  getColorImg(): Frame | null {
    return this.getSprite('color_default');
  }
  getColorImgNode(): Node | null {
    return this.getSpriteNode('color_default');
  }
  /** Returns the icon for a hero's state, or null if the state has no icon. */
  getRoleHeadTypeImg(kind: EnumValue<'roleHeadType'>): Frame | null {
    const icon = HERO_STATE_ICONS[kind];
    return icon ? this.getSprite(icon) : null;
  }
}

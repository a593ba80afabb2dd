/*
 * Registers the building in allloadCampBuild as a target with walls and a position, and answers
 * hits without losing health. Placement reads the save record, so updateState must have created it
 * first. The bar is shown during campMonWave and hidden in camp.
 */
import { enums, type UiWindowType } from '../../../configs';
import { ProgressBar, type Point } from '../../../engine';
import type { HurtInfo } from '../../../libs/payloads';
import { bar, BAR_COLOR } from '../../../ui';
import { CampBuilding } from './campBuilding';

const { camp, campMonWave } = enums.uiWindowType;
const BAR_HEIGHT = 25;

/** The building where companions are recruited. At night, zombies run to it but don't damage it. */
export class pre_campBuild_1 extends CampBuilding {
  static override readonly prefab = {
    ...CampBuilding.prefab,
    children: [
      ...CampBuilding.prefab.children!,
      bar('pre_hp', { w: 170, h: 20, color: BAR_COLOR.hp, fill: 'img_hp', active: false }),
    ],
  };

  // Companions are recruited here, but the analytics have always used this name.
  protected override readonly analyticsName = 'Equipment_Workshop';
  protected override readonly signboardGap = 5;

  private readonly pre_hp = this.find('pre_hp', ProgressBar);
  curHp = 0;
  maxHp = 1;
  /** The position that zombies walk to. */
  circlePos: Point = { x: 0, y: 0 };

  protected override get pictureLevel(): number {
    return this.level;
  }

  protected override onPlaced(body: readonly Point[]): void {
    const { gd, node, curId } = this;
    this.curHp = gd.netData.campBuilds[curId].hp;
    // Levels start at 1 and the table at index 0, so level 2 reads hp[1]. Without an entry, the
    // current health counts as the maximum.
    this.maxHp = this.row.hp?.[this.level - 1] ?? this.curHp;
    this.circlePos = { x: node.x, y: node.y };
    if (body.length) gd.mgr_game.allloadCampBuild.set(curId, { Id: curId, body, ts: this });
    this.on(`onGameAtk${curId}`, this.onGameAtk);
    this.on('onSetUiWindow', this.showBar);
    gd.gameTool.isHaveFreeGachaRed_role();
    this.bindSignboardBadge('onUpdateUpFreeGachaRed_role', () => gd.mgr_game.isShowCampRed_role);
  }

  protected override onPictureLoaded(): void {
    const { node } = this;
    this.btn_click.x = -10;
    this.pre_hp.node.y = node.height + BAR_HEIGHT;
    // The height is known only now. With y 100 and height 300, the target moves from 100 to 200.
    this.circlePos.y = node.y + node.height / 3;
    this.showBar(this.gd.mgr_game.curUiWindow);
  }

  private showBar(type: UiWindowType): void {
    // Other windows leave the bar as it is, so opening one during an attack doesn't hide it.
    if (type !== camp && type !== campMonWave) return;
    this.pre_hp.node.active = type === campMonWave;
    this.pre_hp.progress = this.curHp / this.maxHp;
  }

  private onGameAtk({ isCrit }: Readonly<HurtInfo>): void {
    const { gd, node, curId } = this;
    if (gd.netData.campBuilds[curId].hp <= 0) return;
    this.showBar(campMonWave);
    // curHp is never reduced here, so the same health is written back and the damage number shown
    // is 0.
    gd.updateCampBuild(curId, this.level, this.curHp);
    gd.mgr_game.playAudio(enums.audioType.futou);
    this.emit('onShowDamage', {
      pos: node.toWorld(0, node.height / 2),
      num: 0,
      type: enums.numTipType.damage,
      isCrit,
      isDodge: false,
      mapType: this.curMapId,
    });
  }

  override onDestroy(): void {
    // Removes the entry that onPlaced added, which holds a reference to this view.
    this.gd.mgr_game.delAllLoadBuild(this.curId);
    super.onDestroy();
  }

  protected open(): void {
    this.gd.open('layer_roleGacha');
  }
}

import { enums } from '../../../configs';
import type { WorkRewardTick } from '../../../libs/payloads';
import { roundUp } from '../../../libs/tool/values';
import { CampBuilding } from './campBuilding';
import { pre_workTime } from './pre_workTime';
import { WorkerFigure, workerBody } from './workerFigure';

const { commonType } = enums;

/** Horizontal position of the ring, next to the signboard. */
const RING_X = -110;

/** Base class of the four buildings that produce food, gold, bullets or material every hour. */
export abstract class Workshop extends CampBuilding {
  static override readonly prefab = {
    ...CampBuilding.prefab,
    children: [workerBody, ...CampBuilding.prefab.children!],
  };

  private readonly worker = new WorkerFigure(this);
  /** Ring that shows the progress of the current hour. Null until the picture of the building is loaded. */
  private n_workTime: pre_workTime | null = null;

  protected override onPictureLoaded(): void {
    const ring = this.gd.gameTool.getWorkTime();
    ring.setPosition(RING_X, this.btn_click.y);
    this.node.addChild(ring);
    this.n_workTime = ring.getComponent(pre_workTime);
    this.bindBtn(ring, this.onTap);
    this.updateState();
    this.on('onUpdateWorkReward', this.onUpdateWorkReward_cb);
    this.on('onResetRoleBuildWork', (building) => {
      if (building === this.curId) this.setBuildWorkRole();
    });
  }

  protected override updateState(): void {
    super.updateState();
    if (!this.n_workTime) return;
    this.n_workTime.node.opacity = this.isOpen ? 255 : 0;
    this.setBtnCanClick(this.n_workTime.node, this.isOpen, false);
    this.setBuildWorkRole();
  }

  /** Shows the worker or the product. The worker is hidden while the camp is under attack. */
  private setBuildWorkRole(): void {
    const { gd, n_workTime } = this;
    const worker = this.isLocked ? 0 : gd.workerOf(this.curId);
    const { id, curUseSkin } = gd.heroOf(worker);
    if (worker) n_workTime?.showWorker(id);
    else n_workTime?.showProduct(gd.gameTool.getProduct(this.curId));
    this.worker.show(worker && !this.isAttacked ? curUseSkin || id : 0);
  }

  private onUpdateWorkReward_cb({ timePro, addRewardNum }: WorkRewardTick): void {
    const { gd, n_workTime, node } = this;
    if (!n_workTime || this.isLocked) return;
    n_workTime.setProgress(timePro);
    if (addRewardNum <= 0) return;
    // Show the output of one hour, even if several hours are paid at once after a long sortie.
    const { workBuff } = gd.netData.campBuilds[this.curId];
    this.emit('onShowGetMaterial', {
      pos: node.toWorld(0, n_workTime.node.y),
      type: commonType.item,
      ID: gd.gameTool.getProduct(this.curId),
      num: roundUp(workBuff * gd.gameTool.getMonthCardFactor()),
      mapType: this.curMapId,
    });
  }

  protected open(): void {
    this.gd.open('layer_workBuild', this.curId);
  }
}

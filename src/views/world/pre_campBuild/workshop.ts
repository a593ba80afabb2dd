import { enums } from '../../../configs';
import type { WorkRewardTick } from '../../../libs/payloads';
import { roundUp } from '../../../libs/tool/values';
import { CampBuilding } from './campBuilding';
import { pre_workTime } from './pre_workTime';
import { WorkerFigure, workerBody } from './workerFigure';

const { commonType } = enums;

/** Where the ring stands beside the sign. */
const RING_X = -110;

/** The four buildings that produce something every hour: food, gold, bullets, material. */
export abstract class Workshop extends CampBuilding {
  static override readonly prefab = {
    ...CampBuilding.prefab,
    children: [workerBody, ...CampBuilding.prefab.children!],
  };

  private readonly worker = new WorkerFigure(this);
  /** Ring of the current hour; null until the building has its picture. */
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

  /** Shows the worker or the product. While the camp is attacked nobody stands there. */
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
    // What an hour brings, also after a long sortie, when several are paid at once.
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

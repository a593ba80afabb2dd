import { enums } from '../../configs';
import type { Skeleton } from '../../engine';
import type { BaseView } from '../host/baseView';

/** The light that passes over an upgraded object, and its sound. The node is active only during the animation. */
export class UpgradeShine {
  constructor(
    private readonly view: BaseView,
    private readonly light: Skeleton,
  ) {
    light.onComplete = () => (light.node.active = false);
    view.gd.mgr_res.getSpineByCb('upgradeShine', (data) => view.valid && (light.data = data), 'ui/');
  }

  play(): void {
    this.light.node.active = true;
    this.light.play('animation');
    this.view.gd.mgr_game.playAudio(enums.audioType.chime);
  }
}

/*
 * An invisible dark sheet over the screen turns opaque at once on a map change, then clears to
 * reveal the scene.
 */
import { enums } from '../../../configs';
import { component, stopTweens, tween } from '../../../engine';
import { node, sprite } from '../../../ui';
import { BaseView } from '../../host/baseView';

const FADE_TIME = 0.22;

/** Fades in the new surroundings when the hero goes through a door. */
export class DoorFade extends BaseView {
  override onLoad(): void {
    this.on('onTransmitNewMapDt', ({ type, roleId }) => {
      // A hero event with a non-zero `roleId` leaves the sheet untouched.
      if (type !== enums.mover.hero || roleId) return;
      // A fade still running from the previous door would otherwise compete with the new one over
      // the opacity.
      stopTweens(this.node);
      this.node.opacity = 255;
      tween(this.node).to(FADE_TIME, { opacity: 0 }).start();
    });
  }
}

export const doorFade = node(
  'n_doorFade',
  { left: 0, right: 0, top: 0, bottom: 0, w: 720, h: 1280, color: 0x10161c, opacity: 0 },
  [],
  [sprite('img/ui/color_default'), component(DoorFade)],
);

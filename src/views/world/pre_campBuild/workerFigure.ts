import { env, Skeleton, type NodeSpec } from '../../../engine';
import { BLADE_SLOT, getAttachmentByWeaponId } from '../../../libs/tool/nodes';
import type { BaseView } from '../../host/baseView';
import { heroBody } from '../../units/heroBody';

/** The worker's figure, on the planks in front of the workshop. */
export const workerBody: NodeSpec = { ...heroBody, name: 'sp_worker', x: 74, y: 16, scale: 0.5 };
const HAMMER = 'meleeWeapon_18';
/** Animation speed of a hammer blow, and the probability that the next animation is a blow. */
const WORK_SPEED = 0.6;
const BLOW_CHANCE = 0.7;

/** The hero who works in a workshop. He stands in front of it and hammers. */
export class WorkerFigure {
  private readonly body: Skeleton;
  private hero = 0;

  constructor(private readonly workshop: BaseView) {
    this.body = workshop.find('sp_worker', Skeleton);
    this.body.onComplete = () => this.playNext();
    workshop.on('onGamePause', (isPause) => void (this.body.paused = isPause));
  }

  /** Shows a hero by his hero id or skin id. 0 hides the figure. */
  show(hero: number): void {
    if (hero === this.hero) return;
    const { body, workshop } = this;
    const { gd } = workshop;
    this.hero = hero;
    body.data = null;
    if (!hero) return;
    gd.gameTool.getSpineByRole_cb(hero, (figure) => {
      if (!figure || !workshop.valid || this.hero !== hero) return;
      body.data = figure;
      const meleeWeaponSkeleton = gd.uiRes.getSpine('role_x');
      if (meleeWeaponSkeleton) body.setSlot(BLADE_SLOT, getAttachmentByWeaponId(meleeWeaponSkeleton, HAMMER));
      this.playNext();
    });
  }

  private playNext(): void {
    const isHammering = env.random() < BLOW_CHANCE;
    this.body.timeScale = isHammering ? WORK_SPEED : 1;
    this.body.play(isHammering ? 'atk' : 'idle');
  }
}

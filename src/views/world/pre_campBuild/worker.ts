import { env, Skeleton, type NodeSpec } from '../../../engine';
import { getAttachmentByWeaponId } from '../../../libs/tool/nodes';
import type { BaseView } from '../../host/baseView';
import { heroBody } from '../../units/heroBody';

/** On the planks before the workshop, with a hammer in hand. */
export const workerBody: NodeSpec = { ...heroBody, name: 'sp_worker', x: 74, y: 16, scale: 0.5 };
const HAMMER = 'meleeWeapon_18';
/** Nobody hurries: how fast a blow is, and how often one follows another. */
const WORK_SPEED = 0.6;
const BLOW_SPEED = 0.7;

/** Whoever works in a workshop is seen at work there. */
export class Worker {
  private readonly body: Skeleton;
  private hero = 0;

  constructor(private readonly workshop: BaseView) {
    this.body = workshop.find('sp_worker', Skeleton);
    this.body.onComplete = () => this.playNext();
    workshop.on('onGamePause', (isPause) => void (this.body.paused = isPause));
  }

  /** By the hero's number or that of his clothes; 0 for nobody. */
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
      const tools = gd.uiRes.getSpine('role_x');
      if (tools) body.setSlot('jinzhancao', getAttachmentByWeaponId(tools, HAMMER));
      this.playNext();
    });
  }

  private playNext(): void {
    const isAtIt = env.random() < BLOW_SPEED;
    this.body.timeScale = isAtIt ? WORK_SPEED : 1;
    this.body.play(isAtIt ? 'atk' : 'idle');
  }
}

import { component, type NodeSpec } from '../../../engine';
import { node, type LayoutProps } from '../../../ui';
import { BaseView } from '../../host/baseView';
import { HeroFigure, heroFigure } from '../../heroes/heroFigure';

/** A hero who watches the draws. A tap replaces the hero with the next one. */
export class Spectator extends BaseView {
  heroes: readonly number[] = [];
  private index = -1;

  override onLoad(): void {
    this.bindBtn(this.node, this.next, undefined, { silent: true });
    this.next();
  }

  private next(): void {
    this.index = (this.index + 1) % this.heroes.length;
    this.find('sp_hero', HeroFigure).show(this.heroes[this.index]);
  }
}

/** The hero's feet are at (x, y). `w` and `h` define the area that responds to taps. */
export const spectator = (
  heroes: readonly number[],
  scale: number,
  layout: LayoutProps & { w: number; h: number },
): NodeSpec =>
  node('btn_change', { anchorY: 0, ...layout }, [heroFigure('sp_hero', { scale })], [component(Spectator, { heroes })]);

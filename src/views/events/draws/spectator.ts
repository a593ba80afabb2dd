import { component, type NodeSpec } from '../../../engine';
import { node, type LayoutProps } from '../../../ui';
import { BaseView } from '../../host/baseView';
import { HeroFigure, heroFigure } from '../../heroes/heroFigure';

/** A hero who watches the draws. A tap brings the next one. */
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

/** His feet stand at (x, y); `w` and `h` are the area that can be tapped. */
export const spectator = (
  heroes: readonly number[],
  scale: number,
  layout: LayoutProps & { w: number; h: number },
): NodeSpec =>
  node('btn_change', { anchorY: 0, ...layout }, [heroFigure('sp_hero', { scale })], [component(Spectator, { heroes })]);

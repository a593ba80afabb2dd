import { component, Skeleton, type NodeSpec } from '../../../engine';
import { node, type LayoutProps } from '../../../ui';
import { BaseView } from '../../host/baseView';

/** Seconds until the column reaches its full width. */
const GROWTH_TIME = 0.14;

/** A column of light from which a hero or a reward emerges. */
export class Beam extends BaseView {
  private readonly light = this.find('sp_light', Skeleton);

  override onLoad(): void {
    this.light.onComplete = () => (this.light.node.active = false);
    this.gd.mgr_res.getSpineByCb('arrival', (light) => this.valid && (this.light.data = light), 'ui/');
  }

  shine(color: number): void {
    const { node } = this.light;
    const isShining = node.active;
    node.active = true;
    node.color = color;
    this.light.play('animation');
    // If the previous light is still visible, the new one skips the growth phase.
    if (isShining) this.light.update(GROWTH_TIME);
  }
}

export const beam = (name: string, layout: LayoutProps = {}): NodeSpec =>
  node(name, layout, [node('sp_light', { active: false }, [], [component(Skeleton)])], [component(Beam)]);

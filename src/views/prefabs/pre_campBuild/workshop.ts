import type { Component } from '../../../engine';
import { CampBuilding } from './campBuilding';

/** The four that bring something in every hour: food, gold, bullets, material. */
export abstract class Workshop extends CampBuilding {
  protected readonly screen = 'layer_workBuild';

  protected override open(): void {
    this.showUI(this.screen, true, null, (node) =>
      node.getComponent<Component & { initShow(key: string): void }>(this.screen)?.initShow(this.curId),
    );
  }
}

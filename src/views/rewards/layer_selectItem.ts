import { chooser, Chooser } from './chooser';

/** Exchanges a ticket for one of several rewards. */
export class layer_selectItem extends Chooser {
  static readonly prefab = chooser('layer_selectItem', '兑换');

  /** `done` runs once the choice is credited, `close` when the player leaves without one, too. */
  initShow(ticket: number, done?: () => void, close?: () => void): void {
    const { gameTool } = this.gd;
    this.ask(ticket, true, (choice) => {
      if (choice) gameTool.getCommonReward(choice, done);
      close?.();
    });
  }
}

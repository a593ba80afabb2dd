import type { CommonGetDt } from '../../libs/payloads';
import { chooser, Chooser } from './chooser';

/** What becomes of the choice: credited and shown; told; credited and told. */
const SHOW = 0;
const TELL = 1;

/** Opens a box that holds one of several pieces. */
export class layer_selectWeapon extends Chooser {
  static readonly prefab = chooser('layer_selectWeapon', '确定');

  /** `done` runs after a choice, `close` always: both when the pop-up is gone. */
  initShow(box: number, showType = SHOW, done?: (choice?: CommonGetDt) => void, close?: () => void): void {
    const { gameTool } = this.gd;
    this.ask(box, true, (choice) => {
      if (choice) {
        const got = showType === TELL ? [choice] : gameTool.creditRewards([choice]);
        if (showType === SHOW) gameTool.showRewards(got);
        done?.(...(showType === SHOW ? [] : got));
      }
      close?.();
    });
  }
}

import type { GD } from '../../center/GD';
import { publisher } from '../../center/hub/publisher';
import { statistics } from '../../center/hub/statistics';
import type { MiniGame } from '../../configs';
import { wechat_base } from './wechat_base';

export { wechat_base };

/** With the mini-game its calls come to the hub. */
export function startMiniGame(gd: GD, own: MiniGame): wechat_base {
  Object.assign(gd, publisher, statistics);
  return new wechat_base(own);
}

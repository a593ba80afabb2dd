import type { GD } from '../../center/GD';
import { publisher } from '../../center/hub/publisher';
import { statistics } from '../../center/hub/statistics';
import type { WeChatSettings } from '../../configs';
import { wechat_base } from './wechat_base';

export { wechat_base };

/**
 * Starts the WeChat side of the game, and gives the hub its methods: login, saves and purchases by the SDK of the game's
 * publisher, and statistics.
 */
export function startWechat(gd: GD, settings: WeChatSettings): wechat_base {
  Object.assign(gd, publisher, statistics);
  return new wechat_base(settings);
}

import type { GD } from '../../center/GD';
import { publisher } from '../../center/hub/publisher';
import { statistics } from '../../center/hub/statistics';
import type { WeChatSettings } from '../../configs';
import { wechat_base } from './wechat_base';

export { wechat_base };

/**
 * Connects the game to WeChat. From then on, the hub handles login, saves, purchases and statistics through the
 * publisher's SDK.
 */
export function startWechat(gd: GD, settings: WeChatSettings): wechat_base {
  Object.assign(gd, publisher, statistics);
  return new wechat_base(settings);
}

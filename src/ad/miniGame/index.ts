import { GD } from '../../center/GD';
import { publisher } from '../../center/hub/publisher';
import { statistics } from '../../center/hub/statistics';

export { wechat_base } from './wechat_base';

// With the mini-game its calls come to the hub.
Object.assign(GD.prototype, publisher, statistics);

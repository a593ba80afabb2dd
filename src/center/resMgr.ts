import { BaseData } from './baseData';

export class ResMgr extends BaseData {
  override showTip(_text: string): void {}
}

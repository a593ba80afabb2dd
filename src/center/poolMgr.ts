import { BaseData } from './baseData';

export class PoolMgr extends BaseData {}

import { BaseData } from '../baseData';

/** Rules that the hub, screens and units share. */
export class GameTool extends BaseData {}

import { defines, enums } from '../../configs';
import { env, type TimerHandle } from '../../engine';
import { ActionMgr } from '../../libs/ActionMgr';
import { Emitter } from '../../libs/Emitter';
import { TableMgr } from '../../libs/TableMgr';
import type { CommonGetDt } from '../../libs/payloads';
import { toolMgr } from '../../libs/toolMgr';
import { UIMgr } from '../../libs/UIMgr';
import type { ui_res } from '../../views/host/ui_res';
import type { GD } from '../GD';
import { BaseData } from '../baseData';
import { BodyMgr } from '../bodyMgr';
import { GameMgr } from '../gameMgr/GameMgr';
import { GameTool } from '../gameTool/GameTool';
import { noPlatform, type Platform } from '../platform';
import { PoolMgr } from '../poolMgr';
import type { NetData, SaveEnvelope } from '../record';
import { ResMgr } from '../resMgr';
import type { Payment } from './orders';
import type { Catalogue } from '../offers/products';

/** What every account-service answers. */
export interface ServiceAnswer<Data = unknown> {
  code: number;
  data?: Data;
  msg?: string;
}

/** The hub's fields and managers. Its operations stand in the other files of this folder, by subject. */
export class HubCore extends BaseData {
  readonly defines = defines;
  readonly enums = enums;

  // Build and test flags
  /** Ordinary logging stays on, and the device clock is the server's. */
  isDebug = false;
  /** Screens show test buttons. */
  isZB = false;
  /** Every guide counts as done. */
  isTestLimitGuide = false;

  // The save
  netData!: NetData;
  cacheData!: SaveEnvelope;
  cacheName = 'wunpa2_gd_data';
  /** By which the device knows the run that has the save. */
  tabId: string | null = null;
  /** The copy that the account service returned at login. */
  severDate: SaveEnvelope | null = null;
  /** Which of the two the player goes on with, where he was asked: the phone's own or the service's. */
  chosenCopy: 'own' | 'other' | null = null;
  /** Saving is allowed: not during a sortie. */
  isSaveCache = true;
  /** When the running day was opened. */
  dayOpenedAt = 0;
  /** The record changed since the last local write, since the last upload. */
  isWaitSave = false;
  /** A write that has begun: how it goes on, and who gets the save's text. */
  saving: { steps: Generator<void, string>; done: (save: string) => void } | null = null;
  isWaitServerSave = false;
  isSpecialSave = false;
  /** The player has been away and may have played on elsewhere: until his login is confirmed the save gets no new stamp. */
  isLoginUnconfirmed = false;
  /** Stopped for good: a ban, another device, or art that can't be had. */
  isGameBan = false;
  /** The first tutorial is running. */
  isNewGuide = true;

  // Services and purchases
  /** False when the operator didn't say which runs and seasons are on: then what belongs to another one stays. */
  isRunKnown = true;
  serverTimeOff = 0;
  /** Seconds since the server clock was asked. */
  severResetTime = 0;
  /** Who waits for the server's time. */
  readonly serverTimeCallbacks: (() => void)[] = [];
  /** Set by whoever waits for the login; hears whether the account service knows the player. */
  loginFunc: ((loggedIn: boolean, why?: string) => void) | null = null;
  /** Attempts left for a ladder call that the service asks to repeat. */
  circleNum = 5;
  isQueryPendingOrder = false;
  /** By order. */
  readonly payments = new Map<string, Payment>();
  /** Who waits for the response of the query that is under way. */
  readonly orderQueryCallbacks: ((isKnown: boolean) => void)[] = [];
  orderWatch: TimerHandle = 0;
  /** The service has said once in this run what is paid and not delivered. */
  areOrdersKnown = false;
  /** The service's copy of the save, when the phone's is newer. */
  rejectedCopy: NetData | null = null;
  readonly reportedOrders = new Set<string>();
  /** What was paid for and is still to be listed for the player. */
  readonly bought: CommonGetDt[] = [];
  /** Hears of the next goods that are delivered. */
  payNextFunc: (() => void) | null = null;
  readonly productIdToReward: Catalogue = {};
  /** Attaches itself when it starts. */
  ad: Platform = noPlatform();
  /** Art by its bare name: there from the start of play. */
  uiRes!: ui_res;

  readonly mgr_table = new TableMgr();
  readonly mgr_game = new GameMgr();
  readonly mgr_tool = toolMgr;
  readonly mgr_action = new ActionMgr();
  readonly mgr_ui = new UIMgr();
  readonly mgr_event = new Emitter();
  readonly gameTool = new GameTool();
  readonly mgr_res = new ResMgr();
  readonly mgr_pool = new PoolMgr();
  readonly mgr_body = new BodyMgr();

  constructor() {
    super();
    const hub = this as unknown as GD;
    this.bindGD(hub);
    for (const manager of [this.mgr_game, this.gameTool, this.mgr_res, this.mgr_pool]) manager.bindGD(hub);
    hub.resetNetData();
  }

  /** Server clock in milliseconds; the device's until a service has told the time. */
  get serverTime(): number {
    return this.isDebug ? env.now() : env.now() + this.serverTimeOff;
  }

  /** A clock that tells no time changes nothing: every stamp of the save goes by it. */
  getServerTimeOff(serverTime?: number): void {
    if (serverTime && Number.isFinite(Number(serverTime))) this.serverTimeOff = serverTime - env.now();
  }

  /** Every response of the account service passes here: code 5 bans the player. */
  dealReturnCode(response: ServiceAnswer): void {
    if (response.code !== 5 || this.isGameBan) return;
    env.error('账号被封禁');
    this.mgr_game.pauseGame();
    this.gd.isBanGame();
    this.ad.channel.userId =
      (response.data as { user_id?: number | string } | undefined)?.user_id ?? this.ad.channel.userId;
    this.open('layer_ban');
  }
}

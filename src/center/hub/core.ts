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

/** An answer from the account service or the game service. */
export interface ServiceAnswer<Data = unknown> {
  code: number;
  data?: Data;
  msg?: string;
}

/** The hub's fields and managers. Its methods are in the other files of this folder, grouped by subject. */
export class HubCore extends BaseData {
  readonly defines = defines;
  readonly enums = enums;

  // Build and test flags
  /** For developers. Among other things, keeps logging on and uses the device's clock instead of the server's. */
  isDebug = false;
  /** Whether screens show test buttons. */
  isZB = false;
  /** Whether all steps of the first tutorial count as done. */
  isTestLimitGuide = false;

  // The save
  netData!: NetData;
  cacheData!: SaveEnvelope;
  /** Key of the player's save in the device's storage. */
  cacheName = 'wunpa2_gd_data';
  /** Identifies this browser tab. If the game is open in several tabs, only the newest one writes the save. */
  tabId: string | null = null;
  /** The save that the account service returned at login. */
  severDate: SaveEnvelope | null = null;
  /** The player's choice if the two saves conflict: the device's own save, or the one from the service. */
  chosenCopy: 'own' | 'other' | null = null;
  /** Whether saving is allowed. It is off during a sortie and while the camp is under attack. */
  isSaveCache = true;
  /** Time at which the daily resets last ran. */
  todayPreparedAt = 0;
  /** Whether the save has changed since it was last written to the device. */
  isWaitSave = false;
  /** The local write in progress: its remaining steps, and a callback that receives the save as text. */
  saving: { steps: Generator<void, string>; done: (save: string) => void } | null = null;
  /** Whether the save has changed since its last upload. */
  isWaitServerSave = false;
  /** Whether the player has won something valuable, so that the next upload shouldn't wait. */
  isSpecialSave = false;
  /**
   * Whether the player has been away and may have played on another device. The save then keeps its timestamp until the
   * login is confirmed.
   */
  isLoginUnconfirmed = false;
  /**
   * Whether the game has stopped and no longer saves, for example after a ban, a login on another device or a lost
   * connection.
   */
  isGameBan = false;
  /** Whether the first tutorial is running. */
  isNewGuide = true;

  // Services and purchases
  /**
   * False if the operator's switches couldn't be loaded. The player's progress in past events and seasons is then not
   * reset.
   */
  areSwitchesLoaded = true;
  /** Milliseconds by which the service's clock is ahead of the device's. */
  serverTimeOff = 0;
  /** Timer for the next request for the server's time, in seconds. It restarts when the server responds. */
  severResetTime = 0;
  readonly serverTimeCallbacks: (() => void)[] = [];
  loginFunc: ((loggedIn: boolean, why?: string) => void) | null = null;
  /** Number of times that a ladder request is repeated while the service is busy. */
  readonly circleNum = 5;
  isQueryPendingOrder = false;
  /** Purchases in progress, by order number. */
  readonly payments = new Map<string, Payment>();
  readonly orderQueryCallbacks: ((hasAnswered: boolean) => void)[] = [];
  orderWatch: TimerHandle = 0;
  /** Whether the service has listed the undelivered orders since the game started. */
  areOrdersKnown = false;
  /** The save from the service, if the game uses the device's own save instead. */
  rejectedCopy: NetData | null = null;
  /** Orders that this version can't deliver. They have already been reported to the operator. */
  readonly reportedOrders = new Set<string>();
  /** Credited purchases that haven't been shown to the player yet. */
  readonly purchasesToShow: CommonGetDt[] = [];
  /** Called once, after the next purchase is delivered. */
  payNextFunc: (() => void) | null = null;
  /** All products for real money, by product id. */
  readonly productIdToReward: Catalogue = {};
  /** The platform facade. It sets this field when it starts. */
  ad: Platform = noPlatform();
  /** Shared pictures and skeletons by name. Available after play has started. */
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
  /** Outlines of the obstacles that stop shots. */
  readonly mgr_body = new BodyMgr();

  constructor() {
    super();
    const hub = this as unknown as GD;
    this.bindGD(hub);
    for (const manager of [this.mgr_game, this.gameTool, this.mgr_res, this.mgr_pool]) manager.bindGD(hub);
    hub.resetNetData();
  }

  /** Server time in milliseconds. It equals the device's time until a service has reported its own. */
  get serverTime(): number {
    return this.isDebug ? env.now() : env.now() + this.serverTimeOff;
  }

  /** Sets the offset between the server's clock and the device's. Ignores an invalid time. */
  getServerTimeOff(serverTime?: number): void {
    if (serverTime && Number.isFinite(Number(serverTime))) this.serverTimeOff = serverTime - env.now();
  }

  /**
   * Handles a ban (code 5). Called for every response of the account service, except when the game only asks for the
   * server's time.
   */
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

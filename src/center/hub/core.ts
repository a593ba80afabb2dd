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

/** An answer of the account service or the game service. */
export interface ServiceAnswer<Data = unknown> {
  code: number;
  data?: Data;
  msg?: string;
}

/** The hub's fields and managers. Its methods are in the other files of this folder, by subject. */
export class HubCore extends BaseData {
  readonly defines = defines;
  readonly enums = enums;

  // Build and test flags
  /** For developers: logging stays on, the device clock is the server's, and days turn without their animation. */
  isDebug = false;
  /** Screens show test buttons. */
  isZB = false;
  /** Every step of the first tutorial counts as done. */
  isTestLimitGuide = false;

  // The save
  netData!: NetData;
  cacheData!: SaveEnvelope;
  /** Key of the player's save in the device's storage. */
  cacheName = 'wunpa2_gd_data';
  /** Identifies this tab among those in which the game is open: only the newest one writes the save. */
  tabId: string | null = null;
  /** The copy that the account service returned at login. */
  severDate: SaveEnvelope | null = null;
  /** The player's choice between two conflicting saves: the device's own or the service's. */
  chosenCopy: 'own' | 'other' | null = null;
  /** Saving is allowed: not on a sortie, nor while the camp is attacked. */
  isSaveCache = true;
  /** When the daily resets were last done. */
  todayPreparedAt = 0;
  /** The save has changed since it was last written to the device. */
  isWaitSave = false;
  /** A local write in progress: its remaining steps, and the callback that gets the save's text. */
  saving: { steps: Generator<void, string>; done: (save: string) => void } | null = null;
  /** The save has changed since its last upload. */
  isWaitServerSave = false;
  /** Something valuable was won: the next upload comes early. */
  isSpecialSave = false;
  /**
   * The player was away and may have played on another device: until his login is confirmed the save gets no new time
   * stamp.
   */
  isLoginUnconfirmed = false;
  /** The game has stopped and saves nothing more, for example after a ban, a login elsewhere or a lost connection. */
  isGameBan = false;
  /** The first tutorial is running. */
  isNewGuide = true;

  // Services and purchases
  /** False when the operator's switches couldn't be loaded: then records of older runs and seasons aren't reset. */
  areSwitchesLoaded = true;
  /** Milliseconds by which the service's clock is ahead of the device's. */
  serverTimeOff = 0;
  /** Seconds towards the next request for the server's time; an answer sets them to 0. */
  severResetTime = 0;
  /** Callbacks that wait for the server's time. */
  readonly serverTimeCallbacks: (() => void)[] = [];
  /** Callback for the result of the login. */
  loginFunc: ((loggedIn: boolean, why?: string) => void) | null = null;
  /** Attempts left for a ladder call that the service asks to repeat. */
  circleNum = 5;
  isQueryPendingOrder = false;
  /** Purchases that were begun, by order. */
  readonly payments = new Map<string, Payment>();
  /** Callbacks that wait for the running query for orders. */
  readonly orderQueryCallbacks: ((hasAnswered: boolean) => void)[] = [];
  orderWatch: TimerHandle = 0;
  /** The service has listed the undelivered orders at least once since the start. */
  areOrdersKnown = false;
  /** The service's copy of the save, when the device's own is used. */
  rejectedCopy: NetData | null = null;
  /** Orders that this version can't deliver, and that the operator was told of. */
  readonly reportedOrders = new Set<string>();
  /** Credited purchases that the player hasn't been shown yet. */
  readonly purchasesToShow: CommonGetDt[] = [];
  /** Called once, after the next delivery. */
  payNextFunc: (() => void) | null = null;
  /** Everything that is sold for money, by product id. */
  readonly productIdToReward: Catalogue = {};
  /** The platform facade, which sets itself here when it starts. */
  ad: Platform = noPlatform();
  /** Shared pictures and skeletons by name, available once play has started. */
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
  /** Outlines of what stops shots. */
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

  /** Sets the offset to the server's clock; an invalid time is ignored. */
  getServerTimeOff(serverTime?: number): void {
    if (serverTime && Number.isFinite(Number(serverTime))) this.serverTimeOff = serverTime - env.now();
  }

  /** Responses of the account service pass here, except the clock's: code 5 bans the player. */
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

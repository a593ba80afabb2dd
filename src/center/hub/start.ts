import { enums } from '../../configs';
import { env } from '../../engine';
import { newNetData, type GearBagEntry, type NetData } from '../record';
import { makeTabOwner, loadSave, noteKillsInUploadedSave, recordDigest, killsInUploadedSave } from '../record/store';
import { fitRecordToTables } from '../record/fitToTables';
import { repaired } from '../record/repair';
import { GEAR_BAG_BY_KIND, ONE_KIND_PER_GEAR_BAG } from './gear';
import { isNewDeviceDay } from './days';
import { hubMixin } from './mixin';

/**
 * Saves are checked from this version on. If the digest is wrong, the save has been modified outside the game. All
 * saves so far have version 1, so none are checked.
 */
const FIRST_CHECKED_VERSION = 16;
/** If the newer save is missing at least this many kills from the older one, the player is asked which save to keep. */
const MIN_KILLS_TO_ASK = 100;
/** Limits for tickets, gear levels and serum. Normal play can't exceed them. */
const SUSPICIOUS_TICKETS = 500;
const MAX_LEVEL = 200;
const SUSPICIOUS_POWER = 10_000;
const RED_QUALITY = 6;

/**
 * Default for saves that have no list of tutorial steps. The tutorial then counts as done. Only new players have an
 * empty list.
 */
const tutorialDone = (): { guides: number[] } => ({ guides: [enums.guide.game10] });

/** Copies the fields of another save, and repairs missing and broken values. */
function copyRepaired(record: object, from: object): void {
  const { guides } = from as Partial<NetData>;
  const isNewcomer = Array.isArray(guides) && !guides.length;
  const defaults = { ...newNetData(0), ...(isNewcomer ? {} : tutorialDone()) };
  const [to, copy, defaultValues] = [record, from, defaults] as Record<string, unknown>[];
  for (const key of Object.keys(copy)) {
    const value = repaired(copy[key], defaultValues[key], key);
    // Balances can't be negative, and days are numbered from 1.
    to[key] = typeof value === 'number' ? Math.max(value, key === 'surviveDay' ? 1 : 0) : value;
  }
}

/** Start of the game. These methods select the save, load the tables and prepare all features. */
export const start = hubMixin({
  /**
   * `done` is called when everything is ready, or with an error if the tables can't be loaded. After an error, `init`
   * can be called again.
   */
  init(done: (error: Error | null) => void): void {
    if (!this.isDebug) env.log = () => {};
    this.loadNewerSave();
    const { netData } = this;
    this.mgr_res.loadAllTable((error, tables) => {
      // If `init` has been called again in the meantime, only the newer call continues.
      if (netData !== this.netData) return;
      if (error) {
        env.error('failed to load the tables', error);
        done(error);
        return;
      }
      this.mgr_table.loadAll(tables, () => this.startFeatures(() => done(null)));
    });
  },

  /** Loads the tables of streets, nights and modes. They aren't needed before the camp is shown. */
  loadLevels(done: (error: Error | null) => void): void {
    this.mgr_res.loadLevelTables((error, tables) => {
      if (tables) {
        this.mgr_table.add(tables);
        this.mgr_game.curGameChapter = this.mgr_game.getCurChapter();
      }
      done(error);
    });
  },

  /**
   * Loads the save that the player has chosen, or the newer of the device's save and the service's. If there is no
   * save, a new game begins.
   */
  loadNewerSave(): void {
    this.tabId = makeTabOwner(this.cacheName);
    const stored = loadSave(this.cacheName);
    this.resetNetData();
    const guides: unknown = stored?.netData.guides;
    if (!stored) env.log('本地无缓存');
    else if (!Array.isArray(guides) || guides.includes(enums.guide.game10)) {
      // Copy the save into a new record, so that new fields exist in older saves and all fields keep their order.
      copyRepaired(this.netData, { ...tutorialDone(), ...stored.netData });
    } else {
      // If the player hasn't finished the tutorial, it starts again. The timestamp is kept, because the player may have
      // reset the game while the service still has the older save. Delivered orders and used codes are kept, so that
      // nothing is credited twice.
      this.netData.netDataDtTime = stored.netData.netDataDtTime ?? 0;
      this.netData.deliveredOrders = stored.netData.deliveredOrders ?? [];
      this.netData.usedCodes = stored.netData.usedCodes ?? [];
    }
    this.chooseServerCopy();

    this.isNewGuide = true;
    if (!this.netData.guides.length) return;
    // The player has already played the tutorial, here or on another device, so any remaining steps are skipped.
    this.doneAllGuide();
    this.netData.isNew = false;
  },

  /**
   * Returns both saves if the newer one lacks much of the progress in the older one. This happens, for example, if the
   * player was offline on one device and later played on another. The player is then asked which save to keep. Returns
   * null if there is no conflict, or after a reset.
   */
  conflictingCopies(): Record<'own' | 'other', NetData> | null {
    const own = loadSave(this.cacheName)?.netData;
    const other = this.severDate?.netData;
    if (!own || !other || own.xxxxxfirstLoginTime !== other.xxxxxfirstLoginTime) return null;
    const [killed, killedThere] = [own, other].map((copy) => copy.roleTitleRecordDt?.killNum);
    const isOlder = own.netDataDtTime < other.netDataDtTime;
    const lostKills = isOlder ? killed - (killsInUploadedSave(this.cacheName) ?? killedThere) : killedThere - killed;
    return lostKills >= MIN_KILLS_TO_ASK ? { own, other } : null;
  },

  chooseServerCopy(): void {
    const server = this.severDate;
    env.log('判断服务器是否有数据', server);
    if (!server) return;
    const isNewer = this.netData.netDataDtTime < server.netData.netDataDtTime;
    if (this.chosenCopy ? this.chosenCopy === 'own' : !isNewer) {
      this.rejectedCopy = server.netData;
      return;
    }
    this.resetServerNetData(server.netData);
    noteKillsInUploadedSave(this.cacheName, this.netData.roleTitleRecordDt.killNum);
    if (server.netData.v < FIRST_CHECKED_VERSION || server.hm === recordDigest(JSON.stringify(server.netData))) return;
    env.error('加密对不上,数据有改动嫌疑,校正Error');
    this.VKRiskReport('netDataChange', 0, 1, 'netDataChange');
  },

  /** Copies a save from a server. Fields that are missing from it keep their values. */
  resetServerNetData(record: object): void {
    env.log('重复制服务端数据');
    // A save without an `edition` needs all migrations.
    copyRepaired(this.netData, { edition: 0, ...record });
  },

  /** Prepares all features. The order of the calls matters, because later ones depend on earlier ones. */
  startFeatures(done: () => void): void {
    const { channel, disanfang } = this.ad;
    fitRecordToTables(this.netData, this.mgr_table);
    // Days are numbered from 1.
    if (!(this.netData.surviveDay >= 1)) this.netData.surviveDay = 1;
    this.migrateRecord();
    if (this.netData.isNew) this.initNewPlayer();
    else channel.uploadRoleInfo();
    this.initPropBattle();
    this.initZB();
    this.initAddPlayerHead();
    this.beginDay();
    const { isOffered, getState } = this.netData.selfChooseRoleGift;
    if (!isOffered && !getState && this.mgr_game.curDay >= disanfang.headInfo.opencharacterday) {
      this.changeSelfChooseGiftTime();
    }
    this.initTaskL();
    this.refineInit();
    this.renewEventTasks();
    this.initNewPlayerPvpState();
    this.upDatePassCheck();
    this.gameTool.initBonuses();
    this.initZombCardBattle();
    this.showShopProducts();
    this.mgr_game.initSnakeReward();
    this.updateOffersForToday();
    this.resetDiscountGiftTime();
    this.redeliverOrdersAndCodes();
    if (this.netData.askedCode) this.redeemCode(this.netData.askedCode, () => {});
    const end = (): void => {
      this.renewPasses();
      done();
    };
    // The player may have paid for a finished pass without getting the rewards yet. Deliver them before the pass is
    // replaced.
    if (!this.isNewGuide) return this.vorn_queryLunXun(end);
    // A new player has no finished pass. Deliveries wait until the tutorial is over.
    this.vorn_queryLunXun();
    end();
  },

  renewPasses(): void {
    this.isCanNextCardPassCheck();
    this.isCanNextRoleBreakPassCheck();
    this.isCanNextMaterialPassCheck();
    this.isCanNextPropPassCheck();
    this.isCanNextPassCheck();
  },

  /** Called when the game starts, and at midnight. */
  beginDay(): void {
    this.initPlayerLoginDay();
    this.initZombCardGachaToday();
    // Reset the records of new event runs now. If this happened at the next start, everything won since midnight would
    // be deleted.
    if (this.areSwitchesLoaded) this.clearActiveDataBySwitch();
    this.updatePvPModeDt();
    this.updateNewPvPModeDt();
    this.updateRankModeDt();
    this.prepareToday();
    this.bossTestIdByTime();
    this.resetSpecialFund();
  },

  /** Runs the daily resets, and sets the defaults that a new save needs once. */
  prepareToday(): void {
    this.openEvents();
    this.initAddResNum();
    this.initSixDayTaskRecord();
    this.recordFirstSignIn();
    this.isNeedInitCarnivalNum();
    this.isTodayFirstGiftRedTime();
    this.isCanGetSignIn();
    this.updateGameModeByDay();
    this.resetAddResNum();
    this.addSixDaySignIn();
    this.resetDaily();
    this.addTask(0, enums.dayTaskType.signIn, 1);
    this.todayPreparedAt = this.serverTime;
  },

  /** Whether a new day has begun since the last daily resets, either on the device or in the game's calendar. */
  hasDayChanged(): boolean {
    const { todayPreparedAt, serverTime, mgr_tool } = this;
    return isNewDeviceDay(todayPreparedAt, serverTime) || !mgr_tool.isToday(todayPreparedAt, serverTime);
  },

  initNewPlayer(): void {
    const { netData } = this;
    const { channel, disanfang } = this.ad;
    if (!netData.lastInstitutePowerTime) {
      this.setLastInstitutePowerTime(0);
      netData.institutePower = this.defines.maxInstitutePower;
    }
    netData.xxxxxfirstLoginTime = this.serverTime;
    netData.playerName = `玩家${channel.userId}`;
    netData.oil = this.defines.maxOil + disanfang.headInfo.startOil;
    const { hp } = this.gameTool.getHeroStats(netData.playerInfo);
    this.addMaxHpByFriend(hp);
    this.addHpByFriend(hp);
    channel.uploadRoleInfoBegan();
  },

  /**
   * Reports balances and levels that normal play can't produce. Also reports the number of top-quality pieces, but only
   * once per player.
   */
  initZB(): void {
    const { netData } = this;
    const report = (key: string, value: number): void => this.VKRiskReport(key, 0, value, key);

    const tickets = {
      celebrationInfo_drawTicket: netData.celebrationInfo.drawTicket,
      turnTableInfo_drawCoin: netData.turnTableInfo.drawCoin,
      newYearTicket: netData.openBoxTwoInfo.keyNum,
      blindBoxTicket: netData.openBlindBoxDt.itemNum,
    };
    for (const [key, count] of Object.entries(tickets)) if (count >= SUSPICIOUS_TICKETS) report(key, count);

    const grown = Object.values(netData.weaponBag).find((weapon) => weapon.level > MAX_LEVEL);
    if (grown) report('equipLevel', grown.level);

    const best = this.countTopGear();
    if (best && !netData.equipRedBestReportNum) {
      netData.equipRedBestReportNum++;
      report('equipRedBest', best);
    }

    if (netData.institutePower > SUSPICIOUS_POWER) {
      report('institutePowerOver', netData.institutePower);
      netData.institutePower = this.defines.maxInstitutePower;
    }
  },

  /**
   * Counts the player's masterpieces of red quality or better that aren't reinforced. Returns 0 if the player's hero
   * carries no weapon of that quality.
   */
  countTopGear(): number {
    const { netData, mgr_table, gameTool } = this;
    const { playerInfo, weaponBag } = netData;
    const weapons = mgr_table.getT_weaponConfig();
    const carried = [playerInfo.weapon_lr, playerInfo.weapon_melee].map((key) => weapons[weaponBag[key]?.type]);
    if (!carried.some((row) => row?.quality >= RED_QUALITY)) return 0;
    const owned = ONE_KIND_PER_GEAR_BAG.flatMap((kind) =>
      Object.values<GearBagEntry>(netData[GEAR_BAG_BY_KIND[kind]!]).map(({ type }) => gameTool.getGearRow(kind, type)),
    );
    return owned.filter((row) => row && row.quality >= RED_QUALITY && row.firmLevel === 1).length;
  },
});

import { enums } from '../../configs';
import { env } from '../../engine';
import { newNetData, type GearBagEntry, type NetData } from '../record';
import { makeTabOwner, loadSave, noteKillsInUploadedSave, recordDigest, killsInUploadedSave } from '../record/store';
import { fitRecordToTables } from '../record/fitToTables';
import { repaired } from '../record/repair';
import { GEAR_BAG_BY_KIND, ONE_KIND_PER_GEAR_BAG } from './gear';
import { isNewDeviceDay } from './days';
import { hubMixin } from './mixin';

/** From this version on the digest shows whether a save was changed from outside. All saves so far have version 1. */
const FIRST_CHECKED_VERSION = 16;
/** When the older save has this many more kills, play would be lost: the player is asked which save to keep. */
const MIN_KILLS_TO_ASK = 100;
/** More than anybody can own by playing. */
const SUSPICIOUS_TICKETS = 500;
const MAX_LEVEL = 200;
const SUSPICIOUS_POWER = 10_000;
const RED_QUALITY = 6;

/** For saves without a list of tutorial steps: the tutorial counts as done. (An empty list belongs to a new player.) */
const tutorialDone = (): { guides: number[] } => ({ guides: [enums.guide.game10] });

/** Copies the fields of another save, with missing and broken values repaired. */
function copyRepaired(record: object, from: object): void {
  const { guides } = from as Partial<NetData>;
  const isNewcomer = Array.isArray(guides) && !guides.length;
  const defaults = { ...newNetData(0), ...(isNewcomer ? {} : tutorialDone()) };
  const [to, copy, defaultValues] = [record, from, defaults] as Record<string, unknown>[];
  for (const key of Object.keys(copy)) {
    const value = repaired(copy[key], defaultValues[key], key);
    // No balance is negative, and the first day is 1.
    to[key] = typeof value === 'number' ? Math.max(value, key === 'surviveDay' ? 1 : 0) : value;
  }
}

/** Start of the game: chooses the save, loads the tables and prepares all features. */
export const start = hubMixin({
  /**
   * `done` runs when everything is ready, or with the error when the tables can't be loaded; then `init` may be called
   * again.
   */
  init(done: (error: Error | null) => void): void {
    if (!this.isDebug) env.log = () => {};
    this.loadNewerSave();
    const { netData } = this;
    this.mgr_res.loadAllTable((error, tables) => {
      // `init` was called again meanwhile: that call has a new record and goes on.
      if (netData !== this.netData) return;
      if (error) {
        env.error('load table error', error);
        done(error);
        return;
      }
      this.mgr_table.loadAll(tables, () => this.startFeatures(() => done(null)));
    });
  },

  /** Loads the tables of streets, nights and modes, which are first needed in the camp. */
  loadLevels(done: (error: Error | null) => void): void {
    this.mgr_res.loadLevelTables((error, tables) => {
      if (tables) {
        this.mgr_table.add(tables);
        this.mgr_game.curGameChapter = this.mgr_game.getCurChapter();
      }
      done(error);
    });
  },

  /** Loads the newer one of the device's save and the service's, or the player's choice. Without either he is new. */
  loadNewerSave(): void {
    this.tabId = makeTabOwner(this.cacheName);
    const stored = loadSave(this.cacheName);
    this.resetNetData();
    const guides: unknown = stored?.netData.guides;
    if (!stored) env.log('本地无缓存');
    else if (!Array.isArray(guides) || guides.includes(enums.guide.game10)) {
      // Copied onto a new record, so that fields which an older save lacks exist, and all keep their order.
      copyRepaired(this.netData, { ...tutorialDone(), ...stored.netData });
    } else {
      // An unfinished tutorial starts again. The time stamp stays, since it may belong to a reset that the service's
      // older copy must not undo; so do delivered orders and codes, which must not be delivered again.
      this.netData.netDataDtTime = stored.netData.netDataDtTime ?? 0;
      this.netData.deliveredOrders = stored.netData.deliveredOrders ?? [];
      this.netData.usedCodes = stored.netData.usedCodes ?? [];
    }
    this.chooseServerCopy();

    this.isNewGuide = true;
    if (!this.netData.guides.length) return;
    // A save that comes from another device skips the rest of the tutorial.
    this.doneAllGuide();
    this.netData.isNew = false;
  },

  /**
   * Both saves, if the newer one lacks much of what was played in the older one: for example after an evening offline
   * on one device and then play on another. The player is asked which to keep. Null without a conflict, and after a
   * reset.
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

  /** Copies a save from a server. Fields that it lacks stay as they are. */
  resetServerNetData(record: object): void {
    env.log('重复制服务端数据');
    // A save without an `edition` has been through no migration yet.
    copyRepaired(this.netData, { edition: 0, ...record });
  },

  /** Prepares all features. The order matters: later steps depend on earlier ones. */
  startFeatures(done: () => void): void {
    const { channel, disanfang } = this.ad;
    fitRecordToTables(this.netData, this.mgr_table);
    // The first day is 1.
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
    // A paid track of a finished pass may still be undelivered: it has to arrive before the pass is replaced.
    if (!this.isNewGuide) return this.vorn_queryLunXun(end);
    // A new player has no finished pass, and deliveries wait until after the tutorial.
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

  /** At every start, and at midnight. */
  beginDay(): void {
    this.initPlayerLoginDay();
    this.initZombCardGachaToday();
    // New event runs are reset now, not at the next start, when it would delete what was won since midnight.
    if (this.areSwitchesLoaded) this.clearActiveDataBySwitch();
    this.updatePvPModeDt();
    this.updateNewPvPModeDt();
    this.updateRankModeDt();
    this.prepareToday();
    this.bossTestIdByTime();
    this.resetSpecialFund();
  },

  /** Daily resets, and what a new save gets once. */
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

  /** Whether a new day has begun since the last daily resets, on the device or in the game's calendar. */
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

  /** Reports balances and levels that can't be reached by playing, and once how much of the best gear somebody has. */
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

  /** Owned masterpieces, red or better and not reinforced; 0 unless the hero carries a weapon of such quality. */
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

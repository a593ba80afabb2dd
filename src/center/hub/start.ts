import { enums } from '../../configs';
import { env } from '../../engine';
import { newNetData, type GearBagEntry, type NetData } from '../record';
import { claimSave, loadSave, noteSentKills, recordDigest, sentKills } from '../record/store';
import { setAsideUnknown } from '../record/unknownIds';
import { repaired } from '../record/repair';
import { LEVELLED_BAGS, KIND_OF_EACH_BAG } from './gear';
import { isNewDeviceDay } from './days';
import { hubMixin } from './mixin';

/** From this version of the save on, a changed copy is noticed by its digest. */
const FIRST_VERSION_WITH_DIGEST = 16;
/** Zombies that nobody fells in passing: whoever has killed so many more has played on. */
const MIN_KILLS_TO_ASK = 100;
/** More than anybody can own by playing. */
const SUSPICIOUS_TICKETS = 500;
const MAX_LEVEL = 200;
const SUSPICIOUS_POWER = 10_000;
const MAX_QUALITY = 6;

/** Whose list of steps is lost is through the tutorial: nobody is to begin again for that. An empty one is a newcomer's. */
const tutorialDone = (): { guides: number[] } => ({ guides: [enums.guide.game10] });

/** Copies what the other has, without its holes. */
function copyRepaired(record: object, from: object): void {
  const { guides } = from as Partial<NetData>;
  const isNewcomer = Array.isArray(guides) && !guides.length;
  const defaults = { ...newNetData(0), ...(isNewcomer ? {} : tutorialDone()) };
  const [to, copy, defaultValues] = [record, from, defaults] as Record<string, unknown>[];
  for (const key of Object.keys(copy)) {
    const value = repaired(copy[key], defaultValues[key], key);
    // Nobody owes anything, and no day comes before the first.
    to[key] = typeof value === 'number' ? Math.max(value, key === 'surviveDay' ? 1 : 0) : value;
  }
}

/** From the stored save to a game that can be entered. */
export const start = hubMixin({
  /** `done` is called once the product catalogue stands, or with the error that kept the tables away; then it may run again. */
  init(done: (error: Error | null) => void): void {
    if (!this.isDebug) env.log = () => {};
    this.chooseRecord();
    const { netData } = this;
    this.mgr_res.loadAllTable((error, tables) => {
      // Somebody had no patience and began again: that run has a record of its own, and is the one to go on.
      if (netData !== this.netData) return;
      if (error) {
        env.error('load table error', error);
        done(error);
        return;
      }
      this.mgr_table.loadAll(tables, () => this.startFeatures(() => done(null)));
    });
  },

  /** What nobody reads before he is in the camp. */
  initLevels(done: (error: Error | null) => void): void {
    this.mgr_res.loadLevelTables((error, tables) => {
      if (tables) {
        this.mgr_table.add(tables);
        this.mgr_game.curGameChapter = this.mgr_game.getCurChapter();
      }
      done(error);
    });
  },

  /** The newer of the device's copy and the server's is played on. Without either the player is new. */
  chooseRecord(): void {
    this.tabId = claimSave(this.cacheName);
    const stored = loadSave(this.cacheName);
    this.resetNetData();
    const guides: unknown = stored?.netData.guides;
    if (!stored) env.log('本地无缓存');
    else if (!Array.isArray(guides) || guides.includes(enums.guide.game10)) {
      // Onto a fresh record: an older save may lack a field, and the members keep their order.
      copyRepaired(this.netData, { ...tutorialDone(), ...stored.netData });
    } else {
      // Whoever stopped within the tutorial begins again. The stamp stays: it may be that of a reset, which must not
      // be undone by the server's older copy. Nor does what was bought before come again.
      this.netData.netDataDtTime = stored.netData.netDataDtTime ?? 0;
      this.netData.deliveredOrders = stored.netData.deliveredOrders ?? [];
      this.netData.usedCodes = stored.netData.usedCodes ?? [];
    }
    this.chooseServerCopy();

    this.isNewGuide = true;
    if (!this.netData.guides.length) return;
    // Nobody who has begun to play elsewhere sees the rest of the tutorial.
    this.doneAllGuide();
    this.netData.isNew = false;
  },

  /**
   * Somebody has played for an evening without a network, and since then elsewhere: the newer copy lacks what the older
   * one has. Then he is asked. Whoever has started all over is somebody else.
   */
  conflictingCopies(): Record<'own' | 'other', NetData> | null {
    const own = loadSave(this.cacheName)?.netData;
    const other = this.severDate?.netData;
    if (!own || !other || own.xxxxxfirstLoginTime !== other.xxxxxfirstLoginTime) return null;
    const [killed, killedThere] = [own, other].map((copy) => copy.roleTitleRecordDt?.killNum);
    const isOlder = own.netDataDtTime < other.netDataDtTime;
    const lost = isOlder ? killed - (sentKills(this.cacheName) ?? killedThere) : killedThere - killed;
    return lost >= MIN_KILLS_TO_ASK ? { own, other } : null;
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
    noteSentKills(this.cacheName, this.netData.roleTitleRecordDt.killNum);
    if (server.netData.v < FIRST_VERSION_WITH_DIGEST || server.hm === recordDigest(JSON.stringify(server.netData)))
      return;
    env.error('加密对不上,数据有改动嫌疑,校正Error');
    this.VKRiskReport('netDataChange', 0, 1, 'netDataChange');
  },

  /** Fields that the server's copy lacks stay as they are. */
  resetServerNetData(record: object): void {
    env.log('重复制服务端数据');
    copyRepaired(this.netData, { edition: 0, ...record });
  },

  /** The order matters: later steps read what earlier ones set. */
  startFeatures(done: () => void): void {
    const { channel, disanfang } = this.ad;
    setAsideUnknown(this.netData, this.mgr_table);
    // There is no day before the first.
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
    this.refreshOffers();
    this.resetDiscountGiftTime();
    this.deliverMissed();
    const end = (): void => {
      this.renewPasses();
      done();
    };
    // Somebody may have paid for a track of a pass that is finished otherwise: it has to come before the pass goes.
    if (!this.isNewGuide) return this.vorn_queryLunXun(end);
    // A newcomer has no pass, and nothing is delivered to him yet.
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
    // A run that begins tonight begins with nothing now: at the next start what is won in it until then would be gone.
    if (this.isRunKnown) this.clearActiveDataBySwitch();
    this.updatePvPModeDt();
    this.updateNewPvPModeDt();
    this.updateRankModeDt();
    this.openDay();
    this.bossTestIdByTime();
    this.resetSpecialFund();
  },

  /** What a save gets on the first start of a day, and of its life. */
  openDay(): void {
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
    this.dayOpenedAt = this.serverTime;
  },

  /** The date has changed since the last look at it, here or by the game's calendar, and the player is still there. */
  isDateOver(): boolean {
    const { dayOpenedAt, serverTime, mgr_tool } = this;
    return isNewDeviceDay(dayOpenedAt, serverTime) || !mgr_tool.isToday(dayOpenedAt, serverTime);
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

  /** Reports what nobody can have come by in play. */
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

  /** Owned pieces of the best make, once the hero carries a weapon of the top quality. */
  countTopGear(): number {
    const { netData, mgr_table, gameTool } = this;
    const { playerInfo, weaponBag } = netData;
    const weapons = mgr_table.getT_weaponConfig();
    const carried = [playerInfo.weapon_lr, playerInfo.weapon_melee].map((key) => weapons[weaponBag[key]?.type]);
    if (!carried.some((row) => row?.quality >= MAX_QUALITY)) return 0;
    const owned = KIND_OF_EACH_BAG.flatMap((kind) =>
      Object.values<GearBagEntry>(netData[LEVELLED_BAGS[kind]!]).map(({ type }) => gameTool.getGearRow(kind, type)),
    );
    return owned.filter((row) => row && row.quality >= MAX_QUALITY && row.firmLevel === 1).length;
  },
});

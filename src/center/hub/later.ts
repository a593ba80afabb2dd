import { hubPart } from './part';

/**
 * What the hub calls and nobody has written yet. Whoever writes a feature takes its names out of this file; a name that
 * stands in another file of this folder, too, is taken from there.
 */
const nothing = <Name extends string>(...names: Name[]): Record<Name, () => void> =>
  Object.fromEntries(names.map((name) => [name, () => {}])) as Record<Name, () => void>;

export const later = hubPart({
  // Start-up steps of features
  ...nothing(
    'initPropBattle',
    'initZombCardGachaToday',
    'initAddPlayerHead',
    'initAddResNum',
    'resetAddResNum',
    'isTodayFirstGiftRedTime',
    'updatePvPModeDt',
    'updateNewPvPModeDt',
    'judgeTurnTableStartTime',
    'judgeStartTime',
    'initCelebrateTime',
    'initKillRewardStartTime',
    'isNeedInitCarnivalNum',
    'judgeSnakeGiftStartTime',
    'judgeOpenBoxTwoStartTime',
    'judgeOpenBlindBoxStartTime',
    'initCardPassPointList',
    'initRoleBreakPassPointList',
    'initMaterialPassPointList',
    'initPropPassPointList',
    'isCanNextCardPassCheck',
    'isCanNextRoleBreakPassCheck',
    'isCanNextMaterialPassCheck',
    'isCanNextPropPassCheck',
    'bossTestIdByTime',
    'initTaskL',
    'getTongxingInfo_cb',
    'initDayTask',
    'initweekTask',
  ),

  addTask(_kind: number, _task: number, _amount: number, _withRedDot = true): void {},

  // Counters of tasks, passes and activities
  addSixDayTask(_task: number, _amount: number): void {},
  addSpecialTaskRecordNum(_amount: number, _counter: number): void {},
  addCarnivalTask(_task: number, _amount: number): void {},
  addPassCheckPoint(_points: number): void {},
  addCardPassCheckPoint(_points: number): void {},
  addOpenTaskVitality(_points: number): void {},
  addBlindBoxTaskVitality(_points: number): void {},
  addCelebrationTaskVitality(_points: number): void {},
  addTurnTableTaskVitality(_points: number): void {},

  // Resources and heroes
  setLastInstitutePowerTime(time: number): void {
    this.netData.lastInstitutePowerTime = time;
    this.sendNetData();
  },
  addMaxHpByFriend(maxHp: number, _uid = 0): void {
    const { playerInfo } = this.netData;
    playerInfo.hp *= maxHp / playerInfo.maxHp;
    playerInfo.maxHp = maxHp;
    this.sendNetData();
  },
  addHpByFriend(hp: number, _uid = 0): void {
    const { playerInfo } = this.netData;
    playerInfo.hp = Math.min(Math.max(hp, 0), playerInfo.maxHp);
    this.sendNetData();
  },

  /** Credits what was paid for; with an order it ends in `vorn_confirmPurchase`. Until then the order stays open. */
  sendPayRewards(
    _productId: string | number,
    _gameOrder?: string | null,
    _isLoad = false,
    _done?: (delivered: true) => void,
  ): void {},
});

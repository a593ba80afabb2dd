import { defines, enums, type GameMode, type TopValueType } from '../../../configs';
import { env, tween, type Point } from '../../../engine';
import type { CommonGetDt } from '../../../libs/payloads';
import type { GD } from '../../../center/GD';
import type { pre_mon } from './pre_mon';

/*
 * The player usually receives a zombie's loot immediately. The loot of bosses on the main line, and all loot in
 * cataclysms, is credited only after a victory.
 */

const { commonType: kind, gameMode, topValueType: item } = enums;

/** Seconds between loot texts at the same position. The shorter interval is for hard levels and cataclysms. */
const TIP_INTERVAL = 0.3;
const QUICK_TIP_INTERVAL = 0.1;
/**
 * Points for killing a zombie on the score ladder, by the zombie's quality. The default is 1. They are multiplied by a
 * factor that depends on the player's tier.
 */
const POINTS_BY_QUALITY: Record<number, number> = { 2: 5, 3: 50 };
const GEAR: readonly number[] = [kind.meleeW, kind.lrW, kind.armor, kind.belt, kind.helmet, kind.ornament];
const CARDS = ['normalMonthCard', 'superMonthCard', 'eternityCard'] as const;

const rollPerMille = (perMille: number): boolean => 1000 * env.random() <= perMille;

/**
 * Multiplies an amount and rounds it down. If the bonus is too small to add a whole item, it becomes a chance of one
 * more.
 */
function scaleAmount(amount: number, factor: number): number {
  const sum = Math.floor(amount * factor);
  return factor > 1 && sum === amount && env.random() < amount * factor - sum ? sum + 1 : sum;
}

/** Applies the loot bonus of the killer, then the bonus of each month card. */
function withBonuses({ gd, killRewardBuff }: pre_mon, amount: number): number {
  const { netData } = gd;
  let sum = scaleAmount(amount, 1 + killRewardBuff / 100);
  CARDS.forEach((card, i) => {
    if (netData[card].getState) sum = scaleAmount(sum, 1 + defines.monthCardGain[i]);
  });
  return sum;
}

/** Shows the texts for loot one after another, even if the zombie has already left the field. */
class LootTips {
  private readonly pos: Point;
  private count = 0;
  constructor(
    private readonly zombie: pre_mon,
    private readonly interval: number,
  ) {
    this.pos = zombie.node.toWorld(0, 0);
  }
  show({ cType, cId, cNum }: CommonGetDt): void {
    const { gd, curMapType, node } = this.zombie;
    const tip = { pos: this.pos, type: cType, ID: cId, num: cNum, mapType: curMapType };
    const showTip = (): void => gd.emit('onShowGetMaterial', tip);
    const wait = this.count++ * this.interval;
    if (wait) tween(node.parent!).delay(wait).call(showTip).start();
    else showTip();
  }
}

export function dropLoot(zombie: pre_mon): void {
  const { gd, initRoleDt } = zombie;
  const { mgr_game, mgr_table } = gd;
  const mode: GameMode = mgr_game.gameModeType;
  if (mode === gameMode.normal) getReward(zombie);
  else if (mode === gameMode.hard) getReward2(zombie, initRoleDt.reward2, true);
  else if (mode === gameMode.cataclysm) {
    const { levelReward } = mgr_table.getT_cataclysmConfig()[mgr_game.curLoadMapId] ?? {};
    getReward2(zombie, levelReward?.[initRoleDt.quality - 1] ?? [], false);
  } else if (mode === gameMode.rank) getReward3(zombie);
}

/**
 * Drops loot on the main line. The format of an entry is "item_chance_base". Chances are per mille, and the base amount
 * grows with the zombie's level.
 */
function getReward(zombie: pre_mon): void {
  const { gd, initRoleDt, level, isBoss } = zombie;
  const { mgr_game, gameTool } = gd;
  const tips = new LootTips(zombie, TIP_INTERVAL);
  const found: CommonGetDt[] = [];
  for (const text of initRoleDt.reward) {
    const [cId, chance, base] = text.split('_').map(Number);
    if (!rollPerMille(chance)) continue;
    const cNum = withBonuses(zombie, gameTool.getLevelUpDt(level, initRoleDt.upLevelDtParam[0], base));
    if (!cNum) continue;
    const drop = { cType: kind.item, cId, cNum };
    found.push(drop);
    if (isBoss) mgr_game.setBossRewardItem(cId, cNum);
    else {
      gd.addTopValue(cNum, cId as TopValueType);
      tips.show(drop);
    }
  }
  if (isBoss) {
    gd.open('layer_bossBox', [...found]);
  }
  dropKillToken(zombie, tips, found);
  mgr_game.setGoOutItemNum_hard(found);
}

/**
 * Drops loot in hard levels and cataclysms. The format of an entry is "chance_kind_id_amount", with chances per mille.
 * If `isCredited` is false, the player receives the loot only after the victory.
 */
function getReward2(zombie: pre_mon, drops: readonly string[], isCredited: boolean): void {
  const { gd } = zombie;
  const tips = new LootTips(zombie, QUICK_TIP_INTERVAL);
  const found: CommonGetDt[] = [];
  for (const text of drops) {
    const [chance, cType, cId, base] = text.split('_').map(Number);
    if ((cType !== kind.item && !GEAR.includes(cType)) || !rollPerMille(chance)) continue;
    const loot = openBoxes(gd, { cType, cId, cNum: withBonuses(zombie, base) });
    if (isCredited) gd.gameTool.creditRewards(loot);
    for (const one of loot) tips.show(one);
    found.push(...loot);
  }
  dropKillToken(zombie, tips, found);
  gd.mgr_game.setGoOutItemNum_hard(found);
}

/** Adds points on the score ladder, where zombies don't drop loot. */
function getReward3(zombie: pre_mon): void {
  const { gd, initRoleDt } = zombie;
  const { ratioNum } = gd.mgr_table.get_gameRankConfig()[gd.netData.rankModeDt.curPart];
  const cNum = (POINTS_BY_QUALITY[initRoleDt.quality] ?? 1) * ratioNum;
  gd.mgr_game.addGameRankScore(cNum);
  new LootTips(zombie, TIP_INTERVAL).show({ cType: kind.item, cId: item.rankModeSorce, cNum });
}

/** If the loot is a box of gear or chips, returns its contents. Otherwise, returns the loot unchanged. */
function openBoxes({ gameTool }: GD, loot: CommonGetDt): CommonGetDt[] {
  const { cType, cId, cNum } = loot;
  if (cType !== kind.item) return [loot];
  const gear = gameTool.getWeaponByType(cId, cNum);
  if (gear.length) return gear.map((code) => gameTool.readGearCode(code));
  const chips =
    cId === item.randomSlug
      ? gameTool.getSlupByEndLess(cId, cNum)
      : CHIP_BOXES.includes(cId)
        ? gameTool.getRanSlugByNum(cId, cNum)
        : [];
  return chips.length ? chips.map((chip) => ({ cType: kind.slug, cId: chip, cNum: 1 })) : [loot];
}
const CHIP_BOXES: readonly number[] = [item.randomSlug_white, item.randomSlug_green, item.randomSlug_blue];

/** During the kill event, a zombie sometimes drops a token. The player receives it immediately, even in a cataclysm. */
function dropKillToken({ gd }: pre_mon, tips: LootTips, found: CommonGetDt[]): void {
  const { killRewardShowNum, killRewardMaxMoneyOneDay } = defines;
  if (!gd.mgr_game.killRewardActivityInfo.isStart1) return;
  if (gd.netData.killRewardInfo.moneyNumOneDay >= killRewardMaxMoneyOneDay) return;
  if (100 * env.random() > killRewardShowNum) return;
  const token = { cType: kind.item, cId: item.partKillReward, cNum: 1 };
  found.push(token);
  gd.setPartMoneyNum(1);
  gd.setMoneyNumOneDay(1);
  tips.show(token);
}

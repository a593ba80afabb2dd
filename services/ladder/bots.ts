import { CAST, SKINS } from '../../content/heroes/cast';
import { seededRandom } from '../../content/world/random';
import type { PvpLineup } from '../../src/center/gameTool/lineups';
import { collectionsOf, fighter, LEADER, some } from './belongings';
import { strengthOf } from './strength';

/** Names of the bots on all ladders. A bot's id is the position of its name in this list, starting at 1. */
const NAMES = `天台种菜的 今天也没睡 隔壁老宋 不吃香菜 三号楼道长 半包压缩饼干 猫在值夜班 小林不慌 退休保安 收音机还响
  修表匠阿德 路灯下见 先吃饭再说 二楼有动静 白衬衫 雨停就走 旧城区快递 手电筒没电 老地方煮面 别敲门
  阿May 桥洞诗人 胖丁丁 一只左手套 凌晨四点半 罐头品鉴师 南门豆浆 沉默的扳手 早睡失败 地下车库住户
  陈皮糖 五金店少东 城北小霸王 慢半拍 卷帘门 晒被子要紧 银杏路七号 会修电梯 两斤橘子 夜班车司机
  听说有热水 木棍也行 沙发守护者 倒数第一名 阳台望风 老板加个蛋 蓝胶鞋 不留姓名 铁皮屋顶 江边散步的
  电量百分之一 明天再逃 汽水有气 北站检票员 云朵修理工 旧书摊主 两点一线 晚风和狗 缝纫机踩飞快 七楼没电梯
  口哨三长两短 备用钥匙 一锅乱炖 西街理发师 长跑第四名 信号两格 月亮值日生 麻绳专家 糖炒栗子 井盖收藏家
  小号螺丝刀 雪糕化了 钟楼敲钟人 有事请留言 轮胎叠叠乐 腌菜坛子 十字路口 拖鞋战神 青石板 望远镜里见
  大声念课文 搬砖的周周 风筝断线 最后一班岗 铜锅涮肉 热带鱼饲养员 口袋里有糖 红砖小院 单车少年 老花镜
  米缸见底 楼上弹琴的 暖壶一号 逆风骑行 守塔的人 针线包 玻璃弹珠 夜路走多了 冬瓜汤 灯还亮着`.split(/\s+/);

export const BOT_COUNT = NAMES.length;

/** The part of a player's profile that other players see. */
export interface PublicProfile {
  nickname: string;
  headicon: number;
  avatar_frame: number;
  role_title: number;
  role_skin_id: number;
}

/** Titles that players unlock over time, and the first day of each. */
const TITLES = [
  [1, 2],
  [2, 7],
  [3, 30],
  [4, 100],
  [5, 200],
  [6, 365],
];
const LEADER_SKINS = Object.keys(SKINS)
  .map(Number)
  .filter((id) => SKINS[id].hero === LEADER);
/** The first game days on which some bots have a skin and a pet. */
const FIRST_SKIN_DAY = 60;
const FIRST_PET_DAY = 45;
const PETS = [1, 2, 3, 4, 5];

const skinOf = (id: number, day: number): number =>
  day < FIRST_SKIN_DAY || id % 3 ? 0 : LEADER_SKINS[Math.floor(id / 3) % LEADER_SKINS.length];

export const profileOf = (id: number, day: number): PublicProfile => ({
  nickname: NAMES[id - 1],
  headicon: id % 4 ? 1 + (id % Object.keys(CAST).length) : 1,
  avatar_frame: day < 100 ? 1 : 1 + (id % 4),
  role_title: id % 5 ? TITLES.reduce((worn, [title, from]) => (day >= from ? title : worn), 0) : 0,
  role_skin_id: skinOf(id, day),
});

/**
 * Companions, sorted by rarity. Each team has up to three of the rarest ones, even early in the game, because players
 * prefer to level them up.
 */
const COMPANIONS = Object.keys(CAST)
  .map(Number)
  .filter((id) => id !== LEADER)
  .sort((a, b) => CAST[a].quality - CAST[b].quality || a - b);
const RAREST = 7;
const RARE_PLACES = 3;
const companionCount = (day: number): number => Math.min(5, 1 + Math.floor(day / 5));

/**
 * Returns a bot's team on a game day, generated from the game's own tables. The same arguments always give the same
 * team.
 */
export function botTeam(id: number, day: number): PvpLineup {
  const random = seededRandom(id * 1000);
  const recruitRandom = seededRandom(id);
  const heroes = [
    LEADER,
    ...some(COMPANIONS.slice(-RAREST), RARE_PLACES, recruitRandom),
    ...some(COMPANIONS.slice(0, -RAREST), COMPANIONS.length, recruitRandom),
  ].slice(0, 1 + companionCount(day));
  return {
    survivalDay: Math.floor(day),
    petList: day < FIRST_PET_DAY || id % 2 ? [] : [PETS[(id / 2) % PETS.length]],
    pvpList: [...heroes, -1, -1, -1, -1, -1].slice(0, 6),
    pvpPlayerInfoList: heroes.map((hero, i) => fighter(hero, i, day, hero === LEADER ? skinOf(id, day) : 0, random)),
    ...collectionsOf(day, random),
  };
}

/** Ids of the bots whose average strength counts as the typical strength on a day. */
const SAMPLE = [11, 44, 77];
/** Strengths are calculated for every `STEP`th day, when they are first needed. */
const STEP = 4;
const LAST_STEP = 128;
const strengths: number[] = [];
function strengthAt(step: number): number {
  const day = 1 + STEP * step;
  const mean = (): number => SAMPLE.reduce((sum, id) => sum + strengthOf(botTeam(id, day)), 0) / SAMPLE.length;
  return (strengths[step] ??= mean());
}

/** Calculates all strengths in advance, in small steps. Otherwise, the first players of the day would have to wait. */
export async function prepareStrengths(): Promise<void> {
  for (let step = 0; step <= LAST_STEP; step++) {
    strengthAt(step);
    await new Promise((go) => setTimeout(go));
  }
}

/**
 * Players combine items that match, but bots choose at random. Until the day `untilDay`, players therefore fight better
 * than bots whose teams are equally strong. This advantage starts at the fraction `part` of their strength and declines
 * to 0.
 */
const EDGE_OF_PLAYERS = { part: 0.15, untilDay: 120 };
const edgeOn = (day: number): number => 1 + EDGE_OF_PLAYERS.part * Math.max(0, 1 - day / EDGE_OF_PLAYERS.untilDay);

/** Returns the factor by which players with this strength usually fight better than bots. */
export const usualEdgeAt = (strength: number): number => edgeOn(dayOfStrength(strength));

/** Returns the typical strength of players on a game day. */
export const usualStrengthOn = (day: number): number => strengthAt(Math.round((day - 1) / STEP)) / edgeOn(day);

/** Returns the game day on which this strength is typical for bots. */
export function dayOfStrength(strength: number): number {
  let step = 0;
  for (let jump = LAST_STEP / 2; jump >= 1; jump /= 2) if (strengthAt(step + jump) <= strength) step += jump;
  const [from, to] = [strengthAt(step), strengthAt(step + 1)];
  return Math.round(1 + STEP * (step + Math.min(Math.max((strength - from) / (to - from), 0), 1)));
}

import { modes as limits } from './defines/modes';
import { battle } from './enums/battle';

const { gameMode } = battle;

/**
 * The daily challenges, in the order of their cards. In each challenge, the player kills as many zombies as possible,
 * up to 500, within a limited time.
 *
 * To add a sixth challenge, add a row here, a map in `content/world/maps/modes.ts`, and the picture `challenge_6` in
 * `art/screens/modes.ts`. Its results are saved as `gameMode6Dt`.
 *
 * `requiredKills` is the number of kills in the previous challenge that unlocks this one. `rewards` contains the
 * rewards for 500 kills: the number of hero shards, the amount of material, and an item with its amount. `moneyBox1` is
 * a gold pack, which contains more gold on later game days.
 */
export const CHALLENGES = {
  1: {
    mode: gameMode.challenge,
    name: '停车场大作战',
    intro: '停车场里挤满了丧尸。四分钟内能放倒多少？',
    maps: limits.gameModeMapIdList[0],
    requiredKills: 0,
    rewards: [8, 1500, 'moneyBox1', 6],
  },
  2: {
    mode: gameMode.challenge2,
    name: '超级挑战',
    intro: '放学铃响了，来的却不是学生。它们更结实，也更快。',
    maps: limits.gameModeMapIdList[1],
    requiredKills: limits.gameMode2Limit,
    rewards: [10, 2500, 'moneyBox1', 9],
  },
  3: {
    mode: gameMode.challenge3,
    name: '极限挑战',
    intro: '撤离点早已失守，想拿走研究剂，先过尸群这一关。',
    maps: limits.gameModeMapIdList[3],
    requiredKills: limits.gameMode3Limit,
    rewards: [12, 3000, 'refineItem', 30],
  },
  4: {
    mode: gameMode.challenge4,
    name: '隐藏挑战',
    intro: '夜里的水厂，机器声盖住了脚步声。',
    maps: limits.gameModeMapIdList[4],
    requiredKills: 500,
    rewards: [14, 3500, 'refineItem', 40],
  },
  5: {
    mode: gameMode.challenge5,
    name: '终极挑战',
    intro: '血月之下的采石场，只有最强的营地敢来。',
    maps: limits.gameModeMapIdList[5],
    requiredKills: limits.gameMode5Limit,
    rewards: [16, 4000, 'refineItem', 50],
  },
} as const;

export type ChallengeNumber = keyof typeof CHALLENGES;
export const CHALLENGE_NUMBERS = Object.keys(CHALLENGES).map(Number) as ChallengeNumber[];

/** Tuning of the fight. Distances in world pixels, times in seconds of game time, angles in degrees. */
export const battle = {
  // Companions: farther than this from the hero they break off a fight after a while, and come back
  followRange: 50,
  /** In challenges, endless defence, rank mode and the boss trials. */
  followRange1: 150,
  /** Nothing reads it: on the broken bridge they stand still. */
  followRange2: 10000,
  /** How far they look for enemies; how far they shoot depends on the weapon. */
  fireRange: 300,
  /** A companion who gets no nearer to the hero for this long is set down beside him. */
  flashLimitTime: 4,

  // Familiars (`otherOne…`): a phantom or bats (`bianfu`) that come with a hero's skin. Follow distance by the slot in
  // their id
  followRangeBianfu: [50, 80, 110],
  /** Nothing reads it. */
  followRangeBianfu1: [150, 160, 170],
  otherOneFindMonRange: 800,
  /** Farther than this from its target it jumps there, else it walks. */
  otherMoveTypeRange: 150,
  otherOneAtkRange: 80,
  /** The same of a bat. */
  bianfuAtkRange: 140,
  /** Nothing reads it. */
  otherOneChongTime: 0.11,
  /** Pixels in a sixtieth of a second: in a phantom's dash, and else. */
  otherSkillSpeed: 40,
  otherOneSpeed: 2.8,
  /** From the beginning of an attack until the next is possible, if the first is over by then. */
  otherOneAtkCount: 0.1,

  // Pets
  /** By pet type from 1. */
  petfollowRange: [180, 120, 150, 120, 120],
  /** Time until a pet can attack again: after a pounce; after a shot or thrown sand. */
  petSkillCd: 0.5,
  petDogSkillCd: 0.5,
  /** Time between two hits that may blind, as a rule. */
  blinLimitTime: 4,

  // Zombies, also summoned ones
  /** How long a zombie goes on hunting whom it no longer sees. */
  monfireTime: 4,
  callMonLimitNum: 5,
  /** How long a summoned zombie lives. */
  callMonRunTime: 5,
  callMonSpineIdList: [1],
  /** Once a black hole has let go of a boss, or of anybody else, none can catch it again for this long. */
  bossBlackHoleCd: 10,
  monBlackholeCd: 5,
  /** From one stun of a zombie, or of a boss, until the next is possible. */
  giddyLimitTime1: 1,
  giddyLimitTime2: 10,
  /** A throw: height of its curve, radius in which it looks for a victim where it lands, speed. */
  throwDt: [400, 40, 900],
  /** Angle between the pellets of a spread shot. */
  monShrapnelBAngle: 10,

  // Heroes and their skills
  /** Defence at which half of a hit comes through. */
  halvingDefence: 1500,
  /** Time until a unit looks again whether it can attack. */
  canAtkFrame: 0.048,
  shrapnelBAngle: 3,
  /** Length of a laser beam. */
  specialLength: 1000,
  rageBuffTime: 3,
  /** Time until a hero can open a black hole again. */
  blackHoleCd: 4.5,
  /** From one stun of a hero until the next is possible. */
  giddyLimitTimePlayer: 2,
  /** From the end of invincibility, or from healing when hit, until it can come again: against zombies, and in duels. */
  dotBuffLimitTime: 0.5,
  dotPvPBuffLimitTime: 1.5,
  /** Ground that slows does so for a third of this longer than the time between its ticks. */
  dotUseTime: 0.3,
  /** Time between two ticks of black holes, burning and slowing ground; share of the hit that fire deals in each. */
  fireBHurtTime: 0.5,
  fireBHurtRatio: 0.25,
  /** Radius of a shell's blast. */
  shellRange: 90,
  /** Lightning gun: time between strikes, search range, radius. */
  leiqiangDt: [3.5, 500, 80],
  /** Thunderbolt prop: search range, radius, strength. */
  thunderboltDt: [150, 60, 30],
  /** Damage of each second of bleeding: so many times the prop's own bonus. */
  bleedingRaito: 5,
  /** A unit's circle is taken this much smaller in overlap tests. */
  circleBodyErrorNum: 5,

  /** Seconds between two strollers in the camp. */
  creatNpcTime: 6,

  /**
   * Weather of a cataclysm, by `gameWeatherType` from 1.
   * Rain: heroes move slower, attack slower. Fog: shots stray by this angle.
   * Night: zombies move faster, attack faster, hit harder.
   * Blood moon: zombies search farther, attack faster, hit harder, heal by their damage.
   */
  weatherDt: [[0.1, 0.5], [30], [0.5, 0.5, 0.2], [2, 0.2, 0.2, 2]],

  /** Area of a slam: the small one, the great one. */
  thumpPoints: [
    [
      [-38, -30],
      [41, -31],
      [69, 1],
      [37, 30],
      [-36, 31],
      [-70, 1],
    ],
    [
      [-82, -54],
      [0, -67],
      [113, -38],
      [134, 6],
      [98, 46],
      [0, 72],
      [-87, 55],
      [-140, 3],
    ],
  ],

  /** Outlines by body type: the bar of plain shots (`isSpecialBullets`), and the blade of a sword's wave. */
  bulletPoints: [bar(74), blade()],
  /** The bar of all other shots, and of all on the broken bridge. Nothing reads its blade. */
  bulletBridgePoints: [bar(100), blade()],

  /** Decorations that stop shots and hide who is behind them, and those drawn above the units. */
  decStopList: [24, 25, 26, 29, 32, 64, 69, 75, 77, 92, 102, 103, 104, 105, 121, 122, 123, 127],
  decMaxZindexList: [29, 32, 69, 75, 10000, 10001],

  // Weights of the sort keys of lists
  /** Level, kind, quality, what can be merged, what fits the chosen piece. */
  equipSortNum: [1000, 100000, 10000000, 100000000, 200000000],
  crystalSortNum: [1000, 100000, 10000000, 100000000, 200000000, 300000000],
  /** Quality, level, the player's hero, members of the team, favourites. */
  roleSortNum: [1000, 10000, 100000000, 10000000, 20000000],
  /** What the key of a busy, a working and a dead hero is divided by in the pickers. */
  roleSubSortNum: [10, 100, 1000],
};

function bar(length: number): number[][] {
  return [
    [0, -10],
    [length, -10],
    [length, 10],
    [0, 10],
  ];
}

function blade(): number[][] {
  return [
    [-17, -38],
    [-20, -85],
    [39, -1],
    [39, 12],
    [13, 38],
    [-16, 38],
    [9, 12],
    [8, -10],
  ];
}

/** Battle settings. Distances are in world pixels, times in seconds of game time, and angles in degrees. */
export const battle = {
  // Companions. `followRange` is the maximum distance from the hero at which they fight
  followRange: 50,
  /** Replaces `followRange` in challenges, endless defence, rank mode and the boss trials. */
  followRange1: 150,
  /** Currently unused, because companions don't move on the broken bridge. */
  followRange2: 10000,
  /** Distance at which companions notice enemies. Their shooting range depends on the weapon. */
  fireRange: 300,
  /** If a companion doesn't get closer to the hero for this long, it is moved next to the hero. */
  flashLimitTime: 4,

  // Familiars (`otherOne…`): a phantom or bats (`bianfu`), which belong to a hero's skin. `followRangeBianfu` contains
  // the distances at which they follow the hero, indexed by the number at the end of a familiar's id
  followRangeBianfu: [50, 80, 110],
  /** Currently unused. */
  followRangeBianfu1: [150, 160, 170],
  otherOneFindMonRange: 800,
  /** Familiars teleport to targets that are farther away than this, and walk to all others. */
  otherMoveTypeRange: 150,
  otherOneAtkRange: 80,
  /** Attack range of a bat. `otherOneAtkRange` is that of a phantom. */
  bianfuAtkRange: 140,
  /** Currently unused. */
  otherOneChongTime: 0.11,
  /** Speed of a phantom during its dash, in pixels per 1/60 s. `otherOneSpeed` is its normal speed. */
  otherSkillSpeed: 40,
  otherOneSpeed: 2.8,
  /** Minimum time between the starts of two attacks by a familiar. */
  otherOneAtkCount: 0.1,

  // Pets
  /** Distance from its owner at which a pet starts to follow, by pet type from 1. */
  petfollowRange: [180, 120, 150, 120, 120],
  /** Cooldown after a pounce. `petDogSkillCd` is the cooldown after a shot or after throwing sand. */
  petSkillCd: 0.5,
  petDogSkillCd: 0.5,
  /** Interval at which a pet regains the ability to blind its target. */
  blinLimitTime: 4,

  // Zombies, including summoned ones
  /** Time for which a zombie hunts a target that it can no longer see. */
  monfireTime: 4,
  callMonLimitNum: 5,
  /** Time after which a summoned zombie disappears. */
  callMonRunTime: 5,
  callMonSpineIdList: [1],
  /** Time for which a boss is immune to black holes after leaving one. `monBlackholeCd` is for all other units. */
  bossBlackHoleCd: 10,
  monBlackholeCd: 5,
  /** Minimum time between two stuns of the same zombie. `giddyLimitTime2` is for bosses. */
  giddyLimitTime1: 1,
  giddyLimitTime2: 10,
  /** Thrown objects: height of the curve, radius in which a target is hit, and speed. */
  throwDt: [400, 40, 900],
  /** Angle between two projectiles of a spread shot. */
  monShrapnelBAngle: 10,

  // Heroes and their skills
  /** Amount of defence that halves the damage. */
  halvingDefence: 1500,
  /** Interval at which a unit checks whether it can attack. */
  canAtkFrame: 0.048,
  shrapnelBAngle: 3,
  /** Length of a laser beam. */
  specialLength: 1000,
  rageBuffTime: 3,
  /** Cooldown of a hero's black hole. */
  blackHoleCd: 4.5,
  /** Minimum time between two stuns of the same hero. */
  giddyLimitTimePlayer: 2,
  /** Cooldown of invincibility and of healing when hit. `dotPvPBuffLimitTime` is for duels. */
  dotBuffLimitTime: 0.5,
  dotPvPBuffLimitTime: 1.5,
  /**
   * Determines how long slowing ground slows a unit each time: `fireBHurtTime + dotUseTime / 3`. This is slightly
   * longer than the interval at which the ground takes effect.
   */
  dotUseTime: 0.3,
  /**
   * Interval at which a black hole, burning ground or slowing ground takes effect. Each time, burning ground deals
   * `fireBHurtRatio` times the damage of the hit that created it.
   */
  fireBHurtTime: 0.5,
  fireBHurtRatio: 0.25,
  /** Radius of an exploding shell. */
  shellRange: 90,
  /** Lightning gun: cooldown, search range, and radius of a strike. */
  leiqiangDt: [3.5, 500, 80],
  /** Thunderbolt prop: search range, radius of a strike, and damage as a multiple of the prop's bonus. */
  thunderboltDt: [150, 60, 30],
  /** Damage that bleeding deals per second, as a multiple of the prop's bonus. */
  bleedingRaito: 5,
  /** The radius of a unit is reduced by this distance when overlaps are checked. */
  circleBodyErrorNum: 5,

  /** Interval at which another hero takes a walk through the camp. */
  creatNpcTime: 6,

  /**
   * Effects of the weather in a cataclysm, by `gameWeatherType` from 1.
   * Rain: heroes move and attack more slowly.
   * Fog: bullets deviate by up to this number of degrees.
   * Night: zombies move faster, attack faster, and deal more damage.
   * Blood moon: zombies notice heroes from farther away, attack faster, deal more damage, and heal when they deal
   * damage.
   */
  weatherDt: [[0.1, 0.5], [30], [0.5, 0.5, 0.2], [2, 0.2, 0.2, 2]],

  /** Outlines of the areas that a small and a large slam hit. */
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

  /** Outlines of shots by body type: a bar for plain shots (`isSpecialBullets`), and a blade for sword waves. */
  bulletPoints: [bar(74), blade()],
  /** A longer bar for all other shots, and for every shot on the broken bridge. The blade is unused. */
  bulletBridgePoints: [bar(100), blade()],

  /**
   * Decorations that stop shots and hide the units behind them. `decMaxZindexList` contains decorations that are drawn
   * above units.
   */
  decStopList: [24, 25, 26, 29, 32, 64, 69, 75, 77, 92, 102, 103, 104, 105, 121, 122, 123, 127],
  decMaxZindexList: [29, 32, 69, 75, 10000, 10001],

  // Weights for sorting lists
  /**
   * Weights for sorting gear: level, kind, quality, whether the piece can be merged, and whether it matches the
   * selected piece.
   */
  equipSortNum: [1000, 100000, 10000000, 100000000, 200000000],
  crystalSortNum: [1000, 100000, 10000000, 100000000, 200000000, 300000000],
  /** Weights for sorting heroes: quality, level, the player's own hero, team members, and favourites. */
  roleSortNum: [1000, 10000, 100000000, 10000000, 20000000],
  /** Divisors that move busy, working and dead heroes towards the end of the list when the player chooses a hero. */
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

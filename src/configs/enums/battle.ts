/** Game modes, maps, and the states and types of units. */
export const battle = {
  /** The numbers are historical and don't match the names. */
  gameMode: {
    normal: 0,
    challenge: 1,
    challenge2: 2,
    endLessDef: 3,
    hard: 4,
    challenge3: 5,
    rank: 6,
    cataclysm: 7,
    bossTest: 8,
    endLessDef2: 9,
    endLessDef3: 10,
    challenge4: 11,
    brokenBridge: 12,
    pvp: 13,
    newYearBossTest: 14,
    newPlayerPvp: 15,
    endLessDef4: 16,
    challenge5: 17,
  },

  /** Weather of a sortie in a cataclysm. `defines.weatherDt[value - 1]` contains its effects. */
  gameWeatherType: { clearDay: 0, rainyDay: 1, foggyDay: 2, night: 3, bloodMoon: 4 },

  /** gameOut: no map has loaded yet. outMap: outside the camp. room: inside a house. defBuild: unused. */
  mapType: { gameOut: 0, outMap: 1, room: 2, camp: 3, defBuild: 4 },

  dir: { left: 1, right: 2 },

  /** The kind of unit that passes through a door. */
  mover: { hero: 1, pet: 2 },

  roleState: { standby: 1, move: 2, atk: 3, die: 4 },
  petState: { standby: 1, move: 2, search: 3, atk: 4 },
  monState: { standby: 1, move: 2, atk: 3, die: 4, shout: 5 },
  /** State of a companion or familiar. normal: stays with the hero. fire: fights. follow: returns to the hero. */
  friendAiMode: { normal: 1, fire: 2, follow: 3 },
  petAiMode: { normal: 1, search: 2, follow: 3, atk: 4 },
  /**
   * State of a zombie. normal: walks around. fire: hunts a target. lose: pauses after a walk. back: pauses after losing
   * its target.
   */
  monAiMode: { normal: 1, fire: 2, lose: 3, back: 4 },

  /** Attacks of zombies, in this order: bite, shot, bomb, explosion, slam, several bombs, summoning, spread shot. */
  atkWay: { melee: 1, long_range: 2, throw: 3, explosion: 4, thump: 5, throwMore: 6, call: 7, throwRadio: 8 },

  /**
   * Markers on the ground that warn of a zombie's area attack. Each number is also the number of the marker's picture.
   */
  atkWarnTip: { throw: 1, thump: 2, thump2: 3 },

  /** Types of projectiles. A shell explodes and hits everything within a radius. A throw follows a curve to a point. */
  bulletDamageType: { bullet: 1, shell: 2, throw: 3, bomb: 4 },

  /** The source of a hit or a heal. */
  hurtFromId: {
    /** The player's hero. This is also the hero's unit id. */
    gamePlayer: 'gamePlayer',
    /** A companion, or any hero on the player's side in a duel. */
    partner: 'partner',
    monster: 'monster',
    pvpEnemy: 'pvpEnemy',
    bandage: 'bandage',
    suckBlood: 'suckBlood',
    endLessSkillAddHp: 'endLessSkillAddHp',
    hitAddHp: 'hitAddHp',
    petAtk: 'petAtk',
    firstAid: 'firstAid',
  },

  /** `trueHurt` ignores defence, and `secKill` kills immediately. */
  hurtType: { normal: 1, trueHurt: 2, secKill: 3, thorns: 4, bleeding: 5 },
  /** Whether a hit comes from a melee attack or a shot. */
  hurtReach: { melee: 0, ranged: 1 },
  /**
   * Additional effects of a hit. `harvest` kills targets that have little health left. In duels, it deals more damage
   * to them instead.
   */
  debuffType: { slow: 1, bleeding: 2, harvest: 3, bossDamageBonus: 4, armorBreak: 5, stunnedDamageBonus: 6 },
  /** Effects of the ground where a shot has landed. */
  dotType: { burn: 1, slow: 2 },

  /** Values of a zombie's `isBoss`. */
  monRank: { common: 1, boss: 2 },
  /** Type of a weapon. Also indicates which of the two weapons a hero is using. */
  weaponType: { melee: 1, ranged: 2 },

  /** Types of numbers that are shown above a unit. */
  numTipType: {
    damage: 1,
    addHp: 2,
    addEnergy: 3,
    thorns: 4,
    monAddHp: 5,
    /** A shot has been blocked. */
    remoteBlocking: 6,
    shield: 7,
    bleeding: 8,
    blinding: 9,
  },

  /**
   * Draw order of siblings. Larger values are drawn on top. `kbtx` means rage, `huiChen` dust, and `sowrdQi` a sword
   * wave.
   */
  gameZIndex: {
    weather: -1,
    hurtWarnTip: 0,
    fireBullet: 1,
    addEffect: 1,
    kbtxEffect: 2,
    huiChenTip: 2,
    invincibleEffect: 3,
    shieldEffect: 3,
    ui_bossHp: 4,
    ui_window: 5,
    windowList: 100,
    sowrdQi: 20006,
    /** Used for all effects that are drawn above units, not only for poison. */
    poison: 20007,
    pet: 20008,
    throwBullet: 20009,
    materialTip: 20010,
    bomb: 20011,
    damageTip: 20020,
    hpPro: 21000,
  },

  /** Types of actions that the action button can start. */
  playerResponseType: { collect: 1 },

  /** Events that start a zombie spawner. */
  responseType: {
    /** The night attack on the camp. */
    campMonWave: 1,
    /** The heroes have left a house. */
    roomOutMonWave: 2,
    /** The map has been open for the number of seconds in the spawner's table row. */
    setTimeMonWave: 3,
    /** A certain wave of endless defence. */
    waveMonPoint: 4,
    /** The map has opened. Its spawners start five seconds apart, in the order of the map's list. Currently unused. */
    setNoChangeTimeMon: 5,
  },
} as const;

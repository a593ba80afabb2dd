/** Game modes, maps, and the states and kinds of everything that fights. */
export const battle = {
  /** A mode's number doesn't follow from its name: they were numbered as they came. */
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

  /** Weather of a cataclysm sortie; row `value - 1` of `defines.weatherDt` says what it does. */
  gameWeatherType: { clearDay: 0, rainyDay: 1, foggyDay: 2, night: 3, bloodMoon: 4 },

  /** gameOut: no map yet; outMap: outside of the camp; room: inside a house. No map is a defBuild. */
  mapType: { gameOut: 0, outMap: 1, room: 2, camp: 3, defBuild: 4 },

  dir: { left: 1, right: 2 },

  /** Who goes through a door. */
  mover: { hero: 1, pet: 2 },

  roleState: { standby: 1, move: 2, atk: 3, die: 4 },
  petState: { standby: 1, move: 2, search: 3, atk: 4 },
  monState: { standby: 1, move: 2, atk: 3, die: 4, shout: 5 },
  /** Companions and familiars: normal stays with the hero, fire fights, follow comes back to him. */
  friendAiMode: { normal: 1, fire: 2, follow: 3 },
  petAiMode: { normal: 1, search: 2, follow: 3, atk: 4 },
  /** normal strolls, fire hunts; lose pauses after a stroll, back after a hunt that it gave up. */
  monAiMode: { normal: 1, fire: 2, lose: 3, back: 4 },

  /** How a zombie attacks, in this order: bite, shot, bomb, blast, slam, rain of bombs, call of others, fan of shots. */
  atkWay: { melee: 1, long_range: 2, throw: 3, explosion: 4, thump: 5, throwMore: 6, call: 7, throwRadio: 8 },

  /** Marker on the ground before a zombie's area attack; also the number of its picture. */
  atkWarnTip: { throw: 1, thump: 2, thump2: 3 },

  /** A shell bursts over a radius, a throw flies on a curve to a point. */
  bulletDamageType: { bullet: 1, shell: 2, throw: 3, bomb: 4 },

  /** Where a hit or a heal comes from. */
  hurtFromId: {
    /** Also the unit id of the player's hero. */
    gamePlayer: 'gamePlayer',
    /** A companion, or any hero of the player's side in a duel. */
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

  /** `trueHurt` ignores defence, `secKill` kills at once. */
  hurtType: { normal: 1, trueHurt: 2, secKill: 3, thorns: 4, bleeding: 5 },
  /** How far a hit has come: from a blade, or as a shot. */
  hurtReach: { melee: 0, ranged: 1 },
  /** What a hit does beyond its damage. `harvest` kills who has little health left; in duels it hits him harder. */
  debuffType: { slow: 1, bleeding: 2, harvest: 3, bossDamageBonus: 4, armorBreak: 5, stunnedDamageBonus: 6 },
  /** Effect of the ground that a shot leaves behind. */
  dotType: { burn: 1, slow: 2 },

  /** `isBoss` of a zombie. */
  monRank: { common: 1, boss: 2 },
  /** Of a weapon; also which of his two weapons a hero uses. */
  weaponType: { melee: 1, ranged: 2 },

  /** Numbers that float over a unit. */
  numTipType: {
    damage: 1,
    addHp: 2,
    addEnergy: 3,
    thorns: 4,
    monAddHp: 5,
    /** A shot was blocked. */
    remoteBlocking: 6,
    shield: 7,
    bleeding: 8,
    blinding: 9,
  },

  /** Draw order within a parent; larger is drawn later. `kbtx` is rage, `huiChen` dust, `sowrdQi` a sword wave. */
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
    /** Effects that lie over units, not only poison. */
    poison: 20007,
    pet: 20008,
    throwBullet: 20009,
    materialTip: 20010,
    bomb: 20011,
    damageTip: 20020,
    hpPro: 21000,
  },

  /** What the hero's action button does. */
  playerResponseType: { collect: 1 },

  /** What sets off a zombie spawner. */
  responseType: {
    /** The camp's night wave. */
    campMonWave: 1,
    /** The heroes have come out of a house. */
    roomOutMonWave: 2,
    /** The time since the map was set up: so many seconds, as its row says. */
    setTimeMonWave: 3,
    /** A wave of the endless defence. */
    waveMonPoint: 4,
    /** The same, in the order of the map's list: one every few seconds. */
    setNoChangeTimeMon: 5,
  },
} as const;

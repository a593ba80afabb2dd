/** Loading, game flow, tutorials, sounds and effects. */
export const flow = {
  /** Determines when the prefab of a screen is released. */
  resLoadType: {
    /** When the screen closes. This build uses this value. */
    justDel: 1,
    /** Never. Prefabs load when they are first needed. Currently unused. */
    justAdd: 2,
    /** Never. All prefabs load at the start. */
    totalAdd: 3,
  },

  /**
   * Asset bundles. `async` contains tables and art, `delay` contains the prefabs of screens and their parts, and
   * `first` is empty.
   */
  packName: { async: 'async', first: 'first', delay: 'delay' },

  gameProcess: { ready: 1, start: 2, end: 3 },

  /**
   * Steps of the first tutorial: 1 go to the crates, 2 open a crate, 3 look at the contents, 4 close the screen, 5 go
   * to the gear screen, 6 select the weapon, 7 equip it, 8 go to the map, 9 and 10 start the sortie.
   */
  guide: { game1: 1, game2: 2, game3: 3, game4: 4, game5: 5, game6: 6, game7: 7, game8: 8, game9: 9, game10: 10 },

  /** Steps of the hints that appear during play. Their numbers don't overlap with those of the first tutorial. */
  responseGuide: {
    autoAtk: 100,
    collect: 102,
    collect2: 103,
    addHp: 104,
    addHp2: 105,
    toFollow: 106,
    toFollow2: 107,
    getTaskReward: 108,
    getTaskReward2: 109,
    night: 110,
    backOff: 111,
    autoTreat: 112,
  },

  /** Sounds. Each value is the name of a clip. `art/sounds/effects.ts` describes when they are used. */
  audioType: {
    bgm: 'bgm',
    btnVoice: 'btn',
    /** A chest is opened, or a reward appears. */
    baoxiang: 'baoxiang',
    /** A zombie or a shell explodes. */
    baozha: 'baozha',
    boom: 'boom',
    chime: 'chime',
    /** A single coin: the player pays, or loot is counted. */
    coin: 'coin',
    crackle: 'crackle',
    /** A critical hit. */
    crit: 'crit',
    /** Shot of a sniper rifle. */
    danfaqiang: 'danfaqiang',
    /** A bomb is thrown. */
    daodan: 'daodan',
    /** A sword wave is released. */
    daoguang: 'daoguang',
    door: 'door',
    /** A blunt weapon hits. */
    dunqi: 'dunqi',
    eatFood: 'eatFood',
    fly: 'fly',
    /** Wood is hit. */
    futou: 'futou',
    groan: 'groan',
    happy: 'happy',
    heart: 'heart',
    hitBody: 'hitBody',
    hitfloor: 'hitfloor',
    /** A hero switches weapons. */
    huanwuqi: 'huanwuqi',
    hurt: 'hurt',
    /** Shot of a laser gun. */
    jiguang: 'jiguang',
    /** Several coins. */
    jinbis: 'jinbis',
    /** Shot of a rifle. */
    lianfaqiang: 'lianfaqiang',
    /** A blade hits. */
    liqi: 'liqi',
    lost: 'lost',
    morning: 'morning',
    openPot: 'zhaguanzi',
    /** A shell is fired. */
    pao: 'pao',
    /** A container is searched. */
    shiqu: 'shiqu',
    turnTable: 'zhuanpan',
    /** Shot of a shotgun. */
    xiandanqiang: 'xiandanqiang',
    /** A warning. */
    yujinp: 'yujinp',
  },

  /** Effects in battle, and the effect of the blind box. Each value is the name of a skeleton. */
  effectType: {
    addSpeed: 'addSpeed',
    blindBoxOpen: 'mangheboom',
    bossAtkUpEffect: 'warningAtk',
    /** Increased attack for the boss of a trial. */
    trialBossAtkUp: 'warningBossAtk',
    bossWarn: 'boss',
    exitShow: 'kaikouchuxian',
    fireGun: 'qiankou',
    firstAid: 'firstAid',
    giddy: 'xuanyun',
    harvest: 'harvest',
    /** Invincibility. */
    hudun: 'hudun',
    /** Three kinds of dust. */
    huichen1: 'huichen1',
    huichen2: 'huichen2',
    huichen3: 'huichen3',
    /** Healing. The second effect is a glow behind the body. */
    huixue: 'huixue',
    huixueGlow: 'huixueLight',
    /** Rage. The second effect is a glow behind the body. */
    kbtx: 'kbtx',
    kbtxGlow: 'kbtxLight',
    leiqiang1: 'leiqiang1',
    leiqiang2: 'leiqiang2',
    /** A hero's bomb explodes. */
    liangziboom: 'liangziboom',
    /** Crosshair on a target of the lightning gun. */
    miaozhun: 'miaozhun',
    monWaveWarn: 'warning',
    shield: 'shield',
    slash: 'slash',
    /** The swing of a glowing blade. */
    glowingSlash: 'slashLight',
    specialBullet: 'specialBullet',
    thunderBoom: 'thunderBoom',
    thunderbolt: 'thunderbolt',
    /** Weather effects: rain, fog, night, blood moon. */
    weather1: 'tianqi_1',
    weather2: 'tianqi_2',
    weather3: 'tianqi_3',
    weather4: 'tianqi_4',
    /**
     * Impacts, burning or slowing ground, and auras, drawn by `art/effects/`. Tables and shots refer to them by number.
     * Number 19 is the black hole.
     */
    skillEffect_1: 'skillEffect_1',
    skillEffect_2: 'skillEffect_2',
    skillEffect_3: 'skillEffect_3',
    skillEffect_4: 'skillEffect_4',
    skillEffect_5: 'skillEffect_5',
    skillEffect_6: 'skillEffect_6',
    skillEffect_7: 'skillEffect_7',
    skillEffect_8: 'skillEffect_8',
    skillEffect_9: 'skillEffect_9',
    skillEffect_10: 'skillEffect_10',
    skillEffect_11: 'skillEffect_11',
    skillEffect_12: 'skillEffect_12',
    skillEffect_13: 'skillEffect_13',
    skillEffect_14: 'skillEffect_14',
    skillEffect_15: 'skillEffect_15',
    skillEffect_16: 'skillEffect_16',
    skillEffect_17: 'skillEffect_17',
    skillEffect_18: 'skillEffect_18',
    skillEffect_19: 'skillEffect_19',
    skillEffect_20: 'skillEffect_20',
    skillEffect_21: 'skillEffect_21',
    skillEffect_22: 'skillEffect_22',
    skillEffect_23: 'skillEffect_23',
    skillEffect_24: 'skillEffect_24',
  },
} as const;

/** Loading, the course of the game, the tutorials, sounds and effects. */
export const flow = {
  /** When the resource manager releases a screen's prefab. */
  resLoadType: {
    /** When the screen closes: what this build does. */
    justDel: 1,
    /** Never; each is loaded when it is first needed. Nothing uses it. */
    justAdd: 2,
    /** Never, and all are loaded at the start. */
    totalAdd: 3,
  },

  /** Asset bundles: `async` has tables and art, `delay` the prefabs of screens and pieces; `first` is empty. */
  packName: { async: 'async', first: 'first', delay: 'delay' },

  gameProcess: { ready: 1, start: 2, end: 3 },

  /**
   * Steps of the first tutorial: 1 to the crates, 2 opening one, 3 what was in it, 4 closing them, 5 to the gear screen,
   * 6 the weapon, 7 taking it in hand, 8 to the map, 9 and 10 going out.
   */
  guide: { game1: 1, game2: 2, game3: 3, game4: 4, game5: 5, game6: 6, game7: 7, game8: 8, game9: 9, game10: 10 },

  /** Steps of the tutorial that runs in play; they never meet the first tutorial's numbers. */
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

  /** The value is the clip's name; what each is for stands in `art/sounds/effects.ts`. */
  audioType: {
    bgm: 'bgm',
    btnVoice: 'btn',
    /** A chest opens, or a reward lands. */
    baoxiang: 'baoxiang',
    /** A zombie or a shell bursts. */
    baozha: 'baozha',
    boom: 'boom',
    chime: 'chime',
    /** A single one: something is paid for, or loot is counted. */
    coin: 'coin',
    crackle: 'crackle',
    /** The ring of a critical hit. */
    crit: 'crit',
    /** Sniper rifle. */
    danfaqiang: 'danfaqiang',
    /** The bomb is thrown. */
    daodan: 'daodan',
    /** A sword wave. */
    daoguang: 'daoguang',
    door: 'door',
    /** A blunt weapon hits. */
    dunqi: 'dunqi',
    eatFood: 'eatFood',
    fly: 'fly',
    /** Struck wood. */
    futou: 'futou',
    groan: 'groan',
    happy: 'happy',
    heart: 'heart',
    hitBody: 'hitBody',
    hitfloor: 'hitfloor',
    /** Another weapon is taken in hand. */
    huanwuqi: 'huanwuqi',
    hurt: 'hurt',
    /** Laser gun. */
    jiguang: 'jiguang',
    /** Coins. */
    jinbis: 'jinbis',
    /** Rifle. */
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
    /** Shotgun. */
    xiandanqiang: 'xiandanqiang',
    /** A warning. */
    yujinp: 'yujinp',
  },

  /** Effects of fights, and of the blind box; the value is the skeleton's name. */
  effectType: {
    addSpeed: 'addSpeed',
    blindBoxOpen: 'mangheboom',
    bossAtkUpEffect: 'warningAtk',
    /** The same for the boss of a trial alone. */
    trialBossAtkUp: 'warningBossAtk',
    bossWarn: 'boss',
    exitShow: 'kaikouchuxian',
    fireGun: 'qiankou',
    firstAid: 'firstAid',
    giddy: 'xuanyun',
    harvest: 'harvest',
    /** Invincible. */
    hudun: 'hudun',
    /** Dust, also the next two. */
    huichen1: 'huichen1',
    huichen2: 'huichen2',
    huichen3: 'huichen3',
    /** Healing, and its glow behind the body. */
    huixue: 'huixue',
    huixueGlow: 'huixueLight',
    /** Rage, and its glow behind the body. */
    kbtx: 'kbtx',
    kbtxGlow: 'kbtxLight',
    leiqiang1: 'leiqiang1',
    leiqiang2: 'leiqiang2',
    /** The hero's bomb explodes. */
    liangziboom: 'liangziboom',
    /** Crosshair on a victim of the lightning gun. */
    miaozhun: 'miaozhun',
    monWaveWarn: 'warning',
    shield: 'shield',
    slash: 'slash',
    /** Of blades that glow. */
    glowingSlash: 'slashLight',
    specialBullet: 'specialBullet',
    thunderBoom: 'thunderBoom',
    thunderbolt: 'thunderbolt',
    /** Rain, fog, night, blood moon. */
    weather1: 'tianqi_1',
    weather2: 'tianqi_2',
    weather3: 'tianqi_3',
    weather4: 'tianqi_4',
    /**
     * Impacts, burning or slowing ground, and auras, by the numbers that tables and shots give; `art/effects/` draws them.
     * 19 is the black hole.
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

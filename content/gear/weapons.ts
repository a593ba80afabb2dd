import { STAT_SHARES } from '../curve';
import { byId, entryOf, table } from '../table';
import { WEAPON_FAMILIES, type Handling, type WeaponFamily } from './arsenal';
import { growthColumns } from './growth';
import { checkGear, EMPTY_SLOT, gearFamily, FIRM_FACTOR, type GearRow, type GearGrade } from './families';
import { MUZZLES } from './muzzles';

export interface WeaponRow extends GearRow {
  /** 1 melee, 2 gun. */
  type: 1 | 2;
  atk: number;
  /** Seconds between attacks. */
  atkSpeed: number;
  atkRange: number;
  moveSpeed: number;
  crit: number;
  critDamage: number;
  /** Bullets per shot. */
  cost: number;
  /**
   * Names of the projectiles. A melee weapon has the wave that a skill can release. A gun has its usual shot, and the
   * laser beam that a skill can fire instead.
   */
  bType: string[];
  gunFirePos?: [x: number, y: number, flash: number];
  recoil?: number;
}

/** Seconds between two shots of a rifle. All other weapons are compared with it. */
const RIFLE_INTERVAL = 0.5;

/**
 * A weapon's attack as a multiple of a rifle's. Every hit also includes the hero's own attack, which favours fast
 * weapons, so slow weapons get more attack to compensate.
 */
const attackWeight = ({ interval, damage }: Handling): number =>
  Math.max(0.5, ((interval / RIFLE_INTERVAL) * damage - (1 - STAT_SHARES.weaponOrArmour)) / STAT_SHARES.weaponOrArmour);

/** Masterpieces are faster, reach farther and crit more often. */
const masterpieceHandling = (k: Handling): Handling => ({
  ...k,
  interval: Number((k.interval * 0.94).toFixed(2)),
  range: Math.round(k.range * 1.08),
  crit: k.crit + 3,
});

/** Guns from quality 5 on have special shots. */
const shotOf = (shot: string, quality: number): string =>
  quality === 7 ? 'bullet_13' : quality === 6 ? 'bullet_14' : quality === 5 ? 'bullet_5' : shot;

/** Index of the first grade that has skills. */
const FIRST_GRADE_WITH_SKILL = 2;
const introOf = ({ intro, earlyIntro = intro }: WeaponFamily, gradeIndex: number): string =>
  gradeIndex < FIRST_GRADE_WITH_SKILL ? earlyIntro : intro;

function statsOf(family: WeaponFamily, grade: GearGrade): Omit<WeaponRow, keyof GearRow> & { levelList: string[] } {
  const isMasterpiece = grade.firmLevel === 1 || grade.firmLevel === 3;
  const handling = isMasterpiece ? masterpieceHandling(family) : family;
  const atk = growthColumns(
    'atk',
    STAT_SHARES.weaponOrArmour * attackWeight(family) * FIRM_FACTOR[grade.firmLevel],
    grade.quality,
  );
  return {
    type: family.gun ? 2 : 1,
    atk: atk.value,
    atkSpeed: handling.interval,
    atkRange: handling.range,
    moveSpeed: handling.moveSpeed,
    crit: handling.crit,
    critDamage: handling.critDamage,
    cost: family.gun?.cost ?? 0,
    bType: family.gun ? [shotOf(family.gun.shot, grade.quality), family.gun.skillBeam] : [family.wave ?? ''],
    levelList: [...atk.keys, ...(isMasterpiece ? ['crit'] : [])],
  };
}

const rows = byId<WeaponRow>([
  // Bare hands, which are also used as the gun of a hero without one. They must cost more bullets than any gun, because
  // the team switches to melee weapons when it can't afford its cheapest shot.
  {
    ...EMPTY_SLOT,
    type: 1,
    atk: 0,
    atkSpeed: 0.6,
    atkRange: 80,
    moveSpeed: 0,
    crit: 0,
    critDamage: 0,
    cost: 100,
    bType: ['swordWave_1'],
  },
  ...WEAPON_FAMILIES.flatMap((family) =>
    gearFamily(
      family.eMode,
      family.names.map((named, i) => named && ([named[0], `${introOf(family, i)}\n${named[1]}`] as const)),
      (i) => family.ids[i],
      (grade) => statsOf(family, grade),
    ).map((row) =>
      family.gun
        ? {
            ...row,
            gunFirePos: [
              ...entryOf(MUZZLES, row.imgId, row.name, 'content/gear/muzzles.ts'),
              family.gun.flash,
            ] as const,
            recoil: family.gun.recoil,
          }
        : row,
    ),
  ),
] as WeaponRow[]);

/**
 * Columns of `equipLevelInfo` that weapons use. Columns ending in _s, _z or _zs raise the same stats by different
 * amounts.
 */
const GROWTH_KEYS =
  'atk moveSpeed atkRange crit critDamage atk_s atk_z atk_zs lrAtk lrAtk_s lrAtk_z lrAtk_zs mAtk_s mAtk_z mAtk_zs'.split(
    ' ',
  );
const checkWeapon = checkGear(
  rows,
  GROWTH_KEYS,
  (r) => `ui_weapon/ui_${r.type === 1 ? 'meleeWeapon' : 'lrangWeapon'}_${r.imgId}`,
);

/** Ids of the knife from the first draw, and of the weapons that dummy rivals use. */
const FIXED_IDS = { melee: [1, 7], gun: [13] };
/** Ids of the weapons in the battle pass. Each must be better than the previous one. */
const BATTLE_PASS_PRIZES = [
  [2, 8, 9, 10],
  [14, 15, 16],
];

export const weaponInfo = table<WeaponRow>('gameCfg_weaponInfo', rows, (row, check, id) => {
  checkWeapon(row, check, id);
  check.assert(row.atkSpeed > 0 && row.atkRange > 0, 'atkSpeed and atkRange must be above 0');
  if (id === 0) {
    for (const n of FIXED_IDS.melee) check.assert(rows[n]?.type === 1, `weapon ${n} must be a melee weapon`);
    for (const n of FIXED_IDS.gun) check.assert(rows[n]?.type === 2, `weapon ${n} must be a gun`);
    for (const prizes of BATTLE_PASS_PRIZES) {
      prizes.reduce((before, n) => {
        check.assert(rows[n]?.quality > rows[before]?.quality, `prize ${n} must be better than prize ${before}`);
        return n;
      });
    }
  }
  if (row.type === 1) {
    check.skeleton('async', `bulletType/${row.bType[0]}`);
    return;
  }
  check.assert(row.cost >= 1, 'a shot must cost at least one bullet');
  check.assert(row.gunFirePos !== undefined, 'the gun has no muzzle position');
  check.picture('async', `weapon/lrangWeapon_${row.imgId}`);
  check.picture('async', `bullet/${row.bType[0]}`);
  check.skeleton('async', `specialBullet/${row.bType[1]}`);
  check.skeleton('resRemote', `bulletEffect/qiankou${row.gunFirePos![2]}`);
});

import { CHALLENGES, defines, enums } from '../../src/configs';
import { table } from '../table';

export interface PetRow {
  id: number;
  name: string;
  intro: string;
  quality: 1 | 2 | 3;
  speed: number;
  skillList: number[];
  /** Game modes in which the pet follows its owner. */
  showMap: number[];
  from: string;
}

export interface PetSkillRow {
  id: number;
  name: string;
  intro: string;
  /** Depending on the skill: the number of bandages, a bonus, or a factor for the owner's attack. */
  p1?: number;
  /** The fraction of health that a bandage restores, or the radius of the pet's attack. */
  p2?: number;
  /**
   * Chances of joining the owner's melee and ranged attacks. The attacks with quills and sand don't use the values, but
   * need an entry.
   */
  p3?: number[];
  /** Picture of the button for the pet's bandages. */
  imgName?: string;
}

const { gameMode } = enums;

/** All modes except the bridge. New daily challenges have no name in `gameMode`. */
const MODES_WITH_PETS = [
  ...new Set<number>([...Object.values(gameMode), ...Object.values(CHALLENGES).map(({ mode }) => mode)]),
]
  .filter((mode) => mode !== gameMode.brokenBridge)
  .sort((a, b) => a - b);

const pets: Record<number, PetRow> = {
  1: {
    id: 1,
    name: '探路号',
    intro: '物业最贵的一笔开销。没人会用，它自己学会了。',
    quality: 2,
    speed: 2.9,
    skillList: [1, 2, 3],
    showMap: MODES_WITH_PETS,
    from: '购买获得',
  },
  2: {
    id: 2,
    name: '铁骨龙',
    intro: '元宵灯会的龙灯，换了铁骨头。灯会没了，它还在巡街。',
    quality: 3,
    speed: 3,
    skillList: [4, 5],
    showMap: MODES_WITH_PETS,
    from: '福袋兑换获得',
  },
  3: {
    id: 3,
    name: '大黄',
    intro: '全街的狗。以前谁给骨头跟谁走，现在谁给子弹跟谁走。',
    quality: 2,
    speed: 3,
    skillList: [6, 7],
    showMap: MODES_WITH_PETS,
    from: '盲盒兑换获得',
  },
  4: {
    id: 4,
    name: '板栗',
    intro: '公园里的刺猬。生气的时候，方圆五米都知道。',
    quality: 3,
    speed: 2.8,
    skillList: [8, 9],
    showMap: MODES_WITH_PETS,
    from: '兑换券任选获得',
  },
  5: {
    id: 5,
    name: '咕咕',
    intro: '一只鸽子。说好要来，居然真的来了。',
    quality: 3,
    speed: 3.1,
    skillList: [10, 11],
    showMap: MODES_WITH_PETS,
    from: '兑换券任选获得',
  },
};

const skills: Record<number, PetSkillRow> = {
  1: { id: 1, name: '翻箱', intro: '自动翻找地图上的物资。' },
  2: {
    id: 2,
    name: '随行绷带',
    intro: '每次出门带3卷绷带，每卷恢复30%生命。',
    p1: 3,
    p2: 0.3,
    imgName: 'img_petBandage',
  },
  3: { id: 3, name: '助阵', intro: '全队攻击提升10%。', p1: 0.1 },
  4: { id: 4, name: '俯冲', intro: '跟着主人的攻击扑向敌人，造成范围伤害。', p1: 1.6, p2: 110, p3: [0.35, 0.2] },
  5: { id: 5, name: '龙抬头', intro: '全队攻速和移速提升12%。', p1: 0.12 },
  6: { id: 6, name: '背炮', intro: '跟着主人的攻击开炮，造成范围伤害。', p1: 2, p3: [0.4, 0.25] },
  7: { id: 7, name: '护主', intro: '全队暴击伤害提升30%。', p1: 0.3 },
  8: { id: 8, name: '炸刺', intro: '主人每攻击5次，向四周射出一圈尖刺。', p1: 0.8, p3: [1] },
  9: { id: 9, name: '冬膘', intro: '全队生命提升15%。', p1: 0.15 },
  10: { id: 10, name: '眼尖', intro: '全队暴击伤害提升25%。', p1: 0.25 },
  // The pet joins every attack of its owner, so each of its own attacks does little damage. Its main effect is to blind
  // zombies.
  11: { id: 11, name: '一爪沙', intro: '跟着主人的攻击撒沙，有概率致盲丧尸。', p1: 0.05, p3: [1] },
};

const ATTACKS = [4, 6, 8, 11];

export const petInfo = table<PetRow>('gameCfg_petInfo', pets, (row, check, id) => {
  check.skeleton('async', `pet/pet_${id}`);
  check.picture('async', `ui_pet/petHead_${id}`);
  check.assert(
    id <= defines.petfollowRange.length,
    'has no distance in petfollowRange (src/configs/defines/battle.ts)',
  );
  check.length(row.skillList, id === 1 ? 3 : 2, 'skills');
  row.skillList.forEach((skill) => check.row('gameCfg_petSkill', skill));
  const attacks = row.skillList.filter((skill) => ATTACKS.includes(skill));
  check.assert(attacks.length <= 1, 'has more than one attack');
  check.assert(id === 1 || id === 2 || attacks.length === 1, 'must attack');
});

export const petSkill = table<PetSkillRow>('gameCfg_petSkill', skills, (row, check, id) => {
  check.assert(
    row.id === id && id <= 11,
    'the id must equal the key and be at most 11, because the code implements eleven skills',
  );
  const said = [...row.intro.matchAll(/(\d+)(%|卷)/g)].map(([, n, unit]) =>
    unit === '%' ? Number(n) / 100 : Number(n),
  );
  check.assert(
    said.every((n) => n === row.p1 || n === row.p2),
    'the numbers in its text and its row differ',
  );
  if (id === 2) check.picture('async', `roleSkillUi/${row.imgName}`);
  if (id === 4 || id === 6) check.length(row.p3 ?? [], 2, 'chances');
  if (id === 8 || id === 11) check.assert(!!row.p3?.length, 'has no effect without an entry in p3');
});

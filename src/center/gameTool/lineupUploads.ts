import { simpleCopyObj } from '../../libs/tool/values';
import { GEAR_FIELDS } from '../hub/gear';
import type { CrystalBoard, HeroRecord } from '../record';
import { GEAR_KINDS } from './gearPieces';
import type { Piece, PvpLineup, LineupFighter } from './lineups';
import { toolMixin } from './mixin';

/** Id of the player's own hero in the hero table. In the save, his uid is 0. */
export const PLAYER_HERO_ID = 1;
const EMPTY = -1;

const emptyCrystalBoard = (): CrystalBoard => ({ isFullCharge: false, equipCrystal: [], embedDt: [], level: 0 });

/** Creates a hero for a line-up, without gear. */
const newFighter = (id: number): LineupFighter => ({
  id,
  level: 1,
  weapon_melee: [0, 0],
  weapon_lr: [0, 0],
  armor: [0, 0],
  belt: [0, 0],
  helmet: [0, 0],
  ornaments: [0, 0],
  breakNum: 0,
  curStar: 1,
  curQuality: 1,
  slug1: 0,
  slug2: 0,
  curUseSkin: 0,
  curSkinAdd: 0,
  crystalBag: emptyCrystalBoard(),
  crystalBag2: emptyCrystalBoard(),
  crystalBag3: emptyCrystalBoard(),
  curSelectCrystalBag: 1,
});

/** Heroes of the dummy teams for empty ladder places. */
const DUMMY_HERO_IDS = [PLAYER_HERO_ID, 2, 4, 5, 10, 11];
const dummyTeam = (survivalDay: number, armor: Piece): PvpLineup => ({
  survivalDay,
  petList: [],
  pvpList: [...DUMMY_HERO_IDS],
  pvpPlayerInfoList: DUMMY_HERO_IDS.map((id) => ({
    ...newFighter(id),
    curQuality: id === PLAYER_HERO_ID ? 3 : 1,
    weapon_melee: [7, 1],
    weapon_lr: [13, 1],
    armor,
  })),
  zombCardUseList: [],
  zombCardGetInfo: [0, 0, 0, 0],
  propUseList: [],
  refineInfo: Array<number>(10).fill(0),
  refineSkillInfo: [],
});

/** Copies the player's current team for the ladders, where other players fight against it. Nothing is saved here. */
export const lineupUploads = toolMixin({
  /** Copies the team that defends the player's rank in the arena. */
  initPvPDate(): void {
    this.pvpUpLoadInfo = this.copyTeam(this.gd.netData.pvpModeDt.followList);
  },
  /** Copies the team for the newcomers' ladder, where each hero has only one crystal board. */
  initNewPvPDate(): void {
    const team = this.copyTeam(this.gd.netData.newPvpModeDt.followList);
    for (const hero of team.pvpPlayerInfoList) {
      Object.assign(hero, {
        crystalBag2: emptyCrystalBoard(),
        crystalBag3: emptyCrystalBoard(),
        curSelectCrystalBag: 1,
      });
    }
    this.newPvpUpLoadInfo = team;
  },
  /**
   * Creates the dummy team for empty places in the arena. `initNewPvpCopyRoleDt` creates the one for the newcomers'
   * ladder.
   */
  initCopyRoleDt(): void {
    this.pvpCopyRole = dummyTeam(10, [4, 1]);
  },
  initNewPvpCopyRoleDt(): void {
    this.newPvpCopyRole = dummyTeam(5, [0, 0]);
  },

  /** `team` contains the uid for each of the six places. 0 is the player's own hero, and -1 is an empty place. */
  copyTeam(team: readonly number[]): PvpLineup {
    const { gd } = this;
    const { friendInfo, followPets, petBag, zombCardUseList, zombCardBag, propList, curPropListId, propBag } =
      gd.netData;
    const heroes = team.map((uid) => (uid === 0 || uid in friendInfo ? this.copyFighter(gd.heroOf(uid), uid) : null));
    return simpleCopyObj({
      survivalDay: Math.floor(gd.mgr_game.curDay),
      title: Number(gd.netData.curUseRoleTitle),
      petList: followPets.filter((key) => petBag[key]).map((key) => petBag[key].id),
      pvpList: heroes.map((hero) => hero?.id ?? EMPTY),
      pvpPlayerInfoList: heroes.filter((hero) => hero !== null),
      zombCardUseList: zombCardUseList.filter((id) => zombCardBag[id]).map((id) => [id, zombCardBag[id].level]),
      zombCardGetInfo: this.zombCardGetInfo,
      propUseList: (propList[curPropListId] ?? [])
        .filter((id) => propBag[id])
        .map((id) => [id, propBag[id].level, propBag[id].star]),
      refineInfo: Object.values(gd.netData.refineInfo).map(({ refineSuccessNum }) => refineSuccessNum),
      refineSkillInfo: this.initRefineSkill(),
    });
  },
  copyFighter(hero: HeroRecord, uid: number): LineupFighter {
    const { gd } = this;
    const id = uid === 0 ? PLAYER_HERO_ID : hero.id;
    const pieces = this.getWornPieces(hero).map((piece): Piece => (piece ? [piece.type, piece.level] : [0, 0]));
    const { level, breakNum, curQuality, curUseSkin, crystalBag, crystalBag2, crystalBag3 } = hero;
    return {
      ...newFighter(id),
      level,
      ...Object.fromEntries(GEAR_KINDS.map((kind, i) => [GEAR_FIELDS[kind], pieces[i]])),
      breakNum,
      curStar: hero.star,
      curQuality,
      slug1: gd.netData.slugsBag[hero.slug1]?.type ?? 0,
      slug2: gd.netData.slugsBag[hero.slug2]?.type ?? 0,
      curUseSkin,
      curSkinAdd: this.getSkinAttackPercent(id, gd.netData.roleSkinBag),
      crystalBag,
      crystalBag2,
      crystalBag3,
      curSelectCrystalBag: hero.curSelectCrystalBag,
    };
  },
  /** Attack bonus in percent from all skins that the player owns for a hero, equipped or not. */
  getSkinAttackPercent(role: number, owned: readonly number[]): number {
    const skins = Object.values(this.gd.mgr_table.getT_roleSkinConfig());
    return skins
      .filter(({ id, roleId }) => roleId === role && owned.includes(id))
      .reduce((sum, { addNumber }) => sum + addNumber, 0);
  },
});

import { enums, HERO_SKILLS, type HurtFromId } from '../../configs';
import { PARTY_SIZE } from '../gameTool/heroRules';
import { newHero, type HeroRecord } from '../record';
import { addOnce, removeFrom, freeKey } from './bags';
import { hubMixin } from './mixin';

/** Levels at which `isCanBreak` is set. Nothing reads it: `getLevelCap` says when a breakthrough is due. */
const BREAK_INTERVAL = 5;
const LAST_BREAK = 95;
const { gameMode, hurtFromId, uiWindowType } = enums;

/** Heroes by their uid: companions by their key, anything else is the player's own. */
export const heroes = hubMixin({
  heroOf(uid = 0): HeroRecord {
    return this.netData.friendInfo[uid] ?? this.netData.playerInfo;
  },

  /** Returns the new companion's uid; 0 for nobody. */
  addFriend(hero: number, level = 1): number {
    const row = this.mgr_table.getT_roleConfig()[hero];
    if (!row) return 0;
    const { quality } = row;
    const { friendInfo } = this.netData;
    const uid = freeKey(friendInfo);
    const atLevel = Math.max(level, 1);
    const { hp } = this.gameTool.getRoleInfoByLevelAndStar(hero, atLevel, quality, 1);
    friendInfo[uid] = newHero(hero, atLevel, hp, quality);
    // Bonuses of cards, props and refining raise his maximum health.
    this.gameTool.updateRoleEquipDt(uid);
    this.gameTool.changeMinLevelRole();
    // The player may already own shards for his next star.
    this.gameTool.isHaveRoleCanUpStar();
    this.initAddPlayerHead();
    this.sendNetData();
    return uid;
  },

  // Growth

  upLevelRole(uid: number): void {
    const hero = this.heroOf(uid);
    hero.level++;
    if (hero.level % BREAK_INTERVAL === 0 && hero.level <= LAST_BREAK) hero.isCanBreak = true;
    this.updateGrownHero(uid);
    this.gameTool.changeMinLevelRole();
    this.gameTool.isHaveRoleCanbreak();
  },

  upStarRole(uid: number): void {
    const hero = this.heroOf(uid);
    const { star, curQuality } = this.gameTool.withNextStar(hero);
    Object.assign(hero, { star, curQuality });
    this.updateGrownHero(uid);
  },

  upBreakRole(uid: number): void {
    const hero = this.heroOf(uid);
    hero.breakNum++;
    hero.isCanBreak = false;
    this.updateGrownHero(uid);
    this.gameTool.changeMinLevelRole();
    this.gameTool.isHaveRoleCanbreak();
  },

  updateGrownHero(uid: number): void {
    const { workBuildId } = this.heroOf(uid);
    if (workBuildId) this.setCurBuildWorkBuff(workBuildId, uid);
    this.gameTool.updateRoleEquipDt(uid);
    this.sendNetData();
  },

  // Health

  /** Sets a hero's health, between 0 and his maximum. */
  addHpByFriend(hp: number, uid = 0): void {
    const hero = this.heroOf(uid);
    hero.hp = Math.min(Math.max(hp, 0), hero.maxHp);
    this.sendNetData();
  },

  /** Sets the maximum health; the hero keeps the same share of it. */
  addMaxHpByFriend(maxHp: number, uid = 0): void {
    const hero = this.heroOf(uid);
    if (hero.maxHp === maxHp) return;
    // A damaged save may have no maximum: then the hero is healthy.
    hero.hp = hero.maxHp > 0 ? (hero.hp * maxHp) / hero.maxHp : maxHp;
    hero.maxHp = maxHp;
    this.sendNetData();
  },

  /** Revives the player's hero: kind 3 with full health, any other with half. */
  revivePlayer(kind: number): void {
    const { maxHp } = this.netData.playerInfo;
    this.addHpByFriend(kind === 3 ? maxHp : maxHp / 2);
  },

  /** Heals the party by a share of their full health. The caller takes the bandage. */
  useBandage(ratio = 0.1): void {
    const { gameModeType, curUiWindow } = this.mgr_game;
    // Units on the map heal by the same share of their own full health.
    const bandage = { targeId: 1, type: hurtFromId.bandage, treatNum: ratio };
    if (gameModeType === gameMode.rank || this.mgr_game.isDuel()) {
      this.emit('onUpdateRoleHp', bandage);
      return;
    }
    const { followFriends, gameModeCataclysmDt, friendInfo, northLines, eastLines } = this.netData;
    const team = gameModeType === gameMode.cataclysm ? gameModeCataclysmDt.followList : followFriends;
    const party = curUiWindow === uiWindowType.campMonWave ? [...northLines, ...eastLines] : team;
    for (const uid of [0, ...party.filter((companion) => friendInfo[companion])]) {
      const { hp, maxHp } = this.heroOf(uid);
      if (hp < maxHp) this.addHpByFriend(hp + maxHp * ratio, uid);
    }
    this.emit('onUpdateRoleHp', bandage);
  },

  // Healing in a fight, by events that the units listen to

  /** A hero's hit has stolen life. */
  getSuckBloodRatio(heal: number, uid: number): void {
    const { playerInfo, friendInfo } = this.netData;
    if (this.mgr_game.curSkill !== HERO_SKILLS.bats.autoCast.skillId) {
      this.healInFight(heal, uid);
    } else if (playerInfo.hp > 0) {
      this.emitHeal(0, heal);
    } else {
      // With the skin that brings bats, life that a companion steals heals the whole party once the hero has fallen.
      const companion = friendInfo[uid];
      if (!companion || companion.hp <= 0 || companion.hp >= companion.maxHp) return;
      for (const member of this.mgr_game.allRoleCurUpList) this.emitHeal(member, heal);
    }
  },

  /** A kill heals the hero by a share of his maximum health. */
  getKillAddHpRatio(ratio: number, uid: number): void {
    this.healInFight(this.heroOf(uid).maxHp * ratio, uid);
  },

  /** A zombie's hit has stolen life. */
  getSuckBloodRatioByMon(heal: number, unit: string): void {
    this.emit('onUpdateMonHp', { targeId: unit, type: hurtFromId.suckBlood, treatNum: heal });
  },

  /** Heals a hero who is alive. */
  healInFight(heal: number, uid: number): void {
    const isThere = !uid || uid in this.netData.friendInfo;
    if (isThere && this.heroOf(uid).hp > 0) this.emitHeal(uid, heal);
    this.mgr_game.playAudio(enums.audioType.eatFood);
  },

  emitHeal(targeId: number, treatNum: number, type: HurtFromId = hurtFromId.suckBlood): void {
    this.emit('onUpdateRoleHp', { targeId, type, treatNum });
  },

  // The party, and who guards the camp

  addFollowFriend(uid: number): void {
    if (this.netData.friendInfo[uid] && addOnce(this.netData.followFriends, uid)) this.sendNetData();
  },
  delFollowFriend(uid: number): void {
    if (removeFrom(this.netData.followFriends, uid)) this.sendNetData();
  },

  /** The confirmed party: members who go down rejoin it once they are healed. */
  setLoadfollowFriends(uids: number[]): void {
    this.netData.loadfollowFriends = uids;
    this.sendNetData();
  },
  /** Somebody was healed: he rejoins the party if he belongs to it. */
  isAutoLoadFollow(uid: number): void {
    const { loadfollowFriends, followFriends } = this.netData;
    if (loadfollowFriends.includes(uid) && followFriends.length < PARTY_SIZE) this.addFollowFriend(uid);
  },

  /** Line 1 is the northern one, 2 the eastern one. */
  addLineFriends(line: number, uid: number): void {
    addOnce(line === 1 ? this.netData.northLines : this.netData.eastLines, uid);
    this.sendNetData();
  },
  delLineFriends(uid: number): void {
    if (!removeFrom(this.netData.northLines, uid)) removeFrom(this.netData.eastLines, uid);
    this.sendNetData();
  },

  // Pets, skins, shards

  /** Returns the pet's key; 0 for none. */
  addPet(pet: number): number {
    if (!pet) return 0;
    const key = freeKey(this.netData.petBag);
    this.netData.petBag[key] = { id: pet };
    this.initAddPlayerHead();
    this.sendNetData();
    return key;
  },
  addFollowPet(key: number): void {
    if (this.netData.petBag[key] && addOnce(this.netData.followPets, key)) this.sendNetData();
  },
  delFollowPet(key: number): void {
    if (removeFrom(this.netData.followPets, key)) this.sendNetData();
  },

  addRoleSkin(skin: number): void {
    if (addOnce(this.netData.roleSkinBag, skin)) this.initAddPlayerHead();
    this.sendNetData();
  },
  useRoleSkinToRoleUID(uid: number, skin: number): void {
    this.heroOf(uid).curUseSkin = skin;
    this.sendNetData();
  },

  addRoleSuiPianBag(hero: number, n: number): void {
    const { roleSuiPianBag } = this.netData;
    roleSuiPianBag[hero] = (roleSuiPianBag[hero] ?? 0) + n;
    this.gameTool.isHaveRoleCanUpStar();
    this.sendNetData();
  },
  costRoleSuiPianBag(hero: number, n: number): void {
    const { roleSuiPianBag } = this.netData;
    if (hero in roleSuiPianBag) {
      roleSuiPianBag[hero] -= n;
      if (roleSuiPianBag[hero] <= 0) delete roleSuiPianBag[hero];
    }
    this.gameTool.isHaveRoleCanUpStar();
    this.sendNetData();
  },
});

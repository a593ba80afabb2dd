import { enums, HERO_SKILLS, type HurtFromId } from '../../configs';
import { PARTY_SIZE } from '../gameTool/heroRules';
import { newHero, type HeroRecord } from '../record';
import { addOnce, removeFrom, freeKey } from './bags';
import { hubMixin } from './mixin';

/**
 * `isCanBreak` is set at every fifth level up to 95. The field is currently unused, because `getLevelCap` determines
 * when a breakthrough is due.
 */
const BREAK_INTERVAL = 5;
const LAST_BREAK = 95;
const { gameMode, hurtFromId, uiWindowType } = enums;

/** Heroes by uid. A companion's uid is the key in `friendInfo`. Any other uid refers to the player's hero. */
export const heroes = hubMixin({
  heroOf(uid = 0): HeroRecord {
    return this.netData.friendInfo[uid] ?? this.netData.playerInfo;
  },

  /** Adds a companion and returns the uid, or 0 if there is no such hero. */
  addFriend(hero: number, level = 1): number {
    const row = this.mgr_table.getT_roleConfig()[hero];
    if (!row) return 0;
    const { quality } = row;
    const { friendInfo } = this.netData;
    const uid = freeKey(friendInfo);
    const atLevel = Math.max(level, 1);
    const { hp } = this.gameTool.getRoleInfoByLevelAndStar(hero, atLevel, quality, 1);
    friendInfo[uid] = newHero(hero, atLevel, hp, quality);
    // Update the stats, because bonuses from cards, props and refining raise the maximum health.
    this.gameTool.updateRoleEquipDt(uid);
    this.gameTool.changeMinLevelRole();
    // Update the badge, because the player may already own enough shards for the next star.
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

  /** Sets a hero's health, clamped between 0 and the maximum. */
  addHpByFriend(hp: number, uid = 0): void {
    const hero = this.heroOf(uid);
    hero.hp = Math.min(Math.max(hp, 0), hero.maxHp);
    this.sendNetData();
  },

  /** Sets the maximum health. The hero's current health changes in proportion. */
  addMaxHpByFriend(maxHp: number, uid = 0): void {
    const hero = this.heroOf(uid);
    if (hero.maxHp === maxHp) return;
    // In a damaged save, the maximum may be missing. The hero is then fully healed.
    hero.hp = hero.maxHp > 0 ? (hero.hp * maxHp) / hero.maxHp : maxHp;
    hero.maxHp = maxHp;
    this.sendNetData();
  },

  /** Revives the player's hero. Kind 3 restores full health, and any other kind restores half of it. */
  revivePlayer(kind: number): void {
    const { maxHp } = this.netData.playerInfo;
    this.addHpByFriend(kind === 3 ? maxHp : maxHp / 2);
  },

  /** Heals all members of the party by a fraction of their maximum health. Spending the bandage is up to the caller. */
  useBandage(ratio = 0.1): void {
    const { gameModeType, curUiWindow } = this.mgr_game;
    // For a bandage, `treatNum` is a fraction of the maximum health, not a number of points.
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

  // Healing during a fight. These methods only emit events, which the units handle

  /** Heals a hero through life steal after a hit. */
  getSuckBloodRatio(heal: number, uid: number): void {
    const { playerInfo, friendInfo } = this.netData;
    if (this.mgr_game.curSkill !== HERO_SKILLS.bats.autoCast.skillId) {
      this.healInFight(heal, uid);
    } else if (playerInfo.hp > 0) {
      this.emitHeal(0, heal);
    } else {
      // The player's hero has fallen while wearing the skin that summons bats. A companion's life steal then heals the
      // whole party.
      const companion = friendInfo[uid];
      if (!companion || companion.hp <= 0 || companion.hp >= companion.maxHp) return;
      for (const member of this.mgr_game.allRoleCurUpList) this.emitHeal(member, heal);
    }
  },

  /** Heals the hero after a kill. `ratio` is a fraction of the maximum health. */
  getKillAddHpRatio(ratio: number, uid: number): void {
    this.healInFight(this.heroOf(uid).maxHp * ratio, uid);
  },

  /** Heals a zombie through life steal after a hit. */
  getSuckBloodRatioByMon(heal: number, unit: string): void {
    this.emit('onUpdateMonHp', { targeId: unit, type: hurtFromId.suckBlood, treatNum: heal });
  },

  healInFight(heal: number, uid: number): void {
    const isThere = !uid || uid in this.netData.friendInfo;
    if (isThere && this.heroOf(uid).hp > 0) this.emitHeal(uid, heal);
    this.mgr_game.playAudio(enums.audioType.eatFood);
  },

  emitHeal(targeId: number, treatNum: number, type: HurtFromId = hurtFromId.suckBlood): void {
    this.emit('onUpdateRoleHp', { targeId, type, treatNum });
  },

  // The party and the guards of the camp

  addFollowFriend(uid: number): void {
    if (this.netData.friendInfo[uid] && addOnce(this.netData.followFriends, uid)) this.sendNetData();
  },
  delFollowFriend(uid: number): void {
    if (removeFrom(this.netData.followFriends, uid)) this.sendNetData();
  },

  /** Stores the party that the player has confirmed. Fallen members rejoin it after they are healed. */
  setLoadfollowFriends(uids: number[]): void {
    this.netData.loadfollowFriends = uids;
    this.sendNetData();
  },
  /** Called when a hero has been healed. Members of the confirmed party rejoin it. */
  isAutoLoadFollow(uid: number): void {
    const { loadfollowFriends, followFriends } = this.netData;
    if (loadfollowFriends.includes(uid) && followFriends.length < PARTY_SIZE) this.addFollowFriend(uid);
  },

  /** Assigns a hero to guard a side of the camp. Line 1 is the north, and line 2 is the east. */
  addLineFriends(line: number, uid: number): void {
    addOnce(line === 1 ? this.netData.northLines : this.netData.eastLines, uid);
    this.sendNetData();
  },
  delLineFriends(uid: number): void {
    if (!removeFrom(this.netData.northLines, uid)) removeFrom(this.netData.eastLines, uid);
    this.sendNetData();
  },

  // Pets, skins, shards

  /** Adds a pet and returns its key, or 0 if `pet` is 0. */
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

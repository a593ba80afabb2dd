import { healUnasked } from '../../center/actions/camp';
import { CAMERA_ROAM } from '../../center/gameMgr/state';
import { suspendSaving } from '../../center/actions/sorties';
import { unlockTitles } from '../../center/actions/profile';
import type { CampLayout, Spot } from '../../../content/world/layout';
import { defines, enums, settings, type MapType } from '../../configs';
import { component, stopTweens, tween, preloadTextures } from '../../engine';
import type { MapEntry } from '../../libs/payloads';
import { randomInArray } from '../../libs/tool/values';
import { image, node } from '../../ui';
import { BaseView } from '../host/baseView';
import { AI_HOLD_LINE } from '../units/hero/ai';
import { pre_friend } from '../units/pre_friend';
import { WindAndSmoke } from './windAndSmoke';
import { CampBuilding, type CampPlot } from './pre_campBuild/campBuilding';
import { pre_npc } from './pre_npc';
import { openTaskLink } from '../events/taskLinks';
import { HeroSilhouette } from './heroSilhouette';
import { ArtPrefetch } from './artPrefetch';
import { addAimRing, showDamageAndLoot } from './mapOverlays';
import { mapKey, findRow, mapObjectId, readResponse } from './mapData';
import { campAtmosphere } from './atmosphere';
import { Lighting } from './lighting';
import { jobsToClearFloors, putDec, putFloor } from './pieces';
import { pre_response } from './pre_response';
import { HeroRings } from './heroRings';
import { Shadows } from './shadows';
import { FrameJobs } from './frameJobs';

const { mapType, responseGuide, uiWindowType } = enums;

/** The only camp in the map table. */
const CAMP_ID = 1;
/** Maximum number of heroes who stroll through the camp at the same time. */
const MAX_STROLLERS = 10;
/**
 * Some heroes are already strolling when the camp opens. Each value is the fraction of the walk that such a hero has
 * completed.
 */
const START_PROGRESS = [0.6, 0.3, 0];
/** Delay in seconds before the party arrives in the camp, and again before the loading screen may close. */
const ARRIVAL_DELAY = 0.1;
/**
 * After the last kill of a night, the player has `LOOT_TIME` seconds to see the loot. Then a message appears, and
 * `HELD_TIME` seconds later, the new day begins.
 */
const LOOT_TIME = 0.9;
const HELD_TIME = 0.8;
/** Duration of the camp's fade-in, in seconds. */
const FADE_TIME = 0.15;

/** Lantern of an unlocked building: its height above the ground, and the radius of its light. */
const LANTERN = { up: 90, radius: 190 };
/** Signs in the camp that open the team of a defence line. `team` is the tab for that line. */
const LINE_SIGNS = [
  { name: 'btn_northBtn', x: -250, y: 620, team: enums.team.northLine },
  { name: 'btn_eastBtn', x: 400, y: 440, team: enums.team.eastLine },
];

/** Position of the chimney by building type, relative to the base of the building. */
const CHIMNEYS: Readonly<Record<number, Spot>> = { 2: { x: -72, y: 226 }, 3: { x: 76, y: 230 } };

/** Returns the decorations that exist on a given day. The camp grows over time. */
const builtByDay = (today: number, decs: CampLayout['allDec']): CampLayout['allDec'] =>
  Object.fromEntries(Object.entries(decs).filter(([, { day = 1 }]) => day <= today));

/** The camp: its ground and buildings, the heroes who stroll there by day, and the defenders at night. */
export class pre_camp extends BaseView {
  static readonly prefab = node('pre_camp', { opacity: 0 }, [
    node('layer_floor'),
    node('layer_shade', {}, [], [component(Shadows)]),
    node('layer_ring', {}, [], [component(HeroRings)]),
    node('layer_content'),
    ...LINE_SIGNS.map(({ name, x, y }) => image(name, 'img/ui_world/img_yindibtfangshou', { x, y, active: false })),
    node('layer_silhouette', {}, [], [component(HeroSilhouette)]),
    node('layer_windAndSmoke', {}, [], [component(WindAndSmoke)]),
    node('layer_night', {}, [], [component(Lighting)]),
  ]);

  private readonly layer_floor = this.find('layer_floor');
  private readonly layer_content = this.find('layer_content');
  private readonly shadows = this.find('layer_shade', Shadows);
  private readonly windAndSmoke = this.find('layer_windAndSmoke', WindAndSmoke);
  private readonly lighting = this.find('layer_night', Lighting);
  private readonly jobs = new FrameJobs();
  private readonly prefetch = new ArtPrefetch(this.gd);

  /** Whether the camp is the current map. */
  isCamp = false;
  /** Heroes who can go for a stroll. 0 is the player's own hero, and other values are uids of companions. */
  private roleIdlList: number[] = [];
  /** Number of the next decoration, which becomes part of its id. */
  private curDecId = 1;
  private layout: CampLayout | null = null;

  override onLoad(): void {
    this.on('onInitShowMap', this.onInitShowMap);
    this.on('onShowCamp', this.onShowCamp);
    this.on('onLoadRoleSkillRangeNode', () => {
      if (this.gd.mgr_game.curMapType === mapType.camp) addAimRing(this, this.layer_content, mapType.camp);
    });
    this.on('onUpdateDayTime', this.onUpdateDayTime);
    this.on('onNightHeld', this.onNightHeld);
    showDamageAndLoot(this, this.node, mapType.camp);
    if (settings.defenceLines) this.openLines();
  }

  /** Enables the signs of the defence lines, which are visible only by day. */
  private openLines(): void {
    for (const { name, team } of LINE_SIGNS) {
      const sign = this.find(name);
      sign.active = true;
      this.bindBtn(sign, () => this.gd.open('layer_roleFollow', team));
      this.on('onSetUiWindow', (window) => void (sign.active = window === uiWindowType.camp));
    }
  }

  override update(): void {
    this.jobs.run();
  }

  /**
   * Uploads some of the pictures for the camp and the coming night to the GPU. Call this method repeatedly
   * until it returns true.
   */
  preloadArt(): boolean {
    return [preloadTextures(this.node), this.prefetch.preload()].every(Boolean);
  }

  private onUpdateDayTime(): void {
    if (this.gd.mgr_game.isNight) return;
    this.lighting.brighten();
    if (this.layout) this.setAtmosphere(this.layout);
  }

  /** Delays the morning, so that the player sees the last kill and its loot. */
  private onNightHeld({ lastDay, message }: { lastDay: number; message: string }): void {
    const { mgr_game } = this.gd;
    const goOn = (): void => {
      if (mgr_game.isPause) this.scheduleOnce(goOn, HELD_TIME);
      else mgr_game.beginMorning(lastDay);
    };
    this.scheduleOnce(() => {
      this.showTip(message);
      this.scheduleOnce(goOn, HELD_TIME);
    }, LOOT_TIME);
  }

  private onInitShowMap({ targeMapId, fromId }: MapEntry): void {
    if (targeMapId === 0) this.show(fromId);
    else if (this.isCamp) this.clear();
  }

  /** Hides the camp while a full-screen view covers it. */
  private onShowCamp(isShown: boolean): void {
    stopTweens(this.node);
    this.node.opacity = isShown ? 255 : 0;
  }

  private show(fromId: MapType): void {
    if (this.isCamp) this.clear();
    const { gd } = this;
    const { mgr_game, gameTool } = gd;
    this.isCamp = true;
    this.roleIdlList = gameTool.getHeroUids();

    mgr_game.resetKillOutMapLoadMonNum();
    mgr_game.resetOutMapBossNum();
    mgr_game.resetTrueMonList();
    mgr_game.setOutMapLoadMonMaxNum(0);
    this.emit('onShowBossHpList', false);
    mgr_game.setCameraType(CAMERA_ROAM);
    unlockTitles(gd);
    this.emit('onGameCameraInit');

    this.build();
    // This is a separate job, so that the camp appears even if another job fails.
    this.jobs.add(() => {
      tween(this.node).to(FADE_TIME, { opacity: 255 }).start();
      this.scheduleOnce(() => this.onArrived(fromId), ARRIVAL_DELAY);
    });
    gameTool.upDateAllCanUpLevelEquipRole();
    gameTool.isHaveRed_task();
    if (mgr_game.curResponseGuideIndex === responseGuide.collect) {
      mgr_game.doneResponseGuide(responseGuide.collect);
      mgr_game.doneResponseGuide(responseGuide.collect2);
    }

    this.unschedule(this.selecItem);
    this.schedule(this.selecItem, defines.creatNpcTime);
    for (const progress of START_PROGRESS) this.sendStroller(progress);
  }

  private onArrived(fromId: MapType): void {
    const { mgr_game } = this.gd;
    if (fromId !== mapType.gameOut) {
      mgr_game.delAllLoadMon_room();
      mgr_game.delAllLoadCol_room();
    }
    // Heal the heroes first, because companions enter the night with the health in the save.
    healUnasked(this.gd);
    if (fromId === mapType.outMap) this.startMonWave();
    if (mgr_game.isPVPreturn) {
      mgr_game.isPVPreturn = false;
      this.emit('goPVPlayer');
    }
    if (mgr_game.isNewPVPreturn) {
      mgr_game.isNewPVPreturn = false;
      this.emit('goNewPVPlayer');
    }
  }

  private build(): void {
    const { gd, layer_content, jobs } = this;
    const { mgr_game } = gd;
    const key = mapKey.camp(CAMP_ID);
    mgr_game.setPlayerInMapType(key);
    const fullLayout = findRow(gd.mgr_table.getT_editerConfig().allCamp, CAMP_ID, '营地');
    const layout = fullLayout && { ...fullLayout, allDec: builtByDay(mgr_game.curDay, fullLayout.allDec) };
    this.layout = layout;
    if (!layout) return;
    mgr_game.setLimitPosInCurMap(layout.boundary);
    for (const floor of Object.values(layout.allFloor)) jobs.add(() => putFloor(this.layer_floor, floor));
    for (const dec of Object.values(layout.allDec)) {
      jobs.add(() => putDec(layer_content, dec, mapType.camp, mapObjectId.dec(key, this.curDecId++)));
    }
    for (const plot of Object.values(layout.allBuild)) jobs.add(() => this.putBuilding(plot));
    jobs.add(() => this.setAtmosphere(layout));
    jobs.add(() => this.initResponse(layout));
  }

  /** Sets the light, wind and shadows, and adds smoke to the chimneys. */
  private setAtmosphere({ allDec, allBuild }: CampLayout): void {
    const { windAndSmoke, shadows } = this;
    const isDay = !this.gd.mgr_game.isNight;
    const { mgr_game, mgr_table } = this.gd;
    windAndSmoke.begin(allDec, isDay, campAtmosphere(mgr_table.getT_mapLoadConfig()[mgr_game.curDay]?.season));
    for (const { type, x, y } of this.unlockedPlots(allBuild)) {
      const chimney = CHIMNEYS[type];
      if (chimney) windAndSmoke.smokes.push({ x: x + chimney.x, y: y + chimney.y, size: 34, color: 0xd8d4cc });
    }
    if (isDay) shadows.collect(this.layer_content);
  }

  /** Returns the unlocked buildings. Only these have lanterns and smoke. */
  private unlockedPlots(plots: CampLayout['allBuild']): CampPlot[] {
    const { mgr_game, mgr_table } = this.gd;
    const rows = mgr_table.getT_campBuildConfig();
    return Object.values(plots).filter(({ type }) => mgr_game.curDay >= (rows[type]?.unLockDay ?? 1));
  }

  private putBuilding(plot: CampPlot): void {
    const { gd, layer_content } = this;
    if (!findRow(gd.mgr_table.getT_campBuildConfig(), plot.type, '营地建筑')) return;
    const building = gd.gameTool.getCampBuildNode(plot.type);
    building.setPosition(plot.x, plot.y);
    layer_content.addChild(building);
    building.getComponent(CampBuilding)!.initInfo(`campBuild_${plot.id}`, plot, mapType.camp);
  }

  /**
   * Sets up tonight's spawners, one per spawn area. If the table row lists several for the same area, the last one is
   * used.
   */
  private initResponse({ allResponse, allDec, allBuild }: CampLayout): void {
    const { gd, layer_content } = this;
    const night = gd.mgr_table.getT_campMonConfig()[gd.mgr_game.curDay];
    gd.mgr_game.zombiesToCome = 0;
    if (!night) return;
    gd.mgr_game.resetCurMinBulletCost();
    for (const [areaId, id] of new Map(readResponse(night.response).map(({ areaId, spawner }) => [areaId, spawner]))) {
      const spawnArea = findRow(allResponse, areaId, '营地刷怪带');
      if (!spawnArea) continue;
      this.prefetch.addSpawner(id);
      const spawner = gd.mgr_pool.createN_response();
      layer_content.addChild(spawner);
      spawner.setPosition(spawnArea.x, spawnArea.y);
      spawner.getComponent(pre_response)!.initInfo({
        id: `campResponse_${areaId}`,
        spawner: id,
        spawnArea: spawnArea,
        mapType: mapType.camp,
        mapId: mapKey.camp(CAMP_ID),
      });
    }
    if (!gd.mgr_game.isNight || !gd.mgr_game.zombiesToCome) return;
    this.lighting.darken();
    this.lighting.addLampsOf(allDec);
    for (const { x, y } of this.unlockedPlots(allBuild))
      this.lighting.addLamp({ x, y: y + LANTERN.up }, LANTERN.radius);
  }

  // Nights

  /** Called after a sortie. If it is night, starts the attack, or the next morning if no zombies come. */
  private startMonWave(): void {
    const { gd, layout, layer_content } = this;
    const { mgr_game } = gd;
    this.scheduleOnce(() => this.emit('onClearCrossStage'), ARRIVAL_DELAY);
    if (!layout || !mgr_game.zombiesToCome || !mgr_game.isNight) {
      if (mgr_game.isNight) {
        // Usually, the end of an attack starts the morning. Without an attack, this has to be done here.
        mgr_game.toTomorrow();
        this.selecItem();
      }
      mgr_game.setCurUiWindow(uiWindowType.camp);
      const { linkToOpenAtHome } = mgr_game;
      mgr_game.linkToOpenAtHome = null;
      if (linkToOpenAtHome) openTaskLink(gd, linkToOpenAtHome);
      return;
    }
    mgr_game.isNightWave = true;
    suspendSaving(gd);
    const { playerPos, northLines, eastLines } = layout.lines;
    const hero = gd.gameTool.getPlayerNode();
    hero.setPosition(playerPos.x, playerPos.y);
    layer_content.addChild(hero);
    this.initFriend(gd.netData.northLines, northLines);
    this.initFriend(gd.netData.eastLines, eastLines);
    mgr_game.setCurUiWindow(uiWindowType.campMonWave);
    this.emit('onSetOutMapMonNum');
  }

  /** Places each companion at a random free position of a defence line. */
  private initFriend(uids: readonly number[], posts: readonly Spot[]): void {
    const { gd, layer_content } = this;
    const free = [...posts];
    for (const uid of uids) {
      const post = randomInArray(free, true);
      if (!post) return;
      free.splice(post[1], 1);
      const friend = gd.mgr_pool.createN_friend();
      layer_content.addChild(friend);
      friend.setPosition(post[0].x, post[0].y);
      const Id = mapObjectId.friend(uid);
      const ts = friend.getComponent(pre_friend)!;
      ts.initInfo(Id, uid, AI_HOLD_LINE);
      gd.mgr_game.allloadFriend.set(Id, { Id, ts });
    }
  }

  // Strolling heroes

  /**
   * Sends another hero on a stroll. Called every `creatNpcTime` seconds, and in the morning after a night without an
   * attack.
   */
  private selecItem(): void {
    this.sendStroller();
  }

  /** Sends a hero on a stroll. `progress` is the fraction of the walk that he has already completed. */
  private sendStroller(progress = 0): void {
    const { mgr_game, mgr_pool } = this.gd;
    // At night, all heroes are on guard or asleep.
    if (!this.isCamp || mgr_game.isPause || mgr_game.isNight || mgr_game.allloadNpc.size >= MAX_STROLLERS) return;
    const { gd, roleIdlList } = this;
    const hero = randomInArray(roleIdlList.filter((uid) => !uid || !gd.heroOf(uid).workBuildId));
    if (hero === null) return;
    roleIdlList.splice(roleIdlList.indexOf(hero), 1);
    const stroller = mgr_pool.createN_npc();
    this.layer_content.addChild(stroller);
    const ts = stroller.getComponent(pre_npc)!;
    const Id = `npc_${hero}`;
    mgr_game.allloadNpc.set(Id, { Id, ts });
    ts.initShowRole(hero, Id, () => this.roleIdlList.push(hero), progress);
  }

  private clear(): void {
    this.isCamp = false;
    this.jobs.clear();
    this.prefetch.clear();
    stopTweens(this.node);
    this.layout = null;
    this.unschedule(this.selecItem);
    for (const effect of [this.lighting, this.windAndSmoke, this.shadows]) effect.clear();
    this.jobs.add(...jobsToClearFloors(this.layer_floor));
    this.emit('onClearMapNode', { curInMap: mapType.camp });
    this.node.opacity = 0;
  }
}

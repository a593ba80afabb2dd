/*
 * Turns a map layout into playable streets through one queue of jobs, which the frame update works
 * off. The start event empties the old map, settles which level and layout apply, and queues the
 * pieces in an order that later steps rely on: lighting needs the placed objects and door
 * positions, and the last job shows the map and reports the zombie count. When the loading screen
 * closes, the mode starts, or the run ends in defeat if there is no layout. Passing through a
 * house door hides the streets or shows them again without rebuilding them.
 */
import type { SpotWithId, MapLayout, RoomLayout, BuildingTemplate } from '../../../content/world/layout';
import { enums, type GameMode, type WeatherType } from '../../configs';
import { component, env, preloadTextures, type Point } from '../../engine';
import type { DoorPassage, MapEntry } from '../../libs/payloads';
import { node } from '../../ui';
import { BaseView } from '../host/baseView';
import { WindAndSmoke } from './windAndSmoke';
import { prepareDuel } from './duel';
import { HeroSilhouette } from './heroSilhouette';
import { ArtPrefetch } from './artPrefetch';
import { addAimRing, showDamageAndLoot } from './mapOverlays';
import { isExplorationMode, readExplorationLevel, readSpawners, type ExplorationLevel } from './level';
import { mapKey, findRow, mapObjectId, planMonsters, readBuilds, type House } from './mapData';
import { removeZombies, putZombie } from './zombies';
import { BLOOD_MOON, NIGHT, Lighting, RAIN, type Darkness } from './lighting';
import { moveParty, jobsToPutDefenders, jobsToPutParty, jobsToPutPets } from './party';
import { jobsToClearFloors, putCol, putDec, putFloor } from './pieces';
import { pre_build } from './pre_build';
import { pre_door } from './pre_door';
import { pre_response, SHARED_SPAWN_INTERVAL } from './pre_response';
import { atmosphereOf } from './atmosphere';
import { HeroRings } from './heroRings';
import { Shadows } from './shadows';
import { startMode } from './startMode';
import { FrameJobs } from './frameJobs';
import { WetGround } from './wetGround';

const { gameMode, mapType, gameWeatherType } = enums;
const { outMap, room, camp } = mapType;

/** Building type of the towers at the broken bridge. */
const TOWER_KIND = 47;
/** Distance below a door at which the party appears after leaving the house. */
const EXIT_OFFSET = 20;
/** How long doors stay blocked after the party leaves a house, in seconds. */
const DOOR_COOLDOWN = 2;
/**
 * Weathers without an entry, such as a clear day, give undefined, which `setAtmosphere` takes as
 * no darkness at all.
 */
const DARKNESS_BY_WEATHER: Partial<Record<WeatherType, Darkness>> = {
  [gameWeatherType.rainyDay]: RAIN,
  [gameWeatherType.night]: NIGHT,
  [gameWeatherType.bloodMoon]: BLOOD_MOON,
};
/** Colour of the darkness when the sky is dark but the weather is clear. */
const EVENING_COLOR = 0x0c1640;
/** Radius of the light at the door of a house, and its height above the door. */
const DOOR_LIGHT = { radius: 200, up: 50 };
const MODES_WITH_CONTAINERS: readonly GameMode[] = [gameMode.normal, gameMode.hard];

/**
 * The streets: built in small steps behind a loading screen, hidden while the party is in a house, and cleared when the
 * party returns to the camp.
 */
export class pre_map extends BaseView {
  /**
   * Starts invisible, so that a half-built map can't be seen. `finish` raises the opacity once the
   * build jobs are done.
   */
  static readonly prefab = node('pre_map', { opacity: 0 }, [
    node('layer_floor'),
    node('layer_wet', {}, [], [component(WetGround)]),
    node('layer_shade', {}, [], [component(Shadows)]),
    node('layer_ring', {}, [], [component(HeroRings)]),
    node('layer_content'),
    node('layer_silhouette', {}, [], [component(HeroSilhouette)]),
    node('layer_windAndSmoke', {}, [], [component(WindAndSmoke)]),
    node('layer_night', {}, [], [component(Lighting)]),
    node('layer_effect2'),
    node('layer_topUi'),
  ]);

  private readonly layer_floor = this.find('layer_floor');
  private readonly layer_content = this.find('layer_content');
  private readonly layer_topUi = this.find('layer_topUi');
  private readonly wetGround = this.find('layer_wet', WetGround);
  private readonly shadows = this.find('layer_shade', Shadows);
  private readonly windAndSmoke = this.find('layer_windAndSmoke', WindAndSmoke);
  private readonly lighting = this.find('layer_night', Lighting);
  private readonly jobs = new FrameJobs();
  private readonly prefetch = new ArtPrefetch(this.gd);

  /** Id of the map layout, not of the level. */
  mapId = 1;
  /** Numbers for the ids of the next decoration and the next container. */
  private curDecId = 1;
  /**
   * `clearOutMap` resets neither this counter nor `curDecId`, so the numbers keep rising from one
   * sortie to the next.
   */
  private curColId = 1;
  /** Position of each house's door, by slot. If a house has no door, this is the position of its slot. */
  private readonly allLoadBuild = new Map<string, Point>();
  /** Number of zombies in the streets and rooms at the start. */
  private curLoadMonNum = 0;
  private layout: MapLayout | null = null;
  /**
   * Null in modes without an exploration level. `init` then queues no houses, rooms or street
   * zombies.
   */
  private explorationLevel: ExplorationLevel | null = null;

  override onLoad(): void {
    this.on('onInitShowMap', this.onInitShowMap);
    this.on('onTransmitDoor', this.onTransmitDoor);
    this.on('onMapLoadCancel', this.onMapLoadCancel);
    this.on('onLoadRoleSkillRangeNode', () => addAimRing(this, this.layer_content, outMap));
    showDamageAndLoot(this, this.layer_topUi, outMap);
  }

  override update(): void {
    this.jobs.run();
  }

  /**
   * Uploads some of the pictures for this sortie to the GPU. Call this method repeatedly until it returns
   * true.
   */
  preloadArt(): boolean {
    // The array makes both calls before `every` looks at the results, so both preloads advance on
    // each call. With `&&`, the second would wait until the first had finished.
    return [preloadTextures(this.node), this.prefetch.preload()].every(Boolean);
  }

  // Start of a sortie

  private onInitShowMap({ targeMapId }: MapEntry): void {
    // This must come first: it empties the job queue and cancels scheduled callbacks, so it would
    // also wipe out the jobs and the spawn clock that are set up below. Without a map id, clearing
    // is all that happens.
    this.clearOutMap();
    if (!targeMapId) return;
    const { gd } = this;
    const { mgr_game, mgr_table } = gd;
    const { gameModeType } = mgr_game;
    const hasOwnLevels = gameModeType === gameMode.hard || gameModeType === gameMode.cataclysm;
    // In modes with their own levels, the event carries a level number, and the level names the
    // layout. Otherwise, it carries the layout itself, and the day serves as the level. For
    // example, level 5 with layout 3 in hard mode and day 5 on layout 3 in normal mode both end
    // with `curLoadMapId` 5 and `mapId` 3. Keep this before `readExplorationLevel`, which is given
    // no level number.
    mgr_game.curLoadMapId = hasOwnLevels ? targeMapId : mgr_game.curDay;
    this.explorationLevel = readExplorationLevel(gd);
    this.mapId = hasOwnLevels ? (this.explorationLevel?.mapId ?? 0) : targeMapId;
    if (gameModeType === gameMode.cataclysm) this.showWeather(targeMapId);

    this.curLoadMonNum = 0;
    mgr_game.beginRun();
    if (mgr_game.hasSharedSpawnClock()) {
      // The clock starts at one interval instead of 0, and `upSharedClock` adds one more each
      // time. After two ticks, it stands at three intervals.
      mgr_game.gameRankResponCreTime = SHARED_SPAWN_INTERVAL;
      this.schedule(this.upSharedClock, SHARED_SPAWN_INTERVAL);
    }

    this.layout = findRow(mgr_table.getT_editerConfig().allMap, this.mapId, '地图');
    // Deferred to a later frame, because the frame that handles the player's tap is already busy.
    this.jobs.add(() => {
      // `init` itself mostly queues jobs, so `finish` must be queued after it to run behind them.
      // Without a layout, `finish` still runs, and `onMapLoadCancel` ends the run later.
      if (this.layout) this.init(this.layout);
      this.jobs.add(() => this.finish());
    });
  }

  private showWeather(levelId: number): void {
    const { mgr_game, mgr_table } = this.gd;
    const weather = (mgr_table.getT_cataclysmConfig()[levelId]?.weather ?? gameWeatherType.clearDay) as 0;
    // Must be set before the queued `setAtmosphere` runs, because that reads the weather back from
    // `mgr_game`. A level without a row counts as a clear day.
    mgr_game.setCurWeatherType(weather);
    if (weather !== gameWeatherType.clearDay) this.emit('onShowWeather', weather);
    this.emit('onShowResLimitNum', true);
  }

  private upSharedClock(): void {
    this.gd.mgr_game.gameRankResponCreTime += SHARED_SPAWN_INTERVAL;
  }

  /** Queues the jobs that build the map: ground and objects first, then houses, then units. */
  private init(layout: MapLayout): void {
    const { gd, jobs, layer_content, layer_floor, mapId } = this;
    const { mgr_game } = gd;
    const { gameModeType } = mgr_game;
    mgr_game.setLimitPosInCurMap(layout.boundary);
    mgr_game.setMapLimitPosInCurMap(layout.boundary);
    const key = mapKey.map(mapId);
    for (const floor of Object.values(layout.allFloor)) jobs.add(() => putFloor(layer_floor, floor));
    for (const dec of Object.values(layout.allDec)) {
      // The number is taken when the job runs, not when it is queued. Decorations of houses draw
      // from the same counter, so the two sets don't share numbers.
      jobs.add(() => putDec(layer_content, dec, outMap, mapObjectId.dec(key, this.curDecId++)));
    }
    if (MODES_WITH_CONTAINERS.includes(gameModeType)) this.initCol(layout);
    if (this.explorationLevel) this.initBuild(layout, this.explorationLevel);
    if (gameModeType === gameMode.brokenBridge) this.initDefBuild(layout);

    // Placed between objects and units on purpose: `shadows.collect` goes through `layer_content`,
    // which by now holds the decorations and houses but none of the units of this build.
    jobs.add(() => this.setAtmosphere(layout));

    jobs.add(() => mgr_game.setPlayerInMapType(key));
    if (this.explorationLevel) this.initMon(layout, this.explorationLevel);
    jobs.add(() => this.initResponse(layout));
    // This call runs right away, and just the functions it returns wait in the queue. Setting the
    // camera position and preparing a duel therefore happen before the first piece is placed.
    jobs.add(...this.jobsToPutUnits(layout));
    if (isExplorationMode(gameModeType))
      jobs.add(() => this.putDoor(layout.exit, { exit: layout.exit, from: outMap, to: camp }));
  }

  /**
   * Sets the light, wind, shadows and puddles. The rain and fog of a cataclysm are a separate effect that covers the
   * whole screen.
   */
  private setAtmosphere({ allDec, puddles }: MapLayout): void {
    const { lighting, windAndSmoke, shadows, wetGround, gd } = this;
    const { gameModeType, curWeatherType } = gd.mgr_game;
    // Outside a cataclysm, the weather counts as clear, whatever `curWeatherType` holds.
    const weather = gameModeType === gameMode.cataclysm ? curWeatherType : gameWeatherType.clearDay;
    const isClearDay = weather === gameWeatherType.clearDay;
    const day = gd.mgr_table.getT_mapLoadConfig()[gd.mgr_game.curDay];
    const atmosphere = atmosphereOf(this.mapId, day?.season, this.explorationLevel?.sky);
    windAndSmoke.begin(allDec, isClearDay, atmosphere);
    if (isClearDay) {
      shadows.collect(this.layer_content);
      if (atmosphere.isWet) wetGround.begin(puddles, []);
    }
    // On a clear day, a `dark` of 0 or undefined falls through to the weather table, which has no
    // entry for it, so the method ends below without lamps. Any other value gives evening light of
    // that depth.
    const darkness =
      isClearDay && atmosphere.dark ? { color: EVENING_COLOR, depth: atmosphere.dark } : DARKNESS_BY_WEATHER[weather];
    if (!darkness) return;
    lighting.darken(darkness);
    lighting.addLampsOf(allDec);
    // Houses without a door are lit too, at the position of their slot. A door at y 300 gets its
    // light at y 350.
    for (const { x, y } of this.allLoadBuild.values()) lighting.addLamp({ x, y: y + DOOR_LIGHT.up }, DOOR_LIGHT.radius);
    // Must follow the lamps, because the puddles are given the list of lamps collected above.
    if (weather === gameWeatherType.rainyDay) wetGround.begin(puddles, lighting.lamps);
  }

  private finish(): void {
    this.node.opacity = 255;
    // The total is complete only now, because the jobs for street zombies and rooms add to it
    // while they run. Zombies from spawners are not counted in it.
    this.gd.mgr_game.setOutMapLoadMonMaxNum(this.curLoadMonNum);
    this.emit('onSetBandageSkill', true);
    this.emit('onClearCrossStage');
  }

  // Objects

  private initCol({ allCol }: MapLayout): void {
    const key = mapKey.map(this.mapId);
    for (const col of Object.values(allCol)) {
      this.jobs.add(() => putCol(this.layer_content, col, mapObjectId.col(key, this.curColId++), key));
    }
  }

  private initBuild(layout: MapLayout, { builds }: ExplorationLevel): void {
    const { allRoomPolygon } = this.gd.mgr_table.getT_editerConfig();
    for (const [slot, house] of readBuilds(builds)) {
      const plot = layout.allBuild[slot];
      // A slot that this layout doesn't have is skipped before the template is looked up, and so
      // is a house whose type has no template.
      const template = plot && findRow(allRoomPolygon, house.kind, '建筑');
      if (template) this.putHouse(plot, template, house);
    }
  }

  private putHouse(plot: SpotWithId, template: BuildingTemplate & Partial<Point>, { kind, layoutId }: House): void {
    const { jobs, layer_content, mapId } = this;
    const at = { x: plot.x + (template.x ?? 0), y: plot.y + (template.y ?? 0) };
    const { exit } = template;
    // A template without a picture gets no building, door or room, but its decorations and floor
    // tiles are still placed.
    if (template.imgType) {
      jobs.add(() => this.putBuild(Number(kind), at, mapObjectId.build(mapId, plot.id), plot.id));
      // Filled at once rather than in a job, so that the positions are ready for the door lights
      // and for the party's return.
      this.allLoadBuild.set(plot.id, plot);
      if (exit) {
        // Offsets add up. With a slot at (500, 300), a template offset of (0, 10) and an exit at
        // (30, -40), the door is at (530, 270), and the party later reappears at (530, 250).
        const door = { x: at.x + exit.x, y: at.y + exit.y };
        this.allLoadBuild.set(plot.id, door);
        jobs.add(() =>
          this.putDoor(door, { exit, kind: Number(kind), slot: plot.id, layoutId, from: outMap, to: room }),
        );
        jobs.add(() => this.openRoom(plot.id, layoutId));
      }
    }
    for (const dec of Object.values(template.allDec)) {
      jobs.add(() => putDec(layer_content, dec, outMap, `dec_${mapId}_${this.curDecId++}`, at));
    }
    for (const floor of Object.values(template.allFloor)) jobs.add(() => putFloor(this.layer_floor, floor, at));
  }

  private putBuild(kind: number, { x, y }: Point, id: string, slot: string): void {
    const build = this.gd.mgr_pool.createN_build();
    this.layer_content.addChild(build);
    build.setPosition(x, y);
    build.getComponent(pre_build)!.initInfo(kind, id, this.mapId, slot);
  }

  private putDoor({ x, y }: Point, plan: Parameters<pre_door['initInfo']>[0]): void {
    const door = this.gd.mgr_pool.createN_door();
    this.layer_content.addChild(door);
    door.setPosition(x, y);
    // The door must already have its parent and position here, because `initInfo` moves the sign
    // to the door's parent and places it relative to the door.
    door.getComponent(pre_door)!.initInfo(plan);
  }

  /** Places a tower in every slot of the bridge. */
  private initDefBuild({ allBuild }: MapLayout): void {
    const template: (BuildingTemplate & Partial<Point>) | null = findRow(
      this.gd.mgr_table.getT_editerConfig().allRoomPolygon,
      TOWER_KIND,
      '建筑',
    );
    if (!template?.imgType) return;
    // Towers are not entered in `allLoadBuild`, so they get no door light and can't be returned to
    // through a door.
    for (const { id, x, y } of Object.values(allBuild)) {
      const at = { x: x + (template.x ?? 0), y: y + (template.y ?? 0) };
      this.jobs.add(() => this.putBuild(TOWER_KIND, at, mapObjectId.defBuild(this.mapId, id), id));
    }
  }

  // Units

  /**
   * Prepares the room behind a door. On the main line, also chooses its zombies, whose nodes are created only when the
   * party enters.
   */
  private openRoom(slot: string, layoutId: number): void {
    const { gd } = this;
    const layout = findRow(gd.mgr_table.getT_editerConfig().allRoom, layoutId, '房间');
    if (!layout) return;
    this.prefetch.addLayout(layout);
    if (gd.mgr_game.gameModeType === gameMode.normal) this.initRoomMonDt(layout, slot, layoutId);
  }

  private initRoomMonDt(layout: RoomLayout, slot: string, layoutId: number): void {
    const { mgr_game, mgr_table, gameTool } = this.gd;
    const row = mgr_table.getT_roomConfig()[mgr_game.curDay];
    // The columns of the row run in parallel: if `editId` is [12, 15, 18], layout 15 gives index
    // 1, which then selects its monsters and their rates. A missing row also ends up as -1.
    const i = row?.editId.indexOf(layoutId) ?? -1;
    if (i < 0) {
      env.error('配置房间数据id错误：', row, layoutId);
      return;
    }
    const key = mapKey.room(slot);
    const planned = planMonsters(layout.allMonCre, row.monsters[i], row.monstersRate[i]).map(({ point, monster }) => {
      const Id = mapObjectId.monster(key, point.id, monster);
      const { hp, upLevelDtParam } = mgr_table.getT_monConfig()[monster];
      // The level can't be null here: rooms are opened only by jobs from `initBuild`, which needs
      // a level, and `clearOutMap` drops waiting jobs when it resets the level.
      const full = gameTool.getLevelUpDt(this.explorationLevel!.monsterLevel(monster), upLevelDtParam[0], hp);
      return [Id, { Id, hp: full, type: monster, initPos: { x: point.x, y: point.y } }] as const;
    });
    mgr_game.allloadMon_room.set(key, new Map(planned));
    for (const [, { type }] of planned) this.prefetch.addMonster(type);
    // Counted now, although these zombies exist only as data until the party enters.
    this.curLoadMonNum += planned.length;
  }

  private initMon({ allMonCre }: MapLayout, level: ExplorationLevel): void {
    const key = mapKey.map(this.mapId);
    for (const { point, monster } of planMonsters(allMonCre, level.monsters, level.monstersRate)) {
      const zombie = {
        Id: mapObjectId.monster(key, point.id, monster),
        type: monster,
        at: point,
        mapId: key,
        mapType: outMap,
        level: level.monsterLevel(monster),
      };
      this.jobs.add(() => {
        putZombie(this.gd, this.layer_content, zombie);
        this.curLoadMonNum++;
      });
    }
  }

  private initResponse({ allResponse }: MapLayout): void {
    const counts = new Map<string, number>();
    for (const { areaId, spawner } of readSpawners(this.gd, this.mapId)) {
      const spawnArea = allResponse[areaId];
      if (!spawnArea) continue;
      this.prefetch.addSpawner(spawner);
      // Numbers the spawners within their own area: for areas A, B, A, the indexes are 0, 0, 1.
      // This keeps ids apart when spawners share an area.
      const index = counts.get(areaId) ?? 0;
      counts.set(areaId, index + 1);
      const node = this.gd.mgr_pool.createN_response();
      this.layer_content.addChild(node);
      node.setPosition(spawnArea.x, spawnArea.y);
      node.getComponent(pre_response)!.initInfo({
        id: mapObjectId.response(areaId, index),
        spawner,
        spawnArea: spawnArea,
        mapType: outMap,
        mapId: mapKey.map(this.mapId),
        index,
      });
    }
  }

  private jobsToPutUnits({ start, brokenBridge }: MapLayout): (() => void)[] {
    const { gd, layer_content } = this;
    const { mgr_game } = gd;
    // A duel brings its own jobs, so neither the party nor the pets are queued below.
    if (mgr_game.isDuel()) return prepareDuel(gd, layer_content, this.mapId, start, brokenBridge);
    const isBridge = mgr_game.gameModeType === gameMode.brokenBridge;
    if (isBridge) mgr_game.camarePos = start;
    const party = isBridge
      ? jobsToPutDefenders(gd, layer_content, brokenBridge)
      : jobsToPutParty(gd, layer_content, start);
    return [...party, ...jobsToPutPets(gd, layer_content, start)];
  }

  /** Called when the loading screen has closed. */
  private onMapLoadCancel(): void {
    if (this.layout) startMode(this, this.mapId, this.explorationLevel);
    // Without a layout, the run can't be played.
    else this.gd.mgr_game.endInDefeat();
  }

  // Doors

  private onTransmitDoor({ targetType, buildId }: DoorPassage): void {
    if (targetType === room) {
      this.node.opacity = 0;
      this.emit('onShowBossHpList', false);
      return;
    }
    const { gd, layout } = this;
    const { mgr_game } = gd;
    const door = this.allLoadBuild.get(buildId);
    if (!layout || !door) return;
    this.node.opacity = 255;
    moveParty(gd, this.layer_content, mapKey.map(this.mapId), { x: door.x, y: door.y - EXIT_OFFSET });
    // The door that the hero used has set `isCanTransmit` to false. The delay keeps the door he
    // arrives at from sending him straight back.
    this.scheduleOnce(this.openDoors, DOOR_COOLDOWN);
    mgr_game.setLimitPosInCurMap(layout.boundary);
    mgr_game.setMapLimitPosInCurMap(layout.boundary);
    // Some zombies appear only when the party leaves a house.
    if (mgr_game.roomOutRespon) {
      // Reset before the event is sent, so that the next exit doesn't call up the same wave again.
      mgr_game.setRoomOutResponNum(0);
      this.emit('onRoomOutMonWave');
    }
    this.emit('onShowBossHpList', true);
  }

  private openDoors(): void {
    this.gd.mgr_game.isCanTransmit = true;
  }

  private clearOutMap(): void {
    this.jobs.clear();
    this.prefetch.clear();
    this.layout = this.explorationLevel = null;
    this.allLoadBuild.clear();
    removeZombies(this.gd);
    for (const effect of [this.lighting, this.windAndSmoke, this.shadows, this.wetGround]) effect.clear();
    // Floor tiles don't listen for `onClearMapNode`, so they need jobs of their own. These must be
    // added after the queue is emptied above, or they would be lost.
    this.jobs.add(...jobsToClearFloors(this.layer_floor));
    this.emit('onClearMapNode', { curInMap: outMap });
    this.node.opacity = 0;
    // Cancels all scheduled callbacks, so that they don't run in the next sortie.
    this.unscheduleAll();
    // A pending `openDoors` has just been cancelled, so doors must be unblocked here, or they
    // would stay blocked in the next sortie.
    this.gd.mgr_game.isCanTransmit = true;
  }
}

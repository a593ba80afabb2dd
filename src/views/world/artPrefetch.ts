import type { MapLayout, RoomLayout } from '../../../content/world/layout';
import type { GD } from '../../center/GD';
import { preloadTextures, type CompiledSkeleton, type Frame } from '../../engine';
import { readBuilds } from './mapData';

type Art = Frame | CompiledSkeleton;
type Pieces = Pick<RoomLayout, 'allFloor' | 'allDec'> & Partial<Pick<RoomLayout, 'allCol'>>;
type LoadArt = (id: number, got: (art: Art | null) => void) => void;

/**
 * Loads pictures before they show: a street while the player reads about it, the camp while he looks at his loot, and
 * while a loading screen is open, rooms behind doors and zombies that come in waves.
 */
export class ArtPrefetch {
  private readonly loaded: Art[] = [];
  private readonly requested = new Set<string>();

  /** The request before the next one; null when all may run at the same time. */
  private pending: Promise<unknown> | null;

  /** `isSequential`: one request after the other, so that what the player opens himself doesn't have to wait. */
  constructor(
    private readonly gd: GD,
    isSequential = false,
  ) {
    this.pending = isSequential ? Promise.resolve() : null;
  }

  private fetch(kind: string, id: number, loadArt: LoadArt): void {
    const key = `${kind}_${id}`;
    if (this.requested.has(key)) return;
    this.requested.add(key);
    const load = (then?: () => void): void =>
      this.gd.mgr_res.withoutRetry(() =>
        loadArt(id, (art) => {
          if (art) this.loaded.push(art);
          else this.requested.delete(key);
          then?.();
        }),
      );
    if (this.pending) this.pending = this.pending.then(() => new Promise<void>(load));
    else load();
  }

  /** The street of a day, and its zombies. */
  addDay(day: number): void {
    const { mgr_table } = this.gd;
    const row = mgr_table.getT_mapLoadConfig()[day];
    const street = row && mgr_table.getT_editerConfig().allMap?.[row.mapId];
    if (street) this.addStreet(street, row.builds);
    for (const monster of row?.monList ?? []) this.addMonster(monster);
  }

  /** The drive there, the street, its houses and what is behind their doors. */
  addStreet(street: MapLayout, builds: readonly string[]): void {
    const { mgr_table, gameTool } = this.gd;
    const { allRoomPolygon, allRoom } = mgr_table.getT_editerConfig();
    this.addDrive();
    this.addLayout(street);
    for (const { kind, layoutId } of readBuilds(builds).values()) {
      const house = allRoomPolygon?.[kind];
      if (!house) continue;
      this.addLayout(house);
      if (house.imgType) this.fetch('build', house.imgType, (...args) => gameTool.getImgByBuild_cb(...args));
      const room = house.exit && allRoom?.[layoutId];
      if (room) this.addLayout(room);
    }
  }

  /** The drive home, and the camp. */
  addCamp(): void {
    this.addDrive();
    const camp = Object.values(this.gd.mgr_table.getT_editerConfig().allCamp ?? {})[0];
    if (camp) this.addLayout(camp);
    // All its buildings lie on one atlas page.
    this.fetch('campBuild', 1, (type, got) => this.gd.gameTool.getImgByCampBuild(type, 1, got));
  }

  private addDrive(): void {
    const { mgr_res } = this.gd;
    this.fetch('street', 0, (_, got) => mgr_res.getImgByCb('img_crossStreet', got, 'crossStage/'));
    this.fetch('bus', 0, (_, got) => mgr_res.getSpineByCb('campBus', got, 'ui/'));
  }

  addLayout({ allFloor, allDec, allCol = {} }: Pieces): void {
    const { gameTool } = this.gd;
    for (const { id } of Object.values(allFloor))
      this.fetch('floor', id, (...args) => gameTool.getImgByFloor_cb(...args));
    for (const { type } of Object.values(allDec))
      this.fetch('dec', type, (...args) => gameTool.getImgByDec_cb(...args));
    for (const { type } of Object.values(allCol)) {
      this.fetch('col', type, (id, got) => gameTool.getImgByCol_cb(id, true, got));
    }
  }

  addMonster(type: number): void {
    this.fetch('mon', type, (...args) => this.gd.gameTool.getSpineByMon_cb(...args));
  }

  /** All zombies of a spawner. */
  addSpawner(spawner: number): void {
    for (const wave of this.gd.mgr_table.getT_responseConfig()[spawner]?.monWave ?? []) {
      this.addMonster(Number(wave.split('_')[0]));
    }
  }

  clear(): void {
    this.loaded.length = 0;
    this.requested.clear();
  }

  /** Goes on sending it all to the graphics card. Returns whether it is there. */
  preload(): boolean {
    return preloadTextures(...this.loaded);
  }
}

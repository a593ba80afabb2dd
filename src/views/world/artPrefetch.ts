import type { MapLayout, RoomLayout } from '../../../content/world/layout';
import type { GD } from '../../center/GD';
import { preloadTextures, type CompiledSkeleton, type Frame } from '../../engine';
import { readBuilds } from './mapData';

type Art = Frame | CompiledSkeleton;
type Pieces = Pick<RoomLayout, 'allFloor' | 'allDec'> & Partial<Pick<RoomLayout, 'allCol'>>;
type LoadArt = (id: number, got: (art: Art | null) => void) => void;

/**
 * Loads pictures before they are needed. For example, it loads a street while the player reads about it, and the camp
 * while the player looks at the loot. While a loading screen is open, it also loads rooms and the zombies of later
 * waves.
 */
export class ArtPrefetch {
  private readonly loaded: Art[] = [];
  private readonly requested = new Set<string>();

  /** The last request, which the next one must wait for. Null if requests run in parallel. */
  private pending: Promise<unknown> | null;

  /**
   * With `isSequential`, requests are sent one at a time, so that they don't delay pictures that the player needs right
   * now.
   */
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

  /** Loads the pictures of a day's street and its zombies. */
  addDay(day: number): void {
    const { mgr_table } = this.gd;
    const row = mgr_table.getT_mapLoadConfig()[day];
    const street = row && mgr_table.getT_editerConfig().allMap?.[row.mapId];
    if (street) this.addStreet(street, row.builds);
    for (const monster of row?.monList ?? []) this.addMonster(monster);
  }

  /** Loads the pictures of the drive to a street, the street itself, its houses and their rooms. */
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

  /** Loads the pictures of the drive home and of the camp. */
  addCamp(): void {
    this.addDrive();
    const camp = Object.values(this.gd.mgr_table.getT_editerConfig().allCamp ?? {})[0];
    if (camp) this.addLayout(camp);
    // All camp buildings share an atlas page, so one picture loads all of them.
    this.fetch('campBuild', 1, (type, got) => this.gd.gameTool.getImgByCampBuild(type, 1, got));
  }

  /** Loads the pictures of the loading screen between the camp and the town. */
  addDrive(): void {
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

  /** Loads the figures of all zombies from a spawner. */
  addSpawner(spawner: number): void {
    for (const wave of this.gd.mgr_table.getT_responseConfig()[spawner]?.monWave ?? []) {
      this.addMonster(Number(wave.split('_')[0]));
    }
  }

  clear(): void {
    this.loaded.length = 0;
    this.requested.clear();
  }

  /** Uploads some of the loaded pictures to the GPU. Returns true when all of them have been uploaded. */
  preload(): boolean {
    return preloadTextures(...this.loaded);
  }
}

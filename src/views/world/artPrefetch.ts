import type { MapLayout, RoomLayout } from '../../../content/world/layout';
import type { GD } from '../../center/GD';
import { preloadTextures, type CompiledSkeleton, type Frame } from '../../engine';
import { readBuilds } from './mapData';

type Art = Frame | CompiledSkeleton;
type Pieces = Pick<RoomLayout, 'allFloor' | 'allDec'> & Partial<Pick<RoomLayout, 'allCol'>>;
type Ask = (id: number, got: (art: Art | null) => void) => void;

/** What a sortie shows only later: rooms behind doors, and who comes in waves. It is fetched while the curtain is down. */
export class ArtPrefetch {
  private readonly loaded: Art[] = [];
  private readonly requested = new Set<string>();

  /** What has come before the next is asked for; null when all may come together. */
  private pending: Promise<unknown> | null;

  /** `isPatient`: one thing after the other, so that nothing waits that the player asks for himself. */
  constructor(
    private readonly gd: GD,
    isPatient = false,
  ) {
    this.pending = isPatient ? Promise.resolve() : null;
  }

  private fetch(kind: string, id: number, ask: Ask): void {
    const key = `${kind}_${id}`;
    if (this.requested.has(key)) return;
    this.requested.add(key);
    const come = (then?: () => void): void =>
      this.gd.mgr_res.prefetch(() =>
        ask(id, (art) => {
          if (art) this.loaded.push(art);
          else this.requested.delete(key);
          then?.();
        }),
      );
    if (this.pending) this.pending = this.pending.then(() => new Promise<void>(come));
    else come();
  }

  /** Where a day leads to, and whom one meets there. */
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
    this.addRoom(street);
    for (const { kind, layoutId } of readBuilds(builds).values()) {
      const house = allRoomPolygon?.[kind];
      if (!house) continue;
      this.addRoom(house);
      if (house.imgType) this.fetch('build', house.imgType, (...to) => gameTool.getImgByBuild_cb(...to));
      const room = house.exit && allRoom?.[layoutId];
      if (room) this.addRoom(room);
    }
  }

  /** The drive home, and the camp. */
  addCamp(): void {
    this.addDrive();
    const camp = Object.values(this.gd.mgr_table.getT_editerConfig().allCamp ?? {})[0];
    if (camp) this.addRoom(camp);
    // All its buildings lie on one page.
    this.fetch('campBuild', 1, (type, got) => this.gd.gameTool.getImgByCampBuild(type, 1, got));
  }

  private addDrive(): void {
    const { mgr_res } = this.gd;
    this.fetch('street', 0, (_, got) => mgr_res.getImgByCb('img_crossStreet', got, 'crossStage/'));
    this.fetch('bus', 0, (_, got) => mgr_res.getSpineByCb('campBus', got, 'ui/'));
  }

  addRoom({ allFloor, allDec, allCol = {} }: Pieces): void {
    const { gameTool } = this.gd;
    for (const { id } of Object.values(allFloor)) this.fetch('floor', id, (...to) => gameTool.getImgByFloor_cb(...to));
    for (const { type } of Object.values(allDec)) this.fetch('dec', type, (...to) => gameTool.getImgByDec_cb(...to));
    for (const { type } of Object.values(allCol)) {
      this.fetch('col', type, (id, got) => gameTool.getImgByCol_cb(id, true, got));
    }
  }

  addMonster(type: number): void {
    this.fetch('mon', type, (...to) => this.gd.gameTool.getSpineByMon_cb(...to));
  }

  /** Everybody whom it sends. */
  addSpawner(spawner: number): void {
    for (const wave of this.gd.mgr_table.getT_responseConfig()[spawner]?.monWave ?? []) {
      this.addMonster(Number(wave.split('_')[0]));
    }
  }

  clear(): void {
    this.loaded.length = 0;
    this.requested.clear();
  }

  /** All of it is on the graphics card. Asking brings it there. */
  isLoaded(): boolean {
    return preloadTextures(...this.loaded);
  }
}

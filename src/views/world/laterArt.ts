import type { RoomLayout } from '../../../content/world/layout';
import type { GD } from '../../center/GD';
import { warm, type CompiledSkeleton, type Frame } from '../../engine';

type Art = Frame | CompiledSkeleton;
type Ask = (id: number, got: (art: Art | null) => void) => void;

/** What a sortie shows only later: rooms behind doors, and who comes in waves. It is fetched while the curtain is down. */
export class LaterArt {
  private readonly things: Art[] = [];
  private readonly asked = new Set<string>();

  constructor(private readonly gd: GD) {}

  private fetch(kind: string, id: number, ask: Ask): void {
    const key = `${kind}_${id}`;
    if (this.asked.has(key)) return;
    this.asked.add(key);
    ask(id, (art) => art && this.things.push(art));
  }

  addRoom({ allFloor, allDec, allCol }: RoomLayout): void {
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
    this.things.length = 0;
    this.asked.clear();
  }

  /** All of it is on the graphics card. Asking brings it there. */
  isHere(): boolean {
    return warm(...this.things);
  }
}

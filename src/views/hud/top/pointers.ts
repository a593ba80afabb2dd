import { enums } from '../../../configs';
import { Camera, component, director, distance, viewport, type Node, type NodeSpec, type Point } from '../../../engine';
import { HUD, image, node } from '../../../ui';
import { BaseView } from '../../host/baseView';
import type { pre_door } from '../../world/pre_door';
import type { pre_response } from '../../world/pre_response';
import { CAMERA_FOLLOW } from '../../world/gameCamera';

const { mapType, monRank, monState } = enums;

/** So many zombies are few, and so many pointers there are. */
const MAX_POINTERS = 3;
/** Seconds between two looks for whom to point at. */
const CHECK_INTERVAL = 0.25;
/** From a pointer's middle to the edge of the screen; below the upper bars it keeps clear of the counters. */
const EDGE = 60;
const TOP_EDGE = HUD.top + 50;
/** At the lower right lie the buttons. */
const BUTTONS_AREA = { x: 230, y: 372 };
/** Whoever is pointed at is met at his chest. */
const CHEST_HEIGHT = 40;
/** Room at the edge in which nobody is seen yet. */
const HIDDEN_MARGIN = 12;

/** At night they beat, so many times a second, and so much larger. */
const BEATS_PER_SECOND = 1;
const BEAT_SCALE = 0.16;

/**
 * Where the last zombies are, and every boss, when the screen doesn't show them; at night those who come first, and the
 * nearest wherever nobody is in sight, or the side from which the next ones come.
 */
export class Pointers extends BaseView {
  private readonly arrows = this.node.children.slice();
  private readonly targets: (Node | null)[] = this.arrows.map(() => null);
  private count = 0;
  private sinceLook = 0;
  private readonly at: Point = { x: 0, y: 0 };

  override update(dt: number): void {
    const { mgr_game } = this.gd;
    this.sinceLook += dt;
    if (!mgr_game.playerTs || mgr_game.isPause || mgr_game.cameraType !== CAMERA_FOLLOW) this.count = 0;
    else if (this.sinceLook >= CHECK_INTERVAL) {
      this.sinceLook = 0;
      this.count = 0;
      if (!mgr_game.isDuel()) this.updateTargets();
    }
    for (let i = 0; i < this.arrows.length; i++) this.show(this.arrows[i], i < this.count ? this.targets[i] : null);
  }

  private point(to: Node): void {
    if (this.count < this.arrows.length) this.targets[this.count++] = to;
  }

  private updateTargets(): void {
    const { mgr_game, mgr_table } = this.gd;
    const { allloadMon, inMapType, mapDoorPos, curMapType } = mgr_game;
    const rows = mgr_table.getT_monConfig();
    let living = 0;
    let isSeen = false;
    for (const { ts, mapId, type } of allloadMon.values()) {
      if (mapId !== inMapType || ts.roleState === monState.die) continue;
      living++;
      isSeen ||= !this.isAway(ts.node);
      if (rows[type]?.isBoss === monRank.boss) this.point(ts.node);
    }
    if (curMapType === mapType.camp) {
      if (living) this.pointToNearest();
      else this.pointToNextGroup();
      return;
    }
    // Nobody has to be looked for when the way home is open.
    if (mapDoorPos) return;
    if (living > MAX_POINTERS) {
      if (!isSeen && !this.count) this.pointToNearest(1);
      return;
    }
    for (const { ts, mapId, type } of allloadMon.values()) {
      if (mapId === inMapType && ts.roleState !== monState.die && rows[type]?.isBoss !== monRank.boss) {
        this.point(ts.node);
      }
    }
    if (!living && curMapType === mapType.outMap) this.lookForHouses();
  }

  /** Where to stand is the first thing that a night asks. */
  private pointToNearest(limit = MAX_POINTERS): void {
    const { allloadMon, inMapType, playerTs } = this.gd.mgr_game;
    const hero = playerTs!.node;
    const away = [...allloadMon.values()]
      .filter(({ ts, mapId }) => mapId === inMapType && ts.roleState !== monState.die && this.isAway(ts.node))
      .sort((a, b) => distance(a.ts.node, hero) - distance(b.ts.node, hero));
    this.count = 0;
    for (const { ts } of away.slice(0, limit)) this.point(ts.node);
  }

  /** It is quiet for a moment: the side from which the next ones come. */
  private pointToNextGroup(): void {
    const groups = (this.gd.mgr_game.playerTs!.node.parent?.children ?? [])
      .filter(({ name }) => name === 'pre_response')
      .map((piece) => piece.getComponent<pre_response>('pre_response')!)
      .sort((a, b) => a.startsAt - b.startsAt);
    if (groups.length) this.point(groups[0].node);
  }

  /** The streets are empty: who is left waits behind a door. */
  private lookForHouses(): void {
    const { playerTs, allloadMon_room } = this.gd.mgr_game;
    for (const piece of playerTs!.node.parent?.children ?? []) {
      if (piece.name !== 'pre_door') continue;
      const inside = allloadMon_room.get(`room_${piece.getComponent<pre_door>('pre_door')!.buildId}`);
      if (inside && [...inside.values()].some(({ hp }) => hp > 0)) this.point(piece);
    }
  }

  private show(mark: Node, target: Node | null): void {
    // Where nobody stands yet there is nothing else to see, on the screen or not.
    mark.active = !!target?.valid && !!target.parent && (this.isAway(target) || target.name === 'pre_response');
    if (!mark.active) return;
    const { x, y } = this.at;
    const right = viewport.width / 2 - EDGE;
    const high = viewport.height / 2 - (y > 0 ? TOP_EDGE : EDGE);
    const scale = Math.min(Math.abs(right / x), Math.abs(high / y), 1);
    const isUnderThumb = x * scale > right + EDGE - BUTTONS_AREA.x;
    const low = -viewport.height / 2 + BUTTONS_AREA.y;
    mark.setPosition(x * scale, isUnderThumb ? Math.max(y * scale, low) : y * scale);
    const isNight = this.gd.mgr_game.curMapType === mapType.camp;
    mark.scale = isNight ? 1 + BEAT_SCALE * Math.abs(Math.sin(Math.PI * BEATS_PER_SECOND * director.time)) : 1;
    mark.angle = (Math.atan2(y, x) * 180) / Math.PI;
    mark.children[0].angle = -mark.angle;
  }

  /** Leaves in `at` where it would be on the screen. */
  private isAway({ worldX, worldY }: Node): boolean {
    const { x, y } = Camera.toScreen(worldX, worldY + CHEST_HEIGHT, this.at);
    const half = viewport.width / 2 - HIDDEN_MARGIN;
    const high = viewport.height / 2 - HIDDEN_MARGIN;
    return Math.abs(x) > half || y < -high || y > high - HUD.top;
  }
}

const mark: NodeSpec = node('n_foe', { w: 64, h: 64, active: false }, [
  node('n_sign', {}, [image('img_ground', 'round', { w: 64, h: 64 }), image('img_foe', 'zombie', { w: 44, h: 44 })]),
  image('img_arrow', 'arrow', { x: 40, w: 26, h: 26, color: 0xff6a55 }),
]);

export const pointers = node(
  'n_pointers',
  {},
  Array.from({ length: MAX_POINTERS }, () => mark),
  [component(Pointers)],
);

import { CAMERA_FOLLOW } from '../../../center/gameMgr/state';
import { enums } from '../../../configs';
import { Camera, component, director, distance, viewport, type Node, type NodeSpec, type Point } from '../../../engine';
import { HUD, image, node } from '../../../ui';
import { BaseView } from '../../host/baseView';
import type { pre_door } from '../../world/pre_door';
import type { pre_response } from '../../world/pre_response';

const { mapType, monRank, monState } = enums;

/** Number of arrows. When this many zombies or fewer are left, the arrows point to all of them. */
const MAX_ARROWS = 3;
/** Seconds between searches for targets. */
const CHECK_INTERVAL = 0.25;
/**
 * To keep arrows from jumping back and forth, an arrow switches to another zombie only if that zombie's distance is
 * less than this fraction of the distance to the current target.
 */
const KEEP_RATIO = 0.75;
/** Distance between an arrow and the edge of the screen. */
const EDGE = 60;
/** Distance between an arrow and the top of the screen, which leaves room for the bars and counters. */
const TOP_EDGE = HUD.top + 50;
/** Size of the area in the lower right corner that the buttons cover. */
const BUTTONS_AREA = { x: 230, y: 372 };
/**
 * Seconds that an arrow takes to fade in or out. If a zombie is off screen for only a moment, its arrow stays almost
 * invisible.
 */
const FADE_TIME = 0.2;
/**
 * When an arrow avoids the buttons, it glides up or down instead of jumping. Its speed per second is the remaining
 * distance times this factor.
 */
const GLIDE = 14;
/** Arrows aim at the chest, not at the feet. */
const TORSO_HEIGHT = 40;
/** Zombies within this distance of the screen's edge still count as off screen. */
const HIDDEN_MARGIN = 12;

/** Arrows pulse at night. `BEAT_SCALE` is how much they grow, as a fraction of their normal size. */
const BEATS_PER_SECOND = 1;
const BEAT_SCALE = 0.16;

/**
 * Arrows at the edge of the screen that point to targets outside it. In the streets, these are the bosses, the last few
 * zombies, and then the houses with zombies inside. If no zombie is visible, an arrow points to the nearest one. At
 * night, the arrows point to the nearest zombies or, between two waves, to the side from which the next one will
 * arrive.
 */
export class ZombieArrows extends BaseView {
  private readonly arrows = this.node.children.slice();
  private readonly targets: (Node | null)[] = this.arrows.map(() => null);
  /** Current target of each arrow, or null if the arrow isn't needed. */
  private readonly shownTargets: (Node | null)[] = this.arrows.map(() => null);
  private count = 0;
  private sinceCheck = 0;
  private readonly screenPosition: Point = { x: 0, y: 0 };

  override onLoad(): void {
    this.on('onTransmitNewMapDt', this.clear);
  }

  /** Hides all arrows when the party goes through a door, because their targets stay behind. */
  private clear(): void {
    this.count = 0;
    for (const arrow of this.arrows) arrow.opacity = 0;
  }

  override update(dt: number): void {
    const { mgr_game } = this.gd;
    this.sinceCheck += dt;
    if (!mgr_game.playerTs || mgr_game.isPause || mgr_game.cameraType !== CAMERA_FOLLOW) this.count = 0;
    else if (this.sinceCheck >= CHECK_INTERVAL) {
      this.sinceCheck = 0;
      this.count = 0;
      if (!mgr_game.isDuel()) this.updateTargets();
    }
    for (let i = 0; i < this.arrows.length; i++) this.show(i, i < this.count ? this.targets[i] : null, dt);
  }

  private addTarget(to: Node): void {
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
      isSeen ||= !this.isOffscreen(ts.node);
      if (rows[type]?.isBoss === monRank.boss) this.addTarget(ts.node);
    }
    if (curMapType === mapType.camp) {
      if (living) this.pointToNearest();
      else this.pointToNextSpawner();
      return;
    }
    // When the exit is open, the player doesn't need to find more zombies.
    if (mapDoorPos) return;
    if (living > MAX_ARROWS) {
      if (!isSeen && !this.count) this.pointToNearest(1);
      return;
    }
    for (const { ts, mapId, type } of allloadMon.values()) {
      if (mapId === inMapType && ts.roleState !== monState.die && rows[type]?.isBoss !== monRank.boss) {
        this.addTarget(ts.node);
      }
    }
    if (!living && curMapType === mapType.outMap) this.pointToHouses();
  }

  private pointToNearest(limit = MAX_ARROWS): void {
    const { allloadMon, inMapType, playerTs } = this.gd.mgr_game;
    const farness = (zombie: Node): number =>
      distance(zombie, playerTs!.node) * (this.shownTargets.includes(zombie) ? KEEP_RATIO : 1);
    const offscreen = [...allloadMon.values()]
      .filter(({ ts, mapId }) => mapId === inMapType && ts.roleState !== monState.die && this.isOffscreen(ts.node))
      .map(({ ts }) => ts.node)
      .sort((a, b) => farness(a) - farness(b));
    this.count = 0;
    for (const zombie of offscreen.slice(0, limit)) this.addTarget(zombie);
  }

  /** Between two waves, points to the side from which the next one will arrive. */
  private pointToNextSpawner(): void {
    const spawners = (this.gd.mgr_game.playerTs!.node.parent?.children ?? [])
      .filter(({ name }) => name === 'pre_response')
      .map((piece) => piece.getComponent<pre_response>('pre_response')!)
      .sort((a, b) => a.startsAt - b.startsAt);
    if (spawners.length) this.addTarget(spawners[0].node);
  }

  /** Points to the houses that still contain zombies. Called when the streets are empty. */
  private pointToHouses(): void {
    const { playerTs, allloadMon_room } = this.gd.mgr_game;
    for (const piece of playerTs!.node.parent?.children ?? []) {
      if (piece.name !== 'pre_door') continue;
      const inside = allloadMon_room.get(`room_${piece.getComponent<pre_door>('pre_door')!.buildId}`);
      if (inside && [...inside.values()].some(({ hp }) => hp > 0)) this.addTarget(piece);
    }
  }

  private show(i: number, target: Node | null, dt: number): void {
    const arrow = this.arrows[i];
    // Spawners are invisible, so arrows point to them even if they are on the screen.
    const isNeeded = !!target?.valid && !!target.parent && (this.isOffscreen(target) || target.name === 'pre_response');
    const change = (255 * dt) / FADE_TIME;
    arrow.opacity = Math.min(Math.max(arrow.opacity + (isNeeded ? change : -change), 0), 255);
    arrow.active = arrow.opacity > 0;
    const isSame = isNeeded && target === this.shownTargets[i];
    this.shownTargets[i] = isNeeded ? target : null;
    if (!isNeeded) return;
    const { x, y } = this.screenPosition;
    const right = viewport.width / 2 - EDGE;
    const top = viewport.height / 2 - (y > 0 ? TOP_EDGE : EDGE);
    const scale = Math.min(Math.abs(right / x), Math.abs(top / y), 1);
    const isUnderThumb = x * scale > right + EDGE - BUTTONS_AREA.x;
    const low = -viewport.height / 2 + BUTTONS_AREA.y;
    const toY = isUnderThumb ? Math.max(y * scale, low) : y * scale;
    arrow.setPosition(x * scale, isSame ? arrow.y + (toY - arrow.y) * Math.min(1, GLIDE * dt) : toY);
    const isNight = this.gd.mgr_game.curMapType === mapType.camp;
    arrow.scale = isNight ? 1 + BEAT_SCALE * Math.abs(Math.sin(Math.PI * BEATS_PER_SECOND * director.time)) : 1;
    arrow.angle = (Math.atan2(y, x) * 180) / Math.PI;
    arrow.children[0].angle = -arrow.angle;
  }

  /** Returns whether the node is off screen. Also stores its screen position in `screenPosition`. */
  private isOffscreen({ worldX, worldY }: Node): boolean {
    const { x, y } = Camera.toScreen(worldX, worldY + TORSO_HEIGHT, this.screenPosition);
    const right = viewport.width / 2 - HIDDEN_MARGIN;
    const top = viewport.height / 2 - HIDDEN_MARGIN;
    return Math.abs(x) > right || y < -top || y > top - HUD.top;
  }
}

const arrow: NodeSpec = node('n_foe', { w: 64, h: 64, active: false, opacity: 0 }, [
  node('n_symbol', {}, [image('img_ground', 'round', { w: 64, h: 64 }), image('img_foe', 'zombie', { w: 44, h: 44 })]),
  image('img_arrow', 'arrow', { x: 40, w: 26, h: 26, color: 0xff6a55 }),
]);

export const zombieArrows = node(
  'n_zombieArrows',
  {},
  Array.from({ length: MAX_ARROWS }, () => arrow),
  [component(ZombieArrows)],
);

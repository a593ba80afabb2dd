/**
 * Draws places as the game shows them: `npx tsx content/world/draw.ts PLACE… [--obstacles] [--season winter] [--scale
 * 0.6] [--view x,y] [--variant n] [--out file]`. PLACE is the number of a map, the name of a room, "camp", "maps",
 * "rooms" or "all". With --view, it shows one phone screen around a point.
 */
import { mkdirSync } from 'node:fs';
import { basename, dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import sharp, { type OverlayOptions } from 'sharp';
import { Cache, CACHE } from '../../art/build/cache';
import { densityOf, pictureKey, PictureRenderer, svgOf, type TrimmedPicture } from '../../art/build/render';
import type { Picture } from '../../art/source';
import { pictures } from '../../art/world/index';
import { camp, campFaults } from './camp';
import { mapTable, exampleBuildingsAndRooms, outdoorMaps, rooms } from './index';
import { roomFaults } from './build-room';
import { buildingTemplates, obstaclesOf } from './layout';
import type { Bounds, ColPiece, DecPiece, Door, FloorPiece, SpotWithId, Spot, SpawnArea } from './layout';
import { mapFaults } from './map-faults';
import { OVERHEAD } from './things';
import { outlineAt, type Polygon } from './walk';

interface Sprite extends Spot {
  picture: string;
  w?: number;
  h?: number;
  flip?: boolean;
  /** Floors and doormats are positioned by their middle, and everything else by its lower edge. */
  centred?: boolean;
}

export interface Scene {
  name: string;
  area: Bounds;
  sprites: Sprite[];
  obstacles: Polygon[];
  spots: { at: Spot; text: string }[];
}

/**
 * Pictures are found by the last part of their path alone, so two with the same file name would
 * share one entry, and the later one in the list would win.
 */
const byName = new Map(pictures.map((p) => [basename(p.path), p]));
const cache = new Cache(CACHE);
const renderer = new PictureRenderer(cache);
const trimmedPictures = new Map<string, Promise<TrimmedPicture>>();

/**
 * Stores the promise and not its result, so a second request for the same picture joins a render
 * that is still running. The map lives as long as the process, so drawing several places renders a
 * shared picture once.
 */
function trimmed(p: Picture): Promise<TrimmedPicture> {
  let found = trimmedPictures.get(p.path);
  if (!found) {
    const svg = svgOf(p);
    found = renderer.renderTrimmed(p, pictureKey(p, svg), svg);
    trimmedPictures.set(p.path, found);
  }
  return found;
}

/**
 * The part that camp, rooms and outdoor maps have in common. The optional groups are the ones that
 * some of them lack: the camp has no containers or single spawn points, and rooms have no wave
 * areas.
 */
interface PlaceLayout {
  allFloor: Record<string, FloorPiece>;
  allDec: Record<string, DecPiece>;
  allCol?: Record<string, ColPiece>;
  boundary: Bounds;
  allMonCre?: Record<string, SpotWithId>;
  allResponse?: Record<string, SpawnArea>;
}

/**
 * Turns a layout into a flat list of sprites whose order is the paint order, since draw() stacks
 * them as they come. The pieces in `more` join the matching groups, so buildings are sorted
 * together with the decorations around them.
 */
function buildScene(
  name: string,
  source: PlaceLayout,
  area: Bounds,
  more: { sprites?: Sprite[]; buttons?: Sprite[]; obstacles?: (Polygon | null)[]; spots?: Scene['spots'] } = {},
): Scene {
  const decs = Object.values(source.allDec);
  const over = (d: DecPiece): boolean => (OVERHEAD as readonly number[]).includes(d.type);
  const dec = (d: DecPiece): Sprite => ({
    picture: `dec_${d.type}`,
    x: d.x,
    y: d.y,
    w: d.w,
    h: d.h,
    flip: d.sX === -1,
  });
  // Containers carry no size of their own here, so draw() falls back to the size of their picture.
  // Decorations bring theirs along.
  const standing: Sprite[] = [
    ...decs.filter((d) => !over(d)).map(dec),
    ...Object.values(source.allCol ?? {}).map((c) => ({ picture: `col_${c.type}`, x: c.x, y: c.y })),
    ...(more.sprites ?? []),
  ];
  // Ground comes first, then mats, then standing things from the back to the front, then overhead
  // things and buttons. World y grows away from the viewer, hence the descending sort: a tree at y
  // 300 is painted before a crate at y 100, which may cover it.
  return {
    name,
    area,
    sprites: [
      ...Object.values(source.allFloor).map((f) => ({
        picture: `floor_${f.id}`,
        x: f.x,
        y: f.y,
        w: f.w,
        h: f.h,
        flip: f.sX === -1,
        centred: true,
      })),
      ...standing.filter((s) => s.centred),
      ...standing.filter((s) => !s.centred).sort((a, b) => b.y - a.y),
      ...decs.filter(over).map(dec),
      ...(more.buttons ?? []),
    ],
    obstacles: [
      ...obstaclesOf(decs, Object.values(source.allCol ?? {})),
      ...(more.obstacles ?? []).filter((outline) => outline !== null),
    ],
    spots: [
      ...Object.values(source.allMonCre ?? {}).map((m) => ({ at: m, text: m.id })),
      ...Object.values(source.allResponse ?? {}).map((r) => ({ at: r, text: r.id })),
      ...(more.spots ?? []),
    ],
  };
}

/**
 * A building's door is relative to the building, so `at` must be its slot. A room's door is
 * already in room coordinates and keeps the default origin.
 */
const exitMat = (door: Door, name = 'img_exit', at: Spot = { x: 0, y: 0 }): Sprite => ({
  picture: name,
  x: at.x + door.x,
  y: at.y + door.y,
  w: door.wNum,
  h: door.hNum,
  centred: true,
});
const enlarge = ([x0, x1, y0, y1]: Bounds, by: number): Bounds => [x0 - by, x1 + by, y0 - by, y1 + by];

/**
 * Tries the camp, then room names, then map numbers, and throws if none fits. Faults found on the
 * way are printed but don't stop the drawing, so a broken layout can still be looked at. `variant`
 * matters for outdoor maps alone.
 */
function findScene(place: string, variant: number): Scene {
  if (place === 'camp') {
    const c = mapTable.rows.allCamp['1'];
    for (const fault of campFaults()) console.log(`  camp: ${fault}`);
    const builds = Object.values(c.allBuild);
    // A button's lower edge sits 20 below the top of its building: a building at y 100 with a
    // picture 200 high gets its button at y 280.
    return buildScene('camp', c, enlarge(c.boundary, 0), {
      sprites: builds.map((b) => ({ picture: `camp_build_${b.type}_1`, x: b.x, y: b.y })),
      buttons: builds.map((b) => ({
        picture: `img_yindibt_${b.type}`,
        x: b.x,
        y: b.y + (byName.get(`camp_build_${b.type}_1`)?.h ?? 0) - 20,
      })),
      obstacles: builds.map((b) => outlineAt(b, b)),
      spots: [
        ...camp.waypoints.map((p) => ({ at: { x: p.pos[0], y: p.pos[1] }, text: `${p.id}` })),
        { at: c.lines.playerPos, text: 'hero' },
        ...[...c.lines.northLines, ...c.lines.eastLines].map((at) => ({ at, text: '+' })),
      ],
    });
  }
  const room = rooms.find((r) => r.name === place);
  if (room) for (const fault of roomFaults(room)) console.log(`  ${fault}`);
  // Index 3 is the far edge. It gets 90 + 110 = 200 units of margin instead of 90, which leaves
  // space for the back wall above the walkable area.
  if (room)
    return buildScene(
      room.name,
      room.layout,
      enlarge(room.layout.boundary, 90).map((n, i) => (i === 3 ? n + 110 : n)) as Bounds,
      { sprites: [exitMat(room.layout.exit)], spots: [{ at: room.layout.exit, text: 'exit' }] },
    );
  const map = outdoorMaps.find((p) => `${p.id}` === place);
  if (!map) throw new Error(`no place "${place}"`);
  for (const fault of mapFaults(map)) console.log(`  ${place}: ${fault}`);
  // Each entry has the form "kind_slot": the first part picks the building template, the second
  // the slot on this map where it stands.
  const houses = exampleBuildingsAndRooms(map.id, variant).map((text) => {
    const [kind, slot] = text.split('_');
    return { slot: map.layout.allBuild[slot], kind };
  });
  return buildScene(place, map.layout, enlarge(map.layout.boundary, 200), {
    sprites: houses.flatMap(({ slot, kind }) => {
      const t = buildingTemplates[kind];
      return [
        { picture: `build_${t.imgType}`, x: slot.x, y: slot.y },
        ...(t.exit ? [exitMat(t.exit, 'img_exit', slot)] : []),
      ];
    }),
    obstacles: houses.map(({ slot, kind }) => outlineAt(buildingTemplates[kind], slot)),
    spots: [
      { at: map.layout.start, text: 'START' },
      { at: map.layout.exit, text: 'EXIT' },
      ...map.layout.brokenBridge.map((at, i) => ({ at, text: `${i}` })),
      ...houses.map(({ slot }) => ({ at: slot, text: slot.id })),
    ],
  });
}

interface Drawing {
  scale: number;
  obstacles: boolean;
  out: string;
  season?: string;
}

/**
 * Converts world units to pixels, with y pointing up in the world and down in the picture, so
 * heights are measured from y1. Sprites are cropped to the canvas and collected in order, then
 * composited in one go.
 */
async function draw(s: Scene, { scale, obstacles, out, season }: Drawing): Promise<void> {
  const [x0, x1, y0, y1] = s.area;
  const [W, H] = [Math.round((x1 - x0) * scale), Math.round((y1 - y0) * scale)];
  const layers: OverlayOptions[] = [];
  // Resized pictures for this drawing, so that a floor tile repeated many times is scaled and
  // encoded once.
  const sized = new Map<string, Promise<Buffer>>();
  for (const sprite of s.sprites) {
    // A seasonal picture wins where one exists; otherwise the plain one is used, so a season needs
    // pictures just for what changes.
    const p = byName.get(`${sprite.picture}_${season}`) ?? byName.get(sprite.picture);
    if (!p) {
      console.log(`${s.name}: no picture ${sprite.picture}`);
      continue;
    }
    const c = await trimmed(p);
    const k = densityOf(p);
    const [w, h] = [sprite.w ?? p.w, sprite.h ?? p.h];
    // Factors from stored pixels to output pixels. A picture 100 wide with density 2, drawn 150
    // wide at scale 0.5, gives 150 / 100 / 2 * 0.5 = 0.375.
    const [kx, ky] = [(w / p.w / k) * scale, (h / p.h / k) * scale];
    // Mirroring swaps the trimmed margins: with a whole width of 200 and 150 pixels kept from x
    // 10, the left margin becomes 200 - 10 - 150 = 40.
    const left = sprite.flip ? c.wholeW - c.x - c.w : c.x;
    const px = Math.round((sprite.x - x0 - w / 2) * scale + left * kx);
    const py = Math.round((y1 - sprite.y - (sprite.centred ? h / 2 : h)) * scale + c.y * ky);
    // Very small sprites keep at least one pixel, because sharp can't resize to zero.
    const [pw, ph] = [Math.max(1, Math.ceil(c.w * kx)), Math.max(1, Math.ceil(c.h * ky))];
    if (px >= W || py >= H || px + pw <= 0 || py + ph <= 0) continue;
    // Sharp rejects a layer larger than the canvas, so the overhang is cut off. On a canvas 360
    // wide, a sprite of 100 at px -30 loses its first 30 pixels and keeps 70; at px 300 it keeps
    // 60.
    const [cx, cy] = [Math.max(0, -px), Math.max(0, -py)];
    const [cw, ch] = [Math.min(pw - cx, W - Math.max(0, px)), Math.min(ph - cy, H - Math.max(0, py))];
    const key = [sprite.picture, pw, ph, sprite.flip, cx, cy, cw, ch].join();
    let data = sized.get(key);
    if (!data) {
      let image = sharp(renderer.pixels(c), { raw: { width: c.w, height: c.h, channels: 4 } }).resize(pw, ph, {
        fit: 'fill',
      });
      // Sharp applies the steps of one pipeline in its own order. Ending the pipeline here and
      // again before the crop makes sure that the resized picture is mirrored first and then cut,
      // as cx and cw are measured on the mirrored picture.
      if (sprite.flip) image = sharp(await image.flop().png().toBuffer());
      data = sharp(await image.png({ compressionLevel: 1 }).toBuffer())
        .extract({ left: cx, top: cy, width: cw, height: ch })
        .png({ compressionLevel: 1 })
        .toBuffer();
      sized.set(key, data);
    }
    layers.push({ input: await data, left: Math.max(0, px), top: Math.max(0, py) });
  }
  if (obstacles) {
    const at = (p: Spot): string => `${((p.x - x0) * scale).toFixed(1)},${((y1 - p.y) * scale).toFixed(1)}`;
    const marks = s.obstacles.map(
      (outline) =>
        `<polygon points="${outline.map(at).join(' ')}" fill="#ff3b3b" fill-opacity=".3" stroke="#ff3b3b" stroke-width="1.5"/>`,
    );
    const texts = s.spots.map(({ at: p, text }) => {
      const [x, y] = at(p).split(',');
      return `<circle cx="${x}" cy="${y}" r="5" fill="#ffe14a"/><text x="${x}" y="${+y - 7}" font-size="13" text-anchor="middle" fill="#fff" stroke="#000" stroke-width="3" paint-order="stroke">${text}</text>`;
    });
    // The overlay is as large as the canvas and comes last, so outlines and labels lie on top of
    // all sprites.
    layers.push({
      input: Buffer.from(
        `<svg xmlns="http://www.w3.org/2000/svg" width="${W}" height="${H}">${marks.join('')}${texts.join('')}</svg>`,
      ),
      left: 0,
      top: 0,
    });
  }
  mkdirSync(dirname(out), { recursive: true });
  await sharp({ create: { width: W, height: H, channels: 4, background: '#15181f' } })
    .composite(layers)
    .png()
    .toFile(out);
  console.log(`${s.name}: ${s.sprites.length} pieces -> ${out}`);
}

// Runs only when started from the command line, so importing this module draws nothing.
if (process.argv[1] === fileURLToPath(import.meta.url)) {
  const args = process.argv.slice(2);
  // Removes the option together with its value. All options with a value must be read before
  // `named` is built, or "winter" from `--season winter` would be taken for a place.
  const option = (name: string): string | undefined => {
    const i = args.indexOf(name);
    return i < 0 ? undefined : args.splice(i, 2)[1];
  };
  const scale = Number(option('--scale') ?? 0.5);
  const out = option('--out');
  const view = option('--view');
  const variant = Number(option('--variant') ?? 0);
  const season = option('--season');
  const obstacles = args.includes('--obstacles');
  const named = args
    .filter((a) => !a.startsWith('--'))
    .flatMap((a) =>
      a === 'maps'
        ? outdoorMaps.map((p) => `${p.id}`)
        : a === 'rooms'
          ? rooms.map((r) => r.name)
          : a === 'all'
            ? ['camp', ...outdoorMaps.map((p) => `${p.id}`), ...rooms.map((r) => r.name)]
            : [a],
    );
  for (const name of named) {
    const s = findScene(name, variant);
    if (view) {
      const [x, y] = view.split(',').map(Number);
      // 720 by 1280 units around the point, which makes 360 by 640 pixels at the default scale.
      // Sprites outside are skipped by draw().
      s.area = [x - 360, x + 360, y - 640, y + 640];
    }
    await draw(s, { scale, obstacles, season, out: out ?? join('shots', `place-${name}.png`) });
  }
}

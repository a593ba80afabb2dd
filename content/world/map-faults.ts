/** Finds faults in a map: spawn points in obstacles, doors that can't be reached, and objects that overlap. */
import { BUILDINGS, type BuildingName } from './buildings';
import { colOutlines, decKinds, buildingTemplates, type Spot } from './layout';
import type { OutdoorMap } from './build-outdoor-map';
import { BODY_RADIUS, outlineAt, type Polygon } from './walk';

/**
 * Compares bounding boxes, so two slanted outlines can count as overlapping although their edges
 * don't touch. The boxes must intrude by more than 4 px on both axes: on one axis, 0 to 100
 * against 97 to 200 is no overlap (97 < 96 is false), but 0 to 100 against 95 to 200 is. An object
 * without an outline overlaps nothing.
 */
const doOverlap = (a: Polygon | null, b: Polygon | null): boolean => {
  if (!a || !b) return false;
  const box = (p: Polygon): number[] => [
    Math.min(...p.map((q) => q.x)),
    Math.max(...p.map((q) => q.x)),
    Math.min(...p.map((q) => q.y)),
    Math.max(...p.map((q) => q.y)),
  ];
  const [ax0, ax1, ay0, ay1] = box(a);
  const [bx0, bx1, by0, by1] = box(b);
  return ax0 < bx1 - 4 && bx0 < ax1 - 4 && ay0 < by1 - 4 && by0 < ay1 - 4;
};

export function mapFaults({ layout, walkableArea, slots }: OutdoorMap): string[] {
  const faults: string[] = [];
  const report = (fault: string): void => void faults.push(fault);
  // Gives at most one fault per spot: reachability is tested only when there is enough space
  // around it.
  const checkSpot = (what: string, p: Spot, space = BODY_RADIUS): void => {
    if (walkableArea.obstacleDistance(p) < space)
      report(`${what} has only ${Math.round(walkableArea.obstacleDistance(p))} px of space`);
    else if (!walkableArea.isReachable(p)) report(`${what} can't be reached`);
  };
  // With a fixed line-up, the start is only the camera's position.
  if (!layout.brokenBridge.length) checkSpot('the start', layout.start, 60);
  // The exit matters only in a layout with allMonCre entries; without them, its position isn't
  // tested.
  if (Object.keys(layout.allMonCre).length) checkSpot('the exit', layout.exit, 50);
  for (const m of Object.values(layout.allMonCre)) checkSpot(`point ${m.id}`, m);
  for (const [i, p] of layout.brokenBridge.entries()) checkSpot(`line-up position ${i}`, p);
  // Probes each area along its longer axis in steps of a twentieth, so 1300 px are tested every 65
  // px. The arrPoint coordinates are relative to the area's own x and y. Each failing probe adds a
  // fault, so one obstacle can cause several.
  for (const r of Object.values(layout.allResponse)) {
    const xs = r.arrPoint.map((p) => p.x);
    const ys = r.arrPoint.map((p) => p.y);
    const flat = Math.max(...xs) - Math.min(...xs) > Math.max(...ys) - Math.min(...ys);
    for (let t = 0; t <= 1; t += 0.05) {
      const off = flat
        ? Math.min(...xs) + t * (Math.max(...xs) - Math.min(...xs))
        : Math.min(...ys) + t * (Math.max(...ys) - Math.min(...ys));
      const p = flat ? { x: r.x + off, y: r.y } : { x: r.x, y: r.y + off };
      if (walkableArea.obstacleDistance(p) < 12 || !walkableArea.isReachable(p, 30))
        report(`zombies of ${r.id} appear in an obstacle at ${Math.round(p.x)}, ${Math.round(p.y)}`);
    }
  }
  const things = Object.values(layout.allDec).map(
    (d) => [`dec ${d.type} at ${d.x}, ${d.y}`, outlineAt(decKinds[d.type], d, d.sX)] as const,
  );
  const boxes = Object.values(layout.allCol).map(
    (c) => [`container ${c.type} at ${c.x}, ${c.y}`, outlineAt(colOutlines[c.type], c)] as const,
  );
  const solid = [...things, ...boxes].flatMap(([name, body]): [string, Polygon][] => (body ? [[name, body]] : []));
  // Each kind listed for a slot gets its own entry at the slot's position, so a slot with three
  // kinds is tested three times.
  const houses = Object.entries(slots).flatMap(([key, { kinds }]) =>
    kinds.map((kind: BuildingName) => ({ key, kind, at: layout.allBuild[key] })),
  );
  for (const { key, kind, at } of houses) {
    const t = buildingTemplates[BUILDINGS[kind].pictureId];
    const body = outlineAt(t, at);
    if (t.exit) {
      const door = { x: at.x + t.exit.x, y: at.y + t.exit.y - 20 };
      checkSpot(`the door of ${kind} in slot ${key}`, door);
    }
    for (const [name, other] of solid) if (doOverlap(body, other)) report(`${name} overlaps ${kind} in slot ${key}`);
    // Comparing the keys reports a pair of slots once and leaves out kinds that share a slot,
    // which would overlap by nature.
    for (const o of houses)
      if (o.key > key && doOverlap(body, outlineAt(buildingTemplates[BUILDINGS[o.kind].pictureId], o.at)))
        report(`${kind} in slot ${key} and ${o.kind} in slot ${o.key} overlap`);
  }
  // Starts after i, so a pair is reported once and nothing is compared with itself.
  for (const [i, [name, body]] of solid.entries())
    for (const [other, b] of solid.slice(i + 1)) if (doOverlap(body, b)) report(`${name} and ${other} overlap`);
  for (const c of Object.values(layout.allCol))
    if (!walkableArea.isReachable({ x: c.x, y: c.y - 20 }, 50))
      report(`container ${c.type} at ${c.x}, ${c.y} can't be searched`);
  const decs = Object.keys(layout.allDec).length;
  const floors = Object.keys(layout.allFloor).length;
  if (decs > 75) report(`has ${decs} decorations, but the maximum is 75`);
  if (floors > 300) report(`has ${floors} floor pieces, but the maximum is 300`);
  return faults;
}

/*
 * Runs the checkers for streets, rooms and the camp on the real places, then tests the checkers
 * themselves on tiny places with one deliberate fault. Each checker returns a list of texts, and
 * an empty list means that it found nothing.
 */
import { describe, expect, it } from 'vitest';
import { campFaults } from '../../content/world/camp';
import { exampleBuildingsAndRooms, outdoorMaps, rooms, streets } from '../../content/world/index';
import { buildRoom, roomFaults } from '../../content/world/build-room';
import { mapFaults } from '../../content/world/map-faults';
import { buildOutdoorMap, type OutdoorMapBuilder } from '../../content/world/build-outdoor-map';
import { SNOW_ONLY } from '../../content/world/seasons';
import { SURFACES } from '../../content/world/surfaces';
import { THINGS } from '../../content/world/things';

describe('places', () => {
  it.each(outdoorMaps.map((p) => [p.id, p] as const))(
    'map %i has enough room to stand, to walk and to enter buildings',
    (_, map) => {
      expect(mapFaults(map)).toEqual([]);
    },
  );

  it.each(rooms.map((r) => [r.name, r] as const))('room "%s" can be searched', (_, inside) => {
    expect(roomFaults(inside)).toEqual([]);
  });

  it('snow stays outdoors', () => {
    // In winter, these surfaces are drawn as heaps of snow.
    const heaps = [SURFACES.leaves.id, SURFACES.blossoms.id, SURFACES.tufts.id];
    // Decorations in a room's layout are compared by type, so the names are translated first.
    const snowy = SNOW_ONLY.map((name) => THINGS[name].type);
    const faults = rooms.filter(
      ({ layout: { allFloor, allDec } }) =>
        Object.values(allFloor).some(({ id }) => heaps.includes(id)) ||
        Object.values(allDec).some(({ type }) => snowy.includes(type)),
    );
    expect(faults.map(({ name }) => name)).toEqual([]);
  });

  it("the paths and posts of the camp aren't blocked", () => {
    expect(campFaults()).toEqual([]);
  });

  it('every room is part of a building on some street', () => {
    // Samples each street with six variants, and gathers the texts of all of them in one list.
    const texts = streets.flatMap((p) =>
      [0, 1, 2, 3, 4, 5].flatMap((variant) => exampleBuildingsAndRooms(p.id, variant)),
    );
    // The next check relies on this format: it takes the third part of a text such as '12_b3_45'
    // as the room, here '45'.
    expect(texts.filter((text) => !/^\d+_b\d+_\d+$/.test(text))).toEqual([]);
    // The set removes rooms that occur in several buildings or variants, so repeats can't make up
    // for a room that is used nowhere.
    expect(new Set(texts.map((text) => text.split('_')[2])).size).toBeGreaterThanOrEqual(rooms.length);
  });
});

describe('the map checker', () => {
  // Builds a small map that has only a start and an exit, lets the caller add the pieces under
  // test, and returns the faults found.
  const small = (build: (t: OutdoorMapBuilder) => void): string[] => {
    const map = buildOutdoorMap(
      {
        id: 999,
        name: 'test',
        size: [1400, 1400],
        ground: 'grass',
        around: ['woods', 'woods', 'woods', 'woods'],
        standingZombieSpots: 4,
      },
      (t) => {
        // The positions in the cases below depend on these two points. The tree at (0, -510), for
        // example, stands almost exactly on the start.
        t.start(0, -500);
        t.exit(300, -500);
        build(t);
      },
    );
    return mapFaults(map);
  };

  it.each<[string, (t: OutdoorMapBuilder) => void, RegExp]>([
    ['a start inside a tree', (t) => t.put('tree', 0, -510), /the start has only/],
    [
      'a car parked in a house',
      (t) => (t.buildingSlot(0, 100, 'hospital'), t.put('car', 0, 150)),
      /dec 27 .* overlaps hospital in slot b1/,
    ],
    [
      'a blocked door',
      (t) => (t.buildingSlot(0, 100, 'hospital'), t.put('barrier', 0, 20)),
      /the door of hospital in slot b1/,
    ],
    [
      'a house that is too large for one of its slots',
      (t) => (t.buildingSlot(0, 100, 'cottage', 'hospital'), t.buildingSlot(300, 100, 'cottage')),
      /hospital in slot b1 and cottage in slot b2 overlap/,
    ],
    [
      'zombies that appear inside an obstacle',
      (t) => (t.put('containerRed', 0, 500), t.spawnArea(0, 540, 200)),
      /zombies of r1 appear in an obstacle/,
    ],
  ])('finds %s', (_, build, fault) => {
    // The map must have no faults without the added pieces. Otherwise, the fault matched below
    // might come from the map itself.
    expect(small(() => undefined)).toEqual([]);
    // The faults are joined because one piece may cause several, and only one of them has to
    // match.
    expect(small(build).join('\n')).toMatch(fault);
  });

  it('finds a zombie that is trapped behind shelves', () => {
    // The second row of the plan separates the zombie in the top row from the open floor at the
    // bottom.
    const cell = buildRoom(999, 'test', {
      floor: 'floorboards',
      wall: 'wallWood',
      plan: `
      zombie  .       $safe
      shelf   -       lockers
      .       .       $carton
      .       .       .`,
    });
    expect(roomFaults(cell).join('\n')).toMatch(/m1 stands in an obstacle or can't get out/);
  });
});

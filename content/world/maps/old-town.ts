/*
 * Lays out two outdoor maps, each built when the module is first imported. buildOutdoorMap takes a
 * settings object and a callback, and the callback places roads, building slots, start, exit,
 * props, loot and spawn areas on the map object it receives. Coordinates are centred, so a width
 * of 1500 runs from -750 to 750 in x. The ids must stay unique, because exampleBuildingsAndRooms
 * returns the first map that matches.
 */
import { buildOutdoorMap } from '../build-outdoor-map';

/** A market street in the old quarter, the stalls still laid out. */
export const marketStreet = buildOutdoorMap(
  {
    id: 1,
    name: '老城菜市场',
    size: [1500, 1640],
    ground: 'cobble',
    around: ['town', 'town', 'town', 'town'],
    standingZombieSpots: 32,
  },
  (map) => {
    // A street is given by its centre line and width: the first covers y from -175 to 55, the
    // second x from 385 to 575. With `from: -60` the second begins on the first one's centre line,
    // making a T-junction. The parasol at (480, -470) therefore stands clear of the road.
    map.streets({ along: 'x', at: -60, width: 230 }, { along: 'y', at: 480, width: 190, from: -60, pavement: 56 });
    // The order of the kinds matters: places.ts takes the first as the slot's usual kind, and
    // variant 0 of exampleBuildingsAndRooms picks it too.
    map.buildingSlot(-570, 130, 'grocery', 'noodles', 'pharmacy', 'closedShop');
    map.buildingSlot(-200, 130, 'market', 'store');
    map.buildingSlot(190, 130, 'noodles', 'grocery', 'cottage', 'closedShop');
    map.buildingSlot(-540, -720, 'cottage', 'noodles', 'closedShop');
    map.buildingSlot(190, -690, 'teahouse', 'grocery', 'closedShop');
    map.start(-120, -340);
    map.exit(-650, -350);

    // Stalls along the pavement, and in an alley behind the market hall.
    map.put('stallGreens', -440, -300);
    map.put('stallFruit', 60, -300);
    map.put('stallGreens', 300, -300);
    map.put('awning', -60, -620);
    map.put('stallFruit', -560, 560);
    map.put('stallGreens', -330, 560);
    map.put('stallFruit', -20, 590);
    map.row('fairyLights', [-420, 722], [60, 722], 3);
    map.put('fairyLights', 60, -620);
    map.row('lanternPost', [-690, 120], [20, 120], 3);
    // Both lamps at x 350 stand 35 outside the side street, whose near edge is at 385.
    map.put('lamp', 350, -190);
    map.put('lamp', 350, 420);
    map.put('oldTree', -230, -800);
    map.put('bench', 0, -770);
    map.put('parasol', 480, -470);
    map.put('parasol', 620, -560);
    map.put('stool', 540, -590);
    map.put('scooter', 376, 150);
    map.put('taxi', 430, 330);
    map.put('wreck', -430, -80, true);
    map.put('barrier', 690, -20);
    map.put('roadworks', 480, 700);
    map.put('trashBags', -700, 450);
    map.put('drum', 690, 500);
    map.put('bikes', 640, 160);
    map.put('crate', -720, 640);
    map.put('crate', 250, 620);
    map.put('plantPot', 380, -660);
    map.put('plantPot', -390, -690);
    map.put('postbox', 640, -210);

    map.loot('woodBox', -620, 720);
    map.loot('carton', 140, 700);
    map.loot('dumpster', 640, 690);
    map.loot('bag', -680, -760);
    map.loot('carBoot', 600, -760);
    map.scatter(['leaves', 'litter', 'tufts', 'crack', 'stain', 'leaves', 'puddle', 'rubble'], 30);
    map.decal('manhole', -60, -40);
    map.decal('drain', 120, -160);
    map.spawnArea(-120, 760, 900);
    map.spawnArea(650, 420, 300, true);
  },
);

/** Lanterns, food carts and a cinema: the street that never slept. */
export const nightMarket = buildOutdoorMap(
  { id: 16, name: '不夜小吃街', size: [1560, 1900], ground: 'cobble', around: ['town', 'town', 'town', 'town'] },
  (map) => {
    map.streets({ along: 'x', at: 560, width: 220 });
    // Paves x from -330 to 330 and y from -820 to 400, ending 50 short of the street band, which
    // starts at 450.
    map.fillWithKerb('paving', [-330, 330, -820, 400]);
    map.buildingSlot(-560, 80, 'noodles', 'teahouse', 'grocery', 'closedShop');
    map.buildingSlot(-560, -420, 'teahouse', 'hotel', 'noodles');
    map.buildingSlot(-560, -880, 'arcade', 'closedShop', 'noodles');
    map.buildingSlot(560, 100, 'cinema', 'hotel', 'arcade');
    map.buildingSlot(560, -390, 'hotel', 'arcade', 'teahouse');
    map.buildingSlot(560, -870, 'grocery', 'noodles', 'closedShop');
    map.start(0, -760);
    map.exit(-250, -880);
    // Each pass sets one pair of stalls facing each other, the right one 70 further along. The
    // parity of i swaps the goods: y -560 has greens on the left and fruit on the right, y -250
    // the reverse. The lantern posts at x -330 and 330 sit exactly on the edges of the paving, so
    // move them together with it.
    for (const [i, y] of [-560, -250, 60].entries()) {
      map.put(i % 2 ? 'stallFruit' : 'stallGreens', -210, y);
      map.put(i % 2 ? 'stallGreens' : 'stallFruit', 210, y + 70);
      map.row('fairyLights', [-110, y + 40], [130, y + 40], 2);
      map.put('lanternPost', -330, y + 110);
      map.put('lanternPost', 330, y + 110);
    }
    map.row('parasol', [-30, -420], [40, 150], 3);
    map.row('stool', [60, -430], [110, 120], 3);
    map.put('pot', -60, 260);
    map.put('statue', 0, 320);
    map.put('scooter', -180, 380);
    map.put('bikes', 300, 380);
    map.put('bus', -440, 540);
    map.put('taxi', 300, 600, true);
    map.put('awning', 480, 820);
    map.put('awning', -420, 820);
    map.put('crateStack', -690, 780);
    map.put('trashBags', 690, 830);
    map.put('barrier', -740, 640);
    map.put('barrier', 720, 500);
    map.loot('vending', 240, 790);
    map.loot('carton', -560, 850);
    map.loot('dumpster', 690, 400);
    map.loot('woodBox', -720, -470);
    map.loot('bag', 300, -700);
    map.scatter(['litter', 'stain', 'crack', 'puddle', 'litter'], 30);
    map.spawnArea(0, 860, 1000);
    map.spawnArea(0, 480, 900);
  },
);

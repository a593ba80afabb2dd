import { buildPlace } from '../build-place';

/** Where it began: a market street in the old quarter, the stalls still laid out. */
export const marketStreet = buildPlace(
  {
    id: 1,
    name: '老城菜市场',
    size: [1500, 1640],
    ground: 'cobble',
    around: ['town', 'town', 'town', 'town'],
    spawnPoints: 32,
  },
  (place) => {
    place.streets({ along: 'x', at: -60, width: 230 }, { along: 'y', at: 480, width: 190, from: -60, pavement: 56 });
    place.building(-570, 130, 'grocery', 'noodles', 'pharmacy', 'closedShop');
    place.building(-200, 130, 'market', 'store');
    place.building(190, 130, 'noodles', 'grocery', 'cottage', 'closedShop');
    place.building(-540, -720, 'cottage', 'noodles', 'closedShop');
    place.building(190, -690, 'teahouse', 'grocery', 'closedShop');
    place.start(-120, -340);
    place.exit(-650, -350);

    // stalls along the pavement, an alley of them behind the market hall
    place.put('stallGreens', -440, -300);
    place.put('stallFruit', 60, -300);
    place.put('stallGreens', 300, -300);
    place.put('awning', -60, -620);
    place.put('stallFruit', -560, 560);
    place.put('stallGreens', -330, 560);
    place.put('stallFruit', -20, 590);
    place.row('bunting', [-420, 722], [60, 722], 3);
    place.put('bunting', 60, -620);
    place.row('lanternPost', [-690, 120], [20, 120], 3);
    place.put('lamp', 350, -190);
    place.put('lamp', 350, 420);
    place.put('oldTree', -230, -800);
    place.put('bench', 0, -770);
    place.put('parasol', 480, -470);
    place.put('parasol', 620, -560);
    place.put('stool', 540, -590);
    place.put('scooter', 376, 150);
    place.put('taxi', 430, 330);
    place.put('wreck', -430, -80, true);
    place.put('barrier', 690, -20);
    place.put('roadworks', 480, 700);
    place.put('trashBags', -700, 450);
    place.put('drum', 690, 500);
    place.put('bikes', 640, 160);
    place.put('crate', -720, 640);
    place.put('crate', 250, 620);
    place.put('plantPot', 380, -660);
    place.put('plantPot', -390, -690);
    place.put('postbox', 640, -210);

    place.loot('woodBox', -620, 720);
    place.loot('carton', 140, 700);
    place.loot('dumpster', 640, 690);
    place.loot('bag', -680, -760);
    place.loot('carBoot', 600, -760);
    place.scatter(['leaves', 'litter', 'tufts', 'crack', 'stain', 'leaves', 'puddle', 'rubble'], 30);
    place.decal('manhole', -60, -40);
    place.decal('drain', 120, -160);
    place.spawnArea(-120, 760, 900);
    place.spawnArea(650, 420, 300, true);
  },
);

/** Lanterns, food carts and a cinema: the street that never slept. */
export const nightMarket = buildPlace(
  { id: 16, name: '不夜小吃街', size: [1560, 1900], ground: 'cobble', around: ['town', 'town', 'town', 'town'] },
  (place) => {
    place.streets({ along: 'x', at: 560, width: 220 });
    place.yard('paving', [-330, 330, -820, 400]);
    place.building(-560, 80, 'noodles', 'teahouse', 'grocery', 'closedShop');
    place.building(-560, -420, 'teahouse', 'hotel', 'noodles');
    place.building(-560, -880, 'arcade', 'closedShop', 'noodles');
    place.building(560, 100, 'cinema', 'hotel', 'arcade');
    place.building(560, -390, 'hotel', 'arcade', 'teahouse');
    place.building(560, -870, 'grocery', 'noodles', 'closedShop');
    place.start(0, -760);
    place.exit(-250, -880);
    for (const [i, y] of [-560, -250, 60].entries()) {
      place.put(i % 2 ? 'stallFruit' : 'stallGreens', -210, y);
      place.put(i % 2 ? 'stallGreens' : 'stallFruit', 210, y + 70);
      place.row('bunting', [-110, y + 40], [130, y + 40], 2);
      place.put('lanternPost', -330, y + 110);
      place.put('lanternPost', 330, y + 110);
    }
    place.row('parasol', [-30, -420], [40, 150], 3);
    place.row('stool', [60, -430], [110, 120], 3);
    place.put('pot', -60, 260);
    place.put('statue', 0, 320);
    place.put('scooter', -180, 380);
    place.put('bikes', 300, 380);
    place.put('bus', -440, 540);
    place.put('taxi', 300, 600, true);
    place.put('awning', 480, 820);
    place.put('awning', -420, 820);
    place.put('crateStack', -690, 780);
    place.put('trashBags', 690, 830);
    place.put('barrier', -740, 640);
    place.put('barrier', 720, 500);
    place.loot('vending', 240, 790);
    place.loot('carton', -560, 850);
    place.loot('dumpster', 690, 400);
    place.loot('woodBox', -720, -470);
    place.loot('bag', 300, -700);
    place.scatter(['litter', 'stain', 'crack', 'puddle', 'litter'], 30);
    place.spawnArea(0, 860, 1000);
    place.spawnArea(0, 480, 900);
  },
);

import { buildPlace } from '../build-place';

/** Where it began: a market street in the old quarter, the stalls still laid out. */
export const marketStreet = buildPlace(
  {
    id: 1,
    name: '老城菜市场',
    size: [1500, 1640],
    ground: 'cobble',
    around: ['town', 'town', 'town', 'town'],
    monsters: 32,
  },
  (t) => {
    t.streets({ along: 'x', at: -60, width: 230 }, { along: 'y', at: 480, width: 190, from: -60, pavement: 56 });
    t.slot(-570, 130, 'grocery', 'noodles', 'pharmacy', 'closedShop');
    t.slot(-200, 130, 'market', 'store');
    t.slot(190, 130, 'noodles', 'grocery', 'cottage', 'closedShop');
    t.slot(-540, -720, 'cottage', 'noodles', 'closedShop');
    t.slot(190, -690, 'teahouse', 'grocery', 'closedShop');
    t.start(-120, -340);
    t.exit(-650, -350);

    // stalls along the pavement, an alley of them behind the market hall
    t.put('stallGreens', -440, -300);
    t.put('stallFruit', 60, -300);
    t.put('stallGreens', 300, -300);
    t.put('awning', -60, -620);
    t.put('stallFruit', -560, 560);
    t.put('stallGreens', -330, 560);
    t.put('stallFruit', -20, 590);
    t.row('bunting', [-420, 722], [60, 722], 3);
    t.put('bunting', 60, -620);
    t.row('lanternPost', [-690, 120], [20, 120], 3);
    t.put('lamp', 350, -190);
    t.put('lamp', 350, 420);
    t.put('oldTree', -230, -800);
    t.put('bench', 0, -770);
    t.put('parasol', 480, -470);
    t.put('parasol', 620, -560);
    t.put('stool', 540, -590);
    t.put('scooter', 376, 150);
    t.put('taxi', 430, 330);
    t.put('wreck', -430, -80, true);
    t.put('barrier', 690, -20);
    t.put('roadworks', 480, 700);
    t.put('trashBags', -700, 450);
    t.put('drum', 690, 500);
    t.put('bikes', 640, 160);
    t.put('crate', -720, 640);
    t.put('crate', 250, 620);
    t.put('plantPot', 380, -660);
    t.put('plantPot', -390, -690);
    t.put('postbox', 640, -210);

    t.loot('woodBox', -620, 720);
    t.loot('carton', 140, 700);
    t.loot('dumpster', 640, 690);
    t.loot('bag', -680, -760);
    t.loot('carBoot', 600, -760);
    t.scatter(['leaves', 'litter', 'tufts', 'crack', 'stain', 'leaves', 'puddle', 'rubble'], 30);
    t.decal('manhole', -60, -40);
    t.decal('drain', 120, -160);
    t.spawnArea(-120, 760, 900);
    t.spawnArea(650, 420, 300, true);
  },
);

/** Lanterns, food carts and a cinema: the street that never slept. */
export const nightMarket = buildPlace(
  { id: 16, name: '不夜小吃街', size: [1560, 1900], ground: 'cobble', around: ['town', 'town', 'town', 'town'] },
  (t) => {
    t.streets({ along: 'x', at: 560, width: 220 });
    t.yard('paving', [-330, 330, -820, 400]);
    t.slot(-560, 80, 'noodles', 'teahouse', 'grocery', 'closedShop');
    t.slot(-560, -420, 'teahouse', 'hotel', 'noodles');
    t.slot(-560, -880, 'arcade', 'closedShop', 'noodles');
    t.slot(560, 100, 'cinema', 'hotel', 'arcade');
    t.slot(560, -390, 'hotel', 'arcade', 'teahouse');
    t.slot(560, -870, 'grocery', 'noodles', 'closedShop');
    t.start(0, -760);
    t.exit(-250, -880);
    for (const [i, y] of [-560, -250, 60].entries()) {
      t.put(i % 2 ? 'stallFruit' : 'stallGreens', -210, y);
      t.put(i % 2 ? 'stallGreens' : 'stallFruit', 210, y + 70);
      t.row('bunting', [-110, y + 40], [130, y + 40], 2);
      t.put('lanternPost', -330, y + 110);
      t.put('lanternPost', 330, y + 110);
    }
    t.row('parasol', [-30, -420], [40, 150], 3);
    t.row('stool', [60, -430], [110, 120], 3);
    t.put('pot', -60, 260);
    t.put('statue', 0, 320);
    t.put('scooter', -180, 380);
    t.put('bikes', 300, 380);
    t.put('bus', -440, 540);
    t.put('taxi', 300, 600, true);
    t.put('awning', 480, 820);
    t.put('awning', -420, 820);
    t.put('crateStack', -690, 780);
    t.put('trashBags', 690, 830);
    t.put('barrier', -740, 640);
    t.put('barrier', 720, 500);
    t.loot('vending', 240, 790);
    t.loot('carton', -560, 850);
    t.loot('dumpster', 690, 400);
    t.loot('woodBox', -720, -470);
    t.loot('bag', 300, -700);
    t.scatter(['litter', 'stain', 'crack', 'puddle', 'litter'], 30);
    t.spawnArea(0, 860, 1000);
    t.spawnArea(0, 480, 900);
  },
);

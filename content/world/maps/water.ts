import { buildPlace } from '../build-place';

/** The promenade: willows, an ice-cream van that will not come, boats that could still leave. */
export const riverside = buildPlace(
  { id: 2, name: '滨江步道', size: [1800, 1600], ground: 'grass', around: ['town', 'town', 'water', 'woods'] },
  (t) => {
    t.streets({ along: 'x', at: 470, width: 220 }, { along: 'y', at: 620, width: 190, from: 470, plain: true });
    t.yard('planks', [-900, 900, -800, -560]);
    t.fill('paving', [-70, 70, -560, 300]);
    t.fill('paving', [-640, 760, -250, -130]);
    t.slot(-560, -60, 'villa', 'teahouse', 'cottage');
    t.slot(330, -60, 'teahouse', 'villa', 'noodles');
    t.slot(680, -470, 'harbour', 'cottage', 'noodles');
    t.slot(-350, 680, 'noodles', 'cottage', 'closedShop');
    t.slot(230, 680, 'pharmacy', 'cottage', 'closedShop');
    t.start(0, -420);
    t.exit(-800, -480);
    t.row('lamp', [-780, -570], [520, -570], 5);
    t.row('bench', [-640, -640], [380, -640], 4);
    t.put('boat', -420, -770);
    t.put('boat', 560, -780);
    t.put('lanternPost', 130, -250);
    t.row('blossomTree', [-790, -330], [-240, -330], 4);
    t.row('blossomTree', [170, -340], [480, -330], 2);
    t.put('tree', -820, 120);
    t.put('tree', -250, 130);
    t.put('pine', 640, 130);
    t.put('tree', 820, 220);
    t.row('bush', [-830, -100], [-780, 20], 2);
    t.row('bush', [560, -40], [720, 40], 2);
    t.put('fountain', 0, 90);
    t.put('parasol', 130, -480);
    t.put('parasol', -170, -500);
    t.put('bikes', 260, -470);
    t.put('slide', 780, -120);
    t.put('reeds', 840, -300);
    t.put('boulder', -700, -420);
    t.put('minibus', -60, 450);
    t.put('car', -600, 500, true);
    t.put('busStop', -620, 320);
    t.put('barrier', -860, 470);
    t.put('billboard', 480, 700);
    t.put('tent', 560, 330);
    t.loot('bag', 480, 300);
    t.loot('woodBox', 840, -760);
    t.loot('carton', -840, 250);
    t.loot('carBoot', 800, 700);
    t.loot('vending', -140, 330);
    t.scatter(['blossoms', 'tufts', 'leaves', 'grassPatch'], 22, [-880, 880, -540, 330]);
    t.scatter(['crack', 'litter', 'stain'], 8, [-880, 880, 330, 780]);
    t.spawnArea(0, 620, 1500);
    t.spawnArea(872, 60, 500, true);
  },
);

/** Containers stacked like streets; between them somebody kept a ledger of what was worth guarding. */
export const port = buildPlace(
  { id: 7, name: '东港码头', size: [1900, 1900], ground: 'concrete', around: ['town', 'water', 'water', 'fence'] },
  (t) => {
    t.fill('rails', [-950, 950, 470, 570]);
    t.fill('rails', [-950, 950, 360, 460]);
    t.fill('bridgeRail', [-950, 950, -950, -890]);
    t.slot(-640, 650, 'warehouse', 'factory');
    t.slot(-120, 650, 'warehouse', 'garage');
    t.slot(640, 640, 'harbour', 'garage', 'closedShop');
    t.slot(-690, -640, 'garage', 'harbour', 'closedShop');
    t.start(-640, -780);
    t.exit(-860, -800);
    // alleys of containers, one of them blind
    t.row('containerRed', [-560, 60], [-560, -160], 2);
    t.row('containerBlue', [-240, 60], [200, 60], 2);
    t.put('containerRed', -20, -250);
    t.put('containerBlue', 300, -250);
    t.put('containerRed', 620, -100);
    t.put('containerBlue', 620, 120);
    t.put('containerRed', 100, -600);
    t.put('containerBlue', 540, -640);
    t.put('boat', -440, -880);
    t.put('boat', 760, -420);
    t.put('truck', -260, -560);
    t.put('truck', 340, 330, true);
    t.put('trainCar', -520, 385);
    t.put('crateStack', -330, -330);
    t.put('crateStack', 840, 330);
    t.put('pallets', -420, -420);
    t.put('pallets', 360, -440);
    t.put('pallets', 820, -760);
    t.put('pipes', -850, 240);
    t.row('drum', [320, 640], [430, 640], 3);
    t.put('tyres', -860, -320);
    t.put('barrier', -160, -860);
    t.put('barrier', 420, -860);
    t.put('lamp', -400, -780);
    t.put('lamp', 260, -780);
    t.put('lamp', 860, -560);
    t.put('lamp', -860, 560);
    t.put('cone', -60, -700);
    t.put('cone', 20, -720);
    t.put('ladder', 470, 110);
    t.loot('armyChest', 380, 150);
    t.loot('woodBox', -20, 130);
    t.loot('woodBox', 860, 60);
    t.loot('carton', -840, 60);
    t.loot('toolChest', 860, -880);
    t.loot('carBoot', -860, -180);
    t.scatter(['stain', 'crack', 'puddle', 'skid', 'rubble', 'tufts'], 34);
    t.decal('arrow', -100, -420);
    t.spawnArea(0, 610, 1500);
    t.spawnArea(925, -150, 700, true);
  },
);

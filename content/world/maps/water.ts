import { buildPlace } from '../build-place';

/** The promenade: willows, an ice-cream van that will not come, boats that could still leave. */
export const riverside = buildPlace(
  { id: 2, name: '滨江步道', size: [1800, 1600], ground: 'grass', around: ['town', 'town', 'water', 'woods'] },
  (place) => {
    place.streets({ along: 'x', at: 470, width: 220 }, { along: 'y', at: 620, width: 190, from: 470, plain: true });
    place.yard('planks', [-900, 900, -800, -560]);
    place.fill('paving', [-70, 70, -560, 300]);
    place.fill('paving', [-640, 760, -250, -130]);
    place.building(-560, -60, 'villa', 'teahouse', 'cottage');
    place.building(330, -60, 'teahouse', 'villa', 'noodles');
    place.building(680, -470, 'harbour', 'cottage', 'noodles');
    place.building(-350, 680, 'noodles', 'cottage', 'closedShop');
    place.building(230, 680, 'pharmacy', 'cottage', 'closedShop');
    place.start(0, -420);
    place.exit(-800, -480);
    place.row('lamp', [-780, -570], [520, -570], 5);
    place.row('bench', [-640, -640], [380, -640], 4);
    place.put('boat', -420, -770);
    place.put('boat', 560, -780);
    place.put('lanternPost', 130, -250);
    place.row('blossomTree', [-790, -330], [-240, -330], 4);
    place.row('blossomTree', [170, -340], [480, -330], 2);
    place.put('tree', -820, 120);
    place.put('tree', -250, 130);
    place.put('pine', 640, 130);
    place.put('tree', 820, 220);
    place.row('bush', [-830, -100], [-780, 20], 2);
    place.row('bush', [560, -40], [720, 40], 2);
    place.put('fountain', 0, 90);
    place.put('parasol', 130, -480);
    place.put('parasol', -170, -500);
    place.put('bikes', 260, -470);
    place.put('slide', 780, -120);
    place.put('reeds', 840, -300);
    place.put('boulder', -700, -420);
    place.put('minibus', -60, 450);
    place.put('car', -600, 500, true);
    place.put('busStop', -620, 320);
    place.put('barrier', -860, 470);
    place.put('billboard', 480, 700);
    place.put('tent', 560, 330);
    place.loot('bag', 480, 300);
    place.loot('woodBox', 840, -760);
    place.loot('carton', -840, 250);
    place.loot('carBoot', 800, 700);
    place.loot('vending', -140, 330);
    place.scatter(['blossoms', 'tufts', 'leaves', 'grassPatch'], 22, [-880, 880, -540, 330]);
    place.scatter(['crack', 'litter', 'stain'], 8, [-880, 880, 330, 780]);
    place.spawnArea(0, 620, 1500);
    place.spawnArea(872, 60, 500, true);
  },
);

/** Containers stacked like streets; between them somebody kept a ledger of what was worth guarding. */
export const port = buildPlace(
  { id: 7, name: '东港码头', size: [1900, 1900], ground: 'concrete', around: ['town', 'water', 'water', 'fence'] },
  (place) => {
    place.fill('rails', [-950, 950, 470, 570]);
    place.fill('rails', [-950, 950, 360, 460]);
    place.fill('bridgeRail', [-950, 950, -950, -890]);
    place.building(-640, 650, 'warehouse', 'factory');
    place.building(-120, 650, 'warehouse', 'garage');
    place.building(640, 640, 'harbour', 'garage', 'closedShop');
    place.building(-690, -640, 'garage', 'harbour', 'closedShop');
    place.start(-640, -780);
    place.exit(-860, -800);
    // alleys of containers, one of them blind
    place.row('containerRed', [-560, 60], [-560, -160], 2);
    place.row('containerBlue', [-240, 60], [200, 60], 2);
    place.put('containerRed', -20, -250);
    place.put('containerBlue', 300, -250);
    place.put('containerRed', 620, -100);
    place.put('containerBlue', 620, 120);
    place.put('containerRed', 100, -600);
    place.put('containerBlue', 540, -640);
    place.put('boat', -440, -880);
    place.put('boat', 760, -420);
    place.put('truck', -260, -560);
    place.put('truck', 340, 330, true);
    place.put('trainCar', -520, 385);
    place.put('crateStack', -330, -330);
    place.put('crateStack', 840, 330);
    place.put('pallets', -420, -420);
    place.put('pallets', 360, -440);
    place.put('pallets', 820, -760);
    place.put('pipes', -850, 240);
    place.row('drum', [320, 640], [430, 640], 3);
    place.put('tyres', -860, -320);
    place.put('barrier', -160, -860);
    place.put('barrier', 420, -860);
    place.put('lamp', -400, -780);
    place.put('lamp', 260, -780);
    place.put('lamp', 860, -560);
    place.put('lamp', -860, 560);
    place.put('cone', -60, -700);
    place.put('cone', 20, -720);
    place.put('ladder', 470, 110);
    place.loot('armyChest', 380, 150);
    place.loot('woodBox', -20, 130);
    place.loot('woodBox', 860, 60);
    place.loot('carton', -840, 60);
    place.loot('toolChest', 860, -880);
    place.loot('carBoot', -860, -180);
    place.scatter(['stain', 'crack', 'puddle', 'skid', 'rubble', 'tufts'], 34);
    place.decal('arrow', -100, -420);
    place.spawnArea(0, 610, 1500);
    place.spawnArea(925, -150, 700, true);
  },
);

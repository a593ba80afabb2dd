import { buildPlace } from '../build-place';

/** Everything was half price on the last day. */
export const mall = buildPlace(
  { id: 6, name: '百货广场', size: [1800, 1880], ground: 'marble', around: ['town', 'town', 'town', 'town'] },
  (t) => {
    t.streets({ along: 'x', at: -720, width: 220 });
    t.yard('grass', [-620, -330, -330, -130]);
    t.yard('grass', [330, 620, -330, -130]);
    t.slot(0, 260, 'mall');
    t.slot(-640, 190, 'cinema', 'arcade', 'hotel');
    t.slot(640, 190, 'arcade', 'cinema', 'hotel');
    t.slot(-700, -520, 'noodles', 'pharmacy', 'closedShop');
    t.slot(700, -520, 'pharmacy', 'noodles', 'grocery');
    t.start(-60, -500);
    t.exit(-420, -500);
    t.put('fountain', 0, -140);
    t.row('tree', [-540, -230], [-400, -250], 2);
    t.row('tree', [400, -230], [540, -250], 2);
    t.row('bench', [-200, -250], [210, -250], 2);
    t.row('parasol', [-300, 70], [300, 80], 2);
    t.row('stool', [-230, 30], [220, 20], 2);
    t.row('trolley', [-160, 130], [-250, 190], 2);
    t.put('trolley', 420, 20);
    t.put('suitcases', 140, -20);
    t.row('plantPot', [-110, 230], [110, 230], 2);
    t.put('billboard', 200, -400);
    t.put('billboard', -540, 660);
    t.row('lamp', [-280, -500], [280, -500], 2);
    t.row('lamp', [-300, 660], [300, 660], 2);
    t.row('bunting', [-400, 40], [-160, 40], 2);
    t.row('bunting', [160, 40], [400, 40], 2);
    t.put('bus', -420, -690);
    t.put('taxi', 180, -760, true);
    t.put('car', 520, -680);
    t.put('barrier', 820, -720);
    t.put('truck', 420, 760);
    t.put('pallets', 600, 740);
    t.put('crateStack', 760, 760);
    t.put('trashBags', -330, 800);
    t.loot('vending', 340, 200);
    t.loot('dumpster', -760, 700);
    t.loot('woodBox', 620, 870);
    t.loot('carton', -100, 780);
    t.loot('bag', 840, -260);
    t.loot('carton', -840, -200);
    t.scatter(['papers', 'litter', 'crack', 'litter'], 24);
    t.spawnArea(0, -880, 1500);
    t.spawnArea(0, 700, 500);
  },
);

/** Shift bells, cold furnaces, and a yard full of parts for things that no longer exist. */
export const industrial = buildPlace(
  { id: 8, name: '红光工业区', size: [1900, 1820], ground: 'concrete', around: ['fence', 'town', 'fence', 'fence'] },
  (t) => {
    t.streets({ along: 'x', at: -120, width: 240, pavement: 0 }, { along: 'y', at: -130, width: 220, pavement: 0 });
    t.fill('rails', [-950, 950, 770, 870]);
    t.slot(-620, 130, 'factory', 'warehouse');
    t.slot(370, 130, 'warehouse', 'factory');
    t.slot(770, 130, 'garage', 'closedShop');
    t.slot(-560, -620, 'garage', 'warehouse');
    t.slot(420, -660, 'factory', 'warehouse');
    t.start(-120, -500);
    t.exit(-860, -800);
    t.row('pipes', [-860, 560], [-620, 560], 2);
    t.put('pipes', -360, -420);
    t.put('digger', 60, -740);
    t.put('digger', 60, 480);
    t.put('truck', -140, 260);
    t.put('truck', 640, -130, true);
    t.put('trainCar', 300, 790);
    t.put('containerRed', 560, 500);
    t.put('containerBlue', -380, 600);
    t.put('crateStack', 800, 470);
    t.row('drum', [180, 60], [250, 60], 2);
    t.row('drum', [730, -390], [850, -380], 3);
    t.put('tyres', -740, -420);
    t.put('tyres', -860, -640);
    t.put('pallets', 60, -300);
    t.put('pallets', 140, -420);
    t.put('crate', 120, -560);
    t.put('wreck', -620, -150);
    t.row('lamp', [-300, -320], [60, 60], 2);
    t.put('lamp', 860, -300);
    t.put('barrier', -870, -60);
    t.put('barrier', 880, -180);
    t.put('roadworks', -130, -820);
    t.put('ladder', -780, 440);
    t.put('workbench', -780, -320);
    t.put('deadTree', -880, 20);
    t.loot('toolChest', -560, -360);
    t.loot('woodBox', -880, 700);
    t.loot('dumpster', 820, 660);
    t.loot('armyChest', -560, 720);
    t.loot('carBoot', 780, -800);
    t.loot('toolChest', 140, 600);
    t.scatter(['stain', 'crack', 'rubble', 'puddle', 'scorch', 'tufts'], 34);
    t.decal('skid', -130, 20);
    t.spawnArea(-30, 725, 340);
    t.spawnArea(900, -420, 300, true);
  },
);

/** Everybody knew everybody. Laundry still hangs between the blocks. */
export const compound = buildPlace(
  { id: 9, name: '机械厂家属院', size: [1720, 1900], ground: 'paving', around: ['wall', 'wall', 'town', 'wall'] },
  (t) => {
    t.streets({ along: 'x', at: -760, width: 210 });
    t.yard('grass', [-270, 270, -320, 20]);
    t.yard('grass', [-270, 270, 430, 720]);
    t.slot(-560, 400, 'flats', 'hotel');
    t.slot(560, 400, 'flats', 'hotel');
    t.slot(-560, -170, 'flats', 'closedShop');
    t.slot(560, -170, 'flats', 'cottage');
    t.slot(-620, -580, 'grocery', 'noodles', 'pharmacy');
    t.slot(0, 130, 'teahouse', 'cottage', 'library');
    t.start(0, -520);
    t.exit(780, -600);
    t.put('slide', -130, -140);
    t.put('bench', 140, -90);
    t.put('bench', 140, -250);
    t.put('hoop', -220, -280);
    t.row('clothesline', [-340, -60], [-340, 520], 2);
    t.row('clothesline', [350, 80], [350, 640], 2);
    t.put('clothesline', 170, -410);
    t.put('oldTree', 0, 560);
    t.row('tree', [-210, 480], [210, 480], 2);
    t.row('bikes', [-700, 290], [-450, 290], 2);
    t.put('bikes', 690, -290);
    t.put('scooter', 430, -290);
    t.put('vegetables', -700, 780);
    t.put('vegetables', -480, 780);
    t.row('bush', [-250, 740], [250, 740], 2);
    t.put('table', 360, -380);
    t.row('stool', [280, -410], [450, -410], 2);
    t.put('sofa', -330, -420);
    t.put('minibus', -300, -740);
    t.put('car', 200, -800, true);
    t.put('taxi', 620, -740);
    t.put('lamp', -300, -560);
    t.put('lamp', 320, -560);
    t.put('lamp', -300, 330);
    t.put('trashBags', 800, 220);
    t.put('memorial', 0, -350);
    t.put('barrier', -800, -760);
    t.loot('wardrobe', 760, 760);
    t.loot('fridge', 620, 780);
    t.loot('carton', -790, 560);
    t.loot('dumpster', 790, 20);
    t.loot('bag', -790, -420);
    t.loot('carBoot', 520, -560);
    t.scatter(['leaves', 'tufts', 'litter', 'crack'], 24);
    t.decal('hopscotch', -360, 330);
    t.spawnArea(0, 850, 1400);
    t.spawnArea(0, -900, 1400);
  },
);

/** The ring road on the day everybody left at once. */
export const ringRoad = buildPlace(
  { id: 10, name: '环城公路', size: [2000, 1560], ground: 'grass', around: ['woods', 'fence', 'woods', 'fence'] },
  (t) => {
    t.streets(
      { along: 'x', at: 60, width: 420, pavement: 0, plain: true },
      { along: 'y', at: 760, width: 200, pavement: 0, to: 60, plain: true },
    );
    t.fill('kerbH', [-1480, 1480, 262, 282]);
    t.fill('kerbH', [-1480, 660, -170, -150]);
    for (const y of [190, -70]) t.fill('dashH', [-1480, 1480, y - 5, y + 5]);
    t.fill('hedge', [-1000, 1000, 40, 92]);
    t.fill('concrete', [-560, 380, -560, -170]);
    t.slot(-240, -460, 'petrol');
    t.slot(230, -470, 'garage', 'noodles', 'closedShop');
    t.slot(-720, 410, 'barn', 'warehouse', 'garage');
    t.slot(420, 420, 'hotel', 'noodles', 'grocery');
    t.start(-740, -400);
    t.exit(-920, -560);
    t.put('gantry', -700, -200);
    t.put('gantry', 300, -200);
    t.put('gantry', -260, 300);
    t.row('car', [-760, 150], [-80, 140], 2);
    t.row('taxi', [-540, 200], [140, 190], 2);
    t.put('minibus', -300, 140);
    t.put('bus', 500, 150);
    t.put('wreck', 760, 200, true);
    t.put('ambulance', 330, -90);
    t.put('truck', -420, -80);
    t.put('pickup', -120, -50, true);
    t.put('car', 80, -110, true);
    t.put('wreck', -700, -90, true);
    t.put('policeCar', 640, -60);
    t.row('barrier', [860, 110], [860, -60], 2);
    t.row('cone', [700, -120], [800, 130], 3);
    t.put('suitcases', -560, -130);
    t.put('suitcases', 230, 130);
    t.put('billboard', 60, 420);
    t.row('pine', [-940, -260], [-950, 620], 2);
    t.row('tree', [560, -330], [580, -620], 2);
    t.row('pine', [900, -330], [930, -620], 2);
    t.put('tree', -140, 560);
    t.put('bush', 200, 600);
    t.put('boulder', 780, 500);
    t.put('deadTree', 930, 400);
    t.put('tyres', 440, -440);
    t.row('drum', [-520, -300], [-460, -310], 2);
    t.loot('carBoot', -930, 140);
    t.loot('carBoot', 560, -460);
    t.loot('vending', 20, -300);
    t.loot('bag', 260, 320);
    t.loot('woodBox', 880, 660);
    t.loot('carton', -420, 640);
    t.scatter(['skid', 'scorch', 'litter', 'stain'], 14, [-960, 960, -150, 260]);
    t.scatter(['tufts', 'blossoms', 'grassPatch', 'leaves'], 18);
    t.spawnArea(-100, 330, 500);
    t.spawnArea(960, -400, 500, true);
  },
);

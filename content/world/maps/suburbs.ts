import { buildPlace } from '../build-place';

/** Everything was half price on the last day. */
export const mall = buildPlace(
  { id: 6, name: '百货广场', size: [1800, 1880], ground: 'marble', around: ['town', 'town', 'town', 'town'] },
  (place) => {
    place.streets({ along: 'x', at: -720, width: 220 });
    place.yard('grass', [-620, -330, -330, -130]);
    place.yard('grass', [330, 620, -330, -130]);
    place.building(0, 260, 'mall');
    place.building(-640, 190, 'cinema', 'arcade', 'hotel');
    place.building(640, 190, 'arcade', 'cinema', 'hotel');
    place.building(-700, -520, 'noodles', 'pharmacy', 'closedShop');
    place.building(700, -520, 'pharmacy', 'noodles', 'grocery');
    place.start(-60, -500);
    place.exit(-420, -500);
    place.put('fountain', 0, -140);
    place.row('tree', [-540, -230], [-400, -250], 2);
    place.row('tree', [400, -230], [540, -250], 2);
    place.row('bench', [-200, -250], [210, -250], 2);
    place.row('parasol', [-300, 70], [300, 80], 2);
    place.row('stool', [-230, 30], [220, 20], 2);
    place.row('trolley', [-160, 130], [-250, 190], 2);
    place.put('trolley', 420, 20);
    place.put('suitcases', 140, -20);
    place.row('plantPot', [-110, 230], [110, 230], 2);
    place.put('billboard', 200, -400);
    place.put('billboard', -540, 660);
    place.row('lamp', [-280, -500], [280, -500], 2);
    place.row('lamp', [-300, 660], [300, 660], 2);
    place.row('bunting', [-400, 40], [-160, 40], 2);
    place.row('bunting', [160, 40], [400, 40], 2);
    place.put('bus', -420, -690);
    place.put('taxi', 180, -760, true);
    place.put('car', 520, -680);
    place.put('barrier', 820, -720);
    place.put('truck', 420, 760);
    place.put('pallets', 600, 740);
    place.put('crateStack', 760, 760);
    place.put('trashBags', -330, 800);
    place.loot('vending', 340, 200);
    place.loot('dumpster', -760, 700);
    place.loot('woodBox', 620, 870);
    place.loot('carton', -100, 780);
    place.loot('bag', 840, -260);
    place.loot('carton', -840, -200);
    place.scatter(['papers', 'litter', 'crack', 'litter'], 24);
    place.spawnArea(0, -880, 1500);
    place.spawnArea(0, 700, 500);
  },
);

/** Shift bells, cold furnaces, and a yard full of parts for things that no longer exist. */
export const industrial = buildPlace(
  { id: 8, name: '红光工业区', size: [1900, 1820], ground: 'concrete', around: ['fence', 'town', 'fence', 'fence'] },
  (place) => {
    place.streets({ along: 'x', at: -120, width: 240, pavement: 0 }, { along: 'y', at: -130, width: 220, pavement: 0 });
    place.fill('rails', [-950, 950, 770, 870]);
    place.building(-620, 130, 'factory', 'warehouse');
    place.building(370, 130, 'warehouse', 'factory');
    place.building(770, 130, 'garage', 'closedShop');
    place.building(-560, -620, 'garage', 'warehouse');
    place.building(420, -660, 'factory', 'warehouse');
    place.start(-120, -500);
    place.exit(-860, -800);
    place.row('pipes', [-860, 560], [-620, 560], 2);
    place.put('pipes', -360, -420);
    place.put('digger', 60, -740);
    place.put('digger', 60, 480);
    place.put('truck', -140, 260);
    place.put('truck', 640, -130, true);
    place.put('trainCar', 300, 790);
    place.put('containerRed', 560, 500);
    place.put('containerBlue', -380, 600);
    place.put('crateStack', 800, 470);
    place.row('drum', [180, 60], [250, 60], 2);
    place.row('drum', [730, -390], [850, -380], 3);
    place.put('tyres', -740, -420);
    place.put('tyres', -860, -640);
    place.put('pallets', 60, -300);
    place.put('pallets', 140, -420);
    place.put('crate', 120, -560);
    place.put('wreck', -620, -150);
    place.row('lamp', [-300, -320], [60, 60], 2);
    place.put('lamp', 860, -300);
    place.put('barrier', -870, -60);
    place.put('barrier', 880, -180);
    place.put('roadworks', -130, -820);
    place.put('ladder', -780, 440);
    place.put('workbench', -780, -320);
    place.put('deadTree', -880, 20);
    place.loot('toolChest', -560, -360);
    place.loot('woodBox', -880, 700);
    place.loot('dumpster', 820, 660);
    place.loot('armyChest', -560, 720);
    place.loot('carBoot', 780, -800);
    place.loot('toolChest', 140, 600);
    place.scatter(['stain', 'crack', 'rubble', 'puddle', 'scorch', 'tufts'], 34);
    place.decal('skid', -130, 20);
    place.spawnArea(-30, 725, 340);
    place.spawnArea(900, -420, 300, true);
  },
);

/** Everybody knew everybody. Laundry still hangs between the blocks. */
export const compound = buildPlace(
  { id: 9, name: '机械厂家属院', size: [1720, 1900], ground: 'paving', around: ['wall', 'wall', 'town', 'wall'] },
  (place) => {
    place.streets({ along: 'x', at: -760, width: 210 });
    place.yard('grass', [-270, 270, -320, 20]);
    place.yard('grass', [-270, 270, 430, 720]);
    place.building(-560, 400, 'flats', 'hotel');
    place.building(560, 400, 'flats', 'hotel');
    place.building(-560, -170, 'flats', 'closedShop');
    place.building(560, -170, 'flats', 'cottage');
    place.building(-620, -580, 'grocery', 'noodles', 'pharmacy');
    place.building(0, 130, 'teahouse', 'cottage', 'library');
    place.start(0, -520);
    place.exit(780, -600);
    place.put('slide', -130, -140);
    place.put('bench', 140, -90);
    place.put('bench', 140, -250);
    place.put('hoop', -220, -280);
    place.row('clothesline', [-340, -60], [-340, 520], 2);
    place.row('clothesline', [350, 80], [350, 640], 2);
    place.put('clothesline', 170, -410);
    place.put('oldTree', 0, 560);
    place.row('tree', [-210, 480], [210, 480], 2);
    place.row('bikes', [-700, 290], [-450, 290], 2);
    place.put('bikes', 690, -290);
    place.put('scooter', 430, -290);
    place.put('vegetables', -700, 780);
    place.put('vegetables', -480, 780);
    place.row('bush', [-250, 740], [250, 740], 2);
    place.put('table', 360, -380);
    place.row('stool', [280, -410], [450, -410], 2);
    place.put('sofa', -330, -420);
    place.put('minibus', -300, -740);
    place.put('car', 200, -800, true);
    place.put('taxi', 620, -740);
    place.put('lamp', -300, -560);
    place.put('lamp', 320, -560);
    place.put('lamp', -300, 330);
    place.put('trashBags', 800, 220);
    place.put('memorial', 0, -350);
    place.put('barrier', -800, -760);
    place.loot('wardrobe', 760, 760);
    place.loot('fridge', 620, 780);
    place.loot('carton', -790, 560);
    place.loot('dumpster', 790, 20);
    place.loot('bag', -790, -420);
    place.loot('carBoot', 520, -560);
    place.scatter(['leaves', 'tufts', 'litter', 'crack'], 24);
    place.decal('hopscotch', -360, 330);
    place.spawnArea(0, 850, 1400);
    place.spawnArea(0, -900, 1400);
  },
);

/** The ring road on the day everybody left at once. */
export const ringRoad = buildPlace(
  { id: 10, name: '环城公路', size: [2000, 1560], ground: 'grass', around: ['woods', 'fence', 'woods', 'fence'] },
  (place) => {
    place.streets(
      { along: 'x', at: 60, width: 420, pavement: 0, plain: true },
      { along: 'y', at: 760, width: 200, pavement: 0, to: 60, plain: true },
    );
    place.fill('kerbH', [-1480, 1480, 262, 282]);
    place.fill('kerbH', [-1480, 660, -170, -150]);
    for (const y of [190, -70]) place.fill('dashH', [-1480, 1480, y - 5, y + 5]);
    place.fill('hedge', [-1000, 1000, 40, 92]);
    place.fill('concrete', [-560, 380, -560, -170]);
    place.building(-240, -460, 'petrol');
    place.building(230, -470, 'garage', 'noodles', 'closedShop');
    place.building(-720, 410, 'barn', 'warehouse', 'garage');
    place.building(420, 420, 'hotel', 'noodles', 'grocery');
    place.start(-740, -400);
    place.exit(-920, -560);
    place.put('gantry', -700, -200);
    place.put('gantry', 300, -200);
    place.put('gantry', -260, 300);
    place.row('car', [-760, 150], [-80, 140], 2);
    place.row('taxi', [-540, 200], [140, 190], 2);
    place.put('minibus', -300, 140);
    place.put('bus', 500, 150);
    place.put('wreck', 760, 200, true);
    place.put('ambulance', 330, -90);
    place.put('truck', -420, -80);
    place.put('pickup', -120, -50, true);
    place.put('car', 80, -110, true);
    place.put('wreck', -700, -90, true);
    place.put('policeCar', 640, -60);
    place.row('barrier', [860, 110], [860, -60], 2);
    place.row('cone', [700, -120], [800, 130], 3);
    place.put('suitcases', -560, -130);
    place.put('suitcases', 230, 130);
    place.put('billboard', 60, 420);
    place.row('pine', [-940, -260], [-950, 620], 2);
    place.row('tree', [560, -330], [580, -620], 2);
    place.row('pine', [900, -330], [930, -620], 2);
    place.put('tree', -140, 560);
    place.put('bush', 200, 600);
    place.put('boulder', 780, 500);
    place.put('deadTree', 930, 400);
    place.put('tyres', 440, -440);
    place.row('drum', [-520, -300], [-460, -310], 2);
    place.loot('carBoot', -930, 140);
    place.loot('carBoot', 560, -460);
    place.loot('vending', 20, -300);
    place.loot('bag', 260, 320);
    place.loot('woodBox', 880, 660);
    place.loot('carton', -420, 640);
    place.scatter(['skid', 'scorch', 'litter', 'stain'], 14, [-960, 960, -150, 260]);
    place.scatter(['tufts', 'blossoms', 'grassPatch', 'leaves'], 18);
    place.spawnArea(-100, 330, 500);
    place.spawnArea(960, -400, 500, true);
  },
);

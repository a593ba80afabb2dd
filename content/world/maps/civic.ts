import { buildPlace } from '../build-place';

/** They came here for help. The tents in the yard were for those who found no bed. */
export const hospital = buildPlace(
  { id: 3, name: '人民医院', size: [1700, 1860], ground: 'concrete', around: ['town', 'wall', 'town', 'wall'] },
  (t) => {
    t.streets({ along: 'x', at: -640, width: 230 });
    t.yard('grass', [-800, -430, -440, 60]);
    t.yard('grass', [430, 800, -440, 60]);
    t.fill('paving', [-150, 150, -460, 330]);
    t.slot(0, 330, 'hospital', 'lab');
    t.slot(-620, 350, 'pharmacy', 'closedShop', 'noodles');
    t.slot(610, 350, 'flats', 'hotel', 'pharmacy');
    t.start(-60, -440);
    t.exit(-760, -850);
    t.decal('helipad', 0, 760);
    t.put('helicopter', 130, -330);
    t.put('fountain', 0, -130);
    t.put('ambulance', -240, 120);
    t.put('ambulance', 270, 190, true);
    t.put('ambulance', 300, -610);
    t.put('policeCar', -360, -580, true);
    t.put('wreck', 640, -660);
    t.row('tent', [-700, -60], [-520, -60], 2);
    t.put('tent', -610, -250);
    t.row('wardBed', [-700, -330], [-510, -340], 2);
    t.put('drip', -610, -390);
    t.row('tree', [500, -50], [740, -60], 3);
    t.put('tree', 620, -330);
    t.row('bench', [530, -230], [710, -230], 2);
    t.put('wheelchair', 180, 60);
    t.put('wheelchair', 470, -480);
    t.row('barrier', [-330, -440], [240, -450], 2);
    t.put('sandbags', 420, -450);
    t.put('lamp', -180, -460);
    t.put('lamp', 180, -470);
    t.row('lamp', [-400, 220], [400, 220], 2);
    t.put('busStop', 640, -900);
    t.put('hedgeBit', -350, 310);
    t.put('hedgeBit', 320, 310);
    t.put('roadworks', -810, -620);
    t.put('trashBags', -790, 600);
    t.loot('medicine', -600, 830);
    t.loot('carton', -720, 640);
    t.loot('bag', -380, -260);
    t.loot('carBoot', 760, 760);
    t.loot('dumpster', 420, 800);
    t.scatter(['papers', 'crack', 'stain', 'litter', 'leaves'], 28);
    t.spawnArea(0, -830, 1300);
    t.spawnArea(-330, 800, 500);
  },
);

/** The bell still rings at half past seven. */
export const school = buildPlace(
  { id: 4, name: '第三小学', size: [1700, 1880], ground: 'paving', around: ['woods', 'wall', 'town', 'wall'] },
  (t) => {
    t.streets({ along: 'x', at: -720, width: 220 });
    t.yard('grass', [-800, -160, 560, 880]);
    t.slot(-30, 120, 'school', 'library');
    t.slot(580, 130, 'library', 'flats', 'closedShop');
    t.slot(-620, 150, 'flats', 'cottage', 'closedShop');
    t.slot(600, -480, 'grocery', 'noodles', 'closedShop');
    t.start(-520, -460);
    t.exit(-780, -500);
    t.decal('court', -30, -260);
    t.decal('hopscotch', 420, -60);
    t.put('hoop', -380, -290);
    t.put('hoop', 330, -290, true);
    t.put('slide', -640, -60);
    t.put('slide', 680, 620);
    t.row('bench', [-620, -240], [-480, -240], 2);
    t.put('flag', -700, -330);
    t.put('flag', 90, 0);
    t.row('hedgeBit', [-330, 60], [-170, 60], 2);
    t.row('hedgeBit', [160, 60], [320, 60], 2);
    t.row('blossomTree', [-740, 620], [-260, 640], 4);
    t.row('tree', [180, 620], [480, 640], 3);
    t.put('oldTree', -480, 760);
    t.put('bus', 80, -700);
    t.put('minibus', -460, -700);
    t.put('taxi', 560, -770, true);
    t.row('fence', [-250, -540], [-80, -540], 2);
    t.row('fence', [130, -540], [300, -540], 2);
    t.put('schoolDesk', 290, 320);
    t.put('schoolDesk', 300, 210);
    t.put('chair', 240, 260);
    t.put('bikes', 760, 40);
    t.put('stopSign', -80, -570);
    t.put('lamp', 420, -560);
    t.put('lamp', -300, -560);
    t.put('memorial', 60, -570);
    t.put('roadworks', 800, -700);
    t.loot('bag', 410, 420);
    t.loot('carton', -780, 480);
    t.loot('files', 780, 420);
    t.loot('vending', -790, -180);
    t.loot('woodBox', 60, 830);
    t.scatter(['leaves', 'papers', 'tufts', 'crack', 'blossoms'], 28);
    t.spawnArea(0, -890, 1300);
    t.spawnArea(100, 740, 900);
  },
);

/** Last trains are on the board; the green one never left. */
export const station = buildPlace(
  { id: 5, name: '临江火车站', size: [1900, 1800], ground: 'paving', around: ['fence', 'town', 'town', 'town'] },
  (t) => {
    t.streets({ along: 'x', at: -700, width: 230 });
    t.fill('gravel', [-950, 950, 520, 900]);
    for (const y of [570, 690, 810]) t.fill('rails', [-950, 950, y - 50, y + 50]);
    t.fill('concrete', [-950, 950, 400, 520]);
    t.fill('kerbH', [-950, 950, 508, 524]);
    t.yard('grass', [-520, -220, -380, -160]);
    t.yard('grass', [220, 520, -380, -160]);
    t.slot(0, 60, 'station');
    t.slot(-660, 80, 'hotel', 'noodles', 'grocery');
    t.slot(680, 80, 'noodles', 'hotel', 'store');
    t.slot(-740, -500, 'closedShop', 'grocery', 'noodles');
    t.start(-180, -480);
    t.exit(-800, -840);
    t.put('trainCar', -420, 620);
    t.put('trainCar', 20, 620);
    t.put('trainCar', 620, 740);
    t.put('platformRoof', -90, -190);
    t.put('platformRoof', -560, 430);
    t.put('platformRoof', 560, 430);
    t.row('seats', [-320, 440], [330, 440], 3);
    t.put('fountain', 0, -300);
    t.row('tree', [-460, -300], [-280, -330], 2);
    t.row('tree', [280, -300], [460, -330], 2);
    t.put('bus', 250, -680);
    t.put('taxi', -330, -640);
    t.put('taxi', -520, -760, true);
    t.put('taxi', 620, -640);
    t.row('busStop', [160, -540], [560, -540], 2);
    t.put('suitcases', 100, -30);
    t.put('suitcases', -380, -40);
    t.put('phoneBooth', -400, 50);
    t.put('phoneBooth', 410, 50);
    t.put('billboard', 780, -460);
    t.put('lamp', -180, -120);
    t.put('lamp', 190, -120);
    t.put('barrier', 880, -700);
    t.put('sandbags', -900, -640);
    t.put('trolley', 330, -70);
    t.loot('bag', -60, 420);
    t.loot('bag', 700, -180);
    t.loot('vending', 180, 440);
    t.loot('woodBox', 880, 540);
    t.loot('carton', -880, 740);
    t.loot('dumpster', 870, -110);
    t.scatter(['litter', 'papers', 'crack', 'leaves'], 26, [-900, 900, -560, 480]);
    t.spawnArea(0, -850, 1400);
    t.spawnArea(0, 840, 1500);
  },
);

/** Two towers, one bank, and a roadblock that came too late. */
export const downtown = buildPlace(
  { id: 12, name: '金融街', size: [1840, 1900], ground: 'paving', around: ['town', 'town', 'town', 'town'] },
  (t) => {
    t.streets({ along: 'x', at: -40, width: 250 }, { along: 'y', at: 0, width: 230 });
    t.slot(-620, 200, 'bank', 'office', 'hotel');
    t.slot(-280, 600, 'closedShop', 'pharmacy', 'noodles');
    t.slot(400, 200, 'office', 'bank', 'hotel');
    t.slot(750, 210, 'closedShop', 'noodles', 'pharmacy');
    t.slot(-620, -720, 'office', 'hotel', 'police');
    t.slot(420, -700, 'police', 'bank', 'hotel');
    t.slot(760, -640, 'pharmacy', 'closedShop', 'grocery');
    t.start(-260, -330);
    t.exit(-840, -300);
    t.row('policeCar', [-130, 160], [110, 150], 2);
    t.row('sandbags', [-300, 230], [-300, 330], 1);
    t.put('sandbags', 134, 250);
    t.row('barrier', [-90, 330], [90, 340], 2);
    t.put('bus', 560, -20);
    t.put('taxi', -460, 20);
    t.put('car', -640, -110, true);
    t.put('wreck', 30, -360);
    t.put('minibus', -40, -720, true);
    t.put('fireEngine', 20, 680);
    t.put('fountain', -260, -560);
    t.row('trafficLight', [-160, -200], [160, 100], 2);
    t.put('statue', -300, 440);
    t.row('plantPot', [-420, 170], [-250, 170], 2);
    t.row('lamp', [-160, 480], [-160, -480], 2);
    t.row('lamp', [170, 560], [170, -480], 2);
    t.row('tree', [-840, 730], [-480, 760], 2);
    t.row('tree', [640, 680], [840, 700], 2);
    t.put('bench', 500, 640);
    t.put('phoneBooth', 210, 210);
    t.put('postbox', -200, -260);
    t.put('roadworks', 880, -40);
    t.put('barrier', -880, 0);
    t.loot('safe', -860, 480);
    t.loot('carBoot', 440, 830);
    t.loot('files', 860, 540);
    t.loot('dumpster', -360, -860);
    t.loot('vending', 640, -280);
    t.loot('bag', -760, 860);
    t.scatter(['papers', 'litter', 'crack', 'papers', 'scorch'], 26);
    t.decal('skid', 100, 60);
    t.decal('manhole', 60, -500);
    t.spawnArea(0, 860, 700);
    t.spawnArea(0, -915, 900);
  },
);

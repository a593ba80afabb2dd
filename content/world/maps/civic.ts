import { buildPlace } from '../build-place';

/** They came here for help. The tents in the yard were for those who found no bed. */
export const hospital = buildPlace(
  { id: 3, name: '人民医院', size: [1700, 1860], ground: 'concrete', around: ['town', 'wall', 'town', 'wall'] },
  (place) => {
    place.streets({ along: 'x', at: -640, width: 230 });
    place.yard('grass', [-800, -430, -440, 60]);
    place.yard('grass', [430, 800, -440, 60]);
    place.fill('paving', [-150, 150, -460, 330]);
    place.building(0, 330, 'hospital', 'lab');
    place.building(-620, 350, 'pharmacy', 'closedShop', 'noodles');
    place.building(610, 350, 'flats', 'hotel', 'pharmacy');
    place.start(-60, -440);
    place.exit(-760, -850);
    place.decal('helipad', 0, 760);
    place.put('helicopter', 130, -330);
    place.put('fountain', 0, -130);
    place.put('ambulance', -240, 120);
    place.put('ambulance', 270, 190, true);
    place.put('ambulance', 300, -610);
    place.put('policeCar', -360, -580, true);
    place.put('wreck', 640, -660);
    place.row('tent', [-700, -60], [-520, -60], 2);
    place.put('tent', -610, -250);
    place.row('wardBed', [-700, -330], [-510, -340], 2);
    place.put('drip', -610, -390);
    place.row('tree', [500, -50], [740, -60], 3);
    place.put('tree', 620, -330);
    place.row('bench', [530, -230], [710, -230], 2);
    place.put('wheelchair', 180, 60);
    place.put('wheelchair', 470, -480);
    place.row('barrier', [-330, -440], [240, -450], 2);
    place.put('sandbags', 420, -450);
    place.put('lamp', -180, -460);
    place.put('lamp', 180, -470);
    place.row('lamp', [-400, 220], [400, 220], 2);
    place.put('busStop', 640, -900);
    place.put('hedgeBit', -350, 310);
    place.put('hedgeBit', 320, 310);
    place.put('roadworks', -810, -620);
    place.put('trashBags', -790, 600);
    place.loot('medicine', -600, 830);
    place.loot('carton', -720, 640);
    place.loot('bag', -380, -260);
    place.loot('carBoot', 760, 760);
    place.loot('dumpster', 420, 800);
    place.scatter(['papers', 'crack', 'stain', 'litter', 'leaves'], 28);
    place.spawnArea(0, -830, 1300);
    place.spawnArea(-330, 800, 500);
  },
);

/** The bell still rings at half past seven. */
export const school = buildPlace(
  { id: 4, name: '第三小学', size: [1700, 1880], ground: 'paving', around: ['woods', 'wall', 'town', 'wall'] },
  (place) => {
    place.streets({ along: 'x', at: -720, width: 220 });
    place.yard('grass', [-800, -160, 560, 880]);
    place.building(-30, 120, 'school', 'library');
    place.building(580, 130, 'library', 'flats', 'closedShop');
    place.building(-620, 150, 'flats', 'cottage', 'closedShop');
    place.building(600, -480, 'grocery', 'noodles', 'closedShop');
    place.start(-520, -460);
    place.exit(-780, -500);
    place.decal('court', -30, -260);
    place.decal('hopscotch', 420, -60);
    place.put('hoop', -380, -290);
    place.put('hoop', 330, -290, true);
    place.put('slide', -640, -60);
    place.put('slide', 680, 620);
    place.row('bench', [-620, -240], [-480, -240], 2);
    place.put('flag', -700, -330);
    place.put('flag', 90, 0);
    place.row('hedgeBit', [-330, 60], [-170, 60], 2);
    place.row('hedgeBit', [160, 60], [320, 60], 2);
    place.row('blossomTree', [-740, 620], [-260, 640], 4);
    place.row('tree', [180, 620], [480, 640], 3);
    place.put('oldTree', -480, 760);
    place.put('bus', 80, -700);
    place.put('minibus', -460, -700);
    place.put('taxi', 560, -770, true);
    place.row('fence', [-250, -540], [-80, -540], 2);
    place.row('fence', [130, -540], [300, -540], 2);
    place.put('schoolDesk', 290, 320);
    place.put('schoolDesk', 300, 210);
    place.put('chair', 240, 260);
    place.put('bikes', 760, 40);
    place.put('stopSign', -80, -570);
    place.put('lamp', 420, -560);
    place.put('lamp', -300, -560);
    place.put('memorial', 60, -570);
    place.put('roadworks', 800, -700);
    place.loot('bag', 410, 420);
    place.loot('carton', -780, 480);
    place.loot('files', 780, 420);
    place.loot('vending', -790, -180);
    place.loot('woodBox', 60, 830);
    place.scatter(['leaves', 'papers', 'tufts', 'crack', 'blossoms'], 28);
    place.spawnArea(0, -890, 1300);
    place.spawnArea(100, 740, 900);
  },
);

/** Last trains are on the board; the green one never left. */
export const station = buildPlace(
  { id: 5, name: '临江火车站', size: [1900, 1800], ground: 'paving', around: ['fence', 'town', 'town', 'town'] },
  (place) => {
    place.streets({ along: 'x', at: -700, width: 230 });
    place.fill('gravel', [-950, 950, 520, 900]);
    for (const y of [570, 690, 810]) place.fill('rails', [-950, 950, y - 50, y + 50]);
    place.fill('concrete', [-950, 950, 400, 520]);
    place.fill('kerbH', [-950, 950, 508, 524]);
    place.yard('grass', [-520, -220, -380, -160]);
    place.yard('grass', [220, 520, -380, -160]);
    place.building(0, 60, 'station');
    place.building(-660, 80, 'hotel', 'noodles', 'grocery');
    place.building(680, 80, 'noodles', 'hotel', 'store');
    place.building(-740, -500, 'closedShop', 'grocery', 'noodles');
    place.start(-180, -480);
    place.exit(-800, -840);
    place.put('trainCar', -420, 620);
    place.put('trainCar', 20, 620);
    place.put('trainCar', 620, 740);
    place.put('platformRoof', -90, -190);
    place.put('platformRoof', -560, 430);
    place.put('platformRoof', 560, 430);
    place.row('seats', [-320, 440], [330, 440], 3);
    place.put('fountain', 0, -300);
    place.row('tree', [-460, -300], [-280, -330], 2);
    place.row('tree', [280, -300], [460, -330], 2);
    place.put('bus', 250, -680);
    place.put('taxi', -330, -640);
    place.put('taxi', -520, -760, true);
    place.put('taxi', 620, -640);
    place.row('busStop', [160, -540], [560, -540], 2);
    place.put('suitcases', 100, -30);
    place.put('suitcases', -380, -40);
    place.put('phoneBooth', -400, 50);
    place.put('phoneBooth', 410, 50);
    place.put('billboard', 780, -460);
    place.put('lamp', -180, -120);
    place.put('lamp', 190, -120);
    place.put('barrier', 880, -700);
    place.put('sandbags', -900, -640);
    place.put('trolley', 330, -70);
    place.loot('bag', -60, 420);
    place.loot('bag', 700, -180);
    place.loot('vending', 180, 440);
    place.loot('woodBox', 880, 540);
    place.loot('carton', -880, 740);
    place.loot('dumpster', 870, -110);
    place.scatter(['litter', 'papers', 'crack', 'leaves'], 26, [-900, 900, -560, 480]);
    place.spawnArea(0, -850, 1400);
    place.spawnArea(0, 840, 1500);
  },
);

/** Two towers, one bank, and a roadblock that came too late. */
export const downtown = buildPlace(
  { id: 12, name: '金融街', size: [1840, 1900], ground: 'paving', around: ['town', 'town', 'town', 'town'] },
  (place) => {
    place.streets({ along: 'x', at: -40, width: 250 }, { along: 'y', at: 0, width: 230 });
    place.building(-620, 200, 'bank', 'office', 'hotel');
    place.building(-280, 600, 'closedShop', 'pharmacy', 'noodles');
    place.building(400, 200, 'office', 'bank', 'hotel');
    place.building(750, 210, 'closedShop', 'noodles', 'pharmacy');
    place.building(-620, -720, 'office', 'hotel', 'police');
    place.building(420, -700, 'police', 'bank', 'hotel');
    place.building(760, -640, 'pharmacy', 'closedShop', 'grocery');
    place.start(-260, -330);
    place.exit(-840, -300);
    place.row('policeCar', [-130, 160], [110, 150], 2);
    place.row('sandbags', [-300, 230], [-300, 330], 1);
    place.put('sandbags', 134, 250);
    place.row('barrier', [-90, 330], [90, 340], 2);
    place.put('bus', 560, -20);
    place.put('taxi', -460, 20);
    place.put('car', -640, -110, true);
    place.put('wreck', 30, -360);
    place.put('minibus', -40, -720, true);
    place.put('fireEngine', 20, 680);
    place.put('fountain', -260, -560);
    place.row('trafficLight', [-160, -200], [160, 100], 2);
    place.put('statue', -300, 440);
    place.row('plantPot', [-420, 170], [-250, 170], 2);
    place.row('lamp', [-160, 480], [-160, -480], 2);
    place.row('lamp', [170, 560], [170, -480], 2);
    place.row('tree', [-840, 730], [-480, 760], 2);
    place.row('tree', [640, 680], [840, 700], 2);
    place.put('bench', 500, 640);
    place.put('phoneBooth', 210, 210);
    place.put('postbox', -200, -260);
    place.put('roadworks', 880, -40);
    place.put('barrier', -880, 0);
    place.loot('safe', -860, 480);
    place.loot('carBoot', 440, 830);
    place.loot('files', 860, 540);
    place.loot('dumpster', -360, -860);
    place.loot('vending', 640, -280);
    place.loot('bag', -760, 860);
    place.scatter(['papers', 'litter', 'crack', 'papers', 'scorch'], 26);
    place.decal('skid', 100, 60);
    place.decal('manhole', 60, -500);
    place.spawnArea(0, 860, 700);
    place.spawnArea(0, -915, 900);
  },
);

/*
 * Builds four outdoor maps of places in the city. Each one hands buildOutdoorMap its fixed
 * properties and a callback, which places everything through the builder it receives. The origin
 * is the centre of the map and y grows to the north, so a size of 1700 by 1860 gives x from -850
 * to 850 and y from -930 to 930. The positions depend on each other: mapFaults tests the space
 * around the start, the doors and the spawn areas, and whether solid objects overlap, so a moved
 * object has to fit its new neighbours.
 */
import { buildOutdoorMap } from '../build-outdoor-map';

/** They came here for help. The tents in the yard were for those who found no bed. */
export const hospital = buildOutdoorMap(
  { id: 3, name: '人民医院', size: [1700, 1860], ground: 'concrete', around: ['town', 'wall', 'town', 'wall'] },
  (map) => {
    map.streets({ along: 'x', at: -640, width: 230 });
    // This lawn and its mirror image leave 860 px between them, with the 300 px wide path in the
    // middle.
    map.fillWithKerb('grass', [-800, -430, -440, 60]);
    map.fillWithKerb('grass', [430, 800, -440, 60]);
    map.fill('paving', [-150, 150, -460, 330]);
    // mapFaults tests both kinds against each kind of the other slots, so a kind added to a list
    // has to fit beside every possible neighbour.
    map.buildingSlot(0, 330, 'hospital', 'lab');
    map.buildingSlot(-620, 350, 'pharmacy', 'closedShop', 'noodles');
    map.buildingSlot(610, 350, 'flats', 'hotel', 'pharmacy');
    map.start(-60, -440);
    map.exit(-760, -850);
    map.decal('helipad', 0, 760);
    map.put('helicopter', 130, -330);
    map.put('fountain', 0, -130);
    map.put('ambulance', -240, 120);
    map.put('ambulance', 270, 190, true);
    map.put('ambulance', 300, -610);
    map.put('policeCar', -360, -580, true);
    map.put('wreck', 640, -660);
    // The tents, the beds and the drip all have their positions inside the western lawn, x -800 to
    // -430 and y -440 to 60.
    map.row('tent', [-700, -60], [-520, -60], 2);
    map.put('tent', -610, -250);
    map.row('wardBed', [-700, -330], [-510, -340], 2);
    map.put('drip', -610, -390);
    map.row('tree', [500, -50], [740, -60], 3);
    map.put('tree', 620, -330);
    map.row('bench', [530, -230], [710, -230], 2);
    map.put('wheelchair', 180, 60);
    map.put('wheelchair', 470, -480);
    map.row('barrier', [-330, -440], [240, -450], 2);
    map.put('sandbags', 420, -450);
    // The two lamps stand 30 px outside the path, whose edges are at x -150 and 150.
    map.put('lamp', -180, -460);
    map.put('lamp', 180, -470);
    map.row('lamp', [-400, 220], [400, 220], 2);
    map.put('busStop', 640, -900);
    map.put('hedgeBit', -350, 310);
    map.put('hedgeBit', 320, 310);
    map.put('roadworks', -810, -620);
    map.put('trashBags', -790, 600);
    map.loot('medicine', -600, 830);
    map.loot('carton', -720, 640);
    map.loot('bag', -380, -260);
    map.loot('carBoot', 760, 760);
    map.loot('dumpster', 420, 800);
    map.scatter(['papers', 'crack', 'stain', 'litter', 'leaves'], 28);
    // The area is centred on x = 0 and covers x -650 to 650, so it ends 110 px before the exit at
    // x -760.
    map.spawnArea(0, -830, 1300);
    // Covers x -580 to -80 and so stops 20 px short of the medicine at x -600. Each point that
    // mapFaults probes needs 12 px to the nearest obstacle.
    map.spawnArea(-330, 800, 500);
  },
);

/** The bell still rings at half past seven. */
export const school = buildOutdoorMap(
  { id: 4, name: '第三小学', size: [1700, 1880], ground: 'paving', around: ['woods', 'wall', 'town', 'wall'] },
  (map) => {
    map.streets({ along: 'x', at: -720, width: 220 });
    map.fillWithKerb('grass', [-800, -160, 560, 880]);
    map.buildingSlot(-30, 120, 'school', 'library');
    map.buildingSlot(580, 130, 'library', 'flats', 'closedShop');
    map.buildingSlot(-620, 150, 'flats', 'cottage', 'closedShop');
    map.buildingSlot(600, -480, 'grocery', 'noodles', 'closedShop');
    map.start(-520, -460);
    map.exit(-780, -500);
    map.decal('court', -30, -260);
    map.decal('hopscotch', 420, -60);
    // The hoops stand 350 and 360 px to either side of the court's centre at x -30, so the three
    // have to move together.
    map.put('hoop', -380, -290);
    map.put('hoop', 330, -290, true);
    map.put('slide', -640, -60);
    map.put('slide', 680, 620);
    map.row('bench', [-620, -240], [-480, -240], 2);
    map.put('flag', -700, -330);
    map.put('flag', 90, 0);
    // The two hedges leave an opening from x -170 to 160 in front of the main building's slot at x
    // -30.
    map.row('hedgeBit', [-330, 60], [-170, 60], 2);
    map.row('hedgeBit', [160, 60], [320, 60], 2);
    map.row('blossomTree', [-740, 620], [-260, 640], 4);
    map.row('tree', [180, 620], [480, 640], 3);
    map.put('oldTree', -480, 760);
    map.put('bus', 80, -700);
    map.put('minibus', -460, -700);
    map.put('taxi', 560, -770, true);
    // The gap between the two fences, x -80 to 130, is the way from the street into the yard.
    map.row('fence', [-250, -540], [-80, -540], 2);
    map.row('fence', [130, -540], [300, -540], 2);
    map.put('schoolDesk', 290, 320);
    map.put('schoolDesk', 300, 210);
    map.put('chair', 240, 260);
    map.put('bikes', 760, 40);
    map.put('stopSign', -80, -570);
    map.put('lamp', 420, -560);
    map.put('lamp', -300, -560);
    map.put('memorial', 60, -570);
    map.put('roadworks', 800, -700);
    map.loot('bag', 410, 420);
    map.loot('carton', -780, 480);
    map.loot('files', 780, 420);
    map.loot('vending', -790, -180);
    map.loot('woodBox', 60, 830);
    map.scatter(['leaves', 'papers', 'tufts', 'crack', 'blossoms'], 28);
    map.spawnArea(0, -890, 1300);
    // Covers x -350 to 550. The old tree at x -480 is 130 px beyond its western end, and the rows
    // of trees lie at least 100 px to the south.
    map.spawnArea(100, 740, 900);
  },
);

/** The last trains are still on the board. The green one never left. */
export const station = buildOutdoorMap(
  { id: 5, name: '临江火车站', size: [1900, 1800], ground: 'paving', around: ['fence', 'town', 'town', 'town'] },
  (map) => {
    map.streets({ along: 'x', at: -700, width: 230 });
    map.fill('gravel', [-950, 950, 520, 900]);
    // Each track is 100 px deep: 520 to 620, 640 to 740 and 760 to 860. That leaves 20 px of
    // gravel between tracks and 40 px up to the map's northern edge at 900.
    for (const y of [570, 690, 810]) map.fill('rails', [-950, 950, y - 50, y + 50]);
    map.fill('concrete', [-950, 950, 400, 520]);
    // The kerb covers the seam at y = 520, where the platform meets the gravel: 12 px lie on the
    // platform and 4 px on the gravel.
    map.fill('kerbH', [-950, 950, 508, 524]);
    map.fillWithKerb('grass', [-520, -220, -380, -160]);
    map.fillWithKerb('grass', [220, 520, -380, -160]);
    // With a single kind in its list, this slot can hold nothing but the station.
    map.buildingSlot(0, 60, 'station');
    map.buildingSlot(-660, 80, 'hotel', 'noodles', 'grocery');
    map.buildingSlot(680, 80, 'noodles', 'hotel', 'store');
    map.buildingSlot(-740, -500, 'closedShop', 'grocery', 'noodles');
    map.start(-180, -480);
    map.exit(-800, -840);
    // The cars' y values, 620 and 740, are the northern edges of the first two tracks, not their
    // middles (570 and 690). Use the same offset for another car.
    map.put('trainCar', -420, 620);
    map.put('trainCar', 20, 620);
    map.put('trainCar', 620, 740);
    map.put('platformRoof', -90, -190);
    map.put('platformRoof', -560, 430);
    map.put('platformRoof', 560, 430);
    map.row('seats', [-320, 440], [330, 440], 3);
    map.put('fountain', 0, -300);
    map.row('tree', [-460, -300], [-280, -330], 2);
    map.row('tree', [280, -300], [460, -330], 2);
    map.put('bus', 250, -680);
    map.put('taxi', -330, -640);
    map.put('taxi', -520, -760, true);
    map.put('taxi', 620, -640);
    map.row('busStop', [160, -540], [560, -540], 2);
    map.put('suitcases', 100, -30);
    map.put('suitcases', -380, -40);
    map.put('phoneBooth', -400, 50);
    map.put('phoneBooth', 410, 50);
    map.put('billboard', 780, -460);
    map.put('lamp', -180, -120);
    map.put('lamp', 190, -120);
    map.put('barrier', 880, -700);
    map.put('sandbags', -900, -640);
    map.put('trolley', 330, -70);
    map.loot('bag', -60, 420);
    map.loot('bag', 700, -180);
    map.loot('vending', 180, 440);
    map.loot('woodBox', 880, 540);
    map.loot('carton', -880, 740);
    map.loot('dumpster', 870, -110);
    // The bounds end at y = 480, so the litter stays off the platform's kerb at 508 and off the
    // tracks behind it.
    map.scatter(['litter', 'papers', 'crack', 'leaves'], 26, [-900, 900, -560, 480]);
    map.spawnArea(0, -850, 1400);
    // Runs along the third track, from x -750 to 750. The train cars stand on the other two
    // tracks; one on this track would block part of the area.
    map.spawnArea(0, 840, 1500);
  },
);

/** Two towers, one bank, and a roadblock that came too late. */
export const downtown = buildOutdoorMap(
  { id: 12, name: '金融街', size: [1840, 1900], ground: 'paving', around: ['town', 'town', 'town', 'town'] },
  (map) => {
    // The streets cross at (0, -40) and split the map into four blocks, which hold the building
    // slots.
    map.streets({ along: 'x', at: -40, width: 250 }, { along: 'y', at: 0, width: 230 });
    map.buildingSlot(-620, 200, 'bank', 'office', 'hotel');
    map.buildingSlot(-280, 600, 'closedShop', 'pharmacy', 'noodles');
    // Its neighbour at x = 750 is only 350 px away. With three kinds in each list, nine pairs have
    // to fit side by side.
    map.buildingSlot(400, 200, 'office', 'bank', 'hotel');
    map.buildingSlot(750, 210, 'closedShop', 'noodles', 'pharmacy');
    map.buildingSlot(-620, -720, 'office', 'hotel', 'police');
    map.buildingSlot(420, -700, 'police', 'bank', 'hotel');
    map.buildingSlot(760, -640, 'pharmacy', 'closedShop', 'grocery');
    map.start(-260, -330);
    map.exit(-840, -300);
    // The roadblock lies across the north-south street in three steps: police cars at y 150 to
    // 160, sandbags at 250 and barriers at 330 to 340. The start is on the other side of the
    // crossing.
    map.row('policeCar', [-130, 160], [110, 150], 2);
    map.row('sandbags', [-300, 230], [-300, 330], 1);
    map.put('sandbags', 134, 250);
    map.row('barrier', [-90, 330], [90, 340], 2);
    map.put('bus', 560, -20);
    map.put('taxi', -460, 20);
    map.put('car', -640, -110, true);
    map.put('wreck', 30, -360);
    map.put('minibus', -40, -720, true);
    map.put('fireEngine', 20, 680);
    map.put('fountain', -260, -560);
    map.row('trafficLight', [-160, -200], [160, 100], 2);
    map.put('statue', -300, 440);
    map.row('plantPot', [-420, 170], [-250, 170], 2);
    map.row('lamp', [-160, 480], [-160, -480], 2);
    map.row('lamp', [170, 560], [170, -480], 2);
    map.row('tree', [-840, 730], [-480, 760], 2);
    map.row('tree', [640, 680], [840, 700], 2);
    map.put('bench', 500, 640);
    map.put('phoneBooth', 210, 210);
    map.put('postbox', -200, -260);
    map.put('roadworks', 880, -40);
    map.put('barrier', -880, 0);
    map.loot('safe', -860, 480);
    map.loot('carBoot', 440, 830);
    map.loot('files', 860, 540);
    map.loot('dumpster', -360, -860);
    map.loot('vending', 640, -280);
    map.loot('bag', -760, 860);
    map.scatter(['papers', 'litter', 'crack', 'papers', 'scorch'], 26);
    map.decal('skid', 100, 60);
    map.decal('manhole', 60, -500);
    map.spawnArea(0, 860, 700);
    // Lies 35 px from the southern edge at y -950. The dumpster at (-360, -860) is within its
    // span, 55 px to the north, so moving either one closer can put zombies into the container.
    map.spawnArea(0, -915, 900);
  },
);

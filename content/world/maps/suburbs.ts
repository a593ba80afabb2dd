/*
 * Builds four outdoor maps: a shopping square, an industrial yard, a housing compound and a ring
 * road. Each callback starts with streets and ground fills, then sets the building slots, start
 * and exit, and finally the props, loot, scattered marks and spawn areas. The pieces are tied
 * together only by their numbers: moving a street or fill does not move the props meant to stand
 * on it. Positions are measured from the centre of the map, and fills are given as [x from, x to,
 * y from, y to].
 */
import { buildOutdoorMap } from '../build-outdoor-map';

/** Everything was half price on the last day. */
export const mall = buildOutdoorMap(
  { id: 6, name: '百货广场', size: [1800, 1880], ground: 'marble', around: ['town', 'town', 'town', 'town'] },
  (map) => {
    map.streets({ along: 'x', at: -720, width: 220 });
    // The two lawns mirror each other about x 0, as do the side buildings at x -640 and 640. The
    // fountain stands in the 660 wide gap between them, so change the lawns as a pair.
    map.fillWithKerb('grass', [-620, -330, -330, -130]);
    map.fillWithKerb('grass', [330, 620, -330, -130]);
    // With a single kind the index in exampleBuildingsAndRooms is a remainder of 1, always 0, so
    // every variant shows the same kind here.
    map.buildingSlot(0, 260, 'mall');
    map.buildingSlot(-640, 190, 'cinema', 'arcade', 'hotel');
    map.buildingSlot(640, 190, 'arcade', 'cinema', 'hotel');
    map.buildingSlot(-700, -520, 'noodles', 'pharmacy', 'closedShop');
    map.buildingSlot(700, -520, 'pharmacy', 'noodles', 'grocery');
    map.start(-60, -500);
    map.exit(-420, -500);
    map.put('fountain', 0, -140);
    map.row('tree', [-540, -230], [-400, -250], 2);
    map.row('tree', [400, -230], [540, -250], 2);
    map.row('bench', [-200, -250], [210, -250], 2);
    map.row('parasol', [-300, 70], [300, 80], 2);
    map.row('stool', [-230, 30], [220, 20], 2);
    map.row('trolley', [-160, 130], [-250, 190], 2);
    map.put('trolley', 420, 20);
    map.put('suitcases', 140, -20);
    map.row('plantPot', [-110, 230], [110, 230], 2);
    map.put('billboard', 200, -400);
    map.put('billboard', -540, 660);
    map.row('lamp', [-280, -500], [280, -500], 2);
    map.row('lamp', [-300, 660], [300, 660], 2);
    map.row('fairyLights', [-400, 40], [-160, 40], 2);
    map.row('fairyLights', [160, 40], [400, 40], 2);
    // The street covers y from -830 to -610. The bus at -690 and the taxi at -760 are on opposite
    // sides of its centre line at -720.
    map.put('bus', -420, -690);
    map.put('taxi', 180, -760, true);
    map.put('car', 520, -680);
    map.put('barrier', 820, -720);
    map.put('truck', 420, 760);
    map.put('pallets', 600, 740);
    map.put('crateStack', 760, 760);
    map.put('trashBags', -330, 800);
    map.loot('vending', 340, 200);
    map.loot('dumpster', -760, 700);
    map.loot('woodBox', 620, 870);
    map.loot('carton', -100, 780);
    map.loot('bag', 840, -260);
    map.loot('carton', -840, -200);
    map.scatter(['papers', 'litter', 'crack', 'litter'], 24);
    // Lies 50 beyond the street's outer edge at -830 and 60 inside the map edge at -940. The
    // second area is at the opposite end of the map, behind the main building.
    map.spawnArea(0, -880, 1500);
    map.spawnArea(0, 700, 500);
  },
);

/** Shift bells, cold furnaces, and a yard full of parts for things that no longer exist. */
export const industrial = buildOutdoorMap(
  { id: 8, name: '红光工业区', size: [1900, 1820], ground: 'concrete', around: ['fence', 'town', 'fence', 'fence'] },
  (map) => {
    // Neither street has a `from` or `to`, so they cross fully: y from -240 to 0 and x from -240
    // to -20. Both leave out the pavement.
    map.streets({ along: 'x', at: -120, width: 240, pavement: 0 }, { along: 'y', at: -130, width: 220, pavement: 0 });
    // The track spans the full map width of 1900, from -950 to 950. The train car at (300, 790)
    // has to keep a y between 770 and 870 to stand on it.
    map.fill('rails', [-950, 950, 770, 870]);
    map.buildingSlot(-620, 130, 'factory', 'warehouse');
    map.buildingSlot(370, 130, 'warehouse', 'factory');
    map.buildingSlot(770, 130, 'garage', 'closedShop');
    map.buildingSlot(-560, -620, 'garage', 'warehouse');
    map.buildingSlot(420, -660, 'factory', 'warehouse');
    map.start(-120, -500);
    map.exit(-860, -800);
    map.row('pipes', [-860, 560], [-620, 560], 2);
    map.put('pipes', -360, -420);
    map.put('tractor', 60, -740);
    map.put('tractor', 60, 480);
    map.put('truck', -140, 260);
    map.put('truck', 640, -130, true);
    map.put('trainCar', 300, 790);
    map.put('containerRed', 560, 500);
    map.put('containerBlue', -380, 600);
    map.put('crateStack', 800, 470);
    map.row('drum', [180, 60], [250, 60], 2);
    map.row('drum', [730, -390], [850, -380], 3);
    map.put('tyres', -740, -420);
    map.put('tyres', -860, -640);
    map.put('pallets', 60, -300);
    map.put('pallets', 140, -420);
    map.put('crate', 120, -560);
    map.put('wreck', -620, -150);
    map.row('lamp', [-300, -320], [60, 60], 2);
    map.put('lamp', 860, -300);
    map.put('barrier', -870, -60);
    map.put('barrier', 880, -180);
    map.put('roadworks', -130, -820);
    map.put('ladder', -780, 440);
    map.put('workbench', -780, -320);
    map.put('deadTree', -880, 20);
    map.loot('toolChest', -560, -360);
    map.loot('woodBox', -880, 700);
    map.loot('dumpster', 820, 660);
    map.loot('armyChest', -560, 720);
    map.loot('carBoot', 780, -800);
    map.loot('toolChest', 140, 600);
    map.scatter(['stain', 'crack', 'rubble', 'puddle', 'scorch', 'tufts'], 34);
    map.decal('skid', -130, 20);
    map.spawnArea(-30, 725, 340);
    // The last argument turns the strip to run along y. At x 900 the map edge is only 50 away, so
    // a length of 300 along x would reach 1050, outside the map.
    map.spawnArea(900, -420, 300, true);
  },
);

/** Everybody knew everybody. Laundry still hangs between the blocks. */
export const compound = buildOutdoorMap(
  { id: 9, name: '机械厂家属院', size: [1720, 1900], ground: 'paving', around: ['wall', 'wall', 'town', 'wall'] },
  (map) => {
    map.streets({ along: 'x', at: -760, width: 210 });
    // The two lawns leave y from 20 to 430 free between them, and the slot at (0, 130) sits in
    // that gap. The slide, both benches and the hoop stand on this first lawn.
    map.fillWithKerb('grass', [-270, 270, -320, 20]);
    map.fillWithKerb('grass', [-270, 270, 430, 720]);
    map.buildingSlot(-560, 400, 'flats', 'hotel');
    map.buildingSlot(560, 400, 'flats', 'hotel');
    map.buildingSlot(-560, -170, 'flats', 'closedShop');
    map.buildingSlot(560, -170, 'flats', 'cottage');
    map.buildingSlot(-620, -580, 'grocery', 'noodles', 'pharmacy');
    map.buildingSlot(0, 130, 'teahouse', 'cottage', 'library');
    map.start(0, -520);
    map.exit(780, -600);
    map.put('slide', -130, -140);
    map.put('bench', 140, -90);
    map.put('bench', 140, -250);
    map.put('hoop', -220, -280);
    // Each washing line stands between a lawn edge at x -270 or 270 and the blocks at x -560 or
    // 560.
    map.row('clothesline', [-340, -60], [-340, 520], 2);
    map.row('clothesline', [350, 80], [350, 640], 2);
    map.put('clothesline', 170, -410);
    map.put('oldTree', 0, 560);
    map.row('tree', [-210, 480], [210, 480], 2);
    map.row('bikes', [-700, 290], [-450, 290], 2);
    map.put('bikes', 690, -290);
    map.put('scooter', 430, -290);
    map.put('vegetables', -700, 780);
    map.put('vegetables', -480, 780);
    map.row('bush', [-250, 740], [250, 740], 2);
    map.put('table', 360, -380);
    map.row('stool', [280, -410], [450, -410], 2);
    map.put('sofa', -330, -420);
    map.put('minibus', -300, -740);
    map.put('car', 200, -800, true);
    map.put('taxi', 620, -740);
    map.put('lamp', -300, -560);
    map.put('lamp', 320, -560);
    map.put('lamp', -300, 330);
    map.put('trashBags', 800, 220);
    map.put('memorial', 0, -350);
    map.put('barrier', -800, -760);
    map.loot('wardrobe', 760, 760);
    map.loot('fridge', 620, 780);
    map.loot('carton', -790, 560);
    map.loot('dumpster', 790, 20);
    map.loot('bag', -790, -420);
    map.loot('carBoot', 520, -560);
    map.scatter(['leaves', 'tufts', 'litter', 'crack'], 24);
    map.decal('hopscotch', -360, 330);
    // The two areas lie at opposite ends of the map, 100 and 50 inside the edges at y 950 and
    // -950. The start at y -520 is much nearer to the second one, 380 away.
    map.spawnArea(0, 850, 1400);
    map.spawnArea(0, -900, 1400);
  },
);

/** The ring road on the day everybody left at once. */
export const ringRoad = buildOutdoorMap(
  { id: 10, name: '环城公路', size: [2000, 1560], ground: 'grass', around: ['woods', 'fence', 'woods', 'fence'] },
  (map) => {
    // The main road covers y from -150 to 270. The side road covers x from 660 to 860, and `to:
    // 60` ends it on the main road's centre line, so it joins from the low y side only. The fills
    // below add the kerbs, lane lines and central hedge by hand, and their numbers must follow any
    // change made here.
    map.streets(
      { along: 'x', at: 60, width: 420, pavement: 0, plain: true },
      { along: 'y', at: 760, width: 200, pavement: 0, to: 60, plain: true },
    );
    map.fill('kerbH', [-1480, 1480, 262, 282]);
    // Stops at x 660, where the side road begins, so that the kerb does not run across its mouth.
    // The kerb on the other side has no junction and runs the full length. Both reach 480 past the
    // map edges at -1000 and 1000.
    map.fill('kerbH', [-1480, 660, -170, -150]);
    for (const y of [190, -70]) map.fill('dashH', [-1480, 1480, y - 5, y + 5]);
    // Splits the main road into a strip from -150 to 40 and one from 92 to 270. It has no gap
    // where the side road joins.
    map.fill('hedge', [-1000, 1000, 40, 92]);
    // The concrete ends at y -170, exactly where the kerb begins, so no grass shows between
    // forecourt and road. The petrol station and the slot beside it both stand on it.
    map.fill('concrete', [-560, 380, -560, -170]);
    map.buildingSlot(-240, -460, 'petrol');
    map.buildingSlot(230, -470, 'garage', 'noodles', 'closedShop');
    map.buildingSlot(-720, 410, 'barn', 'warehouse', 'garage');
    map.buildingSlot(420, 420, 'hotel', 'noodles', 'grocery');
    map.start(-740, -400);
    map.exit(-920, -560);
    map.put('gantry', -700, -200);
    map.put('gantry', 300, -200);
    map.put('gantry', -260, 300);
    map.row('car', [-760, 150], [-80, 140], 2);
    map.row('taxi', [-540, 200], [140, 190], 2);
    map.put('minibus', -300, 140);
    map.put('bus', 500, 150);
    map.put('wreck', 760, 200, true);
    map.put('ambulance', 330, -90);
    map.put('truck', -420, -80);
    map.put('pickup', -120, -50, true);
    map.put('car', 80, -110, true);
    map.put('wreck', -700, -90, true);
    map.put('policeCar', 640, -60);
    map.row('barrier', [860, 110], [860, -60], 2);
    map.row('cone', [700, -120], [800, 130], 3);
    map.put('suitcases', -560, -130);
    map.put('suitcases', 230, 130);
    map.put('billboard', 60, 420);
    map.row('pine', [-940, -260], [-950, 620], 2);
    map.row('tree', [560, -330], [580, -620], 2);
    map.row('pine', [900, -330], [930, -620], 2);
    map.put('tree', -140, 560);
    map.put('bush', 200, 600);
    map.put('boulder', 780, 500);
    map.put('deadTree', 930, 400);
    map.put('tyres', 440, -440);
    map.row('drum', [-520, -300], [-460, -310], 2);
    map.loot('carBoot', -930, 140);
    map.loot('carBoot', 560, -460);
    map.loot('vending', 20, -300);
    map.loot('bag', 260, 320);
    map.loot('woodBox', 880, 660);
    map.loot('carton', -420, 640);
    // The area keeps road marks on the main road, whose band is y -150 to 270. The call after it
    // passes no area for its plants.
    map.scatter(['skid', 'scorch', 'litter', 'stain'], 14, [-960, 960, -150, 260]);
    map.scatter(['tufts', 'blossoms', 'grassPatch', 'leaves'], 18);
    map.spawnArea(-100, 330, 500);
    map.spawnArea(960, -400, 500, true);
  },
);

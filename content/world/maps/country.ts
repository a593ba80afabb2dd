/*
 * Builds four outdoor maps with more open ground: a park, a military cordon, a research site and a
 * village. In each callback, the builder lays streets or paths first, then takes the building
 * slots, the start and the exit, and after them the objects, loot, litter and spawn areas.
 * Positions are in pixels from the centre of the map, with y growing to the north. Fills take
 * their bounds as west, east, south, north. Spawn areas lie close to the map's edge, and their
 * ends are chosen against the objects near them, so both have to be changed together.
 */
import { buildOutdoorMap } from '../build-outdoor-map';

/** Old trees, a fountain, and the only birdsong left. */
export const park = buildOutdoorMap(
  { id: 11, name: '中央公园', size: [1800, 1880], ground: 'grass', around: ['woods', 'woods', 'town', 'woods'] },
  (map) => {
    map.streets({ along: 'x', at: -780, width: 200 });
    // The two paths cross at the origin, and the cobbled square of 540 by 460 px covers the
    // crossing.
    map.fill('paving', [-70, 70, -610, 860]);
    map.fill('paving', [-840, 840, -60, 60]);
    map.fillWithKerb('cobble', [-270, 270, -230, 230]);
    map.buildingSlot(-560, 260, 'teahouse', 'library');
    map.buildingSlot(560, 260, 'library', 'teahouse', 'cottage');
    map.buildingSlot(-600, -560, 'cottage', 'noodles', 'grocery');
    map.start(0, -520);
    map.exit(680, -560);
    map.put('fountain', 0, -30);
    map.put('oldTree', -420, -330);
    map.put('oldTree', 440, -330);
    // Stands in the middle of the northern path, which is 140 px wide, so people have to walk
    // around it.
    map.put('oldTree', 0, 520);
    map.row('bench', [-210, -170], [210, -170], 2);
    map.row('bench', [-210, 160], [210, 160], 2);
    // The lamps stand 40 px outside the path's edges at x -70 and 70. The two rows start and end
    // at different heights, so the lamps don't face each other in pairs.
    map.row('lamp', [-110, -420], [-110, 400], 3);
    map.row('lamp', [110, -280], [110, 620], 3);
    map.row('blossomTree', [-760, 90], [-700, -180], 2);
    map.row('blossomTree', [720, 120], [760, -200], 2);
    map.row('pine', [-760, 640], [-360, 700], 3);
    map.row('pine', [340, 680], [760, 640], 3);
    map.row('hedgeBit', [-230, 330], [230, 330], 2);
    map.row('bush', [-300, -470], [300, -480], 2);
    map.put('statue', 300, 560);
    map.put('slide', 640, -360);
    map.put('tent', -260, 760);
    map.put('campfire', -180, 640);
    map.put('boulder', -640, -160);
    map.put('stump', 560, -80);
    map.put('parasol', 260, -380);
    map.put('bikes', -200, -630);
    map.put('minibus', 260, -770);
    map.put('barrier', -820, -780);
    map.put('reeds', 780, 420);
    map.loot('bag', -380, 800);
    map.loot('carton', 820, 760);
    map.loot('woodBox', -820, 440);
    map.loot('vending', 360, -560);
    map.loot('bag', 820, -80);
    // The southern bound of -600 keeps petals and grass off the street at y -780.
    map.scatter(['blossoms', 'leaves', 'tufts', 'grassPatch', 'leaves'], 36, [-850, 850, -600, 900]);
    // Covers x -600 to 600. The bag at (-380, 800) and the tent at (-260, 760) are 60 and 100 px
    // south of this line, so there is little room to move them north.
    map.spawnArea(0, 860, 1200);
    map.spawnArea(0, -900, 1400);
  },
);

/** The cordon was meant to keep the zombies in. In the end, it held nobody back. */
export const checkpoint = buildOutdoorMap(
  { id: 13, name: '封锁线', size: [1760, 1880], ground: 'dirt', around: ['fence', 'town', 'town', 'fence'] },
  (map) => {
    map.streets(
      { along: 'y', at: 0, width: 280, pavement: 0 },
      { along: 'x', at: -560, width: 220, pavement: 0, plain: true },
    );
    map.buildingSlot(-560, 220, 'police', 'lab', 'fireStation');
    map.buildingSlot(560, 200, 'fireStation', 'police', 'warehouse');
    map.buildingSlot(-600, -350, 'warehouse', 'garage', 'closedShop');
    map.buildingSlot(600, -340, 'garage', 'closedShop', 'grocery');
    map.start(0, -760);
    map.exit(-720, -820);
    // Three lines of cover, with gaps on alternating sides.
    map.row('sandbags', [-260, -270], [90, -270], 3);
    // This line is shifted 170 px to the east of the other two: it runs from x -90 to 260, they
    // run from -260 to 90. Whoever walks up the road has to change sides between lines that are
    // 310 and 340 px apart.
    map.row('barrier', [-90, 40], [260, 40], 3);
    map.row('sandbags', [-260, 380], [90, 380], 3);
    map.put('watchtower', -250, -420);
    map.put('watchtower', -300, 560);
    map.put('watchtower', 300, -120);
    map.put('gantry', 180, 660);
    map.row('tent', [-740, 640], [-500, 640], 2);
    map.put('tent', 640, 660);
    map.put('tent', 420, 680);
    map.put('ambulance', -262, 110);
    map.put('truck', 70, 560);
    map.put('policeCar', 60, -420, true);
    map.put('policeCar', -100, 140);
    // Belongs on the helipad that is laid further down at (600, -760); move both together.
    map.put('helicopter', 600, -780);
    map.put('bus', -560, -560);
    map.row('crateStack', [-790, 60], [-330, -340], 2);
    map.row('drum', [380, 60], [440, 60], 2);
    map.put('wardBed', -430, 520);
    map.put('drip', -350, 480);
    map.put('lamp', -190, -160);
    map.put('lamp', 190, 180);
    map.put('cone', 160, 300);
    map.put('cone', -160, -40);
    map.put('deadTree', 800, 60);
    map.put('roadworks', 820, -560);
    map.loot('armyChest', -620, 800);
    map.loot('armyChest', 780, 480);
    map.loot('medicine', -820, 440);
    map.loot('woodBox', 320, 800);
    map.loot('carBoot', 340, -560);
    map.loot('carton', -846, -360);
    map.decal('helipad', 600, -760);
    // The letters lie in the open stretch between the second line of cover at y 40 and the third
    // at y 380.
    map.decal('sos', 0, 250);
    map.scatter(['scorch', 'rubble', 'dirtPatch', 'crack', 'tufts', 'rubble'], 30);
    map.spawnArea(0, 860, 1000);
    // Covers x -600 to 600 behind the start, so zombies come from the south as well as from beyond
    // the cover. The exit at x -720 is 120 px outside the area.
    map.spawnArea(0, -900, 1200);
  },
);

/** The door says "no entry without clearance". It stands open. */
export const campus = buildOutdoorMap(
  { id: 14, name: '生物研究所', size: [1760, 1860], ground: 'grass', around: ['woods', 'woods', 'fence', 'woods'] },
  (map) => {
    // The street ends at y = 100, which is 60 px inside the concrete yard, so no grass shows
    // between the two.
    map.streets({ along: 'y', at: -100, width: 200, to: 100, pavement: 50, plain: true });
    map.fillWithKerb('concrete', [-640, 640, 40, 330]);
    // Only the lab is listed, so this slot is the same on each visit. The other three slots vary.
    map.buildingSlot(-320, 350, 'lab');
    map.buildingSlot(300, 350, 'office', 'lab', 'hospital');
    map.buildingSlot(-560, -460, 'warehouse', 'lab');
    map.buildingSlot(460, -420, 'office', 'police', 'bank');
    // The start and the exit both lie on the middle line of the street, x = -100, with 190 px
    // between them.
    map.start(-100, -660);
    map.exit(-100, -850);
    map.decal('helipad', 440, 170);
    map.put('helicopter', 470, 130);
    map.row('sandbags', [-420, 70], [-330, 160], 1);
    // The barriers reach from x -230 to 40 across the street and narrow the way from the start to
    // the yard.
    map.row('barrier', [-230, -240], [40, -220], 2);
    map.put('truck', -500, 170);
    map.put('ambulance', 120, 150);
    map.row('pine', [-780, 120], [-740, 700], 3);
    map.row('pine', [760, -60], [780, 640], 3);
    map.row('tree', [160, -560], [220, -760], 2);
    map.row('hedgeBit', [-330, -140], [-500, -140], 2);
    map.row('hedgeBit', [120, -60], [300, -60], 2);
    map.row('lamp', [-250, -420], [60, -420], 2);
    map.put('waterTank', -700, -100);
    map.put('machine', 150, -440);
    map.put('machine', -760, -260);
    map.row('drum', [-330, -620], [-270, -640], 2);
    map.put('server', 60, 60);
    map.put('labBench', -600, 90);
    map.put('boulder', 620, -620);
    map.put('oldTree', 0, 780);
    map.put('deadTree', 480, 760);
    map.put('stopSign', 50, -560);
    // The two fences stand 230 px to either side of the street's middle line (-100 + 230 = 130,
    // -100 - 230 = -330) and leave the exit open.
    map.put('fence', 130, -840);
    map.put('fence', -330, -840);
    map.put('bush', 640, -140);
    map.loot('medicine', -620, 660);
    map.loot('files', 620, 740);
    map.loot('armyChest', 720, -780);
    map.loot('woodBox', -780, -700);
    map.loot('carBoot', -60, -80);
    map.scatter(['tufts', 'papers', 'grassPatch', 'leaves', 'blossoms'], 30);
    map.spawnArea(0, 860, 900);
    // The last argument turns the area upright: it covers y -510 to -10 along the eastern edge,
    // and mapFaults probes it every 25 px. The pines start at x = 760, only 60 px to the west.
    map.spawnArea(820, -260, 500, true);
  },
);

/** The fields are sown. Nobody remembers by whom. */
export const village = buildOutdoorMap(
  { id: 15, name: '向阳村', size: [1800, 1840], ground: 'meadow', around: ['woods', 'woods', 'woods', 'woods'] },
  (map) => {
    // A track instead of a street.
    for (let i = -5; i <= 5; i++) map.decal('dirtPatch', i * 210, -110 + Math.round(Math.sin(i) * 34));
    // A branch to the north, from y 60 to 820. It swings by up to 40 px around x = 90: for i = 1
    // the patch lies at (126, 250), for i = 2 at (60, 440).
    for (let i = 0; i < 5; i++) map.decal('dirtPatch', 90 + Math.round(Math.sin(i * 2) * 40), 60 + i * 190);
    // A branch to the south that ends at (-240, -790), past the start at (-260, -680) and on
    // towards the exit.
    for (let i = 0; i < 4; i++) map.decal('dirtPatch', -300 + i * 20, -280 - i * 170);
    map.buildingSlot(-520, 40, 'cottage', 'villa', 'noodles');
    map.buildingSlot(-200, 360, 'cottage', 'grocery');
    map.buildingSlot(470, 60, 'barn', 'garage', 'warehouse');
    map.buildingSlot(520, 500, 'cottage', 'villa', 'barn');
    map.buildingSlot(280, -520, 'villa', 'teahouse', 'cottage');
    map.start(-260, -680);
    map.exit(-300, -860);
    map.row('vegetables', [-740, 520], [-540, 520], 2);
    map.row('vegetables', [-740, 380], [-540, 380], 2);
    map.row('fence', [-760, -320], [-560, -320], 2);
    map.row('fence', [100, -250], [290, -250], 2);
    map.put('tractor', 720, -180);
    map.put('pickup', 200, 60);
    map.put('waterTank', 760, 180);
    map.put('oldTree', -120, 60);
    map.put('bench', -120, -40);
    map.put('clothesline', -300, 220);
    map.put('doghouse', -330, -20);
    map.put('logPile', 240, 330);
    map.put('logPile', -760, 60);
    map.row('tree', [-780, 700], [-300, 760], 3);
    map.row('tree', [60, 760], [240, 700], 2);
    map.row('pine', [760, -420], [740, -760], 2);
    map.row('blossomTree', [560, -240], [680, -560], 2);
    map.row('bush', [-60, -420], [60, -640], 2);
    map.put('signpost', -60, -230);
    map.put('boulder', 780, 420);
    map.put('stump', 60, -780);
    map.put('reeds', -800, -760);
    map.put('scooter', -390, 300);
    map.loot('woodBox', 760, 760);
    map.loot('toolChest', 720, 60);
    map.loot('carton', -820, 240);
    map.loot('cupboard', -420, 700);
    map.loot('bag', 440, -760);
    map.scatter(['blossoms', 'tufts', 'leaves', 'grassPatch', 'blossoms'], 40);
    // Four beds in a grid, 220 px apart in x and 150 px in y, to the south of the first fence.
    // They are decals, laid one by one because a row follows a single line.
    for (const [x, y] of [
      [-720, -420],
      [-500, -420],
      [-720, -570],
      [-500, -570],
    ])
      map.decal('soil', x, y);
    map.spawnArea(0, 850, 1100);
    // Upright along the eastern edge, from y -650 to 50. The row of pines at x 740 to 760 is about
    // 90 px to the west.
    map.spawnArea(850, -300, 700, true);
  },
);

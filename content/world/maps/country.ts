import { buildPlace } from '../build-place';

/** Old trees, a boating pond without boats, and the only birdsong left. */
export const park = buildPlace(
  { id: 11, name: '中央公园', size: [1800, 1880], ground: 'grass', around: ['woods', 'woods', 'town', 'woods'] },
  (t) => {
    t.streets({ along: 'x', at: -780, width: 200 });
    t.fill('paving', [-70, 70, -610, 860]);
    t.fill('paving', [-840, 840, -60, 60]);
    t.yard('cobble', [-270, 270, -230, 230]);
    t.slot(-560, 260, 'teahouse', 'library');
    t.slot(560, 260, 'library', 'teahouse', 'cottage');
    t.slot(-600, -560, 'cottage', 'noodles', 'grocery');
    t.start(0, -520);
    t.exit(680, -560);
    t.put('fountain', 0, -30);
    t.put('oldTree', -420, -330);
    t.put('oldTree', 440, -330);
    t.put('oldTree', 0, 520);
    t.row('bench', [-210, -170], [210, -170], 2);
    t.row('bench', [-210, 160], [210, 160], 2);
    t.row('lamp', [-110, -420], [-110, 400], 3);
    t.row('lamp', [110, -280], [110, 620], 3);
    t.row('blossomTree', [-760, 90], [-700, -180], 2);
    t.row('blossomTree', [720, 120], [760, -200], 2);
    t.row('pine', [-760, 640], [-360, 700], 3);
    t.row('pine', [340, 680], [760, 640], 3);
    t.row('hedgeBit', [-230, 330], [230, 330], 2);
    t.row('bush', [-300, -470], [300, -480], 2);
    t.put('statue', 300, 560);
    t.put('slide', 640, -360);
    t.put('tent', -260, 760);
    t.put('campfire', -180, 640);
    t.put('boulder', -640, -160);
    t.put('stump', 560, -80);
    t.put('parasol', 260, -380);
    t.put('bikes', -200, -630);
    t.put('minibus', 260, -770);
    t.put('barrier', -820, -780);
    t.put('reeds', 780, 420);
    t.loot('bag', -380, 800);
    t.loot('carton', 820, 760);
    t.loot('woodBox', -820, 440);
    t.loot('vending', 360, -560);
    t.loot('bag', 820, -80);
    t.scatter(['blossoms', 'leaves', 'tufts', 'grassPatch', 'leaves'], 36, [-850, 850, -600, 900]);
    t.spawnArea(0, 860, 1200);
    t.spawnArea(0, -900, 1400);
  },
);

/** The cordon. It was meant to keep them in; in the end it kept nobody anywhere. */
export const checkpoint = buildPlace(
  { id: 13, name: '封锁线', size: [1760, 1880], ground: 'dirt', around: ['fence', 'town', 'town', 'fence'] },
  (t) => {
    t.streets(
      { along: 'y', at: 0, width: 280, pavement: 0 },
      { along: 'x', at: -560, width: 220, pavement: 0, plain: true },
    );
    t.slot(-560, 220, 'police', 'lab', 'fireStation');
    t.slot(560, 200, 'fireStation', 'police', 'warehouse');
    t.slot(-600, -350, 'warehouse', 'garage', 'closedShop');
    t.slot(600, -340, 'garage', 'closedShop', 'grocery');
    t.start(0, -760);
    t.exit(-720, -820);
    // three lines of cover, each with a gap somewhere else
    t.row('sandbags', [-260, -270], [90, -270], 3);
    t.row('barrier', [-90, 40], [260, 40], 3);
    t.row('sandbags', [-260, 380], [90, 380], 3);
    t.put('watchtower', -250, -420);
    t.put('watchtower', -300, 560);
    t.put('watchtower', 300, -120);
    t.put('gantry', 180, 660);
    t.row('tent', [-740, 640], [-500, 640], 2);
    t.put('tent', 640, 660);
    t.put('tent', 420, 680);
    t.put('ambulance', -262, 110);
    t.put('truck', 70, 560);
    t.put('policeCar', 60, -420, true);
    t.put('policeCar', -100, 140);
    t.put('helicopter', 600, -780);
    t.put('bus', -560, -560);
    t.row('crateStack', [-790, 60], [-330, -340], 2);
    t.row('drum', [380, 60], [440, 60], 2);
    t.put('wardBed', -430, 520);
    t.put('drip', -350, 480);
    t.put('lamp', -190, -160);
    t.put('lamp', 190, 180);
    t.put('cone', 160, 300);
    t.put('cone', -160, -40);
    t.put('deadTree', 800, 60);
    t.put('roadworks', 820, -560);
    t.loot('armyChest', -620, 800);
    t.loot('armyChest', 780, 480);
    t.loot('medicine', -820, 440);
    t.loot('woodBox', 320, 800);
    t.loot('carBoot', 340, -560);
    t.loot('carton', -846, -360);
    t.decal('helipad', 600, -760);
    t.decal('sos', 0, 250);
    t.scatter(['scorch', 'rubble', 'dirtPatch', 'crack', 'tufts', 'rubble'], 30);
    t.spawnArea(0, 860, 1000);
    t.spawnArea(0, -900, 1200);
  },
);

/** The door says "no entry without clearance". It stands open. */
export const campus = buildPlace(
  { id: 14, name: '生物研究所', size: [1760, 1860], ground: 'grass', around: ['woods', 'woods', 'fence', 'woods'] },
  (t) => {
    t.streets({ along: 'y', at: -100, width: 200, to: 100, pavement: 50, plain: true });
    t.yard('concrete', [-640, 640, 40, 330]);
    t.slot(-320, 350, 'lab');
    t.slot(300, 350, 'office', 'lab', 'hospital');
    t.slot(-560, -460, 'warehouse', 'lab');
    t.slot(460, -420, 'office', 'police', 'bank');
    t.start(-100, -660);
    t.exit(-100, -850);
    t.decal('helipad', 440, 170);
    t.put('helicopter', 470, 130);
    t.row('sandbags', [-420, 70], [-330, 160], 1);
    t.row('barrier', [-230, -240], [40, -220], 2);
    t.put('truck', -500, 170);
    t.put('ambulance', 120, 150);
    t.row('pine', [-780, 120], [-740, 700], 3);
    t.row('pine', [760, -60], [780, 640], 3);
    t.row('tree', [160, -560], [220, -760], 2);
    t.row('hedgeBit', [-330, -140], [-500, -140], 2);
    t.row('hedgeBit', [120, -60], [300, -60], 2);
    t.row('lamp', [-250, -420], [60, -420], 2);
    t.put('waterTank', -700, -100);
    t.put('machine', 150, -440);
    t.put('machine', -760, -260);
    t.row('drum', [-330, -620], [-270, -640], 2);
    t.put('server', 60, 60);
    t.put('labBench', -600, 90);
    t.put('boulder', 620, -620);
    t.put('oldTree', 0, 780);
    t.put('deadTree', 480, 760);
    t.put('stopSign', 50, -560);
    t.put('fence', 130, -840);
    t.put('fence', -330, -840);
    t.put('bush', 640, -140);
    t.loot('medicine', -620, 660);
    t.loot('files', 620, 740);
    t.loot('armyChest', 720, -780);
    t.loot('woodBox', -780, -700);
    t.loot('carBoot', -60, -80);
    t.scatter(['tufts', 'papers', 'grassPatch', 'leaves', 'blossoms'], 30);
    t.spawnArea(0, 860, 900);
    t.spawnArea(820, -260, 500, true);
  },
);

/** The fields are sown. Nobody remembers by whom. */
export const village = buildPlace(
  { id: 15, name: '向阳村', size: [1800, 1840], ground: 'meadow', around: ['woods', 'woods', 'woods', 'woods'] },
  (t) => {
    // a track instead of a street
    for (let i = -5; i <= 5; i++) t.decal('dirtPatch', i * 210, -110 + Math.round(Math.sin(i) * 34));
    for (let i = 0; i < 5; i++) t.decal('dirtPatch', 90 + Math.round(Math.sin(i * 2) * 40), 60 + i * 190);
    for (let i = 0; i < 4; i++) t.decal('dirtPatch', -300 + i * 20, -280 - i * 170);
    t.slot(-520, 40, 'cottage', 'villa', 'noodles');
    t.slot(-200, 360, 'cottage', 'grocery');
    t.slot(470, 60, 'barn', 'garage', 'warehouse');
    t.slot(520, 500, 'cottage', 'villa', 'barn');
    t.slot(280, -520, 'villa', 'teahouse', 'cottage');
    t.start(-260, -680);
    t.exit(-300, -860);
    t.row('vegetables', [-740, 520], [-540, 520], 2);
    t.row('vegetables', [-740, 380], [-540, 380], 2);
    t.row('fence', [-760, -320], [-560, -320], 2);
    t.row('fence', [100, -250], [290, -250], 2);
    t.put('digger', 720, -180);
    t.put('pickup', 200, 60);
    t.put('waterTank', 760, 180);
    t.put('oldTree', -120, 60);
    t.put('bench', -120, -40);
    t.put('clothesline', -300, 220);
    t.put('doghouse', -330, -20);
    t.put('logPile', 240, 330);
    t.put('logPile', -760, 60);
    t.row('tree', [-780, 700], [-300, 760], 3);
    t.row('tree', [60, 760], [240, 700], 2);
    t.row('pine', [760, -420], [740, -760], 2);
    t.row('blossomTree', [560, -240], [680, -560], 2);
    t.row('bush', [-60, -420], [60, -640], 2);
    t.put('signpost', -60, -230);
    t.put('boulder', 780, 420);
    t.put('stump', 60, -780);
    t.put('reeds', -800, -760);
    t.put('scooter', -390, 300);
    t.loot('woodBox', 760, 760);
    t.loot('toolChest', 720, 60);
    t.loot('carton', -820, 240);
    t.loot('cupboard', -420, 700);
    t.loot('bag', 440, -760);
    t.scatter(['blossoms', 'tufts', 'leaves', 'grassPatch', 'blossoms'], 40);
    for (const [x, y] of [
      [-720, -420],
      [-500, -420],
      [-720, -570],
      [-500, -570],
    ])
      t.decal('soil', x, y);
    t.spawnArea(0, 850, 1100);
    t.spawnArea(850, -300, 700, true);
  },
);

import { buildPlace } from '../build-place';

/** Old trees, a boating pond without boats, and the only birdsong left. */
export const park = buildPlace(
  { id: 11, name: '中央公园', size: [1800, 1880], ground: 'grass', around: ['woods', 'woods', 'town', 'woods'] },
  (place) => {
    place.streets({ along: 'x', at: -780, width: 200 });
    place.fill('paving', [-70, 70, -610, 860]);
    place.fill('paving', [-840, 840, -60, 60]);
    place.yard('cobble', [-270, 270, -230, 230]);
    place.building(-560, 260, 'teahouse', 'library');
    place.building(560, 260, 'library', 'teahouse', 'cottage');
    place.building(-600, -560, 'cottage', 'noodles', 'grocery');
    place.start(0, -520);
    place.exit(680, -560);
    place.put('fountain', 0, -30);
    place.put('oldTree', -420, -330);
    place.put('oldTree', 440, -330);
    place.put('oldTree', 0, 520);
    place.row('bench', [-210, -170], [210, -170], 2);
    place.row('bench', [-210, 160], [210, 160], 2);
    place.row('lamp', [-110, -420], [-110, 400], 3);
    place.row('lamp', [110, -280], [110, 620], 3);
    place.row('blossomTree', [-760, 90], [-700, -180], 2);
    place.row('blossomTree', [720, 120], [760, -200], 2);
    place.row('pine', [-760, 640], [-360, 700], 3);
    place.row('pine', [340, 680], [760, 640], 3);
    place.row('hedgeBit', [-230, 330], [230, 330], 2);
    place.row('bush', [-300, -470], [300, -480], 2);
    place.put('statue', 300, 560);
    place.put('slide', 640, -360);
    place.put('tent', -260, 760);
    place.put('campfire', -180, 640);
    place.put('boulder', -640, -160);
    place.put('stump', 560, -80);
    place.put('parasol', 260, -380);
    place.put('bikes', -200, -630);
    place.put('minibus', 260, -770);
    place.put('barrier', -820, -780);
    place.put('reeds', 780, 420);
    place.loot('bag', -380, 800);
    place.loot('carton', 820, 760);
    place.loot('woodBox', -820, 440);
    place.loot('vending', 360, -560);
    place.loot('bag', 820, -80);
    place.scatter(['blossoms', 'leaves', 'tufts', 'grassPatch', 'leaves'], 36, [-850, 850, -600, 900]);
    place.spawnArea(0, 860, 1200);
    place.spawnArea(0, -900, 1400);
  },
);

/** The cordon. It was meant to keep them in; in the end it kept nobody anywhere. */
export const checkpoint = buildPlace(
  { id: 13, name: '封锁线', size: [1760, 1880], ground: 'dirt', around: ['fence', 'town', 'town', 'fence'] },
  (place) => {
    place.streets(
      { along: 'y', at: 0, width: 280, pavement: 0 },
      { along: 'x', at: -560, width: 220, pavement: 0, plain: true },
    );
    place.building(-560, 220, 'police', 'lab', 'fireStation');
    place.building(560, 200, 'fireStation', 'police', 'warehouse');
    place.building(-600, -350, 'warehouse', 'garage', 'closedShop');
    place.building(600, -340, 'garage', 'closedShop', 'grocery');
    place.start(0, -760);
    place.exit(-720, -820);
    // three lines of cover, each with a gap somewhere else
    place.row('sandbags', [-260, -270], [90, -270], 3);
    place.row('barrier', [-90, 40], [260, 40], 3);
    place.row('sandbags', [-260, 380], [90, 380], 3);
    place.put('watchtower', -250, -420);
    place.put('watchtower', -300, 560);
    place.put('watchtower', 300, -120);
    place.put('gantry', 180, 660);
    place.row('tent', [-740, 640], [-500, 640], 2);
    place.put('tent', 640, 660);
    place.put('tent', 420, 680);
    place.put('ambulance', -262, 110);
    place.put('truck', 70, 560);
    place.put('policeCar', 60, -420, true);
    place.put('policeCar', -100, 140);
    place.put('helicopter', 600, -780);
    place.put('bus', -560, -560);
    place.row('crateStack', [-790, 60], [-330, -340], 2);
    place.row('drum', [380, 60], [440, 60], 2);
    place.put('wardBed', -430, 520);
    place.put('drip', -350, 480);
    place.put('lamp', -190, -160);
    place.put('lamp', 190, 180);
    place.put('cone', 160, 300);
    place.put('cone', -160, -40);
    place.put('deadTree', 800, 60);
    place.put('roadworks', 820, -560);
    place.loot('armyChest', -620, 800);
    place.loot('armyChest', 780, 480);
    place.loot('medicine', -820, 440);
    place.loot('woodBox', 320, 800);
    place.loot('carBoot', 340, -560);
    place.loot('carton', -846, -360);
    place.decal('helipad', 600, -760);
    place.decal('sos', 0, 250);
    place.scatter(['scorch', 'rubble', 'dirtPatch', 'crack', 'tufts', 'rubble'], 30);
    place.spawnArea(0, 860, 1000);
    place.spawnArea(0, -900, 1200);
  },
);

/** The door says "no entry without clearance". It stands open. */
export const campus = buildPlace(
  { id: 14, name: '生物研究所', size: [1760, 1860], ground: 'grass', around: ['woods', 'woods', 'fence', 'woods'] },
  (place) => {
    place.streets({ along: 'y', at: -100, width: 200, to: 100, pavement: 50, plain: true });
    place.yard('concrete', [-640, 640, 40, 330]);
    place.building(-320, 350, 'lab');
    place.building(300, 350, 'office', 'lab', 'hospital');
    place.building(-560, -460, 'warehouse', 'lab');
    place.building(460, -420, 'office', 'police', 'bank');
    place.start(-100, -660);
    place.exit(-100, -850);
    place.decal('helipad', 440, 170);
    place.put('helicopter', 470, 130);
    place.row('sandbags', [-420, 70], [-330, 160], 1);
    place.row('barrier', [-230, -240], [40, -220], 2);
    place.put('truck', -500, 170);
    place.put('ambulance', 120, 150);
    place.row('pine', [-780, 120], [-740, 700], 3);
    place.row('pine', [760, -60], [780, 640], 3);
    place.row('tree', [160, -560], [220, -760], 2);
    place.row('hedgeBit', [-330, -140], [-500, -140], 2);
    place.row('hedgeBit', [120, -60], [300, -60], 2);
    place.row('lamp', [-250, -420], [60, -420], 2);
    place.put('waterTank', -700, -100);
    place.put('machine', 150, -440);
    place.put('machine', -760, -260);
    place.row('drum', [-330, -620], [-270, -640], 2);
    place.put('server', 60, 60);
    place.put('labBench', -600, 90);
    place.put('boulder', 620, -620);
    place.put('oldTree', 0, 780);
    place.put('deadTree', 480, 760);
    place.put('stopSign', 50, -560);
    place.put('fence', 130, -840);
    place.put('fence', -330, -840);
    place.put('bush', 640, -140);
    place.loot('medicine', -620, 660);
    place.loot('files', 620, 740);
    place.loot('armyChest', 720, -780);
    place.loot('woodBox', -780, -700);
    place.loot('carBoot', -60, -80);
    place.scatter(['tufts', 'papers', 'grassPatch', 'leaves', 'blossoms'], 30);
    place.spawnArea(0, 860, 900);
    place.spawnArea(820, -260, 500, true);
  },
);

/** The fields are sown. Nobody remembers by whom. */
export const village = buildPlace(
  { id: 15, name: '向阳村', size: [1800, 1840], ground: 'meadow', around: ['woods', 'woods', 'woods', 'woods'] },
  (place) => {
    // a track instead of a street
    for (let i = -5; i <= 5; i++) place.decal('dirtPatch', i * 210, -110 + Math.round(Math.sin(i) * 34));
    for (let i = 0; i < 5; i++) place.decal('dirtPatch', 90 + Math.round(Math.sin(i * 2) * 40), 60 + i * 190);
    for (let i = 0; i < 4; i++) place.decal('dirtPatch', -300 + i * 20, -280 - i * 170);
    place.building(-520, 40, 'cottage', 'villa', 'noodles');
    place.building(-200, 360, 'cottage', 'grocery');
    place.building(470, 60, 'barn', 'garage', 'warehouse');
    place.building(520, 500, 'cottage', 'villa', 'barn');
    place.building(280, -520, 'villa', 'teahouse', 'cottage');
    place.start(-260, -680);
    place.exit(-300, -860);
    place.row('vegetables', [-740, 520], [-540, 520], 2);
    place.row('vegetables', [-740, 380], [-540, 380], 2);
    place.row('fence', [-760, -320], [-560, -320], 2);
    place.row('fence', [100, -250], [290, -250], 2);
    place.put('digger', 720, -180);
    place.put('pickup', 200, 60);
    place.put('waterTank', 760, 180);
    place.put('oldTree', -120, 60);
    place.put('bench', -120, -40);
    place.put('clothesline', -300, 220);
    place.put('doghouse', -330, -20);
    place.put('logPile', 240, 330);
    place.put('logPile', -760, 60);
    place.row('tree', [-780, 700], [-300, 760], 3);
    place.row('tree', [60, 760], [240, 700], 2);
    place.row('pine', [760, -420], [740, -760], 2);
    place.row('blossomTree', [560, -240], [680, -560], 2);
    place.row('bush', [-60, -420], [60, -640], 2);
    place.put('signpost', -60, -230);
    place.put('boulder', 780, 420);
    place.put('stump', 60, -780);
    place.put('reeds', -800, -760);
    place.put('scooter', -390, 300);
    place.loot('woodBox', 760, 760);
    place.loot('toolChest', 720, 60);
    place.loot('carton', -820, 240);
    place.loot('cupboard', -420, 700);
    place.loot('bag', 440, -760);
    place.scatter(['blossoms', 'tufts', 'leaves', 'grassPatch', 'blossoms'], 40);
    for (const [x, y] of [
      [-720, -420],
      [-500, -420],
      [-720, -570],
      [-500, -570],
    ])
      place.decal('soil', x, y);
    place.spawnArea(0, 850, 1100);
    place.spawnArea(850, -300, 700, true);
  },
);

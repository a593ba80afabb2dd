/** Arenas of the side modes: open ground, few things to stumble over, zombies from every side. */
import { buildPlace, type PlacePlan, type PlaceBuilder } from '../build-place';

type Arena = (t: PlaceBuilder) => void;
const arena = (
  id: number,
  name: string,
  ground: PlacePlan['ground'],
  around: PlacePlan['around'],
  build: Arena,
  size: [number, number] = [1300, 1500],
) =>
  buildPlace({ id, name, size, ground, around, monsters: 0 }, (t) => {
    const [x, y] = [size[0] / 2 - 50, size[1] / 2 - 60];
    build(t);
    // north, south, east, west
    t.spawnArea(0, y, size[0] - 260);
    t.spawnArea(0, -y, size[0] - 260);
    t.spawnArea(x, 0, size[1] - 420, true);
    t.spawnArea(-x, 0, size[1] - 420, true);
  });

/** Rows of parking bays under tired lamps. */
export const carPark = arena(10001, '停车场大作战', 'asphalt', ['town', 'wall', 'town', 'wall'], (t) => {
  for (const y of [430, -430]) {
    t.fill('parkingBays', [-500, 500, y - 75, y + 75]);
    t.row('lamp', [-420, y - 100], [420, y - 100], 2);
  }
  t.put('car', -400, 400);
  t.put('pickup', -100, 390);
  t.put('taxi', 300, 400, true);
  t.put('wreck', -300, -480, true);
  t.put('car', 100, -470, true);
  t.put('minibus', 400, -480);
  t.row('barrier', [-330, 60], [330, 60], 2);
  t.put('trolley', 150, 250);
  t.put('cone', -160, -220);
  t.put('cone', 220, -200);
  t.decal('arrow', 0, 150);
  t.decal('arrow', 0, -150, { flip: true });
  t.scatter(['stain', 'skid', 'litter', 'crack'], 18);
});

/** A pitch, a running track, and nobody on the stands. */
export const stadium = arena(20001, '超级挑战', 'meadow', ['wall', 'wall', 'wall', 'wall'], (t) => {
  t.decal('court', 0, 0, { scale: 1.5 });
  t.fill('finishLine', [-420, 420, 330, 390]);
  t.row('bench', [-420, 620], [420, 620], 4);
  t.row('lamp', [-520, 420], [520, 420], 2);
  t.row('lamp', [-520, -420], [520, -420], 2);
  t.put('hoop', -450, -40);
  t.put('hoop', 420, -40, true);
  t.row('barrier', [-280, -420], [280, -420], 2);
  t.scatter(['tufts', 'litter', 'crack', 'papers'], 16);
});

/** Where the army made its stand, and lost it. */
export const barracks = arena(40001, '废弃军营', 'dirt', ['fence', 'fence', 'fence', 'fence'], (t) => {
  t.row('tent', [-440, 460], [440, 460], 4);
  t.put('watchtower', -470, -430);
  t.put('watchtower', 470, -430);
  t.row('sandbags', [-300, 190], [300, 190], 2);
  t.row('sandbags', [-300, -210], [300, -210], 2);
  t.row('crateStack', [-480, 60], [480, 60], 2);
  t.put('flag', 0, 380);
  t.put('truck', 60, -560);
  t.row('drum', [-180, -520], [-120, -530], 2);
  t.decal('helipad', 0, 0);
  t.scatter(['scorch', 'rubble', 'dirtPatch', 'tufts', 'crack'], 18);
});

/** Under the city, where the pipes come together. */
export const waterworks = arena(70001, '隐藏挑战', 'concrete', ['wall', 'water', 'water', 'water'], (t) => {
  t.row('pipes', [-420, 480], [420, 480], 2);
  t.row('waterTank', [-480, -100], [480, -100], 2);
  t.row('machine', [-160, 500], [160, 500], 2);
  t.row('barrier', [-260, 130], [260, 130], 2);
  t.row('drum', [-420, -500], [-300, -500], 3);
  t.put('crate', 360, -480);
  t.put('pallets', 240, -520);
  t.row('lamp', [-300, -300], [300, -300], 2);
  t.scatter(['puddle', 'stain', 'crack', 'puddle', 'drain', 'rubble'], 26);
});

/** The last chapter of somebody's experiment. */
export const quarry = arena(70002, '终极挑战', 'gravel', ['woods', 'woods', 'woods', 'woods'], (t) => {
  t.row('boulder', [-460, 420], [460, 380], 3);
  t.row('boulder', [-420, -380], [440, -460], 3);
  t.put('digger', -280, 80);
  t.put('crateStack', 300, 60);
  t.row('deadTree', [-480, -100], [470, -120], 2);
  t.row('logPile', [-120, 520], [160, 540], 2);
  t.put('truck', 60, -560);
  t.decal('scorch', 40, -60, { scale: 1.6 });
  t.scatter(['rubble', 'dirtPatch', 'tufts', 'scorch', 'rubble'], 24);
});

/** Endless defence: four squares to hold, from a quiet park to the heart of the city. */
export const holdPark = arena(30001, '无尽防守·草坪', 'grass', ['woods', 'woods', 'woods', 'woods'], (t) => {
  t.yard('cobble', [-260, 260, -230, 230]);
  t.row('oldTree', [-380, 340], [380, 340], 2);
  t.row('bench', [-170, 170], [170, 170], 2);
  t.row('lamp', [-290, -260], [290, -260], 2);
  t.row('blossomTree', [-440, -380], [440, -380], 2);
  t.row('bush', [-440, 0], [440, 20], 2);
  t.put('campfire', 0, -320);
  t.scatter(['blossoms', 'tufts', 'leaves'], 22);
});
export const holdYard = arena(30002, '无尽防守·货场', 'concrete', ['fence', 'fence', 'fence', 'fence'], (t) => {
  t.row('containerRed', [-330, 380], [330, 380], 2);
  t.row('containerBlue', [-330, -500], [330, -500], 2);
  t.row('sandbags', [-240, 130], [240, 130], 2);
  t.row('barrier', [-240, -180], [240, -180], 2);
  t.row('crateStack', [-470, 0], [470, 0], 2);
  t.row('lamp', [-130, 420], [130, 420], 2);
  t.scatter(['stain', 'crack', 'puddle', 'skid'], 22);
});
export const holdSquare = arena(30003, '无尽防守·广场', 'marble', ['town', 'town', 'town', 'town'], (t) => {
  t.put('fountain', 0, 260);
  t.row('statue', [-380, 360], [380, 360], 2);
  t.row('sandbags', [-260, 60], [260, 60], 2);
  t.row('hedgeBit', [-420, -320], [420, -320], 2);
  t.row('lamp', [-200, -420], [200, -420], 2);
  t.row('wreck', [-380, -80], [390, -100], 2);
  t.put('bus', 0, -540);
  t.scatter(['papers', 'crack', 'litter', 'scorch'], 22);
});
export const holdCrossing = arena(30004, '无尽防守·十字路口', 'paving', ['town', 'town', 'town', 'town'], (t) => {
  t.streets({ along: 'x', at: 0, width: 240 }, { along: 'y', at: 0, width: 240 });
  t.row('policeCar', [-330, 220], [330, 220], 2);
  t.row('sandbags', [-300, -240], [300, -240], 2);
  t.row('trafficLight', [-210, 200], [210, -220], 2);
  t.put('fireEngine', 360, 420);
  t.put('ambulance', -380, 430);
  t.put('bus', 380, -450);
  t.put('taxi', -380, -440);
  t.scatter(['scorch', 'papers', 'crack', 'litter'], 20);
});

/** One boss, one ring. */
export const bossRing = arena(60001, 'Boss试炼', 'cobble', ['wall', 'wall', 'wall', 'wall'], (t) => {
  t.decal('scorch', 0, 120, { scale: 2.4 });
  t.row('lanternPost', [-480, 480], [480, 480], 4);
  t.row('lanternPost', [-480, -520], [480, -520], 4);
  t.row('wallBit', [-430, 160], [430, 160], 2);
  t.row('wallBit', [-430, -240], [430, -240], 2);
  t.row('deadTree', [-400, 340], [400, 340], 2);
  t.start(0, -300);
  t.scatter(['rubble', 'crack', 'rubble', 'scorch'], 20);
});

/** Ranked runs: the same siege on three grounds. */
export const rankRoof = arena(50001, '巅峰·天台', 'concrete', ['town', 'town', 'town', 'town'], (t) => {
  t.decal('helipad', 0, 60, { scale: 1.4 });
  t.row('waterTank', [-440, 400], [440, 400], 2);
  t.row('machine', [-420, -460], [420, -460], 2);
  t.row('clothesline', [-260, 460], [240, 460], 2);
  t.row('barrier', [-330, -140], [330, -140], 2);
  t.put('parasol', 440, -60);
  t.put('plantPot', -460, -20);
  t.scatter(['crack', 'stain', 'puddle', 'tufts'], 20);
});
export const rankDock = arena(50002, '巅峰·旧码头', 'planks', ['water', 'water', 'water', 'water'], (t) => {
  t.row('boat', [-380, 400], [380, 420], 2);
  t.row('crateStack', [-440, -100], [440, -100], 2);
  t.row('drum', [-200, -460], [-80, -460], 3);
  t.row('lamp', [-260, 160], [260, 160], 2);
  t.put('containerBlue', 260, -500);
  t.row('pallets', [-360, -420], [-380, 100], 2);
  t.scatter(['stain', 'crack', 'puddle'], 16);
});
export const rankRuins = arena(50003, '巅峰·废墟', 'dirt', ['town', 'woods', 'town', 'woods'], (t) => {
  t.row('wallBit', [-360, 380], [360, 400], 2);
  t.row('wallBit', [-340, -360], [380, -340], 2);
  t.row('deadTree', [-470, 60], [470, 20], 2);
  t.put('wreck', -200, 160);
  t.put('wreck', 260, 130, true);
  t.put('statue', 0, 460);
  t.row('boulder', [-120, -480], [160, -500], 2);
  t.scatter(['rubble', 'scorch', 'rubble', 'tufts', 'dirtPatch'], 26);
});

/**
 * The broken bridge. Everybody stands still and shoots to the right, so zombies come from there, along the one lane
 * that is left, to the towers in the middle. All of it fits on one screen around `start`.
 */
export const brokenBridge = buildPlace(
  {
    id: 80001,
    name: '断桥',
    size: [700, 1100],
    ground: 'asphalt',
    around: ['water', 'water', 'water', 'water'],
    monsters: 0,
  },
  (t) => {
    // the deck goes on to the right; on the left it fell into the river
    t.fill('asphalt', [348, 840, -550, 550]);
    t.fill('bridgeRail', [340, 840, 544, 604]);
    for (const y of [430, 180, -70, -330, -500]) t.decal('rubble', -318, y);
    t.fill('dashH', [-350, 840, 80, 90]);
    t.fill('dashH', [-350, 840, -120, -110]);
    t.slot(-20, 100, 'bridgeTower');
    t.slot(-20, -420, 'bridgeTower');
    // Between the towers, so that everybody reaches both: the first place is the middle.
    t.setLineUp([-160, -150], [-170, 10], [-170, -310], [-255, -70], [-255, -230], [-255, 90]);
    t.put('wreck', 240, 360);
    t.put('drum', -310, 350);
    t.put('crate', -300, -510);
    t.put('lamp', -190, 410);
    t.start(0, 0);
    t.spawnArea(325, -40, 640, true);
    t.scatter(['crack', 'scorch', 'rubble', 'skid'], 12);
  },
);

/** The arena of both ladders: six against six on a stage of planks, between lanterns and stalls. */
export const duel = buildPlace(
  {
    id: 90001,
    name: '竞技场',
    size: [700, 1100],
    ground: 'cobble',
    around: ['town', 'town', 'town', 'town'],
    monsters: 0,
  },
  (t) => {
    t.yard('planks', [-332, 332, -330, 330]);
    t.fill('dashV', [-5, 5, -318, 322]);
    const rows = [260, 40, -180];
    t.setLineUp(
      ...rows.map((y): [number, number] => [-150, y]),
      ...rows.map((y): [number, number] => [-270, y - 80]),
      ...rows.map((y): [number, number] => [150, y]),
      ...rows.map((y): [number, number] => [270, y - 80]),
    );
    t.row('lanternPost', [-300, 400], [300, 400], 4);
    t.row('bench', [-200, 470], [200, 470], 3);
    t.row('lanternPost', [-110, -425], [90, -425], 2);
    t.put('stallFruit', -230, -545);
    t.put('parasol', -20, -540);
    t.row('stool', [60, -500], [120, -520], 2);
    t.put('stallGreens', 240, -545);
    t.row('bunting', [-240, 360], [240, 360], 3);
    t.start(0, 0);
    t.scatter(['leaves', 'tufts', 'litter'], 8, [-340, 340, -540, -350]);
  },
);

/** Maps of the side modes: open ground, few things to stumble over, zombies from every side. */
import { buildPlace, type PlacePlan, type PlaceBuilder } from '../build-place';

const modeMap = (
  id: number,
  name: string,
  ground: PlacePlan['ground'],
  around: PlacePlan['around'],
  build: (place: PlaceBuilder) => void,
  size: [number, number] = [1300, 1500],
) =>
  buildPlace({ id, name, size, ground, around, spawnPoints: 0 }, (place) => {
    const [x, y] = [size[0] / 2 - 50, size[1] / 2 - 60];
    build(place);
    // north, south, east, west
    place.spawnArea(0, y, size[0] - 260);
    place.spawnArea(0, -y, size[0] - 260);
    place.spawnArea(x, 0, size[1] - 420, true);
    place.spawnArea(-x, 0, size[1] - 420, true);
  });

/** Rows of parking bays under tired lamps. */
export const carPark = modeMap(10001, '停车场大作战', 'asphalt', ['town', 'wall', 'town', 'wall'], (place) => {
  for (const y of [430, -430]) {
    place.fill('parkingBays', [-500, 500, y - 75, y + 75]);
    place.row('lamp', [-420, y - 100], [420, y - 100], 2);
  }
  place.put('car', -400, 400);
  place.put('pickup', -100, 390);
  place.put('taxi', 300, 400, true);
  place.put('wreck', -300, -480, true);
  place.put('car', 100, -470, true);
  place.put('minibus', 400, -480);
  place.row('barrier', [-330, 60], [330, 60], 2);
  place.put('trolley', 150, 250);
  place.put('cone', -160, -220);
  place.put('cone', 220, -200);
  place.decal('arrow', 0, 150);
  place.decal('arrow', 0, -150, { flip: true });
  place.scatter(['stain', 'skid', 'litter', 'crack'], 18);
});

/** A pitch, a running track, and nobody on the stands. */
export const stadium = modeMap(20001, '超级挑战', 'meadow', ['wall', 'wall', 'wall', 'wall'], (place) => {
  place.decal('court', 0, 0, { scale: 1.5 });
  place.fill('finishLine', [-420, 420, 330, 390]);
  place.row('bench', [-420, 620], [420, 620], 4);
  place.row('lamp', [-520, 420], [520, 420], 2);
  place.row('lamp', [-520, -420], [520, -420], 2);
  place.put('hoop', -450, -40);
  place.put('hoop', 420, -40, true);
  place.row('barrier', [-280, -420], [280, -420], 2);
  place.scatter(['tufts', 'litter', 'crack', 'papers'], 16);
});

/** Where the army made its stand, and lost it. */
export const barracks = modeMap(40001, '废弃军营', 'dirt', ['fence', 'fence', 'fence', 'fence'], (place) => {
  place.row('tent', [-440, 460], [440, 460], 4);
  place.put('watchtower', -470, -430);
  place.put('watchtower', 470, -430);
  place.row('sandbags', [-300, 190], [300, 190], 2);
  place.row('sandbags', [-300, -210], [300, -210], 2);
  place.row('crateStack', [-480, 60], [480, 60], 2);
  place.put('flag', 0, 380);
  place.put('truck', 60, -560);
  place.row('drum', [-180, -520], [-120, -530], 2);
  place.decal('helipad', 0, 0);
  place.scatter(['scorch', 'rubble', 'dirtPatch', 'tufts', 'crack'], 18);
});

/** Under the city, where the pipes come together. */
export const waterworks = modeMap(70001, '隐藏挑战', 'concrete', ['wall', 'water', 'water', 'water'], (place) => {
  place.row('pipes', [-420, 480], [420, 480], 2);
  place.row('waterTank', [-480, -100], [480, -100], 2);
  place.row('machine', [-160, 500], [160, 500], 2);
  place.row('barrier', [-260, 130], [260, 130], 2);
  place.row('drum', [-420, -500], [-300, -500], 3);
  place.put('crate', 360, -480);
  place.put('pallets', 240, -520);
  place.row('lamp', [-300, -300], [300, -300], 2);
  place.scatter(['puddle', 'stain', 'crack', 'puddle', 'drain', 'rubble'], 26);
});

/** The last chapter of somebody's experiment. */
export const quarry = modeMap(70002, '终极挑战', 'gravel', ['woods', 'woods', 'woods', 'woods'], (place) => {
  place.row('boulder', [-460, 420], [460, 380], 3);
  place.row('boulder', [-420, -380], [440, -460], 3);
  place.put('digger', -280, 80);
  place.put('crateStack', 300, 60);
  place.row('deadTree', [-480, -100], [470, -120], 2);
  place.row('logPile', [-120, 520], [160, 540], 2);
  place.put('truck', 60, -560);
  place.decal('scorch', 40, -60, { scale: 1.6 });
  place.scatter(['rubble', 'dirtPatch', 'tufts', 'scorch', 'rubble'], 24);
});

/** Endless defence: four squares to hold, from a quiet park to the heart of the city. */
export const holdPark = modeMap(30001, '无尽防守·草坪', 'grass', ['woods', 'woods', 'woods', 'woods'], (place) => {
  place.yard('cobble', [-260, 260, -230, 230]);
  place.row('oldTree', [-380, 340], [380, 340], 2);
  place.row('bench', [-170, 170], [170, 170], 2);
  place.row('lamp', [-290, -260], [290, -260], 2);
  place.row('blossomTree', [-440, -380], [440, -380], 2);
  place.row('bush', [-440, 0], [440, 20], 2);
  place.put('campfire', 0, -320);
  place.scatter(['blossoms', 'tufts', 'leaves'], 22);
});
export const holdYard = modeMap(30002, '无尽防守·货场', 'concrete', ['fence', 'fence', 'fence', 'fence'], (place) => {
  place.row('containerRed', [-330, 380], [330, 380], 2);
  place.row('containerBlue', [-330, -500], [330, -500], 2);
  place.row('sandbags', [-240, 130], [240, 130], 2);
  place.row('barrier', [-240, -180], [240, -180], 2);
  place.row('crateStack', [-470, 0], [470, 0], 2);
  place.row('lamp', [-130, 420], [130, 420], 2);
  place.scatter(['stain', 'crack', 'puddle', 'skid'], 22);
});
export const holdSquare = modeMap(30003, '无尽防守·广场', 'marble', ['town', 'town', 'town', 'town'], (place) => {
  place.put('fountain', 0, 260);
  place.row('statue', [-380, 360], [380, 360], 2);
  place.row('sandbags', [-260, 60], [260, 60], 2);
  place.row('hedgeBit', [-420, -320], [420, -320], 2);
  place.row('lamp', [-200, -420], [200, -420], 2);
  place.row('wreck', [-380, -80], [390, -100], 2);
  place.put('bus', 0, -540);
  place.scatter(['papers', 'crack', 'litter', 'scorch'], 22);
});
export const holdCrossing = modeMap(30004, '无尽防守·十字路口', 'paving', ['town', 'town', 'town', 'town'], (place) => {
  place.streets({ along: 'x', at: 0, width: 240 }, { along: 'y', at: 0, width: 240 });
  place.row('policeCar', [-330, 220], [330, 220], 2);
  place.row('sandbags', [-300, -240], [300, -240], 2);
  place.row('trafficLight', [-210, 200], [210, -220], 2);
  place.put('fireEngine', 360, 420);
  place.put('ambulance', -380, 430);
  place.put('bus', 380, -450);
  place.put('taxi', -380, -440);
  place.scatter(['scorch', 'papers', 'crack', 'litter'], 20);
});

/** One boss, one ring. */
export const bossRing = modeMap(60001, 'Boss试炼', 'cobble', ['wall', 'wall', 'wall', 'wall'], (place) => {
  place.decal('scorch', 0, 120, { scale: 2.4 });
  place.row('lanternPost', [-480, 480], [480, 480], 4);
  place.row('lanternPost', [-480, -520], [480, -520], 4);
  place.row('wallBit', [-430, 160], [430, 160], 2);
  place.row('wallBit', [-430, -240], [430, -240], 2);
  place.row('deadTree', [-400, 340], [400, 340], 2);
  place.start(0, -300);
  place.scatter(['rubble', 'crack', 'rubble', 'scorch'], 20);
});

/** Ranked runs: the same siege on three grounds. */
export const rankRoof = modeMap(50001, '巅峰·天台', 'concrete', ['town', 'town', 'town', 'town'], (place) => {
  place.decal('helipad', 0, 60, { scale: 1.4 });
  place.row('waterTank', [-440, 400], [440, 400], 2);
  place.row('machine', [-420, -460], [420, -460], 2);
  place.row('clothesline', [-260, 460], [240, 460], 2);
  place.row('barrier', [-330, -140], [330, -140], 2);
  place.put('parasol', 440, -60);
  place.put('plantPot', -460, -20);
  place.scatter(['crack', 'stain', 'puddle', 'tufts'], 20);
});
export const rankDock = modeMap(50002, '巅峰·旧码头', 'planks', ['water', 'water', 'water', 'water'], (place) => {
  place.row('boat', [-380, 400], [380, 420], 2);
  place.row('crateStack', [-440, -100], [440, -100], 2);
  place.row('drum', [-200, -460], [-80, -460], 3);
  place.row('lamp', [-260, 160], [260, 160], 2);
  place.put('containerBlue', 260, -500);
  place.row('pallets', [-360, -420], [-380, 100], 2);
  place.scatter(['stain', 'crack', 'puddle'], 16);
});
export const rankRuins = modeMap(50003, '巅峰·废墟', 'dirt', ['town', 'woods', 'town', 'woods'], (place) => {
  place.row('wallBit', [-360, 380], [360, 400], 2);
  place.row('wallBit', [-340, -360], [380, -340], 2);
  place.row('deadTree', [-470, 60], [470, 20], 2);
  place.put('wreck', -200, 160);
  place.put('wreck', 260, 130, true);
  place.put('statue', 0, 460);
  place.row('boulder', [-120, -480], [160, -500], 2);
  place.scatter(['rubble', 'scorch', 'rubble', 'tufts', 'dirtPatch'], 26);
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
    spawnPoints: 0,
  },
  (place) => {
    // the deck goes on to the right; on the left it fell into the river
    place.fill('asphalt', [348, 840, -550, 550]);
    place.fill('bridgeRail', [340, 840, 544, 604]);
    for (const y of [430, 180, -70, -330, -500]) place.decal('rubble', -318, y);
    place.fill('dashH', [-350, 840, 80, 90]);
    place.fill('dashH', [-350, 840, -120, -110]);
    place.building(-20, 100, 'bridgeTower');
    place.building(-20, -420, 'bridgeTower');
    // Between the towers, so that everybody reaches both: the first place is the middle.
    place.setLineUp([-160, -150], [-170, 10], [-170, -310], [-255, -70], [-255, -230], [-255, 90]);
    place.put('wreck', 240, 360);
    place.put('drum', -310, 350);
    place.put('crate', -300, -510);
    place.put('lamp', -190, 410);
    place.start(0, 0);
    place.spawnArea(325, -40, 640, true);
    place.scatter(['crack', 'scorch', 'rubble', 'skid'], 12);
  },
);

/** Where the duels of both ladders are fought: six against six on a stage of planks, between lanterns and stalls. */
export const duel = buildPlace(
  {
    id: 90001,
    name: '竞技场',
    size: [700, 1100],
    ground: 'cobble',
    around: ['town', 'town', 'town', 'town'],
    spawnPoints: 0,
  },
  (place) => {
    place.yard('planks', [-332, 332, -330, 330]);
    place.fill('dashV', [-5, 5, -318, 322]);
    const rows = [260, 40, -180];
    place.setLineUp(
      ...rows.map((y): [number, number] => [-150, y]),
      ...rows.map((y): [number, number] => [-270, y - 80]),
      ...rows.map((y): [number, number] => [150, y]),
      ...rows.map((y): [number, number] => [270, y - 80]),
    );
    place.row('lanternPost', [-300, 400], [300, 400], 4);
    place.row('bench', [-200, 470], [200, 470], 3);
    place.row('lanternPost', [-110, -425], [90, -425], 2);
    place.put('stallFruit', -230, -545);
    place.put('parasol', -20, -540);
    place.row('stool', [60, -500], [120, -520], 2);
    place.put('stallGreens', 240, -545);
    place.row('bunting', [-240, 360], [240, 360], 3);
    place.start(0, 0);
    place.scatter(['leaves', 'tufts', 'litter'], 8, [-340, 340, -540, -350]);
  },
);

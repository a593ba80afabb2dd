/** Maps of the side modes: open ground with few obstacles. On most of them, zombies arrive from all sides. */
import { buildOutdoorMap, type OutdoorMapPlan, type OutdoorMapBuilder } from '../build-outdoor-map';

/**
 * Shared frame for the side modes: it builds the given content and adds one spawn area on each
 * side. No map here passes its own size, so all of them measure 1300 by 1500 px. Content has to
 * keep clear of the four spawn lines, which mapFaults probes for obstacles.
 */
const modeMap = (
  id: number,
  name: string,
  ground: OutdoorMapPlan['ground'],
  around: OutdoorMapPlan['around'],
  build: (map: OutdoorMapBuilder) => void,
  size: [number, number] = [1300, 1500],
) =>
  buildOutdoorMap({ id, name, size, ground, around, standingZombieSpots: 0 }, (map) => {
    // The spawn lines lie 50 px inside the eastern and western edges and 60 px inside the northern
    // and southern ones: x = 600 and y = 690 at the default size.
    const [x, y] = [size[0] / 2 - 50, size[1] / 2 - 60];
    build(map);
    // North, south, east, west
    map.spawnArea(0, y, size[0] - 260);
    // At the default size, the horizontal areas are 1040 px long and end at x -520 and 520. The
    // vertical ones are 1080 px long and end at y -540 and 540. The corners of the map therefore
    // stay free of spawning zombies.
    map.spawnArea(0, -y, size[0] - 260);
    map.spawnArea(x, 0, size[1] - 420, true);
    map.spawnArea(-x, 0, size[1] - 420, true);
  });

/** Rows of parking bays under tired lamps. */
export const carPark = modeMap(10001, '停车场大作战', 'asphalt', ['town', 'wall', 'town', 'wall'], (map) => {
  // Both bands of bays are 150 px deep: y 355 to 505 and -505 to -355. The lamps stand 25 px south
  // of each band. The cars below use y values inside these bands, so they have to follow if a band
  // moves.
  for (const y of [430, -430]) {
    map.fill('parkingBays', [-500, 500, y - 75, y + 75]);
    map.row('lamp', [-420, y - 100], [420, y - 100], 2);
  }
  map.put('car', -400, 400);
  map.put('pickup', -100, 390);
  map.put('taxi', 300, 400, true);
  map.put('wreck', -300, -480, true);
  map.put('car', 100, -470, true);
  map.put('minibus', 400, -480);
  map.row('barrier', [-330, 60], [330, 60], 2);
  map.put('trolley', 150, 250);
  map.put('cone', -160, -220);
  map.put('cone', 220, -200);
  map.decal('arrow', 0, 150);
  // Flipped, so that the two arrows show the two directions of traffic.
  map.decal('arrow', 0, -150, { flip: true });
  map.scatter(['stain', 'skid', 'litter', 'crack'], 18);
});

/** A pitch, a finish line, and nobody on the benches. */
export const stadium = modeMap(20001, '超级挑战', 'meadow', ['wall', 'wall', 'wall', 'wall'], (map) => {
  map.decal('court', 0, 0, { scale: 1.5 });
  map.fill('finishLine', [-420, 420, 330, 390]);
  // This row is only 70 px south of the northern spawn line at y 690, so the benches can't move
  // much further out.
  map.row('bench', [-420, 620], [420, 620], 4);
  map.row('lamp', [-520, 420], [520, 420], 2);
  map.row('lamp', [-520, -420], [520, -420], 2);
  // The hoops belong to the court, which is enlarged to 1.5 times its size; a different scale
  // needs different x values here.
  map.put('hoop', -450, -40);
  map.put('hoop', 420, -40, true);
  map.row('barrier', [-280, -420], [280, -420], 2);
  map.scatter(['tufts', 'litter', 'crack', 'papers'], 16);
});

/** Where the army made its last stand. */
export const barracks = modeMap(40001, '废弃军营', 'dirt', ['fence', 'fence', 'fence', 'fence'], (map) => {
  map.row('tent', [-440, 460], [440, 460], 4);
  map.put('watchtower', -470, -430);
  map.put('watchtower', 470, -430);
  // The two lines of sandbags lie 400 px apart and enclose the helipad in the middle of the camp.
  map.row('sandbags', [-300, 190], [300, 190], 2);
  map.row('sandbags', [-300, -210], [300, -210], 2);
  map.row('crateStack', [-480, 60], [480, 60], 2);
  map.put('flag', 0, 380);
  map.put('truck', 60, -560);
  map.row('drum', [-180, -520], [-120, -530], 2);
  map.decal('helipad', 0, 0);
  map.scatter(['scorch', 'rubble', 'dirtPatch', 'tufts', 'crack'], 18);
});

/** Under the city, where the pipes come together. */
export const waterworks = modeMap(70001, '隐藏挑战', 'concrete', ['wall', 'water', 'water', 'water'], (map) => {
  map.row('pipes', [-420, 480], [420, 480], 2);
  // The tanks stand 120 px inside the spawn lines at x -600 and 600, which leaves zombies from the
  // east and west room to pass.
  map.row('waterTank', [-480, -100], [480, -100], 2);
  map.row('machine', [-160, 500], [160, 500], 2);
  map.row('barrier', [-260, 130], [260, 130], 2);
  map.row('drum', [-420, -500], [-300, -500], 3);
  map.put('crate', 360, -480);
  map.put('pallets', 240, -520);
  map.row('lamp', [-300, -300], [300, -300], 2);
  map.scatter(['puddle', 'stain', 'crack', 'puddle', 'drain', 'rubble'], 26);
});

/** A quarry in the woods, under a blood moon. */
export const quarry = modeMap(70002, '终极挑战', 'gravel', ['woods', 'woods', 'woods', 'woods'], (map) => {
  // The ends of a row may differ in y, so the boulders follow a slanted line instead of a straight
  // front.
  map.row('boulder', [-460, 420], [460, 380], 3);
  map.row('boulder', [-420, -380], [440, -460], 3);
  map.put('tractor', -280, 80);
  map.put('crateStack', 300, 60);
  map.row('deadTree', [-480, -100], [470, -120], 2);
  map.row('logPile', [-120, 520], [160, 540], 2);
  map.put('truck', 60, -560);
  map.decal('scorch', 40, -60, { scale: 1.6 });
  map.scatter(['rubble', 'dirtPatch', 'tufts', 'scorch', 'rubble'], 24);
});

/** Endless defence: four places to hold, from a quiet park to the heart of the city. */
export const holdPark = modeMap(30001, '无尽防守·草坪', 'grass', ['woods', 'woods', 'woods', 'woods'], (map) => {
  // The square sets the places of the objects around it: the benches at y 170 are inside, the
  // lamps at (-290, -260) and (290, -260) are 30 px outside its corners.
  map.fillWithKerb('cobble', [-260, 260, -230, 230]);
  map.row('oldTree', [-380, 340], [380, 340], 2);
  map.row('bench', [-170, 170], [170, 170], 2);
  map.row('lamp', [-290, -260], [290, -260], 2);
  map.row('blossomTree', [-440, -380], [440, -380], 2);
  map.row('bush', [-440, 0], [440, 20], 2);
  map.put('campfire', 0, -320);
  map.scatter(['blossoms', 'tufts', 'leaves'], 22);
});
export const holdYard = modeMap(30002, '无尽防守·货场', 'concrete', ['fence', 'fence', 'fence', 'fence'], (map) => {
  map.row('containerRed', [-330, 380], [330, 380], 2);
  map.row('containerBlue', [-330, -500], [330, -500], 2);
  // Sandbags at y 130 and barriers at y -180 bound a field 310 px deep, open to the east and west
  // between the crate stacks.
  map.row('sandbags', [-240, 130], [240, 130], 2);
  map.row('barrier', [-240, -180], [240, -180], 2);
  map.row('crateStack', [-470, 0], [470, 0], 2);
  map.row('lamp', [-130, 420], [130, 420], 2);
  map.scatter(['stain', 'crack', 'puddle', 'skid'], 22);
});
export const holdSquare = modeMap(30003, '无尽防守·广场', 'marble', ['town', 'town', 'town', 'town'], (map) => {
  map.put('fountain', 0, 260);
  map.row('statue', [-380, 360], [380, 360], 2);
  map.row('sandbags', [-260, 60], [260, 60], 2);
  map.row('hedgeBit', [-420, -320], [420, -320], 2);
  map.row('lamp', [-200, -420], [200, -420], 2);
  map.row('wreck', [-380, -80], [390, -100], 2);
  // Stands 150 px in front of the southern spawn line, so zombies from the middle of that line
  // have to walk around it.
  map.put('bus', 0, -540);
  map.scatter(['papers', 'crack', 'litter', 'scorch'], 22);
});
export const holdCrossing = modeMap(30004, '无尽防守·十字路口', 'paving', ['town', 'town', 'town', 'town'], (map) => {
  // Both streets run through the origin, so the crossing is the centre of the map. The large
  // vehicles below stand in the four blocks between the streets.
  map.streets({ along: 'x', at: 0, width: 240 }, { along: 'y', at: 0, width: 240 });
  map.row('policeCar', [-330, 220], [330, 220], 2);
  map.row('sandbags', [-300, -240], [300, -240], 2);
  // The ends are opposite corners of the crossing, so the row runs diagonally.
  map.row('trafficLight', [-210, 200], [210, -220], 2);
  map.put('fireEngine', 360, 420);
  map.put('ambulance', -380, 430);
  map.put('bus', 380, -450);
  map.put('taxi', -380, -440);
  map.scatter(['scorch', 'papers', 'crack', 'litter'], 20);
});

/** One boss, one ring. */
export const bossRing = modeMap(60001, 'Boss试炼', 'cobble', ['wall', 'wall', 'wall', 'wall'], (map) => {
  map.decal('scorch', 0, 120, { scale: 2.4 });
  map.row('lanternPost', [-480, 480], [480, 480], 4);
  map.row('lanternPost', [-480, -520], [480, -520], 4);
  map.row('wallBit', [-430, 160], [430, 160], 2);
  map.row('wallBit', [-430, -240], [430, -240], 2);
  map.row('deadTree', [-400, 340], [400, 340], 2);
  // The start is set here, inside the content, because modeMap itself doesn't place one. It lies
  // 420 px south of the scorched spot. mapFaults wants 60 px of space around it.
  map.start(0, -300);
  map.scatter(['rubble', 'crack', 'rubble', 'scorch'], 20);
});

/** The score ladder */
export const rankRoof = modeMap(50001, '巅峰·天台', 'concrete', ['town', 'town', 'town', 'town'], (map) => {
  map.decal('helipad', 0, 60, { scale: 1.4 });
  map.row('waterTank', [-440, 400], [440, 400], 2);
  map.row('machine', [-420, -460], [420, -460], 2);
  // Hangs between the two water tanks at x -440 and 440, with its ends 180 and 200 px away from
  // them.
  map.row('clothesline', [-260, 460], [240, 460], 2);
  map.row('barrier', [-330, -140], [330, -140], 2);
  map.put('parasol', 440, -60);
  map.put('plantPot', -460, -20);
  map.scatter(['crack', 'stain', 'puddle', 'tufts'], 20);
});
export const rankDock = modeMap(50002, '巅峰·旧码头', 'planks', ['water', 'water', 'water', 'water'], (map) => {
  map.row('boat', [-380, 400], [380, 420], 2);
  map.row('crateStack', [-440, -100], [440, -100], 2);
  map.row('drum', [-200, -460], [-80, -460], 3);
  map.row('lamp', [-260, 160], [260, 160], 2);
  map.put('containerBlue', 260, -500);
  // This row runs from south to north along the western side, while the others on this map run
  // from west to east.
  map.row('pallets', [-360, -420], [-380, 100], 2);
  map.scatter(['stain', 'crack', 'puddle'], 16);
});
export const rankRuins = modeMap(50003, '巅峰·废墟', 'dirt', ['town', 'woods', 'town', 'woods'], (map) => {
  // The pieces of wall are placed in pairs at the north and south, so the middle stays open except
  // for the two wrecks.
  map.row('wallBit', [-360, 380], [360, 400], 2);
  map.row('wallBit', [-340, -360], [380, -340], 2);
  map.row('deadTree', [-470, 60], [470, 20], 2);
  map.put('wreck', -200, 160);
  map.put('wreck', 260, 130, true);
  map.put('statue', 0, 460);
  map.row('boulder', [-120, -480], [160, -500], 2);
  map.scatter(['rubble', 'scorch', 'rubble', 'tufts', 'dirtPatch'], 26);
});

/**
 * The broken bridge. The heroes stand still and shoot to the right. Zombies arrive from there on a broad front and
 * attack the towers in the middle. Everything fits on one screen around `start`.
 */
export const brokenBridge = buildOutdoorMap(
  {
    id: 80001,
    name: '断桥',
    size: [700, 1100],
    ground: 'asphalt',
    around: ['water', 'water', 'water', 'water'],
    standingZombieSpots: 0,
  },
  (map) => {
    // The deck continues to the right. On the left, it has fallen into the river.
    map.fill('asphalt', [348, 840, -550, 550]);
    // Overlaps the northern edge of the deck at y 550 by 6 px, so no gap shows between the road
    // and the rail. Like the deck, it ends at x 840, far beyond the map's own edge at 350.
    map.fill('bridgeRail', [340, 840, 544, 604]);
    for (const y of [430, 180, -70, -330, -500]) map.decal('rubble', -318, y);
    // The two dashed lines run from the western edge of the map to the end of the extended deck,
    // so the lanes don't stop where the map does.
    map.fill('dashH', [-350, 840, 80, 90]);
    map.fill('dashH', [-350, 840, -120, -110]);
    // Both slots list a single kind, so the towers are the same in each game. They share x = -20
    // and stand 520 px apart.
    map.buildingSlot(-20, 100, 'bridgeTower');
    map.buildingSlot(-20, -420, 'bridgeTower');
    // Zombies walk around the towers, so the heroes stand near the bridge's centre line, where their guns reach every
    // side of both towers. The first position is the central one.
    map.setLineUp([-160, -10], [-170, 150], [-170, -170], [-255, 70], [-255, -90], [-255, 230]);
    map.put('wreck', 240, 360);
    map.put('drum', -310, 350);
    map.put('crate', -300, -510);
    map.put('lamp', -190, 410);
    // With a line-up set, this is the camera's position, so it may lie close to a tower.
    map.start(0, 0);
    // Upright, 25 px from the eastern edge, from y -360 to 280. The wreck at y 360 is 80 px beyond
    // its northern end. mapFaults probes it every 32 px.
    map.spawnArea(325, -40, 640, true);
    map.scatter(['crack', 'scorch', 'rubble', 'skid'], 12);
  },
);

/** The arena for duels: six against six on a plank stage, between lanterns and stalls. */
export const duel = buildOutdoorMap(
  {
    id: 90001,
    name: '竞技场',
    size: [700, 1100],
    ground: 'cobble',
    around: ['town', 'town', 'town', 'town'],
    standingZombieSpots: 0,
  },
  (map) => {
    // The stage leaves 18 px of cobble at the sides, but 220 px to the north and south for
    // lanterns, benches and stalls.
    map.fillWithKerb('planks', [-332, 332, -330, 330]);
    map.fill('dashV', [-5, 5, -318, 322]);
    // Each value gives one hero in front and one behind on both sides. For 260 these are (-150,
    // 260) and (-270, 180) on the left, (150, 260) and (270, 180) on the right. The back row is
    // shifted by 80 px, so nobody stands directly behind another. The order is left front, left
    // back, right front, right back, three each: positions 0 to 5 are the left team and 6 to 11
    // the right one.
    const rows = [260, 40, -180];
    map.setLineUp(
      ...rows.map((y): [number, number] => [-150, y]),
      ...rows.map((y): [number, number] => [-270, y - 80]),
      ...rows.map((y): [number, number] => [150, y]),
      ...rows.map((y): [number, number] => [270, y - 80]),
    );
    // Everything from here on stands outside the stage, so the twelve positions stay free.
    map.row('lanternPost', [-300, 400], [300, 400], 4);
    map.row('bench', [-200, 470], [200, 470], 3);
    map.row('lanternPost', [-110, -425], [90, -425], 2);
    map.put('stallFruit', -230, -545);
    map.put('parasol', -20, -540);
    map.row('stool', [60, -500], [120, -520], 2);
    map.put('stallGreens', 240, -545);
    map.row('fairyLights', [-240, 360], [240, 360], 3);
    map.start(0, 0);
    // The bounds cover only the strip south of the stage, which ends at y -330, so no leaves lie
    // on the planks. There is no spawn area, as duels have no arriving zombies.
    map.scatter(['leaves', 'tufts', 'litter'], 8, [-340, 340, -540, -350]);
  },
);

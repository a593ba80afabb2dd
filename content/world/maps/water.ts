/*
 * Builds two waterside maps, a promenade and a container port. Each callback sets the ground
 * first, then the slots, start and exit, then the props, loot, scattered marks and spawn areas.
 * The promenade is organised by streets and paved paths, while the port has no streets and gets
 * its routes from the gaps between containers. The `around` setting has to agree with the layout,
 * since boats and planks are placed by hand near the edges meant to be water.
 */
import { buildOutdoorMap } from '../build-outdoor-map';

/** The promenade: cherry trees, an ice-cream van that won't come, and boats that could still leave. */
export const riverside = buildOutdoorMap(
  { id: 2, name: '滨江步道', size: [1800, 1600], ground: 'grass', around: ['town', 'town', 'water', 'woods'] },
  (map) => {
    map.streets({ along: 'x', at: 470, width: 220 }, { along: 'y', at: 620, width: 190, from: 470, plain: true });
    // The planks fill the low y edge, from -800 to -560 across the full width. The boats at y -770
    // and -780 lie along that same edge.
    map.fillWithKerb('planks', [-900, 900, -800, -560]);
    // Leads from the planks at y -560 towards the street, whose band starts at 360. The next fill
    // crosses it at y -250 to -130. The start at (0, -420) stands on this path, and the fountain
    // at (0, 90) is in the middle of it.
    map.fill('paving', [-70, 70, -560, 300]);
    map.fill('paving', [-640, 760, -250, -130]);
    map.buildingSlot(-560, -60, 'villa', 'teahouse', 'cottage');
    map.buildingSlot(330, -60, 'teahouse', 'villa', 'noodles');
    map.buildingSlot(680, -470, 'harbour', 'cottage', 'noodles');
    map.buildingSlot(-350, 680, 'noodles', 'cottage', 'closedShop');
    map.buildingSlot(230, 680, 'pharmacy', 'cottage', 'closedShop');
    map.start(0, -420);
    map.exit(-800, -480);
    // Five lamps from x -780 to 520 come out 325 apart when spaced evenly, at y -570, just inside
    // the planks' edge at -560.
    map.row('lamp', [-780, -570], [520, -570], 5);
    map.row('bench', [-640, -640], [380, -640], 4);
    map.put('boat', -420, -770);
    map.put('boat', 560, -780);
    map.put('lanternPost', 130, -250);
    map.row('blossomTree', [-790, -330], [-240, -330], 4);
    map.row('blossomTree', [170, -340], [480, -330], 2);
    map.put('tree', -820, 120);
    map.put('tree', -250, 130);
    map.put('pine', 640, 130);
    map.put('tree', 820, 220);
    map.row('bush', [-830, -100], [-780, 20], 2);
    map.row('bush', [560, -40], [720, 40], 2);
    map.put('fountain', 0, 90);
    map.put('parasol', 130, -480);
    map.put('parasol', -170, -500);
    map.put('bikes', 260, -470);
    map.put('slide', 780, -120);
    map.put('reeds', 840, -300);
    map.put('boulder', -700, -420);
    map.put('minibus', -60, 450);
    map.put('car', -600, 500, true);
    map.put('busStop', -620, 320);
    map.put('barrier', -860, 470);
    map.put('billboard', 480, 700);
    map.put('tent', 560, 330);
    map.loot('bag', 480, 300);
    map.loot('woodBox', 840, -760);
    map.loot('carton', -840, 250);
    map.loot('carBoot', 800, 700);
    map.loot('vending', -140, 330);
    // The two scatter areas meet at y 330: plants and petals on the park side, cracks and litter
    // on the street side. Move both limits together.
    map.scatter(['blossoms', 'tufts', 'leaves', 'grassPatch'], 22, [-880, 880, -540, 330]);
    map.scatter(['crack', 'litter', 'stain'], 8, [-880, 880, 330, 780]);
    map.spawnArea(0, 620, 1500);
    map.spawnArea(872, 60, 500, true);
  },
);

/** Containers lined up like houses on a street; between them, somebody kept a ledger of what was worth guarding. */
export const port = buildOutdoorMap(
  { id: 7, name: '东港码头', size: [1900, 1900], ground: 'concrete', around: ['town', 'water', 'water', 'fence'] },
  (map) => {
    // Two parallel tracks, each 100 deep with 10 between them. The train car at y 385 belongs to
    // the second, which covers 360 to 460.
    map.fill('rails', [-950, 950, 470, 570]);
    map.fill('rails', [-950, 950, 360, 460]);
    map.fill('bridgeRail', [-950, 950, -950, -890]);
    map.buildingSlot(-640, 650, 'warehouse', 'factory');
    map.buildingSlot(-120, 650, 'warehouse', 'garage');
    map.buildingSlot(640, 640, 'harbour', 'garage', 'closedShop');
    map.buildingSlot(-690, -640, 'garage', 'harbour', 'closedShop');
    // The start is only 220 from the exit in x and 20 in y, so both are in the same corner. The
    // loot is spread out beyond it, as far as (860, -880).
    map.start(-640, -780);
    map.exit(-860, -800);
    // Alleys of containers, one of them a dead end.
    map.row('containerRed', [-560, 60], [-560, -160], 2);
    map.row('containerBlue', [-240, 60], [200, 60], 2);
    map.put('containerRed', -20, -250);
    map.put('containerBlue', 300, -250);
    map.put('containerRed', 620, -100);
    map.put('containerBlue', 620, 120);
    map.put('containerRed', 100, -600);
    map.put('containerBlue', 540, -640);
    map.put('boat', -440, -880);
    map.put('boat', 760, -420);
    map.put('truck', -260, -560);
    map.put('truck', 340, 330, true);
    map.put('trainCar', -520, 385);
    map.put('crateStack', -330, -330);
    map.put('crateStack', 840, 330);
    map.put('pallets', -420, -420);
    map.put('pallets', 360, -440);
    map.put('pallets', 820, -760);
    map.put('pipes', -850, 240);
    map.row('drum', [320, 640], [430, 640], 3);
    map.put('tyres', -860, -320);
    map.put('barrier', -160, -860);
    map.put('barrier', 420, -860);
    map.put('lamp', -400, -780);
    map.put('lamp', 260, -780);
    map.put('lamp', 860, -560);
    map.put('lamp', -860, 560);
    map.put('cone', -60, -700);
    map.put('cone', 20, -720);
    map.put('ladder', 470, 110);
    map.loot('armyChest', 380, 150);
    map.loot('woodBox', -20, 130);
    map.loot('woodBox', 860, 60);
    map.loot('carton', -840, 60);
    map.loot('toolChest', 860, -880);
    map.loot('carBoot', -860, -180);
    map.scatter(['stain', 'crack', 'puddle', 'skid', 'rubble', 'tufts'], 34);
    map.decal('arrow', -100, -420);
    // The strip lies just past the first track, which ends at y 570, and far from the start at y
    // -780.
    map.spawnArea(0, 610, 1500);
    // The map ends at x 950, so a strip 700 long fits at x 925 only when it runs along y, as the
    // last argument asks.
    map.spawnArea(925, -150, 700, true);
  },
);

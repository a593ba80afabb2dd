/**
 * The rooms behind the doors. The line above each room tells its story. For the format of `plan`, see build-room.ts.
 */
import { buildRoom } from './build-room';

export const rooms = [
  // dinner is on the table, for three
  buildRoom(1, 'home', {
    floor: 'floorboards',
    wall: 'wallPaper',
    wallThings: '. window photo . window',
    floorMarks: 'rug 2.5 2.3, sunlight 1.2 2',
    plan: `
      $wardrobe .      tv     -        $cupboard
      floorLamp .      .      zombie   .
      sofa      -      table  -        .
      .         zombie .      .        $fridge
      plantPot  .      .      .        chair`,
  }),
  // he fed the cat every day and wrote it down
  buildRoom(2, 'oldHome', {
    floor: 'floorboards',
    wall: 'wallWood',
    wallThings: 'photo window clock photo',
    floorMarks: 'roundRug 2 2.4',
    plan: `
      bed     -      $cupboard floorLamp
      .       .      .         .
      chair   table  -         zombie
      $carton .      .         plantPot`,
  }),
  // the tent in the corner was a castle until Thursday
  buildRoom(3, 'kidsRoom', {
    floor: 'carpet',
    wall: 'wallPaper',
    wallThings: 'poster window . .',
    floorMarks: 'roundRug 2.2 2.3, papers 3 3',
    plan: `
      bed       -      bookcase  $wardrobe
      .         .      .         .
      schoolDesk .     zombie    memorial
      $bag      .      .         stool`,
  }),
  // four people, one kettle, a rota on the wall
  buildRoom(4, 'flatshare', {
    floor: 'checker',
    wall: 'wallPaper',
    wallThings: 'window poster . clock window',
    floorMarks: 'papers 2.6 3',
    plan: `
      bed      -       partition -      bed      -
      .        zombie  .         .      zombie   .
      $carton  .       stove     washer .        $fridge
      suitcases .      .         .      .        .
      .        $bag    .         .      table    -`,
  }),
  // Wang locked the till and left the door open
  buildRoom(5, 'grocery', {
    floor: 'cement',
    wall: 'wallPaper',
    floorMarks: 'litter 2 2.6',
    plan: `
      shelf    -       shelf   -       $fridge
      .        zombie  .       .       .
      shelf    -       .       counter -
      $carton  .       .       zombie  .
      crate    .       .       .       $woodBox`,
  }),
  // somebody counted the boxes, over and over, in chalk
  buildRoom(6, 'storeroom', {
    floor: 'cement',
    wall: 'wallBrick',
    wallThings: '. . clock .',
    floorMarks: 'stain 3 2, papers 4.4 3.2',
    plan: `
      crateStack -       shelf   -       $woodBox crateStack
      .          .       .       zombie  .        .
      pallets    .       zombie  .       $carton  pallets
      $woodBox   .       .       .       zombie   .
      drum       .       .       .       .        $carton`,
  }),
  // fish on ice, long melted
  buildRoom(7, 'marketHall', {
    floor: 'whiteTile',
    wall: 'wallTile',
    wallThings: 'clock . . . poster',
    floorMarks: 'puddle 2.5 3.1, drain 4 2, litter 5 4',
    plan: `
      stallGreens -       .       stallFruit -       $fridge  .
      .           .       zombie  .          .       .        .
      stallFruit  -       .       zombie     stallGreens -    $carton
      .           .       .       .          .       zombie   .
      $woodBox    crate   .       .          .       .        trolley`,
  }),
  // four beds, one chart that goes on after the others stop
  buildRoom(8, 'ward', {
    floor: 'lino',
    wall: 'wallWard',
    wallThings: 'window . clock . window',
    floorMarks: 'papers 3 2.4, sunlight 1 2',
    plan: `
      wardBed  drip    wardBed  .       curtain  $medicine
      .        .       .        zombie  .        .
      wardBed  .       wheelchair .     wardBed  drip
      .        zombie  .        .       zombie   .
      $files   .       .        .       .        chair`,
  }),
  // the lamp still burns over an empty table
  buildRoom(9, 'surgery', {
    floor: 'whiteTile',
    wall: 'wallTile',
    wallThings: '. clock . .',
    floorMarks: 'drain 2.5 2.6',
    plan: `
      $medicine curtain  curtain  labBench -
      .         drip     zombie   .        .
      .         wardBed  .        .        $medicine
      machine   -        .        zombie   .
      $carton   .        .        .        wheelchair`,
  }),
  // she wrote the doses on the boxes in large letters
  buildRoom(10, 'pharmacy', {
    floor: 'lino',
    wall: 'wallWard',
    wallThings: 'poster . clock',
    floorMarks: 'papers 2 3',
    plan: `
      $medicine shelf    -        $medicine
      .         .        .        .
      counter   -        .        zombie
      plantPot  .        .        $carton`,
  }),
  // "do not make a sound" on the board; every chair is turned towards the door
  buildRoom(11, 'classroom', {
    floor: 'floorboards',
    wall: 'wallWard',
    wallThings: 'window blackboard window',
    floorMarks: 'papers 3 3.4, sunlight 0.9 2.2',
    plan: `
      bookcase   .          .          .          .          $files
      .          schoolDesk .          schoolDesk .          schoolDesk
      zombie     .          .          zombie     .          .
      .          schoolDesk .          schoolDesk .          $bag
      lockers    -          .          .          zombie     .
      .          .          .          .          .          $carton`,
  }),
  // the barricade of encyclopaedias held for a week
  buildRoom(12, 'reading', {
    floor: 'carpet',
    wall: 'wallWood',
    wallThings: 'window clock window',
    floorMarks: 'rug 2.5 2.6, papers 4 3',
    plan: `
      bookcase bookcase floorLamp bookcase $cupboard
      .        .        .         .        .
      bookcase .        table     -        zombie
      $carton  .        zombie    .        bookcase
      chair    .        .         .        $bag`,
  }),
  // the duty roster ends in the middle of a name
  buildRoom(13, 'policeDesk', {
    floor: 'lino',
    wall: 'wallSteel',
    wallThings: 'clock poster . window',
    floorMarks: 'papers 3.2 2.6',
    plan: `
      lockers  -       desk    -       $files
      .        zombie  .       .       .
      counter  -       .       zombie  $safe
      .        .       .       .       .
      seats    -       .       .       $armyChest`,
  }),
  // one cell is locked from the inside
  buildRoom(14, 'cells', {
    floor: 'cement',
    wall: 'wallBrick',
    wallThings: '. . window .',
    floorMarks: 'stain 1.2 1.6, papers 4 3',
    plan: `
      bed      -       $carton  toilet  bed      -
      .        zombie  .        .       zombie   .
      bars     -       .        .       bars     -
      .        .       .        zombie  .        .
      desk     -       .        .       $files   $armyChest`,
  }),
  // the slush machine was the last thing to stop humming
  buildRoom(15, 'minimart', {
    floor: 'whiteTile',
    wall: 'wallTile',
    wallThings: 'poster clock . poster',
    floorMarks: 'litter 3 2.5, puddle 4.4 3.4',
    plan: `
      $vending shelf   -       shelf   -       $fridge
      .        .       zombie  .       .       .
      shelf    -       .       shelf   -       .
      .        .       .       zombie  .       $carton
      trolley  .       .       .       counter -`,
  }),
  // Zhao was going to fix the bus and drive everybody out
  buildRoom(16, 'repairs', {
    floor: 'cement',
    wall: 'wallBrick',
    wallThings: 'clock . . poster',
    floorMarks: 'stain 3 2.6, stain 4.2 3.4, skid 3 3.2',
    plan: `
      workbench -      tyres   $toolChest ladder
      .         .      .       .          zombie
      $toolChest .     car     -          .
      drum      .      .       .          .
      tyres     zombie .       .          $woodBox`,
  }),
  // the broth simmered for thirty years without a break
  buildRoom(17, 'noodles', {
    floor: 'checker',
    wall: 'wallWood',
    wallThings: 'poster clock window',
    floorMarks: 'stain 2.4 2.2',
    plan: `
      stove    pot     $cupboard $fridge
      counter  -       .         .
      .        .       zombie    .
      table    -       table     -
      $carton  .       .         stool`,
  }),
  // the vault is open; the money was the one thing nobody took
  buildRoom(18, 'vault', {
    floor: 'marble',
    wall: 'wallSteel',
    wallThings: '. vault .',
    floorMarks: 'papers 2.2 2.6, papers 3.6 3.2',
    plan: `
      $safe    .       .       .       $safe
      .        zombie  .       zombie  .
      bars     -       .       bars    -
      .        .       zombie  .       .
      $safe    desk    .       .       $files`,
  }),
  // eleven mugs, one birthday cake
  buildRoom(19, 'office', {
    floor: 'carpet',
    wall: 'wallWard',
    wallThings: 'window clock window poster',
    floorMarks: 'papers 3 2, papers 5 3.6',
    plan: `
      $files   desk    -       desk    -       $files
      .        .       zombie  .       .       .
      plantPot desk    -       .       desk    -
      .        .       .       zombie  .       .
      seats    -       .       .       $vending plantPot`,
  }),
  // crates without labels, and a ledger that has them all
  buildRoom(20, 'smugglers', {
    floor: 'planks',
    wall: 'wallWood',
    wallThings: '. . clock',
    floorMarks: 'papers 3.4 3.1',
    plan: `
      crateStack -       $safe    $armyChest crate
      .          .       zombie   .          .
      $woodBox   .       .        table      -
      drum       drum    .        .          zombie
      pallets    .       .        .          $armyChest`,
  }),
  // the night shift never clocked out
  buildRoom(21, 'factoryFloor', {
    floor: 'steel',
    wall: 'wallSteel',
    wallThings: 'clock . . .',
    floorMarks: 'stain 2.6 2.2, stain 5 3.4',
    plan: `
      machine  -       .       machine  -        $toolChest .
      .        .       zombie  .        .        .          zombie
      workbench -      .       machine  -        .          pallets
      .        .       .       .        zombie   .          .
      $toolChest drum  .       .        .        .          $woodBox`,
  }),
  // the train to the coast: delayed
  buildRoom(22, 'waitingHall', {
    floor: 'marble',
    wall: 'wallTile',
    wallThings: 'clock poster . window poster',
    floorMarks: 'papers 3 3.4, litter 5 2.2',
    plan: `
      $vending seats   -       .       seats   -        $vending
      .        .       zombie  .       .       .        .
      seats    -       .       suitcases seats -        $bag
      .        .       .       .       zombie  .        .
      $bag     .       zombie  .       .       .        suitcases`,
  }),
  // window 3 sold one last ticket, one way
  buildRoom(23, 'tickets', {
    floor: 'checker',
    wall: 'wallWood',
    wallThings: 'clock . poster',
    floorMarks: 'papers 2.4 3',
    plan: `
      $safe    desk    -       $files
      .        .       zombie  .
      counter  -       .       stool
      .        .       .       .
      seats    -       .       $bag`,
  }),
  // "do not disturb", turned to the inside
  buildRoom(24, 'hotelRoom', {
    floor: 'carpet',
    wall: 'wallPaper',
    wallThings: 'window poster window',
    floorMarks: 'rug 2.4 2.4',
    plan: `
      bed      -       floorLamp $wardrobe
      .        .       .         zombie
      suitcases .      tv        -
      $bag     .       .         toilet`,
  }),
  // the film went on to the end for an empty house
  buildRoom(25, 'auditorium', {
    floor: 'carpet',
    wall: 'wallBrick',
    wallThings: '. screen .',
    floorMarks: 'litter 3 3, litter 5 4',
    plan: `
      plantPot .       .       .       .       .       plantPot
      .        seats   -       .       seats   -       .
      zombie   .       .       zombie  .       .       $bag
      .        seats   -       .       seats   -       .
      $vending .       .       zombie  .       .       $carton
      .        .       .       .       .       .       .`,
  }),
  // high score: 999 999, initials XIA
  buildRoom(26, 'arcade', {
    floor: 'carpet',
    wall: 'wallSteel',
    wallThings: 'poster . clock . poster',
    floorMarks: 'litter 3 3',
    plan: `
      arcade   arcade  arcade  .       $vending
      .        .       .       zombie  .
      arcade   .       stool   .       arcade
      .        zombie  .       .       .
      $carton  sofa    -       .       $safe`,
  }),
  // boots by the pole, laces open
  buildRoom(27, 'firemen', {
    floor: 'cement',
    wall: 'wallBrick',
    wallThings: 'clock . window .',
    floorMarks: 'puddle 3 3',
    plan: `
      lockers  -       bed     -       $toolChest
      .        .       .       .       zombie
      table    -       .       ladder  .
      .        zombie  .       .       $armyChest
      $carton  .       .       .       hydrant`,
  }),
  // backup complete. backup complete. backup complete.
  buildRoom(28, 'servers', {
    floor: 'steel',
    wall: 'wallSteel',
    wallThings: '. clock . .',
    floorMarks: 'papers 2.6 3',
    plan: `
      server   server  server  server  $safe
      .        .       .       zombie  .
      server   server  .       desk    -
      .        .       .       .       .
      $files   .       zombie  .       $toolChest`,
  }),
  // half price, then half of that, then "please take it"
  buildRoom(29, 'counters', {
    floor: 'marble',
    wall: 'wallPaper',
    wallThings: 'poster . clock . poster',
    floorMarks: 'litter 3 2.4, papers 5 3.4',
    plan: `
      $wardrobe counter -       .       counter -       $wardrobe
      .         .       zombie  .       .       .       .
      shelf     -       .       sofa    -       .       plantPot
      .         .       .       .       zombie  .       .
      $carton   trolley .       .       .       $bag    plantPot`,
  }),
  // the log: "lights on the water again"
  buildRoom(30, 'harbourWatch', {
    floor: 'planks',
    wall: 'wallWood',
    wallThings: 'window clock window',
    floorMarks: 'papers 2.4 2.5',
    plan: `
      desk     -       $files  bed
      .        .       .       .
      drum     zombie  .       $woodBox
      $toolChest .     .       stool`,
  }),
  // sample 14 is missing, and so is the glass in front of it
  buildRoom(31, 'laboratory', {
    floor: 'lino',
    wall: 'wallSteel',
    wallThings: 'clock . . window',
    floorMarks: 'puddle 3.4 2.6, papers 5 3.2',
    plan: `
      labBench -       server  labBench -        $medicine
      .        .       zombie  .        .        .
      labBench -       .       .        machine  -
      .        .       .       zombie   .        .
      $files   .       .       .        .        $safe`,
  }),
  // two cups, one still full
  buildRoom(32, 'teaRoom', {
    floor: 'floorboards',
    wall: 'wallWood',
    wallThings: 'photo window photo',
    floorMarks: 'roundRug 2.5 2.5',
    plan: `
      $cupboard plantPot .       bookcase $cupboard
      .         .        .       .        .
      table     -        .       table    -
      .         zombie   .       .        zombie
      $carton   .        .       .        floorLamp`,
  }),
  // a novel, one page from its end
  buildRoom(33, 'study', {
    floor: 'floorboards',
    wall: 'wallPaper',
    wallThings: 'window photo window',
    floorMarks: 'rug 2.4 2.5, papers 3.6 2',
    plan: `
      bookcase desk    -       $safe
      .        .       .       zombie
      sofa     -       .       floorLamp
      $files   .       .       $bag`,
  }),
  // the harvest came in; the harvesters did not
  buildRoom(34, 'granary', {
    floor: 'planks',
    wall: 'wallWood',
    wallThings: '. window .',
    floorMarks: 'litter 3 3, litter 2 2',
    plan: `
      crateStack -      pallets $woodBox crateStack
      .          zombie .       .        .
      $woodBox   .      .       zombie   $toolChest
      drum       .      .       .        ladder`,
  }),
];

export type RoomName = (typeof rooms)[number]['name'];

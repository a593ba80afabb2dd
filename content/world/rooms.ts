/** What lies behind the doors. Each room tells how its last day went. */
import { room } from './interior';

export const rooms = [
  // dinner is on the table, for three
  room(1, 'home', {
    floor: 'wood',
    wall: 'wallPaper',
    onWall: '. window photo . window',
    floorMarks: 'rug 2.5 2.3, sunlight 1.2 2',
    plan: `
      $wardrobe .      tv     -        $cupboard
      floorLamp .      .      zombie   .
      sofa      -      table  -        .
      .         zombie .      .        $fridge
      plantPot  .      .      .        chair`,
  }),
  // he fed the cat every day and wrote it down
  room(2, 'oldHome', {
    floor: 'wood',
    wall: 'wallWood',
    onWall: 'photo window clock photo',
    floorMarks: 'roundRug 2 2.4',
    plan: `
      bed     -      $cupboard floorLamp
      .       .      .         .
      chair   table  -         zombie
      $carton .      .         plantPot`,
  }),
  // the tent in the corner was a castle until Thursday
  room(3, 'kidsRoom', {
    floor: 'carpet',
    wall: 'wallPaper',
    onWall: 'poster window . .',
    floorMarks: 'roundRug 2.2 2.3, papers 3 3',
    plan: `
      bed       -      bookcase  $wardrobe
      .         .      .         .
      schoolDesk .     zombie    memorial
      $bag      .      .         stool`,
  }),
  // four people, one kettle, a rota on the wall
  room(4, 'flatshare', {
    floor: 'checker',
    wall: 'wallPaper',
    onWall: 'window poster . clock window',
    floorMarks: 'papers 2.6 3',
    plan: `
      bed      -       partition -      bed      -
      .        zombie  .         .      zombie   .
      $carton  .       stove     washer .        $fridge
      suitcases .      .         .      .        .
      .        $bag    .         .      table    -`,
  }),
  // Wang locked the till and left the door open
  room(5, 'grocery', {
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
  room(6, 'storeroom', {
    floor: 'cement',
    wall: 'wallBrick',
    onWall: '. . clock .',
    floorMarks: 'stain 3 2, papers 4.4 3.2',
    plan: `
      crateStack -       shelf   -       $woodBox crateStack
      .          .       .       zombie  .        .
      pallets    .       zombie  .       $carton  pallets
      $woodBox   .       .       .       zombie   .
      drum       .       .       .       .        $carton`,
  }),
  // fish on ice, long melted
  room(7, 'marketHall', {
    floor: 'whiteTile',
    wall: 'wallTile',
    onWall: 'clock . . . poster',
    floorMarks: 'puddle 2.5 3.1, drain 4 2, litter 5 4',
    plan: `
      stallGreens -       .       stallFruit -       $fridge  .
      .           .       zombie  .          .       .        .
      stallFruit  -       .       zombie     stallGreens -    $carton
      .           .       .       .          .       zombie   .
      $woodBox    crate   .       .          .       .        trolley`,
  }),
  // six beds, one chart that goes on after the others stop
  room(8, 'ward', {
    floor: 'lino',
    wall: 'wallWard',
    onWall: 'window . clock . window',
    floorMarks: 'papers 3 2.4, sunlight 1 2',
    plan: `
      wardBed  drip    wardBed  .       curtain  $medicine
      .        .       .        zombie  .        .
      wardBed  .       wheelchair .     wardBed  drip
      .        zombie  .        .       zombie   .
      $files   .       .        .       .        chair`,
  }),
  // the lamp still burns over an empty table
  room(9, 'surgery', {
    floor: 'whiteTile',
    wall: 'wallTile',
    onWall: '. clock . .',
    floorMarks: 'drain 2.5 2.6',
    plan: `
      $medicine curtain  curtain  labBench -
      .         drip     zombie   .        .
      .         wardBed  .        .        $medicine
      machine   -        .        zombie   .
      $carton   .        .        .        wheelchair`,
  }),
  // she wrote the doses on the boxes in large letters
  room(10, 'pharmacy', {
    floor: 'lino',
    wall: 'wallWard',
    onWall: 'poster . clock',
    floorMarks: 'papers 2 3',
    plan: `
      $medicine shelf    -        $medicine
      .         .        .        .
      counter   -        .        zombie
      plantPot  .        .        $carton`,
  }),
  // "do not make a sound" on the board; every chair is turned towards the door
  room(11, 'classroom', {
    floor: 'wood',
    wall: 'wallWard',
    onWall: 'window blackboard window',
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
  room(12, 'reading', {
    floor: 'carpet',
    wall: 'wallWood',
    onWall: 'window clock window',
    floorMarks: 'rug 2.5 2.6, papers 4 3',
    plan: `
      bookcase bookcase floorLamp bookcase $cupboard
      .        .        .         .        .
      bookcase .        table     -        zombie
      $carton  .        zombie    .        bookcase
      chair    .        .         .        $bag`,
  }),
  // the duty roster ends in the middle of a name
  room(13, 'policeDesk', {
    floor: 'lino',
    wall: 'wallSteel',
    onWall: 'clock poster . window',
    floorMarks: 'papers 3.2 2.6',
    plan: `
      lockers  -       desk    -       $files
      .        zombie  .       .       .
      counter  -       .       zombie  $safe
      .        .       .       .       .
      seats    -       .       .       $armyChest`,
  }),
  // one cell is locked from the inside
  room(14, 'cells', {
    floor: 'cement',
    wall: 'wallBrick',
    onWall: '. . window .',
    floorMarks: 'stain 1.2 1.6, papers 4 3',
    plan: `
      bed      -       $carton  toilet  bed      -
      .        zombie  .        .       zombie   .
      bars     -       .        .       bars     -
      .        .       .        zombie  .        .
      desk     -       .        .       $files   $armyChest`,
  }),
  // the slush machine was the last thing to stop humming
  room(15, 'minimart', {
    floor: 'whiteTile',
    wall: 'wallTile',
    onWall: 'poster clock . poster',
    floorMarks: 'litter 3 2.5, puddle 4.4 3.4',
    plan: `
      $vending shelf   -       shelf   -       $fridge
      .        .       zombie  .       .       .
      shelf    -       .       shelf   -       .
      .        .       .       zombie  .       $carton
      trolley  .       .       .       counter -`,
  }),
  // Zhao was going to fix the bus and drive everybody out
  room(16, 'repairs', {
    floor: 'cement',
    wall: 'wallBrick',
    onWall: 'clock . . poster',
    floorMarks: 'stain 3 2.6, stain 4.2 3.4, skid 3 3.2',
    plan: `
      workbench -      tyres   $toolChest ladder
      .         .      .       .          zombie
      $toolChest .     car     -          .
      drum      .      .       .          .
      tyres     zombie .       .          $woodBox`,
  }),
  // the broth simmered for thirty years without a break
  room(17, 'noodles', {
    floor: 'checker',
    wall: 'wallWood',
    onWall: 'poster clock window',
    floorMarks: 'stain 2.4 2.2',
    plan: `
      stove    pot     $cupboard $fridge
      counter  -       .         .
      .        .       zombie    .
      table    -       table     -
      $carton  .       .         stool`,
  }),
  // the vault is open; the money was the one thing nobody took
  room(18, 'vault', {
    floor: 'marble',
    wall: 'wallSteel',
    onWall: '. vault .',
    floorMarks: 'papers 2.2 2.6, papers 3.6 3.2',
    plan: `
      $safe    .       .       .       $safe
      .        zombie  .       zombie  .
      bars     -       .       bars    -
      .        .       zombie  .       .
      $safe    desk    .       .       $files`,
  }),
  // eleven mugs, one birthday cake
  room(19, 'office', {
    floor: 'carpet',
    wall: 'wallWard',
    onWall: 'window clock window poster',
    floorMarks: 'papers 3 2, papers 5 3.6',
    plan: `
      $files   desk    -       desk    -       $files
      .        .       zombie  .       .       .
      plantPot desk    -       .       desk    -
      .        .       .       zombie  .       .
      seats    -       .       .       $vending plantPot`,
  }),
  // crates without labels, and a ledger that has them all
  room(20, 'smugglers', {
    floor: 'planks',
    wall: 'wallWood',
    onWall: '. . clock',
    floorMarks: 'papers 3.4 3.1',
    plan: `
      crateStack -       $safe    $armyChest crate
      .          .       zombie   .          .
      $woodBox   .       .        table      -
      drum       drum    .        .          zombie
      pallets    .       .        .          $armyChest`,
  }),
  // the night shift never clocked out
  room(21, 'factoryFloor', {
    floor: 'steel',
    wall: 'wallSteel',
    onWall: 'clock . . .',
    floorMarks: 'stain 2.6 2.2, stain 5 3.4',
    plan: `
      machine  -       .       machine  -        $toolChest .
      .        .       zombie  .        .        .          zombie
      workbench -      .       machine  -        .          pallets
      .        .       .       .        zombie   .          .
      $toolChest drum  .       .        .        .          $woodBox`,
  }),
  // the train to the coast: delayed
  room(22, 'waitingHall', {
    floor: 'marble',
    wall: 'wallTile',
    onWall: 'clock poster . window poster',
    floorMarks: 'papers 3 3.4, litter 5 2.2',
    plan: `
      $vending seats   -       .       seats   -        $vending
      .        .       zombie  .       .       .        .
      seats    -       .       suitcases seats -        $bag
      .        .       .       .       zombie  .        .
      $bag     .       zombie  .       .       .        suitcases`,
  }),
  // window 3 sold one last ticket, one way
  room(23, 'tickets', {
    floor: 'checker',
    wall: 'wallWood',
    onWall: 'clock . poster',
    floorMarks: 'papers 2.4 3',
    plan: `
      $safe    desk    -       $files
      .        .       zombie  .
      counter  -       .       stool
      .        .       .       .
      seats    -       .       $bag`,
  }),
  // "do not disturb", turned to the inside
  room(24, 'hotelRoom', {
    floor: 'carpet',
    wall: 'wallPaper',
    onWall: 'window poster window',
    floorMarks: 'rug 2.4 2.4',
    plan: `
      bed      -       floorLamp $wardrobe
      .        .       .         zombie
      suitcases .      tv        -
      $bag     .       .         toilet`,
  }),
  // the film went on to the end for an empty house
  room(25, 'auditorium', {
    floor: 'carpet',
    wall: 'wallBrick',
    onWall: '. screen .',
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
  room(26, 'arcade', {
    floor: 'carpet',
    wall: 'wallSteel',
    onWall: 'poster . clock . poster',
    floorMarks: 'litter 3 3',
    plan: `
      arcade   arcade  arcade  .       $vending
      .        .       .       zombie  .
      arcade   .       stool   .       arcade
      .        zombie  .       .       .
      $carton  sofa    -       .       $safe`,
  }),
  // boots by the pole, laces open
  room(27, 'firemen', {
    floor: 'cement',
    wall: 'wallBrick',
    onWall: 'clock . window .',
    floorMarks: 'puddle 3 3',
    plan: `
      lockers  -       bed     -       $toolChest
      .        .       .       .       zombie
      table    -       .       ladder  .
      .        zombie  .       .       $armyChest
      $carton  .       .       .       hydrant`,
  }),
  // backup complete. backup complete. backup complete.
  room(28, 'servers', {
    floor: 'steel',
    wall: 'wallSteel',
    onWall: '. clock . .',
    floorMarks: 'papers 2.6 3',
    plan: `
      server   server  server  server  $safe
      .        .       .       zombie  .
      server   server  .       desk    -
      .        .       .       .       .
      $files   .       zombie  .       $toolChest`,
  }),
  // half price, then half of that, then "please take it"
  room(29, 'counters', {
    floor: 'marble',
    wall: 'wallPaper',
    onWall: 'poster . clock . poster',
    floorMarks: 'litter 3 2.4, papers 5 3.4',
    plan: `
      $wardrobe counter -       .       counter -       $wardrobe
      .         .       zombie  .       .       .       .
      shelf     -       .       sofa    -       .       plantPot
      .         .       .       .       zombie  .       .
      $carton   trolley .       .       .       $bag    plantPot`,
  }),
  // the log: "lights on the water again"
  room(30, 'harbourWatch', {
    floor: 'planks',
    wall: 'wallWood',
    onWall: 'window clock window',
    floorMarks: 'papers 2.4 2.5',
    plan: `
      desk     -       $files  bed
      .        .       .       .
      drum     zombie  .       $woodBox
      $toolChest .     .       stool`,
  }),
  // sample 14 is missing, and so is the glass in front of it
  room(31, 'laboratory', {
    floor: 'lino',
    wall: 'wallSteel',
    onWall: 'clock . . window',
    floorMarks: 'puddle 3.4 2.6, papers 5 3.2',
    plan: `
      labBench -       server  labBench -        $medicine
      .        .       zombie  .        .        .
      labBench -       .       .        machine  -
      .        .       .       zombie   .        .
      $files   .       .       .        .        $safe`,
  }),
  // two cups, one still full
  room(32, 'teaRoom', {
    floor: 'wood',
    wall: 'wallWood',
    onWall: 'photo window photo',
    floorMarks: 'roundRug 2.5 2.5',
    plan: `
      $cupboard plantPot .       bookcase $cupboard
      .         .        .       .        .
      table     -        .       table    -
      .         zombie   .       .        zombie
      $carton   .        .       .        floorLamp`,
  }),
  // a novel, one page from its end
  room(33, 'study', {
    floor: 'wood',
    wall: 'wallPaper',
    onWall: 'window photo window',
    floorMarks: 'rug 2.4 2.5, papers 3.6 2',
    plan: `
      bookcase desk    -       $safe
      .        .       .       zombie
      sofa     -       .       floorLamp
      $files   .       .       $bag`,
  }),
  // the harvest came in; the harvesters did not
  room(34, 'granary', {
    floor: 'planks',
    wall: 'wallWood',
    onWall: '. window .',
    floorMarks: 'leaves 3 3, leaves 2 2',
    plan: `
      crateStack -      pallets $woodBox crateStack
      .          zombie .       .        .
      $woodBox   .      .       zombie   $toolChest
      drum       .      .       .        ladder`,
  }),
];

export type RoomName = (typeof rooms)[number]['name'];

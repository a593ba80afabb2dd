/**
 * Buildings of the outdoor maps. `pictureId` is the number of the picture ("build_7"). Buildings with a door can be
 * entered. `rooms` are the layouts that fit behind it.
 */
import type { RoomName } from './rooms';

/**
 * `door` and `rooms` are both optional, and the table below sets either both or neither. A door of
 * 0 is a real door in the middle of the picture, so test for undefined, not for a falsy value. A
 * door of -40 in a picture 264 wide is 92 px from its left edge.
 */
export interface Building {
  /**
   * Has to be set by hand, because it doesn't follow from the position in the table: the numbers
   * run from 1 to 30, and then `bridgeTower` has 47.
   */
  readonly pictureId: number;
  readonly name: string;
  readonly w: number;
  readonly h: number;
  /** Horizontal distance of the door from the picture's middle. */
  readonly door?: number;
  /**
   * Several buildings can share a layout, as `home` shows, and a list can have just one entry.
   * Room names are separate from building names, even where they match: the building `grocery` can
   * also lead to `storeroom`.
   */
  readonly rooms?: readonly RoomName[];
}

/** Height of the building's upper part, behind which units can walk. */
export const OCCLUSION_HEIGHT = 112;

/**
 * `satisfies` checks each entry against `Building`, while `as const` keeps the exact keys and
 * values. Entries without a door therefore have no `door` property in their type, so code that
 * looks up a building by a variable name must treat it as a `Building` before reading `door` or
 * `rooms`.
 */
export const BUILDINGS = {
  cottage: { pictureId: 1, name: '老街民居', w: 264, h: 262, door: -40, rooms: ['home', 'oldHome', 'kidsRoom'] },
  flats: { pictureId: 2, name: '家属楼', w: 330, h: 376, door: 0, rooms: ['flatshare', 'home', 'kidsRoom'] },
  grocery: { pictureId: 3, name: '老王杂货', w: 276, h: 274, door: 56, rooms: ['grocery', 'storeroom'] },
  market: { pictureId: 4, name: '菜市场', w: 420, h: 272, door: 0, rooms: ['marketHall', 'storeroom'] },
  hospital: { pictureId: 5, name: '人民医院', w: 440, h: 396, door: 0, rooms: ['ward', 'surgery', 'pharmacy'] },
  pharmacy: { pictureId: 6, name: '仁心药房', w: 262, h: 266, door: -52, rooms: ['pharmacy'] },
  school: { pictureId: 7, name: '第三小学', w: 440, h: 344, door: 0, rooms: ['classroom', 'reading'] },
  police: { pictureId: 8, name: '派出所', w: 340, h: 322, door: 0, rooms: ['policeDesk', 'cells'] },
  petrol: { pictureId: 9, name: '加油站', w: 360, h: 262, door: 96, rooms: ['minimart', 'repairs'] },
  store: { pictureId: 10, name: '惠民超市', w: 400, h: 284, door: 0, rooms: ['minimart', 'storeroom'] },
  noodles: { pictureId: 11, name: '陈记面馆', w: 262, h: 264, door: 48, rooms: ['noodles'] },
  bank: { pictureId: 12, name: '城市银行', w: 350, h: 318, door: 0, rooms: ['vault', 'office'] },
  warehouse: { pictureId: 13, name: '三号仓库', w: 420, h: 284, door: -60, rooms: ['storeroom', 'smugglers'] },
  factory: { pictureId: 14, name: '机械厂', w: 450, h: 352, door: 70, rooms: ['factoryFloor', 'storeroom'] },
  station: { pictureId: 15, name: '火车站', w: 470, h: 328, door: 0, rooms: ['waitingHall', 'tickets'] },
  hotel: { pictureId: 16, name: '迎宾旅社', w: 320, h: 392, door: 0, rooms: ['hotelRoom', 'home'] },
  cinema: { pictureId: 17, name: '红星影院', w: 380, h: 334, door: 0, rooms: ['auditorium'] },
  library: { pictureId: 18, name: '图书馆', w: 390, h: 314, door: 0, rooms: ['reading', 'office'] },
  arcade: { pictureId: 19, name: '电玩城', w: 290, h: 300, door: 0, rooms: ['arcade'] },
  fireStation: { pictureId: 20, name: '消防队', w: 390, h: 318, door: 128, rooms: ['firemen', 'repairs'] },
  garage: { pictureId: 21, name: '老赵修车', w: 320, h: 254, door: -66, rooms: ['repairs'] },
  office: { pictureId: 22, name: '天河大厦', w: 330, h: 430, door: 0, rooms: ['office', 'servers'] },
  mall: { pictureId: 23, name: '百货大楼', w: 470, h: 390, door: 0, rooms: ['counters', 'minimart'] },
  harbour: { pictureId: 24, name: '港务所', w: 290, h: 330, door: 30, rooms: ['harbourWatch', 'smugglers'] },
  lab: { pictureId: 25, name: '研究所', w: 420, h: 324, door: 0, rooms: ['laboratory', 'servers'] },
  teahouse: { pictureId: 26, name: '听雨茶楼', w: 320, h: 330, door: 0, rooms: ['teaRoom', 'oldHome'] },
  ruin: { pictureId: 27, name: '停工的楼', w: 320, h: 330 },
  closedShop: { pictureId: 28, name: '关门的铺子', w: 270, h: 258 },
  villa: { pictureId: 29, name: '江边别墅', w: 350, h: 296, door: -20, rooms: ['home', 'study'] },
  barn: { pictureId: 30, name: '农机棚', w: 330, h: 262, door: 0, rooms: ['granary', 'repairs'] },
  bridgeTower: { pictureId: 47, name: '守桥塔楼', w: 230, h: 470 },
} as const satisfies Record<string, Building>;

/**
 * Comes from the keys of the table, so a new building needs no second list. The chapters name
 * their `houses` with this type, so renaming or removing a key that they use is a type error there
 * until they are changed too.
 */
export type BuildingName = keyof typeof BUILDINGS;

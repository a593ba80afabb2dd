/*
 * Assembles the hub from many plain objects of methods and hands out one shared instance of it.
 * When the module loads, the objects are merged and copied onto the prototype of `GD`, so their
 * methods run with the hub as `this` and can call each other through it. The instance itself is
 * created on the first read of `GD.instance`. The WeChat methods are imported here only as types;
 * `startWechat` copies the real ones onto the instance it is given.
 */
import { director } from '../engine';
import { mergeUnique } from '../libs/tool/mergeUnique';
import { blindBox } from './events/blindBox';
import { carnival } from './events/carnival';
import { celebration } from './events/celebration';
import { events } from './events/events';
import { drawEvents } from './events/drawEvents';
import { killDrop } from './events/killDrop';
import { eventLegacy } from './events/legacy';
import { openBox } from './events/openBox';
import { turnTable } from './events/turnTable';
import { account } from './hub/account';
import { battlePass } from './hub/battlePass';
import { camp } from './hub/camp';
import { cards } from './hub/cards';
import { HubCore } from './hub/core';
import { crystals } from './hub/crystals';
import { days } from './hub/days';
import { delivery } from './offers/delivery';
import { funds } from './offers/funds';
import { gear } from './hub/gear';
import { gifts } from './offers/gifts';
import { guide } from './hub/guide';
import { heroes } from './hub/heroes';
import { gameService } from './hub/gameService';
import { ladderRecords } from './hub/ladderRecords';
import { ladders } from './hub/ladders';
import { modeTeams } from './hub/modeTeams';
import { hubLegacy } from './hub/legacy';
import { claims } from './offers/claims';
import { migrations } from './hub/migrations';
import { orders } from './hub/orders';
import { passes } from './hub/passes';
import { products } from './offers/products';
import { profile } from './hub/profile';
import { props } from './hub/props';
import type { publisher } from './hub/publisher';
import { recruiting } from './hub/recruiting';
import { refining } from './hub/refining';
import { research } from './hub/research';
import { resources } from './hub/resources';
import { save } from './hub/save';
import { scoreLadder } from './hub/scoreLadder';
import { damageBoards } from './hub/damageBoards';
import { seasons } from './hub/seasons';
import { shop } from './hub/shop';
import { start } from './hub/start';
import type { statistics } from './hub/statistics';
import { tasks } from './hub/tasks';
import { openingTimes } from './hub/openingTimes';

/** The hub's methods, grouped by subject. `mergeUnique` throws if two methods have the same name. */
const subjects = mergeUnique({
  account,
  battlePass,
  blindBox,
  camp,
  cards,
  carnival,
  celebration,
  claims,
  crystals,
  days,
  delivery,
  eventLegacy,
  events,
  drawEvents,
  funds,
  gear,
  gifts,
  guide,
  heroes,
  hubLegacy,
  killDrop,
  gameService,
  ladderRecords,
  ladders,
  modeTeams,
  migrations,
  openBox,
  orders,
  passes,
  products,
  profile,
  props,
  recruiting,
  refining,
  research,
  resources,
  save,
  scoreLadder,
  damageBoards,
  seasons,
  shop,
  start,
  tasks,
  turnTable,
  openingTimes,
});

/**
 * Derived from the merged object, so a subject added there appears in the type of `GD` without
 * further changes.
 */
type Subjects = typeof subjects;
/** Methods that only exist in the WeChat build. */
type WeChatSubjects = Partial<typeof publisher & typeof statistics>;

let hub: GD | null = null;
// After a reset, the next read of `instance` builds a new hub. References kept from before still
// point to the old one, and methods that `startWechat` put on the old instance are not carried
// over.
director._onTestReset(() => (hub = null));

/**
 * The game's central data hub. It contains the player's save, the managers, and the methods defined in the folders
 * `hub`, `events` and `offers`.
 */
export class GD extends HubCore {
  static get instance(): GD {
    // `hub` is assigned only once the constructor has returned. Reading `GD.instance` during
    // construction would therefore start a second construction.
    return (hub ??= new GD());
  }
}

/**
 * Merges with the class of the same name and produces no code; the copying below makes the
 * declared methods real. The WeChat methods are optional, so callers must allow for their absence.
 */
export interface GD extends Subjects, WeChatSubjects {}

// A method here hides one that `HubCore` defines on its prototype under the same name.
Object.assign(GD.prototype, subjects);

import { director } from '../director';
import { env } from '../env';
import { circlesOverlap, polygonOverlapsCircle, polygonsOverlap } from '../geometry';
import type { Collider } from './colliders';

/** Callbacks that a component may define for contacts of its node's colliders. */
export interface ContactListener {
  onCollisionEnter?(other: Collider, self: Collider): void;
  /** Called in each subsequent frame of the contact. */
  onCollisionStay?(other: Collider, self: Collider): void;
  onCollisionExit?(other: Collider, self: Collider): void;
}

type ContactEvent = keyof ContactListener;

export interface Contact {
  /** The older collider. */
  a: Collider;
  b: Collider;
  generationA: number;
  generationB: number;
  frame: number;
}

/**
 * The colliders of one group, sorted from left to right. Their bounding boxes are also stored in a flat array, which is
 * fast to search and enough to rule out most pairs.
 */
class Group {
  readonly all: Collider[] = [];
  maxWidth = 0;
  /** Left, right, bottom and top of each collider's bounding box. */
  boxes = new Float64Array(256);

  constructor(readonly name: string) {}

  refresh(): void {
    const { all } = this;
    // Insertion sort, because the list is still nearly sorted from the last frame.
    for (let i = 1; i < all.length; i++) {
      const c = all[i];
      const { x } = c._shape.box;
      let j = i - 1;
      for (; j >= 0 && all[j]._shape.box.x > x; j--) all[j + 1] = all[j];
      all[j + 1] = c;
    }
    this.maxWidth = 0;
    if (all.length * 4 > this.boxes.length) this.boxes = new Float64Array(all.length * 8);
    const { boxes } = this;
    for (let i = 0, o = 0; i < all.length; i++, o += 4) {
      const { x, y, width, height } = all[i]._shape.box;
      boxes[o] = x;
      boxes[o + 1] = x + width;
      boxes[o + 2] = y;
      boxes[o + 3] = y + height;
      if (width > this.maxWidth) this.maxWidth = width;
    }
  }
}

/**
 * Notifies nodes when their colliders overlap, but doesn't move them. Only pairs of groups that were added with
 * `addPair` are tested, and two colliders are skipped if neither has a listener.
 */
class CollisionSystem {
  /** Whether contacts are detected. Set when the game world opens. */
  enabled = false;

  private readonly groups: Group[] = [];
  private readonly pairs: [Group, Group][] = [];
  private readonly contacts: Contact[] = [];
  private readonly ended: Contact[] = [];
  private readonly spare: Contact[] = [];
  private readonly arrivals: Collider[] = [];
  private frame = 0;

  constructor() {
    director.on('collide', () => this.step());
    director._onTestReset(() => {
      this.enabled = false;
      for (const list of [...this.groups.map(({ all }) => all), this.contacts, this.arrivals]) list.length = 0;
    });
  }

  /** Enables contacts between two groups, or within one group if both names are the same. */
  addPair(a: string, b: string): void {
    const p = this.group(a);
    const q = this.group(b);
    const isKnown = this.pairs.some(([x, y]) => (x === p && y === q) || (x === q && y === p));
    if (!isKnown) this.pairs.push([p, q]);
  }

  private group(name: string): Group {
    let group = this.groups.find((g) => g.name === name);
    if (!group) this.groups.push((group = new Group(name)));
    return group;
  }

  /** @internal */
  _add(c: Collider): void {
    this.arrivals.push(c);
  }

  private step(): void {
    if (!this.enabled) return;
    this.frame++;
    this.updateGroups();
    for (let i = 0; i < this.pairs.length; i++) this.compare(this.pairs[i][0], this.pairs[i][1]);
    this.endContacts();
  }

  /** Moves colliders to the group of their node, removes those that have left the scene, and updates the shapes. */
  private updateGroups(): void {
    const { groups, arrivals } = this;
    for (let g = 0; g < groups.length; g++) {
      const { all, name } = groups[g];
      let count = 0;
      for (let i = 0; i < all.length; i++) {
        const c = all[i];
        if (!c._live) continue;
        if (c.node.group === name) all[count++] = c;
        else arrivals.push(c);
      }
      all.length = count;
    }
    for (let i = 0; i < arrivals.length; i++) {
      const c = arrivals[i];
      if (!c._live) continue;
      c.invalidateShape();
      const { all } = this.group(c.node.group);
      if (!all.includes(c)) all.push(c);
    }
    arrivals.length = 0;
    for (let g = 0; g < groups.length; g++) {
      const { all } = groups[g];
      for (let i = 0; i < all.length; i++) {
        if (all[i]._componentCount !== all[i].node.components.length) findListeners(all[i]);
        all[i]._refresh();
      }
      groups[g].refresh();
    }
  }

  private compare(some: Group, others: Group): void {
    const { all, boxes } = some;
    const { all: otherColliders, boxes: otherBoxes, maxWidth } = others;
    let first = 0;
    for (let i = 0; i < all.length; i++) {
      if (!all[i].enabled) continue;
      const left = boxes[i * 4];
      const right = boxes[i * 4 + 1];
      const bottom = boxes[i * 4 + 2];
      const top = boxes[i * 4 + 3];
      if (some === others) first = i + 1;
      else while (first < otherColliders.length && otherBoxes[first * 4] < left - maxWidth) first++;
      for (let j = first; j < otherColliders.length && otherBoxes[j * 4] <= right; j++) {
        const o = j * 4;
        if (left > otherBoxes[o + 1] || bottom > otherBoxes[o + 3] || otherBoxes[o + 2] > top) continue;
        this.test(all[i], otherColliders[j]);
      }
    }
  }

  private test(a: Collider, b: Collider): void {
    if (!(a._hasListener || b._hasListener) || !b.enabled || !a._live || !b._live || a.node === b.node) return;
    if (overlap(a, b)) this.touch(a, b);
  }

  private touch(a: Collider, b: Collider): void {
    if (a.id > b.id) [a, b] = [b, a];
    let contact = this.find(a, b);
    if (contact) {
      contact.frame = this.frame;
      if (contact.generationA === a._generation && contact.generationB === b._generation) {
        if (a._hasStayListener || b._hasStayListener) this.notify(contact, 'onCollisionStay');
        return;
      }
      // One of the colliders has left the scene and returned since the last frame, so this is a new contact.
      this.notify(contact, 'onCollisionExit');
    } else {
      contact = this.spare.pop() ?? ({} as Contact);
      contact.a = a;
      contact.b = b;
      contact.frame = this.frame;
      a._contacts.push(contact);
      this.contacts.push(contact);
    }
    contact.generationA = a._generation;
    contact.generationB = b._generation;
    this.notify(contact, 'onCollisionEnter');
  }

  private find(a: Collider, b: Collider): Contact | null {
    const known = a._contacts;
    for (let i = 0; i < known.length; i++) if (known[i].b === b) return known[i];
    return null;
  }

  /** Ends a contact if its colliders have moved apart, or if one of them has been disabled, pooled or destroyed. */
  private endContacts(): void {
    const { contacts, ended } = this;
    let kept = 0;
    for (let i = 0; i < contacts.length; i++) {
      const contact = contacts[i];
      if (contact.frame === this.frame) contacts[kept++] = contact;
      else ended.push(contact);
    }
    contacts.length = kept;
    for (let i = 0; i < ended.length; i++) {
      const contact = ended[i];
      const known = contact.a._contacts;
      known[known.indexOf(contact)] = known[known.length - 1];
      known.pop();
      this.notify(contact, 'onCollisionExit');
      this.spare.push(contact);
    }
    ended.length = 0;
  }

  private notify(contact: Contact, event: ContactEvent): void {
    const { a, b } = contact;
    call(a, b, event);
    call(b, a, event);
  }
}

function findListeners(c: Collider): void {
  const { components } = c.node;
  c._componentCount = components.length;
  c._hasListener = components.some((x) => {
    const l = x as ContactListener;
    return !!(l.onCollisionEnter || l.onCollisionStay || l.onCollisionExit);
  });
  c._hasStayListener = components.some((x) => (x as ContactListener).onCollisionStay);
}

/**
 * Calls a node's contact handlers. Nodes that have left the scene still receive `onCollisionExit`, but destroyed ones
 * don't.
 */
function call(self: Collider, other: Collider, event: ContactEvent): void {
  if (!self.node.valid || (event !== 'onCollisionExit' && !(self._live && other._live))) return;
  const list = self.node.components;
  for (let i = 0; i < list.length; i++) {
    try {
      (list[i] as ContactListener)[event]?.(other, self);
    } catch (error) {
      env.onError(error);
    }
  }
}

function overlap(a: Collider, b: Collider): boolean {
  const p = a._shape;
  const q = b._shape;
  if (p.radius > 0) {
    return q.radius > 0
      ? circlesOverlap(p.center, p.radius, q.center, q.radius)
      : polygonOverlapsCircle(q.points, p.center, p.radius);
  }
  return q.radius > 0 ? polygonOverlapsCircle(p.points, q.center, q.radius) : polygonsOverlap(p.points, q.points);
}

export const collisions = new CollisionSystem();

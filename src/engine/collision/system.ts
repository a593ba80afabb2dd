import { director } from '../director';
import { env } from '../env';
import { circlesMeet, polygonMeetsCircle, polygonsMeet } from '../geometry';
import type { Collider } from './colliders';

/** What a component may define to hear of contacts of its node's colliders. */
export interface ContactListener {
  onCollisionEnter?(other: Collider, self: Collider): void;
  /** Every frame while they touch. */
  onCollisionStay?(other: Collider, self: Collider): void;
  onCollisionExit?(other: Collider, self: Collider): void;
}

type Callback = keyof ContactListener;

export interface Contact {
  /** The older one. */
  a: Collider;
  b: Collider;
  lifeA: number;
  lifeB: number;
  frame: number;
}

/**
 * Tells nodes whose colliders overlap; pushes nothing. Groups that never meet are skipped before any test, and so are
 * pairs in which nobody listens.
 */
class CollisionSystem {
  /** The battle switches it on. */
  enabled = false;

  private readonly groups = new Map<string, Collider[]>();
  private readonly meetings: [string, string][] = [];
  private readonly contacts: Contact[] = [];
  private readonly ended: Contact[] = [];
  private readonly spare: Contact[] = [];
  private arrivals: Collider[] = [];
  private frame = 0;

  constructor() {
    director.on('collide', () => this.step());
  }

  /** Lets two groups meet (or one group itself). */
  meet(a: string, b: string): void {
    if (!this.meetings.some(([p, q]) => (p === a && q === b) || (p === b && q === a))) this.meetings.push([a, b]);
  }

  /** @internal */
  _add(c: Collider): void {
    this.arrivals.push(c);
  }

  private step(): void {
    if (!this.enabled) return;
    this.frame++;
    this.settle();
    for (const [p, q] of this.meetings) {
      const a = this.groups.get(p);
      const b = this.groups.get(q);
      if (!a?.length || !b?.length) continue;
      if (a === b) this.within(a);
      else this.between(a, b);
    }
    this.endOld();
  }

  /** New colliders join the list of their node's group, gone ones leave, moved ones get their new place. */
  private settle(): void {
    for (const [group, list] of this.groups) {
      let kept = 0;
      for (let i = 0; i < list.length; i++) {
        const c = list[i];
        if (!c._live) continue;
        if (c.node.group !== group) {
          this.arrivals.push(c);
          continue;
        }
        if (c._heard !== c.node.components.length) listen(c);
        c._refresh();
        list[kept++] = c;
      }
      list.length = kept;
    }
    if (!this.arrivals.length) return;
    const now = this.arrivals;
    this.arrivals = [];
    for (const c of now) {
      if (!c._live) continue;
      const group = c.node.group;
      let list = this.groups.get(group);
      if (!list) this.groups.set(group, (list = []));
      if (list.includes(c)) continue;
      listen(c);
      c.reshape();
      c._refresh();
      list.push(c);
    }
  }

  private within(list: Collider[]): void {
    for (let i = 0; i < list.length; i++) {
      const a = list[i];
      if (!a.enabled) continue;
      for (let j = i + 1; j < list.length; j++) this.test(a, list[j]);
    }
  }

  private between(list: Collider[], others: Collider[]): void {
    for (let i = 0; i < list.length; i++) {
      const a = list[i];
      if (!a.enabled) continue;
      for (let j = 0; j < others.length; j++) this.test(a, others[j]);
    }
  }

  private test(a: Collider, b: Collider): void {
    if (a._minX > b._maxX || b._minX > a._maxX || a._minY > b._maxY || b._minY > a._maxY) return;
    if (!(a._listens || b._listens) || !b.enabled || !a._live || !b._live || a.node === b.node) return;
    if (overlap(a, b)) this.touch(a, b);
  }

  private touch(a: Collider, b: Collider): void {
    if (a.id > b.id) [a, b] = [b, a];
    let contact = this.find(a, b);
    if (contact) {
      contact.frame = this.frame;
      if (contact.lifeA === a._life && contact.lifeB === b._life) {
        this.tell(contact, 'onCollisionStay');
        return;
      }
      // One of them has been away meanwhile.
      this.tell(contact, 'onCollisionExit');
    } else {
      contact = this.spare.pop() ?? ({} as Contact);
      contact.a = a;
      contact.b = b;
      contact.frame = this.frame;
      a._contacts.push(contact);
      this.contacts.push(contact);
    }
    contact.lifeA = a._life;
    contact.lifeB = b._life;
    this.tell(contact, 'onCollisionEnter');
  }

  private find(a: Collider, b: Collider): Contact | null {
    const known = a._contacts;
    for (let i = 0; i < known.length; i++) if (known[i].b === b) return known[i];
    return null;
  }

  /** A collider that moved away, was switched off, pooled or destroyed owes its partner an exit. */
  private endOld(): void {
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
      this.tell(contact, 'onCollisionExit');
      this.spare.push(contact);
    }
    ended.length = 0;
  }

  private tell(contact: Contact, what: Callback): void {
    const { a, b } = contact;
    call(a, b, what);
    call(b, a, what);
  }

  /** @internal */
  _reset(): void {
    this.enabled = false;
    this.groups.clear();
    this.contacts.length = 0;
    this.arrivals.length = 0;
  }
}

function listen(c: Collider): void {
  const { components } = c.node;
  c._heard = components.length;
  c._listens = components.some((x) => {
    const l = x as ContactListener;
    return !!(l.onCollisionEnter || l.onCollisionStay || l.onCollisionExit);
  });
}

/** Those that are gone hear of their last exit only while they still exist. */
function call(self: Collider, other: Collider, what: Callback): void {
  if (!self.node.valid || (what !== 'onCollisionExit' && !(self._live && other._live))) return;
  const list = self.node.components;
  for (let i = 0; i < list.length; i++) {
    try {
      (list[i] as ContactListener)[what]?.(other, self);
    } catch (error) {
      env.fault(error);
    }
  }
}

function overlap(a: Collider, b: Collider): boolean {
  const p = a._shape;
  const q = b._shape;
  if (p.radius > 0) {
    return q.radius > 0
      ? circlesMeet(p.center, p.radius, q.center, q.radius)
      : polygonMeetsCircle(q.points, p.center, p.radius);
  }
  return q.radius > 0 ? polygonMeetsCircle(p.points, q.center, q.radius) : polygonsMeet(p.points, q.points);
}

export const collisions = new CollisionSystem();

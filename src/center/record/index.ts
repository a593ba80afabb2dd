import { activities, type ActivitiesRecord } from './activities';
import { gear, type GearRecord } from './gear';
import { heroes, type HeroesRecord } from './heroes';
import { modes, type ModesRecord } from './modes';
import { offers, type OffersRecord } from './offers';
import type { Time } from './parts';
import { profile, type ProfileRecord } from './profile';
import { resources, type ResourceRecord } from './resources';
import { tasks, type TasksRecord } from './tasks';

export * from './activities';
export * from './gear';
export * from './heroes';
export * from './modes';
export * from './offers';
export * from './parts';
export * from './profile';
export * from './resources';
export * from './tasks';

/** The player's save. */
export interface NetData
  extends
    ProfileRecord,
    ResourceRecord,
    HeroesRecord,
    GearRecord,
    ModesRecord,
    TasksRecord,
    OffersRecord,
    ActivitiesRecord {}

/** Creates a new save. The fields must keep this order, because the digest is calculated from the save's text. */
export const newNetData = (now: Time): NetData => ({
  ...profile(),
  ...resources(),
  ...heroes(),
  ...gear(),
  ...modes(),
  ...tasks(),
  ...offers(now),
  ...activities(now),
});

/** The save as it is stored and uploaded. */
export interface SaveEnvelope {
  /** Version of the format, the same as `netData.v`. */
  v: number;
  netData: NetData;
  /** Digest of `netData`. Empty until the save is written for the first time. */
  hm: string;
}

/*
 * Builds the objects that hold what the page knows of one room, and gives them out as one record.
 * Several of them work on each other's state, so the instances in the record are the very ones
 * that were passed to their constructors.
 */
import { ActionQueue } from './features/ActionQueue';
import { Features } from './features/Features';
import { FishTable } from './fish/FishTable';
import { Inventory } from './hosted-requests/Inventory';
import { RoomExchange } from './hosted-requests/RoomExchange';
import { Members } from './members/Members';
import type { PageRoom } from './PageRoom';
import { LockTargets } from './shots/LockTargets';
import { PaidFire } from './shots/PaidFire';
import { Shots } from './shots/Shots';

/** All that the page keeps of a room. Each part owns what it knows; the room's news pass through several of them. */
export interface AdapterParts {
  readonly room: PageRoom;
  readonly fish: FishTable;
  readonly members: Members;
  readonly shots: Shots;
  readonly locks: LockTargets;
  /**
   * Reads the own player's weapon from `members` and asks `locks` for a target, so it depends on
   * both being kept up to date.
   */
  readonly fire: PaidFire;
  readonly features: Features;
  readonly actions: ActionQueue;
  readonly inventory: Inventory;
  readonly exchange: RoomExchange;
}

/**
 * What others depend on is built first: `fish` before `locks`, and `members` and `locks` before
 * `fire`. A second instance of one of them would miss the updates made through the record.
 */
export function partsFor(room: PageRoom): AdapterParts {
  const fish = new FishTable();
  const members = new Members(room.ownSeat);
  const locks = new LockTargets(room, fish);
  const features = new Features(room.ownSeat);
  return {
    room,
    fish,
    members,
    shots: new Shots(),
    locks,
    fire: new PaidFire(room, members, locks),
    features,
    actions: new ActionQueue(room, features),
    inventory: new Inventory(room, features),
    exchange: new RoomExchange(room, members),
  };
}

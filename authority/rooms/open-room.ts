/*
 * Builds a room and drives it through time. `openRoom` must come first; then `stepRoom` is called
 * with each new moment, and `room.now` holds the moment of the step before while the parts play.
 */
import type { CatalogTier } from '../../v2/src/records/hall';
import type { ServerMs } from '../../v2/src/records/authority';
import type { Random } from '../random';
import { attemptAll } from './attempt-all';
import { forgetEvents } from './events';
import { stepShots } from './hits';
import type { GameRules, Room } from './room';
import { forgetGone } from './seating';
import { fillRoom, stepFish } from './shoals';
import { noteSeen } from './shooting';

export interface RoomOptions {
  id: string;
  rules: GameRules;
  tier: CatalogTier;
  random: Random;
  show?: string | undefined;
}

export function openRoom({ id, rules, tier, random, show }: RoomOptions, now: ServerMs): Room {
  const room: Room = {
    id,
    epoch: 1,
    rules,
    bets: tier.betUnits.map(Number),
    random,
    show,
    seats: [],
    fish: new Map(),
    prey: new Set(),
    seen: new Map(),
    shots: new Set(),
    events: [],
    features: [],
    tick: 0,
    now,
    paused: false,
    lastFish: 0,
    lastShot: 0,
    lastEvent: 0,
    nextShoalAt: now,
  };
  // Features take the finished record, and their order counts: the first that offers a prize for a
  // hit decides it.
  for (const feature of rules.features) room.features.push(feature(room));
  fillRoom(room, now);
  return room;
}

/** Plays the room on to `now`, also when a part of it fails. */
export function stepRoom(room: Room, now: ServerMs): void {
  // Fish move first, so that shots meet them where they are at `now`.
  const steps = [stepFish, stepShots, ...room.features.map((feature) => () => feature.step?.(now))];
  try {
    attemptAll(steps, (step) => step(room, now));
  } finally {
    forgetGone(room, now);
    forgetEvents(room, now);
    // Set last, because shots that chase a target fly for `now - room.now`. It is set after a
    // failure too, or the next step would count the same time twice.
    room.now = now;
    noteSeen(room, now);
  }
}

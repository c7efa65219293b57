import type { CatalogTier } from '../../v2/src/records/hall';
import type { ServerMs } from '../../v2/src/records/authority';
import type { Random } from '../random';
import { forgetEvents } from './events';
import { stepShots } from './hits';
import type { GameRules, Room } from './room';
import { forgetGone } from './seating';
import { fillRoom, stepFish } from './shoals';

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
  for (const feature of rules.features) room.features.push(feature(room));
  fillRoom(room, now);
  return room;
}

/** Plays the room on to `now`. */
export function stepRoom(room: Room, now: ServerMs): void {
  stepFish(room, now);
  stepShots(room, now);
  for (const feature of room.features) feature.step?.(now);
  forgetGone(room, now);
  forgetEvents(room, now);
  room.now = now;
}

import { reachesInto } from '../../v2/src/combat/fishingGeometry';
import type { Fields } from '../../v2/src/primitives';
import type { ServerMs } from '../../v2/src/records/authority';
import { award, giveBack, spend } from '../accounts/purse';
import { attemptAll } from './attempt-all';
import { ofSeat, tell } from './events';
import { toldSymbol } from './fish-fields';
import { directionTo, distance, FIELD, flightAt, touchedAt } from './flight';
import type { Fish, Hit, Prize, Room, Shot, Weapon } from './room';

/** A shot that has hit nothing by then gives its stake back. */
const FLIGHT_MS = 5000;
/** Half a bullet's width. */
const BULLET = 20;

/** In the room, on its way, and at least partly on the field. */
export const inReach = (room: Room, fish: Fish): boolean => inView(room, fish, FIELD.width);

/** As `inReach`, for a screen that shows so much of the sea: a phone's reaches past both ends of the field. */
export function inView(room: Room, { id, bornAt, place, species }: Fish, width: number): boolean {
  const x = place.x + (width - FIELD.width) / 2;
  const view = { width, height: FIELD.height };
  return room.fish.has(id) && room.now >= bornAt && reachesInto(view, { x, y: place.y }, species.radius);
}

/** Does the work for every shot. One that can't be played gives its stake back, and all others play on. */
export function forEachShot(room: Room, work: (shot: Shot) => void): void {
  attemptAll(room.shots, (shot) => {
    try {
      work(shot);
    } catch (error) {
      if (room.shots.delete(shot)) giveBack(shot.seat.purse, shot.weapon.cost);
      throw error;
    }
  });
}

/** Moves every shot on to `now` and settles what it touches on the way. */
export function stepShots(room: Room, now: ServerMs): void {
  forEachShot(room, (shot) => {
    const from = shot.place;
    if (shot.target && !inView(room, shot.target, shot.seat.view)) flyOn(shot, Math.max(room.now, shot.launchedAt));
    if (shot.target) chase(room, shot, shot.target, now);
    else {
      Object.assign(shot, flightAt(shot.flight, now));
      touch(room, shot, from, now);
    }
    if (room.shots.has(shot) && now - shot.launchedAt >= FLIGHT_MS) miss(room, shot, now);
  });
}

/** Its target is gone: from here it flies straight. */
function flyOn(shot: Shot, since: ServerMs): void {
  shot.target = undefined;
  shot.flight = { ...shot.flight, from: shot.place, direction: shot.direction, since };
}

function chase(room: Room, shot: Shot, target: Fish, now: ServerMs): void {
  const { speed, winks } = shot.weapon;
  const step = winks ? Infinity : (speed * (now - Math.max(room.now, shot.launchedAt))) / 1000;
  const gap = distance(shot.place, target.place);
  shot.direction = directionTo(shot.place, target.place);
  const move = Math.min(step, gap);
  shot.place = { x: shot.place.x + shot.direction.x * move, y: shot.place.y + shot.direction.y * move };
  if (gap - step <= target.species.radius / 2) strike(room, { shot, fish: target, at: now, place: shot.place });
}

function touch(room: Room, shot: Shot, from: Shot['place'], now: ServerMs): void {
  const { rules } = room;
  const touched: { fish: Fish; share: number }[] = [];
  for (const fish of room.fish.values()) {
    const share = touchedAt(from, shot.place, fish.place, fish.species.radius + BULLET);
    if (share === undefined || now < fish.bornAt || shot.touched.has(fish.id)) continue;
    if (rules.canHit(fish, shot.weapon)) touched.push({ fish, share });
  }
  touched.sort((a, b) => a.share - b.share);
  for (const { fish, share } of touched) {
    const place = { x: from.x + (shot.place.x - from.x) * share, y: from.y + (shot.place.y - from.y) * share };
    if (room.shots.has(shot) && room.fish.has(fish.id)) strike(room, { shot, fish, at: now, place });
  }
}

/** A fish is hit: the stake is spent, and chance decides whether it is caught. */
function strike(room: Room, hit: Hit): void {
  const { shot, fish, at, place } = hit;
  const { seat, weapon } = shot;
  shot.touched.add(fish.id);
  if (!weapon.piercing) room.shots.delete(shot);
  spend(seat.purse, weapon.cost);

  const prize = prizeOf(room, hit);
  const units = unitsOf(prize);
  const shown = room.show !== undefined && fish.species.shows === room.show && !prize.grows;
  const captured = shown || isWon(room, weapon, prize);
  const outcome = captured ? capture(room, shot, prize, units) : { captured, reward: '0' };
  const further = followUp(room, shot, hit);
  tell(room, {
    kind: 'impact',
    ...endFields(shot),
    at,
    position: place,
    fishId: fish.id,
    symbolId: toldSymbol(fish.species),
    multiple: prize.multiple,
    ...outcome,
    ...further,
    balanceUnits: String(seat.purse.balance),
    projectileEnded: !room.shots.has(shot),
  });
}

const unitsOf = ({ parts }: Prize) => parts.reduce((sum, { units }) => sum + units, 0);

/** Whether chance lets a hit win its prize. Of a shot that hits several fish at once, each has a share of the stake. */
export function isWon({ rules, random }: Room, { cost, stake }: Weapon, prize: Prize, hits = 1): boolean {
  const share = rules.returnShare - (cost > 0 ? rules.setAside : 0);
  return random() * (prize.worth ?? unitsOf(prize)) < (share * stake) / hits;
}

export function prizeOf(room: Room, hit: Hit): Prize {
  for (const feature of room.features) {
    const prize = feature.prize?.(hit);
    if (prize) return prize;
  }
  return plainPrize(hit);
}

/** The fish itself, whatever it would bring. */
export const plainPrize = ({ fish, shot }: Hit): Prize => ({
  parts: [{ fish, units: fish.multiple * shot.weapon.power }],
  multiple: fish.multiple,
});

function capture(room: Room, { seat }: Shot, prize: Prize, units: number): Fields {
  award(seat.purse, units);
  for (const { fish } of prize.parts) room.fish.delete(fish.id);
  const parts = prize.parts.map(({ fish, units: reward }, index) => ({
    fishId: fish.id,
    symbolId: toldSymbol(fish.species),
    reward: String(reward),
    position: fish.place,
    multiple: index === 0 ? prize.multiple : fish.multiple,
  }));
  return { captured: true, reward: String(units), ...(parts.length > 1 && { parts }), ...prize.win?.() };
}

/** Ends a shot without a hit: it costs nothing. */
export function miss(room: Room, shot: Shot, now: ServerMs): void {
  const { seat, weapon, place } = shot;
  room.shots.delete(shot);
  giveBack(seat.purse, weapon.cost);
  const further = followUp(room, shot, undefined);
  tell(room, {
    kind: 'remove',
    ...endFields(shot),
    at: now,
    position: place,
    captured: false,
    reward: '0',
    refundCost: String(weapon.cost),
    ...further,
    balanceUnits: String(seat.purse.balance),
    projectileEnded: true,
  });
}

/** What the features have to say of a hit, or of a shot that has hit nothing. */
export const followUp = (room: Room, shot: Shot, hit: Hit | undefined): Fields =>
  Object.assign({}, ...attemptAll(room.features, (feature) => feature.after?.(shot, hit)));

const endFields = ({ id, seat, order, weapon }: Shot) => ({
  ...ofSeat(seat),
  shotSeq: order.seq,
  projectileId: id,
  power: weapon.power,
  nativeWeaponType: weapon.type,
  free: weapon.grantId !== undefined,
  ...(weapon.grantId !== undefined && { grantId: weapon.grantId }),
});

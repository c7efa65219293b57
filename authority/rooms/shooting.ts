import { fail, requireValue } from '../../v2/src/primitives';
import type { ServerMs } from '../../v2/src/records/authority';
import type { FireReply } from '../../v2/src/records/room-packet';
import { giveBack, hold } from '../accounts/purse';
import { ofSeat, tell } from './events';
import { FIELD, launchFrom } from './flight';
import { inView } from './hits';
import type { FireOrder, Fish, Room, Seat, Shot, Weapon } from './room';

/** Shots may arrive this much closer together than they were sent; the pace over time stays. */
const JITTER_MS = 100;
const SHOTS_PER_SEAT = 60;
/** So far may a player's picture lie behind. */
const SEEN_LATE_MS = 500;

/** Takes the stake and launches a shot, or refuses and changes nothing. */
export function fire(room: Room, seat: Seat, order: FireOrder, now: ServerMs): FireReply {
  requireValue(!room.paused, 'SERVER_DRAINING');
  requireValue(order.seq > seat.lastSeq, 'SEQ_TOO_OLD');
  requireValue(now >= seat.readyAt - JITTER_MS, 'FIRE_TOO_FAST');
  const weapon = weaponOf(room, seat, order);
  const target = targetOf(room, order, weapon);
  const flying = [...room.shots].filter((shot) => shot.seat === seat).length;
  requireValue(flying < SHOTS_PER_SEAT, 'PROJECTILE_LIMIT');
  hold(seat.purse, weapon.cost);

  if (target) widenView(room, seat, target);
  seat.lastSeq = order.seq;
  seat.readyAt = Math.max(now, seat.readyAt) + weapon.intervalMs;
  const { muzzle, direction } = launchFrom(seat.number, target?.place ?? order.aim);
  const shot: Shot = {
    id: `shot_${++room.lastShot}`,
    seat,
    order,
    weapon,
    launchedAt: now,
    flight: { from: muzzle, direction, speed: weapon.speed, since: now },
    place: muzzle,
    direction,
    target,
    touched: new Set(),
  };
  room.shots.add(shot);
  try {
    for (const feature of room.features) feature.launched?.(shot);
  } catch (error) {
    room.shots.delete(shot);
    giveBack(seat.purse, weapon.cost);
    throw error;
  }

  const balanceUnits = String(seat.purse.balance);
  const costUnits = String(weapon.cost);
  const paid = { costUnits, shotIntervalMs: weapon.intervalMs, balanceUnits };
  tell(room, { kind: 'launch', ...shotFields(shot), at: now, mode: order.mode, ...paid });
  return { seq: order.seq, at: now, acceptedAt: now, ...paid };
}

function weaponOf(room: Room, seat: Seat, order: FireOrder): Weapon {
  for (const feature of room.features) {
    const weapon = feature.arm?.(seat, order);
    if (weapon) return weapon;
  }
  requireValue(room.bets.includes(order.power), 'BET_NOT_ALLOWED');
  return room.rules.arm(order, room);
}

const widestView = ({ rules }: Room): number => rules.widestView ?? FIELD.width;

/** Whether any player may see the fish. */
const isShown = (room: Room, fish: Fish): boolean => inView(room, fish, widestView(room));

/** He sees what he locks. His shots follow a fish no further than that: beyond it they would hit unseen. */
function widenView(room: Room, seat: Seat, { place }: Fish): void {
  const width = 2 * Math.abs(place.x - FIELD.width / 2);
  seat.view = Math.min(Math.max(seat.view, width), widestView(room));
}

/** A fish that has just gone still swims before the player who fires at it: such a shot flies to its aim. */
function targetOf(room: Room, { targetFishId, targetGeneration }: FireOrder, weapon: Weapon): Fish | undefined {
  if (targetFishId === undefined) return undefined;
  const { rules } = room;
  const fish = room.fish.get(targetFishId);
  if (!fish || !isShown(room, fish)) return room.seen.has(targetFishId) ? undefined : fail(rules.targetGone);
  const isSame = targetGeneration === undefined || targetGeneration === fish.generation;
  return isSame && rules.canHit(fish, weapon) ? fish : fail(rules.targetGone);
}

/** Notes which fish players may see now, and forgets those that nobody sees any more. */
export function noteSeen(room: Room, now: ServerMs): void {
  for (const fish of room.fish.values()) if (isShown(room, fish)) room.seen.set(fish.id, now);
  for (const { id } of room.prey) room.seen.set(id, now);
  for (const [id, at] of room.seen) if (now - at > SEEN_LATE_MS) room.seen.delete(id);
}

/** What launch events and projectile rows share. */
export function shotFields({ id, seat, order, weapon, target, place, direction }: Shot) {
  return {
    ...ofSeat(seat),
    shotSeq: order.seq,
    projectileId: id,
    power: weapon.power,
    nativeWeaponType: weapon.type,
    position: place,
    direction,
    speed: weapon.speed,
    aim: order.aim,
    free: weapon.grantId !== undefined,
    ...(weapon.grantId !== undefined && { grantId: weapon.grantId }),
    ...(target && { targetFishId: target.id, targetGeneration: target.generation }),
    ...weapon.launch,
  };
}

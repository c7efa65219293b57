/*
 * Turns a fired shot into the launch body for the views and notes what later events of that shot
 * need. The shot and its wager are stored under a key of session and sequence number, the key by
 * which impacts find and forget the shot. The path is worked out from position, direction and
 * speed, and the same calculation serves again when a shot loses its target and flies on.
 */
import { creditUnits } from '../../../../src/numeric/money';
import { weaponFlight } from '../../../../src/pym/weapon-flight';
import type { AuthorityPlayer } from '../../../../src/records/authority';
import type { PymLaunchBody, PymProjectile } from '../../../../src/records/pym';
import { shotKey } from '../../../../src/projection/shot-key';
import type { PymMemory } from '../memory';
import { magazineOf } from '../room';
import type { PymRoomEvent, PymRoomState } from '../room-state';

const BOUNCES = 16;
/** Any point along the direction will do as an aim. */
const AIM_DISTANCE = 1000;

export const isDigits = (value: unknown): value is string => typeof value === 'string' && /^[0-9]+$/.test(value);

/** A projectile's way from where an event puts it. */
export function projectileOf(event: PymRoomEvent, { bounds }: PymRoomState): PymProjectile {
  // The event must carry position, direction and speed; the cast only tells the compiler so and
  // checks nothing.
  const { position, direction, speed } = event as Required<PymRoomEvent>;
  // From (100, 50) with direction (0.6, -0.8) the aim is (700, -750).
  const aim = { x: position.x + direction.x * AIM_DISTANCE, y: position.y + direction.y * AIM_DISTANCE };
  const edges = bounds && { left: bounds.minX, right: bounds.maxX, top: bounds.minY, bottom: bounds.maxY };
  return {
    id: event.projectileId!,
    startDelayMs: 0,
    flight: weaponFlight(position, aim, { speed, bounces: BOUNCES }, edges),
    speed,
  };
}

/** Takes note of a shot, which flies from now on. */
export function launchOf(
  memory: PymMemory,
  state: PymRoomState,
  event: PymRoomEvent,
  player: AuthorityPlayer,
): PymLaunchBody {
  const { sessionId, seat } = player;
  const { mode: pymMode = 'normal', costUnits, targetFishId, targetGeneration } = event;
  const power = event.power!;
  const key = shotKey(sessionId, event.shotSeq);
  // Who has fired last is forgotten last.
  memory.loadouts.delete(sessionId);
  // A Map keeps a key's old place when it is set again, so only the delete before this moves the
  // session to the end.
  memory.loadouts.set(sessionId, { power, mode: pymMode });
  // A cost that is absent or not plain digits notes no wager, but the shot itself is still kept.
  if (isDigits(costUnits)) memory.wagers.set(key, { baseBetUnits: creditUnits(power), costUnits });
  // The whole event is kept, because a hit later reads its position, power and weapon type from
  // it.
  memory.shots.set(key, event);
  const pymViewportWidth = memory.viewportWidths.get(key);
  return {
    roomId: state.roomId,
    epoch: state.epoch,
    sessionId,
    seq: event.shotSeq!,
    seat,
    power,
    balance: event.balanceUnits ?? player.balanceUnits,
    at: event.at,
    pymMode,
    shotIntervalMs: event.shotIntervalMs ?? memory.game.shotIntervalMs,
    combat: {
      weaponId: 1,
      projectiles: [projectileOf(event, state)],
      mechanic: {
        pymMode,
        ...(targetFishId !== undefined && { targetFishId, targetGeneration }),
        ...(event.pymMovement === 'wink' && { pymMovement: 'wink' }),
        ...(pymViewportWidth !== undefined && { pymViewportWidth }),
        dragon7001: { ...magazineOf(memory.sourceId, sessionId, state), type: event.nativeWeaponType ?? 0 },
      },
    },
  };
}

/*
 * Compares a scene message with what the room already shows and writes the difference into the
 * plan as pushes, removals and shots. Fish are checked and planned before shots, because a homing
 * shot may name a fish that comes in the same message. A refused value throws halfway, so a plan
 * that was begun must then be dropped whole.
 */
import { requireValue, type Fields } from '../../../../src/primitives';
import { fishKey } from '../../../../src/vosk/page/fish-key';
import type { VoskSceneFish } from '../../../../src/vosk/records';
import { CALM_ROOM } from '../../../../src/vosk/room-state';
import type { ProjectilePose } from '../../syncs/shots/projectile-pose';
import { projectilePose, shotPush } from '../events/shots';
import type { PelkoRoom } from '../PelkoRoom';
import { fieldsOf } from '../values';
import type { Envelope } from './envelope';
import { planPoses, sceneFish, sourceFish } from './fish-rows';
import { planPush, type Plan } from './plan';

const MOST_FISH = 2000;
const MOST_SHOTS = 4096;

/** Brings the game to the room as it is. Gives the fish in it. */
export function planState(room: PelkoRoom, message: Fields, envelope: Envelope, plan: Plan): readonly VoskSceneFish[] {
  const { props, projectiles } = message;
  // An authority may list a room's status only while there is ice or a dragon.
  const roomStatus = message.roomStatus ?? (room.status.code === 0 ? undefined : CALM_ROOM);
  if (envelope.lifecycle?.phase === 'warning') plan.pushes.push({ opcode: 20, payload: {} });
  const fish = fishOf(message.fish);
  planPoses(plan, fish);
  // A fish that the room knows must not have changed; the same fish on another path is refused.
  for (const row of fish) room.fish.requireSame(row);
  plan.removed.push(...room.fish.missingFrom(fish));
  // The texts are compared, so the same fields in another order count as a new status.
  if (roomStatus != null && JSON.stringify(roomStatus) !== room.status.text) {
    plan.pushes.push({ opcode: 18, payload: { ...(roomStatus as Fields) } });
  }
  if (props != null) plan.pushes.push({ opcode: 17, payload: { pl: props } });
  const brings = fish.filter((row) => !room.fish.isShown(row));
  if (brings.length > 0) {
    planPush(plan, { opcode: 12, payload: { fs: brings.map((row) => sourceFish(room, row)) } }, brings);
  }
  if (projectiles !== undefined) planShots(room, projectiles, fish, envelope, plan);
  return fish;
}

function fishOf(value: unknown): VoskSceneFish[] {
  // A missing list is refused, while an empty one is a room without fish. 2000 rows pass and 2001
  // don't.
  requireValue(Array.isArray(value) && value.length <= MOST_FISH, 'PELKO_FISH');
  const fish = value.map(sceneFish);
  requireValue(new Set(fish.map(fishKey)).size === fish.length, 'PELKO_DUPLICATE_FISH');
  return fish;
}

/** A shot whose launch wasn't seen is launched now, from where it is. */
function planShots(
  room: PelkoRoom,
  value: unknown,
  fish: readonly VoskSceneFish[],
  envelope: Envelope,
  plan: Plan,
): void {
  requireValue(Array.isArray(value) && value.length <= MOST_SHOTS, 'PELKO_PROJECTILES');
  const here = new Set(fish.map(fishKey));
  const poses = value.map((row): ProjectilePose => {
    const pose = projectilePose(fieldsOf(row), (target) => here.has(fishKey(target)) || room.fish.wasSeen(target));
    // A shot that the room knows keeps its pose as read; resume marks the others for a launch push
    // below.
    return room.shots.has(String(pose.nativeId)) ? pose : { ...pose, resume: true };
  });
  const areDistinct = new Set(poses.map(({ nativeId }) => String(nativeId))).size === poses.length;
  requireValue(areDistinct, 'PELKO_DUPLICATE_PROJECTILE');
  for (const pose of poses) if (pose.resume) plan.pushes.push(shotPush(room, pose, envelope));
  // With shot 4 known and shot 5 new, one push goes out, but both poses are listed here.
  plan.shots = poses;
  plan.hasAllShots = true;
}

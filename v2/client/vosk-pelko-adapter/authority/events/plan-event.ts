/*
 * Turns one event into additions to the plan. planEvent checks that the event belongs to this game
 * and room, collects the poses of any fish it carries, and then lets the teller for its kind add
 * pushes. Nothing is sent from here, so a throw at a late step loses no more than the plan.
 */
import { requireValue, type Fields } from '../../../../src/primitives';
import { PELKO_GAME } from '../../../../src/vosk/bridge';
import type { Envelope } from '../envelopes/envelope';
import { planPoses, sceneFish, sourceFish } from '../envelopes/fish-rows';
import { planPush, type Plan } from '../envelopes/plan';
import type { PelkoRoom } from '../PelkoRoom';
import { identity, number } from '../values';
import { impactPush } from './impact';
import { planProp } from './prop';
import { projectilePose, shotPush } from './shots';

type Teller = (room: PelkoRoom, event: Fields, envelope: Envelope, plan: Plan) => void;

const nothing: Teller = () => {};

/** What the game is told of each kind of event. */
const TELLERS: ReadonlyMap<unknown, Teller> = new Map<unknown, Teller>([
  ['spawn', spawn],
  ['boss-warning', (_room, _event, _envelope, { pushes }) => pushes.push({ opcode: 20, payload: {} })],
  [
    'room-status',
    (_room, { roomStatus }, _envelope, { pushes }) => pushes.push({ opcode: 18, payload: roomStatus as Fields }),
  ],
  ['launch', launch],
  ['impact', (room, event, envelope, { pushes }) => pushes.push(impactPush(room, event, envelope))],
  ['prop', planProp],
  // The game plays these by itself; the boss's phases show in his poses.
  ['feature', nothing],
  ['boss-lifecycle', nothing],
]);

export function planEvent(room: PelkoRoom, event: Fields, envelope: Envelope, plan: Plan): void {
  const { sourceId, roomId, at, kind, fish, removedIds = [] } = event;
  requireValue(sourceId === PELKO_GAME && roomId === room.init.roomId, 'PELKO_EVENT_SCOPE');
  number(at);
  // This runs for every kind that brings fish, so the rows are checked even where the teller
  // ignores them.
  if (fish !== undefined) planPoses(plan, (fish as unknown[]).map(sceneFish));
  const tell = TELLERS.get(kind);
  requireValue(tell, 'PELKO_EVENT_KIND');
  tell(room, event, envelope, plan);
  for (const id of removedIds as unknown[]) plan.removed.push(identity(id));
}

function spawn(room: PelkoRoom, { fish, at }: Fields, _envelope: Envelope, plan: Plan): void {
  // Fish that the game already shows are dropped, and a spawn with nothing left makes no push.
  const brings = ((fish ?? []) as unknown[]).map(sceneFish).filter((row) => !room.fish.isShown(row));
  if (brings.length === 0) return;
  // The creation time is reckoned back from the event: at 1000000 with 50 ms elapsed, it is
  // 999950.
  const fs = brings.map((row) => sourceFish(room, row, (at as number) - row.vosk.elapsedMs));
  planPush(plan, { opcode: 12, payload: { fs } }, brings);
}

function launch(room: PelkoRoom, event: Fields, envelope: Envelope, plan: Plan): void {
  // The target may have left by now, but it must have been seen.
  const pose = projectilePose(event, (fish) => room.fish.wasSeen(fish));
  // The authority repeats itself.
  if (room.shots.has(String(pose.nativeId))) return;
  // The list holds just the new shot, so hasAllShots is left as it was.
  plan.shots = [pose];
  plan.pushes.push(shotPush(room, pose, envelope));
}

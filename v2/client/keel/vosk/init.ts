/*
 * Builds the first message that a presentation gets when it enters a room, and fills the memory on
 * the way. Fish are observed first, since shots, stages and the scene look them up; `scene` comes
 * last, when everything it reads has been taken in. A room that doesn't list the gateway's own
 * user is refused before the memory is touched.
 */
import { fail } from '../../../src/primitives';
import type { VoskBridgeInit } from '../../../src/vosk/records';
import { shotKey } from '../../../src/projection/shot-key';
import { noteGrants } from '../gateway/listed-grants';
import type { VoskMemory } from './memory';
import { prime, stageTargets } from './receive';
import type { VoskRoomState } from './room-state';
import { sceneProjectile } from './rows/projectile';
import { StateRows } from './rows/state-rows';
import { scene } from './rows/scene';

/** What a presentation starts from: the scene, the room's settings, and where its own numbers go on. */
export function entryRecord(memory: VoskMemory, room: VoskRoomState): VoskBridgeInit {
  const { gateway, settings, lastOwnShot } = memory;
  const { userId } = gateway.identity;
  const own = room.players.find((player) => player.userId === userId) ?? fail('KEEL_VOSK_PLAYER_MISSING');
  memory.fish.observe(room.fish);
  prime(memory, room);
  memory.budgets.sync(room, true);
  memory.stages.sync(room, true);
  noteGrants(memory.listedGrants, room);
  stageTargets(memory, room);
  // `prime` leaves a shot that it already knows as it is. Here each listed one is built anew,
  // without touching the cannons.
  for (const row of room.projectiles) {
    memory.shots.set(shotKey(row.sessionId, row.shotSeq), sceneProjectile(memory, room, row));
  }
  const start = scene(memory, room, new StateRows(memory, room));
  return {
    ...start,
    type: 'vosk.bridge.init',
    ownSeat: own.seat,
    settings,
    amountScale: 10000,
    resumeSequences: { shotSeq: lastOwnShot, propSequence: 0 },
    snapshot: { ...start, launchEvents: start.projectiles },
  };
}

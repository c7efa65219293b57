import { eventKey } from '../../../src/projection/seen-events';
import type { AuthorityFish } from '../../../src/records/authority';
import type { VoskAuthorityPacket } from '../../../src/vosk/records';
import { weaponLevel } from '../../../src/vosk/weapons';
import { Envelopes } from './envelopes';
import { tellEvent } from './events/tell-event';
import { forgetDeparted, shotKey, type VoskMemory } from './memory';
import { isStageGrant, type VoskEvent, type VoskRoomState } from './room-state';
import { knownHits } from './rows/hit';
import { sceneProjectile } from './rows/projectile';

/**
 * Turns one state into packets: what is new among its events, then the whole room. Any code thrown here ends the
 * player's connection, so only what contradicts the room is refused.
 */
export function packetsOf(memory: VoskMemory, room: VoskRoomState): VoskAuthorityPacket[] {
  memory.budgets.sync(room);
  memory.stages.sync(room);
  memory.fish.observe(room.fish);
  const news = room.events.filter((event) => !memory.seen.has(eventKey(event)));
  const born = news.flatMap((event) => (event.kind === 'spawn' ? (event.fish ?? []) : []));
  for (const fish of born) memory.fish.remember(fish);
  stageTargets(memory, room);
  prime(memory, room);

  const out = new Envelopes(memory, room);
  if (news.some(({ kind }) => kind === 'spawn')) {
    const launched = news.filter(({ kind }) => kind === 'launch');
    out.scene({
      fish: withLeaving(memory, room, born, news),
      // The page takes shots that it finds in a scene for old ones: it would neither sound nor show their launch.
      without: new Set(launched.map(({ sessionId, shotSeq }) => shotKey(sessionId, shotSeq))),
    });
  }
  for (const event of news) if (memory.seen.take(eventKey(event))) tellEvent(out, event);
  memory.reveals.expire(room.at);
  out.players.changed();
  out.features();
  out.scene();
  forgetDeparted(memory, room);
  return out.packets;
}

/** The room's fish, and those that came or are caught in the same batch: they must be there when it is told. */
function withLeaving(
  { fish: known }: VoskMemory,
  room: VoskRoomState,
  born: readonly AuthorityFish[],
  news: readonly VoskEvent[],
): Iterable<AuthorityFish> {
  const listed = new Map(room.fish.map((fish) => [fish.id, fish]));
  for (const fish of born) if (!listed.has(fish.id)) listed.set(fish.id, fish);
  for (const { kind, captured, fishId, parts } of news) {
    if (kind !== 'impact' || !captured) continue;
    for (const id of [fishId!, ...(parts ?? []).map((part) => part.fishId)]) {
      const fish = known.get(id);
      if (fish && !listed.has(id)) listed.set(id, fish);
    }
  }
  return listed.values();
}

/** Takes up the shots that are in flight without their launch having been seen. */
export function prime(memory: VoskMemory, room: VoskRoomState): void {
  memory.baselineAt ??= room.at;
  for (const row of room.projectiles) {
    const key = shotKey(row.sessionId, row.shotSeq);
    if (memory.shots.has(key)) continue;
    const shot = sceneProjectile(memory, room, row);
    memory.shots.set(key, shot);
    memory.loadouts.set(row.sessionId, shot.weaponLevel);
  }
}

/** Tells the staged features which fish they are about. */
export function stageTargets(memory: VoskMemory, { features, at }: VoskRoomState): void {
  for (const grant of features) {
    const { capturedFish = [], grantId, lockedWeapon, awardParts, sourceFeature } = grant;
    for (const fish of capturedFish) memory.fish.remember(fish);
    if (!isStageGrant(grant)) continue;
    if (capturedFish.length > 0) {
      const level = weaponLevel(lockedWeapon ?? Number.NaN);
      const parts = capturedFish.map(({ id }) => ({ fishId: id }));
      memory.stages.bind(grantId, knownHits(memory, parts, { at, captured: true }, level));
    }
    if (sourceFeature === 'Bomb') memory.stages.bindAwardParts(grantId, awardParts);
  }
}

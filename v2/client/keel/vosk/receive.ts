import { eventKey } from '../../../src/projection/seen-events';
import type { AuthorityFish } from '../../../src/records/authority';
import type { VoskAuthorityPacket } from '../../../src/vosk/records';
import { weaponLevel } from '../../../src/vosk/weapons';
import { shotKey } from '../../../src/projection/shot-key';
import { Envelopes } from './envelopes';
import { endUntold } from './events/shots';
import { tellEvent } from './events/tell-event';
import { endUntoldGames } from './events/untold-ends';
import { firedWith, forgetDeparted, type VoskMemory } from './memory';
import { isStageGrant, type VoskEvent, type VoskRoomState } from './room-state';
import { knownHits } from './rows/hit';
import { sceneProjectile } from './rows/projectile';

/** Turns one state into packets: what is new among its events, then the whole room. */
export function packetsOf(memory: VoskMemory, room: VoskRoomState): VoskAuthorityPacket[] {
  memory.budgets.sync(room);
  memory.stages.sync(room);
  memory.fish.observe(room.fish);
  const news = room.events.filter((event) => !memory.seen.has(eventKey(event)));
  // Waves, props and bosses bring fish too.
  const born = news.flatMap(({ fish = [] }) => fish);
  for (const fish of born) memory.fish.remember(fish);
  stageTargets(memory, room);
  prime(memory, room);

  const out = new Envelopes(memory, room);
  const here = new Set(born.length > 0 ? room.fish.map(({ id }) => id) : []);
  const launched = news.filter(({ kind }) => kind === 'launch');
  // Another player may have seen a fish earlier, and follows it already.
  const isFollowedUnseen = launched.some(({ targetFishId: id }) => id !== undefined && !memory.shownFish.has(id));
  if (news.some(({ kind }) => kind === 'spawn') || born.some(({ id }) => !here.has(id)) || isFollowedUnseen) {
    out.scene({
      leaving: leavingFish(memory, room, born, news),
      // The page takes shots that it finds in a scene for old ones: it would neither sound nor show their launch.
      without: new Set(launched.map(({ sessionId, shotSeq }) => shotKey(sessionId, shotSeq))),
    });
  }
  memory.faults.spareEach(news, (event) => {
    if (memory.seen.take(eventKey(event))) tellEvent(out, event);
  });
  endUntold(out);
  endUntoldGames(out);
  memory.reveals.expire(room.at);
  out.rows.playersChanged();
  out.features();
  out.scene();
  forgetDeparted(memory, room);
  return out.packets;
}

/** Fish that came or are caught in this batch and are gone by its end: they must be there while it is told. */
function leavingFish(
  { fish: known }: VoskMemory,
  room: VoskRoomState,
  born: readonly AuthorityFish[],
  news: readonly VoskEvent[],
): AuthorityFish[] {
  const caught = news.filter(({ kind, captured }) => kind === 'impact' && captured);
  const ids = caught.flatMap(({ fishId, parts = [] }) => [fishId!, ...parts.map((part) => part.fishId)]);
  const gone = new Map(born.map((fish) => [fish.id, fish]));
  for (const id of ids) gone.set(id, known.get(id)!);
  for (const { id } of room.fish) gone.delete(id);
  return [...gone.values()].filter((fish) => fish !== undefined);
}

/** Takes up the shots that are in flight without their launch having been seen. */
export function prime(memory: VoskMemory, room: VoskRoomState): void {
  memory.baselineAt ??= room.at;
  memory.faults.spareEach(room.projectiles, (row) => {
    const key = shotKey(row.sessionId, row.shotSeq);
    if (memory.shots.has(key)) return;
    const shot = sceneProjectile(memory, room, row);
    memory.shots.set(key, shot);
    firedWith(memory, row.sessionId, row.shotSeq, shot);
  });
}

/** Tells the staged features which fish they are about. */
export function stageTargets(memory: VoskMemory, { features, at }: VoskRoomState): void {
  memory.faults.spareEach(features, (grant) => {
    const { capturedFish = [], grantId, lockedWeapon, awardParts, sourceFeature } = grant;
    for (const fish of capturedFish) memory.fish.remember(fish);
    if (!isStageGrant(grant)) return;
    if (capturedFish.length > 0) {
      const level = weaponLevel(lockedWeapon ?? Number.NaN);
      const parts = capturedFish.map(({ id }) => ({ fishId: id }));
      memory.stages.bind(grantId, knownHits(memory, parts, { at, captured: true }, level));
    }
    if (sourceFeature === 'Bomb') memory.stages.bindAwardParts(grantId, awardParts);
  });
}

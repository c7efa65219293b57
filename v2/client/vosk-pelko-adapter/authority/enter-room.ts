/*
 * Turns the init record into a first state envelope and sends it through `applyEnvelope`, so that
 * entering obeys the same checks as later updates. The driver enters before anything is applied,
 * and source messages follow once the fish and seats are there.
 */
import type { PelkoPush } from '../renderer/PelkoDriver';
import { tell } from './envelopes/apply-plan';
import { applyEnvelope } from './envelopes/apply-envelope';
import type { PelkoRoom } from './PelkoRoom';
import { showExchange } from './show-exchange';

const CAPABILITIES = [
  'original-tolmo-3d-root',
  'authoritative-source-events',
  'boss',
  'lightning',
  'bomb',
  'summon',
  'freeze',
  'crazy',
  'absolute-balance',
];

/** Brings the game into the room as the player finds it, and tells the client that it shows. */
export function enterRoom(room: PelkoRoom, initReceivedAt: number): void {
  const { init, driver } = room;
  const { members, gameType, gamePack, roomId, epoch, revision, snapshot, sourceMessages } = init as typeof init & {
    readonly sourceMessages?: readonly PelkoPush[];
  };
  // With `seated` still empty, `applyEnvelope` would take each member for a newcomer and send the
  // game its seats again.
  for (const member of members) {
    room.members.set(member.seat, member);
    // The driver seats them on entering.
    room.seated.set(member.seat, member.playerId);
  }
  driver.enter(init);
  // Where both have a field, the snapshot's wins; without a snapshot the init's own remain.
  const { fish, roomStatus, bossLifecycle, sessions, props, at } = { ...init, ...snapshot };
  applyEnvelope(room, {
    type: 'vosk.authority.state',
    protocol: 1,
    gameType,
    gamePack,
    roomId,
    epoch,
    revision,
    members,
    fish: fish ?? [],
    roomStatus,
    bossLifecycle,
    ...(sessions && { sessions }),
    props,
    projectiles: snapshot?.launchEvents ?? [],
    at,
    __voskReceivedAt: initReceivedAt,
  });
  for (const push of sourceMessages ?? []) tell(room, { ...push, opcode: Number(push.opcode) });
  // Reached only if nothing above threw.
  room.emit({
    type: 'vosk.bridge.ready',
    protocol: 1,
    gameType,
    capabilities: CAPABILITIES,
    gameplayVerified: false,
  });
  showExchange(room, 'open');
}

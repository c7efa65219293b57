/*
 * Builds the news that concerns single players: backpack changes, lucky chests, props and the
 * boss's roar. Each event swaps the authority's session for the public one before it goes out.
 * News that can pay passes its authority event along as the frontier, so the balances sent with it
 * are those after that event. Backpack news goes out as a notice, with no frontier.
 */
import { coins, sourceCredits } from '../../../../src/numeric/money';
import type { Envelopes } from '../envelopes';
import { publicSession } from '../memory';
import type { VoskEvent } from '../room-state';
import { sceneFish } from '../rows/fish';

const hasBackpack = (sourceId: number) => sourceId === 38001 || sourceId === 38002;

/** Only the owner's presentation reads the backpack again. */
export function tellInventory(out: Envelopes, { sessionId, at, seat }: VoskEvent): void {
  const { memory, room } = out;
  const { sourceId, gateway } = memory;
  // The comparison uses the authority's session id, so it has to come before publicSession
  // translates it.
  if (!hasBackpack(sourceId) || sessionId !== gateway.scope?.sessionId) return;
  const { roomId } = room;
  const session = publicSession(memory, room, sessionId!);
  out.notice({ kind: 'inventory-changed', sourceId, roomId, at, seat, sessionId: session });
}

/** The lucky chest and the props. */
export function tellPlayerNews(out: Envelopes, event: VoskEvent): void {
  const { memory, room } = out;
  const { at, seat, props, presentation, vosk, reward, fish, sessionId } = event;
  // Optional fields are left out rather than sent as undefined. A told reward of '0' still goes
  // out as coins.
  out.source(
    {
      at,
      seat,
      ...(props !== undefined && { props }),
      ...(presentation !== undefined && { presentation }),
      roomId: room.roomId,
      kind: kindOf(event),
      sourceId: memory.sourceId,
      sessionId: publicSession(memory, room, sessionId!),
      ...(vosk?.lucky !== undefined && { lucky: vosk.lucky }),
      ...(reward !== undefined && { reward: coins(reward) }),
      ...(fish && { fish: fish.map((row) => sceneFish(memory, row, at)) }),
    },
    event,
  );
}

/** What the dragon of 38003 spits out for a player, in whole coins. One roar pays several. */
export function tellRoar(out: Envelopes, event: VoskEvent): void {
  const { memory, room } = out;
  const { at, seat, sessionId, fishId, index, reward } = event;
  // Fish 42 at index 3 gives the wave id "42:3". The id holds nothing of the player, so all
  // payments of one roar share it, and seat and session tell them apart.
  out.source(
    {
      kind: 'boss-roar',
      sourceId: memory.sourceId,
      roomId: room.roomId,
      at,
      seat,
      sessionId: publicSession(memory, room, sessionId!),
      originFishId: fishId,
      roarWaveId: `${fishId}:${index}`,
      roarWaveOrdinal: index,
      reward: coins(reward),
    },
    event,
  );
}

function kindOf({ kind, reward = '0' }: VoskEvent): string {
  // A lucky event without a reward counts as '0' and so becomes 'lucky-progress'; any amount above
  // zero makes it 'lucky'.
  if (kind === 'vosk-lucky') return sourceCredits(reward) > 0 ? 'lucky' : 'lucky-progress';
  return kind === 'vosk-prop' ? 'prop' : kind;
}

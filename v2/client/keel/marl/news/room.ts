/*
 * Tells of what concerns the whole room, such as fish that appear, freezes and the shared
 * festival, and of the player's own festival fish. newsOf looks in ROOM_NEWS before it searches
 * for a player, so these events need none. announce serves both the spawn event and the sweep over
 * all fish at the end of messagesOf; the set of announced ids in the memory keeps the two from
 * telling of a fish twice.
 */
import type { MirrorMarlMessage } from '../../../../src/mirror-marl/records';
import type { AuthorityFish } from '../../../../src/records/authority';
import { message } from '../../../../src/mirror-marl/messages';
import { ownPlayer, ownSession, walletUnits, type MarlProjection } from '../projection';
import type { MarlRoomEvent, MarlRoomState } from '../room-state';
import { fishRow } from '../rows';
import { marlOwnedTanabataAward } from '../tanabata/interaction';
import { visible, ownedFishMessage, withMarker } from '../tanabata/marker';
import { festivalProgress } from '../tanabata/progress';

type RoomTeller = (projection: MarlProjection, room: MarlRoomState, event: MarlRoomEvent) => MirrorMarlMessage[];

const FROZEN = 13;
const THAWED = 7;

/** Tells the game of each fish once, as soon as it swims. */
export function announce(
  projection: MarlProjection,
  { at }: MarlRoomState,
  fish: readonly AuthorityFish[],
): MirrorMarlMessage[] {
  const { announced } = projection.memory;
  // A fish born exactly at the time of the state is due. One not yet born stays out of the set and
  // is looked at again with the next state.
  const due = fish.filter(({ id, bornAt }) => bornAt <= at && !announced.has(id));
  return due.flatMap((row) => {
    // Returns before the id is marked, so a hidden fish is still announced once it becomes
    // visible.
    if (!visible(projection, row)) return [];
    announced.add(row.id);
    return [ownedFishMessage(projection, message('fish', fishRow(projection, row, at)), [row], false)];
  });
}

const spawned: RoomTeller = (projection, room, { fish = [] }) => {
  // Remembers the unborn rows too, while announce passes over them until their time.
  for (const row of fish) projection.memory.knownFish.remember(row);
  return announce(projection, room, fish);
};

const frozen: RoomTeller = (projection, room, { until }) => {
  const fish = room.fish.filter((row) => visible(projection, row));
  const list = fish.map((row) => fishRow(projection, row, room.at));
  // A freeze event without an end time is the thaw. Either way the list holds all visible fish,
  // even those not yet born.
  const status = until === undefined ? THAWED : FROZEN;
  return [ownedFishMessage(projection, message('freeze', { status, fish_list: list, matrix_fztime_ms: 0 }), fish)];
};

/** What happens to the room and not to one of its players. */
export const ROOM_NEWS: Readonly<Record<string, RoomTeller>> = {
  spawn: spawned,
  freeze: frozen,
  tanabata: (projection, room, { tanabata }) =>
    tanabata ? festivalProgress(projection, room, { shared: tanabata }) : [],
};

/** The own festival fish is caught or has left. Others' are no news: they can't be seen. */
export const ownFestivalNews: RoomTeller = (projection, _, event) => {
  const session = ownSession(projection);
  if (session === undefined || event.sessionId !== session) return [];
  const { memory, gateway } = projection;
  const { ownedTokens } = memory;
  const fishId = event.fishId ?? '';
  // The balance in the event comes first, then that of the player's row, and the wallet only where
  // he has no row.
  const balanceUnits = event.balanceUnits ?? ownPlayer(projection)?.balanceUnits ?? walletUnits(projection);
  // Read before the tokens are dropped below; '0' stands for a fish without one.
  const bullet = ownedTokens.get(fishId) ?? '0';
  const uid = gateway.identity.displayId;
  const award = marlOwnedTanabataAward({ ...event, balanceUnits }, session, uid, bullet);
  // An impact settles the token of its own fish, the tail event those of all fish.
  if (event.kind === 'impact') ownedTokens.delete(fishId);
  else if (event.kind === 'marl-tanabata-owned-tail') ownedTokens.clear();
  return award ? [{ ...award, body: withMarker(projection, award.body, { fishIds: [] }) }] : [];
};

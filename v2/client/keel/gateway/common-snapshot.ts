/*
 * Builds a snapshot body from an authority state and a hall room: each player becomes a member
 * with the room's first power and zero bonuses, while fish and features stay empty.
 */
import type { AuthorityRoomState } from '../../../src/records/authority';
import type { HallRoom } from '../../../src/records/hall';

/** The reply to "room.snapshot" in the families that make none of their own. */
export function commonSnapshot(state: AuthorityRoomState, selected: HallRoom, shotIntervalMs: number | undefined) {
  const { at, roomId, epoch, players } = state;
  const { productId, roomTypeId, currency, powers, keel } = selected;
  const members = players.map((player) => ({
    ...player,
    balance: player.balanceUnits,
    cannonId: '1',
    power: powers[0],
    shotIntervalMs,
    bonusGold: '0',
    bonusFish: '0',
  }));
  // For source 21008 the state itself goes along, not a copy; otherwise spreading `false` adds no
  // key.
  return {
    at,
    room: { roomId, epoch, productId, roomTypeId, members, currency },
    fish: [],
    features: null,
    featureStates: [],
    world: { gamePack: `keel${keel?.sourceId}-v1`, background: 1 },
    ...(keel?.sourceId === 21008 && { mirrorCorvo: state }),
  };
}

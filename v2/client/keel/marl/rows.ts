/*
 * Builds the plain rows in which the games receive a room's fish and players. `fishRow` turns one
 * authority fish into a row as of a given moment, and `roles` turns the player list into one row
 * per player. Both read the projection and the room afresh on each call and keep nothing in
 * between.
 */
import { fishNumber, readUnits } from '../../../src/mirror-marl/values';
import type { Fields } from '../../../src/primitives';
import { frozenMs } from '../../../src/projection/frozen-time';
import type { AuthorityFish, ServerMs } from '../../../src/records/authority';
import { marlAdditionRole } from './features/addition';
import { originalMarlFishFlags } from './features/fish-flags';
import { visual, type MarlProjection } from './projection';
import type { MarlRoomState } from './room-state';

/** The number by which the games know a fish. */
export const wireId = (fishId: unknown): string => fishNumber(fishId, 'KEEL_MARL_FISH_ID');

/** A fish as the games list it. */
export function fishRow(projection: MarlProjection, fish: AuthorityFish, at: ServerMs): Fields {
  // Defaults stand in for undefined only, so a missing `hp` or `valentineCode` is listed as 0.
  const { id, pathId, bornAt, hp = 0, valentineCode = 0 } = fish;
  const type = visual(projection, fish);
  return {
    id: wireId(id),
    type,
    path_id: pathId,
    create_time_ms: Math.floor(bornAt),
    frozen_time_ms: Math.floor(frozenMs(fish, at)),
    hp,
    owner_id: '0',
    model: 0,
    code: valentineCode,
    level: 0,
    circle_enlarge: 1,
    ...originalMarlFishFlags(projection.sourceId, type, fish),
  };
}

/** Everybody in the room. Of the others only the own player's bet is known before they fire. */
export function roles({ gateway, faults, sourceId, memory }: MarlProjection, room: MarlRoomState): Fields[] {
  const { userId } = gateway.identity;
  const [firstPower] = gateway.selected.powers;
  // Positions count from one: seat 0 is listed at position 1. The bet falls back to the first
  // selected power for the others, and for the own player too until `memory.selected` is set.
  return room.players.map((player) => {
    const units = readUnits(player.balanceUnits);
    return {
      uid: player.displayId,
      position: player.seat + 1,
      nickname: player.nickname,
      jetton: units,
      jetton_show: units,
      bullet_multi: (player.userId === userId ? memory.selected : undefined) ?? firstPower,
      level: 1,
      summon_time: 0,
      summon_end_time: 0,
      bullet_left: 0,
      score: 0,
      canvas: 0,
      battery_skin: -1,
      delay_chips: '0',
      ...faults.spare(player, () => marlAdditionRole(sourceId, room, player.sessionId)),
    };
  });
}

import { fetchOnce } from '../../client/keel/fetch-once';
import { bindPart, loadPart } from '../../client/main';
import { expectRoom } from '../../client/main/room/room-entry';

/** The web client's battle, fetched with the first room that needs it. */
export const loadPymBattle = fetchOnce(
  async () => {
    bindPart();
    await loadPart('battle');
    return import('../../client/battle-driver');
  },
  (battle) => battle,
);

/** Readies the battle and the game's art while the player still chooses a room. The entry waits for the rest. */
export function expectPymRoom(sourceId: number, isWanted: () => boolean): void {
  loadPymBattle()
    .then(() => expectRoom(sourceId, isWanted))
    .catch(() => {});
}

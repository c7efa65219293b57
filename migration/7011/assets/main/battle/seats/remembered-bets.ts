import { isRecord } from '../../../../../../v2/src/primitives';
import { DataProxy } from '../../host/DataProxy';
import { storageKey, type LocalStorage } from '../../util/LocalStorage';

/** As it lies in the browser's memory. */
interface LocalStorageData {
  /** Of the room in which he has chosen last. */
  readonly roomType: number;
  /** By the type of the room; `null` where he hasn't chosen yet. */
  readonly roomBetIndexArray: readonly (number | null)[];
}

/** Of whoever plays now, where the game may remember anything. */
function storageOfPlayer(): LocalStorage | undefined {
  const player = DataProxy.getInstance();
  if (!player?.uid || !player.storage.isStorageEnable()) return undefined;
  player.storage.setStorageKey(storageKey(player, 'roomBet'));
  return player.storage;
}

/** The player's choices from earlier visits, by the type of the room. What the browser has may be anything. */
export function rememberedBets(): Map<number, number> {
  const stored = storageOfPlayer()?.getStorageData();
  const indexes: unknown = isRecord(stored) ? stored.roomBetIndexArray : undefined;
  const isIndex = (entry: [number, unknown]): entry is [number, number] =>
    Number.isInteger(entry[1]) && Number(entry[1]) >= 0;
  return new Map(Array.isArray(indexes) ? Array.from(indexes.entries()).filter(isIndex) : []);
}

export function rememberBets(roomType: number, chosen: ReadonlyMap<number, number>): void {
  const types = Math.max(...chosen.keys()) + 1;
  const roomBetIndexArray = Array.from({ length: types }, (_, type) => chosen.get(type) ?? null);
  storageOfPlayer()?.saveLocalStorageData({ roomType, roomBetIndexArray } satisfies LocalStorageData);
}

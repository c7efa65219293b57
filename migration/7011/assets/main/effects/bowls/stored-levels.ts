import { isRecord } from '../../../../../../v2/src/primitives';
import { DataProxy } from '../../host/DataProxy';
import { LocalStorage, storageKey } from '../../util/LocalStorage';
import { TOP } from './LevelSteps';
import type { Levels } from './outcome';

type ByRoom<Value> = Record<string, Value>;

/** As it lies in the browser's memory. */
interface Stored {
  readonly roomJuBaoPenLevels: ByRoom<unknown>;
  readonly openReady: ByRoom<unknown>;
}

const record = (value: unknown): ByRoom<unknown> => (isRecord(value) && !Array.isArray(value) ? { ...value } : {});

const isValidLevel = (value: unknown): value is number =>
  Number.isInteger(value) && (value as number) >= 0 && (value as number) <= TOP;

/** Whether a bowl can have them; the console is told of the first that can't be. */
export function areLevels(levels: Levels): boolean {
  const wrong = levels.findIndex((level) => !isValidLevel(level));
  if (wrong < 0) return true;
  const range = `must be integer between 0-${TOP}, write rejected`;
  console.warn(`[JuBaoPenHandle] Invalid ${wrong ? 'right' : 'left'} level: ${levels[wrong]}, ${range}`);
  return false;
}

/** A player's bowls by the type of the room, kept from one visit to the next. */
export class StoredLevels {
  private readonly storage = new LocalStorage();

  /** They belong to whoever plays now. */
  private open(): LocalStorage {
    const player = DataProxy.getInstance();
    this.storage.setStorageKey(storageKey(player, 'juBaoPen'));
    this.storage.setStorageEnable(player.uid !== '');
    return this.storage;
  }

  private read(): Stored {
    const storage = this.open();
    const value = record(storage.isStorageEnable() ? storage.getStorageData() : undefined);
    return { roomJuBaoPenLevels: record(value.roomJuBaoPenLevels), openReady: record(value.openReady) };
  }

  /** What the browser has may be anything. */
  get(roomType: number): Levels {
    const pair = this.read().roomJuBaoPenLevels[roomType];
    const [blue, green]: unknown[] = Array.isArray(pair) ? pair : [];
    return [isValidLevel(blue) ? blue : 0, isValidLevel(green) ? green : 0];
  }

  set(roomType: number, levels: Levels): void {
    if (!areLevels(levels)) return;
    const [blue, green] = levels;
    const stored = this.read();
    stored.roomJuBaoPenLevels[roomType] = [blue, green];
    stored.openReady[roomType] = { green: green === TOP, blue: blue === TOP };
    if (this.storage.isStorageEnable()) this.storage.saveLocalStorageData(stored);
  }
}

import { fail, isRecord } from '../../../../src/primitives';
import { RecentMap } from '../../../../src/projection/recent';
import { identity, integer } from '../../../../src/vosk/bridge';
import { fishIdOf, fishKey } from '../../../../src/vosk/page/fish-key';
import type { LocalFish } from '../../renderer/TolmoRenderer';

const MOST_RETIRED = 4096;

/** Which fish the hosted game knows by which number. Those that are gone are still named by hits that come late. */
export class FishTable {
  private readonly live = new Map<string, LocalFish>();
  private readonly retired = new RecentMap<string, number>(MOST_RETIRED);

  get(key: string): LocalFish | undefined {
    return this.live.get(key);
  }

  has = (key: string): boolean => this.live.has(key);

  entries(): IterableIterator<[string, LocalFish]> {
    return this.live.entries();
  }

  /** Takes up a fish, or what is new about it. */
  set(key: string, fish: LocalFish): void {
    this.live.set(key, fish);
  }

  /** Remembers a fish that was never there to be seen, or isn't any more. */
  retire(key: string, localId: number): void {
    this.live.delete(key);
    this.retired.set(key, localId);
  }

  localId(key: string): number | undefined {
    return this.live.get(key)?.localId ?? this.retired.get(key);
  }

  byLocalId(localId: unknown): LocalFish | undefined {
    for (const fish of this.live.values()) if (fish.localId === localId) return fish;
    return undefined;
  }

  /** The hosted game's number of a fish that is named by that number, by its id, or by id and generation. */
  find(value: unknown): number {
    if (typeof value === 'number') return integer(value, 1);
    const { id, fishId, generation } = isRecord(value) ? value : { id: value };
    const name = identity(id ?? fishId);
    const known =
      generation === undefined
        ? this.anyGeneration(name)
        : this.localId(fishKey({ id: name, generation: generation as number }));
    return known ?? fail('VOSK_UNKNOWN_FISH_GENERATION');
  }

  anyGeneration(id: string): number | undefined {
    for (const [key, { localId }] of this.live) if (fishIdOf(key) === id) return localId;
    for (const [key, localId] of this.retired) if (fishIdOf(key) === id) return localId;
    return undefined;
  }
}

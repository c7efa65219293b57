import { readOnce } from '../../../kit/package/read-once';
import { requireValue } from '../../../../src/primitives';
import type { VoskSourceId } from '../../../../src/vosk/products';
import { VoskSourceArt } from '../package/VoskSourceArt';
import { readPelkoArt, type PelkoArt } from './pelko-art';
import { readBrannArt, readQuillArt, type TwinArt } from './twin-art';
import { readWendArt, type WendArt } from './wend-art';

type Common = keyof TwinArt & keyof WendArt & keyof PelkoArt;

/**
 * Everything that a room of one first-family game shows and plays, read before the room opens. What a game doesn't have, or
 * its package lacks, is absent.
 */
export interface VoskRoomArt
  extends
    Pick<TwinArt & WendArt & PelkoArt, Common>,
    Partial<Omit<TwinArt, Common>>,
    Partial<Omit<WendArt, Common>>,
    Partial<Omit<PelkoArt, Common>> {
  readonly sourceId: VoskSourceId;
  /** For panels that are read when they are opened. */
  readonly artSource: VoskSourceArt;
  /** What couldn't be read, a line for each piece. */
  readonly gaps: readonly string[];
}

type ReadArt = (source: VoskSourceArt) => Promise<Omit<VoskRoomArt, 'sourceId' | 'artSource' | 'gaps'>>;

const READERS: Readonly<Record<VoskSourceId, ReadArt>> = {
  14003: readQuillArt,
  38001: readBrannArt,
  38002: readWendArt,
  38003: readPelkoArt,
};

/** Small fish, in every game of the family. Without any of them paid shots would hit what nobody sees. */
const COMMON_FISH = Array.from({ length: 13 }, (_, i) => i + 1);

/** All rooms of a game share its art, as long as the reader of its package is the app's. */
const loaded = new WeakMap<VoskSourceArt, Promise<VoskRoomArt>>();

export const VoskRoomArt = {
  /** The art of a game as it is installed now. */
  async open(sourceId: number): Promise<VoskRoomArt> {
    const source = await VoskSourceArt.open(sourceId);
    return readOnce(loaded, source, async () => {
      const art = await source.files.lossless(() => READERS[source.sourceId](source));
      requireValue(
        COMMON_FISH.some((type) => art.fish(type)),
        'SOURCE_ART_MISSING',
      );
      return { ...art, sourceId: source.sourceId, artSource: source, gaps: source.gaps };
    });
  },
};

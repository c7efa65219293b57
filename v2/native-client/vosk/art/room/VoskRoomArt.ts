import { fail } from '../../../../src/primitives';
import { voskPackages } from '../../../kit/package/packages';
import { VoskSourceArt } from '../package/VoskSourceArt';
import { readBrannArt, readQuillArt, type TwinArt } from './twin-art';
import { readWendArt, type WendArt } from './wend-art';

type Common = keyof TwinArt & keyof WendArt;

/**
 * Everything that a room of one first-family game shows and plays, read before the room opens. What a game doesn't have, or
 * its package lacks, is absent.
 */
export interface VoskRoomArt
  extends Pick<TwinArt & WendArt, Common>, Partial<Omit<TwinArt, Common>>, Partial<Omit<WendArt, Common>> {
  readonly sourceId: number;
  /** For panels that are read when they are opened. */
  readonly artSource: VoskSourceArt;
  /** What couldn't be read, a line for each piece. */
  readonly gaps: readonly string[];
}

type ReadArt = (source: VoskSourceArt, gaps: string[]) => Promise<Omit<VoskRoomArt, 'sourceId' | 'artSource' | 'gaps'>>;

/** A game joins with its row. */
const READERS: Readonly<Record<number, ReadArt>> = { 14003: readQuillArt, 38001: readBrannArt, 38002: readWendArt };

async function load(sourceId: number): Promise<VoskRoomArt> {
  const read = READERS[sourceId] ?? fail('VOSK_NATIVE_SOURCE');
  const source = await VoskSourceArt.open(sourceId);
  const gaps: string[] = [];
  return { ...(await read(source, gaps)), sourceId, artSource: source, gaps };
}

/** All rooms of a game share its art. The next game's takes its place, so that only one lies in memory. */
let latest: { readonly key: string; readonly art: Promise<VoskRoomArt> } | undefined;

export const VoskRoomArt = {
  /** The art of a game as it is installed now. */
  async open(sourceId: number): Promise<VoskRoomArt> {
    const key = voskPackages().cacheKey(sourceId);
    if (latest?.key === key) return latest.art;
    const opened = { key, art: load(sourceId) };
    latest = opened;
    // The next one who opens it tries again.
    opened.art.catch(() => {
      if (latest === opened) latest = undefined;
    });
    return opened.art;
  },
};

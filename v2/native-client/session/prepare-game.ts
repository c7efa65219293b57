/*
 * Gets one game's package ready and hands back its id and version. A build with embedded games
 * answers at once; otherwise the shell's download is started and its status polled until it is
 * ready, cancelled or failed. A status that names another game is passed over.
 */
import { fail, requireValue } from '../../src/primitives';
import { BUILD } from '../build';
import { parseRecord } from '../files/bytes';
import { embeddedGame } from '../files/embedded-games';
import { registerPreparedGame } from '../files/prepared-games';
import type { GameCache } from './game-cache';

const POLL_MS = 250;

export type Progress = (received: number, total: number) => void;

export interface ReadyGame {
  readonly gameId: string;
  readonly version: string;
}

/** Sees to it that a game's package is on the device. The shell ends the job, however long it takes. */
export async function preparePackage(cache: GameCache, sourceId: number, progress: Progress): Promise<ReadyGame> {
  const gameId = String(sourceId);
  if (BUILD.embeddedSubgames) return { gameId, version: embeddedGame(sourceId).version };
  requireValue(await cache.prepare(gameId), 'TIDEWYN_NATIVE_DOWNLOAD_BUSY');
  for (;;) {
    // The pause opens every round, so that a `continue` below can't spin without one.
    await new Promise((resolve) => setTimeout(resolve, POLL_MS));
    const status = await cache.status();
    requireValue(status !== undefined, 'TIDEWYN_NATIVE_DOWNLOAD_FAILED');
    const { state, received, total, message, ...job } = parseRecord(status) ?? {};
    if (job.gameId !== gameId) continue;
    if (state === 'cancelled') fail('TIDEWYN_NATIVE_DOWNLOAD_CANCELLED');
    if (state === 'failed') throw new Error(String(message || 'TIDEWYN_NATIVE_DOWNLOAD_FAILED'));
    if (state === 'downloading' && typeof received === 'number' && typeof total === 'number' && total > 0) {
      progress(received, total);
    }
    if (state !== 'ready') continue;
    // Typed as unknown so that the registration has to check it. A directory it doesn't accept
    // makes it throw, even though the shell said ready.
    const game: unknown = job;
    registerPreparedGame(game);
    return game;
  }
}

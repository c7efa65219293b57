import type { SceneNode } from '../../../../engine/index';
import { fail } from '../../../src/primitives';
import { fetchOnce } from '../../keel/fetch-once';

const ANSWER_MS = 10_000;

const whole = <Module>(module: Module): Module => module;

/** The families' own lobbies, fetched when a product first asks for one. */
export const lobbyPieces = {
  vosk: fetchOnce(
    () => Promise.all([import('../../hosts/VoskLobbyHost'), import('../../vosk/VoskLobbySelection')]),
    ([host, selection]) => ({ ...host, ...selection }),
  ),
  hallSelector: fetchOnce(() => import('../../hosts/Mirror7011SelectorHost'), whole),
  tierLobby: fetchOnce(() => import('../../pym/lobby/PymTierLobby'), whole),
};

/** Whether a game's release holds the page that a hosted lobby or room shows. */
export async function isPublished(page: string): Promise<boolean> {
  const signal = AbortSignal.timeout(ANSWER_MS);
  const reply = await fetch(page, { method: 'HEAD', signal }).catch(() => fail('SERVER_UNREACHABLE'));
  return reply.ok;
}

/** What a waiting dialog waits for. Nothing once the player has gone back: then no failure is told either. */
export async function awaited<Result>(dialog: SceneNode, work: Promise<Result>): Promise<Result | undefined> {
  try {
    const result = await work;
    return dialog.destroyed ? undefined : result;
  } catch (error) {
    if (dialog.destroyed) return undefined;
    throw error;
  }
}

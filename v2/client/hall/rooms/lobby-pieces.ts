import type { SceneNode } from '../../../../engine/index';
import { fetchOnce } from '../../keel/fetch-once';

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

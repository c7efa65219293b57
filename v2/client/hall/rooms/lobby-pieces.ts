import { fail } from '../../../src/primitives';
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

/** Whether a game's release holds the page that a hosted lobby shows. */
export async function isPublished(page: string): Promise<boolean> {
  const reply = await fetch(page, { method: 'HEAD' }).catch(() => fail('SERVER_UNREACHABLE'));
  return reply.ok;
}

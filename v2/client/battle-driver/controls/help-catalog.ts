import { isRecord } from '../../../src/primitives';
import { readPymHelpAuthority, type PymHelpAuthority } from '../../pym/help/help-authority';
import { playerApi, state } from '../../main';

/** What the help tells of the room's odds. Nothing where no game record is at hand. */
export function currentPymHelpCatalog(pack: number): PymHelpAuthority | undefined {
  const { nativeBattleHost: host, currentType } = state;
  const game: unknown = host?.gateway.scope
    ? host.gateway.game
    : playerApi.games.find(({ gameId }) => gameId === currentType?.productId);
  if (game === undefined) return undefined;
  // A record's notes aren't meant for players.
  const { notes: _, ...published } = isRecord(game) ? game : {};
  return readPymHelpAuthority(published, pack);
}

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
  const { sourceId, targetRtpBps, volatility, fish } = isRecord(game) ? game : {};
  return readPymHelpAuthority({ sourceId, targetRtpBps, volatility, fish }, pack);
}

import { codeOf, DomainError } from '../../src/primitives';
import { KeelPlayerApi, type PlayerRoutes } from '../keel/KeelPlayerApi';
import { calls } from './calls';
import { playerText } from './player-texts';
import { state } from './state';

const LIMIT_MS = 15_000;

export const playerApi = new KeelPlayerApi(() => state.token);

export async function api<Route extends keyof PlayerRoutes>(
  url: Route,
  body?: unknown,
  timeoutMs = LIMIT_MS,
): Promise<PlayerRoutes[Route]> {
  const { token } = state;
  try {
    return await playerApi.call(url, body, timeoutMs);
  } catch (error) {
    // Wherever the player is, nothing works for him any more; he may have logged in anew meanwhile.
    if (codeOf(error) === 'AUTH_REQUIRED' && token && token === state.token) calls.loggedOut(playerText(error));
    // Without a code no answer came through.
    if (codeOf(error)) throw error;
    console.warn(error);
    throw new DomainError('SERVER_UNREACHABLE');
  }
}

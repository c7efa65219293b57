import type { CorvoLightningGrant, CorvoLightningState, CorvoRoomState } from './room-state';
import type { ServerMs } from '../records/authority';

/** The game counts the meter in tenths of what the authority does. */
const METER_SCALE = 10;

/** A player's lightning cannon as everybody may see it. */
export function lightning(sessionId: string, { lightningStates = [] }: CorvoRoomState): CorvoLightningState {
  const row = lightningStates.find((state) => state.sessionId === sessionId);
  if (!row) return { enabled: false, bankUnits: '0', bonusCumulativeRate: 0, bonusRateBase: 1 };
  const { enabled, bankUnits, bonusCumulativeRate, bonusRateBase, grant } = row;
  const meter = { enabled, bankUnits, bonusCumulativeRate: bonusCumulativeRate * METER_SCALE, bonusRateBase };
  return grant ? { ...meter, grant } : meter;
}

export function liveLightningGrant(
  grant: CorvoLightningGrant | undefined,
  at: ServerMs,
): CorvoLightningGrant | undefined {
  const { active, grantId, expiresAt } = grant ?? {};
  const isLive = expiresAt === undefined || (Number.isFinite(expiresAt) && expiresAt > at);
  return active === true && typeof grantId === 'string' && grantId !== '' && isLive ? grant : undefined;
}

/** Under which a phase of a grant is remembered, so that nobody sees it twice. */
export const lightningKey = (sessionId: string, grantId: string, phase: 'grant' | 'launch'): string =>
  `corvo-lightning:${sessionId}:${grantId}:${phase}`;

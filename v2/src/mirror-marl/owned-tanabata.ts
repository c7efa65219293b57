import { isRecord, requireValue } from '../primitives';
import type { AuthorityFish } from '../records/authority';
import { MARL_OWNED_TANABATA } from './contracts';
import type { MarlSourceId } from './sources';
import { MARL_TRAITS } from './traits';
import { readLabel } from './values';

export const TANABATA_SYMBOL = 49;
export const OWNED_TANABATA_KIND = 'marl-owned-tanabata';

/** The points that bring a festival fish, and how long before it comes its players are warned. */
export const TANABATA_SCORE = 99;
export const TANABATA_WARNING_MS = 5000;

/** Whose an own festival is and what pays for it. There is one way only. */
export const OWNED_TANABATA_TERMS = {
  type: 'marl-tanabata-owned',
  contract: MARL_OWNED_TANABATA,
  scopePolicy: 'owner-admission',
  fundingSource: 'captured-complete-paid-cash-root-split',
} as const;

/** The session that a festival fish belongs to; none for a fish of everybody's. */
export const tanabataOwner = ({ marl }: Pick<AuthorityFish, 'marl'>): unknown =>
  isRecord(marl) ? (marl.tanabataOwnerSessionId ?? undefined) : undefined;

export function requireTanabataSource(sourceId: MarlSourceId): void {
  requireValue(MARL_TRAITS[sourceId].festival !== undefined, 'MARL_TANABATA_VIEW_SOURCE');
}

/** A festival fish swims for its owner alone; all others are seen by everybody. */
export function marlOwnedTanabataFishVisible(sourceId: MarlSourceId, fish: AuthorityFish, sessionId: unknown): boolean {
  const owner = tanabataOwner(fish);
  if (owner === undefined) return true;
  requireTanabataSource(sourceId);
  readLabel(owner, 'MARL_TANABATA_VIEW_ID');
  readLabel(sessionId, 'MARL_TANABATA_VIEW_ID');
  const { symbolId, kind, multiple, marl } = fish;
  const isFunded = marl?.tanabataFundedContract === MARL_OWNED_TANABATA;
  const isOwned = symbolId === TANABATA_SYMBOL && kind === OWNED_TANABATA_KIND && multiple === 0 && isFunded;
  requireValue(isOwned, 'MARL_TANABATA_VIEW_OWNER');
  return owner === sessionId;
}

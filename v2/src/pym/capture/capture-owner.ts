/*
 * Picks the one presentation that shows a capture. The checks run from top to bottom and the first
 * match wins, so their order is the actual rule. Nothing is stored or changed on the way.
 */
import type { PymCapture } from '../../records/pym-capture';
import { ROLLING_BOSSES } from './rolling-bosses';

/** The presentation that shows a capture. */
export type PymCaptureOwner = 'chain' | 'source-bonus' | 'wheel' | 'dragon-bonus' | 'critical' | 'staged' | 'ordinary';

const CHAINS = /^dragon7003_10[67]$/;
const FIRECRACKER = 'dragon7003_105';
const WEAPONS = /^dragon7001_20[012]$/;

/** `chainFish` are the fish that a 7003 chain of the same impact claims. */
export function pymCaptureOwner(capture: PymCapture, chainFish?: ReadonlySet<string>): PymCaptureOwner {
  const { species, payout, fishId } = capture;
  const result = payout.sourceSpecialResult;
  const chain = CHAINS.test(species);
  const firecracker = species === FIRECRACKER;
  if (capture.sourceChainVictim) return 'chain';
  if (chain && result?.provenance === 'authoritative-live-chain-total-preserving') return 'chain';
  if (firecracker && result?.provenance === 'authoritative-live-firecracker-total-preserving') return 'chain';
  if (payout.sourceBonus) return 'source-bonus';
  if (payout.wheel) return 'wheel';
  if (ROLLING_BOSSES.has(species) && payout.bonus?.length) return 'dragon-bonus';
  // Has to stay ahead of the critical check: a dragon7001_200 with both a grant and a critical is
  // ordinary.
  if (payout.magazineGrant && WEAPONS.test(species)) return 'ordinary';
  if (payout.critical) return 'critical';
  // Chain species without a live result get here, so a bonus, wheel or critical outranks them.
  if (chain || firecracker || chainFish?.has(fishId)) return 'chain';
  return result?.code === 'SF_19' ? 'staged' : 'ordinary';
}

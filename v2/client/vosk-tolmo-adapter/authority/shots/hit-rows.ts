/*
 * Turns the raw hits of one shot into rows for the renderer. The rows keep the order of the hits,
 * so a caller can pair them with its own list by index. A hit without a rate or a reward counts as
 * 0.
 */
import { requireValue, type Fields } from '../../../../src/primitives';
import { displayBalance, finite } from '../../../../src/vosk/bridge';
import type { HitRow } from '../../renderer/TolmoRenderer';
import { welfareCoins } from '../awards/units';
import { hitFish } from '../fish/hit-fish';
import type { AdapterParts } from '../parts';
import { hitSource } from './hit-source';

/** The hits of a shot, as the hosted game is told of them. Each fish is hit once. */
export function hitRows({ room, fish }: AdapterParts, hits: readonly Fields[]): HitRow[] {
  const rows = hits.map((hit): HitRow => {
    const { captured, rate = 0, reward = '0', welfareReward, source } = hit;
    return {
      ...hitFish(room, fish, hit),
      verifiedGeneration: true,
      captured: Boolean(captured),
      rate: finite(rate),
      reward: displayBalance(reward),
      ...(welfareReward != null && { welfareReward: welfareCoins(room.amountScale, welfareReward) }),
      ...(source != null && { source: hitSource(source) }),
    };
  });
  // Fish are compared by local id: two hits on local fish 7 leave one id for two rows, and the
  // whole shot is refused.
  requireValue(new Set(rows.map(({ localId }) => localId)).size === rows.length, 'VOSK_DUPLICATE_HIT');
  return rows;
}

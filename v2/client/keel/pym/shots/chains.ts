/*
 * Joins the captures of one hit into a single chain result on the root fish, after each capture
 * has been built on its own. It changes those records in place: the root gets the result, and the
 * fish taken into it drop to a reward of 0 and point to the root's result. An event with an award
 * has its total on the root from the start, while without one the shares are added up here.
 */
import { isInteger } from '../../../../src/primitives';
import { chainCeiling, MAX_CHAIN_TARGETS, sourceSpecialLiveChain } from '../../../../src/pym/capture/live-chain';
import { projectKeelPymLiveSpecial } from '../../../../src/pym/capture/live-special';
import { liveKind, makeSourceSpecialPresentation } from '../../../../src/pym/capture/special-split';
import { speciesSymbol } from '../../../../src/pym/capture/species';
import type { PymCapture } from '../../../../src/records/pym-capture';
import { specialEventId } from './captures';
import type { PymHit } from './hit';

/** A firecracker or chain carries the total of the fish that it took with it, and shows each one's share. */
export function joinChain(hit: PymHit, captures: readonly PymCapture[]): void {
  const root = captures.find(({ fishId }) => fishId === hit.event.fishId);
  if (!root || !liveKind(hit.memory.sourceId, speciesSymbol(root.species))) return;
  const others = captures.filter((capture) => capture !== root);
  if (hit.event.pymAward == null) joinPaidFish(hit, root, others);
  else joinAwarded(hit, root, others);
}

/** The award has paid the whole total on the root already. */
function joinAwarded(hit: PymHit, root: PymCapture, victims: readonly PymCapture[]): void {
  const eventId = specialEventId(hit, root.fishId);
  root.payout.sourceSpecialResult = projectKeelPymLiveSpecial(root, victims, eventId);
  for (const victim of victims) swallow(victim, eventId);
}

/** Without an award each fish was paid for itself: small ones go into the chain, others are shown on their own. */
function joinPaidFish({ memory, event, player }: PymHit, root: PymCapture, others: readonly PymCapture[]): void {
  const { fishId, payout } = root;
  const symbolId = speciesSymbol(root.species);
  const ceiling = chainCeiling(symbolId);
  const eventId = payout.sourceSpecialResult?.eventId;
  if (ceiling === undefined || eventId === undefined || payout.pymPresentation) return;
  // Fish over the ceiling, with a symbol of 100 or more, or beyond the greatest number of targets
  // are not in `victims`, so they keep their own reward and are shown alone.
  const victims = others
    .filter((other) => speciesSymbol(other.species) < 100 && isInteger(other.payout.multiple, 1, ceiling))
    .slice(0, MAX_CHAIN_TARGETS);
  if (victims.length === 0) return;
  // The sum has to be taken before the victims are swallowed, as that sets their rewards to 0. A
  // root of 3000 with one victim of 1200 gives 4200, and the total over all captures stays the
  // same.
  const totalReward = victims.reduce((total, { reward }) => total + reward, root.reward);
  const split = makeSourceSpecialPresentation(
    { sourceId: memory.sourceId, symbolId, sessionId: player.userId, seq: event.shotSeq!, fishId, totalReward },
    eventId,
  );
  const targets = victims.map(({ fishId: id, generation, species, payout: { multiple }, x, y }) => {
    return { fishId: id, generation, symbolId: speciesSymbol(species), multiple, x, y };
  });
  // The split is made again with the new total under the old event id, so the root's result is
  // replaced and not doubled.
  payout.sourceSpecialResult = sourceSpecialLiveChain(split!, targets);
  root.reward = totalReward;
  for (const victim of victims) swallow(victim, eventId);
}

function swallow(victim: PymCapture, resultId: string): void {
  victim.reward = 0;
  victim.sourceChainVictim = true;
  victim.sourceResultId = resultId;
}

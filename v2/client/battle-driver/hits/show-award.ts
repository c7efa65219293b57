import { isTorvaneScreenFish } from '../../../src/combat/TorvaneScreenGeometry';
import { DomainError } from '../../../src/primitives';
import { pymUsesSourceCritical } from '../../../src/pym/capture/dispatch';
import { pymSpecialStages } from '../../../src/pym/capture/special-stages';
import { attempt, report } from '../../battle-base/attempt';
import type { Award } from '../../battle-base/award';
import type { WonEntry } from '../../battle-base/shot-event';
import { dragonData } from '../../pym/art';
import { pymGame } from '../../pym/games';
import { releaseFish } from '../fish/battle-fish';
import type { Parts } from '../parts/roles';

const LIVE_CHAIN = 'authoritative-live-chain-total-preserving';
const LANTERN = 'SF_19';
const STAGE_MS = 650;

/** What is left for the flying amounts once a capture's own presentations have taken their part. */
export interface Shown {
  readonly entries: readonly WonEntry[];
  /** How long the catch shows, in milliseconds. */
  readonly totalMs: number;
  /** No presentation has shown the amount: it flies without its fish. */
  readonly bare: boolean;
}

/** Hands a captured fish of the second family to whatever shows it. Presentations that don't exist take nothing. */
export function showAward(award: Award, parts: Parts): Shown {
  const { owner, pack, capture, own } = award;

  const medal = attempt(() => parts.pymWins?.play(award)) === true;
  const critical = owner === 'critical' && capture.payout.sourceSpecialResult?.provenance !== LIVE_CHAIN;
  // Criticals without a medal blast out of the fish.
  const sprays = critical && !pymGame(pack).captures.criticalMedal;
  const spray = sprays && attempt(() => parts.ombrelCritical?.play(award)) === true;
  const lantern = owner === 'staged' && attempt(() => parts.lanternEffects?.play(award)) === true;
  const cinematic = isScreenAward(award) && attempt(() => parts.specials?.playTorvane(award)) === true;
  const score = attempt(() => originalScore(award, parts));
  if (score) attempt(() => parts.pymWins?.playEffect(score, award));
  const selfCounted = cinematic || score !== undefined;

  if (owner === 'source-bonus') attempt(() => parts.packBonus?.capture(capture));
  if (owner === 'dragon-bonus') attempt(() => parts.dragonBonus?.play(award));
  if (owner === 'wheel' || (critical && !spray && !selfCounted)) attempt(() => parts.specials?.capture(award));

  if (owner === 'ordinary' || (owner === 'staged' && !lantern) || selfCounted) {
    const totalMs = playCatch(award, parts);
    return { entries: selfCounted ? [] : wonEntries(award), totalMs, bare: false };
  }
  if (!capture.survives) die(award, parts);
  // The player's own bonus game shows what it brings.
  const peerBonus = !own && !medal && (owner === 'source-bonus' || owner === 'wheel');
  return { entries: [], totalMs: 0, bare: peerBonus || (sprays && !spray) };
}

const isScreenAward = ({ owner, capture }: Award): boolean =>
  isTorvaneScreenFish(capture.species) && (owner === 'ordinary' || owner === 'critical');

/** The pack's own critical score. Nothing when it shows none, 0 when it has no effect. */
function originalScore(award: Award, { pymCaptureEffects }: Parts): number | undefined {
  const { owner, pack, capture, type } = award;
  if (owner !== 'critical' || !pymCaptureEffects || !pymUsesSourceCritical(pack, dragonData(), capture, type))
    return undefined;
  return pymCaptureEffects.playOriginalCriticalScore(award);
}

function playCatch(award: Award, { pymCaptureEffects }: Parts): number {
  const totalMs = attempt(() => pymCaptureEffects?.play(award));
  if (totalMs === undefined) release(award);
  return totalMs ?? 0;
}

function die(award: Award, { pymCaptureEffects: effects }: Parts): void {
  const { owner } = award;
  const taken = attempt(() => {
    if (owner === 'dragon-bonus') return effects?.playDragonDeath(award);
    // A chain shows its fish itself.
    return owner !== 'chain' && effects?.playDeath(award);
  });
  if (!taken) release(award);
}

/** Nobody plays the fish's death: it is gone at once. */
function release({ capture, fish }: Award): void {
  if (fish && !capture.survives) releaseFish(fish);
}

function wonEntries({ capture, owner, pack, waitForView }: Award): WonEntry[] {
  const stages = owner === 'staged' ? pymSpecialStages(capture, pack, LANTERN) : undefined;
  if (stages) {
    return stages.map(({ reward }, index) => ({
      ...capture,
      fishId: `${capture.fishId}:stage:${index}`,
      reward,
      atMs: index * STAGE_MS,
    }));
  }
  if (owner === 'staged') report(new DomainError('PYM_SPECIAL_PRESENTATION_INVALID'));
  return [{ ...capture, atMs: 0, ...(waitForView && { waitForView }) }];
}

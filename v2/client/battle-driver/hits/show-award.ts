import { isTorvaneScreenFish } from '../../../src/combat/TorvaneScreenGeometry';
import { pymUsesSourceCritical } from '../../../src/pym/capture/dispatch';
import { pymSpecialStages } from '../../../src/pym/capture/special-stages';
import { calls } from '../../main';
import { dragonData } from '../../pym/art';
import { releaseFish } from '../fish/battle-fish';
import type { Award } from '../parts/award';
import type { Parts } from '../parts/roles';
import { pymVisual } from '../pym-visual';
import type { WonEntry } from './shot-event';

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
  const ask = <Result>(question: () => Result | undefined) => pymVisual(question);

  const medal = ask(() => parts.pymWins?.play(award)) === true;
  const critical = owner === 'critical' && capture.payout.sourceSpecialResult?.provenance !== LIVE_CHAIN;
  const spray = critical && pack === 7003 && ask(() => parts.ombrelCritical?.play(award)) === true;
  const lantern = owner === 'staged' && pack === 7004 && ask(() => parts.lanternEffects?.play(award)) === true;
  const cinematic = isScreenAward(award) && ask(() => parts.specials?.playTorvane(award)) === true;
  const score = ask(() => originalScore(award, parts));
  if (score) ask(() => parts.pymWins?.playEffect(score, award));
  const selfCounted = cinematic || score !== undefined;

  if (owner === 'source-bonus') ask(() => parts.packBonus?.capture(capture));
  if (owner === 'dragon-bonus') ask(() => parts.dragonBonus?.play(award));
  if (owner === 'wheel' || (critical && !spray && !selfCounted)) ask(() => parts.specials?.capture(award));

  if (owner === 'ordinary' || (owner === 'staged' && !lantern) || selfCounted) {
    const totalMs = playCatch(award, parts);
    return { entries: selfCounted ? [] : wonEntries(award), totalMs, bare: false };
  }
  if (!capture.survives) die(award, parts);
  // The player's own bonus game shows what it brings.
  const peerBonus = !own && !medal && (owner === 'source-bonus' || owner === 'wheel');
  return { entries: [], totalMs: 0, bare: peerBonus || (critical && pack === 7003 && !spray) };
}

const isScreenAward = ({ pack, owner, capture }: Award): boolean =>
  pack === 7004 && isTorvaneScreenFish(capture.species) && (owner === 'ordinary' || owner === 'critical');

/** The pack's own critical score. Nothing when it shows none, 0 when it has no effect. */
function originalScore(award: Award, { pymCaptureEffects }: Parts): number | undefined {
  const { owner, pack, capture, type } = award;
  const applies = owner === 'critical' && (pack === 7001 || pack === 7004);
  if (!applies || !pymCaptureEffects || !pymUsesSourceCritical(pack, dragonData(), capture, type)) return undefined;
  return pymCaptureEffects.playOriginalCriticalScore(award);
}

function playCatch(award: Award, { pymCaptureEffects }: Parts): number {
  const totalMs = pymVisual(() => pymCaptureEffects?.play(award));
  if (totalMs === undefined) release(award);
  return totalMs ?? 0;
}

function die(award: Award, { pymCaptureEffects: effects }: Parts): void {
  const { owner, pack } = award;
  const taken = pymVisual(() => {
    if (owner === 'dragon-bonus') return effects?.playDragonDeath(award);
    if (pack === 7003 && owner !== 'chain') return effects?.playOmbrelDeath(award);
    return pack === 7004 && effects?.playTorvaneDeath(award);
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
  if (owner === 'staged') calls.fail('PYM_SPECIAL_PRESENTATION_INVALID');
  return [{ ...capture, atMs: 0, ...(waitForView && { waitForView }) }];
}

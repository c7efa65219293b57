/*
 * Turns the captures of one impact into presentations and one common win. Each capture yields a
 * Shown: chain victims yield nothing, first-family fish go through showFirstDeath and dragon fish
 * through showAward. The entries of all of them are then joined into a single shot event, which
 * feeds the flying amounts, the lightning and the coin sound.
 */
import { fishingAudio } from '../../../../client/src/sound/FishingOriginalAudio';
import type { PymCapture } from '../../../src/records/pym';
import { attempt } from '../../battle-base/attempt';
import type { BattleFish } from '../../battle-base/fish';
import type { Shooter } from '../../battle-base/part';
import type { ImpactBody } from '../../battle-base/records';
import { bareEvent, operationOf, shotEvent } from '../../battle-base/shot-event';
import { state } from '../../main';
import { isDragonFish } from '../../pym/art';
import type { Scene } from '../driver';
import { releaseFish } from '../fish/battle-fish';
import type { Parts } from '../parts/roles';
import { memberOf } from '../room/own';
import { awardOf } from './award-of';
import { showAward, type Shown } from './show-award';

/** Captured fish that are still at hand, by id. Their presentations take them over. */
export type Caught = ReadonlyMap<string, BattleFish>;

/** Shows every captured fish of an impact, and then what all of them have won. */
export function showCaptures(
  { parts, view }: Scene,
  body: ImpactBody,
  shooter: Shooter,
  captures: readonly PymCapture[],
  caught: Caught,
): void {
  const { pymPack: pack } = view;
  const { now } = shooter;
  // Worked out before the loop, because each award is told which fish the chains of the whole
  // impact take.
  const chained = chainFish(parts, captures);
  const shown = captures.map((capture): Shown => {
    const fish = caught.get(capture.fishId);
    // The fish goes at once, and its capture adds no amount of its own.
    if (capture.sourceChainVictim) {
      if (fish) releaseFish(fish);
      return NOTHING;
    }
    if (!isDragonFish(capture.species)) return showFirstDeath(parts, body, capture, fish, now);
    return showAward(awardOf(body, shooter, { capture, fish, pack, chained }), parts);
  });

  const entries = shown.flatMap((each) => each.entries);
  const userId = memberOf(body.sessionId)?.userId ?? '';
  // The longest catch sets the time. The 0 covers an impact without captures, where Math.max alone
  // would give -Infinity.
  const event = shotEvent(body, userId, entries, Math.max(0, ...shown.map(({ totalMs }) => totalMs)));
  // Holds because shown has exactly one element per capture, in the same order; the victims'
  // NOTHING keeps the places aligned.
  const bare = captures.filter((_, i) => shown[i]!.bare);
  const amounts = pack ? parts.pymRewards : parts.rewards;
  attempt(() => amounts?.play(event, state.me, now));
  if (pack && bare.length > 0) attempt(() => amounts?.play(bareEvent(event, bare), state.me, now));
  if (!pack) attempt(() => parts.live?.lightning(event, now));
  if (entries.some(({ species }) => !isDragonFish(species))) fishingAudio.cue('GoldJump');
}

const NOTHING: Shown = { entries: [], totalMs: 0, bare: false };

function showFirstDeath(
  { capture: deaths }: Parts,
  body: ImpactBody,
  capture: PymCapture,
  fish: BattleFish | undefined,
  now: number,
): Shown {
  const { fishId, species, x, y, payout, survives } = capture;
  // Must come before the release, since it still reads the fish's pose.
  attempt(() => deaths?.play({ operationId: operationOf(body), fishId, species, x, y, pose: fish?.pose }, now));
  if (fish && !survives) releaseFish(fish);
  // Criticals and wheels add no entry, so their amount doesn't fly from here.
  return { ...NOTHING, entries: payout.critical || payout.wheel ? [] : [{ ...capture, atMs: 0 }] };
}

/** The fish that the chains of this impact show. */
function chainFish({ ombrelChains }: Parts, captures: readonly PymCapture[]): ReadonlySet<string> {
  const plans = attempt(() => ombrelChains?.plans(captures)) ?? [];
  const targets = plans.flatMap((plan) => plan.targets.filter(({ displayOnly }) => !displayOnly));
  // Sources and targets together, each id once. Targets marked displayOnly are left out and don't
  // count as taken by a chain.
  return new Set([...plans.map(({ source }) => source), ...targets].map(({ fishId }) => fishId));
}

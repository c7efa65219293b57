/*
 * Plays the chains of an impact and answers which fish belong to them. The effects ask the bonus
 * games whether they are presenting and send their shakes to the background, both looked up at the
 * time of the call.
 */
import { OmbrelChainEffects } from '../../pym/chains/OmbrelChainEffects';
import { ombrelChainPlans } from '../../pym/chains/ombrelChainPlans';
import type { Scene } from '../driver';
import type { Roles } from './roles';

/** How the battle's driver calls the chains. */
export function makeChains({ view, parts }: Scene): Roles['ombrelChains'] {
  const chains = new OmbrelChainEffects(
    view.readable,
    () => parts.packBonus?.presenting === true,
    (...cue) => parts.backgroundShakes?.cue(...cue),
  );
  return {
    plans: ombrelChainPlans,
    // The muzzle's place is handed over as a function of the shooter's seat, so it is worked out
    // only when the chain asks for it.
    impact: ({ combat }, { cannon, own, shown }) =>
      chains.play(combat.captures, cannon, own, shown, () => view.muzzleOrigin(combat.seat)),
    tick: (now) => chains.tick(now),
    clear: () => chains.clear(),
    evidence: () => chains.evidence(),
  };
}

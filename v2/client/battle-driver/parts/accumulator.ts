/*
 * Wraps the pot's gauge and the stars that fly to it in the small objects that the driver calls.
 * The gauge gets the player's own accumulator record and starts a collect through the room's
 * function; the stars ask the gauge for their target and tell it of each arrival. They find it
 * through `parts` at the moment of the call, so a missing gauge means no target and no pulse
 * rather than an error.
 */
import { SceneNode } from '../../../../engine/index';
import { calls } from '../../main';
import { OmbrelAccumulatorView } from '../../pym/accumulator/OmbrelAccumulatorView';
import { OmbrelPoolStarEffects } from '../../pym/accumulator/OmbrelPoolStarEffects';
import { dragonData, dragonMovie, dragonParticleSource, dragonSound } from '../../pym/art';
import type { Scene } from '../driver';
import { collectAccumulator } from '../room/accumulator';
import type { Roles } from './roles';

// How the battle's driver calls the player's pot.

export function makeAccumulatorView({ view }: Scene): Roles['accumulatorView'] {
  // Above the seats, below all that covers the battle.
  const layer = view.root.addBelow(new SceneNode('battle-accumulator'), view.coinLayer);
  const gauge = new OmbrelAccumulatorView(
    layer,
    collectAccumulator,
    (error) => calls.fail(error),
    () => calls.stopFire(),
  );
  return {
    members: ({ own, blocked }) => gauge.sync(own?.accumulator, blocked),
    targetIn: (node) => gauge.targetIn(node),
    pulseArrival: () => gauge.pulseArrival(),
    tick: (now) => gauge.tick(now),
    clear: () => gauge.clear(),
  };
}

export function makePoolStars({ view, parts }: Scene): Roles['poolStars'] {
  const stars = new OmbrelPoolStarEffects(
    view.readable,
    {
      target: () => parts.accumulatorView?.targetIn(view.readable),
      origin: (point) => view.perspective.point(point),
      onArrive: () => parts.accumulatorView?.pulseArrival(),
    },
    { tables: dragonData, movie: dragonMovie, particleSource: dragonParticleSource, sound: dragonSound },
  );
  return {
    // The pot's revision goes in beside the scope, and is undefined where the player or his pot is
    // missing.
    configure: ({ pack, scope, own }) => stars.configure({ packId: pack, ...scope }, own?.accumulator?.revision),
    // `void` drops whatever `observe` returns, so nothing here waits for it.
    impact: ({ combat }, { now }) => void stars.observe(combat.poolStar, now),
    tick: (now) => stars.tick(now),
    clear: () => stars.clear(),
    evidence: () => ({ ...stars.evidence, active: stars.active }),
  };
}

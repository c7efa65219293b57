/*
 * Builds the effects that celebrate a catch and hands each the layers, callbacks and checks it
 * needs. Other parts are reached through `scene.parts` inside functions, not read while building:
 * `list.ts` makes the shakes, the pot and the bonus only after the effects here that ask for them.
 * A part read too early would stay undefined for good.
 */
import { SceneNode } from '../../../../engine/index';
import { PymCaptureEffects } from '../../pym/captures/catch/PymCaptureEffects';
import { OmbrelCriticalEffects } from '../../pym/captures/ombrel/OmbrelCriticalEffects';
import { TorvaneCinematics } from '../../pym/captures/torvane/TorvaneCinematics';
import { TorvaneLanternEffects } from '../../pym/captures/torvane/TorvaneLanternEffects';
import { PymWinEffects, type ShakeCue } from '../../pym/captures/wins/PymWinEffects';
import { pymRewardLayerObscured as rewardObscured } from '../blocking';
import type { Scene } from '../driver';

/** The battle's parts that celebrate a catch, each on layers of its own. */

function layer(parent: SceneNode, name: string): SceneNode {
  // Each call adds a fresh node with input off, so two effects never share a layer even under one
  // parent.
  const node = parent.add(new SceneNode(name));
  node.input = 'off';
  return node;
}

const shakeOf =
  ({ parts }: Scene): ShakeCue =>
  (...cue) =>
    parts.backgroundShakes?.cue(...cue);

export const makeCaptureEffects = ({ fx, view }: Scene): PymCaptureEffects =>
  new PymCaptureEffects({
    parent: layer(fx, 'caught-fish'),
    coinParent: layer(view.coinLayer, 'coins'),
    criticalParent: layer(view.readable, 'critical-scores'),
    // Passed as a function, so the effects read the view's perspective when they need it.
    perspective: () => view.perspective,
    creditPoint: (seat) => view.creditCoinPosition(seat),
    rewardObscured,
  });

export function makeOmbrelCritical(scene: Scene): OmbrelCriticalEffects {
  const { view, parts } = scene;
  // Gives the pot's place in the coordinates of `view.readable`, the parent of the critical
  // effects' layer, or undefined without a gauge.
  const pot = () => parts.accumulatorView?.targetIn(view.readable);
  return new OmbrelCriticalEffects(layer(view.readable, 'criticals'), shakeOf(scene), rewardObscured, pot);
}

export const makeLanternEffects = ({ view }: Scene): TorvaneLanternEffects =>
  new TorvaneLanternEffects(layer(view.readable, 'lanterns'), rewardObscured);

export const makeWinEffects = (scene: Scene): PymWinEffects =>
  new PymWinEffects(layer(scene.fx, 'wins'), shakeOf(scene), layer(scene.view.readable, 'medals'), rewardObscured);

export const makeTorvaneCinematics = ({ view, parts }: Scene): TorvaneCinematics =>
  new TorvaneCinematics(layer(view.ownerBonusLayer, 'cinematics'), {
    rewardObscured,
    // Comparing with `true` turns a missing part into a plain false, so a part that couldn't be
    // made doesn't hold the cinematics back.
    obscured: () => parts.packBonus?.blocking === true || parts.specials?.wheelBusy === true,
  });

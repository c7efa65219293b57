/*
 * Works out where the cannon points and what the marks of the aim show at a given moment.
 * followTarget turns the hand and the view to a locked fish first, then builds its answer in
 * steps, and an empty one means that there is nothing to mark.
 */
import { torvaneAimPoint } from '../../../src/combat/TorvaneScreenGeometry';
import { speciesSymbol } from '../../../src/pym/capture/species';
import type { ServerMs } from '../../../src/records/authority';
import { attempt } from '../../battle-base/attempt';
import type { BattleFish } from '../../battle-base/fish';
import type { AimTarget, AimView } from '../../battle-base/part';
import { state } from '../../main';
import { pymNativeCannonSpec } from '../../pym/cannons/PymNativeCannonRules';
import { pymGame } from '../../pym/games';
import { pymNativeSpecialCannon } from '../../pym/weapons/PymNativeSpecialCannon';
import { pymTideActive, pymBonusBlocksControls, pymPresentationBlocked } from '../blocking';
import { type Scene } from '../driver';
import { nextWeapon } from '../room/own';
import { currentPymTarget } from './lock-target';

/** Turns the cannon to the locked fish, and tells what the marks of the aim are to show. */
export function followTarget(scene: Scene, now: number, server: ServerMs): AimView {
  const { view, parts } = scene;
  const { pymPack: pack } = view;
  const target = currentPymTarget(scene);
  if (target) {
    const { x, y } = target.node;
    // Overwriting the hand's point makes the ground marks below, and whatever else reads it later,
    // follow the fish.
    state.hand.point = { x, y };
    view.aim(state.hand.point);
  }
  // This holds back the marks only; the cannon has been turned by now.
  const active =
    state.screen === 'battle' && !pymPresentationBlocked() && !pymBonusBlocksControls() && !pymTideActive(server);
  if (!pack || !active) return {};
  const { ground, hasLine, hasLockLights } = pymGame(pack).aim;
  // Asked before the check for a target, since automatic fire marks the ground without a locked
  // fish, too.
  if (ground?.marksAuto && state.hand.isAutomatic) {
    attempt(() => parts.ombrelAim?.pressGround(view.perspective.point(state.hand.point), now, ground));
  }
  if (!target) return {};
  const type = nextWeapon();
  return {
    target: aimTarget(view, target, server),
    ...(hasLine(type) && { muzzle: view.perspective.point(view.muzzleOrigin(view.perspective.ownSeat)) }),
    ...(hasLockLights && { lights: lockFort(scene, type)?.fort.lockLights }),
  };
}

/**
 * The key joins id and generation, as in "a:1", so the same id in another generation is a
 * different target. For the kind 'screen' the point is computed from the record and the server's
 * time, not read from the node.
 */
function aimTarget({ perspective }: Scene['view'], { data, node, kind }: BattleFish, server: ServerMs): AimTarget {
  const world = kind === 'screen' ? torvaneAimPoint(data, server) : { x: node.x, y: node.y };
  return {
    key: `${data.id}:${data.generation}`,
    point: perspective.point(world),
    world,
    symbol: speciesSymbol(data.species),
  };
}

/**
 * Type 0 is no special weapon, so the view's present cannon state decides.
 */
const lockFort = ({ view }: Scene, type: number) =>
  type ? pymNativeSpecialCannon(view.pymPack, type, 'lock') : pymNativeCannonSpec(view.pymPack, view.nativeState());

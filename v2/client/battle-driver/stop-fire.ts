import * as hands from '../../src/hand/hand';
import { attempt } from '../battle-base/attempt';
import { state } from '../main';
import { showMode } from './controls/attack-mode';
import { driver } from './driver';

/** Ends the press that is under way: only a new one fires again. */
export function letGo(): void {
  hands.letGo(state.hand);
  releaseGround();
}

/** The mark on the ground goes with the finger; automatic fire keeps it. */
export function releaseGround(): void {
  const { scene } = driver;
  if (scene && !state.hand.isAutomatic) attempt(() => scene.parts.ombrelAim?.releaseGround(performance.now()));
}

/** The battle's share of `stopFire`. There may be no battle yet. */
export function stopFire(): void {
  const { scene } = driver;
  hands.stopFiring(state.hand);
  releaseGround();
  if (scene?.view.pymPack) showMode(scene, 'normal');
}

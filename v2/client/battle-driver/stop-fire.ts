import { attempt } from '../battle-base/attempt';
import { state } from '../main';
import { showMode } from './controls/attack-mode';
import { driver } from './driver';

/** Ends the press that is under way: only a new one fires again. */
export function letGo(): void {
  const { scene } = driver;
  state.held = false;
  if (scene && scene.view.pymMode !== 'auto') attempt(() => scene.parts.ombrelAim?.releaseGround(Date.now()));
}

/** The battle's share of `stopFire`. There may be no battle yet. */
export function stopFire(): void {
  const { scene } = driver;
  state.held = false;
  driver.pymAuto = false;
  driver.pymLock.clear();
  if (!scene) return;
  attempt(() => scene.parts.ombrelAim?.releaseGround(Date.now()));
  if (scene.view.pymPack) showMode(scene, 'normal');
}

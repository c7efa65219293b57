/*
 * Empties the driver of what belonged to one room, then the parts and the view. The driver's own
 * state comes first because it has to go even when no scene was ever built.
 */
import { attempt } from '../../battle-base/attempt';
import { setPymCreditScale } from '../../pym/PymCurrency';
import { aimFound } from '../controls/attack-mode';
import { closeCannons } from '../controls/pickers';
import { clearPymPresentation } from '../controls/room-menu';
import { driver } from '../driver';
import { clearFish } from '../fish/battle-fish';
import { eachPart } from '../parts/company';
import { clearNets } from '../shots/nets';
import { endShot } from '../shots/shot-actor';
import { stopFire } from '../stop-fire';
import { forgetCollect } from './accumulator';
import { forgetFeatures } from './feature-steps';
import { forgetSignal } from './signal';

/** The battle's share of `clearBattle`: nothing of the room stays, and the scene waits for the next. */
export function clearBattle(): void {
  // With the probe forgotten, the next room may measure its line at once.
  forgetSignal();
  clearPymPresentation();
  driver.magazineViews.clear();
  forgetCollect();
  forgetFeatures();
  // Replies to the old room's shots count no more.
  driver.fireCadence.reset();
  driver.busy = false;
  // It is dropped without going back to state.power. Left in place, it would be the bet that
  // bindBet returns to after free shots in the next room.
  driver.chosenBet = undefined;
  aimFound();
  stopFire();
  driver.pymShotStates.clear();
  clearNets();
  setPymCreditScale(1);
  driver.currentDragonBackground = 0;
  closeCannons();
  clearFish();
  for (const id of driver.projectiles.keys()) endShot(id);
  const { scene } = driver;
  if (!scene) return;
  const { view, parts } = scene;
  eachPart(parts, (part) => part.clear?.());
  attempt(() => view.clear());
  view.field.visible = false;
}

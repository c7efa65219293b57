import type { PymMode } from '../../../src/records/pym';
import { attempt } from '../../battle-base/attempt';
import { calls, state } from '../../main';
import { leaveWord, takeBack } from '../../main/status-line';
import { pymTideActive, pymBonusBlocksControls, pymPresentationBlocked } from '../blocking';
import { driver, type Scene } from '../driver';
import { TEXTS } from '../texts';

/** A free weapon has ended the mode: the cannon rests until the player shoots. */
export const askForAim = (): void => void (driver.isAimAsked = false);

export function aimFound(): void {
  driver.isAimAsked = undefined;
  takeBack(TEXTS.aimYourself);
}

/** Once a frame: he is asked for as long as he holds the weapon, and has the sea before him. */
export function followAim({ view }: Scene): void {
  const { isAimAsked } = driver;
  if (isAimAsked === undefined) return;
  if (!view.freeAmmo()) return aimFound();
  const isSeaClear = !view.pymControlsBlocked();
  if (isSeaClear === isAimAsked) return;
  driver.isAimAsked = isSeaClear;
  if (isSeaClear) leaveWord(TEXTS.aimYourself);
  else takeBack(TEXTS.aimYourself);
}

/** Normal fire, automatic fire or a locked target. Whatever was firing ends, and a mode that can't be now isn't taken. */
export function setPymMode(mode: PymMode): void {
  const { scene } = driver;
  if (!scene) return;
  // The view shows it already; left there, its button would stay lit while nothing is fired. The lock waits for a fish anyway.
  if (mode === 'auto' && pymTideActive()) return showMode(scene, 'normal');
  calls.stopFire();
  if (pymPresentationBlocked() || pymBonusBlocksControls() || !scene.view.pymModeAllowed(mode)) return;
  showMode(scene, mode);
}

export function showMode({ view, parts }: Scene, mode: PymMode): void {
  view.setPymMode(mode);
  state.hand.isLocking = mode === 'lock';
  state.hand.isAutomatic = mode === 'auto';
  attempt(() => parts.specials?.setMode(mode));
}

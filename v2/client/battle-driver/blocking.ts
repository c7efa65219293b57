import { state } from '../main';
import { driver, serverTime } from './driver';
import { isAnyPart } from './parts/company';

/** A tide sweeps the sea: nobody fires. */
export function pymTideActive(server = serverTime()): boolean {
  const { scene } = driver;
  if (!scene?.view.pymPack) return false;
  const ends = [state.worldState?.tideEndsAt, scene.parts.pymTransition?.activeTransition?.endsAt];
  return ends.some((end) => end !== undefined && end > server);
}

/** The second family's menu or help lies over the battle. */
export const pymPresentationBlocked = (): boolean =>
  Boolean(driver.scene?.view.pymPack) &&
  (driver.pymOriginalHelp !== undefined || driver.pymOriginalMenu?.isOpen === true);

/** A bonus game or a cinematic has the player's attention. */
export const pymBonusBlocksControls = (): boolean => Boolean(driver.scene && isAnyPart(driver.scene.parts, 'blocking'));

/** Something lies over the won amounts. */
export const pymRewardLayerObscured = (): boolean =>
  driver.pymOriginalHelp !== undefined || Boolean(driver.scene && isAnyPart(driver.scene.parts, 'obscuring'));

import { frames } from '../../../../engine/index';
import type { RoomScope } from '../../../src/records/authority';
import { attempt } from '../../battle-base/attempt';
import { sameRoom } from '../../keel/scope';
import { calls, roomLifecycle, state } from '../../main';
import { PymOriginalHelp } from '../../pym/help/PymOriginalHelp';
import { PymOriginalMenu } from '../../pym/menu/PymOriginalMenu';
import { loadLatePictures } from '../../pym/art';
import { pymBonusBlocksControls } from '../blocking';
import { driver } from '../driver';
import { currentPymHelpCatalog } from './help-catalog';

const LATE_AFTER_MS = 1500;

/** Tells whether the room that a menu or help dialog was opened in is still the one on screen. */
type StillHere = () => boolean;

function currentPymPresentation(generation: number, scope: RoomScope, productId: string, pack: number): boolean {
  return (
    roomLifecycle.current(generation) &&
    state.screen === 'battle' &&
    sameRoom(state.route, scope) &&
    state.currentType?.productId === productId &&
    driver.scene?.view.pymPack === pack
  );
}

/** Gives a second-family room its pull-out menu, which then holds the way out too. */
export function mountPymPresentation(pack: number, generation: number, scope: RoomScope, productId: string): void {
  clearPymPresentation();
  const { scene } = driver;
  const isCurrent = () => currentPymPresentation(generation, scope, productId, pack);
  if (!scene || !isCurrent()) return;
  const menu = new PymOriginalMenu(scene.view.root, pack, {
    stopFire: () => calls.stopFire(),
    inputBlocked: pymBonusBlocksControls,
    onExit: async () => (isCurrent() ? calls.leaveRoom() : undefined),
    onHelp: () => openActualPymHelp(pack, isCurrent),
    onError: (error) => isCurrent() && calls.fail(error),
  });
  if (!isCurrent()) return menu.dispose();
  driver.pymOriginalMenu = menu;
  scene.view.leave.node.visible = !menu.leadsOut;
  // The player can shoot. What else he may come to see follows, and keeps neither his first shots nor the fish waiting.
  frames.after(scene.view.root, LATE_AFTER_MS, () => isCurrent() && void loadLatePictures());
}

/** Rises whenever a help opens or goes: what an older one still reports is dropped. */
let pymHelpGeneration = 0;

export function openActualPymHelp(pack: number, isHere: StillHere): void {
  const { scene, pymOriginalMenu: menu, pymOriginalHelp: open } = driver;
  if (!scene || !menu || open || pymBonusBlocksControls() || !isHere()) return;
  calls.stopFire();
  menu.setOpen(false);
  menu.setEnabled(false);
  const generation = ++pymHelpGeneration;
  const isCurrent = () => pymHelpGeneration === generation && isHere();
  const giveUp = (error: unknown) => {
    if (!isCurrent()) return;
    closeHelp();
    calls.fail(error);
  };
  try {
    const catalog = currentPymHelpCatalog(pack);
    scene.view.setModal(true);
    const help = new PymOriginalHelp(scene.design, pack, {
      stopFire: () => calls.stopFire(),
      catalog,
      onError: (error) => isCurrent() && calls.fail(error),
      onClose: () => isCurrent() && closeHelp(),
    });
    driver.pymOriginalHelp = help;
    help.ready.catch(giveUp);
  } catch (error) {
    giveUp(error);
  }
}

/** The player is back at the battle, and has the menu again. */
function closeHelp(): void {
  clearPymHelp();
  driver.scene?.view.setModal(false);
  driver.pymOriginalMenu?.setEnabled(true);
}

export function clearPymHelp(): void {
  const { pymOriginalHelp: help, scene } = driver;
  pymHelpGeneration += 1;
  if (!help) return;
  driver.pymOriginalHelp = undefined;
  attempt(() => help.dispose());
  scene?.view.setModal(false);
}

export function clearPymPresentation(): void {
  clearPymHelp();
  const { pymOriginalMenu: menu, scene } = driver;
  driver.pymOriginalMenu = undefined;
  if (!menu) return;
  attempt(() => menu.dispose());
  if (scene) scene.view.leave.node.visible = true;
}

/** The room is being left: nothing of the menu may act meanwhile. */
export function beginLeaving(): void {
  if (!driver.pymOriginalMenu && !driver.pymOriginalHelp) return;
  calls.stopFire();
  clearPymHelp();
  driver.pymOriginalMenu?.setEnabled(false);
}

export const cancelLeaving = (): void => driver.pymOriginalMenu?.setEnabled(true);

import {
  browserDocument,
  browserWindow,
  hostDocumentEvents,
  hostWindowEvents,
  isHidden,
} from '../../../client/src/platform/RuntimeHost';
import { fishingAudio } from '../../../client/src/sound/FishingOriginalAudio';
import { stage, type Point, type PointerEvent } from '../../../engine/index';
import { attempt } from '../battle-base/attempt';
import { calls, state } from '../main';
import { findPymGame } from '../pym/games';
import { pymLockFallbackAim } from '../pym/cannons/PymLockState';
import { pymTideActive, pymBonusBlocksControls, pymPresentationBlocked } from './blocking';
import { driver, type Scene } from './driver';
import { fire } from './shots/fire';
import { pickPymTarget } from './shots/lock-target';
import { letGo } from './stop-fire';

/** Ends of a touch that a dialog, or the page's own gestures, would keep from the canvas. */
const RELEASES = ['pointerup', 'pointercancel', 'touchend', 'touchcancel'] as const;

/** Lets the player aim and fire with pointer or finger. */
export function bindInput(scene: Scene): void {
  const { field } = scene.view;
  field.on('down', (event) => press(scene, event));
  field.on('move', (event) => move(scene, event));
  stage().on('up', letGo);
  stage().on('resize', letGo);
  const page = browserWindow();
  if (page) for (const type of RELEASES) page.addEventListener(type, letGo, { capture: true, passive: true });
  else stage().on('leave', letGo);
  hostWindowEvents.addEventListener('blur', () => {
    if (!isInHostedPage()) loseFocus();
  });
  hostDocumentEvents.addEventListener('visibilitychange', () => {
    if (isHidden()) loseFocus();
  });
}

/** A hosted game's frame takes the focus from this window, and plays on. */
function isInHostedPage(): boolean {
  const page = browserDocument();
  return page?.hasFocus() === true && page.activeElement?.tagName === 'IFRAME';
}

function loseFocus(): void {
  calls.stopFire();
  driver.pymLock.clear();
}

const aimAt = ({ view }: Scene, event: PointerEvent): Point =>
  pymLockFallbackAim(view.field.fromStage(event), view.projectileBounds);

const mayAim = (): boolean => !pymPresentationBlocked() && !pymTideActive();

function press(scene: Scene, event: PointerEvent): void {
  const { view, parts } = scene;
  const { pymPack: pack, perspective } = view;
  if (pack && driver.pymOriginalMenu?.isOpen) return driver.pymOriginalMenu.setOpen(false);
  if (!state.route || state.screen !== 'battle' || !mayAim() || pymBonusBlocksControls()) return;
  const aim = aimAt(scene, event);
  const ground = groundLook(pack);
  state.aim = aim;
  state.stroke = { ...aim };
  if (pack && view.pymMode === 'lock') pickPymTarget(scene, aim);
  else if (ground) attempt(() => parts.ombrelAim?.pressGround(perspective.point(aim), Date.now(), ground));
  view.aim(aim);
  state.held = true;
  fishingAudio.unlock();
  fire();
}

function move(scene: Scene, event: PointerEvent): void {
  if (!mayAim()) return;
  const { view, parts } = scene;
  state.aim = aimAt(scene, event);
  view.aim(state.aim);
  const fires = (state.held && view.pymMode !== 'lock') || view.pymMode === 'auto';
  if (!fires || !groundLook(view.pymPack)) return;
  attempt(() => parts.ombrelAim?.moveGround(view.perspective.point(state.aim)));
}

const groundLook = (pack: number) => findPymGame(pack)?.aim.ground;

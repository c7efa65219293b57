/*
 * Turns pointer events on the field into aim, ground marks and shots. A press passes the menu,
 * blocking and button checks before state.hand accepts it, and only then aims and fires; a move
 * follows the same hand and shifts the aim. Releases are listened for on the stage and on the page
 * as well, so one release may arrive several times. Losing focus or visibility stops the fire
 * altogether.
 */
import {
  browserDocument,
  browserWindow,
  hostDocumentEvents,
  hostWindowEvents,
  isHidden,
} from '../../../client/src/platform/RuntimeHost';
import { fishingAudio } from '../../../client/src/sound/FishingOriginalAudio';
import { hasRestingButton } from '../../../client/src/ui/restingButton';
import { DOUBLE_TAP_MS, isNear, stage, type Point, type PointerEvent } from '../../../engine/index';
import * as hands from '../../src/hand/hand';
import { attempt } from '../battle-base/attempt';
import { calls, state } from '../main';
import { findPymGame } from '../pym/games';
import { pymLockFallbackAim } from '../pym/cannons/aim-bounds';
import { pymTideActive, pymBonusBlocksControls, pymPresentationBlocked } from './blocking';
import { driver, type Scene } from './driver';
import { fire } from './shots/fire';
import { pickPymTarget } from './shots/lock-target';
import { letGo, releaseGround } from './stop-fire';

/** Lets the player aim and fire with pointer or finger. */
export function bindInput(scene: Scene): void {
  const { field } = scene.view;
  field.on('down', (event) => press(scene, event));
  field.on('move', (event) => move(scene, event));
  stage().on('up', lift);
  stage().on('resize', letGo);
  bindRelease();
  hostWindowEvents.addEventListener('blur', () => {
    if (!isInHostedPage()) calls.stopFire();
  });
  hostDocumentEvents.addEventListener('visibilitychange', () => {
    if (isHidden()) calls.stopFire();
  });
}

/** Ends of a touch that a dialog, or the page's own gestures, would keep from the canvas. */
function bindRelease(): void {
  const page = browserWindow();
  // Without a browser window there are no page events, so leaving the stage ends the touch
  // instead.
  if (!page) return void stage().on('leave', lift);
  // Capturing lets the window hear the event before any element below can stop it. Passive
  // promises that the default action is never prevented.
  const options = { capture: true, passive: true };
  for (const type of ['pointerup', 'pointercancel'] as const) page.addEventListener(type, lift, options);
  for (const type of ['touchend', 'touchcancel'] as const) {
    // The list holds the fingers that still touch the screen, so lifting one of two changes
    // nothing here.
    page.addEventListener(type, ({ touches }) => touches.length === 0 && liftAll(), options);
  }
}

function lift({ pointerId }: { readonly pointerId: number }): void {
  // The ground mark is released only if the hand accepts this pointer's lift.
  if (hands.lift(state.hand, pointerId)) releaseGround();
}

function liftAll(): void {
  const { finger } = state.hand;
  if (finger !== undefined) lift({ pointerId: finger });
}

/** A hosted game's frame takes the focus from this window, and plays on. */
function isInHostedPage(): boolean {
  // A page keeps its focus while a frame inside it has it, and the frame is then the active
  // element. Both together tell this blur from a switch to another window.
  const page = browserDocument();
  return page?.hasFocus() === true && page.activeElement?.tagName === 'IFRAME';
}

const aimAt = ({ view }: Scene, event: PointerEvent): Point =>
  pymLockFallbackAim(view.field.fromStage(event), view.projectileBounds);

const mayAim = (): boolean => !pymPresentationBlocked() && !pymTideActive();

/** The first press of a double tap beside the open menu closes it, and the second one is no shot. */
let menuClosed = { at: -Infinity, x: 0, y: 0 };

function press(scene: Scene, event: PointerEvent): void {
  const { view, parts } = scene;
  const { pymPack: pack, perspective } = view;
  const now = performance.now();
  // This press only closes the menu. Its time and place are kept so that the next one can be
  // recognised as its second half.
  if (pack && driver.pymOriginalMenu?.isOpen) {
    menuClosed = { at: now, x: event.x, y: event.y };
    return driver.pymOriginalMenu.setOpen(false);
  }
  // The initial time of -Infinity makes the difference infinite, so no press is swallowed before a
  // menu was closed.
  if (now - menuClosed.at < DOUBLE_TAP_MS && isNear(event, menuClosed)) return;
  if (!state.route || state.screen !== 'battle' || !mayAim() || pymBonusBlocksControls()) return;
  if (hasRestingButton(scene.design, event)) return;
  const aim = aimAt(scene, event);
  // Nothing below may run for a pointer that the hand refuses.
  if (!hands.press(state.hand, event.pointerId, aim, now)) return;
  const ground = groundLook(pack);
  // A copy, so later changes to the aim's own fields don't reach the stroke.
  state.stroke = { ...aim };
  // In lock mode the press picks a target and leaves no ground mark.
  if (pack && view.pymMode === 'lock') pickPymTarget(scene, aim);
  else if (ground) attempt(() => parts.ombrelAim?.pressGround(perspective.point(aim), performance.now(), ground));
  view.aim(aim);
  fishingAudio.unlock();
  fire();
}

function move(scene: Scene, event: PointerEvent): void {
  if (!mayAim()) return;
  const { view, parts } = scene;
  const { hand } = state;
  if (!hands.move(hand, event.pointerId, aimAt(scene, event))) return;
  view.aim(hand.point);
  // An automatic hand fires without a finger; otherwise one must be down and not be locking. Only
  // then does the ground mark follow the aim.
  const fires = hand.isAutomatic || (hand.finger !== undefined && !hand.isLocking);
  if (!fires || !groundLook(view.pymPack)) return;
  attempt(() => parts.ombrelAim?.moveGround(view.perspective.point(hand.point)));
}

const groundLook = (pack: number) => findPymGame(pack)?.aim.ground;

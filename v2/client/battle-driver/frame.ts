/*
 * Runs one frame of the battle, from the sea through fish and shots to the aim and the next shot.
 * The steps share one frame record and the driver's state, so their order matters: fish are posed
 * before shots fly, and the aim is followed before the parts that tick on it. An error that no
 * step catches ends the drawing of that frame alone, and the frame's time is still noted.
 */
import { perfBegin, perfEnd, perfFrame } from '../../../client/src/shared/Perf';
import { attempt, report } from '../battle-base/attempt';
import type { Frame } from '../battle-base/part';
import { state } from '../main';
import { tickDragon7001 } from '../pym/art';
import { pymBonusBlocksControls } from './blocking';
import { followAim } from './controls/attack-mode';
import { driver, serverTime, type Scene } from './driver';
import { poseFish } from './fish/pose-fish';
import { isAnyPart } from './parts/company';
import { tickParts } from './parts/list';
import { followPurse } from './room/members';
import { nextWeapon } from './room/own';
import { refreshOmbrelSignal } from './room/signal';
import { applyBackground } from './sea';
import { followTarget } from './shots/aim-view';
import { fire } from './shots/fire';
import { flyShots } from './shots/fly-shots';
import { showNets } from './shots/nets';

/** Every engine frame from the first battle on; outside of battle rooms it only keeps the time. */
export function runFrame(scene: Scene, now: number): void {
  const start = perfBegin();
  perfFrame();
  try {
    // A hosted page has its own loop, and leaves the battle view closed.
    if (state.route && scene.view.root.visible) drawFrame(scene, now);
  } catch (error) {
    report(error);
  }
  // Noted last, since drawing needs the time of the frame before: after frames at 1000 and 1016
  // the dragons move on by 0.016 seconds. It is noted outside of rooms too, so that the first
  // frame in a room doesn't make one huge step.
  driver.animationAt = now;
  perfEnd('pym.loop', start);
}

/** The order of a frame. Parts tick at the moments that `parts/list.ts` gives them. */
function drawFrame(scene: Scene, now: number): void {
  const { view, parts } = scene;
  const server = serverTime(now);
  const presenting = isAnyPart(parts, 'presenting');
  const frame: Frame = { server, pack: view.pymPack, fish: driver.fish, presenting, aim: {} };

  followSea(scene);
  tickParts(parts, 'sea', now, frame);
  tickDragon7001((now - driver.animationAt) / 1000);
  attempt(() => driver.pymOriginalMenu?.tick());
  tickParts(parts, 'sound', now, frame);
  tickParts(parts, 'bonus', now, frame);

  poseFish(scene, { now, server, weapon: nextWeapon() });
  flyShots(server);
  hideMenuInAttack(scene, now);
  showNets(now);

  // Until here the frame's aim is an empty object; parts that tick earlier find no target in it.
  frame.aim = followTarget(scene, now, server);
  tickParts(parts, 'aim', now, frame);
  refreshOmbrelSignal(scene, now);

  view.tick(now);
  tickParts(parts, 'effects', now, frame);
  followPurse(scene);
  followAim(scene);
  fire();
}

/** The pack's sea may have changed while another room's, or none, was on screen. */
function followSea({ parts }: Scene): void {
  const { background } = state.worldState ?? {};
  // The number is compared at every frame, so the sea is touched just when it differs from the one
  // that shows.
  if (state.screen !== 'battle' || !background || background === driver.currentDragonBackground) return;
  attempt(() => (parts.pymTransition ? parts.pymTransition.syncBackground(background) : applyBackground(background)));
}

function hideMenuInAttack({ view }: Scene, now: number): void {
  const { pymOriginalMenu: menu, busy, projectiles } = driver;
  if (!menu?.hidesInAttack) return;
  // The player attacks while his shot awaits its answer or one from his own seat is in flight;
  // other seats' shots don't count.
  const isAttacking = busy || isFlying(projectiles.values(), view.perspective.ownSeat);
  attempt(() => menu.updateAttackStatus(!isAttacking && !pymBonusBlocksControls(), now));
}

function isFlying(shots: Iterable<{ readonly seat: number }>, own: number): boolean {
  for (const { seat } of shots) if (seat === own) return true;
  return false;
}

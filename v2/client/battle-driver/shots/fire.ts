import * as hands from '../../../src/hand/hand';
import { originalPymCanHit } from '../../../src/numeric/pym-weapons';
import { weaponProfile } from '../../../src/numeric/weapon';
import { codeOf } from '../../../src/primitives';
import { inRoom, type RoomCommand, type RoomRequest } from '../../../src/records/commands/room';
import { speciesSymbol } from '../../../src/pym/capture/species';
import { isFreeSomewhere, PYM_DRILL, pymNativeShotInterval } from '../../../src/pym/weapons';
import { report } from '../../battle-base/attempt';
import type { BattleFish } from '../../battle-base/fish';
import { calls, roomLifecycle, state, type ReplyReceipt } from '../../main';
import type { FireAttempt } from '../../pym/cannons/FireCadence';
import { pymLockFallbackAim } from '../../pym/cannons/aim-bounds';
import { pymFreeWeaponInFlight } from '../../pym/magazines/PymMagazineState';
import { pymPaidCannonRequest } from '../../pym/weapons/PymPaidCannonRules';
import { pymTideActive, pymBonusBlocksControls, pymPresentationBlocked } from '../blocking';
import { aimFound, setPymMode } from '../controls/attack-mode';
import { driver, type Scene } from '../driver';
import { ownMember, nextWeapon } from '../room/own';
import { STROKE_CANNON } from './first-shots';
import { lockableFish } from './lock-target';
import { TEXTS } from '../texts';

const SOCKET_OPEN = 1;
const SHORTEST_STROKE = 1;

/** A shot that may leave now. */
interface DueShot {
  readonly attempt: FireAttempt;
  readonly body: RoomRequest<'room.fire'>;
  /** The locked fish that it is aimed at. */
  readonly target?: BattleFish['data'];
}

/** Sends the player's next shot when he wants one and it is due. Every frame and every press asks. */
export function fire(): void {
  const { scene } = driver;
  const shot = scene && dueShot(scene);
  if (shot) send(shot).catch(report);
}

async function send(shot: DueShot): Promise<void> {
  driver.busy = true;
  const generation = roomLifecycle.capture();
  const isCurrent = () => roomLifecycle.current(generation);
  let receipt: ReplyReceipt | undefined;
  try {
    const reply = await calls.rpc('room.fire', shot.body, undefined, (arrival) => (receipt = arrival));
    if (!isCurrent()) return;
    driver.fireCadence.accept(shot.attempt, reply, receipt);
    state.seq += 1;
    // A paid one was under way when he won the weapon that he has to aim.
    if (isFreeSomewhere(shot.body.bulletType ?? 0)) aimFound();
  } catch (error) {
    if (!isCurrent()) return;
    driver.fireCadence.reject(shot.attempt, codeOf(error));
    refused(error, shot);
  } finally {
    // The next room has a request of its own.
    if (isCurrent()) driver.busy = false;
  }
}

/** The cheap questions come first: this runs in every frame. */
function dueShot(scene: Scene): DueShot | undefined {
  const { view, parts } = scene;
  const { specials } = parts;
  const pack = view.pymPack;
  const { hand } = state;
  const now = performance.now();
  if (!hands.isPressing(hand, now) && !hand.isAutomatic && !hand.isLocking) return undefined;
  // A short press waits for the answer to the shot before it, too.
  if (driver.busy) hands.hold(hand, now);
  if (state.screen !== 'battle' || driver.busy || !state.route || !isConnected()) return undefined;
  if (pymPresentationBlocked() || pymBonusBlocksControls() || specials?.changing || !view.readyToFire) return undefined;
  if (pymTideActive()) return undefined;
  const aim = hands.aim(hand, lockableFish(scene), now);
  if (!aim) return undefined;
  return pack ? packShot(scene, aim) : firstGenerationShot();
}

function isConnected(): boolean {
  const { nativeBattleHost: host, ws } = state;
  return host ? host.gateway.connection.ready : ws?.readyState === SOCKET_OPEN;
}

function packShot({ view, parts }: Scene, { at, fish }: hands.Aim): DueShot | undefined {
  const { pymPack: packId, pymMode } = view;
  const magazine = ownMember()?.magazine;
  const free = magazine && magazine.remaining > 0 ? magazine.type : undefined;
  const paid = pymPaidCannonRequest(packId, parts.specials?.selected ?? 0, magazine);
  const bulletType = free ?? paid.bulletType ?? 0;
  if (bulletType === PYM_DRILL && pymMode === 'lock') {
    setPymMode('normal');
    return undefined;
  }
  if (pymFreeWeaponInFlight(magazine)) return undefined;
  const target = fish && driver.fish.get(String(fish.id))?.data;
  const aim = pymLockFallbackAim(at, view.projectileBounds);
  const shot = start(packId, bulletType, pymNativeShotInterval(packId, bulletType), {
    cannonId: '1',
    aimX: aim.x,
    aimY: aim.y,
    bulletType,
    pymViewportWidth: view.projectileWidth,
    pymMode,
    ...(target && { targetFishId: target.id, targetGeneration: target.generation }),
  });
  return shot && { ...shot, target };
}

function firstGenerationShot(): DueShot | undefined {
  const { weapon, stroke } = state;
  const aim = state.hand.point;
  const isStroke = weapon === STROKE_CANNON;
  if (isStroke && Math.hypot(aim.x - stroke.x, aim.y - stroke.y) < SHORTEST_STROKE) return undefined;
  return start(0, 0, weaponProfile(weapon, 0).intervalMs, {
    cannonId: String(weapon),
    aimX: aim.x,
    aimY: aim.y,
    ...(isStroke && { strokeStartX: stroke.x, strokeStartY: stroke.y }),
  });
}

function start(
  packId: number,
  bulletType: number,
  intervalMs: number,
  shot: Omit<RoomCommand<'room.fire'>, 'seq' | 'power'>,
): DueShot | undefined {
  const seq = state.seq + 1;
  const attempt = driver.fireCadence.tryStart({ packId, bulletType, seq, intervalMs });
  const now = performance.now();
  if (attempt) hands.fired(state.hand, now, 0);
  else hands.hold(state.hand, now);
  return attempt && { attempt, body: inRoom(state.route!, { ...shot, seq, power: state.power }) };
}

/** The room will soon tell why. States may be so rare that a free weapon has fired its last round before one says so. */
const WAITS: readonly string[] = ['FIRE_TOO_FAST', 'WEAPON_OVERHEATED', 'PYM_TIDE_TRANSITION', 'FREE_WEAPON_IN_FLIGHT'];
const ENDS: readonly string[] = ['INSUFFICIENT_COINS', 'SERVER_DRAINING'];

function refused(error: unknown, { target }: DueShot): void {
  // What has become of the shot is in the settlement.
  if (state.screen === 'leaving') return;
  const code = codeOf(error, '');
  if (WAITS.includes(code)) return;
  if (code === 'PYM_LOCK_TARGET_UNAVAILABLE') return target && loseTarget(target);
  if (code === 'REQUEST_TIMEOUT') {
    calls.stopFire();
    return calls.log(TEXTS.noReceipt);
  }
  if (ENDS.includes(code)) calls.stopFire();
  calls.fail(error);
}

/** The player locks another fish. If his weapon can hit none of that kind, he has to know. */
function loseTarget(target: BattleFish['data']): void {
  const { scene } = driver;
  hands.refuse(state.hand, target, performance.now());
  if (scene && originalPymCanHit(scene.view.pymPack, speciesSymbol(target.species), nextWeapon())) return;
  calls.log(TEXTS.outOfReach);
}

/*
 * Applies one launch message to the local battle. The receipt comes first, then the shooter's
 * member record is charged, then the scene shows the shot if there is a scene, and at last the
 * members are updated if there is a room. Showing runs inside `attempt`, so a drawing failure
 * neither undoes the charge nor holds up that update.
 */
import { isFreeSomewhere } from '../../../src/pym/weapons';
import type { PymMode } from '../../../src/records/pym';
import { attempt } from '../../battle-base/attempt';
import type { HeldMagazine } from '../../battle-base/records';
import type { LaunchBody, SpecialShot, TableMember } from '../../battle-base/records';
import { calls, state } from '../../main';
import { diagnostics } from '../../main/diagnostics';
import { driver, type Scene } from '../driver';
import { eachPart } from '../parts/company';
import type { Parts } from '../parts/roles';
import { memberOf } from '../room/own';
import { shooterOf } from '../room/shooter';
import { visualBranch } from './shot-actor';
import { shotKey } from './shot-key';

/** Somebody has fired: his cannon shoots, his shots fly, and he has paid. */
export function launch(body: LaunchBody): void {
  const { sessionId, seq, combat } = body;
  // A launch is known by session and sequence number, as in `launch:s1:7`. One whose receipt is
  // turned down changes nothing, not even the counters.
  if (!calls.receipt(`launch:${sessionId}:${seq}`)) return;
  diagnostics.launches += 1;
  diagnostics.lastWeapon = combat.weaponId;
  const member = memberOf(sessionId);
  if (member) charge(member, body);
  const { scene } = driver;
  if (scene) attempt(() => show(scene, body));
  if (state.room) calls.updateMembers();
}

function show(scene: Scene, body: LaunchBody): void {
  const { view, parts } = scene;
  const { sessionId, seq, seat, power, pymMode, at, combat } = body;
  const { weaponId, mechanic, projectiles } = combat;
  // Stored under the key that impacts use as well, so the cannon's state at firing can still be
  // found after its power or mode has changed.
  if (view.pymPack) driver.pymShotStates.set(shotKey(sessionId, seq), view.nativeState(seat, power, pymMode));
  attempt(() => view.launch(body));
  const shooter = shooterOf(scene, sessionId, seat);
  if (shooter.own && pymMode === 'lock') attempt(() => flashLines(parts, shooter.now));
  eachPart(parts, (part) => part.launch?.(body, shooter));
  // One launch can carry several projectiles. They share this source, and `visualBranch` passes
  // over an id that is already flying.
  for (const shot of projectiles) visualBranch(scene, shot, { weaponId, seat, at, mechanic, power });
}

function flashLines({ ombrelAim, torvaneAim }: Parts, now: number): void {
  ombrelAim?.flashLine(now);
  torvaneAim?.flashLine(now);
}

function charge(member: TableMember, { balance, power, pymMode, shotIntervalMs, combat }: LaunchBody): void {
  const { mechanic, weaponId } = combat;
  const { dragon7001: shot } = mechanic;
  const mode: PymMode | undefined = pymMode ?? mechanic.pymMode;
  // The mode is assigned even when neither source gives one; an earlier mode is then overwritten
  // with undefined.
  Object.assign(member, { balance, pymMode: mode, shotIntervalMs, cannonId: String(weaponId) });
  // A paid shot says nothing of a free weapon: he may have fired it before he knew that he has one.
  if (shot && isFreeSomewhere(shot.type)) member.magazine = magazineOf(shot, power);
  // Unlike the mode above, a missing power leaves the old one standing.
  if (power !== undefined) member.power = power;
}

function magazineOf(shot: SpecialShot, power: number): HeldMagazine {
  const { type, remaining = 0, countUnit, inFlight, grantId } = shot;
  return { type, remaining, countUnit, inFlight, grantId, power, cannonId: '1' };
}

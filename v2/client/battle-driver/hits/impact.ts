import type { PymCapture } from '../../../src/records/pym';
import { attempt } from '../../battle-base/attempt';
import type { BattleFish } from '../../battle-base/fish';
import type { ImpactBody } from '../../battle-base/records';
import { calls, state } from '../../main';
import { diagnostics } from '../../main/diagnostics';
import { replacePymWinkFlight } from '../../pym/cannons/PymWinkPresentation';
import { driver, serverTime, type Scene } from '../driver';
import { releaseFish } from '../fish/battle-fish';
import { eachPart } from '../parts/company';
import { memberOf } from '../room/own';
import { shooterOf } from '../room/shooter';
import { endShotAt, visualBranch } from '../shots/shot-actor';
import { castHitNets } from './hit-nets';
import { settle } from './settle';
import { showCaptures, type Caught } from './show-captures';

/** A shot has hit, or ended. The authority has decided all of it: the money comes first, then the show. */
export function impact(body: ImpactBody): void {
  const { roomId, roomSeq, sessionId } = body;
  if (!calls.receipt(`impact:${roomId}:${roomSeq}`)) return;
  diagnostics.impacts += 1;
  const captures = newCaptures(body);
  diagnostics.captures += captures.length;
  const member = memberOf(sessionId);
  if (member) settle(member, body, captures, driver.magazineViews, state.power);
  const caught = takeOff(captures);
  freeze(body);
  const { scene } = driver;
  const isShown = scene && attempt(() => show(scene, body, captures, caught));
  // Nobody has taken over those that are off the table.
  if (!isShown) for (const [id, fish] of caught) if (!driver.fish.has(id)) releaseFish(fish);
  if (member) calls.updateMembers();
}

/** A fish that dies is shown once in a room; one that survives pays at every impact. */
function newCaptures({ roomId, sessionId, shotSeq, roomSeq, combat }: ImpactBody): PymCapture[] {
  const scopeOf = ({ survives }: PymCapture) => (survives ? `${roomId}:${sessionId}:${shotSeq}:${roomSeq}` : roomId);
  return combat.captures.filter((capture) => calls.receipt(`capture:${scopeOf(capture)}:${capture.fishId}`));
}

function takeOff(captures: readonly PymCapture[]): Caught {
  const caught = new Map<string, BattleFish>();
  for (const { fishId, survives } of captures) {
    const fish = driver.fish.get(fishId);
    if (fish) caught.set(fishId, fish);
    if (!survives) driver.fish.delete(fishId);
  }
  return caught;
}

function show(scene: Scene, body: ImpactBody, captures: readonly PymCapture[], caught: Caught): boolean {
  const shooter = shooterOf(scene, body.sessionId, body.combat.seat);
  moveShots(scene, body);
  eachPart(scene.parts, (part) => part.impact?.(body, shooter));
  if (scene.view.pymPack && shooter.own) flashFish(body, caught);
  castHitNets(scene, body, shooter.now);
  showCaptures(scene, body, shooter, captures, caught);
  return true;
}

/** Ends the shots that are over, and sends on their way those that come out of them. */
function moveShots(scene: Scene, { at, combat }: ImpactBody): void {
  const { mechanic, projectiles, weaponId, seat } = combat;
  const ended = mechanic.endedProjectileIds ?? [];
  for (const id of ended) endShotAt(id, at);
  attempt(() => replacePymWinkFlight(combat, driver.projectiles));
  for (const shot of projectiles) {
    // They start with the impact, whatever delay they carry.
    const source = { weaponId, seat, at: at - shot.startDelayMs, mechanic };
    if (!ended.includes(shot.id)) visualBranch(scene, shot, source);
  }
}

function flashFish({ combat }: ImpactBody, caught: Caught): void {
  for (const { fishId = '' } of combat.impacts) {
    const fish = driver.fish.get(fishId) ?? caught.get(fishId);
    attempt(() => fish?.visual?.hit?.(serverTime()));
  }
}

function freeze({ combat }: ImpactBody): void {
  for (const frost of combat.mechanic.frost ?? []) {
    const fish = driver.fish.get(frost.fishId);
    if (fish) fish.data.dragonFrost = frost;
  }
}

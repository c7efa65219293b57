import type { SceneNode } from '../../../../engine/index';
import type { ServerMs } from '../../../src/records/authority';
import { attempt, report } from '../../battle-base/attempt';
import {
  flightPath,
  leaveMuzzle,
  LONGEST_FLIGHT_MS,
  type FlightPath,
  type FlightPoint,
} from '../../battle-base/flight';
import type { ShotMechanic, ShotRecord } from '../../battle-base/records';
import { pymNativeProjectile, pymNativeSpecialProjectile } from '../../pym/cannons/projectiles';
import { pymWinkVisible } from '../../pym/cannons/PymWinkPresentation';
import { driver, serverTime, type Scene } from '../driver';
import { firstHold, firstShot } from './first-shots';

export interface ShotVisual {
  readonly node: SceneNode;
  /** `age` in milliseconds since the shot's start. */
  readonly animation: { tick(age: number, at: FlightPoint): void; dispose(): void };
}

/** A shot in flight. */
export interface ShotActor extends ShotVisual {
  path: FlightPath;
  readonly speed: number;
  readonly seat: number;
  readonly weaponId: number;
  readonly start: ServerMs;
  end: ServerMs;
  readonly pymMovement: string | undefined;
  /** The fish that it follows. */
  lockTarget: string | undefined;
  readonly lockGeneration: number | undefined;
  /** How much of the world the shooter saw: the shot keeps inside. */
  readonly pymViewportWidth: number | undefined;
}

export interface ShotSource {
  readonly weaponId: number;
  readonly seat: number;
  /** When the shot's own delay begins. */
  readonly at: ServerMs;
  readonly mechanic: ShotMechanic;
  /** What it was fired with, where a launch has told. */
  readonly power?: number;
}

/** Sends a shot on its way, unless it is on its way already. */
export function visualBranch(scene: Scene, shot: ShotRecord, source: ShotSource): void {
  if (driver.projectiles.has(shot.id)) return;
  const { weaponId, seat, at, mechanic } = source;
  const { pymMovement, targetFishId: lockTarget, targetGeneration: lockGeneration, pymViewportWidth } = mechanic;
  const whole = flightPath(shot.flight, shot.speed);
  const visual = attempt(() => shotVisual(scene, shot, source, whole));
  if (!visual) return report(`缺少原炮弹资源 ${weaponId}`);
  visual.node.visible = false;
  scene.fx.add(visual.node);
  const isPack = scene.view.pymPack !== 0;
  const hold = isPack || mechanic.dragon7001?.type ? 0 : firstHold(shot, source, whole);
  const life = isPack && lockTarget ? LONGEST_FLIGHT_MS : shot.startDelayMs + whole.duration + hold;
  driver.projectiles.set(shot.id, {
    ...visual,
    path: lockTarget && pymWinkVisible(pymMovement, lockTarget) ? leaveMuzzle(whole) : whole,
    speed: shot.speed,
    seat,
    weaponId,
    start: at + shot.startDelayMs,
    end: at + Math.min(LONGEST_FLIGHT_MS, life),
    pymMovement,
    lockTarget,
    lockGeneration,
    pymViewportWidth,
  });
}

function shotVisual(scene: Scene, shot: ShotRecord, source: ShotSource, flight: FlightPath): ShotVisual | undefined {
  const { mechanic, seat, power } = source;
  const { dragon7001, targetFishId, pymMovement, pymMode } = mechanic;
  const { view } = scene;
  if (dragon7001?.type) {
    return pymNativeSpecialProjectile(dragon7001.type, { targeted: !!targetFishId, movement: pymMovement });
  }
  if (view.pymPack) return pymNativeProjectile(view.pymPack, view.nativeState(seat, power, pymMode));
  return firstShot(scene, shot, source, flight);
}

/** The authority has ended a shot. News that come early let it fly the rest of its way. */
export function endShotAt(id: string, at: ServerMs): void {
  const shot = driver.projectiles.get(id);
  if (shot && at > serverTime()) shot.end = Math.min(shot.end, at);
  else endShot(id);
}

export function endShot(id: string): void {
  const shot = driver.projectiles.get(id);
  if (!shot) return;
  driver.projectiles.delete(id);
  attempt(() => shot.animation.dispose());
  shot.node.destroy();
}

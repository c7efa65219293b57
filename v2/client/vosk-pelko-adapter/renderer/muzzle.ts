import type { Point } from '../../../src/records/geometry';
import { isPoint } from '../../../src/vosk/numbers';
import type { HostedFish } from '../hosted/fish';
import type { Muzzle } from '../syncs/shots/lock-muzzle';
import { aheadOf, type ProjectilePose } from '../syncs/shots/projectile-pose';
import type { HostedRoom } from './room/HostedRoom';
import { intoSpace, ontoStage } from './room/points';

/** How far ahead a shot without an aim is aimed. */
const AIM_DISTANCE = 1000;
/** The box around the middle of a special fish. */
const MIDDLE = 6;

/** Turns a seat's cannon to what its shot is locked on, and tells where the cannon is, in the bullets' space. */
export function aimMuzzle(room: HostedRoom, pose: ProjectilePose): Muzzle | undefined {
  const { main, ownSeat } = room;
  const { seat, weaponLevel, free } = pose;
  const cannons = main._guiSystem?._cannonGuiCenter;
  if (!cannons?.rotationCannon || !cannons.getCannonPosition) return undefined;
  if (seat !== ownSeat) cannons.changeBulletStyle(seat, free ? 0 : room.costOf(weaponLevel));
  const { x, y } = targetOf(room, pose);
  cannons.rotationCannon(seat, x, y);
  const { p: pivot, r: tip } = cannons.getCannonPosition(seat);
  const { node } = main._bulletSystem;
  return { pivot: intoSpace(pivot, node), tip: intoSpace(tip, node) };
}

/** On the stage: the fish while it can be aimed at, else where the shot goes anyway. */
function targetOf({ main }: HostedRoom, pose: ProjectilePose): Point {
  const { _fishSystem: view, _gameLogic: logic } = main;
  const fish = view.getFishById(pose.nativeTarget);
  const place =
    fish && !fish.isDead && canAimAt(fish, logic._arySpFishType) ? logic.checkFishDataInBaundary(fish) : null;
  return isPoint(place?.pos) ? place.pos : ontoStage(pose.aim ?? aheadOf(pose, AIM_DISTANCE), view.node);
}

function canAimAt({ fishType, collisionArea, fishMesh }: HostedFish, special: readonly number[] | undefined): boolean {
  if (!special) return false;
  const point = special.includes(fishType) ? collisionArea?.[MIDDLE]?.shape.worldObb.center : fishMesh?.position;
  return isPoint(point);
}

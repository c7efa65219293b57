/*
 * Checks a shot reported by the room, adds it to those in flight, and then lets its cannon turn,
 * kick and flash. The mark on the projectile keeps one shot from being shown as fired twice.
 */
import { waitAnew } from '../../../../src/hand/hand';
import { isInteger } from '../../../../src/primitives';
import { isFiniteNumber, isPoint } from '../../../../src/vosk/numbers';
import type { VoskSceneProjectile } from '../../../../src/vosk/records';
import type { VoskPond } from '../VoskPond';

const FLASH_MS = 90;

/** Shows how a player fires. One whose shot was seen before has fired already. */
export function showLaunch(
  { art, game, seats, shots, effects, hand, play, time }: VoskPond,
  shot: VoskSceneProjectile,
): void {
  const { seat, position, direction, speed, weaponLevel } = shot;
  // A shot with a malformed field is dropped before it reaches the shots or the seats.
  const isSound =
    isPoint(position) &&
    isPoint(direction) &&
    isFiniteNumber(speed) &&
    isInteger(seat, 0, 3) &&
    isInteger(shot.bulletId);
  const now = time.now();
  const projectile = isSound ? shots.add(shot, now) : undefined;
  if (!projectile || projectile.confirmed) return;
  projectile.confirmed = true;
  const isOwn = seats.isOwn(seat);
  // Only the player's own paid shots start the wait again, and only in games that count it from
  // the launch.
  if (isOwn && !shot.free && game.countsFromLaunch) waitAnew(hand, now);
  if (game.hearsOthers.shots || isOwn) play(art.pelkoAudio?.shots[weaponLevel] ?? art.shotSound);
  // The player may have changed his weapon since.
  if (!isOwn) seats.paintWeapon(seat, weaponLevel);
  seats.turn(seat, direction);
  seats.kick(seat, now);
  const { flash } = art.weapons.get(weaponLevel)!;
  if (flash) effects.staticEffect(flash, position, FLASH_MS);
}

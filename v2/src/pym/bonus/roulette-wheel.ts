import { integer, requireValue } from '../../primitives';

/** The wheel speeds up over the first quarter turn and slows down over the last one. */
const FRAMES_PER_SECOND = 60;
const QUARTER_TURN = 90;

/** Wheel angles frame by frame, by sector and pointer. */
const motions = new Map<string, readonly number[]>();

/** Two full turns and what brings the sector under the pointer. Sector i is drawn at −108 + 36i, pointer c at 36(c − 1). */
const finalAngle = (index: number, choice: number): number => 828 + 36 * (choice - 1) - 36 * index;

function spin(final: number): number[] {
  const angles = [0];
  let angle = 0;
  let speed = 0;
  let acceleration = 0;
  while (angle < final && angles.length <= 3000) {
    if (angle <= QUARTER_TURN) {
      acceleration = Math.min(0.1, acceleration + 0.0003);
      speed = Math.min(3, speed + acceleration);
    } else if (final - angle <= QUARTER_TURN) {
      acceleration = Math.max(0.01, acceleration - 0.0003);
      speed = Math.max(0.3, speed - acceleration);
    }
    angle = Math.min(final, angle + speed);
    angles.push(angle);
  }
  requireValue(angle === final, 'ROULETTE_MOTION_INVALID');
  return angles;
}

function motion(index: number, choice: number): readonly number[] {
  integer(index, 0, 9);
  integer(choice, 0, 2);
  const key = `${index}:${choice}`;
  const known = motions.get(key);
  if (known) return known;
  const angles = spin(finalAngle(index, choice));
  motions.set(key, angles);
  return angles;
}

/** Milliseconds from the start of the spin to its stop. */
export const rouletteSpinDuration = (index: number, choice: number): number =>
  Math.ceil(((motion(index, choice).length - 1) * 1000) / FRAMES_PER_SECOND);

export function rouletteRotation(index: number, choice: number, elapsed: number): number {
  const angles = motion(index, choice);
  const frame = Math.floor((elapsed * FRAMES_PER_SECOND) / 1000);
  return angles[Math.min(Math.max(frame, 0), angles.length - 1)]!;
}

/** The pointer under a press on the wheel's upper rim, in the roulette view's coordinates. */
export function rouletteChoiceAt(x: number, y: number): number | undefined {
  const right = x - 480;
  const up = 529 - y;
  const radius = Math.hypot(right, up);
  const angle = (Math.atan2(right, up) * 180) / Math.PI;
  if (radius < 180 || radius > 280 || angle < -54 || angle >= 54) return undefined;
  return Math.round(angle / 36) + 1;
}

export const SPIN_SECONDS = 4;
const FULL_SPEED_SECONDS = 2;
const SPEED = 720;

/** How far a wheel has turned that comes to rest with one of its sectors at the top. */
export function spinAngle(seconds: number, sector: number, sectors: number): number {
  const rest = (sector * 360) / sectors;
  if (seconds >= SPIN_SECONDS) return rest;
  if (seconds <= FULL_SPEED_SECONDS) return SPEED * seconds;
  const coast = rest === 0 ? 720 : 360 + rest;
  const share = (seconds - FULL_SPEED_SECONDS) / (SPIN_SECONDS - FULL_SPEED_SECONDS);
  return SPEED * FULL_SPEED_SECONDS + coast * share ** (1 / 1.2);
}

import type { Point } from '../../../../v2/src/records/geometry';

/** What one shot has won, as the authority has told it. */
export interface FishingShotEvent {
  /** Empty when the shooter has left the table. */
  readonly userId: string;
  readonly seat: number;
  readonly shot: ShotResult;
}

export interface ShotResult {
  readonly operationId: string;
  readonly reward: number;
  readonly caught: boolean;
  readonly captures?: readonly ShotCapture[];
  readonly impacts?: readonly ShotImpact[];
  /** A result without `captures` tells its only one here. */
  readonly hitFishId?: string;
  readonly species?: string;
  readonly hitX?: number;
  readonly hitY?: number;
  readonly aimX: number;
  readonly aimY: number;
}

export interface ShotCapture extends Point {
  readonly fishId: string;
  readonly species: string;
  readonly reward: number;
  readonly cause: 'shot' | 'lightning' | 'bomb';
  readonly projectileId?: string;
  /** Milliseconds after the result. */
  readonly atMs?: number;
}

export interface ShotImpact extends Partial<Point> {
  readonly fishId?: string;
  readonly projectileId?: string;
  readonly atMs?: number;
}

export interface FishingCapturePresentation {
  readonly capture: ShotCapture;
  readonly delayMs: number;
  /** Where the effect comes from that has caught the fish. */
  readonly source: Point;
}

/** The captures of a shot, each with its delay and the impact that it comes from. */
export function fishingCapturePresentations(
  { shot }: FishingShotEvent,
  fallbackDelayMs = 0,
): FishingCapturePresentation[] {
  return capturesOf(shot).map((capture) => {
    const impact = impactOf(capture, shot.impacts);
    const delayMs = [capture.atMs, impact?.atMs].find(isDelay) ?? Math.max(0, fallbackDelayMs);
    const x = impact?.x ?? shot.hitX ?? shot.aimX;
    const y = impact?.y ?? shot.hitY ?? shot.aimY;
    return { capture, delayMs, source: { x, y } };
  });
}

const isDelay = (ms: number | undefined): boolean => ms !== undefined && Number.isFinite(ms) && ms >= 0;

function capturesOf(shot: ShotResult): readonly ShotCapture[] {
  const { captures, caught, hitFishId = '', species = '', reward, hitX, hitY, aimX, aimY } = shot;
  if (captures) return captures;
  return caught ? [{ fishId: hitFishId, species, reward, x: hitX ?? aimX, y: hitY ?? aimY, cause: 'shot' }] : [];
}

/** Of the capture's own projectile: what has hit this fish, else what hit at the same time, else the first. */
function impactOf({ projectileId, fishId, atMs }: ShotCapture, all: readonly ShotImpact[] = []) {
  const impacts = projectileId === undefined ? all : all.filter((impact) => impact.projectileId === projectileId);
  return (
    impacts.find((impact) => impact.fishId === fishId) ?? impacts.find((impact) => impact.atMs === atMs) ?? impacts[0]
  );
}

import type { Point } from '../../../src/records/geometry';
import type { VoskSceneFish } from '../../../src/vosk/records';
import type { VoskBossLifecycle } from '../../../src/vosk/room-state';
import type { FishScript, HostedPath } from '../hosted/game';

/** The boss of 38002. He walks three paths, one after the other. */
export interface BossScript extends FishScript {
  /** The path that he is on. */
  pathIDCount?: number;
  readonly pathDataArr?: readonly HostedPath[];
  readonly isReverseArr?: readonly boolean[];
  isReverse?: boolean;
  setReverse?(): void;
  setSelfFishObjFlip?(): void;
  fishCreateTime?: number;
  runTime?: number;
  readonly fishSpeed?: number;
  __voskNativeBossMove?: FishScript['move'];
}

export interface BossNews {
  readonly lifecycle: VoskBossLifecycle;
  /** When it came, by the page's clock. */
  readonly received: number;
}

/** The boss goes on by himself no longer than this. */
const MOST_AHEAD_MS = 100;
/** Keeps him off a path's very end: the authority sends him on to the next path. */
const SHORT_OF_END_MS = 0.001;

/** Puts the boss where the authority has him. */
export function placeBoss(
  script: BossScript,
  { lifecycle, received }: BossNews,
  { vosk }: VoskSceneFish,
  now: number,
  isFlipped: () => boolean,
): void {
  const { pathIndex = 0, pathElapsedMs = 0, pathDurationsMs = [] } = lifecycle;
  const elapsed = pathElapsedMs + Math.min(MOST_AHEAD_MS, Math.max(0, now - received));
  const duration = pathDurationsMs[pathIndex] ?? Infinity;
  const within = Math.min(elapsed, Math.max(0, duration - SHORT_OF_END_MS));
  if (script.pathIDCount !== pathIndex) {
    script.pathIDCount = pathIndex;
    script.isReverse = script.isReverseArr?.[pathIndex];
    script.setReverse?.();
    if (isFlipped()) script.setSelfFishObjFlip?.();
  }
  script.fishCreateTime = now - within;
  script.runTime = within;
  const point = script.pathDataArr?.[pathIndex]?.getPositionByTime(within * (script.fishSpeed ?? 1));
  const place: Point | undefined = point ?? vosk.position;
  if (place) script.node.setPosition(place.x, place.y);
  const rotation = point ? point.rotation : vosk.rotation;
  if (rotation !== undefined) script.node.angle = -rotation;
}

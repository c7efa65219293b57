import type { ServerMs } from '../../../../src/records/authority';

/*
 * Fish of game 38001 are drawn a little behind the authority, between two of its states: so they neither jump nor turn in
 * steps.
 */

export interface FishPose {
  at: ServerMs;
  x: number;
  y: number;
  /** How far the picture is turned. Degrees, anticlockwise. */
  rotation: number;
}

const DELAY_MS = 150;
const HISTORY = 6;
/** After a longer silence the clock starts anew. */
const GAP_MS = 4 * DELAY_MS;
/** How much faster or slower than time itself the clock may run. */
const DRIFT = 0.2;

/** Adds what a state says. Older news change nothing; of the same time the later holds. */
export function keepPose(poses: FishPose[], pose: FishPose): void {
  const last = poses.at(-1);
  if (last && pose.at < last.at) return;
  if (last?.at === pose.at) poses.pop();
  else if (poses.length === HISTORY) poses.shift();
  poses.push(pose);
}

/** The pose at a time, written into `pose`. Nothing where there is no time or no news yet. */
export function sampleFishPose(
  poses: readonly FishPose[],
  at: ServerMs | undefined,
  pose: FishPose = { at: 0, x: 0, y: 0, rotation: 0 },
): FishPose | undefined {
  if (at === undefined || poses.length === 0) return undefined;
  let next = 0;
  while (next < poses.length - 1 && poses[next]!.at < at) next += 1;
  const to = poses[next]!;
  const from = poses[Math.max(0, next - 1)]!;
  const share = at >= to.at ? 1 : to.at > from.at ? (at - from.at) / (to.at - from.at) : 0;
  pose.at = at;
  pose.x = from.x + (to.x - from.x) * share;
  pose.y = from.y + (to.y - from.y) * share;
  pose.rotation = from.rotation + shorterTurn(from.rotation, to.rotation) * share;
  return pose;
}

/** From one rotation to another, in degrees: never more than half a turn. */
export const shorterTurn = (from: number, to: number): number => ((((to - from + 180) % 360) + 360) % 360) - 180;

/** The server time at which the fish are drawn. It runs on evenly, however unevenly states arrive. */
export class PoseClock {
  /** Times of the states whose poses are kept. */
  private readonly kept: ServerMs[] = [];
  private latestAt: ServerMs | undefined;
  private receivedAt = 0;
  private renderAt: ServerMs = 0;
  private steppedAt = 0;

  observe(at: ServerMs, receivedAt: number): void {
    if (this.latestAt !== undefined && at <= this.latestAt) return;
    if (this.latestAt === undefined || at - this.latestAt > GAP_MS) {
      this.renderAt = Math.max(this.latestAt === undefined ? -Infinity : this.renderAt, at - DELAY_MS);
      this.steppedAt = receivedAt;
    }
    this.latestAt = at;
    this.receivedAt = receivedAt;
    this.kept.push(at);
    if (this.kept.length > HISTORY) this.kept.shift();
  }

  /** The room has rested until now. */
  skip(now: number): void {
    this.steppedAt = now;
  }

  step(now: number): ServerMs | undefined {
    if (this.latestAt === undefined) return undefined;
    const passed = Math.max(0, now - this.steppedAt);
    this.steppedAt = now;
    const expected = this.latestAt + Math.max(0, now - this.receivedAt) - DELAY_MS;
    const ahead = this.renderAt + passed;
    const most = DRIFT * passed;
    const even = ahead + Math.min(most, Math.max(-most, expected - ahead));
    // States that were held up come all at once. It starts anew where no pose is left of the time that it had come to.
    this.renderAt = Math.min(this.latestAt, even < this.kept[0]! ? expected : even);
    return this.renderAt;
  }
}

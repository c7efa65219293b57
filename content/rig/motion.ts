import { bendJoints, type Motion, type Part, type Pose } from './rig';

const round = (angle: number) => Math.sin(angle * 2 * Math.PI);

/** Swings to both sides once a clip, or `times`; `late` shifts it by a share of a swing. */
export const swing =
  (degrees: number, { late = 0, times = 1, lean = 0 } = {}): Motion =>
  (share) => ({ turn: lean + degrees * round(share * times - late) });

/** Moves to and fro along a line. */
export const drift =
  (x: number, y: number, { late = 0, times = 1 } = {}): Motion =>
  (share) => ({ x: x * round(share * times - late), y: y * round(share * times - late) });

/** Grows and shrinks by a part of its size. */
export const breathe =
  (by: number, { late = 0, times = 1, alongX = 1, alongY = 1 } = {}): Motion =>
  (share) => ({
    scaleX: 1 + alongX * by * round(share * times - late),
    scaleY: 1 + alongY * by * round(share * times - late),
  });

/** Turns all the way round. */
export const spin =
  (turns = 1): Motion =>
  (share) => ({ turn: share * 360 * turns });

/** Passes through poses at set shares of the clip, evenly in between. */
export function keys(...steps: readonly (readonly [at: number, pose: Pose])[]): Motion {
  return (share) => {
    const next = steps.findIndex(([at]) => at > share);
    if (next === 0) return steps[0]![1];
    if (next < 0) return steps.at(-1)![1];
    const [[from, before], [to, after]] = [steps[next - 1]!, steps[next]!];
    const part = (share - from) / (to - from);
    const pose: Pose = before.show === undefined ? {} : { show: before.show };
    for (const key of ['x', 'y', 'turn', 'scaleX', 'scaleY', 'alpha'] as const) {
      const rest = key === 'scaleX' || key === 'scaleY' || key === 'alpha' ? 1 : 0;
      const start = before[key] ?? rest;
      const end = after[key] ?? rest;
      if (start !== rest || end !== rest) pose[key] = start + (end - start) * part;
    }
    return pose;
  };
}

/** Several motions of one part at once. */
export const both =
  (...motions: readonly Motion[]): Motion =>
  (share) =>
    motions
      .map((motion) => motion(share))
      .reduce((sum, pose) => ({
        ...sum,
        ...pose,
        x: (sum.x ?? 0) + (pose.x ?? 0),
        y: (sum.y ?? 0) + (pose.y ?? 0),
        turn: (sum.turn ?? 0) + (pose.turn ?? 0),
        scaleX: (sum.scaleX ?? 1) * (pose.scaleX ?? 1),
        scaleY: (sum.scaleY ?? 1) * (pose.scaleY ?? 1),
        alpha: (sum.alpha ?? 1) * (pose.alpha ?? 1),
      }));

export interface Wave {
  /** Sideways reach at the far end, in parts of the bending length. */
  reach: number;
  /** Reach at the near end, as a part of `reach`. */
  head?: number;
  /** Waves over the bending length. */
  waves?: number;
  /** How much of the sideways way shows as up and down: 1 for a dolphin, little for a fish seen from the side. */
  tilt?: number;
  times?: number;
}

/**
 * The travelling wave of a swimming body, for the joints of a bending part. A fish bends towards and away from the
 * viewer, so its rear grows shorter while it swings.
 */
export function swimming(
  part: Part,
  { reach, head = 0.1, waves = 0.8, tilt = 0.35, times = 1 }: Wave,
): Record<string, Motion> {
  const joints = bendJoints(part);
  const first = joints[0]!.x;
  const length = joints.at(-1)!.x - first;
  const side = (at: number, share: number) =>
    reach * Math.abs(length) * (head + (1 - head) * Math.max(0, at) ** 1.6) * round(at * waves - share * times);
  const slope = (at: number, share: number) => (side(at + 0.01, share) - side(at - 0.01, share)) / (0.02 * length);
  const steps = 24;

  return Object.fromEntries(
    joints.map(({ name, x }) => {
      const at = (x - first) / length;
      const motion: Motion = (share) => {
        // The body keeps its length: what swings away from the picture's plane is lost along x.
        let along = 0;
        for (let i = 0; i < steps; i++) {
          const steep = slope(((i + 0.5) / steps) * at, share);
          along += (at / steps) * Math.sqrt(1 / (1 + (1 - tilt) * steep ** 2));
        }
        const steep = slope(at, share);
        const turn = (Math.atan(steep * tilt) * 180) / Math.PI;
        return {
          x: (along - at) * length,
          y: side(at, share) * tilt,
          turn,
          // High fins stay upright, or they would fold over each other.
          skew: -turn,
          scaleX: Math.sqrt(1 / (1 + (1 - tilt) * steep ** 2)),
        };
      };
      return [name, motion];
    }),
  );
}

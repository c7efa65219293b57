import type { Clip, Motion } from './rig';

/** A stretch of a clip. Its frames count from its own beginning. */
export interface Stretch {
  readonly frames: number;
  /** How opaque parts are throughout it, where not fully. */
  readonly seen: Readonly<Record<string, number>>;
  readonly moves: Readonly<Record<string, Motion>>;
  readonly events?: Readonly<Record<number, string>>;
}

/** A clip that plays several stretches one after the other. */
export function script(...stretches: readonly Stretch[]): Clip {
  const starts = stretches.map((_, i) => stretches.slice(0, i).reduce((sum, { frames }) => sum + frames, 0));
  const frames = starts.at(-1)! + stretches.at(-1)!.frames;
  const parts = new Set(stretches.flatMap(({ seen, moves }) => [...Object.keys(seen), ...Object.keys(moves)]));
  const motion =
    (part: string): Motion =>
    (share) => {
      const frame = share * frames;
      const i = starts.findLastIndex((start) => start <= frame + 1e-6);
      const stretch = stretches[i]!;
      const pose = stretch.moves[part]?.(Math.min(1, (frame - starts[i]!) / stretch.frames)) ?? {};
      return { ...pose, alpha: (pose.alpha ?? 1) * (stretch.seen[part] ?? 1) };
    };
  const events = stretches.flatMap((stretch, i) =>
    Object.entries(stretch.events ?? {}).map(([frame, name]) => [starts[i]! + Number(frame), name] as const),
  );
  return {
    frames,
    moves: Object.fromEntries([...parts].map((part) => [part, motion(part)])),
    events: Object.fromEntries(events),
  };
}

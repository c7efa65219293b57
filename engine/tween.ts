import type { SceneNode } from './node/node';

export interface TweenTargets {
  x?: number;
  y?: number;
  scaleX?: number;
  scaleY?: number;
  alpha?: number;
  rotation?: number;
}

export interface TweenOptions {
  /** Turns the share of time into the share of the way; linear when left out. */
  ease?: (share: number) => number;
  /** Milliseconds before the motion; the node's values are read when it begins. */
  delay?: number;
  done?: () => void;
}

/** Moves a node's values to their targets, frame by frame. A node that is destroyed on the way ends it silently. */
export function tweenSteps(
  node: SceneNode,
  to: TweenTargets,
  ms: number,
  { ease = (share) => share, delay = 0, done }: TweenOptions,
  begin: (time: number) => number,
): (time: number) => boolean {
  const targets = (Object.entries(to) as [keyof TweenTargets, number | undefined][]).filter(
    (entry): entry is [keyof TweenTargets, number] => entry[1] !== undefined,
  );
  let from: number[] | undefined;
  let ended = false;
  return (time) => {
    if (node.destroyed || ended) return true;
    const elapsed = time - begin(time) - delay;
    if (elapsed < 0) return false;
    from ??= targets.map(([name]) => node[name]);
    ended = elapsed >= ms;
    const way = ended ? 1 : ease(elapsed / ms);
    for (const [index, [name, target]] of targets.entries()) {
      const start = from[index] ?? target;
      node[name] = ended ? target : start + (target - start) * way;
    }
    if (ended) done?.();
    return ended;
  };
}

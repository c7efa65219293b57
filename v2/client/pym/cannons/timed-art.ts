import type { SceneNode } from '../../../../engine/index';
import type { PymFigure } from '../art';

/** Art that plays once. Its owner places it, shows it after its delay and disposes of it when its time is over. */
export interface TimedArt {
  readonly node: SceneNode;
  readonly delayMs: number;
  /** At least 1. */
  readonly durationMs: number;
  /** Plays it, once: art with a delay waits for this. */
  begin(): void;
  dispose(): void;
}

/** Plays what the figure was started with, else its first animation. */
export function timedArt(figure: PymFigure, delayMs: number): TimedArt {
  const { node, label } = figure;
  let begun = false;
  const begin = () => {
    if (begun) return;
    begun = true;
    figure.play(label, { rounds: 1 });
  };
  if (delayMs > 0) figure.stop();
  else begin();
  return { node, delayMs, durationMs: figure.lengthMs() || 1, begin, dispose: () => figure.dispose() };
}

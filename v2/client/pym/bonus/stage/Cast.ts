import { SceneNode } from '../../../../../engine/index';
import { fail } from '../../../../src/primitives';
import { packRow } from '../../../../src/pym/capture/dispatch';
import type { ServerMs } from '../../../../src/records/authority';
import type { PymMovieClipRecord } from '../../../../src/records/pym-art';
import { dragonData, dragonMovie, type PymMovieActor } from '../../art';
import { Figure } from './Figure';

/** The longest frame that the pack's clock goes along with. */
const STEP_MS = 100;

export const movieRow = (id: number): PymMovieClipRecord | undefined =>
  packRow(dragonData(), 'MovieClipData', id) as unknown as PymMovieClipRecord | undefined;

interface MovieOptions {
  readonly loop?: boolean;
  /** It stays on its first picture. */
  readonly frozen?: boolean;
  /** Milliseconds after its last picture when it goes; without them that picture stays. */
  readonly leaves?: number;
}

/** A frame movie on a stage. Place, size and light belong to `node`. */
export interface Clip {
  readonly node: SceneNode;
  readonly since: ServerMs;
  readonly durationMs: number;
  dispose(): void;
}

interface PlayedClip extends Clip {
  readonly movie: PymMovieActor;
  readonly options: MovieOptions;
}

/** The skeletal figures and frame movies of a stage. They keep its time, and go together. */
export class Cast {
  private figures: Figure[] = [];
  private clips: PlayedClip[] = [];
  private seenAt: ServerMs = -Infinity;

  figure(parent: SceneNode, skeleton: string, name: string): Figure {
    const figure = new Figure(skeleton, name);
    this.figures.push(figure);
    parent.add(figure.node);
    return figure;
  }

  /** A row of the pack's `MovieClipData`. */
  clip(parent: SceneNode, id: number, since: ServerMs, options: MovieOptions = {}): Clip {
    const movie = dragonMovie(movieRow(id) ?? fail(`7001_MOVIE_MISSING ${id}`), options.loop ?? false);
    const node = parent.add(new SceneNode(`movie-${id}`));
    node.input = 'off';
    node.add(movie.node);
    node.visible = false;
    const clip: PlayedClip = {
      node,
      since,
      durationMs: movie.durationMs,
      movie,
      options,
      dispose: () => {
        this.clips = this.clips.filter((each) => each !== clip);
        node.destroy();
      },
    };
    this.clips.push(clip);
    return clip;
  }

  tick(now: ServerMs): void {
    const late = now - this.seenAt > STEP_MS;
    for (const figure of this.figures) figure.follow(now, late);
    this.seenAt = now;
    for (const clip of this.clips) show(clip, now - clip.since);
  }

  clear(): void {
    for (const figure of this.figures) figure.dispose();
    for (const { node } of this.clips) node.destroy();
    this.figures = [];
    this.clips = [];
  }
}

function show(clip: PlayedClip, age: number): void {
  const { node, movie, options, durationMs } = clip;
  const { frozen, loop, leaves = Infinity } = options;
  node.visible = age >= 0;
  if (!frozen && !loop && age >= durationMs + leaves) clip.dispose();
  else if (node.visible) movie.tick(frozen ? 0 : age / 1000);
}

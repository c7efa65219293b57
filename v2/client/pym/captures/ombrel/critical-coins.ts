import type { SceneNode } from '../../../../../engine/index';
import { between, circOut, clamped, cubicInOut, quadOut } from '../../../../src/presentation/easing';
import { fnv1a } from '../../../../src/projection/hash';
import type { Point } from '../../../../src/records/geometry';
import type { PymMovieClipRecord } from '../../../../src/records/pym-art';
import { SOURCE_SCALE } from '../../../../src/records/source-pack';
import { dragonMovie, type PymMovieActor } from '../../art';
import { nextSeed } from '../../staging/seeds';

const MOST = 60;
/** A coin for so much of the capture's whole multiple. */
const MULTIPLE_OF_A_COIN = 20;
const SPRAY_MS = 200;
const RETURN_AFTER_MS = SPRAY_MS + 1500;
/** For each of the pack's own pixels. */
const RETURN_MS = 0.5;

/** Draws whole numbers from the first up to below the second, the same for everybody who knows the key. */
export function criticalVisualRange(key: string): (min: number, max: number) => number {
  let seed = fnv1a(key);
  return (min, max) => {
    seed = nextSeed(seed);
    return min + Math.round((seed / 2 ** 32) * Math.max(0, max - 1 - min));
  };
}

interface Coin {
  readonly movie: PymMovieActor;
  readonly to: Point;
  /** So that they don't turn in step. */
  readonly offset: number;
  readonly returnMs: number;
}

/** Coins that burst out of a point, lie about, and are drawn back into it. */
export class CriticalCoins {
  private readonly coins: readonly Coin[];

  constructor(
    layer: SceneNode,
    clip: PymMovieClipRecord,
    private readonly centre: Point,
    { multiple, alpha, draw }: { multiple: number; alpha: number; draw: ReturnType<typeof criticalVisualRange> },
  ) {
    const count = Math.min(MOST, Math.ceil(multiple / MULTIPLE_OF_A_COIN));
    this.coins = Array.from({ length: count }, () => {
      const to = { x: draw(100, 860) * SOURCE_SCALE, y: draw(150, 440) * SOURCE_SCALE };
      const movie = dragonMovie(clip);
      const last = Math.round((movie.durationMs * clip.frameRate) / 1000) - 1;
      const { node } = movie;
      layer.add(node).scale(node.scaleX * SOURCE_SCALE, node.scaleY * SOURCE_SCALE).input = 'off';
      node.alpha = alpha;
      node.visible = false;
      return {
        movie,
        to,
        offset: (Math.max(0, draw(0, last) - 1) + 0.001) / clip.frameRate,
        returnMs: (Math.hypot(to.x - centre.x, to.y - centre.y) / SOURCE_SCALE) * RETURN_MS,
      };
    });
  }

  /** `ms` counts from the burst; none shows before it. */
  tick(ms: number): void {
    for (const { movie, to, offset, returnMs } of this.coins) {
      const { node } = movie;
      node.visible = ms >= 0 && ms < RETURN_AFTER_MS + returnMs;
      if (!node.visible) continue;
      const back = clamped((ms - RETURN_AFTER_MS) / Math.max(1, returnMs));
      const out = circOut(ms / SPRAY_MS);
      const { x, y } =
        back > 0 ? between(to, this.centre, quadOut(back), cubicInOut(back)) : between(this.centre, to, out);
      node.at(x, y);
      movie.tick(offset + ms / 1000);
    }
  }

  dispose(): void {
    for (const { movie } of this.coins) movie.dispose();
  }
}

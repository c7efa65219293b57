/*
 * Shows one amount for each rewarded fish and moves them all by one clock. `add` fixes an amount's
 * size and path, and `tick` works out its place, spring and fade from the time, so it keeps no
 * state between frames. The nodes hang on the stage's root.
 */
import type { SceneNode } from '../../../../engine/index';
import { between, clamped, elasticOut } from '../../../src/presentation/easing';
import type { Point } from '../../../src/records/geometry';
import { SOURCE_SCALE } from '../../../src/records/source-pack';
import type { ChainStage } from './ChainStage';

const SPRING_MS = 1000;
const FLIGHT_MS = 500;
const FADE_MS = 50;
const OTHERS_ALPHA = 0.6;
/**
 * The widest an amount may be before the source scale: one of the player's that measures 1000 is
 * halved, a narrower one than 500 is never enlarged.
 */
const WIDEST = { own: 500, others: 200 } as const;
/** Half of the digits' height. */
const MIDDLE = 36;

interface Score {
  readonly node: SceneNode;
  readonly from: Point;
  readonly to: Point;
  readonly since: number;
  readonly scale: number;
}

/** What each fish has won: it springs up where the fish was, and flies away with the others. */
export class MovingScores {
  private readonly scores: Score[] = [];

  constructor(
    private readonly stage: ChainStage,
    private readonly flyAt: number,
  ) {}

  add(units: number, from: Point, to: Point, since: number): void {
    const { own, root } = this.stage;
    const node = root.add(this.stage.amount(units)).at(from.x, from.y);
    // With the pivot in the middle the spring grows evenly around the fish's place.
    node.pivotX = node.width / 2;
    node.pivotY = MIDDLE;
    const scale = SOURCE_SCALE * Math.min(1, (own ? WIDEST.own : WIDEST.others) / Math.max(1, node.width));
    this.scores.push({ node, from, to, since, scale });
  }

  tick(ms: number): void {
    const flown = clamped((ms - this.flyAt) / FLIGHT_MS);
    // Stays 1 through the flight and then falls to 0 within 50 ms: at `flyAt` + 525 it is 0.5.
    const left = clamped((this.flyAt + FLIGHT_MS + FADE_MS - ms) / FADE_MS);
    for (const [i, { node, from, to, since, scale }] of this.scores.entries()) {
      // Odd and even amounts swap the linear and the squared share, which splits them over two
      // curves.
      const { x, y } = i % 2 ? between(from, to, flown, flown ** 2) : between(from, to, flown ** 2, flown);
      node.at(x, y).scale(scale * elasticOut((ms - since) / SPRING_MS));
      node.alpha = (this.stage.own ? 1 : OTHERS_ALPHA) * left;
    }
  }
}

import { SceneNode } from '../../../../engine/index';
import { backIn, between, clamped } from '../../../src/presentation/easing';
import { fnv1a } from '../../../src/projection/hash';
import { packRow } from '../../../src/pym/capture/dispatch';
import type { Point } from '../../../src/records/geometry';
import type { PymMovieClipRecord } from '../../../src/records/pym-art';
import { SOURCE_SCALE } from '../../../src/records/source-pack';
import { dragonData, dragonMovie, type PymMovieActor } from '../art';
import type { ChainStage } from './ChainStage';

const FLIGHT_MS = 500;
const MOVIE = 202;
const CELL = 30;
const AMOUNT = { x: -9, y: -74.5 } as const;
const LAG_SECONDS = 0.13;
/** From one amount to the next above it. */
const LINE = 46;

interface Pile {
  readonly node: SceneNode;
  readonly movies: readonly PymMovieActor[];
  readonly from: Point;
  readonly since: number;
  readonly label: SceneNode;
}

/** The coins that the explosions of a firecracker leave, each pile with its amount. They end in the winner's cannon. */
export class CoinPiles {
  private readonly piles: Pile[] = [];

  constructor(private readonly stage: ChainStage) {}

  add(from: Point, amount: number, since: number, index: number): void {
    const clip = packRow(dragonData(), 'MovieClipData', MOVIE) as unknown as PymMovieClipRecord | undefined;
    if (!clip) return;
    const { root, key } = this.stage;
    const node = root.add(new SceneNode('coins')).at(from.x, from.y).scale(SOURCE_SCALE);
    const hash = fnv1a(`${key}:${index}`);
    const movies = Array.from({ length: 5 + (hash % 4) }, (_, i) => {
      const cell = (hash + 7 * i) % 25;
      const movie = dragonMovie(clip);
      node.add(movie.node).at(((cell % 5) - 1) * CELL, (Math.floor(cell / 5) - 2) * CELL);
      return movie;
    });
    const label = node.add(this.stage.amount(amount));
    label.at(AMOUNT.x - label.width / 2, AMOUNT.y);
    while (this.piles.some((other) => areClose({ from, label }, other))) label.y -= LINE;
    this.piles.push({ node, movies, from, since, label });
  }

  /** The total takes the place of the amounts. */
  sumUp(): void {
    for (const { label } of this.piles) label.visible = false;
  }

  /** From `collectAt` on they fly to `to`. */
  tick(ms: number, collectAt: number, to: Point | undefined): void {
    const share = clamped((ms - collectAt) / FLIGHT_MS);
    for (const { node, movies, from, since } of this.piles) {
      const { x, y } = between(from, to ?? from, share, backIn(share));
      node.at(x, y).visible = share < 1;
      if (share < 1) movies.forEach((movie, i) => movie.tick((ms - since) / 1000 + LAG_SECONDS * i));
    }
  }

  dispose(): void {
    for (const { movies } of this.piles) for (const movie of movies) movie.dispose();
  }
}

type Placed = Pick<Pile, 'from' | 'label'>;

/** Explosions may follow each other at one place: nobody could read amounts that lie on each other. */
function areClose(one: Placed, other: Placed): boolean {
  const across = Math.abs(one.from.x - other.from.x) / SOURCE_SCALE;
  const up = Math.abs(one.from.y - other.from.y + (one.label.y - other.label.y) * SOURCE_SCALE) / SOURCE_SCALE;
  return across < (one.label.width + other.label.width) / 2 && up < LINE;
}

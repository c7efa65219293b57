import type { Point, SceneNode } from '../../../../../engine/index';
import { mirror7011PlaceHammerScore, type Mirror7011ScoreArea } from '../../../../src/mirror7011/reward-effects';
import { MIRROR7011_DESIGN, MIRROR7011_READABLE } from '../../../../src/mirror7011/screen';

interface InSight {
  readonly at: Point;
  readonly area: Mirror7011ScoreArea;
}

/** The nearest place in the scene where all of a board can be read, beside those that are there already. */
export function placeInSight(
  { x, y }: Point,
  size: { readonly width: number; readonly height: number },
  taken: readonly Mirror7011ScoreArea[] = [],
): InSight {
  const [across, down] = [MIRROR7011_DESIGN.width / 2, MIRROR7011_DESIGN.height / 2];
  const area = mirror7011PlaceHammerScore({ x: x - across, y: down - y }, size, taken, MIRROR7011_READABLE);
  return { at: { x: area.x + across, y: down - area.y }, area };
}

/** Critical hits and lucky bags: none lies over another. */
export class BoardPlaces {
  private shown: { readonly node: SceneNode; readonly area: Mirror7011ScoreArea }[] = [];

  /** Makes a board as near to a point as there is room for it. Its place is free again once the node has gone. */
  put<Board extends { readonly node: SceneNode }>(
    point: Point,
    size: { readonly width: number; readonly height: number },
    make: (at: Point) => Board,
  ): Board {
    this.shown = this.shown.filter(({ node }) => !node.destroyed);
    const taken = this.shown.map((board) => board.area);
    const { at, area } = placeInSight(point, size, taken);
    const board = make(at);
    this.shown.push({ node: board.node, area });
    return board;
  }
}

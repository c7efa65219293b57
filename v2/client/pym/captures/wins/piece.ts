import type { SceneNode } from '../../../../../engine/index';
import type { Show } from '../../staging/Shows';

/** Art that plays by itself once it has begun. */
export interface Piece {
  readonly node: SceneNode;
  /** Called when it first shows. */
  begin?(): void;
  tick?(ms: number): void;
  dispose(): void;
}

/** Shows a piece from one time to another. */
export function showPiece(piece: Piece, start: number, duration: number): Show {
  const { node } = piece;
  node.visible = false;
  node.input = 'off';
  return {
    tick(now) {
      if (now >= start && !node.visible) piece.begin?.();
      node.visible = now >= start;
      if (node.visible) piece.tick?.(now - start);
      return now < start + duration;
    },
    dispose: () => piece.dispose(),
  };
}

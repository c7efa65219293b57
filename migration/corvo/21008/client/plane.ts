import { CORVO_PLANE } from '../../../../v2/src/mirror-corvo/geometry';
import type { CorvoEngine } from './engine';

const { width: WIDTH, height: HEIGHT } = CORVO_PLANE;

export interface VisiblePlane {
  readonly width: number;
  readonly height: number;
  /** What is seen beyond each edge of the game's own plane. */
  readonly x: number;
  readonly y: number;
}

/** All that the window shows. */
export function visiblePlane(engine: CorvoEngine | undefined): VisiblePlane {
  const { visible } = engine?.view ?? {};
  const width = visible && visible.width > 0 ? visible.width : WIDTH;
  const height = visible && visible.height > 0 ? visible.height : HEIGHT;
  return { width, height, x: (width - WIDTH) / 2, y: (height - HEIGHT) / 2 };
}

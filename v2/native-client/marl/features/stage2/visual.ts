import type { Rect } from '../../../../../engine/index';

/** A feature as it is shown. Its queue draws it until it is over, and then takes it away. */
export interface MarlStage2Visual {
  /** True once it is over. It keeps its last pose until it is destroyed. */
  draw(seconds: number): boolean;
  /** Another player has started his wheel. */
  startPeer?(): void;
  destroy(): void;
}

/** What the player's own wheel covers, from its middle: all of the broadest screen. Wheels are shown at two thirds. */
export const WHEEL_COVERS: Rect = { x: -1920, y: -1080, width: 3840, height: 2160 };

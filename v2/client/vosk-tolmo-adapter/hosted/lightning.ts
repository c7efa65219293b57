import type { Point } from '../../../src/records/geometry';
import type { EngineNode } from '../../vosk-page/game-engine';

/** Game 14003: links the fish that a lightning has caught. */
export interface LightManager {
  readonly node: EngineNode;
  bulletGroupsNode: unknown;
  lightingColumn: unknown;
  lightingPoint: unknown;
  /** Both made when a chain is first shown. */
  lightingPool?: { clear(): void } | null;
  pointPool?: { clear(): void } | null;
  showLightPositions(own: boolean, points: readonly Point[], done?: () => void): unknown;
  hideAllObj(): unknown;
}

import type { Point } from '../../../src/records/geometry';
import type { EngineNode, NodePool } from '../../vosk-page/game-engine';

/** Game 14003: links the fish that a lightning has caught. */
export interface LightManager {
  readonly node: EngineNode;
  bulletGroupsNode: unknown;
  lightingColumn: unknown;
  lightingPoint: unknown;
  /** Both made when a chain is first shown. */
  lightingPool?: Pick<NodePool, 'clear'> | null;
  pointPool?: Pick<NodePool, 'clear'> | null;
  showLightPositions(own: boolean, points: readonly Point[], done?: () => void): unknown;
  hideAllObj(): unknown;
}

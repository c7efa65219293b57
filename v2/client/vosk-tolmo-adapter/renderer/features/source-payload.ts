import type { VoskFeaturePresentation, VoskSceneFeature } from '../../../../src/vosk/records';
import type { Message } from '../../hosted/game';
import type { VoskLaserBeam } from '../TolmoRenderer';

/** What is read here of a message to the game. */
export interface SourcePayload extends Message {
  /** The seat, and the bonus game's number. */
  readonly s: number;
  readonly b?: number;
  readonly d?: Partial<VoskFeaturePresentation>;
  /** The feature that ends. */
  readonly __voskFeature?: VoskSceneFeature;
  readonly __voskLaser?: VoskLaserBeam;
}

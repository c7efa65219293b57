import type { VoskSceneFeature } from '../../../../src/vosk/records';
import { featureOwnerKey } from '../../authority/features/owner-key';

/** Which bonus game each seat shows. What still comes of an earlier one is late. */
export class FeatureOwners {
  private readonly keys = new Map<number, string>();

  take(state: VoskSceneFeature): void {
    this.keys.set(state.seat, featureOwnerKey(state));
  }

  owns(state: VoskSceneFeature, seat: number): boolean {
    return this.keys.get(seat) === featureOwnerKey(state);
  }

  leave(seat: number): void {
    this.keys.delete(seat);
  }

  clear(): void {
    this.keys.clear();
  }
}

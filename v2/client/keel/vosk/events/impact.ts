import type { VoskHit, VoskSceneProjectile } from '../../../../src/vosk/records';
import type { VoskEvent, VoskRewardPart } from '../room-state';
import type { HitPart } from '../rows/hit';

/** An impact on its way to the presentations, with what the steps that complete it need. */
export interface Impact {
  readonly event: VoskEvent;
  readonly shot: VoskSceneProjectile;
  /** The fish that pay, the one that was hit first. */
  readonly parts: readonly ImpactPart[];
  /** Those who keep a hit keep it as it was: a later step puts another in its place. */
  hits: VoskHit[];
  reward: string;
}

/** Says more about the fish that was hit. */
export function amendRoot(impact: Impact, fields: Partial<VoskHit>): VoskHit {
  const [root, ...others] = impact.hits;
  const amended = { ...root!, ...fields };
  impact.hits = [amended, ...others];
  return amended;
}

export type ImpactPart = HitPart & Partial<VoskRewardPart>;

/*
 * Types the bundle handed to the functions that start and end bonus games: the room, each seat's
 * owner and three effects.
 */
import type { LaserPresentation } from '../../syncs/laser';
import type { LightningEffects } from '../../syncs/lightning-effects';
import type { LightningSync } from '../../syncs/lightning-sync';
import type { HostedRoom } from '../room/HostedRoom';
import type { OnDemand } from '../room/OnDemand';
import type { FeatureOwners } from './FeatureOwners';

/** What showing a bonus game takes. */
export interface BonusContext {
  readonly room: HostedRoom;
  readonly owners: FeatureOwners;
  readonly lightning: OnDemand<LightningSync>;
  readonly chains: OnDemand<LightningEffects>;
  /**
   * `endBonus` ends it through `ifMade`, so a laser never shown isn't made.
   */
  readonly laser: OnDemand<LaserPresentation>;
}

import type { MarlSourceId } from '../../v2/src/mirror-marl/sources';
import type { Colour, Samples } from '../kit';
import type { CannonLook } from '../hosted/art/cannon';
import type { ReefMood } from '../hosted/art/reef-scene';
import type { Style } from '../hosted/art/style';
import type { ShotLook } from '../weapons/rigs';

/** What sets one game of this family apart from its sisters. */
export interface MarlLook {
  readonly sourceId: MarlSourceId;
  readonly title: string;
  readonly style: Style;
  readonly mood: ReefMood;
  /** What grows and sways on the ground, and what rises from it. */
  readonly weeds: readonly [Colour, Colour];
  /** Light around the fish, from those that pay little to those that pay most. */
  readonly lights: readonly [Colour | undefined, Colour, Colour, Colour];
  /** By bet: game 5004 shows all three, the others the first. */
  readonly cannons: readonly [CannonLook, ...CannonLook[]];
  readonly shot: ShotLook;
  readonly net: Colour;
  readonly songs: readonly (() => Samples)[];
  /** Name of each tier, and the fish on its card. */
  readonly tiers: readonly (readonly [name: string, fish: string])[];
}

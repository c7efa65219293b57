import type { VoskSourceId } from '../../../v2/src/vosk/products';
import type { Samples } from '../../kit';
import type { CannonLook } from '../art/cannon';
import type { ReefMood } from '../art/reef-scene';
import type { Style } from '../art/style';
import type { ShotLook } from '../../weapons/rigs';

export interface Weapon {
  readonly look: CannonLook;
  readonly shot: ShotLook;
}

/** A tier of the lobby: its node, its name, and the fish that lives there in which size. */
export type Tier = readonly [node: string, name: string, fish: string, size: number];

/** What sets one of these games apart from its sisters. */
export interface GameLook {
  readonly sourceId: Exclude<VoskSourceId, 38003>;
  /** The script that runs the game. */
  readonly main: string;
  readonly style: Style;
  /** One for each background. */
  readonly moods: readonly ReefMood[];
  readonly weapons: readonly Weapon[];
  readonly seaSong: () => Samples;
  readonly waveSong: () => Samples;
  readonly tiers: readonly Tier[];
  /** Where a tier's stakes are written. */
  readonly stakes: string;
  /** The lobby's own way out, where it has one. */
  readonly close?: string;
  /** Kinds that are put together of other fish. */
  readonly sets?: readonly number[];
  /** How far the colours of a kind of fish are turned, in degrees. */
  readonly hues?: Readonly<Record<number, number>>;
}

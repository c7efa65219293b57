import type { Point, SceneNode } from '../../../../../../engine/index';
import type { VoskRoomEffect } from '../room-effect';

/** What flies from a caught fish to its winner. */
export interface CoinFlight {
  /** Points with y upwards: the fish, and the winner's cannon. */
  readonly position: Point;
  readonly end: Point;
  readonly seat: number;
  readonly own: boolean;
  readonly amount: string;
  readonly showNumber: boolean;
  /** How many times its cost the shot has won. */
  readonly rate?: number;
  /** The coins come after a wheel of game 38002. */
  readonly wheel?: boolean;
}

/** A game's coins for captures. */
export interface PrizeCoins {
  throw(parent: SceneNode, flight: CoinFlight): VoskRoomEffect;
  readonly jumpSound?: string;
  readonly flySound?: string;
}

import type { Point, SceneNode } from '../../../../../engine/index';
import type { VoskFeatureEvent } from '../../../../src/vosk/records';
import type { VoskPart } from '../../room/joins';
import type { OwnGame } from './OwnGames';

/** What has become of a player's bonus game. */
export interface BonusNews {
  readonly event: VoskFeatureEvent;
  readonly isOwn: boolean;
  /** It had happened before the player came in. */
  readonly resume: boolean;
  /** Where the fish was that brought it. */
  readonly origin: Point | undefined;
}

/** What a player's own game shows on his panel. */
export interface GameView {
  /** On the device's steady clock. */
  tick?(now: number): void;
}

/**
 * How one kind of bonus game shows itself. It may take part in the room as well. Each hook is optional; what it leaves out is
 * shown plainly.
 */
export interface BonusKind extends VoskPart {
  /** Follows the games of all players. */
  follow?(news: BonusNews): void;
  /**
   * Shows the player's own game on a panel that lies over the whole stage. Nothing where it can't: then a plain panel does.
   * `wasFiring`: automatic fire was on when the game came.
   */
  show?(panel: SceneNode, game: OwnGame, wasFiring: boolean): GameView | undefined;
  /** Plans what the player's own game does by itself. Asked whenever it is shown anew. */
  plan?(game: OwnGame): void;
  /** Shows a game's end. Its total follows after so many ms, unless this has paid it. */
  end?(news: BonusNews): number | 'paid' | undefined;
}

export type BonusKinds = Readonly<Record<string, BonusKind>>;

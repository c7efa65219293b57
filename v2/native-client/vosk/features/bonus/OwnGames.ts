import type { Point } from '../../../../../engine/index';
import { isInteger } from '../../../../src/primitives';
import type { VoskFeaturePresentation, VoskSceneFeature } from '../../../../src/vosk/records';

/** What an event tells of a game beside its state. */
export interface ToldOfGame {
  /** The numbers on its screen. */
  readonly numbers?: VoskFeaturePresentation;
  /** Where the fish was that brought it. */
  readonly origin?: Point | undefined;
  /** Level of the weapon that it is played with. */
  readonly weapon?: number;
}

export interface OwnGame extends ToldOfGame {
  readonly state: VoskSceneFeature;
}

/** The player's own bonus games, in the order in which they came. */
export class OwnGames {
  /** The one that he has to play now. Games whose amount came with the capture only run along. */
  current: OwnGame | undefined;
  private readonly games = new Map<number, OwnGame>();

  find(eventId: number): OwnGame | undefined {
    return this.games.get(eventId);
  }

  /** Takes news in. True when the player has to see something else now. */
  accept(state: VoskSceneFeature, told: ToldOfGame = {}): boolean {
    const { eventId, stage, phase, completion } = state;
    const known = this.games.get(eventId);
    if (!isInteger(eventId) || !isInteger(stage) || (known && stage < known.state.stage)) return false;
    if (phase === 'ended') this.games.delete(eventId);
    else this.games.set(eventId, { ...known, ...given(told), state });
    this.current = [...this.games.values()].find((game) => game.state.rewardTiming !== 'included');
    if (!known) return true;
    const before = known.state;
    const isOther = before.stage !== stage || before.phase !== phase || before.completion !== completion;
    return isOther || (told.numbers !== undefined && known.numbers === undefined);
  }
}

const given = (told: ToldOfGame): ToldOfGame =>
  Object.fromEntries(Object.entries(told).filter(([, value]) => value !== undefined));

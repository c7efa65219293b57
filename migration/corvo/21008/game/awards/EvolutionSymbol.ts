import { ExtraBetMode } from '../data/types';
import { GameSymbol } from '../sea/GameSymbol';

const SMALL = [2, 3, 4, 5];
const LARGE = [3, 5, 8, 10];

/** A boss that may evolve when it is caught, and then pays several times. */
export class EvolutionSymbol extends GameSymbol {
  /** Of the shot that has caught it. */
  extraBetMode: number = ExtraBetMode.NONE;
  /** The multiples that it climbs, the last one being what it pays. */
  steps: readonly number[] = [];

  _setTargetOdds(odds: number): void {
    const ladder = this.extraBetMode === ExtraBetMode.NONE ? SMALL : LARGE;
    this.steps = ladder.slice(0, ladder.indexOf(odds) + 1);
  }
}

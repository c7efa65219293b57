import { corvoEvolutionSteps } from '../../../../../v2/src/mirror-corvo/catch-look';
import type { ExtraBetMode } from '../../../../../v2/src/mirror-corvo/extra-bets';
import { playSound } from '../data/AudioProxy';
import { GameSymbol } from '../sea/GameSymbol';

const SHARK = 104;
/** Seconds from his coming to the first bite, and from one to the next. */
const SHARK_BITE = { first: 1.8, next: 4.8 };
/** Seconds into what a dragon does. */
const DRAGON_FIRES: Readonly<Record<string, number>> = { idle: 0.05, idleaim: 0.05, fly: 2.05, idle_fly: 2.05 };

/** A boss that may evolve when it is caught, and then pays several times. */
export class EvolutionSymbol extends GameSymbol {
  /** Of the shot that has caught it. */
  extraBetMode: ExtraBetMode = 1;
  /** The multiples that it climbs, the last one being what it pays. */
  steps: readonly number[] = [];

  /** He is heard whenever he attacks: the shark again and again, the dragon as often as he does something else. */
  attack(act = 'idle'): void {
    const isShark = this.config.type === SHARK;
    const after = isShark ? SHARK_BITE.first : DRAGON_FIRES[act];
    if (after === undefined) return;
    const roar = () => {
      if (!this.isCaught) playSound(isShark ? 59 : 61);
    };
    this.schedule(roar, SHARK_BITE.next, isShark ? Infinity : 0, after);
  }

  _setTargetOdds(odds: number): void {
    this.steps = corvoEvolutionSteps(this.extraBetMode, odds);
  }
}

/*
 * Keeps a running total above the head of the bowl's board and reports each new amount through a
 * callback. The number changes at the moment of the call, whatever `from` says, so callers raise
 * it from inside a cue of that time.
 */
import type { SceneNode } from '../../../../../engine/index';
import { dragonMoney } from '../../art';
import type { Figure } from '../stage/Figure';
import { centred } from '../stage/pictures';
import type { BowlActors } from './BowlActors';

const CENTRE = { x: 480, y: 270 };
const HIT = { x: 480, y: 70 };
const TOTAL = { x: 480, y: 47, above: 0, widest: 320 };

/** The bowl's board, with what is won so far at its head. */
export class TotalBoard {
  private readonly figure: Figure;
  private total: SceneNode | undefined;

  constructor(
    private readonly content: SceneNode,
    private readonly actors: BowlActors,
    private readonly shown: (total: number) => void,
    total: number,
  ) {
    // The figure comes first, because `show` places the number above its node.
    this.figure = actors.make('Board', 'idle', CENTRE);
    this.show(total);
  }

  show(total: number): void {
    // The number is a finished picture, so a new amount replaces the node.
    this.total?.destroy();
    const number = dragonMoney(total, 'Battle_Accumulate_Bonus_FNT');
    this.total = this.content.addAbove(centred(number, TOTAL), this.figure.node);
    this.shown(total);
  }

  /** Something has just been added, `from` milliseconds into the stage. */
  raise(total: number, from: number): void {
    this.show(total);
    this.actors.make('FX_WinBorad_Hit', 'newAnimation', HIT, from);
  }

  celebrate(from: number): void {
    this.actors.play(this.figure, 'animation', from);
  }
}

import { LevelSteps } from './LevelSteps';
import { SIDES, type Levels, type Side } from './outcome';

/** How the bowls move. Each calls back when it is done. */
export interface BowlMoves {
  /** Nobody waits for it. */
  idle(side: Side, level: number): void;
  /** Of two bowls that run up together only one is heard. */
  upgrade(side: Side, level: number, isHeard: boolean, ended: () => void): void;
  open(side: Side, ended: () => void): void;
  /** It comes back empty. */
  comeBack(side: Side, ended: () => void): void;
}

/** Bowls that one hit opens. Two of them open together. */
export interface Opening {
  readonly opens: readonly Side[];
}

interface Bowl {
  steps: LevelSteps<Opening>;
  /** It moves, is open, or waits for the other one. */
  isBusy: boolean;
  /** Coins that are to fill it are on their way. */
  coins: number;
}

const atRest = (level: number): Bowl => ({ steps: new LevelSteps(level), isBusy: false, coins: 0 });

/** Shows what hits do to the bowls, one step after the other in each of them. */
export class BowlSequence<Opened extends Opening> {
  private bowls: Readonly<Record<Side, Bowl>> = { blue: atRest(0), green: atRest(0) };
  /** Bowls that have come to an opening, which begins with the last of them. */
  private readonly ready = new Map<Opening, Set<Side>>();
  private isResting = false;
  /** Of two bowls that run up to an opening. */
  private heard: Side | undefined;

  constructor(
    private readonly moves: BowlMoves,
    /** All bowls of an opening are open. They stay so until `close`. */
    private readonly opened: (opening: Opened) => void,
  ) {}

  /** Where the bowls will be once all has been shown. */
  get levels(): Levels {
    return [this.bowls.blue.steps.level, this.bowls.green.steps.level];
  }

  setLevels(levels: Levels): void {
    this.bowls = { blue: atRest(levels[0]), green: atRest(levels[1]) };
    this.ready.clear();
    this.heard = undefined;
    for (const [i, side] of SIDES.entries()) this.moves.idle(side, levels[i]!);
  }

  /** No further step begins, and no bowl opens, while something else has the screen. */
  rest(isResting: boolean): void {
    this.isResting = isResting;
    for (const side of SIDES) this.next(side);
  }

  /** With `coins` it begins once they have come: see `filled`. */
  grow(side: Side, coins = false): void {
    const bowl = this.bowls[side];
    if (coins) bowl.coins++;
    bowl.steps.growTo(bowl.steps.level + 1);
    this.next(side);
  }

  filled(side: Side): void {
    const bowl = this.bowls[side];
    bowl.coins = Math.max(0, bowl.coins - 1);
    this.next(side);
  }

  open(opening: Opened): void {
    const [blue, green] = this.levels;
    if (opening.opens.length > 1) this.heard = green < blue ? 'green' : 'blue';
    for (const side of opening.opens) this.bowls[side].steps.open(opening);
    for (const side of opening.opens) this.next(side);
  }

  /** The prize has been played. What the bowls have got meanwhile is shown once they are back. */
  close({ opens }: Opened): void {
    for (const side of opens) this.moves.comeBack(side, this.whenDone(side));
  }

  private next(side: Side): void {
    const bowl = this.bowls[side];
    if (this.isResting || bowl.isBusy || bowl.coins > 0) return;
    const step = bowl.steps.next;
    if (step === undefined) return;
    bowl.isBusy = true;
    if (typeof step === 'number') this.moves.upgrade(side, step, this.isHeard(side), this.whenDone(side));
    else this.meet(side, step);
  }

  /** Of two that move, the one that has the longer way. */
  private isHeard(side: Side): boolean {
    if (this.heard) return side === this.heard;
    const { blue, green } = this.bowls;
    const ahead = blue.steps.left - green.steps.left;
    return side === 'blue' ? !green.isBusy || ahead >= 0 : !blue.isBusy || ahead < 0;
  }

  /** Bowls of another room have been put in their place meanwhile. */
  private whenDone(side: Side): () => void {
    const bowl = this.bowls[side];
    return () => {
      if (bowl !== this.bowls[side] || !bowl.isBusy) return;
      bowl.isBusy = false;
      this.next(side);
    };
  }

  private meet(side: Side, opening: Opening): void {
    const ready = this.ready.get(opening) ?? new Set();
    this.ready.set(opening, ready.add(side));
    if (ready.size < opening.opens.length) return;
    this.ready.delete(opening);
    this.isResting = true;
    this.heard = undefined;
    const left = new Set(opening.opens);
    const { bowls } = this;
    for (const each of opening.opens)
      this.moves.open(each, () => {
        if (bowls === this.bowls && left.delete(each) && left.size === 0) this.opened(opening as Opened);
      });
  }
}

import { extraBetCode, type ExtraBetMode } from '../../../../src/mirror-corvo/extra-bets';
import type { CorvoWager } from '../../../../src/mirror-corvo/room-state';

/** What the own player bets. */
export class Wager {
  /** The multiple of an extra bet. */
  mode: ExtraBetMode = 1;
  /** The room offers extra bets now. */
  private isOffered = false;
  private index = 0;

  constructor(private readonly bets: readonly number[]) {}

  get offersExtra(): boolean {
    return this.isOffered;
  }
  set offersExtra(isOffered: boolean) {
    this.isOffered = isOffered;
    if (!isOffered) this.mode = 1;
  }

  /** Without the multiple. */
  get power(): number {
    return this.bets[this.index]!;
  }

  get stake(): number {
    return this.power * this.mode;
  }

  /** As the game writes it. */
  get bulletType(): string {
    return extraBetCode(this.mode);
  }

  /** After the highest bet comes the lowest. */
  step(by: 1 | -1): void {
    this.index = (this.index + by + this.bets.length) % this.bets.length;
  }

  toggle(mode: ExtraBetMode): void {
    this.mode = mode === this.mode ? 1 : mode;
  }

  /** A weapon that was won goes on with the bet that won it. */
  adopt({ basisPower, extraBetMode }: CorvoWager): void {
    const index = this.bets.indexOf(basisPower);
    if (index < 0) return;
    this.index = index;
    this.mode = extraBetMode;
  }
}

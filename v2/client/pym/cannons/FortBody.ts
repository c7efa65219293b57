import type { PymFigure } from '../art';
import type { PymFortRow } from '../weapons/weapon-rows';

/** What a body does for its seat, by the name that the fort gives the animation. */
export type FortLabels = Pick<
  PymFortRow,
  'idleLabelName' | 'fireLabelName' | 'inLabelName' | 'outLabelName' | 'outFXLabelName'
>;

/** A cannon's figure. It plays the animations of its fort and rests between them. Times are those of `performance.now()`. */
export class FortBody {
  /** When what it plays gives way to rest; 0 while at rest. */
  private idleAt = 0;
  private arrivedAt = 0;
  private goneAt = Infinity;

  constructor(
    readonly figure: PymFigure,
    /** Another fort may take over the same figure. */
    public labels: FortLabels,
  ) {}

  /** Still on its way in. */
  isArrivingAt(at: number): boolean {
    return at < this.arrivedAt;
  }

  arrive(at: number): void {
    this.arrivedAt = this.idleAt = at + this.playOnce(this.labels.inLabelName);
  }

  fire(at: number): void {
    this.idleAt = at + this.playOnce(this.labels.fireLabelName);
  }

  leave(at: number, label = this.labels.outLabelName): void {
    this.idleAt = 0;
    this.goneAt = at + this.playOnce(label);
  }

  rest(): void {
    this.idleAt = 0;
    this.figure.play(this.labels.idleLabelName);
  }

  /** False once it has left: it is disposed of then. */
  tick(at: number): boolean {
    if (this.idleAt && at >= this.idleAt) this.rest();
    if (at < this.goneAt) return true;
    this.dispose();
    return false;
  }

  dispose(): void {
    this.figure.dispose();
  }

  /** Gives the animation's length. */
  private playOnce(label: string): number {
    this.figure.play(label, { rounds: 1 });
    return this.figure.lengthMs(label);
  }
}

import type { Point, SceneNode } from '../../../../engine/index';
import { dragonData } from '../art';
import { accumulatorDefiniteRejection } from './PymAccumulatorOperation';
import { accumulatorDisplay, type AccumulatorDisplay } from './accumulatorDisplay';
import { AccumulatorGauge } from './AccumulatorGauge';
import { gaugeArt } from './gauge-art';

/** The player's pot, which his paid shots fill: shows it, and collects it when he presses it. */
export class OmbrelAccumulatorView {
  private gauge: AccumulatorGauge | undefined;
  private state: AccumulatorDisplay | undefined;
  /** A collection is on its way. */
  private pending = false;
  /** Nobody knows whether the last one was paid. */
  private uncertain = false;
  private blocked = false;
  private drawn = '';
  /** Replies from before a `clear` count no more. */
  private generation = 0;

  constructor(
    private readonly parent: SceneNode,
    private readonly request: () => Promise<{ readonly accumulator?: unknown }>,
    private readonly fail: (error: unknown) => void,
    /** Ends the player's fire. */
    private readonly stop: () => void,
  ) {}

  /** `record` is the player's pot as the room has it, in games that have one; `blocked`: something else has his attention. */
  sync(record: unknown, blocked = false): void {
    const before = this.state;
    this.state = accumulatorDisplay(record);
    this.blocked = blocked;
    if (!this.state) return this.clear();
    this.gauge ??= this.build();
    if (!this.gauge) return;
    this.gauge.allow(this.collectable);
    const { uncertain } = this;
    const { available, minimum, maximum, ready } = this.state;
    const drawn = [available, minimum, maximum, uncertain].join(':');
    if (drawn === this.drawn) return;
    this.drawn = drawn;
    this.gauge.show(this.state, { filled: ready && before?.ready === false, uncertain });
  }

  private build(): AccumulatorGauge | undefined {
    const art = gaugeArt(dragonData());
    return art && new AccumulatorGauge(this.parent, art, () => void this.collect());
  }

  private get collectable(): boolean {
    return (this.state?.ready === true || this.uncertain) && !this.pending && !this.blocked;
  }

  /** Asks for the pot. While the last try's outcome is unknown this asks for that, however little has come since. */
  async collect(): Promise<void> {
    if (!this.collectable) return;
    const { generation } = this;
    this.pending = true;
    this.stop();
    this.gauge?.allow(false);
    const outcome = await this.request().then(
      ({ accumulator }) => ({ accumulator }),
      (error: unknown) => ({ error }),
    );
    if (generation !== this.generation) return;
    this.pending = false;
    if ('error' in outcome) {
      this.uncertain = !accumulatorDefiniteRejection(outcome.error);
      this.gauge?.allow(this.collectable);
      return this.fail(outcome.error);
    }
    this.uncertain = false;
    this.gauge?.empty();
    this.sync(outcome.accumulator, this.blocked);
  }

  pulseArrival(): void {
    if (this.state) this.gauge?.pulse();
  }

  targetIn(layer: SceneNode): Point | undefined {
    return this.state && this.gauge?.targetIn(layer);
  }

  tick(now: number): void {
    this.gauge?.tick(now);
  }

  clear(): void {
    this.generation += 1;
    this.gauge?.dispose();
    this.gauge = undefined;
    this.state = undefined;
    this.pending = this.uncertain = false;
    this.drawn = '';
  }
}

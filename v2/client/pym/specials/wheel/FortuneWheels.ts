import type { SceneNode, SoundChannel } from '../../../../../engine/index';
import { RecentMap } from '../../../../src/projection/recent';
import type { PymWheelView } from '../../../../src/records/pym';
import { Curtain } from '../../staging/Curtain';
import { WHEEL_ART } from './WheelArt';
import { WheelShow, type WheelRoom } from './WheelShow';

const REMEMBERED = 256;

/** The player's fortune wheels of 7001, shown one after the other; others' wheels aren't shown. */
export class FortuneWheels {
  readonly counts = { wheels: 0, stages: 0, wheelTotalFallbacks: 0 };
  private shown: WheelShow | undefined;
  /** The latest news of each wheel that waits, in the order in which they came. */
  private readonly waiting = new Map<string, PymWheelView>();
  private readonly finished = new RecentMap<string, true>(REMEMBERED);
  private farewell: SoundChannel | undefined;
  private readonly curtain = new Curtain();

  constructor(
    private readonly layer: SceneNode,
    private readonly room: WheelRoom & {
      /** Something lies over the stage: no wheel begins. */
      controlsBlocked(): boolean;
    },
  ) {}

  get open(): boolean {
    return this.shown !== undefined;
  }

  /** A wheel is open and has more to show. */
  get busy(): boolean {
    return this.shown?.isEnding === false;
  }

  /** What the player has won at wheels that he hasn't seen to their end, in money units. */
  get unseen(): number {
    const { shown, waiting } = this;
    const wheels = [...waiting.values(), ...(shown ? [shown.state] : [])];
    return wheels.reduce((sum, { plan }) => sum + plan.reward, 0);
  }

  get presenting(): boolean {
    return this.open || this.farewell?.stopped === false;
  }

  /** What the room knows of all wheels. One that has ended unseen isn't shown. */
  sync(states: readonly PymWheelView[], session: string): void {
    for (const state of states) if (!state.done || state.id === this.shown?.state.id) this.receive(state, session);
  }

  receive(state: PymWheelView, session: string): void {
    const { shown, waiting, finished } = this;
    const { id, revision } = state;
    if (state.sessionId !== session) return;
    if (shown?.state.id === id) return shown.receive(state);
    if (state.presentationFinished) finished.set(id, true);
    if (finished.has(id)) return void waiting.delete(id);
    if (revision > (waiting.get(id)?.revision ?? 0)) waiting.set(id, state);
    this.showNext();
  }

  tick(now: number): void {
    this.showNext();
    const { shown } = this;
    if (!shown) return;
    shown.tick(now);
    if (!shown.closed) return;
    this.finished.set(shown.state.id, true);
    this.farewell = shown.farewell;
    this.shown = undefined;
  }

  clear(): void {
    this.shown?.silence();
    this.shown?.dispose();
    this.shown = undefined;
    this.farewell?.stop();
    this.farewell = undefined;
    this.waiting.clear();
    this.finished.clear();
  }

  private showNext(): void {
    if (this.shown || this.waiting.size === 0 || this.room.controlsBlocked()) return;
    const [id, state] = this.waiting.entries().next().value!;
    if (!this.curtain.isUp(id, WHEEL_ART, performance.now())) return;
    // Taken off first: one whose art is missing must not be tried with every frame.
    this.waiting.delete(id);
    this.shown = new WheelShow(this.layer, state, this.room, this.counts);
    this.counts.wheels += 1;
  }
}

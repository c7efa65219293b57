import type { EngineComponent, EngineNode, LabelComponent } from '../../vosk-page/game-engine';

/** One of the five envelopes that a player picks from. */
export interface Envelope {
  readonly node?: EngineNode;
  readonly scoreLabel?: LabelComponent | null;
  setScore?(value: unknown, ...rest: unknown[]): unknown;
  show?(value: unknown): unknown;
}

/** The red-envelope game of 38002. */
export interface RedEnvelopeUI extends EngineComponent {
  readonly redEnvelopeOne: readonly Envelope[];
  /** What the opened envelopes hold, in the order of opening, and how many are open. */
  readonly scoreArray: readonly number[];
  openID: number;
  readonly clock: EngineNode;
  readonly topMask: EngineNode;
  cancelAutoTimer(): void;
  showUnOpenRedEnvelope(): void;
  showEffect(effect: unknown, done: () => void, ...rest: unknown[]): unknown;
  showEnvelopeGame?(open: readonly number[], unopened: readonly number[]): unknown;
}

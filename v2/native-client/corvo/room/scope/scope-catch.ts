import type { Point } from '../../../../src/records/geometry';
import type { FishActor } from '../fish/FishActor';

/** A fish that was taken with another one. */
export interface Victim {
  readonly id: string;
  readonly symbol: number;
  readonly units: number;
  readonly stage: number | undefined;
  readonly actor: FishActor | undefined;
  /** Where it was when the catch began. */
  readonly center: Point | undefined;
}

export interface ScopeStage {
  readonly center: Point;
  readonly victims: readonly Victim[];
}

export interface ScopeCatch {
  readonly at: Point;
  readonly victims: readonly Victim[];
  /** One blast after the other; empty where all go at once in the end. */
  readonly stages: readonly ScopeStage[];
  /** Lets them go and tells what each brought. */
  present(victims: readonly Victim[], otherwise?: Point): void;
  finish(): void;
}

import type { FishFrost } from '../../../src/records/view-fish';

/** What a fish's pose tells its art. */
export interface FishLook {
  /** Label that the fish should show. */
  readonly animation?: string;
  /** Where in its flight a screen dragon is. */
  readonly animationTimeSeconds?: number;
  readonly ended?: boolean;
}

export interface FishDeath {
  readonly durationMs: number;
  /** The fish stays whole for this long before it fades. */
  readonly fadeDelayMs?: number;
  readonly label: string;
  /** The art has that label. */
  readonly exact: boolean;
}

/** Draws one fish inside a parent node that the battle places. `now` and `at` are server time. */
export interface PymFishActor {
  /** `seconds` is the fish's age, `weapon` the local player's bullet type. */
  draw(seconds: number, pose: FishLook, frost: FishFrost | undefined, now?: number, weapon?: number): void;
  /** A shot of the local player has hit. */
  hit(at: number): void;
  /** From now on only `tickDeath` moves the fish; there is no way back. */
  die(): FishDeath;
  tickDeath(ms: number): void;
  dispose(): void;
}

/** One moment in a fish's life. */
export interface FishMoment {
  readonly seconds: number;
  readonly pose: FishLook;
  readonly frost: FishFrost | undefined;
  readonly now: number;
  readonly weapon: number;
}

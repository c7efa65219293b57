import type { SceneNode } from '../../../engine/index';
import type { ServerMs } from '../../src/records/authority';
import type { Point } from '../../src/records/geometry';
import type { SourcePackSymbol } from '../../src/records/source-pack';
import type { FishFrost, ViewFish } from '../../src/records/view-fish';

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
  /** Its picture is still to come: nobody sees the fish. */
  readonly lacksPicture?: boolean;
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

/** How a fish stands at its place. */
export interface FishPose extends FishLook {
  /** Degrees, clockwise. */
  readonly rotation?: number;
  readonly scale?: number;
  readonly flipX?: boolean;
  readonly flipY?: boolean;
  /** First generation: where in its clip the fish is. */
  readonly timeSeconds?: number;
}

/** What moves a fish's picture. Only the second family's can be hit, and die. */
export type FishVisual = Pick<PymFishActor, 'dispose'> &
  Partial<PymFishActor> & {
    draw(seconds: number, pose: FishPose, frost?: FishFrost, server?: ServerMs, weapon?: number): void;
  };

interface Stance {
  readonly data: ViewFish;
  readonly dx: number;
  readonly dy: number;
  readonly mirrored: boolean;
}

/** A fish on the table. */
export interface BattleFish {
  readonly node: SceneNode;
  /** The last that the server said of it. */
  data: ViewFish;
  /** When `data.position` holds. */
  poseAt: ServerMs;
  /** Where it will be 30 ms after `poseAt`. */
  next?: Point;
  /** Absent when its picture could not be made. */
  readonly visual?: FishVisual;
  readonly kind: 'pack' | 'screen' | 'first';
  /** As the pack describes it; nothing for one of the first generation. */
  readonly symbol: SourcePackSymbol | undefined;
  /** As of the last frame that showed it. */
  pose?: FishPose;
  /** The last step that it has swum. */
  way?: { readonly dx: number; readonly dy: number };
  /** What that pose was made for, where the fish keeps it for as long as this stays. */
  stance?: Stance | undefined;
  /** Drawing it has failed: it isn't tried again. */
  drawFailed?: boolean;
}

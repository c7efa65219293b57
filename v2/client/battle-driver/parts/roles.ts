import type { SceneNode } from '../../../../engine/index';
import type { ServerMs } from '../../../src/records/authority';
import type { Point } from '../../../src/records/geometry';
import type { PymCapture, PymMode } from '../../../src/records/pym';
import type { Award } from '../../battle-base/award';
import type { BattleFish, FishPose } from '../../battle-base/fish';
import type { BattlePart, Performer } from '../../battle-base/part';
import type { FeatureState, WorldEvent } from '../../battle-base/records';
import type { ShotEvent } from '../../battle-base/shot-event';
import type { GroundLook } from '../../pym/games/PymGame';
import type { ShakeCue } from '../../pym/scene/shake/PymBackgroundShake';

/** Numbers that fly from a catch to the cannon that made it. */
interface WonAmounts extends BattlePart {
  play(event: ShotEvent, ownUserId: string, now: number): void;
}

interface AwardShow extends BattlePart {
  /** True when it shows the capture. */
  play(award: Award): boolean;
}

export interface ChainPlan {
  readonly source: { readonly fishId: string };
  readonly targets: readonly { readonly fishId: string; readonly displayOnly?: boolean }[];
}

/** Every part by its name, with what the driver asks of it beyond the common hooks. */
export interface Roles {
  pymAudio: BattlePart & {
    pauseBackground(ms: number, serverNow: ServerMs): void;
    world(event: WorldEvent, serverNow: ServerMs): void;
  };
  pymTransition: BattlePart & {
    readonly activeTransition?: { readonly endsAt: ServerMs };
    /** Answers a record when it has started a tide. */
    event(event: WorldEvent, serverNow: ServerMs): unknown;
    /** Brings the sea in line with the room, at once. */
    syncBackground(id: number): void;
  };
  pymBackgroundParticles: BattlePart;
  ombrelChains: BattlePart & {
    /** The chains of an impact: their fish are shown with them. */
    plans(captures: readonly PymCapture[]): readonly ChainPlan[];
  };
  dragonBonus: BattlePart & { play(award: Award): void };
  /** Paid cannons, wheels, boss entrances and cinematics. */
  specials: Performer & {
    /** The paid cannon in use; 0 for none. */
    readonly selected: number;
    /** A special cannon is being swapped. */
    readonly changing: boolean;
    /** A wheel has the stage and isn't ending yet: no cinematic begins. */
    readonly wheelBusy: boolean;
    setMode(mode: PymMode): void;
    setDirected(directedCase: unknown): void;
    /** Starts a boss entrance and answers how long it takes, or nothing. */
    world(event: WorldEvent, serverNow: ServerMs): number | undefined;
    wheel(state: unknown): void;
    sync(wheels: FeatureState[]): void;
    capture(award: Award): void;
    /** True when a cinematic shows the award. */
    playTorvane(award: Award): boolean;
  };
  /** The movies of full-screen dragons. `specials` hands the awards on. */
  torvaneCinematics: AwardShow & Performer;
  packBonus: Performer & { sync(states: unknown[]): void; capture(capture: PymCapture): void };
  /** First generation: a fish's death. */
  capture: BattlePart & { play(death: FirstDeath, now: number): unknown };
  rewards: WonAmounts;
  pymRewards: WonAmounts;
  pymCaptureEffects: BattlePart & {
    /** Keeps the last place of a fish that has left the table, for a capture that comes late. */
    remember(fish: BattleFish, now: number): void;
    /** Takes the fish over. Answers how long it shows, in milliseconds. */
    play(award: Award): number;
    /** The score's effect, 0 for none; nothing when it shows no score. */
    playOriginalCriticalScore(award: Award): number | undefined;
    /** Each takes the fish over when it answers true. */
    playDragonDeath(award: Award): boolean;
    playDeath(award: Award): boolean;
  };
  ombrelCritical: AwardShow;
  lanternEffects: AwardShow;
  pymWins: AwardShow & { playEffect(effectId: number, award: Award): void };
  backgroundShakes: BattlePart & {
    readonly cue: ShakeCue;
    observeAbyss(boss: BattleFish, seconds: number, at: Point, server: ServerMs, now: number): void;
  };
  accumulatorView: BattlePart & {
    /** Where stars arrive, in the layer's coordinates; nothing while no pot shows. */
    targetIn(layer: SceneNode): Point | undefined;
    pulseArrival(): void;
  };
  ombrelAim: BattlePart & {
    /** Points are where the player sees them. */
    pressGround(point: Point, now: number, look: GroundLook): void;
    moveGround(point: Point): void;
    releaseGround(now: number): void;
    flashLine(now: number): void;
  };
  torvaneAim: BattlePart & { flashLine(now: number): void };
  poolStars: BattlePart;
  /** First generation: nets and lightning. */
  live: BattlePart & {
    net(effect: string, at: Point, now: number, options: { id: string; seat: number; scale: number }): void;
    lightning(event: ShotEvent, now: number): void;
  };
  announcement: BattlePart & { play(kind: 'boss' | 'tide', name: string, now: number): boolean };
}

export interface FirstDeath {
  readonly operationId: string;
  readonly fishId: string;
  readonly species: string;
  readonly x: number;
  readonly y: number;
  readonly pose: FishPose | undefined;
}

export type PartName = keyof Roles;
export type PerformerName = { [Name in PartName]: Roles[Name] extends Performer ? Name : never }[PartName];
/** The parts that exist. */
export type Parts = Partial<Roles>;

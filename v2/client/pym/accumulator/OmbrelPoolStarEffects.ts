/*
 * Turns the records of a player's hits into flights towards his pot, and limits how many there
 * are. `configure` must set a room first; `observe` then checks each star, remembers it, and
 * either starts its flight or lets it wait. `tick` moves the flights, lands those that are over
 * and starts the waiting star when there is room. Errors thrown by actors, sounds and callbacks
 * are caught and counted in `evidence`, so that a broken decoration doesn't stop the caller.
 */
import type { SceneNode, SoundChannel } from '../../../../engine/index';
import { isInteger } from '../../../src/primitives';
import type { RoomScope } from '../../../src/records/authority';
import type { Point } from '../../../src/records/geometry';
import type { PymMovieClipRecord } from '../../../src/records/pym-art';
import type { OmbrelPoolStar } from '../../../src/records/pym-capture';
import { sameRoom } from '../../keel/scope';
import type { PymBurst, PymMovieActor } from '../art';
import { createOmbrelPoolStarActor, finitePoint } from './createOmbrelPoolStarActor';
import { ombrelPoolStarPlan, type PoolStarPlan, type PoolStarTables } from './ombrelPoolStarPlan';
import { addsUp, hasStarShape } from './pool-star-record';
import { SeenStars } from './SeenStars';
import { StarSounds } from './StarSounds';

/** Flights begin at least so far apart. */
const MERGE_MS = 600;
/** Later than this after its end a flight has missed its landing. */
const LATE_MS = 600;
const START_SOUND = 4023;
const ARRIVE_SOUND = 4024;

export interface PoolStarScope extends RoomScope {
  readonly packId: number;
}

export interface PoolStarOptions {
  /** Where the gauge takes the stars, as it stands now. */
  target(): Point | undefined;
  /** From the battle's field to the layer that the stars fly on. */
  origin(point: Point): Point;
  onArrive?(): void;
}

export interface PoolStarPort extends PoolStarTables {
  movie(record: PymMovieClipRecord): PymMovieActor;
  sound(id: number): SoundChannel | undefined;
  actor?: typeof createOmbrelPoolStarActor;
}

interface Star {
  readonly key: string;
  readonly plan: PoolStarPlan;
  readonly origin: Point;
  readonly since: number;
}

interface Flight {
  readonly actor: PymBurst;
  readonly begin: number;
  readonly end: number;
  /** Its start has been heard. */
  played: boolean;
}

/**
 * The plan's delay comes on top of this.
 */
const lengthOf = ({ config }: PoolStarPlan): number => config.flyTime + config.delayEndTime;

/**
 * Stars that fly from the player's hits to his pot. They only decorate it: the amount comes with the room, so
 * stars that follow each other closely become one flight. Times are the local clock's.
 */
export class OmbrelPoolStarEffects {
  /**
   * Running totals that `clear` doesn't reset. `unsupported` also counts steps that threw, so one
   * star can raise more than one counter.
   */
  readonly evidence = {
    emitted: 0,
    arrived: 0,
    duplicates: 0,
    coalesced: 0,
    unsupported: 0,
    ignored: 0,
    stale: 0,
    disposed: 0,
    scopeChanges: 0,
  };
  private scope: PoolStarScope | undefined;
  private seen = new SeenStars(0);
  /**
   * At most one star waits; a newer one takes its place.
   */
  private pending: Star | undefined;
  private nextEmit = 0;
  private flights: Flight[] = [];
  private readonly sounds: StarSounds;
  private disposed = false;

  constructor(
    private readonly parent: SceneNode,
    private readonly options: PoolStarOptions,
    private readonly port: PoolStarPort,
  ) {
    this.sounds = new StarSounds((id) => port.sound(id), this.unsupported);
  }

  get active(): number {
    return this.flights.length;
  }

  /** `baselineRevision`: the pot as the player found it has everything up to there. */
  configure(scope: PoolStarScope, baselineRevision = 0): void {
    const { packId, roomId, sessionId, epoch } = scope;
    // The same room again changes nothing, not even the baseline, so its flights go on.
    if (this.disposed || (packId === this.scope?.packId && sameRoom(scope, this.scope))) return;
    // Comes before the check, so an unusable scope leaves none at all and later stars are ignored.
    this.clear();
    const isOwn = roomId && sessionId && isInteger(epoch) && isInteger(baselineRevision);
    if (!isOwn) return;
    this.scope = scope;
    this.seen = new SeenStars(baselineRevision);
    this.evidence.scopeChanges += 1;
  }

  /** True when the star flies, or waits for its flight. */
  observe(star: OmbrelPoolStar | undefined, at: number): boolean {
    if (this.disposed || !star || !Number.isFinite(at)) return false;
    const refusal = this.refusalOf(star);
    if (refusal) return this.refuse(refusal);
    // From here on the star is known: one that is refused further down counts as a duplicate if it
    // comes again.
    this.seen.add(star);
    if (!star.showStar) return this.refuse('ignored');
    const next = this.planned(star, at);
    if (!next) return this.refuse('unsupported');
    if (at < this.nextEmit || this.isFull(next.plan)) {
      this.evidence.coalesced += 1;
      this.pending = next;
      return true;
    }
    // A free place goes to the star just seen, not to the one that waited for it.
    if (this.pending) this.evidence.coalesced += 1;
    this.pending = undefined;
    this.emit(next, at);
    return true;
  }

  private refuse(reason: keyof OmbrelPoolStarEffects['evidence']): false {
    this.evidence[reason] += 1;
    return false;
  }

  private refusalOf(star: OmbrelPoolStar): keyof OmbrelPoolStarEffects['evidence'] | undefined {
    // Checked first, so a star of another room counts as ignored whatever its shape.
    if (star.sourceId !== this.scope?.packId || !sameRoom(star, this.scope)) return 'ignored';
    if (!hasStarShape(star)) return 'unsupported';
    if (this.seen.isStale(star)) return 'stale';
    if (this.seen.has(star)) return 'duplicates';
    return addsUp(star) ? undefined : 'unsupported';
  }

  private planned(star: OmbrelPoolStar, since: number): Star | undefined {
    try {
      // If the plan or the caller's `origin` throws, the star is refused as unsupported.
      const plan = ombrelPoolStarPlan(star, this.port);
      const origin = finitePoint(this.options.origin({ x: star.originX, y: star.originY }));
      return plan && origin && { key: star.eventId, plan, origin, since };
    } catch {
      return undefined;
    }
  }

  private isFull({ config }: PoolStarPlan): boolean {
    return this.flights.length >= config.moduleLimit;
  }

  private emit({ key, plan, origin }: Star, at: number): void {
    // Set before the actor is made, so a failed start holds the next one off too.
    this.nextEmit = at + MERGE_MS;
    let actor: PymBurst | undefined;
    try {
      const { target } = this.options;
      const make = this.port.actor ?? createOmbrelPoolStarActor;
      // Needs a finite target now, but passes the function on, so that the actor can ask again
      // while the gauge moves.
      actor = finitePoint(target()) && make(plan, origin, target, key, this.port);
      if (!actor) return this.unsupported();
      const begin = at + plan.delay;
      // Without a delay the flight is seen and heard at once; otherwise it stays hidden until
      // `fly` reaches `begin`.
      const played = begin <= at;
      actor.node.input = 'off';
      actor.node.visible = played;
      this.parent.add(actor.node);
      if (played) actor.tick(0);
      this.flights.push({ actor, begin, end: begin + lengthOf(plan), played });
      this.evidence.emitted += 1;
      if (played) this.sounds.start(START_SOUND, at);
    } catch {
      if (actor) this.release(actor);
      this.unsupported();
    }
  }

  tick(at: number): void {
    if (this.disposed || !Number.isFinite(at)) return;
    // Goes first, so that a flight that ends now frees its place for the waiting star in the same
    // tick.
    this.flights = this.flights.filter((flight) => this.fly(flight, at));
    const { pending } = this;
    // With no delay and a flight of 900 ms, a star that has waited more than 1500 ms is dropped.
    if (pending && at - pending.since > pending.plan.delay + lengthOf(pending.plan) + LATE_MS) {
      this.pending = undefined;
      this.evidence.stale += 1;
    } else if (pending && at >= this.nextEmit && !this.isFull(pending.plan)) {
      this.pending = undefined;
      this.emit(pending, at);
    }
    this.sounds.tick(at);
  }

  /** False once the flight is over. */
  private fly(flight: Flight, at: number): boolean {
    const { actor, begin, end } = flight;
    // Tested before the start, so a flight that falls wholly between two ticks is released without
    // having been shown.
    if (at >= end) {
      this.release(actor);
      this.land(at, end);
      return false;
    }
    if (at < begin) return true;
    try {
      if (!flight.played) {
        flight.played = true;
        actor.node.visible = true;
        this.sounds.start(START_SOUND, at);
      }
      actor.tick(at - begin);
      return true;
    } catch {
      this.release(actor);
      this.unsupported();
      return false;
    }
  }

  private land(at: number, end: number): void {
    // An end at 900 that is seen at 1499 still lands; at 1500 it doesn't.
    if (at - end >= LATE_MS) {
      this.evidence.stale += 1;
      return;
    }
    this.evidence.arrived += 1;
    this.sounds.start(ARRIVE_SOUND, at);
    try {
      this.options.onArrive?.();
    } catch {
      this.unsupported();
    }
  }

  private release(actor: PymBurst): void {
    try {
      actor.dispose();
    } catch {
      this.unsupported();
    }
    // Counts even when disposing threw, since the flight is dropped either way.
    this.evidence.disposed += 1;
  }

  /**
   * An arrow function, because `StarSounds` gets it as a bare callback and `this` must still hold.
   */
  private readonly unsupported = (): void => {
    this.evidence.unsupported += 1;
  };

  clear(): void {
    // Flights cut short here don't land: no sound and no arrival.
    for (const { actor } of this.flights) this.release(actor);
    this.flights = [];
    this.sounds.stop();
    this.pending = undefined;
    this.scope = undefined;
    this.seen = new SeenStars(0);
    this.nextEmit = 0;
  }

  dispose(): void {
    this.clear();
    this.disposed = true;
  }
}

/*
 * Keeps an actor for each accepted fish of the world's latest list and draws it at the server time
 * it is given. A new list is matched with the actors by id: known fish take their new record,
 * others are checked and added, and missing ones go unless they flee or a show holds them. Each
 * frame then takes a pose from the escape, the show or the path, in that order. Fish that go leave
 * a trace for wins told late, and acts are kept by controller for fish that come later. Paths and
 * escapes run on server milliseconds, hits on seconds of play.
 */
import { seenPoint, isBeforeEye } from '../../model/space';
import { requireValue } from '../../../../src/primitives';
import { CORVO_PLANE, CORVO_SOURCE_ID, corvoGeometryVersion } from '../../../../src/mirror-corvo/geometry';
import type { WorldBody, WorldFish } from '../../../../src/mirror-corvo/messages';
import type { Vector3 } from '../../../../src/mirror-corvo/source';
import { axesAlong } from '../../../../src/mirror-corvo/world/axes';
import {
  isUpright,
  mirrorCorvoPose,
  type CorvoPose,
  type CorvoWorldPath,
} from '../../../../src/mirror-corvo/world/pose';
import type { ServerMs } from '../../../../src/records/authority';
import type { Point } from '../../../../src/records/geometry';
import { Faults } from '../../../room/RoomPart';
import { CorvoModelProjection } from '../../model/CorvoModelProjection';
import { CorvoAttachedParticles } from '../../particles/CorvoAttachedParticles';
import { added, scaled } from '../../particles/vectors';
import type { CorvoPond } from '../CorvoPond';
import { BossActs, hasBossActs, type FishAct } from './BossActs';
import type { FishActor } from './FishActor';

const MOST_FISH = 256;
/** Wins may be told when their fish has gone. */
const MOST_REMEMBERED = 384;
/**
 * At 0.75 units a millisecond a fish gets about 3500 × 0.75 = 2625 plane units away before `tick`
 * removes it.
 */
const ESCAPE_MS = 3500;
/** Plane units in a millisecond. */
const ESCAPE_SPEED = 0.75;
/**
 * How far `flee` looks back along the path to find a heading: one frame at 30 a second.
 */
const GLANCE_MS = 1000 / 30;
const HIT_SECONDS = 0.3;
/** No fish reaches farther than that from its middle. */
const LARGEST = 400;

/** Where and what a fish was. */
export interface FishTrace {
  /**
   * Undefined if the fish was never drawn, or if its last pose lay behind the eye.
   */
  readonly center: Point | undefined;
  readonly symbolId: number;
}

/** The fish of the pond. */
export class Shoal {
  readonly actors = new Map<string, FishActor>();
  /**
   * Oldest first: a Map keeps the order of insertion, so the first key is the one to forget when
   * there are too many.
   */
  private readonly gone = new Map<string, FishTrace>();
  /**
   * By controller, apart from the actors, because an act may be told before its fish arrive.
   */
  private readonly acts = new Map<string, FishAct>();
  private readonly faults = new Faults();

  constructor(
    private readonly pond: CorvoPond,
    private readonly isBanned: (symbol: number) => boolean,
  ) {}

  /**
   * The whole body is checked before any actor is touched.
   */
  install({ sourceId, geometryVersion, fish }: WorldBody): void {
    const isOurs = sourceId === CORVO_SOURCE_ID && geometryVersion === corvoGeometryVersion;
    requireValue(isOurs && Array.isArray(fish) && fish.length <= MOST_FISH, 'CORVO_NATIVE_WORLD_CONTRACT');
    const present = new Set<string>();
    for (const each of fish) {
      const actor = this.actors.get(each.id);
      const isKnown = actor?.fish.generation === each.generation && actor?.fish.symbolId === each.symbolId;
      // The same id with another generation or symbol counts as another fish and gets a new actor.
      // A known one only changes its record, so its act, hit and escape go on.
      if (actor && isKnown) actor.fish = each;
      // One that can't swim is left out, and costs none of the others.
      else if (!this.add(each)) continue;
      present.add(each.id);
    }
    // A fish that `add` has turned down isn't present either, so an older actor under its id goes
    // here too. Fleeing ones are left to `tick`; held ones go with the first list that comes after
    // their show and lacks them.
    for (const [id, { escape, isHeld }] of this.actors) if (!present.has(id) && !escape && !isHeld) this.remove(id);
  }

  private add(fish: WorldFish): boolean {
    const { pond } = this;
    const { id, symbolId, pathId, controllerId = '' } = fish;
    const model = pond.art.models.get(symbolId);
    const symbol = pond.art.symbols.get(symbolId);
    const path = pond.art.paths.get(pathId);
    // A fish whose model couldn't be read has been told of when the room was opened.
    if (symbol && !model) return false;
    if (!model || !symbol || !path || !canSwim(fish, path)) {
      this.faults.report(new Error(`CORVO_NATIVE_FISH: ${symbolId} on ${pathId}`));
      return false;
    }
    // Only now, when nothing can turn the new fish down. An older actor under this id would
    // otherwise be overwritten in the map and its nodes never disposed of.
    this.remove(id);
    const visual = new CorvoModelProjection(model, pond.depth);
    const attached = new CorvoAttachedParticles(symbolId, pond.art.attachedParticles, pond.depth);
    // Both stay hidden until `draw` has given them a pose.
    for (const { node } of [visual, attached]) pond.layers.fish.add(node).visible = false;
    this.actors.set(id, {
      fish,
      path,
      symbol,
      visual,
      attached,
      act: this.acts.get(controllerId),
      boss: hasBossActs(symbolId) ? new BossActs(pond, symbolId, visual, fish.bornAt) : undefined,
      center: undefined,
      pose: undefined,
      escape: undefined,
      hitAt: -Infinity,
      isHeld: false,
      pull: undefined,
    });
    return true;
  }

  remove(id: string): void {
    const actor = this.actors.get(id);
    if (actor) {
      // Setting a key that exists would leave it at its old place in the order, so it is taken out
      // first and counts as the newest again.
      this.gone.delete(id);
      this.gone.set(id, { center: actor.center, symbolId: actor.fish.symbolId });
      if (this.gone.size > MOST_REMEMBERED) this.gone.delete(this.gone.keys().next().value!);
      this.actors.delete(id);
      actor.boss?.dispose();
      actor.attached.dispose();
      actor.visual.dispose();
    }
  }

  /** Where a fish is, or was when it went. */
  trace(id: string): FishTrace | undefined {
    // An id can be in both maps when a fish was replaced; the one that swims now wins.
    const actor = this.actors.get(id);
    return actor ? { center: actor.center, symbolId: actor.fish.symbolId } : this.gone.get(id);
  }

  /** All fish of a controller do something else from now on. */
  perform(controllerId: string, act: FishAct): void {
    // Taken out and set again, so that a controller that acts often isn't the first to be
    // forgotten.
    this.acts.delete(controllerId);
    this.acts.set(controllerId, act);
    if (this.acts.size > MOST_REMEMBERED) this.acts.delete(this.acts.keys().next().value!);
    for (const actor of this.actors.values()) if (actor.fish.controllerId === controllerId) actor.act = act;
  }

  /** Everything that swims flees, each the way that it was heading. */
  flee(at: ServerMs): void {
    for (const actor of this.actors.values()) {
      const { bornAt, expiresAt } = actor.fish;
      // An escape makes a fish visible whatever its lifetime says, so one that isn't born yet or
      // has expired must not get any.
      if (actor.escape || actor.isHeld || bornAt > at || expiresAt < at) continue;
      const pose = this.poseOf(actor, at);
      const before = this.poseOf(actor, at - GLANCE_MS).position;
      const step = added(pose.position, scaled(before, -1));
      const length = Math.hypot(step.x, step.y, step.z);
      // Length 1, so that all flee equally fast. A fish that hasn't moved keeps a zero way and
      // stays on the spot until its escape ends.
      const way: Vector3 = length > 0 ? scaled(step, 1 / length) : step;
      // Straight up or down there is no heading to turn to, and the fish keeps the axes it had.
      const axes = way.x || way.z ? axesAlong(way) : undefined;
      actor.escape = { at, pose: { ...pose, ...axes }, way };
    }
  }

  private poseOf({ fish, path, symbol }: FishActor, at: ServerMs): CorvoPose {
    return this.pond.view.pose(mirrorCorvoPose(fish, path, at, symbol.speed), fish.pathId);
  }

  hit(id: string): void {
    const actor = this.actors.get(id);
    if (actor) actor.hitAt = this.pond.shows.now;
  }

  /** Draws all fish as they are at that time of the server. */
  tick(at: ServerMs): void {
    for (const actor of this.actors.values()) {
      // The guard is around one fish and not around the loop, so that a fault in one doesn't cost
      // the others their frame.
      this.faults.guard(() => {
        if (actor.escape && at - actor.escape.at >= ESCAPE_MS) this.remove(actor.fish.id);
        else this.draw(actor, at);
      });
    }
  }

  private draw(actor: FishActor, at: ServerMs): void {
    const { pond } = this;
    const { fish, symbol, visual, attached, boss, escape, isHeld, pull } = actor;
    // Hidden before anything else: the early returns below would leave the last frame's breath and
    // particles standing.
    boss?.hideBreath();
    attached.node.visible = false;
    // The moment of birth belongs to the lifetime, that of expiry doesn't.
    visual.node.visible = !!escape || isHeld || (fish.bornAt <= at && at < fish.expiresAt);
    if (!visual.node.visible) return;

    const pose = escape ? fled(escape, at) : (pull?.() ?? this.poseOf(actor, at));
    const isSeen = isBeforeEye(pose.position);
    actor.pose = isSeen ? pose : undefined;
    actor.center = isSeen ? seenPoint(pose.position) : undefined;
    // Pose and center are already stored, so a fish beyond the edge can still be traced.
    if (actor.center && this.isBeside(actor.center)) {
      visual.node.visible = false;
      return;
    }
    const { name: role = 'idle', at: since = fish.bornAt } = actor.act ?? {};
    // A boss keeps its own time, because a hit interrupts its role. Others count from their act,
    // or from birth without one: born at 10000 and drawn at 12500, a fish is 2.5 seconds into
    // `idle`.
    const shown = boss?.frame(actor.act, at) ?? { role, elapsed: at - since };
    visual.draw(pose, {
      scale: symbol.scale,
      seconds: shown.elapsed / 1000,
      role: shown.role,
      hit: pond.shows.now - actor.hitAt < HIT_SECONDS,
      banned: this.isBanned(fish.symbolId),
    });
    if (pond.settings.effects && attached.present) attached.draw(pose, symbol.scale, pond.shows.now);
    if (!escape && actor.center) boss?.drawBreath(pose, symbol.scale, shown.role, shown.elapsed);
  }

  /** Whether nothing of a fish there can be seen. */
  private isBeside({ x, y }: Point): boolean {
    const { offsetX, offsetY } = this.pond.fit;
    // With an offsetX of 100, left is -500, and the right limit is the plane's width plus 500.
    const [left, top] = [-offsetX - LARGEST, -offsetY - LARGEST];
    return x < left || x > CORVO_PLANE.width - left || y < top || y > CORVO_PLANE.height - top;
  }

  dispose(): void {
    for (const { attached, visual, boss } of this.actors.values()) {
      boss?.dispose();
      attached.dispose();
      visual.dispose();
    }
    this.actors.clear();
  }
}

/**
 * Needs finite times, two points or more, and a speed above 0, where a missing one counts as 1.
 * Unless the fish is upright, the path must also have axes for each of its points.
 */
function canSwim(fish: WorldFish, { points, axes }: CorvoWorldPath): boolean {
  const { id, bornAt, expiresAt, motion } = fish;
  const isTimed = Number.isFinite(bornAt) && Number.isFinite(expiresAt);
  const speed = motion?.speed ?? 1;
  const isLed = axes?.length === points.length || isUpright(fish);
  return typeof id === 'string' && isTimed && points.length > 1 && isLed && speed > 0;
}

/**
 * Goes on from the pose at the moment of flight, not from the path: after 1000 ms it is 750 units
 * along its way.
 */
function fled({ at: since, pose, way }: NonNullable<FishActor['escape']>, at: ServerMs): CorvoPose {
  return { ...pose, position: added(pose.position, scaled(way, (at - since) * ESCAPE_SPEED)) };
}

/*
 * Plays background effects on a timetable of slots that the pack's ambience provides. Configuring
 * replaces the timetable; each tick first ends or advances what is playing, then starts the slots
 * that are due, as particles or as a movie. At most 16 actors live at once, and the public
 * counters record what was started, ended, skipped or left out. Times are server times, and an
 * actor is told how long it has been running, not the step since the last tick.
 */
import type { SceneNode } from '../../../../../engine/index';
import { packRow, type PackRow, type PackTables } from '../../../../src/pym/capture/dispatch';
import type { ServerMs } from '../../../../src/records/authority';
import type { PymMovieClipRecord } from '../../../../src/records/pym-art';
import { SOURCE_SCALE } from '../../../../src/records/source-pack';
import type { PymBurst, PymMovieActor, PymParticleSource } from '../../art';
import { findPymGame } from '../../games';
import { createPymBackgroundBubble } from './background-bubble';
import { randomWhole, type ScheduledSlot, type SlotMovie } from './background-slots';

export interface BackgroundArt {
  readonly tables: () => PackTables;
  readonly particleSource: (id: number) => PymParticleSource | undefined;
  readonly movie: (record: PymMovieClipRecord, loop: boolean) => PymMovieActor | undefined;
  readonly bubbles?: typeof createPymBackgroundBubble;
}

interface Live {
  readonly actor: PymBurst;
  readonly begin: ServerMs;
  readonly end: ServerMs;
}

const MOST_ACTORS = 16;
/**
 * The area in the pack's own units; places drawn from it are multiplied by the source scale.
 */
const [WIDTH, HEIGHT] = [960, 540];

/** Bubbles and lights between the sea and the fish, where and when the pack's tables have them. */
export class PymBackgroundParticles {
  emitted = 0;
  disposed = 0;
  unsupported = 0;
  overflow = 0;
  /**
   * Counts turns passed over in a pause, and effects that were already over when their turn was
   * handled.
   */
  skippedPeriods = 0;
  configurations = 0;
  private identity = '';
  private slots: ScheduledSlot[] = [];
  private live: Live[] = [];

  constructor(
    private readonly layer: SceneNode,
    private readonly art: BackgroundArt,
    /** From 0 to 1. */
    private readonly random: () => number = Math.random,
  ) {}

  get active(): number {
    return this.live.length;
  }

  configure(pack: number, background: number, at: ServerMs): void {
    const identity = `${pack}:${background}`;
    // The same pack and background again changes nothing, so repeated calls don't restart the
    // effects.
    if (!Number.isFinite(at) || identity === this.identity) return;
    // Must be taken before clear, which empties both the slots and the identity. Slots are handed
    // on only within the same pack.
    const previous = this.identity.startsWith(`${pack}:`) ? this.slots : [];
    this.clear();
    this.identity = identity;
    this.configurations += 1;
    const { art, random } = this;
    this.slots = findPymGame(pack)?.ambience?.({ tables: art.tables(), background, at, previous, random }) ?? [];
  }

  tick(at: ServerMs): void {
    if (!Number.isFinite(at)) return;
    // Ended actors go first, so their room is free for the slots that are due in this same tick.
    this.live = this.live.filter(({ actor, begin, end }) => {
      if (at >= end) return this.drop(actor);
      if (at >= begin) show(actor, at - begin);
      return true;
    });
    for (const slot of this.slots) {
      if (at < slot.next) continue;
      // After a pause only the latest turn plays.
      const missed = Math.floor((at - slot.next) / slot.periodMs);
      // With next at 1000, a period of 500 and now at 2300, two turns are missed: the turn of 2000
      // plays and next becomes 2500.
      this.skippedPeriods += missed;
      const start = slot.next + missed * slot.periodMs;
      slot.next = start + slot.periodMs;
      if (slot.movie) this.playMovie(slot.movie, start, at);
      else this.playParticles(slot, start, at);
    }
  }

  private playParticles({ slot, effect, x, y }: ScheduledSlot, start: ServerMs, at: ServerMs): void {
    const { particleFXIDArray: ids = [], particleFXElapsedTimeArray: delays = [] } = effect as Record<string, number[]>;
    // The two arrays run in parallel: each particle takes the delay at its own index, or 0 where
    // there is none.
    for (const [i, id] of ids.entries()) {
      const fx = packRow(this.art.tables(), 'ParticleFX', id);
      const begin = start + (delays[i] ?? 0);
      const end = begin + Number(fx?.lifeTime);
      // Written as a negation so that a delay that is NaN is caught as well as a negative one.
      if (!fx || !(begin >= start)) this.unsupported += 1;
      else if (at >= end) this.skippedPeriods += 1;
      else if (this.hasRoom()) {
        // The key is made of background, slot and turn, so the same turn always gives the same
        // key.
        const actor = this.burst(fx, `${this.identity}:${slot}:${start}`);
        if (!actor) this.unsupported += 1;
        else this.begin({ actor, begin, end }, { x, y }, at);
      }
    }
  }

  private burst(fx: PackRow, key: string): PymBurst | undefined {
    const { particleSource, bubbles = createPymBackgroundBubble } = this.art;
    const source = particleSource(Number(fx.particleDataID));
    return source && bubbles(source, fx, key);
  }

  playMovie({ row, scale, delay }: SlotMovie, start: ServerMs, at: ServerMs): void {
    // Asked before the movie is built, so a full layer costs no actor that would have to be thrown
    // away.
    if (!this.hasRoom()) return;
    const movie = this.movie(row);
    if (!movie) {
      this.unsupported += 1;
      return;
    }
    const begin = start + delay;
    const end = begin + movie.durationMs;
    if (at >= end) {
      movie.dispose();
      this.skippedPeriods += 1;
      return;
    }
    const { node } = movie;
    // Live actors are told milliseconds, but a movie ticks in seconds.
    const actor = { node, tick: (ms: number) => movie.tick(ms / 1000), dispose: () => movie.dispose() };
    node.scale(scale * SOURCE_SCALE);
    const x = randomWhole(0, WIDTH, this.random) * SOURCE_SCALE;
    const y = randomWhole(0, HEIGHT, this.random) * SOURCE_SCALE;
    this.begin({ actor, begin, end }, { x, y }, at);
  }

  private movie(row: PymMovieClipRecord): PymMovieActor | undefined {
    try {
      const movie = this.art.movie(row, false);
      if (movie && movie.durationMs > 0) return movie;
      // A movie without a positive duration would be over as it begins, so it is released and
      // counts as unsupported.
      movie?.dispose();
    } catch {
      // Counted like any other that can't be shown: the sea is still the sea.
    }
    return undefined;
  }

  private begin(live: Live, { x, y }: { x: number; y: number }, at: ServerMs): void {
    const { actor, begin } = live;
    actor.node.at(x, y);
    actor.node.input = 'off';
    // A delay can put the beginning after now, so the actor waits unseen on the layer until then.
    // It takes up room meanwhile.
    actor.node.visible = false;
    this.layer.add(actor.node);
    this.live.push(live);
    this.emitted += 1;
    if (at >= begin) show(actor, at - begin);
  }

  private hasRoom(): boolean {
    if (this.live.length < MOST_ACTORS) return true;
    this.overflow += 1;
    return false;
  }

  private drop(actor: PymBurst): false {
    actor.dispose();
    this.disposed += 1;
    return false;
  }

  /**
   * The counters go on. Without an identity, the same background can be configured again.
   */
  clear(): void {
    for (const { actor } of this.live) this.drop(actor);
    this.live = [];
    this.slots = [];
    this.identity = '';
  }
}

function show(actor: PymBurst, ms: number): void {
  actor.node.visible = true;
  actor.tick(ms);
}

import { requireValue } from '../../../../src/primitives';
import { RecentMap } from '../../../../src/projection/recent';
import type { GameMain, Message } from '../../hosted/game';

/** Strikes that are shown: their fish stay until the game has played its explosion and tells what it hit. */
export interface RangeLifecycle<Target extends RangeTarget> {
  /** Whether the strike is being shown, or has been. */
  knows(id: number): boolean;
  /** Shows a strike, once. False when it has been shown before. */
  begin(id: number, hits: readonly Target[], run: () => void): boolean;
  /** Whether a strike still needs the fish. */
  protects(localId: number): boolean;
  evidence(): RangeEvidence;
  dispose(): void;
}

export interface RangeTarget {
  readonly localId: number;
}

interface RangeEvidence {
  readonly started: number;
  readonly callbacks: number;
  readonly finished: number;
  readonly pendingIds: readonly number[];
  readonly protectedIds: readonly number[];
}

export interface RangeHooks<Target extends RangeTarget> {
  /** Makes sure that the fish are there to be hit. */
  ensure(hits: readonly Target[]): void;
  release(hits: readonly Target[]): void;
  observe?(phase: 'begin' | 'callback' | 'finish', id: number): void;
  aroundCallback?(id: number, invoke: () => unknown): unknown;
}

const FINISHED_KEPT = 4096;

export function installTolmoRangeImpactLifecycle<Target extends RangeTarget>(
  main: GameMain,
  hooks: RangeHooks<Target>,
): RangeLifecycle<Target> {
  const { onHitedFish } = main;
  requireValue(onHitedFish, 'VOSK_RANGE_HIT_HANDLER');
  const strikes = new Strikes(hooks);
  // Stays in its place to the end: an explosion may outlast the renderer, and then nothing may come of it.
  main.onHitedFish = (message) => strikes.land(message, () => onHitedFish.call(main, message));
  return strikes;
}

class Strikes<Target extends RangeTarget> implements RangeLifecycle<Target> {
  private readonly pending = new Map<number, readonly Target[]>();
  private readonly finished = new RecentMap<number, true>(FINISHED_KEPT);
  private readonly counts = { started: 0, callbacks: 0, finished: 0 };
  private isDisposed = false;

  constructor(private readonly hooks: RangeHooks<Target>) {}

  knows(id: number): boolean {
    return this.pending.has(id) || this.finished.has(id);
  }

  begin(id: number, hits: readonly Target[], run: () => void): boolean {
    if (this.isDisposed || this.knows(id)) return false;
    this.counts.started += 1;
    this.hooks.observe?.('begin', id);
    this.pending.set(id, hits);
    try {
      this.hooks.ensure(hits);
      run();
    } catch (error) {
      this.finish(id);
      throw error;
    }
    return true;
  }

  /** The game's explosion is over. Hits that belong to no strike are the game's ordinary ones. */
  land(message: Message, handle: () => unknown): unknown {
    const id = message.id as number;
    const hits = this.pending.get(id);
    if (!hits) return this.isDisposed || this.finished.has(id) ? undefined : handle();
    const { ensure, observe, aroundCallback } = this.hooks;
    try {
      ensure(hits);
      this.counts.callbacks += 1;
      observe?.('callback', id);
      return aroundCallback ? aroundCallback(id, handle) : handle();
    } finally {
      this.finish(id);
    }
  }

  protects(localId: number): boolean {
    return this.protectedIds().has(localId);
  }

  evidence(): RangeEvidence {
    return { ...this.counts, pendingIds: [...this.pending.keys()], protectedIds: [...this.protectedIds()] };
  }

  dispose(): void {
    this.isDisposed = true;
    this.pending.clear();
    this.finished.clear();
  }

  private finish(id: number): void {
    const hits = this.pending.get(id);
    if (!hits) return;
    this.counts.finished += 1;
    this.hooks.observe?.('finish', id);
    this.pending.delete(id);
    this.finished.set(id, true);
    this.hooks.release(hits);
  }

  /** Few strikes are pending at once. */
  private protectedIds(): Set<number> {
    return new Set([...this.pending.values()].flatMap((hits) => hits.map(({ localId }) => localId)));
  }
}

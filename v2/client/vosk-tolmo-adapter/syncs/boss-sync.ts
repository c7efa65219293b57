/*
 * Takes a boss through its entry and along its course as the lifecycle handed to `set` dictates.
 * `set` keeps the accepted lifecycle as `news`, with the clock's reading on receipt, and `phaseOf`
 * matches it against the fish known under a local id. `start` runs the hosted entry and, before
 * the boss is active, leaves its end in `pending`. `attach` puts a `move` on the script that asks
 * for the phase again at each call, so that later news takes effect without attaching anew.
 */
import type { VoskSceneFish } from '../../../src/vosk/records';
import { withMember } from '../../vosk-page/replace';
import type { Constructor } from '../../vosk-page/game-engine';
import type { FishManager, FishScript, GameMain } from '../hosted/game';
import { isStaleBoss, requireBossCourse, requireBossLifecycle } from './boss-lifecycle';
import { placeBoss, type BossNews, type BossScript } from './boss-move';

export type KnownFish = (localId: number) => { readonly fish: VoskSceneFish } | undefined;

export interface BossSync {
  set(lifecycle: unknown): void;
  /** Shows the entry of a boss that has just come. */
  start(localId: number, fish: VoskSceneFish): void;
  attach(script: FishScript, localId: number): void;
  dispose(): void;
}

/** The title that announces the boss of 38002. */
export interface BonusComingWave {
  checkGameShow(...flags: boolean[]): void;
}

type BossMain = GameMain & { readonly __voskBossFlip?: () => boolean };

/** An entry whose title waits for the boss to be in the field. */
interface PendingEntry {
  readonly cycleId: string;
  readonly localId: number;
  readonly finish: () => void;
}

/** Leads the boss of 38002 through the authority's phases and along its paths. */
export function installTolmoWdBossSync(
  main: BossMain,
  fishManager: FishManager,
  knownFish: KnownFish,
  waveComponent: Constructor<BonusComingWave>,
  clock: () => number,
): BossSync {
  return new WdBoss(main, fishManager, knownFish, waveComponent, clock);
}

class WdBoss implements BossSync {
  private news: BossNews | undefined;
  private pending: PendingEntry | undefined;

  constructor(
    private readonly main: BossMain,
    private readonly fishManager: FishManager,
    private readonly knownFish: KnownFish,
    private readonly waveComponent: Constructor<BonusComingWave>,
    private readonly clock: () => number,
  ) {}

  set(value: unknown): void {
    const lifecycle = requireBossLifecycle(value);
    // Both checks come before the news is replaced: stale news is dropped, and if the course of an
    // active boss is refused with an error, the earlier news stays in force.
    if (this.news && isStaleBoss(lifecycle, this.news.lifecycle)) return;
    if (lifecycle.phase === 'active') requireBossCourse(lifecycle);
    this.news = { lifecycle: structuredClone(lifecycle), received: this.clock() };
    // The news must be stored by now, since the pending `finish` asks `phaseOf` and would do
    // nothing under the earlier phase.
    if (lifecycle.phase === 'active') this.finishEntry();
    if (lifecycle.phase === 'ended') this.end();
  }

  private finishEntry(): void {
    const { pending } = this;
    if (!pending) return;
    this.pending = undefined;
    this.closeTitle();
    pending.finish();
  }

  private end(): void {
    this.pending = undefined;
    this.closeTitle();
    if (this.main.isBossComing) this.main._onGetFish({ fs: [] });
  }

  start(localId: number, { vosk }: VoskSceneFish): void {
    const { fishManager } = this;
    const { cycleId, phase } = this.news?.lifecycle ?? {};
    if (phase === 'ended') return;
    const play = fishManager.playBossComingWave;
    // Set when the boss is active already. It is called only after the hosted handler has
    // returned, so that the entry doesn't end while `_onGetBossComing` is still at work.
    let finishNow: (() => void) | undefined;
    const playTitle = (done: () => void) => {
      const finish = this.entryEnd(cycleId, localId, done);
      if (phase === 'active') {
        this.closeTitle();
        finishNow = finish;
        return;
      }
      if (cycleId !== undefined) this.pending = { cycleId, localId, finish };
      play?.call(fishManager, finish);
    };
    withMember(fishManager, 'playBossComingWave', playTitle, () =>
      this.main._onGetBossComing?.({ id: localId, pathID: vosk.pathId, pathIDs: vosk.pathIDs }),
    );
    finishNow?.();
  }

  /** Ends the entry once: the title may be over before the boss is in the field, and after. */
  private entryEnd(cycleId: string | undefined, localId: number, done: () => void): () => void {
    // Stays false when a call comes too early. If the title ends before the boss is active, that
    // call does nothing, and the one from `finishEntry` gets through later. If `finishEntry` came
    // first, the title's own end is ignored. Without a cycle there is nothing to wait for, and the
    // first call counts.
    let isOver = false;
    return () => {
      const isDue = cycleId === undefined || this.phaseOf(localId, cycleId) === 'active';
      if (isOver || !isDue) return;
      isOver = true;
      done();
    };
  }

  attach(script: BossScript, localId: number): void {
    // Kept only the first time. On a second attach `script.move` is already the replacement, and
    // keeping that as the native move would make it call itself without end.
    script.__voskNativeBossMove ??= script.move;
    script.move = (time) => this.move(script, localId, time);
    script.move(this.clock());
  }

  /** Answers that the boss is still on his way, as the hosted game expects. */
  private move(script: BossScript, localId: number, time: number): boolean {
    const phase = this.phaseOf(localId);
    if (!phase) return script.__voskNativeBossMove?.call(script, time) ?? true;
    if (phase === 'active') {
      // Both assertions hold because `phaseOf` gives a phase only when the fish is known and there
      // is news.
      const { fish } = this.knownFish(localId)!;
      placeBoss(script, this.news!, fish, this.clock(), () => this.main.__voskBossFlip?.() === true);
    }
    return true;
  }

  /** The phase that this fish is in; nothing when it isn't the boss of that cycle, or no longer. */
  private phaseOf(localId: number, cycleId = this.news?.lifecycle.cycleId) {
    // The id alone isn't enough: a fish with the boss's id but another generation is left to its
    // native move.
    const fish = this.knownFish(localId)?.fish;
    const lifecycle = this.news?.lifecycle;
    const isBoss =
      fish &&
      lifecycle?.cycleId === cycleId &&
      lifecycle?.phase !== 'ended' &&
      lifecycle?.fishId === fish.id &&
      lifecycle.generation === fish.generation;
    return isBoss ? lifecycle.phase : undefined;
  }

  private closeTitle(): void {
    this.fishManager.bonusComingWave?.getComponent(this.waveComponent)?.checkGameShow(true, false);
  }

  dispose(): void {
    this.pending = undefined;
    this.closeTitle();
    // Scripts that are still attached find no phase from here on and fall back to their native
    // move.
    this.news = undefined;
  }
}
